"""A runabout: varnished deck, chrome, two good seats, and the short way round the harbour."""
import numpy as np
from scipy.interpolate import CubicSpline
from vehicles import interior
from vehicles.carving import BACK, SIDE, TOP, cut
from vehicles.curves import FAR, MID, NEAR, Line, lettering, line, stroke
from vehicles.forms import BEHIND, box, coloured, extruded, flat, hewn, lathe, placed, plate, pointing, sheet, tube, turn
from vehicles.loft import FINE, picked
from vehicles.machine import Machine

# From the stem to the transom: y, keel, chine (x, z), sheer (x, z).
RIBS = np.array([
    (-3.30, 0.96, 0.00, 0.99, 0.00, 1.16), (-3.05, 0.60, 0.10, 0.82, 0.36, 1.14), (-2.50, 0.26, 0.34, 0.60, 0.72, 1.10), (-1.50, 0.07, 0.68, 0.42, 1.00, 1.03),
    (-0.20, 0.00, 0.88, 0.31, 1.10, 0.95), (1.40, 0.01, 0.92, 0.27, 1.04, 0.88), (2.90, 0.05, 0.84, 0.27, 0.86, 0.84)])
CREW = -0.62, 0.98  # where the deck is open


class Speedboat(Machine):
    paints = 'F3EEE0', 'B9352E'
    seat = np.array([0.42, 0.28, 0.27])
    upholstery = 'cream'
    cold = 0, 2.8, 0.6, 1.2

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0
        self.curve = CubicSpline(np.linspace(0, 1, len(RIBS)), RIBS, bc_type='natural')
        self.hull()
        self.cockpit()
        self.screen()
        self.fittings()
        self.drive()
        self.livery()
        self.point('Seat', self.seat)
        self.point('Stand', (1.75, self.seat[1], 0.35))
        self.spot('Waterline', (0, 0, 0.40))
        self.spot('Engine', (0, 1.75, 0.95))

    # ---------- hull ----------
    def ribs(self, s):
        return self.curve(s[:, 0]).T

    def at(self, y):
        """The rib that stands there."""
        s = np.linspace(0, 1, FINE)
        return self.curve(np.interp(y, self.curve(s)[:, 0], s))

    def deck_height(self, x, s):
        _, _, _, _, side, sheer = self.ribs(s)
        return sheer + 0.075 * np.clip(side, 0, 1) * (1 - (x / np.maximum(side, 1e-6)) ** 2)

    def hull(self):
        s = np.linspace(0, 1, FINE)
        along = s[picked(self.curve(s), self.detail.error * 1.5, self.detail.span * 1.5)][:, None]
        along = Line(along, np.ones_like(along))
        across = line([(0, 0), (1, 0)], 1)

        def planks(lower, upper, flare=0.0):
            def place(s, up):
                ends = [np.column_stack([x if np.ndim(x) else np.full(len(s), x), self.ribs(s)[0], z]) for x, z in (lower(self.ribs(s)), upper(self.ribs(s)))]
                return ends[0] * (1 - up) + ends[1] * up + np.column_stack([flare * 4 * (up * (1 - up))[:, 0], 0 * up, 0 * up])
            return place

        rows = line([(0, 0), (0.5, 0), (1, 0)], 1) if self.detail == NEAR else across
        bottom = sheet(planks(lambda r: (0.0, r[1]), lambda r: (r[2], r[3])), along, across, 'SecondPaint')
        side = sheet(planks(lambda r: (r[2], r[3]), lambda r: (r[4], r[5]), -0.025), along, rows, 'Paint')
        self.lower = [bottom, side]

        def deck(s, share):
            _, _, _, _, wide, _ = self.ribs(s)
            x = wide * (1 - share[:, 0])
            return np.column_stack([x, self.ribs(s)[0], self.deck_height(x, s)])

        self.planking = [sheet(deck, along, line([(0, 0), (0.35, 0), (0.7, 0), (1, 0)][:: 1 if self.detail == NEAR else 3], 1), 'walnut')]
        _, keel, chine, chine_z, sheer, top = RIBS[-1]
        stern = [(0, keel), (chine, chine_z), (sheer, top), (0, top + 0.075 * sheer)]
        self.transom = [flat([(x, RIBS[-1, 0], z) for x, z in stern], BEHIND, 'walnut')]

    def cockpit(self):
        front, back = CREW
        opening = self.soft([(-0.5, front), (0.60, front), (0.80, front + 0.16), (0.80, back - 0.10), (0.62, back), (-0.5, back)], (0, 0.14, 0.14, 0.14, 0.14, 0))
        if self.detail == FAR:
            self.planking += [coloured(piece, 'seal') for piece in self.layer(TOP, opening, 'seal', on=self.planking)]
            return
        self.planking = cut(self.planking, TOP, opening)[1]
        floor, wide = self.seat[2] + interior.SOLES, 0.79
        tub = [(front - 0.03, 1.02, 0), (front + 0.10, 0.86, 0.05), (front - 0.02, floor + 0.18, 0), (front - 0.02, floor, 0), (back - 0.02, floor, 0), (back, 1.0, 0)]
        self.fixed += [extruded(line(tub, self.detail.error), wide, 0, 'dashboard')]
        wall = np.array([(wide, y, z) for y, z in ((front, floor), (back, floor), (back, 0.95), (front, 0.97))])
        self.fixed += [flat(wall, (-1, 0, 0), self.upholstery)]
        self.fixed += interior.chair(self.seat, self.upholstery, self.detail)
        for x in (0.5, 0.66):
            self.fixed += placed([lathe([(0.05, 0), (0, 0)], 8, 'dial')], (x - 0.36, front + 0.075, 0.93), pointing((0, 1, 0.4))) if self.detail == NEAR else []
        self.single += placed([lathe([(0.03, -0.36), (0.024, 0)], 4, 'trim')], self.seat + interior.WHEEL, pointing(interior.COLUMN))
        wheel = self.seat + interior.WHEEL
        self.part('Steering', wheel, placed(interior.steering_wheel(self.detail), wheel))
        for side, sign in (('L', 1), ('R', -1)):
            self.spot('Hand' + side, wheel + (sign * interior.WHEEL_RADIUS, 0, 0), on='Steering')

    def screen(self):
        """Two panes that meet in a point."""
        foot, head = np.array([(0, -0.98, 1.06), (0.82, -0.58, 0.985)]), np.array([(0, -0.70, 1.46), (0.74, -0.36, 1.36)])
        frame = [foot[1], head[1], head[0]]
        self.fixed += tube(frame, 0.018, 'chrome', self.detail, bend=0.05) + tube([foot[0], foot[1]], 0.016, 'chrome', self.detail)
        if self.detail != FAR:
            self.single += tube([foot[0], head[0]], 0.016, 'chrome', MID)
            normal = np.cross(foot[1] - foot[0], head[0] - foot[0])
            self.fixed.append(flat([*foot, *head[::-1]], normal, 'Glass'))

    def fittings(self):
        if self.detail == FAR:
            return
        self.single += hewn([(0, -3.20, 1.19), (0.05, -2.7, 1.19), (-0.05, -2.7, 1.19), (0, -3.20, 1.16), (0.05, -2.7, 1.15), (-0.05, -2.7, 1.15)], 'chrome', 0)
        self.fixed += box((0.55, -2.35, 1.135), (0.05, 0.20, 0.035), 'chrome') + box((0.62, 2.55, 0.89), (0.05, 0.20, 0.04), 'chrome')
        lamp = placed([lathe([(0, -0.10), (0.055, -0.06), (0.055, 0.04)], 8, 'enamel'), lathe([(0.05, 0.04), (0, 0.06)], 8, 'headlight')], (0.14, -2.55, 1.24), pointing((0, -1, 0)))
        self.fixed += lamp
        self.point('HeadLight', (0.14, -2.63, 1.24))
        staff = [(0, 2.72, 0.90), (0, 2.98, 1.62)]
        self.single += tube(staff, 0.014, 'trim', MID)
        cloth = np.array([(0, 2.97, 1.60), (0, 3.42, 1.50), (0, 3.30, 1.36), (0, 3.38, 1.22), (0, 2.87, 1.32)])
        for way in (1, -1):
            self.single += [flat(cloth[[0, 1, 2]], (way, 0, 0), 'SecondPaint'), flat(cloth[[0, 2, 4]], (way, 0, 0), 'SecondPaint'), flat(cloth[[4, 2, 3]], (way, 0, 0), 'SecondPaint')]
        # Lids over the engine, with vents.
        self.fixed += plate([(1.30, 0.955), (2.35, 0.915), (2.35, 0.955), (1.30, 0.995)], 0.50, 'oak', self.bevel * 0.5, at=0.27)
        for y in (1.5, 1.75, 2.0):
            self.fixed += box((0.27, y, 0.985), (0.30, 0.05, 0.03), 'chrome')
        rail = [self.on_side(y, self.at(y)[5] - 0.09) for y in np.linspace(-2.6, 2.85, 8)]
        self.fixed += tube(rail, 0.022, 'chrome', self.detail, bend=0.3)

    def drive(self):
        hub = np.array([0, 2.72, 0.02])
        sides = (8, 5, 4)[self.detail.level]
        screw = placed([lathe([(0.05, -0.08), (0.05, 0.05), (0, 0.12)], sides, 'brass')], hub, pointing(BEHIND))
        for i in range(3):
            blade = [(-0.02, -0.03, 0.03), (0.02, 0.03, 0.03), (-0.08, -0.05, 0.13), (0.08, 0.05, 0.13), (-0.04, -0.03, 0.19), (0.05, 0.03, 0.19), (0, 0.01, 0.1)]
            screw += placed(placed(hewn(blade, 'brass', 0), turned=turn((0, 1, 0), 120 * i)), hub)
        self.part('Propeller', hub, screw)
        self.part('Rudder', (0, 2.92, 0.1), plate([(2.90, 0.46), (3.06, 0.46), (3.14, -0.12), (2.94, -0.16)], 0.035, 'brass', 0))
        if self.detail != FAR:
            self.single += tube([hub, (0, 1.3, 0.08)], 0.022, 'brass', MID) + box((0, 2.94, 0.36), (0.08, 0.10, 0.2), 'brass')
        self.fixed += placed([lathe([(0.06, -0.06), (0.06, 0.06), (0.045, 0.06), (0, 0)], sides, 'chrome', smooth=False)], (0.46, 2.92, 0.50), pointing(BEHIND))
        self.spot('Exhaust', (0.46, 3.0, 0.5))

    def livery(self):
        """White seams between the planks, a stripe along the side, and a name."""
        if self.detail == FAR:
            return
        lengths = np.linspace(-3.15, 2.9, 12)
        seams = [stroke([(share * self.at(y)[4], y) for y in lengths], 0.012) for share in np.arange(0.08, 0.86, 0.14)]
        if self.detail == NEAR:
            self.flank += self.layer(TOP, seams, 'cream', on=self.planking, coat=1)
        edge = [(self.at(y)[4] + 0.02, y) for y in (-3.29, -3.2, -3.05, *lengths[1:], 2.95)]
        self.flank += self.layer(TOP, stroke(edge, 0.15), 'oak', on=self.planking, coat=2)
        self.stamp(SIDE, [(-2.9, 0.83), (-1.4, 0.70), (1.4, 0.60), (2.9, 0.58), (2.9, 0.52), (1.4, 0.54), (-1.4, 0.63), (-2.8, 0.76)], 'SecondPaint', until=MID)
        self.single += self.layer(BACK, lettering('SHORT CUT', (0, 0.66), 0.15, -1), 'gold', on=self.transom + [piece.mirror() for piece in self.transom], coat=2)

    def crash(self, points):
        """It ran on to a rock, which stove in the bow."""
        x, y, z = points.T
        stove = np.exp(-((x - 0.7) ** 2 + (y + 2.1) ** 2 + (z - 0.6) ** 2) / 0.35)
        return np.column_stack([x - 0.55 * stove, y + 0.2 * stove, z + 0.05 * np.abs(y) - 0.03 * x * y])

    def torn(self, name, part):
        return [] if name == 'Propeller' else part.pieces

    def body(self):
        self.flank += self.planking + self.transom
        self.planking, self.transom = [], []
        return super().body()
