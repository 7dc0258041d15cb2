"""Cutting leaves corners that nobody needs, in the middle of straight lines and flat faces. This takes them out; no other corner moves."""
from collections import Counter, defaultdict
from mathutils import Vector
from mathutils.geometry import closest_point_on_tri, intersect_point_line, normal as normal_of
from mathutils.interpolate import poly_3d_calc
import numpy as np
from lib.mesh import joined
from vehicles.carving import TINY, twins, welded
from vehicles.forms import colour_of, merged

SHADING = 0.02  # metres of error that weigh as much as a normal that is wrong by one radian


class Net:
    """Triangles of corners. Several corners share a spot where colours or normals differ; they can only leave it together."""

    def __init__(self, points, normals, triangles):
        self.points, self.normals = [Vector(point) for point in points], [Vector(normal) for normal in normals]
        self.spot = twins(points, 3 * TINY).tolist()
        self.triangles = dict(enumerate(triangles.tolist()))
        self.fans, self.corners, self.drift = defaultdict(set), defaultdict(set), defaultdict(float)
        for number, triangle in self.triangles.items():
            for corner in triangle:
                self.fans[corner].add(number)
                self.corners[self.spot[corner]].add(corner)

    def neighbours(self, corner):
        """And how many triangles each shares with the corner: 1 along a border."""
        return Counter(other for number in sorted(self.fans[corner]) for other in self.triangles[number] if other != corner)

    def error(self, corner, target):
        """By how much the picture changes when a corner slides into a neighbour."""
        point, neighbours = self.points[corner], self.neighbours(corner)
        ends = [other for other, shared in neighbours.items() if shared == 1]
        if ends and (len(ends) != 2 or target not in ends):
            return np.inf
        before = [self.triangles[number] for number in sorted(self.fans[corner]) if target not in self.triangles[number]]
        after = [[target if each == corner else each for each in triangle] for triangle in before]
        if not after or any(normal_of(self.places(old)).dot(normal_of(self.places(new))) < 0.9 for old, new in zip(before, after)):
            return np.inf
        # The edges that go are tried too: on a twisted surface they can stand off where the corner does not.
        away = max(self.nearest(probe, after)[0] for probe in [point] + [(point + self.points[other]) / 2 for other in neighbours])
        if ends:
            away = max(away, (intersect_point_line(point, *self.places(ends))[0] - point).length)
        _, triangle, foot = self.nearest(point, after)
        weights = poly_3d_calc(self.places(triangle), foot)
        normal = sum((self.normals[each] * weight for each, weight in zip(triangle, weights)), Vector()).normalized()
        return away + SHADING * (normal - self.normals[corner]).length

    def places(self, corners):
        return [self.points[corner] for corner in corners]

    def nearest(self, point, triangles):
        """Its distance, the triangle, and the place on it."""
        feet = [(closest_point_on_tri(point, *self.places(triangle)), triangle) for triangle in triangles]
        return min((((foot - point).length, triangle, foot) for foot, triangle in feet), key=lambda found: found[0])

    def best_slide(self, spot):
        """Its error, and the target of each corner at the spot."""
        corners = sorted(self.corners[spot])
        targets = [{self.spot[other]: other for other in self.neighbours(corner)} for corner in corners]
        slides = [{corner: each[there] for corner, each in zip(corners, targets)} for there in targets[0] if all(there in each for each in targets)]
        rated = [(self.drift[spot] + max(self.error(*pair) for pair in slide.items()), slide) for slide in slides]
        return min(rated, key=lambda pair: pair[0], default=(np.inf, None))

    def slide(self, corner, target):
        for number in self.fans.pop(corner):
            triangle = self.triangles[number]
            if target in triangle:
                for other in self.triangles.pop(number):
                    self.fans[other].discard(number)
            else:
                triangle[triangle.index(corner)] = target
                self.fans[target].add(number)

    def thin(self, allowed):
        for spot in sorted(self.corners):
            error, slide = self.best_slide(spot)
            if error > allowed:
                continue
            del self.corners[spot]
            for corner, target in slide.items():
                self.slide(corner, target)
                self.drift[self.spot[target]] = max(self.drift[self.spot[target]], error)


def thinned(pieces, error):
    """One piece for each colour. error: metres by which a surface or a line may move."""
    groups = defaultdict(list)
    for piece in pieces:
        groups[colour_of(piece), piece.tint].append(piece)
    pieces = [welded(merged(group)) for group in groups.values()]
    points, normals, triangles, starts = joined(pieces)
    net = Net(points, normals, triangles)
    for share in (0.1, 0.5, 1, 1):
        net.thin(error * share)
    kept = np.array(list(net.triangles.values()))
    return [piece.only(kept[(kept[:, 0] >= start) & (kept[:, 0] < end)] - start) for piece, start, end in zip(pieces, starts, starts[1:])]
