"""A surface painted in metres: colour, relief, roughness, and how far it takes on the colour of its house."""
import numpy as np

GLASS = 0.06     # the roughness of panes, and of nothing else
DEEPEST = 0.4    # metres of the deepest recess, as in rooms.glsl


def rgb(text): return np.array([int(text[i:i + 2], 16) / 255 for i in (0, 2, 4)])


class Surface:
    """x to the right and y up from the lower left corner, in metres. Pictures repeat, so noise does too."""

    def __init__(self, width, height, colour="ffffff", rough=0.88, pixels=80, seed=1):
        self.width, self.height, self.pixels = width, height, pixels
        self.chance = np.random.default_rng(seed)
        self.steps = 24    # of a normal: few keep the files small, and only low sun on soft ground shows them
        rows, columns = round(height * pixels), round(width * pixels)
        self.colour = np.ones((rows, columns, 3)) * rgb(colour)
        self.relief = np.zeros((rows, columns))
        self.rough = np.full((rows, columns), float(rough))
        self.tint = np.ones((rows, columns))
        self.recess, self.glow = np.zeros((rows, columns)), np.zeros((rows, columns))
        up, across = (np.arange(rows) + 0.5) / pixels, (np.arange(columns) + 0.5) / pixels
        self.y, self.x = np.meshgrid(up, across, indexing="ij")

    def part(self, left, low, right, high):
        def pixel(metres, most): return min(max(round(metres * self.pixels), 0), most)
        rows, columns = self.relief.shape
        return slice(pixel(low, rows), pixel(high, rows)), slice(pixel(left, columns), pixel(right, columns))

    def box(self, left, low, right, high, colour=None, relief=None, rough=None, tint=None, shade=None):
        self.fill(self.part(left, low, right, high), colour, relief, rough, tint, shade)

    def fill(self, where, colour=None, relief=None, rough=None, tint=None, shade=None):
        """Where is a part or a mask. A coloured thing keeps its colour whatever the house is painted with."""
        if colour is not None:
            self.colour[where] = rgb(colour) if isinstance(colour, str) else colour
            self.tint[where] = 0 if tint is None else tint
        elif tint is not None: self.tint[where] = tint
        if relief is not None: self.relief[where] = relief
        if rough is not None: self.rough[where] = rough
        if shade is not None: self.colour[where] *= shade

    def noise(self, strength, cell, relief=0.0):
        """Soft spots about so many metres wide."""
        rows, columns = self.relief.shape
        up, across = max(1, round(self.height / cell)), max(1, round(self.width / cell))
        spots = self.chance.normal(0, 1, (up, across))
        y, x = self.y / self.height * up, self.x / self.width * across
        low, left = y.astype(int) % up, x.astype(int) % across
        ty, tx = y % 1, x % 1
        ty, tx = ty * ty * (3 - 2 * ty), tx * tx * (3 - 2 * tx)
        bottom = spots[low, left] * (1 - tx) + spots[low, (left + 1) % across] * tx
        top = spots[(low + 1) % up, left] * (1 - tx) + spots[(low + 1) % up, (left + 1) % across] * tx
        field = bottom * (1 - ty) + top * ty
        self.colour *= 1 + strength * field[..., None]
        self.relief += relief * field

    def grain(self, strength): self.colour *= 1 + strength * self.chance.normal(0, 1, self.relief.shape)[..., None]

    def stones(self, length, height, joint, depth, spread=0.06, joint_shade=0.72, within=None, shift=0.5):
        """Rows of bricks or blocks, every other row moved by a part of a stone."""
        row = np.floor(self.y / height).astype(int)
        across = (self.x + (row % 2) * length * shift) / length
        number = np.floor(across).astype(int) % round(self.width / length)
        shades = self.chance.normal(0, spread, (round(self.height / height) + 1, round(self.width / length) + 1))
        joints = ((self.y % height) < joint) | ((across % 1) * length < joint)
        area = np.zeros(self.relief.shape, bool)
        area[within if within else slice(None)] = True
        self.colour[area] *= 1 + shades[row, number][area][:, None]
        self.colour[joints & area] *= joint_shade
        self.relief[joints & area] -= depth

    def pictures(self, bumps=1.0, small=2):
        """Colour with the tint as opacity, normals, and roughness; the last two may be smaller."""
        colour = np.concatenate([np.clip(self.colour, 0, 1), self.tint[..., None]], axis=2)[::-1]
        relief, rough = shrink(self.relief, small), shrink(self.rough, small)
        slope_y = (np.roll(relief, -1, 0) - np.roll(relief, 1, 0)) / 2 * self.pixels / small * bumps
        slope_x = (np.roll(relief, -1, 1) - np.roll(relief, 1, 1)) / 2 * self.pixels / small * bumps
        normal = np.stack([-slope_x, -slope_y, np.ones_like(slope_x)], -1)
        normal /= np.linalg.norm(normal, axis=-1, keepdims=True)
        normal = np.round(normal * self.steps) / self.steps
        surface = np.stack([np.ones_like(rough), np.round(rough * 40) / 40, np.zeros_like(rough)], -1)
        return np.round(colour * 85) / 85, normal[::-1] * 0.5 + 0.5, surface[::-1]

    def front_pictures(self, small=2):
        """A house front also tells where its glass is (opacity of the normals), how deep its holes are (in place of metal), and what glows at night."""
        colour, normals, surface = self.pictures(small=small)
        wall, recess, glow = (shrink(values, small)[::-1] for values in (self.rough != GLASS, self.recess, self.glow))
        return colour, np.dstack([normals, wall]), np.dstack([surface[..., :2], recess / DEEPEST, 1 - glow])


def shrink(values, by):
    rows, columns = values.shape
    return values.reshape(rows // by, by, columns // by, by).mean(axis=(1, 3))
