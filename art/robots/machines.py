"""Robots out of what is no car: each wears its vehicle in a way of its own."""
import numpy as np
from robots.changer import Changer
from robots.panels import ABOVE, AHEAD, SIDE
from vehicles.curves import rectangle


class FilterLane(Changer):
    """Slim. Its lamp shines on the chest, where both arrows point; a wheel on each arm is a shield, and the mirrors are its ears."""

    vehicle, height, keep = 'filter_lane', 2.6, 0.85
    hidden, small, apart = ((0, -0.12, 0.74), (0, 0.25, 0.70)), 0.16, 0.05

    def cut(self):
        cut = self.source
        cut.merge('Steering')
        cut.cut('Lamp', (SIDE, [(-9, 0.80), (-0.56, 0.80), (-0.40, 0.90), (-0.40, 1.06), (-0.56, 1.08), (-9, 1.08)]))
        cut.cut('Bars', (SIDE, rectangle(-9, 0, 1.04, 9)))
        cut.cut('Guard', (SIDE, rectangle(-9, -0.43, 0.45, 0.735)), (AHEAD, rectangle(-0.098, 0.098, 0, 9)))
        cut.cut_pair('Fork', (SIDE, rectangle(-9, -0.42, 0, 9)))
        cut.cut('Engine', (SIDE, rectangle(-9, 0.25, 0, 0.42)))
        cut.cut_pair('Pipe', (SIDE, rectangle(-9, 9, 0, 0.47)))
        cut.cut_pair('Tank', (SIDE, rectangle(-9, 0.17, 0, 9)))
        cut.cut_pair('Cover', (SIDE, rectangle(-9, 0.70, 0, 0.76)))
        cut.cut('Seat', (SIDE, rectangle(-9, 9, 0, 9)))
        cut.take('WheelF')
        cut.take('WheelR')

    def dress(self):
        self.lay_pair('Tank', 'Chest', (0.125, -0.13, 1.28), (0, 0, -90))
        self.lay('Lamp', 'Chest', (0, -0.20, 1.30))
        self.lay('Bars', 'Chest', (0, 0.05, 1.57), lining=False)
        self.lay('Guard', 'Head', (0, 0, 1.76), size=0.8)
        self.lay('Seat', 'Chest', (0, 0.14, 1.12), (-90, 0, 0))
        self.lay('Engine', 'Spine', (0, -0.01, 1.06), (0, 0, 90))
        self.lay_pair('Fork', 'LowerLeg', (0.100, -0.075, 0.30), (29, 0, 0))
        self.lay_pair('Pipe', 'UpperLeg', (0.185, 0.02, 0.74), (-90, 0, 0))
        self.lay_pair('Cover', 'Shoulder', (0.375, 0, 1.45), (0, -25, 0))
        self.lay('WheelF', 'LowerArm.L', (0.43, 0, 1.00), arm=True, lining=False)
        self.lay('WheelR', 'LowerArm.R', (-0.43, 0, 1.00), arm=True, lining=False)


class DeepWater(Changer):
    """It looks out of the jaws of its shark, whose belly is its chest."""

    vehicle, height, keep = 'deep_water', 3.0, 0.42
    hidden, small, apart = ((0, -1.6, 1.2), (0, 0.6, 1.3)), 0.3, 0.2

    def cut(self):
        cut = self.source
        cut.cut('Snout', (SIDE, [(-9, 1.25), (-4.70, 1.25), (-3.70, 0.98), (-2.60, 0.98), (-2.60, 9), (-9, 9)]))
        cut.cut('Jaw', (SIDE, rectangle(-9, -2.90, 0, 9)))
        cut.cut('Dorsal', (SIDE, rectangle(-9, 9, 2.3, 9)))
        cut.cut_pair('Fin', (AHEAD, [(0.95, 0.3), (1.17, 0.93), (9, 0.93), (9, 0.3)]), (SIDE, rectangle(-9, -0.1, 0, 9)))
        cut.cut('Trunk', (SIDE, rectangle(-9, -0.9, 0, 9)))
        cut.cut_pair('Flank', (SIDE, rectangle(-9, 1.0, 0, 9)))
        cut.cut_pair('Stern', (SIDE, rectangle(-9, 9, 0, 9)))
        cut.take('Tail')
        cut.take('Propeller')

    def dress(self):
        self.lay('Snout', 'Head', (0, -0.02, 1.785), (-12, 0, 0), 0.9)
        self.lay('Jaw', 'Chest', (0, -0.25, 1.475))
        self.lay('Trunk', 'Chest', (0, 0, 1.25), (-90, 0, 0))
        self.lay('Dorsal', 'Chest', (0, 0.36, 1.32), (-90, 0, 0))
        self.lay_pair('Fin', 'Shoulder', (0.42, 0, 1.42), (0, 22, 0))
        self.lay_pair('Flank', 'UpperLeg', (0.145, 0, 0.70), (-90, 0, 0))
        self.lay_pair('Stern', 'LowerLeg', (0.125, 0, 0.30), (-90, 0, 0))
        for part in 'Tail', 'Propeller':
            self.lay(part, 'Hips', (0, 0.15, 0.80), (-90, 0, 0), pivot=(0, 2.5, 1.5))


