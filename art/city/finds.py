"""What the hero picks up, breaks open, treads on or scares away."""
import math

import numpy as np

from city.kit import around, coarse_thing, corners, thing


def named(name, build):
    build.__name__ = name
    return thing(build)


# Pickups are built about their middle; the game lifts and turns them.

@thing
def pickup_money(k):
    """Three bundles of notes."""
    with k.at(tilt=28):
        for i, turn in enumerate((0, 16, -11)):
            with k.at(0, 0, 0.3 + 0.075 * i, turn=turn):
                k.box((0, 0, 0), (0.46, 0.23, 0.07), 'mint' if i % 2 else 'green')
                k.box((0, 0, -0.003), (0.1, 0.238, 0.077), 'cream')
        with k.at(0, 0, 0.52, turn=-11):
            for x in (-0.14, 0.14):
                k.drum((x, 0, 0.001), 0.05, 0.004, 'mint')


def rounds_box(colour, count, radius):
    def build(k):
        k.box((0, 0, 0.01), (0.46, 0.24, 0.24), colour)
        k.box((0, 0, 0.1), (0.468, 0.248, 0.06), 'cream')
        k.box((0, 0, 0.25), (0.49, 0.27, 0.03), 'gunmetal')
        for x in np.linspace(-0.15, 0.15, count):
            k.lathe([(radius, 0), (radius, radius * 3)], 'gold', (x, 0, 0.28))
            k.lathe([(radius, radius * 3), (radius * 0.7, radius * 4.2), (0, radius * 5)], 'copper', (x, 0, 0.28))
    return build


for kind, look in dict(small=('sky', 4, 0.03), long=('green', 3, 0.042), heavy=('red', 2, 0.06), odd=('violet', 3, 0.036)).items():
    named(f'pickup_box_{kind}', rounds_box(*look))


@coarse_thing(60)
def pickup_box_fruit(k):
    k.box((0, 0, 0.01), (0.48, 0.26, 0.2), 'oak')
    k.box((0, 0, 0.08), (0.488, 0.268, 0.06), 'orange')
    for x in (-0.15, 0, 0.15):
        k.ball((x, 0, 0.26), 0.075, 'lime', 0.09)
        k.drum((x, 0, 0.34), 0.022, 0.05, 'steel')


@thing
def pickup_notebook(k):
    with k.at(0, 0, 0.03, tilt=-12):
        k.box((0.005, 0, 0.012), (0.33, 0.05, 0.44), 'cream')
        for y in (-0.03, 0.03):
            k.box((0, y, 0), (0.35, 0.012, 0.465), 'grey')
        k.box((-0.175, 0, 0), (0.02, 0.072, 0.465), 'coal')
        k.box((0.1, 0, -0.003), (0.03, 0.08, 0.471), 'red')
        k.box((-0.04, -0.036, 0.28), (0.16, 0.004, 0.09), 'white')


@thing
def pickup_parcel(k):
    """Brown paper, string, and the red label of the pigeon post."""
    with k.at(0, 0, 0.03, tilt=-8):
        k.box((0, 0, 0), (0.44, 0.3, 0.26), 'straw')
        for size in ((0.035, 0.31, 0.27), (0.45, 0.035, 0.27)):
            k.box((0, 0, -0.005), size, 'red')
        for side in (-1, 1):
            with k.at(side * 0.012, 0, 0.262, turn=90 * side + 20, tilt=-24):
                k.slab([(-0.03, 0.11), (0, 0), (0.03, 0.11)], 0.03, 'red')
        k.box((-0.13, -0.151, 0.15), (0.12, 0.004, 0.08), 'white')
        k.box((0.15, -0.151, 0.19), (0.05, 0.004, 0.05), 'grey')


@thing
def pickup_ring(k):
    """Glows on the ground below a pickup."""
    k.lathe([(0.46, 0.02), (0.44, 0.05), (0.41, 0.02)], 'lamp_yellow')


@thing
def red_barrel(k):
    ribs = [(0.28 + out, z + up) for z in (0.28, 0.62) for out, up in ((0, -0.025), (0.018, 0), (0, 0.025))]
    k.lathe([(0, 0), (0.28, 0), *ribs, (0.28, 0.9), (0.26, 0.88), (0, 0.88)], 'red')
    k.drum((0.14, 0, 0.88), 0.04, 0.025, 'steel')
    for turn in (0, 120, 240):
        with k.at(turn=turn):
            k.face([(0, -0.288, 0.32), (0.12, -0.288, 0.45), (0, -0.288, 0.58), (-0.12, -0.288, 0.45)], 'yellow')
            k.face([(-0.04, -0.291, 0.4), (0.04, -0.291, 0.4), (0.045, -0.291, 0.45), (0, -0.291, 0.53), (-0.045, -0.291, 0.44)], 'black')


