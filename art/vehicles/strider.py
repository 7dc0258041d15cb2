"""The Reserve's walker: a driver's cab on two legs whose knees point backwards."""
import numpy as np
from vehicles import interior
from vehicles.carving import BACK, SIDE
from vehicles.curves import FAR, MID, NEAR, lettering, rectangle
from vehicles.forms import AHEAD, UP, box, flat, halved, hewn, lathe, paired, placed, plate, pointing, tube, turn
from vehicles.machine import Machine

HIP, KNEE, ANKLE = np.array([0.78, 0.05, 2.20]), np.array([0.86, 0.62, 1.26]), np.array([0.86, -0.02, 0.34])
WAIST = np.array([0, 0.05, 2.42])
FLOOR = 2.62
JET = np.array([0.40, 1.02, 2.62])  # of a rocket that lifts it when it jumps
SHOULDER = np.array([1.18, 0.10, 3.28])


def limb(start, end, widths, depths, colour, bevel):
    """A bar of four sides from joint to joint. widths across the machine, depths along it."""
    start, end = np.array(start), np.array(end)
    way = (end - start) / np.linalg.norm(end - start)
    deep = np.cross((1, 0, 0), way)
    return hewn([at + (x * wide / 2, 0, 0) + deep * y * depth / 2 for at, wide, depth in zip((start, end), widths, depths) for x in (-1, 1) for y in (-1, 1)], colour, bevel)


