"""What grows in pots and beds, and what a market needs."""
import numpy as np
from lib.blocks import block, quad
from lib.fields import Grid, ball, box, cone, field, rod
from lib.mesh import painted, shape
from lib.model import Model, levels_of


def save(folder, name, pieces, budgets=(130, 30), afar=None, **light):
    """afar: simple pieces for a distance, where the model is made of flat sheets that can't be reduced."""
    model = Model(name)
    model.add('Body', [painted(pieces, **light), painted(afar, **light)] if afar else levels_of(pieces, budgets, **light))
    model.save(folder)


def leaves(g, places, colour, triangles, seed=0, bumps=0.03):
    """Low bushes: flattened balls with a relief of leaves."""
    F = field(g, [ball(place, size, 0.06) for place, size in places])
    return shape(F + bumps * np.sin(g.X * 23 + seed) * np.sin(g.Y * 21) * np.sin(g.Z * 24), g, triangles, colour)


def blossoms(g, random, count, low, high, height, colour, triangles, size=0.055):
    spots = [(random.uniform(low[0], high[0]), random.uniform(low[1], high[1]), height + random.uniform(-0.05, 0.07)) for _ in range(count)]
    return shape(field(g, [ball(at, (size, size, size * 0.8), 0) for at in spots]), g, triangles, colour)


def bed(folder):
    """A raised bed of boards, with two rows of bushes and flowers."""
    random = np.random.default_rng(4)
    g = Grid((-1.7, -0.8, 0), (1.7, 0.8, 1.0), 0.035)
    wood = block((-1.6, -0.7, 0), (1.6, 0.7, 0.34), 'tanleather', 'u') + block((-1.53, -0.63, 0.34), (1.53, 0.63, 0.36), 'leather', 'u')
    bushes = [((x, y, 0.42), (0.26, 0.24, 0.2 + 0.06 * random.random())) for y in (-0.33, 0.33) for x in np.linspace(-1.3, 1.3, 6)]
    save(folder, 'bed', wood + leaves(g, bushes, 'leaf', 420) + blossoms(g, random, 16, (-1.35, -0.5), (1.35, 0.5), 0.63, 'coral', 170), (160, 34))


def pot(folder):
    g = Grid((-0.45, -0.45, 0), (0.45, 0.45, 1.2), 0.025)
    clay = shape(field(g, [cone((0, 0, 0.03), (0, 0, 0.38), 0.17, 0.25, 0.02), rod((0, 0, 0.38), (0, 0, 0.46), 0.29, 0.02)]), g, 150, 'rust')
    random = np.random.default_rng(2)
    bush = leaves(g, [((0, 0, 0.7), (0.32, 0.3, 0.28))], 'leaf', 200)
    save(folder, 'pot', clay + bush + blossoms(g, random, 9, (-0.24, -0.24), (0.24, 0.24), 0.9, 'pink', 90, 0.05))


def thrift(folder):
    """A cushion with pink heads, as it grows on cliffs."""
    random = np.random.default_rng(9)
    g = Grid((-0.7, -0.6, -0.1), (0.7, 0.6, 0.45), 0.03)
    cushion = leaves(g, [((0, 0, 0.02), (0.5, 0.42, 0.14)), ((0.3, 0.16, 0), (0.3, 0.26, 0.12))], 'moss', 150)
    save(folder, 'thrift', cushion + blossoms(g, random, 15, (-0.4, -0.32), (0.45, 0.34), 0.23, 'rose', 150, 0.05), (90, 22))


def hedge(folder):
    g = Grid((-2.4, -0.7, -0.1), (2.4, 0.7, 1.5), 0.07)
    row = [((x, 0, 0.62), (0.75, 0.42, 0.68)) for x in np.linspace(-1.7, 1.7, 5)]
    save(folder, 'hedge', leaves(g, row, 'leaf', 420, bumps=0.05), (140, 28))


def cloth(corners, colour, droop=0.22):
    """A roof of cloth over four corners, with a hem all round."""
    corners = np.array(corners, float)
    pieces = [quad(corners, colour), quad(corners[::-1], colour)]
    for a, b in zip(corners, np.roll(corners, -1, 0)):
        hem = [a - (0, 0, droop), b - (0, 0, droop), b, a]
        pieces += [quad(hem, colour), quad(hem[::-1], colour)]
    return pieces


