"""Robots out of cars. The front of the car is the chest, its tail the back; doors lie on the shoulders, and a wheel sits at every joint."""
import numpy as np
from mathutils import Matrix, Quaternion
from lib.fields import turning
from robots import panels
from robots.assembly import Robot, Stop, arm_raised
from robots.frame import Frame, levels
from people.skeleton import BONES
from robots.panels import AHEAD, SIDE, Vehicle, finished, lined
from vehicles import services, upright
from vehicles.curves import NEAR, rectangle, shrunk

LINING = 0.006, 0.02, 0.1  # metres by which the inside of a panel may be simpler than its outside
INSIDE = 'dashboard', 'stone', 'dial'


def halfway(turn):
    """Half of a turn."""
    axis, angle = Matrix(turn.tolist()).to_quaternion().to_axis_angle()
    return np.array(Quaternion(axis, angle / 2).to_matrix())


def flight(start, end, turn, size, over, hinge):
    """From the car to the robot in a bow."""
    stops = [Stop(start)]
    if hinge:
        place, degrees = np.array(hinge[0], float), hinge[1]
        opened = turning(degrees)
        stops.append(Stop(place + opened @ (start - place), 0.3, opened))
    return stops + [Stop((np.array(start) + end) / 2 + over, 0.6 if hinge else 0.5, halfway(turn), (1 + size) / 2)]


class Saloon:
    vehicle: str  # its name among the vehicles
    car: type  # its class there, for its measures
    height, wider, keep = 3.0, 0.165, 0.60  # keep: share of its size that a panel has on the robot
    brow: float  # height on the car at which the bonnet begins, above all lamps
    overlap = 0.02  # by which it covers the nose
    sizes = {}  # of panels that would be too large, or too small

    def __init__(self, name):
        self.car, self.source = self.car(NEAR), Vehicle(self.vehicle)
        self.robot = Robot(name, self.height, self.wider, **self.source.materials())
        self.frame = Frame(self.robot.J)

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

    def middle(self, name):
        """Of a panel, as it lies on the car."""
        points = np.concatenate([piece.points for piece in self.source.panels[name][0]])
        return (points.min(0) + points.max(0)) / 2

    def lay(self, name, bone, at, turn=(0, 0, 0), size=1, pivot=None, arm=False, lining=True, when=(0, 1), over=(0, 0, 0), hinge=None):
        """Puts a panel on a bone. at: where its middle lies; turn: degrees about x, y and z, as it lay on the car.

        when: the shares of the change at which it leaves the car and lands. over: metres by which it swings out half way.
        hinge: a place on the car about which it opens first, and by how many degrees.
        """
        made = self.source.panels[name]
        middle = self.middle(name) if pivot is None else np.array(pivot, float) * (np.sign(at[0]), 1, 1)
        meshes = [finished([piece.copy(points=piece.points - middle) for piece in (lined(pieces, 'trim', LINING[level]) if lining else pieces)])
                  for level, pieces in enumerate(made) if pieces]
        turn, at = turning(turn), np.array(at, float)
        if arm:
            raised = arm_raised(1 if at[0] > 0 else -1)
            joint = self.frame.shoulder * (np.sign(at[0]), 1, 1)
            turn, at = raised @ turn, raised @ (at - joint) + joint
        size *= self.keep * self.sizes.get(name.rstrip('LR'), 1)
        self.robot.add(name, bone, meshes, at, turn, size / self.robot.size, flight(middle, at * self.robot.size, turn, size, over, hinge), *when)

    def lay_pair(self, name, bone, at, turn=(0, 0, 0), over=(0, 0, 0), hinge=None, **more):
        left, right = (bone, bone) if bone in BONES else (bone + '.L', bone + '.R')
        self.lay(name + 'L', left, at, turn, over=over, hinge=hinge, **more)
        aside, around = np.array((-1, 1, 1)), np.array((1, -1, -1))
        hinge = hinge and (hinge[0] * aside, hinge[1] * around)
        self.lay(name + 'R', right, at * aside, turn * around, over=over * aside, hinge=hinge, **more)

    def dress(self):
        car, J = self.car, self.robot.J
        front, rear = (np.array([car.track, y, car.radius]) for y in (-car.axle, car.axle))
        ankle = 0.205, 0.01, car.radius * self.keep / self.robot.size
        hinge = car.hinge(), np.array((0, 0, -48))
        self.lay('Cabin', 'Hips', (0, 0, 0.90), size=0.02, lining=False, when=(0, 0.25), over=(0, 0, -0.3))
        self.lay('Nose', 'Chest', (0, -0.12, 1.165), when=(0.16, 0.66), over=(0, -0.15, 0.1))
        # The bonnet rises from the upper edge of the nose to the neck.
        scale, nose = self.keep / self.robot.size, self.middle('Nose')
        edge = np.array((0, car.nose.y, self.brow))
        foot = (0, -0.12, 1.165) + (edge - nose) * scale * (0, 1, 1)
        slope = np.degrees(np.arcsin((1.49 - foot[2]) / ((car.screen.y - car.nose.y) * scale)))
        self.lay('Bonnet', 'Chest', foot - (0, 0, self.overlap), (slope, 0, 0), pivot=edge, when=(0.12, 0.68), over=(0, -0.1, 0.3))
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

    def build(self):
        """The frame, each part round its own bone. On the car it lies small under the bonnet, the legs behind the last seats."""
        frame, J = self.frame, self.robot.J
        engine, boot = (0, -self.car.axle - 0.1, 0.62), (0, self.car.axle + 0.1, 0.62)
        for name, bone, make in (('Hips', 'Hips', frame.hips), ('Waist', 'Spine', frame.spine), ('Core', 'Chest', frame.chest),
                                 ('Collar', 'Neck', frame.neck), ('Face', 'Head', frame.head)):
            self.robot.add(name + 'Frame', bone, levels([piece.moved(-J[bone]) for piece in make()]), way=[Stop(engine, size=0.2)], leaves=0.0, lands=0.36)
        for name, bone, make, is_arm in (
                ('UpperArm', 'UpperArm', frame.upper_arm, True), ('LowerArm', 'LowerArm', frame.lower_arm, True), ('Palm', 'Hand', frame.hand, True),
                ('Fingers', 'Fingers', frame.fingers, True), ('FingerTips', 'FingerTips', frame.finger_tips, True),
                ('Thigh', 'UpperLeg', frame.upper_leg, False), ('Shin', 'LowerLeg', frame.lower_leg, False), ('Heel', 'Foot', frame.foot, False),
                ('ToeCap', 'Toes', frame.toes, False)):
            pieces = make()
            if is_arm:
                raised = arm_raised(1)
                pieces = [piece.copy(points=(piece.points - frame.shoulder) @ raised.T + frame.shoulder, normals=piece.normals @ raised.T) for piece in pieces]
            for side, sign, those in (('L', 1, pieces), ('R', -1, [piece.mirror() for piece in pieces])):
                origin, hidden = J[bone] * (sign, 1, 1), np.array(engine if is_arm else boot) + (sign * 0.3, 0, 0)
                self.robot.add(f'{name}Frame{side}', f'{bone}.{side}', levels([piece.moved(-origin) for piece in those]),
                               way=[Stop(hidden, size=0.2)], leaves=0.0, lands=0.36)

    @classmethod
    def save(cls, name, folder):
        robot = cls(name)
        robot.cut()
        robot.dress()
        robot.build()
        robot.robot.save(folder)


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
