"""What stands in the showrooms of the makers, seen from its side. Each function draws on a canvas in metres that is as wide as a room."""
from city.canvas import darker, lighter
from city.furniture import BRASS, INK, LIGHT, STEEL

GLASS = "33505e"


def wheel(c, x, radius, rim=STEEL):
    c.disc(x, radius, radius + 0.05, darker(INK, 0.4))
    c.disc(x, radius, radius, INK)
    c.disc(x, radius, radius * 0.6, rim)
    c.disc(x, radius, radius * 0.2, darker(rim, 0.4))


def car(c, x, paint, body, windows, wheels, radius=0.32, rim=STEEL, band=None):
    """body, windows: outlines round its middle, with the nose to the right."""
    c = c.at(x, 0)
    c.oval(0, 0.03, 2.3, 0.06, "8f949a")
    low, high = min(y for _, y in body), max(y for _, y in body)
    c.shape(body, paint)
    c.shape([(a, min(b, low + 0.2)) for a, b in body], darker(paint, 0.35))
    for outline in windows:
        c.shape(outline, GLASS)
        left, right = min(a for a, _ in outline), max(a for a, _ in outline)
        c.line([(left + 0.3 * (right - left), high - 0.42), (left + 0.55 * (right - left), high - 0.14)], 0.05, lighter(GLASS, 0.35))
    if band: c.box(-1.9, 0.58, 1.9, 0.66, band)
    for at in wheels: wheel(c, at, radius, rim)
    nose, tail = max(a for a, _ in body), min(a for a, _ in body)
    c.oval(nose - 0.09, 0.66, 0.06, 0.08, LIGHT)
    c.box(tail + 0.02, 0.62, tail + 0.12, 0.76, "c9302a")
    return c


def saloon(c, x=2.9, paint="6f9fb0"):
    body = [(-2.05, 0.28), (-2.1, 0.78), (-1.85, 0.9), (-1.3, 0.94), (-0.92, 1.4), (0.4, 1.42), (0.92, 0.95), (1.85, 0.84), (2.08, 0.66), (2.05, 0.28)]
    windows = [[(-1.12, 0.95), (-0.84, 1.32), (-0.2, 1.34), (-0.2, 0.95)], [(-0.1, 0.95), (-0.1, 1.34), (0.36, 1.34), (0.74, 0.95)]]
    inner = car(c, x, paint, body, windows, (-1.3, 1.32))
    for at in (-0.15, 0.78): inner.line([(at, 0.4), (at, 0.92)], 0.02, darker(paint, 0.4))
    for at in (-0.4, 0.5): inner.box(at, 0.82, at + 0.16, 0.86, STEEL)


def racer(c):
    paint = "ee7a22"
    body = [(-2.1, 0.22), (-2.15, 0.74), (-1.5, 0.84), (-0.75, 1.1), (0.1, 1.12), (0.85, 0.76), (1.9, 0.58), (2.2, 0.42), (2.15, 0.22)]
    inner = car(c, 2.9, paint, body, [[(-0.7, 0.84), (-0.45, 1.04), (0.06, 1.05), (0.55, 0.8)]], (-1.35, 1.38), 0.34, BRASS, "1c1c20")
    inner.line([(-1.95, 0.78), (-1.95, 1.02)], 0.06, INK)
    inner.line([(-2.25, 1.06), (-1.6, 1.02)], 0.08, paint)
    inner.disc(0.05, 0.56, 0.24, "f4f0e6")
    inner.text("7", 0.05, 0.56, 0.26, INK)


def limousine(c):
    paint = "66202f"
    body = [(-2.65, 0.3), (-2.7, 0.88), (-2.3, 1), (-1.95, 1.5), (0.7, 1.54), (1.02, 1.04), (2.45, 1), (2.6, 0.9), (2.62, 0.3)]
    windows = [[(left, 1.04), (left + lean, 1.43), (right, 1.45), (right, 1.04)] for left, right, lean in ((-2.1, -1.35, 0.24), (-1.25, -0.35, 0), (-0.25, 0.62, 0))]
    inner = car(c, 2.95, paint, body, windows, (-1.75, 1.8), 0.36, "ece8dc")
    inner.line([(-2.6, 0.96), (2.5, 0.96)], 0.035, STEEL)
    for at in (-1.3, -0.3, 0.7): inner.line([(at, 0.42), (at, 1)], 0.02, darker(paint, 0.5))
    inner.box(2.5, 0.42, 2.66, 1.08, STEEL)
    inner.line([(2.55, 1.08), (2.62, 1.24)], 0.03, BRASS)


