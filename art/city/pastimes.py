"""What a day in town offers beside its quests: money in a wall, a belt to run on, a car to admire, and things that come down on parachutes."""
import math
import os

import numpy as np

from city import kit
from city.garden import booth
from city.kit import around, coarse_thing, corners, thing
from lib import glb
from lib.mesh import Piece, painted
from lib.model import Material, Model


@thing
def cash_machine(k):
    """Of the Harbour Penny Bank. It was here a minute ago, so it has been chained to its own foot."""
    k.box((0, 0.02, -0.05), (0.82, 0.66, 0.17), 'granite')
    k.box((0, 0.06, 0.12), (0.74, 0.56, 1.42), 'ship_green')
    k.slab([(-0.41, 1.54), (0.41, 1.54), (0.41, 1.84), (-0.41, 1.84)], 0.64, 'copper', 0.06)
    k.face([(-0.33, -0.265, 1.62), (0.33, -0.265, 1.62), (0.33, -0.265, 1.77), (-0.33, -0.265, 1.77)], 'lamp_warm')
    k.slab([(-0.30, 0.98), (0.30, 0.98), (0.30, 1.42), (-0.30, 1.42)], 0.03, 'copper', -0.225)
    k.face([(-0.25, -0.243, 1.10), (0.25, -0.243, 1.10), (0.25, -0.243, 1.38), (-0.25, -0.243, 1.38)], 'skyglass')
    # A desk with keys, and the slot below it.
    k.skin([[(-0.30, -0.42, 0.90), (0.30, -0.42, 0.90)], [(-0.30, -0.22, 1.0), (0.30, -0.22, 1.0)]], 'steel', flat=True)
    k.skin([[(-0.30, -0.22, 0.80), (0.30, -0.22, 0.80)], [(-0.30, -0.42, 0.88), (0.30, -0.42, 0.88)], [(-0.30, -0.42, 0.90), (0.30, -0.42, 0.90)]], 'iron', flat=True)
    for side in (-1, 1):
        k.face([(side * 0.30, -0.22, 0.80), (side * 0.30, -0.42, 0.88), (side * 0.30, -0.42, 0.90), (side * 0.30, -0.22, 1.0)][::side], 'iron')
    for i in range(12 if k.level == 0 else 0):
        x, row = -0.20 + 0.075 * (i % 3), i // 3
        near, low = -0.405 + 0.045 * row, 0.9115 + 0.0225 * row
        k.face([(x - 0.026, near, low), (x + 0.026, near, low), (x + 0.026, near + 0.03, low + 0.015), (x - 0.026, near + 0.03, low + 0.015)], 'dial')
    k.box((0.14, -0.33, 0.946), (0.14, 0.05, 0.012), 'black')
    k.box((0, -0.235, 0.62), (0.36, 0.04, 0.06), 'black')
    with k.at(0, -0.225, 0.36, tilt=90):
        k.lathe([(0.11, 0), (0.11, 0.015), (0.08, 0.02), (0, 0.02)], 'copper')
    # The chain goes round its middle.
    for z in k.by_level((0.50, 0.56), ()):
        k.box((0, 0.06, z), (0.78, 0.60, 0.025), 'steel')


@thing
def treadmill(k):
    """One runs toward -y. It has a fan, a cup, and a window on nothing in particular."""
    k.box((0, 0.1, 0.02), (0.78, 1.92, 0.14), 'coal')
    k.box((0, 0.12, 0.16), (0.54, 1.74, 0.012), 'rubber')
    for x in (-0.33, 0.33):
        k.box((x, 0.1, 0.16), (0.11, 1.9, 0.035), 'steel')
        k.tube([(x, -0.72, 0.15), (x, -0.82, 1.16), (x, -0.30, 1.06)], 0.028, 'amber')
    k.box((0, -0.86, 0.10), (0.66, 0.34, 0.16), 'amber')
    with k.at(0, -0.80, 1.12, tilt=-28):
        k.box((0, 0, 0), (0.70, 0.07, 0.30), 'coal')
        k.face([(-0.20, 0.036, 0.05), (-0.20, 0.036, 0.26), (0.20, 0.036, 0.26), (0.20, 0.036, 0.05)], 'skyglass')
        k.box((0.28, 0.03, 0.10), (0.06, 0.03, 0.06), 'red')
    if k.level == 0:
        k.lathe([(0.035, 1.10), (0.045, 1.22)], 'white', (0.30, -0.70, 0), both=True)


