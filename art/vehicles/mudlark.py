"""Mudlark: where was the road?"""
import numpy as np
from vehicles import fittings as fit
from vehicles.car import Car
from vehicles.carving import AROUND, BACK, FRONT, TOP, cut
from vehicles.curves import FAR, MID, NEAR, Line, line, rectangle
from vehicles.forms import AHEAD, BEHIND, box, coloured, flat, inside_of, lathe, placed, pointing, sheet, tube
from vehicles.shell import End, Row
from vehicles.wheels import Wheel, disc


class Ridge(Car):
    """A tool box on high wheels, with a snorkel and a wheel to spare."""

    number, front_plate, back_plate = 'UP ###', (0.58, 0.13), (0.55, 0.09)
    paints = '6B7A45', 'EFE8D2'
    side, axle, track, radius, sill = 0.93, 1.40, 0.84, 0.42, 0.44
    arch_gap, flare, arch_colour, square_arches = 0.09, 0.07, 'trim', True
    nose, tail = End(-2.12, 0.03, 0.04, 0.09), End(2.16, 0.01, 0.01, 0.08)
    rows = [Row(0, 0.03, 0.08, 0.03), Row(0.25, 0, 0, 0), Row(0.82, 0, 0.01, 0), Row(1, 0.035, 0.04, 0.005, 0.04)]
    waist, crown = [(-2.2, 1.15), (-1.0, 1.22), (2.2, 1.22)], 0.03
    screen, rear = End(-0.86, 0.01, 0.05, 0.07), End(2.13, 0.01, 0.01, 0.08)
    roof, rake, lean, roof_edge, roof_arch = 1.91, (0.27, 0.08), 0.08, 0.07, 0.01
    window_levels, rear_window, last_pillar = (0.11, 0.80), (0.2, 0.78, 0.2), 0.16
    side_windows = [(-9, 0.20), (0.31, 1.04), (1.18, 9)]
    seat, door, cabin_end, handles = (0.42, -0.04, 0.42), (-0.72, 0.255), 0.95, 'trim'
    wheel = Wheel(width=0.31, rim=0.54, colour='SecondPaint', slots=5, cap=0.36, cap_colour='trim', knobs=10)
    mirror_colour, mirror_size, upholstery = 'trim', (0.13, 0.18), 'mud'

    def face(self):
        fit.grille(self, self.patch(-0.1, 0.82, 0.76, 1.07, 0.05), frame=None)
        bars = [rectangle(-0.1, 0.42, z, z + 0.035) for z in (0.805, 0.897, 0.99)]
        self.stamp(FRONT, bars, 'SecondPaint', until=MID, coat=3)
        fit.round_lamp(self, FRONT, 0.60, 0.915, 0.118, 'headlight', depth=0.05)
        fit.lens(self, FRONT, rectangle(0.745, 0.80, 0.84, 0.99), 'turn_light')
        bumper = box((0, self.nose.y - 0.02, 0.58), (1.80, 0.22, 0.15), 'trim', 0.03 if self.detail == NEAR else 0)
        self.single += bumper
        bonnet = [(-0.1, -1.98), (0.50, -1.98), (0.58, -0.92), (-0.1, -0.92)]
        self.stamp(TOP, bonnet, 'Paint', 0.035, until=MID, slope=0.04)

    def stern(self):
        fit.lens(self, BACK, rectangle(0.70, 0.83, 0.76, 0.94), 'tail_light')
        fit.lens(self, BACK, rectangle(0.70, 0.83, 0.955, 1.04), 'turn_light')
        bumper = box((0, self.tail.y, 0.55), (1.80, 0.18, 0.12), 'trim')
        self.single += bumper
        self.spare_wheel()
        fit.exhaust(self, 0.6)

    def livery(self):
        cap, self.upper = cut(self.upper, AROUND, rectangle(-9, 9, self.roof - 0.135, 9))
        self.upper += [coloured(piece, 'SecondPaint') for piece in cap]
        if self.detail != FAR:
            step = [(0.8, -0.74, 0.46), (0.99, -0.68, 0.40), (0.99, 0.68, 0.40), (0.8, 0.74, 0.46)]
            self.fixed += tube(step, 0.03, 'trim', MID, bend=0)
        self.kit()

    def spare_wheel(self):
        sides = (14, 8, 6)[self.detail.level]
        cover = [lathe([(0.37, 0), (0.37, 0.19), (0.32, 0.24)], sides, 'tyre'), disc(0.32, 0.24, sides, 'SecondPaint')]
        self.single += placed(cover, (0, self.tail.y - 0.01, 1.05), pointing(BEHIND))

    def kit(self):
        if self.detail == FAR:
            return
        z = self.roof + 0.13
        snorkel = [(-0.95, -1.0, 1.0), (-0.95, -0.86, 1.24), (-0.87, -0.62, 1.86), (-0.87, -0.78, 1.90)]
        self.single += tube(snorkel, 0.042, 'trim', MID, bend=0)
        rack = [(0, -0.25, z), (0.68, -0.25, z), (0.68, 1.90, z), (0, 1.90, z)]
        self.fixed += tube(rack, 0.02, 'trim', MID, bend=0)
        for y in (-0.1, 0.85, 1.75):
            self.fixed += tube([(0.68, y, z), (0.70, y, z - 0.17)], 0.018, 'trim', FAR)
        crate, can = box((0.2, 1.35, z - 0.01), (0.62, 0.80, 0.26), 'oak'), box((-0.38, 1.42, z - 0.04), (0.34, 0.46, 0.18), 'red')
        self.single += crate + can


