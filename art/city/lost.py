"""What the sea has kept. It lies half in the sand, and weed grows round it."""
import math

from city.kit import around, coarse_thing, thing
from city.wild import tuft, under_water

WEED, KELP = (0.7, 1.0, 0.75), (1.0, 0.72, 0.42)


@thing
def sunken_cutter(k):
    """A fishing boat that lies on its side, with a strake gone and its wheelhouse open to the fish."""
    stations = ((-4.1, 0.04, 2.3, 1.2), (-3.2, 0.8, 1.95, 0.45), (-1.8, 1.4, 1.65, 0.05), (0, 1.6, 1.5, 0), (2, 1.5, 1.55, 0.1), (3.6, 1.15, 1.75, 0.5))

    def strake(turns, first=0, last=6):
        return [[(-wide * math.cos(turn), y, high - (high - low) * math.sin(turn) ** 0.7) for turn in turns] for y, wide, high, low in stations[first:last]]
    with k.at(0, 0, -0.55, tilt=5, roll=24):
        for turns, colour, first, last in (((3.14, 2.85), 'cream', 0, 6), ((2.85, 2.4), 'petrol', 0, 6), ((2.4, 1.95), 'rust', 0, 3), ((2.4, 1.95), 'rust', 4, 6),
                                           ((1.95, 1.57, 1.2), 'rust', 0, 6), ((1.2, 0.74), 'rust', 0, 6), ((0.74, 0.29), 'petrol', 0, 6), ((0.29, 0), 'cream', 0, 6)):
            k.skin(strake(turns, first, last)[::-1], colour, both=True)
        k.face(strake((3.14, 2.6, 2.1, 1.57, 1.04, 0.54, 0))[-1], 'driftwood', both=True)
        for y, wide in ((-1.8, 1.3), (-0.6, 1.5), (0.6, 1.5)):
            k.box((0, y, 0.95), (2 * wide, 0.14, 0.1), 'driftwood')
        k.box((0, 2.1, 0.95), (2.3, 2.6, 0.06), 'driftwood')
        with k.at(0, 1.9, 1):
            for x in (-0.8, 0.8):
                k.box((x, 0, 0), (0.07, 1.7, 0.95), 'cream')
                for y in (-0.8, 0.8):
                    k.box((x, y, 0.9), (0.1, 0.1, 1), 'cream')
            k.box((0, -0.82, 0), (1.6, 0.07, 0.95), 'cream')
            k.box((0, 0, 1.9), (1.95, 2, 0.09), 'rust')
        k.tube([(0, -1.2, 0.2), (0, -1.2, 4.3)], (0.1, 0.06), 'oak')
        k.tube([(0, -1.2, 1.9), (0.5, -3.3, 3.1)], 0.05, 'oak')
        k.rope((0, -1.2, 4.2), (0, -4, 2.3), 0.5, 'driftwood', 0.02)
        for x, y, z in ((1.3, -1.5, 0.9), (1.35, 0.2, 1), (0.4, 3.4, 1.1), (0, -1.2, 2.6)):
            tuft(k, (x, y, z), 'grass', 0.8, 0.8, WEED)
    under_water(k, 'grass', 12, 3.2, 0.8, 1, WEED)
    under_water(k, 'grass', 5, 3, 0.6, 2.4, KELP)


@thing
def sunken_safe(k):
    """Its door stands open. It was empty, or is now."""
    with k.at(0, 0, -0.22, tilt=-14, roll=12):
        for x in (-0.42, 0.42):
            k.box((x, 0, 0), (0.1, 0.8, 1.15), 'cast_iron')
        for z in (0, 0.52, 1.05):
            k.box((0, 0, z), (0.76, 0.8, 0.1 if z != 0.52 else 0.03), 'cast_iron')
        k.box((0, 0.36, 0), (0.76, 0.08, 1.1), 'rust')
        with k.at(-0.46, -0.4, 0.02, turn=-112):
            k.box((0.44, 0, 0), (0.88, 0.11, 1.1), 'cast_iron')
            k.hoop((0.5, -0.12, 0.6), 0.13, 0.022, 'brass')
            k.tube([(0.5, -0.02, 0.6), (0.5, -0.13, 0.6)], 0.03, 'brass')
    for x, y in ((0.5, -0.9), (0.15, -1.15), (0.75, -0.65)):
        k.lathe([(0.07, -0.01), (0.07, 0.025), (0, 0.025)], 'gold', (x, y, 0))
    under_water(k, 'grass', 7, 1.1, 0.5, 0.5, WEED)


@coarse_thing(70)
def sunken_anchor(k):
    """Of a ship much larger than any that calls today, with what is left of its chain."""
    with k.at(0, 0, -0.5, tilt=-16, roll=22):
        k.tube([(0, 0, 0), (0, 0, 2.7)], (0.13, 0.09), 'cast_iron')
        k.tube([(-0.95, 0, 2.25), (0.95, 0, 2.25)], 0.07, 'driftwood')
        k.hoop((0, 0, 2.9), 0.2, 0.045, 'rust')
        k.tube([(1.2 * math.cos(turn), 0, 1.15 + 1.2 * math.sin(turn)) for turn in (3.3, 3.8, 4.3, 4.71, 5.12, 5.62, 6.12)], 0.1, 'cast_iron')
        for side in (-1, 1):
            k.face([(side * 1.3, -0.24, 0.8), (side * 1.3, 0.24, 0.8), (side * 1.12, 0, 1.45)], 'rust', both=True)
        tuft(k, (0, 0, 1.9), 'grass', 0.6, 0.7, WEED)
    for i, (x, y) in enumerate(around(7, 1.5, 0.4)[:5]):
        with k.at(x * (1 + i * 0.07), y, 0.03, turn=i * 40 + 110, tilt=90 * (i % 2)):
            k.hoop((0, 0, 0), 0.14, 0.035, 'rust')
    under_water(k, 'grass', 8, 1.4, 0.6, 0.6, WEED)
