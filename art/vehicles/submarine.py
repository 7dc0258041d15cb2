"""Submarines in the shape of a shark: its eyes are windows, its mouth holds the torpedoes, and its tail swings."""
import numpy as np
from vehicles import fittings as fit
from vehicles.carving import AROUND, FRONT, SIDE
from vehicles.curves import FAR, MID, NEAR, oval, shrunk, stroke
from vehicles.forms import AHEAD, BEHIND, UP, hewn, lathe, paired, placed, plate, pointing, tube, turn
from vehicles.loft import Loft
from vehicles.machine import Machine

JOINT = np.array([0, 2.75, 1.22])  # of the tail


class Shark(Machine):
    upholstery, cold = 'seat', (0, 3.5, 1.2, 1.6)
    eyes = 'pane'

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0
        self.hull = Loft([
            (-4.75, 0, 1.34, 1.34, 2), (-4.45, 0.33, 1.02, 1.52, 2), (-3.7, 0.72, 0.52, 1.86, 2.1), (-2.4, 1.04, 0.20, 2.20, 2.1), (-0.6, 1.13, 0.06, 2.30, 2.1),
            (1.2, 0.86, 0.26, 2.06, 2), (2.4, 0.50, 0.68, 1.76, 2), (3.0, 0.36, 0.84, 1.62, 2)], waist=0.48)
        self.lower = [self.hull.skin(self.detail, 'Paint')]
        self.fins()
        self.tail()
        self.face()
        self.livery()
        self.spot('Engine', (0, 1.9, 1.9))
        self.spot('Waterline', (0, 0, 1.70))
        self.spot('SeatL', (0, -2.2, 0.55))
        self.spot('StandL', (0, 0.9, 2.2))

    def fins(self):
        back = [(-0.62, 2.16), (1.42, 2.0), (1.50, 3.30), (1.20, 3.42), (0.92, 3.38)]
        self.single += plate(back, 0.24, 'Paint', 0.07 if self.detail == NEAR else 0)
        pectoral = [(x, y, z + up) for x, z, front, rear in ((0.70, 0.86, -1.95, -0.55), (2.15, 0.50, -0.75, -0.12)) for y, up in ((front, 0), (rear, 0), (front * 0.6 + rear * 0.4, 0.09 - 0.05 * (x > 1)))]
        self.fixed += hewn(pectoral, 'Paint', 0)
        pelvic = [(x, y, z + up) for x, z, front, rear in ((0.40, 0.72, 1.55, 2.35), (1.05, 0.52, 2.15, 2.52)) for y, up in ((front, 0), (rear, 0), (front * 0.6 + rear * 0.4, 0.06))]
        self.fixed += hewn(pelvic, 'Paint', 0)
        if self.detail != FAR:
            self.single += tube([(0, 0.62, 3.2), (0, 0.62, 3.78), (0, 0.46, 3.80)], 0.035, 'trim', MID, bend=0.08)

    def tail(self):
        stem = Loft([(2.45, 0.44, 0.76, 1.70, 2), (3.2, 0.29, 0.90, 1.55, 2), (4.1, 0.15, 1.04, 1.42, 2), (4.62, 0.10, 1.13, 1.33, 2)], waist=0.48)
        pieces = paired([stem.skin(self.detail, 'Paint')])
        bevel = 0.04 if self.detail == NEAR else 0
        pieces += plate([(3.95, 1.34), (4.62, 1.30), (5.62, 2.66), (5.28, 2.70)], 0.13, 'Paint', bevel)
        pieces += plate([(4.05, 1.14), (4.60, 1.16), (5.20, 0.30), (4.96, 0.28)], 0.11, 'Paint', bevel)
        self.part('Tail', JOINT, pieces)
        hub, sides = np.array([0, 4.72, 1.23]), (10, 6, 4)[self.detail.level]
        screw = placed([lathe([(0.11, -0.12), (0.11, 0.05), (0, 0.22)], sides, 'brass')], hub, pointing(BEHIND))
        for i in range(4):
            blade = [(x, y, z) for x, y, z in ((-0.05, -0.05, 0.06), (0.05, 0.05, 0.06), (-0.15, -0.09, 0.30), (0.15, 0.09, 0.30), (-0.09, -0.07, 0.42), (0.09, 0.05, 0.42), (0, 0.02, 0.25))]
            screw += placed(placed(hewn(blade, 'brass', 0), turned=turn((0, 1, 0), 90 * i + 20)), hub)
        self.part('Propeller', hub, screw, 'Tail')

    def face(self):
        """An overbite with torpedoes in it."""
        mouth = [(-4.62, 1.10), (-4.10, 0.98), (-3.35, 0.96), (-3.10, 0.86), (-3.42, 0.80), (-4.05, 0.72), (-4.5, 0.90)]
        self.stamp(AROUND, mouth, 'seal', until=FAR)
        self.bite()
        self.look()
        gills = [[(y, 0.95), (y + 0.05, 0.95), (y + 0.16, 1.55), (y + 0.10, 1.55)] for y in (-2.62, -2.42, -2.22, -2.02)]
        self.stamp(SIDE, gills, 'seal', until=MID)
        for side, sign in (('L', 1), ('R', -1)):
            at, sides = np.array([sign * 0.46, -3.35, 0.44]), (10, 6, 4)[self.detail.level]
            self.single += placed([lathe([(0, -0.75), (0.10, -0.6), (0.14, -0.4), (0.14, 0.36), (0.11, 0.36)], sides, 'gunmetal', smooth=False),
                                   lathe([(0.11, 0.34), (0.08, 0.46), (0, 0.52)], sides, 'red')], at, pointing(AHEAD))
            self.spot('Muzzle' + side, at + (0, -0.6, 0))
        fit.round_lamp(self, FRONT, 0.27, 1.42, 0.07, 'headlight', out=0.02, depth=0.1)

    def bite(self):
        """Two rows of teeth."""
        gum, lip = np.array([(-4.42, 1.04), (-4.10, 0.975), (-3.42, 0.955)]), np.array([(-4.30, 0.80), (-4.02, 0.735), (-3.45, 0.81)])
        along = np.linspace(0, 1, 9)
        for line, sign in ((gum, -1), (lip, 1)):
            spots = np.column_stack([np.interp(along, (0, 0.4, 1), line[:, k]) for k in (0, 1)])
            teeth = [[a, b, ((a + b) / 2) + (0, sign * 0.085)] for a, b in zip(spots, spots[1:])]
            self.stamp(AROUND, teeth, 'white', until=MID, coat=3)

    def look(self):
        """Windows that frown."""
        eye = np.array([(-0.30, -0.04), (-0.14, 0.09), (0.24, 0.20), (0.34, 0.06), (0.16, -0.10), (-0.10, -0.12)]) + (-3.62, 1.46)
        self.stamp(SIDE, shrunk(eye, -0.045), 'trim', until=MID)
        self.stamp(SIDE, eye, self.eyes, until=FAR, coat=2)

    def livery(self):
        raise NotImplementedError

    def crash(self, points):
        """Its back is broken, and it lies on its side."""
        x, y, z = points.T
        stove = np.exp(-((x - 1.1) ** 2 + (y + 1.0) ** 2 + (z - 1.3) ** 2) / 0.6)
        return np.column_stack([x - 0.55 * stove, y, z - 0.16 * np.clip(y - 0.4, 0, None) + 0.05 * np.abs(y)]) @ turn((0, 1, 0), 8).T

    def torn(self, name, part):
        return placed(part.pieces, turned=turn(UP, 14), about=JOINT)


