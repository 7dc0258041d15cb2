"""From key poses to clips: tracks and curves, joints, gaits, and the data of all clips."""
