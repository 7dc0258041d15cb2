"""Things that the story hands round."""
import numpy as np

from city.kit import around, coarse_thing, thing
from city.trouble import cracks


def grey_sack_at(k, place=(0, 0, 0)):
    """The size of a loaf, with a seam and a steel eyelet at each end."""
    with k.at(*place):
        with k.at(roll=90, z=0.13):
            k.lathe([(0, -0.21), (0.075, -0.2), (0.115, -0.12), (0.125, 0), (0.115, 0.12), (0.075, 0.2), (0, 0.21)], 'grey')
            for z in (-0.2, 0.2):
                k.lathe([(0.05, z - 0.012), (0.05, z + 0.012)], 'steel')
        k.tube([(-0.19, 0, 0.21), (0, 0, 0.262), (0.19, 0, 0.21)], 0.008, 'white')
        k.box((0, -0.128, 0.1), (0.1, 0.012, 0.07), 'cream')


@thing
def grey_sack(k):
    """It has been put down, and the pavement has given way."""
    cracks(k, 0.75)
    grey_sack_at(k, (0, 0, -0.03))


def strap(k, low, high=0.9, grip=0.07):
    """It comes to the height of two people's hands, 0.8 m to either side, and ends in a bar for them."""
    line = [(x, low + (high - low) * abs(x / 0.8) ** 1.5) for x in np.linspace(-0.8, 0.8, 13)]
    k.skin([[(x, y, z) for x, z in line] for y in (-0.035, 0.035)], 'steel', both=True)
    for x in (-0.8, 0.8):
        k.tube([(x, -grip, high), (x, grip, high)], 0.02, 'orange')


@thing
def steel_strap(k):
    strap(k, 0.12)


@thing
def sack_on_strap(k):
    """Each end is held with both hands, as `CarryWalk` holds a crate."""
    strap(k, 0.18, 1.05, 0.27)
    grey_sack_at(k, (0, 0, 0.16))


@thing
def sandwich(k):
    """As long as a forearm, so that one sees from the next roof what the quarrel is about."""
    with k.at(size=1.25):
        k.lathe([(0, 0.002), (0.12, 0), (0.14, 0.03), (0.12, 0.05)], 'camel', squash=0.55)
        k.lathe([(0.15, 0.05), (0.165, 0.062), (0.13, 0.07)], 'leaf', squash=0.58)
        k.lathe([(0.13, 0.068), (0.145, 0.078), (0.13, 0.088)], 'red', squash=0.56)
        k.lathe([(0.13, 0.086), (0.15, 0.094), (0.13, 0.1)], 'yellow', squash=0.56)
        k.lathe([(0.12, 0.1), (0.14, 0.118), (0.12, 0.15), (0.06, 0.172), (0, 0.176)], 'camel', squash=0.55)


@thing
def soup(k):
    """A pot on an upturned crate, with one bowl, and a spoon that stands."""
    k.box((0, 0, 0), (0.62, 0.5, 0.44), 'driftwood')
    for z in (0.06, 0.24):
        k.box((0, 0, z), (0.65, 0.53, 0.1), 'walnut')
    k.lathe([(0.14, 0.44), (0.165, 0.47), (0.165, 0.66), (0.18, 0.67), (0.16, 0.64), (0, 0.64)], 'copper', (-0.1, 0.04, 0))
    k.lathe([(0.155, 0.645), (0, 0.65)], 'orange', (-0.1, 0.04, 0))
    k.lathe([(0.03, 0.44), (0.085, 0.5), (0.08, 0.5), (0, 0.485)], 'enamel', (0.2, -0.06, 0))
    k.lathe([(0.076, 0.492), (0, 0.493)], 'orange', (0.2, -0.06, 0))
    k.tube([(0.2, -0.06, 0.46), (0.21, -0.055, 0.62)], 0.008, 'steel')


