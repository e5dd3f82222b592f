-- Players and their accounts. Secrets that their owners never need back are kept as hashes alone.

CREATE TABLE IF NOT EXISTS players (
    id        INTEGER PRIMARY KEY,
    signature BLOB NOT NULL UNIQUE, -- of the device that plays the account
    token     BLOB                  -- of its last log-in
) STRICT;

-- A player's tables as messages, named as the game names them.
CREATE TABLE IF NOT EXISTS tables (
    player  INTEGER NOT NULL REFERENCES players,
    name    TEXT NOT NULL,
    content BLOB NOT NULL,
    PRIMARY KEY (player, name)
) STRICT, WITHOUT ROWID;

-- What a call was answered that changed something, in case it is repeated.
CREATE TABLE IF NOT EXISTS answers (
    request BLOB PRIMARY KEY,
    content BLOB NOT NULL,
    day     INTEGER NOT NULL
) STRICT, WITHOUT ROWID;

-- With what players move their accounts to other devices.
CREATE TABLE IF NOT EXISTS transfers (
    player   INTEGER PRIMARY KEY REFERENCES players,
    id       TEXT NOT NULL UNIQUE,
    salt     BLOB NOT NULL,
    password BLOB NOT NULL
) STRICT;

CREATE TABLE IF NOT EXISTS event_points (
    season INTEGER NOT NULL,
    event  INTEGER NOT NULL,
    player INTEGER NOT NULL REFERENCES players,
    points INTEGER NOT NULL,
    PRIMARY KEY (season, event, player)
) STRICT, WITHOUT ROWID;

-- The chapters that players have read.
CREATE TABLE IF NOT EXISTS event_chapters (
    season  INTEGER NOT NULL,
    event   INTEGER NOT NULL,
    player  INTEGER NOT NULL REFERENCES players,
    chapter INTEGER NOT NULL,
    PRIMARY KEY (season, event, player, chapter)
) STRICT, WITHOUT ROWID;
