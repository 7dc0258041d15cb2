"""Upright Motors: it parks itself. These cars stand up; `robots/` cuts their robots out of them."""
from vehicles import fittings as fit
from vehicles.brindle import Cloudbank, Mist
from vehicles.car import Car
from vehicles.carving import BACK, FRONT, SIDE, TOP
from vehicles.curves import MID, oval, rectangle
from vehicles.fittings import BRIGHT
from vehicles.mudlark import Ridge
from vehicles.pike_lowe import Gale
from vehicles.shell import End, Row
from vehicles.wheels import Wheel


def badge(car, view, z, size=1):
    """An arrow that points up."""
    half = [(-0.1, -0.045), (0.010, -0.045), (0.010, 0.005), (0.034, 0.005), (0, 0.052), (-0.1, 0.052)]
    car.stamp(view, [(x * size if x > 0 else x, z + up * size) for x, up in half], BRIGHT, coat=6)


class Kerbside(Car):
    """A family car with good manners: large round eyes, a straight back, and a white hat."""

    number, front_plate, back_plate = 'KERB 1', (0.40, 0.06), (0.70, 0.008)
    paints = '5FAFDC', 'F4F5F1'
    side, axle, track, radius, sill = 0.87, 1.27, 0.745, 0.325, 0.21
    nose, tail = End(-2.04, 0.05, 0.11, 0.24), End(2.06, 0.05, 0.05, 0.20)
    rows = [Row(0, 0.06, 0.09, 0.10), Row(0.32, -0.008, 0, 0, 0.18), Row(0.76, 0.004, 0.02, 0.005, 0.14), Row(1, 0.04, 0.09, 0.03, 0.09)]
    waist, crown = [(-2.1, 0.84), (-1.5, 0.93), (-0.95, 0.99), (1.2, 1.02), (2.1, 1.0)], 0.055
    screen, rear = End(-1.02, 0.02, 0.15, 0.14), End(2.00, 0.05, 0.06, 0.18)
    roof, rake, lean, roof_edge, roof_arch = 1.63, (0.50, 0.24), 0.14, 0.11, 0.045
    cabin_colour, window_levels, rear_window, last_pillar = 'SecondPaint', (0.11, 0.80), (0.12, 0.78, 0.15), 0.16
    side_windows = [(-9, 0.25), (0.33, 1.10), (1.17, 9)]
    seat, door, rear_door, cabin_end, upholstery = (0.36, -0.02, 0.12), (-0.84, 0.29), 1.13, 1.10, 'sand'
    wheel = Wheel(width=0.22, rim=0.62, colour='SecondPaint', cap=0.55)
    mirror_colour, mirror_size = 'SecondPaint', (0.14, 0.11)

    def face(self):
        mouth = self.soft([(-0.2, 0.53), (0.36, 0.53), (0.41, 0.60), (0.38, 0.70), (-0.2, 0.70)], (0, 0.08, 0.05, 0.05, 0))
        fit.grille(self, mouth, bars=(0.575, 0.615, 0.655))
        fit.round_lamp(self, FRONT, 0.585, 0.665, 0.122, 'headlight', out=0.05, depth=0.28, housing='Paint')
        fit.lens(self, FRONT, oval((0.63, 0.495), 0.05, 0.022, 8), 'turn_light', BRIGHT)
        badge(self, FRONT, 0.765)
        fit.bumper(self, FRONT, BRIGHT, 0.365, 0.425, out=0.045)
        fit.bonnet(self, wide=0.50)
        fit.wipers(self)

    def stern(self):
        fit.lens(self, BACK, self.patch(0.60, 0.735, 0.66, 0.92, 0.03), 'tail_light', BRIGHT, 0.016)
        fit.lens(self, BACK, self.patch(0.60, 0.735, 0.59, 0.645, 0.02), 'turn_light', BRIGHT, 0.016)
        hatch = [(-0.1, 0.50), (0.52, 0.50), (0.565, 0.55), (0.565, 1.02)]
        self.seam(BACK, hatch)
        badge(self, BACK, 0.86)
        fit.bumper(self, BACK, BRIGHT, 0.375, 0.435, out=0.045)
        fit.exhaust(self, 0.5)

    def livery(self):
        fit.rubbing_strip(self, 0.52, 'SecondPaint', 0.035)
        fit.skirts(self, 0.05)