def cake_on_crates(k, floors):
    """On a cloth over two crates. Each floor has a door that nobody can use."""
    k.box((0, 0, 0), (0.9, 0.9, 0.62), 'white')
    k.box((0, 0, 0.6), (0.98, 0.98, 0.04), 'rose')
    top = 0.64
    for floor in range(floors):
        wide = 0.36 - 0.065 * floor
        k.lathe([(wide, top), (wide, top + 0.15), (wide - 0.02, top + 0.17), (0, top + 0.172)], 'shell_cream')
        k.lathe([(wide + 0.012, top), (wide + 0.012, top + 0.03)], 'shell_pink')
        k.box((0, -wide, top + 0.03), (0.05, 0.012, 0.085), 'teal')
        top += 0.17
    for x, colour in ((-0.035, 'slate'), (0.035, 'white')):
        k.lathe([(0.022, top), (0.012, top + 0.07), (0, top + 0.075)], colour, (x, 0, 0), sides=6)
        k.lathe([(0, top + 0.07), (0.016, top + 0.088), (0, top + 0.106)], 'peach', (x, 0, 0), sides=6)


@coarse_thing(60)
def wedding_cake(k):
    cake_on_crates(k, 5)


@coarse_thing(60)
def wedding_cake_delivered(k):
    cake_on_crates(k, 4)


def bread(k, start, end, is_torn):
    """A tin loaf from one place on its length to another: straight sides, a risen top that hangs over them, and white inside."""
    side = [(-0.085, 0), (-0.095, 0.1), (-0.118, 0.125), (-0.122, 0.16), (-0.09, 0.2), (-0.04, 0.222)]
    outline = side[-1:] + [(-y, z) for y, z in side[::-1]] + side[:-1]

    def slice_at(x, size):
        return [(x, y * size, 0.11 + (z - 0.11) * size) for y, z in outline]

    ends = [(start, 0.9), (start + 0.02, 1)], [(end - 0.02, 1), (end, 1 if is_torn else 0.9)]
    rings = [slice_at(*at) for pair in ends for at in pair]
    k.skin([(ring + ring[:1])[::-1] for ring in rings], 'camel')
    k.face(rings[0], 'camel')
    k.face(rings[-1][::-1], 'camel')
    if is_torn:
        k.face(slice_at(end + 0.004, 0.9)[::-1], 'cream')
    for x in np.arange(-0.16, 0.17, 0.08):
        if start + 0.03 < x < end - 0.03:
            k.tube([(x - 0.02, -0.06, 0.212), (x, 0, 0.226), (x + 0.02, 0.06, 0.212)], 0.011, 'cream')


@thing
def loaf(k):
    """Fresh this morning, and light as a loaf should be."""
    bread(k, -0.21, 0.21, is_torn=False)


@thing
def half_loaf(k):
    """What one hand keeps of a loaf that was broken in two: nothing but bread inside."""
    bread(k, -0.21, 0, is_torn=True)


@thing
def football(k):
    """The match ball, a little larger than the rules allow, so that one sees who has it."""
    def cap(radius, widest):
        return [(radius * np.sin(angle), radius * np.cos(angle)) for angle in np.radians(np.linspace(widest, 0, 3))]

    with k.at(z=0.16):
        k.lathe([(0.16 * np.sin(angle), -0.16 * np.cos(angle)) for angle in np.radians(np.linspace(0, 180, 9))], 'white')
        for tilt, turns in ((0, (0,)), (63.4, range(0, 360, 72)), (116.6, range(36, 396, 72)), (180, (0,))):
            for turn in turns:
                with k.at(turn=turn, tilt=tilt):
                    k.lathe(cap(0.163, 21), 'iron', sides=5)


@thing
def spent_cases(k):
    """A heap of empty brass, and a row that somebody has begun to count."""
    chance = np.random.default_rng(3)
    for _ in range(k.by_level(20, 12, 6)):
        far = 0.42 * np.sqrt(chance.random())
        way = chance.random() * 2 * np.pi
        with k.at(far * np.cos(way), far * np.sin(way), 0.02 + 0.2 * max(0, 1 - far / 0.34) * chance.random(), turn=chance.random() * 360, tilt=90 + chance.normal() * 16):
            k.lathe([(0.02, -0.05), (0.02, 0.05)], 'brass', sides=5)
    for i in range(8):
        k.lathe([(0.02, 0), (0.02, 0.1)], 'brass', (0.62, -0.35 + 0.1 * i, 0), sides=5)


