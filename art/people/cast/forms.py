"""Forms of the hero that are still people: the Skyrigger, and himself with too much to carry."""
import numpy as np
from lib import tubes
from lib.fields import ball, field, grid_around
from lib.mesh import Piece, recut, shape, unit_rows
from people.cast.hero import head_of, himself, ivo, shackle
from people.clothes import arms, knee_pad, shoes, top, trousers
from people.gear import buttons, epaulettes
from people.skeleton import ARM_DIR

# ---------- Bearing Up ----------
LADEN = dict(chest=1.40, waist=1.12, hips=1.08, arm=1.56, leg=1.20, neck=1.45, muscle=1.0, wider=0.040, height=1.07)
STRAINED = dict(LADEN, jaw=1.12, brow=0.86, brow_tilt=0.35, smile=0.75, cheeks=1.10)


def bearing_up():
    """His suit gives way at the seams, and a net of harbour stones hangs on his back."""
    who = ivo(**LADEN)
    tears = [((0.105, -0.11, 1.20), 0.050, 0.013, 0.25), ((0.150, -0.03, 1.12), 0.044, 0.011, -0.2), ((0.105, -0.05, 0.72), 0.056, 0.013, 0.1),
             ((0.140, 0.05, 0.62), 0.040, 0.010, 0.2), ((0.105, 0.09, 1.24), 0.050, 0.012, -0.3)]

    def torn(V):
        """Below 0 within a slit."""
        x, nearest = np.abs(V[:, 0]), np.full(len(V), 1.0)
        for (a, b, c), tall, wide, slant in tears:
            up = (V[:, 2] - c) / tall
            aside = np.hypot((x - a - slant * (V[:, 2] - c)) * 0.8, np.clip(np.abs(V[:, 1] - b) - 0.07, 0, 1)) / wide
            nearest = np.minimum(nearest, np.hypot(up, aside) - 1)
        sleeve = np.hypot((who.arm_at(V) - 0.16) / 0.055, (V[:, 1] + 0.045) / 0.014) - 1
        return np.minimum(nearest, np.where((V[:, 1] < 0) & (x > 0.22), sleeve, 1))

    cloth = ('drill', 'slate_dark', 'coal', 'amber', 'chalk')
    suit = [piece for piece in who.pieces if piece.colour in cloth]
    others = [piece for piece in who.pieces if piece.colour not in cloth]
    who.pieces = others + recut(suit, torn, who.skin, edge=0.012)
    net(who)
    return who


def net(who):
    """Five stones, and the ropes that keep them where they should not be."""
    chance, y = np.random.RandomState(5), 0.205
    stones = [(-0.085, 1.36, 0.088), (0.075, 1.37, 0.080), (0.0, 1.245, 0.100), (-0.105, 1.20, 0.070), (0.110, 1.22, 0.074)]
    for x, z, size in stones:
        solid = ball((x, y, z), size * np.array((1.0, 0.78, 0.92)), 0, tuple(chance.uniform(0, 60, 3)))
        g = grid_around([solid], 0.010)
        F = np.maximum(field(g, [solid]), np.abs(g.X - x + 0.3 * (g.Z - z)) - size * 0.80)
        who.pieces += shape(F, g, 70, 'granite', 'Chest', soft=1, tint=lambda V, shift=chance.rand(): 0.2 + 0.6 * shift)
    # Loops round the whole bundle.
    angles, centre, radii = np.linspace(0, 2 * np.pi, 15), np.array((0, y - 0.012, 1.285)), np.array((0.190, 0.094, 0.176))
    for first, second in (((1, 0, 0.25), (0, 1, 0)), ((0.25, 0, 1), (0, 1, 0)), ((1, 0, -1), (0, 1, 0)), ((1, 0, 1), (0, 1, 0)), ((1, 0, 0), (0, 0.55, 1))):
        a, b = (np.array(way, float) / np.linalg.norm(way) for way in (first, second))
        loop = centre + (np.cos(angles)[:, None] * a + np.sin(angles)[:, None] * b) * radii
        who.pieces.append(tubes.tube(loop, 0.0085, 5, 'sand', bone='Chest'))


