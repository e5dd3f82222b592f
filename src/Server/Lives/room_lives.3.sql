-- The members who were let into the play, each id followed by a space. Only they are paid, whatever they have played since.
ALTER TABLE room_lives ADD COLUMN begun TEXT NOT NULL DEFAULT '';
