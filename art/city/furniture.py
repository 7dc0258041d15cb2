"""What stands in the rooms behind the panes, seen from the front. Each function draws on a canvas in metres; x is a middle, y a foot."""
import numpy as np

from city import emblems
from city.canvas import darker, lighter

LIGHT = "ffffff"   # the shader lets pure white shine
WOOD, DARK_WOOD, BRASS, STEEL, INK = "a8744a", "4f3222", "d2a548", "b4bcc2", "26282e"
BRIGHT = ("c9483a", "e8b53a", "2f8f8b", "35507a", "e58fae", "e8e0cc", "5f9448", "6a3a68")


def pick(chance, choices): return choices[chance.integers(len(choices))]


def loaf(c, x, y, chance):
    crust = pick(chance, ("c98a42", "a8662e", "dca85c"))
    c.dome(x, y, 0.15, 0.17, crust)
    for cut in (-0.06, 0, 0.06): c.line([(x + cut - 0.015, y + 0.07), (x + cut + 0.015, y + 0.13)], 0.018, "f0d9a0")
    return 0.33


def cake(c, x, y, chance):
    c.box(x - 0.13, y, x + 0.13, y + 0.02, "e8e8e8")
    c.box(x - 0.11, y + 0.02, x + 0.11, y + 0.16, pick(chance, ("e58fae", "5b3828", "f0dca8", "8fc48a")), 0.02)
    c.box(x - 0.11, y + 0.08, x + 0.11, y + 0.1, "f2ead8")
    c.disc(x, y + 0.18, 0.025, "c9302a")
    return 0.32


def bottle(c, x, y, chance, colours=("2f7d4a", "b9762a", "7a2433", "9fc9cf", "d9b04a")):
    high, glass = chance.uniform(0.15, 0.22), pick(chance, colours)
    c.box(x - 0.042, y, x + 0.042, y + high, glass, 0.02)
    c.box(x - 0.015, y + high - 0.02, x + 0.015, y + high + 0.09, glass)
    c.box(x - 0.042, y + 0.05, x + 0.042, y + 0.11, "ece4cc")
    return 0.13


def green_bottle(c, x, y, chance): return bottle(c, x, y, chance, ("2f9a56",))


def jar(c, x, y, chance):
    c.box(x - 0.065, y, x + 0.065, y + 0.18, pick(chance, ("d9642f", "6a3a68", "e0b040", "7a9a3c")), 0.03)
    c.box(x - 0.055, y + 0.18, x + 0.055, y + 0.21, BRASS)
    c.box(x - 0.04, y + 0.05, x + 0.04, y + 0.12, "ece4cc")
    return 0.17


def book(c, x, y, chance):
    wide, high = chance.uniform(0.04, 0.08), chance.uniform(0.2, 0.3)
    c.box(x - wide / 2, y, x + wide / 2, y + high, darker(pick(chance, BRIGHT + ("9a9da3",) * 3), 0.15))
    c.box(x - wide / 2, y + high - 0.07, x + wide / 2, y + high - 0.05, "e0cf9a")
    return 0.075


def parcel(c, x, y, chance):
    high, paper = chance.uniform(0.14, 0.28), pick(chance, ("c9a070", "b98a58", "d8c8a4", "4a6f8a"))
    c.box(x - 0.13, y, x + 0.13, y + high, paper)
    c.box(x - 0.01, y, x + 0.01, y + high, darker(paper, 0.4))
    c.box(x + 0.03, y + 0.04, x + 0.1, y + 0.09, "ece4cc")
    return 0.3


def folded(c, x, y, chance):
    cloth = pick(chance, BRIGHT)
    for i in range(chance.integers(2, 5)): c.box(x - 0.15, y + i * 0.06, x + 0.15, y + i * 0.06 + 0.055, lighter(cloth, i % 2 * 0.25), 0.025)
    return 0.38


def cup(c, x, y, chance):
    c.dome(x, y + 0.11, 0.07, 0.11, pick(chance, ("ece8dc", "2f8f8b", "e29a2e")), hanging=True)
    c.arc(x + 0.075, y + 0.065, 0.025, 0.012, "ece8dc")
    return 0.22


def row(c, left, right, y, thing, chance):
    x = left + 0.16
    while x < right - 0.12: x += thing(c, x, y, chance)


def shelves(c, left, right, low, high, things, chance, wood=WOOD):
    c.box(left - 0.04, low - 0.04, right + 0.04, high + 0.06, wood)
    count = max(1, round((high - low) / 0.42))
    step = (high - low) / count
    for i in range(count):
        y = low + i * step
        c.box(left, y, right, y + step - 0.04, darker(wood, 0.45))
        c.box(left, y + step - 0.11, right, y + step - 0.04, darker(wood, 0.62))
        row(c, left, right, y, things[i % len(things)], chance)


