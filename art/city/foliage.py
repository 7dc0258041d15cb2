"""One picture for all that grows: sprays of leaves, blades and blossoms, and bark and what else is rough, each on a tile of its own. Needs numpy only."""
import math
import os

import numpy as np

from city.paint import Surface, rgb
from lib import glb

SIDE, ACROSS = 256, 4  # pixels of a tile, tiles in a row


class Tile:
    """Places run from 0 to 1, to the right and up. What is not painted is a hole."""

    def __init__(self, seed, ground=None):
        self.chance = np.random.default_rng(seed)
        self.colour = np.zeros((SIDE, SIDE, 3)) + (rgb(ground) if ground else 0)
        self.cover = np.full((SIDE, SIDE), 1.0 if ground else 0.0)
        self.y, self.x = (np.mgrid[:SIDE, :SIDE] + 0.5) / SIDE

    def lay(self, depth, colour):
        """depth: how far each pixel lies inside the shape."""
        share = np.clip(depth * SIDE + 0.5, 0, 1)
        weight = np.where(self.cover > 0, share, share > 0)[..., None]
        self.colour += (colour - self.colour) * weight
        self.cover = np.maximum(self.cover, share)

    def frame(self, foot, turn):
        """Along and across, for something that points so many radians to the right of up."""
        x, y = self.x - foot[0], self.y - foot[1]
        return x * math.sin(turn) + y * math.cos(turn), x * math.cos(turn) - y * math.sin(turn)

    def leaf(self, foot, turn, length, width, colour, bend=0.0):
        """Widest below its middle, one half a little darker, lighter towards the tip."""
        along, across = self.frame(foot, turn)
        share = np.clip(along / length, 0, 1)
        across = across - bend * length * share ** 2
        edge = width / 2 * np.sin(np.pi * share ** 0.75) - np.abs(across)
        shade = (0.84 + 0.24 * share) * np.where(across > 0, 0.9, 1.04)
        self.lay(np.minimum(edge, np.minimum(along, length - along)), colour * shade[..., None])

    def stalk(self, start, end, width, colour):
        along, across = self.frame(start, math.atan2(end[0] - start[0], end[1] - start[1]))
        self.lay(np.minimum(width / 2 - np.abs(across), np.minimum(along, math.dist(start, end) - along)), colour)

    def berry(self, at, radius, colour, petals=0):
        x, y = self.x - at[0], self.y - at[1]
        rim = radius * (0.84 + 0.16 * np.cos(np.arctan2(y, x) * petals + at[0] * 50))
        self.lay(rim - np.hypot(x, y), colour * np.clip(0.92 + 0.16 * y / radius, 0.7, 1.1)[..., None])

    def between(self, dark, light, share=None):
        share = self.chance.random() if share is None else np.clip(share + self.chance.normal(0, 0.16), 0, 1)
        return rgb(dark) + (rgb(light) - rgb(dark)) * share

    def spot(self, reach):
        """Somewhere in a disc round the middle, and the way outwards."""
        turn, away = self.chance.uniform(0, math.tau), reach * self.chance.random() ** 0.55
        return (0.5 + away * math.sin(turn), 0.5 + away * math.cos(turn)), turn

    def pixels(self):
        """Holes take the mean colour, or smaller copies of the picture would get dark rims."""
        colour = np.where(self.cover[..., None] > 0, self.colour, self.colour[self.cover > 0.5].mean(0))
        return np.dstack([colour, self.cover])[::-1]


def spray(seed, dark, light, count, length, width, lobes=(0,)):
    """Twigs that part from the middle, with dark leaves behind and light ones in front."""
    tile = Tile(seed)
    reach = 0.48 - length
    tips = [0.5 + reach * tile.chance.uniform(0.8, 1) * np.array([math.sin(turn), math.cos(turn)]) for turn in np.arange(15) * math.tau / 15]
    for tip in tips:
        tile.stalk((0.5, 0.5), tip, 0.008, rgb('4a3b2a'))
    for i in range(count):
        tip, share = tips[i % len(tips)] - 0.5, tile.chance.random() ** 0.5
        foot = 0.5 + tip * share + tile.chance.normal(0, 0.028, 2) * (1.15 - share)
        turn, colour = math.atan2(*tip) + tile.chance.normal(0, 0.85), tile.between(dark, light, i / count)
        for lobe in lobes:
            tile.leaf(foot, turn + lobe, length * (1 - 0.22 * abs(lobe)), width, colour)
    return tile


