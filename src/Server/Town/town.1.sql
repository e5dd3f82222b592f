-- What stands on a player's spawn points. A thing is kept by its category, so that it stays there when it is raised.
CREATE TABLE placed_things (
    id          INTEGER PRIMARY KEY,
    player      INTEGER NOT NULL REFERENCES players,
    spawn_point TEXT NOT NULL,
    category    INTEGER NOT NULL,
    UNIQUE (player, spawn_point)
) STRICT;

CREATE TABLE read_talks (
    player     INTEGER NOT NULL REFERENCES players,
    action_set INTEGER NOT NULL,
    PRIMARY KEY (player, action_set)
) STRICT;
