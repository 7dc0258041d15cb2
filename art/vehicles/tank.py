"""The Reserve's tank and its relations: one hull, with a turret, a gun and colours for each."""
import numpy as np
from vehicles import fittings as fit
from vehicles import tracks
from vehicles.carving import BACK, FRONT, SIDE, TOP
from vehicles.curves import FAR, MID, NEAR, lettering, oval, rectangle
from vehicles.forms import AHEAD, UP, box, flat, halved, hewn, lathe, paired, placed, plate, pointing, tube, turn
from vehicles.machine import Machine
from vehicles.services import CONSTABULARY

DECK = 1.50
TRACK, TRACK_WIDE = 1.36, 0.50
WHEEL, WHEELS = 0.33, np.linspace(-1.95, 1.95, 6)
IDLER, SPROCKET = (-2.72, 0.74, 0.28), (2.72, 0.74, 0.30)
RING = np.array([0, 0.15, DECK])  # of the turret
RIM = 1.22  # from a commander's soles to the edge of the hatch


class Tank(Machine):
    paints = '6C7A63', 'F07A22'
    materials = dict(TrackL=tracks.MATERIAL, TrackR=tracks.MATERIAL)
    upholstery = 'seat'
    barrel = 0.105, 3.25  # radius and length
    trunnion = np.array([0, -0.85, 1.93])
    number = '412'
    is_manned = True  # else the hatch is shut and nothing is stowed on the hull
    cold, dents = (0, 2.6, 0.9, 1.3), 0

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0.02 if self.detail == MID else 0
        self.shape()
        self.running_gear()
        self.lights()
        self.deck()
        self.tower()
        self.gun()
        self.livery()
        self.spot('Engine', (0, 2.1, DECK))
        self.spot('Exhaust', (0.7, 3.15, 1.18))
        self.point('Stand', (2.3, 0.4, 0))

    def shape(self):
        hull = [(-3.12, 0.94), (-2.72, 0.52), (2.75, 0.50), (3.06, 0.86), (3.02, 1.44), (-1.62, DECK)]
        self.lower = halved(plate(hull, 2.16, 'Paint', self.bevel))
        shelf = [(-2.62, 1.10), (3.06, 1.10), (3.0, 1.42), (-1.66, DECK - 0.01), (-2.42, 1.26)]
        self.lower += plate(shelf, 0.60, 'Paint', self.bevel, at=1.36)
        guard = [(x, y, z) for x in (1.07, 1.66) for y, z in ((-2.50, 1.20), (-3.02, 1.02), (-3.20, 0.84), (-3.17, 0.82), (-2.98, 0.97), (-2.50, 1.13))]
        self.fixed += hewn(guard, 'Paint', 0)
        self.skirts = []
        ends = np.linspace(-2.45, 2.60, 5)
        for front, back in zip(ends, ends[1:]):
            low = 0.66
            outline = [(front + 0.012, low), (back - 0.012, low), (back - 0.012, 1.16), (front + 0.012, 1.16)]
            if front == ends[0]:
                outline = [(front + 0.30, low), *outline[1:], (front, low + 0.28)]
            self.skirts += plate(outline, 0.05, 'Paint', 0.012 if self.detail == NEAR else 0, at=1.69)
        self.lower += self.skirts

    # ---------- below ----------
    def running_gear(self):
        wheels = [(y, WHEEL + 0.05, WHEEL) for y in WHEELS]
        course = [IDLER, *wheels, SPROCKET]
        for side, sign in (('L', 1), ('R', -1)):
            belt = tracks.belt(course, sign * TRACK, TRACK_WIDE, 0.05, 'Track' + side, self.detail)
            self.part('Track' + side, (sign * TRACK, 0, 0), belt)
        for i, (y, z, radius) in enumerate(wheels):
            self.parts_on_both_sides(f'Wheel.{i}', (TRACK, y, z), placed(self.wheel(radius), (TRACK, y, z)))
        for name, (y, z, radius) in dict(Idler=IDLER, Sprocket=SPROCKET).items():
            self.parts_on_both_sides(name + '.', (TRACK, y, z), placed(self.cog(radius), (TRACK, y, z)))
        if self.detail != FAR:
            self.fixed += [piece for y in WHEELS for piece in box((1.08, y + 0.12, 0.48), (0.12, 0.34, 0.12), 'trim')]

    def wheel(self, radius):
        sides, face = (14, 8, 5)[self.detail.level], 0.20
        if self.detail == FAR:
            return [lathe([(radius, face), (0, face)], sides, 'Paint')]
        tyre = [(radius, -face), (radius, face), (radius * 0.80, face)]
        disc = [(radius * 0.80, face - 0.01), (radius * 0.38, face - 0.09), (radius * 0.30, face - 0.01), (0, face)]
        return [lathe(tyre, sides, 'tyre', smooth=False), lathe(disc if self.detail == NEAR else [disc[0], disc[-1]], sides, 'Paint', smooth=False)]

    def cog(self, radius):
        sides = (12, 7, 4)[self.detail.level]
        pieces = [lathe([(radius + 0.02, -0.14), (radius + 0.02, 0.16), (radius * 0.5, 0.20), (0, 0.20)], sides, 'gunmetal', smooth=False)]
        if self.detail == NEAR:
            for i in range(6):
                pieces += placed(box((0.21, 0, radius * 0.72), (0.03, 0.05, 0.05), 'steel'), turned=turn((1, 0, 0), 60 * i))
        return pieces

    # ---------- on the hull ----------
    def lights(self):
        lamp = np.array([1.30, -2.62, 1.28])
        fit.lamp_at(self, lamp, np.array(AHEAD), 0.095, 'headlight', depth=0.13, housing='trim')
        if self.detail != FAR:
            self.fixed += tube([lamp + (0.13, 0.05, -0.12), lamp + (0.13, -0.10, 0.10), lamp + (-0.13, -0.10, 0.10), lamp + (-0.13, 0.05, -0.12)], 0.014, 'trim', MID, bend=0.05)
        self.fixed += box((1.42, 3.03, 1.27), (0.20, 0.05, 0.10), 'tail_light')
        for name in ('TailLight', 'BrakeLight'):
            self.point(name, (1.42, 3.07, 1.27))

    def deck(self):
        """Grilles over the engine, a driver's hatch, and everything that the Reserve was issued with."""
        slats = [rectangle(0.12, 0.86, y, y + 0.07) for y in np.arange(1.70, 2.75, 0.14)]
        self.stamp(TOP, slats, 'seal', until=MID)
        self.stamp(BACK, [rectangle(0.42, 0.96, z, z + 0.05) for z in (0.98, 1.07, 1.16, 1.25)], 'seal', until=NEAR)
        if self.detail == FAR:
            return
        hatch = placed([lathe([(0.29, 0), (0.27, 0.05), (0, 0.06)], 10 if self.detail == NEAR else 6, 'Paint', smooth=False)], (0.58, -1.22, DECK - 0.01), pointing(UP))
        self.single += hatch
        self.single += box((1.42, 1.6, 1.52), (0.40, 1.7, 0.20), 'Paint', self.bevel)
        for x in (0.56, 0.68):
            self.fixed += plate([(-3.02, 0.98), (-3.20, 0.92), (-3.20, 0.80), (-3.02, 0.76)], 0.045, 'trim', at=x)
        if not self.is_manned:
            return
        cable = [self.on_top(x, y) + (0, 0, 0.02) for x, y in ((0.10, -2.75), (0.45, -2.55), (0.78, -2.05), (0.80, -1.55))]
        self.single += tube(cable, 0.022, 'steel', MID, bend=0.2)
        self.single += box((-1.36, 1.75, 1.56), (0.42, 0.75, 0.22), 'khaki', self.bevel) + box((-1.36, 0.95, 1.54), (0.36, 0.60, 0.18), 'oak')

    # ---------- turret ----------
    low = (0.60, -1.12), (1.12, -0.30), (1.12, 1.00), (0.74, 1.50)
    high = (0.46, -0.66), (0.86, -0.12), (0.88, 0.92), (0.60, 1.26)
    roof = 2.24
    hatch = 0.44, 0.42

    def tower(self):
        shell = [(side * x, y, z) for ring, z in ((self.low, DECK + 0.07), (self.high, self.roof)) for x, y in ring for side in (1, -1)]
        self.turret = halved(hewn(shell, 'Paint', self.bevel * 1.3))
        rest = placed([lathe([(0.98, 0), (0.98, 0.09)], (20, 10, 6)[self.detail.level], 'trim')], RING, pointing(UP))
        x, y = self.hatch
        rim = np.array([x, y, self.roof])
        sides = (14, 8, 5)[self.detail.level]
        rest += placed([lathe([(0.36, -0.03), (0.34, 0.13), (0.27, 0.13), (0.27, 0.05)], sides, 'Paint', smooth=False), lathe([(0.27, 0.05), (0, 0.05)], sides, 'seal')],
                       rim, pointing(UP))
        # It opens aside, so that whoever looks over his shoulder still sees him.
        at, way = ((0.42, 0, 0.36), (1, 0, 0.2)) if self.is_manned else ((0, 0, 0.16), UP)
        lid = placed([lathe([(0, -0.03), (0.30, -0.03), (0.30, 0.02), (0, 0.04)], sides, 'Paint', smooth=False)], rim + at, pointing(way))
        if self.detail != FAR:
            rest += lid + box(rim + (0.37, 0, 0.10), (0.10, 0.12, 0.10), 'trim')
            rest += self.kit()
        on_turret = dict(on='Turret')
        self.spot('SeatL', rim + (0, 0, 0.13 - RIM), **on_turret)
        self.spot('HandL', rim + (0.22, -0.24, 0.15), **on_turret)
        self.spot('HandR', rim + (-0.22, -0.24, 0.15), **on_turret)
        self.part('Turret', RING, rest)
        self.second_gun(np.array([-0.46, 0.10, self.roof]))

    def kit(self):
        """Smoke launchers, a basket of bundles, periscopes and the aerial."""
        pieces, (wide, front), back = [], self.low[1], self.low[-1][1] + 0.42
        launcher = lathe([(0.05, -0.10), (0.05, 0.10), (0.035, 0.10), (0, 0.06)], 6, 'trim', smooth=False)
        for side in (1, -1):
            for i in range(3):
                spot = (side * (wide - 0.32 + 0.10 * i), front - 0.42 + 0.16 * i, 1.98)
                pieces += placed([launcher], spot, pointing((side * (0.45 + 0.22 * i), -1, 0.5)))
        basket = [(-0.80, back - 0.5, 1.72), (-0.80, back, 1.72), (0.80, back, 1.72), (0.80, back - 0.5, 1.72)]
        for z in (0, 0.26):
            pieces += tube(np.add(basket, (0, 0, z)), 0.02, 'trim', MID, bend=0)
        for x in (-0.8, -0.27, 0.27, 0.8):
            pieces += tube([(x, back, 1.70), (x, back, 2.0)], 0.016, 'trim', FAR)
        pieces += placed([lathe([(0, -0.42), (0.13, -0.42), (0.13, 0.42), (0, 0.42)], 8, 'khaki', smooth=False)], (0.22, back - 0.24, 1.86))
        pieces += box((-0.50, back - 0.24, 1.84), (0.42, 0.34, 0.22), 'reserve_dark', self.bevel)
        pieces += tube([(-0.66, 1.02, self.roof - 0.02), (-0.68, 1.10, self.roof + 1.15)], 0.012, 'trim', FAR)
        pennant = np.array([(-0.68, 1.10, self.roof + 1.13), (-0.68, 1.45, self.roof + 1.03), (-0.68, 1.09, self.roof + 0.92)])
        for normal in ((1, 0, 0), (-1, 0, 0)):
            pieces += [flat(pennant, normal, 'SecondPaint')]
        return pieces + box((0.10, -0.12, self.roof + 0.04), (0.20, 0.16, 0.12), 'trim')

    def second_gun(self, foot):
        """Six barrels on a post."""
        sides, pivot = (8, 5, 4)[self.detail.level], foot + (0, -0.05, 0.30)
        pieces = placed([lathe([(0.15, -0.02), (0.10, 0.06), (0.05, 0.10), (0.05, 0.26)], sides, 'trim')], foot, pointing(UP))
        pieces += box(pivot + (0, 0.10, 0), (0.20, 0.42, 0.18), 'reserve_steel', self.bevel * 0.7) + box(pivot + (-0.20, 0.08, -0.02), (0.18, 0.30, 0.22), 'reserve_dark')
        pieces += placed([lathe([(0.075, 0.1), (0.075, 0.68), (0, 0.68)], sides, 'gunmetal', smooth=False)], pivot, pointing(AHEAD))
        if self.detail == NEAR:
            for angle in np.radians(np.arange(0, 360, 60)):
                pieces += placed([lathe([(0.022, 0.6), (0.022, 0.80), (0, 0.78)], 5, 'gunmetal')], pivot + (0.048 * np.cos(angle), 0, 0.048 * np.sin(angle)), pointing(AHEAD))
        self.joints['Turret'].pieces += pieces
        self.spot('MuzzleL', pivot + (0, -0.82, 0), on='Turret')

    def gun(self):
        radius, long = self.barrel
        sides, metal = (14, 8, 5)[self.detail.level], 'Paint'
        profile = [(radius * 1.5, 0.10), (radius * 1.35, 0.75), (radius, 0.80), (radius, long * 0.48), (radius * 1.32, long * 0.50), (radius * 1.32, long * 0.66),
                   (radius, long * 0.68), (radius * 0.92, long * 0.93)]
        pieces = placed([lathe(profile if self.detail != FAR else [profile[0], profile[-1]], sides, metal, smooth=False)], self.trunnion, pointing(AHEAD))
        brake = [(radius * 0.92, long * 0.92), (radius * 1.45, long * 0.925), (radius * 1.45, long), (radius * 0.75, long), (0, long - 0.12)]
        pieces += placed([lathe(brake, sides, 'gunmetal', smooth=False)], self.trunnion, pointing(AHEAD))
        mantlet = np.array([(-0.49, -0.16), (-0.51, 0.15), (0.03, 0.24), (0.11, -0.27)]) * (1, radius / 0.105) + self.trunnion[1:]
        pieces += plate(mantlet, 0.64 + 2 * radius, 'Paint', self.bevel * 1.3)
        self.part('Barrel', self.trunnion, pieces, 'Turret')
        self.spot('Muzzle', self.trunnion + (0, -long - 0.02, 0), on='Barrel')

    # ---------- as a wreck ----------
    def torn(self, name, part):
        """The turret sits askew, the gun hangs, and some wheels lie about."""
        if name in ('WheelL1', 'WheelR4') or name.startswith('Beacon'):
            return []
        pieces = [piece.copy(uv=None) for piece in part.pieces]
        if name == 'Barrel':
            pieces = placed(pieces, turned=turn((1, 0, 0), 9), about=part.origin)
        if name in ('Barrel', 'Turret'):
            pieces = placed(pieces, (0.16, 0.22, 0.10), turn(UP, 27) @ turn((0.3, 1, 0), 7), RING)
        return pieces

    def loose(self):
        made = {}
        for name in ('WheelL1', 'WheelR4'):
            wheel = self.joints[name]
            made[name] = wheel.origin, [part for piece in placed(wheel.pieces, -wheel.origin) for part in self.burnt(piece)]
        return made

    # ---------- colours ----------
    def sign(self, view, outlines, colour, until=MID, **more):
        """On both sides of the turret."""
        if self.detail.level <= until.level:
            self.joints['Turret'].pieces += paired(self.layer(view, outlines, colour, on=self.turret, **more))

    def label(self, text, y, z, height, colour, until=MID):
        """On both sides of the turret, to be read from each."""
        if self.detail.level <= until.level:
            for way in (1, -1):
                letters = self.layer(SIDE, lettering(text, (y, z), height, way), colour, on=self.turret, coat=3)
                self.joints['Turret'].pieces += letters if way == 1 else [piece.mirror() for piece in letters]

    def livery(self):
        """Orange tabs, and numbers as if stamped this morning."""
        self.label(self.number, 0.42, 1.90, 0.30, 'stamp')
        self.sign(SIDE, rectangle(0.92, 1.02, 1.74, 2.06), 'SecondPaint')
        self.stamp(SIDE, rectangle(-2.06, -1.94, 0.74, 1.08), 'SecondPaint', on=self.skirts, until=MID)
        self.stamp(FRONT, rectangle(0.80, 0.96, 1.16, 1.26), 'SecondPaint', until=MID)

    def body(self):
        self.joints['Turret'].pieces += paired(self.turret)
        self.turret = []
        return super().body()


