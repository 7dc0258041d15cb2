"""Things that fit the node `Grip.R` without an offset: the middle of the fist is the origin, and they look along -y with their top up.

Places are given as (forward, up) and, where it matters, right.
"""
import numpy as np
from lib import fields
from lib.fields import field, grid_around
from lib.mesh import painted, recut, shape, simpler, visible
from lib.model import Model


def at(forward, up, right=0.0):
    return np.array([-right, -forward, up])


def bar(forward, up, size, round=0.005, tilt=0, right=0.0, cut=False, blend=0.0):
    """A box around a place; size: width, length, height; tilt: degrees that its front is raised."""
    return fields.box(at(forward, up, right), size, round, blend, (-tilt, 0, 0) if tilt else None, cut)


def pipe(start, end, up, radius, end_up=None, right=0.0, round=0.002, cut=False, hollow=0):
    """A cylinder from one place ahead to another."""
    return fields.rod(at(start, up, right), at(end, up if end_up is None else end_up, right), radius, round, 0, cut, hollow)


def limb(start, end, thick, thin=None, blend=0.006, squash=(1, 1, 1)):
    """Round and soft, between two (forward, up, right)."""
    return fields.cone(at(*start), at(*end), thick, thick if thin is None else thin, blend, squash)


def knob(forward, up, radii, right=0.0, blend=0.003, cut=False):
    radii = radii if isinstance(radii, tuple) else (radii,) * 3
    return fields.ball(at(forward, up, right), radii, blend, cut=cut)


def pin(forward, up, right, reach, radius):
    """A short cylinder across."""
    return fields.rod(at(forward, up, right - reach / 2), at(forward, up, right + reach / 2), radius, 0.0015)


def plate(outline, thick):
    """Flat, with an outline of (forward, up)."""
    return fields.slab([(-forward, up) for forward, up in outline], thick, 0.002)


def levels(pieces, origin=0):
    near = painted(visible(pieces), 24, 0.06, ground=None)
    near.points = near.points - origin
    count = len(near.triangles)
    return [near, simpler(near, int(count * 0.4)), simpler(near, int(count * 0.12))]


class Held:
    def __init__(self, name, muzzle=None, case=None, left=None):
        """muzzle: where shots leave; case: where empty cases fly out; left: where the left hand holds on."""
        self.name, self.pieces = name, []
        self.points = dict(Muzzle=muzzle, Case=case, LeftHand=left)
        self.parts = {}

    def add(self, colour, triangles, *solids, cell=0.0036, half=True, **more):
        """A part in one colour. half: the same on both sides, wherever it was described."""
        if half:
            solids = [s.mirror() if s.low[0] + s.high[0] < -1e-6 else s for s in solids]
        g = grid_around(solids, cell, half)
        self.pieces += shape(field(g, solids), g, triangles, colour, half=half, **more)

    def blade(self, outline, edge):
        """Dark steel, ground bright below a height. It is too thin to be made in halves."""
        self.add('steel', 110, plate(outline, 0.007), cell=0.0022, half=False)
        self.band('enamel', -1, edge)

    def band(self, colour, low, high, over=None):
        """Paints between two heights what has the colour `over`, or else the part that was added last."""
        last = over or self.pieces[-1].colour
        mine = [p for p in self.pieces if p.colour == last]
        self.pieces = [p for p in self.pieces if p.colour != last] + recut(mine, lambda V: np.maximum(low - V[:, 2], V[:, 2] - high), colour,
            edge=0.008)

    def part(self, name):
        """All that was added so far becomes a node of its own: `Barrels` turn about the line of the muzzle, `Round` is gone once it was fired."""
        self.parts[name], self.pieces = self.pieces, []

    def save(self, folder):
        model = Model(self.name)
        node = model.add(self.name, levels(self.pieces))
        axis = at(0, self.points['Muzzle'][1])
        for name, pieces in self.parts.items():
            model.add(name, levels(pieces, axis), axis, node)
        for name, place in self.points.items():
            if place is not None:
                model.node(name, at(*place), node)
        model.save(folder)
