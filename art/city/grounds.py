"""What one walks and drives on, roofs, and plain walls."""
import numpy as np
from scipy.ndimage import gaussian_filter
from scipy.spatial import cKDTree

from city.paint import Surface


def wander(surface, steps, stride):
    """A crack: a line that staggers on in about one direction, also across the picture's rim."""
    x, y, turn = surface.chance.uniform(0, surface.width), surface.chance.uniform(0, surface.height), surface.chance.uniform(0, 2 * np.pi)
    turns = turn + np.repeat(surface.chance.normal(0, 0.7, steps), round(stride * surface.pixels))
    crack = np.zeros(surface.relief.shape, bool)
    rows, columns = y * surface.pixels + np.cumsum(np.sin(turns)), x * surface.pixels + np.cumsum(np.cos(turns))
    crack[rows.astype(int) % crack.shape[0], columns.astype(int) % crack.shape[1]] = True
    return crack


def asphalt():
    road = Surface(8, 8, "807f80", 0.9, 64, 31)
    road.noise(0.025, 2.0)
    road.noise(0.03, 0.5)
    road.noise(0.03, 0.11, 0.001)
    road.grain(0.06)
    for steps in (14, 9, 6): road.fill(wander(road, steps, 0.12), relief=-0.005, shade=0.8)
    return road


def road_paint():
    """White, with the asphalt showing where wheels have worn it."""
    paint = Surface(3.2, 3.2, "f4f4f4", 0.75, 80, 41)
    for cell, relief in ((0.8, 0.7), (0.15, 0.6), (0.04, 0.8)): paint.noise(0.02, cell, relief)
    paint.colour *= np.clip(1 - (paint.relief - 0.7) * 0.45, 0.45, 1)[..., None]
    paint.relief[:] = 0
    return paint


def paving():
    walk = Surface(4.8, 4.8, "c6c1b6", 0.86, 512 / 4.8, 32)
    walk.stones(0.8, 0.6, 0.016, 0.008, 0.045, 0.66)
    walk.noise(0.025, 1.2)
    walk.noise(0.018, 0.25)
    walk.grain(0.02)
    for steps in (7, 5, 5, 4): walk.fill(wander(walk, steps, 0.1), relief=-0.005, shade=0.74)
    for _ in range(26):   # what people drop
        spot = np.hypot(walk.x - walk.chance.uniform(0.1, 4.7), walk.y - walk.chance.uniform(0.1, 4.7)) < walk.chance.uniform(0.012, 0.03)
        walk.fill(spot, shade=0.78)
    return walk


def hardstanding():
    """Quays and aprons: bays of concrete with tar between them, and what lorries leave."""
    yard = Surface(8, 8, "c2beb4", 0.88, 64, 42)
    yard.stones(4, 4, 0.05, 0.008, 0.02, 0.55, shift=0)
    yard.noise(0.02, 1.4)
    yard.noise(0.018, 0.3)
    yard.grain(0.03)
    for _ in range(7):
        away = np.hypot(yard.x - yard.chance.uniform(0.6, 7.4), yard.y - yard.chance.uniform(0.6, 7.4)) / yard.chance.uniform(0.12, 0.5)
        yard.colour *= 1 - 0.13 * np.clip(1.3 - away - 0.15 * np.sin(yard.x * 17) * np.sin(yard.y * 13), 0, 1)[..., None]
    for steps in (16, 10, 7): yard.fill(wander(yard, steps, 0.12), relief=-0.005, shade=0.78)
    return yard


def cobbles():
    street = Surface(3.2, 3.2, "b3a89a", 0.8, 160, 33)
    row = np.floor(street.y / 0.16).astype(int)
    across = (street.x + (row % 2) * 0.1) / 0.2
    number = np.floor(across).astype(int) % 16
    shades = street.chance.normal(0, 0.1, (21, 17))
    dome = (1 - (2 * (across % 1) - 1) ** 4) * (1 - (2 * (street.y / 0.16 % 1) - 1) ** 4)
    street.colour *= ((0.55 + 0.45 * np.clip(dome * 2.2, 0, 1)) * (1 + shades[row, number]))[..., None]
    street.relief += 0.02 * dome
    street.grain(0.03)
    return street


def grass():
    """White where it is lit: the place gives the colour."""
    lawn = Surface(6.4, 6.4, "e4e6dc", 0.95, 80, 34)
    lawn.noise(0.015, 1.6)
    lawn.noise(0.035, 0.4)
    lawn.noise(0.06, 0.12)
    lawn.grain(0.09)
    # No squares of noise here: low sun would make a chequered cloth of them.
    lawn.relief += 0.0035 * swell(lawn, 0.16) + 0.0015 * swell(lawn, 0.06)
    lawn.steps = 90
    return lawn


def earth():
    sand = Surface(6.4, 6.4, "ebe7de", 0.95, 80, 35)
    sand.noise(0.03, 2.1, 0.01)
    sand.noise(0.03, 0.4, 0.006)
    sand.grain(0.025)
    for _ in range(170):
        pebble = np.hypot(sand.x - sand.chance.uniform(0, 6.4), sand.y - sand.chance.uniform(0, 6.4)) < sand.chance.uniform(0.012, 0.04)
        sand.fill(pebble, relief=0.012, shade=sand.chance.uniform(0.72, 1.12))
    return sand


