"""The metro: a carriage as the street sees it, and what he sees of a ride, which is open to the camera alone: a carriage's inside, and what passes its windows."""
from city.kit import thing

LONG, WIDE, HIGH = 9, 1.25, 2.3
SILL, HEAD = 0.95, 1.85  # of the windows


@thing
def metro_carriage(k):
    k.box((0, 0, -0.08), (2 * WIDE, LONG, 0.08), 'drill')
    k.box((0, 0, HIGH), (2 * WIDE, LONG, 0.08), 'cream')
    for side in (-1, 1):
        wall = side * (WIDE + 0.04)
        k.box((wall, 0, 0), (0.08, LONG, SILL), 'plum')
        k.box((side * (WIDE - 0.01), 0, SILL), (0.12, LONG, 0.05), 'brass')
        k.box((wall, 0, HEAD), (0.08, LONG, HIGH - HEAD), 'cream')
        for y in (-4.4, -2.65, -0.9, 0.9, 2.65, 4.4):
            k.box((wall, y, SILL), (0.08, 0.22, HEAD - SILL), 'cream')
        k.box((side * 0.98, 0, 0), (0.5, 7, 0.42), 'wine')
        k.box((side * 0.96, 0, 0.42), (0.54, 7, 0.06), 'velvet')
        k.box((side * 1.19, 0, 0.48), (0.1, 7, 0.42), 'velvet')
        k.box((side * 0.55, 0, HIGH - 0.05), (0.16, 7.6, 0.05), 'lamp_warm')
        k.tube([(side * 0.62, -3.8, 2.02), (side * 0.62, 3.8, 2.02)], 0.016, 'brass')
        for y in (-2.4, -1.2, 0, 1.2, 2.4):
            k.box((side * 0.62, y, 1.78), (0.03, 0.02, 0.24), 'leather')
            k.box((side * 0.62, y, 1.74), (0.03, 0.14, 0.03), 'cream')
    for end in (-1, 1):
        k.box((0, end * (LONG / 2 + 0.03), 0), (2 * WIDE, 0.06, HIGH), 'cream')
        k.box((0, end * (LONG / 2 - 0.02), 0), (0.85, 0.06, 2), 'plum')
        k.box((0, end * (LONG / 2 - 0.04), 1.1), (0.5, 0.06, 0.65), 'pane')


@thing
def metro_tunnel(k):
    """Forty metres of it, with a lamp every eight."""
    for side in (-1, 1):
        k.box((side * 2.4, 0, -1), (0.2, 40, 4.4), 'coal')
        for z in (0.75, 1.55):
            k.box((side * 2.27, 0, z), (0.07, 40, 0.07), 'soot')
        for y in range(-16, 17, 8):
            k.box((side * 2.27, y, 1.2), (0.08, 0.7, 0.16), 'lamp_warm')
            k.box((side * 2.25, y + 4, -1), (0.16, 0.5, 4.4), 'slate_dark')
    k.box((0, 0, 3.2), (5, 40, 0.2), 'coal')
    k.box((0, 0, -1.1), (5, 40, 0.2), 'coal')


@thing
def metro_station(k):
    """Twenty-four metres with a platform on either side, bright enough to see from afar."""
    for side in (-1, 1):
        k.box((side * 3.4, 0, -1), (3.4, 24, 1), 'slate')
        k.box((side * 1.8, 0, 0), (0.2, 24, 0.02), 'cream')
        k.box((side * 5.1, 0, 0), (0.1, 24, 3.2), 'cream')
        k.box((side * 5.02, 0, 0), (0.06, 24, 0.5), 'plum')
        k.box((side * 5.02, 0, 1.25), (0.06, 24, 0.1), 'brass')
        k.box((side * 3.2, 0, 3.04), (0.5, 22, 0.06), 'lamp_glass')
        for y in (-8, 0, 8):
            k.box((side * 5, y, 1.5), (0.06, 3.4, 0.62), 'plum')
            k.box((side * 4.95, y, 1.72), (0.04, 2.8, 0.18), 'lamp_warm')
        for y in (-10, -4, 4, 10):
            k.box((side * 2.5, y, 0), (0.26, 0.26, 3.1), 'wine')
        for end in (-1, 1):
            k.box((side * 3.8, end * 12, 0), (2.7, 0.1, 3.2), 'coal')
    k.box((0, 0, 3.1), (10.4, 24, 0.1), 'cream')
    k.box((0, 0, -1.1), (3.4, 24, 0.1), 'coal')


@thing
def metro_train(k):
    """A carriage from outside, on its rails. Both its ends have a window and lamps, so that any of them can go first."""
    long, half, floor, sill, head, top = 10.6, 1.22, 0.7, 1.65, 2.6, 3.15
    for y in (-3.4, 3.4):
        k.box((0, y, 0.12), (1.7, 2.4, 0.5), 'coal')
    k.box((0, 0, floor - 0.12), (2 * half, long, sill - floor + 0.12), 'plum')
    k.box((0, 0, sill), (2 * half - 0.08, long - 0.08, head - sill), 'pane')
    k.box((0, 0, head), (2 * half, long, top - head - 0.15), 'cream')
    k.box((0, 0, top - 0.15), (2 * half - 0.5, long - 0.5, 0.17), 'silver')
    k.box((0, 0, sill - 0.16), (2 * half + 0.03, long + 0.03, 0.08), 'gold')
    for side in (-1, 1):
        for y in (-4.4, -1.3, 0, 1.3, 4.4):
            k.box((side * (half - 0.03), y, sill), (0.08, 0.18, head - sill), 'cream')
        for y in (-2.9, 2.9):
            k.box((side * half, y, floor), (0.05, 1.5, head - floor), 'mustard')
            for leaf in (-0.36, 0.36):
                k.box((side * (half + 0.02), y + leaf, sill - 0.3), (0.03, 0.5, 1.05), 'pane')
    for end in (-1, 1):
        for x in (-1, 1):
            k.box((x * (half - 0.1), end * (long / 2 - 0.1), sill), (0.24, 0.24, head - sill), 'cream')
            k.box((x * 0.85, end * (long / 2 + 0.02), 1.05), (0.3, 0.06, 0.2), 'lamp_warm')
        k.box((0, end * (long / 2 + 0.01), head + 0.06), (1.1, 0.05, 0.24), 'lamp_warm')
        k.box((0, end * (long / 2 + 0.12), 0.5), (0.3, 0.3, 0.2), 'coal')
