-- Rows are appended, so that a large answer moves no other, and the oldest are found without reading the rest.
DROP TABLE answers;
CREATE TABLE answers (
    request BLOB NOT NULL UNIQUE,
    day     INTEGER NOT NULL,
    content BLOB NOT NULL
) STRICT;
CREATE INDEX answers_by_day ON answers (day);

-- The signatures of devices whose accounts have moved on.
CREATE TABLE former_signatures (signature BLOB PRIMARY KEY) STRICT, WITHOUT ROWID;

CREATE INDEX event_points_in_order ON event_points (season, event, points DESC, player);
