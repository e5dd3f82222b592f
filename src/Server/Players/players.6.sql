-- Who got the answer, so that each caller's are few: kept for days, those of one could fill the disk.
ALTER TABLE answers ADD COLUMN caller INTEGER;
CREATE INDEX answers_by_caller ON answers (caller);
