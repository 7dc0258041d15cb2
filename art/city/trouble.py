"""The small signs that something is wrong with weight. Each has a strong colour or an odd outline, so that a passer-by looks twice."""
import math

import numpy as np

from city.garden import cafe_table, chair, hat, line_posts, scarecrow
from city.kit import around, coarse_thing, corners, thing
from city.lamps import lamp_iron
from city.shore import sack
from city.street import LAUNDRY, bench, laundry


def cracks(k, reach, squash=1):
    """The pavement has given way: tilted shards in the middle, and cracks that run outwards."""
    rim = [np.array([x, y * squash]) * k.chance.uniform(0.8, 1.1) for x, y in around(9, reach * 0.55)]
    for a, b in zip(rim, rim[1:] + rim[:1]):
        k.face([(0, 0, 0.012), (*a, 0.012), (*b, 0.012)], 'coal')
        middle, lift = (a + b) / 3, k.chance.uniform(0.04, 0.1)
        inner, left, right = (middle + (corner - middle) * 0.86 for corner in (np.zeros(2), a, b))
        k.face([(*inner, 0.02), (*left, lift), (*right, lift)], 'concrete', light=lambda points: 0.72)
        k.face([(*left, 0), (*right, 0), (*right, lift), (*left, lift)], 'stone')
        across = np.array([-a[1], a[0]]) / np.linalg.norm(a)
        line = [a * share + across * k.chance.normal(0, 0.05) * (share > 1) for share in (1, 1.3, 1.6, 2)]
        k.skin([[(*(at + across * wide), 0.016), (*(at - across * wide), 0.016)] for at, wide in zip(line, (0.035, 0.028, 0.018, 0.004))], 'coal', both=True)


def restless_cup(k):
    k.lathe([(0.04, 0), (0.085, 0.014), (0.08, 0.017), (0, 0.008)], 'enamel')
    with k.at(z=0.075, roll=7):
        k.lathe([(0, 0), (0.025, 0), (0.047, 0.025), (0.054, 0.07), (0.049, 0.07), (0.047, 0.055)], 'enamel')
        k.lathe([(0.048, 0.056), (0, 0.056)], 'walnut')
        k.hoop((0.056, 0, 0.04), 0.02, 0.005, 'enamel', (-110, 110))


@thing
def floating_cup(k):
    """A cup that hangs a finger above its saucer."""
    cafe_table(k)
    k.lathe([(0.44, 0.58), (0.43, 0.74), (0, 0.742)], 'red')
    with k.at(turn=90), k.at(0, 0.66):
        chair(k, 'red')
    with k.at(0.05, -0.08, 0.744, size=1.7):
        restless_cup(k)


@thing
def tea_tray(k):
    """For two hands. The cup would rather go ahead."""
    k.box((0, 0, 0), (0.42, 0.27, 0.012), 'brass')
    for side in (-1, 1):
        k.box((side * 0.205, 0, 0), (0.014, 0.27, 0.032), 'brass')
        k.box((0, side * 0.13, 0), (0.42, 0.014, 0.026), 'brass')
    with k.at(0, 0, 0.012, size=1.45):
        restless_cup(k)


@coarse_thing(130)
def tied_pram(k):
    """A pram tied to a lamp post, which it would otherwise leave."""
    lamp_iron(k)
    k.lathe([(0.085, 1.3), (0.085, 1.4)], 'cream')
    k.rope((0, 0, 1.35), (0.72, 0, 2.32), 0.03, 'cream', 0.014)
    with k.at(1.45, 0, 2.05, roll=-38):
        k.lathe([(0, 0.36), (0.3, 0.38), (0.42, 0.5), (0.45, 0.72), (0.42, 0.72), (0, 0.66)], 'navy', squash=0.56)
        k.lathe([(0.455, 0.66), (0.46, 0.69)], 'white', squash=0.57)
        k.ball((-0.05, 0, 0.68), 0.33, 'rose', 0.08, squash=0.58)
        ribs = [[(0.1 + 0.36 * math.sin(a) * math.cos(b), 0.26 * math.cos(a), 0.7 + 0.38 * math.sin(a) * math.sin(b))
                 for a in np.linspace(0, math.pi, 7)] for b in np.linspace(0, 1.75, 4)]
        k.skin(ribs, 'navy', both=True)
        k.tube([(0.3, -0.22, 0.18), (-0.3, -0.22, 0.42), (-0.62, -0.22, 0.9), (-0.62, 0.22, 0.9), (-0.3, 0.22, 0.42), (0.3, 0.22, 0.18)], 0.014, 'chrome')
        k.tube([(-0.62, 0, 0.9), (-0.41, 0, 0.66)], 0.012, 'cream')
        for x, y in corners(0.28, 0.25):
            k.hoop((x, y, 0.18), 0.17, 0.018, 'white')
            for a, b in around(6, 0.17)[:3]:
                k.tube([(x + a, y, 0.18 + b), (x - a, y, 0.18 - b)], 0.005, 'chrome')
            k.tube([(x, y, 0.18), (x * 0.6, y * 0.6, 0.4)], 0.012, 'chrome')


