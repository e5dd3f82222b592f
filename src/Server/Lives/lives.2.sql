-- The season in which a live began, since an event returns under its old id.
ALTER TABLE begun_lives ADD COLUMN season INTEGER NOT NULL DEFAULT 0;
UPDATE begun_lives SET season = (unixepoch() - unixepoch('2001-01-01')) / (28 * 86400);
