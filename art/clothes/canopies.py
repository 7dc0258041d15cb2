"""What opens out of a pack. The origin is the joint of the chest; the game keeps both upright above it."""
import numpy as np

from lib.mesh import Piece, painted, unit_rows
from lib.model import Model
from lib.tubes import bent, tube


def cloth(point_at, rows, columns, colour):
    """Both sides of a sheet. point_at takes two shares from 0 to 1."""
    net = np.array([[point_at(u, v) for v in np.linspace(0, 1, columns + 1)] for u in np.linspace(0, 1, rows + 1)])
    normals = unit_rows(np.cross(np.gradient(net, axis=0), np.gradient(net, axis=1)).reshape(-1, 3))
    here = np.array([row * (columns + 1) + column for row in range(rows) for column in range(columns)])
    below = here + columns + 1
    triangles = np.concatenate([np.stack([here, below, below + 1], 1), np.stack([here, below + 1, here + 1], 1)])
    even = lambda V: np.full(len(V), 0.8)
    return [Piece(net.reshape(-1, 3) + normals * 0.006 * side, triangles[:, ::side], normals * side, colour, light=even) for side in (1, -1)]


def save(name, pieces, folder):
    model = Model(name)
    model.add(name, painted(pieces, 12, 0.1, ground=None))
    model.save(folder)


def bedsheet(name, folder):
    """A double sheet with blue stripes, bellied out between its lines, and one patch."""
    panels, radius, spread, depth = 9, 3.3, np.radians(46), 2.2

    def point(across, along):
        angle = (2 * across - 1) * spread
        belly = 0.13 * abs(np.sin(np.pi * panels * across)) + 0.42 * np.sin(np.pi * along ** 0.8)
        chord = depth * (1 - 0.22 * (2 * across - 1) ** 2)
        return (radius + belly) * np.sin(angle), (along - 0.48) * chord, 0.45 + (radius + belly) * np.cos(angle) + 0.2 * (along - 0.5)

    pieces = []
    for i in range(panels):
        pieces += cloth(lambda u, v: point((i + u) / panels, v), 4, 7, 'sky' if i % 2 else 'white')
    for height in (0.02, -0.02):
        pieces += cloth(lambda u, v: np.add(point((6.1 + 0.8 * u) / panels, 0.5 + 0.25 * v), (0, 0, height)), 4, 3, 'coral')
    for side in (1, -1):
        ring = np.array([side * 0.31, -0.05, 0.92])
        pieces.append(tube([(side * 0.13, 0.08, 0.22), (side * 0.29, -0.05, 0.72), ring], 0.014, 4, 'leather'))
        for seam in range(5):
            across = 0.5 + side * (0.5 - seam / panels)
            pieces += [tube([ring, point(across, along)], 0.006, 3, 'cream') for along in (0, 1)]
    save(name, pieces, folder)


def kite_wing(name, folder):
    """Amber cloth on walnut spars, with a bar for the hands."""
    nose, tail, top = np.array([0, -1.7, 0.72]), np.array([0, 1.15, 0.56]), np.array([0, 0.05, 0.63])
    pieces = [tube([nose, tail + (0, 0.2, 0)], 0.03, 6, 'walnut'), tube([(0, 0.12, 0.10), top], 0.016, 4, 'leather')]
    for side in (1, -1):
        tip = np.array([side * 2.9, 0.95, 0.74])

        def point(out, along):
            scallop = 0.16 * abs(np.sin(np.pi * 4 * out)) + 0.3 * np.sin(np.pi * out)
            front, back = nose + (tip - nose) * out, tail + (tip + (0, 0.12, 0) - tail) * out - (0, scallop, 0)
            return front + (back - front) * along + (0, 0, 0.03 + 0.26 * np.sin(np.pi * out) * np.sin(np.pi * along * 0.7))

        for i, colour in enumerate(('amber', 'cream', 'amber', 'coral')):
            pieces += cloth(lambda u, v: point((i + u) / 4, v), 4, 5, colour)
        grip = np.array([side * 0.42, -0.56, -0.20])
        pieces += [tube([nose, tip], 0.028, 6, 'walnut'), tube([top, nose + (tip - nose) * 0.6], 0.022, 5, 'walnut'),
                   tube(bent([top - (0, 0.3, 0), grip, grip * (0, 1, 1)], 0.08, 3), 0.016, 6, 'brass'),
                   tube([grip, nose + (tip - nose) * 0.6], 0.004, 3, 'cream')]
    save(name, pieces, folder)


CANOPIES = dict(canopy_bedsheet=bedsheet, canopy_kite_wing=kite_wing)
