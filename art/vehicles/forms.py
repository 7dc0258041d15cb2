"""Smooth surfaces whose normals come from their formulas, so that few triangles mirror the world as cleanly as many."""
import itertools
import math
import numpy as np
from scipy.spatial import ConvexHull
from lib import blocks
from lib.mesh import Piece, split
from vehicles.curves import Line, arc, line, unit

OWN_MATERIALS = ('Paint', 'SecondPaint', 'Glass', 'BeaconL', 'BeaconR')
NUDGE = 1e-3  # metres along a surface, to find its slope
AHEAD, BEHIND, UP = (0, -1, 0), (0, 1, 0), (0, 0, 1)


def coloured(piece, colour):
    """colour: of the palette, or one of OWN_MATERIALS."""
    return piece.copy(colour=None, material=colour) if colour in OWN_MATERIALS else piece.copy(colour=colour, material='Palette')


def colour_of(piece):
    return piece.colour or piece.material


def facing(points, triangles):
    """For each triangle its normal, twice as long as its area."""
    a, b, c = (points[triangles[:, k]] for k in range(3))
    return np.cross(b - a, c - a)


def piece_of(points, triangles, normals, colour):
    """Each triangle looks the way that its normals do; those without an area are left out."""
    points, normals, triangles = np.array(points, float), unit(normals), np.array(triangles, int).reshape(-1, 3)
    faces = facing(points, triangles)
    backwards = (faces * normals[triangles].sum(1)).sum(1) < 0
    triangles = np.where(backwards[:, None], triangles[:, ::-1], triangles)
    return coloured(Piece(points, triangles, normals, None), colour).only(triangles[np.linalg.norm(faces, axis=1) > 2e-7])


def merged(pieces):
    """Pieces of one colour as one."""
    starts = np.cumsum([0] + [len(piece.points) for piece in pieces])
    return pieces[0].copy(
        points=np.concatenate([piece.points for piece in pieces]), normals=np.concatenate([piece.normals for piece in pieces]),
        uv=None if pieces[0].uv is None else np.concatenate([piece.uv for piece in pieces]),
        triangles=np.concatenate([piece.triangles + start for piece, start in zip(pieces, starts)]))


def paired(pieces):
    """Left ones with their twins on the right."""
    return list(pieces) + [piece.mirror() for piece in pieces]


def halved(pieces):
    """The left halves of pieces that lie across the middle."""
    kept = []
    for piece in pieces:
        kept += [part for part in split(piece, lambda points: -points[:, 0] - 1e-6, np.inf)[:1] if part]
    return kept


def inside_of(piece, colour, thickness):
    return coloured(piece.copy(points=piece.points - piece.normals * thickness, normals=-piece.normals, triangles=piece.triangles[:, ::-1]), colour)


def turn(axis, degrees):
    """Counter-clockwise, seen from where the axis points."""
    across = np.cross(np.eye(3), unit(axis))
    angle = math.radians(degrees)
    return np.eye(3) + math.sin(angle) * across + (1 - math.cos(angle)) * across @ across


def pointing(way):
    """The turn that takes the x axis that way."""
    axis = np.cross((1, 0, 0), unit(way))
    return turn(axis if axis.any() else UP, math.degrees(math.acos(unit(way)[0])))


def placed(pieces, at=(0, 0, 0), turned=np.eye(3), about=(0, 0, 0)):
    return [piece.copy(points=(piece.points - about) @ turned.T + about + np.array(at), normals=piece.normals @ turned.T) for piece in pieces]


def sheet(place, along, across, colour):
    """The surface place(u, v) for u of one line and v of another. It looks towards where `along` crossed with `across` points."""
    rows, columns = len(along.places), len(across.places)
    u, u_way = (np.repeat(values, columns, 0) for values in (along.places, along.ways))
    v, v_way = (np.tile(values, (rows, 1)) for values in (across.places, across.ways))
    first = place(u + u_way * NUDGE, v) - place(u - u_way * NUDGE, v)
    second = place(u, v + v_way * NUDGE) - place(u, v - v_way * NUDGE)
    corner = np.arange(rows * columns).reshape(rows, columns)
    a, b, c, d = corner[:-1, :-1], corner[1:, :-1], corner[1:, 1:], corner[:-1, 1:]
    return piece_of(place(u, v), np.stack([a, b, c, a, c, d], -1), np.cross(unit(first), unit(second)), colour)


