"""Flat-sided things: boxes and walls, for which distance fields would be a waste."""
import numpy as np
from lib.mesh import Piece


def quad(corners, colour=None, material='Palette', uv=None, **more):
    """Four corners, counter-clockwise as seen from the front."""
    corners = np.array(corners, float)
    normal = np.cross(corners[1] - corners[0], corners[2] - corners[0])
    normals = np.tile(normal / np.linalg.norm(normal), (4, 1))
    return Piece(corners, [(0, 1, 2), (0, 2, 3)], normals, colour, material=material, uv=None if uv is None else np.array(uv, float), **more)


def block(low, high, colour, without='', **more):
    """A box between two corners. without: sides to leave out, of f(ront) b(ack) l(eft) r(ight) t(op) u(nderside)."""
    (a, b, c), (d, e, f) = low, high
    points = [(a, b, c), (d, b, c), (d, e, c), (a, e, c), (a, b, f), (d, b, f), (d, e, f), (a, e, f)]
    sides = dict(f=(0, 1, 5, 4), l=(1, 2, 6, 5), b=(2, 3, 7, 6), r=(3, 0, 4, 7), t=(4, 5, 6, 7), u=(3, 2, 1, 0))
    return [quad([points[i] for i in corners], colour, **more) for side, corners in sides.items() if side not in without]
