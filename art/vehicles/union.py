"""The bodies that the robots' union lends out. Each is named after a road sign, has kind lamps, and is cut into its robot by `robots/`."""
import numpy as np
from vehicles import fittings as fit
from vehicles.carving import AROUND, BACK, FRONT, SIDE, THROUGH, TOP, cut
from vehicles.curves import FAR, MID, NEAR, oval, rectangle, stroke
from vehicles.fittings import BRIGHT
from vehicles.forms import AHEAD, BEHIND, UP, box, coloured, flat, hewn, inside_of, lathe, paired, placed, plate, pointing, tube
from vehicles.helicopter import Helicopter
from vehicles.loft import Loft
from vehicles.pike_lowe import Sports, diffuser, wing as spoiler
from vehicles.plane import Plane, wing
from vehicles.roller import CENTRE, RADIUS, Roller, patch
from vehicles.services import Ambulance
from vehicles.shell import End, Row
from vehicles.submarine import Shark
from vehicles.tank import Tank
from vehicles.wheels import Wheel


def sign(radius, sides):
    """A white disc with a red ring, as a sheet of outlines with their colours."""
    return (oval((0, 0), radius, radius, sides), 'red'), (oval((0, 0), radius * 0.78, radius * 0.78, sides), 'white')


class DeepWater(Shark):
    """A shark's nose, and the smile of somebody who has been asked not to use it."""

    paints = '2F7FA8', 'F3F4EF'

    def bite(self):
        pass

    def look(self):
        fit.round_lamp(self, FRONT, 0.50, 1.56, 0.15, 'headlight', out=0.02, depth=0.26, housing='Paint')

    def livery(self):
        belly = [(-4.9, 1.08), (-4.0, 0.74), (-2.6, 0.90), (-0.8, 0.98), (1.2, 1.02), (3.2, 1.12), (3.2, 0), (-4.9, 0)]
        self.stamp(AROUND, belly, 'SecondPaint', until=FAR, coat=0.6)
        waves = [stroke([(y + x, z + 0.09 * (i % 2)) for i, x in enumerate(np.arange(0, 1.9, 0.24))], 0.05) for y, z in ((-1.75, 1.36), (-1.45, 1.58))]
        self.stamp(SIDE, waves, 'SecondPaint', until=MID, coat=1.5)


class WeakBridge(Tank):
    """Square and careful. It states its weight on both sides, so that nobody has to ask."""

    paints = 'E2A62B', '2A2C31'
    low = (1.02, -1.10), (1.14, -0.86), (1.14, 1.20), (1.02, 1.42)
    high = (0.92, -0.92), (1.02, -0.74), (1.02, 1.08), (0.92, 1.26)
    roof, hatch = 2.22, (0.44, 0.42)
    barrel, is_manned = (0.13, 2.7), False

    def lights(self):
        """Where others have a nose, it has eyes."""
        super().lights()
        fit.round_lamp(self, FRONT, 0.52, 1.16, 0.19, 'headlight', out=0.03, depth=0.24, housing='SecondPaint')

    def livery(self):
        stripes = [[(y, 0.60), (y + 0.24, 0.60), (y + 0.50, 1.18), (y + 0.26, 1.18)] for y in np.arange(-2.75, 2.5, 0.5)]
        self.stamp(SIDE, stripes, 'SecondPaint', on=self.skirts, until=MID)
        for outline, colour in sign(0.24, 18 if self.detail == NEAR else 10):
            self.sign(SIDE, outline + (0.62, 1.90), colour, coat=1 if colour == 'red' else 2)
        self.label('32T', 0.62, 1.90, 0.17, 'black')


class LowFlying(Helicopter):
    """All doors shut and the curtains drawn: there is nobody in it, it is somebody."""

    paints = '4FA79B', 'F5F1E4'
    is_hollow, lamp = False, (0.30, 0.71, 0.125)

    def livery(self):
        super().livery()
        # The warning for low aeroplanes, worn on the fin of the boom.
        triangle = [(1.02, 1.22), (1.56, 1.22), (1.29, 1.70)]
        self.stamp(SIDE, triangle, 'red', until=MID, coat=3)
        self.stamp(SIDE, [(1.12, 1.28), (1.46, 1.28), (1.29, 1.58)], 'white', until=MID, coat=4)