def dotted(tile, count, radius, dark, light, petals=0):
    for _ in range(count):
        tile.berry(tile.spot(0.35)[0], radius, tile.between(dark, light), petals)
    return tile


def needles(seed, dark, light):
    tile = Tile(seed)
    for i in range(90):
        (foot, turn), colour = tile.spot(0.36), tile.between(dark, light, i / 90)
        for needle in np.linspace(-2.6, 2.6, 12):
            tile.leaf(foot, turn + needle, 0.1, 0.017, colour)
    return tile


def crown():
    """A whole bough from afar, nearly white: the tree gives the colour."""
    tile = Tile(8)
    for i in range(70):
        middle, _ = tile.spot(0.36)
        for _ in range(16):
            turn = tile.chance.uniform(0, math.tau)
            foot = (middle[0] + 0.055 * math.sin(turn), middle[1] + 0.055 * math.cos(turn))
            tile.leaf(foot, turn + tile.chance.normal(0, 1.4), 0.085, 0.06, tile.between('a8aca8', 'ffffff', 0.25 + 0.5 * i / 70 + 0.25 * math.cos(turn)))
    return tile


def frond():
    tile = Tile(7)
    for share in np.linspace(0.06, 0.84, 32):
        length = 0.02 + 0.5 * math.sin(math.pi * (0.12 + share) ** 1.1 * 0.92)
        for side in (-1, 1):
            tile.leaf((0.5, share), side * (1.4 - 0.55 * share), length, 0.026, tile.between('3f6428', '6f9238'), -side * 0.06)
    tile.leaf((0.5, 0), 0, 0.99, 0.05, rgb('8a9a48'))
    return tile


def blades(seed, dark, light, count=70, high=0.92):
    tile = Tile(seed)
    for i in range(count):
        lean = tile.chance.uniform(-1, 1)
        length = high * tile.chance.uniform(0.45, 1) * (1 - 0.35 * abs(lean))
        tile.leaf((0.5 + 0.3 * lean, -0.02), 0.17 * lean, length, 0.026, tile.between(dark, light, i / count), tile.chance.normal(0.08 * lean, 0.07))
    return tile


def flowering(tile, count, radius, colours, petals):
    for i in range(count):
        head = (tile.chance.uniform(0.12, 0.88), tile.chance.uniform(0.42, 0.88))
        tile.stalk((0.5 + (head[0] - 0.5) * 0.6, 0), head, 0.012, rgb('5a7438'))
        tile.berry(head, radius, rgb(colours[i % len(colours)]) * tile.chance.uniform(0.88, 1.04), petals)
    return tile


def clipped():
    tile = Tile(12, '233a1a')
    for i in range(1500):
        tile.leaf(tile.chance.random(2), tile.chance.uniform(0, math.tau), 0.055, 0.034, tile.between('2c4a20', '5a7c36', i / 1500))
    return tile


def rough(seed, colour, paint):
    skin, tile = Surface(1, 1, colour, pixels=SIDE, seed=seed), Tile(seed, colour)
    paint(skin)
    skin.noise(0.05, 0.03)
    tile.colour = skin.colour
    return tile


def furrows(skin):
    skin.noise(0.05, 0.16, 0.02)
    ridges = np.abs(np.sin((skin.x + skin.relief + 0.008 * np.sin(skin.y * 23 + skin.x * 31)) * math.pi * 27))
    cracks = np.abs(np.sin((skin.y * 9 + 3 * np.sin(skin.x * 57)) * math.pi)) ** 0.3
    skin.colour *= (0.8 + 0.17 * ridges ** 0.7 * (0.6 + 0.4 * cracks))[..., None]


def flakes(skin):
    skin.noise(0.04, 0.12, 1)
    skin.noise(0.02, 0.05, 0.4)
    skin.fill(skin.relief > 0.45, 'b5ad8c')
    skin.fill(skin.relief < -0.6, '66634a')


def rings(skin):
    skin.colour *= (0.62 + 0.45 * ((skin.y * 8 + 0.2 * np.abs(np.sin(skin.x * math.pi * 6))) % 1) ** 0.5)[..., None]


