"""What lies about on quays and beaches."""
import math

import numpy as np

from city.garden import cabin, canopy
from city.kit import around, corners, thing
from city.street import plate


def case(k, size, hue, mark):
    """A box of boards in a frame, with its owner's colour."""
    k.rough_box((0, 0, 0), (size - 0.05, size - 0.05, size - 0.02), 'planks', hue)
    if k.level > 1:
        return
    for z in (0, size - 0.11):
        k.lathe([(size * 0.66, z), (size * 0.707, z), (size * 0.707, z + 0.11), (size * 0.6, z + 0.11)], 'driftwood', sides=4)
    for turn, (x, y) in zip(range(0, 360, 90), corners(size / 2 - 0.052, size / 2 - 0.052)):
        k.box((x, y, 0), (0.1, 0.1, size - 0.01), 'driftwood')
        with k.at(turn=turn):
            k.face([(size * (0.22 + a), -size / 2 + 0.02, size * (0.28 + b)) for a, b in around(4, 0.12)], mark)
            with k.at(-size / 2 + 0.08, -size / 2 + 0.018, 0.08, roll=45):
                k.box((0, 0, 0), (0.1, 0.03, (size - 0.16) * 1.41), 'driftwood')


@thing
def crate(k):
    case(k, 1.3, (0.8, 0.8, 0.8), 'red')
    with k.at(0.08, 0.05, 1.29, turn=14):
        case(k, 0.85, (1, 0.95, 0.85), 'navy')


@thing
def barrel(k):
    k.lathe([(0.22, 0), (0.27, 0.25), (0.28, 0.45), (0.27, 0.65), (0.22, 0.9), (0.2, 0.9), (0.2, 0.86), (0, 0.86)], 'walnut',
            tint=lambda points: np.sin(points[:, 0] * 60))
    for z, low, high in ((0.1, 0.247, 0.258), (0.3, 0.278, 0.281), (0.55, 0.281, 0.278), (0.75, 0.258, 0.247)) if k.level < 2 else ():
        k.lathe([(low, z), (high, z + 0.05)], 'iron')


def pallet(k):
    for y in (-0.55, 0, 0.55):
        k.box((0, y, -0.02), (1.3, 0.1, 0.13), 'driftwood')
    for x in np.linspace(-0.56, 0.56, 5):
        k.box((x, 0, 0.11), (0.18, 1.2, 0.03), 'oak')


@thing
def drums(k):
    pallet(k)
    for (x, y), colour in zip(corners(0.31, 0.3), ('blue', 'rust', 'mustard', 'blue')):
        ribs = [(0.28 + out, z + up) for z in (0.28, 0.58) for out, up in ((0, -0.025), (0.015, 0), (0, 0.025))]
        k.lathe([(0.28, 0), *ribs, (0.28, 0.88), (0.26, 0.86), (0, 0.86)], colour, (x, y, 0.14))


def sack(k, at, colour, size=1):
    """Tied at the neck."""
    with k.at(*at, size=size):
        k.lathe([(0.16, 0), (0.25, 0.08), (0.25, 0.28), (0.15, 0.44), (0.045, 0.52), (0.1, 0.62), (0, 0.58)], colour, squash=0.8)
        k.lathe([(0.058, 0.5), (0.058, 0.535)], 'cream')


def full_sack(k, colour):
    """It lies on its side, sewn up at both ends."""
    if k.level > 1:
        return k.box((0, 0, 0), (0.66, 0.38, 0.185), colour)
    ends = k.by_level([(0.35, 0.17, 0), (0.31, 0.18, 0.05), (0.17, 0.205, 0.1)], [(0.35, 0.17, 0), (0.2, 0.205, 0.1)])
    round_it = k.by_level([(-1, 0), (-0.8, 0.75), (0, 1), (0.8, 0.75), (1, 0), (0.8, -0.75), (-0.8, -0.75), (-1, 0)],
                          [(-1, 0), (-0.7, 0.85), (0.7, 0.85), (1, 0), (0, -0.9), (-1, 0)])
    k.skin([[(x, wide * a, 0.095 + high * b) for a, b in round_it] for x, wide, high in ends + [(-x, *size) for x, *size in ends[::-1]]], colour)
    for x in (-0.1, 0.1) if k.level == 0 else ():
        k.skin([[(a, 0.2 * b, 0.095 + 0.104 * c) for b, c in ((-0.84, 0.74), (0, 1), (0.84, 0.74))] for a in (x + 0.018, x - 0.018)], 'navy')