class Roundabout(Roller):
    """Three arrows that have followed each other ever since."""

    paints = '2C6FB2', 'F5F6F2'

    def half(self):
        steps, shell = self.steps, RADIUS - 0.035
        ring = lambda inner, outer, radius, colour: patch(outer, inner, 0, 360, radius, colour, steps)
        disc = ring(26, 70, shell, 'Paint')
        pieces = [disc, ring(0, 22, shell + 0.01, 'SecondPaint'), ring(22, 26, shell, 'seal'), ring(70, 74, shell, 'seal'), ring(74, 90, RADIUS, 'SecondPaint')]
        if self.detail == FAR:
            return pieces
        pieces += [inside_of(piece, 'trim', 0.03) for piece in pieces]
        pieces += self.layer(SIDE, [self.arrow(120 * i) + CENTRE[1:] for i in range(3)], 'SecondPaint', on=[disc], coat=2)
        if self.detail == NEAR:
            pieces += [patch(88, 76, 15 * i, 15 * i + 7.5, RADIUS + 0.012, 'black', 4) for i in range(24)]
        return pieces

    @staticmethod
    def arrow(start):
        """Bent round the middle, as seen from the side."""
        inner, outer, middle = 0.72, 0.92, 0.82
        arc = np.radians(start + np.linspace(0, 64, 9))
        round_arc = lambda angles, radius: np.column_stack([np.cos(angles), np.sin(angles)]) * radius
        head = round_arc(np.radians([start + 64, start + 92, start + 64]), np.array([[middle + 0.24], [middle], [middle - 0.24]]))
        return np.vstack([round_arc(arc, outer), head, round_arc(arc[::-1], inner)])

    def frame(self):
        """Nothing but a core, since nobody sits in it."""
        self.single += placed([lathe([(0, -0.5), (0.42, -0.3), (0.42, 0.3), (0, 0.5)], 8, 'steel')], CENTRE)


