"""What stands in gardens and courts, on markets and on farms."""
import math

import numpy as np

from city.kit import around, coarse_thing, corners, thing
from city.street import LAUNDRY, laundry, plate
from city.wild import bush, tuft


@thing
def bed(k):
    """A raised bed of boards, with flowers before and greens behind."""
    k.lathe([(2.26, -0.1), (2.26, 0.34), (2.12, 0.34), (2.12, 0.25)], 'driftwood', sides=4, squash=0.44)
    plate(k, corners(1.52, 0.68), 0.28, 'soil')
    for i, x in enumerate(np.linspace(-1.15, 1.15, k.by_level(5, 5, 3, 2))):
        tuft(k, (x, -0.3, 0.28), 'flowers' if i % 2 else 'thrift', 0.75, 0.55)
        bush(k, 'apple', (x, 0.3, 0.3), 0.3, 0.65, card=0.45)


@thing
def pot(k):
    k.lathe([(0.15, -0.03), (0.22, 0.36), (0.25, 0.37), (0.25, 0.45), (0.2, 0.45), (0, 0.4)], 'rust')
    bush(k, 'lime', (0, 0, 0.42), 0.27, 0.5, card=0.36)
    tuft(k, (0, 0, 0.5), 'thrift', 0.6, 0.6)


@thing
def garden_step(k):
    """Its front looks down the slope, out of which it stands a little."""
    k.box((0, 0, -0.3), (1.5, 0.34, 0.34), 'stone')


def canopy(k, radius, rim, top, colours):
    """Eight panels with a hem."""
    points = around(8, radius)
    for i, ((x, y), (next_x, next_y)) in enumerate(zip(points, points[1:] + points[:1])):
        rings = k.by_level(*[((1, rim - 0.12), (1, rim), (0.55, top - 0.14), (0, top))] * 2, ((1, rim), (0, top)))
        k.skin([[(x * share, y * share, z), (next_x * share, next_y * share, z)] for share, z in rings], colours[i % 2], both=True,
               light=lambda points: 0.74)
    k.tube([(0, 0, -0.1), (0, 0, top + 0.1)], 0.025, 'white')


def chair(k, colour):
    k.drum((0, 0, 0.43), 0.2, 0.03, colour)
    for x in (-0.15, 0.15):
        k.tube([(x * 1.2, -0.17, 0), (x, -0.12, 0.44)], 0.013, 'iron')
        k.tube([(x * 1.2, 0.2, 0), (x, 0.14, 0.44), (x, 0.21, 0.86)], 0.013, 'iron')
    k.box((0, 0.195, 0.68), (0.36, 0.025, 0.17), colour)


def cafe_table(k):
    k.lathe([(0.24, 0), (0.03, 0.07), (0.03, 0.7)], 'iron')
    k.drum((0, 0, 0.7), 0.42, 0.035, 'enamel')


@thing
def table(k):
    """A café table under a sunshade, with two chairs."""
    cafe_table(k)
    canopy(k, 1.25, 2.25, 2.65, ('amber', 'white'))
    for turn in (80, 265):
        with k.at(turn=turn), k.at(0, 0.66):
            chair(k, 'teal')


def booth(k, table, cloth):
    """A table under a striped roof."""
    k.box((0, 0, 0.72), (2.6, 1.2, 0.08), 'oak')
    k.box((0, 0, -0.05), (2.5, 1.05, 0.77), table)
    for x, y in corners(1.33, 0.68):
        k.box((x, y, -0.05), (0.06, 0.06, 2.39 + 0.28 * y), 'oak')
    edges = np.linspace(-1.55, 1.55, k.by_level(10, 10, 10, 6))
    for i, (left, right) in enumerate(zip(edges, edges[1:])):
        fall = k.by_level(*[((-1.05, 1.88), (-1.05, 2.08), (0.75, 2.58), (0.75, 2.3))] * 2, ((-1.05, 2.08), (0.75, 2.58)))
        k.skin([[(left, y, z), (right, y, z)] for y, z in fall], 'cream' if i % 2 else cloth, both=True, flat=True, light=lambda points: 0.74)


