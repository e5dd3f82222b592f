-- When each player last heard what members say to each other after a live.
CREATE TABLE after_live_talks (
    player INTEGER NOT NULL REFERENCES players,
    talk   INTEGER NOT NULL,
    heard  INTEGER NOT NULL,
    PRIMARY KEY (player, talk)
) STRICT, WITHOUT ROWID;
