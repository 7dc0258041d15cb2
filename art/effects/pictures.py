"""Paints the pictures of smoke, flames, flashes, drops and chips: python3 art/effects/pictures.py (needs numpy).

Every sheet is white or grey with opacity; the effects in content/effects give the colours. The same script always gives the same bytes.
"""
import struct
import zlib
from pathlib import Path

import numpy as np

FOLDER = Path(__file__).parents[2] / 'content' / 'effects' / 'pictures'


def save(name, light, cover):
    """Grey with opacity, both from 0 to 1."""
    pixels = (np.clip(np.stack([light, cover], -1), 0, 1) * 255 + 0.5).astype(np.uint8)
    height, width = light.shape
    rows = b''.join(b'\0' + row.tobytes() for row in pixels)

    def chunk(kind, data):
        return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))

    FOLDER.mkdir(parents=True, exist_ok=True)
    (FOLDER / f'{name}.png').write_bytes(b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', width, height, 8, 4, 0, 0, 0))
                                         + chunk(b'IDAT', zlib.compress(rows, 9)) + chunk(b'IEND', b''))


def noise(random, size, cells, octaves=4, roughness=0.55):
    """Clouds from 0 to 1: smooth random lattices, each finer and fainter than the last."""
    total, weight, sum_of_weights = np.zeros((size, size)), 1.0, 0.0
    for _ in range(octaves):
        lattice = random.random((cells + 2, cells + 2))
        at = np.linspace(0, cells, size, endpoint=False)
        whole, part = at.astype(int), at % 1
        part = part * part * (3 - 2 * part)
        rows = lattice[whole] * (1 - part)[:, None] + lattice[whole + 1] * part[:, None]
        total += weight * (rows[:, whole] * (1 - part) + rows[:, whole + 1] * part)
        sum_of_weights += weight
        weight, cells = weight * roughness, cells * 2
    return total / sum_of_weights


def circle(size):
    """x, y (down) and distance from the middle; 1 is the edge of the picture."""
    line = (np.arange(size) + 0.5) / size * 2 - 1
    x, y = np.meshgrid(line, line)
    return x, y, np.hypot(x, y)


def smooth(low, high, value):
    t = np.clip((value - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def sheet(name, across, down, size, paint, seed):
    random = np.random.default_rng(seed)
    cells = [paint(random, size) for _ in range(across * down)]
    join = lambda part: np.block([[cells[row * across + column][part] for column in range(across)] for row in range(down)])
    save(name, join(0), join(1))


def puff(random, size):
    """A billow: rounded lumps, lit from above, torn at the edge."""
    x, y, far = circle(size)
    height = np.zeros((size, size))
    for _ in range(16):
        angle, away, radius = random.random() * 2 * np.pi, random.random() ** 0.6 * 0.48, 0.26 + 0.26 * random.random()
        lump = 1 - ((x - np.cos(angle) * away) ** 2 + (y - np.sin(angle) * away) ** 2) / radius ** 2
        height = np.maximum(height, np.sqrt(np.clip(lump, 0, 1)) * radius * 1.9)
    height = height * 0.75 + noise(random, size, 5) * 0.45 * smooth(1, 0.3, far)
    cover = smooth(0.06, 0.95, height) * smooth(0.97, 0.5, far)
    slope = np.gradient(height, 2 / size, axis=0)
    light = 0.80 + 0.13 * np.clip(slope, -1.4, 1.4) + 0.10 * (height - 0.5)
    return light, cover


def flame(random, size):
    """A tongue of fire: full below, torn into wisps above."""
    x, y, _ = circle(size)
    up = (1 - y) / 2
    sway = (noise(random, size, 3, 2) - 0.5) * 0.8 * up
    width = 0.58 * np.sqrt(np.clip(up * 5, 0, 1)) * (1 - up) ** 0.75
    body = 1 - np.abs(x + sway) / np.maximum(width, 0.02)
    torn = noise(random, size, 5) * (0.35 + up * 1.1)
    cover = smooth(0.05, 0.75, body + 0.35 - torn) * smooth(0, 0.12, up) * smooth(1, 0.82, up)
    return 0.55 + 0.45 * smooth(0.2, 1, body), cover


def burst(random, size):
    """Gas that shoots out of a muzzle, seen from ahead."""
    x, y, far = circle(size)
    angle = np.arctan2(y, x)
    reach = np.full_like(far, 0.22)
    for _ in range(int(random.integers(5, 8))):
        way, length, width = random.random() * 2 * np.pi, 0.45 + 0.5 * random.random(), 0.10 + 0.16 * random.random()
        turn = np.abs((angle - way + np.pi) % (2 * np.pi) - np.pi)
        reach = np.maximum(reach, length * np.exp(-(turn / width) ** 2))
    cover = smooth(1.0, 0.15, far / reach * (0.75 + 0.5 * noise(random, size, 6)))
    return 0.6 + 0.4 * smooth(0.6, 0.0, far), cover


def drops(random, size):
    """A torn sheet of liquid with drops around it."""
    x, y, far = circle(size)
    cover = smooth(0.42, 0.58, noise(random, size, 4) * smooth(0.75, 0.1, far) * 1.25)
    for _ in range(14):
        angle, away, radius = random.random() * 2 * np.pi, 0.25 + 0.6 * random.random(), 0.02 + 0.06 * random.random()
        cover = np.maximum(cover, smooth(radius * 1.3, radius * 0.6, np.hypot(x - np.cos(angle) * away, y - np.sin(angle) * away)))
    return 0.75 + 0.25 * noise(random, size, 6), cover


def chip(random, size):
    """A broken piece with straight edges and a lighter face."""
    x, y, _ = circle(size)
    inside = np.full((size, size), 1.0)
    for corner in range(int(random.integers(4, 7))):
        way = corner * 2 * np.pi / 5 + random.random() * 0.7
        inside = np.minimum(inside, 0.3 + 0.25 * random.random() - (x * np.cos(way) + y * np.sin(way)))
    cut = random.random() * 2 * np.pi
    face = (x * np.cos(cut) + y * np.sin(cut)) > 0.1
    return np.where(face, 0.95, 0.6) - 0.15 * noise(random, size, 4), smooth(0, 0.06, inside)


def ring(random, size):
    """A wave that runs outward, soft on its inner side."""
    _, _, far = circle(size)
    return np.ones_like(far), smooth(0.45, 0.88, far) * smooth(0.98, 0.90, far) * (0.75 + 0.25 * noise(random, size, 8))


def glint(_, size):
    """A star of four rays."""
    x, y, far = circle(size)
    rays = np.exp(-np.abs(x) * 28) * smooth(1, 0, np.abs(y)) + np.exp(-np.abs(y) * 28) * smooth(1, 0, np.abs(x))
    return np.ones_like(far), np.clip(rays + np.exp(-(far * 5) ** 2), 0, 1) * smooth(1, 0.7, far)


sheet('smoke', 4, 2, 128, puff, 1)
sheet('flame', 4, 2, 128, flame, 2)
sheet('burst', 2, 2, 128, burst, 3)
sheet('drops', 2, 2, 128, drops, 4)
sheet('chips', 4, 2, 64, chip, 5)
sheet('ring', 1, 1, 128, ring, 6)
sheet('glint', 1, 1, 64, glint, 7)
