"""Cuts outlines into surfaces exactly, as a sign painter would who looks at the car from one side."""
from dataclasses import dataclass
from typing import Callable
import numpy as np
from mathutils import Vector
from mathutils.geometry import delaunay_2d_cdt
from scipy.spatial import cKDTree
from lib.mesh import Piece
from vehicles.curves import unit
from vehicles.forms import coloured, facing, merged

TINY = 2e-5  # metres


@dataclass(frozen=True)
class View:
    axes: tuple  # which two coordinates an outline has
    sees: Callable  # of the middles and normals of triangles: which can be cut
    edge_on: bool = False  # whether to cut also those that are seen as a mere line


FRONT = View((0, 2), lambda at, normal: (normal[:, 1] < -0.08) & (at[:, 1] < 0))
BACK = View((0, 2), lambda at, normal: (normal[:, 1] > 0.08) & (at[:, 1] > 0))
SIDE = View((1, 2), lambda at, normal: normal[:, 0] > 0.25)
AROUND = View((1, 2), lambda at, normal: at[:, 0] > 0)  # from the side, and on to the middle of the car
TOP = View((0, 1), lambda at, normal: normal[:, 2] > 0.15)
THROUGH = View((0, 1), lambda at, normal: np.ones(len(at), bool))


class Stencil:
    """One outline or several; one within another is a hole."""

    def __init__(self, view, outlines):
        outlines = [outlines] if np.ndim(outlines[0]) == 1 else outlines
        self.view, self.axes = view, list(view.axes)
        # Shifted by a hair, so that no outline runs exactly along an edge of the surface.
        self.starts = np.concatenate(outlines) + 1.37e-4
        self.ends = np.concatenate([np.roll(outline, -1, 0) for outline in outlines]) + 1.37e-4

    def covers(self, points):
        x, y = (points[:, axis, None] for axis in self.axes)
        (ax, ay), (bx, by) = self.starts.T, self.ends.T
        crosses = ((ay > y) != (by > y)) & (x < ax + (bx - ax) * (y - ay) / np.where(ay == by, 1, by - ay))
        return crosses.sum(1) % 2 == 1

    def touches(self, points):
        """Which points lie on an outline."""
        edge, offset = self.ends - self.starts, points[:, None, self.axes] - self.starts
        share = np.clip((offset * edge).sum(2) / np.maximum((edge * edge).sum(1), 1e-12), 0, 1)
        return np.linalg.norm(offset - share[..., None] * edge, axis=2).min(1) < 3 * TINY

    def crossings(self, corners):
        """The stretches of outline that run over a triangle, each as two places given by the weights of its corners."""
        edge, offset = self.ends - self.starts, corners[None, :, self.axes] - self.starts[:, None]
        aside = np.cross(edge[:, None], offset)
        along = (offset * edge[:, None]).sum(2) / np.maximum((edge * edge).sum(1), 1e-12)[:, None]
        stretches = []
        for i in np.flatnonzero((aside > 0).any(1) & (aside <= 0).any(1) & (along.max(1) > 0) & (along.min(1) < 1)):
            pairs = [(j, k) for j, k in ((0, 1), (1, 2), (2, 0)) if (aside[i, j] > 0) != (aside[i, k] > 0)]
            a, b = ((np.eye(3)[j] * aside[i, k] - np.eye(3)[k] * aside[i, j]) / (aside[i, k] - aside[i, j]) for j, k in pairs)
            first, last = a @ along[i], b @ along[i]
            if abs(last - first) > 1e-9 and max(first, last) > 0 and min(first, last) < 1:
                stretches.append([a + (b - a) * (np.clip(end, 0, 1) - first) / (last - first) for end in (first, last)])
            elif self.view.edge_on and 0 < first < 1:
                stretches.append([a, b])
        return stretches


def triangulated(points, edges=()):
    """Flat points and the triangles between them, which keep to the given edges."""
    made, _, triangles, *_ = delaunay_2d_cdt([Vector(point) for point in points], list(edges), [], 0, TINY)
    return np.array([tuple(point) for point in made]), np.array(triangles, int).reshape(-1, 3)


