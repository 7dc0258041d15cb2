"""What stands along the kerbs and on squares. The front of a thing looks at the road."""
import math

import numpy as np
from mathutils import Vector
from mathutils.geometry import tessellate_polygon

from city.kit import around, coarse_thing, corners, sagging, thing
from city.wild import bush, tuft
from fonts.signal import GLYPHS
from lib.mesh import Piece
from vehicles.curves import lettering


@thing
def bin(k):
    k.lathe([(0.22, -0.05), (0.26, 0.08), (0.29, 0.7)], 'bin')
    k.lathe([(0.26, 0.7), (0.26, 0.86)], 'black')
    k.lathe([(0.26, 0.86), (0.32, 0.86), (0.26, 0.96), (0, 1.02)], 'bin')
    k.lathe([(0.295, 0.62), (0.3, 0.7), (0.26, 0.71)], 'brass')
    for x, y in around(4, 0.28, 0.8):
        k.tube([(x, y, 0.7), (x, y, 0.87)], 0.035, 'bin')


@thing
def wheelie_bins(k):
    """Two neighbours' bins, which do not speak."""
    for x, turn, colour in ((-0.36, 8, 'bin'), (0.36, -14, 'navy')):
        with k.at(x, turn=turn):
            k.lathe([(0.3, 0), (0.39, 0.98)], colour, sides=4)
            k.lathe([(0.39, 0.96), (0.43, 0.98), (0.38, 1.06), (0, 1.08)], 'coal' if x < 0 else 'yellow', sides=4)
            k.tube([(-0.22, 0.33, 1), (0.22, 0.33, 1)], 0.018, 'black')
            for wheel in (-0.24, 0.2):
                with k.at(wheel, 0.2, 0.09, roll=90):
                    k.drum((0, 0, 0.01), 0.09, 0.05, 'rubber')


@coarse_thing(120)
def hydrant(k):
    k.lathe([(0.17, -0.05), (0.17, 0.05), (0.105, 0.06), (0.105, 0.52), (0.14, 0.53), (0.13, 0.6), (0.07, 0.68), (0, 0.7)], 'hydrant')
    k.lathe([(0.03, 0.68), (0.03, 0.75), (0, 0.75)], 'brass', sides=5)
    for turn in (0, 90, 270):
        with k.at(z=0.4, turn=turn, tilt=90):
            k.lathe([(0.055, 0.08), (0.055, 0.17)], 'hydrant')
            k.lathe([(0, 0.17), (0.068, 0.17), (0.068, 0.2), (0, 0.2)], 'brass', sides=6)


@thing
def bench(k):
    """Slats on two iron frames."""
    slats, gap = k.by_level((4, 0.025), (4, 0.025), (1, 0))
    for i in range(slats):
        k.box((0, -0.29 + 0.5 * (i + 0.5) / slats, 0.42), (1.8, 0.5 / slats - gap, 0.04), 'oak')
    with k.at(0, 0.24, 0.52, tilt=-12):
        for i in range(slats):
            k.box((0, 0, 0.42 * i / slats), (1.8, 0.035, 0.42 / slats - gap), 'oak')
    for x in (-0.78, 0.78):
        k.tube([(x, -0.29, -0.05), (x, -0.25, 0.4), (x, -0.27, 0.6), (x, -0.18, 0.66), (x, 0.28, 0.64)], 0.026, 'iron')
        k.tube([(x, 0.33, -0.05), (x, 0.24, 0.4), (x, 0.36, 0.92)], 0.026, 'iron')
        k.tube([(x, -0.25, 0.4), (x, 0.24, 0.4)], 0.024, 'iron')


@thing
def postbox(k):
    """Of Pigeon Post: with a second slot low down, since the staff walk."""
    k.lathe([(0.29, -0.05), (0.29, 0.3), (0.25, 0.33)], 'grey')
    k.lathe([(0.25, 0.3), (0.25, 1.25), (0.31, 1.3), (0.3, 1.37), (0.18, 1.47), (0, 1.5)], 'red')
    k.box((0, -0.23, 1.1), (0.26, 0.07, 0.05), 'black')
    k.box((0, -0.24, 1.15), (0.3, 0.1, 0.02), 'red')
    k.box((0, -0.23, 0.78), (0.17, 0.05, 0.22), 'enamel')
    k.box((0, -0.27, 0.04), (0.15, 0.05, 0.2), 'black')
    k.ball((0, 0, 1.53), 0.05, 'brass')


