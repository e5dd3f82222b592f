-- The turns of events that a player has points in, until they have had the rewards of their place.
CREATE TABLE unpaid_places (
    player INTEGER NOT NULL,
    season INTEGER NOT NULL,
    event  INTEGER NOT NULL,
    PRIMARY KEY (player, season, event)
) STRICT, WITHOUT ROWID;

-- The turn of each event that a player's badges are from.
CREATE TABLE event_badges (
    player INTEGER NOT NULL,
    event  INTEGER NOT NULL,
    season INTEGER NOT NULL,
    PRIMARY KEY (player, event)
) STRICT, WITHOUT ROWID;