class PublicOrderVehicle(Tank):
    """The Constabulary's: a short gun, blue lights, and a blade to move what parks badly."""

    paints = CONSTABULARY
    barrel = 0.14, 2.1

    def second_gun(self, foot):
        """They asked for a loudspeaker instead."""
        sides = (10, 6, 4)[self.detail.level]
        horn = [(0.05, -0.16), (0.07, 0), (0.17, 0.20), (0.15, 0.20), (0, 0.06)]
        self.joints['Turret'].pieces += placed([lathe(horn, sides, 'enamel')], foot + (0.02, -0.1, 0.24), pointing(AHEAD)) + box(foot + (0.02, 0, 0.08), (0.08, 0.08, 0.2), 'trim')

    def deck(self):
        super().deck()
        blade = [(-3.42, 0.34), (-3.52, 0.42), (-3.40, 1.12), (-3.34, 1.12)]
        shield = halved(plate(blade, 3.3, 'yellow', self.bevel * 0.4))
        self.fixed += shield + box((0.9, -3.2, 0.72), (0.12, 0.40, 0.16), 'trim')
        if self.detail != FAR:
            chevrons = [[(x, 0.38), (x + 0.20, 0.38), (x + 0.44, 1.10), (x + 0.24, 1.10)] for x in (0.02, 0.42, 0.82, 1.20)]
            self.fixed += self.layer(FRONT, chevrons, 'black', on=shield)

    def livery(self):
        self.label('POLICE', 0.37, 1.89, 0.235, 'white')
        self.stamp(SIDE, rectangle(-2.6, 2.7, 0.5, 1.17), 'SecondPaint', on=self.skirts, until=FAR, coat=0.8)
        if self.detail == NEAR:
            squares = [rectangle(-2.44 + i * 0.252, -2.19 + i * 0.252, z, z + 0.1) for i in range(20) for z in (0.95 + 0.1 * (i % 2),)]
            self.stamp(SIDE, squares, 'Paint', on=self.skirts, coat=1.6)
        for side, sign in (('L', 1), ('R', -1)):
            lens = box((sign * 0.72, 1.06, self.roof + 0.07), (0.18, 0.26, 0.13), 'Beacon' + side, 0.025 if self.detail == NEAR else 0)
            self.part('Beacon' + side, (sign * 0.72, 1.06, self.roof + 0.07), lens, 'Turret')