@thing
def stall(k):
    """A market stall: a table of fruit under a striped roof."""
    booth(k, 'ship_green', 'red')
    for i, colour in enumerate(('orange', 'lime', 'red', 'mustard')):
        with k.at(-0.95 + i * 0.63, -0.05, 0.88, tilt=12):
            k.box((0, 0, -0.06), (0.56, 0.9, 0.12), 'tanleather')
            plate(k, corners(0.25, 0.42), 0.065, colour)
            for fruit in range(15 if k.level < 2 else 0):
                k.lathe([(0.07, 0.06), (0.075, 0.12), (0, 0.17)], colour, (-0.16 + 0.16 * (fruit % 3), -0.33 + 0.165 * (fruit // 3), 0))


def line_posts(k):
    for x in (-2, 2):
        k.tube([(x, 0, -0.1), (x, 0, 2.05)], 0.04, 'driftwood')
        k.tube([(x, -0.25, 1.95), (x, 0.25, 1.95)], 0.025, 'driftwood')


@thing
def line(k):
    line_posts(k)
    laundry(k, (-2, 0, 1.95), (2, 0, 1.95), 0.12, LAUNDRY[:4])


@thing
def linen_line(k):
    line_posts(k)
    laundry(k, (-2, 0, 1.95), (2, 0, 1.95), 0.12, [('sheet', 'white'), ('towel', 'mustard'), ('sheet', 'sky')])


@thing
def work_line(k):
    line_posts(k)
    laundry(k, (-2, 0, 1.95), (2, 0, 1.95), 0.12, [('trousers', 'ship_green'), ('shirt', 'mustard'), ('socks', 'cream'), ('shirt', 'coral')])


@thing
def tub(k):
    """Of zinc, with a washboard."""
    k.lathe([(0.38, 0), (0.5, 0.48), (0.52, 0.5), (0.47, 0.5), (0.45, 0.38)], 'silver')
    k.lathe([(0.46, 0.39), (0, 0.39)], 'towel')
    with k.at(0, 0.2, 0.2, tilt=-28):
        k.box((0, 0, 0), (0.34, 0.03, 0.7), 'oak')
        k.box((0, -0.01, 0.15), (0.26, 0.03, 0.42), 'silver')


def cabin(k, wide, deep, colours, roof, door):
    """Upright boards in two colours, under a gabled roof."""
    def eaves(x): return 2.75 - 0.75 * abs(x) / (wide / 2)
    boards = k.by_level(8, 8, 8, 2)
    for turn, half, away in ((0, wide / 2, deep / 2), (90, deep / 2, wide / 2), (180, wide / 2, deep / 2), (270, deep / 2, wide / 2)):
        edges = np.linspace(-half, half, boards + 1)
        for i, (a, b) in enumerate(zip(edges, edges[1:])):
            tops = (2, 2) if turn % 180 else (eaves(a), eaves(b))
            with k.at(turn=turn):
                k.face([(a, -away, -0.3), (b, -away, -0.3), (b, -away, tops[1]), (a, -away, tops[0])], colours[i % 2 if boards > 2 else 0])
    for side in (-1, 1):
        rim = side * (wide / 2 + 0.18)
        k.slab([(0, 2.75), (rim, eaves(rim)), (rim, eaves(rim) + 0.09), (0, 2.85)][::side], deep + 0.4, roof)
    k.box((0, -deep / 2, 0.08), (0.92, 0.06, 1.9), 'white')
    k.box((0, -deep / 2 - 0.02, 0.1), (0.76, 0.06, 1.8), door)
    k.box((0, -deep / 2 - 0.03, 1.35), (0.34, 0.06, 0.34), 'glass')
    k.ball((0.28, -deep / 2 - 0.08, 1.0), 0.035, 'brass')
    k.box((0, -deep / 2 - 0.2, -0.2), (1.1, 0.4, 0.3), 'driftwood')


@thing
def hut(k):
    cabin(k, 2.3, 2.1, ('ship_green', 'bottle'), 'roof_tar', 'cream')


@thing
def picket(k):
    """Four metres of white fence."""
    for z in (0.25, 0.7):
        k.box((0, 0.03, z), (4, 0.035, 0.08), 'white')
    for x in (-1.95, 0, 1.95):
        k.box((x, 0.04, -0.15), (0.1, 0.1, 1.25), 'white')
    count = k.by_level(22, 22, 12, 6)
    half = 1.0 / count
    for x in np.linspace(-2, 2, count + 2)[1:-1]:
        outline = [(x - half, 0.05), (x + half, 0.05), (x + half, 0.92), (x, 1.0), (x - half, 0.92)]
        k.face([(a, 0, z) for a, z in outline[:k.by_level(5, 5, 3)] + outline[k.by_level(5, 5, 4):]], 'white', both=True, light=lambda points: 0.78)


@thing
def fence(k):
    """Four metres of posts and rails, round a field."""
    for x in (-1.93, 0, 1.93):
        k.box((x, 0, -0.2), (0.13, 0.13, 1.4), 'driftwood')
    for i, z in enumerate((0.35, 0.68, 1.0)):
        with k.at(0, -0.08, z, roll=(0.6, -0.9, 0.4)[i]):
            k.box((0, 0, 0), (4, 0.035, 0.12), 'driftwood')


@thing
def swing(k):
    k.tube([(-1.6, 0, 2.3), (1.6, 0, 2.3)], 0.055, 'yellow')
    for x, y in corners(1.55, 0.8):
        k.tube([(x, y, -0.1), (x * 0.97, 0, 2.33)], 0.045, 'red')
    for x, tilt in ((-0.65, 0), (0.65, 7)):
        with k.at(x, 0, 2.3, tilt=tilt):
            k.box((0, 0, -1.8), (0.5, 0.2, 0.05), 'blue')
            for side in (-0.22, 0.22):
                k.tube([(side, 0, -1.78), (side, 0, 0)], 0.01, 'steel')


@thing
def slide(k):
    for x, y in corners(0.42, 0.42):
        k.tube([(x, 1.1 + y, -0.1), (x, 1.1 + y, 2.7)], 0.04, 'blue')
    k.box((0, 1.1, 1.45), (0.9, 0.9, 0.06), 'oak')
    k.lathe([(0, 2.7), (0.8, 2.7), (0, 3.25)], 'red', (0, 1.1, 0), sides=4)
    for z in np.arange(0.3, 1.5, 0.3):
        k.tube([(-0.42, 1.52, z), (0.42, 1.52, z)], 0.022, 'silver')
    fall = ((-1.9, 0.18), (-1.4, 0.24), (-0.8, 0.55), (0.3, 1.4), (0.66, 1.5))
    k.skin([[(-0.36, y, z + 0.16), (-0.28, y, z), (0.28, y, z), (0.36, y, z + 0.16)] for y, z in fall], 'yellow', both=True)
    k.box((0, -1.6, -0.05), (0.5, 0.08, 0.25), 'blue')


@thing
def sandpit(k):
    k.lathe([(2.12, -0.1), (2.12, 0.24), (1.85, 0.24), (1.85, 0.1)], 'oak', sides=4)
    plate(k, corners(1.35, 1.35), 0.12, 'sand')
    k.lathe([(0.6, 0.12), (0.3, 0.3), (0, 0.36)], 'sand', (0.4, 0.3, 0))
    k.lathe([(0.09, 0.12), (0.13, 0.33), (0.11, 0.33), (0, 0.14)], 'red', (-0.6, -0.4, 0))


@thing
def goal(k):
    k.tube([(-2.5, 0, -0.1), (-2.5, 0, 2.05), (-2.45, 0, 2.1), (2.45, 0, 2.1), (2.5, 0, 2.05), (2.5, 0, -0.1)], 0.06, 'white')
    for x in np.linspace(-2.5, 2.5, 17):
        k.tube([(x, 0, 2.1), (x, 0.5, 2.0), (x, 1.2, 0)], 0.025 if abs(x) > 2.4 else 0.008, 'chalk')
    for share in np.linspace(0, 1, 7):
        y, z = 0.5 + 0.7 * share, 2.02 - 2 * share
        k.tube([(-2.5, 0, z), (-2.5, y, z), (2.5, y, z), (2.5, 0, z)], 0.008, 'chalk')


@thing
def tennis(k):
    k.box((0, 0, -0.4), (11, 22, 0.46), 'court_clay', light=lambda points: 0.74)
    lines = [(x, 0, 0.06, 9.5) for x in (-4.4, -3.3, 3.3, 4.4)] + [(0, y, 4.4, 0.06) for y in (-9.5, 9.5)] + [(0, y, 3.3, 0.06) for y in (-5, 5)]
    for x, y, wide, deep in lines + [(0, 0, 0.06, 5)]:
        k.skin([[(x - wide, y + side * deep, 0.08), (x + wide, y + side * deep, 0.08)] for side in (-1, 1)], 'white', light=lambda points: 0.78)
    for x in (-5, 5):
        k.tube([(x, 0, 0), (x, 0, 1.1)], 0.05, 'ship_green')
    k.box((0, 0, 0.95), (10, 0.02, 0.08), 'white')
    for x in np.linspace(-5, 5, 51):
        k.face([(x + a, 0, 0.52 + b) for a, b in corners(0.012, 0.44)], 'coal', both=True)


@thing
def pool(k):
    k.lathe([(6.3, -0.3), (6.3, 0.3), (5.5, 0.3), (5.5, 0.1)], 'white', sides=4, squash=0.56)
    plate(k, corners(3.95, 2.2), 0.2, 'pool_water')
    for y in (-0.3, 0.3):
        k.tube([(4.2, y, 0.3), (4.15, y, 0.85), (3.9, y, 0.95), (3.7, y, 0.8), (3.7, y, 0.15)], 0.025, 'chrome')
    with k.at(-1.5, 0.6, 0.24, tilt=90):
        k.hoop((0, 0, 0), 0.38, 0.13, 'coral')


def hat(k, at, colour, band, brim=0.2, high=0.13):
    k.lathe([(0, 0.01), (brim, 0), (brim, 0.015), (0.08, 0.034)], colour, at)
    # Turned apart from the brim, the crown has as many sides as its band and stays inside it.
    k.lathe([(0.11, 0.02), (0.1, high), (0.06, high + 0.025), (0, high + 0.025)], colour, at)
    k.lathe([(0.114, 0.028), (0.11, 0.065)], band, at)


@coarse_thing(72)
def scarecrow(k):
    """In a good coat."""
    k.tube([(0, 0, -0.2), (0, 0, 1.8)], 0.035, 'driftwood')
    k.lathe([(0, 0.75), (0.3, 0.72), (0.21, 1.15), (0.25, 1.55), (0.07, 1.68)], 'denim', squash=0.65)
    k.lathe([(0.225, 1.12), (0.225, 1.17)], 'straw', squash=0.68)
    k.lathe([(0.11, 1.62), (0.12, 1.68), (0.08, 1.73)], 'red')
    k.box((0.12, -0.15, 0.88), (0.12, 0.03, 0.13), 'mustard')
    k.ball((0, 0, 1.86), 0.16, 'sand', 0.17)
    for side in (-1, 1):
        k.tube([(side * 0.15, 0, 1.55), (side * 0.72, 0, 1.52 + side * 0.06)], (0.1, 0.085), 'denim')
        k.ball((side * 0.06, -0.145, 1.89), 0.024, 'black')
        for y, z in around(4, 0.07):
            k.tube([(side * 0.7, 0, 1.52 + side * 0.06), (side * 0.92, y, 1.5 + side * 0.07 + z)], (0.035, 0.006), 'straw')
            k.tube([(side * 0.1, 0, 0.78), (side * 0.13 + z, y, 0.45)], (0.05, 0.006), 'straw')
    k.tube([(x, -0.152 + abs(x) * 0.25, 1.79 + 6 * x * x) for x in np.linspace(-0.07, 0.07, 5)], 0.007, 'black')
    with k.at(0, 0, 1.96, roll=9, size=1.45):
        hat(k, (0, 0, 0), 'straw', 'wine', 0.23)


@thing
def hay(k):
    """A round bale, pegged down in case."""
    with k.at(-0.65, 0, 0.7, roll=90):
        for z, top in ((0, -0.06), (1.3, 1.36)):
            k.lathe([(0, top), (0.68, z)][::1 if z == 0 else -1], 'hay', hue=(0.8, 0.78, 0.72))
        k.lathe([(0.68, 0), (0.76, 0.14), (0.77, 0.65), (0.76, 1.16), (0.68, 1.3)], 'hay', hue=(1, 1, 1))
    for x, y in around(k.by_level(5, 5, 2), 0.7):
        tuft(k, (x, y, 0), 'straw', 0.8, 0.35)
    bow = [(0, 0.78 * math.cos(turn), 0.7 + 0.78 * math.sin(turn)) for turn in np.linspace(0.4, math.pi - 0.4, 7)]
    k.tube([(0, 1.1, 0), *bow, (0, -1.1, 0)], 0.018, 'rust')
