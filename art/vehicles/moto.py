"""The three motorbikes of Gadfly, each with something in the maker's lime, and one that is a robot. Outlines are (y, z), seen from the side."""
from functools import partial
import numpy as np
from lib.fields import ball, box, cone, slab
from vehicles.moto_parts import Motorbike, mudguard, save, save_wreck, tapering


def rumble(level):
    """Long and low: a raked fork, high bars, a fat rear tyre and a lot of chrome."""
    bike = Motorbike(level, 'RideLaidBack', seat=0.44, pillion=(0.80, 0.12), head=(-0.40, 1.00), front=(-0.92, 0.36, 0.10, 0.075),
                     rear=(0.92, 0.335, 0.25, 0.115))
    body, steering = bike.body, bike.steering
    bike.front.tyre('rim').wires(24).disc(0.13, 0.056)
    bike.rear.tyre('rim').wires(20)

    bike.fork(0.10, ('rim', 0.020), ('trim', 0.029), 0.62)
    bike.handlebar('rim', (0, -0.38, 1.04), (0.13, -0.38, 1.04), (0.19, -0.22, 1.25))
    bike.mirrors('chrome')
    steering.nodes['HeadLight'] = lamp = bike.on_fork(0.13, ahead=0.19)
    steering.lamp('headlight', 'chrome', lamp, (0, -1, 0), 0.082, 0.17)
    steering.indicators(bike.on_fork(0.26, 0.17, 0.05), -1)
    steering.solid('Paint', 130, mudguard(bike.front.origin, 0.385, 0.13, 62, 160, 0.025))

    body.tube('trim', 0.024, bike.on_fork(0.06), (0, 0.10, 0.76), (0, 0.46, 0.56))
    body.tube('trim', 0.018, bike.on_fork(0.18, 0.02), (0.09, -0.34, 0.19), (0.12, 0.42, 0.19), (0.16, 0.92, 0.335), pair=True, bend=0.10)
    body.tube('trim', 0.017, (0.04, 0.36, 0.61), (0.15, 0.56, 0.52), (0.16, 0.92, 0.335), pair=True)
    body.can('chrome', (-0.185, 0.92, 0.335), (0.185, 0.92, 0.335), 0.028, upto=1)
    bike.pegs((0.09, -0.33, 0.26))
    bike.chain(0.137, (0.24, 0.33))

    # Two cylinders in a V, with the round air filter between them.
    body.solid('gunmetal', 130, box((0, 0.06, 0.31), (0.22, 0.58, 0.21), 0.06))
    body.finned((0, -0.07, 0.39), (0, -0.21, 0.70), 0.098, 6)
    body.finned((0, 0.01, 0.39), (0, 0.14, 0.67), 0.098, 6)
    body.lamp('chrome', 'lime', (-0.155, -0.03, 0.57), (-1, 0, 0), 0.078, 0.07, upto=1)
    body.lamp('chrome', 'rim_dark', (0.15, -0.03, 0.57), (1, 0, 0), 0.045, 0.07, upto=0)
    body.lamp('chrome', 'chrome', (0.14, -0.05, 0.31), (1, 0, 0), 0.088, 0.05, pair=True, upto=1)
    body.lamp('chrome', 'chrome', (0.14, 0.22, 0.31), (1, 0, 0), 0.066, 0.05, upto=1)
    body.solid('SecondPaint', 70, box((0, 0.38, 0.48), (0.24, 0.20, 0.15), 0.05))
    for start, low, end in (((-0.07, -0.25, 0.60), 0.245, 1.06), ((-0.07, 0.17, 0.58), 0.345, 0.96)):
        body.tube('rim', 0.024, start, (-0.18, start[1] - 0.05, start[2] - 0.10), (-0.20, start[1] + 0.02, low), (-0.22, 0.46, low), bend=0.09)
        body.exhaust('rim', (-0.22, 0.44, low), (-0.24, end, low + 0.04), 0.043)

    scallop = lambda V: np.hypot((V[:, 1] + 0.13) / 0.21, (V[:, 2] - 0.845 + 0.33 * V[:, 1]) / (0.042 - 0.13 * (V[:, 1] + 0.13)).clip(0.01)) - 1
    body.solid('Paint', 420, cone((0, -0.22, 0.905), (0, 0.17, 0.745), 0.128, 0.052, squash=(1.32, 1, 1)), cuts=[(scallop, 'SecondPaint')])
    body.can('chrome', (0, -0.19, 1.0), (0, -0.18, 1.04), 0.032, upto=0)
    spine = lambda V: np.abs(V[:, 0]) - 0.035
    body.solid('Paint', 300, mudguard(bike.rear.origin, 0.385, 0.30, 22, 158, 0.06), cuts=[(spine, 'SecondPaint')])
    saddle = [(0.17, 0.74), (0.26, 0.70), (0.40, 0.665), (0.53, 0.68), (0.63, 0.80), (0.70, 0.79), (0.66, 0.64), (0.50, 0.58), (0.20, 0.65)]
    body.solid('tanleather', 240, slab(saddle, tapering((0.17, 0.12), (0.42, 0.33), (0.70, 0.27)), 0.05),
               box((0, 0.84, 0.755), (0.19, 0.28, 0.075), 0.035))
    body.tube('rim', 0.011, (0.16, 0.92, 0.36), (0.14, 1.00, 0.72), (0.07, 1.12, 1.14), (0, 1.125, 1.16), pair=True)
    body.solid('tanleather', 60, box((0, 1.06, 1.00), (0.17, 0.055, 0.17), 0.026, turn=(-16, 0, 0)))
    bike.tail_light((0, 1.27, 0.62))
    body.lamp('tail_light', 'chrome', (0, 1.27, 0.62), (0, 1, 0), 0.042, 0.10)
    body.indicators((0.20, 1.12, 0.60), 1)
    return bike


