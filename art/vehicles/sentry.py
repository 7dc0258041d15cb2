"""A gun that comes up out of the ground when somebody calls. All sides buy it: it works weekends."""
import numpy as np
from vehicles.curves import FAR, NEAR
from vehicles.forms import AHEAD, UP, box, flat, hewn, lathe, placed, pointing, turn
from vehicles.machine import Machine

RIM, WELL = 0.95, 1.02  # of the housing: its height, and the radius of its hole
SUNK = 0.86  # by how much the platform goes down
PLATFORM = np.array([0, 0, 0.92])
PIVOT = PLATFORM + (0, -0.14, 0.46)
REACH = 0.98  # of a muzzle from the middle, or the guns would catch on the rim
GUN = 0.17  # from the middle to a barrel


class GunTurret(Machine):
    paints = 'A9B0AC', 'F2C230'
    upholstery = 'seat'
    cold, dents = (-0.6, 0.8, 0.3, 0.6), 0

    def build(self):
        self.bevel = 0.025 if self.detail == NEAR else 0
        self.sides = (24, 12, 8)[self.detail.level]
        self.housing()
        self.platform()
        self.head()
        self.guns()
        self.spot('Engine', PLATFORM)
        self.spot('Lowered', (0, 0, -SUNK))

    def ring(self, profile, colour, at=(0, 0, 0), way=UP, sides=None):
        return placed([lathe(profile, sides or self.sides, colour, smooth=False)], at, pointing(way))

    def housing(self):
        wide = WELL + 0.20
        self.single += self.ring([(wide + 0.16, 0), (wide + 0.16, 0.10), (wide + 0.08, 0.16)], 'stone')
        self.single += self.ring([(wide + 0.08, 0.16), (wide, RIM - 0.05), (wide - 0.05, RIM), (WELL, RIM)], 'Paint')
        self.single += self.ring([(WELL, RIM), (WELL, 0.03), (0, 0.03)], 'trim')
        if self.detail == FAR:
            return
        # Yellow and black, as round everything that moves without asking.
        low, high = 0.62, 0.84
        slope = 0.08 / (RIM - 0.05 - 0.16)
        out = [wide + 0.006 + slope * (RIM - 0.05 - z) for z in (low, high)]
        self.single += self.ring([(out[0], low), (out[1], high)], 'SecondPaint')
        step = 2 * np.pi / self.sides
        for i in range(self.sides):
            corners = [np.array([r * np.cos(a), r * np.sin(a), z]) for r, z in zip(out, (low, high)) for a in (i * step, (i + 1) * step)]
            along = lambda row, share: corners[2 * row] * (1 - share) + corners[2 * row + 1] * share
            way = np.array([np.cos((i + 0.5) * step), np.sin((i + 0.5) * step), 0])
            self.single.append(flat(np.array([along(0, 0), along(0, 0.5), along(1, 1), along(1, 0.5)]) + way * 0.004, way, 'black'))
        if self.detail == NEAR:
            for angle in np.arange(0, 360, 45):
                self.single += placed(box((0, -wide - 0.07, 0.35), (0.16, 0.10, 0.38), 'Paint', 0.02), turned=turn(UP, angle + 22.5))

    def platform(self):
        """It rides on a column, and turns on it."""
        self.part('Lift', (0, 0, 0), self.ring([(0.46, 0.03), (0.46, PLATFORM[2] - 0.10)], 'steel'))
        plates = self.ring([(0.62, -0.12), (WELL - 0.03, -0.06), (WELL - 0.03, 0), (0, 0)], 'trim', PLATFORM)
        if self.detail == NEAR:
            plates += self.ring([(0.84, 0.004), (0.78, 0.004)], 'SecondPaint', PLATFORM)
        self.part('Turret', PLATFORM, plates, 'Lift')

    def head(self):
        """One eye, and a lamp on top that is meant well."""
        low = (0.34, -0.30), (0.46, -0.06), (0.46, 0.44), (0.30, 0.62)
        high = (0.25, -0.16), (0.32, -0.02), (0.32, 0.34), (0.22, 0.46)
        shell = [(side * x, y, z) for ring, z in ((low, 0.14), (low, 0.34), (high, 0.80)) for x, y in ring for side in (1, -1)]
        pieces = placed(hewn(shell, 'Paint', self.bevel), PLATFORM) + self.ring([(0.40, 0), (0.34, 0.16)], 'steel', PLATFORM + (0, 0.08, 0))
        few = (14, 8, 5)[self.detail.level]
        for side in (1, -1):  # drums of ammunition
            drum = PLATFORM + (side * 0.44, 0.18, 0.36)
            pieces += self.ring([(0.25, 0), (0.25, 0.20), (0.20, 0.23), (0, 0.23)], 'SecondPaint', drum, (side, 0, 0), few)
            if self.detail == NEAR:
                pieces += self.ring([(0.08, 0.22), (0.08, 0.26), (0, 0.26)], 'trim', drum, (side, 0, 0), 8)
        eye = PLATFORM + (0, -0.215, 0.70)
        pieces += self.ring([(0.11, -0.08), (0.11, 0.10), (0.085, 0.10), (0.085, 0.06)], 'trim', eye, AHEAD, few) + self.ring([(0.085, 0.07), (0, 0.085)], 'tail_light', eye, AHEAD, few)
        lamp = PLATFORM + (0, 0.18, 0.79)
        pieces += self.ring([(0.12, 0), (0.12, 0.04)], 'trim', lamp, sides=few) + self.ring([(0.09, 0.03), (0.08, 0.14), (0.04, 0.18), (0, 0.18)], 'turn_light', lamp, sides=few)
        if self.detail == NEAR:
            for i in range(4):
                pieces += box(PLATFORM + (0, 0.60 - 0.0313 * i, 0.40 + 0.09 * i), (0.34 - 0.02 * i, 0.04, 0.04), 'trim', lean=-19)
        self.joints['Turret'].pieces += pieces

    def guns(self):
        long = np.sqrt(REACH ** 2 - (GUN + 0.08) ** 2) + PIVOT[1]
        sides = (12, 7, 4)[self.detail.level]
        pieces = box(PIVOT + (0, -0.14, 0), (0.60, 0.30, 0.25), 'Paint', self.bevel)
        for side in (1, -1):
            at = PIVOT + (side * GUN, 0, 0)
            pieces += self.ring([(0.08, 0.26), (0.08, 0.42), (0.052, 0.44), (0.052, long - 0.18), (0.078, long - 0.16), (0.078, long), (0.045, long), (0, long - 0.08)],
                                'gunmetal', at, AHEAD, sides)
        self.part('Barrel', PIVOT, pieces, 'Turret')
        for name, side in (('MuzzleL', 1), ('MuzzleR', -1)):
            self.spot(name, PIVOT + (side * GUN, -long - 0.02, 0), on='Barrel')

    def torn(self, name, part):
        """The head hangs over the rim."""
        pieces = [piece.copy(uv=None) for piece in part.pieces]
        return pieces if name == 'Lift' else placed(pieces, (0.10, -0.08, -0.16), turn((1, 0.35, 0), 17), PLATFORM)
