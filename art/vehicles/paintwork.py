"""Stripes, lamps, letters and gaps on the skin of any vehicle. Only its left half is made; outlines are drawn as seen from one side."""
import numpy as np
from lib.mesh import tree_of
from vehicles.carving import SIDE, border, cut, flanks, lifted
from vehicles.curves import NEAR, lettering, rectangle, rounded, stroke
from vehicles.forms import merged

SEAM = 0.013  # width of the gap between two panels


class Paintwork:
    def __init__(self, detail):
        self.detail = detail
        self.lower, self.upper = [], []  # the skin
        self.flank = []  # what lies on the skin
        self.signs = {'L': [], 'R': []}  # what lies on one flank only; both are made on the left

    def soft(self, corners, radius):
        return rounded(corners, radius, self.detail.error * 0.7)

    def patch(self, left, right, low, high, radius=0.02):
        return self.soft(rectangle(left, right, low, high), radius)

    def layer(self, view, outlines, colour, height=0, on=None, slope=0.004, edge=None, coat=1):
        """Pieces that lie on the skin within outlines. With a height they have flanks of the colour `edge`; else `coat` says which lies on top."""
        pieces = []
        for piece in cut(self.lower if on is None else on, view, outlines)[0]:
            solid = height > (0.004, 0.025, 1)[self.detail.level]
            rise = height if solid else self.detail.film * (coat + min(height, 0.03) * 60)
            pieces.append(lifted(piece, rise, colour))
            edges = border(piece, view, outlines) if solid else ()
            if len(edges):
                pieces.append(flanks(piece, edges, height, slope, edge or colour))
        return pieces

    def stamp(self, view, outlines, colour, height=0, until=NEAR, **more):
        """Adds a layer on both flanks. until: the farthest level of detail that has it."""
        if self.detail.level <= until.level:
            self.flank += self.layer(view, outlines, colour, height, **more)

    def seam(self, view, points, on=None):
        self.stamp(view, stroke(points, SEAM), 'seal', on=on, coat=2)

    def touch(self, start, way):
        """Where a ray meets the skin."""
        skin = merged(self.lower + self.upper)
        place = tree_of(skin.points, skin.triangles).ray_cast(start, way)[0]
        if place is None:
            raise ValueError(f'{type(self).__name__}: the ray from {start} misses the body')
        return np.array(place)

    def on_nose(self, x, z):
        return self.touch((x, -9, z), (0, 1, 0))

    def on_tail(self, x, z):
        return self.touch((x, 9, z), (0, -1, 0))

    def on_side(self, y, z):
        return self.touch((9, y, z), (-1, 0, 0))

    def on_top(self, x, y):
        return self.touch((x, y, 9), (0, 0, -1))

    def write(self, text, y, z, height, colour, on=None, until=NEAR):
        """On both flanks, each to be read from its side."""
        if self.detail.level <= until.level:
            for side, way in (('L', 1), ('R', -1)):
                self.signs[side] += self.layer(SIDE, lettering(text, (y, z), height, way), colour, on=on, coat=3)
