"""A lidded box with rounded corners and leaning walls: the lower body of a car, its cabin, the box of an ambulance."""
from typing import NamedTuple
import numpy as np
from vehicles.carving import THROUGH, Stencil, triangulated
from vehicles.curves import NEAR, Line, line
from vehicles.forms import NUDGE, merged, piece_of, sheet


class End(NamedTuple):
    """Nose or tail, seen from above."""

    y: float
    taper: float  # by how much it is narrower than the middle, on each side
    bow: float  # how far its corners stand back
    round: float


class Row(NamedTuple):
    """One ring of a shell: how far it stands back on each side."""

    level: float  # 0 at the bottom, 1 at the lid
    side: float
    nose: float
    tail: float
    round: float = 0


class Shell:
    """Its left half. bottom and top are heights, as functions of x and y. The last row is the edge of the lid."""

    def __init__(self, side, nose, tail, rows, bottom, top):
        self.side, self.nose, self.tail, self.rows, self.bottom, self.top = side, nose, tail, rows, bottom, top

    def plan(self, detail):
        side, nose, tail = self.side, self.nose, self.tail
        straight = min(1.1, (tail.y - nose.y) / 3)
        return line([
            (0, nose.y, 0), (side * 0.35, nose.y, 0.3), (side - nose.taper, nose.y + nose.bow, nose.round), (side, nose.y + straight, 0.4),
            (side, tail.y - straight, 0.4), (side - tail.taper, tail.y - tail.bow, tail.round), (side * 0.35, tail.y, 0.3), (0, tail.y, 0),
        ], detail.error, detail.span)

    def section(self, detail):
        edge, height = self.rows[-1], float(self.top(self.side, 0) - self.bottom(self.side, 0))
        lid = Row(1, edge.side + edge.round, edge.nose + edge.round * 1.5, edge.tail + edge.round * 1.5)
        rings = line([*self.rows, lid], detail.error, detail.span, scale=np.array([height, 1, 0.35, 0.35]))
        last = np.argmax(rings.places[:, 0] > 1 - 1e-9) + 1
        return Line(rings.places[:last], rings.ways[:last])

    def place(self, plan, row):
        level, side, nose, tail = row.T
        along = (plan[:, 1] - self.nose.y) / (self.tail.y - self.nose.y)
        x, y = plan[:, 0] * (1 - side / self.side), plan[:, 1] + nose * (1 - along) - tail * along
        return np.column_stack([x, y, self.bottom(x, y) * (1 - level) + self.top(x, y) * level])

    def at(self, plan, level):
        """Places on the wall, above those of the plan."""
        plan = np.array(plan, float).reshape(-1, 2)
        return self.place(plan, np.tile(self.section(NEAR).where(0, level), (len(plan), 1)))

    def ring(self, detail, row):
        plan = self.plan(detail).distinct()
        return self.place(plan, np.tile(self.section(detail).places[row], (len(plan), 1)))

    def width_at(self, y):
        plan = self.plan(NEAR).distinct()
        flank = plan[plan[:, 0] > self.side * 0.6]
        return np.interp(y, flank[:, 1], flank[:, 0])

    def flank_at(self, y, z):
        """The x of the wall, which from half its height on is taken as upright."""
        low = self.bottom(self.side, y)
        rings = self.section(NEAR).where(0, np.clip((z - low) / (self.top(self.side, y) - low), 0, 0.5))
        return self.width_at(y + np.where(y < 0, -rings[2], rings[3])) * (1 - rings[1] / self.side)

    def skin(self, detail, colour, lid=True):
        wall = sheet(self.place, self.plan(detail), self.section(detail), colour)
        return merged([wall, self.lid(detail, colour)]) if lid else wall

    def lid(self, detail, colour):
        edge = self.ring(detail, -1)[:, :2]
        stations = edge[edge[:, 0] > edge[:, 0].max() * 0.9, 1]
        stations = stations[np.append(True, np.diff(stations) > 0.15) & (stations > edge[0, 1] + 0.2) & (stations < edge[-1, 1] - 0.2)]
        lanes = ((0, 0.26, 0.52, 0.76), (0, 0.55), ())[detail.level]
        points, triangles = filled(edge, [(share * edge[:, 0].max(), y) for share in lanes for y in stations])
        x, y = points.T
        slopes = self.top(x - NUDGE, y) - self.top(x + NUDGE, y), self.top(x, y - NUDGE) - self.top(x, y + NUDGE)
        return piece_of(np.column_stack([x, y, self.top(x, y)]), triangles, np.column_stack([*slopes, np.full(len(x), 2 * NUDGE)]), colour)

    def floor(self, detail, colour):
        points, triangles = filled(self.ring(detail, 0)[:, :2])
        return piece_of(np.column_stack([points, self.bottom(*points.T)]), triangles, np.tile((0, 0, -1), (len(points), 1)), colour)


def filled(edge, inner=()):
    """Flat points and triangles within an outline."""
    points, triangles = triangulated([*edge, *inner], [(i, (i + 1) % len(edge)) for i in range(len(edge))])
    return points, triangles[Stencil(THROUGH, edge).covers(points[triangles].mean(1))]
