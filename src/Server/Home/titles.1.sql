-- How often a player has finished each song: in all, with others, and in the small hours.
CREATE TABLE lives_played (
    player   INTEGER NOT NULL REFERENCES players,
    music    INTEGER NOT NULL,
    total    INTEGER NOT NULL,
    together INTEGER NOT NULL,
    at_night INTEGER NOT NULL,
    PRIMARY KEY (player, music)
) STRICT;