def counter(c, left, right, paint, top=WOOD, high=1.0):
    c.box(left, 0, right, high, paint)
    c.box(left, 0, right, 0.1, darker(paint, 0.5))
    edges = np.linspace(left, right, max(2, round((right - left) / 0.7) + 1))
    for a, b in zip(edges, edges[1:]): c.box(a + 0.07, 0.2, b - 0.07, high - 0.16, darker(paint, 0.18))
    c.box(left - 0.05, high - 0.04, right + 0.05, high + 0.03, top)


def till(c, x, y):
    c.shape([(x - 0.2, y), (x + 0.2, y), (x + 0.14, y + 0.26), (x - 0.14, y + 0.26)], BRASS)
    c.box(x - 0.1, y + 0.26, x + 0.1, y + 0.36, INK)


def pendant(c, x, shade, low=2.25, wide=0.22):
    c.line([(x, 3.2), (x, low)], 0.02, INK)
    c.disc(x, low, wide * 0.4, LIGHT)
    c.dome(x, low, wide, wide * 0.9, shade)


def chandelier(c, x, low=2.3):
    c.line([(x, 3.2), (x, low)], 0.025, BRASS)
    for reach in (0.2, 0.42):
        c.arc(x, low + 0.25, reach, 0.025, BRASS, 180, 360)
        for side in (-1, 1): c.oval(x + side * reach, low + 0.31, 0.05, 0.07, LIGHT)


def standard_lamp(c, x, y=0, high=1.45):
    c.line([(x, y), (x, y + high)], 0.03, DARK_WOOD)
    c.shape([(x - 0.2, y + high), (x + 0.2, y + high), (x + 0.12, y + high + 0.26), (x - 0.12, y + high + 0.26)], LIGHT)


def plant(c, x, y, size=1.0):
    c = c.at(x, y, size)
    for i, lean in enumerate(np.linspace(-0.9, 0.9, 9)):
        tip = np.array([0.6 * np.sin(lean), 0.3 + np.cos(lean) * (0.9 + i % 2 * 0.2)])
        half = (tip + (0, 0.3)) * (0.4, 0.6)
        c.shape([(0, 0.3), tuple(half + (-0.07, 0)), tuple(tip), tuple(half + (0.07, 0))], ("3f7a3c", "5a9a48")[i % 2])
    c.shape([(-0.14, 0), (0.14, 0), (0.2, 0.36), (-0.2, 0.36)], "b8643f")


def painting(c, x, y, emblem, ground, size=0.36):
    c.box(x - size - 0.04, y - size - 0.04, x + size + 0.04, y + size + 0.04, BRASS)
    c.box(x - size, y - size, x + size, y + size, ground)
    emblem(c.at(x, y, size * 0.72), "ece4cc", ground)


def clock(c, x, y, size=0.22):
    c.disc(x, y, size, INK)
    c.disc(x, y, size * 0.86, "ece8dc")
    c.line([(x, y + size * 0.7), (x, y), (x + size * 0.45, y - size * 0.2)], 0.025, INK)


def door(c, x, paint):
    c.box(x - 0.5, 0, x + 0.5, 2.15, lighter(paint, 0.5))
    c.box(x - 0.42, 0, x + 0.42, 2.07, paint)
    for low, high in ((0.2, 0.9), (1.1, 1.9)): c.box(x - 0.3, low, x + 0.3, high, darker(paint, 0.2))
    c.disc(x + 0.34, 1, 0.035, BRASS)


def menu(c, x, y, dishes):
    c.box(x - 0.7, y - 0.45, x + 0.7, y + 0.45, WOOD)
    c.box(x - 0.65, y - 0.4, x + 0.65, y + 0.4, "27332f")
    c.lines(dishes, x, y, 0.13, "ece8dc", 1.15)


def stool(c, x, seat):
    for side in (-1, 1): c.line([(x + side * 0.1, 0.72), (x + side * 0.19, 0.02)], 0.035, INK)
    c.line([(x - 0.15, 0.3), (x + 0.15, 0.3)], 0.025, INK)
    c.box(x - 0.19, 0.7, x + 0.19, 0.8, seat, 0.05)