@thing
def clay_prints(k):
    """Two steps of a sleepwalker in wet slippers, and the crumbs between them. They lead to -y."""
    chance = np.random.default_rng(7)
    for i in range(4):
        with k.at(0.14 * (-1) ** i, 0.93 - 0.62 * i, turn=90 + 9 * (-1) ** i):
            k.lathe([(0.15, -0.03), (0.135, 0.024), (0, 0.03)], 'court_clay', (-0.05, 0, 0), squash=0.5)
            k.lathe([(0.075, -0.03), (0.065, 0.024), (0, 0.03)], 'court_clay', (0.185, 0, 0), squash=0.75)
    for _ in range(k.by_level(9, 5, 0)):
        size = 0.02 + 0.03 * chance.random()
        k.lathe([(size, -0.02), (size * 0.8, size * 0.7), (0, size)], 'court_clay', (chance.normal() * 0.22, 2.4 * chance.random() - 1.2, 0), sides=5)


@thing
def lost_property(k):
    """The box of Whistle House: one hat, one umbrella, and seven left gloves."""
    for x, y, size in ((-0.4, 0, (0.03, 0.56, 0.42)), (0.4, 0, (0.03, 0.56, 0.42)), (0, -0.27, (0.82, 0.03, 0.42)), (0, 0.27, (0.82, 0.03, 0.42)), (0, 0, (0.8, 0.54, 0.05))):
        k.box((x, y, 0), size, 'driftwood')
    k.box((0, -0.292, 0.12), (0.44, 0.012, 0.16), 'cream')
    k.box((0, -0.3, 0.185), (0.34, 0.012, 0.03), 'navy')
    for i, colour in enumerate(('red', 'yellow', 'navy', 'leaf', 'camel', 'white', 'orange')):
        with k.at(-0.28 + 0.1 * i, 0.12 * (-1) ** i, 0.36, turn=34 * i, tilt=12 * (-1) ** i):
            k.box((0, 0, 0), (0.09, 0.045, 0.13), colour)
            k.box((0.062, 0, 0.03), (0.032, 0.04, 0.07), colour)
            for x in (-0.024, 0.024):
                k.box((x, 0, 0.13), (0.038, 0.036, 0.07), colour)
    k.tube([(0.3, 0.1, 0.1), (0.36, 0.12, 0.82)], 0.014, 'walnut')
    k.lathe([(0.012, 0.4), (0.05, 0.46), (0.012, 0.76)], 'iron', (0.34, 0.11, 0))


def piano(k):
    """Upright, with a lid that no longer shuts. The player's side looks along -y."""
    k.box((0, 0.1, 0.1), (1.5, 0.42, 1.2), 'walnut')
    k.box((0, 0.1, 1.3), (1.58, 0.5, 0.05), 'leather')
    k.box((0, -0.24, 0.68), (1.5, 0.32, 0.09), 'walnut')
    k.box((0, -0.25, 0.77), (1.34, 0.2, 0.025), 'white')
    for i in range(16):
        if i % 7 not in (2, 6):
            k.box((-0.6 + i * 0.08, -0.21, 0.795), (0.03, 0.12, 0.02), 'black')
    k.box((0, -0.115, 0.92), (0.7, 0.03, 0.3), 'leather')
    k.box((0, -0.135, 0.95), (0.34, 0.012, 0.24), 'cream')
    for x in (-0.7, 0.7):
        k.box((x, -0.32, 0.1), (0.09, 0.09, 0.58), 'walnut')
        k.tube([(x * 0.62, -0.12, 1.2), (x * 0.62, -0.2, 1.2)], 0.014, 'brass')
        for y in (-0.28, 0.22):
            k.ball((x, y, 0.05), 0.05, 'brass')
    for x in (-0.08, 0.08):
        k.box((x, -0.16, 0.12), (0.05, 0.14, 0.02), 'brass')


