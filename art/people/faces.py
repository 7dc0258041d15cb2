"""Faces and glasses. `V` stands for corners of the finished mesh, `g` for the space around a part."""
import math
import numpy as np
from lib.fields import Grid, common, smax, turning
from lib.mesh import Piece, recut, shape
from people.body import EYE, HEAD, head, lid, smile_line
from people.person import gauss


def disc(centre, radius, outer, rings, sides, colour, bone, aside=0, up=0):
    """A round patch of an eyeball that reaches `outer` degrees from where it looks; aside and up turn it."""
    points, triangles = [], []
    for ring in range(rings + 1):
        a = math.radians(outer) * ring / rings
        for i in range(sides if ring else 1):
            b = 2 * math.pi * (i + 0.5) / sides
            points.append((math.sin(a) * math.cos(b), -math.cos(a), math.sin(a) * math.sin(b)))
    for i in range(sides):
        j = (i + 1) % sides
        triangles.append((1 + i, 1 + j, 0))
        for ring in range(1, rings):
            inner, next_ring = 1 + (ring - 1) * sides, 1 + ring * sides
            triangles += [(next_ring + j, inner + j, inner + i), (next_ring + i, next_ring + j, inner + i)]
    normals = np.array(points) @ (turning((0, 0, aside)).T @ turning((up, 0, 0)).T)
    return Piece(np.array(centre) + normals * radius, triangles, normals, colour, bone, light=lambda V: 1.0)


def face(who, skin, eye, lips, brows):
    p, J = who.p, who.J
    g = Grid((-0.0052, -0.155, 1.44), (0.12, 0.14, 1.80), 0.0026)
    near_mouth = lambda V: np.exp(-((V[:, 0] / 0.036) ** 4 + ((V[:, 2] - smile_line(p, 0) + 0.002) / 0.022) ** 4)) * (V[:, 1] < -0.05)
    from_eye = lambda V: ((np.abs(V[:, 0]) - J['Eye'][0]) / 0.034) ** 4
    near_eyes = lambda V: np.exp(-from_eye(V) - ((V[:, 2] - J['Eye'][2]) / 0.026) ** 4) * (V[:, 1] < -0.04)
    detail = lambda V: 0.10 + 0.9 * np.maximum(near_mouth(V), near_eyes(V)) + 0.25 * (V[:, 1] < -0.06)

    def flushed(V):
        cheeks = gauss(np.hypot(np.abs(V[:, 0]) - 0.046, (V[:, 2] - 1.622)), 0.024) * (V[:, 1] < -0.03)
        nose = gauss(np.hypot(V[:, 0], V[:, 2] - 1.627), 0.014) * (V[:, 1] < -0.09)
        ears = (np.abs(V[:, 0]) > 0.082) * (V[:, 1] > -0.02)
        return np.clip(0.62 * cheeks + 0.50 * nose + 0.55 * ears, 0, 1)

    in_front = lambda V, border: np.where(V[:, 1] < -0.06, border, 1)

    def lip(V):
        x, up = np.abs(V[:, 0]) / HEAD, (V[:, 2] - smile_line(p, V[:, 0])) / HEAD
        full = np.clip(1 - (x / 0.0225) ** 2, 0, 1)
        upper = (0.0058 - 0.0016 * np.exp(-((x / 0.0035) ** 2)) + 0.0012 * p.female) * full**0.8
        lower = (0.0085 + 0.0010 * p.female) * full**0.7
        return in_front(V, np.maximum(up - upper * p.lips, -up - lower * p.lips) + np.where(x > 0.0225, 0.01, 0))

    def mouth(V):
        x = V[:, 0] / HEAD / 0.0250
        thin = 0.00115 * HEAD * np.clip(1.35 - x**2, 0.3, 1)
        return in_front(V, np.abs(V[:, 2] - smile_line(p, V[:, 0])) - thin + np.where(np.abs(V[:, 0]) / HEAD > 0.0250, 0.01, 0))

    pieces = shape(smax(head(p, J, g), 1.455 - g.Z, 0.002), g, 1200, skin, 'head', half=True, keep=detail, tint=flushed)
    who.pieces += recut(recut(pieces, lip, lips, edge=0.006), mouth, 'mouth', edge=0.005)
    for sign, bone in ((1, 'Eye.L'), (-1, 'Eye.R')):
        who.pieces += eyeball(J['Eye'] * (sign, 1, 1), EYE * p.eyes, eye, bone)
    lashes_and_brows(who, brows)


