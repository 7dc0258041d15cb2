"""Lights, by which one knows a quarter at night. Where each one shines from is said in the plan of the city."""
import math

import numpy as np

from city.kit import around, coarse_thing, corners, sagging, thing
from city.wild import stone


def lantern(k, z, y=0):
    """Four panes under a pointed cap; z is its foot."""
    with k.at(0, y, z):
        k.lathe([(0, 0), (0.14, 0), (0.25, 0.45)], 'lamp_warm', sides=4, light=lambda points: 0.78)
        k.lathe([(0, 0.45), (0.32, 0.45), (0.1, 0.62), (0.06, 0.7), (0, 0.8)], 'iron', sides=4)
        k.lathe([(0.03, -0.12), (0.16, -0.01), (0.16, 0.03)], 'iron', sides=4)
        for x, y in corners(1, 1):
            k.tube([(x * 0.1, y * 0.1, 0), (x * 0.18, y * 0.18, 0.45)], 0.013, 'iron')


def cast_post(k, high, colour):
    k.lathe([(0.19, -0.1), (0.19, 0.14), (0.13, 0.22), (0.115, 0.85), (0.15, 0.9), (0.08, 1.02), (0.06, 1.2)], colour)
    k.tube([(0, 0, 0), (0, 0, high)], (0.07, 0.045), colour)
    k.ball((0, 0, high - 0.55), 0.08, colour, 0.05)


def arm(k, high):
    k.tube([(0, 0, high - 0.8), (0, -0.1, high - 0.42), (0, -0.38, high - 0.16), (0, -0.8, high - 0.04), (0, -1.3, high)], (0.05, 0.038), 'iron')
    k.lathe([(0.16, -0.03), (0.13, 0.05), (0, 0.08)], 'iron', (0, -1.5, high), squash=2.3)
    k.lathe([(0, -0.11), (0.11, -0.09), (0.16, -0.03)], 'lamp_glass', (0, -1.5, high), squash=2.3)


@thing
def lamp(k):
    k.lathe([(0.13, -0.1), (0.11, 0.8), (0.06, 0.9)], 'iron')
    k.tube([(0, 0, 0), (0, 0, 5.2)], (0.07, 0.05), 'iron')
    arm(k, 6)


@thing
def lamp_tall(k):
    """For wide roads, whose middle the others leave dark."""
    k.lathe([(0.16, -0.1), (0.14, 0.9), (0.08, 1.02)], 'iron')
    k.tube([(0, 0, 0), (0, 0, 7.2)], (0.085, 0.055), 'iron')
    arm(k, 8)


@thing
def lamp_twin(k):
    """For the middle of a motor road."""
    k.tube([(0, 0, -0.1), (0, 0, 8.2)], (0.13, 0.06), 'steel')
    for turn in (0, 180):
        with k.at(turn=turn):
            arm(k, 9)


@thing
def lamp_corner(k):
    """A mast that lights the crossing and holds the wires of `lamp_span`."""
    k.lathe([(0.17, -0.1), (0.15, 0.9), (0.09, 1.02)], 'iron')
    k.tube([(0, 0, 0), (0, 0, 8.8)], (0.1, 0.06), 'iron')
    k.lathe([(0.09, 8.5), (0.13, 8.56), (0.13, 8.64), (0, 8.86)], 'iron')
    arm(k, 7)


@thing
def lamp_span(k):
    """Hangs on wires over the middle of a junction; the origin is its hook."""
    k.ball((0, 0, 0), 0.07, 'steel')
    k.tube([(0, 0, 0), (0, 0, -0.5)], 0.025, 'iron')
    k.lathe([(0.42, -0.86), (0.4, -0.8), (0.16, -0.6), (0.09, -0.48), (0, -0.46)], 'petrol')
    k.lathe([(0, -0.98), (0.2, -0.95), (0.32, -0.86)], 'lamp_glass')


