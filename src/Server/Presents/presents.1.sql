-- Presents that wait. An id is never used again, so a request for a present that has gone can't meet another.
CREATE TABLE presents (
    id       INTEGER PRIMARY KEY AUTOINCREMENT,
    player   INTEGER NOT NULL REFERENCES players,
    type     TEXT NOT NULL,
    resource INTEGER NOT NULL,
    quantity INTEGER NOT NULL,
    reason   TEXT NOT NULL,
    sent     INTEGER NOT NULL,
    expires  INTEGER NOT NULL
) STRICT;
CREATE INDEX presents_of_player ON presents (player, id, expires);

CREATE TABLE received_presents (
    id       INTEGER PRIMARY KEY,
    player   INTEGER NOT NULL REFERENCES players,
    type     TEXT NOT NULL,
    resource INTEGER NOT NULL,
    quantity INTEGER NOT NULL,
    reason   TEXT NOT NULL,
    received INTEGER NOT NULL
) STRICT;
CREATE INDEX received_presents_of_player ON received_presents (player, id);
