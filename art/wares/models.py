"""What the shop and the workshop show of things that nobody ever holds: kits, boxes, packs, tonics and materials. Each stands on the origin."""
import numpy as np
from lib import fields
from weapons.held import Held, at, bar, knob, limb

MODELS = {}
CELL = 0.005


class Ware(Held):
    def part(self, colour, triangles, *solids, half=False, cell=CELL):
        self.add(colour, triangles, *solids, half=half, cell=cell)


def ware(name):
    def add(make):
        def save(folder):
            made = Ware(name)
            make(made)
            made.save(folder)
        MODELS[name] = save
        return make
    return add


def drum(forward, right, low, high, radius, round=0.004, hollow=0):
    """An upright cylinder."""
    return fields.rod(at(forward, low, right), at(forward, high, right), radius, round, 0, False, hollow)


def cross(forward, up, size):
    """On a front."""
    return bar(forward, up, (size, 0.014, size / 3), 0.003), bar(forward, up, (size / 3, 0.014, size), 0.003)


def crate(g, colour, trim, width=0.36, depth=0.22, height=0.17):
    """Open at the top, with a rim, corner posts and a label."""
    g.part(colour, 160, bar(0, height / 2, (width, depth, height), 0.008), bar(0, height, (width - 0.04, depth - 0.04, 0.07), 0.004, cut=True))
    g.part(trim, 200, *(bar(ahead * (depth / 2 - 0.01), height / 2, (0.036, 0.036, height + 0.008), 0.005, right=side * (width / 2 - 0.01))
                        for ahead in (-1, 1) for side in (-1, 1)))
    g.part('cream', 30, bar(depth / 2, height * 0.48, (width * 0.42, 0.014, height * 0.42), 0.003))


def rounds(g, places, low, high, radius, case, tip):
    g.part(case, 60 * len(places), *(drum(forward, right, low, high, radius, 0.002) for forward, right in places), cell=0.004)
    g.part(tip, 50 * len(places), *(limb((forward, high, right), (forward, high + radius * 1.7, right), radius * 0.85, radius * 0.3)
                                     for forward, right in places), cell=0.004)


def rows(across, step, deep=(-0.04, 0.04)):
    return [(forward, (i - (across - 1) / 2) * step) for forward in deep for i in range(across)]


def bottle(g, glass, stopper):
    g.part(glass, 420, drum(0, 0, 0, 0.17, 0.07, 0.022), limb((0, 0.15), (0, 0.25), 0.05, 0.022, blend=0.02))
    g.part(stopper, 120, drum(0, 0, 0.255, 0.295, 0.027, 0.006))
    g.part('cream', 200, drum(0, 0, 0.045, 0.13, 0.0735, 0.002))


# ---------- kits ----------
@ware('plaster_tin')
def plaster_tin(g):
    g.part('white', 260, bar(0, 0.10, (0.28, 0.11, 0.20), 0.025))
    g.part('teal', 260, bar(0, 0.185, (0.292, 0.122, 0.05), 0.018), *cross(0.054, 0.085, 0.11))
    g.part('steel', 220, limb((0, 0.21, -0.06), (0, 0.25, -0.045), 0.009), limb((0, 0.25, -0.045), (0, 0.25, 0.045), 0.009),
           limb((0, 0.25, 0.045), (0, 0.21, 0.06), 0.009), cell=0.004)


@ware('cork_vest')
def cork_vest(g):
    g.part('orange', 420, bar(0, 0.17, (0.30, 0.12, 0.34), 0.04), knob(0, 0.36, (0.07, 0.12, 0.11), cut=True),
           *(knob(0, 0.29, (0.05, 0.12, 0.09), right=side * 0.17, cut=True) for side in (-1, 1)))
    g.part('camel', 420, *(bar(ahead * 0.06, up, (0.105, 0.04, 0.085), 0.012, right=side * 0.068)
                           for ahead in (-1, 1) for up in (0.06, 0.175) for side in (-1, 1)))
    g.part('navy', 120, bar(0, 0.118, (0.31, 0.135, 0.022), 0.008))
    g.part('brass', 40, bar(0.07, 0.118, (0.036, 0.016, 0.034), 0.004))


@ware('second_wind')
def second_wind(g):
    """A flask of harbour tea and its cup."""
    g.part('mustard', 300, drum(0, -0.04, 0, 0.25, 0.062, 0.014))
    g.part('steel', 260, drum(0, -0.04, 0.245, 0.31, 0.05, 0.014), drum(0, -0.04, 0.0, 0.022, 0.066))
    g.part('navy', 160, drum(0, -0.04, 0.10, 0.16, 0.0655, 0.002))
    g.part('white', 260, drum(0.03, 0.09, 0, 0.085, 0.048, 0.008), fields.rod(at(0.03, 0.07, 0.09), at(0.03, 0.12, 0.09), 0.038, 0.002, 0, True))
    g.part('walnut', 60, drum(0.03, 0.09, 0.06, 0.076, 0.039, 0.001))


