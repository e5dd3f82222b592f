-- The co-op lives that masters have registered. Members are user ids with blanks between them.
CREATE TABLE room_lives (
    room TEXT NOT NULL,
    seq INTEGER NOT NULL,
    music INTEGER NOT NULL,
    live_type TEXT NOT NULL,
    level INTEGER NOT NULL,
    members TEXT NOT NULL,
    registered INTEGER NOT NULL,
    PRIMARY KEY (room, seq)
);
CREATE INDEX room_lives_by_age ON room_lives (registered);