def divided(piece, triangle, stretches):
    """One triangle as several, whose edges follow the stretches."""
    corners = piece.points[triangle]
    ahead, normal = unit(corners[1] - corners[0]), unit(np.cross(corners[1] - corners[0], corners[2] - corners[0]))
    plane = (corners - corners[0]) @ np.array([ahead, np.cross(normal, ahead)]).T
    weights = np.vstack([np.eye(3), *stretches])
    edges = [(0, 1), (1, 2), (2, 0)] + [(i, i + 1) for i in range(3, len(weights), 2)]
    points, triangles = triangulated(weights @ plane, edges)
    weights = np.column_stack([points, np.ones(len(points))]) @ np.linalg.inv(np.column_stack([plane, np.ones(3)]))
    uv = None if piece.uv is None else weights @ piece.uv[triangle]
    part = piece.copy(points=weights @ corners, normals=unit(weights @ piece.normals[triangle]), triangles=triangles, uv=uv)
    longest = np.linalg.norm(points[triangles] - points[np.roll(triangles, 1, 1)], axis=2).max(1)
    return part.only(triangles[np.linalg.norm(facing(part.points, triangles), axis=1) > TINY * longest])


def cut(pieces, view, outlines):
    """The parts of pieces within the outlines, and the rest."""
    stencil, within, rest = Stencil(view, outlines), [], []
    for piece in pieces:
        corners = piece.points[piece.triangles]
        flat = corners[..., stencil.axes]
        near = (flat.max(1) > stencil.starts.min(0)).all(1) & (flat.min(1) < stencil.starts.max(0)).all(1)
        near &= view.sees(corners.mean(1), unit(facing(piece.points, piece.triangles)))
        if not near.any():
            rest.append(piece)
            continue
        parts = []
        for triangle in piece.triangles[near]:
            stretches = stencil.crossings(piece.points[triangle])
            parts.append(divided(piece, triangle, stretches) if stretches else piece.only(triangle[None]))
        parts = merged(parts)
        covered = stencil.covers(parts.points[parts.triangles].mean(1))
        if not covered.any():
            rest.append(piece)
            continue
        within.append(welded(parts.only(parts.triangles[covered])))
        if not (near.all() and covered.all()):
            rest.append(welded(merged([piece.only(piece.triangles[~near]), parts.only(parts.triangles[~covered])])))
    return within, rest


def twins(values, closer):
    """For each row the first one that is nearly the same."""
    return np.array([min(found) for found in cKDTree(values).query_ball_point(values, closer)])


def welded(piece):
    """Corners with the same place and normal become one."""
    triangles = twins(np.column_stack([piece.points, piece.normals * 0.01]), 3 * TINY)[piece.triangles]
    return piece.only(triangles[(triangles != np.roll(triangles, 1, 1)).all(1)])


def lifting(piece):
    """For each corner the way in which it rises from the surface: its normal, but the same on both sides of a crease."""
    twin, ways = twins(piece.points, 3 * TINY), np.zeros_like(piece.normals)
    np.add.at(ways, twin, piece.normals)
    return unit(ways[twin])


def lifted(piece, height, colour):
    return coloured(piece.copy(points=piece.points + lifting(piece) * height), colour)


def border(piece, view, outlines):
    """The edges of a cut piece that lie on the outlines, as pairs of corners with the piece to their left."""
    triangles = twins(piece.points, 3 * TINY)[piece.triangles]
    edges = {(a, b) for triangle in triangles.tolist() for a, b in zip(triangle, triangle[1:] + triangle[:1])}
    edges = np.array(sorted(edge for edge in edges if edge[::-1] not in edges), int).reshape(-1, 2)
    return edges[Stencil(view, outlines).touches(piece.points[edges].mean(1))]


def strip(edges, upper, lower, upper_normals, lower_normals, colour):
    """Joins two places for each corner along edges."""
    (a, b), count = edges.T, len(upper)
    triangles = np.stack([a, a + count, b + count, a, b + count, b], 1).reshape(-1, 3)
    return coloured(Piece(np.vstack([upper, lower]), triangles, unit(np.vstack([upper_normals, lower_normals])), None), colour).only(triangles)


def outwards(piece, edges):
    """For the corners of a border, the way along the surface that leads away from the piece."""
    ways = np.zeros_like(piece.points)
    across = np.cross(unit(piece.points[edges[:, 1]] - piece.points[edges[:, 0]]), lifting(piece)[edges].sum(1))
    for end in edges.T:
        np.add.at(ways, end, unit(across))
    return unit(ways)


def flanks(piece, edges, height, slope, colour):
    """What holds up a lifted piece. slope: metres by which its foot is wider."""
    up, out = lifting(piece), outwards(piece, edges)
    foot = piece.points + out * slope - up * 0.003
    return strip(edges, piece.points + up * height, foot, up + out * 0.5, up * slope / height + out, colour)
