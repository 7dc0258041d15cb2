"""Everything that hangs on walls, in one picture: adverts, bills, headlines, murals and shop boards. Poster.cs knows the same shelves."""
import json
import os
import re
import textwrap

import numpy as np

from city import emblems
from city.canvas import Canvas, darker, ink, lighter, mix

PLAN = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "city", "city.json")
WIDTH = 2048

# The placards of the kiosks, three for each part of the story, in the order of content/records/lantern.csv.
HEADLINES = (
    ("Hill missing, owners asked to check pockets", "Pigeons walk to work", "Mayor opens Hole"),
    ("Man on string seen again", "City tired despite sleeping", "Baker misses one loaf"),
    ("Robots read contract, city shocked", "Flower pot falls from clear sky", "Casino leans, house still wins"),
    ("Rigger signed for hill", "Army loses tank, gets bigger one", "Owner does not miss hill"),
    ("City lends rope", "Hill found, stays where it is", "Socks missing all over town"),
    ("Hill opens as park", "Ice cream prices fall at last", "9,004 sacks, 9,004 receipts"),
)
ADVERTS, BILLS, BOARDS = 20, 13, 33

# The alphabet, eight to a row; the last three cells hold a railing, balusters and a filled square. SignText.cs and Cutouts.cs have the same order.
LETTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789&'.,-!?:"


def shops():
    with open(PLAN, encoding="utf-8") as file: text = file.read()
    return json.loads(re.sub(r"//.*", "", re.search(r'"shops": (\[\s*\{.*?\n  \]),', text, re.S).group(1)))


def emblem(canvas, shop, colour, ground): getattr(emblems, shop["emblem"])(canvas, colour, ground)


def hand_of(shop):
    """Dear things are written wide, fast things lean."""
    hands = dict(Lobby=dict(spacing=0.16), Bank=dict(spacing=0.08), Clothes=dict(spacing=0.06), Cars=dict(slant=0.2), Cafe=dict(slant=0.12))
    return hands.get(shop["trade"], {})


def backdrop(canvas, number, x, y, ground):
    """Rays, rings or waves behind the emblem."""
    tone = darker(ground, 0.12) if sum(ink(ground)) > 480 else lighter(ground, 0.1)
    if number % 3 == 0:
        for a in np.arange(12) * np.pi / 6: canvas.shape([(x, y)] + [(x + 5 * np.cos(b), y + 5 * np.sin(b)) for b in (a, a + np.pi / 12)], tone)
    elif number % 3 == 1:
        for i in range(12, 0, -1): canvas.disc(x, y, 0.3 + i * 0.16, tone if i % 2 else ground)
    else:
        for low in np.arange(0, 1.6, 0.2): canvas.line([(a, low + 0.03 * np.sin(a * 14)) for a in np.linspace(0, 2, 80)], 0.08, tone)


def frame(canvas, thick, colour):
    canvas.pen.rectangle([canvas.point(0, canvas.height), canvas.point(canvas.width, 0)], None, ink(colour), round(thick * canvas.scale))


def advert(shop, number):
    ground, colour = shop["board"], shop["letters"]
    canvas = Canvas(2, 1, 256, ground)
    mark, words = (0.42, 1.38) if number % 2 else (1.58, 0.62)
    backdrop(canvas, number, mark, 0.6, ground)
    canvas.disc(mark, 0.61, 0.32, colour)
    emblem(canvas.at(mark, 0.61, 0.235), shop, ground, colour)
    canvas.lines(textwrap.wrap(shop["name"], 13), words, 0.61, 0.24, colour, 1.08, **hand_of(shop))
    canvas.box(0, 0, 2, 0.24, colour)
    canvas.text(shop["slogan"], 1, 0.13, 0.115, ground, 1.84, spacing=0.03)
    frame(canvas, 0.02, "f2ede0")
    return canvas


def bill(shop, number):
    ground, colour = shop["board"], shop["letters"]
    canvas = Canvas(1, 1.5, 256, ground)
    backdrop(canvas, number + 1, 0.5, 0.76, ground)
    emblem(canvas.at(0.5, 0.76, 0.31), shop, colour, ground)
    canvas.lines(textwrap.wrap(shop["name"], 13), 0.5, 1.28, 0.13, colour, 0.86)
    canvas.box(0, 0, 1, 0.38, colour)
    canvas.lines(textwrap.wrap(shop["slogan"], 16), 0.5, 0.2, 0.085, ground, 0.86)
    frame(canvas, 0.02, "f2ede0")
    return canvas


