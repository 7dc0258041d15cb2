"""Lines with rounded corners, from which all surfaces and outlines of a car are made, as finely as a level of detail asks."""
import math
from dataclasses import dataclass, field
import numpy as np
from fonts.signal import BEARING, CAP, GLYPHS, outline as glyph_outline


@dataclass(frozen=True)
class Detail:
    """How finely a car is built. Each level is built anew: reducing the near one would bend its lines."""

    level: int  # details of one level count as equal
    error: float = field(compare=False)  # metres by which a curve may be cut short
    span: float = field(compare=False)  # longest straight edge along the car
    film: float = field(compare=False)  # metres that anything flat lies above the paint, or the two would flicker from this far


NEAR = Detail(level=0, error=0.0045, span=0.34, film=0.004)
MID = Detail(level=1, error=0.022, span=0.95, film=0.006)
FAR = Detail(level=2, error=0.30, span=2.2, film=0.02)


def unit(v):
    v = np.asarray(v, float)
    return v / np.maximum(np.linalg.norm(v, axis=-1, keepdims=True), 1e-30)


class Line:
    """Places along a line and its direction at each. A sharp corner is there twice, with both directions."""

    def __init__(self, places, ways):
        self.places, self.ways = np.array(places, float), unit(ways)

    def distinct(self):
        """The places, each once."""
        moved = np.linalg.norm(np.diff(self.places, axis=0), axis=1) > 1e-7
        return self.places[np.append(True, moved)]

    def where(self, axis, value):
        """The place at which one coordinate, which must never fall along the line, has this value."""
        return np.array([np.interp(value, self.places[:, axis], column) for column in self.places.T])


def line(corners, error, span=math.inf, scale=1):
    """Through corners, each given as its coordinates and how far before and after it the line bends; 0 is sharp.

    span: longest straight step. scale: metres for one of each coordinate.
    """
    corners = np.array(corners, float)
    places, rounds = corners[:, :-1] * scale, corners[:, -1].copy()
    rounds[[0, -1]] = 0
    steps = np.diff(places, axis=0)
    lengths, ways = np.linalg.norm(steps, axis=1), unit(steps)
    # Two bends that would overlap share the edge between them.
    share = np.minimum(1, lengths / np.maximum(rounds[:-1] + rounds[1:], 1e-9))
    samples = [(places[0], ways[0])]
    for i in range(1, len(places)):
        if i == len(places) - 1:
            bend = [(places[i], ways[i - 1])]
        else:
            bend = bent(places[i], ways[i - 1] * rounds[i] * share[i - 1], ways[i] * rounds[i] * share[i], error)
            bend = bend or [(places[i], ways[i - 1]), (places[i], ways[i])]
        start, end = samples[-1][0], bend[0][0]
        count = math.ceil(np.linalg.norm(end - start) / span)
        samples += [(start + (end - start) * k / count, ways[i - 1]) for k in range(1, count)] + bend
    return Line([place / scale for place, _ in samples], [way / scale for _, way in samples])


def bent(corner, coming, going, error):
    """Places and directions round a corner; none where the bend is too small to be seen."""
    depth = np.linalg.norm(going - coming) / 4
    if depth < error * 0.45:
        return []
    shares = np.linspace(0, 1, math.ceil(math.sqrt(depth / error)) + 1)
    return [(corner - coming * (1 - t) ** 2 + going * t**2, coming * (1 - t) + going * t) for t in shares]


def arc(steps, start=0, end=2 * math.pi):
    """Of the unit circle."""
    angles = np.linspace(start, end, steps + 1)
    return Line(np.stack([np.cos(angles), np.sin(angles)], 1), np.stack([-np.sin(angles), np.cos(angles)], 1))


# ---------- outlines: closed, as arrays of flat points ----------
def rounded(corners, radius, error):
    """radius: one for all corners, or one for each."""
    corners = np.array(corners, float)
    before, after = corners - np.roll(corners, 1, 0), np.roll(corners, -1, 0) - corners
    points = []
    for corner, coming, going, reach in zip(corners, before, after, np.broadcast_to(radius, len(corners))):
        coming, going = (unit(edge) * min(reach, 0.48 * np.linalg.norm(edge)) for edge in (coming, going))
        points += [place for place, _ in bent(corner, coming, going, error)] or [corner]
    return np.array(points)


def rectangle(left, right, low, high):
    return np.array([(left, low), (right, low), (right, high), (left, high)], float)


def oval(centre, wide, high, sides):
    """wide and high count from the centre."""
    return arc(sides).places[:-1] * (wide, high) + centre


def mitres(points):
    """For each corner of an outline, the move that shifts both its edges to their left by one."""
    ways = unit(np.roll(points, -1, 0) - points)
    left = np.stack([-ways[:, 1], ways[:, 0]], 1)
    earlier = np.roll(left, 1, 0)
    return (left + earlier) / np.maximum(1 + (left * earlier).sum(1, keepdims=True), 0.15)


def shrunk(outline, by):
    outline = np.array(outline, float)
    area = np.cross(outline, np.roll(outline, -1, 0)).sum()
    return outline + mitres(outline) * by * np.sign(area)


def stroke(points, width):
    """The outline of an open line."""
    points = np.array(points, float)
    prolonged = np.vstack([2 * points[0] - points[1], points, 2 * points[-1] - points[-2]])
    aside = mitres(prolonged)[1:-1] * width / 2
    return np.vstack([points + aside, (points - aside)[::-1]])


def between(outline, low, high):
    """The part of an outline whose first coordinate lies between two values."""
    for limit, sign in ((low, 1), (high, -1)):
        kept = []
        for a, b in zip(outline, np.roll(outline, -1, 0)):
            here, there = sign * (a[0] - limit), sign * (b[0] - limit)
            if here >= 0:
                kept.append(a)
            if here * there < 0:
                kept.append(a + (b - a) * here / (here - there))
        outline = np.array(kept)
    return outline


def lettering(text, centre, height, way=1):
    """Outlines of words in the game's own capitals. way: -1 where the first coordinate grows to the reader's left."""
    outlines, pen = [], 0
    for letter in text:
        shapes = [np.array(glyph_outline(shape)) for shape in GLYPHS.get(letter, [])]
        outlines += [shape + (pen, 0) for shape in shapes]
        pen += max((shape[:, 0].max() for shape in shapes), default=CAP / 4) + 3 * BEARING
    middle = ((pen - 3 * BEARING) / 2, CAP / 2)
    return [(shape - middle) * (way, -1) * height / CAP + centre for shape in outlines]
