"""Hulls that swoop: those of helicopters, boats, aeroplanes and submarines."""
import math
import numpy as np
from scipy.interpolate import CubicSpline
from vehicles.curves import Line
from vehicles.forms import flat, piece_of, sheet

FINE = 400  # samples from which the few that are needed are picked


def picked(rows, error, span):
    """The numbers of those rows that a line needs to stay within `error` of all; steps are at most `span` long."""
    kept, open_ranges = {0, len(rows) - 1}, [(0, len(rows) - 1)]
    while open_ranges:
        first, last = open_ranges.pop()
        if last - first < 2:
            continue
        share = np.linspace(0, 1, last - first + 1)[:, None]
        away = np.linalg.norm(rows[first:last + 1] - rows[first] * (1 - share) - rows[last] * share, axis=1)
        middle = first + int(np.argmax(away)) if away.max() > error else (first + last) // 2
        if away.max() > error or np.linalg.norm(rows[last] - rows[first]) > span:
            kept.add(middle)
            open_ranges += [(first, middle), (middle, last)]
    return np.array(sorted(kept))


class Loft:
    """The left half of a hull through upright sections.

    stations: (y, half its width, bottom, top, how square) from nose to tail; 2 is an ellipse, more is boxier. waist: the share of the
    height at which it is widest. An end without a width is round.
    """

    def __init__(self, stations, waist=0.5):
        rows, self.waist = np.array(stations, float), waist
        self.s = np.append(0, np.cumsum(np.sqrt(np.linalg.norm(np.diff(rows[:, :4], axis=0), axis=1))))
        ends = [(1, 0.0) if width == 0 else (2, 0.0) for width in rows[[0, -1], 1]]
        self.along = CubicSpline(self.s, rows[:, 0], bc_type=tuple(ends))
        self.form = CubicSpline(self.s, rows[:, 1:4], bc_type='natural')
        self.square = lambda s: np.interp(s, self.s, rows[:, 4])

    def place(self, s, angle):
        """angle: from -90 degrees at the keel to 90 on the ridge."""
        s, angle = s[:, 0], angle[:, 0]
        wide, low, high = self.form(s).T
        across, up, power = np.cos(angle), np.sin(angle), self.square(s)
        reach = (np.abs(across) ** power + np.abs(up) ** power) ** (-1 / power)
        middle = low + (high - low) * self.waist
        z = middle + up * reach * np.where(up > 0, high - middle, middle - low)
        return np.column_stack([across * reach * np.where(np.abs(wide) < 1e-6, 1e-6, wide), self.along(s), z])

    def stations(self, detail):
        s = np.linspace(0, self.s[-1], FINE)
        rows = np.column_stack([self.along(s), self.form(s)])
        return s[picked(rows, detail.error * 2, detail.span * 1.8)]

    def angles(self, detail):
        """Those that the widest section needs."""
        angle = np.linspace(-math.pi / 2, math.pi / 2, FINE)[:, None]
        widest = np.linspace(0, self.s[-1], FINE)[np.argmax(self.form(np.linspace(0, self.s[-1], FINE))[:, 0])]
        return angle[picked(self.place(np.full((FINE, 1), widest), angle), detail.error * 2, math.inf), 0]

    def skin(self, detail, colour):
        lines = [Line(values[:, None], np.ones((len(values), 1))) for values in (self.stations(detail), self.angles(detail))]
        return sheet(self.place, *lines, colour)

    def at(self, y):
        """The station that lies there."""
        s = np.linspace(0, self.s[-1], FINE)
        return float(np.interp(y, self.along(s), s))

    def section(self, y, steps=10, shrink=0.0):
        """Its left half there as (x, z), from the keel to the ridge."""
        angle = np.linspace(-math.pi / 2, math.pi / 2, steps + 1)[:, None]
        points = self.place(np.full((steps + 1, 1), self.at(y)), angle)[:, ::2]
        middle = points[[0, -1]].mean(0) * (0, 1)
        return middle + (points - middle) * (1 - shrink / np.maximum(np.linalg.norm(points - middle, axis=1, keepdims=True), 1e-6))

    def width_at(self, y, z):
        points = self.section(y, 40)
        return float(np.interp(z, points[:, 1], points[:, 0]))

    def bulkhead(self, y, facing, colour, steps=8, shrink=0.02, low=-9.0):
        """A wall across its inside. facing: 1 looks back, -1 ahead."""
        points = self.section(y, steps, shrink)
        points[:, 1] = np.maximum(points[:, 1], low)
        return flat([(x, y, z) for x, z in points], (0, facing, 0), colour)

    def deck(self, z, start, end, colour, steps=6, shrink=0.02):
        """A floor within it, which looks up."""
        ys = np.linspace(start, end, steps)
        sides = [max(self.width_at(y, z) - shrink, 0.01) for y in ys]
        points = [(x, y, z) for y, side in zip(ys, sides) for x in (0, side)]
        corner = np.arange(0, 2 * steps - 2, 2)
        triangles = np.concatenate([np.stack([corner, corner + 1, corner + 3], 1), np.stack([corner, corner + 3, corner + 2], 1)])
        return piece_of(points, triangles, np.tile((0, 0, 1), (len(points), 1)), colour)