@thing
def span_wire(k):
    """The game stretches it from the lantern to a mast."""
    k.rope((-5, 0, 0), (5, 0, 0), 0.16, 'black', 0.014)


@thing
def lamp_iron(k):
    """With the bar that the lamplighter leaned his ladder on."""
    cast_post(k, 3.5, 'iron')
    k.tube([(-0.34, 0, 3.15), (0.34, 0, 3.15)], 0.018, 'iron')
    for x in (-0.34, 0.34):
        k.ball((x, 0, 3.15), 0.035, 'brass')
    lantern(k, 3.6)


@thing
def lamp_wall(k):
    """On a bracket; the wall is at its back."""
    k.box((0, 0, 3.0), (0.1, 0.06, 0.75), 'iron')
    k.tube([(0, 0, 3.55), (0, -0.75, 3.55), (0, -0.75, 3.65)], 0.022, 'iron')
    k.tube([(0, 0, 3.08), (0, -0.2, 3.14), (0, -0.42, 3.32), (0, -0.6, 3.55)], 0.016, 'iron')
    with k.at(0, -0.16, 3.39, turn=90):
        k.hoop((0, 0, 0), 0.13, 0.012, 'iron')
    lantern(k, 3.72, -0.75)


@coarse_thing(130)
def lamp_globe(k):
    cast_post(k, 4.3, 'white')
    for side in (-1, 1):
        k.tube([(0, 0, 3.6), (side * 0.25, 0, 3.45), (side * 0.52, 0, 3.5), (side * 0.62, 0, 3.8)], 0.03, 'white')
    for x, z in ((-0.62, 4.0), (0, 4.52), (0.62, 4.0)):
        k.lathe([(0.03, -0.3), (0.11, -0.2)], 'teal', (x, 0, z))
        k.ball((x, 0, z), 0.23, 'lamp_warm', light=lambda points: 0.9)


def floods(k, high, colour, glass, xs):
    k.box((0, 0, high - 0.1), (max(xs) * 2 + 0.3, 0.12, 0.1), colour)
    for x in xs:
        with k.at(x, -0.25, high - 0.15, tilt=-28):
            k.lathe([(0.42, 0), (0.26, 0.3), (0, 0.32)], 'coal', sides=4)
            k.lathe([(0, -0.07), (0.42, 0)], glass, sides=4)


@thing
def lamp_mast(k):
    """Yellow, on a block that lorries may hit."""
    k.lathe([(0.62, -0.1), (0.55, 0.8), (0, 0.8)], 'concrete', sides=4)
    k.tube([(0, 0, 0.8), (0, 0, 11)], (0.19, 0.1), 'mustard')
    for z in (1.1, 1.7):
        k.tube([(0, 0, z), (0, 0, z + 0.3)], 0.2, 'black')
    for z in np.arange(2.6, 10.6, 0.5):
        k.tube([(-0.3, 0.1, z), (0.3, 0.1, z)], 0.016, 'iron')
    floods(k, 11, 'mustard', 'lamp_yellow', (-0.75, 0, 0.75))


@thing
def floodlight(k):
    k.lathe([(0.3, -0.1), (0.26, 0.3), (0, 0.3)], 'white', sides=4)
    k.tube([(0, 0, 0), (0, 0, 7)], (0.1, 0.06), 'white')
    floods(k, 7, 'white', 'lamp_glass', (-0.36, 0.36))


@thing
def runway_light(k):
    k.lathe([(0.16, -0.05), (0.05, 0.06), (0.05, 0.24), (0.1, 0.28)], 'yellow')
    k.ball((0, 0, 0.36), 0.11, 'lamp_blue', 0.13)


