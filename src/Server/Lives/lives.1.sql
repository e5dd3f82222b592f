-- The live that each player began last. The request with its result doesn't repeat these choices.
CREATE TABLE begun_lives (
    player INTEGER PRIMARY KEY,
    music INTEGER NOT NULL,
    live_type TEXT NOT NULL,
    event INTEGER NOT NULL,
    boosts INTEGER NOT NULL
);