@ware('bag_of_bolts')
def bag_of_bolts(g):
    g.part('oilskin', 420, knob(0, 0.10, (0.13, 0.11, 0.105)), limb((0, 0.17), (0, 0.245), 0.04, 0.06, blend=0.03))
    g.part('rust', 140, drum(0, 0, 0.192, 0.212, 0.062, 0.008))
    g.part('steel', 420, limb((0, 0.26, 0.01), (0, 0.36, 0.07), 0.013), knob(0, 0.375, (0.036, 0.012, 0.036), right=0.08),
           knob(0, 0.40, (0.018, 0.03, 0.03), right=0.095, cut=True), cell=0.004)
    g.part('brass', 260, *(solid for right, forward in ((-0.13, 0.10), (0.11, 0.12))
                           for solid in (drum(forward, right, 0, 0.022, 0.028), drum(forward, right, 0.02, 0.085, 0.013))), cell=0.004)


# ---------- boxes of ammunition ----------
@ware('small_rounds_box')
def small_rounds_box(g):
    crate(g, 'navy', 'brass', 0.32, 0.2, 0.14)
    rounds(g, rows(5, 0.052), 0.10, 0.18, 0.018, 'brass', 'copper')


@ware('long_rounds_box')
def long_rounds_box(g):
    crate(g, 'reserve', 'reserve_dark')
    rounds(g, rows(5, 0.06, (-0.04,)), 0.13, 0.28, 0.017, 'brass', 'copper')
    g.part('red', 300, *(drum(forward, right, 0.13, 0.22, 0.024) for forward, right in rows(5, 0.06, (0.04,))), cell=0.004)


@ware('heavy_box')
def heavy_box(g):
    crate(g, 'oak', 'gunmetal', 0.42)
    rounds(g, rows(3, 0.115, (0,)), 0.13, 0.27, 0.046, 'reserve', 'coral')


@ware('odd_box')
def odd_box(g):
    crate(g, 'shell_pink', 'steel')
    for (forward, right), colour in zip(rows(3, 0.10, (0,)), ('lamp_blue', 'lime', 'amber')):
        g.part(colour, 140, drum(forward, right, 0.13, 0.27, 0.038, 0.01))
    g.part('steel', 300, *(drum(forward, right, 0.265, 0.295, 0.028) for forward, right in rows(3, 0.10, (0,))))


