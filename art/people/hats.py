"""Hats, caps and what else sits on a head. A hat starts from the skull, pushed out, and is cut where its rim runs."""
import math
import numpy as np
from lib import tubes
from lib.fields import Grid, ball, cone, field, rod, shell, smax, smin
from lib.mesh import recut, shape, unit_rows
from people.body import HEAD, MID, at, rad
from people.person import crest, gauss


def hat(who, kind, colour, trim='coal'):
    """kind: the name of a function below. trim: a peak, a band or a strap, where there is one."""
    KINDS[kind](who, colour, trim)


def grid(low=1.60, cell=0.0052, high=1.90):
    return Grid((-0.0125, -0.235, low), (0.17, 0.20, high), cell)


def skull(g, thick):
    return field(g, [ball(at(0, 0.024, 0.038), rad(0.0790 + thick, 0.0995 + thick, 0.0885 + thick))], 0.08)


def up(g):
    """Height above the eyes."""
    return (g.Z - MID[2]) / HEAD


def above(level):
    """For recut: what lies higher than a level above the eyes."""
    return lambda V: level * HEAD + MID[2] - V[:, 2]


def below(level):
    return lambda V: V[:, 2] - MID[2] - level * HEAD


def put(who, F, g, triangles, colour, *cuts, **more):
    """cuts: (region, colour) pairs."""
    pieces = shape(F, g, triangles, colour, 'head', half=True, **more)
    for region, cut_colour in cuts:
        pieces = recut(pieces, region, cut_colour, edge=0.03)
    who.pieces += pieces


def peak(who, colour, long=0.098, steep=0.16, front=-0.078):
    g = Grid((-0.0100, -0.200, 1.630), (0.100, -0.045, 1.760), 0.0036)
    outline = np.sqrt((g.X / 0.080) ** 2 + ((g.Y - front) / long) ** 2)
    flat = np.abs(g.Z - MID[2] - 0.052 * HEAD - (g.Y - front) * steep + 3.2 * g.X**2) - 0.0052
    put(who, smax(np.maximum((outline - 1) * 0.07, g.Y + 0.055), flat, 0.002), g, 120, colour)


def cap(who, colour, trim):
    g = grid()
    put(who, smax(skull(g, 0.0125), 0.048 - up(g) - 0.10 * (g.Y + 0.02), 0.004), g, 240, colour)
    peak(who, trim)


def badge(who, y=-0.128, z=0.112, colour='gold'):
    g = grid()
    put(who, np.maximum(np.sqrt(g.X**2 + (g.Z - MID[2] - z * HEAD) ** 2) - 0.019, np.abs(g.Y - y) - 0.012), g, 36, colour)


def police(who, colour, trim):
    """A wide flat top with a badge: constables, pilots and captains."""
    g = grid()
    top = [ball(at(0, 0.018, 0.070), rad(0.0900, 0.1100, 0.052), 0.012), ball(at(0, 0.008, 0.122), rad(0.124, 0.138, 0.034), 0.030, (7, 0, 0))]
    put(who, smax(field(g, top, 0.05), 0.052 - up(g), 0.003), g, 340, colour, (below(0.092), trim))
    badge(who)
    peak(who, trim, 0.066, 0.42, -0.080)


def flat_cap(who, colour, trim):
    """Soft cloth that leans over a short peak."""
    g = grid()
    top = [ball(at(0, 0.026, 0.058), rad(0.0935, 0.114, 0.079), 0.012), ball(at(0, -0.040, 0.088), rad(0.084, 0.078, 0.036), 0.030, (14, 0, 0))]
    F = smax(field(g, top, 0.05), 0.046 - up(g) - 0.12 * (g.Y + 0.02), 0.004)
    put(who, F - 0.003 * np.abs(np.cos(np.arctan2(g.X, g.Y - 0.02) * 4)) * (up(g) > 0.06), g, 320, colour,
        tint=lambda V: np.clip((V[:, 2] - 1.74) / 0.07, 0, 0.8))
    peak(who, trim, 0.062, 0.30)