class Diversion(Mist):
    """A saloon body bought from Brindle, with kinder eyes, and arrows that lead round everything."""

    number, paints = 'D 0 1', ('F1F0EA', 'EF8A2C')
    cabin_colour = 'SecondPaint'
    wheel = Wheel(colour='SecondPaint', rim=0.62, cap=0.5)

    def face(self):
        fit.grille(self, self.patch(-0.1, 0.38, 0.585, 0.735, 0.05), bars=(0.625, 0.66, 0.695))
        fit.round_lamp(self, FRONT, 0.595, 0.662, 0.112, 'headlight', out=0.045, depth=0.2, housing='Paint')
        fit.lens(self, FRONT, self.patch(0.735, 0.82, 0.60, 0.72), 'turn_light')
        badge(self, FRONT, 0.80)
        fit.bumper(self, FRONT, 'trim', 0.41, 0.52)
        fit.bonnet(self)
        fit.wipers(self)

    def livery(self):
        arrows = [[(y, 0.42), (y + 0.20, 0.42), (y - 0.02, 0.63), (y + 0.20, 0.84), (y, 0.84), (y - 0.22, 0.63)] for y in (-0.46, 0.0, 0.46)]
        self.stamp(SIDE, arrows, 'SecondPaint', until=MID, coat=2.4)
        fit.skirts(self)


class GiveWay(Gale):
    """The fastest car that ever let everybody else go first."""

    number, paints = 'U 1ST', ('C4302B', 'F4F2EC')

    def livery(self):
        super().livery()
        triangle = [(-0.1, -1.42), (0.30, -1.42), (0, -0.98), (-0.1, -0.98)]
        self.stamp(TOP, [triangle, [(-0.2, -1.36), (0.20, -1.36), (0, -1.08), (-0.2, -1.08)]], 'SecondPaint', until=MID)


class Slow(Cloudbank):
    """It has never been late, since it never says when."""

    number, paints, board = 'SL 0W', ('F0BE2E', '2A2C31'), 'Paint'

    def trade(self):
        self.write('SLOW', 1.78, 1.61, 0.30, 'SecondPaint', on=self.upper, until=MID)


class ScenicRoute(Ridge):
    """Packed for a week, and in no hurry to arrive."""

    number, paints = 'VU 1', ('7B5434', 'EBDDBE')


class UnderRepair(ScenicRoute):
    """The same after a dispute with a bridge: primer, a door of another colour, and tape."""

    number = 'VU 2'

    def livery(self):
        super().livery()
        primer = [rectangle(-2.3, -0.80, 0.3, 1.4), rectangle(1.0, 2.3, 0.3, 1.4)]
        self.signs['L'] += self.layer(SIDE, primer[0], 'ash', coat=0.7)
        self.signs['R'] += self.layer(SIDE, primer[1], 'ash', coat=0.7)
        self.signs['R'] += self.layer(SIDE, self.door_outline(*self.door), 'SecondPaint', on=self.lower + self.upper, coat=0.6)
        tape = [(-0.52, 0.70), (-0.44, 0.62), (-0.08, 0.98), (-0.16, 1.06)], [(-0.16, 0.62), (-0.08, 0.70), (-0.44, 1.06), (-0.52, 0.98)]
        for strip in tape:
            self.signs['L'] += self.layer(SIDE, strip, 'yellow', coat=2.5)


CARS = dict(kerbside=Kerbside, diversion=Diversion, give_way=GiveWay, slow=Slow, scenic_route=ScenicRoute, under_repair=UnderRepair)
