"""Things of the street from boxes, tubes and turned parts.

A thing is a function that builds into a `Kit`. It runs once for each level of detail: round parts get fewer sides, and what would be smaller than
a few pixels is left out. So far forms keep their straight posts and flat roofs, which mesh reduction would crumple.
"""
import math
from contextlib import contextmanager

import numpy as np

from city import foliage
from lib.blocks import block
from lib.fields import turning
from lib.mesh import Piece, painted, unit_rows
from lib.model import Material, Model
from lib.palette import COLOURS

FOLIAGE = Material(picture='foliage.png', surface='foliage_surface.png', tiled=True, cutout=True)

# The radius of a thing in pixels, on a screen of 1,080 lines, a little after the game has changed to each level.
PIXELS = (260, 110, 44, 15)

# A level that keeps more than this share of the triangles before it is not worth draw calls of its own.
WORTHWHILE = 0.55

MODELS = {}


def thing(build, nearest=PIXELS[0]):
    """Makes a model of the function's name."""
    def save(folder):
        first = Kit(0, 0.002)
        build(first)
        radius = np.linalg.norm(np.ptp(np.concatenate([piece.points for piece in first.pieces]), axis=0)) / 2
        levels = []
        for level, pixels in enumerate(PIXELS):
            kit = Kit(level, radius / min(pixels, nearest))
            build(kit)
            triangles = sum(len(piece.triangles) for piece in kit.pieces)
            is_new = not levels or 0 < triangles < WORTHWHILE * len(levels[-1].triangles)
            levels.append(kit.finished() if is_new else levels[-1])
        model = Model(build.__name__, Foliage=FOLIAGE)
        model.add('Body', levels)
        model.save(folder)
    MODELS[build.__name__] = save
    return build


def coarse_thing(pixels):
    """For one of many round parts, which keeps within its triangles only with fewer sides: its nearest form is made for so many pixels."""
    return lambda build: thing(build, pixels)


def around(count, radius=1.0, start=0.0):
    """Places on a circle."""
    return [(radius * math.cos(turn), radius * math.sin(turn)) for turn in start + np.arange(count) * math.tau / count]


def corners(x, y):
    return [(-x, -y), (x, -y), (x, y), (-x, y)]


def sagging(start, end, sag, share):
    """A place on a rope that hangs between two points."""
    start, end = np.array(start, float), np.array(end, float)
    return start + (end - start) * share - (0, 0, 4 * sag * share * (1 - share))


def glows(colour):
    return colour in COLOURS and COLOURS[colour].glow > 0


def grid_triangles(rows, columns):
    first = (np.arange(rows - 1)[:, None] * columns + np.arange(columns - 1)).ravel()
    return np.concatenate([np.stack([first, first + 1, first + columns + 1], 1), np.stack([first, first + columns + 1, first + columns], 1)])


def smooth_normals(points, triangles):
    """Corners at the same place share theirs, so a seam does not show."""
    same = np.unique(np.round(points, 4) + 0.0, axis=0, return_inverse=True)[1].reshape(-1)
    faces = np.cross(points[triangles[:, 1]] - points[triangles[:, 0]], points[triangles[:, 2]] - points[triangles[:, 0]])
    sums = np.zeros_like(points)
    for k in range(3):
        np.add.at(sums, same[triangles[:, k]], faces)
    return unit_rows(sums[same])