def off_roader(c):
    paint = "8a9440"
    body = [(-1.95, 0.5), (-1.95, 1.86), (0.55, 1.88), (0.8, 1.26), (1.85, 1.2), (1.95, 1.05), (1.95, 0.5)]
    windows = [[(-1.8, 1.28), (-1.8, 1.74), (-0.85, 1.74), (-0.85, 1.28)], [(-0.7, 1.28), (-0.7, 1.74), (0.46, 1.74), (0.62, 1.28)]]
    inner = car(c, 3, paint, body, windows, (-1.2, 1.22), 0.46, "dcc59a", "dcc59a")
    inner.line([(-1.7, 2.02), (0.4, 2.02)], 0.05, INK)
    for at in (-1.5, -0.6, 0.2): inner.line([(at, 1.88), (at, 2.02)], 0.04, INK)
    inner.box(-1.3, 2.04, -0.4, 2.26, "a8744a", 0.04)
    inner.disc(-2.05, 1.1, 0.3, INK)


def motorbike(c, x, paint):
    c = c.at(x, 0)
    c.oval(0, 0.03, 1, 0.05, "8f949a")
    for at in (-0.68, 0.7):
        c.arc(at, 0.33, 0.27, 0.11, INK)
        c.disc(at, 0.33, 0.08, STEEL)
        for turn in (-0.2, 0.2): c.line([(at + turn, 0.33), (at - turn, 0.33)], 0.015, STEEL)
    c.box(-0.22, 0.24, 0.26, 0.58, STEEL, 0.08)
    for y in (0.34, 0.42, 0.5): c.line([(-0.16, y), (0.2, y)], 0.025, INK)
    c.line([(0.7, 0.33), (0.42, 0.98), (0.24, 1.06)], 0.055, STEEL)
    c.line([(-0.68, 0.33), (-0.15, 0.55)], 0.06, STEEL)
    c.line([(-0.95, 0.24), (0, 0.2)], 0.07, "b4bcc2")
    c.shape([(-0.2, 0.66), (0.05, 0.92), (0.42, 0.86), (0.36, 0.62)], paint)
    c.shape([(-0.95, 0.86), (-0.8, 0.66), (-0.2, 0.62), (-0.12, 0.76), (-0.6, 0.8)], INK)
    c.arc(-0.68, 0.33, 0.38, 0.06, paint, 50, 150)
    c.arc(0.7, 0.33, 0.38, 0.06, paint, 30, 120)
    c.disc(0.52, 0.86, 0.08, LIGHT)


def motorbikes(c):
    for x, paint in ((1.05, "b4dc3c"), (3.15, "e05a3c"), (5.2, "35a0c0")): motorbike(c, x, paint)


def standing_car(c):
    """One that parks itself, on its hind wheels beside a colleague who lies down."""
    saloon(c, 4.1, "b8d8ee")
    paint, c = "3f8fd0", c.at(1.35, 0)
    for side in (-1, 1):
        c.box(side * 0.3 - 0.14, 0.08, side * 0.3 + 0.14, 1.1, darker(paint, 0.2), 0.06)
        c.box(side * 0.34 - 0.22, 0, side * 0.34 + 0.22, 0.16, INK, 0.05)
        c.box(side * 0.84 - 0.1, 1.05, side * 0.84 + 0.1, 2.15, darker(paint, 0.2), 0.06)
        c.disc(side * 0.8, 2.15, 0.24, INK)
        c.disc(side * 0.8, 2.15, 0.12, STEEL)
    c.box(-0.66, 1, 0.66, 2.3, paint, 0.14)
    c.box(-0.5, 1.5, 0.5, 1.98, GLASS, 0.06)
    c.box(-0.3, 1.12, 0.3, 1.34, STEEL)
    for side in (-1, 1): c.disc(side * 0.48, 1.24, 0.1, LIGHT)
    c.box(-0.3, 2.34, 0.3, 2.72, paint, 0.1)
    for side in (-1, 1): c.disc(side * 0.13, 2.54, 0.05, LIGHT)


# In the order of the makers after Brindle in the city's plan, whose saloon stands in the room itself
VEHICLES = (racer, limousine, off_roader, motorbikes, standing_car)