def stall(folder):
    """A market stall: a table of fruit under a striped roof."""
    pieces = block((-1.3, -0.6, 0.72), (1.3, 0.6, 0.8), 'oak', '') + block((-1.25, -0.55, 0), (1.25, 0.5, 0.72), 'leather', 'ut')
    for x in (-1.36, 1.3):
        for y, high in ((-0.85, 2.1), (0.62, 2.5)):
            pieces += block((x, y, 0), (x + 0.06, y + 0.06, high), 'oak', 'u')
    stripes = 8
    for i in range(stripes):
        a, b = (-1.55 + 3.1 * (i + k) / stripes for k in (0, 1))
        pieces += cloth([(a, -1.05, 2.08), (b, -1.05, 2.08), (b, 0.75, 2.58), (a, 0.75, 2.58)], 'red' if i % 2 else 'cream')
    g = Grid((-1.3, -0.6, 0.75), (1.3, 0.6, 1.15), 0.035)
    for i, colour in enumerate(('orange', 'lime', 'red', 'mustard')):
        x = -0.95 + i * 0.63
        pieces += block((x - 0.28, -0.5, 0.8), (x + 0.28, 0.4, 0.9), 'tanleather', 'u')
        fruit = [ball((x - 0.18 + 0.12 * (k % 4), -0.38 + 0.16 * (k // 4), 0.93), (0.075, 0.075, 0.07), 0.01) for k in range(20)]
        pieces += shape(field(g, fruit), g, 110, colour)
    roof = [(-1.55, -1.05, 2.08), (1.55, -1.05, 2.08), (1.55, 0.75, 2.58), (-1.55, 0.75, 2.58)]
    table = block((-1.3, -0.6, 0), (1.3, 0.6, 0.95), 'tanleather', 'ub')
    save(folder, 'stall', pieces, afar=[quad(roof, 'coral'), quad(roof[::-1], 'coral'), *table], reach=0.5)


def table(folder):
    """A café table under a sunshade, with three chairs."""
    g = Grid((-1.0, -1.0, 0), (1.0, 1.0, 1.0), 0.03)
    parts = [rod((0, 0, 0.7), (0, 0, 0.74), 0.45), rod((0, 0, 0), (0, 0, 0.04), 0.26)]
    pieces = shape(field(g, parts), g, 130, 'white') + block((-0.025, -0.025, 0), (0.025, 0.025, 2.5), 'white', 'u')
    for turn in (0.4, 2.5, 4.6):
        c, s = np.cos(turn), np.sin(turn)
        at = lambda x, y: (c * x - s * y, s * x + c * y)
        seat, back = at(0.72, 0), at(0.9, 0)
        pieces += shape(field(g, [
            box((*seat, 0.45), (0.4, 0.4, 0.04), turn=(0, 0, np.degrees(turn))), box((*back, 0.7), (0.04, 0.4, 0.36), turn=(0, 0, np.degrees(turn))),
            *[cone((*at(0.72 + x, y), 0), (*at(0.72 + x, y), 0.44), 0.02, 0.02, 0) for x in (-0.16, 0.16) for y in (-0.16, 0.16)]]), g, 90, 'teal')
    sides = 8
    rim = [(1.35 * np.cos(i * 2 * np.pi / sides), 1.35 * np.sin(i * 2 * np.pi / sides), 2.2) for i in range(sides + 1)]
    for i in range(sides):
        colour = 'amber' if i % 2 else 'white'
        panel = [rim[i], rim[i + 1], (0.02, 0, 2.62), (0, 0, 2.62)]
        pieces += [quad(panel, colour), quad(panel[::-1], colour)]
    save(folder, 'table', pieces, (200, 44), reach=0.5)


def crate(folder):
    """Two boxes of boards, one on the other."""
    pieces = []
    for x, y, low, size in ((0, 0, 0, 1.3), (0.16, 0.08, 1.3, 1.0)):
        a, b = size / 2, size / 2
        pieces += block((x - a + 0.03, y - b + 0.03, low), (x + a - 0.03, y + b - 0.03, low + size - 0.02), 'tanleather', 'u')
        for z in (low, low + size - 0.14):
            pieces += block((x - a, y - b, z), (x + a, y + b, z + 0.14), 'oak', '')
        for sx in (-1, 1):
            for sy in (-1, 1):
                cx, cy = x + sx * (a - 0.06), y + sy * (b - 0.06)
                pieces += block((cx - 0.065, cy - 0.065, low), (cx + 0.065, cy + 0.065, low + size), 'oak', 'ut')
    save(folder, 'crate', pieces, (90, 24), reach=0.4)


def barrel(folder):
    g = Grid((-0.5, -0.5, 0), (1.5, 0.9, 1.2), 0.03)
    pieces = []
    for x, y in ((0, 0), (0.98, 0.3)):
        pieces += shape(field(g, [cone((x, y, 0.32), (x, y, 0.78), 0.38, 0.38, 0.05), rod((x, y, 0.02), (x, y, 1.08), 0.34, 0.03)]), g, 150, 'walnut')
        pieces += shape(field(g, [rod((x, y, z), (x, y, z + 0.06), 0.385, 0.01) for z in (0.22, 0.8)]), g, 110, 'iron')
    save(folder, 'barrel', pieces, (150, 36))


MODELS = dict(bed=bed, pot=pot, thrift=thrift, hedge=hedge, stall=stall, table=table, crate=crate, barrel=barrel)
