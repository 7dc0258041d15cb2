"""Roofs other than tiled and flat ones, and their gables. They are pale: the house gives the colour."""
import numpy as np

from city.paint import Surface


def slates():
    roof = Surface(6.4, 6.4, "dcdee2", 0.6, 80, 41)
    roof.stones(0.4, 0.32, 0.02, 0.008, 0.07, 0.62)
    up = roof.y / 0.32 % 1
    roof.relief += 0.014 * (1 - up)
    roof.colour *= (1 - 0.22 * up ** 3)[..., None]
    roof.noise(0.04, 1.6)
    return roof


def sheets():
    """Iron with standing seams, rusty where the rain runs."""
    roof = Surface(6.4, 6.4, "e2e0dc", 0.55, 80, 42)
    roof.stones(0.8, 3.2, 0.04, -0.03, 0.045, 0.68, shift=0)
    streaks = np.maximum(0, np.sin(roof.x * np.pi * 3.75) * np.sin(roof.x * np.pi * 0.625) - 0.3) * (1 - roof.y / 3.2 % 1)
    roof.colour *= 1 - streaks[..., None] * np.array([0.1, 0.28, 0.4])
    return roof


def thatch():
    roof = Surface(6.4, 6.4, "d8c2b4", 0.98, 80, 43)
    stalks = roof.chance.normal(0, 0.09, (8, 512))[(roof.y / 0.8).astype(int), (roof.x * 80).astype(int)]
    up = roof.y / 0.8 % 1
    roof.colour *= ((1 + stalks) * (1 - 0.25 * up ** 3))[..., None]
    roof.relief += 0.05 * (1 - up) + 0.03 * stalks
    return roof


def planks():
    """The gables of barns."""
    gable = Surface(6.4, 6.4, "e8e2dc", 0.85, 40, 44)
    gable.stones(0.32, 6.4, 0.025, 0.015, 0.06, 0.62)
    return gable


ROOFS = {"planks": planks, "slates": slates, "sheets": sheets, "thatch": thatch}
