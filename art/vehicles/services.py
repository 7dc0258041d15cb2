"""Cabs, the Constabulary and St. Bramble's."""
import numpy as np
from vehicles import fittings as fit
from vehicles.brindle import Cloudbank, Mist
from vehicles.car import Car
from vehicles.carving import AROUND, BACK, FRONT, SIDE, TOP, cut
from vehicles.curves import FAR, MID, NEAR, lettering, oval, rectangle
from vehicles.fittings import BRIGHT
from vehicles.forms import BEHIND, box, coloured, lathe, placed, pointing
from vehicles.mudlark import Ridge
from vehicles.pike_lowe import Sports, diffuser, wing
from vehicles.shell import End, Row, Shell
from vehicles.wheels import Wheel

CONSTABULARY = '24457A', 'F2F4F7'


class Cab(Car):
    """Tall enough for a hat, with a chequered belt and a lit sign."""

    number, front_plate, back_plate = 'TL ###', (0.36, 0.05), (0.64, 0.008)
    paints = '0F8F8A', 'F2C230'
    side, sill = 0.90, 0.21
    nose, tail = End(-2.12, 0.07, 0.14, 0.26), End(2.30, 0.07, 0.07, 0.24)
    rows = [Row(0, 0.06, 0.10, 0.12), Row(0.32, -0.005, 0, 0, 0.18), Row(0.76, 0.005, 0.02, 0.01, 0.14), Row(1, 0.04, 0.10, 0.10, 0.09)]
    waist, crown = [(-2.2, 0.87), (-1.6, 0.96), (-0.9, 1.01), (1.4, 1.03), (2.0, 1.0), (2.35, 0.92)], 0.06
    screen, rear = End(-1.0, 0.02, 0.15, 0.14), End(1.78, 0.04, 0.08, 0.2)
    roof, rake, lean, roof_edge, roof_arch = 1.68, (0.42, 0.34), 0.12, 0.12, 0.04
    cabin_colour, window_levels, rear_window = 'SecondPaint', (0.11, 0.79), (0.2, 0.75, 0.22)
    side_windows, last_pillar = [(-9, 0.24), (0.33, 9)], 0.33
    seat, door, rear_door, cabin_end = (0.37, -0.02, 0.15), (-0.84, 0.285), 1.22, 1.05
    wheel = Wheel(colour='SecondPaint', rim=0.62, cap=0.5)
    mirror_colour = 'SecondPaint'

    def face(self):
        mouth = self.soft([(-0.2, 0.55), (0.40, 0.55), (0.36, 0.80), (-0.2, 0.82)], (0, 0.04, 0.12, 0))
        fit.grille(self, mouth, uprights=np.arange(0.04, 0.3, 0.08))
        fit.round_lamp(self, FRONT, 0.61, 0.73, 0.105, 'headlight', out=0.05, depth=0.22, housing='Paint')
        fit.lens(self, FRONT, rectangle(0.54, 0.68, 0.545, 0.58), 'turn_light')
        fit.bumper(self, FRONT, BRIGHT, 0.40, 0.48, out=0.045)
        fit.bonnet(self, wide=0.5)
        fit.wipers(self)

    def stern(self):
        fit.lens(self, BACK, self.patch(0.50, 0.73, 0.68, 0.78, 0.04), 'tail_light', BRIGHT, 0.018)
        fit.bumper(self, BACK, BRIGHT, 0.41, 0.49, out=0.045)
        fit.boot_lid(self, wide=0.5)
        fit.exhaust(self)

    def livery(self):
        belt = rectangle(-1.7, 1.95, 0.775, 0.865)
        self.stamp(SIDE, belt, 'SecondPaint', until=FAR, coat=0.8)
        fit.chequers(self, self.door[0], self.rear_door, 0.775, (0.115, 0.045), 'black')
        self.write('TIDEWATER', -0.28, 0.60, 0.115, 'yellow')
        fit.skirts(self)
        self.sign()

    def sign(self):
        y, z = -0.10, self.roof + 0.085
        lamp = box((0, y, z), (0.62, 0.22, 0.22), 'headlight', 0.025 if self.detail == NEAR else 0, taper=0.16)
        self.single += lamp
        if self.detail != FAR:
            # The views tell nose from tail by the sign of y.
            for view, way, shift in ((FRONT, 1, -1), (BACK, -1, 1)):
                letters = self.layer(view, lettering('CAB', (0, z + 0.008), 0.135, way), 'black', on=[lamp[0].moved((0, shift, 0))])
                self.single += [piece.moved((0, -shift, 0)) for piece in letters]


