"""What fire and a last crash leave of a car: no glass, no tyres, a sprung bonnet, paint only where the flames did not reach."""
from dataclasses import replace
import numpy as np
from lib.mesh import split
from vehicles.car import Car
from vehicles.carving import TOP, cut
from vehicles.curves import FAR, MID, NEAR, line, rectangle, shrunk, unit
from vehicles.forms import NUDGE, UP, box, colour_of, coloured, extruded, flat, inside_of, lathe, paired, placed, turn
from vehicles.thinning import thinned

# Dents need corners where a whole car has none.
LEVELS = replace(NEAR, error=0.012, span=0.32, film=0.008), replace(MID, film=0.012), FAR
GONE = {'Glass', 'white', 'coral', 'oak', 'sand', 'red', 'orange', 'amber', 'black', 'skyglass', 'dial', 'chrome', 'coal'}
LENSES = {'headlight', 'tail_light', 'turn_light', 'headlight_off', 'pane'}
DARK = {'seal', 'trim', 'tyre', 'dashboard', 'stone'} | LENSES
PAINTS = {'Paint', 'SecondPaint'}


def clouds(points, size):
    """From about -1 to 1, in patches of that many metres."""
    waves = np.random.RandomState(412).normal(size=(7, 4))
    return np.sin(points @ waves[:, :3].T * 2 / size + waves[:, 3] * 9).sum(1) / 3


class Burnt:
    """Stands before the class of a vehicle, and sets fire to it."""

    def layer(self, view, outlines, colour, height=0, **more):
        """Liveries, letters and thin trim have burnt off."""
        return super().layer(view, outlines, colour, height, **more) if colour in DARK or height > 0.02 else []

    def seam(self, view, points, on=None):
        """Black on black."""

    def thinned(self, pieces):
        """Not before the dents are in."""
        return pieces

    def bend(self, points):
        """Where each point of the vehicle has got to."""
        raise NotImplementedError

    def heat(self, points):
        """Below 0 the paint has held."""
        raise NotImplementedError

    def charred(self, pieces):
        """Those of a whole vehicle, as the fire leaves them."""
        pieces = [self.dented(piece) for piece in pieces if colour_of(piece) not in GONE]
        return [part for piece in thinned(pieces, self.detail.film * 0.4) for part in self.burnt(piece)]

    def dented(self, piece):
        slopes = np.stack([self.bend(piece.points + step) - self.bend(piece.points - step) for step in np.eye(3) * NUDGE], 1)
        normals = np.linalg.solve(slopes, piece.normals[..., None])[..., 0]
        return piece.copy(points=self.bend(piece.points), normals=unit(normals))

    def burnt(self, piece):
        colour = colour_of(piece)
        if colour in DARK or colour == self.upholstery:
            return [coloured(piece, 'soot').copy(tint=lambda points: 0.06 + 0.08 * clouds(points, 0.4), light=lambda points: 0.3)]
        if colour not in PAINTS:
            return [coloured(piece, 'cinder').copy(tint=lambda points: 0.35 + 0.3 * clouds(points, 0.4))]
        held, bare = split(piece, self.heat, 0.12) if self.detail != FAR else (None, piece)
        rust = lambda points: np.clip(self.heat(points) * 3, 0, 1) * (0.32 + 0.55 * clouds(points, 0.55))
        return ([held] if held else []) + ([coloured(bare, 'soot').copy(tint=rust)] if bare else [])


    def remains(self):
        raise NotImplementedError


