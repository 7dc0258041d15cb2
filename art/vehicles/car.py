"""Cars from a few curves: the side view, the view from above, and how the flanks lean. x is left, -y ahead, z up."""
import math
from dataclasses import replace
import numpy as np
from lib import fields
from lib.fields import Grid, ball, box, cone, field, profile, rod, sample, smax, smin, true_distance
from lib.mesh import painted, recoloured, recut, shape, simpler, visible
from lib.model import MATERIALS, Model
from lib.palette import hex_colour, linear

SEDAN = dict(
    length=4.55, width=1.82, belt=0.93, hood=0.80, nose=0.66, deck=0.98, roof=1.43, sill=0.21, flare=0.02, lean=0.40,  # heights, and the cabin's lean
    screen=(-0.92, -0.12), rear=(0.86, 1.56), axles=(-1.40, 1.34), wheel=(0.328, 0.215), doors=((-0.86, 0.20), (0.22, 1.02)), seats=(0.0, 0.70), rim='rim',
    grille=(0.060, 0.40, 3), paint=MATERIALS['Paint'].colour[:3], stripe=None, sign=None)  # the grille's half height, half width and bars
MIDDLE = SEDAN | dict(
    length=4.72, width=1.84, hood=0.84, nose=0.71, deck=1.01, roof=1.47, screen=(-0.96, -0.20), rear=(0.94, 1.52), axles=(-1.44, 1.38),
    grille=(0.045, 0.30, 2), paint=linear(hex_colour('8A959C')))
LONG = SEDAN | dict(
    length=5.08, width=1.87, hood=0.83, nose=0.70, deck=1.00, roof=1.45, screen=(-1.04, -0.22), rear=(1.04, 1.78), axles=(-1.58, 1.56),
    wheel=(0.338, 0.22), doors=((-0.98, 0.16), (0.18, 1.14)), seats=(-0.10, 0.78), grille=(0.070, 0.44, 3), paint=linear(hex_colour('D8CDB2')))
LUXURY = LONG | dict(
    length=5.30, width=1.92, belt=0.97, hood=0.90, nose=0.78, deck=1.00, roof=1.50, axles=(-1.66, 1.60), wheel=(0.350, 0.23), rim='chrome',
    grille=(0.115, 0.25, 5), paint=linear(hex_colour('5E1A2E')))
TAXI = MIDDLE | dict(roof=1.52, paint=linear(hex_colour('0F8F8A')), stripe=('yellow', 0.56, 0.66), sign='cab')
POLICE = MIDDLE | dict(paint=linear(hex_colour('2C4672')), stripe=('white', 0.48, 0.66), sign='beacons', rim='rim_dark')
CARS = dict(sedan_a=SEDAN, sedan_b=MIDDLE, sedan_c=LONG, luxury_a=LUXURY, taxi=TAXI, police=POLICE)

MOST = 7000  # triangles of a whole car up close


