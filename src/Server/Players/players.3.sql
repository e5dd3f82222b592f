-- SQLite checks its own structure only. With this, its check at the start finds a damaged byte within a message too.
ALTER TABLE tables ADD COLUMN sum INTEGER CHECK (sum IS NULL OR sum = checksum(player || name, content));
UPDATE tables SET sum = checksum(player || name, content);
