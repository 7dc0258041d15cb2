"""The trade marks of the city. Each is drawn from -1 to 1 in an ink, on a ground whose colour cuts into it."""
import numpy as np

from city.canvas import mix


def bottle(c, ink, ground):
    c.box(-0.36, -1, 0.36, 0.25, ink, 0.14)
    c.shape([(-0.36, 0.15), (-0.13, 0.6), (-0.13, 0.85), (0.13, 0.85), (0.13, 0.6), (0.36, 0.15)], ink)
    c.box(-0.17, 0.88, 0.17, 1, ink, 0.04)
    c.disc(0, -0.35, 0.27, ground)
    c.disc(0.12, -0.27, 0.22, ink)
    for x, y, size in ((0.55, 0.45, 0.22), (0.82, 0.78, 0.3)): c.text("Z", x, y, size, ink)


def floating_villa(c, ink, ground):
    c.box(-0.5, -0.1, 0.5, 0.45, ink)
    c.shape([(-0.68, 0.5), (0, 0.95), (0.68, 0.5)], ink)
    for x in (-0.3, 0, 0.3): c.box(x - 0.08, 0, x + 0.08, 0.32, ground)
    for x, y, size in ((-0.62, -0.5, 0.26), (-0.2, -0.5, 0.34), (0.26, -0.48, 0.3), (0.66, -0.52, 0.24)): c.disc(x, y, size, mix(ink, ground, 0.45))


def car(roof, lift=0.0, wheel=0.2):
    """From the side; the roof is the outline of its cabin."""
    def draw(c, ink, ground):
        c = c.at(0, lift)
        c.box(-1, -0.35, 1, 0.05, ink, 0.14)
        c.shape(roof, ink)
        middle = np.mean(roof, axis=0)
        c.shape([tuple(middle + (np.array(point) - middle) * (0.78, 0.6) + (0, 0.02)) for point in roof], ground)
        c.box(middle[0] - 0.03, 0, middle[0] + 0.03, roof[1][1] - 0.02, ink)
        for x in (-0.58, 0.58):
            for radius, colour in ((wheel + 0.05, ground), (wheel, ink), (wheel * 0.45, ground)): c.disc(x, -0.36 - lift, radius, colour)
    return draw


saloon = car([(-0.7, 0), (-0.45, 0.45), (0.25, 0.45), (0.55, 0)])
racer = car([(-0.9, 0), (-0.35, 0.28), (0.05, 0.28), (0.55, 0)])
limousine = car([(-0.8, 0), (-0.68, 0.4), (0.15, 0.4), (0.3, 0)])
off_roader = car([(-0.98, 0), (-0.92, 0.52), (0.25, 0.52), (0.42, 0)], 0.16, 0.3)


def cab(c, ink, ground):
    saloon(c, ink, ground)
    c.box(-0.28, 0.49, 0.08, 0.63, ink, 0.04)
    for i in range(10): c.box(-0.4 + i * 0.08, -0.14 - i % 2 * 0.08, -0.32 + i * 0.08, -0.06 - i % 2 * 0.08, ground)


def standing_car(c, ink, ground):
    saloon(c.at(0, 0.35, 0.9), ink, ground)
    for x in (-0.52, 0.52): c.line([(x, 0), (x + 0.14, -0.45), (x, -0.9), (x + 0.25, -0.9)], 0.13, ink)


def motorbike(c, ink, ground):
    for x in (-0.62, 0.62): c.arc(x, -0.3, 0.3, 0.12, ink)
    c.shape([(-0.85, 0.25), (-0.2, 0.1), (0.05, 0.32), (0.4, 0.25), (0.15, -0.35), (-0.25, -0.35)], ink)
    c.line([(0.62, -0.3), (0.35, 0.48), (0.15, 0.52)], 0.08, ink)


def cannon(c, ink, ground):
    c.shape([(-0.75, -0.35), (-0.9, 0.1), (0.8, 0.58), (0.88, 0.3)], ink)
    c.disc(-0.78, -0.12, 0.25, ink)
    c.line([(0.8, 0.62), (0.91, 0.26)], 0.12, ink)
    c.disc(-0.2, -0.35, 0.5, ground)
    c.arc(-0.2, -0.35, 0.4, 0.1, ink)
    for a in np.arange(4) * np.pi / 4: c.line([(-0.2 + s * 0.4 * np.cos(a), -0.35 + s * 0.4 * np.sin(a)) for s in (-1, 1)], 0.05, ink)


