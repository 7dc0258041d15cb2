"""What motorbikes are built of. Each is built three times, with fewer sides and without its small parts from further away."""
import math
from dataclasses import replace
import numpy as np
from lib import tubes
from lib.fields import Solid, field, grid_around, smax
from lib.mesh import Piece, painted, recut, shape, simpler, visible
from lib.model import MATERIALS, Model
from lib.palette import hex_colour, linear
from people.motion.riding import holds

SHARES = (1, 0.34, 0.19)  # of the triangles of a shape, from near to far
TUBE_SIDES, ROUND_SIDES, WHEEL_SIDES = (7, 4, 3), (12, 7, 4), (28, 16, 10)
THINNEST = (0, 0.0095, 0.017)  # radius of the tubes that are still seen
WRECK = (3000, 1400, 500)
CARRIERS = dict(WheelF='Steering', PedalL='Crank', PedalR='Crank')  # parts that hang on others
LEFT, MIRROR = np.array([1.0, 0, 0]), np.array([-1, 1, 1])


def made_of(colour):
    """Paint and glass are materials of their own; everything else is a colour of the palette."""
    return dict(colour=None, material=colour) if colour[0].isupper() else dict(colour=colour, material='Palette')


def mudguard(hub, radius, width, start, end, deep=0.04):
    """Over a wheel between two angles: degrees from straight ahead, over the top."""
    middle, reach = math.radians(start + end) / 2, math.radians(end - start) / 2

    def distance(X, Y, Z):
        y, z = hub[1] - Y, Z - hub[2]
        out = np.hypot(y, z)
        away = np.arccos(np.clip((y * math.cos(middle) + z * math.sin(middle)) / (out + 1e-6), -1, 1))
        sheet = np.abs(out - radius + deep * (2 * X / width) ** 2) - 0.011
        return smax(sheet, smax(np.abs(X) - width / 2, (away - reach) * radius, width / 2), 0.008)

    angles = np.radians(np.linspace(start, end))
    rim = np.stack([0 * angles, -np.cos(angles), np.sin(angles)], 1) * radius + hub
    room = (width / 2, deep + 0.02, deep + 0.02)
    return Solid(distance, rim.min(0) - room, rim.max(0) + room, 0, False)


def tapering(*keys):
    """A width for `slab` that changes from front to back: (y, width)."""
    return lambda y, z: np.interp(y, *zip(*keys)) + 0 * z