def beanie(who, colour, trim):
    g = grid()
    bulge = field(g, [ball(at(0, 0.040, 0.105), rad(0.066, 0.074, 0.052), 0.03)], 0.08)
    rim = up(g) + 0.25 * (g.Y + 0.02)
    F = smax(np.minimum(skull(g, 0.013), bulge), 0.050 - rim, 0.004) - 0.0055 * (rim < 0.088)
    put(who, F, g, 320, colour, (lambda V: below(0.088)(V) + 0.25 * (V[:, 1] + 0.02), trim))


def bobble(who, colour, trim):
    beanie(who, colour, trim)
    g = grid(1.76, high=1.93)
    put(who, field(g, [ball(at(0, 0.040, 0.182), (0.030, 0.030, 0.028), 0)]) - 0.002 * np.cos(g.X * 300) * np.cos(g.Y * 300), g, 90, trim)


def hardhat(who, colour, trim):
    g = grid()
    shell = smax(skull(g, 0.018) - 0.004 * np.exp(-((g.X / 0.014) ** 2)), 0.058 - up(g) - 0.06 * g.Y, 0.004)
    brim = np.maximum(np.sqrt((g.X / 0.112) ** 2 + ((g.Y - 0.012) / 0.142) ** 2) * 0.1 - 0.1, np.abs(up(g) - 0.060 + 0.06 * g.Y) - 0.0058)
    put(who, np.minimum(shell, brim), g, 330, colour)


def brimmed(who, colour, trim, crown, wide, bend=lambda x, y: 0 * x):
    """crown: (height above the eyes, radius) from its band upwards. wide: the brim's radius. bend: how far its rim is lifted at a place."""
    band = [(0.062, 0.0975), (0.084, 0.0965)]
    brim = [(0.056, 0.080), (0.055, wide), (0.062, wide), band[0]]
    oval = np.array([1, 1.2, 1]) * HEAD
    for profile, its_colour in ((brim, colour), (band, trim), ([band[1], *crown], colour)):
        piece = tubes.turned(np.zeros(3), (0, 0, 1), profile, 16, its_colour, bone='head')
        x, y, _ = piece.points.T
        lift = bend(x / wide, y / wide) * (np.hypot(x, y) > 0.1)
        who.pieces.append(piece.copy(points=(piece.points + np.outer(lift, (0, 0, 1))) * oval + at(0, 0.023, 0), normals=unit_rows(piece.normals / oval)))


DOME = [(0.112, 0.086), (0.136, 0.060), (0.148, 0.028), (0.150, 0)]


def straw(who, colour, trim):
    brimmed(who, colour, trim, DOME, 0.160, lambda x, y: -0.012 - 0.010 * x * x)


def bowler(who, colour, trim):
    brimmed(who, colour, trim, [(0.122, 0.092), (0.152, 0.070), (0.170, 0.036), (0.174, 0)], 0.126, lambda x, y: 0.022 * x * x)


def trilby(who, colour, trim):
    brimmed(who, colour, trim, [(0.150, 0.080), (0.168, 0.060), (0.162, 0.035), (0.146, 0)], 0.136, lambda x, y: 0.004 + 0.016 * y)


def top_hat(who, colour, trim):
    brimmed(who, colour, trim, [(0.160, 0.092), (0.255, 0.102), (0.257, 0)], 0.138, lambda x, y: 0.024 * x * x - 0.004)


def souwester(who, colour, trim):
    """An oilskin hat, turned up in front and hanging over the neck."""
    brimmed(who, colour, colour, DOME, 0.150, lambda x, y: -0.028 - 0.046 * y)


def cook(who, colour, trim):
    """A band and a soft white cloud."""
    g = grid(high=2.0)
    cloud = [ball(at(0, 0.020, 0.150), rad(0.098, 0.108, 0.050), 0.02)]
    cloud += [ball(at(0.078 * math.cos(a), 0.020 + 0.086 * math.sin(a), 0.158), rad(0.036, 0.036, 0.042), 0.012) for a in np.arange(-1.4, 1.6, 0.56)]
    band = smax(skull(g, 0.011), np.abs(up(g) - 0.090) - 0.040, 0.004)
    put(who, smin(band, field(g, cloud, 0.05), 0.010), g, 520, colour)


