"""What all robots have in common that change into a vehicle: they cut it into panels, and lay these on a frame."""
import numpy as np
from mathutils import Matrix, Quaternion
from lib.fields import turning
from people.skeleton import BONES
from robots.assembly import Robot, Stop, arm_raised
from robots.frame import Frame, levels
from robots.panels import Vehicle, finished, lined
from vehicles.thinning import thinned

FIRST, NEXT = np.array((0.03, 0.62)), np.array((0.015, 0.015))  # when the first panel leaves and lands, and how much later the next one
CUTTING = 0.0005, 0.002, 0.02  # metres of error, to get rid of the corners that cutting leaves
LINING = 0.0036, 0.015, 0.12  # shares of a man's metre by which the inside of a panel may be simpler than its outside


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


class Changer:
    """Places on the robot are those of a man of 1.78 m whose left arm hangs down."""

    vehicle: str  # its name among the vehicles
    height, wider, keep = 3.0, 0.165, 0.60  # keep: share of its size that a panel has on the robot
    sizes = {}  # of panels that would be too large, or too small
    frame_kind = Frame
    # Where the frame lies in the vehicle: trunk and arms, and legs; how small it is there, and how far apart its sides lie.
    hidden, small, apart = ((0, -1, 0.6), (0, 1, 0.6)), 0.2, 0.3
    bow = 0.4  # metres by which panels swing outwards half way, unless they are told where to

    def __init__(self, name):
        self.source = Vehicle(self.vehicle)
        self.robot = Robot(name, self.height, self.wider, **self.source.materials())
        self.frame = self.frame_kind(self.robot.J)
        self.order = {}

    def cut(self):
        """Takes the vehicle apart."""
        raise NotImplementedError

    def dress(self):
        """Lays each panel on its bone."""
        raise NotImplementedError

    def middle(self, name):
        """Of a panel, as it lies on the car."""
        points = np.concatenate([piece.points for piece in self.source.panels[name][0]])
        return (points.min(0) + points.max(0)) / 2

    def lay(self, name, bone, at, turn=(0, 0, 0), size=1, pivot=None, arm=False, lining=True, when=None, over=None, hinge=None):
        """Puts a panel on a bone. at: where its middle lies; turn: degrees about x, y and z, as it lay on the car.

        when: the shares of the change at which it leaves the car and lands; else they leave one after the other.
        over: metres by which it swings out half way.
        hinge: a place on the car about which it opens first, and by how many degrees.
        """
        middle = self.middle(name) if pivot is None else np.array(pivot, float) * (np.sign(at[0]), 1, 1)
        meshes = []
        for pieces, cutting, inside in zip(self.source.panels[name], CUTTING, LINING):
            pieces = [piece for piece in pieces if len(piece.triangles)]
            if pieces:
                pieces = thinned(pieces, cutting)
                pieces = lined(pieces, 'trim', inside * self.robot.size) if lining else pieces
                meshes.append(finished([piece.copy(points=piece.points - middle) for piece in pieces]))
        turn, at = turning(turn), np.array(at, float)
        if arm:
            raised = arm_raised(1 if at[0] > 0 else -1)
            joint = self.frame.shoulder * (np.sign(at[0]), 1, 1)
            turn, at = raised @ turn, raised @ (at - joint) + joint
        if over is None:
            away = middle - np.mean(self.hidden, 0)
            over = self.bow * away / max(np.linalg.norm(away), 0.3)
        self.order.setdefault(name.rstrip('LR'), len(self.order))
        when = when or FIRST + self.order[name.rstrip('LR')] * NEXT
        size *= self.keep * self.sizes.get(name.rstrip('LR'), 1)
        self.robot.add(name, bone, meshes, at, turn, size / self.robot.size, flight(middle, at * self.robot.size, turn, size, over, hinge), *when)

    def lay_pair(self, name, bone, at, turn=(0, 0, 0), size=1, over=None, hinge=None, **more):
        left, right = (bone, bone) if bone in BONES else (bone + '.L', bone + '.R')
        self.lay(name + 'L', left, at, turn, size, over=over, hinge=hinge, **more)
        aside, around = np.array((-1, 1, 1)), np.array((1, -1, -1))
        hinge = hinge and (hinge[0] * aside, hinge[1] * around)
        self.lay(name + 'R', right, at * aside, turn * around, size, over=None if over is None else over * aside, hinge=hinge, **more)

    def build(self):
        """The frame, each part round its own bone."""
        frame, J = self.frame, self.robot.J
        upper, lower = self.hidden
        for name, bone, make in (('Hips', 'Hips', frame.hips), ('Waist', 'Spine', frame.spine), ('Core', 'Chest', frame.chest),
                                 ('Collar', 'Neck', frame.neck), ('Face', 'Head', frame.head)):
            self.robot.add(name + 'Frame', bone, levels([piece.moved(-J[bone]) for piece in make()]), way=[Stop(upper, size=self.small)], leaves=0.0, lands=0.36)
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
                origin, hidden = J[bone] * (sign, 1, 1), np.array(upper if is_arm else lower) + (sign * self.apart, 0, 0)
                self.robot.add(f'{name}Frame{side}', f'{bone}.{side}', levels([piece.moved(-origin) for piece in those]),
                               way=[Stop(hidden, size=self.small)], leaves=0.0, lands=0.36)

    @classmethod
    def save(cls, name, folder):
        robot = cls(name)
        robot.cut()
        robot.dress()
        robot.build()
        robot.robot.save(folder)