class Part:
    """All that moves as one, around `origin`. The numbers given to it count from the motorbike's own origin."""

    def __init__(self, level, origin=(0, 0, 0)):
        self.level, self.origin, self.pieces, self.nodes = level, np.array(origin, float), [], {}

    def add(self, piece, pair=False):
        self.pieces += [piece, piece.mirror()] if pair else [piece]

    def tube(self, colour, radius, *way, pair=False, bend=0.05):
        if radius >= THINNEST[self.level]:
            sides = TUBE_SIDES[self.level] if radius > 0.006 else 3
            self.add(tubes.tube(tubes.bent(way, bend, (3, 1, 0)[self.level]), radius, sides, **made_of(colour)), pair)

    def turned(self, colour, origin, axis, profile, pair=False, sides=ROUND_SIDES, upto=2):
        """upto: the last level that has it."""
        if self.level <= upto:
            self.add(tubes.turned(np.array(origin, float), axis, profile, sides[self.level], **made_of(colour)), pair)

    def can(self, colour, start, end, radius, **more):
        """A cylinder with lids."""
        axis = np.subtract(end, start)
        length = np.linalg.norm(axis)
        more.setdefault('sides', ROUND_SIDES if radius > 0.03 else TUBE_SIDES)
        self.turned(colour, start, axis, [(0, 0), (0, radius), (length, radius), (length, 0)], **more)

    def solid(self, colour, triangles, *solids, cuts=(), cell=0.007, half=True):
        """cuts: (region, colour) pairs. half: the same on both sides."""
        g = grid_around([solid for solid in solids if not solid.cut], cell, half)
        pieces = shape(field(g, solids, 0.06), g, triangles * SHARES[self.level], half=half, **made_of(colour))
        for region, other in cuts if self.level < 2 else ():
            pieces = recut(pieces, region, edge=0.04, **made_of(other))
        self.pieces += pieces

    def lamp(self, colour, housing, at, facing, radius, deep, pair=False, upto=2):
        """A round lamp with its lens at a place."""
        self.turned(housing, at, facing, [(-deep, 0), (-deep * 0.75, radius * 0.7), (-deep * 0.25, radius * 1.1), (0.004, radius * 1.1), (0, radius)],
                    pair, ROUND_SIDES if radius > 0.03 else TUBE_SIDES, min(upto, 1))
        self.turned(colour, at, facing, [(0, radius), (radius * 0.22, radius * 0.6), (radius * 0.3, 0)], pair,
                    ROUND_SIDES if radius > 0.03 else TUBE_SIDES, upto)

    def indicators(self, at, facing):
        self.tube('trim', 0.006, np.multiply(at, (0.3, 1, 1)) - (0, facing * 0.015, 0), np.subtract(at, (0, facing * 0.015, 0)), pair=True)
        self.lamp('turn_light', 'trim', at, (0, facing, 0), 0.019, 0.035, pair=True, upto=0)

    def spring(self, colour, start, end, radius, pair=False):
        """A coil around its damper."""
        axis = np.subtract(end, start)
        length = np.linalg.norm(axis)
        self.tube('chrome', radius * 0.5, start, end, pair=pair)
        coils = [(length * t, radius * (1 if i % 2 else 0.6)) for i, t in enumerate(np.linspace(0.15, 0.85, 3 if self.level else 11))]
        self.turned(colour, start, axis, coils, pair, TUBE_SIDES, upto=1)

    def finned(self, start, end, radius, fins):
        """The cylinder of an engine that the wind cools."""
        axis = np.subtract(end, start)
        length = np.linalg.norm(axis)
        steps = np.linspace(0, 0.8 * length, 2 if self.level else 2 * fins)
        self.turned('gunmetal', start, axis, [(along, radius * (1 if i % 2 or self.level else 0.74)) for i, along in enumerate(steps)], sides=(8, 6, 4))
        self.turned('rim', start, axis, [(0.8 * length, 0), (0.8 * length, radius), (0.95 * length, radius * 0.92), (length, 0)], sides=(8, 6, 4), upto=1)

    def exhaust(self, colour, start, end, radius):
        """A silencer with a dark mouth."""
        axis = np.subtract(end, start)
        length = np.linalg.norm(axis)
        self.turned(colour, start, axis, [(0, radius * 0.45), (length * 0.22, radius), (length, radius), (length + 0.012, radius * 0.7)], sides=(9, 6, 3))
        self.turned('seal', end, axis, [(0.012, radius * 0.7), (0, 0)], sides=(9, 6, 3), upto=1)
        self.nodes['Exhaust'] = end