def chest_body(k):
    k.box((0, 0, 0.005), (0.9, 0.52, 0.1), 'coal')
    for side in (-1, 1):
        k.box((0, side * 0.265, 0.005), (0.96, 0.05, 0.44), 'teal')
        k.box((side * 0.455, 0, 0.005), (0.05, 0.48, 0.44), 'teal')
        k.box((side * 0.49, 0, 0.28), (0.03, 0.2, 0.035), 'straw')
    for x, y in corners(0.3, 0.293):
        k.box((x, y, 0.005), (0.08, 0.012, 0.44), 'gold')


def chest_top(k):
    """Its hinge lies along x at the origin."""
    def arch(radius):
        return [(0.29 + radius * math.cos(turn), 0.66 * radius * math.sin(turn)) for turn in np.linspace(0, math.pi, 7)]
    with k.at(turn=-90):
        k.slab(arch(0.29), 0.96, 'teal')
        for y in (-0.3, 0.3):
            k.slab(arch(0.302), 0.08, 'gold', y)
    k.box((0, -0.59, -0.09), (0.12, 0.03, 0.15), 'gold')


@thing
def chest(k):
    """A sea chest. Opened, it is shown as its two parts."""
    chest_body(k)
    with k.at(0, 0.29, 0.445):
        chest_top(k)


named('chest_open', lambda k: chest_body(k))


@thing
def chest_lid(k):
    with k.at(0, 0.29, 0.445):
        chest_top(k)


@coarse_thing(110)
def jump_pad(k):
    """Sailcloth on a ring of springs."""
    k.lathe([(1.05, -0.1), (1.05, 0.05), (0.98, 0.13), (0.86, 0.13)], 'navy')
    k.lathe([(0.86, 0.13), (0.8, 0.135), (0.78, 0.1)], 'lamp_blue')
    k.lathe([(0.78, 0.1), (0.5, 0.09)], 'amber')
    k.lathe([(0.5, 0.09), (0.28, 0.085)], 'cream')
    k.lathe([(0.28, 0.085), (0, 0.08)], 'amber')
    for x, y in around(8, 0.93):
        k.box((x, y, 0.125), (0.07, 0.07, 0.02), 'steel')


@thing
def mine(k):
    k.lathe([(0.27, -0.06), (0.27, 0.06), (0.22, 0.1), (0.12, 0.1)], 'reserve')
    k.lathe([(0.274, 0.02), (0.274, 0.05)], 'yellow')
    k.lathe([(0.12, 0.1), (0.11, 0.135), (0, 0.135)], 'gunmetal')
    k.ball((0, 0, 0.145), 0.04, 'tail_light')


def broken_fence(snapped):
    def build(k):
        for x, lean in ((-1.93, -9), (0, 14 * snapped), (1.93, 7)):
            with k.at(x, 0, 0.01, roll=lean):
                k.box((0, 0, 0), (0.13, 0.13, 1.15 if x else 0.7), 'driftwood')
        for x, z, length, roll in ((0, 0.33, 3.9, 2), (-1.1 * snapped, 0.6, 1.7, 12 * snapped), (1.25 * snapped, 0.85, 1.4, -16 * snapped)):
            with k.at(x, -0.08, z, roll=roll):
                k.box((0, 0, 0), (length, 0.035, 0.12), 'driftwood')
    return build


def broken_picket(snapped):
    def build(k):
        k.box((0, 0.03, 0.25), (3.9, 0.035, 0.08), 'white')
        with k.at(-0.9 * snapped, 0.03, 0.62, roll=5 * snapped):
            k.box((0, 0, 0), (2.1, 0.035, 0.08), 'white')
        for x in np.linspace(-1.85, 1.85, 21):
            height, lean = k.chance.choice((0, 0.45, 0.6, 0.9, 0.9, 0.9)), k.chance.uniform(-13, 13)
            with k.at(x * snapped, 0, 0.05, roll=lean):
                if height:
                    k.face([(-0.045, 0, 0), (0.045, 0, 0), (0.045, 0, height), (-0.045, 0, height - 0.07)], 'white', both=True)
    return build


for number, side in ((1, 1), (2, -1)):
    named(f'fence_broken_{number}', broken_fence(side))
    named(f'picket_broken_{number}', broken_picket(side))