@coarse_thing(100)
def laden_van(k):
    """A van with flat tyres that carries one small grey sack."""
    with k.at(z=0.04, roll=3.5):
        k.slab([(-2.15, 0.3), (-0.1, 0.3), (-0.1, 1.1), (-1.3, 1.1), (-2.05, 0.98), (-2.18, 0.75)], 1.7, 'mint')
        k.slab([(-1.3, 1.1), (-0.1, 1.1), (-0.14, 1.72), (-0.95, 1.72)], 1.56, 'glass')
        k.slab([(-1.02, 1.7), (-0.08, 1.7), (-0.16, 1.8), (-0.9, 1.8)], 1.62, 'cream')
        k.box((1.05, 0, 0.28), (2.3, 1.66, 0.3), 'driftwood')
        k.box((2.18, 0, 0.3), (0.06, 1.7, 0.42), 'mint')
        k.box((-2.17, 0, 0.52), (0.06, 0.8, 0.26), 'trim')
        for x in (-2.2, 2.24):
            k.box((x, 0, 0.3), (0.14, 1.76, 0.13), 'chrome')
        for y in (-0.8, 0.8):
            k.box((1.05, y * 1.03, 0.3), (2.3, 0.06, 0.42), 'mint')
            k.tube([(-1.3, y * 0.97, 1.08), (-0.95, y * 0.97, 1.74)], 0.04, 'cream')
            k.box((-0.2, y * 0.96, 1.1), (0.22, 0.08, 0.62), 'cream')
            for x in (-1.0, -0.16):
                k.box((x, y * 1.06, 0.36), (0.016, 0.012, 0.74), 'trim')
            k.box((-1.15, y * 1.08, 0.86), (2.0, 0.02, 0.03), 'cream')
            k.box((-1.2, y * 1.16, 1.14), (0.04, 0.16, 0.12), 'chrome')
            k.box((-0.4, y * 1.07, 0.95), (0.16, 0.03, 0.03), 'chrome')
            k.ball((-2.13, y * 0.78, 0.76), 0.12, 'headlight')
            k.box((2.21, y * 0.9, 0.52), (0.04, 0.12, 0.14), 'tail_light')
        sack(k, (1.35, 0, 0.58), 'grey', 0.95)
    for x, y in corners(1.4, 0.78):
        hub = 0.27 if x < 0 else 0.2
        k.slab([(x + a * (1.25 if hub + b < 0.08 else 1), max(hub + b, 0)) for a, b in around(14, 0.37)], 0.24, 'tyre', y)
        k.slab([(x + a, hub + b) for a, b in around(10, 0.19)], 0.27, 'cream', y)
        k.hoop((x, y * 1.08, hub + 0.02), 0.42, 0.06, 'mint', (5, 175))


@thing
def hats_on_strings(k):
    """Tied to an iron ring, like balloons."""
    k.lathe([(0.26, 0), (0.2, 0.26), (0, 0.27)], 'cast_iron', sides=4)
    k.hoop((0, 0, 0.32), 0.07, 0.016, 'brass')
    for x, y, z, colour, band, brim, high in (
            (-0.55, 0, 2.3, 'black', 'red', 0.17, 0.24), (0.1, -0.15, 2.75, 'straw', 'navy', 0.25, 0.09), (0.6, 0.1, 2.15, 'coral', 'white', 0.27, 0.12),
            (0.0, 0.2, 1.8, 'teal', 'cream', 0.18, 0.13)):
        k.tube([(0, 0, 0.38), (x * 0.6, y * 0.6, z * 0.5), (x, y, z + 0.02)], 0.007, 'cream')
        with k.at(x, y, z, roll=x * 30, tilt=14, size=1.3):
            hat(k, (0, 0, 0), colour, band, brim, high)