def lathe(profile, sides, colour, smooth=True):
    """Round the x axis. profile: (radius, x), from behind over the rim to the middle of the face."""
    if smooth:
        ways = unit(np.diff(np.array(profile, float), axis=0))
        across = Line(profile, np.vstack([ways[:1], ways[:-1] + ways[1:], ways[-1:]]))
    else:
        across = line([(*point, 0) for point in profile], 1)
    return sheet(lambda u, v: np.column_stack([v[:, 1], u * np.maximum(v[:, :1], 1e-7)]), arc(sides), across, colour)


def extruded(profile, left, right, colour):
    """A line of (y, z), drawn out across the car. It looks up where it runs backwards."""
    return sheet(lambda u, v: np.column_stack([u, v]), Line([(right,), (left,)], [(1,), (1,)]), profile, colour)


def tube(corners, radius, colour, detail, bend=0.06):
    """Along corners in space."""
    path = line([(*corner, bend) for corner in corners], detail.error * 1.5)
    places = path.distinct()
    steps = unit(np.diff(places, axis=0))
    ways = unit(np.vstack([steps[:1], steps[:-1] + steps[1:], steps[-1:]]))
    sides = (6 if radius > 0.02 else 4, 4, 3)[detail.level]
    circle, up, normals = arc(sides, math.pi / 4, 2.25 * math.pi).places, np.eye(3)[np.argmin(np.abs(ways[0]))], []
    for way in ways:
        up = unit(up - way * (up @ way))
        normals.append(circle[:, :1] * up + circle[:, 1:] * np.cross(way, up))
    corner = np.arange(len(places) * (sides + 1)).reshape(len(places), -1)
    a, b, c, d = corner[:-1, :-1], corner[1:, :-1], corner[1:, 1:], corner[:-1, 1:]
    points = places[:, None] + np.array(normals) * radius
    return [piece_of(points.reshape(-1, 3), np.stack([a, b, c, a, c, d], -1), np.reshape(normals, (-1, 3)), colour)]


def box(centre, size, colour, bevel=0, lean=0, taper=0):
    """bevel: metres of soft edge. lean: degrees backwards. taper: share by which the top is smaller."""
    half = np.array(size) / 2
    if bevel:
        corners = np.array(list(itertools.product((-1, 1), repeat=3)))
        points = [corner * (half - bevel * (1 - axis)) for corner in corners for axis in np.eye(3)]
        normals = [corner * axis for corner in corners for axis in np.eye(3)]
        piece = piece_of(points, ConvexHull(points).simplices, normals, colour)
    else:
        piece = coloured(merged(blocks.block(-half, half, None)), colour)
    piece.points[:, :2] *= 1 - taper * (piece.points[:, 2:] / size[2] + 0.5)
    return placed([piece], centre, turn((-1, 0, 0), lean))


def hewn(corners, colour, bevel=0.02):
    """The hull of any corners, with flat sides and soft edges."""
    corners = np.array(corners, float)
    hull = ConvexHull(corners)
    planes = []
    for plane in hull.equations:
        if not any(plane @ other > 0.9998 * (plane @ plane) and np.allclose(plane, other, atol=1e-3) for other in planes):
            planes.append(plane)
    points, normals = [], []
    for corner in corners[hull.vertices]:
        around = [plane for plane in planes if abs(plane[:3] @ corner + plane[3]) < 1e-4]
        for plane in around if bevel else []:
            # On its own side, and a bevel away from the others.
            others = [other for other in around if other is not plane]
            rows = np.array([plane[:3], *(other[:3] for other in others)])
            shift = np.linalg.lstsq(rows * np.array([100.0] + [1] * len(others))[:, None], np.array([0.0] + [-bevel] * len(others)), rcond=None)[0]
            points.append(corner + shift)
            normals.append(plane[:3])
    if bevel:
        return [piece_of(points, ConvexHull(points).simplices, normals, colour)]
    sides = hull.simplices
    outward = np.repeat(hull.equations[:, :3], 3, 0)
    return [piece_of(corners[sides].reshape(-1, 3), np.arange(len(sides) * 3).reshape(-1, 3), outward, colour)]


def plate(outline, thick, colour, bevel=0, at=0):
    """A convex outline of (y, z), as seen from the side, made thick about x = at."""
    return hewn([(at + side * thick / 2, *corner) for corner in outline for side in (-1, 1)], colour, bevel)


def flat(corners, normal, colour):
    """A face without hollows."""
    fan = [(0, i, i + 1) for i in range(1, len(corners) - 1)]
    return piece_of(corners, fan, np.tile(normal, (len(corners), 1)), colour)
