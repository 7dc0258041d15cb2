"""What people collect: lost hooks, tin strongmen, the founders' knots, and the stars and whistles that constables drop.

They turn in the air before whoever finds them, so they are as round as things that are held. Each is built about its middle, 30 cm above the ground.
"""
import math

import numpy as np

from city import kit
from lib import palette
from lib.fields import ball, box, cone, rod
from lib.mesh import Piece, unit_rows
from lib.tubes import skinned
from wares.models import Ware


def keepsake(build):
    def save(folder):
        made = Ware(build.__name__)
        build(made)
        made.save(folder)
    kit.MODELS[build.__name__] = save
    return build


def swept(way, thick, colour, sides=10, lay=0, groove=0.0):
    """A bent bar with closed ends. thick: a radius for each point, or one for all. With a lay it is a rope of strands, which turn once in so many metres."""
    way = np.array(way, float)
    thick = np.broadcast_to(thick, len(way))[:, None, None]
    ahead = unit_rows(np.gradient(way, axis=0))
    aside = [np.eye(3)[np.abs(ahead).max(0).argmin()]]
    for heading in ahead:
        aside.append(unit_rows((aside[-1] - heading * (aside[-1] @ heading))[None])[0])
    aside = np.array(aside[1:])
    over = np.cross(ahead, aside)
    run = np.append(0, np.cumsum(np.linalg.norm(np.diff(way, axis=0), axis=1)))
    turns = np.linspace(0, math.tau, sides, endpoint=False) + (math.tau * run[:, None] / lay if lay else 0 * run[:, None])
    out = np.cos(turns)[..., None] * aside[:, None] + np.sin(turns)[..., None] * over[:, None]
    high = np.where(np.arange(sides) % 2, 1 - groove, 1)[None, :, None]
    rings = way[:, None] + thick * high * out
    places = None
    if lay:
        shade = np.broadcast_to(np.arange(sides) % 2, turns.shape).ravel()
        places = palette.uv(colour, 0.8 * (1 - shade), 0.88 - 0.55 * shade)
    pieces = [skinned(rings, out, colour, uv=places)]
    for ring, middle, normal in ((rings[0][::-1], way[0], -ahead[0]), (rings[-1], way[-1], ahead[-1])):
        fan = np.array([(0, i + 1, (i + 1) % sides + 1) for i in range(sides)])
        pieces.append(Piece(np.vstack([[middle], ring]), fan, np.tile(normal, (sides + 1, 1)), colour))
    return pieces


def curve(points, count):
    """A smooth way through points, each of which may bring further numbers along."""
    points = np.array(points, float)
    first, last = 2 * points[0] - points[1], 2 * points[-1] - points[-2]
    all_points = np.vstack([first, points, last])
    way = []
    for place in np.linspace(0, len(points) - 1 - 1e-9, count):
        i, t = int(place), place % 1
        a, b, c, d = all_points[i:i + 4]
        way.append(0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2 + (3 * b - a - 3 * c + d) * t ** 3))
    return np.array(way)


def ring(radius, count):
    return [(radius * math.cos(a), 0, radius * math.sin(a)) for a in np.linspace(0, math.tau, count + 1)]


@keepsake
def pickup_hook(g):
    """Of a crane. Whoever lost it had put his label on it."""
    bow = [(0, 0.425, 0.028), (0, 0.345, 0.031), (-0.062, 0.292, 0.036), (-0.122, 0.215, 0.042), (-0.108, 0.110, 0.047), (-0.018, 0.055, 0.049),
           (0.082, 0.093, 0.044), (0.126, 0.180, 0.033), (0.150, 0.262, 0.008)]
    way = curve([(x, 0, z, thick) for x, z, thick in bow], 22)
    g.pieces += swept(way[:, :3], way[:, 3], 'brass')
    g.part('gunmetal', 60, rod((0, 0, 0.392), (0, 0, 0.436), 0.05, 0.008))
    g.pieces += swept(np.add(ring(0.05, 11), (0, 0, 0.492)), 0.0165, 'gunmetal', 6)
    g.part('cream', 30, box((0.128, 0, 0.40), (0.105, 0.010, 0.065), 0.003, turn=(0, 24, 0)))
    g.pieces += swept([(0.046, 0, 0.468), (0.068, 0, 0.45), (0.086, 0, 0.418)], 0.006, 'red', 4)


