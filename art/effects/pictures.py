"""Paints the pictures of smoke, flames, flashes and water: python3 art/effects/pictures.py (needs numpy, scipy and PIL).

A plain picture is grey with opacity. A relief holds its slope in red and green, in blue how deep and hot it is, and its density as opacity.
The effects in content/effects give the colours. The same script always gives the same bytes.
"""
from pathlib import Path

import numpy as np
from PIL import Image
from scipy.ndimage import gaussian_filter, map_coordinates

FOLDER = Path(__file__).parents[2] / 'content' / 'effects' / 'pictures'


def sheet(name, across, down, size, paint, seed):
    """paint(random, size) returns the channels of one picture, each from 0 to 1."""
    random = np.random.default_rng(seed)
    cells = [np.stack(paint(random, size), -1) for _ in range(across * down)]
    pixels = np.vstack([np.hstack(cells[row * across:][:across]) for row in range(down)])
    FOLDER.mkdir(parents=True, exist_ok=True)
    Image.fromarray((np.clip(pixels, 0, 1) * 255 + 0.5).astype(np.uint8)).save(FOLDER / f'{name}.png', optimize=True)


def plane(size):
    """x, y (up) and distance from the middle; 1 is the edge of the picture."""
    line = (np.arange(size) + 0.5) / size * 2 - 1
    x, y = np.meshgrid(line, -line)
    return x, y, np.hypot(x, y)