@thing
def bollard(k):
    k.lathe([(0.12, -0.05), (0.12, 0.12), (0.09, 0.16), (0.075, 0.74), (0.11, 0.77), (0.06, 0.82), (0.08, 0.9), (0, 0.96)], 'iron')
    k.lathe([(0.083, 0.6), (0.081, 0.68)], 'white')


def bicycle(k, colour):
    """Seen from its side."""
    rear, crank, front, seat, head = (-0.52, 0, 0.34), (-0.08, 0, 0.28), (0.54, 0, 0.34), (-0.24, 0, 0.82), (0.38, 0, 0.84)
    for hub in (rear, front):
        k.hoop(hub, 0.32, 0.022, 'tyre')
        for x, z in around(8, 0.31)[:4] if k.level == 0 else ():
            k.tube([np.add(hub, (x, 0, z)), np.add(hub, (-x, 0, -z))], 0.004, 'silver')
    for start, end in ((rear, crank), (rear, seat), (crank, (-0.27, 0, 0.93)), (crank, head), (seat, head), (front, (0.33, 0, 1.02))):
        k.tube([start, end], 0.02, colour)
    k.tube([(0.2, -0.25, 1.02), (0.33, -0.16, 1.02), (0.33, 0.16, 1.02), (0.2, 0.25, 1.02)], 0.014, 'silver')
    k.ball((-0.28, 0, 0.95), 0.13, 'leather', 0.035, squash=0.6)
    k.lathe([(0, 0), (0.14, 0), (0.19, 0.2), (0.17, 0.2), (0, 0.03)], 'straw', (0.53, 0, 0.74), sides=4)


@coarse_thing(100)
def bicycles(k):
    """Two of them, locked to a hoop."""
    k.tube([(-0.4, 0, -0.05), (-0.4, 0, 0.68), (-0.3, 0, 0.8), (0.3, 0, 0.8), (0.4, 0, 0.68), (0.4, 0, -0.05)], 0.026, 'steel')
    for turn, colour in ((0, 'coral'), (180, 'teal')):
        with k.at(turn=turn), k.at(0.1, -0.2, tilt=-8):
            bicycle(k, colour)


def stop_sign(k, board, ink):
    k.tube([(0, 0, -0.1), (0, 0, 2.7)], 0.035, 'steel')
    with k.at(z=2.6, roll=90):
        k.drum((0, 0, -0.045), 0.3, 0.09, ink)
        k.drum((0, 0, -0.05), 0.25, 0.1, board)
    k.box((0, 0, 1.3), (0.09, 0.3, 0.45), 'enamel')


def emblem(k, body, cabin, ink):
    """A vehicle on the disc of a stop: lengths of its body and of what stands on it."""
    k.box((0, 0, 2.54), (0.11, body, 0.08), ink)
    k.box((0, 0, 2.62), (0.11, cabin, 0.08), ink)
    for y in (-0.1, 0.1):
        k.box((0, y, 2.5), (0.11, 0.06, 0.05), ink)


@thing
def bus_stop(k):
    """A roof that reaches out from a back wall, with a bench and a poster."""
    for x in (-1.6, 0.3, 1.6):
        k.box((x, 0.3, -0.1), (0.08, 0.08, 2.55), 'petrol')
    bow = [(0.45, 2.42), (0.1, 2.56), (-0.4, 2.6), (-0.9, 2.52)]
    k.skin([[(-1.8, y, z), (1.8, y, z)] for y, z in bow[::-1]], 'petrol', both=True)
    k.box((0, -0.9, 2.42), (3.6, 0.05, 0.12), 'amber')
    k.box((0.95, 0.3, 0.25), (1.24, 0.1, 2.0), 'petrol')
    for z in np.arange(0.7, 2.3, 0.2):
        k.box((-0.65, 0.3, z), (1.85, 0.03, 0.13), 'oak')
    k.box((-0.65, 0.08, 0.45), (1.8, 0.36, 0.05), 'oak')
    k.box((0, -0.2, 2.5), (1.4, 0.08, 0.04), 'lamp_warm')
    with k.at(-2.1, 0.1):
        stop_sign(k, 'amber', 'petrol')
        emblem(k, 0.36, 0.36, 'petrol')


