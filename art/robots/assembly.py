"""Puts a robot together: the one skeleton of all people, and stiff parts that hang on its bones and know their way to the vehicle."""
from dataclasses import dataclass, field
import numpy as np
from mathutils import Matrix
from lib import glb
from lib.fields import turning
from lib.model import Model
from people import rig, skeleton
from people.skeleton import ARM, BONES, place

HANGING = np.pi / 2 - ARM  # by which a hanging arm is raised at rest


def arm_raised(sign):
    """The turn that takes a hanging arm to its rest."""
    return turning((0, -sign * np.degrees(HANGING), 0))


@dataclass
class Stop:
    """Where a part is on its way from the vehicle to the robot, in metres on the ground of both. share: 0 on the vehicle, 1 would be on the robot."""

    at: tuple
    share: float = 0
    turn: np.ndarray = field(default_factory=lambda: np.eye(3))
    size: float = 1


@dataclass
class Part:
    name: str
    bone: str
    levels: list  # of `Painted`, near first
    at: np.ndarray  # its origin while the robot is at rest
    turn: np.ndarray
    size: float
    way: list  # of `Stop`
    leaves: float  # the shares of the whole change at which it sets out and arrives
    lands: float


def quaternion(turn):
    q = Matrix(turn.tolist()).to_quaternion()
    return np.array([q.x, q.y, q.z, q.w])


class Robot:
    def __init__(self, name, height, wider=0.0, **materials):
        """height: metres from the ground to the crown."""
        self.name, self.size, self.materials = name, height / 1.78, materials
        self.J = skeleton.joints(wider)
        self.parts = []

    def add(self, name, bone, levels, at=None, turn=None, size=1, way=(), leaves=0, lands=1):
        """at, size: count in a man's size, as all of the robot does; without `at` the part begins where its bone does."""
        if name in BONES:
            raise ValueError(f'{name} is a bone, so no part may be called that')
        at = place(self.J, bone) if at is None else np.array(at, float)
        self.parts.append(Part(name, bone, levels, at, np.eye(3) if turn is None else turn, size, list(way), leaves, lands))

    def save(self, folder):
        model = Model(self.name, **self.materials)
        bones = skeleton.write_bones(model.file, self.J, rig.grips(), self.size)
        for bone in BONES:
            model.places[bones[bone]] = place(self.J, bone)
        for part in self.parts:
            more = dict(rotation=glb.rounded(glb.turn_to_file(quaternion(part.turn))), scale=glb.rounded([part.size] * 3))
            if part.way:
                more['extras'] = dict(leaves=part.leaves, lands=part.lands, way=[self.written(stop) for stop in part.way])
            model.add(part.name, part.levels, part.at - place(self.J, part.bone), bones[part.bone], **more)
        model.save(folder)

    @staticmethod
    def written(stop):
        """Share, place, turn and size in the file's axes."""
        return glb.rounded([stop.share, *glb.to_file(np.array(stop.at, float)), *glb.turn_to_file(quaternion(stop.turn)), stop.size])
