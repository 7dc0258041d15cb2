"""Robots out of cars. The front of the car is the chest, its tail the back; doors lie on the shoulders, and a wheel sits at every joint."""
import numpy as np
from robots.changer import Changer
from robots.frame import Frame
from robots.panels import AHEAD, SIDE
from vehicles import services, union, upright
from vehicles.curves import NEAR, rectangle, shrunk

INSIDE = 'dashboard', 'stone', 'dial'


class Saloon(Changer):
    car: type  # the class of its vehicle, for its measures
    brow: float  # height on the car at which the bonnet begins, above all lamps
    overlap = 0.02  # by which it covers the nose

    def __init__(self, name):
        super().__init__(name)
        self.car = self.car(NEAR)
        # Small under the bonnet, the legs behind the last seats.
        self.hidden = (0, -self.car.axle - 0.1, 0.62), (0, self.car.axle + 0.1, 0.62)

    def cut(self):
        car, cut = self.car, self.source
        arch = car.radius + car.arch_gap + 0.035
        reach, top, deep = car.axle + arch, float(car.height(0)) - 0.02, car.side - 0.09
        low, ceiling, window = car.sill + 0.08, car.roof - 0.17, car.rear.y - car.rake[1]
        door = car.door_outline(*car.door)
        start, end = door[:, 0].min(), car.door[1]
        everywhere = rectangle(-9, 9, 0, 9)
        cut.cut_colours('Cabin', (*INSIDE, car.upholstery))
        cut.cut_colours('Cabin', ('trim', 'brake'), ((-deep, -reach - 0.1, 0), (deep, reach + 0.1, top)))
        cut.cut_colours('Cabin', ('trim',), ((-deep, -9, 0), (deep, 9, car.sill + 0.04)))
        cut.cut('Nose', (SIDE, rectangle(-9, -reach, 0, self.brow)))
        cut.cut('Bonnet', (SIDE, rectangle(-9, car.screen.y - 0.02, self.brow, 9)))
        boot = car.rear.y + 0.03
        cut.cut('Tail', (SIDE, [(reach, 0), (9, 0), (9, top + 0.12), (boot, top + 0.12), (boot, top), (reach, top)]))
        cut.cut_pair('Mirror', (AHEAD, rectangle(car.side + 0.012, 9, top, 9)))
        cut.cut_pair('Wing', (SIDE, rectangle(-9, start, 0, top)))
        cut.cut_pair('Sill', (SIDE, rectangle(-9, car.axle - arch, 0, low)))
        cut.cut_pair('Door', (SIDE, rectangle(-9, end, 0, top)))
        cut.cut_pair('RearDoor', (SIDE, rectangle(-9, car.axle - arch, 0, top)))
        cut.cut_pair('Quarter', (SIDE, rectangle(-9, 9, 0, top)))
        cut.cut_pair('Pane', (SIDE, shrunk(door, -0.012)))
        cut.cut('Screen', (SIDE, rectangle(-9, start + 0.33, 0, 9)))
        cut.cut('RearScreen', (SIDE, rectangle(window, 9, 0, 9)))
        cut.cut_pair('Window', (SIDE, rectangle(-9, 9, 0, ceiling)))
        cut.cut_pair('RoofFront', (SIDE, rectangle(-9, (start + 0.33 + window) / 2, 0, 9)))
        cut.cut_pair('RoofRear', (SIDE, everywhere))
        for wheel in 'WheelFL', 'WheelFR', 'WheelRL', 'WheelRR':
            cut.take(wheel)

    def wheels(self):
        """The hubs of the left wheels on the car, and the place of the rear one beside an ankle."""
        front, rear = (np.array([self.car.track, y, self.car.radius]) for y in (-self.car.axle, self.car.axle))
        return front, rear, (0.205, 0.01, self.car.radius * self.keep / self.robot.size)

    def lay_front(self):
        self.lay('Nose', 'Chest', (0, -0.12, 1.165), when=(0.16, 0.66), over=(0, -0.15, 0.1))
        # The bonnet rises from the upper edge of the nose to the neck.
        scale, nose = self.keep / self.robot.size, self.middle('Nose')
        edge = np.array((0, self.car.nose.y, self.brow))
        foot = (0, -0.12, 1.165) + (edge - nose) * scale * (0, 1, 1)
        slope = np.degrees(np.arcsin((1.49 - foot[2]) / ((self.car.screen.y - self.car.nose.y) * scale)))
        self.lay('Bonnet', 'Chest', foot - (0, 0, self.overlap), (slope, 0, 0), pivot=edge, when=(0.12, 0.68), over=(0, -0.1, 0.3))

    def dress(self):
        front, rear, ankle = self.wheels()
        hinge = self.car.hinge(), np.array((0, 0, -48))
        self.lay('Cabin', 'Hips', (0, 0, 0.90), size=0.02, lining=False, when=(0, 0.25), over=(0, 0, -0.3))
        self.lay_front()
        self.lay('Tail', 'Chest', (0, 0.12, 1.195), when=(0.18, 0.68), over=(0, 0.2, 0.1))
        self.lay('RearScreen', 'Chest', (0, 0.11, 1.41), (10, 0, 0), 0.85, when=(0.14, 0.7), over=(0, 0.25, 0.2))
        self.lay_pair('Mirror', 'Head', (0.128, 0.0, 1.665), size=1.5, when=(0.3, 0.8), over=(0.1, 0, 0.1))
        self.lay_pair('Door', 'Shoulder', (0.385, 0.005, 1.455), (0, -42, 0), size=0.85, when=(0.0, 0.74), over=(0.4, 0, 0.1), hinge=hinge)
        self.lay_pair('Pane', 'Shoulder', (0.380, 0.005, 1.425), (0, -42, 0), size=0.65, when=(0.0, 0.74), over=(0.45, 0, 0.1), hinge=hinge)
        self.lay_pair('RearDoor', 'LowerArm', (0.415, 0.0, 1.00), arm=True, when=(0.08, 0.7), over=(0.4, 0, 0))
        self.lay_pair('Sill', 'Foot', (0.172, -0.02, 0.030), size=0.4, when=(0.2, 0.7), over=(0.1, 0, 0))
        self.lay_pair('WheelF', 'UpperLeg', (0.205, 0.0, 0.495), lining=False, when=(0.20, 0.70), over=(0.1, 0, 0))
        self.lay_pair('Wing', 'UpperLeg', (0.205, 0.0, 0.495), pivot=front, when=(0.20, 0.70), over=(0.15, 0, 0.0))
        self.lay_pair('WheelR', 'LowerLeg', ankle, lining=False, when=(0.12, 0.58), over=(0.1, 0, 0))
        self.lay_pair('Quarter', 'LowerLeg', ankle, pivot=rear, when=(0.12, 0.58), over=(0.15, 0, 0.0))
        self.lay_pair('RoofFront', 'LowerLeg', (0.115, -0.085, 0.27), (86, 0, 0), size=0.5, when=(0.08, 0.78), over=(0.3, -0.7, 0.3))
        self.lay_pair('Window', 'LowerLeg', (0.115, 0.09, 0.30), (90, 0, 90), size=0.45, when=(0.10, 0.75), over=(0.3, 0.3, 0))
        self.lay_pair('RoofRear', 'Hips', (0.10, 0.155, 0.80), (-78, 0, 0), size=0.75, when=(0.06, 0.74), over=(0.1, 0.5, 0.3))
        self.lay('Screen', 'Hips', (0, -0.105, 0.985), (32, 0, 0), 0.75, when=(0.08, 0.66), over=(0, -0.3, 0.2))


