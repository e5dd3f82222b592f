-- How often a player has used a limited way to pay, in the period in which they last used it.
CREATE TABLE limited_draws (
    player INTEGER NOT NULL REFERENCES players,
    method INTEGER NOT NULL,
    period INTEGER NOT NULL,
    spins INTEGER NOT NULL,
    PRIMARY KEY (player, method)
) STRICT;

-- When a player was last sent bought stars.
CREATE TABLE star_gifts (
    player INTEGER PRIMARY KEY REFERENCES players,
    sent INTEGER NOT NULL
) STRICT;