@thing
def cab_stop(k):
    """Of Tidewater Cabs, with a telephone that they answer before it rings."""
    stop_sign(k, 'teal', 'yellow')
    emblem(k, 0.38, 0.18, 'yellow')
    k.box((0, -0.1, 0.85), (0.24, 0.18, 0.36), 'teal')
    k.box((0, -0.21, 0.9), (0.06, 0.05, 0.24), 'yellow')
    k.ball((0, 0, 2.98), 0.09, 'paper_teal')


@thing
def kiosk(k):
    """Papers and magazines under a green dome. The name and the headlines are pasted on by the game."""
    k.box((0, 0, -0.1), (2.4, 1.7, 1.1), 'ship_green')
    k.box((0, 0.45, 1.0), (2.4, 0.8, 1.2), 'ship_green')
    k.box((0, 0, 2.2), (2.5, 1.8, 0.4), 'ship_green')
    k.box((0, -0.55, 1.0), (2.5, 0.85, 0.05), 'oak')
    k.lathe([(0, 2.6), (2.05, 2.6), (2.05, 2.67), (1.3, 2.95), (0.9, 3.35), (0.2, 3.55), (0, 3.6)], 'petrol', sides=4, squash=0.78)
    k.lathe([(0.05, 3.55), (0.1, 3.72), (0, 4.0)], 'brass')
    k.box((0, -0.4, 2.15), (1.6, 0.1, 0.05), 'lamp_warm')
    for x in (-1.15, 1.15):
        k.box((x, -0.8, 1.0), (0.1, 0.1, 1.2), 'cream')
    covers = ('coral', 'white', 'sky', 'yellow', 'chalk', 'pink', 'mint')
    for i in range(21):
        x, z = -0.96 + i % 7 * 0.32, 1.14 + i // 7 * 0.35
        k.face([(x + a, 0.03, z + 0.15 + b) for a, b in corners(0.12, 0.15)], covers[i * 3 % 7 - i // 7])
    for i, x in enumerate((-0.8, -0.35, 0.15, 0.75)):
        with k.at(x, -0.7, 1.05, turn=i * 17 - 20):
            k.box((0, 0, 0), (0.3, 0.4, 0.06 + 0.04 * (i % 3)), 'chalk')


@thing
def billboard(k):
    """With a walk for the paster and lamps above. The advert is pasted on by the game, which also puts it on its legs."""
    k.box((0, 0.08, 2.8), (8.4, 0.16, 4.4), 'white')
    k.box((0, -0.35, 2.66), (8.4, 0.7, 0.07), 'steel')
    for x in (-3, 0, 3):
        k.tube([(x, 0.3, 7), (x, 0.1, 7.5), (x, -1.0, 7.6)], 0.03, 'steel')
        k.box((x, -1.1, 7.52), (0.6, 0.26, 0.12), 'coal')
        k.box((x, -1.1, 7.48), (0.52, 0.2, 0.04), 'lamp_glass')
    for z in (3.4, 5, 6.6):
        k.box((0, 0.2, z), (8.2, 0.1, 0.14), 'steel')


@thing
def billboard_leg(k):
    """One of the three below a `billboard`. Each gives way to the camera by itself, as any pole does."""
    k.box((0, 0, -0.8), (0.24, 0.24, 7.7), 'steel')


@thing
def board(k):
    """Says in chalk what there is today."""
    for turn in (90, 270):
        with k.at(turn=turn), k.at(0, -0.2, tilt=-11):
            k.box((0, 0, 0), (0.5, 0.03, 0.98), 'oak')
            k.box((0, -0.012, 0.2), (0.42, 0.02, 0.72), 'coal')
            for i, wide in enumerate((0.3, 0.22, 0.32, 0.18, 0.26)):
                k.face([(x, -0.024, 0.82 - i * 0.125 + z) for x, z in corners(wide / 2, 0.012 if i else 0.028)], 'chalk' if i else 'amber')


def bars(k, colour, high, count):
    """Four metres of railing."""
    for z in (0.15, high - 0.14):
        k.box((0, 0, z), (4, 0.035, 0.045), colour)
    for x in (-1.95, 0, 1.95):
        k.box((x, 0, -0.15), (0.08, 0.08, high + 0.2), colour)
        k.ball((x, 0, high + 0.1), 0.065, colour)
    for x in np.linspace(-1.95, 1.95, count // k.by_level(1, 1, 2, 4) + 1)[1:-1]:
        half = max(0.012, 0.3 * k.pixel)
        k.skin([[(x - half, -half, z), (x + half, half, z)] for z in (0.15, high)], colour, both=True)


@thing
def railing(k):
    bars(k, 'iron', 1.25, 24)


@thing
def sea_rail(k):
    for x in (-1.95, 0, 1.95):
        k.tube([(x, 0, -0.15), (x, 0, 1.08)], 0.055, 'teal')
        k.ball((x, 0, 1.12), 0.08, 'white')
    for z in (0.35, 0.68, 1.0):
        k.tube([(-2, 0, z), (2, 0, z)], 0.032, 'white')


@thing
def planter(k):
    k.lathe([(1.25, -0.1), (1.3, 0.5), (1.14, 0.5), (1.14, 0.44)], 'concrete', sides=4, squash=0.45)
    k.box((0, 0, 0.3), (1.65, 0.74, 0.14), 'soil')
    bush(k, 'lime', (0, 0, 0.45), 0.42, 0.8, card=0.5)
    for x in (-0.58, 0.58):
        tuft(k, (x, 0, 0.44), 'flowers', 0.7, 0.55)


@thing
def fountain(k):
    """An anchor stands in it, for the wishes to hold on to."""
    k.lathe([(3.1, -0.2), (3.1, 0.12), (2.85, 0.14), (2.8, 0.5), (2.9, 0.62), (2.5, 0.62), (2.5, 0.3)], 'stone', sides=8)
    k.lathe([(2.55, 0.45), (0, 0.45)], 'pool_water', sides=8)
    k.lathe([(0.75, 0.4), (0.6, 0.8), (0.3, 1.0), (0.3, 1.35), (1.2, 1.75), (1.25, 1.86), (1.1, 1.86), (1.1, 1.8)], 'stone')
    k.lathe([(1.12, 1.82), (0, 1.82)], 'pool_water')
    k.tube([(0, 0, 1.8), (0, 0, 3.9)], (0.11, 0.08), 'brass')
    k.tube([(0, -0.6, 3.6), (0, 0.6, 3.6)], 0.06, 'brass')
    k.hoop((0, 0, 4.08), 0.2, 0.045, 'brass')
    k.hoop((0, 0, 2.9), 0.85, 0.09, 'brass', (195, 345))
    for side in (-1, 1):
        k.slab([(side * 0.82 - 0.2, 2.55), (side * 0.82 + 0.2, 2.55), (side * 0.9, 3.05)], 0.1, 'brass')
    for x, y in around(8):
        k.tube([(x * way, y * way, 1.84 - 5.2 * (way - 1.2) ** 2) for way in np.linspace(1.2, 1.72, 4)], (0.02, 0.04), 'towel')


def garment(k, top, kind, colour, way=-1):
    """Pegged to a line at `top`. way: -1 hangs down."""
    shapes = dict(
        sheet=[(-0.5, 0.5, 0, 1.15)], towel=[(-0.25, 0.25, 0, 0.8)], socks=[(-0.16, -0.06, 0, 0.38), (0.04, 0.14, 0, 0.36)],
        shirt=[(-0.24, 0.24, 0, 0.66), (-0.42, -0.24, 0.02, 0.26), (0.24, 0.42, 0.02, 0.26)],
        trousers=[(-0.22, 0.22, 0, 0.26), (-0.22, -0.025, 0.26, 0.98), (0.025, 0.22, 0.26, 0.98)])
    for left, right, near, far in shapes[kind]:
        steps = k.by_level(4, 2)
        rows = [[top + (x, z * (0.12 * z + 0.07 * math.sin(x * 9 + top[0] * 3)), way * z) for x in np.linspace(left, right, steps)]
                for z in np.linspace(near, far, steps)]
        k.skin(rows, colour, both=True, light=lambda points: 0.74)
    for x in (shapes[kind][0][0] + 0.04, shapes[kind][0][1] - 0.04) if k.level == 0 else ():
        k.box(top + (x, 0, -0.04), (0.02, 0.03, 0.08), 'oak')


LAUNDRY = (
    ('shirt', 'white'), ('trousers', 'denim'), ('towel', 'coral'), ('socks', 'red'), ('sheet', 'cream'), ('shirt', 'sky'), ('towel', 'mustard'))


def laundry(k, start, end, sag, things, way=-1):
    k.rope(start, end, sag, 'cream')
    for (kind, colour), share in zip(things, np.linspace(0, 1, len(things) + 2)[1:-1]):
        garment(k, sagging(start, end, sag, share), kind, colour, way)


@thing
def washing(k):
    """From wall to wall across a lane."""
    laundry(k, (-4, 0, 6.5), (4, 0, 6.5), 0.4, LAUNDRY)


@coarse_thing(66)
def roof_washing(k):
    """Big washing between two spars that stand on the roofs to either side of a street. Whoever flies passes below it, at the origin."""
    for x in (-9, 9):
        k.tube([(x, 0, -18), (x, 0, 7.6)], (0.17, 0.1), 'oak')
        k.lathe([(0.16, 7.5), (0.2, 7.62), (0, 7.8)], 'red', (x, 0, 0))
        k.tube([(x - 0.9, 0, 6.9), (x + 0.9, 0, 6.9)], 0.06, 'oak')
    with k.at(size=1.9):
        laundry(k, (-4.7, 0, 3.72), (4.7, 0, 3.72), 0.3, LAUNDRY)


def plate(k, outline, z, colour):
    k.face([(x, y, z) for x, y in outline], colour)


@thing
def manhole(k):
    plate(k, around(14, 0.44), 0.014, 'roof_tar')
    plate(k, around(14, 0.38), 0.02, 'black')
    plate(k, around(14, 0.355), 0.026, 'cast_iron')
    for turn in range(0, 360, 30) if k.level < 2 else ():
        with k.at(turn=turn):
            plate(k, [(0.12, -0.012), (0.32, -0.03), (0.32, 0.03), (0.12, 0.012)], 0.031, 'black')


@thing
def drain(k):
    plate(k, corners(0.32, 0.19), 0.02, 'cast_iron')
    for x in np.linspace(-0.24, 0.24, 7) if k.level < 3 else ():
        plate(k, [(x + a, b) for a, b in corners(0.02, 0.14)], 0.026, 'pupil')


@thing
def tree_pit(k):
    """Earth round the trunk of a street tree, below an iron grate with a hole for the trunk."""
    k.lathe([(0.92, -0.05), (0.9, 0.04), (0.78, 0.04), (0.78, 0.02)], 'concrete', sides=4)
    plate(k, corners(0.56, 0.56), 0.025, 'soil')
    hole = 0.3
    for y in np.linspace(-0.5, 0.5, 9):
        inner = math.sqrt(max(hole ** 2 - y ** 2, 0))
        for side in (-1, 1):
            left, right = sorted((side * inner, side * 0.56))
            plate(k, [(left, y - 0.036), (right, y - 0.036), (right, y + 0.036), (left, y + 0.036)], 0.033, 'iron')


def disc_sign(k, z, radius, rim, face):
    """Round, and the same from its front and its back."""
    with k.at(z=z, turn=90, roll=90):
        k.drum((0, 0, -0.04), radius, 0.08, rim)
        k.drum((0, 0, -0.045), radius * 0.82, 0.09, face)


def arrow(k, y, z, size, colour):
    """Points down to the right, to the lane that is free."""
    with k.at(0, y, z, roll=135):
        k.slab([(-0.09 * size, -0.45 * size), (0.09 * size, -0.45 * size), (0.09 * size, 0.1 * size), (-0.09 * size, 0.1 * size)], 0.01, colour)
        k.slab([(-0.3 * size, 0.1 * size), (0.3 * size, 0.1 * size), (0, 0.5 * size)], 0.01, colour)


def words(k, text, y, height, colour):
    """Upright capitals round the origin, for whoever looks along y."""
    outlines = iter(lettering(text, (0, 0), height))
    for letter in text.replace(' ', ''):
        parts = [[Vector((x, y, z)) for x, z in next(outlines)] for _ in GLYPHS[letter]]
        points, triangles = np.array([point for part in parts for point in part]), np.array(tessellate_polygon(parts))
        a, b, c = (points[triangles[:, i]] for i in range(3))
        away = np.cross(b - a, c - a)[:, 1] > 0
        triangles[away] = triangles[away, ::-1]
        k.add(Piece(points, triangles, np.tile([0.0, -1, 0], (len(points), 1)), colour))


@thing
def road_sign(k):
    """Says which way is which, and below that how fast one may go there."""
    k.tube([(0, 0, -0.1), (0, 0, 3.15)], 0.035, 'steel')
    for x, z, turn, colour in ((0.42, 2.95, 6, 'petrol'), (-0.42, 2.62, -5, 'ship_green')):
        with k.at(z=z, turn=turn):
            tip = 0.68 if x > 0 else -0.68
            outline = [(-tip * 0.75, -0.13), (tip, -0.13), (tip * 1.2, 0), (tip, 0.13), (-tip * 0.75, 0.13)]
            k.slab(outline if x > 0 else outline[::-1], 0.08, 'white')
            inner = [(a * 0.95, b * 0.74) for a, b in outline]
            k.slab(inner if x > 0 else inner[::-1], 0.09, colour)
            for side in (0, 180):
                with k.at(x * 0.12, turn=side):
                    if k.level < 2: words(k, 'RIGHT' if (x > 0) == (side == 0) else 'LEFT', -0.048, 0.13, 'white')
                    else: k.box((0, -0.024, -0.022), (0.75, 0.05, 0.06), 'white')
    disc_sign(k, 2.1, 0.27, 'red', 'white')
    for turn in (0, 180):
        with k.at(z=2.1, turn=turn):
            if k.level < 2: words(k, '30', -0.05, 0.2, 'black')
            else: k.box((0, -0.025, -0.06), (0.2, 0.05, 0.12), 'black')


@thing
def island_post(k):
    """Stands at the end of an island and glows, so that nobody drives up onto it."""
    k.lathe([(0.17, -0.05), (0.17, 0.1), (0.13, 0.12)], 'coal', sides=4)
    k.lathe([(0.13, 0.12), (0.12, 0.74)], 'paper_amber', sides=4)
    k.lathe([(0.15, 0.74), (0.15, 0.8), (0, 0.86)], 'coal', sides=4)
    k.tube([(0, 0, 0.8), (0, 0, 1.5)], 0.03, 'steel')
    disc_sign(k, 1.4, 0.26, 'white', 'blue')
    for turn in (0, 180):
        with k.at(turn=turn):
            arrow(k, -0.048, 1.4, 0.36, 'white')


def cone(k, x, y, turn=0):
    with k.at(x, y, turn=turn):
        k.box((0, 0, 0), (0.34, 0.34, 0.035), 'orange')
        k.lathe([(0.13, 0.03), (0.09, 0.26)], 'orange')
        k.lathe([(0.09, 0.26), (0.062, 0.42)], 'white')
        k.lathe([(0.062, 0.42), (0.03, 0.62), (0, 0.63)], 'orange')


def barrier(k, x, y, turn):
    """A striped board on two legs, with a lamp."""
    with k.at(x, y, turn=turn):
        for side in (-0.6, 0.6):
            for lean in (-0.17, 0.17):
                k.tube([(side, lean, 0), (side, 0, 0.98)], 0.022, 'steel')
        for i in range(5):
            k.box((-0.6 + 0.3 * i, 0, 0.7), (0.3, 0.035, 0.24), ('red', 'white')[i % 2])
            k.box((-0.6 + 0.3 * i, 0, 0.34), (0.3, 0.03, 0.12), ('white', 'red')[i % 2])
        k.ball((0.6, 0, 1.06), 0.075, 'lamp_yellow')


@coarse_thing(130)
def works(k):
    """Somebody looks for the pipe that the hill took along. The setts are numbered, so that they find back."""
    barrier(k, 0, -0.62, 0)
    barrier(k, 0.05, 0.62, 4)
    for x, y, turn in ((-0.95, -0.35, 10), (-0.95, 0.4, 35), (0.95, 0.05, 50)):
        cone(k, x, y, turn)
    k.lathe([(0.5, 0), (0.42, 0.13), (0.2, 0.34), (0, 0.4)], 'soil', (0.3, 0.1, 0), squash=0.72)
    for i, (x, y) in enumerate(((-0.6, 0.35), (-0.6, 0.1), (-0.35, 0.3), (-0.37, 0.05), (-0.48, 0.22))):
        k.box((x, y, 0.14 if i == 4 else 0), (0.21, 0.21, 0.14), 'granite')
    k.tube([(0.35, 0.05, 0.3), (0.55, -0.15, 1.2)], 0.02, 'oak')
