-- The day of each player's last log-in, in days since 1970. Bonuses that it listed count for that day.
CREATE TABLE login_days (
    player INTEGER PRIMARY KEY REFERENCES players,
    day INTEGER NOT NULL
) STRICT;