class Kerbside(Saloon):
    vehicle, car, brow = 'kerbside', upright.Kerbside, 0.80


class Diversion(Saloon):
    vehicle, car, brow = 'diversion', upright.Diversion, 0.79


class NoEntry(Saloon):
    """Its blue lights lie across its shoulders."""

    vehicle, car, brow = 'police', services.Constable, 0.79

    def cut(self):
        y, roof = 0.10, self.car.roof
        self.source.cut_colours('LightBar', ('trim', 'enamel'), ((-0.7, y - 0.2, roof - 0.06), (0.7, y + 0.2, 9)))
        for lens in 'BeaconL', 'BeaconR':
            self.source.take(lens)
        super().cut()

    def dress(self):
        super().dress()
        for name in 'LightBar', 'BeaconL', 'BeaconR':
            self.lay(name, 'Chest', (0, 0.07, 1.515), size=1.1, pivot=(0, 0.10, self.car.roof), lining=False, when=(0.05, 0.7), over=(0, 0.2, 0.4))


class GiveWay(Saloon):
    vehicle, car, brow, overlap = 'give_way', upright.GiveWay, 0.46, 0.055


class Slow(Saloon):
    vehicle, car, brow = 'slow', upright.Slow, 0.97
    sizes = dict(RearDoor=0.6, RoofRear=0.7, RearScreen=0.9)