# ---------- the Skyrigger ----------
def skyrigger():
    """What the old masters wore above the fifth floor: a short coat with brass, and cloth that holds the wind."""
    who = himself()
    first = len(who.pieces)
    top(who, 'slate_dark', 0.955, sleeve=0.43, loose=0.004, soft=1.1, folds=0.5, neck=1.482, slope=0.26, tris=1250)
    who.repaint(first, lambda V: np.maximum(np.abs(V[:, 0]) - 0.052 - 0.25 * np.clip(V[:, 2] - 1.2, 0, 1), np.maximum(V[:, 1] + 0.02, 1.00 - V[:, 2])), 'cream')
    # The yoke dips to a point between the shoulder blades, and a pale band runs below it.
    yoke = lambda V: np.where(V[:, 1] > 0, 1.255 + 0.75 * np.abs(V[:, 0]), 1.385 + 0.30 * np.abs(V[:, 0])) - V[:, 2]
    for colour, lower in (('chalk', 0.026), ('amber', 0)):
        who.repaint(first, lambda V: np.maximum(yoke(V) - lower, who.arm_at(V) - 0.075 - lower), colour)
    buttons(who, 'brass', 1.04, 1.30, 4, 0.026, x=0.066)
    buttons(who, 'brass', 1.04, 1.30, 4, 0.026, x=-0.066)
    epaulettes(who, 'brass')
    arms(who, 'leather', 0.43, tris=330)
    trousers(who, 'slate', hem=0.30, wide=0.002, folds=0.5, belt='leather', pockets=False, stripe='amber', tris=850)
    knee_pad(who, 'brass')
    shoes(who, 'slate_dark', 'coal', 'boot', cap='brass', shaft=0.34)
    shackle(who)
    wings(who)
    return who


def wings(who):
    """Between the arm and the flank, down to the knee. They lie flat until the arms spread."""
    J, rows, columns = who.J, 7, 6
    shoulder = J['UpperArm']
    on_arm = [shoulder + ARM_DIR * reach + (0, 0.016, -0.030) for reach in np.linspace(0.055, 0.455, rows)]
    flank = [np.array((x, 0.030, z)) for x, z in zip(np.interp(np.linspace(0, 1, rows), [0, 0.45, 1], [0.165, 0.150, 0.150]), np.linspace(1.325, 0.80, rows))]
    points, shares = [], []
    for a, b in zip(on_arm, flank):
        for t in np.linspace(0, 1, columns):
            billow = 0.030 * np.sin(np.pi * t) * np.linalg.norm(a - b)
            points.append(a + (b - a) * t + (0, billow, 0.10 * np.sin(np.pi * t) * np.linalg.norm(a - b)))
            shares.append(t)
    points = np.array(points)
    corner = np.arange(rows * columns).reshape(rows, columns)
    a, b, c, d = corner[:-1, :-1], corner[1:, :-1], corner[1:, 1:], corner[:-1, 1:]
    triangles = np.stack([a, b, c, a, c, d], -1).reshape(-1, 3)
    faces = np.cross(points[triangles[:, 1]] - points[triangles[:, 0]], points[triangles[:, 2]] - points[triangles[:, 0]])
    normals = np.zeros_like(points)
    for k in range(3):
        np.add.at(normals, triangles[:, k], faces)
    normals = unit_rows(normals)
    tint = lambda V: np.clip((V[:, 2] - 0.9) / 0.5, 0, 0.7)
    for side, way in ((1, 1), (-1, -1)):
        sheet = triangles if way > 0 else triangles[:, ::-1]
        who.wear_pair([Piece(points + normals * 0.003 * side, sheet, normals * way, 'amber', 'wing', tint)])


own_strained_head = head_of('tan', 'green', 'mane', 'hair_dark', **STRAINED)