class Wreck(Burnt):
    """Of a car."""

    lining_detail = LEVELS[0]  # as fine as the skin, or dents would push it through

    def remains(self):
        if self.detail != FAR:
            self.spring_bonnet()
        body, doors = self.parts(hinged=self.detail == NEAR)
        for side, degrees in (('L', -24), ('R', 5)) if doors else ():
            hinge = self.hinge() * (1 if side == 'L' else -1, 1, 1)
            body += placed(doors[side], turned=turn(UP, degrees) @ turn((1, 0, 0), degrees / 6), about=hinge)
        drop = self.radius * (1 - self.wheel.rim)
        return placed(self.charred(body) + self.rims(), (0, 0, -min(drop, self.sill - 0.03)))

    def spring_bonnet(self):
        front, back, wide = self.nose.y + self.nose.bow + 0.26, self.screen.y - 0.06, self.side * 0.6
        outline = rectangle(-1, wide, front, back)
        bonnet, self.lower = cut(self.lower, TOP, outline)
        self.flank = cut(self.flank, TOP, shrunk(outline, -0.06))[1]
        bonnet = paired(bonnet + [inside_of(piece, 'trim', 0.02) for piece in bonnet])
        self.single += placed(bonnet, turned=turn((-1, 0.25, 0), 17), about=(0, back, float(self.top(0, back))))
        low = float(self.top(wide, front)) - 0.3
        bay = [(front, low + 0.3, 0), (front, low, 0), (back, low, 0), (back, float(self.top(0, back)) - 0.02, 0)]
        self.fixed += [extruded(line(bay, 1), wide, 0, 'trim'), flat([(wide, y, z - 0.03) for y, z, _ in bay], (-1, 0, 0), 'trim')]
        self.single += box((0, (front + back) / 2, low + 0.13), (0.5, (back - front) * 0.7, 0.26), 'steel', taper=0.3)

    def bend(self, points):
        """Where each point of the car has got to."""
        x, y, z = points.T
        side, belt, moved = self.side, float(self.height(0)), points.copy()
        blows = (  # where, how far round, and by how much: front corner, rear corner, right door, left haunch
            ((side * 0.8, self.nose.y, 0.6), 0.62, (-0.08, 0.30, 0.05)), ((-side, self.tail.y, 0.8), 0.55, (0.12, -0.18, -0.05)),
            ((-side, 0.2, 0.55), 0.45, (0.15, 0, 0)), ((side, self.axle + 0.5, belt), 0.38, (-0.11, 0, -0.04)))
        for centre, reach, push in blows:
            moved += np.exp(-((points - centre) ** 2).sum(1) / reach**2)[:, None] * push
        # It has been on its roof, too.
        above = np.clip((z - belt) / ((self.roof or belt + 0.5) - belt), 0, 1.2)[:, None]
        over_driver = np.exp(-((x - 0.3) ** 2 + (y - self.seat[1] + 0.1) ** 2) / 0.7)[:, None]
        moved += above * (over_driver * (0, 0.03, -0.22) + (-0.05, 0, 0))
        return moved + 0.014 * np.column_stack([clouds(points + shift, 0.3) for shift in (0, 5, 9)])

    def heat(self, points):
        """Below 0 the paint has held: low down at the tail."""
        ragged = 0.06 * (clouds(points, 0.16) + clouds(points, 0.6))
        return (self.tail.y - points[:, 1]) * 0.30 + (points[:, 2] - self.sill) * 0.8 + ragged - 0.72

    def rims(self):
        rim, face, pieces = self.radius * self.wheel.rim, self.wheel.width / 2, []
        profile = [(0, -face), (rim, -face), (rim - 0.03, 0), (rim, face), (rim - 0.04, face - 0.06), (0, face - 0.02)]
        wheel = lathe(profile if self.detail == NEAR else profile[1::2], (12, 7, 5)[self.detail.level], 'cinder', smooth=False)
        for y, camber in ((-self.axle, -11), (self.axle, -4)):
            pieces += placed([wheel.copy(tint=lambda points: 0.5 + 0.2 * clouds(points, 0.2))], (self.track, y, self.radius), turn((0, 1, 0), camber))
        return paired(pieces)

    def loose(self):
        return {'Tyre' + side: (self.hubs()['F' + side], self.blown_tyre()) for side in 'LR'}

    def blown_tyre(self):
        outer, inner, face = self.radius, self.radius * self.wheel.rim, self.wheel.width / 2
        profile = [(inner, -face), (outer - 0.04, -face), (outer, 0), (outer - 0.04, face), (inner, face), (inner, -face)]
        tyre = lathe(profile, (12, 7, 4)[self.detail.level], 'tyre', smooth=False)
        return self.burnt(tyre)


class Hulk(Burnt):
    """Of a machine, whose class tells in `crash`, `torn` and `cold` how it came down."""

    def remains(self):
        pieces = self.body()
        for name, part in self.joints.items():
            pieces += self.torn(name, part)
        return self.charred(pieces)

    def bend(self, points):
        return self.crash(points) + self.dents * np.column_stack([clouds(points + shift, 0.45) for shift in (0, 5, 9)])

    def heat(self, points):
        *spot, reach = self.cold
        return np.linalg.norm(points - spot, axis=1) - reach + 0.16 * (clouds(points, 0.2) + clouds(points, 0.7))


def wreck_of(kind):
    return type(kind.__name__, (Wreck if issubclass(kind, Car) else Hulk, kind), {})