def headline(words):
    canvas = Canvas(1, 1.5, 256, "f2efe6")
    canvas.box(0, 1.2, 1, 1.5, "b8372e")
    emblems.lantern(canvas.at(0.14, 1.35, 0.11), "f2efe6", "b8372e")
    canvas.lines(["Halyard", "Lantern"], 0.6, 1.35, 0.09, "f2efe6", 0.7, spacing=0.14)
    canvas.lines(textwrap.wrap(words, 8 if len(words) < 24 else 13), 0.5, 0.68, 0.19, "26262a", 0.88)
    canvas.box(0.06, 0.16, 0.94, 0.17, "26262a")
    canvas.text("Mostly true since 309", 0.5, 0.09, 0.05, "55555a", 0.88)
    return canvas


def board(shop):
    """The square at its left end also hangs over the pavement."""
    ground, colour = shop["board"], shop["letters"]
    canvas = Canvas(682 / 96, 1, 96, ground)
    middle = canvas.width / 2
    for x in (0.5, canvas.width - 0.5): emblem(canvas.at(x, 0.5, 0.36), shop, colour, ground)
    slogan = shop.get("slogan")
    canvas.text(shop["name"], middle, 0.63 if slogan else 0.5, 0.42 if slogan else 0.52, colour, 4.9, **hand_of(shop))
    if slogan: canvas.text(slogan, middle, 0.22, 0.18, mix(colour, ground, 0.12), 4.9, spacing=0.08)
    for low in (0.03, 0.95): canvas.box(0, low, canvas.width, low + 0.02, mix(colour, ground, 0.4))
    return canvas


def sea(canvas, high, colours):
    for i, colour in enumerate(colours):
        crest = [(x, high * (1 - i / len(colours)) + 0.018 * np.sin(x * 30 + i * 2)) for x in np.linspace(0, 1, 60)]
        canvas.shape([(0, 0), *crest, (1, 0)], colour)


def mural_ship():
    canvas = Canvas(1, 1, 512, "e8b04c")
    backdrop(canvas, 0, 0.72, 0.62, "e8b04c")
    canvas.disc(0.72, 0.62, 0.2, "d9603c")
    for x, high in ((0.3, 0.8), (0.52, 0.9)):
        canvas.line([(x, 0.35), (x, high)], 0.012, "3a2a28")
        for low, half in ((0.44, 0.1), (0.62, 0.075)): canvas.box(x - half, low, x + half, low + 0.15, "f6eeda", 0.03)
    canvas.line([(0.52, 0.9), (0.82, 0.44)], 0.005, "3a2a28")
    emblems.lantern(canvas.at(0.66, 0.63, 0.06), "3a2a28", "fff3b0")
    canvas.shape([(0.1, 0.44), (0.24, 0.39), (0.7, 0.39), (0.84, 0.45), (0.7, 0.22), (0.18, 0.22)], "5b3428")
    sea(canvas, 0.29, ("3f9a8c", "2b7a72", "1f5a58"))
    canvas.text("Patience", 0.5, 0.075, 0.08, "f6eeda", spacing=0.2)
    return canvas


def mural_sleepers():
    canvas = Canvas(1, 1, 512, "1d3f48")
    for x, y in np.random.default_rng(2).random((26, 2)): emblems.star(canvas.at(x, 0.4 + y * 0.6, 0.018), "f2dc9a", "1d3f48")
    canvas.disc(0.76, 0.8, 0.14, "f6e7b4")
    canvas.disc(0.82, 0.84, 0.12, "1d3f48")
    canvas.box(0, 0, 1, 0.17, "2f7d4a")
    for x, cloth, skin in ((0.16, "e58fae", "8a5a3c"), (0.46, "8fd0bb", "e8b894"), (0.76, "f0c53c", "b9805a")):
        walker = canvas.at(x, 0.17, 0.27)
        for foot in (-0.25, 0.25): walker.line([(0, 0.7), (foot, 0.08)], 0.2, cloth)
        walker.box(-0.22, 0.62, 0.22, 1.35, cloth, 0.12)
        for stripe in (-0.12, 0, 0.12): walker.box(stripe - 0.015, 0.66, stripe + 0.015, 1.3, "fffaf0")
        walker.line([(0, 1.2), (0.55, 1.22)], 0.15, darker(cloth, 0.1))
        walker.disc(0.03, 1.55, 0.18, skin)
        walker.shape([(-0.15, 1.5), (0.15, 1.7), (-0.02, 1.8), (-0.26, 1.74), (-0.42, 1.42)], cloth)
        walker.disc(-0.42, 1.38, 0.07, "fffaf0")
        emblems.bottle(walker.at(0.64, 1.36, 0.22), "7fd09a", "1d3f48")
    canvas.text("Night shift", 0.5, 0.085, 0.085, "f6eeda", spacing=0.15)
    return canvas