class SideWind(Plane):
    """A jet with the stripes of a windsock. It leans a little, even when it stands."""

    paints = 'F3F2EC', 'D9442C'
    is_hollow = False
    legs = ('Gear.', (0.86, 1.15, 0.98), 0.28, 0.16, 0), ('GearF', (0, -2.25, 0.84), 0.22, 0.13, 0)
    cold = 0, 3.8, 1.8, 1.4

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0
        self.fuselage()
        self.intakes()
        self.wings()
        self.tail()
        self.gear()
        self.livery()
        self.spot('SeatL', self.seat)
        self.spot('StandL', (1.6, -0.6, 0))
        self.spot('Engine', (0, 2.4, 1.9))
        self.spot('Exhaust', (0, 4.1, 1.52))

    def fuselage(self):
        self.hull = Loft([(-4.15, 0, 1.30, 1.30, 2), (-3.75, 0.17, 1.12, 1.48, 2), (-2.8, 0.40, 0.90, 1.78, 2.1), (-1.4, 0.56, 0.80, 2.02, 2.2), (0.4, 0.62, 0.82, 2.08, 2.3),
                          (2.2, 0.52, 0.92, 2.06, 2.2), (3.9, 0.37, 1.14, 1.90, 2)], waist=0.46)
        self.lower = [self.hull.skin(self.detail, 'Paint')]
        canopy = Loft([(-2.55, 0.02, 1.74, 1.80, 2), (-2.0, 0.30, 1.70, 2.26, 2), (-1.1, 0.36, 1.72, 2.46, 2), (-0.2, 0.26, 1.80, 2.30, 2), (0.7, 0, 2.02, 2.02, 2)])
        self.fixed.append(canopy.skin(self.detail, 'pane'))
        pipe = [(0.39, -0.10), (0.36, 0.34), (0.32, 0.34), (0.24, 0.0), (0, 0.0)]
        self.single += placed([lathe(pipe, (18, 10, 6)[self.detail.level], 'cinder', smooth=False)], (0, 3.88, 1.52), pointing(BEHIND))
        fit.round_lamp(self, FRONT, 0.20, 1.22, 0.085, 'headlight', out=0.02, depth=0.2, housing='Paint')

    def intakes(self):
        duct = [(0.44, -1.02, 1.16), (0.86, -0.80, 1.16), (0.84, -0.78, 1.70), (0.44, -1.02, 1.76), (0.44, 1.9, 1.10), (0.72, 1.6, 1.16), (0.70, 1.6, 1.66), (0.44, 1.9, 1.78)]
        self.fixed += hewn(duct, 'SecondPaint', self.bevel)
        mouth = np.array([(0.50, -1.03, 1.21), (0.81, -0.87, 1.21), (0.79, -0.86, 1.65), (0.50, -1.04, 1.70)])
        self.fixed += [flat(mouth - (0, 0.012, 0), np.cross(mouth[1] - mouth[0], mouth[3] - mouth[0]), 'seal')]

    def wings(self):
        outline = [(0.40, -0.55, 2.55, 1.20, 0.22), (2.0, 0.75, 2.85, 1.14, 0.15), (3.55, 2.02, 3.12, 1.08, 0.08), (3.72, 2.35, 3.14, 1.07, 0.05)]
        flap, self.wing = cut(wing(outline, self.detail, 'Paint'), THROUGH, [(1.75, 2.45), (3.20, 2.72), (3.20, 3.3), (1.75, 3.3)])
        self.parts_on_both_sides('Flap.', (1.75, 2.45, 1.14), flap)
        # Guns at the root, and a rocket below each wing.
        pod = [(0, -0.9), (0.10, -0.8), (0.13, -0.5), (0.13, 0.5), (0.07, 0.82), (0, 0.86)]
        self.fixed += placed([lathe(pod, (9, 6, 4)[self.detail.level], 'SecondPaint')], (1.95, 1.35, 0.90), pointing(AHEAD))
        self.fixed += plate([(1.2, 0.98), (1.9, 0.98), (1.95, 1.14), (1.0, 1.14)], 0.05, 'Paint', at=1.95)
        self.point('Muzzle', (1.95, 0.4, 0.90))
        self.spot('Muzzle', (0, -3.9, 1.05))

    def tail(self):
        fin, rudder = [(2.05, 1.98), (3.42, 1.86), (3.98, 3.16), (3.66, 3.18)], [(3.44, 1.86), (3.92, 1.82), (4.34, 3.14), (4.0, 3.16)]
        self.single += plate(fin, 0.10, 'Paint', self.bevel)
        self.part('Rudder', (0, 3.6, 2.4), plate(rudder, 0.08, 'SecondPaint', self.bevel * 0.8))
        surface = wing([(0.28, 3.05, 4.08, 1.60, 0.10), (1.30, 3.72, 4.32, 1.62, 0.06), (1.42, 3.9, 4.34, 1.62, 0.04)], self.detail, 'Paint')
        self.part('Elevator', (0, 3.6, 1.6), paired(surface))

    def livery(self):
        bands = [rectangle(y, y + 0.42, 0.5, 2.6) for y in (1.05, 1.89, 2.73)]
        self.stamp(AROUND, bands, 'SecondPaint', until=FAR, coat=0.8)
        tips, self.wing = cut(self.wing, THROUGH, rectangle(2.9, 3.3, -1, 4))
        self.fixed += self.wing + [coloured(piece, 'SecondPaint') for piece in tips]

    def crash(self, points):
        """It slid in on its belly."""
        x, y, z = points.T
        return np.column_stack([x, y, z - 0.74 + 0.03 * y + 0.16 * np.clip(x - 1.4, 0, None)])