@thing
def sunken_bench(k):
    """Down to its seat, under one forgotten book."""
    cracks(k, 1.9, 0.42)
    with k.at(z=-0.32, roll=3):
        bench(k)
        k.box((0.5, -0.05, 0.46), (0.16, 0.22, 0.04), 'red')


def pigeon(k):
    """In mid-stride along x."""
    with k.at(0, 0, 0.15, roll=68):
        k.lathe([(0, -0.2), (0.035, -0.19), (0.04, -0.11), (0.075, -0.02), (0.07, 0.06), (0, 0.12)], 'pigeon')
    k.tube([(0.06, 0, 0.17), (0.1, 0, 0.27)], (0.05, 0.028), 'pigeon', tint=lambda points: 1)
    k.ball((0.11, 0, 0.285), 0.036, 'pigeon')
    k.tube([(0.14, 0, 0.285), (0.175, 0, 0.275)], (0.011, 0.002), 'amber')
    for side in (-1, 1):
        k.ball((-0.03, side * 0.058, 0.155), 0.1, 'slate_dark', 0.045, squash=0.22)
        k.ball((0.122, side * 0.03, 0.295), 0.007, 'orange')
        k.tube([(0, side * 0.025, 0.1), (side * 0.03, side * 0.025, 0.008), (side * 0.03 + 0.04, side * 0.025, 0.008)], 0.007, 'coral')


@coarse_thing(66)
def walking_pigeons(k):
    """One of them, with its post bag; the game makes several walk in single file."""
    with k.at(turn=-90, size=1.35):
        pigeon(k)
        k.box((-0.02, 0, 0.205), (0.09, 0.11, 0.04), 'red')


@thing
def upward_washing(k):
    line_posts(k)
    laundry(k, (-2, 0, 1.95), (2, 0, 1.95), -0.25, LAUNDRY[:4], way=1)


@thing
def heavy_glove(k):
    """A dropped glove, and the pavement that it cracked."""
    cracks(k, 1.25, 0.62)
    with k.at(z=0.075, turn=30, size=2):
        k.ball((0, 0, 0), 0.06, 'red', 0.02)
        k.box((0, 0.075, -0.02), (0.09, 0.055, 0.036), 'white')
        for x, tip in ((-0.04, (-0.06, -0.11)), (-0.014, (-0.02, -0.135)), (0.014, (0.018, -0.14)), (0.04, (0.055, -0.125)), (0.045, (0.11, -0.02))):
            k.tube([(x, 0, 0), (*tip, 0)], 0.014, 'red')
            k.ball((*tip, 0), 0.014, 'red')


@thing
def chimney_scarecrow(k):
    """The stack rises through the roof from the top of the wall."""
    for z in (-0.1, 0.77, 1.64):
        k.rough_box((0, 0, z), (0.95, 0.8, 0.87), 'bricks')
    k.box((0, 0, 2.5), (1.15, 0.95, 0.12), 'stone')
    k.lathe([(0.2, 2.6), (0.15, 3.0), (0.19, 3.05), (0, 3.0)], 'court_clay')
    with k.at(z=2.75, roll=-7, size=1.15):
        scarecrow(k)


@thing
def anchor_block(k):
    """As tall as a hip, of the stone that ships left behind, with a hook that fits a mooring ring."""
    k.box((0, 0, 0), (1.1, 1.1, 0.62), 'stone')
    k.box((0, 0, 0.62), (0.86, 0.86, 0.1), 'stone')
    for x in (-0.56, 0.56):
        k.box((x, 0, 0.1), (0.03, 0.8, 0.12), 'orange')
    with k.at(z=0.72):
        k.tube([(0, 0, 0), (0, 0, 0.22), (0.1, 0, 0.34), (0.02, 0, 0.48), (-0.14, 0, 0.42), (-0.16, 0, 0.3)], 0.05, 'cast_iron')
