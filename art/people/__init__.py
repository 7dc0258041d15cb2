"""People: one skeleton and one body, faces, clothes, clips."""
