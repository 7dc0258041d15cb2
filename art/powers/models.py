"""What the hero's abilities bring along: stones that come up through the road, and a small helper that flies."""
import numpy as np
from lib import fields
from lib.mesh import painted, simpler, visible
from lib.model import Model
from weapons.held import Held, at, bar, knob, levels, limb, pipe

MODELS = {}


def power(make):
    def save(folder):
        make(folder)
    MODELS[make.__name__] = save
    return make


@power
def stone_spikes(folder):
    """Four metres by four, as high as a man and more. It comes up from below, so its lower end is never seen."""
    random = np.random.default_rng(5)
    g = Held('stone_spikes')
    spots = [(0.0, 0.0, 2.5, 0.42), (0.9, 0.35, 1.9, 0.34), (-0.85, -0.25, 2.0, 0.36), (0.30, -0.95, 1.6, 0.30), (-0.45, 0.95, 1.7, 0.32),
             (1.35, -0.65, 1.2, 0.26), (-1.45, 0.55, 1.15, 0.26), (-1.25, -1.20, 0.9, 0.24), (1.25, 1.25, 1.0, 0.24), (0.15, 1.55, 0.8, 0.2)]
    for right, ahead, height, thick in spots:
        # Setts and kerbs, each a little smaller than the one below it.
        lean, up, turn, size = np.array([ahead, right]) * 0.26 + random.uniform(-0.10, 0.10, 2), -0.5, float(random.uniform(0, 90)), thick
        while up < height and size > 0.09:
            high = size * float(random.uniform(1.3, 1.9))
            middle = up + high * 0.42
            g.add('granite', 16, fields.box(at(ahead + lean[0] * middle, middle, right + lean[1] * middle), (size * 1.7, size * 1.35, high), 0.015,
                                            turn=(float(random.uniform(-13, 13)), float(random.uniform(-13, 13)), turn)), cell=0.045, half=False)
            up, turn, size = up + high * 0.72, turn + float(random.uniform(14, 50)), size * 0.86
        for _ in range(2):
            by = random.uniform(-0.42, 0.42, 2)
            g.add('asphalt', 14, fields.box(at(ahead + by[0], 0.06 + 0.12 * float(random.random()), right + by[1]), (0.44, 0.38, 0.12), 0.01,
                                            turn=tuple(random.uniform(-34, 34, 3))), cell=0.04, half=False)
    near = painted(visible(g.pieces), 24, 0.6, ground=None)
    count = len(near.triangles)
    model = Model('stone_spikes')
    model.add('Body', [near, simpler(near, int(count * 0.5)), simpler(near, int(count * 0.2))])
    model.save(folder)


@power
def drone(folder):
    """A harbour buoy that has learned to fly: cork and paint below, two fans at its sides, one eye, one barrel."""
    g = Held('drone')
    g.add('orange', 260, knob(0, 0, (0.15, 0.15, 0.13), blend=0.01))
    g.band('white', -0.035, 0.035)
    g.add('iron', 60, pipe(-0.03, 0.03, 0.155, 0.035), knob(0, 0.19, 0.02))
    g.add('lamp_warm', 40, knob(0, 0.215, 0.022))
    g.add('gunmetal', 130, pipe(0.10, 0.165, 0.01, 0.062, hollow=0.05))
    g.add('lens', 60, knob(0.135, 0.01, (0.05, 0.03, 0.05)))
    g.add('steel', 60, limb((0, 0.02, 0.13), (0, 0.05, 0.24), 0.018))
    g.add('gunmetal', 190, fields.rod(at(0, 0.02, 0.30), at(0, 0.085, 0.30), 0.105, 0.004, 0, False, 0.092))
    g.add('gunmetal', 110, pipe(0.02, 0.24, -0.115, 0.03), pipe(0.20, 0.30, -0.115, 0.02, hollow=0.013), bar(0.03, -0.125, (0.07, 0.11, 0.05), 0.008))
    g.add('leather', 40, pipe(-0.155, -0.13, -0.02, 0.045))
    fan = Held('fan')
    fan.add('silver', 60, bar(0, 0, (0.19, 0.024, 0.006), 0.002), bar(0, 0, (0.024, 0.19, 0.006), 0.002), knob(0, 0, 0.024))
    model = Model('drone')
    body, blades = model.add('drone', levels(g.pieces)), levels(fan.pieces)
    for side, right in (('L', -0.30), ('R', 0.30)):
        model.add('Fan' + side, blades, at(0, 0.055, right), body)
    model.node('Muzzle', at(0.30, -0.115), body)
    model.save(folder)