def hail(level):
    """Tall and thin, for dirt: knobs, a beak high over the wheel, one flat seat."""
    bike = Motorbike(level, 'Ride', seat=0.20, pillion=(0.56, 0.03), head=(-0.41, 1.06), front=(-0.74, 0.37, 0.095, 0.085),
                     rear=(0.74, 0.35, 0.135, 0.105))
    body, steering = bike.body, bike.steering
    bike.front.tyre('rim_dark', tread=0.014).wires(24).disc(0.125, 0.056)
    bike.rear.tyre('rim_dark', tread=0.018).wires(24).disc(0.10, -0.06)

    bike.fork(0.09, ('gold', 0.027), ('chrome', 0.020), 0.56)
    steering.can('SecondPaint', bike.on_fork(0.64, 0.092, 0.008), bike.on_fork(0.97, 0.092, 0.008), 0.030, pair=True, upto=1)
    bike.handlebar('rim_dark', (0, -0.40, 1.12), (0.09, -0.40, 1.12), (0.17, -0.385, 1.185))
    steering.can('lime', (-0.11, -0.39, 1.19), (0.11, -0.39, 1.19), 0.023, upto=1)
    steering.solid('Paint', 90, ball(bike.hand + (0, -0.095, 0), (0.095, 0.016, 0.042), turn=(0, 0, 12)), cell=0.005, half=False)
    steering.pieces += [piece.mirror() for piece in steering.pieces[-1:] if level < 2]
    beak = [(-1.06, 0.83), (-0.92, 0.895), (-0.72, 0.915), (-0.54, 0.885), (-0.40, 0.76), (-0.36, 0.62), (-0.39, 0.62), (-0.45, 0.75), (-0.57, 0.83),
            (-0.74, 0.865), (-0.92, 0.86)]
    steering.solid('Paint', 200, slab(beak, tapering((-1.06, 0.07), (-0.88, 0.16), (-0.55, 0.15), (-0.36, 0.11)), 0.022), cell=0.006)
    mask = [(-0.60, 0.90), (-0.575, 1.02), (-0.47, 1.17), (-0.45, 1.16), (-0.47, 1.00), (-0.52, 0.89)]
    lens = lambda V: np.maximum(np.maximum(np.abs(V[:, 2] - 0.975) - 0.038, np.abs(V[:, 0]) - 0.062 - 0.4 * (V[:, 2] - 0.975)), V[:, 1] + 0.55)
    steering.solid('SecondPaint', 150, slab(mask, lambda y, z: 0.25 - 0.9 * np.abs(z - 1.04) + 0 * y, 0.03), cuts=[(lambda V: lens(V) - 0.016, 'seal'), (lens, 'headlight')])
    steering.nodes['HeadLight'] = (0, -0.59, 0.975)

    body.tube('rim', 0.025, bike.on_fork(0.08, 0.02), (0.10, -0.04, 0.76), (0.115, 0.19, 0.60), (0.11, 0.17, 0.34), pair=True, bend=0.12)
    body.tube('rim', 0.017, bike.on_fork(0.2), (0.05, -0.30, 0.52), (0.07, -0.22, 0.30), (0.10, 0.17, 0.32), pair=True)
    body.tube('rim', 0.012, (0.11, 0.19, 0.50), (0.09, 0.60, 0.79), pair=True)
    arm = [(0.14, 0.41), (0.14, 0.49), (0.36, 0.475), (0.80, 0.365), (0.80, 0.325)]
    body.solid('rim', 110, slab(arm, 0.036, 0.008, aside=0.112))
    body.spring('lime', (0, 0.34, 0.44), (0, 0.24, 0.76), 0.052)
    bike.pegs((0.11, 0.16, 0.38))
    bike.chain(0.08, (0.08, 0.45))

    body.solid('gunmetal', 120, box((0, -0.03, 0.42), (0.19, 0.38, 0.22), 0.07))
    body.finned((0, -0.10, 0.50), (0, -0.15, 0.74), 0.082, 5)
    body.lamp('rim', 'rim_dark', (0.115, -0.04, 0.42), (1, 0, 0), 0.07, 0.04, pair=True, upto=1)
    body.tube('copper', 0.021, (-0.02, -0.20, 0.66), (-0.06, -0.33, 0.58), (-0.16, -0.20, 0.55), (-0.15, 0.20, 0.60), (-0.15, 0.44, 0.68), bend=0.09)
    body.exhaust('rim', (-0.15, 0.42, 0.675), (-0.155, 0.90, 0.81), 0.05)

    shroud = [(-0.42, 0.93), (-0.30, 1.005), (-0.16, 0.98), (0.02, 0.85), (0.20, 0.80), (0.04, 0.73), (-0.14, 0.75), (-0.27, 0.64), (-0.36, 0.72)]
    flash = lambda V: np.maximum(np.abs(V[:, 2] - 0.80 + 0.22 * V[:, 1]) - 0.008 + 0.09 * V[:, 1], 0.07 - np.abs(V[:, 0]))
    wings = lambda y, z: np.interp(y, (-0.42, -0.25, 0.2), (0.34, 0.31, 0.20)) - 1.5 * np.maximum(z - 0.88, 0)
    body.solid('Paint', 320, slab(shroud, wings, 0.02), box((0, -0.42, 0.84), (0.24, 0.16, 0.5), 0.03, 0.01, cut=True), cuts=[(flash, 'trim')])
    body.can('trim', (0, -0.25, 0.98), (0, -0.245, 1.025), 0.034, upto=0)
    flank = [(0.16, 0.81), (0.72, 0.86), (0.66, 0.78), (0.44, 0.64), (0.28, 0.68)]
    body.solid('SecondPaint', 130, slab(flank, tapering((0.16, 0.21), (0.45, 0.25), (0.72, 0.18)), 0.025))
    tail = [(0.56, 0.87), (0.82, 0.92), (1.10, 0.975), (1.10, 0.955), (0.82, 0.855), (0.58, 0.79)]
    body.solid('Paint', 130, slab(tail, tapering((0.56, 0.20), (0.90, 0.16), (1.10, 0.08)), 0.02), cell=0.006)
    seat = [(-0.18, 0.985), (-0.04, 0.915), (0.14, 0.868), (0.36, 0.868), (0.72, 0.915), (0.73, 0.87), (0.20, 0.79), (-0.04, 0.84), (-0.18, 0.94)]
    body.solid('tyre', 170, slab(seat, tapering((-0.18, 0.10), (0.2, 0.21), (0.73, 0.15)), 0.04))
    bike.tail_light((0, 0.99, 0.885))
    body.solid('tail_light', 40, box((0, 0.96, 0.885), (0.10, 0.06, 0.036), 0.012), cell=0.005)
    body.indicators((0.13, 0.95, 0.88), 1)
    return bike