@ware('fruit_box')
def fruit_box(g):
    crate(g, 'sand', 'oak', 0.38, 0.24, 0.13)
    places = rows(3, 0.105, (-0.048, 0.048))
    for i, (forward, right) in enumerate(places):
        g.part(('walnut', 'violet', 'green')[(i + i // 3) % 3], 130, knob(forward, 0.155, (0.05, 0.05, 0.056), right=right))
    g.part('brass', 300, *(drum(forward, right, 0.205, 0.235, 0.014) for forward, right in places), cell=0.004)


# ---------- packs ----------
def parcel(g, paper, ribbon):
    g.part(paper, 220, bar(0, 0.11, (0.32, 0.26, 0.22), 0.01), bar(0, 0.21, (0.34, 0.28, 0.055), 0.01))
    g.part(ribbon, 420, bar(0, 0.122, (0.352, 0.05, 0.246), 0.004), knob(0, 0.255, 0.024),
           *(limb((0, 0.255), (0, 0.295, side * 0.075), 0.012, 0.034) for side in (-1, 1)))


@ware('sick_bay_box')
def sick_bay_box(g):
    parcel(g, 'white', 'teal')
    g.part('teal', 100, *cross(0.13, 0.095, 0.12))


@ware('party_box')
def party_box(g):
    parcel(g, 'coral', 'yellow')
    g.part('cream', 300, *(knob(0.128, up, (0.022, 0.01, 0.022), right=right) for right, up in ((-0.1, 0.13), (-0.04, 0.055), (0.03, 0.13), (0.1, 0.06))))


@ware('sky_box')
def sky_box(g):
    parcel(g, 'sky', 'navy')
    g.part('white', 300, *(knob(0.128, up, (size, 0.012, size * 0.85), right=right) for right, up, size in ((-0.055, 0.08, 0.036), (0, 0.1, 0.052), (0.055, 0.08, 0.038))))


# ---------- tonics ----------
@ware('tailwind')
def tailwind(g):
    bottle(g, 'sea_glass', 'camel')
    g.part('white', 420, *(limb((0, 0.16 - i * 0.02, side * 0.06), (0, 0.26 - i * 0.055, side * (0.17 - i * 0.012)), 0.014, 0.022)
                           for side in (-1, 1) for i in range(3)))


@ware('thick_coat')
def thick_coat(g):
    bottle(g, 'plum', 'steel')
    g.part('rust', 420, drum(0, 0, 0.185, 0.23, 0.062, 0.02), bar(0.075, 0.14, (0.05, 0.022, 0.14), 0.009, right=0.025, tilt=-6))


# ---------- materials ----------
@ware('copper')
def copper(g):
    for right, up in ((-0.043, 0.04), (0.043, 0.04), (0, 0.114)):
        g.part('copper', 160, fields.rod(at(-0.13, up, right), at(0.13, up, right), 0.04, 0.006))
    g.part('straw', 160, bar(0, 0.04, (0.18, 0.022, 0.09), 0.01), bar(0, 0.11, (0.094, 0.022, 0.1), 0.01))


@ware('steel')
def steel(g):
    g.part('steel', 300, bar(0, 0.011, (0.15, 0.28, 0.022), 0.003), bar(0, 0.139, (0.15, 0.28, 0.022), 0.003), bar(0, 0.075, (0.024, 0.28, 0.13), 0.003))


@ware('plastic')
def plastic(g):
    for i, colour in enumerate(('blue', 'coral', 'yellow')):
        g.part(colour, 120, bar(0.02 * (i - 1), 0.022 + 0.045 * i, (0.22, 0.16, 0.044), 0.012, right=(0.015, -0.02, 0.01)[i]))


@ware('fibre')
def fibre(g):
    g.part('oak', 260, drum(0, 0, 0, 0.022, 0.085), drum(0, 0, 0.178, 0.2, 0.085))
    g.part('straw', 700, *(drum(0, 0, up, up + 0.026, 0.068, 0.012) for up in np.arange(0.022, 0.17, 0.026)), cell=0.004)


@ware('feather_iron')
def feather_iron(g):
    """An ingot that has to be tied down."""
    g.part('skyglass', 160, bar(0, 0.20, (0.22, 0.10, 0.07), 0.012, tilt=14))
    g.part('straw', 260, limb((0, 0.04), (0, 0.17), 0.007), bar(0, 0.20, (0.018, 0.112, 0.082), 0.006, tilt=14), cell=0.004)
    g.part('cast_iron', 140, drum(0, 0, 0, 0.05, 0.045, 0.01))


# ---------- what is paid with ----------
def coin(forward, right, up, radius=0.062, thick=0.021, raised=0, cut=False):
    """Eight-sided. raised: degrees by which its back is lifted."""
    middle, turn = at(forward, up, right), np.radians(raised)

    def distance(X, Y, Z):
        x, y, z = np.abs(X - middle[0]), Y - middle[1], Z - middle[2]
        along, off = np.abs(y * np.cos(turn) + z * np.sin(turn)), np.abs(z * np.cos(turn) - y * np.sin(turn))
        return fields.smax(np.maximum(np.maximum(x, along), (x + along) * np.sqrt(0.5)) - radius, off - thick / 2, 0.004)

    reach = radius * 1.1 + thick
    return fields.Solid(distance, middle - reach, middle + reach, 0, cut)


def shard(forward, right, up, radii, turn, thick=0.038):
    """A piece of a bottle, worn round. radii: how far each of its sides is from the middle."""
    middle, axes = at(forward, up, right), fields.turning(turn)

    def distance(X, Y, Z):
        x, y, z = ((X - middle[0]) * axes[0, i] + (Y - middle[1]) * axes[1, i] + (Z - middle[2]) * axes[2, i] for i in range(3))
        d = np.abs(z) + 2.5 * (x * x + y * y) - thick / 2
        for side, radius in enumerate(radii):
            angle = 2 * np.pi * (side + 0.2 * (side % 2)) / len(radii)
            d = fields.smax(d, x * np.cos(angle) + y * np.sin(angle) - radius, 0.014)
        return d

    reach = max(radii) * 1.6
    return fields.Solid(distance, middle - reach, middle + reach, 0, False)


@ware('tallies')
def tallies(g):
    """Two piles, and a coin that leans against them and shows its face."""
    for right, high, back in ((-0.075, 5, -0.06), (0.072, 3, -0.05)):
        for i in range(high):
            slip = 0.005 * ((i * 7) % 3 - 1)
            g.part('brass', 90, coin(back + slip, right - slip, i * 0.024 + 0.011), cell=0.004)
    raised = 68
    forward, up = np.sin(np.radians(raised)), np.cos(np.radians(raised))
    layer = lambda out: dict(forward=0.052 + out * forward, right=0.012, up=0.066 + out * up, raised=raised)
    g.part('brass', 420, coin(**layer(0), radius=0.07), coin(**layer(0.012), radius=0.058, thick=0.012, cut=True), cell=0.003)
    g.part('amber', 200, coin(**layer(0.003), radius=0.046, thick=0.016), cell=0.003)
    g.part('brass', 80, fields.box(at(0.052 + 0.012 * forward, 0.066 + 0.012 * up, 0.012), (0.016, 0.052, 0.010), 0.003, 0, (raised, 0, 0)), cell=0.003)


@ware('sea_glass')
def sea_glass(g):
    """Pieces of bottles that the sea has worn."""
    g.part('teal', 200, shard(-0.03, -0.085, 0.052, (0.06, 0.05, 0.07, 0.055), (58, 10, 0)))
    g.part('shell_mint', 200, shard(-0.045, 0.045, 0.068, (0.075, 0.06, 0.065, 0.07, 0.06), (64, -12, 0)))
    g.part('skyglass', 200, shard(0.04, 0.105, 0.036, (0.05, 0.06, 0.045, 0.05, 0.045), (42, -14, 0)))
    g.part('bottle', 200, shard(0.065, -0.015, 0.030, (0.055, 0.045, 0.05), (30, 6, 0)))
