"""Helicopters: a glass egg on skids, open at the sides, with a gun for the way."""
import numpy as np
from vehicles import fittings as fit
from vehicles import interior
from vehicles.carving import AROUND, FRONT, SIDE, TOP, cut
from vehicles.curves import FAR, MID, NEAR, rectangle, stroke
from vehicles.forms import AHEAD, UP, box, colour_of, coloured, hewn, lathe, placed, plate, pointing, tube, turn
from vehicles.loft import Loft
from vehicles.machine import Machine
from vehicles.services import CONSTABULARY

FLOOR = 0.62
HUB = np.array([0, 0, 3.06])
TAIL_HUB = np.array([0.26, 5.42, 2.28])
BLADES, REACH, STUMP = 4, 4.7, 1.7  # where blades break
BULKHEAD = 0.62


class Helicopter(Machine):
    paints = 'E8BE3C', 'F4EFE2'
    seat = np.array([0.38, -0.72, FLOOR - interior.SOLES])
    upholstery = 'tanleather'
    lamp = 0.20, 0.68, 0.075  # its place on the nose, and its radius

    def build(self):
        self.shape()
        self.glaze()
        self.furnish()
        self.undercarriage()
        self.tail()
        self.rotors()
        self.engine()
        self.arm()
        self.livery()
        self.point('Seat', self.seat)
        self.point('Stand', (self.seat[0] + 0.95, self.seat[1], 0))
        self.spot('Engine', (0, 0.9, 2.45))

    def shape(self):
        self.hull = Loft([
            (-2.62, 0, 0.98, 0.98, 2), (-2.44, 0.40, 0.70, 1.34, 2.1), (-1.95, 0.69, 0.55, 1.78, 2.2), (-1.2, 0.82, 0.50, 2.10, 2.4),
            (-0.3, 0.84, 0.50, 2.20, 2.6), (0.6, 0.76, 0.58, 2.16, 2.5), (1.3, 0.50, 0.92, 2.06, 2.2), (2.1, 0.28, 1.30, 1.94, 2), (3.6, 0.19, 1.52, 1.90, 2),
            (5.2, 0.13, 1.66, 1.92, 2), (5.62, 0, 1.79, 1.79, 2)], waist=0.45)
        self.cowling = Loft([(-0.86, 0.20, 2.08, 2.24, 2.6), (-0.5, 0.36, 1.98, 2.44, 2.6), (0.1, 0.43, 1.95, 2.62, 2.6), (0.9, 0.40, 1.90, 2.58, 2.4),
                             (1.7, 0.27, 1.84, 2.36, 2.2), (2.5, 0, 1.92, 1.92, 2)])
        self.lower = [self.hull.skin(self.detail, 'Paint')]
        self.upper = [self.cowling.skin(self.detail, 'SecondPaint')]

    # ---------- cabin ----------
    def glaze(self):
        bubble = self.soft([(-2.75, 0.80), (-1.74, 0.74), (-1.52, 0.95), (-1.12, 2.30), (-2.75, 2.30)], (0, 0.1, 0.2, 0, 0))
        self.window(AROUND, bubble, colour='trim')
        if self.detail != FAR:
            for view in (FRONT, TOP):
                bar = rectangle(-1, 0.026, -9, 9)
                panes = [piece for piece in self.flank if colour_of(piece) in ('Glass', 'pane')]
                others = [piece for piece in self.flank if colour_of(piece) not in ('Glass', 'pane')]
                bars, rest = cut(panes, view, bar)
                self.flank = others + rest + [coloured(piece, 'trim') for piece in bars]
        self.door = self.soft([(-1.40, 0.72), (-0.34, 0.70), (-0.30, 1.98), (-1.02, 1.98)], 0.13)
        if self.is_hollow:
            self.doorway(SIDE, self.door)
        else:
            self.window(SIDE, self.door, frame=0.05, colour='Paint')
        self.window(SIDE, self.soft([(-0.12, 1.24), (0.46, 1.30), (0.40, 1.88), (-0.08, 1.94)], 0.1))

    def furnish(self):
        if self.detail == FAR or not self.is_hollow:
            return
        self.line_cabin(lambda at: (at[:, 1] < BULKHEAD + 0.05) & (at[:, 2] > FLOOR - 0.08))
        self.fixed += [self.hull.deck(FLOOR, -2.2, BULKHEAD, 'dashboard', 6 if self.detail == NEAR else 3),
                       self.hull.bulkhead(BULKHEAD, -1, self.upholstery, low=FLOOR)]
        self.fixed += interior.chair(self.seat, self.upholstery, self.detail)
        panel = box((0, -1.66, 1.02), (0.92, 0.20, 0.34), 'dashboard', 0.03 if self.detail == NEAR else 0, lean=-14)
        self.single += panel + box((0, -1.45, 0.80), (0.26, 0.75, 0.34), 'dashboard')
        self.controls()
        if self.detail == NEAR:
            dials = [(x, z) for x in (0.08, 0.22, 0.36) for z in (0.97, 1.10)]
            self.fixed += [piece for x, z in dials for piece in placed([lathe([(0.052, 0), (0, 0)], 8, 'dial')], (x, -1.547 + 0.25 * (z - 1.02), z), pointing((0, 1, 0.2)))]

    def controls(self):
        """The stick between the pilot's knees, and the lever beside the seat that makes it climb."""
        foot, hand = self.seat + (0, -0.46, interior.SOLES), self.seat + interior.STICK
        self.part('Stick', foot, tube([foot, foot + (0, 0.02, 0.3), hand - (0, 0, 0.05)], 0.014, 'trim', MID) + box(hand, (0.04, 0.05, 0.13), 'rubber'))
        lever = self.seat + interior.LEVER
        self.single += tube([self.seat + (0.30, 0.22, 0.14), lever], 0.016, 'trim', MID)
        self.spot('HandR', hand, on='Stick')
        self.spot('HandL', lever)

    # ---------- outside ----------
    def undercarriage(self):
        runner = [(0.98, -2.25, 0.30), (0.98, -1.90, 0.055), (0.98, 1.25, 0.055)]
        self.fixed += tube(runner, 0.05, 'trim', self.detail, bend=0.3)
        for y in (-1.30, 0.55):
            self.fixed += tube([(0, y, 0.56), (0.62, y, 0.52), (0.98, y, 0.06)], 0.038, 'trim', self.detail, bend=0.2)
        if self.detail != FAR:
            self.fixed += box((0.98, -0.85, 0.33), (0.16, 0.62, 0.035), 'trim') + tube([(0.98, -0.85, 0.33), (0.98, -0.85, 0.08)], 0.02, 'trim', MID)

    def tail(self):
        fin = [(4.72, 1.80), (5.55, 1.74), (5.98, 3.02), (5.62, 3.06)]
        keel = [(4.95, 1.72), (5.52, 1.74), (5.78, 1.06), (5.52, 1.06)]
        self.single += plate(fin, 0.10, 'Paint', 0.03) + plate(keel, 0.08, 'Paint', 0.025)
        plane = [(x, y, 1.74 + z) for x, front, back in ((0, 3.88, 4.44), (1.12, 3.98, 4.42)) for y, z in ((front, 0), (back, 0), (front + 0.15, 0.035))]
        self.fixed += hewn(plane, 'Paint', 0)
        self.fixed += plate([(3.90, 1.52), (4.52, 1.58), (4.66, 2.16), (4.34, 2.16)], 0.05, 'SecondPaint', 0.015, at=1.13)
        self.single += tube([(0, 5.5, 1.12), (0, 5.95, 1.00)], 0.02, 'trim', self.detail)
        self.spot('TailLight', (0, 5.98, 2.96))

    def engine(self):
        self.spot('Engine', (0, 0.9, 2.45))
        self.spot('Exhaust', (0.42, 1.7, 2.36))
        if self.detail == FAR:
            return
        pipe = placed([lathe([(0.10, -0.36), (0.10, 0), (0.085, 0), (0, -0.10)], 9 if self.detail == NEAR else 6, 'cinder', smooth=False)],
                      (0.40, 1.62, 2.34), pointing((0.5, 1, 0.14)))
        self.fixed += pipe
        gills = [[(y, 2.20), (y + 0.055, 2.20), (y + 0.12, 2.40), (y + 0.065, 2.40)] for y in np.arange(0.30, 0.72, 0.11)]
        self.stamp(SIDE, gills, 'seal', on=self.upper)
        self.stamp(SIDE, [(-0.52, 2.22), (-0.16, 2.22), (-0.16, 2.42), (-0.34, 2.42)], 'seal', on=self.upper, until=MID)
        for y in (0.02, 1.02):
            self.seam(SIDE, [(y, 1.9), (y, 2.7)], on=self.upper)
        x, z, radius = self.lamp
        fit.round_lamp(self, FRONT, x, z, radius, 'headlight', depth=0.05 + radius)

    def rotors(self):
        mast = [(0.20, -0.62), (0.13, -0.42), (0.075, -0.34), (0.075, 0.0)]
        self.single += placed([lathe(mast, (12, 7, 4)[self.detail.level], 'trim')], HUB, pointing(UP))
        hub = placed([lathe([(0.05, -0.08), (0.21, -0.05), (0.21, 0.045), (0.10, 0.12), (0, 0.13)], (10, 6, 4)[self.detail.level], 'steel')], HUB, pointing(UP))
        self.part('Rotor', HUB, hub + [piece for i in range(BLADES) for piece in placed(self.blade(), turned=turn(UP, 45 + 360 * i / BLADES), about=HUB)])
        small = placed([lathe([(0.10, -0.05), (0.10, 0.06), (0, 0.08)], (8, 5, 4)[self.detail.level], 'steel')], TAIL_HUB)
        for i in range(2):
            for r0, r1, colour in ((0.08, 0.72, 'rim_dark'), (0.72, 0.88, 'white')):
                wing = [(x, y, side * r) for r in (r0, r1) for y in (-0.075, 0.075) for x in (-0.012, 0.012) for side in (1,)]
                small += placed(hewn(wing, colour, 0), TAIL_HUB, turn((1, 0, 0), 180 * i + 25))
        self.part('TailRotor', TAIL_HUB, small)
        self.spot('RotorDisc', HUB)
        self.spot('TailRotorDisc', TAIL_HUB)
        self.single += placed([lathe([(0.09, -0.2), (0.06, 0)], 6, 'trim')], TAIL_HUB)

    def blade(self):
        """To the left; at rest it hangs a little."""
        droop = lambda x: HUB[2] - 0.0065 * x * x
        pieces = box((0.36, 0, HUB[2] - 0.005), (0.44, 0.13, 0.07), 'steel') if self.detail != FAR else []
        steps = (0.52, STUMP, 4.2, REACH) if self.detail == NEAR else (0.3, STUMP, 4.2, REACH)
        for i, (start, end) in enumerate(zip(steps, steps[1:])):
            section = ((-0.16, 0), (-0.10, 0.022), (0.17, 0.004), (-0.08, -0.016)) if self.detail == NEAR else ((-0.16, 0), (-0.06, 0.02), (0.17, 0), (-0.06, -0.02))
            corners = [(x, y, droop(x) + z) for x in (start, end) for y, z in section]
            pieces += hewn(corners, 'orange' if i == len(steps) - 2 else 'rim_dark', 0)
        return pieces

    def arm(self):
        """A machine gun on the left, rockets on the right."""
        y, z = 0.30, 0.66
        for side in (1, -1):
            self.single += plate([(y - 0.16, z - 0.02), (y + 0.20, z - 0.02), (y + 0.14, z + 0.09), (y - 0.10, z + 0.09)], 0.62, 'trim', 0.01, at=side * 0.95)
        self.gun(np.array([1.20, y, z]))
        self.rockets(np.array([-1.24, y, z - 0.02]))

    def gun(self, at):
        sides = (9, 6, 4)[self.detail.level]
        body = box(at + (0, 0.10, 0), (0.19, 0.74, 0.20), 'reserve_steel', 0.03 if self.detail == NEAR else 0)
        body += box(at + (0.02, 0.16, -0.17), (0.20, 0.34, 0.18), 'trim')
        body += placed([lathe([(0.045, -0.4), (0.045, 0.28), (0.06, 0.28), (0.06, 0.42), (0.02, 0.42)], sides, 'gunmetal', smooth=False)], at + (0, -0.5, 0.01), pointing(AHEAD))
        self.single += body
        self.spot('MuzzleL', at + (0, -0.94, 0.01))

    def rockets(self, at):
        sides = (12, 7, 5)[self.detail.level]
        pod = [(0, -0.68), (0.12, -0.66), (0.175, -0.50), (0.175, 0.44), (0.155, 0.47), (0, 0.46)]
        self.single += placed([lathe(pod, sides, 'reserve_steel', smooth=False)], at, pointing(AHEAD))
        if self.detail == NEAR:
            spots = [(0, 0)] + [(0.105 * np.cos(a), 0.105 * np.sin(a)) for a in np.radians(np.arange(0, 360, 60))]
            for x, z in spots:
                self.single += placed([lathe([(0.042, 0.466), (0, 0.466)], 7, 'seal'), lathe([(0.028, 0.47), (0, 0.50)], 5, 'red')], at + (x, 0, z), pointing(AHEAD))
        self.spot('MuzzleR', at + (0, -0.52, 0))

    # ---------- as a wreck ----------
    cold = 0, 5.4, 1.7, 1.5

    def crash(self, points):
        """It came down hard: the skids are splayed and the boom is broken."""
        x, y, z = points.T
        down, behind = np.clip((0.58 - z) / 0.55, 0, 1), np.clip(y - 2.9, 0, None)
        nose = np.exp(-((x - 0.5) ** 2 + (y + 2.5) ** 2 + (z - 0.9) ** 2) / 0.9)
        return np.column_stack([x * (1 + 0.28 * down) - 0.10 * nose + 0.10 * behind, y + 0.30 * nose, z - 0.36 * (1 - down) - 0.24 * behind])

    def torn(self, name, part):
        if name == 'TailRotor':
            return placed(part.pieces, turned=turn((1, 0, 0), 50), about=part.origin)
        if name != 'Rotor':
            return []
        # Of two blades a stump is left, which hangs.
        stumps = [piece for piece in part.pieces if np.hypot(*piece.points[:, :2].mean(0)) < STUMP and piece.points[:, 1].mean() > -0.4]
        sag = lambda points: points - np.outer(0.12 * np.hypot(*points[:, :2].T) ** 2, (0, 0, 1))
        return placed([piece.copy(points=sag(piece.points)) for piece in stumps], turned=turn((1, 0.4, 0), 7), about=HUB)

    def loose(self):
        outer = [piece for piece in self.blade() if piece.points[:, 0].min() > STUMP - 0.01]
        middle = np.array([(STUMP + REACH) / 2, 0, HUB[2]])
        blade = [part for piece in placed(outer, -middle) for part in self.burnt(piece)]
        return {f'Blade{i}': (turn(UP, way) @ middle, placed(blade, turned=turn(UP, way))) for i, way in enumerate((45, 225))}

    def livery(self):
        """A cream belly under a thin dark line."""
        belly = [(-2.8, 0.86), (-1.0, 0.70), (0.6, 0.88), (1.6, 1.34), (3.0, 1.66), (5.7, 1.80)]
        self.stamp(AROUND, belly + [(5.7, 0), (-2.8, 0)], 'SecondPaint', until=FAR, coat=0.8)
        self.stamp(AROUND, stroke([(y, z + 0.035) for y, z in belly[1:]], 0.022), 'trim', until=MID, coat=1.5)
        self.write('HL-412', 2.75, 1.765, 0.17, 'black', until=MID)


