"""Writes a car as the game drives it, and as it stands at the kerb."""
from dataclasses import replace
import numpy as np
from lib import palette
from lib.mesh import Painted, joined, mended
from lib.model import MATERIALS, Material, Model
from vehicles import interior, wreck
from vehicles.car import STAND
from vehicles.curves import FAR, MID, NEAR
from vehicles.forms import colour_of, coloured, placed

LEVELS = NEAR, MID, FAR
GLASS = replace(MATERIALS['Glass'], colour=(0.02, 0.035, 0.045, 0.2))
BEACON = Material((*palette.linear(palette.COLOURS['beacon'].base), 1), 0.15)
UNLIT = dict(headlight='headlight_off', tail_light='tail_light_off', turn_light='turn_light_off')


def finished(pieces):
    """No light is baked in: with so few corners it would lie in blots."""
    pieces = [piece for piece in map(mended, pieces) if piece]
    points, normals, triangles, starts = joined(pieces)
    uv = np.zeros((len(points), 2))
    for piece, start, end in zip(pieces, starts, starts[1:]):
        if piece.uv is not None:
            uv[start:end] = piece.uv
        elif piece.colour:
            shades = {name: shade(piece.points) for name, shade in (('tint', piece.tint), ('light', piece.light)) if shade}
            uv[start:end] = palette.uv(piece.colour, **shades)
    return Painted(points, normals, uv, triangles, np.repeat(np.arange(len(pieces)), np.diff(starts)), pieces)


def model_of(name, kind):
    more = getattr(kind, 'materials', {})
    first, second = (replace(MATERIALS['Paint'], colour=(*palette.linear(palette.hex_colour(paint)), 1)) for paint in kind.paints)
    return Model(name, Paint=first, SecondPaint=second, Glass=GLASS, BeaconL=BEACON, BeaconR=BEACON, **more)


def exchanged(pieces, colours):
    return [coloured(piece, colours.get(colour_of(piece), colour_of(piece))) for piece in pieces]


def save_driven(name, kind, folder):
    cars, model = [kind(detail) for detail in LEVELS], model_of(name, kind)
    car, root = cars[0], model.node(name)
    body, doors = car.parts(hinged=True)
    model.add('Body', [finished(body)] + [finished(far.parts(hinged=False)[0]) for far in cars[1:]], parent=root)
    for side, pieces in doors.items():
        hinge = car.hinge() * (1 if side == 'L' else -1, 1, 1)
        model.add('DoorF' + side, finished(placed(pieces, -hinge)), hinge, root)
    wheels = {side: [finished(each.wheel_pieces(side)) for each in cars] for side in 'LR'}
    for place, hub in car.hubs().items():
        model.add('Wheel' + place, wheels[place[1]], hub, root)
    steering = model.add('Steering', [finished(interior.steering_wheel(detail)) for detail in LEVELS], car.seat + interior.WHEEL, root)
    for side, sign in (('L', 1), ('R', -1)):
        model.node('Hand' + side, (sign * interior.WHEEL_RADIUS, 0, 0), steering)
    for side, (at, pieces) in car.beacons.items():
        model.add('Beacon' + side, finished(pieces), at, root)
    car.point('Seat', car.seat)
    car.point('Stand', (car.seat[0] + STAND, car.seat[1], 0))
    add_parts(model, cars, root)
    model.save(folder)


def add_parts(model, levels_of_vehicle, root):
    """What moves, and the named places."""
    near, nodes = levels_of_vehicle[0], {None: root}
    for name, part in near.joints.items():
        levels = []
        for vehicle in levels_of_vehicle:  # one that leaves out a small part keeps its nearer form
            levels.append(finished(placed(vehicle.joints[name].pieces, -part.origin)) if name in vehicle.joints else levels[-1])
        nodes[name] = model.add(name, levels, part.origin - model.places[nodes[part.parent]], nodes[part.parent])
    for point, at in sorted(near.points.items()):
        parent = nodes[near.carriers.get(point)]
        model.node(point, at - model.places[parent], parent)


def save_parked(name, kind, folder):
    """In one piece and with its lamps off. Only up close can one look inside."""
    levels = []
    for detail in LEVELS:
        car = kind(detail, hollow=detail == NEAR)
        pieces = car.parts(hinged=False)[0] + car.all_wheels()
        if detail == NEAR:
            pieces += placed(interior.steering_wheel(detail), car.seat + interior.WHEEL)
        levels.append(finished(exchanged(pieces, UNLIT if detail == NEAR else UNLIT | dict(Glass='pane'))))
    model = model_of(name, kind)
    model.add('Body', levels)
    model.save(folder)


def save_wreck(name, kind, folder):
    wrecks, model = [wreck.wreck_of(kind)(detail) for detail in wreck.LEVELS], model_of(name, kind)
    root = model.node(name)
    model.add('Body', [finished(each.remains()) for each in wrecks], parent=root)
    loose = [each.loose() for each in wrecks]
    for part, (at, _) in loose[0].items():
        model.add('Loose' + part, [finished(each[part][1]) for each in loose], at, root)
    model.node('Engine', wrecks[0].points['Engine'], root)
    model.save(folder)


def save_machine(name, kind, folder):
    machines, model = [kind(detail) for detail in LEVELS], model_of(name, kind)
    root = model.node(name)
    model.add('Body', [finished(machine.body()) for machine in machines], parent=root)
    add_parts(model, machines, root)
    model.save(folder)