@thing
def sacks(k):
    """Stacked crosswise, as they don't slip. Somebody has opened one and tied it up again."""
    pallet(k)
    for layer in range(3):
        for side in (-1, 0, 1):
            for end in (-1, 1):
                if layer == 2 and (side, end) in ((1, 1), (1, -1), (0, 1)):
                    continue
                turn = 90 * (layer % 2) + k.chance.normal(0, 3)
                x, y = (end * 0.335, side * 0.4) if layer % 2 == 0 else (side * 0.41, end * 0.325)
                with k.at(x, y, 0.13 + 0.175 * layer, turn=turn):
                    full_sack(k, ('sand', 'cream', 'khaki')[(layer + side + end) % 3])
    with k.at(0.34, 0.33, 0.49, turn=40, tilt=7):
        sack(k, (0, 0, 0), 'khaki', 0.8)


@thing
def tarpaulin(k):
    """Boxes and barrels on a pallet, half covered by a sheet that is tied down."""
    pallet(k)
    k.rough_box((-0.32, 0.02, 0.14), (0.62, 1.1, 0.74), 'planks', (0.85, 0.8, 0.72))
    k.rough_box((-0.28, 0.1, 0.88), (0.56, 0.7, 0.42), 'planks', (1, 0.94, 0.85))
    for y, colour in ((-0.3, 'rust'), (0.27, 'blue')):
        k.drum((0.33, y, 0.14), 0.27, 0.82, colour)
    # It hangs lower at the back than before the barrels, in folds all round.
    turns = np.linspace(0, math.tau, k.by_level(15, 10, 8) + 1)
    folds = 0.035 * np.sin(turns * 5)

    def ring(size, high):
        return [(size * (0.7 + fold) * np.sign(math.cos(turn)) * abs(math.cos(turn)) ** 0.45,
                 0.08 + size * (0.6 + fold) * np.sign(math.sin(turn)) * abs(math.sin(turn)) ** 0.45, high - 0.16 * (math.cos(turn) > 0))
                for turn, fold in zip(turns, folds)]
    hem = [(x, y, 0.62 - 0.36 * math.sin(turn) + 2 * fold) for (x, y, _), turn, fold in zip(ring(1.03, 0), turns, folds)]
    k.skin([hem, ring(0.99, 1.16), ring(0.84, 1.35), [(0, 0.08, 1.38)] * len(turns)], 'petrol', both=k.level == 0)
    for x in (-0.35, 0.3):
        k.tube([(x, 0.74, 0.1), (x, 0.72, 1.12), (x, 0.5, 1.38), (x, -0.35, 1.37), (x, -0.56, 1.0)], 0.016, 'sand')


def flange(k, z, radius):
    """A disc of boards in a steel band."""
    count, thick = k.by_level(24, 14, 10, 8), 0.08
    circle = around(count)
    for side, high in ((-1, z), (1, z + thick)):
        points = np.array([(0, 0, high)] + [(radius * x, radius * y, high) for x, y in circle])
        fan = np.array([(0, i + 1, (i + 1) % count + 1)[::side] for i in range(count)])
        k.growing(points, fan, np.tile((0.0, 0.0, side), (count + 1, 1)), 'planks', points[:, :2] / radius / 2.05 + 0.5, (1, 0.94, 0.84))
    k.skin([[(radius * x, radius * y, high) for x, y in circle + circle[:1]] for high in (z, z + thick)], 'iron')


@thing
def reel(k):
    """Of cable in thick turns side by side, whose loose end hangs down."""
    with k.at(-0.5, 0, 0.88, roll=90):
        for z in (0.01, 0.92):
            flange(k, z, 0.9)
        circle, turns = around(k.by_level(10, 9, 6)), k.by_level(4, 3, 1)
        for turn in range(turns):
            # Two cables lie beside each other, so that each turn shows.
            low, wide = 0.09 + 0.83 * turn / turns, 0.83 / turns
            cable = [(0.6, low), (0.68, low + wide / 2), (0.6, low + wide)] if k.level == 0 else [(0.64, low), (0.64, low + wide)]
            k.skin([[(out * x, out * y, z) for x, y in circle + circle[:1]] for out, z in cable], ('petrol', 'orange')[turn % 3 == 1])
        for x, y in around(6, 0.5) if k.level == 0 else ():
            k.box((x, y, -0.015), (0.08, 0.08, 1.04), 'iron')
        k.drum((0, 0, -0.03), 0.17, 1.07, 'rust', sides=8)
    if k.level == 0:
        k.tube([(0, -0.6, 0.95), (0.02, -0.72, 0.4), (0.1, -0.86, 0.04), (0.25, -1.05, 0.03)], 0.035, 'orange')


