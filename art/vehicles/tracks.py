"""Belts of steel links round the wheels of a tank. Their picture runs while the belt itself rests."""
import os
import numpy as np
from scipy.spatial import ConvexHull
from lib import glb
from lib.mesh import Piece
from lib.model import Material
from vehicles.curves import oval, unit

PITCH = 0.16  # metres from link to link
LINKS = 2  # in the picture
MATERIAL = Material(roughness=0.75, metal=0.5, picture='track.png', normals='track_normals.png', tiled=True)
ROWS, COLUMNS = 128, 64  # pixels along and across the belt


def pictures(folder):
    """Pads between which the pins and a row of guide holes show."""
    along, across = np.meshgrid((np.arange(COLUMNS * LINKS) + 0.5) / COLUMNS % 1, (np.arange(ROWS) + 0.5) / ROWS)
    smooth = lambda low, high, value: np.clip((value - low) / (high - low), 0, 1) ** 2 * (3 - 2 * np.clip((value - low) / (high - low), 0, 1))
    side = np.abs(across * 2 - 1)
    pad = smooth(0.10, 0.20, along) * smooth(0.86, 0.76, along) * smooth(0.10, 0.17, side) * smooth(0.97, 0.90, side)
    bar = smooth(0.30, 0.40, along) * smooth(0.62, 0.52, along) * smooth(0.06, 0.10, side)
    pin = smooth(0.05, 0.02, np.abs(along - 0.93)) * 0.5
    height = np.maximum(np.maximum(0.6 * pad, bar), pin)
    shade = 0.20 + 0.80 * height
    worn = np.stack([shade * tone for tone in (0.40, 0.41, 0.43)], -1) + (bar * 0.16)[..., None]
    rise = [(np.roll(height, -1, axis) - np.roll(height, 1, axis)) * 3.5 for axis in (1, 0)]
    normal = unit(np.stack([-rise[0], rise[1], np.ones_like(height)], -1))
    for name, pixels in (('track', worn), ('track_normals', normal * 0.5 + 0.5)):
        with open(os.path.join(folder, name + '.png'), 'wb') as file:
            file.write(glb.png(np.round(np.clip(pixels, 0, 1) * 255)))


def path(wheels, detail):
    """Round wheels given as (y, z, radius), as a belt under tension; above them it hangs a little."""
    steps = (18, 12, 7)[detail.level]
    round_all = np.vstack([oval((y, z), radius, radius, steps) for y, z, radius in wheels])
    ring = round_all[ConvexHull(round_all).vertices]
    top = int(np.argmax(np.where(ring[:, 1] > ring[:, 1].max() - 0.2, np.linalg.norm(np.roll(ring, -1, 0) - ring, axis=1), 0)))
    ring = np.roll(ring, -top - 1, 0)  # the long way back comes last
    share = np.linspace(0, 1, (8, 4, 2)[detail.level])[1:-1, None]
    back = ring[-1] + (ring[0] - ring[-1]) * share - (0, 0.24) * share * (1 - share)
    return np.vstack([ring, back])


def belt(wheels, x, wide, thick, material, detail):
    """wheels: as of `path`. x: its middle."""
    inner = path(wheels, detail)
    ways = unit(np.roll(inner, -1, 0) - np.roll(inner, 1, 0))
    out = np.column_stack([ways[:, 1], -ways[:, 0]])
    loop = lambda rows: np.vstack([rows, rows[:1]])
    inner, out = loop(inner), loop(out)
    run = np.append(0, np.cumsum(np.linalg.norm(np.diff(inner, axis=0), axis=1)))
    run *= round(run[-1] / (PITCH * LINKS)) / run[-1]
    left, right, pieces = x + wide / 2, x - wide / 2, []
    # Around its section: (x, how far out, place in the picture, normal)
    corners = [((left, 1, 0), (right, 1, 1), (0, 1)), ((right, 1, 0), (right, 0, 0.05), (-1, 0)), ((right, 0, 0), (left, 0, 1), (0, -1)),
               ((left, 0, 0), (left, 1, 0.05), (1, 0))]
    for a, b, (aside, outward) in corners if detail.level < 2 else corners[:1] + corners[3:]:
        points = np.vstack([np.column_stack([np.full(len(inner), corner[0]), inner + out * thick * corner[1]]) for corner in (a, b)])
        normals = np.tile(np.column_stack([np.full(len(inner), aside), out * outward]), (2, 1))
        count, first = len(inner), np.arange(len(inner) - 1)
        triangles = np.concatenate([np.stack([first, first + 1, first + 1 + count], 1), np.stack([first, first + 1 + count, first + count], 1)])
        uv = np.vstack([np.column_stack([run, np.full(count, corner[2])]) for corner in (a, b)])
        faces = np.cross(points[triangles[:, 1]] - points[triangles[:, 0]], points[triangles[:, 2]] - points[triangles[:, 0]])
        backwards = (faces * normals[triangles[:, 0]]).sum(1) < 0
        triangles[backwards] = triangles[backwards, ::-1]
        pieces.append(Piece(points, triangles, unit(normals), None, material=material, uv=uv))
    return pieces