class Car:
    def __init__(self, measures):
        self.__dict__.update(measures)
        self.half, self.side = self.length / 2, self.width / 2
        self.grid = Grid((-0.010, -self.half - 0.06, 0.12), (self.side + 0.09, self.half + 0.06, self.roof + 0.05), 0.010)
        self.hull, self.roofline = self.body(self.grid)
        self.smooth = fields.blur(self.hull, 2), self.grid, 0.030  # cut panels keep the shading of the whole body

    def body(self, g):
        """The closed outer skin, and the height of the roof along the car."""
        X, Y, Z, half, side = np.abs(g.X), g.Y, g.Z, self.half, self.side
        front, back = self.axles
        top = profile([(-half, self.nose), (0.25 - half, self.nose + 0.06), (front, self.hood + 0.02), (self.screen[0], self.belt - 0.03),
                       (self.rear[1] - 0.2, self.deck), (half - 0.12, self.deck + 0.012), (half, self.deck - 0.03)], 0.09)
        plan = profile([(-half, side - 0.20), (0.25 - half, side - 0.07), (front, side - 0.005), (0, side - 0.02), (back, side), (half - 0.3, side - 0.05),
                        (half, side - 0.16)], 0.14)
        flank = profile([(0.1, -0.09), (self.sill + 0.05, -0.035), (0.42, -0.030), (self.belt * 0.70, 0.004), (self.belt * 0.78, -0.022),
                         (self.belt + 0.03, -0.065), (1.4, -0.14)], 0.03)
        nose = profile([(0.1, 0.12), (0.28, 0.03), (0.45, 0), (self.nose - 0.06, 0.02), (self.nose + 0.08, 0.14), (1.2, 0.5)], 0.035)
        tail = profile([(0.1, 0.16), (0.32, 0.03), (0.5, 0), (self.deck - 0.15, 0.03), (self.deck + 0.05, 0), (1.4, 0.2)], 0.03)
        around_wheel = lambda y: np.sqrt((Y - y) ** 2 + (Z - self.wheel[0]) ** 2) - self.wheel[0]
        flare = self.flare * sum(np.exp(-(((around_wheel(y) - 0.07) / 0.10) ** 2)) for y in self.axles)
        bulge = (0.075 * np.exp(-(((Y - front) / 0.34) ** 2)) + 0.03 * np.exp(-(((Y - back) / 0.4) ** 2))) * np.clip(X / side, 0, 1) ** 2
        lower = smax(X - plan(Y) - flank(Z) - flare, Z - top(Y) - bulge + 0.05 * (X / side) ** 2, 0.077)
        lower = smax(lower, nose(Z) + 0.26 * (X / side) ** 2.6 - half - Y, 0.07)
        lower = smax(lower, Y - half + tail(Z) + 0.16 * (X / side) ** 2.6, 0.056)
        lower = smax(lower, self.sill - Z, 0.05)

        roof = profile([(self.screen[0] - 0.35, self.belt - 0.25), (self.screen[0], self.belt - 0.01), (self.screen[1], self.roof - 0.035),
                        ((self.screen[1] + self.rear[0]) / 2, self.roof), (self.rear[0], self.roof - 0.04), (self.rear[1], self.deck - 0.01),
                        (self.rear[1] + 0.35, self.deck - 0.2)], 0.07)
        steep = np.sqrt(1 + np.clip(np.abs(np.gradient(roof(g.axes[1]), g.cell)), 0, 1.2) ** 2)[None, :, None]
        walls = X - (side - 0.10) + self.lean * (Z - self.belt) + 0.05 * np.clip(np.abs(Y - 0.2) - 0.5, 0, 2) ** 2
        cabin = smax(smax((Z - roof(Y) + 0.06 * (X / 0.7) ** 2) / steep, walls * 0.93, 0.085), self.belt - 0.2 - Z, 0.02)
        whole = smin(lower, cabin, 0.035)
        for y in self.axles:
            whole = smax(whole, -np.maximum(around_wheel(y) - 0.050, side - 0.36 - X), 0.012)
        return true_distance(whole, g), roof

    def panes(self):
        """Below 0 where there is glass, as seen from the side, the front and the back."""
        X, Y, Z = self.grid.X, self.grid.Y, self.grid.Z
        sides = smax(smax(Z - self.roofline(Y) + 0.085, self.belt + 0.035 + 0.012 * Y - Z, 0.03), np.maximum(self.screen[0] + 0.30 - Y, Y - self.rear[1] + 0.40), 0.03)
        pillar = 0.030 - np.abs(Y - self.doors[0][1] - 0.01)
        sides = np.maximum(np.maximum(sides, 0.42 - X), pillar)
        across = X - (self.side - 0.185 - self.lean * (Z - self.belt))
        front = smax(smax(across, np.maximum(Z - self.roof + 0.075, self.belt + 0.035 - Z), 0.04), Y - self.screen[1] - 0.12, 0.01)
        back = smax(smax(across, np.maximum(Z - self.roof + 0.085, self.deck + 0.045 - Z), 0.04), self.rear[0] - 0.10 - Y, 0.01)
        return np.minimum(np.minimum(sides, front), back)

    def panels(self):
        """The shell without its doors, and each door by name."""
        X, Y, Z, hull, g = self.grid.X, self.grid.Y, self.grid.Z, self.hull, self.grid
        first, last = self.doors[0][0], self.doors[-1][1]
        floor, ceiling = 0.34, self.roof - 0.12
        room = smax(np.abs(Z - (floor + ceiling) / 2) - (ceiling - floor) / 2, np.abs(Y - (first + last) / 2) - (last - first) / 2 + 0.03, 0.05)
        room = smax(room, np.maximum(X - self.side + 0.17, hull + 0.05), 0.03)
        shell, doors = hull.copy(), {}
        for (start, end), name in zip(self.doors, 'FR'):
            area = smax(np.maximum(start + 0.10 * np.clip(0.5 - Z, 0, 1) - Y, Y - end), self.sill + 0.10 - Z, 0.03)
            area = np.maximum(np.maximum(area, Z - self.roofline(Y) + 0.045), 0.40 - X)
            if name == 'R':
                area = smax(area, self.wheel[0] + 0.11 - np.sqrt((Y - self.axles[1]) ** 2 + (Z - self.wheel[0]) ** 2), 0.03)
            panel = smax(np.maximum(hull, area), -(hull + 0.075), 0.001)
            doors[name] = shape(panel, g, 260, None, material='Paint', soft=1, like=self.smooth)
            shell = np.maximum(shell, -np.maximum(area - 0.010, self.side - 0.30 - X))
        return shape(np.maximum(shell, -room), g, 1500, None, material='Paint', soft=1, half=True, like=self.smooth), doors

    def glazed(self, pieces):
        """Cuts the panes with their black seals into painted pieces, and darkens the inside."""
        panes = self.panes()
        mirrored = lambda V: np.abs(V) * (1, 0, 0) + V * (0, 1, 1)
        depth = lambda V: -sample(self.hull, self.grid, mirrored(V))
        inside = recoloured(pieces, lambda V: depth(V) > 0.028, colour='dashboard', material='Palette')
        outside = [piece for piece in inside if piece.material == 'Paint']
        inner = [piece for piece in inside if piece.material != 'Paint']
        within = lambda border: lambda V: np.maximum(sample(panes, self.grid, mirrored(V)) - border, depth(V) - 0.022)
        outside = recut(outside, within(0.016), 'seal', material='Palette', edge=0.1)
        seals = [piece for piece in outside if piece.material == 'Palette']
        paint = [piece for piece in outside if piece.material == 'Paint']
        if self.stripe:
            colour, low, high = self.stripe
            paint = recut(paint, lambda V: np.maximum(np.abs(V[:, 2] - (low + high) / 2) - (high - low) / 2, self.side - 0.30 - np.abs(V[:, 0])), colour, material='Palette', edge=0.1)
        return inner + paint + recut(seals, within(0), material='Glass', edge=0.1)

    def plate(self, low, high, area, out, triangles, colour, cell=0.0085, **more):
        """Something flat on the skin, such as a lamp: the skin moved outwards by `out`, where area(x, y, z) < 0."""
        g = Grid(low, high, cell)
        return shape(np.maximum(self.body(g)[0] - out, area(g.X, g.Y, g.Z)), g, triangles, colour, half=low[0] <= 0, soft=1, **more)

    def front(self):
        low, high, nose = (-0.01, -self.half - 0.05, 0.16), (self.side + 0.06, 0.62 - self.half, self.nose + 0.2), self.nose
        lamp = lambda x, y, z: np.maximum(smax(np.abs(z - nose + 0.045 - 0.12 * (x - 0.5)) - 0.048 + 0.02 * np.clip(0.75 - x, 0, 1), 0.44 - x + (z - nose) * 0.4, 0.015), y + self.half - 0.42)
        high_half, wide_half, bars = self.grille
        grille = lambda x, y, z: smax(np.abs(z - nose + 0.20) - high_half, x - wide_half + (z - nose) * 0.3, 0.03)
        pieces = self.plate(low, high, lambda *p: lamp(*p) - 0.012, 0.005, 90, 'seal') + self.plate(low, high, lambda *p: lamp(*p) + 0.004, 0.014, 120, 'headlight')
        pieces += self.plate(low, high, grille, 0.005, 60, 'seal')
        for i in range(bars):
            at = nose - 0.20 + (i - (bars - 1) / 2) * 0.036
            pieces += self.plate(low, high, lambda x, y, z: np.maximum(np.abs(z - at) - 0.0085, x - wide_half + 0.015), 0.014, 30, 'chrome')
        return pieces + self.plate(low, high, lambda x, y, z: smax(np.abs(z - self.sill - 0.075) - 0.040, x - 0.70, 0.03), 0.013, 90, 'trim')

    def back(self):
        low, high, at = (-0.01, self.half - 0.50, 0.16), (self.side + 0.06, self.half + 0.05, self.deck + 0.1), self.deck - 0.13
        lamp = lambda x, y, z: np.maximum(smax(np.abs(z - at) - 0.052 + 0.03 * np.clip(0.7 - x, 0, 1), 0.40 - x, 0.015), self.half - 0.34 - y)
        white = lambda x, y, z: np.maximum(np.abs(z - at) - 0.012, np.maximum(np.abs(x - 0.66) - 0.08, self.half - 0.12 - y))
        pieces = self.plate(low, high, lamp, 0.008, 100, 'tail_light') + self.plate(low, high, white, 0.012, 30, 'headlight')
        pieces += self.plate(low, high, lambda x, y, z: np.maximum(np.abs(z - at + 0.17) - 0.055, x - 0.26), 0.006, 40, 'plate')
        return pieces + self.plate(low, high, lambda x, y, z: smax(z - self.sill - 0.12, np.abs(x - 0.3) - 0.42, 0.02), 0.006, 40, 'trim')

    def cabin(self):
        """Seats, dashboard and a steering wheel on the left."""
        pieces, x = [], 0.37
        g = Grid((0, self.screen[0] - 0.05, 0.25), (self.side - 0.08, self.rear[1], self.roof), 0.016)
        for y in self.seats:
            solids = [cone((x - 0.13, y, 0.47), (x + 0.13, y, 0.47), 0.09, 0.09, 0.03, (1, 2.4, 0.8)), cone((x - 0.12, y + 0.30, 0.60), (x + 0.12, y + 0.30, 0.60), 0.07, 0.07, 0.05, (1, 0.8, 1)),
                      cone((x - 0.11, y + 0.36, 0.90), (x + 0.11, y + 0.36, 0.90), 0.065, 0.06, 0.10, (1, 0.8, 1)), ball((x, y + 0.40, 1.08), (0.11, 0.045, 0.07), 0.03)]
            seat = shape(field(g, solids), g, 110, 'seat', soft=1)
            pieces += seat + [piece.mirror() for piece in seat]
        pieces += shape(field(g, [box((0, self.screen[0] + 0.30, self.belt - 0.17), (2 * self.side - 0.4, 0.20, 0.24), 0.03)]), g, 24, 'dashboard', half=True)
        at, tilt = (x, self.screen[0] + 0.56, self.belt - 0.10), math.radians(26)
        way = np.array([0, math.cos(tilt), math.sin(tilt)])
        g = Grid(np.array(at) - 0.22, np.array(at) + 0.22, 0.009)
        middle = rod(at - way * 0.012, at + way * 0.012, 0.165)
        ring = np.sqrt((np.sqrt((g.X - at[0]) ** 2 + (g.Y - at[1]) ** 2 + (g.Z - at[2]) ** 2) - 0.165) ** 2 + ((g.Y - at[1]) * way[1] + (g.Z - at[2]) * way[2]) ** 2) - 0.015
        spokes = np.maximum(field(g, [middle]), np.minimum(np.abs(g.X - at[0]) - 0.02, np.abs(g.Z - at[2]) - 0.015))
        return pieces + shape(np.minimum(ring, spokes), g, 140, 'seal')

    def on_roof(self):
        """The lit sign of a cab, or the blue lights of the police."""
        if not self.sign:
            return []
        y, z = (self.screen[1] + self.rear[0]) / 2 - 0.12, self.roof + 0.055
        wide = 0.50 if self.sign == 'cab' else 1.04
        g = Grid((-wide / 2 - 0.04, y - 0.16, z - 0.10), (wide / 2 + 0.04, y + 0.16, z + 0.14), 0.0075)
        foot = shape(field(g, [box((0, y, z - 0.035), (wide * 0.94, 0.16, 0.06), 0.01)]), g, 40, 'trim')
        if self.sign == 'cab':
            lamp = shape(field(g, [box((0, y, z + 0.05), (wide, 0.13, 0.14), 0.02)]), g, 90, 'lamp_glass')
            return foot + lamp + self.letters(g, y, z + 0.05, 0.068)
        lenses = [shape(field(g, [box((side * 0.31, y, z + 0.03), (0.40, 0.19, 0.085), 0.02)]), g, 70, 'beacon') for side in (-1, 1)]
        return foot + lenses[0] + lenses[1] + shape(field(g, [box((0, y, z + 0.03), (0.20, 0.17, 0.075), 0.015)]), g, 40, 'chrome')

    def letters(self, g, y, z, face):
        """CAB, to be read from the front and from behind."""
        strokes = [((-.17, .03), (-.10, .03)), ((-.17, -.03), (-.10, -.03)), ((-.17, -.03), (-.17, .03)),
                   ((-.04, -.03), (0, .03)), ((.04, -.03), (0, .03)), ((-.02, -.01), (.02, -.01)),
                   ((.10, -.03), (.10, .03)), ((.10, .03), (.155, .03)), ((.10, 0), (.165, 0)), ((.10, -.03), (.165, -.03)), ((.165, -.03), (.165, .03))]
        pieces = []
        for way in (-1, 1):
            at = y + way * face
            solids = [rod((-way * a, at, z + b), (-way * c, at, z + d), 0.0095) for (a, b), (c, d) in strokes]
            pieces += shape(field(g, solids), g, 110, 'black')
        return pieces

    def wheel_pieces(self):
        """The left wheel, around its hub."""
        radius, wide = self.wheel[0], self.wheel[1] / 2
        g = Grid((-wide - 0.03, -radius - 0.02, -radius - 0.02), (wide + 0.03, radius + 0.02, radius + 0.02), 0.0075)
        out, rim = np.sqrt(g.Y**2 + g.Z**2), radius * 0.70
        tyre = smax(smax(out - radius, np.abs(g.X) - wide, 0.03), rim - out, 0.01)
        ring = np.maximum(np.maximum(np.abs(out - rim + 0.006) - 0.016, g.X - wide - 0.002), 0.02 - wide - g.X)
        angle = np.arctan2(g.Z, g.Y) / (2 * math.pi) * 5
        spoke = np.abs(angle % 1 - 0.5) / 5 * 2 * math.pi * out - 0.020 - 0.016 * out / rim
        face = wide - 0.012 - 0.03 * np.sqrt(np.clip(1 - out / rim, 0, 1))
        spokes = np.maximum(np.maximum(spoke, out - rim), np.abs(g.X - face + 0.012) - 0.014)
        hub = np.maximum(out - 0.048, np.abs(g.X - face + 0.008) - 0.022)
        disc = np.maximum(out - rim + 0.004, np.abs(g.X - wide + 0.085) - 0.006)
        return shape(tyre, g, 190, 'tyre') + shape(smin(smin(ring, spokes, 0.01), hub, 0.01), g, 300, self.rim) + shape(disc, g, 20, 'brake')

    def handle(self, end):
        y, z = end - 0.14, self.belt * 0.845
        low, high = (self.side - 0.2, y - 0.12, z - 0.05), (self.side + 0.06, y + 0.12, z + 0.05)
        return self.plate(low, high, lambda x, y_, z_: np.maximum(np.abs(z_ - z) - 0.011, np.abs(y_ - y) - 0.075) + 0 * x, 0.022, 36, 'chrome', 0.006)

    def mirror(self):
        y, x, z = self.screen[0] + 0.36, self.side - 0.10, self.belt
        g = Grid((x - 0.10, y - 0.12, z - 0.05), (x + 0.26, y + 0.12, z + 0.2), 0.009)
        solids = [ball((x + 0.12, y, z + 0.085), (0.085, 0.05, 0.058), 0.01), cone((x - 0.04, y, z + 0.01), (x + 0.08, y, z + 0.055), 0.016, 0.014, 0.02)]
        pieces = shape(np.maximum(field(g, solids), g.Y - y - 0.022), g, 60, None, material='Paint')
        return pieces + [piece.mirror() for piece in pieces]