def mural_pigeon():
    canvas = Canvas(1, 1, 512, "d9664a")
    backdrop(canvas, 1, 0.5, 0.55, "d9664a")
    canvas.disc(0.5, 0.55, 0.38, "f3dfb0")
    canvas.box(0, 0, 1, 0.17, "27484a")
    emblems.bird(canvas.at(0.5, 0.5, 0.37), "5d7f94", "f3dfb0")
    emblems.hat(canvas.at(0.66, 0.81, 0.11), "27484a", "d9664a")
    canvas.text("Keep walking", 0.5, 0.085, 0.085, "f3dfb0", spacing=0.1)
    return canvas


def mural_hill():
    canvas = Canvas(1, 1, 512, "8fc9d0")
    backdrop(canvas, 2, 0, 0, "8fc9d0")
    canvas.box(0.12, 0.24, 0.88, 0.95, "f6f1e6")
    canvas.text("Missing", 0.5, 0.84, 0.13, "b8372e", 0.68)
    canvas.dome(0.5, 0.38, 0.3, 0.22, "5f9448")
    for x, y in ((0.36, 0.55), (0.5, 0.59), (0.64, 0.55)):
        canvas.box(x - 0.035, y, x + 0.035, y + 0.05, "e0a848")
        canvas.shape([(x - 0.05, y + 0.05), (x, y + 0.1), (x + 0.05, y + 0.05)], "b8372e")
    canvas.text("Since Tuesday", 0.5, 0.31, 0.06, "26262a", 0.68)
    for i, x in enumerate(np.arange(0, 1, 0.1)):
        high, colour = 0.09 + 0.03 * (i * 7 % 3), ("a8503c", "1f6a43", "e0a848")[i % 3]
        canvas.shape([(x, 0), (x, high), (x + 0.05, high + 0.05), (x + 0.1, high), (x + 0.1, 0)], colour)
        canvas.box(x + 0.035, high - 0.05, x + 0.065, high - 0.01, "f6f1e6")
    return canvas


def shelf(canvases, slots):
    """Pictures of one size side by side, in as many rows as the slots need."""
    wide, high = canvases[0].size
    across = WIDTH // wide
    rows = np.full((-(-slots // across) * high, WIDTH, 3), 0.5)
    for i, canvas in enumerate(canvases):
        top, left = i // across * high, i % across * wide
        rows[top:top + high, left:left + wide] = canvas.pixels()[..., :3]
    return rows


def atlas():
    names = shops()
    brands = names[:ADVERTS]
    assert len(names) <= BOARDS and all("slogan" in shop for shop in brands)
    bills = [bill(shop, i) for i, shop in enumerate(brands[:BILLS])]
    return np.concatenate([
        shelf([advert(shop, i) for i, shop in enumerate(brands)], ADVERTS), shelf(bills, len(bills)),
        shelf([mural_ship(), mural_sleepers(), mural_pigeon(), mural_hill()], 4), shelf([board(shop) for shop in names], BOARDS)])


def placards(words):
    """The newspaper's placards of one day, side by side."""
    return np.concatenate([headline(each).pixels()[..., :3] for each in words], axis=1)


def letters():
    """White capitals, each in the middle of a square cell and 0.625 as high."""
    canvas = Canvas(8, 6, 96)
    for i, letter in enumerate(LETTERS): canvas.text(letter, i % 8 + 0.5, 5.5 - i // 8, 0.625, "ffffff")
    for x in np.arange(0.1, 1, 0.2):
        canvas.box(5 + x - 0.025, 0, 5 + x + 0.025, 1, "ffffff")
        canvas.arc(5 + x, 0.78, 0.08, 0.035, "ffffff")
    for low in (0.06, 0.64): canvas.box(5, low, 6, low + 0.04, "ffffff")
    for x in (6.17, 6.5, 6.83):
        canvas.box(x - 0.045, 0, x + 0.045, 1, "ffffff")
        for y, tall in ((0.06, 0.06), (0.36, 0.22), (0.88, 0.05)): canvas.oval(x, y, 0.11, tall, "ffffff")
    canvas.box(7, 0, 8, 1, "ffffff")
    pixels = canvas.pixels()
    pixels[..., :3] = 1
    return pixels