def spanner(c, ink, ground):
    c.line([(-0.65, -0.65), (0.45, 0.45)], 0.28, ink)
    c.disc(0.5, 0.5, 0.42, ink)
    c.line([(0.52, 0.52), (0.85, 0.85)], 0.3, ground)
    c.line([(-0.32, 0.06), (-0.16, -0.16), (-0.04, -0.04), (0.08, -0.34)], 0.05, ground)


def washer(c, ink, ground):
    c.box(-0.7, -0.85, 0.7, 0.85, ink, 0.12)
    c.disc(0, -0.15, 0.5, ground)
    c.dome(0, -0.15, 0.38, 0.38, ink, hanging=True)
    for x in (-0.45, -0.22, 0.45): c.disc(x, 0.6, 0.08, ground)


def sock(c, ink, ground):
    c.line([(0.25, 0.65), (0.25, -0.3), (-0.4, -0.6)], 0.58, ink)
    c.box(-0.04, 0.6, 0.54, 0.95, ink)
    for y in (0.35, 0.6): c.box(-0.06, y, 0.56, y + 0.1, ground)
    for x, y in ((-0.6, 0.6), (-0.45, 0.15), (0.85, 0.3), (0.85, -0.5)): c.line([(x, y), (x - 0.06, y - 0.2)], 0.07, ink)


def scissors(c, ink, ground):
    for side in (-1, 1):
        c.arc(side * 0.4, -0.62, 0.25, 0.1, ink)
        c.shape([(side * 0.34, -0.36), (side * 0.16, -0.44), (side * -0.2, 0.1), (side * -0.48, 0.95)], ink)
    c.disc(0, 0, 0.05, ground)


def notebook(c, ink, ground):
    c.box(-0.6, -0.7, 0.6, 0.9, ink, 0.08)
    c.box(0.3, -0.7, 0.38, 0.9, ground)
    c.box(-0.4, 0.3, 0.15, 0.6, ground)
    c.shape([(-0.3, -0.74), (-0.3, -1), (-0.2, -0.92), (-0.1, -1), (-0.1, -0.74)], ink)


def umbrella(c, ink, ground):
    c.dome(0, 0.1, 0.95, 0.78, ink)
    for x in (-0.71, -0.24, 0.24, 0.71): c.dome(x, 0.08, 0.23, 0.16, ground)
    c.line([(0, 0.97), (0, -0.7)], 0.08, ink)
    c.arc(-0.2, -0.7, 0.2, 0.08, ink, 180, 360)


def anchor(c, ink, ground):
    c.arc(0, 0.72, 0.17, 0.1, ink)
    c.line([(0, 0.52), (0, -0.82)], 0.14, ink)
    c.line([(-0.36, 0.34), (0.36, 0.34)], 0.12, ink)
    c.arc(0, -0.1, 0.72, 0.14, ink, 195, 345)
    for side in (-1, 1): c.shape([(side * 0.8, 0), (side * 0.88, -0.42), (side * 0.48, -0.3)], ink)


def penny(c, ink, ground):
    c.disc(0, 0, 0.92, ink)
    c.arc(0, 0, 0.78, 0.04, ground)
    anchor(c.at(0, 0, 0.6), ground, ink)


def bird(c, ink, ground):
    c.oval(-0.05, -0.05, 0.58, 0.38, ink)
    c.line([(0.3, 0.1), (0.45, 0.55)], 0.38, ink)
    c.shape([(0.6, 0.66), (0.9, 0.53), (0.6, 0.46)], ink)
    c.shape([(-0.4, 0.15), (-1, 0.1), (-0.9, -0.15), (-0.3, -0.35)], ink)
    c.disc(0.5, 0.6, 0.045, ground)
    c.arc(-0.1, 0.22, 0.38, 0.04, ground, 215, 330)
    for foot in (-0.3, 0.3): c.line([(0, -0.35), (foot, -0.85), (foot + 0.2, -0.85)], 0.07, ink)