def save(name, measures, folder):
    car = Car(measures)
    model = Model(name, Paint=replace(MATERIALS['Paint'], colour=(*car.paint, 1)))
    shell, doors = car.panels()
    body = car.glazed(shell) + car.front() + car.back() + car.cabin() + car.mirror() + car.on_roof()
    doors = {door: car.glazed(panel) + car.handle(dict(zip('FR', car.doors))[door][1]) for door, panel in doors.items()}
    closed = [piece for panel in doors.values() for piece in panel]
    closed += [piece.mirror() for piece in closed]
    light = dict(reach=0.5, ground=6)
    body = visible(body)
    near, whole = painted(body, among=closed, **light), painted(visible(body + closed), **light)
    root = model.node(name)
    leaves = []
    for door, panel in doors.items():
        for side, sign in (('L', 1), ('R', -1)):
            hinge = np.array([sign * (car.side - 0.05), dict(zip('FR', car.doors))[door][0], 0.6])
            leaf = painted(panel if sign > 0 else [piece.mirror() for piece in panel], among=body, **light)
            leaf.points = leaf.points - hinge
            leaves.append((f'Door{door}{side}', leaf, hinge))
    round_one = painted(car.wheel_pieces(), reach=0.12, ground=None)
    # The body gets what the other parts leave of the whole car's budget.
    near = simpler(near, MOST - 4 * len(round_one.triangles) - sum(len(leaf.triangles) for _, leaf, _ in leaves))
    model.add('Body', [near, simpler(whole, 3000), simpler(whole, 900)], parent=root)
    for door in leaves:
        model.add(*door, root)
    wheel = model.mesh('Wheel', round_one)
    for axle, y in zip('FR', car.axles):
        for side, sign in (('L', 1), ('R', -1)):
            turn = None if sign > 0 else [0, 1, 0, 0]
            model.node(f'Wheel{axle}{side}', (sign * (car.side - car.wheel[1] / 2 - 0.015), y, car.wheel[0]), root, mesh=wheel, rotation=turn)
    model.save(folder)
