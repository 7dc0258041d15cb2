"""Brindle: sensible cars, named after grey weather."""
from vehicles import fittings as fit
from vehicles.car import Car
from vehicles.carving import AROUND, BACK, FRONT, SIDE, cut
from vehicles.curves import FAR, MID, oval, rectangle
from vehicles.fittings import BRIGHT
from vehicles.forms import box, tube
from vehicles.shell import End, Row
from vehicles.wheels import Wheel


def badge(car, view, z):
    """A raindrop."""
    car.stamp(view, [(-0.1, z - 0.04), (0.018, z - 0.04), (0.034, z - 0.012), (0, z + 0.05), (-0.1, z + 0.05)], BRIGHT, coat=6)


class Drizzle(Car):
    """Small and round, with a cream hat and a smile."""

    number, front_plate, back_plate = 'DZ ###', (0.345, 0.05), (0.63, 0.008)
    paints = '7FB7BE', 'F3EEDD'
    side, axle, track, radius = 0.84, 1.18, 0.72, 0.31
    nose, tail = End(-1.84, 0.05, 0.10, 0.30), End(1.92, 0.08, 0.08, 0.28)
    rows = [Row(0, 0.07, 0.09, 0.09), Row(0.30, -0.01, 0, 0, 0.2), Row(0.72, 0.005, 0.03, 0.01, 0.2), Row(1, 0.045, 0.13, 0.10, 0.10)]
    waist, crown = [(-1.9, 0.82), (-1.4, 0.90), (-0.8, 0.95), (1.0, 0.99), (1.5, 0.97), (2.0, 0.84)], 0.05
    screen, rear = End(-0.92, 0.03, 0.16, 0.16), End(1.58, 0.08, 0.12, 0.24)
    roof, rake, lean, roof_edge, roof_arch = 1.58, (0.52, 0.62), 0.14, 0.12, 0.075
    cabin_colour, window_levels, rear_window, last_pillar = 'SecondPaint', (0.11, 0.82), (0.24, 0.80, 0.20), 0.27
    side_windows = [(-9, 0.345), (0.415, 9)]
    seat, door, cabin_end, upholstery = (0.34, 0.06, 0.10), (-0.70, 0.38), 0.95, 'rust'
    wheel = Wheel(width=0.21, rim=0.62, colour='SecondPaint', cap=0.56)
    mirror_colour, mirror_size = 'SecondPaint', (0.13, 0.10)

    def face(self):
        fit.round_lamp(self, FRONT, 0.56, 0.715, 0.112, 'headlight', out=0.06, depth=0.3, housing='Paint')
        fit.lens(self, FRONT, oval((0.60, 0.535), 0.045, 0.026, 8), 'turn_light', BRIGHT)
        smile = self.soft([(-0.2, 0.505), (0.26, 0.505), (0.37, 0.615), (0.2, 0.595), (-0.2, 0.595)], (0, 0.12, 0.02, 0.1, 0))
        fit.grille(self, smile)
        badge(self, FRONT, 0.72)
        fit.bumper(self, FRONT, BRIGHT, 0.385, 0.435, out=0.045)
        fit.bonnet(self, wide=0.46)
        fit.wipers(self)

    def stern(self):
        fit.round_lamp(self, BACK, 0.55, 0.68, 0.085, 'tail_light', out=0.035)
        boot_lid = [(-0.1, 0.52), (0.36, 0.52), (0.41, 0.57), (0.41, 1.1)]
        self.seam(BACK, boot_lid)
        badge(self, BACK, 0.78)
        fit.bumper(self, BACK, BRIGHT, 0.40, 0.45, out=0.045)
        fit.exhaust(self, 0.45)

    def livery(self):
        fit.skirts(self, 0.045)