class Strider(Machine):
    paints = '6C7A63', 'F07A22'
    seat = np.array([0, -0.30, FLOOR - interior.SOLES])
    upholstery = 'reserve_dark'
    cold, dents = (0.3, 0.9, 3.4, 0.8), 0.0

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0.02 if self.detail == MID else 0
        self.sides = (14, 8, 5)[self.detail.level]
        self.pelvis()
        self.legs()
        self.cab()
        self.engine()
        self.guns()
        self.spot('SeatL', self.seat, on='Torso')
        self.spot('StandL', (1.55, -0.30, 0))
        self.spot('Engine', (0, 0.95, 3.7), on='Torso')

    def drum(self, at, radius, wide, colour='gunmetal'):
        """A joint that turns across the machine."""
        rim = [(0, -wide / 2), (radius, -wide / 2), (radius, wide / 2), (radius * 0.6, wide / 2 + 0.02), (0, wide / 2 + 0.02)]
        return placed([lathe(rim, self.sides, colour, smooth=False)], at)

    # ---------- legs ----------
    def pelvis(self):
        self.single += plate([(-0.36, 2.02), (0.46, 2.02), (0.52, 2.34), (-0.42, 2.34)], 1.02, 'Paint', self.bevel)
        self.single += placed([lathe([(0.44, -0.12), (0.44, 0.02), (0.36, 0.02)], self.sides, 'trim', smooth=False)], WAIST, pointing(UP))
        if self.detail == NEAR:
            self.fixed += box((0.28, -0.42, 2.18), (0.16, 0.05, 0.16), 'SecondPaint')

    def legs(self):
        thigh = limb(HIP, KNEE, (0.30, 0.24), (0.46, 0.30), 'Paint', self.bevel) + self.drum(HIP - (0.06, 0, 0), 0.27, 0.42) + self.drum(KNEE, 0.19, 0.36)
        shin = limb(KNEE + (0, 0, -0.04), ANKLE + (0, 0, 0.02), (0.22, 0.17), (0.24, 0.18), 'steel', self.bevel * 0.6) + self.drum(ANKLE, 0.13, 0.28)
        guard = [KNEE + (0, 0.05, -0.14), KNEE + (0, 0.16, -0.16), (KNEE + ANKLE) / 2 + (0, 0.20, -0.10), (KNEE + ANKLE) / 2 + (0, 0.04, 0.02)]
        shin += hewn([corner + (x, 0, 0) for corner in guard for x in (-0.16, 0.16)], 'Paint', self.bevel * 0.7)
        if self.detail != FAR:
            piston = [HIP + (0.16, 0.24, -0.28), KNEE + (0.16, 0.14, 0.05)]
            thigh += tube(piston, 0.045, 'bright_metal', MID) + tube([HIP + (0.16, 0.24, -0.28), (piston[0] + piston[1]) / 2], 0.065, 'trim', MID)
            shin += tube([KNEE + (0, -0.15, -0.12), ANKLE + (0, -0.10, 0.14)], 0.04, 'bright_metal', MID)
            band = limb(HIP * 0.45 + KNEE * 0.55, HIP * 0.33 + KNEE * 0.67, (0.285, 0.275), (0.40, 0.38), 'SecondPaint', 0)
            thigh += band
        x, y, z = ANKLE
        foot = hewn([(x + side * wide, y + ahead, up) for side in (-1, 1) for wide, ahead, up in ((0.13, -0.16, 0.32), (0.13, 0.14, 0.32), (0.22, -0.34, 0.12), (0.20, 0.26, 0.12), (0.23, -0.36, 0.05), (0.21, 0.28, 0.05))], 'Paint', self.bevel)
        for x0, y0, x1, y1 in ((-0.15, -0.30, -0.24, -0.78), (0.15, -0.30, 0.24, -0.78), (0, 0.2, 0, 0.62)):
            corners = [(x + x0 + side * 0.10, y + y0, up) for side in (-1, 1) for up in (0.02, 0.18)] + [(x + x1 + side * 0.075, y + y1, up) for side in (-1, 1) for up in (0.0, 0.07)]
            foot += hewn(corners, 'gunmetal', self.bevel * 0.6)
        self.parts_on_both_sides('Thigh.', HIP, thigh)
        self.parts_on_both_sides('Shin.', KNEE, shin, 'Thigh.')
        self.parts_on_both_sides('Foot.', ANKLE, foot, 'Shin.')

    # ---------- cab ----------
    def cab(self):
        """Open at the sides, under a roof that stops what falls off roofs."""
        bevel = self.bevel
        pieces = plate([(-1.30, FLOOR - 0.02), (-1.12, 2.44), (0.95, 2.44), (1.0, FLOOR)], 1.30, 'Paint', bevel)
        nose = [(-1.28, 2.56), (-1.42, 2.70), (-1.30, 3.12), (-1.16, 3.16), (-1.06, 2.56)]
        pieces += plate(nose, 1.30, 'Paint', bevel)
        cheek = [(-1.22, 2.56), (-1.18, 3.10), (-0.30, 3.02), (0.35, 3.10), (0.35, 2.56)]
        self.flanks = plate(cheek, 0.07, 'Paint', bevel * 0.6, at=0.66)
        pieces += paired(self.flanks)
        pieces += interior.chair(self.seat, self.upholstery, self.detail)
        post, top = (0.62, -1.20, 3.12), (0.52, -0.92, 4.10)
        pieces += paired(tube([post, top, (0.52, 0.40, 4.16)], 0.04, 'trim', self.detail, bend=0.12))
        pieces += plate([(-0.98, 4.08), (0.52, 4.12), (0.52, 4.20), (-0.90, 4.19)], 1.16, 'Paint', bevel)
        if self.detail != FAR:
            pane = np.array([(-0.55, -1.22, 3.15), (0.55, -1.22, 3.15), (0.47, -0.95, 4.04), (-0.47, -0.95, 4.04)])
            pieces += [flat(pane, (0, -1, 0.3), 'Glass')]
            pieces += paired(tube([(0.55, -1.22, 3.15), (0.47, -0.95, 4.04)], 0.02, 'seal', MID))
            pieces += box((0, -1.08, 3.06), (1.1, 0.16, 0.14), 'dashboard', bevel) + paired(box((0.34, -0.42, 2.94), (0.10, 0.44, 0.08), 'trim', bevel * 0.7))
            pieces += paired(tube([(0.34, -0.62, 2.96), (0.34, -0.64, 3.14)], 0.018, 'trim', MID) + box((0.34, -0.64, 3.18), (0.045, 0.045, 0.11), 'rubber'))
            step = [(0.70, -0.75, 2.60), (0.86, -0.75, 2.24), (0.86, -0.35, 2.24), (0.70, -0.35, 2.60)]
            pieces += paired(tube(step, 0.022, 'trim', MID, bend=0))
        self.part('Torso', WAIST, pieces)
        for side, sign in (('L', 1), ('R', -1)):
            self.spot('Hand' + side, (sign * 0.34, -0.64, 3.18), on='Torso')
        torso = self.joints['Torso'].pieces
        for sign in (1, -1):
            at = np.array([sign * 0.44, -1.40, 2.92])
            torso += placed([lathe([(0.10, -0.08), (0.125, 0.0)], self.sides, 'trim'), lathe([(0.115, 0), (0, 0.03)], self.sides, 'headlight')], at, pointing((0, -1, 0.15)))
            self.spot('HeadLight' + ('L' if sign > 0 else 'R'), at + (0, -0.04, 0), on='Torso')
        if self.detail != FAR:
            for way in (1, -1):
                letters = self.layer(SIDE, lettering('412', (-0.42, 2.78), 0.27, way), 'stamp', on=self.flanks, coat=3)
                torso += letters if way == 1 else [piece.mirror() for piece in letters]
            torso += paired(self.layer(SIDE, rectangle(-1.06, -0.97, 2.64, 2.98), 'SecondPaint', on=self.flanks))

    def engine(self):
        torso = self.joints['Torso'].pieces
        block = halved(plate([(0.42, 2.62), (1.16, 2.72), (1.28, 3.40), (1.14, 4.02), (0.44, 4.10)], 1.36, 'Paint', self.bevel))
        torso += paired(block)
        if self.detail != FAR:
            torso += paired(self.layer(BACK, [rectangle(0.10, 0.52, z, z + 0.055) for z in np.arange(2.92, 3.36, 0.11)], 'seal', on=block))
            torso += paired(placed([lathe([(0.085, -0.30), (0.085, 0.14), (0.065, 0.14), (0, 0.02)], 8, 'cinder', smooth=False)], (0.46, 0.90, 4.20), pointing((0, 0.25, 1))))
            # Upright and far apart: above the grilles they would be a face, and the machine would seem to walk backwards.
            torso += paired(box((0.61, 1.225, 3.10), (0.07, 0.09, 0.46), 'tail_light'))
            nozzle = [(0.10, -0.12), (0.12, 0.02), (0.19, 0.24), (0.165, 0.24), (0, 0.06)]
            torso += paired(placed([lathe(nozzle, self.sides, 'cinder')], JET, pointing((0, 0.2, -1))))
        for side, sign in (('L', 1), ('R', -1)):
            self.spot('Jet' + side, JET * (sign, 1, 1) + (0, 0.05, -0.24), on='Torso')
        self.spot('Exhaust', (0.46, 0.95, 4.38), on='Torso')
        for side, sign in (('L', 1), ('R', -1)):
            for name in ('TailLight', 'BrakeLight'):
                self.spot(name + side, (sign * 0.61, 1.30, 3.10), on='Torso')

    def guns(self):
        """A cannon on the left shoulder, six barrels on the right."""
        torso = self.joints['Torso'].pieces
        torso += paired(self.drum(SHOULDER - (0.32, 0, 0), 0.21, 0.60, 'trim'))
        for side, sign in (('L', 1), ('R', -1)):
            at = SHOULDER * (sign, 1, 1)
            pieces = plate([(-0.52, 3.06), (0.50, 3.06), (0.56, 3.30), (0.42, 3.54), (-0.44, 3.52), (-0.56, 3.34)], 0.36, 'Paint', self.bevel, at=at[0] + sign * 0.04)
            muzzle = at + (sign * 0.04, -0.5, 0.02)
            if side == 'L':
                barrel = [(0.13, 0), (0.13, 0.34), (0.085, 0.38), (0.085, 0.86), (0.12, 0.87), (0.12, 1.04), (0.07, 1.04), (0, 0.92)]
                pieces += placed([lathe(barrel, self.sides, 'gunmetal', smooth=False)], muzzle, pointing(AHEAD))
                reach = 1.06
            else:
                pieces += placed([lathe([(0.13, 0), (0.13, 0.30), (0, 0.30)], self.sides, 'gunmetal', smooth=False)], muzzle, pointing(AHEAD))
                if self.detail == FAR:
                    pieces += placed([lathe([(0.08, 0.3), (0.08, 0.86), (0, 0.86)], 5, 'gunmetal', smooth=False)], muzzle, pointing(AHEAD))
                for angle in np.radians(np.arange(0, 360, 60)) if self.detail != FAR else ():
                    pieces += placed([lathe([(0.028, 0.28), (0.028, 0.88), (0, 0.84)], 5 if self.detail == NEAR else 3, 'gunmetal', smooth=False)], muzzle + (0.075 * np.cos(angle), 0, 0.075 * np.sin(angle)), pointing(AHEAD))
                if self.detail == NEAR:
                    pieces += placed([lathe([(0.115, 0.62), (0.115, 0.68)], 12, 'trim')], muzzle, pointing(AHEAD))
                pieces += box(at + (-0.30, 0.10, -0.02), (0.26, 0.50, 0.36), 'reserve_dark', self.bevel)
                reach = 0.9
            if self.detail != FAR:
                pieces += plate([(-0.36, 3.515), (-0.26, 3.52), (-0.26, 3.545), (-0.36, 3.54)], 0.37, 'SecondPaint', 0, at=at[0] + sign * 0.04)
            self.part('Gun' + side, at, pieces, 'Torso')
            self.spot('Muzzle' + side, muzzle + (0, -reach, 0), on='Gun' + side)

    # ---------- as a wreck ----------
    def torn(self, name, part):
        """It has sat down, and lost an arm."""
        if name == 'GunR':
            return []
        pieces = part.pieces
        for joint, origin, degrees in (('Foot', ANKLE, 38), ('Shin', KNEE, -92), ('Thigh', HIP, 54)):
            if name[:-1] in ('Thigh', 'Shin', 'Foot')[('Thigh', 'Shin', 'Foot').index(joint):]:
                pieces = placed(pieces, turned=turn((1, 0, 0), degrees), about=origin)
        if name[:-1] not in ('Thigh', 'Shin', 'Foot'):
            pieces = placed(pieces, turned=turn((0.5, 0.25, 1), 13), about=WAIST)
        return pieces

    def crash(self, points):
        return points - (0, 0, 1.35)

    def loose(self):
        gun = self.joints['GunR']
        return dict(Gun=(gun.origin - (0.35, 0, 1.7), [part for piece in placed(gun.pieces, -gun.origin) for part in self.burnt(piece)]))