def lichen(skin):
    skin.noise(0.08, 0.2, 1)
    skin.noise(0.06, 0.06, 0.6)
    skin.fill(skin.relief > 1.15, '94946c')
    skin.fill(np.abs(skin.relief + 0.5) < 0.05, shade=0.75)
    skin.grain(0.05)


def stalks(skin):
    for _ in range(1500):
        x, y = skin.chance.uniform(-0.1, 1, 2)
        skin.box(x, y, x + skin.chance.uniform(0.08, 0.3), y + 0.006, shade=skin.chance.uniform(0.8, 1.17))


def planks(skin):
    skin.stones(1, 0.135, 0.009, 0, 0.09, 0.45, shift=0)
    skin.colour *= (1 + 0.035 * np.sin(skin.y * 310 + 2.5 * np.sin(skin.x * 9 + skin.y * 40)))[..., None]


# The last two rows have no holes.
TILES = dict(
    lime=lambda: spray(1, '375428', '66863a', 215, 0.1, 0.07),
    plane=lambda: spray(2, '43602a', '74903e', 105, 0.1, 0.045, (-1.1, 1.1, -0.55, 0.55, 0)),
    apple=lambda: dotted(spray(3, '3a5828', '668a3e', 240, 0.095, 0.055), 7, 0.03, 'b8322a', 'dc6a34'),
    blossom=lambda: dotted(spray(4, '566a34', 'c98a98', 110, 0.09, 0.055), 170, 0.027, 'd98ca4', 'f6d4dc', 5),
    pine=lambda: needles(5, '24402a', '4a6c3c'),
    gorse=lambda: dotted(needles(6, '2f4424', '586c34'), 70, 0.017, 'c99a1c', 'ecc834', 4),
    frond=frond,
    crown=crown,
    grass=lambda: blades(9, '40562c', '6a8042'),
    straw=lambda: blades(10, '7e7044', 'b4a46e'),
    thrift=lambda: flowering(blades(11, '3a4e32', '586e42', 90, 0.42), 20, 0.055, ('d8709c', 'e89ab8', 'c85a8c'), 9),
    flowers=lambda: flowering(blades(12, '3a5428', '627c3e', 60, 0.62), 17, 0.046, ('f0ece0', 'e8c030', 'f0ece0', 'd04434', '7a78c8'), 6),
    clipped=clipped,
    bark=lambda: rough(13, '6a5846', furrows),
    flakes=lambda: rough(14, '8c8468', flakes),
    rings=lambda: rough(15, '94806a', rings),
    granite=lambda: rough(16, '77746e', lichen),
    hay=lambda: rough(17, 'b89c54', stalks),
    planks=lambda: rough(18, 'a08864', planks),
    bricks=lambda: rough(19, '8e5644', lambda skin: skin.stones(0.2, 1 / 14, 0.012, 0, 0.1, 1.45)),
)
ROUGH = ('bark', 'flakes', 'rings', 'granite', 'hay', 'planks', 'bricks')
DOWN = len(TILES) // ACROSS


def uv(tile, places):
    """Where places on a tile lie in the picture. Tiles without holes keep away from their rims, where far copies mix with the neighbour's."""
    number, rim = list(TILES).index(tile), 0.1 if tile in ('clipped', *ROUGH) else 0.008
    places = rim + np.array(places, float) * (1 - 2 * rim)
    return np.stack([number % ACROSS + places[..., 0], number // ACROSS + 1 - places[..., 1]], -1) / (ACROSS, DOWN)


def foliage(folder):
    """The colours, and what they are made of: leaves let the sun through, bark does not."""
    def joined(tiles): return np.vstack([np.hstack(tiles[row:row + ACROSS]) for row in range(0, len(tiles), ACROSS)])
    colours = np.round(np.clip(joined([paint().pixels() for paint in TILES.values()]), 0, 1) * 51) * 5
    surface = joined([np.tile((255 if name in ROUGH else 0, 235, 0), (16, 16, 1)) for name in TILES])
    for name, pixels in (('foliage.png', colours), ('foliage_surface.png', surface)):
        with open(os.path.join(folder, name), 'wb') as file:
            file.write(glb.png(pixels))