def beret(who, colour, trim):
    g = Grid((-0.17, -0.17, 1.60), (0.17, 0.20, 1.88), 0.0056)
    solids = [ball(at(-0.022, 0.026, 0.106), rad(0.122, 0.124, 0.034), 0.02, (-4, -14, 0)),
              ball(at(0, 0.022, 0.070), rad(0.0895, 0.1105, 0.040), 0.02)]
    F = smax(field(g, solids, 0.05), 0.050 - up(g), 0.004)
    who.pieces += recut(shape(F, g, 340, colour, 'head'), below(0.072), trim, edge=0.03)
    b = Grid((0.010, -0.13, 1.70), (0.065, -0.06, 1.79), 0.004)
    who.add(field(b, [ball(at(0.034, -0.084, 0.082), (0.013, 0.010, 0.016), 0)]), b, 30, 'brass', 'head')


def steel_helmet(who, colour, trim):
    """A soldier's helmet with a cover and a chin strap."""
    g = grid(1.56)
    F = smax(skull(g, 0.025), -up(g) + 0.032 - 0.16 * (g.Y + 0.02) - 0.25 * np.maximum(0.03 - np.abs(g.Y - 0.02), 0), 0.006)
    rim = np.maximum(np.abs(skull(g, 0.029)) - 0.006, np.abs(up(g) - 0.040 + 0.16 * (g.Y + 0.02)) - 0.006)
    put(who, smin(F, rim, 0.006), g, 360, colour, tint=lambda V: np.clip((V[:, 2] - 1.72) / 0.1, 0, 0.7))
    strap = field(g, [cone(at(0.086, 0.000, 0.03), at(0.056, -0.020, -0.088), 0.0062, 0.0062, 0.005)], 0.04)
    put(who, strap, g, 40, trim)


def helmet(who, colour, trim):
    """Response officers: visor pushed up."""
    g = grid(1.36)
    F = smax(skull(g, 0.024), -0.040 - up(g) - 0.02, 0.004)
    F = smax(F, -np.maximum(g.Y + 0.030, up(g) - 0.060), 0.006)
    put(who, smax(F, -np.maximum(up(g) + 0.030, g.Y - 0.012), 0.006), g, 380, colour)
    visor = field(g, [ball(at(0, 0.012, 0.030), rad(0.111, 0.136, 0.116), 0.01)], 0.08)
    visor = np.maximum(shell(visor, 0.014), np.maximum(np.maximum(g.Y + 0.020, up(g) - 0.088), 0.018 - up(g)))
    put(who, visor, g, 150, 'skyglass')
    put(who, field(g, [cone(at(0.078, -0.005, -0.03), at(0.018, -0.062, -0.104), 0.0065, 0.0065, 0.005)], 0.04), g, 40, 'black')


def scarf(who, colour, trim):
    """A headscarf that covers hair and neck."""
    g = grid(1.36, 0.0062)
    neck = [cone((0, 0.030, 1.62), (0, 0.018, 1.475), 0.088, 0.098, 0.03, (1, 1.02, 1)), ball((0, -0.012, 1.425), (0.130, 0.115, 0.050), 0.04)]
    F = smin(skull(g, 0.014), field(g, neck, 0.08), 0.03)
    face = (np.sqrt((g.X / HEAD / 0.063) ** 2 + ((up(g) + 0.012) / 0.092) ** 2) - 1) * 0.05
    F = smax(F, -np.maximum(face, g.Y + 0.012), 0.006)
    F = F - 0.006 * crest(((g.Z - 1.44) + 0.5 * np.abs(g.X) + 0.10 * g.Y) / 0.040) * gauss(g.Z - 1.47, 0.07)
    put(who, smax(F, 1.375 - g.Z, 0.01), g, 680, colour, tint=lambda V: np.clip((V[:, 2] - 1.62) / 0.16, 0, 0.6))


