"""Parts that move on a vehicle, and named places on them. All measures count from the vehicle's own origin."""
from dataclasses import dataclass, field
import numpy as np


@dataclass
class Part:
    """All that moves as one."""

    origin: np.ndarray  # about which it turns
    pieces: list = field(default_factory=list)
    parent: str = None


class Jointed:
    def __init__(self, *more):
        super().__init__(*more)
        self.joints = {}
        self.points, self.carriers = {}, {}  # named places, and the parts that carry them

    def part(self, name, origin, pieces, parent=None):
        self.joints[name] = Part(np.array(origin, float), list(pieces), parent)

    def parts_on_both_sides(self, name, origin, pieces, parent=None):
        """A dot in `name` and `parent` stands for the letter of the side."""
        self.part(name.replace('.', 'L'), origin, pieces, parent and parent.replace('.', 'L'))
        self.part(name.replace('.', 'R'), np.multiply(origin, (-1, 1, 1)), [piece.mirror() for piece in pieces], parent and parent.replace('.', 'R'))

    def spot(self, name, at, on=None):
        """A named place. on: the part that carries it."""
        self.points[name] = np.array(at, float)
        if on:
            self.carriers[name] = on
