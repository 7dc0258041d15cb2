"""Gadfly's town bicycle: an upright frame, mudguards, a carrier and a basket. Places are (x, y, z) with the front towards -y."""
from functools import partial
import numpy as np
from lib.fields import box, slab
from people.motion.sets import drivers  # noqa: F401 (its posture is among the clips from here on)
from vehicles.moto_parts import LEFT, Motorbike, Part, mudguard, save, save_wreck, tapering

CRANK, ARM, PEDAL_OUT = np.array([0, 0.02, 0.29]), 0.15, 0.125


def midge(level):
    bike = Motorbike(level, 'Cycle', seat=0.22, pillion=(0.58, -0.08), head=(-0.36, 0.95), front=(-0.55, 0.335, 0.045, 0.04),
                     rear=(0.53, 0.335, 0.045, 0.04))
    body, steering, hub = bike.body, bike.steering, bike.rear.origin
    for wheel in bike.front, bike.rear:
        wheel.tyre('rim').wires(24)

    saddle = np.array([0, 0.20, 0.74])
    body.tube('Paint', 0.024, bike.on_fork(-0.02), bike.on_fork(0.32))
    body.tube('Paint', 0.021, bike.on_fork(0.26), (0, -0.16, 0.40), CRANK, bend=0.16)
    body.tube('Paint', 0.018, bike.on_fork(0.06), (0, -0.10, 0.64), (0, 0.15, 0.61), bend=0.2)
    body.tube('Paint', 0.019, CRANK, saddle)
    body.tube('Paint', 0.011, CRANK + (0.03, 0, 0), hub + (0.06, 0, 0), saddle + (0.02, -0.01, -0.04), pair=True, bend=0.02)
    body.tube('rim', 0.012, saddle, (0, 0.235, 0.85))
    seat = [(0.08, 0.875), (0.22, 0.872), (0.35, 0.89), (0.35, 0.84), (0.22, 0.835), (0.08, 0.845)]
    body.solid('tanleather', 140, slab(seat, tapering((0.08, 0.05), (0.20, 0.09), (0.33, 0.21)), 0.018), cell=0.005)
    body.solid('SecondPaint', 150, mudguard(hub, 0.365, 0.065, 20, 185, 0.012), cell=0.005)
    body.solid('SecondPaint', 70, box((-0.06, 0.25, 0.355), (0.024, 0.62, 0.09), 0.011, turn=(4, 0, 0)), half=False, cell=0.005)
    body.tube('trim', 0.007, saddle + (0.03, 0, -0.03), (0.065, 0.36, 0.745), (0.065, 0.80, 0.745), (0, 0.81, 0.745), pair=True, bend=0.02)
    body.tube('trim', 0.006, (0.065, 0.72, 0.745), hub + (0.07, 0, 0), (0.065, 0.50, 0.745), pair=True, bend=0.01)
    body.lamp('tail_light', 'trim', (0, 0.84, 0.70), (0, 1, 0), 0.024, 0.03, upto=1)
    body.nodes['TailLight'] = (0, 0.84, 0.70)

    steering.tube('Paint', 0.013, bike.on_fork(0.33), bike.on_fork(0.42, 0.05), bike.on_fork(1, 0.055), pair=True, bend=0.03)
    steering.tube('rim', 0.013, bike.on_fork(0), bike.on_fork(-0.24))
    top = bike.on_fork(-0.24)
    bike.handlebar('rim', top, top + (0.09, -0.02, 0.01))
    steering.can('lime', bike.hand + (-0.11, -0.03, 0.005), bike.hand + (-0.11, -0.03, 0.03), 0.026, upto=0)
    steering.solid('SecondPaint', 120, mudguard(bike.front.origin, 0.365, 0.065, 62, 190, 0.012), cell=0.005)
    steering.solid('tanleather', 110, box((0, -0.56, 0.91), (0.32, 0.24, 0.21), 0.04))
    steering.solid('trim', 30, box((0, -0.56, 1.008), (0.27, 0.19, 0.02), 0.009), cell=0.005)
    steering.lamp('headlight', 'chrome', (0, -0.58, 0.755), (0, -1, 0), 0.028, 0.07, upto=1)

    # The game turns the crank and keeps the pedals level; the feet follow them.
    crank = bike.parts['Crank'] = Part(level, CRANK)
    crank.can('rim', CRANK - 0.075 * LEFT, CRANK + 0.075 * LEFT, 0.018)
    crank.can('rim', CRANK - 0.05 * LEFT, CRANK - 0.044 * LEFT, 0.085, upto=1)
    for side, way in (('L', 1), ('R', -1)):
        end = CRANK + (way * 0.078, way * ARM * 0.7, -way * ARM * 0.7)
        crank.tube('rim', 0.010, CRANK + way * 0.072 * LEFT, end)
        pedal = bike.parts['Pedal' + side] = Part(level, (way * PEDAL_OUT, *end[1:]))
        for y in -0.022, 0.022:
            pedal.can('trim', pedal.origin + (-0.045, y, 0), pedal.origin + (0.045, y, 0), 0.013)
        del body.nodes['Foot' + side]
        pedal.nodes['Foot' + side] = pedal.origin + (0, 0, 0.013)
    return bike


MODELS = dict(bicycle=partial(save, 'bicycle', midge, ('7FB7BE', 'F2F7F5')), bicycle_wreck=partial(save_wreck, 'bicycle_wreck', midge))