def treadmill_belt(folder):
    """Lies on the machine, and its picture runs: rubber with a stripe and an arrow every half metre."""
    along, across = np.meshgrid((np.arange(128) + 0.5) / 128, (np.arange(64) + 0.5) / 64)
    side = np.abs(across * 2 - 1)
    ribs = 0.012 * np.cos(along * math.tau * 16)
    shade = np.repeat((0.13 + ribs)[..., None], 3, 2) * (1, 1.02, 1.08)
    marks = (np.abs(along - 0.12) < 0.03) | (np.abs(along - 0.5 - 0.22 * (side - 0.3)) < 0.045) & (side < 0.6)
    shade[marks & (side < 0.86)] = 0.94, 0.63, 0.18
    with open(os.path.join(folder, 'belt.png'), 'wb') as file:
        file.write(glb.png(np.round(np.clip(shade, 0, 1) * 255)))
    near, far, high = -0.74, 0.98, 0.176
    points = [(x, y, high) for y in (near, far) for x in (-0.26, 0.26)]
    places = [(2 * (y - near), x > 0) for x, y, _ in points]
    model = Model('treadmill_belt', TrackL=Material(roughness=0.85, picture='belt.png', tiled=True))
    model.add('Belt', painted([Piece(points, [(0, 1, 3), (0, 3, 2)], np.tile((0, 0, 1), (4, 1)), None, material='TrackL', uv=np.array(places, float))], ground=None))
    model.save(folder)


kit.MODELS['treadmill_belt'] = treadmill_belt


@thing
def cell_bars(k):
    """The part of the bars of the Brig that comes out, with what it takes of the wall. It stands on the floor and falls to the front."""
    for i in range(-2, 3):
        k.tube([(0.2615 * i, 0, 0.02), (0.2615 * i, 0, 2.34)], 0.0155, 'iron')
        for z in (0, 2.30):
            k.box((0.2615 * i, 0, z), (0.09, 0.075, 0.05), 'stone')
    for z in (0.12, 1.02, 1.95):
        k.box((0, 0, z - 0.0225), (1.47, 0.045, 0.045), 'iron')


@coarse_thing(90)
def chip_stand(k):
    """Chips in boxes with a lock, because of the gulls."""
    booth(k, 'teal', 'mustard')
    for i in range(6):
        with k.at(-0.95 + 0.38 * i, -0.2, 0.8):
            k.box((0, 0, 0), (0.22, 0.14, 0.19), 'cream')
            k.box((0, 0, 0.18), (0.18, 0.1, 0.09), 'yellow')
            k.box((0, -0.075, 0.06), (0.055, 0.016, 0.06), 'brass')


@coarse_thing(90)
def gift_stall(k):
    """The way out of the Drydock leads past it: cups with a face, and riggers of cloth. All of them look at the customer."""
    booth(k, 'navy', 'amber')
    for i in range(6):
        with k.at(-1.02 + 0.22 * i, -0.36, 0.80):
            k.lathe([(0, 0), (0.07, 0), (0.075, 0.17), (0.066, 0.17), (0.06, 0.04)], 'enamel')
            k.box((0, -0.071, 0.045), (0.075, 0.012, 0.085), 'peach')
            for x in (-0.018, 0.018):
                k.box((x, -0.079, 0.09), (0.012, 0.006, 0.014), 'black')
    for i in range(5):
        with k.at(-0.98 + 0.30 * i, 0.18, 0.80):
            k.lathe([(0.085, 0), (0.09, 0.16), (0.05, 0.22)], 'slate')
            k.lathe([(0.094, 0.15), (0.052, 0.225)], 'amber')
            k.ball((0, 0, 0.28), 0.068, 'peach')
            k.box((0, 0.005, 0.315), (0.13, 0.13, 0.045), 'hair_dark')
    with k.at(0.85, 0, 0.80):
        k.box((0, 0.1, 0), (0.62, 0.5, 0.30), 'oak')
        k.box((0, 0.1, 0.12), (0.63, 0.51, 0.07), 'amber')
        k.lathe([(0.05, 0.30), (0.05, 0.62), (0, 0.66)], 'red', (-0.16, 0.1, 0))
        k.lathe([(0.05, 0.30), (0.05, 0.62), (0, 0.66)], 'sky', (0.02, 0.1, 0))
        k.lathe([(0.05, 0.30), (0.05, 0.62), (0, 0.66)], 'cream', (0.20, 0.1, 0))


@coarse_thing(150)
def podium(k):
    """The foot of a turntable for one car, with lamps all round. The plate is a thing of its own, since it turns."""
    k.lathe([(3.42, -0.05), (3.42, 0.14), (3.30, 0.20), (3.12, 0.20)], 'slate')
    k.lathe([(3.44, 0.05), (3.44, 0.10)], 'brass')
    for x, y in around(k.by_level(16, 16, 8), 3.22):
        k.box((x, y, 0.19), (0.10, 0.10, 0.03), 'lamp_warm')


@coarse_thing(150)
def podium_plate(k):
    k.lathe([(3.1, 0.12), (3.1, 0.25), (3.0, 0.27), (0, 0.27)], 'chalk')
    k.lathe([(2.3, 0.275), (2.18, 0.275)], 'slate')
    for turn in (0, 90, 180, 270):
        with k.at(turn=turn):
            k.face([(-0.16, -2.0, 0.276), (0.16, -2.0, 0.276), (0.10, -1.2, 0.276), (-0.10, -1.2, 0.276)], 'slate')


