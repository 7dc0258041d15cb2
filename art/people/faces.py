"""Faces and glasses."""
import math
import numpy as np
from lib.fields import Grid, smax, turning
from lib.mesh import Piece, recut, shape
from people.body import EYE, HEAD, head, lid, smile_line
from people.person import gauss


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


def face(who, skin, eye, lips, brows):
    p, J = who.p, who.J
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
    who.pieces += q
    r = EYE * es
    for x in (1, -1):
        c = e * (x, 1, 1)
        b = 'Eye.L' if x > 0 else 'Eye.R'
        who.pieces += [disc(c, r, 68, 3, 12, 'eyewhite', b)]
        i = disc(c, r + 0.0004, 31, 2, 12, eye, b)
        i.tint = lambda V, c=c: np.clip((np.linalg.norm((V - c)[:, [0, 2]], axis=1) < 0.009) * 1.0 - (V[:, 2] - c[2]) * 30, 0, 1)
        i.light = lambda V, c=c: np.where(np.linalg.norm((V - c)[:, [0, 2]], axis=1) > 0.009, 0.22, 0.80)
        who.pieces.append(i)
        who.pieces += [disc(c, r + 0.0008, 14.5, 1, 8, 'pupil', b), disc(c, r + 0.0012, 6.5, 1, 5, 'glint', b, (-13, -14))]
    # lashes and brows lie on the skin
    ge = Grid((0.004, -0.135, 1.625), (0.082, -0.045, 1.715), 0.0017)
    K = head(p, J, ge)
    x, z = ge.X - e[0], ge.Z - e[2]
    a = lid(p, x, z)
    lash = np.maximum(np.maximum(K - 0.0024, np.abs(a - 0.0008) - 0.0018 - 0.0004 * f), 0.0025 - z + 0.25 * np.minimum(x, 0))
    who.pair(np.maximum(lash, ge.Y - e[1] + 0.004), ge, 60, 'lash', 'head')
    x, z = x / HEAD, z / HEAD
    th = (0.0036 - 0.0010 * f) * p.brow * np.clip(1.20 - (x + 0.014) * 19, 0.32, 1.05)
    mid = 0.0262 + 0.0018 * f + 0.0012 * p.smile + (-0.05 + p.brow_tilt) * x - 9.5 * (x - 0.003) ** 2
    who.pair(np.maximum(np.maximum(K - 0.0034, (np.abs(z - mid) - th) * HEAD), (np.abs(x - 0.0015) - 0.0220) * HEAD), ge, 56, brows, 'head')


def glasses(who, colour='black', round_=False):
    e = who.J['Eye']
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
    who.add(np.minimum(np.minimum(rim, bridge), side), g, 230, colour, 'head', half=True)