class EndOfLimit(Sports):
    """Long, low and loud, with the sign's black bars on white, and its pipes on its back."""

    number, front_plate, back_plate = 'NO MAX', (0.33, 0.03), (0.60, 0.012)
    paints = 'EDEDE8', '25272C'
    side, axle, track, radius, sill, haunch = 0.96, 1.42, 0.81, 0.35, 0.17, 0.05
    nose, tail = End(-2.36, 0.04, 0.10, 0.12), End(2.28, 0.05, 0.05, 0.12)
    rows = [Row(0, 0.05, 0.06, 0.16), Row(0.26, 0.02, 0.02, 0.05), Row(0.74, 0, 0, 0), Row(1, 0.06, 0.03, 0.02, 0.05)]
    waist, crown = [(-2.4, 0.80), (-1.6, 0.90), (-0.7, 0.95), (0.9, 0.98), (1.7, 1.0), (2.3, 0.96)], 0.045
    screen, rear = End(-0.66, 0.03, 0.20, 0.10), End(2.02, 0.12, 0.08, 0.12)
    roof, rake, lean = 1.38, (0.58, 1.02), 0.20
    side_windows, last_pillar, rear_window = [(-9, 0.56), (0.64, 9)], 0.62, (0.26, 0.84, 0.16)
    seat, door, cabin_end, handles, upholstery = (0.40, 0.34, 0.04), (-0.52, 0.60), 0.95, 'trim', 'coal'
    wheel = Wheel(width=0.31, rim=0.70, colour='rim_dark', spokes=5, spoke_width=0.09)
    cabin_colour = 'SecondPaint'

    def face(self):
        fit.grille(self, [(-0.1, 0.52), (0.82, 0.52), (0.84, 0.74), (-0.1, 0.74)], frame=None)
        fit.round_lamp(self, FRONT, 0.64, 0.63, 0.098, 'headlight', out=0.045, depth=0.12)
        fit.lens(self, FRONT, rectangle(0.40, 0.52, 0.60, 0.66), 'turn_light')
        self.stamp(FRONT, [(-0.1, 0.24), (0.70, 0.24), (0.62, 0.38), (-0.1, 0.38)], 'seal', until=MID)
        scoop = box((0, -1.32, float(self.top(0, -1.32)) + 0.05), (0.44, 0.62, 0.13), 'SecondPaint', 0.03 if self.detail == NEAR else 0, taper=0.15)
        self.single += scoop
        if self.detail == NEAR:
            self.single += box((0, -1.64, float(self.top(0, -1.6)) + 0.055), (0.34, 0.03, 0.07), 'seal')
        fit.bonnet(self)
        fit.wipers(self)

    def stern(self):
        fit.lens(self, BACK, rectangle(0.34, 0.84, 0.72, 0.82), 'tail_light')
        diffuser(self, high=0.42)
        spoiler(self, y=2.10, z=1.16, wide=0.82, chord=0.24, colour='SecondPaint')
        # Four pipes that look at the sky behind the rear window.
        for x, y in ((0.20, 1.66), (0.42, 1.62)):
            if self.detail != FAR:
                pipe = [(0.055, -0.34), (0.055, 0.16), (0.04, 0.16), (0, 0.04)]
                at = (x, y, float(self.top(x, y)) + 0.20)
                self.fixed += placed([lathe(pipe, 8 if self.detail == NEAR else 5, 'bright_metal', smooth=False)], at, pointing((0, 0.55, 1)))
        self.points['Exhaust'] = np.array([0.3, 1.8, 1.4])
        fit.exhaust(self, 0.5, twin=True, radius=0.045, z=0.30)

    def livery(self):
        bars = [[(y, 0.18), (y + 0.10, 0.18), (y + 0.56, 0.90), (y + 0.46, 0.90)] for y in np.arange(-0.52, 0.36, 0.2)]
        self.stamp(SIDE, bars, 'SecondPaint', until=MID)
        self.stamp(TOP, [rectangle(0.30, 0.40, -2.3, -0.7), rectangle(0.46, 0.50, -2.3, -0.7)], 'SecondPaint', until=MID)
        fit.skirts(self, 0.05, 'SecondPaint')