@thing
def forklift(k):
    """Left with a box on its forks, as somebody went for his tea."""
    with k.at(y=0.3):
        with k.at(turn=90):
            for x, y in corners(0.62, 0.46):
                k.slab([(x + a, 0.26 + b) for a, b in around(k.by_level(8, 6), 0.27)], 0.2, 'tyre', y)
            k.slab([(0.42, 0.3), (1.12, 0.36), (1.16, 0.8), (1.0, 1.0), (0.42, 1.0)], 0.98, 'mustard')
        k.box((0, 0.05, 0.24), (0.8, 1.2, 0.26), 'mustard')
        k.box((0, -0.42, 0.5), (0.84, 0.12, 0.46), 'mustard')
        k.box((0, 0.3, 0.9), (0.5, 0.46, 0.12), 'seat')
        k.box((0, 0.56, 0.98), (0.5, 0.08, 0.44), 'seat')
        k.tube([(0, -0.4, 0.9), (0, -0.16, 1.18)], 0.03, 'iron')
        with k.at(0, -0.15, 1.18, tilt=40):
            k.lathe([(0, 0), (0.17, 0.01), (0, 0.03)], 'black', sides=6)
        for x in (-0.42, 0.42):
            k.tube([(x, -0.42, 0.95), (x, -0.22, 2.04), (x, 0.86, 2.04), (x, 0.98, 0.96)], 0.035, 'iron')
            k.box((x * 0.75, -0.62, 0.1), (0.1, 0.12, 2.0), 'iron')
            k.box((x * 0.6, -1.18, 0.3), (0.13, 1.1, 0.045), 'steel')
        for y in (-0.06, 0.32, 0.7):
            k.box((0, y, 2.03), (0.86, 0.09, 0.03), 'iron')
        for z in (0.5, 2.0):
            k.box((0, -0.64, z), (0.7, 0.08, 0.1), 'iron')
        k.rough_box((0, -1.26, 0.35), (0.96, 0.92, 0.78), 'planks', (0.95, 0.88, 0.76))
        for z in (0.42, 0.96):
            k.box((0, -1.26, z), (0.99, 0.95, 0.1), 'driftwood')


@thing
def mooring(k):
    """A bollard, and a rope that somebody has coiled beside it."""
    k.lathe([(0.34, -0.05), (0.32, 0.06), (0.2, 0.12), (0.18, 0.42), (0.3, 0.52), (0.26, 0.62), (0, 0.66)], 'cast_iron')
    coil = [(0.85 + (0.1 + 0.012 * turn) * math.cos(turn), (0.1 + 0.012 * turn) * math.sin(turn), 0.03) for turn in np.arange(0, 21.5, 0.62)]
    k.tube(coil + [(0.3, 0.2, 0.12), (0, 0.22, 0.25), (-0.22, 0, 0.27), (0, -0.22, 0.27), (0.2, 0, 0.25)], 0.032, 'sand')


@thing
def lifebuoy(k):
    k.box((0, 0.08, -0.1), (0.1, 0.1, 1.8), 'white')
    k.box((0, 0.02, 0.9), (0.8, 0.04, 0.8), 'red')
    k.box((0, -0.03, 1.7), (0.9, 0.3, 0.04), 'white')
    for i in range(4):
        k.hoop((0, -0.07, 1.3), 0.27, 0.065, ('white', 'orange')[i % 2], (i * 90, i * 90 + 90))


@thing
def creels(k):
    """Lobster pots and their floats."""
    for x, z, turn in ((-0.32, 0, 4), (0.32, 0, -6), (0, 0.46, 12)):
        with k.at(x, 0, z, turn=turn):
            k.box((0, 0, 0), (0.58, 0.9, 0.05), 'driftwood')
            k.slab([(0.27 * math.cos(a), 0.05 + 0.39 * math.sin(a)) for a in np.linspace(0, math.pi, k.by_level(7, 7, 4))], 0.8, 'petrol')
            for y in (-0.41, 0, 0.41):
                k.tube([(0.28 * math.cos(a), y, 0.05 + 0.4 * math.sin(a)) for a in np.linspace(0, math.pi, 7)], 0.018, 'sand')
    for y, colour in ((-0.25, 'orange'), (0.12, 'white')):
        k.ball((0.78, y, 0.15), 0.16, colour)