class SilentPartner(Shark):
    """The Committee's, and dressed like it: pinstripes, a white shirt front, portholes with the light on."""

    paints = '454B55', 'E9E7E0'
    eyes = 'lamp_warm'

    def livery(self):
        belly = [(-4.9, 1.06), (-4.0, 0.70), (-2.4, 0.72), (0.4, 0.66), (2.2, 0.96), (3.2, 1.05), (3.2, 0), (-4.9, 0)]
        self.stamp(AROUND, belly, 'SecondPaint', until=FAR, coat=0.6)
        lines = [[(-3.05 + 0.25 * i, z), (-0.6, z + 0.05), (1.3, z * 0.9 + 0.17), (2.9, 1.23 + (z - 1.3) * 0.42)] for i, z in enumerate(np.arange(0.92, 2.2, 0.16))]
        self.stamp(SIDE, [stroke(line, 0.014) for line in lines], 'silver', until=MID, coat=0.9)
        for y in (-1.35, -0.55, 0.25):
            self.stamp(SIDE, oval((y, 1.38), 0.19, 0.19, 12), 'brass', until=MID, coat=2)
            self.stamp(SIDE, oval((y, 1.38), 0.145, 0.145, 12), 'lamp_warm', until=FAR, coat=3)
        if self.detail != FAR:
            # A folded handkerchief, as others have in a breast pocket.
            self.stamp(SIDE, [(-1.98, 1.78), (-1.72, 1.78), (-1.72, 1.92), (-1.79, 2.02), (-1.85, 1.93), (-1.92, 2.01)], 'red', until=MID, coat=2)
