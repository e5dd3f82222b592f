-- The last day of each log-in bonus that a player has received, and when: in days since 1970, by UTC.
CREATE TABLE login_bonuses (
    player INTEGER NOT NULL REFERENCES players,
    bonus INTEGER NOT NULL,
    day INTEGER NOT NULL,
    received_on INTEGER NOT NULL,
    PRIMARY KEY (player, bonus)
) STRICT;