def smooth(low, high, value):
    t = np.clip((value - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def noise(random, octaves=4, roughness=0.5):
    """A function of x and y that wanders about 0 by about 1, turning once in a unit of length. It repeats after 16."""
    lattices = random.standard_normal((octaves, 16, 16))
    weights = roughness ** np.arange(octaves)
    return lambda x, y: sum(weight * map_coordinates(lattice, [y * 2 ** i, x * 2 ** i], order=3, mode='grid-wrap')
                            for i, (weight, lattice) in enumerate(zip(weights, lattices))) / np.linalg.norm(weights)


def relief(height, heat, density):
    down, right = np.gradient(height, 2 / len(height))
    length = np.sqrt(1 + right ** 2 + down ** 2)
    return 0.5 - 0.5 * right / length, 0.5 + 0.5 * down / length, heat, density


def plain(cover, light=1.0):
    return light + 0 * cover, cover


def scattered(random, count, reach):
    """Places in a disc."""
    angle, away = random.random(count) * 2 * np.pi, np.sqrt(random.random(count)) * reach
    return zip(np.cos(angle) * away, np.sin(angle) * away)


def stroke(x, y, start, end):
    """Distance from a line, and the share of its length at the nearest point."""
    way = np.subtract(end, start)
    along = np.clip(((x - start[0]) * way[0] + (y - start[1]) * way[1]) / (way @ way), 0, 1)
    return np.hypot(x - start[0] - along * way[0], y - start[1] - along * way[1]), along


# ---- smoke and fire

def billow(random, size):
    """Lumps that grow on lumps. The gas is hottest in the folds between them."""
    x, y, far = plane(size)
    bend, grain = noise(random, 4, 0.6), noise(random, 5, 0.62)
    x, y = x + 0.022 * bend(x * 4, y * 4), y + 0.022 * bend(x * 4 + 7, y * 4)
    dome = lambda cx, cy, radius: np.sqrt(np.clip(radius ** 2 - (x - cx) ** 2 - (y - cy) ** 2, 0, 1))
    height = dome(0, 0, 0.5)
    for count, reach, radius in (8, 0.48, 0.33), (26, 0.66, 0.18), (70, 0.74, 0.09), (160, 0.8, 0.045):
        under = height.copy()
        for cx, cy in scattered(random, count, reach):
            foot = under[int((1 - cy) / 2 * size), int((1 + cx) / 2 * size)]
            lump = dome(cx, cy, radius * random.uniform(0.7, 1.15))
            if foot > 0:
                height = np.maximum(height, np.where(lump > 0, foot - radius * 0.5 + lump, 0))
    soft = gaussian_filter(height, size / 110)
    inside = gaussian_filter((height > 0) * 1.0, size / 22)
    fold = (gaussian_filter(height, size / 18) / np.maximum(inside, 0.2) - soft) * 2.6 + (gaussian_filter(height, size / 60) - gaussian_filter(height, 1)) * 6
    licks = grain(x * 3.5 + 0.5 * bend(x * 3, y * 3 + 5), y * 3.5)
    heat = 0.2 + 0.45 * smooth(0.9, 0.05, far) + fold * smooth(0.1, 0.4, soft) + 0.1 * licks
    body = gaussian_filter((height > 0) * 1.0, size / 34)
    density = smooth(0.1, 1, body) * (0.3 + 0.75 * soft / soft.max() + 0.09 * grain(x * 5 + 3, y * 5)) * smooth(1, 0.9, far)
    return relief(gaussian_filter(height, size / 110) * 0.85, heat, density)


def wisp(random, size):
    """Thin smoke that the air has stirred."""
    x, y, far = plane(size)
    stir, cloud = noise(random, 3), noise(random, 5, 0.55)
    u, v = x + 0.16 * stir(x * 1.7, y * 1.7), y + 0.16 * stir(x * 1.7 + 5, y * 1.7 + 9)
    density = smooth(1, 0, np.hypot(u, v)) * np.clip(0.78 + 0.2 * cloud(u * 2.6, v * 2.6), 0, 1) * smooth(1, 0.75, far)
    return relief(gaussian_filter(density, size / 50) * 0.8, 0.15 + 0 * density, density)


def flames(frames):
    """The life of one tongue of fire: eddies climb through it, draw it out and tear it off."""
    eddies, ages = noise(np.random.default_rng(2), 3, 0.45), iter(np.linspace(0, 1, frames))

    def paint(_, size):
        x, y, _ = plane(size)
        age, up = next(ages), (y + 1) / 2
        climb = y * 1.5 - age * 2.2
        u = x + (0.03 + 0.19 * up) * eddies(x * 1.8, climb * 1.3)
        v = up + 0.1 * up * eddies(x * 4.2 + 6, climb + 4)
        width = 0.9 * np.sqrt(np.clip(v * 3.6, 0, 1)) * np.clip(1 - v, 0, 1) ** 0.85
        body = np.clip(1 - (u / np.maximum(width, 0.01)) ** 2, 0, 1) * (1 - 0.5 * up) * (1 + 0.22 * eddies(u * 4 + 3, climb * 1.4 + 9))
        body *= smooth(0, 0.34, up) * smooth(1, 0.88, up) * smooth(1, 0.85, np.abs(x))
        return relief(0 * body, body * 1.1, body * 1.15)
    return paint


def jet(random, size):
    """Gas that shoots out of a muzzle, from the side: a neck, a bulb, ragged tips."""
    x, y, _ = plane(size)
    up, streaks = (y + 1) / 2, noise(random, 3)
    width = np.interp(up, (0, 0.1, 0.36, 0.62, 1), (0.12, 0.3, 0.8, 0.5, 0.01))
    body = np.clip(1 - np.abs(x) / width + 0.3 * up ** 0.5 * streaks(x / (0.25 + up) * 4, up * 2.5), 0, 1)
    body *= smooth(0, 0.04, up) * smooth(1, 0.8, up) * smooth(1.25, 0.8, np.abs(x) / width)
    return relief(0 * body, body * (1.15 - 0.6 * up), body * 1.6)


def burst(random, size):
    """The same from ahead or from behind: petals."""
    x, y, far = plane(size)
    angle, petals, rags = np.arctan2(y, x), int(random.integers(5, 8)), noise(random, 3)
    reach = np.full_like(far, 0.3)
    for petal in range(petals):
        turn = np.abs((angle - (petal + random.uniform(-0.25, 0.25)) * 2 * np.pi / petals + np.pi) % (2 * np.pi) - np.pi)
        reach = np.maximum(reach, random.uniform(0.55, 0.92) * (1 - turn / random.uniform(0.55, 0.8)))
    body = np.clip(1 - far / reach * (1 + 0.12 * rags(x * 5, y * 5)), 0, 1)
    return relief(0 * body, body * 1.2, body * 2)


def scorch(random, size):
    x, y, far = plane(size)
    rays, blots = noise(random, 4, 0.7), noise(random)
    reach = 0.72 + 0.11 * rays(x / far * 3, y / far * 3)
    return plain(smooth(1.15, 0.2, far / reach + 0.07 * blots(x * 6, y * 6)) * smooth(1, 0.85, far))


def hole(random, size):
    """A bullet hole: dark, with a pale rim where the surface has chipped off."""
    x, y, far = plane(size)
    rags = noise(random, 3, 0.6)(x / far * 2, y / far * 2)
    deep, chipped = smooth(0.42, 0.3, far * (1 + 0.1 * rags)), smooth(0.8, 0.66, far * (1 + 0.22 * rags))
    return plain(np.maximum(deep, 0.85 * chipped), 0.9 - 0.85 * deep)


def shatter(random, size):
    """Cracks round a hole in a pane."""
    x, y, far = plane(size)
    cracks = np.zeros_like(far)
    for turn in (np.arange(11) + random.uniform(-0.3, 0.3, 11)) / 11 * 2 * np.pi:
        bend = turn + random.uniform(-0.3, 0.3)
        middle = np.array((np.cos(turn), np.sin(turn))) * random.uniform(0.35, 0.5)
        end = middle + np.array((np.cos(bend), np.sin(bend))) * random.uniform(0.2, 0.45)
        for start, stop in (((0, 0), middle), (middle, end)):
            away, _ = stroke(x, y, start, stop)
            cracks = np.maximum(cracks, smooth(0.05, 0.02, away))
    rings = smooth(0.04, 0.01, np.abs(far - 0.3 - 0.05 * noise(random)(x * 3, y * 3)))
    deep = smooth(0.16, 0.1, far)
    return plain(np.maximum.reduce([deep, cracks, 0.7 * rings, 0.35 * smooth(0.6, 0.2, far)]), 1 - 0.9 * deep)


def cracks(random, size):
    """Paving broken by something heavy: it has sunk in the middle, and cracks fork on their way out, joined by others across them."""
    x, y, far = plane(size)
    lines, joints = np.zeros_like(far), []
    for turn in (np.arange(10) + random.uniform(-0.3, 0.3, 10)) / 10 * 2 * np.pi:
        place, width, way = np.zeros(2), 0.034, [turn]
        for step in range(4):
            ways = [way[-1] + random.uniform(-0.45, 0.45)] + [way[-1] + random.choice((-0.9, 0.9))] * (random.random() < 0.4)
            for side in ways[::-1]:
                end = place + np.array((np.cos(side), np.sin(side))) * random.uniform(0.13, 0.25)
                away, _ = stroke(x, y, place, end)
                lines = np.maximum(lines, smooth(width, width * 0.45, away))
            place, width, way = end, width * 0.75, ways[:1]
            if step == 1:
                joints.append(place)
    for start, stop in zip(joints, joints[1:] + joints[:1]):
        if random.random() < 0.75:
            lines = np.maximum(lines, smooth(0.022, 0.01, stroke(x, y, start, stop)[0]))
    sunk = smooth(0.42, 0.36, far * (1 + 0.1 * noise(random, 2)(x, y)))
    return plain(np.maximum(lines * smooth(1, 0.85, far), 0.28 * sunk), 0.06)


# ---- liquids

def liquid(field, size):
    """Everything above 1 in a field is wet, and rounded at its rim."""
    density = smooth(0.55, 2.2, field)
    return relief(gaussian_filter(density, size / 90) * 0.05, 0 * density, density)


def drop(x, y, cx, cy, radius, long=1.0):
    return 2 * np.exp(-((x - cx) ** 2 + ((y - cy) / long) ** 2) / radius ** 2)


def splat(random, size):
    """A blob that flies apart into threads with a bead at each end."""
    x, y, far = plane(size)
    field = drop(x, y, 0, 0, 0.26) * (1 + 0.2 * noise(random)(x * 5, y * 5))
    for tip in scattered(random, 13, 0.8):
        away, along = stroke(x, y, (0, 0), tip)
        field += 1.3 * np.exp(-(away / (0.075 - 0.05 * along)) ** 2) * (1 - 0.45 * along) + drop(x, y, *tip, random.uniform(0.025, 0.05))
    for place in scattered(random, 16, 0.88):
        field += drop(x, y, *place, random.uniform(0.012, 0.03))
    return liquid(field * smooth(1, 0.92, far), size)


def spout(random, size):
    """Water thrown upward: a sheet at the foot that opens into fingers, holes and drops."""
    x, y, _ = plane(size)
    up, streaks = (y + 1) / 2, noise(random, 4, 0.6)
    fan = x / (0.3 + 0.62 * up)
    top = (0.62 + 0.13 * streaks(fan * 5, 0 * up)) * (1 - 0.55 * fan ** 2)
    density = smooth(0.06, -0.3, up - top) * smooth(1, 0.6, np.abs(fan)) * (0.68 + 0.17 * streaks(fan * 7 + 4, up * 3.5))
    for _ in range(70):
        lean, high = random.uniform(-0.85, 0.85), random.uniform(0.35, 0.93)
        density = np.maximum(density, 0.45 * drop(x, y, lean * (0.3 + 0.62 * high), high * (2 - 0.6 * lean ** 2) - 1, random.uniform(0.008, 0.022), 1.7))
    density *= smooth(0, 0.05, up)
    return relief(gaussian_filter(density, size / 90) * 0.09, 0.5 * (1 - density), density)


def foam(random, size):
    """Lace: it is thickest where two noises cross zero."""
    x, y, far = plane(size)
    coarse, fine = noise(random, 3), noise(random, 3)
    lace = 0.65 * np.exp(-np.abs(coarse(x * 3.5, y * 3.5)) * 1.6) + 0.4 * np.exp(-np.abs(fine(x * 8, y * 8)) * 1.6)
    return plain(lace * smooth(1, 0.35, far))


def ring(random, size):
    """A wave that runs outward, soft on its inner side."""
    x, y, far = plane(size)
    rough = noise(random)(x * 4, y * 4)
    return plain((0.35 * smooth(0.5, 0.9, far) + 0.65 * smooth(0.8, 0.9, far)) * smooth(0.97, 0.91, far) * (0.8 + 0.14 * rough))


# ---- light and signs

def glint(_, size):
    """A star of four rays."""
    x, y, far = plane(size)
    rays = np.exp(-np.abs(x) * 28) * smooth(1, 0, np.abs(y)) + np.exp(-np.abs(y) * 28) * smooth(1, 0, np.abs(x))
    return plain(np.clip(rays + np.exp(-(far * 5) ** 2), 0, 1) * smooth(1, 0.7, far))


def landing(_, size):
    """The place where an aircraft will stand: a ring in four parts round a spot."""
    x, y, far = plane(size)
    ring = smooth(0.03, 0, np.abs(far - 0.88) - 0.05) * smooth(0.06, 0.1, np.minimum(np.abs(x), np.abs(y)))
    ticks = smooth(0.03, 0, np.minimum(np.abs(x), np.abs(y)) - 0.03) * smooth(0.55, 0.58, far) * smooth(0.78, 0.75, far)
    return plain(np.maximum.reduce([ring, ticks, smooth(0.14, 0.1, far), 0.16 * smooth(0.88, 0.8, far)]))


def border(_, size):
    """A broad ring with a clean edge, which is still one when it lies flat far away."""
    _, _, far = plane(size)
    return plain(smooth(0.012, 0, np.abs(far - 0.92) - 0.045))


def danger(_, size):
    """A place on the ground to get away from: all of it is tinted, most at its broad edge."""
    _, _, far = plane(size)
    return plain(np.maximum(smooth(0.012, 0, np.abs(far - 0.92) - 0.05), (0.2 + 0.14 * far ** 2) * smooth(0.94, 0.93, far)))


def ray(_, size):
    """Light that stands on the ground and fades upward."""
    x, y, _ = plane(size)
    return plain(smooth(1, 0, np.abs(x)) ** 2 * smooth(1, -0.9, y) * smooth(-1, -0.9, y))


def streak(_, size):
    """A shot in flight: a bright head at the top and a tail."""
    x, y, _ = plane(size)
    return plain(smooth(1, 0.1, np.abs(x) / (0.65 + 0.35 * y)) * ((y + 1) / 2) ** 1.6 * smooth(1, 0.92, y))


def arc(random, size):
    """Sparks that jump outward from the middle, never straight."""
    x, y, far = plane(size)
    nearest = np.ones_like(far)
    for way in random.random() * 2 * np.pi + np.arange(3) * 2.1:
        at = np.zeros(2)
        for _ in range(8):
            turn = way + random.uniform(-1.1, 1.1)
            to = at + random.uniform(0.07, 0.17) * np.array([np.cos(turn), np.sin(turn)])
            nearest, at = np.minimum(nearest, stroke(x, y, at, to)[0]), to
    return plain((np.exp(-(nearest / 0.016) ** 2) + 0.12 * np.exp(-nearest / 0.06)) * smooth(1, 0.6, far))


def sign(*lines, width):
    def paint(_, size):
        x, y, _ = plane(size)
        away = np.min([stroke(x, y, *line)[0] for line in lines], axis=0)
        return plain(np.maximum(smooth(width + 0.03, width - 0.03, away), 0.25 * smooth(width + 0.2, width, away)))
    return paint


def star(_, size):
    x, y, far = plane(size)
    turn = np.abs((np.arctan2(x, y) + np.pi / 5) % (2 * np.pi / 5) - np.pi / 5)
    inside = 0.4 - far * np.cos(turn - 1.1)
    return plain(smooth(0, 0.05, inside), 0.55 + 0.45 * smooth(0.06, 0.14, inside))


def rotor(_, size):
    """What the eye makes of four fast blades with bright tips: a thin veil with a ring around it."""
    x, y, far = plane(size)
    ghost = np.cos(2 * np.arctan2(x, y)) ** 8
    cover = (0.17 + 0.16 * ghost) * smooth(0.03, 0.16, far)
    tip = smooth(0.885, 0.905, far) * smooth(0.992, 0.975, far)
    colour = [0.10 + (light - 0.10) * tip for light in (0.42, 0.20, 0.08)]
    return *colour, np.where(tip > 0, cover * (1 + 0.8 * tip), cover * smooth(0.90, 0.88, far))


def rope(_, size):
    """Three strands laid around each other; it repeats along x."""
    x, y, _ = plane(size)
    across = np.clip(y / 0.92, -1, 1)
    strand = ((x + 1) * 1.5 + np.arcsin(across) / np.pi * 1.6) % 1
    round_ = np.sqrt(1 - across ** 2)
    light = 0.30 + 0.70 * np.sin(np.pi * strand) ** 0.6 * (0.45 + 0.55 * round_) + 0.05 * np.sin(strand * 40)
    return plain(smooth(0.98, 0.88, np.abs(y)), np.clip(light, 0, 1))


# ---- soft shadows on the ground

def slab(x, y, wide, long, round_, blur):
    """A box with rounded corners that fades over a blur to each side of its rim. The width and length are halves."""
    u, v = np.abs(x) - wide + round_, np.abs(y) - long + round_
    away = np.hypot(np.maximum(u, 0), np.maximum(v, 0)) + np.minimum(np.maximum(u, v), 0) - round_
    return smooth(blur, -blur, away)


def shadows():
    """One cell for each ShadowPrototype, in their order. Cars fill two thirds of the width and five sixths of the length."""
    both = lambda one, other: 1 - (1 - np.clip(one, 0, 1)) * (1 - np.clip(other, 0, 1))
    wheels = lambda x, y, wide, long, size=0.12: sum(slab(np.abs(x) - wide, y - end * long, size, size + 0.06, size, size + 0.04) for end in (-1, 1))
    man = lambda x, y: smooth(0.98, 0.05, np.hypot(x, y)) ** 1.3
    shapes = iter((
        lambda x, y: slab(x, y, 0.8, 0.8, 0.1, 0.03),
        lambda x, y: both(0.7 * slab(x, y, 0.2, 0.72, 0.2, 0.24), 0.5 * slab(x, y - 0.15, 0.7, 0.14, 0.14, 0.22)),
        lambda x, y: both(0.6 * slab(x, y, 0.22, 0.6, 0.22, 0.36), 0.6 * wheels(x, y, 0, 0.6)),
        lambda x, y: both(0.35 * slab(x, y, 0.1, 0.6, 0.1, 0.36), 0.5 * wheels(x, y, 0, 0.6, 0.09)),
        lambda x, y: both(0.8 * slab(x, y, 0.58, 0.72, 0.34, 0.26), 0.6 * wheels(x, y, 0.52, 0.5)),
        lambda x, y: both(0.88 * slab(x, y, 0.62, 0.78, 0.16, 0.2), 0.6 * wheels(x, y, 0.54, 0.55)),
        man, man,
        lambda x, y: both(0.7 * slab(x, y, 0.62, 0.74, 0.12, 0.22), 0.8 * slab(np.abs(x) - 0.5, y, 0.13, 0.74, 0.1, 0.16)),
    ))

    def paint(_, size):
        x, y, _ = plane(size)
        return plain(np.clip(next(shapes)(x, y), 0, 1) * smooth(1, 0.88, np.maximum(np.abs(x), np.abs(y))))
    return paint


sheet('billow', 2, 2, 256, billow, 1)
sheet('wisp', 2, 2, 128, wisp, 8)
sheet('flame', 4, 4, 128, flames(16), 2)
sheet('jet', 2, 2, 128, jet, 9)
sheet('burst', 2, 2, 128, burst, 3)
sheet('scorch', 1, 1, 256, scorch, 10)
sheet('hole', 1, 1, 64, hole, 14)
sheet('shatter', 1, 1, 128, shatter, 15)
sheet('cracks', 1, 1, 256, cracks, 17)
sheet('splat', 2, 2, 128, splat, 4)
sheet('spout', 2, 2, 256, spout, 11)
sheet('foam', 2, 2, 192, foam, 12)
sheet('ring', 1, 1, 256, ring, 6)
sheet('border', 1, 1, 512, border, 0)
sheet('danger', 1, 1, 512, danger, 0)
sheet('landing', 1, 1, 256, landing, 0)
sheet('glint', 1, 1, 64, glint, 7)
sheet('ray', 1, 1, 64, ray, 0)
sheet('streak', 1, 1, 64, streak, 0)
sheet('arc', 2, 2, 128, arc, 13)
sheet('chevron', 1, 1, 64, sign(((-0.6, -0.25), (0, 0.35)), ((0, 0.35), (0.6, -0.25)), width=0.17), 0)
sheet('cross', 1, 1, 64, sign(((-0.5, 0), (0.5, 0)), ((0, -0.5), (0, 0.5)), width=0.2), 0)
sheet('star', 1, 1, 64, star, 0)
sheet('rotor', 1, 1, 256, rotor, 0)
sheet('rope', 1, 1, 64, rope, 0)
sheet('shadows', 3, 3, 64, shadows(), 0)