# ---------- what falls from the sky ----------
def crate(k, size, wood, bands, boards):
    """Boards with a frame round every side."""
    wide, deep, high = size
    k.box((0, 0, 0.02), (wide - 0.06, deep - 0.06, high - 0.04), wood)
    edge = 0.09 * min(size)
    for x, y in corners(wide / 2 - edge / 2, deep / 2 - edge / 2):
        k.box((x, y, 0), (edge, edge, high), bands)
    for z in (0, high - edge):
        for y in (-1, 1):
            k.box((0, y * (deep / 2 - edge / 2), z), (wide - 2 * edge, edge, edge), bands)
        for x in (-1, 1):
            k.box((x * (wide / 2 - edge / 2), 0, z), (edge, deep - 2 * edge, edge), bands)
    for side in range(4 if k.level < 2 else 0):
        across = deep if side % 2 else wide
        out = (wide if side % 2 else deep) / 2 - 0.012
        with k.at(turn=90 * side):
            for i in range(1, boards):
                x = across * (i / boards - 0.5)
                k.face([(x - 0.006 * across, -out - 0.02, edge), (x + 0.006 * across, -out - 0.02, edge), (x + 0.006 * across, -out - 0.02, high - edge), (x - 0.006 * across, -out - 0.02, high - edge)], 'bark')


@thing
def delivery_crate(k):
    """One metre each way; the game stretches it round the vehicle that has been ordered."""
    crate(k, (1, 1, 1), 'oak', 'tanleather', 5)
    for side in range(4):
        with k.at(turn=90 * side):
            k.face([(-0.10, -0.497, 0.30), (0.10, -0.497, 0.30), (0.10, -0.497, 0.44), (-0.10, -0.497, 0.44)], 'cream')
            for x in (-0.045, 0.045):
                k.face([(x - 0.012, -0.499, 0.33), (x + 0.012, -0.499, 0.33), (x + 0.012, -0.499, 0.38), (x - 0.012, -0.499, 0.38)], 'red')
                k.face([(x - 0.03, -0.499, 0.38), (x + 0.03, -0.499, 0.38), (x, -0.499, 0.42)], 'red')


@thing
def supply_crate(k):
    """The Reserve drops what it has to spend before Friday. The lid is a thing of its own."""
    k.box((0, 0, 0.10), (1.24, 0.84, 0.62), 'reserve')
    for x in (-0.42, 0.42):
        k.box((x, 0, 0), (0.12, 0.88, 0.72), 'reserve_dark')
    for y in (-1, 1):
        k.box((0, y * 0.425, 0.38), (0.34, 0.02, 0.20), 'tab')
    for side in (-1, 1):
        k.tube([(side * 0.63, -0.16, 0.44), (side * 0.69, -0.12, 0.40), (side * 0.69, 0.12, 0.40), (side * 0.63, 0.16, 0.44)], 0.018, 'steel')
    k.box((0, 0, 0.60), (1.12, 0.72, 0.121), 'soil')


@thing
def supply_crate_lid(k):
    """It turns about its own origin, at the back edge."""
    k.box((0, -0.43, 0), (1.28, 0.88, 0.09), 'reserve')
    for x in (-0.42, 0.42):
        k.box((x, -0.43, -0.01), (0.12, 0.90, 0.12), 'reserve_dark')
    k.box((0, -0.86, -0.10), (0.16, 0.04, 0.16), 'steel')


def parachute(k, radius, colours, reach):
    """Gores of cloth over lines that meet at the origin."""
    gores = len(colours) * 6
    for i in range(gores):
        start, end = (math.tau * (i + share) / gores for share in (0, 1))
        rows = []
        for fall in map(math.radians, (86, 62, 38, 16, 2)):
            r, z = radius * math.sin(fall), reach + radius * 0.62 * math.cos(fall)
            middle, out = (start + end) / 2, 1.035 if fall > 0.2 else 1
            rows.append([(r * math.cos(turn) * grow, r * math.sin(turn) * grow, z) for turn, grow in ((end, 1), (middle, out), (start, 1))])
        k.skin(rows, colours[i % len(colours)], both=True)
    for x, y in around(k.by_level(gores, gores // 2, 4), radius * 0.995):
        k.tube([(0, 0, 0), (x, y, reach + radius * 0.05)], 0.012, 'cream')


@coarse_thing(60)
def supply_parachute(k):
    parachute(k, 2.3, ('tab', 'chalk'), 3.4)


@coarse_thing(60)
def delivery_parachute(k):
    parachute(k, 3.0, ('sky', 'chalk'), 4.2)


@thing
def lift_balloon(k):
    """It hangs on its knot, which is the origin. It takes the weight out of whatever it holds; the size is for the look of it."""
    shape = [(0.04, 0.02), (0.12, 0.14), (0.38, 0.42), (0.66, 0.84), (0.78, 1.26), (0.74, 1.62), (0.54, 1.94), (0.26, 2.12), (0.02, 2.17)]
    gores = k.by_level(16, 8)
    for i in range(gores):
        start, end = (math.tau * (i + share) / gores for share in (0, 1))
        k.skin([[(r * math.cos(turn), r * math.sin(turn), z) for turn in (start, end)] for r, z in shape], ('coral', 'cream')[i % 2])
    k.lathe([(0.09, -0.07), (0.04, 0.02), (0.07, 0.04)], 'red', both=True)
    k.lathe([(0.05, 2.15), (0.05, 2.22), (0, 2.23)], 'brass')
