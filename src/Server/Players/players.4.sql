-- A damaged id or signature would lock its player out for good. With this it is found, and taken from the last sound copy.
ALTER TABLE players ADD COLUMN sum INTEGER CHECK (sum IS NULL OR sum = checksum(id, signature));
UPDATE players SET sum = checksum(id, signature);
