"""Distance fields: a shape is a number at every point of a grid, below zero inside. Needs numpy only.

Here z is up, a model looks along -y, and its left side is +x. One unit is a metre.
"""
import functools
import math
import numpy as np


class Grid:
    """A box of points, `cell` metres apart. X, Y and Z spread over the whole box, so `np.hypot(g.X, g.Y) - .1` is an endless rod along z."""

    def __init__(self, low, high, cell):
        self.low = np.array(low, float)
        self.cell = cell
        self.count = (np.ceil((np.array(high, float) - self.low) / cell) + 1).astype(int)
        self.axes = [(self.low[i] + cell * np.arange(self.count[i])).astype(np.float32) for i in range(3)]
        self.X = self.axes[0][:, None, None]
        self.Y = self.axes[1][None, :, None]
        self.Z = self.axes[2][None, None, :]


def smin(a, b, k):
    """Both shapes together, joined by a soft seam about k wide."""
    if k <= 0:
        return np.minimum(a, b)
    h = np.clip(0.5 + 0.5 * (b - a) / k, 0, 1)
    return b + (a - b) * h - k * h * (1 - h)


def smax(a, b, k):
    """What both shapes have in common, with an edge rounded by k. `smax(a, -b, k)` cuts b out of a."""
    return -smin(-a, -b, k)


class Solid:
    """A shape that knows the box around itself, so that `field` computes it only there."""

    def __init__(self, distance, low, high, blend, cut):
        self.distance = distance
        self.low = np.array(low)
        self.high = np.array(high)
        self.blend = blend
        self.cut = cut

    def mirror(self):
        return Solid(lambda X, Y, Z: self.distance(-X, Y, Z), (-self.high[0], *self.low[1:]), (-self.low[0], *self.high[1:]), self.blend, self.cut)


def turning(degrees):
    """The matrix that turns about x, then y, then z."""
    x, y, z = (math.radians(a) for a in degrees)
    about_x = np.array([[1, 0, 0], [0, math.cos(x), -math.sin(x)], [0, math.sin(x), math.cos(x)]])
    about_y = np.array([[math.cos(y), 0, math.sin(y)], [0, 1, 0], [-math.sin(y), 0, math.cos(y)]])
    about_z = np.array([[math.cos(z), -math.sin(z), 0], [math.sin(z), math.cos(z), 0], [0, 0, 1]])
    return about_z @ about_y @ about_x


def cone(start, end, start_radius, end_radius, blend=0.03, squash=(1, 1, 1), cut=False):
    """A limb with round ends. `squash` flattens its section along the axes."""
    a, b, squash = (np.array(v, float) for v in (start, end, squash))
    centre = (a + b) / 2
    first = (a - centre) / squash
    way = (b - a) / squash
    length = max(way @ way, 1e-9)

    def distance(X, Y, Z):
        x = (X - centre[0]) / squash[0] - first[0]
        y = (Y - centre[1]) / squash[1] - first[1]
        z = (Z - centre[2]) / squash[2] - first[2]
        t = np.clip((x * way[0] + y * way[1] + z * way[2]) / length, 0, 1)
        off = np.sqrt((x - t * way[0]) ** 2 + (y - t * way[1]) ** 2 + (z - t * way[2]) ** 2)
        return (off - (start_radius + (end_radius - start_radius) * t)) * squash.min()

    reach = max(start_radius, end_radius) * squash
    return Solid(distance, np.minimum(a, b) - reach, np.maximum(a, b) + reach, blend, cut)


def ball(centre, radii, blend=0.03, turn=None, cut=False):
    """An egg with three radii, turned by degrees about x, y and z."""
    c, r = np.array(centre, float), np.array(radii, float)
    axes = turning(turn or (0, 0, 0))

    def distance(X, Y, Z):
        x, y, z = X - c[0], Y - c[1], Z - c[2]
        own = [x * axes[0, i] + y * axes[1, i] + z * axes[2, i] for i in range(3)]
        near = np.sqrt(sum((own[i] / r[i]) ** 2 for i in range(3)))
        slope = np.sqrt(sum((own[i] / r[i] ** 2) ** 2 for i in range(3)))
        return near * (near - 1) / np.maximum(slope, 1e-6)

    reach = r if turn is None else np.full(3, r.max())
    return Solid(distance, c - reach, c + reach, blend, cut)


def box(centre, size, round=0.004, blend=0, turn=None, cut=False):
    """A box with rounded edges; `size` is its whole width, depth and height."""
    c, half = np.array(centre, float), np.array(size, float) / 2
    axes = turning(turn or (0, 0, 0))

    def distance(X, Y, Z):
        x, y, z = X - c[0], Y - c[1], Z - c[2]
        d = [np.abs(x * axes[0, i] + y * axes[1, i] + z * axes[2, i]) - half[i] + round for i in range(3)]
        outside = np.sqrt(sum(np.maximum(v, 0) ** 2 for v in d))
        return outside + np.minimum(np.maximum(np.maximum(d[0], d[1]), d[2]), 0) - round

    reach = half if turn is None else np.full(3, np.linalg.norm(half))
    return Solid(distance, c - reach, c + reach, blend, cut)