@thing
def dinghy(k):
    """Keel up, as the Town Hall taught them."""
    stations = ((-1.8, 0.02, 0.62), (-1.4, 0.36, 0.6), (-0.6, 0.66, 0.6), (0.5, 0.7, 0.58), (1.7, 0.52, 0.5))

    def hull(turns): return [[(wide * math.cos(turn), y, high * math.sin(turn) ** 0.7 - 0.02) for turn in turns] for y, wide, high in stations]
    for turns, colour in (((3.14, 2.95), 'white'), ((2.95, 2.6, 2.2), 'sky'), ((2.2, 1.57, 0.94), 'rust'), ((0.94, 0.54, 0.19), 'sky'), ((0.19, 0), 'white')):
        k.skin(hull(turns), colour)
    k.face(hull((3.14, 2.95, 2.6, 2.2, 1.57, 0.94, 0.54, 0.19, 0))[-1], 'oak')
    k.tube([(0, -1.82, 0)] + [(0, y, high) for y, _, high in stations], 0.035, 'oak')


@thing
def beach_huts(k):
    for x, colour in ((-2.7, 'coral'), (0, 'sky'), (2.7, 'yellow')):
        with k.at(x):
            cabin(k, 2.1, 2.2, (colour, 'white'), 'chalk', 'navy')


def deck_chair(k, colour):
    for x in (-0.29, 0.29):
        k.tube([(x, -0.5, 0), (x, 0.5, 0.9)], 0.02, 'oak')
        k.tube([(x, -0.5, 0.36), (x, 0.55, 0)], 0.02, 'oak')
        k.tube([(x, 0.3, 0.7), (x, 0.5, 0)], 0.018, 'oak')
    sling = ((-0.5, 0.37), (-0.15, 0.22), (0.15, 0.36), (0.5, 0.9))
    edges = np.linspace(-0.27, 0.27, k.by_level(6, 4, 2))
    for i, (left, right) in enumerate(zip(edges, edges[1:])):
        k.skin([[(left, y, z), (right, y, z)] for y, z in sling], 'white' if i % 2 else colour, both=True)


def closed(k, top, colour):
    """A sunshade as it stands at night, tied round its pole."""
    k.lathe([(0.03, top - 1.15), (0.1, top - 1.05), (0.065, top - 0.75), (0.1, top - 0.6), (0.05, top - 0.05), (0, top)], colour, sides=8)
    k.tube([(0, 0, -0.1), (0, 0, top + 0.1)], 0.025, 'white')


@thing
def parasol_closed(k):
    with k.at(tilt=7):
        closed(k, 2.35, 'coral')


@thing
def towels_closed(k):
    with k.at(tilt=-12):
        closed(k, 2.2, 'blue')
    sand_castle(k)


@thing
def parasol(k):
    with k.at(tilt=7):
        canopy(k, 1.3, 1.95, 2.35, ('coral', 'white'))
    for x, colour in ((-0.75, 'blue'), (0.75, 'teal')):
        with k.at(x, -0.3, turn=x * 14):
            deck_chair(k, colour)


@thing
def towels(k):
    """Under a sunshade, with a ball and a castle."""
    with k.at(tilt=-12):
        canopy(k, 1.2, 1.8, 2.2, ('blue', 'cream'))
    for x, colour in ((-0.7, 'yellow'), (0.6, 'pink')):
        with k.at(x, -0.6, turn=x * 18):
            plate(k, corners(0.42, 0.9), 0.03, colour)
            for y in (-0.7, 0.7):
                plate(k, [(a, y + b) for a, b in corners(0.42, 0.05)], 0.036, 'white')
    k.ball((1.5, 0.4, 0.17), 0.19, 'red')
    sand_castle(k)


def sand_castle(k):
    k.lathe([(0.4, -0.05), (0.3, 0.18), (0, 0.2)], 'sand', (-1.6, 0.6, 0))
    for x, y in around(3, 0.18):
        k.lathe([(0.11, 0.15), (0.08, 0.38), (0, 0.38)], 'sand', (x - 1.6, y + 0.6, 0))
