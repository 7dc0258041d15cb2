"""A whole car: body, inside, doors and wheels. A model is a class that states its measures and adds its `face`, `stern` and `livery`."""
import numpy as np
from vehicles import fittings, interior
from vehicles.body import Body
from vehicles.carving import AROUND, SIDE, THROUGH, border, cut, outwards, strip
from vehicles.curves import FAR, MID, NEAR, between, rectangle, shrunk
from vehicles.forms import box, inside_of, merged, paired, placed, tube
from vehicles.joints import Jointed
from vehicles.paintwork import SEAM
from vehicles.thinning import thinned
from vehicles.wheels import Wheel

STAND = 0.95  # metres beside the seat, where the clips for getting in begin


class Car(Jointed, Body):
    paints = 'B8C4C8', 'F2EFE6'  # until the game gives it others
    number: str  # on its plates; # stands for a digit of each car's own
    front_plate: tuple  # its height, and how far it stands off the skin
    back_plate: tuple
    wheel = Wheel()
    seat = 0.37, 0, 0.09  # the driver's `Root`
    cabin_end = 1.0  # y of the wall behind the last seats
    upholstery = 'seat'
    door = -0.88, 0.30  # from and to which y; None: there are none
    rear_door = None  # to which y
    door_thickness = 0.13
    handles = 'bright_metal'
    mirror_colour, mirror_size = 'Paint', (0.16, 0.10)

    def __init__(self, detail, hollow=True):
        """hollow: with seats; a car whose panes are too dark or too far away to look through needs none."""
        super().__init__(detail)
        self.seat = np.array(self.seat, float)
        self.inner_side = self.side - self.door_thickness
        self.single = []  # what has no twin on the other side
        self.on_door = []
        self.beacons = {}
        self.points['Engine'] = 0, (self.nose.y - self.axle) / 2 + 0.25, float(self.top(0, -self.axle))
        self.build(hollow and detail != FAR or not self.cabin)

    def face(self):
        """Lamps, grille and bonnet."""
        raise NotImplementedError

    def stern(self):
        raise NotImplementedError

    def livery(self):
        """Stripes, letters and all that sets it apart from the side."""

    def build(self, hollow):
        if self.cabin:
            self.glaze()
        if hollow:
            interior.hollow(self)
            self.fixed += interior.seats(self)
        if self.detail == NEAR:
            self.single += interior.instruments(self)
        self.cut_arches()
        self.close_underside((self.inner_side, self.seat[1] + interior.TOES, self.cabin_end, self.seat[2] + interior.SOLES))
        self.face()
        self.stern()
        self.livery()
        fittings.number_plates(self)
        if self.door and self.detail != FAR:
            self.mark_doors()

    def point(self, name, at):
        """A named place on the left, and its twin."""
        self.points |= {name + 'L': np.array(at), name + 'R': np.array(at) * (-1, 1, 1)}

    # ---------- doors ----------
    def door_outline(self, start, end):
        low = max(self.sill + 0.075, self.seat[2] + interior.SOLES)
        if not self.cabin:
            return self.soft([(start, low), (end, low), (end, 2), (start, 2)], 0.09)
        frame = self.side_opening(0.05, self.window_levels[1] + 0.045, 0.036, 0.05)
        outline = between(np.vstack([(frame[0, 0], low), (frame[1, 0], low), frame[1:], frame[:1]]), start, end)
        return self.soft(outline, np.where(outline[:, 1] < low + 0.01, 0.09, 0))

    def mark_doors(self):
        start, end = self.door
        outline = self.door_outline(start, end)
        self.stamp(AROUND, [outline, shrunk(outline, SEAM)], 'seal', on=self.lower + self.upper, coat=2)
        ends = [end]
        if self.rear_door:
            ends.append(self.rear_door)
            self.seam(AROUND, self.rear_door_line())
        for y in ends:
            z = float(self.height(y)) - 0.12
            self.stamp(SIDE, self.patch(y - 0.24, y - 0.09, z - 0.013, z + 0.013, 0), self.handles, 0.018, edge='trim')
        self.add_mirror()
        if self.detail == NEAR:
            arm_rest = box((self.inner_side - 0.02, end - 0.45, self.seat[2] + 0.56), (0.05, 0.42, 0.06), 'dashboard')
            self.on_door += arm_rest

    def rear_door_line(self):
        """From the sill, round the wheel arch, up to the window."""
        low, reach = self.sill + 0.08, self.radius + self.arch_gap + 0.10
        angles = np.linspace(np.pi, np.arccos(np.clip((self.rear_door - self.axle) / reach, -0.9, 0)), 4)
        bow = np.column_stack([self.axle + reach * np.cos(angles), self.radius + reach * np.sin(angles)])
        return np.vstack([(self.door[1], low), (self.axle - reach, low), bow[1:], (self.rear_door, float(self.top(0, self.rear_door)))])

    def add_mirror(self):
        y = max(self.door[0], self.screen.y + self.screen.bow + 0.16) + 0.10
        (wide, high), z = self.mirror_size, float(self.height(y))
        middle = np.array([self.side + wide / 2 - 0.03, y, z + 0.04 + high / 2])
        self.on_door += box(middle, (wide, 0.075, high), self.mirror_colour, 0.025 if self.detail == NEAR else 0)
        if self.detail == NEAR:
            self.on_door += box(middle + (0, 0.034, 0), (wide - 0.04, 0.012, high - 0.04), 'chrome')
            self.on_door += tube([(self.side - 0.11, y - 0.02, z - 0.01), middle - (0.02, 0, 0.02)], 0.019, 'trim', MID)

    def hinge(self):
        """Of the left door."""
        start = self.door_outline(*self.door)[:, 0].min()
        return np.array([float(self.hull.width_at(start)) - 0.02, start, self.sill + 0.4])

    def cut_door(self, pieces, outline):
        """The door and the rest. Seen from the side, the bonnet of an open car lies within the outline too."""
        middle, outer = ([], pieces) if self.cabin else cut(pieces, THROUGH, rectangle(-1, self.inner_side - 0.002, -9, 9))
        door, rest = cut(outer, AROUND, outline)
        return door, rest + middle

    def jamb(self, outline):
        """The edge of a door, from its skin to its lining."""
        skin = merged(self.cut_door(self.lower + self.upper, outline)[0])
        edges, inner = border(skin, AROUND, outline), skin.points.copy()
        inner[:, 0] = np.minimum(inner[:, 0] - 0.025, self.inner_side)
        out = outwards(skin, edges)
        return strip(edges, skin.points, inner, out, out, 'trim')

    # ---------- what is written to the file ----------
    def parts(self, hinged):
        """The pieces of the body, and those of each door where they are to open."""
        body, doors = paired(self.fixed) + self.single, {}
        for side in 'LR':
            flank, leaf = self.lower + self.upper + self.flank + self.signs[side], self.on_door
            if hinged and self.door:
                outline = self.door_outline(*self.door)
                panel, flank = self.cut_door(flank, shrunk(outline, -0.001))
                jamb = self.jamb(outline)
                doors[side] = on_side(side, panel + leaf + [jamb])
                flank, leaf = flank + [inside_of(jamb, 'trim', -0.002)], []
            body += on_side(side, flank + leaf)
        return self.thinned(body), {side: self.thinned(pieces) for side, pieces in doors.items()}

    def thinned(self, pieces):
        return thinned(pieces, self.detail.film * 0.5)

    def hubs(self):
        return {axle + side: np.array([x, y, self.radius]) for axle, y in (('F', -self.axle), ('R', self.axle))
                for side, x in (('L', self.track), ('R', -self.track))}

    def wheel_pieces(self, side):
        return on_side(side, self.wheel.pieces(self.radius, self.detail))

    def all_wheels(self):
        return [piece for name, hub in self.hubs().items() for piece in placed(self.wheel_pieces(name[1]), hub)]


def on_side(side, pieces):
    return pieces if side == 'L' else [piece.mirror() for piece in pieces]