def rod(start, end, radius, round=0.002, blend=0, cut=False, hollow=0):
    """A cylinder with flat ends; `hollow` is the radius of a hole through it."""
    a, b = np.array(start, float), np.array(end, float)
    length = np.linalg.norm(b - a)
    way = (b - a) / length

    def distance(X, Y, Z):
        x, y, z = X - a[0], Y - a[1], Z - a[2]
        along = x * way[0] + y * way[1] + z * way[2]
        off = np.sqrt(np.maximum(x * x + y * y + z * z - along * along, 0))
        ends = np.abs(along - length / 2) - length / 2
        d = smax(off - radius, ends, round)
        return np.maximum(d, hollow - off) if hollow else d

    return Solid(distance, np.minimum(a, b) - radius, np.maximum(a, b) + radius, blend, cut)


def slab(outline, width, round=0.01, blend=0, aside=0, cut=False):
    """An outline of (y, z) as seen from the side, made thick. width: a number, or a function of y and z; aside: where its middle lies."""
    corners = np.array(outline, float)
    wide = width if callable(width) else lambda y, z: width

    def distance(X, Y, Z):
        nearest, inside = np.inf, False
        for (a, b), (c, d) in zip(corners, np.roll(corners, -1, 0)):
            t = np.clip(((Y - a) * (c - a) + (Z - b) * (d - b)) / ((c - a) ** 2 + (d - b) ** 2), 0, 1)
            nearest = np.minimum(nearest, np.hypot(Y - a - t * (c - a), Z - b - t * (d - b)))
            inside = inside ^ (((b > Z) != (d > Z)) & (((Y - a) * (d - b) < (c - a) * (Z - b)) == (d > b)))
        return smax(np.where(inside, -nearest, nearest), np.abs(X - aside) - wide(Y, Z) / 2, round)

    low, high = corners.min(0), corners.max(0)
    reach = np.max(wide(*np.meshgrid(np.linspace(low[0], high[0]), np.linspace(low[1], high[1])))) / 2
    return Solid(distance, (aside - reach, *low), (aside + reach, *high), blend, cut)


def both(solids):
    """The same shapes on the left and on the right."""
    return [s for solid in solids for s in (solid, solid.mirror())]


def field(grid, solids, margin=0.035, base=None):
    """The distance to all solids together, in their order: each joins, or is cut from, what is there already."""
    F = np.full(grid.count, 1.0, np.float32) if base is None else base
    for solid in solids:
        start = np.maximum(np.floor((solid.low - margin - solid.blend - grid.low) / grid.cell).astype(int), 0)
        end = np.minimum(np.ceil((solid.high + margin + solid.blend - grid.low) / grid.cell).astype(int) + 1, grid.count)
        if (end <= start).any():
            continue
        part = tuple(slice(a, b) for a, b in zip(start, end))
        d = solid.distance(grid.X[part[0]], grid.Y[:, part[1]], grid.Z[:, :, part[2]]).astype(np.float32)
        F[part] = smax(F[part], -d, solid.blend) if solid.cut else smin(F[part], d, solid.blend)
    return F


def blur(F, steps):
    """Removes what is thinner than a cell, which would become crumbs in the mesh."""
    for _ in range(steps):
        for axis in range(3):
            width = [(0, 0)] * 3
            width[axis] = (1, 1)
            wide = np.moveaxis(np.pad(F, width, 'edge'), axis, 0)
            F = np.moveaxis(0.25 * wide[:-2] + 0.5 * wide[1:-1] + 0.25 * wide[2:], 0, axis)
    return F


def sample(F, grid, points):
    """The field's values at any points."""
    u = np.clip((points - grid.low) / grid.cell, 0, np.array(F.shape) - 1.001)
    i = u.astype(int)
    t = u - i
    total = 0
    for a in (0, 1):
        for b in (0, 1):
            for c in (0, 1):
                weight = np.prod(np.where([a, b, c], t, 1 - t), axis=1)
                total = total + weight * F[i[:, 0] + a, i[:, 1] + b, i[:, 2] + c]
    return total


def slope(F, grid, points, step):
    """The direction in which the field grows: a surface's normals."""
    around = [sample(F, grid, points + np.eye(3)[i] * step) - sample(F, grid, points - np.eye(3)[i] * step) for i in range(3)]
    return np.stack(around, 1)


def profile(keys, softness=0.06):
    """A smooth curve through a table of (place, value)."""
    keys = np.array(keys, float)
    x = np.linspace(keys[0, 0] - 0.5, keys[-1, 0] + 0.5, 1200)
    y = np.interp(x, keys[:, 0], keys[:, 1])
    step = x[1] - x[0]
    reach = max(1, int(softness * 3 / step))
    weights = np.exp(-0.5 * (np.arange(-reach, reach + 1) * step / softness) ** 2)
    y = np.convolve(np.pad(y, reach, 'edge'), weights / weights.sum(), 'valid')
    return lambda t: np.interp(t, x, y).astype(np.float32)


def grid_around(solids, cell, half=False):
    """A grid that holds all solids. half: only their left side, for things that are mirrored."""
    low = np.min([s.low for s in solids], 0) - 3 * cell
    high = np.max([s.high for s in solids], 0) + 3 * cell
    if half:
        low[0] = -2.5 * cell
    return Grid(low, high, cell)


def common(*parts):
    """What all have in common, with sharp edges."""
    return functools.reduce(np.maximum, parts)


def shell(F, thick):
    """Only the outermost layer of a field."""
    return np.maximum(F, -(F + thick))