@keepsake
def pickup_strongman(g):
    """Of tin, with a key in his back."""
    g.part('red', 110, rod((0, 0, 0.0), (0, 0, 0.062), 0.128, 0.010))
    g.part('gold', 110, rod((0, 0, 0.052), (0, 0, 0.078), 0.110, 0.006))
    legs = [cone((0.052, 0, 0.085), (0.044, 0, 0.205), 0.026, 0.038, 0.02), ball((0.055, -0.018, 0.088), (0.026, 0.042, 0.018), 0.01)]
    arms = [cone((0.088, 0, 0.352), (0.142, 0, 0.400), 0.038, 0.034, 0.02), cone((0.142, 0, 0.400), (0.118, 0, 0.500), 0.036, 0.022, 0.016),
            ball((0.117, 0, 0.515), (0.027, 0.027, 0.025), 0.008)]
    head = [ball((0, -0.004, 0.425), (0.044, 0.046, 0.052), 0.01), ball((0, -0.05, 0.424), (0.010, 0.014, 0.011), 0.006)]
    g.part('peach', 330, *legs, *arms, *head, half=True, cell=0.0075)
    shirt = [ball((0, 0, 0.315), (0.092, 0.064, 0.070), 0.03), cone((0, 0, 0.28), (0, 0, 0.215), 0.060, 0.064, 0.03, squash=(1, 0.84, 1))]
    g.add('stripe_navy', 170, *shirt, cell=0.0075, tint=lambda points: (points[:, 2] - 0.13) * 2.6)
    g.part('hair_dark', 70, cone((0, -0.052, 0.409), (0.034, -0.044, 0.402), 0.011, 0.006, 0.003), cone((0.034, -0.044, 0.402), (0.046, -0.038, 0.416), 0.007, 0.003, 0.003),
           half=True, cell=0.004)
    g.part('steel', 30, rod((-0.25, 0, 0.518), (0.25, 0, 0.518), 0.0105))
    g.part('coal', 150, ball((0.25, 0, 0.518), (0.066,) * 3), half=True, cell=0.009)
    g.part('brass', 80, rod((0, 0.05, 0.30), (0, 0.105, 0.30), 0.008), ball((0.026, 0.112, 0.30), (0.025, 0.007, 0.022), 0.004), half=True, cell=0.005)


@keepsake
def pickup_knot(g):
    """The first that every rigger learns. Both ends are whipped in red, and it has never come loose."""
    turns = np.linspace(0.32, math.tau - 0.32, 70) + math.pi
    way = np.array([(0.08 * (math.sin(t) + 2 * math.sin(2 * t)), 0.062 * math.sin(3 * t), 0.30 + 0.08 * (math.cos(t) - 2 * math.cos(2 * t))) for t in turns])
    g.pieces += swept(way, 0.040, 'straw', 8, lay=0.30, groove=0.24)
    for end in (way[:4], way[-4:]):
        g.pieces += swept(end, 0.043, 'red', 8)


@kit.coarse_thing(60)
def pickup_star(k):
    """Pressed out of one sheet, with a ball on each point and enamel in the middle."""
    outer, inner, deep = 0.225, 0.098, 0.042
    rim = [((outer, inner)[i % 2] * math.sin(math.pi * i / 5), (outer, inner)[i % 2] * math.cos(math.pi * i / 5)) for i in range(10)]
    with k.at(0, 0, 0.29):
        for side in (-1, 1):
            for (x, z), (to_x, to_z) in zip(rim, rim[1:] + rim[:1]):
                corners = [(0, side * deep, 0), (x, side * 0.008, z), (to_x, side * 0.008, to_z)]
                k.face(corners if side > 0 else corners[::-1], 'bright_metal')
        for (x, z), (to_x, to_z) in zip(rim, rim[1:] + rim[:1]):
            k.face([(x, -0.008, z), (x, 0.008, z), (to_x, 0.008, to_z), (to_x, -0.008, to_z)], 'bright_metal')
        for x, z in rim[::2]:
            k.ball((x * 1.04, 0, z * 1.04), 0.026, 'gold')
        for side in (-1, 1):
            with k.at(0, 0, 0, tilt=-90 * side):
                k.lathe([(0.082, 0.014), (0.082, 0.042), (0.070, 0.048)], 'gold')
                k.lathe([(0.070, 0.044), (0.040, 0.054), (0, 0.057)], 'police')
                for turn in range(0, 360, 72):
                    with k.at(turn=turn):
                        k.face([(-0.010, 0, 0.0585), (0.010, 0, 0.0585), (0, 0.036, 0.0585)], 'white')


@keepsake
def pickup_whistle(g):
    """With its pea, and the cord by which it was not held well enough."""
    g.part('brass', 240, rod((-0.05, -0.062, 0.23), (-0.05, 0.062, 0.23), 0.118, 0.012), box((0.085, 0, 0.305), (0.27, 0.118, 0.086), 0.012, 0.01),
           box((0.035, 0, 0.345), (0.05, 0.092, 0.13), 0.002, turn=(0, 28, 0), cut=True), cell=0.0075)
    g.part('tanleather', 40, ball((0.012, 0, 0.285), (0.034,) * 3))
    g.part('gold', 60, rod((-0.05, -0.069, 0.23), (-0.05, 0.069, 0.23), 0.07, 0.004))
    g.pieces += swept(np.add(ring(0.032, 8), (-0.192, 0, 0.262)), 0.008, 'steel', 5)
    cord = curve([(-0.222, 0, 0.268), (-0.262, 0.02, 0.335), (-0.215, 0.03, 0.408), (-0.135, 0.015, 0.428), (-0.085, -0.01, 0.385)], 11)
    g.pieces += swept(cord, 0.0115, 'police', 5)
