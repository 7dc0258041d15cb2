"""Pike & Lowe: fast cars, orange and black."""
import numpy as np
from vehicles import fittings as fit
from vehicles.car import Car
from vehicles.carving import AROUND, BACK, FRONT, SIDE, TOP
from vehicles.curves import FAR, MID, NEAR, oval, rectangle
from vehicles.fittings import BRIGHT
from vehicles.forms import box, tube
from vehicles.shell import End, Row
from vehicles.wheels import Wheel


def wing(car, y, z, wide, chord, colour):
    soft = 0.014 if car.detail == NEAR else 0
    car.single += box((0, y, z), (2 * wide, chord, 0.035), colour, soft, lean=-8)
    if car.detail != FAR:
        foot = float(car.top(wide * 0.65, y)) - 0.03
        car.fixed += box((wide * 0.65, y - 0.05, (z + foot) / 2), (0.03, chord * 0.5, z - foot), 'trim', lean=22)
        car.fixed += box((wide, y + 0.01, z), (0.016, chord * 1.1, 0.11), colour, lean=-8)


def diffuser(car, high):
    car.stamp(BACK, [(-0.1, 0), (0.80, 0), (0.64, high), (-0.1, high)], 'trim', until=MID)


class Sports(Car):
    """Wide and low, with wings that stand higher than the bonnet between them."""

    side, axle, track, radius, sill = 0.95, 1.30, 0.80, 0.33, 0.15
    haunch, fineness = 0.06, 1.4

    def top(self, x, y):
        beside = (1 - np.cos(np.pi * np.clip(np.abs(x) / (self.side * 0.8), 0, 1))) / 2
        over_wheels = sum(np.exp(-(((y - axle) / 0.55) ** 2)) for axle in (-self.axle, self.axle))
        return super().top(x, y) + self.haunch * beside * over_wheels


class Squall(Sports):
    """The open one: a long bonnet with two stripes, a fish's mouth, a hoop behind each head."""

    number, front_plate, back_plate = 'PL ###', (0.255, 0.03), (0.58, 0.008)
    paints = 'F26B1D', '1F2328'
    nose, tail = End(-2.16, 0.16, 0.20, 0.34), End(2.06, 0.12, 0.10, 0.26)
    rows = [Row(0, 0.09, 0.20, 0.22), Row(0.40, -0.02, -0.02, 0, 0.22), Row(1, 0.04, 0.10, 0.03, 0.15)]
    waist, crown, haunch = [(-2.2, 0.60), (-1.8, 0.74), (-1.2, 0.81), (-0.5, 0.88), (0.5, 0.87), (1.3, 0.87), (2.1, 0.83)], 0.06, 0.075
    screen, roof = End(-0.56, 0, 0.18, 0), None
    seat, door, cabin_end, upholstery = (0.40, 0.36, 0.03), (-0.34, 0.66), 0.86, 'tanleather'
    wheel = Wheel(width=0.27, rim=0.70, spokes=8, spoke_width=0.045)
    mirror_colour, mirror_size, door_thickness = BRIGHT, (0.13, 0.085), 0.22

    def face(self):
        fit.grille(self, oval((0, 0.425), 0.44, 0.105, 18 if self.detail == NEAR else 8), bars=(0.425,))
        fit.round_lamp(self, FRONT, 0.62, 0.615, 0.095, 'headlight', out=0.07, depth=0.34, housing='Paint')
        fit.lens(self, FRONT, oval((0.62, 0.40), 0.05, 0.025, 8), 'turn_light')
        fit.open_windscreen(self, high=1.32, rake=0.36, wide=0.76)

    def stern(self):
        for x in (0.63, 0.46):
            fit.round_lamp(self, BACK, x, 0.66, 0.062, 'tail_light', out=0.022, depth=0.08)
        bumper = rectangle(0.30, 0.78, 0.44, 0.475)
        self.stamp(BACK, bumper, BRIGHT, 0.035, until=MID, slope=0.015)
        fit.exhaust(self, 0.36, twin=True, radius=0.042)
        x, y = self.seat[0], self.cabin_end + 0.08
        hoop = [(x - 0.21, y, 0.88), (x - 0.15, y, 1.22), (x + 0.15, y, 1.22), (x + 0.21, y, 0.88)]
        self.fixed += tube(hoop, 0.028, BRIGHT, self.detail, bend=0.13)

    def livery(self):
        stripes = [rectangle(0.04, 0.20, -2.12, self.screen.y), rectangle(0.04, 0.20, self.cabin_end, 2.1)]
        self.stamp(TOP, stripes, 'SecondPaint', until=FAR)
        gills = [[(y, 0.46), (y + 0.04, 0.46), (y + 0.10, 0.66), (y + 0.06, 0.66)] for y in (-0.76, -0.66)]
        self.stamp(SIDE, gills, 'seal')
        fit.skirts(self, 0.05)


