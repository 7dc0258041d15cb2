"""Vehicles that are no cars: a body with an inside, and parts that turn on it. Measures count from the vehicle's own origin, also those of parts."""
import numpy as np
from vehicles.carving import border, cut, outwards, strip
from vehicles.curves import FAR, NEAR, shrunk
from vehicles.forms import coloured, inside_of, paired
from vehicles.joints import Jointed
from vehicles.paintwork import Paintwork
from vehicles.thinning import thinned


class Machine(Jointed, Paintwork):
    paints = 'B8C4C8', 'F2EFE6'
    materials = {}  # beside those that all vehicles have
    is_hollow = True  # else its panes are dark

    def __init__(self, detail):
        super().__init__(detail)
        self.fixed, self.single = [], []  # the left ones of pairs, and what has no twin
        self.build()

    def build(self):
        raise NotImplementedError

    def point(self, name, at):
        """A named place on the left, and its twin."""
        self.spot(name + 'L', at)
        self.spot(name + 'R', np.multiply(at, (-1, 1, 1)))

    # ---------- openings in the skin ----------
    def window(self, view, outline, frame=0.03, colour='seal'):
        """From afar it has no frame and cannot be looked through."""
        if self.detail == FAR:
            panes, self.lower = cut(self.lower, view, outline)
            self.lower += [coloured(piece, 'pane') for piece in panes]
            return
        around, self.lower = cut(self.lower, view, outline)
        panes, frames = cut(around, view, shrunk(outline, frame))
        self.flank += [coloured(piece, 'Glass' if self.is_hollow else 'pane') for piece in panes] + [coloured(piece, colour) for piece in frames]

    def doorway(self, view, outline, thick=0.05, colour='trim'):
        """A hole with an edge."""
        if self.detail == FAR:
            return self.stamp(view, outline, 'seal', until=FAR)
        hole, self.lower = cut(self.lower, view, outline)
        for piece in hole:
            edges = border(piece, view, outline)
            if len(edges):
                out = -outwards(piece, edges)
                self.fixed.append(strip(edges[:, ::-1], piece.points, piece.points - piece.normals * thick, out, out, colour))

    def line_cabin(self, inside, colour='stone', thick=0.035):
        """Gives the skin a back where `inside` holds for the middle of a triangle."""
        if self.detail != NEAR:
            return
        for piece in self.lower:
            kept = piece.triangles[inside(piece.points[piece.triangles].mean(1))]
            if len(kept):
                self.fixed.append(inside_of(piece.only(kept), colour, thick))

    # ---------- as a wreck ----------
    cold = 0, 0, 0, 0  # a place, and how far round it the paint has held
    dents = 0.02  # their depth; none in plates with so few corners that they could not follow

    def crash(self, points):
        """Where each point has got to."""
        return points

    def torn(self, name, part):
        """What is left of a part, and where."""
        return part.pieces

    def loose(self):
        """What the game lets fly: for each name its place and its pieces."""
        return {}

    # ---------- what is written to the file ----------
    def body(self):
        pieces = paired(self.lower + self.upper + self.flank + self.fixed) + self.single + self.signs['L']
        return self.thinned(pieces + [piece.mirror() for piece in self.signs['R']])

    def thinned(self, pieces):
        return thinned(pieces, self.detail.film * 0.5)