def gust(level):
    """All fairing: nose down, tail up."""
    bike = Motorbike(level, 'RideTucked', seat=0.29, pillion=(0.62, 0.13), head=(-0.45, 0.88), front=(-0.71, 0.31, 0.125, 0.075),
                     rear=(0.71, 0.32, 0.20, 0.085))
    body, steering = bike.body, bike.steering
    bike.front.tyre('lime').spokes('rim_dark', 5).disc(0.15, 0.062, -0.062)
    bike.rear.tyre('lime').spokes('rim_dark', 5).disc(0.11, -0.08)

    bike.fork(0.10, ('gold', 0.027), ('rim_dark', 0.022), 0.66)
    bike.handlebar('rim_dark', (0.08, -0.455, 0.90))
    steering.solid('Paint', 150, mudguard(bike.front.origin, 0.34, 0.16, 42, 128))

    side = [(-0.97, 0.735), (-0.88, 0.83), (-0.70, 0.935), (-0.60, 0.90), (-0.52, 0.80), (-0.26, 0.745), (-0.04, 0.62), (-0.10, 0.44), (0.06, 0.32),
            (0.34, 0.25), (0.30, 0.15), (-0.36, 0.14), (-0.355, 0.34), (-0.42, 0.54), (-0.56, 0.665), (-0.80, 0.70)]
    plan = tapering((-0.97, 0.10), (-0.86, 0.28), (-0.68, 0.41), (-0.40, 0.47), (-0.05, 0.39), (0.34, 0.28))
    bulge = lambda y, z: plan(y, z) * (1 - 0.95 * np.minimum(z - 0.68, 0) ** 2 - 7 * np.maximum(z - 0.72, 0) ** 2)
    x, y, z = (lambda V: np.abs(V[:, 0])), (lambda V: V[:, 1]), (lambda V: V[:, 2])
    belly = lambda V: z(V) - 0.33 + 0.45 * y(V)
    gill = lambda V: np.maximum(np.abs(z(V) - 0.625 - 0.42 * (y(V) + 0.3)) - 0.03 + 0.09 * (y(V) + 0.3), np.abs(y(V) + 0.27) - 0.14)
    eyes = lambda V: np.maximum(np.abs(z(V) - 0.742 - 0.36 * x(V)) - 0.026, np.maximum(0.035 - x(V), y(V) + 0.76))
    lens = lambda V: eyes(V) + 0.010
    cockpit = box((0, -0.42, 0.86), (0.30, 0.36, 0.40), 0.06, 0.02, cut=True)
    body.solid('Paint', 1150, slab(side, bulge, 0.035), cockpit, cuts=[(belly, 'SecondPaint'), (gill, 'seal'), (eyes, 'seal'), (lens, 'headlight')])
    body.nodes['HeadLight'] = (0, -0.94, 0.77)
    dome = ball((0, -0.52, 0.84), (0.165, 0.30, 0.215))
    body.solid('Glass', 130, dome, box((0, -0.36, 0.9), (0.5, 0.42, 0.7), turn=(-24, 0, 0), cut=True), box((0, -0.6, 0.6), (0.5, 0.7, 0.52), cut=True))
    body.solid('dashboard', 50, box((0, -0.58, 0.88), (0.20, 0.06, 0.11), 0.02, turn=(-35, 0, 0)))
    body.tube('trim', 0.008, (0.13, -0.69, 0.87), (0.24, -0.66, 0.95), pair=True)
    body.solid('SecondPaint', 100, ball((0.27, -0.665, 0.965), (0.068, 0.036, 0.034), turn=(0, -14, 14)), cell=0.005)

    tank = [(-0.36, 0.80), (-0.32, 0.93), (-0.16, 0.985), (0.0, 0.965), (0.11, 0.84), (0.12, 0.72), (-0.10, 0.68)]
    knees = lambda y, z: np.interp(y, (-0.36, -0.18, 0.12), (0.26, 0.37, 0.22)) - 5 * (z - 0.86) ** 2
    body.solid('Paint', 320, slab(tank, knees, 0.06), cuts=[(lambda V: x(V) - 0.04, 'SecondPaint')])
    body.solid('rim_dark', 130, slab([(-0.34, 0.80), (0.12, 0.74), (0.27, 0.62), (0.26, 0.33), (0.14, 0.33), (0.10, 0.55), (-0.30, 0.66)], 0.29, 0.02))
    body.solid('gunmetal', 70, box((0, 0.0, 0.44), (0.26, 0.40, 0.32), 0.05))
    body.lamp('rim', 'rim_dark', (0.165, 0.02, 0.45), (1, 0, 0), 0.068, 0.05, pair=True, upto=1)
    body.solid('rim', 120, slab([(0.22, 0.36), (0.22, 0.47), (0.42, 0.50), (0.77, 0.345), (0.76, 0.285), (0.44, 0.38)], 0.04, 0.01, aside=0.14))
    body.spring('lime', (0, 0.35, 0.40), (0, 0.30, 0.70), 0.046)
    bike.pegs((0.13, 0.24, 0.50))
    bike.chain(0.11, (0.16, 0.42))
    body.tube('copper', 0.026, (-0.08, 0.22, 0.22), (-0.17, 0.40, 0.24), (-0.20, 0.48, 0.30))
    body.exhaust('gunmetal', (-0.20, 0.46, 0.285), (-0.235, 0.86, 0.53), 0.06)

    tail = [(0.10, 0.76), (0.42, 0.79), (0.52, 0.905), (0.78, 0.965), (0.99, 1.0), (0.98, 0.945), (0.70, 0.79), (0.36, 0.64), (0.16, 0.64)]
    wedge = lambda y, z: np.interp(y, (0.10, 0.52, 0.99), (0.22, 0.31, 0.11)) - 0.7 * np.maximum(0.70 + 0.28 * y - z, 0)
    underside = lambda V: z(V) - 0.59 - 0.36 * y(V)
    body.solid('Paint', 340, slab(tail, wedge, 0.03), cuts=[(underside, 'SecondPaint'), (lambda V: 0.945 - y(V), 'tail_light')])
    body.solid('tyre', 150, slab([(0.08, 0.84), (0.24, 0.808), (0.42, 0.83), (0.48, 0.90), (0.50, 0.80), (0.10, 0.76)],
                                 tapering((0.08, 0.15), (0.34, 0.29), (0.5, 0.22)), 0.03),
               box((0, 0.65, 0.935), (0.16, 0.23, 0.045), 0.02, turn=(13, 0, 0)))
    bike.tail_light((0, 0.99, 0.97))
    body.tube('trim', 0.014, (0, 0.80, 0.86), (0, 1.00, 0.77))
    body.solid('plate', 44, box((0, 1.02, 0.72), (0.17, 0.014, 0.12), 0.005, turn=(22, 0, 0)), cell=0.004)
    body.indicators((0.11, 0.98, 0.80), 1)
    return bike


