"""Clips of one subject each. Every script here makes a file of its own, so that a new clip changes few bytes."""
