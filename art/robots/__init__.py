"""Robots, cut out of the vehicles that they change into."""