def filter_lane(level):
    """One slim shell from lamp to tail, between two covered wheels. There is nobody on it, so it needs no room for knees."""
    bike = Motorbike(level, 'Ride', seat=0.28, pillion=(0.66, 0.08), head=(-0.47, 0.96), front=(-0.76, 0.34, 0.12, 0.06), rear=(0.76, 0.34, 0.17, 0.07))
    body, steering = bike.body, bike.steering
    for wheel in (bike.front, bike.rear):
        wheel.tyre('SecondPaint')
        for way in (1, -1):
            cover = [(0.02, wheel.rim - 0.01), (0.05, wheel.rim * 0.6), (0.062, 0)]
            wheel.turned('SecondPaint', wheel.origin, (way, 0, 0), cover, sides=(22, 12, 7))
            wheel.turned('Paint', wheel.origin, (way, 0, 0), [(0.064, wheel.rim * 0.42), (0.07, 0)], sides=(14, 8, 5), upto=1)
    bike.fork(0.085, ('chrome', 0.026), ('Paint', 0.036), 0.5)
    bike.handlebar('rim_dark', (0, -0.46, 1.04), (0.10, -0.46, 1.06), (0.20, -0.36, 1.19))
    bike.mirrors('SecondPaint')
    steering.solid('Paint', 150, mudguard(bike.front.origin, 0.385, 0.17, 38, 150, 0.03))
    eye = np.array([0, -0.68, 0.92])
    steering.solid('Paint', 190, ball(eye + (0, 0.10, 0.01), (0.135, 0.19, 0.145)))
    steering.lamp('headlight', 'chrome', eye + (0, -0.085, 0), (0, -1, 0), 0.10, 0.08)
    steering.nodes['HeadLight'] = eye + (0, -0.11, 0)
    steering.indicators(eye + (0.19, 0.10, 0.02), -1)

    side = [(-0.47, 0.90), (-0.36, 0.985), (-0.18, 1.015), (0.0, 0.965), (0.14, 0.84), (0.40, 0.79), (0.72, 0.875), (1.15, 0.99), (1.22, 0.935), (1.02, 0.76), (0.68, 0.66),
            (0.46, 0.55), (0.30, 0.44), (0.04, 0.40), (-0.22, 0.42), (-0.40, 0.56), (-0.42, 0.74)]
    plan = tapering((-0.47, 0.15), (-0.24, 0.33), (0.12, 0.34), (0.6, 0.25), (1.22, 0.08))
    shell = lambda y, z: plan(y, z) * (1 - 1.6 * np.clip(z - 0.80, 0, 1) - 6 * np.clip(0.60 - z, 0, 1) ** 2)
    body.solid('Paint', 950, slab(side, shell, 0.07))
    # The green arrow of the sign: this lane may go.
    arrow = [(-0.36, 0.66), (-0.19, 0.80), (-0.19, 0.705), (0.16, 0.705), (0.16, 0.615), (-0.19, 0.615), (-0.19, 0.52)]
    body.solid('SecondPaint', 90, slab(arrow, lambda y, z: shell(y, z) + 0.012, 0.004), cell=0.006)
    body.solid('gunmetal', 130, box((0, -0.02, 0.34), (0.22, 0.50, 0.24), 0.07))
    body.lamp('rim', 'rim_dark', (0.125, -0.06, 0.33), (1, 0, 0), 0.085, 0.05, pair=True, upto=1)
    body.lamp('rim', 'rim_dark', (0.12, 0.14, 0.31), (1, 0, 0), 0.055, 0.05, pair=True, upto=0)
    body.solid('trim', 150, slab([(0.04, 0.90), (0.16, 0.845), (0.46, 0.825), (0.74, 0.92), (0.74, 0.87), (0.42, 0.77), (0.10, 0.80)],
                                 tapering((0.04, 0.13), (0.34, 0.26), (0.74, 0.17)), 0.035))
    body.solid('rim', 110, slab([(0.24, 0.36), (0.24, 0.46), (0.46, 0.47), (0.80, 0.36), (0.80, 0.31), (0.44, 0.36)], 0.04, 0.01, aside=0.125))
    bike.pegs((0.11, 0.20, 0.36))
    body.exhaust('chrome', (-0.15, 0.34, 0.28), (-0.17, 0.86, 0.36), 0.045)
    bike.tail_light((0, 1.19, 0.93))
    body.lamp('tail_light', 'SecondPaint', (0, 1.18, 0.925), (0, 1, 0.1), 0.045, 0.06)
    body.indicators((0.13, 1.08, 0.90), 1)
    return bike


# file: what builds it, and the two paints that it leaves the works with
MOTORBIKES = dict(moto_chopper=(rumble, ('15171B', 'B4D435')), moto_mountain=(hail, ('F2F2EC', 'A5D020')), moto_sport=(gust, ('A5D020', '15171B')),
                  filter_lane=(filter_lane, ('2F9A5A', 'F4F4EE')))
MODELS = {name: partial(save, name, build, paints) for name, (build, paints) in MOTORBIKES.items()}
MODELS |= {name + '_wreck': partial(save_wreck, name + '_wreck', build) for name, (build, _) in MOTORBIKES.items()}
