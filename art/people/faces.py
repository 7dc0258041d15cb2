"""Faces, glasses and hats."""
import math
import numpy as np
from lib.fields import Grid, ball, both, cone, field, smax, smin
from lib.fields import turning
from lib.mesh import Piece, recut, shape
from people.body import EYE, HEAD, MID, at, head, lid, rad, smile_line
from people.person import crest, gauss


def disc(e, r, outer, rings, n, colour, bone, shift=(0, 0)):
    """round patch of an eyeball; angles in degrees"""
    V, T = [], []
    for k in range(rings + 1):
        a = math.radians(outer) * k / rings
        for i in range(n if k else 1):
            b = 2 * math.pi * (i + 0.5) / n
            V.append((math.sin(a) * math.cos(b), -math.cos(a), math.sin(a) * math.sin(b)))
    for i in range(n):
        j = (i + 1) % n
        T.append((0, 1 + j, 1 + i))
        for k in range(1, rings):
            a, b = 1 + (k - 1) * n, 1 + k * n
            T += [(a + i, a + j, b + j), (a + i, b + j, b + i)]
    V = np.array(V)
    V = V @ (turning((0, 0, shift[0])).T @ turning((shift[1], 0, 0)).T)
    T = np.array(T)
    a, b, c = (V[T[:, i]] for i in range(3))
    if (np.cross(b - a, c - a) * a).sum() < 0:
        T = T[:, ::-1]
    return Piece(np.array(e) + V * r, T, V, colour, bone, light=lambda W: 1.0)


def face(person, skin, eye, lips, brows):
    p, J = person.p, person.J
    e, f, es = J['Eye'], p.female, p.eyes
    g = Grid((-0.0052, -0.155, 1.44), (0.12, 0.14, 1.80), 0.0026)
    H = head(p, J, g)
    mouth = lambda V: np.exp(-((V[:, 0] / 0.036) ** 4 + ((V[:, 2] - smile_line(p, 0) + 0.002) / 0.022) ** 4)) * (V[:, 1] < -0.05)
    eyes = lambda V: np.exp(-(((np.abs(V[:, 0]) - e[0]) / 0.034) ** 4) - ((V[:, 2] - e[2]) / 0.026) ** 4) * (V[:, 1] < -0.04)
    flush = lambda V: np.clip(
        0.62 * gauss(np.hypot(np.abs(V[:, 0]) - 0.046, (V[:, 2] - 1.622)), 0.024) * (V[:, 1] < -0.03)
        + 0.50 * gauss(np.hypot(V[:, 0], V[:, 2] - 1.627), 0.014) * (V[:, 1] < -0.09)
        + 0.55 * (np.abs(V[:, 0]) > 0.082) * (V[:, 1] > -0.02),
        0,
        1,
    )
    q = shape(
        smax(H, 1.455 - g.Z, 0.002),
        g,
        1200,
        skin,
        'head',
        half=True,
        keep=lambda V: 0.10 + 0.9 * np.maximum(mouth(V), eyes(V)) + 0.25 * (V[:, 1] < -0.06),
        tint=flush,
    )
    front = lambda V, d: np.where(V[:, 1] < -0.06, d, 1)

    def lip(V):
        x = np.abs(V[:, 0]) / HEAD
        dz = (V[:, 2] - smile_line(p, V[:, 0])) / HEAD
        w = np.clip(1 - (x / 0.0225) ** 2, 0, 1)
        up = (0.0058 - 0.0016 * np.exp(-((x / 0.0035) ** 2)) + 0.0012 * f) * w**0.8
        lo = (0.0085 + 0.0010 * f) * w**0.7
        return front(V, np.maximum(dz - up * p.lips, -dz - lo * p.lips) + np.where(x > 0.0225, 0.01, 0))

    q = recut(q, lip, lips, edge=0.006)
    q = recut(
        q,
        lambda V: front(
            V,
            np.abs(V[:, 2] - smile_line(p, V[:, 0]))
            - 0.00115 * HEAD * np.clip(1.35 - (V[:, 0] / HEAD / 0.0250) ** 2, 0.3, 1)
            + np.where(np.abs(V[:, 0]) / HEAD > 0.0250, 0.01, 0),
        ),
        'mouth',
        edge=0.005,
    )
    person.pieces += q
    r = EYE * es
    for x in (1, -1):
        c = e * (x, 1, 1)
        b = 'Eye.L' if x > 0 else 'Eye.R'
        person.pieces += [disc(c, r, 68, 3, 12, 'eyewhite', b)]
        i = disc(c, r + 0.0004, 31, 2, 12, eye, b)
        i.tint = lambda V, c=c: np.clip((np.linalg.norm((V - c)[:, [0, 2]], axis=1) < 0.009) * 1.0 - (V[:, 2] - c[2]) * 30, 0, 1)
        i.light = lambda V, c=c: np.where(np.linalg.norm((V - c)[:, [0, 2]], axis=1) > 0.009, 0.22, 0.80)
        person.pieces.append(i)
        person.pieces += [disc(c, r + 0.0008, 14.5, 1, 8, 'pupil', b), disc(c, r + 0.0012, 6.5, 1, 5, 'glint', b, (-13, -14))]
    # lashes and brows lie on the skin
    ge = Grid((0.004, -0.135, 1.625), (0.082, -0.045, 1.715), 0.0017)
    K = head(p, J, ge)
    x, z = ge.X - e[0], ge.Z - e[2]
    a = lid(p, x, z)
    lash = np.maximum(np.maximum(K - 0.0024, np.abs(a - 0.0008) - 0.0018 - 0.0004 * f), 0.0025 - z + 0.25 * np.minimum(x, 0))
    person.pair(np.maximum(lash, ge.Y - e[1] + 0.004), ge, 60, 'lash', 'head')
    x, z = x / HEAD, z / HEAD
    th = (0.0036 - 0.0010 * f) * p.brow * np.clip(1.20 - (x + 0.014) * 19, 0.32, 1.05)
    mid = 0.0262 + 0.0018 * f + 0.0012 * p.smile + (-0.05 + p.brow_tilt) * x - 9.5 * (x - 0.003) ** 2
    person.pair(np.maximum(np.maximum(K - 0.0034, (np.abs(z - mid) - th) * HEAD), (np.abs(x - 0.0015) - 0.0220) * HEAD), ge, 56, brows, 'head')


