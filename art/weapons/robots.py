"""The guns of the robots: dockyard tools in safety yellow. They are drawn at a man's size, and grow with the hand that holds them."""
import math
from weapons.guns import grip, gun
from weapons.held import bar, knob, limb, pipe

CELL = dict(cell=0.005)


def housing(g, front, size=(0.075, 0.085), colour='oilskin'):
    """The machine that all of them are built on, with warning stripes and a plain handle."""
    wide, high = size
    g.add(colour, 130, bar((front - 0.05) / 2, 0.040 + high / 2, (wide, front + 0.05, high), 0.012), **CELL)
    g.add('black', 150, *[bar(f, 0.040 + high / 2, (wide + 0.008, 0.018, high + 0.008), 0.005) for f in (-0.026, 0.008)])
    grip(g, 'rubber', 8, (0.034, 0.050, 0.110), -0.004)


def around(count, radius, up):
    """(up, right) of the places on a circle that lie on its right half."""
    return [(up + radius * math.cos(a), radius * math.sin(a)) for a in (i * 2 * math.pi / count for i in range(count // 2 + 1))]


def fore_end(g, forward=0.20):
    g.add('rubber', 60, bar(forward, 0.028, (0.046, 0.100, 0.034), 0.012), **CELL)


@gun('robot_pistol', (0.235, 0.075), (0.060, 0.110, 0.030), (-0.010, -0.02))
def rivet_gun(g):
    housing(g, 0.12, (0.056, 0.070))
    g.add('steel', 120, limb((0.12, 0.075), (0.225, 0.075), 0.026, 0.015), pipe(0.20, 0.26, 0.075, 0.008, cut=True))
    g.add('copper', 110, *[knob(f, 0.114, 0.010) for f in (0.030, 0.055, 0.080, 0.105)])


@gun('robot_laser_pistol', (0.270, 0.075), None, (-0.010, -0.02))
def welding_torch(g):
    housing(g, 0.10, (0.052, 0.066))
    g.add('brass_worn', 120, limb((0.10, 0.075), (0.19, 0.090), 0.011), limb((0.19, 0.090), (0.250, 0.075), 0.011, 0.018))
    g.add('lamp_blue', 50, knob(0.262, 0.074, 0.012))
    g.add('red', 80, limb((0.020, 0.125), (0.085, 0.125), 0.021))


@gun('robot_minigun', (0.560, 0.082), (0.080, 0.100, 0.045), (0.200, 0.012))
def hailstorm(g):
    g.add('gunmetal', 280, *[pipe(0.24, 0.56, up, 0.011, right=right) for up, right in around(6, 0.030, 0.082)])
    g.add('oilskin', 110, pipe(0.34, 0.365, 0.082, 0.047), pipe(0.49, 0.515, 0.082, 0.047), **CELL)
    g.part('Barrels')
    housing(g, 0.24, (0.095, 0.095))
    fore_end(g)


@gun('robot_laser_rifle', (0.600, 0.080), None, (0.200, 0.012))
def cutting_beam(g):
    housing(g, 0.26)
    g.add('steel', 100, *[bar(0.42, up, (0.030, 0.36, 0.014), 0.004) for up in (0.052, 0.108)])
    g.add('ember', 70, pipe(0.26, 0.585, 0.080, 0.012))
    g.add('gunmetal', 110, *[bar(f, 0.080, (0.046, 0.016, 0.080), 0.005) for f in (0.34, 0.44, 0.54)], **CELL)
    fore_end(g)


def rack(g, places, radius, nose):
    g.add(nose, 170, *[limb((0.41, up, right), (0.41 + radius * 1.5, up, right), radius * 0.8, radius * 0.3) for up, right in places], **CELL)
    g.part('Round')
    housing(g, 0.16)
    g.add('steel', 260, *[pipe(0.14, 0.42, up, radius, right=right, round=0.005) for up, right in places], **CELL)
    g.add('oilskin', 80, bar(0.30, 0.105, (radius * 4.2, 0.030, radius * 2.2 * len(places)), 0.012), **CELL)
    fore_end(g)


@gun('robot_rpg', (0.460, 0.105), None, (0.200, 0.012))
def flare_rack(g):
    rack(g, [(0.075, 0.031), (0.135, 0.031)], 0.029, 'red')


@gun('robot_heavy_rpg', (0.500, 0.105), None, (0.200, 0.012))
def demolition_rack(g):
    rack(g, [(0.105, 0.056)], 0.054, 'black')


@gun('robot_grenade_launcher', (0.400, 0.090), None, (0.200, 0.012))
def skip_loader(g):
    housing(g, 0.24)
    g.add('steel', 120, pipe(0.24, 0.40, 0.090, 0.040), pipe(0.33, 0.44, 0.090, 0.030, cut=True), **CELL)
    g.add('rust', 130, bar(0.12, 0.160, (0.110, 0.170, 0.070), 0.008), bar(0.12, 0.190, (0.090, 0.150, 0.050), 0.004, cut=True), **CELL)
    g.add('tab', 110, *[knob(f, 0.180, 0.022, 0.022) for f in (0.075, 0.120, 0.165)], **CELL)
    fore_end(g)


@gun('robot_freezer', (0.420, 0.085), None, (0.200, 0.012))
def cold_store(g):
    housing(g, 0.26, (0.100, 0.110), 'enamel')
    g.add('sky', 200, *[bar(f, 0.088, (0.090, 0.010, 0.090), 0.004) for f in (0.28, 0.305, 0.33, 0.355)], **CELL)
    g.add('steel', 100, limb((0.26, 0.085), (0.405, 0.085), 0.018, 0.028), pipe(0.39, 0.45, 0.085, 0.016, cut=True))
    fore_end(g)


@gun('robot_flame_thrower', (0.560, 0.080), None, (0.200, 0.012))
def weed_burner(g):
    housing(g, 0.24)
    g.add('red', 120, limb((0.04, 0.165), (0.19, 0.165), 0.042), **CELL)
    g.add('brass_worn', 70, pipe(0.24, 0.47, 0.080, 0.011))
    g.add('cast_iron', 110, pipe(0.45, 0.56, 0.080, 0.036, round=0.008), pipe(0.49, 0.60, 0.080, 0.027, cut=True))
    fore_end(g)


@gun('robot_gravigun', (0.420, 0.085), None, (0.200, 0.012))
def tow_hook(g):
    housing(g, 0.24)
    g.add('copper', 120, pipe(0.24, 0.32, 0.085, 0.044, round=0.010), **CELL)
    bow = [(0.42 + 0.055 * math.sin(a), 0.085 - 0.055 * math.cos(a)) for a in (-1.5 + i * 0.7 for i in range(8))]
    g.add('red', 200, limb((0.32, 0.085), bow[0], 0.016), *[limb(a, b, 0.017 - 0.0014 * i) for i, (a, b) in enumerate(zip(bow, bow[1:]))])
    g.add('lens', 60, knob(0.42, 0.085, 0.024))
    fore_end(g)