def swell(surface, metres):
    """Soft chance of about this size, mostly from -1 to 1, that goes on across the picture's rim."""
    soft = gaussian_filter(surface.chance.normal(size=surface.relief.shape), metres * surface.pixels / 2, mode='wrap')
    return soft / soft.std()


def rock():
    """Cliffs: ragged slabs that each lean their own way, smaller ones broken out of them, and here and there an open cleft."""
    cliff = Surface(12.8, 12.8, "d6d3cc", 0.9, 40, 43)
    places = np.stack([along + 0.2 * swell(cliff, 0.8) + 0.04 * swell(cliff, 0.12) for along in (cliff.x, cliff.y)], -1)
    for count, rim, lean, shade in ((16, 0.45, 0.2, 0.06), (110, 0.14, 0.2, 0.045)):
        middles = cliff.chance.uniform(0, cliff.width, (count, 2))
        away, nearest = cKDTree(middles, boxsize=cliff.width).query(places % cliff.width, 2)
        slab, inside = nearest[..., 0], np.clip((away[..., 1] - away[..., 0]) / rim, 0, 1)
        off = (places - middles[slab] + cliff.width / 2) % cliff.width - cliff.width / 2
        cleft = (1 - inside) ** 3 * np.clip(swell(cliff, 0.9), 0, 1)
        cliff.relief += inside * (off * cliff.chance.normal(0, lean, (count, 2))[slab]).sum(-1) - cleft * rim / 3
        cliff.colour *= ((1 + cliff.chance.normal(0, shade, count)[slab]) * (1 - 0.4 * cleft))[..., None]
    cliff.noise(0.05, 1.6, 0.05)
    cliff.noise(0.04, 0.2, 0.012)
    cliff.grain(0.05)
    return cliff


def masonry():
    """Quays, plinths and bridges."""
    wall = Surface(6.4, 6.4, "d8d2c6", 0.88, 80, 36)
    wall.stones(1.28, 0.64, 0.03, 0.02, 0.045, 0.7)
    wall.noise(0.03, 1.5)
    wall.noise(0.025, 0.4, 0.004)
    return wall


def render():
    """Walls without windows."""
    wall = Surface(6.4, 6.4, "eeeae1", 0.9, 40, 37)
    wall.noise(0.025, 1.7)
    return wall


def brick():
    wall = Surface(6.4, 6.4, "e9dcd4", 0.92, 80, 38)
    # Pale joints would vanish under the colour of the house, and bricks of one shade would run together.
    wall.stones(0.32, 0.1, 0.016, 0.01, 0.08, 0.68)
    wall.noise(0.05, 1.9)
    return wall


def tiles():
    """Clay or slate, by the colour of the roof: round ridges running down, rows overlapping."""
    roof = Surface(3.2, 3.2, "f0eeea", 0.8, 160, 39)
    column, row = roof.x / 0.2 % 1, roof.y / 0.32 % 1
    shades = roof.chance.normal(0, 0.075, (11, 17))
    roof.colour *= (1 + shades[(roof.y / 0.32).astype(int), (roof.x / 0.2).astype(int)])[..., None]
    roof.relief += 0.03 * np.sin(column * np.pi) + 0.018 * (1 - row)
    roof.colour *= (0.66 + 0.34 * np.clip(np.sin(column * np.pi) * 1.9, 0, 1))[..., None]
    roof.colour[row < 0.09] *= 0.66
    return roof


def flat_roof():
    """Sheets of felt, rolled out side by side and lapped at their ends, with the patches, puddles and tar of thirty winters."""
    roof = Surface(6.4, 6.4, "dcdad4", 0.93, 80, 40)
    roof.noise(0.035, 1.8)
    roof.grain(0.045)
    shades = roof.chance.normal(0, 0.035, 4)
    for roll in range(4):
        left = roll * 1.6
        roof.box(left, 0, left + 1.6, 6.4, shade=1 + shades[roll])
        for lap in (1.1 + 1.7 * roll % 3.2, 4.3 + 1.7 * roll % 3.2):
            roof.box(left, lap % 6.4, left + 1.6, lap % 6.4 + 0.06, relief=0.006, shade=0.86)
    for seam in (0, 1.6, 3.2, 4.8): roof.box(seam, 0, seam + 0.09, 6.4, relief=0.008, shade=0.82)
    for left, low, width, height in ((0.5, 0.6, 0.8, 0.55), (3.5, 3.9, 1.0, 0.7), (5.1, 1.9, 0.6, 0.9)):
        roof.box(left - 0.05, low - 0.05, left + width + 0.05, low + height + 0.05, shade=0.78)
        roof.box(left, low, left + width, low + height, relief=0.007, shade=1.14)
    damp = swell(roof, 1.3)
    roof.colour *= (1 - 0.1 * np.clip(damp - 0.7, 0, 1) - 0.13 * np.exp(-((damp - 0.75) / 0.07) ** 2))[..., None]
    return roof


GROUNDS = {
    "asphalt": asphalt, "paving": paving, "cobbles": cobbles, "grass": grass, "earth": earth, "masonry": masonry, "render": render, "brick": brick,
    "tiles": tiles, "flat roof": flat_roof, "road paint": road_paint, "hardstanding": hardstanding, "rock": rock,
}