class Paddle(Car):
    """A bath tub with frog's eyes and a striped awning. It has no doors: one steps in."""

    number, front_plate, back_plate = 'LS ###', (0.46, 0.16), (0.7, 0.008)
    paints = '39B5A8', 'F7F3E8'
    side, axle, track, radius, sill = 0.80, 1.14, 0.78, 0.37, 0.27
    arch_gap, flare, arch_colour = 0.06, 0.13, 'SecondPaint'
    nose, tail = End(-1.88, 0.05, 0.08, 0.20), End(1.80, 0.02, 0.04, 0.16)
    rows = [Row(0, 0.04, 0.20, 0.12), Row(0.55, 0, 0.02, 0.02, 0.2), Row(1, 0.01, 0, 0, 0.08)]
    waist, crown = [(-1.8, 0.76), (-1.2, 0.90), (-0.50, 0.98), (-0.24, 0.60), (0.30, 0.56), (0.62, 0.92), (1.7, 0.92)], 0.05
    softness, fineness = 0.09, 2.4
    screen, roof = End(-0.72, 0, 0.04, 0), None
    seat, door, cabin_end, upholstery, door_thickness = (0.33, 0.08, 0.25), None, 0.64, 'cream', 0.13
    wheel = Wheel(width=0.30, rim=0.50, colour='SecondPaint', cap=0.5)

    def face(self):
        eye = self.on_top(0.42, -1.62) + (0, -0.10, 0.085)
        fit.lamp_at(self, eye, AHEAD, 0.115, 'headlight', depth=0.2, housing='Paint')
        mouth = self.patch(-0.2, 0.36, 0.55, 0.64, 0.04)
        self.stamp(FRONT, mouth, 'seal', until=MID)
        self.rail(self.nose.y - 0.03, back=0.35)
        fit.open_windscreen(self, high=1.62, rake=0.20, wide=0.70, colour='enamel')

    def stern(self):
        fit.round_lamp(self, BACK, 0.55, 0.74, 0.07, 'tail_light', depth=0.08)
        self.rail(self.tail.y + 0.05, back=-0.3)
        fit.exhaust(self, 0.3, twin=True)
        if self.detail != FAR:
            hamper = box((0.12, 1.16, 1.06), (0.62, 0.42, 0.24), 'oak') + box((0.12, 1.16, 1.19), (0.66, 0.46, 0.04), 'sand')
            self.single += hamper

    def rail(self, y, back):
        """In place of a bumper."""
        self.fixed += tube([(0.56, y + back, 0.42), (0.56, y, 0.46), (0, y, 0.46)], 0.03, 'enamel', self.detail, bend=0.1)

    def livery(self):
        stripes = [rectangle(left, right, -1.9, -0.74) for left, right in ((-0.1, 0.07), (0.12, 0.17))]
        self.stamp(TOP, stripes, 'SecondPaint', until=MID)
        for y, foot in ((0.66, 0.72), (1.40, 1.56)):
            hoop = [(0.73, foot, 0.84), (0.66, y, 1.70), (0, y, 1.72)]
            self.fixed += tube(hoop, 0.026, 'enamel', self.detail, bend=0.08)
        self.awning()

    def awning(self):
        """Stripes run along it and end in a scalloped hem."""
        stripes, wide, front, back = 9, 0.72, -0.58, 1.52
        ridge = [(front, 1.60, 0), (front + 0.06, 1.72, 0.06), (0.5, 1.80, 0.5), (back - 0.04, 1.75, 0.05), (back, 1.62, 0)]
        along = line(ridge, self.detail.error * 2)
        edges = np.linspace(-wide, wide, stripes + 1)

        def place(x, path):
            return np.column_stack([x[:, 0], path[:, 0], path[:, 1] - 0.05 * (x[:, 0] / wide) ** 2])

        for i in range(stripes):
            cloth = sheet(place, Line(edges[i:i + 2, None], [(1,), (1,)]), along, 'white' if i % 2 else 'coral')
            self.single += [cloth, inside_of(cloth, cloth.colour, 0.004)]
        if self.detail != FAR:
            self.hem(wide, along)

    def hem(self, x, along):
        ys = np.linspace(*along.places[[0, -1], 0] + (0.04, -0.03), 12)
        for i, (start, end) in enumerate(zip(ys, ys[1:])):
            first, last = (along.where(0, y)[1] - 0.05 for y in (start, end))
            middle, inset = (first + last) / 2, (end - start) / 4
            scallop = [(end, last - 0.07), (end - inset, middle - 0.11), (start + inset, middle - 0.11), (start, first - 0.07)]
            corners = [(start, first), (end, last), *scallop]
            flap = flat([(x, *corner) for corner in corners], (1, 0, 0), 'white' if i % 2 else 'coral')
            self.fixed += [flap, inside_of(flap, flap.colour, 0.004)]