def eyeball(centre, radius, colour, bone):
    from_middle = lambda V: np.linalg.norm((V - centre)[:, [0, 2]], axis=1)
    iris = disc(centre, radius + 0.0004, 31, 2, 12, colour, bone)
    iris.tint = lambda V: np.clip((from_middle(V) < 0.009) * 1.0 - (V[:, 2] - centre[2]) * 30, 0, 1)
    iris.light = lambda V: np.where(from_middle(V) > 0.009, 0.22, 0.80)
    return [disc(centre, radius, 68, 3, 12, 'eyewhite', bone), iris, disc(centre, radius + 0.0008, 14.5, 1, 8, 'pupil', bone),
            disc(centre, radius + 0.0012, 6.5, 1, 5, 'glint', bone, -13, -14)]


def lashes_and_brows(who, colour):
    """They lie on the skin."""
    p, eye = who.p, who.J['Eye']
    g = Grid((0.004, -0.135, 1.625), (0.082, -0.045, 1.715), 0.0017)
    skin = head(p, who.J, g)
    x, z = g.X - eye[0], g.Z - eye[2]
    edge = np.abs(lid(p, x, z) - 0.0008) - 0.0018 - 0.0004 * p.female
    who.pair(common(skin - 0.0024, edge, 0.0025 - z + 0.25 * np.minimum(x, 0), g.Y - eye[1] + 0.004), g, 60, 'lash', 'head')
    x, z = x / HEAD, z / HEAD
    thick = (0.0036 - 0.0010 * p.female) * p.brow * np.clip(1.20 - (x + 0.014) * 19, 0.32, 1.05)
    middle = 0.0262 - p.brow_low + 0.0018 * p.female + 0.0012 * p.smile + (-0.05 + p.brow_tilt) * x - 9.5 * (x - 0.003) ** 2
    who.pair(common(skin - 0.0034, (np.abs(z - middle) - thick) * HEAD, (np.abs(x - 0.0015) - 0.0220) * HEAD), g, 56, colour, 'head')


def glasses(who, colour='black', round=False):
    eye = who.J['Eye']
    g = Grid((-0.0048, -0.135, 1.62), (0.10, 0.02, 1.70), 0.0024)
    x, z = g.X - eye[0] - 0.0015, g.Z - eye[2] + 0.001
    if round:
        outline = np.sqrt(x * x + z * z) - 0.0225
    else:
        outline = np.maximum(np.abs(x) - 0.0225, np.abs(z) - 0.0165) + np.maximum(np.abs(x) + np.abs(z) - 0.034, 0) * 0.5
    front = np.abs(g.Y + 0.1115 - 5.0 * np.maximum(g.X - 0.01, 0) ** 2) - 0.0024
    rim = np.maximum(np.abs(outline) - 0.0027, front)
    bridge = common(np.abs(g.Z - eye[2] - 0.004) - 0.0028, g.X - 0.0125, front)
    side = np.abs(g.X - 0.0865 + 0.28 * np.maximum(-g.Y - 0.03, 0)) - 0.0024
    upper = np.abs(g.Z - eye[2] - 0.006) - 0.0030
    temple = common(upper, side, -g.Y - 0.094, g.Y - 0.012)
    hinge = common(upper, front, eye[0] + 0.022 - g.X, g.X - 0.0710)  # the rims are narrower than the head
    who.add(np.minimum(np.minimum(rim, bridge), np.minimum(temple, hinge)), g, 230, colour, 'head', half=True)


def eye_mask(who, colour, strap):
    """For those who sleep by day, or on the job."""
    eye = who.J['Eye']
    g = Grid((-0.0048, -0.150, 1.60), (0.10, 0.03, 1.72), 0.0026)
    x, z = g.X - eye[0], g.Z - eye[2] - 0.002
    front = np.abs(g.Y + 0.1170 - 5.0 * np.maximum(g.X - 0.01, 0) ** 2) - 0.0050
    pad = np.sqrt(np.maximum(np.abs(x) - 0.016, 0) ** 2 + (z / 1.1) ** 2) - 0.019
    bridge = np.maximum(np.abs(z - 0.006) - 0.008, g.X - 0.02)
    who.add(np.maximum(np.minimum(pad, bridge), front), g, 150, colour, 'head', half=True)
    side = np.abs(g.X - 0.0885 + 0.09 * np.maximum(-g.Y - 0.06, 0)) - 0.0028
    who.add(common(np.abs(z - 0.004) - 0.0055, side, -g.Y - 0.104, g.Y - 0.025), g, 60, strap, 'head', half=True)