class Mist(Car):
    """The saloon that everybody's aunt has: three boxes, square lamps, black bumpers."""

    number, front_plate, back_plate = 'MT ###', (0.465, 0.04), (0.785, 0.01)
    paints = 'B9402F', 'DCE5EC'
    side = 0.89
    nose, tail = End(-2.17, 0.05, 0.09, 0.13), End(2.27, 0.05, 0.05, 0.12)
    rows = [Row(0, 0.06, 0.09, 0.12), Row(0.32, 0, 0, 0, 0.12), Row(0.74, 0, 0.02, 0.01), Row(0.80, 0.022, 0.03, 0.015),
            Row(1, 0.05, 0.07, 0.04, 0.05)]
    waist, crown = [(-2.2, 0.80), (-1.7, 0.88), (-1.0, 0.95), (0.6, 0.97), (1.6, 1.0), (2.3, 0.99)], 0.04
    screen, rear = End(-1.08, 0.02, 0.16, 0.10), End(1.66, 0.03, 0.10, 0.12)
    roof, rake, lean = 1.51, (0.62, 0.46), 0.16
    side_windows, last_pillar = [(-9, 0.26), (0.35, 9)], 0.26
    door, rear_door, handles, upholstery = (-0.86, 0.305), 1.27, 'trim', 'slate'
    wheel = Wheel(slots=8, cap=0.3)
    mirror_colour = 'trim'

    def face(self):
        fit.grille(self, rectangle(-0.1, 0.36, 0.595, 0.745), bars=(0.63, 0.67, 0.71), frame=None, colour='steel')
        badge(self, FRONT, 0.667)
        fit.lens(self, FRONT, self.patch(0.37, 0.67, 0.605, 0.738), 'headlight')
        fit.lens(self, FRONT, self.patch(0.69, 0.80, 0.605, 0.73), 'turn_light')
        fit.bumper(self, FRONT, 'trim', 0.41, 0.52)
        air_slot = self.patch(-0.1, 0.46, 0.305, 0.365)
        self.stamp(FRONT, air_slot, 'seal', until=MID)
        fit.bonnet(self)
        fit.wipers(self)

    def stern(self):
        behind_plate, reversing_lamp = rectangle(-0.1, 0.36, 0.70, 0.87), rectangle(0.37, 0.52, 0.815, 0.865)
        self.stamp(BACK, behind_plate, 'trim', until=MID)
        fit.lens(self, BACK, rectangle(0.37, 0.77, 0.71, 0.805), 'tail_light')
        fit.lens(self, BACK, rectangle(0.53, 0.77, 0.815, 0.865), 'turn_light')
        self.stamp(BACK, reversing_lamp, 'headlight_off', 0.012, edge='seal')
        fit.bumper(self, BACK, 'trim', 0.44, 0.55)
        fit.boot_lid(self)
        fit.exhaust(self)

    def livery(self):
        fit.rubbing_strip(self, 0.50, 'trim', 0.024)
        fit.skirts(self)


class HallMist(Mist):
    """The riggers' own: a ladder on the roof, and a door from another car."""

    number = 'RIG 1'
    paints = 'E4D9BC', '2F64A6'

    def livery(self):
        super().livery()
        self.signs['L'] += self.layer(SIDE, self.door_outline(*self.door), 'SecondPaint', on=self.lower + self.upper, coat=0.6)
        self.ladder()

    def ladder(self):
        """On two roof bars, with a rag at its end."""
        top = self.roof + 0.075
        self.fixed += box((0.21, 0.35, top + 0.035), (0.035, 2.9, 0.075), 'oak')
        if self.detail != FAR:
            for y in (-0.20, 0.92):
                self.fixed += tube([(0.60, y, top - 0.17), (0.58, y, top - 0.015), (0, y, top - 0.015)], 0.018, 'trim', self.detail, 0.03)
            for rung in range(10):
                y = -0.95 + 0.29 * rung
                self.single += tube([(-0.21, y, top + 0.035), (0.21, y, top + 0.035)], 0.019, 'oak', FAR)
            self.single += box((0.21, 1.76, top - 0.07), (0.012, 0.11, 0.26), 'amber', lean=-14, taper=0.5)


