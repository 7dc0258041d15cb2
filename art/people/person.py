"""A person in the making: measures, joints, and the pieces of body and clothes that were added."""
from types import SimpleNamespace
import numpy as np
from lib.fields import Grid
from lib.mesh import recut, shape
from people import skeleton
from people.body import BODY, FACE
from people.skeleton import ARM_DIR, PALM


class Person:
    def __init__(self, **measures):
        """measures: see BODY and FACE in body.py; 1, or 0, is the middle of the road."""
        unknown = set(measures) - set(BODY) - set(FACE)
        if unknown:
            raise ValueError(f'no such measures: {sorted(unknown)}')
        self.p = SimpleNamespace(**{**BODY, **FACE, **measures})
        self.J = skeleton.joints(self.p.wider)
        self.pieces = []
        self.coat = None  # height of a long coat's hem

    def add(self, *args, **more):
        """See `shape`."""
        pieces = shape(*args, **more)
        self.pieces += pieces
        return pieces

    def pair(self, *args, **more):
        """The same on the left and on the right."""
        self.wear_pair(shape(*args, **more))

    def wear_pair(self, pieces):
        self.pieces += pieces + [piece.mirror() for piece in pieces]

    def repaint(self, first, region, colour, edge=0.02):
        """Gives the region where region(corners) < 0 another colour, on the pieces that were added since there were `first`."""
        self.pieces[first:] = recut(self.pieces[first:], region, colour, edge=edge)

    # Coordinates of the left arm: metres along it, across it, and away from its middle.
    def along(self, g):
        q = self.J['UpperArm']
        return (g.X - q[0]) * ARM_DIR[0] + (g.Z - q[2]) * ARM_DIR[2]

    def across(self, g):
        q = self.J['UpperArm']
        return (g.X - q[0]) * PALM[0] + (g.Z - q[2]) * PALM[2]

    def off_arm(self, g):
        return np.sqrt(self.across(g) ** 2 + (g.Y - 0.012) ** 2)

    def band(self, V, at, half):
        """For repaint: a band around both sleeves."""
        return np.maximum(np.abs(self.arm_at(V) - at) - half, 0.195 - np.abs(V[:, 0]))

    def arm_at(self, V):
        """How far down the arm corners are, on either side."""
        q = self.J['UpperArm']
        return (np.abs(V[:, 0]) - q[0]) * ARM_DIR[0] + (V[:, 2] - q[2]) * ARM_DIR[2]


def gauss(x, width):
    """A soft hill around 0."""
    return np.exp(-((x / width) ** 2))


def crest(u):
    """One bold fold for each whole u, always outwards so that nothing beneath shows."""
    return np.abs(np.cos(np.pi * u)) ** 1.7


def trunk_grid(cell=0.0075, top=1.56, low=0.80):
    return Grid((-2 * cell, -0.27, low), (0.62, 0.22, top), cell)


def leg_grid(low=0.03, top=1.06, cell=0.0072):
    return Grid((-2 * cell, -0.22, low), (0.27, 0.21, top), cell)