class Constable(Mist):
    """A Mist in uniform: white doors, a chequered band, blue lights."""

    number = 'HC ###'
    paints, cabin_colour = CONSTABULARY, 'SecondPaint'
    wheel = Wheel(colour='rim_dark', cap=0.5)

    def livery(self):
        doors, bonnet = rectangle(-0.86, 0.88, 0.29, 0.93), [(-0.1, -1.98), (0.50, -1.95), (0.60, -1.12), (-0.1, -1.14)]
        self.stamp(SIDE, doors, 'SecondPaint', until=FAR, coat=0.8)
        self.stamp(TOP, bonnet, 'SecondPaint', until=FAR, coat=0.8)
        fit.chequers(self, -0.86, 0.88, 0.30, (0.22, 0.085), 'Paint')
        self.write('POLICE', 0, 0.625, 0.20, 'police_dark', until=MID)
        fit.light_bar(self, y=0.10)
        fit.skirts(self)


class PursuitConstable(Sports):
    """Pike & Lowe built it, and apologised to their customers."""

    number, front_plate, back_plate = 'HC ###', (0.49, 0.01), (0.62, 0.015)
    paints = '1B2F58', CONSTABULARY[1]
    side, axle, track, radius, sill, haunch = 0.95, 1.40, 0.80, 0.345, 0.17, 0.025
    nose, tail = End(-2.30, 0.06, 0.14, 0.12), End(2.32, 0.06, 0.05, 0.10)
    rows = [Row(0, 0.04, 0.03, 0.18), Row(0.22, 0.04, 0.05, 0.08), Row(0.74, 0, 0, 0), Row(1, 0.06, 0.0, 0.0, 0.04)]
    waist, crown = [(-2.4, 0.77), (-1.7, 0.87), (-0.9, 0.93), (0.8, 0.97), (1.6, 1.02), (2.3, 1.02)], 0.04
    screen, rear = End(-0.98, 0.03, 0.22, 0.10), End(1.96, 0.12, 0.08, 0.12)
    roof, rake, lean = 1.45, (0.76, 0.98), 0.20
    side_windows, last_pillar, rear_window = [(-9, 0.38), (0.45, 9)], 0.56, (0.26, 0.86, 0.14)
    seat, door, cabin_end, handles, upholstery = (0.40, 0.10, 0.04), (-0.74, 0.415), 0.70, 'trim', 'coal'
    wheel = Wheel(width=0.28, rim=0.72, colour='rim_dark', spokes=6, spoke_width=0.07)

    def face(self):
        fit.grille(self, [(-0.1, 0.55), (0.84, 0.57), (0.84, 0.73), (-0.1, 0.74)], frame=None)
        frown = [(0.50, 0.615), (0.80, 0.62), (0.81, 0.71), (0.44, 0.675)]
        fit.lens(self, FRONT, frown, 'headlight')
        intake = [(-0.1, 0.27), (0.66, 0.27), (0.56, 0.44), (-0.1, 0.44)]
        self.stamp(FRONT, intake, 'seal', until=MID)
        fit.push_bar(self, low=0.32, high=0.72, wide=0.32)
        fit.wipers(self)

    def stern(self):
        self.stamp(BACK, rectangle(-0.1, 0.84, 0.78, 0.94), 'seal', until=MID)
        fit.lens(self, BACK, [(0.22, 0.83), (0.80, 0.81), (0.80, 0.91), (0.18, 0.90)], 'tail_light')
        diffuser(self, high=0.44)
        wing(self, y=2.16, z=1.17, wide=0.78, chord=0.22, colour='Paint')
        fit.exhaust(self, 0.5, twin=True, radius=0.045, z=0.34)

    def livery(self):
        flash = [(-0.92, 0.30), (0.55, 0.30), (1.0, 0.82), (2.1, 0.86), (2.1, 0.94), (-0.40, 0.84)]
        slash = [(-1.06, 0.42), (-0.86, 0.42), (-0.46, 0.835), (-0.66, 0.83)]
        arrow = [(-0.1, -2.2), (0.16, -2.2), (0.42, -1.0), (-0.1, -1.0)]
        self.stamp(SIDE, flash, 'SecondPaint', until=FAR, coat=0.8)
        self.stamp(SIDE, slash, 'lime', until=MID)
        self.stamp(TOP, arrow, 'SecondPaint', until=FAR, coat=0.8)
        self.write('POLICE', 0.04, 0.555, 0.20, 'police_dark', until=MID)
        fit.light_bar(self, y=0.30, wide=0.52)


class ShorePatrol(Ridge):
    """A Ridge with a lifebelt where the spare wheel was."""

    number = 'HC ###'
    paints = CONSTABULARY

    def kit(self):
        door_and_band = [(-0.72, 0.53), (0.70, 0.53), (0.86, 0.975), (2.05, 0.975), (2.05, 1.185), (-0.72, 1.185)]
        self.stamp(SIDE, door_and_band, 'SecondPaint', until=FAR, coat=0.8)
        self.write('POLICE', 0, 0.77, 0.21, 'police_dark', until=MID)
        self.write('SHORE PATROL', 1.17, 1.075, 0.115, 'police_dark')
        fit.light_bar(self, y=-0.15, wide=0.66)
        fit.push_bar(self, low=0.62, high=1.12, wide=0.42)

    def spare_wheel(self):
        ring = [(0.27, 0), (0.35, 0.03), (0.35, 0.10), (0.27, 0.14), (0.19, 0.10), (0.19, 0)]
        belt = lathe(ring if self.detail == NEAR else ring[1::2], (16, 8, 8)[self.detail.level], 'orange')
        middles = belt.points[belt.triangles].mean(1)
        bands = np.floor(np.arctan2(middles[:, 2], middles[:, 1]) / (np.pi / 4)) % 2 == 0
        pieces = [belt.only(belt.triangles[~bands]), coloured(belt.only(belt.triangles[bands]), 'white')]
        self.single += placed(pieces, (0, self.tail.y, 1.0), pointing(BEHIND))


