"""Hartoun: you may sit."""
from vehicles import fittings as fit
from vehicles.car import Car
from vehicles.carving import BACK, FRONT, SIDE
from vehicles.curves import MID, NEAR, rectangle, stroke
from vehicles.fittings import BRIGHT
from vehicles.forms import UP, box, lathe, placed, pointing
from vehicles.shell import End, Row
from vehicles.wheels import Wheel


class Chandelier(Car):
    """A bonnet like a dining table, a fan for a grille, and a drop of crystal on top."""

    number, front_plate, back_plate = 'H ###', (0.385, 0.07), (0.66, 0.012)
    paints = '5E1A2E', 'C9CED3'
    side, axle, track, radius, sill = 0.96, 1.68, 0.82, 0.375, 0.23
    nose, tail = End(-2.50, 0.03, 0.04, 0.14), End(2.86, 0.12, 0.06, 0.20)
    rows = [Row(0, 0.06, 0.10, 0.14), Row(0.34, -0.005, 0, 0, 0.18), Row(0.78, 0.005, 0, 0.02, 0.14), Row(1, 0.05, 0.03, 0.10, 0.08)]
    waist, crown = [(-2.6, 1.00), (-1.7, 1.06), (-0.6, 1.05), (0.9, 1.03), (1.7, 1.05), (2.4, 0.96), (2.9, 0.82)], 0.05
    screen, rear = End(-0.86, 0.02, 0.12, 0.10), End(2.04, 0.06, 0.10, 0.20)
    roof, rake, lean, roof_edge = 1.66, (0.44, 0.50), 0.13, 0.10
    cabin_colour, window_frame, rear_window, last_pillar = 'SecondPaint', BRIGHT, (0.32, 0.76, 0.34), 0.52
    window_levels, side_windows = (0.12, 0.81), [(-9, 0.42), (0.50, 9)]
    seat, door, rear_door, cabin_end, upholstery = (0.43, 0.14, 0.16), (-0.70, 0.46), 1.45, 1.40, 'cream'
    wheel = Wheel(width=0.25, rim=0.58, colour='Paint', cap=0.66, white_wall=True)
    mirror_colour, mirror_size = BRIGHT, (0.14, 0.10)

    def face(self):
        self.fan()
        for z in (0.87, 0.68):
            fit.round_lamp(self, FRONT, 0.72, z, 0.092, 'headlight', out=0.035, depth=0.1)
        fit.lens(self, FRONT, rectangle(0.42, 0.56, 0.62, 0.66), 'turn_light', BRIGHT)
        fit.bumper(self, FRONT, BRIGHT, 0.42, 0.51, out=0.055)
        fit.bonnet(self, wide=0.52)

    def stern(self):
        fit.lens(self, BACK, self.patch(0.60, 0.70, 0.58, 0.79, 0.04), 'tail_light', BRIGHT, 0.022)
        fit.bumper(self, BACK, BRIGHT, 0.43, 0.51, out=0.055)
        fit.boot_lid(self, wide=0.52)
        fit.exhaust(self, twin=True)

    def livery(self):
        coach_line = stroke([(-2.35, 0.89), (-1.0, 0.895), (1.0, 0.865), (2.5, 0.74)], 0.02)
        self.stamp(SIDE, coach_line, BRIGHT, until=MID, coat=3)
        vents = [rectangle(y, y + 0.025, 0.64, 0.80) for y in (-1.08, -1.0, -0.92)]
        self.stamp(SIDE, vents, BRIGHT, coat=3)
        fit.skirts(self, 0.055, BRIGHT)

    def fan(self):
        y, top = self.nose.y + 0.03, float(self.top(0, self.nose.y + 0.1)) + 0.015
        soft = 0.035 if self.detail == NEAR else 0
        shell = box((0, y + 0.06, (top + 0.5) / 2), (0.46, 0.2, top - 0.5), BRIGHT, soft, taper=-0.75)
        mouth = [(-0.19, 0.55), (0.19, 0.55), (0.33, top - 0.07), (-0.33, top - 0.07)]
        self.single += shell + self.layer(FRONT, mouth, 'seal', on=shell)
        if self.detail == NEAR:
            bars = [stroke([(x * 0.046, 0.54), (x * 0.084, top - 0.06)], 0.02) for x in range(-3, 4)]
            self.single += self.layer(FRONT, bars, BRIGHT, on=shell, coat=3)
            crystal = lathe([(0.008, 0), (0.032, 0.07), (0, 0.15)], 4, 'skyglass', smooth=False)
            self.single += placed([crystal], (0, y + 0.02, top), pointing(UP))
