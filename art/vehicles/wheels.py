"""Left wheels, round their hubs."""
import math
from dataclasses import dataclass
import numpy as np
from vehicles.curves import FAR, NEAR
from vehicles.forms import flat, lathe, piece_of, placed, turn

SIDES = 24, 10, 6


@dataclass(frozen=True)
class Wheel:
    width: float = 0.23
    rim: float = 0.64  # its share of the radius
    colour: str = 'bright_metal'
    spokes: int = 0
    spoke_width: float = 0.05
    slots: int = 0  # in a wheel without spokes
    cap: float = 0.24  # share of the rim
    cap_colour: str = 'bright_metal'
    white_wall: bool = False
    knobs: int = 0

    def pieces(self, radius, detail):
        face, rim, sides = self.width / 2, radius * self.rim, SIDES[detail.level]
        if detail == FAR:
            # A far body has no arches, so the wheel has to stand out of it.
            face += 0.05
            return [lathe([(radius * 1.06, -face), (radius * 1.06, face)], sides, 'tyre'), disc(radius * 1.06, face, sides, 'tyre'),
                    disc(rim, face + detail.film, sides, self.colour)]
        back = disc(radius, face, sides, 'tyre').mirror()
        if detail != NEAR:
            tyre = lathe([(radius, -face), (radius, face - 0.02), (rim, face)], sides, 'tyre')
            return [back, tyre, disc(rim, face, sides, self.colour)]
        wall = rim + 0.045 if self.white_wall else rim
        tyre = lathe([(radius, -face), (radius, face - 0.035), (radius - 0.035, face), (wall, face - 0.004)], sides, 'tyre')
        pieces = [back, tyre, lathe([(rim, face - 0.004), (rim - 0.014, face), (rim - 0.03, face - 0.04)], sides, self.colour)]
        if self.white_wall:
            pieces.append(lathe([(wall, face - 0.004), (rim, face - 0.004)], sides, 'white'))
        dome = [(rim * self.cap, face - 0.04), (rim * self.cap * 0.8, face + 0.002), (0, face + 0.012)]
        pieces.append(lathe(dome, 14 if self.cap > 0.4 else 10, self.cap_colour))
        return pieces + self.dish(rim - 0.025, face - 0.034, sides) + self.tread(radius, face)

    def dish(self, reach, deep, sides):
        pieces = [disc(reach, deep, sides, 'trim' if self.spokes else self.colour)]
        if self.spokes:
            wide, ridge = self.spoke_width / 2, deep + 0.028
            points = [(x, y * share, z) for z, share in ((0.02, 1), (reach + 0.008, 0.8)) for x, y in ((deep, -wide), (ridge, 0), (deep, wide))]
            spoke = piece_of(points, [(0, 1, 4), (0, 4, 3), (1, 2, 5), (1, 5, 4)], [(1, -0.7, 0), (1, 0, 0), (1, 0.7, 0)] * 2, self.colour)
            return pieces + all_round(spoke, self.spokes)
        if self.slots:
            wide = reach * 1.5 / self.slots
            corners = ((-wide * 0.75, 0.70), (wide * 0.75, 0.70), (wide, 0.89), (-wide, 0.89))
            pieces += all_round(flat([(deep + 0.003, y, reach * z) for y, z in corners], (1, 0, 0), 'trim'), self.slots)
        return pieces

    def tread(self, radius, face):
        """Blocks on the shoulder of a tyre for mud."""
        if not self.knobs:
            return []
        wide, top = math.pi * radius / self.knobs * 0.62, radius + 0.006
        section = ((face - 0.13, top), (face + 0.004, top), (face + 0.006, radius - 0.07))
        points = np.array([(x, y, z) for y in (-wide, wide) for x, z in section])
        faces = [(0, 1, 4), (0, 4, 3), (1, 2, 5), (1, 5, 4), (0, 1, 2), (3, 4, 5)]
        return all_round(piece_of(points, faces, points - points.mean(0) + (0.03, 0, 0.03), 'tyre'), self.knobs)


def disc(radius, x, sides, colour):
    angles = np.linspace(0, 2 * math.pi, sides, endpoint=False)
    return flat([(x, radius * math.cos(angle), radius * math.sin(angle)) for angle in angles], (1, 0, 0), colour)


def all_round(piece, count):
    return [placed([piece], turned=turn((1, 0, 0), 360 * i / count))[0] for i in range(count)]