class Deduction(Tank):
    """The bigger one that the Reserve got for losing the last."""

    paints = '59664F', 'F07A22'
    low = (0.78, -1.36), (1.36, -0.40), (1.38, 1.25), (0.96, 1.72)
    high = (0.62, -0.90), (1.02, -0.20), (1.08, 1.10), (0.80, 1.42)
    roof, hatch = 2.50, (0.52, 0.50)
    trunnion, barrel = np.array([0, -1.04, 2.02]), (0.165, 3.75)
    number = 'DEDUCTION'

    def livery(self):
        self.label(self.number, 0.44, 1.98, 0.20, 'stamp')
        self.sign(SIDE, rectangle(-0.32, 1.20, 1.77, 1.82), 'SecondPaint')
        bands = [rectangle(y, y + 0.13, 0.5, 1.2) for y in (-2.02, -1.78, -1.54)]
        self.stamp(SIDE, bands, 'SecondPaint', on=self.skirts, until=MID)
        radius, long = self.barrel
        for share in (0.72, 0.78, 0.84):
            ring = lathe([(radius * 1.02, long * share), (radius * 1.02, long * (share + 0.03))], (14, 8, 5)[self.detail.level], 'SecondPaint')
            self.joints['Barrel'].pieces += placed([ring], self.trunnion, pointing(AHEAD))