def gull_body(k):
    """About its middle, looking along -y."""
    with k.at(tilt=90):
        k.lathe([(0, -0.27), (0.035, -0.2), (0.08, -0.04), (0.075, 0.08), (0.04, 0.17), (0, 0.19)], 'white')
    k.face([(-0.02, 0.18, 0.01), (0.02, 0.18, 0.01), (0.07, 0.32, 0.01), (-0.07, 0.32, 0.01)], 'white', both=True)


def gull_head(k, y, z):
    k.ball((0, y, z), 0.048, 'white')
    k.tube([(0, y - 0.04, z - 0.005), (0, y - 0.11, z - 0.015)], (0.015, 0.004), 'yellow')


@coarse_thing(60)
def gull(k):
    with k.at(0, 0, 0.2, tilt=-12):
        gull_body(k)
        for side in (-1, 1):
            k.tube([(side * 0.06, -0.07, 0.02), (side * 0.055, 0.1, 0.03), (side * 0.02, 0.24, 0.04)], (0.05, 0.018), 'silver')
            k.tube([(side * 0.02, 0.23, 0.04), (side * 0.01, 0.35, 0.05)], (0.02, 0.004), 'coal')
    k.tube([(0, -0.11, 0.23), (0, -0.15, 0.34)], (0.055, 0.04), 'white')
    gull_head(k, -0.16, 0.36)
    for side in (-1, 1):
        k.tube([(side * 0.03, 0, 0.14), (side * 0.03, 0, 0.008), (side * 0.03, -0.05, 0.008)], 0.008, 'orange')


def flying_gull(inner, outer):
    """The two parts of each wing rise by so many degrees."""
    def build(k):
        with k.at(0, 0, 0.2):
            gull_body(k)
            gull_head(k, -0.2, 0.02)
            for side in (-1, 1):
                with k.at(side * 0.05, 0, 0.03, roll=-side * inner):
                    k.face([(0, -0.1, 0), (side * 0.28, -0.14, 0), (side * 0.28, 0.03, 0), (0, 0.09, 0)], 'silver', both=True)
                    with k.at(side * 0.28, 0, 0, roll=-side * (outer - inner)):
                        k.face([(0, -0.14, 0), (side * 0.22, -0.06, 0), (side * 0.22, 0.05, 0), (0, 0.03, 0)], 'white', both=True)
                        k.face([(side * 0.22, -0.06, 0), (side * 0.36, 0.07, 0), (side * 0.22, 0.05, 0)], 'coal', both=True)
    return build


for pose, angles in dict(up=(48, 25), level=(12, -10), down=(-22, -45)).items():
    named(f'gull_{pose}', flying_gull(*angles))


# From the tail to the nose: the place along the body, and half its height and width there.
FISH = [(-0.33, 0, 0), (-0.32, 0.03, 0.012), (-0.22, 0.06, 0.025), (-0.06, 0.125, 0.055), (0.1, 0.155, 0.075), (0.26, 0.13, 0.07), (0.4, 0.08, 0.048), (0.48, 0.03, 0.022), (0.5, 0, 0)]


def swimming_fish(swing):
    """A fish of one metre, whose tail is so far to one side."""
    def aside(along):
        return swing * min(along - 0.15, 0) ** 2 / 0.42

    def build(k):
        count = k.by_level(7, 4, 3)
        with k.at(0, 0, 0.17, tilt=90):
            for colour, start in (('silver', 0), ('white', math.pi)):
                turns = np.linspace(start, start + math.pi, count)
                k.skin([[(aside(z) + wide * math.cos(t), high * math.sin(t), z) for t in turns] for z, high, wide in FISH[::k.by_level(1, 1, 2)]], colour)
            x = aside(-0.3), aside(-0.5)
            for side in (-1, 1):
                k.face([(x[0], 0, -0.29), (x[0], side * 0.03, -0.3), (x[1], side * 0.17, -0.5), (x[1], side * 0.05, -0.42)], 'grey', both=True)
                k.face([(side * 0.07, -0.05, 0.2), (side * 0.14, -0.11, 0.06), (side * 0.07, -0.08, 0.11)], 'grey', both=True)
                k.ball((side * 0.05, 0.025, 0.385), 0.017, 'coal')
            k.face([(0, 0.14, 0.2), (0, 0.21, 0.08), (0, 0.19, -0.06), (0, 0.1, -0.1)], 'grey', both=True)
            k.face([(0, -0.1, -0.04), (0, -0.16, -0.14), (0, -0.05, -0.18)], 'grey', both=True)
    return build


for pose, swing in dict(left=-0.13, straight=0, right=0.13).items():
    named(f'fish_{pose}', swimming_fish(swing))
