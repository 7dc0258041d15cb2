"""Poses that many clips begin and end with."""

REST_ARMS = dict(arm=(2, 8, 15, 10))
STAND = dict(foot=(0.102, 0), **REST_ARMS)
