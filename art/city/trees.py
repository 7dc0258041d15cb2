"""Trees: limbs that end in boughs, and on each bough cards with sprays of leaves. Far away a card stands for a bough, and at last for the crown."""
import math

import numpy as np

from city.kit import around, grid_triangles, thing
from lib.mesh import unit_rows

UP = np.array([0, 0, 1.0])
PLAIN = (1, 1, 1)

# What the leaves of a tile come to, as light, when they are too small to be told apart.
FROM_AFAR = dict(
    lime=(0.11, 0.215, 0.045), plane=(0.15, 0.25, 0.055), apple=(0.135, 0.23, 0.05), blossom=(0.82, 0.48, 0.52), pine=(0.06, 0.13, 0.048),
    gorse=(0.17, 0.19, 0.04))


def spread(count, lowest=-1.0):
    """Directions, evenly over a ball from its top down to a height."""
    z = 1 - (1 - lowest) * (np.arange(count) + 0.5) / count
    turn = np.arange(count) * 2.4
    return np.stack([np.sqrt(1 - z * z) * np.cos(turn), np.sqrt(1 - z * z) * np.sin(turn), z], 1)


class Crown:
    """An egg of leaves: lit as one body, and darker inside and below."""

    def __init__(self, k, tile, centre, radii, hue=PLAIN):
        self.k, self.tile, self.centre, self.radii, self.hue = k, tile, np.array(centre, float), np.array(radii, float), np.array(hue)

    def shade(self, points):
        inside = (points - self.centre) / self.radii
        return np.clip(0.3 + 0.55 * np.linalg.norm(inside, axis=1) + 0.2 * inside[:, 2], 0.3, 1)[:, None] * self.hue

    def card(self, middle, facing, size, bough=None, tile=None):
        facing = facing / np.linalg.norm(facing)
        right = unit_rows(np.cross(facing, self.k.chance.normal(0, 1, 3))[None])[0]
        self.put(middle, right * size / 2, np.cross(facing, right) * size / 2, bough, tile)

    def put(self, middle, right, up, bough=None, tile=None):
        def normals(points):
            whole = unit_rows((points - self.centre) / self.radii) + 0.45 * UP
            return whole if bough is None else whole + 0.7 * unit_rows(points - bough)
        colour = FROM_AFAR[self.tile] if tile else 1
        self.k.card(middle, right, up, tile or self.tile, normals, lambda points: self.shade(points) * colour)

    def bough(self, centre, radius, card, count):
        """card: metres across a spray of leaves."""
        outwards = unit_rows((centre - self.centre)[None])[0]
        if self.k.level == 2:
            return self.card(centre, outwards + self.k.chance.normal(0, 0.45, 3), radius * 3.1, tile='crown')
        count, card, out = self.k.by_level((count, card, 0.85), (max(4, count // 3), card * 1.7, 0.55))
        for way in spread(count):
            way = way + 0.35 * outwards
            self.card(centre + way * radius * out * (1, 1, 0.8), way + self.k.chance.normal(0, 0.7, 3), card * self.k.chance.uniform(0.85, 1.2), centre)

    def silhouette(self, size):
        """Upright cards through its middle, and one that lies."""
        wide, _, high = self.radii * size
        for x, y in around(6)[:3]:
            self.put(self.centre, (x * wide, y * wide, 0), (0, 0, high), tile='crown')
        self.put(self.centre + (0, 0, 0.2 * high), (wide, 0, 0), (0, wide, 0), tile='crown')


def limb(k, start, end, radii, bark):
    """Leaves the trunk flat and rises towards its end."""
    start, end = np.array(start, float), np.array(end, float)
    bow = (end - start) * (0.14, 0.14, -0.08) + k.chance.normal(0, 0.07, 3)
    shares = np.linspace(0, 1, k.by_level(4, 2))
    k.tube([start + (end - start) * share + bow * 4 * share * (1 - share) for share in shares], radii, bark, hue=(0.8, 0.8, 0.8))


def trunk(k, top, radius, bark, hue=PLAIN):
    heights = k.by_level((-0.1, 0.02, 0.1, 0.32, 0.55, 0.78, 1), (-0.1, 0.5, 1), (-0.1, 1))
    circle, rows = around(k.by_level(9, 5, 3)), []
    for share in heights:
        roots = max(0, 1 - share * 9) * k.by_level(0.3, 0.1)
        middle = np.multiply(top, (share * abs(share), share * abs(share), share))
        wide = [radius * (1 - 0.3 * share + roots * (1 + 0.5 * math.sin(i * 2.1))) for i in range(len(circle))]
        rows.append([middle + (x * r, y * r, 0) for (x, y), r in zip(circle + circle[:1], wide + wide[:1])])
    k.skin(rows, bark, hue=hue)


def tree(k, tile, centre, radii, fork, thick, boughs, bough, bark='bark', hue=PLAIN, lowest=-0.7, card=1.05, cards=12):
    """fork: the height at which the trunk parts; thick: its radius. boughs: how many, bough: the radius of each."""
    crown, fork = Crown(k, tile, centre, radii, hue), np.array([centre[0] * 0.6, centre[1] * 0.6, fork])
    trunk(k, fork if k.level < 2 else crown.centre, thick, bark)
    if k.level >= 2:
        crown.silhouette(k.by_level(0, 0, 0.95, 1.22))
    if k.level == 3:
        return
    uneven = np.random.default_rng(boughs).uniform(0.78, 1.12, (boughs, 1))
    ends = crown.centre + spread(boughs, lowest) * (crown.radii - 0.7 * bough) * uneven
    for end in ends:
        crown.bough(end, bough, card, cards)
    if k.level == 2:
        return
    crown.bough(crown.centre + 0.1, bough * 1.2, card * 1.2, cards)
    mains = [crown.centre + crown.radii * (x, y, 0.05) for x, y in around(4, 0.42, 0.5)] + [crown.centre + crown.radii * (0, 0, 0.55)]
    for main in mains:
        limb(k, fork - 0.25 * UP, main, (thick * 0.56, thick * 0.2), bark)
    for end in ends if k.level == 0 else ():
        main = min(mains, key=lambda main: np.linalg.norm(main - end))
        limb(k, fork + (main - fork) * np.clip((end[2] - fork[2]) / (main[2] - fork[2]) - 0.35, 0.3, 0.95), end, (thick * 0.2, 0.015), bark)


@thing
def lime(k):
    """As along most streets."""
    tree(k, 'lime', (0, 0, 5.2), (2.3, 2.3, 2.6), 2.9, 0.17, 20, 0.9)


@thing
def plane(k):
    """Old and wide, with flaking bark."""
    tree(k, 'plane', (0.2, 0, 7.6), (4.4, 4.2, 3.8), 3.6, 0.33, 26, 1.4, 'flakes', card=1.35, cards=15)


@thing
def poplar(k):
    tree(k, 'lime', (0, 0, 6.6), (1.4, 1.4, 4.5), 2.6, 0.18, 22, 0.8, hue=(0.8, 0.9, 1), lowest=-0.95, cards=11)


@thing
def apple(k):
    tree(k, 'apple', (0.15, 0, 3.2), (2.2, 2.1, 1.5), 1.5, 0.15, 14, 0.8, lowest=-0.35, card=0.95)


@thing
def cherry(k):
    tree(k, 'blossom', (0, 0.15, 4.1), (2.5, 2.4, 1.7), 2.1, 0.14, 16, 0.85, lowest=-0.4, card=1.0)


@thing
def pine(k):
    """A flat crown on a trunk that has given way to the wind."""
    tree(k, 'pine', (1.1, 0.2, 7.9), (3.6, 3.3, 1.6), 5.6, 0.23, 19, 1.1, lowest=-0.25, card=1.45)


@thing
def palm(k):
    """A leaning trunk and a fountain of fronds, each folded along its rib."""
    top = np.array([0.5, 0, 6.8])
    shares = np.linspace(-0.04, 1, k.by_level(8, 4, 2))
    k.tube([top * (share * share, 0, share) for share in shares], (0.22, 0.14), 'rings', hue=PLAIN)
    if k.level == 0:
        k.tube([top - 0.7 * UP, top + 0.1 * UP], (0.14, 0.3), 'bark', hue=PLAIN)
    for way in spread(k.by_level(28, 20, 13, 8), -0.35):
        side, length = unit_rows(np.cross(way, UP)[None])[0] * k.by_level(0.55, 0.62, 0.85, 1.1), k.chance.uniform(2.7, 3.2)
        shares = np.linspace(0, 1, k.by_level(6, 4, 3, 2))
        ribs = [top + way * length * share + np.cross(UP, side) * 0.7 * share ** 2 - UP * 1.35 * share ** 2.2 for share in shares]
        across = k.by_level((-1, 0, 1), (-1, 0, 1), (-1, 1))
        points = np.array([rib + side * x - UP * 0.24 * abs(x) for rib in ribs for x in across])
        hue = (1, 0.8, 0.45) if way[2] < -0.25 else np.full(3, 0.8 + 0.2 * way[2])
        places = [(0.5 + x / 2, share) for share in shares for x in across]
        k.growing(points, grid_triangles(len(shares), len(across)), unit_rows(points - top + 2.5 * UP), 'frond', places, hue)