class Ambulance(Cloudbank):
    """A Cloudbank's cab before a ward on wheels. Its sign is a blackberry."""

    number = 'SB ###'
    paints = 'F4F2EA', '2E8B57'
    rear, roof, rake, roof_edge, window_levels, last_pillar = End(0.30, 0, 0, 0.03), 2.02, (0.60, 0.0), 0.08, (0.09, 0.83), 0.1
    WARD_SIDE, WARD_FRONT, WARD_ROOF = 1.04, 0.02, 2.42

    def cut_arches(self):
        self.add_ward()
        super().cut_arches()

    def add_ward(self):
        rows = [Row(0, 0, 0, 0), Row(1, 0, 0, 0, 0.08)]
        ends = End(self.WARD_FRONT, 0, 0, 0.07), End(self.tail.y + 0.04, 0, 0, 0.07)
        ward = Shell(self.WARD_SIDE, *ends, rows, lambda x, y: self.sill - 0.01 + 0 * x, lambda x, y: self.WARD_ROOF - 0.02 * x**2)
        cab = cut(self.lower, AROUND, rectangle(-9, self.WARD_FRONT + 0.1, -1, 9))[0]
        self.lower = cab + [ward.skin(self.detail, 'Paint')]
        self.shells.append(ward)

    def flank_at(self, y, z):
        return np.where(y > 0, self.WARD_SIDE, super().flank_at(y, z))

    def stern(self):
        window, board = self.patch(0.10, 0.62, 1.50, 2.0, 0.06), rectangle(-0.1, 0.76, 0.84, 1.30)
        self.stamp(BACK, window, 'pane', 0.005, until=FAR, edge='seal', slope=0.016)
        self.stamp(BACK, board, 'yellow', until=FAR, coat=0.8)
        chevrons = [[(x, 1.30), (x + 0.15, 1.30), (x + 0.45, 0.84), (x + 0.30, 0.84)] for x in (0.005, 0.305)]
        self.stamp(BACK, chevrons, 'coral', until=MID, coat=1.6)
        between_doors, round_doors = [(0.001, 0.56), (0.001, 2.16)], [(-0.1, 2.16), (0.77, 2.16), (0.77, 0.56)]
        for gap in (between_doors, round_doors):
            self.seam(BACK, gap)
        fit.lens(self, BACK, rectangle(0.83, 0.95, 0.72, 1.0), 'tail_light')
        fit.lens(self, BACK, rectangle(0.83, 0.95, 1.015, 1.12), 'turn_light')
        step = box((0, self.tail.y + 0.09, 0.42), (1.9, 0.24, 0.10), 'trim')
        self.single += step
        fit.exhaust(self)

    def livery(self):
        bands = [rectangle(self.door[0], 0, 0.84, 1.04), rectangle(0.06, self.tail.y, 0.84, 1.30)]
        self.stamp(SIDE, bands, 'yellow', until=FAR, coat=0.8)
        fit.chequers(self, 0.06, self.tail.y, 0.84, (0.38, 0.23), 'SecondPaint')
        self.write('AMBULANCE', 1.70, 1.66, 0.215, 'SecondPaint', until=MID)
        self.write("ST. BRAMBLE'S", 1.70, 1.95, 0.13, 'plum')
        self.berry(0.48, 1.74)
        self.beacon_pods()
        fit.skirts(self, 0.07)

    def berry(self, y, z):
        rows = (2, 3, 3, 2)
        drupes = [(y + (i - (count - 1) / 2) * 0.104, z + 0.09 - row * 0.1) for row, count in enumerate(rows) for i in range(count)]
        self.stamp(SIDE, [oval(centre, 0.049, 0.049, 7) for centre in drupes], 'plum')
        leaves = [[(y, z + 0.14), (y + way * 0.12, z + 0.15), (y + way * 0.22, z + 0.28), (y + way * 0.06, z + 0.26)] for way in (-1, 1)]
        self.stamp(SIDE, leaves, 'SecondPaint')

    def beacon_pods(self):
        """A lens on the front and on the back corner of each side."""
        for side, sign in (('L', 1), ('R', -1)):
            at = np.array([sign * 0.76, self.WARD_FRONT + 0.02, self.WARD_ROOF - 0.13])
            lenses = [box((0, y, 0), (0.60, 0.20, 0.15), 'Beacon' + side, 0.03)[0] for y in (0, self.tail.y - 0.03)]
            self.beacons[side] = at, lenses