def table(c, x, cloth, chance):
    for side in (-1, 1):
        c.line([(x + side * 0.78, 0), (x + side * 0.8, 1.0)], 0.04, DARK_WOOD)
        c.line([(x + side * 0.78, 0.46), (x + side * 0.44, 0.46), (x + side * 0.44, 0)], 0.045, DARK_WOOD)
    c.line([(x, 0), (x, 0.7)], 0.07, INK)
    c.shape([(x - 0.38, 0.78), (x + 0.38, 0.78), (x + 0.42, 0.56), (x - 0.42, 0.56)], cloth)
    row(c, x - 0.32, x + 0.32, 0.78, cup, chance)


def sofa(c, x, cloth, half=0.85):
    c.box(x - half, 0.3, x + half, 0.95, darker(cloth, 0.15), 0.15)
    c.box(x - half, 0.1, x + half, 0.5, cloth, 0.06)
    for side in (-1, 1): c.box(x + side * half - 0.12, 0.08, x + side * half + 0.12, 0.68, lighter(cloth, 0.1), 0.1)


def coat(c, x, y, cloth, long=0.85):
    """Hangs from its shoulders at y."""
    for side in (-1, 1): c.line([(x + side * 0.17, y - 0.06), (x + side * 0.26, y - 0.58)], 0.11, darker(cloth, 0.15))
    c.shape([(x - 0.19, y), (x + 0.19, y), (x + 0.15, y - 0.4), (x + 0.22, y - long), (x - 0.22, y - long), (x - 0.15, y - 0.4)], cloth)
    c.shape([(x - 0.07, y), (x + 0.07, y), (x, y - 0.22)], "ece8dc")
    for button in (0.3, 0.42, 0.54): c.disc(x, y - button, 0.014, BRASS)


def dummy(c, x, y, cloth):
    for side in (-1, 1): c.line([(x + side * 0.08, y + 0.7), (x + side * 0.1, y + 0.05)], 0.12, "33363e")
    c.line([(x, y + 1.4), (x, y + 1.6)], 0.08, "d8d0c0")
    c.oval(x, y + 1.63, 0.095, 0.12, "d8d0c0")
    coat(c, x, y + 1.46, cloth)
    emblems.hat(c.at(x, y + 1.75, 0.18), darker(cloth, 0.3), "ece8dc")


def rail(c, left, right, y, chance):
    c.line([(left, 0), (left, y), (right, y), (right, 0)], 0.035, STEEL)
    for x in np.arange(left + 0.3, right - 0.25, 0.17): coat(c, x, y - 0.08, pick(chance, BRIGHT), chance.uniform(0.7, 1.1))


def washer(c, x, y, chance):
    c.box(x - 0.36, y, x + 0.36, y + 0.9, "e4e8e6", 0.04)
    c.box(x - 0.36, y + 0.74, x + 0.36, y + 0.76, "9aa4a4")
    for knob in (-0.25, -0.14): c.disc(x + knob, y + 0.82, 0.03, "4a8f7c")
    c.disc(x, y + 0.39, 0.27, "8f9aa0")
    c.disc(x, y + 0.39, 0.21, "22343f")
    c.dome(x, y + 0.37, 0.18, 0.17, pick(chance, BRIGHT), hanging=True)


def crate(c, x, y, fruit):
    for layer in range(3):
        for i in range(5 - layer): c.disc(x + (i - (4 - layer) / 2) * 0.115, y + 0.24 + layer * 0.085, 0.06, darker(fruit, (i + layer) % 3 * 0.1))
    c.box(x - 0.32, y, x + 0.32, y + 0.22, "c9a070")
    c.box(x - 0.32, y + 0.1, x + 0.32, y + 0.12, DARK_WOOD)


def musket(c, x, y):
    c.shape([(x - 0.6, y - 0.12), (x - 0.6, y + 0.04), (x + 0.15, y + 0.04), (x + 0.15, y - 0.03), (x - 0.3, y - 0.04)], WOOD)
    c.line([(x - 0.2, y + 0.04), (x + 0.52, y + 0.04)], 0.045, BRASS)
    c.shape([(x + 0.45, y + 0.04), (x + 0.62, y + 0.11), (x + 0.62, y - 0.03)], BRASS)


def desk(c, x):
    c.box(x - 0.7, 0.7, x + 0.7, 0.76, "d8d4c8")
    c.box(x + 0.25, 0, x + 0.68, 0.7, "8f969c")
    c.line([(x - 0.65, 0), (x - 0.65, 0.7)], 0.05, INK)
    c.box(x - 0.05, 0.84, x + 0.5, 1.2, INK)
    c.box(x - 0.02, 0.87, x + 0.47, 1.17, "8fc9ec")
    c.box(x - 0.55, 0.45, x - 0.15, 1.08, "35507a", 0.1)