class Overcast(Car):
    """Long and grave: four round eyes under a straight brow, a tail that slopes like a wet roof."""

    number, front_plate, back_plate = 'VT ###', (0.41, 0.06), (0.625, 0.008)
    paints = '39465A', 'C9CED3'
    side, axle, track, radius = 0.92, 1.52, 0.79, 0.345
    nose, tail = End(-2.42, 0.04, 0.06, 0.10), End(2.58, 0.09, 0.05, 0.12)
    rows = [Row(0, 0.07, 0.20, 0.16), Row(0.36, 0.005, 0.06, 0, 0.14), Row(0.80, -0.005, 0, 0.02), Row(1, 0.055, -0.02, 0.06, 0.045)]
    waist, crown = [(-2.5, 0.84), (-1.8, 0.91), (-1.1, 0.96), (1.2, 0.97), (2.0, 0.95), (2.6, 0.87)], 0.04
    screen, rear = End(-1.20, 0.02, 0.18, 0.10), End(2.28, 0.10, 0.08, 0.14)
    roof, rake, lean, roof_arch = 1.51, (0.64, 1.12), 0.17, 0.04
    window_frame, rear_window, last_pillar = BRIGHT, (0.30, 0.86, 0.16), 0.42
    side_windows = [(-9, 0.17), (0.23, 1.02), (1.07, 9)]
    seat, door, rear_door, cabin_end, upholstery = (0.39, -0.10, 0.09), (-0.98, 0.20), 1.22, 1.15, 'tanleather'
    wheel = Wheel(width=0.24, rim=0.68, spokes=10, spoke_width=0.036)

    def face(self):
        fit.grille(self, self.patch(-0.1, 0.80, 0.60, 0.785, 0.03))
        bars = [rectangle(-0.1, 0.36, z - 0.006, z + 0.006) for z in (0.645, 0.692, 0.739)]
        self.stamp(FRONT, bars, BRIGHT, coat=3)
        badge(self, FRONT, 0.69)
        for x in (0.685, 0.50):
            fit.round_lamp(self, FRONT, x, 0.692, 0.08, 'headlight', out=0.02, depth=0.06)
        fit.bumper(self, FRONT, BRIGHT, 0.45, 0.515, out=0.045)
        fit.lens(self, FRONT, rectangle(0.52, 0.74, 0.36, 0.40), 'turn_light')
        fit.bonnet(self, wide=0.66)
        fit.wipers(self)

    def stern(self):
        # One lens runs all the way across; its lamps are at the ends.
        fit.mark_lamp(self, 'tail_light', self.on_tail(0.62, 0.76) + (0, 0.012, 0))
        fit.lens(self, BACK, self.patch(-0.1, 0.76, 0.72, 0.795), 'tail_light', BRIGHT)
        fit.bumper(self, BACK, BRIGHT, 0.46, 0.525, out=0.045)
        fit.exhaust(self)

    def livery(self):
        fit.rubbing_strip(self, 0.49, BRIGHT, 0.011)
        fit.skirts(self)


