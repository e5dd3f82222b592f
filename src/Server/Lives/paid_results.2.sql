-- Only a player's last results can still be on a device that has heard no answer, so the older ones are dropped.
CREATE TABLE last_results (
    number  INTEGER PRIMARY KEY,
    player  INTEGER NOT NULL,
    request TEXT NOT NULL,
    UNIQUE (player, request)
) STRICT;
INSERT INTO last_results (player, request) SELECT player, request FROM paid_results;
DROP TABLE paid_results;
ALTER TABLE last_results RENAME TO paid_results;
