"""Walls painted in metres: colour, bumps, roughness, and the light of their windows at night. Needs numpy only."""
import os
import numpy as np
from lib import glb
from lib.model import Material
from lib.palette import hex_colour

PIXELS = 80  # a metre


class Wall:
    """One tile of a facade; y counts up from its bottom. It repeats in both directions."""

    def __init__(self, width, height, colour, roughness=0.85, seed=1):
        self.random = np.random.default_rng(seed)
        self.width, self.height = width, height
        size = int(height * PIXELS), int(width * PIXELS)
        self.colour = np.ones((*size, 3)) * hex_colour(colour)
        self.depth, self.roughness, self.glow = np.zeros(size), np.full(size, roughness), np.zeros((*size, 3))
        self.y, self.x = np.meshgrid((np.arange(size[0]) + 0.5) / PIXELS, (np.arange(size[1]) + 0.5) / PIXELS, indexing='ij')

    def area(self, left, bottom, right, top):
        return slice(max(0, round(bottom * PIXELS)), round(top * PIXELS)), slice(max(0, round(left * PIXELS)), round(right * PIXELS))

    def fill(self, left, bottom, right, top, colour=None, depth=None, roughness=None, darker=None, glow=None):
        """depth: metres that the area stands out."""
        area = self.area(left, bottom, right, top)
        if colour is not None:
            self.colour[area] = hex_colour(colour) if isinstance(colour, str) else colour
        if darker is not None:
            self.colour[area] *= darker
        for layer, value in ((self.depth, depth), (self.roughness, roughness), (self.glow, glow)):
            if value is not None:
                layer[area] = value

    def weather(self, strength, cell=0.25):
        """Soft patches, lighter and darker."""
        size = np.array(self.depth.shape)
        cells = np.maximum(size // max(1, int(cell * PIXELS)), 1)
        random = np.pad(self.random.normal(0, 1, cells), ((0, 1), (0, 1)), 'wrap')
        y, x = (np.arange(n) / n * c for n, c in zip(size, cells))
        iy, ix, ty, tx = y.astype(int), x.astype(int), (y % 1)[:, None], (x % 1)[None]
        row = lambda i: random[i][:, ix] * (1 - tx) + random[i][:, ix + 1] * tx
        self.colour *= 1 + strength * (row(iy) * (1 - ty) + row(iy + 1) * ty)[..., None]

    def bricks(self, width=0.32, height=0.10, mortar='C9B8A6'):
        course = np.floor(self.y / height).astype(int)
        along = (self.x + (course % 2) * width / 2) / width
        brick = np.floor(along).astype(int) % round(self.width / width)
        tones = self.random.normal(0, 0.07, (course.max() + 1, brick.max() + 1))
        self.colour *= 1 + tones[course, brick][..., None]
        joint = ((self.y / height) % 1 < 0.14) | (along % 1 < 0.05)
        self.colour[joint] = self.colour[joint] * 0.55 + hex_colour(mortar) * 0.36
        self.depth[joint] = -0.008

    def window(self, x, y, width, height, frame='EFEAE0', sill='D8D0C2', bars=(1, 1), lintel=None, lit=0.35):
        self.fill(x - 0.10, y - 0.16, x + width + 0.10, y - 0.10, darker=0.72)
        self.fill(x - 0.12, y - 0.10, x + width + 0.12, y, sill, 0.06)
        if lintel:
            self.fill(x - 0.10, y + height, x + width + 0.10, y + height + 0.22, lintel, 0.03)
        self.fill(x, y, x + width, y + height, frame, -0.04, 0.6)
        pane = (x + 0.055, y + 0.055, x + width - 0.055, y + height - 0.055)
        area = self.area(*pane)
        up = ((self.y[area] - pane[1]) / (pane[3] - pane[1]))[..., None]
        self.colour[area] = np.array([0.10, 0.15, 0.20]) * (1 - 0.5 * up) + np.array([0.21, 0.28, 0.34]) * up
        self.depth[area], self.roughness[area] = -0.10, 0.08
        if self.random.random() < 0.55:  # curtains
            cloth = hex_colour(self.random.choice(['E6DCC8', 'C9B49A', 'B8C4C8', 'D9CBB0'])) * 0.62
            side = self.random.uniform(0.15, 0.3) * width
            self.fill(pane[0], pane[1], pane[0] + side, pane[3], cloth, roughness=0.3)
            self.fill(pane[2] - side, pane[1], pane[2], pane[3], cloth, roughness=0.3)
        if self.random.random() < lit:
            self.glow[area] = np.array([1, 0.78, 0.45]) * self.random.uniform(0.5, 1) * (0.3 + self.colour[area])
        for i in range(1, bars[0] + 1):
            at = x + width * i / (bars[0] + 1)
            self.fill(at - 0.025, y, at + 0.025, y + height, frame, -0.05, 0.6, glow=0)
        for i in range(1, bars[1] + 1):
            at = y + height * i / (bars[1] + 1)
            self.fill(x, at - 0.025, x + width, at + 0.025, frame, -0.05, 0.6, glow=0)

    def save(self, folder, name):
        """Writes the pictures beside the models and returns the material that reads them."""
        slope = [np.gradient(np.pad(self.depth, 1, 'wrap'), axis=axis)[1:-1, 1:-1] * PIXELS for axis in (1, 0)]
        normals = np.stack([-slope[0], -slope[1], np.ones_like(self.depth)], -1)
        normals /= np.linalg.norm(normals, axis=-1, keepdims=True)
        surface = np.stack([np.ones_like(self.depth), self.roughness, np.zeros_like(self.depth)], -1)
        for kind, picture in dict(colour=self.colour, normals=normals * 0.5 + 0.5, surface=surface, glow=self.glow).items():
            with open(os.path.join(folder, f'{name}_{kind}.png'), 'wb') as file:
                file.write(glb.png(np.round(np.clip(picture[::-1], 0, 1) * 255)))
        return Material(picture=f'{name}_colour.png', normals=f'{name}_normals.png', surface=f'{name}_surface.png', glow=f'{name}_glow.png', metal=1, tiled=True)