class Gale(Sports):
    """The wedge: one line from the nose to the roof, slits for eyes, the engine behind the seats."""

    number, front_plate, back_plate = 'PL ###', (0.25, 0.02), (0.58, 0.03)
    paints = 'F2B01E', '1F2328'
    side, sill = 0.97, 0.13
    nose, tail = End(-2.28, 0.13, 0.24, 0.08), End(2.08, 0.04, 0.06, 0.07)
    rows = [Row(0, 0.03, 0.02, 0.24), Row(0.20, 0.05, 0.07, 0.14), Row(0.66, 0, 0, 0), Row(1, 0.07, 0.08, 0.02, 0.03)]
    waist, crown, haunch = [(-2.4, 0.44), (-1.8, 0.66), (-1.2, 0.78), (0, 0.87), (1.2, 0.95), (2.1, 0.99)], 0.03, 0.045
    screen, rear = End(-1.30, 0.06, 0.30, 0.10), End(1.92, 0.24, 0.04, 0.08)
    roof, rake, lean, roof_edge, roof_arch = 1.40, (1.02, 1.30), 0.22, 0.06, 0.02
    rear_window, side_windows, last_pillar, window_levels = None, [(-9, 0.30), (0.37, 9)], 0.78, (0.12, 0.85)
    seat, door, cabin_end, handles, upholstery = (0.38, 0.02, 0.0), (-0.80, 0.335), 0.55, 'trim', 'coal'
    wheel = Wheel(width=0.30, rim=0.74, colour='gold', spokes=5, spoke_width=0.085, cap_colour='trim')
    mirror_colour, mirror_size = 'SecondPaint', (0.18, 0.075)

    def face(self):
        eye = [(0.38, -2.07), (0.74, -1.92), (0.78, -1.74), (0.50, -1.93)]
        self.stamp(TOP, eye, 'headlight', 0.008, until=FAR, edge='seal', slope=0.022)
        fit.mark_lamp(self, 'headlight', self.on_top(*np.mean(eye, 0)) + (0, -0.02, 0.01))
        mouth = [(-0.1, 0.22), (0.30, 0.22), (0.24, 0.37), (-0.1, 0.37)]
        cheek = [(0.37, 0.22), (0.78, 0.21), (0.78, 0.43), (0.31, 0.37)]
        self.stamp(FRONT, [mouth, cheek], 'seal', until=FAR)
        chin = rectangle(-9, -1.72, 0, 0.215)
        self.stamp(AROUND, chin, 'SecondPaint', 0.03, until=MID, slope=0.01)
        vent = [(-0.1, -1.80), (0.22, -1.78), (0.32, -1.52), (-0.1, -1.60)]
        self.stamp(TOP, vent, 'seal', until=MID)

    def stern(self):
        self.points['Engine'] = 0, self.axle, 1.1
        slats = [rectangle(-0.1, 0.45 - 0.012 * i, 0.80 + 0.19 * i, 0.94 + 0.19 * i) for i in range(5)]
        self.stamp(TOP, slats, 'seal', on=self.upper, until=MID)
        self.stamp(BACK, self.patch(-0.1, 0.86, 0.72, 0.90), 'seal', until=FAR)
        hook = [(0.34, 0.82), (0.74, 0.82), (0.78, 0.76), (0.83, 0.76), (0.83, 0.87), (0.30, 0.87)]
        fit.lens(self, BACK, hook, 'tail_light')
        diffuser(self, high=0.46)
        wing(self, y=1.92, z=1.23, wide=0.84, chord=0.30, colour='SecondPaint')
        fit.exhaust(self, 0.14, twin=True, radius=0.05, z=0.37)

    def livery(self):
        intake = [(0.40, 0.30), (0.80, 0.27), (0.86, 0.76), (0.62, 0.72)]
        self.stamp(SIDE, intake, 'seal', until=MID)
        rising_skirt = [(-0.9, 0), (0.9, 0), (0.9, 0.30), (-0.9, 0.21)]
        self.stamp(AROUND, rising_skirt, 'SecondPaint', until=FAR, coat=0.7)