class Kit:
    """Metres; z is up and the front looks along -y. A colour is one of the palette, or with `hue` a tile of the foliage."""

    def __init__(self, level, pixel):
        self.level, self.pixel = level, pixel
        self.pieces = []
        self.chance = np.random.default_rng(7)
        self.turn, self.place = np.eye(3), np.zeros(3)

    @contextmanager
    def at(self, x=0, y=0, z=0, turn=0, tilt=0, roll=0, size=1):
        """What is built inside is rolled about y, tilted about x and turned about z, by degrees, and then moved."""
        before = self.turn, self.place
        self.place = self.place + self.turn @ (x, y, z)
        self.turn = self.turn @ turning((0, 0, turn)) @ turning((tilt, 0, 0)) @ turning((0, roll, 0)) * size
        yield
        self.turn, self.place = before

    def by_level(self, *values):
        return values[min(self.level, len(values) - 1)]

    def shows(self, *size):
        """Whether a part of this size is seen at this level. Long lines are, even when they are thin."""
        _, wide, long = np.sort(size) / self.pixel
        return self.level == 0 or wide > 0.2 and long > 12 or wide > 0.55 and wide * long > 6

    def sides(self, radius):
        return int(np.clip(round(2.7 * math.sqrt(radius / self.pixel)), 3, 16))

    def add(self, piece):
        self.pieces.append(piece.copy(points=piece.points @ self.turn.T + self.place, normals=unit_rows(piece.normals @ self.turn.T)))

    def box(self, foot, size, colour, **more):
        """foot: the middle of its underside."""
        if not self.shows(*size):
            return
        half = np.array([size[0] / 2, size[1] / 2, 0])
        hidden = 'u' if foot[2] + self.place[2] <= 0 else ''
        for side, (a, b) in dict(fb=(0, 2), lr=(1, 2), tu=(0, 1)).items():
            if self.level > 0 and min(size[a], size[b]) < 0.5 * self.pixel:
                hidden += side
        for piece in block(foot - half, foot + half + (0, 0, size[2]), colour, hidden, **more):
            self.add(piece)

    def rough_box(self, foot, size, tile, hue=(1, 1, 1)):
        """A box that has a whole tile on each of its sides."""
        for piece in block(np.subtract(foot, (size[0] / 2, size[1] / 2, 0)), np.add(foot, (size[0] / 2, size[1] / 2, size[2])), None, 'u'):
            self.growing(piece.points, piece.triangles, piece.normals, tile, [(0, 0), (1, 0), (1, 1), (0, 1)], hue)

    def skin(self, rows, colour, both=False, flat=False, hue=None, places=None, **more):
        """A surface through rows of points; it looks at whoever sees the rows go up and their points run to the right."""
        rows = np.array(rows, float)
        points, triangles = rows.reshape(-1, 3), grid_triangles(*rows.shape[:2])
        # A tile runs up and down again from row to row, so it needs no seam.
        places = np.array([(across, row % 2) for row in range(len(rows)) for across in np.linspace(0, 1, rows.shape[1])] if places is None else places)
        normals = smooth_normals(points, triangles)
        if flat:
            points, places, triangles = points[triangles.ravel()], places[triangles.ravel()], np.arange(triangles.size).reshape(-1, 3)
            normals = unit_rows(np.cross(points[1::3] - points[::3], points[2::3] - points[::3])).repeat(3, 0)
        if hue is not None:
            return self.growing(points, triangles, normals, colour, places, hue)
        self.add(Piece(points, triangles, normals, colour, **more))
        if both:
            self.add(Piece(points, triangles[:, ::-1], -normals, colour, **more))

    def face(self, outline, colour, both=False, **more):
        """A flat convex face, counter-clockwise as seen from its front."""
        outline = np.array(outline, float)
        if not self.shows(*np.ptp(outline, axis=0)):
            return
        fan = np.array([(0, i, i + 1) for i in range(1, len(outline) - 1)])
        normals = unit_rows(np.cross(outline[1] - outline[0], outline[2] - outline[0])[None]).repeat(len(outline), 0)
        self.add(Piece(outline, fan, normals, colour, **more))
        if both:
            self.add(Piece(outline, fan[:, ::-1], -normals, colour, **more))

    def slab(self, outline, depth, colour, y=0, **more):
        """A convex outline of x and z, counter-clockwise as seen from the front, with a thickness along y."""
        front, back = ([(x, y + side * depth / 2, z) for x, z in outline] for side in (-1, 1))
        self.face(front, colour, **more)
        self.face(back[::-1], colour, **more)
        for i in range(len(outline)):
            self.face([front[i], front[i - 1], back[i - 1], back[i]], colour, **more)

    def lathe(self, profile, colour, at=(0, 0, 0), sides=None, squash=1, **more):
        """profile: radii and heights, from below. It stays sharp where it bends by more than 50 degrees; `sides` makes flat ones."""
        profile = np.array(profile, float)
        wide = profile[:, 0].max()
        if not glows(colour) and not self.shows(2 * wide, 2 * wide, np.ptp(profile[:, 1])):
            return
        is_closed = profile[0, 0] + profile[-1, 0] < 1e-6
        profile = self.plainer(profile, 3 if is_closed else 2)
        count = sides or self.sides(wide)
        circle = around(count, 1, math.pi / count)
        rows = [[np.add(at, (radius * x, radius * y * squash, z)) for x, y in circle + circle[:1]] for radius, z in profile]
        ways = unit_rows(np.diff(profile, axis=0))
        bends = [0, *(i + 1 for i in range(len(ways) - 1) if ways[i] @ ways[i + 1] < 0.64), len(profile) - 1]
        if count < 7 and sides is None and is_closed:
            bends = [0, len(profile) - 1]  # a small ball
        for low, high in zip(bends, bends[1:]):
            self.skin(rows[low:high + 1], colour, flat=sides is not None, **more)

    def plainer(self, line, least=2):
        """Without the points that lie within a pixel of the line between their neighbours."""
        while len(line) > least:
            way, off = unit_rows(line[2:] - line[:-2]), line[1:-1] - line[:-2]
            away = np.linalg.norm(off - way * (off * way).sum(1, keepdims=True), axis=1)
            if self.level == 0 or away.min() > 0.8 * self.pixel:
                break
            line = np.delete(line, away.argmin() + 1, 0)
        return line

    def drum(self, foot, radius, height, colour, **more):
        self.lathe([(0, 0), (radius, 0), (radius, height), (0, height)][0 if foot[2] else 1:], colour, foot, **more)

    def ball(self, centre, radius, colour, height=None, **more):
        """height: the upright radius, where it differs."""
        turns = np.linspace(0, math.pi, max(2, (self.sides(radius) + 1) // 2) + 1)
        self.lathe([(radius * math.sin(turn), -(height or radius) * math.cos(turn)) for turn in turns], colour, centre, **more)

    def tube(self, line, radius, colour, **more):
        """radius: one, or one for each end."""
        line = np.array(line, float)
        thickest = 2 * np.max(radius)
        if not self.shows(thickest, thickest, np.linalg.norm(np.diff(line, axis=0), axis=1).sum()):
            return
        line = line if 'hue' in more else self.plainer(line)
        steps = unit_rows(np.diff(line, axis=0))
        ways = unit_rows(np.vstack([steps[:1], steps[:-1] + steps[1:], steps[-1:]]))
        circle, rows = around(min(self.sides(thickest / 2), 10)), []
        right = np.eye(3)[np.abs(ways).max(0).argmin()]
        for point, way, wide in zip(line, ways, np.linspace(*np.broadcast_to(radius, 2), len(line))):
            right = right - way * (right @ way)
            right /= np.linalg.norm(right)
            rows.append([point + wide * (x * right + y * np.cross(way, right)) for x, y in circle + circle[:1]])
        self.skin(rows, colour, **more)

    def hoop(self, centre, radius, thickness, colour, degrees=(0, 360)):
        """Upright, seen from the front."""
        if self.shows(thickness * 2, thickness * 2, radius * 6):
            turns = np.radians(np.linspace(*degrees, max(4, round(max(6, self.sides(radius)) * (degrees[1] - degrees[0]) / 360) + 1)))
            self.tube([np.add(centre, (radius * math.cos(turn), 0, radius * math.sin(turn))) for turn in turns], thickness, colour)

    def rope(self, start, end, sag, colour, radius=0.012):
        self.tube([sagging(start, end, sag, share) for share in np.linspace(0, 1, 9 if sag else 2)], radius, colour)

    def growing(self, points, triangles, normals, tile, places, hue):
        """A piece of the foliage. hue: red, green and blue, for all corners or for each."""
        hues = np.broadcast_to(hue, (len(points), 3))
        piece = Piece(points, triangles, normals, None, material='Foliage', uv=foliage.uv(tile, places))
        placed = piece.points @ self.turn.T + self.place
        self.add(piece.copy(tint=lambda kept: hues[np.linalg.norm(kept[:, None] - placed, axis=2).argmin(1)]))

    def card(self, middle, right, up, tile, normals, hue):
        """A tile that reaches so far to the right and up. normals, hue: functions of its corners, by which many cards are lit as one soft body."""
        points = np.array([middle + x * np.array(right) + y * np.array(up) for x, y in corners(1, 1)])
        self.growing(points, [(0, 1, 2), (0, 2, 3)], unit_rows(normals(points)), tile, [(0, 0), (1, 0), (1, 1), (0, 1)], hue(points))

    def finished(self):
        mesh = painted(self.pieces, rays=12, reach=0.25, ground=30)
        if any(piece.material == 'Foliage' for piece in mesh.pieces):
            mesh.hues = np.concatenate([piece.tint(piece.points) if piece.material == 'Foliage' else np.ones_like(piece.points) for piece in mesh.pieces])
        return mesh