@thing
def moored_piano(k):
    """A piano that would rather be upstairs. One heavy box keeps it from going there."""
    k.box((0, 0, 0), (0.9, 0.9, 0.78), 'driftwood')
    for z in (0.05, 0.62):
        k.box((0, 0, z), (0.94, 0.94, 0.1), 'walnut')
    k.box((0, -0.46, 0.24), (0.44, 0.02, 0.26), 'red')
    k.hoop((0, 0, 0.82), 0.08, 0.02, 'cast_iron')
    k.rope((0, 0, 0.86), (0.1, 0, 3.3), 0, 'cream', 0.022)
    for x in (-0.55, 0.75):
        k.rope((0.1, 0, 3.3), (x, 0.1, 4.1), 0, 'cream', 0.022)
    with k.at(0.1, 0, 4.0, roll=8, tilt=-5):
        piano(k)


@coarse_thing(26)
def pumpkin(k):
    """For lamp soup."""
    for x, y in around(7, 0.115):
        k.ball((x, y, 0.2), 0.13, 'orange', 0.2)
    k.lathe([(0.14, 0.08), (0.16, 0.2), (0.1, 0.36), (0, 0.355)], 'orange')
    k.tube([(0, 0, 0.34), (0.01, 0, 0.42), (0.06, 0, 0.47)], (0.035, 0.022), 'moss')


@thing
def late_book(k):
    """As long as an arm, sixty years late and four tonnes heavy. The lawn has given way."""
    cracks(k, 1.5)
    with k.at(z=0.02, roll=5, turn=24):
        k.box((0, 0, 0), (0.78, 1.02, 0.03), 'claret')
        k.box((0.015, 0, 0.03), (0.72, 0.96, 0.15), 'cream')
        k.box((0, 0, 0.18), (0.78, 1.02, 0.03), 'claret')
        k.box((-0.38, 0, 0), (0.04, 1.02, 0.21), 'claret')
        k.box((0.02, -0.02, 0.21), (0.42, 0.16, 0.006), 'gold')
        k.box((0.02, 0.26, 0.21), (0.42, 0.05, 0.006), 'gold')


@thing
def steel_bookmark(k):
    """It hangs out of the book by a hand."""
    k.skin([[(x, -0.75, 0.06), (x, -0.62, 0.12), (x, -0.5, 0.14), (x, 0.3, 0.14)] for x in (-0.045, 0.045)], 'steel', both=True)
    k.tube([(-0.06, -0.75, 0.06), (0.06, -0.75, 0.06)], 0.022, 'orange')


@thing
def gravel_film(k):
    """A frame of a film about gravel, as large as the screen of the open-air cinema. One stone is the lead."""
    wide, high, grey = 24.6, 9.4, ('granite', 'concrete', 'driftwood', 'ash', 'stone')
    k.face([(-wide / 2, 0, 0), (wide / 2, 0, 0), (wide / 2, 0, high), (-wide / 2, 0, high)], 'cast_iron')
    for row in range(5):
        for column in range(9):
            radius = k.chance.uniform(0.95, 1.3)
            x = (column + 0.5 + (row % 2 - 0.5) * 0.5) * (wide - 2.6) / 9 - (wide - 2.6) / 2
            z = 1.15 + row * (high - 2.3) / 4
            lead = (row, column) == (2, 4)
            outline = [(a * k.chance.uniform(0.85, 1.12), b * k.chance.uniform(0.75, 0.95)) for a, b in around(7, radius)]
            for size, lift, light in ((1, 0.02, 0.62), (0.78, 0.05, 1)):
                k.face([(x + a * size - lift, -0.02 - lift - 0.004 * column, z + b * size + lift) for a, b in outline],
                       'coral' if lead else grey[(row * 2 + column * 3) % 5], light=lambda points, light=light: light)


