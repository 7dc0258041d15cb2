"""Windows, doors and bands of stone, painted on a wall."""
import numpy as np

from city.paint import GLASS, rgb

CURTAINS = ("E6DCC8", "D9C4A4", "C9806C", "DCC080")
REVEAL = 0.16   # metres from the face of a wall to its windows
DARK_GLASS = np.array([0.07, 0.11, 0.16]), np.array([0.20, 0.29, 0.37])
BLUE_GLASS = np.array([0.40, 0.56, 0.68]), np.array([0.52, 0.69, 0.80])


def pane(wall, left, low, right, high, tones=DARK_GLASS):
    """Glass is bluish and curtains are warm: that is how the shader tells them apart."""
    where = wall.part(left, low, right, high)
    up = ((wall.y[where] - low) / (high - low))[..., None]
    wall.fill(where, tones[0] * (1 - up) + tones[1] * up, -0.06, GLASS)


def curtain(wall, left, low, right, high):
    if wall.chance.random() > 0.65: return
    tint = rgb(CURTAINS[wall.chance.integers(4)]) * 0.72
    if wall.chance.random() < 0.35:
        wall.box(left, high - wall.chance.uniform(0.2, 0.45) * (high - low), right, high, tint)
        return
    where = wall.part(left, low, right, high)
    inwards = np.minimum(wall.x[where] - left, right - wall.x[where]) / (right - left)
    width = 0.1 + 0.2 * np.clip((wall.y[where] - low) / (high - low) - 0.3, 0, 1) ** 0.7   # tied back low down
    folds = 0.9 + 0.1 * np.sin(inwards / width * 16)
    wall.colour[where] = np.where((inwards < width)[..., None], tint * folds[..., None], wall.colour[where])


def window(wall, left, low, width, height, frame="f2efe8", bars=(1, 1), edge=0.06, sill="ddd6c8", lintel=None, cloth=True, tones=DARK_GLASS):
    """A hole in the wall with frame, bars and sill. Bars count across and up."""
    right, high = left + width, low + height
    wall.box(left - 0.025, low, right + 0.025, high + 0.025, shade=0.75)
    wall.box(left, low, right, high, frame, -0.04, 0.5)
    wall.recess[wall.part(left, low, right, high)] = REVEAL
    inner = left + edge, low + edge, right - edge, high - edge
    pane(wall, *inner, tones)
    if cloth: curtain(wall, *inner)
    for i in range(1, bars[0] + 1):
        x = left + width * i / (bars[0] + 1)
        wall.box(x - 0.022, low, x + 0.022, high, frame, -0.045, 0.5)
    for i in range(1, bars[1] + 1):
        y = low + height * i / (bars[1] + 1)
        wall.box(left, y - 0.022, right, y + 0.022, frame, -0.045, 0.5)
    if sill:
        wall.box(left - 0.1, low - 0.18, right + 0.1, low - 0.08, shade=0.8)
        wall.box(left - 0.1, low - 0.09, right + 0.1, low, sill, 0.04, 0.8)
    if lintel: wall.box(left - 0.12, high + 0.025, right + 0.12, high + 0.24, lintel, 0.03, 0.8)


def fanlight(wall, x, y, radius, frame, spokes=0):
    """A half circle of glass on top of a window or door. Answers every pixel's distance from its middle, endless below it."""
    ring = np.where(wall.y > y, np.hypot(wall.x - x, wall.y - y), np.inf)
    wall.fill(ring < radius, frame, -0.04, 0.5)
    wall.recess[ring < radius] = REVEAL
    between = (np.arctan2(wall.y - y, wall.x - x) / np.pi * spokes + 0.05) % 1 > 0.1 if spokes else True
    wall.fill((ring < radius - 0.06) & between, DARK_GLASS[1], -0.06, GLASS)
    return ring


def porthole(wall, x, y, radius, frame):
    ring = np.hypot(wall.x - x, wall.y - y)
    wall.fill(ring < radius + 0.09, frame, 0.03, 0.5)
    wall.fill(ring < radius, DARK_GLASS[1] * 0.8, -0.06, GLASS)
    wall.recess[ring < radius] = REVEAL


def shutter(wall, left, low, width, height, colour):
    wall.box(left, low, left + width, low + height, colour, 0.035, 0.6)
    for slat in np.arange(low + 0.08, low + height - 0.1, 0.1): wall.box(left + 0.06, slat, left + width - 0.06, slat + 0.04, shade=0.72, relief=0.015)


def door(wall, middle, width, colour, frame="ece6da", panels=2, light=0.3, height=2.1):
    """The ground floor is shown a quarter higher than it is painted."""
    left, right, high = middle - width / 2, middle + width / 2, height
    wall.box(left - 0.16, 0, right + 0.16, height + 0.16, frame, 0.04, 0.75)
    wall.box(left, 0, right, height, colour, -0.04, 0.4)
    wall.recess[wall.part(left, 0, right, height)] = 1.5 * REVEAL
    if light:
        pane(wall, left + 0.08, high - light, right - 0.08, high - 0.06)
        high -= light + 0.05
    step = (high - 0.2) / panels
    for a in (left, middle):
        for i in range(panels): wall.box(a + 0.09, 0.18 + i * step, a + width / 2 - 0.07, 0.08 + (i + 1) * step, shade=0.8, relief=-0.06)
    wall.box(middle - 0.012, 0, middle + 0.012, high, shade=0.6)
    wall.box(middle + 0.04, 0.8, middle + 0.09, 0.92, "c9a24a", 0, 0.3)


def course(wall, low, high, colour=None, relief=0.05):
    """A band of stone along the whole front, with its shadow."""
    wall.box(0, low - 0.07, wall.width, low, shade=0.84)
    if colour: wall.box(0, low, wall.width, high, colour, relief, 0.8)
    else: wall.box(0, low, wall.width, high, relief=relief, shade=1.07)


def stroke(wall, start, end, thick):
    """The pixels of a straight bar."""
    along = np.subtract(end, start)
    x, y = wall.x - start[0], wall.y - start[1]
    share = np.clip((x * along[0] + y * along[1]) / (along @ along), 0, 1)
    return np.hypot(x - share * along[0], y - share * along[1]) < thick / 2
