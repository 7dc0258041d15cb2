"""What grows low, and stones."""
import math

import numpy as np

from city.kit import around, grid_triangles, thing
from city.trees import PLAIN, UP, Crown, spread
from lib.mesh import unit_rows


def tuft(k, at, tile, wide, high, hue=PLAIN):
    """Cards that lean apart, lit like the ground that they stand on."""
    count = k.by_level(3, 3, 2)
    for x, y in around(2 * count, 1, k.chance.uniform(0, 3))[:count]:
        up = np.array([-y * 0.3, x * 0.3, 1]) * high / 2
        k.card(np.add(at, up) - 0.03 * UP, (x * wide / 2, y * wide / 2, 0), up, tile, lambda points: (points - at) * 0.3 + UP,
               lambda points: np.where(points[:, 2:] > at[2], 1, 0.72) * hue)


def patch(k, tiles, count, radius, wide, high):
    """Tufts that thin out towards the rim."""
    for i in range(count // k.by_level(1, 1, 2, 4)):
        chance = np.random.default_rng(i)
        turn, away, size = i * 2.4, radius * chance.random() ** 0.7, chance.uniform(0.65, 1.25)
        tuft(k, (away * math.cos(turn), away * math.sin(turn), 0), tiles[i % len(tiles)], wide * size, high * size)


def bush(k, tile, at, radius, high, hue=PLAIN, card=0.8):
    crown = Crown(k, tile, np.add(at, (0, 0, high * 0.35)), (radius, radius, high * 0.65), hue)
    if k.level >= 2:
        return crown.silhouette(1.25)
    for way in spread(round(k.by_level(24, 12) * radius * (radius + high) / 2 / card ** 2) + 5, -0.3):
        crown.card(crown.centre + way * crown.radii * k.chance.uniform(0.45, 0.8), way + k.chance.normal(0, 0.5, 3), card * k.by_level(1, 1.5))


def stone(k, at, radii, seed):
    """A ball from which flat faces have been struck off."""
    chance = np.random.default_rng(seed)
    faces, depths = spread(15, -0.3) + chance.normal(0, 0.16, (15, 3)), chance.uniform(0.68, 0.95, 15)
    circle, rows = around(k.by_level(12, 12, 7, 5), 1, seed), []
    for rise in np.linspace(-0.5, math.pi / 2, k.by_level(6, 6, 4, 3)):
        ways = np.array([(x * math.cos(rise), y * math.cos(rise), math.sin(rise)) for x, y in circle + circle[:1]])
        reach = np.minimum(1.1, (depths / np.maximum(ways @ faces.T, 1e-3)).min(1))
        rows.append(at + ways * reach[:, None] * radii)
    points = np.reshape(rows, (-1, 3))
    inside = (points - at) / radii
    # Seen from above and drawn down over its sides, the tile has no seam.
    places = 0.5 + unit_rows(inside[:, :2]) * (1.12 - inside[:, 2:]).clip(0, 1.6) * 0.31 * np.linalg.norm(inside[:, :2], axis=1, keepdims=True) ** 0.3
    k.skin(rows, 'granite', flat=True, hue=PLAIN, places=places.clip(0, 1))


@thing
def grass(k):
    patch(k, ['grass'], 36, 2.4, 0.75, 0.42)


@thing
def flowers(k):
    patch(k, ['flowers', 'grass', 'flowers'], 32, 2.1, 0.7, 0.5)


@thing
def fence_grass(k):
    """Four metres at the foot of a fence, where no mower gets."""
    count = k.by_level(17, 13, 8, 5)
    for i, x in enumerate(np.linspace(-1.9, 1.9, count)):
        chance = np.random.default_rng(i)
        tuft(k, (x + chance.normal(0, 0.06), chance.normal(0, 0.07), 0), 'flowers' if i % 6 == 2 else 'grass',
             chance.uniform(0.45, 0.7) * 17 / (count + 4), chance.uniform(0.2, 0.42))


def heap_at(i, heaps, reach):
    return reach * ((i + 0.3) / heaps) ** 0.7 * np.array([math.cos(i * 2.4), math.sin(i * 2.4)])


# Outlines of what lies about, as long as 1: a petal or a scrap, and a leaf with its tip ahead.
SCRAP = (-0.5, 0), (0, -0.3), (0.5, 0), (0, 0.3)
LEAF = (0.5, 0), (0.06, 0.27), (-0.4, 0.13), (-0.4, -0.13), (0.06, -0.27)


def fallen(k, chance, at, size, height, colour, outline=SCRAP):
    """One small flat leaf. From afar fewer lie there, each of them larger."""
    long, way = size * chance.uniform(0.7, 1.2) * k.by_level(1, 1.3, 1.7, 2.2), chance.uniform(0, math.tau)
    ahead, aside = long * np.array([math.cos(way), math.sin(way)]), long * np.array([-math.sin(way), math.cos(way)])
    lift = height * chance.uniform(0.6, 1.2)
    k.face([(*(at + x * ahead + y * aside), lift) for x, y in outline], colour)


def strewn(k, count, reach, size, height, colours, heaps, outline=SCRAP):
    """Small flat leaves in heaps that lie closer in the middle."""
    for i in range(count // k.by_level(1, 2, 4, 8)):
        chance = np.random.default_rng(i)
        at = heap_at(i % heaps, heaps, reach) + chance.normal(0, 0.26, 2)
        fallen(k, chance, at, size, height, colours[i % len(colours)], outline)


WITHERED = 'camel', 'bark', 'khaki', 'straw', 'camel', 'moss', 'bark'


@thing
def leaves(k):
    strewn(k, 165, 1.7, 0.065, 0.015, WITHERED, 22, LEAF)


@thing
def petals(k):
    strewn(k, 240, 2.1, 0.1, 0.022, ('rose', 'cream', 'rose'), 24)


@thing
def daisies(k):
    """Low flowers that keep a wide lawn from being a carpet."""
    tufts, reach = 11, 3.9
    strewn(k, 200, reach, 0.05, 0.1, ('cream', 'cream', 'cream', 'yellow'), tufts)
    for i in range(0 if k.level > 2 else tufts):
        tuft(k, (*heap_at(i, tufts, reach), 0), 'grass', 0.7, 0.2)


@thing
def dry_grass(k):
    patch(k, ['straw'], 36, 2.6, 0.85, 0.62)


@thing
def thrift(k):
    """Pink heads, as they grow on cliffs."""
    patch(k, ['thrift', 'thrift', 'grass', 'thrift', 'straw'], 32, 2.0, 0.62, 0.4)


@thing
def weeds(k):
    """What grows out of two joints of a concrete yard, which cross."""
    for i in range(k.by_level(15, 11, 7, 4)):
        chance = np.random.default_rng(i)
        along, aside = chance.uniform(-1.7, 1.7), chance.normal(0, 0.03)
        place = (along, aside, 0) if i % 3 else (aside - 0.4, along * 0.6, 0)
        tuft(k, place, 'flowers' if i % 5 == 2 else 'straw' if i % 4 == 1 else 'grass', chance.uniform(0.2, 0.42), chance.uniform(0.1, 0.26))


@thing
def tideline(k):
    """Weed, shells and pebbles that the sea has left."""
    strewn(k, 150, 2.3, 0.2, 0.03, ('moss', 'khaki', 'driftwood', 'moss', 'leather'), 9)
    strewn(k, 110, 2.6, 0.075, 0.045, ('cream', 'chalk', 'stone', 'rose', 'granite', 'cream'), 17)


@thing
def reeds(k):
    patch(k, ['grass', 'grass', 'straw'], 24, 1.5, 1.0, 1.6)


@thing
def shrub(k):
    bush(k, 'lime', (0, 0, -0.15), 1.1, 1.7, (0.85, 0.9, 0.9), 0.7)
    bush(k, 'blossom', (1.1, 0.4, 0), 0.65, 1.0, card=0.65)


@thing
def gorse(k):
    bush(k, 'gorse', (0, 0, 0), 1.1, 1.2)
    bush(k, 'gorse', (-1.2, 0.5, 0), 0.75, 0.8)


@thing
def rock(k):
    stone(k, (0, 0, 0), (1.3, 1.0, 1.15), 1)
    stone(k, (1.15, -0.55, 0), (0.6, 0.5, 0.45), 2)
    if k.level < 3:
        stone(k, (-1.0, -0.8, 0), (0.35, 0.3, 0.22), 3)


@thing
def hedge(k):
    """Four metres of it, clipped square but for its round ends, which the next piece hides; from near by, sprigs stand out."""
    section = k.by_level(*[[(-0.42, -0.45), (-0.42, 1.1), (-0.3, 1.25), (0.3, 1.25), (0.42, 1.1), (0.42, -0.45)]] * 2,
                         [(-0.42, -0.45), (-0.4, 1.24), (0.4, 1.24), (0.42, -0.45)])
    ends = k.by_level([(2, 1), (2.14, 0.93), (2.25, 0.78), (2.34, 0.5), (2.38, 0.02)], [(2, 1), (2.22, 0.8), (2.38, 0.02)], [(2, 1), (2.3, 0.3)])
    pieces = k.by_level(4, 4, 2, 1)
    rings = [(-x, size) for x, size in ends[::-1]] + [(x, 1) for x in np.linspace(-2, 2, pieces + 1)[1:-1]] + ends
    points = np.array([(x, y * size, 0.4 + (z - 0.4) * size) for y, z in section for x, size in rings])
    round_it = np.cumsum([0] + [math.dist(a, b) for a, b in zip(section, section[1:])])
    # Over the ends the leaves keep their size, though the hedge grows no longer there.
    along = np.cumsum([0] + [math.hypot(b[0] - a[0], 0.7 * (b[1] - a[1])) for a, b in zip(rings, rings[1:])])
    places = [(abs((x - along[-1] / 2) * pieces / 4 % 2 - 1), abs(way / 1.25 % 2 - 1)) for way in round_it for x in along]
    normals = (points - (0, 0, 0.6)) * (0, 2, 1) + 0.3 * UP + np.sign(points) * (4, 0, 0) * (np.abs(points[:, :1]) - 2).clip(0)
    hue = np.clip(0.62 + 0.32 * points[:, 2:] + 0.5 * (np.abs(points[:, :1]) - 2).clip(0), 0, 1)
    k.growing(points, grid_triangles(len(section), len(rings)), normals, 'clipped', places, hue)
    for _ in range(k.by_level(130, 0)):
        turn = k.chance.uniform(-0.6, math.pi + 0.6)
        way = np.array([0, math.cos(turn), math.sin(turn)])
        middle = np.array([k.chance.uniform(-1.85, 1.85), 0, 0.6]) + np.clip(way, (0, -0.41, -1), (0, 0.41, 0.64))
        Crown(k, 'lime', middle - way * 0.9, (1, 1, 1), (0.7, 0.75, 0.75)).card(middle, way + k.chance.normal(0, 0.45, 3), 0.36)
    for i in range(k.by_level(44, 0)):
        way = np.array([(-1, 1)[i % 2], *k.chance.uniform(-0.6, 0.6, 2)])
        middle = np.array([way[0] * 2.2, way[1] * 0.5, 0.62 + way[2]])
        Crown(k, 'lime', middle - way * 0.9, (1, 1, 1), (0.7, 0.75, 0.75)).card(middle, way + k.chance.normal(0, 0.45, 3), 0.34)


@thing
def topiary(k):
    """A cone of box in a white tub."""
    k.lathe([(0.4, -0.1), (0.48, 0.55), (0.4, 0.55), (0, 0.5)], 'white', sides=4)
    k.tube([(0, 0, 0.55), (0, 0, 1.3), (0, 0, 2.1)], (0.44, 0.02), 'clipped', hue=PLAIN)


def under_water(k, tile, count, radius, wide, high, hue):
    """Fronds that thin out towards the rim, in another colour than on land."""
    for i in range(max(2, count // k.by_level(1, 1, 2, 4))):
        chance = np.random.default_rng(40 + i)
        turn, away, size = i * 2.4, radius * chance.random() ** 0.7, chance.uniform(0.6, 1.3)
        tuft(k, (away * math.cos(turn), away * math.sin(turn), 0), tile, wide * size, high * size, hue)


@thing
def kelp(k):
    """A grove of brown fronds taller than a diver, with sea grass at its foot."""
    under_water(k, 'grass', 12, 1.5, 0.7, 3.1, (1.0, 0.72, 0.42))
    under_water(k, 'grass', 14, 2.0, 0.6, 0.7, (0.7, 1.0, 0.75))


@thing
def reef(k):
    """Low stones, and what settles on them."""
    for x, y, size, seed in ((0, 0, 0.85, 3), (1.05, 0.5, 0.5, 8), (-0.7, 0.9, 0.4, 5)):
        stone(k, (x, y, -0.05), (size, size * 0.8, size * 0.7), seed)
    for hue, shift in (((1.5, 0.75, 0.5), 0), ((1.3, 0.8, 1.3), 1.1), ((1.5, 1.25, 0.55), 2.3)):
        for i in range(k.by_level(5, 5, 3, 1)):
            turn, away = i * 1.3 + shift, 0.8 + 0.25 * (i % 3)
            tuft(k, (away * math.cos(turn), away * math.sin(turn), 0.02), 'thrift', 0.5, 0.5, hue)
