-- How many transactions the database has seen; the file players.count beside it says how many it should have.
CREATE TABLE commits (count INTEGER NOT NULL) STRICT;
INSERT INTO commits VALUES (0);

-- Whenever saved data was found damaged, and some of it could not be recovered.
CREATE TABLE losses (at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP, what TEXT NOT NULL) STRICT;
