"""Shop fronts, side by side. They take the colour of their business; the door is on the right, so that half a front makes a small shop."""
import numpy as np

from city.joinery import REVEAL, pane
from city.paint import Surface

WIDE, HIGH, GLASS_TOP = 6.4, 4, 2.9
PAINT = "f0f0f0"


def opening(wall, left, low, right, high):
    wall.box(left - 0.05, low - 0.05, right + 0.05, high + 0.05, shade=0.72, relief=-0.03)
    wall.recess[wall.part(left - 0.05, low - 0.05, right + 0.05, high + 0.05)] = REVEAL
    pane(wall, left, low, right, high)


def bar(wall, left, low, right, high): wall.box(left, low, right, high, PAINT, -0.03, 0.45, tint=1)


def glass_door(wall, left, right, kick):
    opening(wall, left, 0.05, right, GLASS_TOP)
    for edges in ((left, 0, right, kick), (left, 2.2, right, 2.32), (left, 0, left + 0.09, 2.2), (right - 0.09, 0, right, 2.2)): bar(wall, *edges)
    wall.box(left + 0.02, 0.9, left + 0.07, 1.35, "d9b04a", 0.02, 0.3)
    wall.box(left + 0.1, 0.04, right - 0.1, 0.2, "b8963f", -0.02, 0.3)


def pilasters(wall, x):
    for middle in (x + 0.1, x + 3.2, x + WIDE - 0.1):
        wall.box(middle - 0.12, 0, middle + 0.12, GLASS_TOP + 0.1, relief=0.05, shade=1.05)
        wall.box(middle - 0.02, 0.5, middle + 0.02, 2.6, "d9b868", 0.04, 0.4)


def panelled(wall, x):
    for left, right in ((x + 0.34, x + 2.96), (x + 3.44, x + 4.8)):
        opening(wall, left, 0.6, right, GLASS_TOP)
        bar(wall, left, 2.4, right, 2.46)
        for a in np.linspace(left, right, round((right - left) / 0.44) + 1)[1:-1]: bar(wall, a - 0.02, 2.4, a + 0.02, GLASS_TOP)
        wall.box(left + 0.05, 0.14, right - 0.05, 0.44, shade=0.78, relief=-0.02)
    glass_door(wall, x + 5.05, x + 6.06, 0.7)
    pilasters(wall, x)


def arched(wall, x):
    for left, right in ((x + 0.34, x + 2.96), (x + 3.44, x + 4.8)):
        opening(wall, left, 0.55, right, GLASS_TOP)
        across = (wall.x - (left + right) / 2) / ((right - left) / 2)
        spandrel = (np.abs(across) <= 1.01) & (wall.y < GLASS_TOP) & (wall.y > 2.3 + 0.6 * np.sqrt(np.clip(1 - across ** 2, 0, 1)))
        wall.fill(spandrel, PAINT, -0.03, 0.45, tint=1)
        for i, a in enumerate(np.arange(left, right - 0.1, 0.17)):   # glazed tiles
            for row in range(2):
                if (i + row) % 2: wall.box(a, 0.1 + row * 0.17, a + 0.17, 0.27 + row * 0.17, "e8e0cc", 0, 0.3)
    glass_door(wall, x + 5.05, x + 6.06, 0.5)
    pilasters(wall, x)


def plate_glass(wall, x):
    for left, right in ((x + 0.2, x + 3.1), (x + 3.3, x + 4.9)): opening(wall, left, 0.3, right, GLASS_TOP)
    glass_door(wall, x + 5.1, x + 6.2, 0.22)
    wall.box(x, 0, x + 5.02, 0.2, "b4aea2", 0.02, 0.4)   # of stone: on a slope anything dark would look like a gap


def lobby(wall, x):
    opening(wall, x + 0.2, 0.08, x + 6.2, 3.15)
    for a in (1.2, 2.2, 3.2, 4.2, 5.2): bar(wall, x + a - 0.035, 0, x + a + 0.035, 3.15)
    bar(wall, x + 2.2, 2.35, x + 4.2, 2.45)
    for a in (3.06, 3.3): wall.box(x + a, 0.8, x + a + 0.04, 1.7, "c8ced2", 0.02, 0.3)


FRONTS = (panelled, arched, plate_glass, lobby)   # the order of ShopFront.cs


def fronts():
    wall = Surface(len(FRONTS) * WIDE, HIGH, PAINT, 0.45, seed=19)
    wall.box(0, 3.02, wall.width, 3.9, relief=0.03, shade=0.85)
    for i, draw in enumerate(FRONTS): draw(wall, i * WIDE)
    return wall