class Hydrant(Ambulance):
    """Red, with a ladder for a spine and a cannon that only ever shoots water."""

    number = 'H2 O'
    paints = 'C42B23', 'F3F1EA'

    def stern(self):
        self.stamp(BACK, rectangle(-0.1, 0.86, 0.62, 1.96), 'ash', until=MID)
        slats = [rectangle(-0.1, 0.84, z, z + 0.018) for z in np.arange(0.74, 1.95, 0.12)]
        self.stamp(BACK, slats, 'steel', coat=2)
        fit.lens(self, BACK, rectangle(0.89, 0.98, 0.72, 1.0), 'tail_light')
        fit.lens(self, BACK, rectangle(0.89, 0.98, 1.015, 1.12), 'turn_light')
        self.single += box((0, self.tail.y + 0.09, 0.42), (1.9, 0.24, 0.10), 'trim')
        fit.exhaust(self)

    def livery(self):
        self.stamp(SIDE, [rectangle(self.door[0], 0, 0.80, 0.94), rectangle(0.06, self.tail.y, 0.80, 0.94)], 'SecondPaint', until=FAR, coat=0.8)
        lockers = [rectangle(start, start + 0.78, 1.02, 1.94) for start in (0.16, 1.02, 1.88)]
        self.stamp(SIDE, lockers, 'ash', until=MID)
        rolls = [rectangle(start, start + 0.78, z, z + 0.016) for start in (0.16, 1.02, 1.88) for z in np.arange(1.12, 1.92, 0.13)]
        self.stamp(SIDE, rolls, 'steel', coat=2)
        self.write('HYDRANT', 1.42, 2.13, 0.20, 'SecondPaint', until=MID)
        self.beacon_pods()
        self.ladder()
        self.cannon()
        fit.skirts(self, 0.07)

    def ladder(self):
        start, end, z = 0.95, self.tail.y + 0.25, self.WARD_ROOF + 0.12
        for x, height in ((0.30, 0), (0.24, 0.10)):
            self.fixed += tube([(x, start, z + height), (x, end, z + height)], 0.03, BRIGHT, MID if self.detail == NEAR else self.detail)
        if self.detail != FAR:
            for y in np.arange(start + 0.1, end, 0.28):
                self.single += tube([(-0.30, y, z), (0.30, y, z)], 0.016, BRIGHT, FAR)
            for y in (start + 0.1, end - 0.5):
                self.fixed += box((0.30, y, z - 0.07), (0.06, 0.10, 0.14), 'trim')

    def cannon(self):
        """On the roof of the cab's back; it turns and tips like any gun."""
        foot, sides = np.array([0, 0.42, self.WARD_ROOF - 0.02]), (10, 6, 4)[self.detail.level]
        self.part('Turret', foot, placed([lathe([(0.20, 0), (0.17, 0.08), (0.09, 0.10), (0.09, 0.26)], sides, BRIGHT, smooth=False)], foot, pointing(UP)))
        pivot = foot + (0, 0, 0.30)
        hose = [(0, -0.18), (0.11, -0.16), (0.11, 0.12), (0.075, 0.16), (0.060, 0.62), (0.085, 0.64), (0.085, 0.80), (0.055, 0.80), (0, 0.70)]
        self.part('Barrel', pivot, placed([lathe(hose, sides, 'brass', smooth=False)], pivot, pointing(AHEAD)), 'Turret')
        self.spot('Muzzle', pivot + (0, -0.84, 0), on='Barrel')


CARS = dict(end_of_limit=EndOfLimit, hydrant=Hydrant)
MACHINES = dict(deep_water=DeepWater, weak_bridge=WeakBridge, low_flying=LowFlying, roundabout=Roundabout, side_wind=SideWind)