@thing
def last_rope(k):
    """From a hand to a hill that leaves, forty-four metres on."""
    k.tube([(0, -y, 1.3 - 0.0016 * y * (44 - y)) for y in np.linspace(-0.5, 44, 9)], 0.05, 'straw')


@thing
def taut_line(k):
    """The Line as it holds fifteen metres away, with a turn around what it holds."""
    k.tube([(0, -y, 1.25 - 0.006 * y * (15 - y)) for y in np.linspace(0, 15, 9)], 0.032, 'amber')
    k.tube([(0.62 * np.sin(a), -15.6 + 0.62 * np.cos(a), 1.25) for a in np.linspace(0, 2 * np.pi, 11)], 0.045, 'amber')


@coarse_thing(90)
def winch_gear(k):
    """A cogwheel as high as a house, about its axle. Its amber spokes show how fast it turns."""
    with k.at(roll=90):
        k.lathe([(1.05, -0.6), (7.65, -0.6), (7.65, 0.6), (1.05, 0.6)], 'iron', sides=k.by_level(36, 24, 16))
        for turn in range(0, 360, 20):
            with k.at(turn=turn):
                k.box((7.8, 0, -0.5), (0.9, 1.1, 1), 'iron')
        for turn in range(0, 360, 60):
            with k.at(turn=turn):
                k.box((5.9, 0, -0.66), (2.6, 0.7, 1.32), 'amber')


@thing
def winch_rope(k):
    """Twenty-four metres of steel rope, straight ahead, laid of three strands."""
    rows = []
    for y, twist in zip(np.linspace(0, 24, k.by_level(33, 17, 2)), np.radians(np.linspace(0, 1280, 33)) if k.level == 0 else np.zeros(33)):
        rows.append([(radius * np.cos(twist + turn), -y, radius * np.sin(twist + turn)) for turn, radius in zip(np.linspace(0, 2 * np.pi, 7), (0.66, 0.46) * 3 + (0.66,))])
    k.skin(rows, 'silver')


@coarse_thing(70)
def rope_coil(k):
    """Somebody's washing line, wound up and tied, with the pegs still on it."""
    k.lathe([(0.27, 0.02), (0.34, 0), (0.395, 0.015), (0.42, 0.05), (0.402, 0.095), (0.42, 0.14), (0.402, 0.185), (0.42, 0.23), (0.395, 0.265), (0.34, 0.28),
             (0.27, 0.26), (0.27, 0.02)], 'straw')
    for turn in (20, 140, 260):
        with k.at(turn=turn):
            k.box((0.35, 0, -0.01), (0.2, 0.07, 0.3), 'sky')
    for turn in (70, 95, 200, 320):
        with k.at(turn=turn):
            k.box((0.35, 0, 0.25), (0.025, 0.04, 0.11), 'red')


@thing
def pen(k):
    """Standing on its point. It is larger than a pen should be, and red: people are to look at it, and not at what they sign."""
    k.lathe([(0, 0), (0.004, 0.02), (0.012, 0.06)], 'gold', sides=6)
    k.lathe([(0.012, 0.06), (0.013, 0.235), (0, 0.25)], 'red', sides=6)


@thing
def job_sheet(k):
    """On a board that reaches ahead from whoever holds it out, with the lines the right way up for the one who signs."""
    k.box((0, -0.17, 0), (0.25, 0.34, 0.012), 'oak')
    k.box((0, -0.165, 0.012), (0.22, 0.3, 0.003), 'white')
    k.box((0, -0.025, 0.012), (0.1, 0.03, 0.014), 'brass')
    k.box((0, -0.065, 0.015), (0.15, 0.02, 0.001), 'navy')
    for y in np.arange(0.1, 0.25, 0.022):
        k.box((0, -y, 0.015), (0.18, 0.006, 0.001), 'slate')
    k.box((0.03, -0.29, 0.015), (0.12, 0.004, 0.001), 'red')