class LowFlying(Changer):
    """Its glass nose is the chest. On the back its blades are folded like those of an umbrella, and the boom is the stick."""

    vehicle, height, keep = 'low_flying', 3.2, 0.52
    hidden, small, apart = ((0, -0.7, 1.4), (0, 0.7, 1.5)), 0.25, 0.2

    def cut(self):
        cut, above = self.source, (SIDE, rectangle(-9, 4.5, 2.87, 9))
        cut.merge('Rotor')
        cut.cut_pair('Blade', above, (ABOVE, rectangle(0.13, 9, -9, -0.13)))
        cut.cut_pair('RearBlade', above, (ABOVE, rectangle(0.13, 9, 0.13, 9)))
        cut.cut('Hub', (SIDE, rectangle(-9, 4.5, 2.56, 9)))
        cut.cut('Boom', (SIDE, rectangle(2.2, 9, 0, 9)))
        cut.cut_pair('Skid', (AHEAD, [(0.3, 0), (9, 0), (9, 0.45), (0.85, 0.45), (0.3, 0.38)]))
        cut.cut_pair('Pod', (AHEAD, rectangle(0.86, 9, 0, 1.1)))
        cut.cut('Nose', (SIDE, [(-9, 0), (-1.45, 0), (-1.45, 0.6), (-1.03, 2.15), (-9, 2.15)]))
        cut.cut('Hump', (SIDE, rectangle(-9, 9, 2.0, 9)))
        cut.cut_pair('Belly', (SIDE, rectangle(-9, 9, 0, 0.82)))
        cut.cut_pair('Gate', (SIDE, rectangle(-9, -0.22, 0, 9)))
        cut.cut_pair('Window', (SIDE, rectangle(-9, 0.8, 0, 9)))
        cut.cut_pair('Flank', (SIDE, rectangle(-9, 9, 0, 9)))
        cut.take('TailRotor')

    def dress(self):
        self.lay('Nose', 'Chest', (0, -0.20, 1.27), size=0.85)
        self.lay('Hump', 'Chest', (0, 0.12, 1.30), (-90, 0, 0), 0.7)
        self.lay('Hub', 'Chest', (0, 0.20, 1.55), lining=False)
        for part in 'Boom', 'TailRotor':
            self.lay(part, 'Chest', (0, 0.2, 1.40), (-90, 0, 0), 0.65, pivot=(0, 2.2, 1.7))
        self.lay_pair('Blade', 'Chest', (0.05, 0.20, 1.0), (90, 41, 180), 0.85, lining=False)
        self.lay_pair('RearBlade', 'Chest', (0.13, 0.16, 1.0), (-90, 55, 0), 0.85, lining=False)
        self.lay_pair('Gate', 'Shoulder', (0.38, 0, 1.45), (0, -35, 0), 0.9)
        self.lay_pair('Pod', 'LowerArm', (0.42, 0, 1.00), (90, 0, 0), arm=True, lining=False)
        self.lay_pair('Window', 'UpperLeg', (0.19, 0, 0.74), size=0.8)
        self.lay_pair('Flank', 'LowerLeg', (0.17, 0, 0.30), (90, 0, 0), 0.8)
        self.lay_pair('Belly', 'UpperLeg', (0.115, -0.1, 0.70), (-90, 0, 0), 0.32)
        self.lay_pair('Skid', 'LowerLeg', (0.1, -0.1, 0.30), (-90, 0, 0), 0.42, lining=False)