def glasses(person, colour='black', round_=False):
    e = person.J['Eye']
    g = Grid((-0.0048, -0.135, 1.62), (0.10, 0.02, 1.70), 0.0024)
    x, y, z = g.X - e[0] - 0.0015, g.Y, g.Z - e[2] + 0.001
    front = np.abs(y + 0.1115 - 5.0 * np.maximum(g.X - 0.01, 0) ** 2) - 0.0024
    r = np.sqrt(x * x + z * z) - 0.0225 if round_ else np.maximum(np.abs(x) - 0.0225, np.abs(z) - 0.0165)
    r = r + (0 if round_ else np.maximum(np.abs(x) + np.abs(z) - 0.034, 0) * 0.5)
    rim = np.maximum(np.abs(r) - 0.0027, front)
    bridge = np.maximum(np.maximum(np.abs(g.Z - e[2] - 0.004) - 0.0028, g.X - 0.0125), front)
    side = np.maximum(
        np.maximum(np.abs(g.Z - e[2] - 0.006) - 0.0030, np.abs(g.X - 0.0865 + 0.09 * np.maximum(-y - 0.06, 0)) - 0.0024),
        np.maximum(-y - 0.100, y - 0.012),
    )
    person.add(np.minimum(np.minimum(rim, bridge), side), g, 230, colour, 'head', half=True)


