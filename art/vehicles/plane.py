"""Aeroplanes: a round engine with a seat behind it."""
import numpy as np
from vehicles import interior
from vehicles.carving import SIDE, THROUGH, TOP, cut
from vehicles.curves import FAR, MID, NEAR, lettering, line, oval, rectangle, stroke
from vehicles.forms import AHEAD, box, coloured, extruded, flat, hewn, lathe, paired, placed, plate, pointing, sheet, tube, turn
from vehicles.loft import Loft
from vehicles.machine import Machine

AXIS = 1.46  # height of the engine's
PROPELLER, REACH = np.array([0, -2.98, AXIS]), 1.04
# Round a wing, from the trailing edge below to the leading edge and back over the top: shares of its chord and of its thickness.
PROFILE = [(1, 0, 0), (0.6, -0.25, 0.4), (0.12, -0.32, 0.12), (0, 0.05, 0.05), (0.14, 0.5, 0.12), (0.55, 0.5, 0.4), (1, 0, 0)]


def wing(stations, detail, colour):
    """stations: (x, leading edge, trailing edge, z, thickness), to the left."""
    rows = np.array(stations, float)
    along = line(np.column_stack([rows, [0.4] * len(rows)]), detail.error * 3, 99)
    around = line(PROFILE, detail.error * 1.5, scale=np.array([1.4, 0.2]))

    def place(row, share):
        x, front, back, z, thick = row.T
        return np.column_stack([x, front + (back - front) * share[:, 0], z + thick * share[:, 1]])

    surface = sheet(place, along, around, colour)
    x, front, back, z, thick = rows[-1]
    tip = flat([(x, front + (back - front) * share, z + thick * up) for share, up, _ in PROFILE[:-1]], (1, 0, 0), colour)
    return [surface, tip]


