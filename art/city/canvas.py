"""Flat pictures drawn with shapes and our own capitals: posters, shop boards, the walls of rooms."""
import os

import numpy as np
from PIL import Image, ImageColor, ImageDraw, ImageFont

FONT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "interface", "Signal.ttf")
CAP = 0.7   # height of the capitals, as a share of the size of the type
FINE = 3    # looks a pixel, each way


def ink(colour): return ImageColor.getrgb("#" + colour.lstrip("#"))


def mix(one, other, share):
    return "".join(f"{round(a + (b - a) * share):02x}" for a, b in zip(ink(one), ink(other)))


def darker(colour, share=0.25): return mix(colour, "14101c", share)


def lighter(colour, share=0.25): return mix(colour, "fffaf0", share)


class Canvas:
    """x to the right and y up, in any unit. Without a colour it starts see-through."""

    def __init__(self, width, height, pixels, colour=None):
        self.width, self.height, self.size = width, height, (round(width * pixels), round(height * pixels))
        self.image = Image.new("RGBA", (self.size[0] * FINE, self.size[1] * FINE), (*ink(colour), 255) if colour else (0, 0, 0, 0))
        self.pen = ImageDraw.Draw(self.image)
        self.scale, self.origin = pixels * FINE, (0, self.image.height)

    def at(self, x, y, size=1):
        """The same picture with its origin at a point, and a unit of that size."""
        inner = object.__new__(Canvas)
        inner.__dict__.update(self.__dict__, scale=self.scale * size, origin=self.point(x, y))
        return inner

    def point(self, x, y): return self.origin[0] + x * self.scale, self.origin[1] - y * self.scale

    def box(self, left, low, right, high, colour, rounded=0):
        corners = [self.point(left, high), self.point(right, low)]
        radius = int(min(rounded, (right - left) / 2, (high - low) / 2) * self.scale) - 1
        if radius > 0: self.pen.rounded_rectangle(corners, radius, ink(colour))
        else: self.pen.rectangle(corners, ink(colour))

    def oval(self, x, y, across, up, colour):
        self.pen.ellipse([self.point(x - across, y + up), self.point(x + across, y - up)], ink(colour))

    def disc(self, x, y, radius, colour): self.oval(x, y, radius, radius, colour)

    def dome(self, x, y, across, up, colour, hanging=False):
        self.pen.pieslice([self.point(x - across, y + up), self.point(x + across, y - up)], *((0, 180) if hanging else (180, 360)), ink(colour))

    def shape(self, points, colour): self.pen.polygon([self.point(x, y) for x, y in points], ink(colour))

    def line(self, points, thick, colour):
        self.pen.line([self.point(x, y) for x, y in points], ink(colour), max(1, round(thick * self.scale)), "curve")
        for x, y in (points[0], points[-1]): self.disc(x, y, thick / 2, colour)

    def arc(self, x, y, radius, thick, colour, start=0, end=360):
        """Degrees run counter-clockwise from the right."""
        self.line([(x + radius * np.cos(a), y + radius * np.sin(a)) for a in np.radians(np.linspace(start, end, 40))], thick, colour)

    def text(self, words, x, y, height, colour, most=None, spacing=0.0, slant=0.0):
        """One line with its middle at a point. It shrinks until it is no wider than most."""
        font = ImageFont.truetype(FONT, 100)
        steps = [font.getlength(letter) + spacing * 100 for letter in words]
        lean = abs(slant) * 120
        strip = Image.new("L", (round(sum(steps) - spacing * 100 + lean), 120))
        for letter, left in zip(words, np.cumsum([0] + steps)): ImageDraw.Draw(strip).text((left, 95), letter, 255, font, "ls")
        strip = strip.transform(strip.size, Image.AFFINE, (1, slant, -lean, 0, 1, 0), Image.BILINEAR)
        zoom = min(height / (100 * CAP), (most or 1e9) / strip.width) * self.scale
        strip = strip.resize((max(1, round(strip.width * zoom)), max(1, round(strip.height * zoom))), Image.LANCZOS)
        middle = self.point(x, y)
        self.image.paste((*ink(colour), 255), (round(middle[0] - strip.width / 2), round(middle[1] - strip.height / 2)), strip)

    def lines(self, rows, x, y, height, colour, most, **look):
        """Several lines of one size round a middle."""
        font = ImageFont.truetype(FONT, 100)
        widest = max(font.getlength(row) + len(row) * look.get("spacing", 0) * 100 for row in rows)
        height = min(height, most / widest * 100 * CAP)
        for i, row in enumerate(rows): self.text(row, x, y + ((len(rows) - 1) / 2 - i) * height * 1.35, height, colour, most, **look)

    def pixels(self):
        """Rows from the top, from 0 to 1. Few steps keep the file small."""
        return np.round(np.asarray(self.image.resize(self.size, Image.BOX)) / 3) / 85