@coarse_thing(90)
def mayors_vase(k):
    """Town property, and lighter than it looks. The ribbon that held it has been cut."""
    k.lathe([(0.17, 0), (0.12, 0.06), (0.24, 0.2), (0.34, 0.42)], 'enamel')
    k.lathe([(0.36, 0.4), (0.36, 0.45)], 'gold')
    k.lathe([(0.345, 0.44), (0.345, 0.6)], 'blue')
    k.lathe([(0.35, 0.59), (0.35, 0.64)], 'gold')
    k.lathe([(0.335, 0.62), (0.24, 0.78), (0.12, 0.9), (0.115, 1), (0.18, 1.1), (0.1, 1.08)], 'enamel')
    for side in (-1, 1):
        k.tube([(0.25 * side, 0, 0.76), (0.4 * side, 0, 0.84), (0.36 * side, 0, 1), (0.12 * side, 0, 1.02)], 0.022, 'gold')
    k.lathe([(0.13, 0.93), (0.13, 0.97)], 'red')
    for side, low in ((-1, 0.2), (1, -0.06)):
        k.skin([[(0.03 * side + x, -0.14 - 0.06 * swing, z) for z, swing in ((0.95, 0), (0.7, 3.4), (0.45, 4.2), (low, 3.6))] for x in (-0.035, 0.035)], 'red', both=True)


# Strokes of digits on a field one wide and two high.
DIGITS = {
    '0': [[(0, 0.3), (0, 1.7), (0.5, 2), (1, 1.7), (1, 0.3), (0.5, 0), (0, 0.3)]],
    '1': [[(0.15, 1.6), (0.6, 2), (0.6, 0)]],
    '8': [[(0.5, 1.08), (0.06, 1.36), (0.16, 1.9), (0.5, 2), (0.84, 1.9), (0.94, 1.36), (0.5, 1.08), (0, 0.68), (0.1, 0.12), (0.5, 0), (0.9, 0.12), (1, 0.68), (0.5, 1.08)]],
    '9': [[(0.96, 1.3), (0.5, 0.94), (0.04, 1.24), (0.06, 1.76), (0.5, 2), (0.94, 1.76), (0.96, 1.2), (0.8, 0.3), (0.2, 0)]],
}


def mark(k, number):
    """What a robot thinks of somebody's parking, as a road sign with two handles."""
    for radius, y, colour in ((0.62, 0.03, 'red'), (0.5, 0, 'white')):
        with k.at(y=-0.015 + y, z=0.62, tilt=90):
            k.lathe([(0, -0.015), (radius, -0.015), (radius, 0.015), (0, 0.015)], colour, sides=k.by_level(24, 16, 10))
    wide = 0.27
    for i, digit in enumerate(number):
        left = (i - (len(number) - 1) / 2) * 1.45 * wide - wide / 2
        for stroke in DIGITS[digit]:
            k.tube([(left + x * wide, -0.035, 0.62 + (z - 1) * wide) for x, z in stroke], 0.036, 'black')


@thing
def mark_8(k):
    mark(k, '8')


@thing
def mark_9(k):
    mark(k, '9')


@thing
def mark_10(k):
    mark(k, '10')


@coarse_thing(60)
def sacks_in_rows(k):
    """Part of a hill, as somebody has put it away on the sea bed: sack by sack, each with a label that shines in the dark."""
    for row in range(10):
        for column in range(6):
            x, y = (column - 2.5) * 1.7, (row - 4.5) * 2.7
            with k.at(x, y, -0.05, turn=k.chance.normal() * 3, size=2.2):
                with k.at(roll=90, z=0.13):
                    k.lathe([(0, -0.21), (0.1, -0.16), (0.125, 0), (0.1, 0.16), (0, 0.21)], 'silver')
            k.box((x, y + 0.48, 0), (0.05, 0.05, 0.7), 'driftwood')
            with k.at(x, y + 0.44, 0.62, tilt=-30):
                k.box((0, 0, 0), (0.8, 0.03, 0.5), 'lamp_glass')
                k.box((0, -0.02, 0.29), (0.6, 0.012, 0.08), 'navy')
                k.box((-0.1, -0.02, 0.12), (0.4, 0.012, 0.08), 'navy')