class Plane(Machine):
    paints = 'D9482B', 'F4EDDB'
    seat = np.array([0, 0.35, 1.16])
    upholstery = 'tanleather'
    cold = 0, 3.4, 1.7, 1.3
    number = '8'

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0
        self.fuselage()
        self.engine()
        self.wings()
        self.tail()
        self.cockpit()
        self.gear()
        self.livery()
        self.spot('SeatL', self.seat)
        self.spot('StandL', (0.95, 1.45, 0))
        self.spot('Engine', (0, -2.2, 2.0))
        self.spot('Exhaust', (0.5, -1.75, 1.0))

    def fuselage(self):
        self.hull = Loft([(-2.12, 0.62, 0.84, 2.08, 2), (-1.4, 0.60, 0.78, 2.12, 2.1), (-0.4, 0.54, 0.78, 2.13, 2.2), (0.8, 0.48, 0.88, 2.12, 2.2), (2.0, 0.31, 1.14, 2.0, 2.1),
                          (3.2, 0.15, 1.42, 1.86, 2), (3.95, 0, 1.64, 1.64, 2)], waist=0.5)
        self.lower = [self.hull.skin(self.detail, 'Paint')]

    def engine(self):
        """Nine cylinders in a ring, and a cowl round them."""
        sides = (22, 12, 7)[self.detail.level]
        cowl = [(0.66, -0.02), (0.70, 0.16), (0.70, 0.46), (0.62, 0.74), (0.50, 0.80), (0.46, 0.72), (0.46, 0.50)]
        at = np.array([0, -2.05, AXIS])
        self.single += placed([lathe(cowl if self.detail != FAR else [cowl[0], cowl[2], cowl[4]], sides, 'SecondPaint'), lathe([(0.60, 0.42), (0, 0.42)], sides, 'seal')], at, pointing(AHEAD))
        if self.detail == NEAR:
            for angle in np.radians(np.arange(0, 360, 40)):
                way = np.array([np.cos(angle), 0, np.sin(angle)])
                fins = [(0.085, 0.16), (0.085, 0.27), (0.06, 0.30), (0.06, 0.40)]
                self.single += placed([lathe(fins, 6, 'steel', smooth=False)], at + (0, -0.52, 0), pointing(way))
            self.single += placed([lathe([(0.17, 0.42), (0.15, 0.70), (0, 0.72)], 10, 'gunmetal')], at, pointing(AHEAD))
        if self.detail != FAR:
            for z in (-0.28, -0.12):
                self.fixed += placed([lathe([(0.055, -0.3), (0.055, 0), (0, -0.05)], 6, 'cinder')], (0.60, -1.72, AXIS + z), pointing((0.25, 1, 0)))
        hub = PROPELLER
        pieces = placed([lathe([(0.20, -0.10), (0.17, 0.08), (0.09, 0.24), (0, 0.30)], (12, 7, 5)[self.detail.level], 'Paint')], hub, pointing(AHEAD))
        for i in range(3):
            blade = [(x, y, z) for z, x, y in ((0.12, 0.05, 0.04), (0.12, -0.05, -0.04), (0.45, 0.12, 0.035), (0.45, -0.11, -0.035), (REACH - 0.16, 0.10, 0.015), (REACH - 0.16, -0.08, -0.015))]
            tip = [(0.10, 0.015, REACH - 0.16), (-0.08, -0.015, REACH - 0.16), (0.07, 0.01, REACH), (-0.04, -0.01, REACH), (0.01, 0.012, REACH - 0.1)]
            pieces += placed(placed(hewn(blade, 'rim_dark', 0) + hewn(tip, 'yellow', 0), turned=turn((0, 1, 0), 120 * i + 30)), hub)
        self.part('Propeller', hub, pieces)
        self.spot('PropellerDisc', hub)

    # ---------- wings ----------
    def wings(self):
        outline = [(0.30, -0.95, 0.95, 0.98, 0.26), (2.4, -0.84, 0.72, 1.13, 0.19), (3.7, -0.62, 0.46, 1.24, 0.12), (4.15, -0.34, 0.26, 1.28, 0.07)]
        pieces = wing(outline, self.detail, 'Paint')
        flap, self.wing = cut(pieces, THROUGH, [(2.35, 0.42), (3.72, 0.20), (3.72, 0.9), (2.35, 0.9)])
        hinge = (2.4, 0.42, 1.13)
        self.parts_on_both_sides('Flap.', hinge, flap)
        if self.detail != FAR:
            self.fixed += placed([lathe([(0.045, 0), (0.045, 0.42), (0.03, 0.42), (0, 0.38)], 7, 'gunmetal', smooth=False)], (1.75, -0.70, 1.08), pointing(AHEAD))
            self.fixed += placed([lathe([(0.05, -0.05), (0.05, 0.04), (0, 0.07)], 6, 'sea_glass')], (4.17, -0.02, 1.29))
        self.point('Muzzle', (1.75, -1.2, 1.08))

    def tail(self):
        fin, rudder = [(2.72, 1.90), (3.62, 1.70), (3.62, 2.72), (3.36, 2.74)], [(3.64, 1.50), (3.92, 1.56), (4.08, 2.24), (3.90, 2.74), (3.64, 2.74)]
        self.single += plate(fin, 0.09, 'Paint', self.bevel)
        self.part('Rudder', (0, 3.63, 2.0), plate(rudder, 0.075, 'SecondPaint', self.bevel * 0.8))
        surface = wing([(0.08, 2.95, 3.95, 1.74, 0.11), (1.05, 3.18, 3.86, 1.77, 0.08), (1.38, 3.40, 3.74, 1.78, 0.05)], self.detail, 'Paint')
        elevator, rest = cut(surface, THROUGH, rectangle(0.1, 2, 3.62, 4.2))
        self.fixed += rest
        self.part('Elevator', (0, 3.62, 1.75), paired(elevator))

    # ---------- cockpit ----------
    def cockpit(self):
        front, back = -0.28, 0.92
        opening = self.soft([(-0.4, front), (0.34, front), (0.38, front + 0.2), (0.36, back - 0.15), (0.28, back), (-0.4, back)], (0, 0.12, 0.1, 0.1, 0.12, 0))
        if self.detail == FAR:
            self.stamp(TOP, opening, 'seal', until=FAR)
            return
        self.doorway(TOP, opening, thick=0.2)
        floor, wide, rim = self.seat[2] + interior.SOLES, 0.37, 1.93
        tub = [(front - 0.02, rim, 0), (front - 0.25, floor + 0.3, 0), (front - 0.25, floor, 0), (back, floor, 0), (back + 0.02, rim - 0.06, 0)]
        self.fixed += [extruded(line(tub, self.detail.error), wide, 0, 'dashboard'), flat([(wide, front - 0.25, floor), (wide, back, floor), (wide, back, rim), (wide, front - 0.25, rim)], (-1, 0, 0), 'leather')]
        self.single += box(self.seat + (0, 0.28, 0.55), (0.46, 0.10, 0.80), self.upholstery, self.bevel, lean=10) + box(self.seat + (0, -0.02, 0.22), (0.46, 0.46, 0.16), self.upholstery, self.bevel)
        rim = [(0, front - 0.03, 2.135), (0.30, front - 0.02, 2.10), (0.39, front + 0.2, 2.055), (0.375, back - 0.15, 2.02), (0.24, back + 0.01, 2.075), (0, back + 0.02, 2.10)]
        self.fixed += tube(rim, 0.028, 'leather', self.detail, bend=0.1)
        head = Loft([(0.90, 0.16, 1.95, 2.44, 2.4), (1.05, 0.19, 1.95, 2.50, 2.2), (1.7, 0.14, 1.95, 2.32, 2), (2.6, 0, 1.93, 1.93, 2)])
        self.fixed += [head.skin(self.detail, 'SecondPaint')] + box((0.06, 0.90, 2.33), (0.14, 0.05, 0.2), 'leather', self.bevel * 0.7)
        panes = [((0, -0.62, 2.12), (0.21, -0.52, 2.10), (0.17, -0.28, 2.44), (0, -0.36, 2.47)), ((0.21, -0.52, 2.10), (0.37, -0.16, 2.05), (0.30, -0.04, 2.34), (0.17, -0.28, 2.44))]
        for a, b, c, d in np.array(panes):
            self.fixed.append(flat([a, b, c, d], np.cross(b - a, d - a), 'Glass'))
        self.fixed += tube([(0.37, -0.16, 2.05), (0.30, -0.04, 2.34), (0.17, -0.28, 2.44), (0, -0.36, 2.47)], 0.014, 'steel', MID, bend=0) + tube([(0.21, -0.52, 2.10), (0.17, -0.28, 2.44)], 0.012, 'steel', MID)
        hand = self.seat + interior.STICK
        foot = np.array([0, hand[1] + 0.02, floor])
        self.part('Stick', foot, tube([foot, hand - (0, 0, 0.05)], 0.014, 'trim', MID) + box(hand, (0.04, 0.05, 0.13), 'rubber'))
        self.spot('HandR', hand, on='Stick')
        self.spot('HandL', self.seat + interior.LEVER)

    # ---------- gear ----------
    legs = ('Gear.', (1.42, 0.30, 1.02), 0.30, 0.16, -0.05), ('GearF', (0, -1.55, 0.86), 0.25, 0.13, 0)

    def gear(self):
        """Each of `legs` has a hinge, the radius and width of its wheel, and how far that stands behind the hinge."""
        for name, hinge, radius, wide, lean in self.legs:
            hub = np.array([hinge[0], hinge[1] + lean, radius])
            leg = tube([hinge, hub + (0.09 * (hinge[0] > 0), 0, 0.26 * (hinge[0] == 0))], 0.045, 'steel', MID)
            sides = (14, 8, 5)[self.detail.level]
            wheel = [lathe([(0, -wide / 2), (radius * 0.55, -wide / 2), (radius * 0.86, -wide / 2), (radius, 0), (radius * 0.86, wide / 2), (radius * 0.55, wide / 2)], sides, 'tyre'),
                     lathe([(radius * 0.55, wide / 2), (0, wide / 2 + 0.02)], sides, 'steel')]
            if hinge[0]:
                if self.detail != FAR:
                    leg += plate([(hinge[1] + y, z) for y, z in ((-0.28, 0.30), (0.18, 0.30), (0.28, 0.96), (-0.24, 0.96))], 0.03, 'Paint', 0, at=hinge[0] + 0.14)
                self.parts_on_both_sides(name, hinge, leg)
                self.parts_on_both_sides('Wheel.', hub, placed(wheel, hub), name)
            else:
                if self.detail != FAR:
                    for x in (0.10, -0.10):
                        leg += plate([(hub[1] - 0.05, radius - 0.02), (hub[1] + 0.05, radius - 0.02), (hub[1] + 0.05, radius + 0.34), (hub[1] - 0.05, radius + 0.34)], 0.025, 'steel', 0, at=x)
                self.part(name, hinge, leg)
                self.part('WheelF', hub, placed(wheel, hub), name)

    # ---------- colours ----------
    def livery(self):
        """A cream flash along each side, bands round the wings, and a race number that can be read from the ground."""
        flash = [(-2.1, 1.36), (0.9, 1.42), (3.9, 1.66), (2.2, 1.68), (-0.2, 1.66), (-2.1, 1.62)]
        self.stamp(SIDE, flash, 'SecondPaint', until=FAR, coat=0.8)
        self.stamp(SIDE, stroke([(-2.1, 1.30), (0.9, 1.365), (3.7, 1.62)], 0.03), 'trim', until=MID)
        self.write('HL-OVER', 1.62, 1.555, 0.13, 'black')
        painted, self.wing = cut(self.wing, THROUGH, rectangle(3.30, 3.60, -1.2, 1.2))
        self.wing += [coloured(piece, 'SecondPaint') for piece in painted]
        self.fixed += self.wing
        if self.detail != FAR:
            disc = self.layer(TOP, oval((1.95, -0.02), 0.50, 0.50, 18), 'SecondPaint', on=self.wing)
            self.fixed += disc
            for way in (1, -1):
                digits = self.layer(TOP, lettering(self.number, (1.95, -0.02), 0.66, 1), 'black', on=self.wing, coat=3)
                self.single += digits if way == 1 else [piece.mirror() for piece in digits]

    # ---------- as a wreck ----------
    def crash(self, points):
        """On its belly, nose down, with one wing bent up."""
        x, y, z = points.T
        return np.column_stack([x, y + 0.25 * np.exp(-((y + 2.8) ** 2) / 0.3), z - 0.58 + 0.07 * (y + 0.5) + 0.20 * np.clip(-x - 1.6, 0, None) - 0.02 * np.abs(x)])

    def torn(self, name, part):
        return [] if 'Gear' in name or 'Wheel' in name else part.pieces