class TestTank(Tank):
    """Painted for the cameras of those who insure against it."""

    paints = 'EDE9DC', 'F2C230'
    number = 'TEST'

    def livery(self):
        self.label(self.number, 0.56, 1.90, 0.28, 'black')
        self.target(-0.02, 1.90, 0.15, self.sign)
        self.stamp(SIDE, rectangle(-2.6, 2.7, 0.5, 1.17), 'SecondPaint', on=self.skirts, until=FAR, coat=0.8)
        stripes = [[(y, 0.60), (y + 0.24, 0.60), (y + 0.50, 1.18), (y + 0.26, 1.18)] for y in np.arange(-2.75, 2.5, 0.5)]
        self.stamp(SIDE, stripes, 'black', on=self.skirts, until=MID, coat=1.6)
        self.target(0.45, -2.35, 0.20, lambda view, *more: self.stamp(TOP, *more, until=MID))

    def target(self, x, y, radius, paint):
        """A disc in quarters, by which a film shows how far a thing has moved."""
        paint(SIDE, oval((x, y), radius, radius, 16), 'SecondPaint')
        for start in (0, np.pi):
            quarter = np.vstack([(0, 0), np.column_stack([np.cos(start + np.linspace(0, np.pi / 2, 5)), np.sin(start + np.linspace(0, np.pi / 2, 5))])])
            paint(SIDE, quarter * radius + (x, y), 'black')
