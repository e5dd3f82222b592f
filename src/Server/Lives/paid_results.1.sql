-- The request ids of the solo results that were paid. A game may send one again long after its kept answer has expired.
CREATE TABLE paid_results (
    player INTEGER NOT NULL,
    request TEXT NOT NULL,
    PRIMARY KEY (player, request)
) WITHOUT ROWID;