class Wheel(Part):
    def __init__(self, level, y, radius, width, wall):
        """wall: the height of the tyre above the rim."""
        super().__init__(level, (0, y, radius))
        self.radius, self.width, self.rim = radius, width, radius - wall

    def ring(self, colour, profile, upto=2):
        self.turned(colour, self.origin, LEFT, profile, sides=WHEEL_SIDES, upto=upto)

    def at(self, x, out, turns):
        return self.origin + (x, out * math.cos(2 * math.pi * turns), out * math.sin(2 * math.pi * turns))

    def tyre(self, rim_colour, tread=0):
        """tread: the height of its knobs."""
        top, side = self.radius - (0 if self.level else tread), self.width / 2
        wall = top - self.rim
        shoulder = [(0.74 * side, self.rim), (side, self.rim + 0.5 * wall), (0.6 * side, top - 0.13 * wall)]
        shoulder = [shoulder, shoulder[:2], [(side, self.rim - 0.02)]][self.level]
        self.ring('tyre', [(-x, out) for x, out in shoulder] + [(0, top)] + shoulder[::-1])
        self.ring(rim_colour, [(0.74 * side, self.rim), (0, self.rim - 0.03), (-0.74 * side, self.rim)], upto=1)
        for i in range(2 * WHEEL_SIDES[0] if tread and not self.level else 0):
            foot = self.at(0.58 * side * (-1) ** i, top - 0.2 * wall, i / (2 * WHEEL_SIDES[0]))
            knob = [(0, 0.66 * side), (0.2 * wall + tread, 0.42 * side), (0.2 * wall + tread, 0)]
            self.turned('tyre', foot, foot - self.origin, knob, sides=(3,))
        return self

    def wires(self, count):
        count = (count, 8, 0)[self.level]
        for i in range(count):
            way = [self.at(0.04 * (-1) ** i, 0.045, (i + 2.5 * (-1) ** (i // 2)) / count), self.at(0, self.rim - 0.02, i / count)]
            self.add(tubes.tube(way, (0.0035, 0.005)[self.level], 3, 'rim'))
        self.can('rim', self.origin - 0.05 * LEFT, self.origin + 0.05 * LEFT, 0.052, upto=1)
        return self

    def spokes(self, colour, count):
        for i in range(count):
            for fork in (0,) if self.level else (-0.03, 0.03):
                self.tube(colour, 0.016 if self.level else 0.011, self.origin, self.at(0, self.rim - 0.015, i / count + fork))
        self.can(colour, self.origin - 0.06 * LEFT, self.origin + 0.06 * LEFT, 0.045, upto=1)
        return self

    def disc(self, radius, *sides):
        for x in sides:
            for way in (1, -1):
                self.turned('rim', self.origin + x * LEFT, way * LEFT, [(0.003, radius), (0.003, radius * 0.62)], sides=(16, 8), upto=1)
        return self


class Motorbike:
    """The fork turns about the line from the head of the frame to the front hub."""

    def __init__(self, level, posture, seat, pillion, head, front, rear):
        """posture: the clip that rides it. seat: y of the rider's hips. pillion: y of the passenger's, and how much higher they are."""
        self.body, self.steering = Part(level), Part(level, (0, *head))
        self.front, self.rear = Wheel(level, *front), Wheel(level, *rear)
        self.parts = dict(Body=self.body, Steering=self.steering, WheelF=self.front, WheelR=self.rear)
        self.hand, self.foot = (place + (0, seat, 0) for place in holds(posture))
        self.body.nodes.update(SeatF=(0, seat, 0), SeatR=(0, *pillion), StandL=(0.7, seat, 0), StandR=(-0.7, seat, 0), FootL=self.foot,
                               FootR=self.foot * MIRROR, Engine=(0, -0.05, 0.55))
        self.steering.nodes.update(HandL=self.hand, HandR=self.hand * MIRROR)

    def on_fork(self, share, x=0, ahead=0):
        """From the head, 0, down to the hub, 1."""
        return self.steering.origin + (self.front.origin - self.steering.origin) * share + (x, -ahead, 0)

    def fork(self, apart, upper, lower, joint):
        """upper, lower: colour and radius of the two tubes that slide into each other at `joint`."""
        self.steering.can(upper[0], self.on_fork(-0.05, apart), self.on_fork(joint, apart), upper[1], pair=True, sides=TUBE_SIDES)
        self.steering.can(lower[0], self.on_fork(joint, apart), self.on_fork(1.04, apart), lower[1], pair=True, sides=TUBE_SIDES)
        for share in (0, 0.2):
            self.steering.can('rim_dark', self.on_fork(share, -apart - 0.03), self.on_fork(share, apart + 0.03), 0.024, upto=1)
        self.steering.tube('rim', 0.012, self.on_fork(1, -apart), self.on_fork(1, apart))
        self.steering.can('lime', self.on_fork(0.93, apart - 0.045, -0.10), self.on_fork(0.93, apart - 0.005, -0.10), 0.032, upto=0)
        self.body.tube('trim', 0.034, self.on_fork(0), self.on_fork(0.2))

    def handlebar(self, colour, *way):
        """From its middle to the left hand, with grips and levers."""
        inner, outer = self.hand - (0.06, 0.015, 0), self.hand + (0.065, 0.016, 0)
        self.steering.tube(colour, 0.017 if self.steering.level == 2 else 0.013, *way, inner - (0.05, 0.012, 0), inner, pair=True)
        self.steering.can('rubber', inner, outer, 0.019, pair=True)
        self.steering.can('trim', inner - (0.035, 0.008, 0), inner, 0.025, pair=True, upto=0)
        self.steering.tube('rim', 0.006, inner, inner + (0.01, -0.06, 0), outer + (0, -0.07, -0.01), pair=True, bend=0.02)

    def mirrors(self, colour):
        foot, glass = self.hand - (0.08, 0.02, 0), self.hand + (0, -0.03, 0.15)
        self.steering.tube(colour, 0.005, foot, foot + (0.01, -0.02, 0.10), glass - (0, 0.015, 0), pair=True)
        self.steering.lamp('chrome', colour, glass, (0, 1, 0.1), 0.042, 0.028, pair=True, upto=0)

    def pegs(self, mount):
        rest = self.foot - (0, 0, 0.014)
        self.body.tube('rim_dark', 0.011, mount, rest - (0.08, 0, 0), pair=True)
        self.body.can('rubber', rest - (0.08, 0, 0), rest + (0.05, 0, 0), 0.016, pair=True, upto=1)

    def chain(self, x, pinion):
        hub = self.rear.origin
        self.rear.can('rim_dark', hub + (x - 0.004, 0, 0), hub + (x + 0.004, 0, 0), 0.10, upto=1)
        for up in (1, -1):
            self.body.tube('brass_worn', 0.008, (x, pinion[0], pinion[1] + 0.04 * up), hub + (x, 0, 0.10 * up))

    def tail_light(self, at):
        self.body.nodes.update(TailLight=at, BrakeLight=at)


def save(name, build, paints, folder):
    materials = {paint: replace(MATERIALS['Paint'], colour=(*linear(hex_colour(colour)), 1)) for paint, colour in zip(('Paint', 'SecondPaint'), paints)}
    model, levels = Model(name, **materials), [build(level) for level in range(len(SHARES))]
    nodes = {None: model.node(name)}
    for part_name, part in levels[0].parts.items():
        meshes = [finished(bike, part_name) for bike in levels]
        parent = nodes[CARRIERS.get(part_name)]
        nodes[part_name] = model.add(part_name, meshes, part.origin - model.places[parent], parent)
        for node, at in part.nodes.items():
            model.node(node, at - part.origin, nodes[part_name])
    model.save(folder)


def finished(bike, name):
    """A wheel takes no shade from anything, since it turns."""
    part = bike.parts[name]
    others = [piece for other in bike.parts.values() if other is not part for piece in other.pieces]
    mesh = painted(part.pieces, reach=0.12, ground=None, among=() if isinstance(part, Wheel) else others)
    mesh.points = mesh.points - part.origin
    return mesh


# ---------- wrecks ----------
BURNT_AWAY = {'Glass', 'headlight', 'tail_light', 'turn_light', 'plate', 'rubber'}


def burnt(piece):
    """Sheet metal is dented, and rusts in blotches between the soot; the rest is black."""
    waves = lambda V: np.sin(V[:, 1] * 11 + V[:, 0] * 7) * np.sin(V[:, 2] * 14 + V[:, 1] * 5)
    if piece.material == 'Palette':
        return Piece(piece.points, piece.triangles, piece.normals, 'cast_iron' if piece.colour in ('chrome', 'rim') else 'tyre')
    dented = piece.points - 0.022 * (1 + waves(piece.points * 1.7))[:, None] * piece.points * (4, 0, 0)
    return Piece(dented, piece.triangles, piece.normals, 'cast_iron', tint=lambda V: 1.8 * waves(V), light=lambda V: 0.3 + 0.6 * waves(V))


def wrecked(bike):
    """The fork is bent back and to one side, the front wheel is folded, and the tail hangs."""
    hub = bike.front.origin
    fold = lambda V: V + np.outer(np.maximum(hub[1] - V[:, 1], 0) ** 2, (1.5, 0.9, 0))
    front = bike.steering.pieces + [piece.copy(points=fold(piece.points)) for piece in bike.front.pieces]
    sag = lambda V: V + np.outer(np.maximum(V[:, 1] - 0.35, 0) * np.clip(V[:, 2] - 0.6, 0, 0.3), (0.7, 0, -1.1))
    body = [piece.copy(points=sag(piece.points)) for piece in bike.body.pieces]
    pieces = body + bike.rear.pieces + [piece.turned(bike.steering.origin, (4, -7, 24)) for piece in front]
    return [burnt(piece) for piece in pieces if not {piece.colour, piece.material} & BURNT_AWAY]


def save_wreck(name, build, folder):
    model, bikes = Model(name), [build(level) for level in (1, 1, 2)]
    levels = [simpler(painted(visible(wrecked(bike)), reach=0.12), most) for bike, most in zip(bikes, WRECK)]
    model.node('Engine', bikes[0].body.nodes['Engine'], model.add('Body', levels))
    model.save(folder)
