-- The members whose result has been paid, each id followed by a space.
ALTER TABLE room_lives ADD COLUMN paid TEXT NOT NULL DEFAULT '';