class ScenicRoute(Saloon):
    """A spare wheel and a snorkel on its back, and the luggage below."""

    vehicle, car, brow = 'scenic_route', upright.ScenicRoute, 1.09

    def cut(self):
        back = self.car.tail.y + 0.03
        self.source.cut('Spare', (SIDE, rectangle(back, 9, 0.66, 9)))
        self.source.cut_colours('Snorkel', ('trim',), ((-1.2, -1.2, 1.02), (-0.8, -0.5, 9)))
        super().cut()

    def dress(self):
        super().dress()
        self.lay('Spare', 'Chest', (0, 0.225, 1.245), size=0.9, lining=False, when=(0.15, 0.7), over=(0, 0.4, 0.2))
        self.lay('Snorkel', 'Chest', (-0.20, 0.10, 1.55), lining=False, when=(0.1, 0.75), over=(-0.2, 0.2, 0.3))


class UnderRepair(ScenicRoute):
    vehicle, car = 'under_repair', upright.UnderRepair


class PaleFrame(Frame):
    """For cars whose second paint is black: head and limbs would be lost at night."""

    casing = 'Paint'


class EndOfLimit(Saloon):
    """Half of its long bonnet is the chest; the scoop breathes between the shoulders, and the pipes stand behind them."""

    vehicle, car, brow, frame_kind = 'end_of_limit', union.EndOfLimit, 0.765, PaleFrame
    sizes = dict(RearScreen=0.75)

    def cut(self):
        self.source.cut('Scoop', (SIDE, rectangle(-1.66, self.car.screen.y - 0.02, 0.80, 9)))
        super().cut()

    def dress(self):
        super().dress()
        self.lay('Scoop', 'Chest', (0, 0.05, 1.475), (8, 0, 0), 0.72, when=(0.10, 0.7), over=(0, 0.1, 0.4))