class SideWind(Changer):
    """Its wings hang down its back like a coat, and little wings sit at its ankles."""

    vehicle, height, keep = 'side_wind', 3.2, 0.58
    hidden, small, apart = ((0, -0.5, 1.4), (0, 1.4, 1.4)), 0.2, 0.15

    def cut(self):
        cut = self.source
        cut.merge('Elevator', 'FlapL', 'FlapR')
        cut.cut('Fin', (SIDE, [(1.9, 2.075), (2.2, 2.070), (3.9, 1.935), (9, 1.93), (9, 9), (1.9, 9)]))
        cut.cut_pair('Tailplane', (AHEAD, rectangle(0.42, 9, 1.5, 1.7)), (SIDE, rectangle(2.9, 9, 0, 9)))
        cut.cut_pair('Pod', (AHEAD, rectangle(1.7, 2.3, 0, 1.04)))
        cut.cut_pair('Wing', (AHEAD, rectangle(0.87, 9, 0.9, 1.4)))
        cut.cut_pair('Wing', (AHEAD, rectangle(0.62, 9, 0.9, 1.095)))
        cut.cut_pair('Wing', (AHEAD, rectangle(0.56, 9, 0.9, 1.4)), (SIDE, rectangle(1.91, 9, 0, 9)))
        cut.cut('Jet', (SIDE, rectangle(3.6, 9, 0, 9)))
        cut.cut_pair('Intake', (AHEAD, rectangle(0.60, 9, 0, 9)))
        cut.cut_pair('Cone', (SIDE, rectangle(-9, -2.5, 0, 9)))
        cut.cut('Screen', (SIDE, rectangle(-9, -1.45, 0, 9)))
        cut.cut('Cockpit', (SIDE, rectangle(-9, 0.25, 0, 9)))
        cut.cut_pair('Waist', (SIDE, rectangle(-9, 2.1, 0, 9)))
        cut.cut_pair('Stern', (SIDE, rectangle(-9, 9, 0, 9)))
        for part in 'GearL', 'GearR', 'WheelL', 'WheelR', 'GearF', 'WheelF', 'Rudder':
            cut.take(part)

    def dress(self):
        self.lay('Cockpit', 'Chest', (0, -0.05, 1.25), (-90, 0, 180), 0.9)
        self.lay('Screen', 'Hips', (0, -0.05, 0.93), (-90, 0, 180), 0.6)
        self.lay_pair('Intake', 'Chest', (0.20, -0.06, 1.30), (-90, 0, 0), 0.5)
        for part in 'Fin', 'Rudder':
            self.lay(part, 'Head', (0, -0.02, 1.76), size=0.5, pivot=(0, 2.9, 1.95))
        self.lay('Jet', 'Chest', (0, 0.24, 1.30), (-90, 0, 0))
        self.lay_pair('Wing', 'Chest', (0.14, 0.17, 1.0), (0, 90, 90), 0.8)
        self.lay_pair('Tailplane', 'Foot', (0.2, 0.03, 0.10), (0, -50, 0), 0.7)
        self.lay_pair('Pod', 'Shoulder', (0.38, 0, 1.48), size=0.8)
        self.lay_pair('Cone', 'LowerArm', (0.40, 0, 1.00), (90, 0, 0), 0.6, arm=True)
        self.lay_pair('Waist', 'UpperLeg', (0.17, 0, 0.70), (-90, 0, 0), 0.6)
        self.lay_pair('Stern', 'LowerLeg', (0.15, 0, 0.30), (-90, 0, 0), 0.7)
        for part in 'Gear', 'Wheel':
            self.lay_pair(part, 'LowerLeg', (0.16, 0.12, 0.2), lining=False, pivot=(0.86, 1.15, 0.3))
            self.lay(part + 'F', 'Hips', (0, 0.1, 0.9), lining=False, pivot=(0, -2.25, 0.5), size=0.5)