def cup(c, ink, ground):
    c.dome(-0.05, 0.2, 0.62, 0.75, ink, hanging=True)
    c.arc(0.6, -0.08, 0.2, 0.09, ink)
    c.oval(-0.05, -0.82, 0.8, 0.09, ink)
    for x in (-0.3, -0.02, 0.26): c.line([(x + 0.06 * np.sin(t * 9), 0.36 + t * 0.55) for t in np.linspace(0, 1, 12)], 0.06, ink)


def lantern(c, ink, ground):
    c.arc(0, 0.78, 0.16, 0.07, ink)
    c.shape([(-0.58, 0.35), (0, 0.68), (0.58, 0.35)], ink)
    c.shape([(-0.48, 0.35), (0.48, 0.35), (0.34, -0.85), (-0.34, -0.85)], ink)
    c.shape([(-0.36, 0.24), (0.36, 0.24), (0.25, -0.7), (-0.25, -0.7)], ground)
    c.oval(0, -0.3, 0.12, 0.28, ink)


def knot(c, ink, ground):
    for side in (-1, 1): c.arc(side * 0.36, 0.15, 0.46, 0.2, ink)
    c.arc(0, 0.1, 0.82, 0.22, ink, 180, 360)
    for x, y in ((-0.5, 0.58), (0.45, 0.6), (0, -0.72), (-0.7, -0.3), (0.66, -0.36)): c.disc(x, y, 0.035, ground)


def locked_chips(c, ink, ground):
    for i, high in enumerate((0.6, 0.85, 0.7, 0.95, 0.65)): c.line([(-0.4 + i * 0.2, 0.1), (-0.52 + i * 0.26, high)], 0.14, ink)
    c.shape([(-0.68, 0.15), (0.68, 0.15), (0.5, -0.9), (-0.5, -0.9)], ink)
    c.box(-0.22, -0.68, 0.22, -0.32, ground, 0.05)
    c.arc(0, -0.3, 0.14, 0.07, ground, 0, 180)


def waves(c, ink, ground):
    c.dome(0, 0, 0.75, 0.75, ink)
    for y in (-0.25, -0.6): c.line([(x, y + 0.08 * np.sin(x * 9)) for x in np.linspace(-0.9, 0.9, 30)], 0.12, ink)


def kettle(c, ink, ground):
    c.dome(0, -0.7, 0.68, 1, ink)
    c.arc(0, 0.2, 0.45, 0.1, ink, -15, 195)
    c.line([(0.5, -0.4), (0.88, 0.12)], 0.17, ink)
    c.box(-0.7, -0.52, 0.7, -0.46, ground)


def plums(c, ink, ground):
    c.line([(-0.8, -0.9), (0.8, 0.9)], 0.07, ink)
    for step in (-0.3, 0.1, 0.5):
        c.disc(step * 0.89, step, 0.3, ground)
        c.disc(step * 0.89, step, 0.26, ink)


def wheel(c, ink, ground):
    c.arc(0, 0, 0.6, 0.15, ink)
    for a in np.arange(4) * np.pi / 4: c.line([(s * 0.9 * np.cos(a), s * 0.9 * np.sin(a)) for s in (-1, 1)], 0.1, ink)
    c.disc(0, 0, 0.2, ink)


def ferry(c, ink, ground):
    c.shape([(-0.95, -0.15), (0.95, -0.15), (0.7, -0.6), (-0.8, -0.6)], ink)
    c.box(-0.6, -0.1, 0.5, 0.25, ink)
    c.box(-0.2, 0.25, 0.08, 0.68, ink)
    for x in (-0.42, -0.17, 0.08, 0.33): c.disc(x, 0.08, 0.07, ground)


def hat(c, ink, ground):
    c.dome(0, -0.35, 0.6, 0.95, ink)
    c.oval(0, -0.4, 0.95, 0.14, ink)
    c.box(-0.6, -0.24, 0.6, -0.14, ground)


def star(c, ink, ground):
    c.shape([((0.95, 0.4)[i % 2] * np.sin(i * np.pi / 5), (0.95, 0.4)[i % 2] * np.cos(i * np.pi / 5) - 0.05) for i in range(10)], ink)
