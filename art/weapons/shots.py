"""What flies out of launchers. The origin is the middle, and the nose points forward."""
import math
from weapons.held import Held, bar, knob, limb, pipe

SHOTS = {}


def shot(make):
    def save(folder):
        held = Held(name, muzzle=(0, 0))
        make(held)
        held.save(folder)
    name = 'shot_' + make.__name__
    SHOTS[name] = save
    return make


def fins(g, colour, forward, span, length):
    g.add(colour, 90, bar(forward, 0, (span, length, 0.014), 0.004), bar(forward, 0, (0.014, length, span), 0.004), cell=0.005)


def orbit(radius, thick, forward=0.0):
    """A ring around the line of flight."""
    corners = [(forward, radius * math.cos(i * math.pi / 6), radius * math.sin(i * math.pi / 6)) for i in range(13)]
    return [limb(a, b, thick, blend=0.002) for a, b in zip(corners, corners[1:])]


@shot
def rocket(g):
    g.add('reserve_steel', 90, pipe(-0.22, 0.10, 0, 0.034, round=0.006), cell=0.006)
    g.add('rust', 100, limb((0.10, 0), (0.24, 0), 0.046, 0.012), cell=0.006)
    fins(g, 'gunmetal', -0.17, 0.17, 0.09)
    g.add('lamp_yellow', 70, limb((-0.23, 0), (-0.42, 0), 0.036, 0.008), cell=0.006)


@shot
def shell(g):
    g.add('brass_worn', 100, pipe(-0.14, 0.04, 0, 0.05, round=0.006), cell=0.007)
    g.add('ember', 100, limb((0.04, 0), (0.19, 0), 0.049, 0.012), cell=0.007)


@shot
def torpedo(g):
    g.add('reserve_steel', 160, limb((-0.25, 0), (0.38, 0), 0.085), limb((-0.25, 0), (-0.52, 0), 0.085, 0.025), cell=0.012)
    g.add('red', 70, pipe(0.26, 0.32, 0, 0.089), cell=0.008)
    fins(g, 'brass_worn', -0.47, 0.24, 0.10)


@shot
def grenade(g):
    g.add('gunmetal', 70, pipe(-0.05, 0.01, 0, 0.034), cell=0.005)
    g.add('tab', 80, knob(0.015, 0, (0.033, 0.046, 0.033)), cell=0.005)


@shot
def plasma(g):
    g.add('lamp_blue', 160, knob(0, 0, 0.15), limb((0, 0), (-0.34, 0), 0.12, 0.02, 0.04), cell=0.016)
    g.add('lamp_glass', 200, *orbit(0.17, 0.018), cell=0.008, half=False)


@shot
def void(g):
    g.add('black', 160, knob(0, 0, 0.16), cell=0.016)
    g.add('lens', 200, *orbit(0.22, 0.016), cell=0.008, half=False)


@shot
def acid(g):
    g.add('fizz', 160, knob(0, 0, 0.085), limb((0, 0), (-0.20, 0.02), 0.06, 0.015, 0.03), knob(-0.08, -0.06, 0.03, 0.05, 0.03), cell=0.009)


@shot
def balloon(g):
    g.add('coral', 150, knob(0.03, 0, (0.10, 0.12, 0.10)), limb((-0.08, 0), (-0.125, 0), 0.012, 0.02), cell=0.008)
    g.add('cream', 50, limb((-0.12, 0), (-0.36, -0.03), 0.006), cell=0.004)