def hat(person, kind, colour, trim='coal'):
    """cap, beanie, police, helmet, hardhat, scarf (a headscarf), bandana"""
    z0 = MID[2]
    g = Grid((-0.0125, -0.235, 1.60 if kind not in ('scarf', 'helmet') else 1.36), (0.17, 0.20, 1.90), 0.0052 if kind != 'scarf' else 0.0062)
    h = lambda z: (g.Z - z0) / HEAD - z
    skull = lambda t: field(g, [ball(at(0, 0.024, 0.038), rad(0.0790 + t, 0.0995 + t, 0.0885 + t))], 0.08)
    if kind in ('cap', 'police'):
        if kind == 'cap':
            F = smax(skull(0.0125), -h(0.048) - 0.10 * (g.Y + 0.02), 0.004)
            person.add(F, g, 240, colour, 'head', half=True)
        else:
            F = field(
                g,
                [ball(at(0, 0.018, 0.070), rad(0.0900, 0.1100, 0.052), 0.012), ball(at(0, 0.008, 0.122), rad(0.124, 0.138, 0.034), 0.030, (7, 0, 0))],
                0.05,
            )
            F = smax(F, -h(0.052), 0.003)
            q = shape(F, g, 340, colour, 'head', half=True)
            q = recut(q, lambda V: V[:, 2] - z0 - 0.092 * HEAD, trim, edge=0.03)
            person.pieces += q
            b = np.maximum(np.sqrt(g.X**2 + (g.Z - z0 - 0.112 * HEAD) ** 2) - 0.019, np.abs(g.Y + 0.128) - 0.012)
            person.add(b, g, 30, 'gold', 'head', half=True)
        f = -0.078 if kind == 'cap' else -0.080
        v = np.sqrt((g.X / 0.080) ** 2 + ((g.Y - f) / (0.098 if kind == 'cap' else 0.066)) ** 2)
        solids = np.maximum(
            np.maximum((v - 1) * 0.07, g.Y + 0.055),
            np.abs(g.Z - z0 - 0.052 * HEAD - (g.Y - f) * (0.16 if kind == 'cap' else 0.42) + 3.2 * g.X**2) - 0.0048,
        )
        person.add(solids, g, 110, trim, 'head', half=True)
    elif kind == 'beanie':
        F = smax(
            np.minimum(skull(0.013), field(g, [ball(at(0, 0.040, 0.105), rad(0.066, 0.074, 0.052), 0.03)], 0.08)),
            -h(0.050) - 0.25 * (g.Y + 0.02),
            0.004,
        )
        F = F - 0.0055 * ((h(0.088) + 0.25 * (g.Y + 0.02)) < 0)
        q = shape(F, g, 320, colour, 'head', half=True)
        person.pieces += recut(q, lambda V: V[:, 2] - z0 - 0.088 * HEAD + 0.25 * (V[:, 1] + 0.02), trim, edge=0.03)
    elif kind == 'hardhat':
        F = smax(skull(0.018) - 0.004 * np.exp(-((g.X / 0.014) ** 2)), -h(0.058) - 0.06 * g.Y, 0.004)
        B = np.maximum(np.sqrt((g.X / 0.112) ** 2 + ((g.Y - 0.012) / 0.142) ** 2) * 0.1 - 0.1, np.abs(h(0.060) + 0.06 * g.Y) - 0.0055)
        person.add(np.minimum(F, B), g, 330, colour, 'head', half=True)
    elif kind == 'helmet':
        F = smax(skull(0.024), -h(-0.040) - 0.02, 0.004)
        F = smax(F, -np.maximum(g.Y + 0.030, h(0.060)), 0.006)
        F = smax(F, -np.maximum(h(-0.030), g.Y - 0.012), 0.006)
        person.add(F, g, 380, colour, 'head', half=True)
        S = field(g, [ball(at(0, 0.012, 0.030), rad(0.111, 0.136, 0.116), 0.01)], 0.08)
        V = np.maximum(np.maximum(S, -(S + 0.014)), np.maximum(np.maximum(g.Y + 0.020, h(0.088)), -h(0.018)))
        person.add(V, g, 150, 'skyglass', 'head', half=True)
        k = field(g, [cone(at(0.078, -0.005, -0.03), at(0.018, -0.062, -0.104), 0.0065, 0.0065, 0.005)], 0.04)
        person.add(k, g, 40, 'black', 'head', half=True)
    elif kind == 'scarf':
        F = smin(
            skull(0.014),
            field(
                g,
                [cone((0, 0.030, 1.62), (0, 0.018, 1.475), 0.088, 0.098, 0.03, (1, 1.02, 1)), ball((0, -0.012, 1.425), (0.130, 0.115, 0.050), 0.04)],
                0.08,
            ),
            0.03,
        )
        x, y, z = g.X / HEAD, g.Y, (g.Z - z0) / HEAD
        F = smax(F, -np.maximum((np.sqrt((x / 0.063) ** 2 + ((z + 0.012) / 0.092) ** 2) - 1) * 0.05, y + 0.012), 0.006)
        F = F - 0.006 * crest(((g.Z - 1.44) + 0.5 * np.abs(g.X) + 0.10 * g.Y) / 0.040) * gauss(g.Z - 1.47, 0.07)
        person.add(smax(F, 1.375 - g.Z, 0.01), g, 680, colour, 'head', half=True, tint=lambda V: np.clip((V[:, 2] - 1.62) / 0.16, 0, 0.6))
    elif kind == 'bandana':
        F = np.maximum(skull(0.012), np.abs(h(0.070) + 0.12 * (g.Y + 0.02)) - 0.014)
        person.add(F, g, 130, colour, 'head', half=True)
        k = field(
            g,
            [ball(at(0.0, 0.128, 0.060), rad(0.014, 0.010, 0.012), 0.004), cone(at(0.004, 0.132, 0.054), at(0.026, 0.150, 0.0), 0.010, 0.007, 0.005)],
            0.04,
        )
        person.add(k, g, 50, colour, 'head', half=True)
