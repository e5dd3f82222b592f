-- 100,000 points have come to bring 300 stars, too. Whoever had that many in this season's event before gets them as a present.
INSERT INTO presents (player, type, resource, quantity, reason, sent, expires)
SELECT player, 'star', 0, 300, 'For 100,000 event points', unixepoch() * 1000, (unixepoch() + 30 * 86400) * 1000
FROM event_points
WHERE points >= 100000 AND season = (unixepoch() - unixepoch('2001-01-01')) / (28 * 86400);