def bandana(who, colour, trim):
    g = grid()
    put(who, np.maximum(skull(g, 0.012), np.abs(up(g) - 0.070 + 0.12 * (g.Y + 0.02)) - 0.014), g, 130, colour)
    knot = [ball(at(0, 0.128, 0.060), rad(0.014, 0.010, 0.012), 0.004), cone(at(0.004, 0.132, 0.054), at(0.026, 0.150, 0), 0.010, 0.007, 0.005)]
    put(who, field(g, knot, 0.04), g, 50, colour)


def goggles(who, colour, trim):
    """Pushed up on the forehead: strap in the trim colour, two glasses."""
    g = grid(1.64, 0.0042)
    put(who, np.maximum(np.abs(skull(g, 0.011)) - 0.005, np.abs(up(g) - 0.072 - 0.10 * (g.Y + 0.02)) - 0.011), g, 130, trim)
    x, y, z = 0.034, -0.094, 0.066
    way = np.array([0.22, -0.93, 0.30])
    start, end = at(x, y, z) - way * 0.010, at(x, y, z) + way * 0.014
    put(who, field(g, [rod(start, end, 0.0265, 0.004), cone(at(0, y - 0.006, z), at(0.01, y - 0.006, z), 0.006, 0.006, 0.004)]), g, 120, colour)
    put(who, field(g, [rod(start, end + way * 0.0022, 0.0205, 0.003)]), g, 50, 'skyglass')


def nightcap(who, colour, trim):
    """Its tip hangs down at the side and ends in a bobble."""
    g = Grid((-0.17, -0.17, 1.52), (0.24, 0.22, 1.92), 0.0062)
    solids = [ball(at(0, 0.026, 0.052), rad(0.092, 0.113, 0.088), 0.02), cone(at(0.02, 0.03, 0.12), at(0.105, 0.05, 0.13), 0.060, 0.040, 0.03),
              cone(at(0.105, 0.05, 0.13), at(0.150, 0.05, 0.02), 0.040, 0.018, 0.02)]
    F = smax(field(g, solids, 0.05), 0.048 - up(g) - 4 * np.maximum(g.X - 0.12, 0), 0.004)
    rim = lambda V: np.maximum(below(0.078)(V), V[:, 0] - 0.115)
    who.pieces += recut(shape(F, g, 420, colour, 'head'), rim, trim, edge=0.03)
    who.add(field(g, [ball(at(0.153, 0.05, -0.004), (0.024, 0.024, 0.024), 0)]), g, 60, trim, 'head')


def sleep_mask(who, colour, trim):
    """Pushed up on the forehead."""
    g = grid(1.64, 0.0046)
    out = skull(g, 0.010)
    pad = np.sqrt((np.maximum(np.abs(g.X) - 0.020, 0) / 0.040) ** 2 + ((up(g) - 0.074) / 0.027) ** 2) * 0.027 - 0.027
    put(who, np.maximum(np.maximum(out - 0.006, -(out + 0.010)), np.maximum(pad, g.Y + 0.02)), g, 120, colour)
    put(who, np.maximum(np.abs(out) - 0.0045, np.abs(up(g) - 0.074 - 0.06 * (g.Y + 0.06)) - 0.0062), g, 90, trim)


def headphones(who, colour, trim):
    g = grid(1.60, 0.0050)
    band = np.maximum(np.abs(skull(g, 0.018)) - 0.006, np.abs(g.Y - 0.012) - 0.011)
    put(who, smax(band, -up(g), 0.003), g, 110, colour)
    put(who, field(g, [ball(at(0.092, 0.014, -0.004), (0.017, 0.030, 0.034), 0)]), g, 90, trim)


KINDS = dict(
    cap=cap, police=police, flat_cap=flat_cap, beanie=beanie, bobble=bobble, hardhat=hardhat, straw=straw, bowler=bowler, trilby=trilby,
    top_hat=top_hat,
    souwester=souwester, cook=cook, beret=beret, steel_helmet=steel_helmet, helmet=helmet, scarf=scarf, bandana=bandana, goggles=goggles,
    nightcap=nightcap, sleep_mask=sleep_mask, headphones=headphones)