class Cloudbank(Car):
    """The van: a short nose before a great deal of room."""

    number, front_plate, back_plate = 'KL ###', (0.5, 0.045), (0.7, 0.008)
    paints = 'D0CDC2', '3C5A78'
    side, axle, track, radius, sill = 0.97, 1.65, 0.82, 0.35, 0.29
    nose, tail = End(-2.50, 0.06, 0.12, 0.22), End(2.70, 0.01, 0.02, 0.10)
    rows = [Row(0, 0.04, 0.08, 0.03), Row(0.28, 0, 0, 0, 0.12), Row(0.78, 0, 0.04, 0), Row(0.83, 0.016, 0.05, 0.004), Row(1, 0.02, 0.13, 0.005, 0.05)]
    waist, crown = [(-2.55, 1.02), (-2.1, 1.13), (-1.5, 1.25), (2.7, 1.25)], 0.04
    screen, rear = End(-1.68, 0.02, 0.18, 0.14), End(2.675, 0.01, 0.02, 0.10)
    roof, rake, lean, roof_edge, roof_arch = 2.22, (0.72, 0.08), 0.11, 0.13, 0.04
    window_levels, rear_window, side_windows = (0.07, 0.66), None, [(-9, -0.27)]
    seat, door, cabin_end, handles = (0.44, -0.50, 0.42), (-1.19, -0.19), 0.0, 'trim'
    wheel = Wheel(width=0.25, rim=0.60, colour='ash', slots=6, cap=0.36, cap_colour='trim')
    mirror_colour, mirror_size = 'trim', (0.14, 0.25)
    board = 'cream'     # behind the firm's name, which is legible on it whatever the van's paints

    def lining(self):
        """Nobody can look into the hold."""
        return cut(super().lining(), AROUND, rectangle(-9, self.cabin_end, 0, 9))[0]

    def build(self, hollow):
        super().build(hollow)
        if hollow:
            low, top = float(self.height(0)) - 0.05, self.roof - 0.1
            bulkhead = box((0, self.cabin_end - 0.02, (low + top) / 2), (1.76, 0.02, top - low), 'dashboard', taper=0.12)
            self.single += bulkhead

    def face(self):
        fit.grille(self, self.soft([(-0.1, 0.68), (0.40, 0.68), (0.46, 0.94), (-0.1, 0.94)], 0.04), frame=None)
        bars = [rectangle(-0.1, 0.39 + 0.015 * i, 0.73 + 0.07 * i, 0.75 + 0.07 * i) for i in range(3)]
        self.stamp(FRONT, bars, 'steel', coat=3)
        badge(self, FRONT, 0.81)
        fit.lens(self, FRONT, self.soft([(0.50, 0.76), (0.78, 0.76), (0.78, 0.93), (0.54, 0.94)], 0.03), 'headlight')
        fit.lens(self, FRONT, rectangle(0.49, 0.78, 0.69, 0.74), 'turn_light')
        fit.bumper(self, FRONT, 'trim', 0.40, 0.60, out=0.04)
        fit.bonnet(self, wide=0.66)
        fit.wipers(self)

    def stern(self):
        window = self.patch(0.08, 0.64, 1.42, 1.88, 0.06)
        self.stamp(BACK, window, 'pane', 0.005, on=self.upper, until=FAR, edge='seal', slope=0.016)
        between_doors, round_doors = [(0.001, 0.56), (0.001, 2.02)], [(-0.1, 2.02), (0.70, 2.02), (0.745, 1.3), (0.745, 0.56)]
        for gap in (between_doors, round_doors):
            self.seam(BACK, gap, self.lower + self.upper)
        fit.lens(self, BACK, rectangle(0.78, 0.89, 0.68, 0.96), 'tail_light')
        fit.lens(self, BACK, rectangle(0.78, 0.89, 0.975, 1.07), 'turn_light')
        fit.bumper(self, BACK, 'trim', 0.40, 0.55, out=0.04)
        fit.exhaust(self)

    def livery(self):
        band = [(-1.2, 0.87), (2.7, 0.87), (2.7, 1.03), (-1.06, 1.03)]
        self.stamp(SIDE, band, 'SecondPaint', until=FAR)
        self.stamp(SIDE, self.patch(0.08, 1.06, 1.36, 1.86, 0.07), 'Paint', 0.008, on=self.upper, slope=0.012)
        self.stamp(SIDE, rectangle(1.26, 2.42, 1.36, 1.86), self.board, on=self.upper, until=MID)
        sliding_door = rectangle(-0.02, 1.16, 0.37, 1.97)
        self.seam(SIDE, [*sliding_door, sliding_door[0] + (0, 0.01)], self.lower + self.upper)
        rail, handle = rectangle(1.17, 2.40, 1.115, 1.14), rectangle(0.06, 0.09, 1.06, 1.20)
        self.stamp(SIDE, rail, 'trim')
        self.stamp(SIDE, handle, 'trim', 0.018)
        self.trade()
        fit.skirts(self, 0.07)

    def trade(self):
        """Whose van it is, on the blind window behind the sliding door."""
        self.write('HEAVE', 1.84, 1.715, 0.20, 'coal', on=self.upper, until=MID)
        self.write('& HO', 1.84, 1.475, 0.14, 'coal', on=self.upper)


class BakeryVan(Cloudbank):
    """The van of Kettle Buns, who have asked for it back."""

    number = 'BU 45'
    paints, board = ('E9DFC8', 'B3472F'), 'SecondPaint'

    def trade(self):
        self.write('KETTLE', 1.84, 1.715, 0.18, 'cream', on=self.upper, until=MID)
        self.write('BUNS', 1.84, 1.475, 0.18, 'cream', on=self.upper, until=MID)


class LampVan(Cloudbank):
    """A Cloudbank that has been through Lantern Row. The lamps on its roof are still warm."""

    number = 'EN 0'
    paints, board = ('43304F', 'C98E2C'), 'Paint'

    def trade(self):
        """The letters have worn off."""

    def livery(self):
        super().livery()
        top = self.roof + 0.05
        for x, start, end in ((0.24, -0.9, 2.3), (0.68, -0.6, 2)):
            self.fixed += tube([(x, start, top + 0.05), (x, end, top + 0.05)], 0.045, 'iron', FAR)
            for y in (start - 0.2, end + 0.2):
                self.fixed += box((x, y, top + 0.13), (0.24, 0.34, 0.24), 'lamp_yellow', taper=0.2)
        if self.detail != FAR:
            for y in (-0.1, 1.5):
                self.fixed += tube([(0.9, y, top - 0.12), (0.86, y, top + 0.12), (0, y, top + 0.14)], 0.02, 'cream', FAR, 0.03)
