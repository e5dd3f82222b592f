-- Chapters stay open through all turns of their event.
CREATE INDEX event_points_of_player ON event_points (player, event, points);
CREATE INDEX event_chapters_of_player ON event_chapters (player, event, chapter);