def paper_lantern(k, hook, radius, colour):
    """Brightest round its middle, where the flame is."""
    middle = hook - (0, 0, radius * 0.86 + 0.16)
    k.tube([hook, middle], 0.008, 'black')
    k.ball(middle, radius, colour, radius * 0.86, tint=lambda points: 1 - 1.6 * np.abs(points[:, 2] - middle[2]) / radius,
           light=lambda points: 0.85 - 0.55 * np.abs(points[:, 2] - middle[2]) / radius)
    for side in (-1, 1):
        k.drum(middle + (0, 0, side * radius * 0.84 - 0.03), radius * 0.34, 0.06, 'wine')
    k.tube([middle - (0, 0, radius), middle - (0, 0, radius + 0.22)], (0.012, 0.03), 'red')


@thing
def lanterns(k):
    """Two strings that cross, from wall to wall."""
    colours = ('paper_amber', 'paper_coral', 'paper_amber', 'paper_teal')
    for side in (-1, 1):
        start, end = (-8.2, side * 1.6, 7.3), (8.2, -side * 1.6, 7.3)
        k.rope(start, end, 1.1 + 0.1 * side, 'black', 0.022)
        for i, share in enumerate((0.12, 0.26, 0.4, 0.6, 0.74, 0.88)):
            paper_lantern(k, sagging(start, end, 1.1 + 0.1 * side, share), 0.33 + 0.07 * (i % 2), colours[(i + side + 1) % 4])


@thing
def bulbs(k):
    """A string between two striped poles."""
    start, end = (-5, 0, 4), (5, 0, 4)
    for x in (-5, 5):
        k.tube([(x, 0, -0.2), (x, 0, 4.1)], 0.055, 'white')
        k.ball((x, 0, 4.15), 0.09, 'coral')
        for z in (0.6, 1.6, 2.6):
            k.tube([(x, 0, z), (x, 0, z + 0.5)], 0.06, 'coral')
    k.rope(start, end, 0.8, 'black', 0.013)
    for i, share in enumerate(np.linspace(0.05, 0.95, 15)):
        k.ball(sagging(start, end, 0.8, share) - (0, 0, 0.08), k.by_level(0.07, 0.07, 0.09, 0.13), ('lamp_warm', 'paper_coral', 'lamp_warm', 'paper_teal')[i % 4])


@thing
def bonfire(k):
    """Glowing driftwood in a ring of stones, and logs to sit on."""
    for i, (x, y) in enumerate(around(9, 0.8) if k.level < 3 else ()):
        stone(k, (x, y, 0), (0.26, 0.24, 0.22), i)
    k.lathe([(0.62, -0.05), (0.36, 0.16), (0, 0.3)], 'ember', tint=lambda points: points[:, 2] * 2.4)
    for x, y in around(7, 0.62):
        k.tube([(x, y, 0), (-x * 0.12, -y * 0.12, 0.95)], (0.075, 0.045), 'umber')
    for turn in (10, 130, 245):
        with k.at(turn=turn), k.at(-0.9, 2.1, 0.14, roll=90):
            k.drum((0, 0, 0.01), 0.2, 1.8, 'driftwood')


@thing
def signal(k):
    """Traffic lights without their light. They look backwards, at the cars that come."""
    k.lathe([(0.15, -0.1), (0.13, 0.5), (0.07, 0.6)], 'iron')
    k.tube([(0, 0, 0), (0, 0, 3.7)], 0.06, 'iron')
    k.box((0, 0.16, 2.62), (0.32, 0.2, 1.0), 'black')
    k.box((0, 0.07, 2.52), (0.52, 0.03, 1.2), 'white')
    k.box((0, 0.08, 2.56), (0.44, 0.03, 1.12), 'black')
    k.box((0.11, 0, 1.1), (0.12, 0.14, 0.22), 'yellow')
    for z in (2.82, 3.12, 3.42) if k.level < 2 else ():
        hood = [(0.125 * math.cos(turn), z + 0.125 * math.sin(turn)) for turn in np.linspace(0, math.pi, 6)]
        k.skin([[(x, y, high) for x, high in hood] for y in (0.26, 0.44)], 'black', both=True)
        k.face([(x, 0.263, z - up) for x, up in around(10, 0.1)], 'glass')