class SkyPatrol(Helicopter):
    """In the Constabulary's colours, with a searchlight where others have rockets."""

    paints = CONSTABULARY
    upholstery = 'seat'

    def livery(self):
        band = [(-1.60, 0.56), (1.15, 0.62), (2.1, 1.05), (2.1, 1.47), (1.0, 1.18), (-1.70, 1.12)]
        self.stamp(SIDE, band, 'SecondPaint', until=FAR, coat=0.8)
        fit.chequers(self, -0.30, 0.84, 0.84, (0.16, 0.09), 'Paint')
        self.write('POLICE', 2.95, 1.72, 0.24, 'white', until=MID)
        for side, sign in (('L', 1), ('R', -1)):
            lens = placed([lathe([(0.10, 0), (0.10, 0.05), (0, 0.11)], 8, 'Beacon' + side)], (sign * 0.42, 0.9, 0.56), pointing((0, 0, -1)))
            self.part('Beacon' + side, lens[0].points.mean(0), lens)

    def rockets(self, at):
        """The searchlight."""
        at = at + (0.10, 0, 0.02)
        self.single += placed([lathe([(0, -0.16), (0.13, -0.12), (0.20, 0.10), (0.20, 0.16)], (12, 7, 5)[self.detail.level], 'trim'),
                               lathe([(0.20, 0.15), (0, 0.17)], (12, 7, 5)[self.detail.level], 'headlight')], at + (0, -0.1, 0), pointing((0, -1, -0.35)))