class Hydrant(Saloon):
    """Twice as tall as the others. The ladder is its spine, lockers lie on its arms, and the cannon looks over its right shoulder."""

    vehicle, car, brow, height, keep = 'hydrant', union.Hydrant, 0.97, 5.8, 1.02

    def cut(self):
        car, cut, waist, sign = self.car, self.source, 0.95, (0.78, 2.09)
        reach, top, deep = car.axle + car.radius + car.arch_gap + 0.035, float(car.height(0)) - 0.02, car.side - 0.09
        start, end = car.door_outline(*car.door)[:, 0].min(), car.door[1]
        cut.cut('Ladder', (SIDE, rectangle(0.9, 9, car.WARD_ROOF + 0.015, 9)))
        cut.merge('BeaconL', 'BeaconR')
        cut.cut_colours('Cabin', (*INSIDE, car.upholstery))
        cut.cut('Cabin', (AHEAD, rectangle(-deep, deep, 0, waist)), (SIDE, rectangle(-reach, reach, 0, waist)))
        cut.cut('Nose', (SIDE, rectangle(-9, -reach, 0, self.brow)))
        cut.cut('Bonnet', (SIDE, rectangle(-9, car.screen.y - 0.02, self.brow, 9)))
        cut.cut('Tail', (SIDE, [(reach, 0), (9, 0), (9, 9), (sign[1], 9), (sign[1], waist), (reach, waist)]))
        cut.cut_pair('Mirror', (SIDE, rectangle(-9, -0.05, top, 2.1)), (AHEAD, rectangle(car.side + 0.015, 9, 0, 9)))
        cut.cut_pair('Wing', (SIDE, rectangle(-9, start, 0, top)))
        cut.cut_pair('Door', (SIDE, rectangle(-9, end, 0, top)))
        cut.cut_pair('Pane', (SIDE, shrunk(car.door_outline(*car.door), -0.012)))
        cut.cut('Screen', (SIDE, rectangle(-9, start + 0.33, top, 9)))
        cut.cut_pair('CabRoof', (SIDE, rectangle(-9, -0.01, 0, 9)))
        cut.cut_pair('Sill', (SIDE, rectangle(-9, car.axle - 0.44, 0, waist)))
        cut.cut_pair('Quarter', (SIDE, rectangle(-9, 9, 0, waist)))
        cut.cut_pair('Sign', (AHEAD, rectangle(0.72, 9, 1.99, 9)), (SIDE, rectangle(*sign, 0, 9)))
        cut.cut_pair('Locker', (AHEAD, rectangle(0.72, 9, 0, 1.99)), (SIDE, rectangle(-9, 0.98, 0, 9)))
        cut.cut_pair('RearLocker', (AHEAD, rectangle(0.72, 9, 0, 1.99)))
        cut.cut_pair('RoofFront', (SIDE, rectangle(-9, 0.95, 0, 9)))
        cut.cut_pair('RoofRear', (SIDE, rectangle(-9, 9, 0, 9)))
        for part in 'WheelFL', 'WheelFR', 'WheelRL', 'WheelRR', 'Turret', 'Barrel':
            cut.take(part)

    def dress(self):
        front, rear, ankle = self.wheels()
        self.lay('Cabin', 'Hips', (0, 0, 0.90), size=0.02, lining=False, when=(0, 0.25), over=(0, 0, -0.3))
        self.lay_front()
        self.lay('Tail', 'Chest', (0, 0.195, 1.285), size=0.80, when=(0.18, 0.68), over=(0, 0.5, 0.1))
        self.lay('Ladder', 'Chest', (0, 0.295, 1.34), (90, 0, 0), 0.85, lining=False, when=(0.05, 0.78), over=(0, 1.4, 0.8))
        for part in 'Turret', 'Barrel':
            self.lay(part, 'Chest', (-0.225, 0.02, 1.52), size=1.1, pivot=(0, 0.42, self.car.WARD_ROOF), lining=False, when=(0.1, 0.78), over=(-0.6, 0, 1.0))
        self.lay_pair('Mirror', 'Head', (0.135, 0.0, 1.665), size=0.8, when=(0.3, 0.8), over=(0.1, 0, 0.1))
        self.lay_pair('Door', 'Shoulder', (0.385, 0.005, 1.470), (0, -42, 0), size=0.80, when=(0.0, 0.74), over=(0.9, 0, 0.2))
        self.lay_pair('Pane', 'Shoulder', (0.380, 0.005, 1.440), (0, -42, 0), size=0.62, when=(0.0, 0.74), over=(1.0, 0, 0.2))
        self.lay_pair('Sign', 'UpperArm', (0.385, 0.0, 1.27), (90, 0, 0), size=0.65, arm=True, when=(0.05, 0.74), over=(1.2, 0, 0.2))
        self.lay_pair('Locker', 'LowerArm', (0.400, 0.0, 1.00), size=0.72, arm=True, when=(0.08, 0.72), over=(1.0, 0, 0))
        self.lay_pair('RearLocker', 'LowerLeg', (0.115, 0.100, 0.31), (0, 0, 90), size=0.60, when=(0.10, 0.74), over=(1.0, 0, 0))
        self.lay_pair('WheelF', 'UpperLeg', (0.205, 0.0, 0.495), lining=False, when=(0.20, 0.70), over=(0.2, 0, 0))
        self.lay_pair('Wing', 'UpperLeg', (0.205, 0.0, 0.495), pivot=front, when=(0.20, 0.70), over=(0.3, 0, 0))
        self.lay_pair('WheelR', 'LowerLeg', ankle, lining=False, when=(0.12, 0.58), over=(0.2, 0, 0))
        self.lay_pair('Quarter', 'LowerLeg', ankle, pivot=rear, when=(0.12, 0.58), over=(0.3, 0, 0))
        self.lay_pair('Sill', 'LowerLeg', (0.115, -0.095, 0.30), (90, 0, -90), size=0.80, when=(0.2, 0.7), over=(0.2, -0.4, 0))
        self.lay_pair('CabRoof', 'UpperLeg', (0.115, -0.105, 0.72), (86, 0, 0), size=0.70, when=(0.08, 0.78), over=(0.6, -1.4, 0.6))
        self.lay_pair('RoofFront', 'UpperLeg', (0.115, 0.065, 0.73), (-90, 0, 0), size=0.7, when=(0.06, 0.74), over=(0.2, 1.0, 0.6))
        self.lay_pair('RoofRear', 'Hips', (0.10, 0.150, 0.86), (-78, 0, 0), size=0.5, when=(0.06, 0.74), over=(0.2, 1.2, 0.6))
        self.lay('Screen', 'Hips', (0, -0.105, 0.985), (32, 0, 0), 0.5, when=(0.08, 0.66), over=(0, -0.8, 0.4))