class Roundabout(Changer):
    """Half of the ball is its belly and half its back; pieces of the tread lie on its limbs."""

    vehicle, height, keep = 'roundabout', 4.2, 0.9
    hidden, small, apart = ((0, 0, 1.3), (0, 0, 1.0)), 0.2, 0.2
    # Each sixth of the tread: in which direction it looks, seen from the left, with 0 ahead and 90 above.
    arcs = dict(Over=90, Upper=30, Lower=-30, Under=-90, Back=-150, Behind=150)

    def cut(self):
        cut, middle = self.source, np.array((0, 1.20))
        cut.merge('ShellL', 'ShellR')
        around = np.radians(np.arange(0, 360, 7.5))
        cut.cut_pair('Dome', (SIDE, middle + 1.128 * np.column_stack([np.cos(around), np.sin(around)])), (AHEAD, rectangle(0.30, 9, 0, 9)))
        cut.cut('Core', (SIDE, middle + 0.8 * np.column_stack([np.cos(around), np.sin(around)])))
        for name, angle in self.arcs.items():
            corners = np.radians([angle - 33.75, angle, angle + 26.25])
            cut.cut_pair(name, (SIDE, np.vstack([middle, middle + 3 * np.column_stack([-np.cos(corners), np.sin(corners)])])))

    def dress(self):
        for side, y in (('L', -0.13), ('R', 0.13)):
            self.lay('Dome' + side, 'Chest', (0, y, 1.24), (0, 0, -90), 0.68)
        self.lay('Core', 'Spine', (0, 0, 1.05), size=0.6)
        outward = lambda name: (self.arcs[name], 0, 90)
        self.lay_pair('Over', 'Shoulder', (0.40, 0, 1.49), (0, 40, 0), 0.75)
        self.lay_pair('Upper', 'LowerArm', (0.385, 0, 1.00), outward('Upper'), 0.6, arm=True)
        self.lay_pair('Lower', 'UpperLeg', (0.18, 0, 0.70), outward('Lower'), 0.7)
        self.lay_pair('Under', 'LowerLeg', (0.11, -0.065, 0.30), (-90, 0, 0), 0.7)
        self.lay_pair('Back', 'LowerLeg', (0.11, 0.065, 0.30), (30, 0, 0), 0.7)
        self.lay_pair('Behind', 'UpperLeg', (0.11, 0.075, 0.70), (-30, 0, 0), 0.7)


class WeakBridge(Changer):
    """It carries its turret on the back and the barrel over the right shoulder, and stands on its tracks."""

    vehicle, height, keep = 'weak_bridge', 5.8, 1.0
    hidden, small, apart = ((0, -1.0, 1.0), (0, 1.0, 1.0)), 0.2, 0.3

    def cut(self):
        cut = self.source
        cut.merge(*(f'{part}{side}{number}' for side in 'LR' for part, number in
                    [('Track', ''), ('Idler', ''), ('Sprocket', ''), *(('Wheel', i) for i in range(6))]))
        below = AHEAD, rectangle(1.09, 9, 0, 1.17)
        cut.cut_pair('Track', below, (SIDE, rectangle(-9, -0.78, 0, 9)))
        cut.cut_pair('Run', below, (SIDE, rectangle(-9, 0.78, 0, 9)))
        cut.cut_pair('RearTrack', below)
        cut.cut_pair('Fender', (AHEAD, rectangle(1.08, 9, 0, 9)), (SIDE, rectangle(-9, 0.2, 0, 9)))
        cut.cut_pair('RearFender', (AHEAD, rectangle(1.08, 9, 0, 9)))
        cut.cut('Bow', (SIDE, rectangle(-9, -1.9, 0, 9)))
        cut.cut('Deck', (SIDE, rectangle(-9, 1.4, 0, 9)))
        cut.cut('Stern', (SIDE, rectangle(-9, 9, 0, 9)))
        cut.take('Turret')
        cut.take('Barrel')

    def dress(self):
        self.lay('Bow', 'Chest', (0, -0.13, 1.27), size=0.85)
        self.lay('Turret', 'Chest', (0, 0.13, 1.26), (-90, 0, 0), 0.8, pivot=(0, 0, 1.75))
        self.lay('Barrel', 'Chest', (-0.25, 0.02, 1.58), size=0.85, lining=False)
        self.lay_pair('Fender', 'Shoulder', (0.39, 0, 1.47), (0, 20, 0), 0.55)
        self.lay_pair('Track', 'LowerArm', (0.41, 0, 1.00), (90, 0, 0), 0.5, arm=True)
        self.lay_pair('Run', 'UpperLeg', (0.19, 0, 0.72), (-90, 0, 0), 0.7)
        self.lay_pair('RearTrack', 'LowerLeg', (0.19, -0.02, 0.27), (-90, 0, 0), 0.75)
        self.lay_pair('RearFender', 'UpperLeg', (0.1, 0.1, 0.70), (-90, 0, 0), 0.4)
        self.lay('Deck', 'Hips', (0, -0.05, 0.92), (-90, 0, 180), 0.4)
        self.lay('Stern', 'Hips', (0, 0.1, 0.90), (-90, 0, 0), 0.5)
