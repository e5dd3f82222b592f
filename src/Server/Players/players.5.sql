-- Accounts that nobody has logged in to yet, with the time at which they were made. After a day they are dropped.
CREATE TABLE unused_accounts (
    player INTEGER PRIMARY KEY REFERENCES players,
    made   INTEGER NOT NULL
) STRICT;
