"""What stands along the kerbs: trees, lamps, bins, hydrants, benches."""
import math
import numpy as np
from lib.fields import Grid, ball, box, cone, field, rod, smax
from lib.mesh import shape
from lib.model import Model, levels_of

TREE_LEVELS = (330, 64)


def crown(seed, centre, size, clumps, cell=0.1):
    """Clumps of leaves round a core, with a relief of twigs."""
    random = np.random.default_rng(seed)
    reach = np.array(size) * 1.25 + 0.5
    g = Grid(np.array(centre) - reach, np.array(centre) + reach, cell)
    solids = [ball(centre, np.array(size) * 0.72, 0.3)]
    for i in range(clumps):
        turn, up = i * 2.4, -0.75 + 1.6 * i / (clumps - 1)
        away = math.sqrt(max(0.05, 1 - min(1, abs(up)) ** 2)) * 0.72
        at = np.array(centre) + np.array(size) * (away * math.cos(turn), away * math.sin(turn), up * 0.72)
        solids.append(ball(at, np.array(size) * (0.44 + 0.12 * random.random()), 0.14))
    twigs = 0.1 * np.sin(g.X * 8.3 + seed + g.Z * 2) * np.sin(g.Y * 7.9 - g.Z) * np.sin(g.Z * 7.7 + g.X * 2)
    return g, field(g, solids, 0.5) + twigs


def tree(folder, name, seed, leaf, centre, size, trunk, clumps=11):
    """trunk: height at which it ends in the crown, and its radius on the ground."""
    g, F = crown(seed, centre, size, clumps)
    pieces = shape(F, g, 1350, leaf)
    high, thick = trunk
    wood = Grid((-0.9, -0.9, -0.3), (0.9, 0.9, high + 0.3), 0.045)
    limbs = [
        cone((0, 0, -0.25), (0.05, 0, high * 0.45), thick, thick * 0.7, 0.06), cone((0.05, 0, high * 0.45), (0, 0.05, high), thick * 0.7, thick * 0.4, 0.06),
        cone((0.04, 0, high * 0.5), (0.6, 0.15, high * 0.9), thick * 0.4, thick * 0.22, 0.06), cone((0.04, 0, high * 0.55), (-0.55, -0.2, high * 0.92), thick * 0.4, thick * 0.22, 0.06),
        ball((0, 0, 0), (thick * 1.7, thick * 1.6, 0.14), 0.14)]
    pieces += shape(field(wood, limbs), wood, 150, 'bark')
    model = Model(name)
    model.add('Body', levels_of(pieces, TREE_LEVELS, reach=1.2, ground=12))
    model.save(folder)


def tree1(folder):
    """A lime, as along most streets."""
    tree(folder, 'tree1', 1, 'leaf', (0, 0, 4.7), (1.9, 1.9, 2.2), (3.6, 0.17))


def tree2(folder):
    """A maple with lighter leaves and a wide crown."""
    tree(folder, 'tree2', 2, 'leaf_yellow', (0, 0, 4.9), (2.3, 2.2, 1.9), (3.7, 0.18), 13)


def tree3(folder):
    """A slim poplar."""
    tree(folder, 'tree3', 3, 'leaf', (0, 0, 5.4), (1.05, 1.05, 3.6), (2.6, 0.15), 12)


def palm(folder):
    """For the promenade: a leaning trunk and a fountain of long leaves."""
    g = Grid((-3.1, -3.1, 4.0), (3.4, 3.1, 7.4), 0.07)
    solids = []
    for i in range(13):
        turn, lift = i * 2.4, 0.7 - 0.45 * (i % 3)
        way = np.array([math.cos(turn), math.sin(turn)])
        middle, end = way * 1.3, way * 2.5
        solids.append(cone((0.3, 0, 6.3), (0.3 + middle[0], middle[1], 6.4 + lift), 0.13, 0.17, 0.05))
        solids.append(cone((0.3 + middle[0], middle[1], 6.4 + lift), (0.3 + end[0], end[1], 5.7 + lift * 0.5), 0.17, 0.06, 0.05))
    pieces = shape(field(g, solids), g, 1250, 'leaf')
    wood = Grid((-0.5, -0.5, -0.3), (0.8, 0.5, 6.6), 0.05)
    trunk = [cone((0, 0, -0.25), (0.1, 0, 3), 0.2, 0.15, 0.05), cone((0.1, 0, 3), (0.3, 0, 6.35), 0.15, 0.17, 0.05)]
    pieces += shape(field(wood, trunk) + 0.012 * np.sin(wood.Z * 26), wood, 170, 'bark')
    model = Model('palm')
    model.add('Body', levels_of(pieces, TREE_LEVELS, reach=1.2, ground=12))
    model.save(folder)


def lamp(folder):
    g = Grid((-0.2, -1.95, 0), (0.2, 0.2, 6.2), 0.028)
    post = [
        cone((0, 0, 0), (0, 0, 0.7), 0.12, 0.085, 0.03), cone((0, 0, 0.6), (0, 0, 5.2), 0.06, 0.045, 0.02), cone((0, 0, 5.2), (0, -0.35, 5.8), 0.045, 0.042, 0.03),
        cone((0, -0.35, 5.8), (0, -1.3, 5.98), 0.042, 0.038, 0.03), ball((0, -1.5, 5.97), (0.15, 0.34, 0.07), 0.02)]
    pieces = shape(field(g, post), g, 340, 'iron')
    glass = Grid((-0.2, -1.9, 5.8), (0.2, -1.1, 6.0), 0.02)
    pieces += shape(field(glass, [ball((0, -1.52, 5.93), (0.11, 0.26, 0.05), 0)]), glass, 50, 'lamp_glass')
    model = Model('lamp')
    model.add('Body', levels_of(pieces, (110, 36)))
    model.save(folder)


def bin(folder):
    g = Grid((-0.36, -0.36, 0), (0.36, 0.36, 1.1), 0.016)
    away, around = np.hypot(g.X, g.Y), np.arctan2(g.Y, g.X)
    body = smax(away - 0.27 - 0.03 * g.Z + 0.008 * (np.cos(around * 18) > 0.2), np.abs(g.Z - 0.46) - 0.42, 0.03)
    lid = np.maximum(smax(away - 0.325, np.abs(g.Z - 0.90) - 0.045, 0.03), -np.maximum(away - 0.15, 0.8 - g.Z))
    model = Model('bin')
    model.add('Body', levels_of(shape(body, g, 260, 'bin') + shape(lid, g, 150, 'iron'), (110, 36)))
    model.save(folder)


def hydrant(folder):
    g = Grid((-0.26, -0.26, 0), (0.26, 0.26, 0.85), 0.014)
    parts = [
        rod((0, 0, 0), (0, 0, 0.05), 0.17), rod((0, 0, 0.04), (0, 0, 0.55), 0.105), ball((0, 0, 0.60), (0.125, 0.125, 0.10), 0.01),
        rod((0, 0, 0.66), (0, 0, 0.74), 0.03), rod((-0.19, 0, 0.43), (0.19, 0, 0.43), 0.055), rod((0, -0.19, 0.38), (0, 0, 0.38), 0.07)]
    model = Model('hydrant')
    model.add('Body', levels_of(shape(field(g, parts), g, 400, 'hydrant'), (120, 36)))
    model.save(folder)


def bench(folder):
    """Slats on two iron frames; one sits looking along -y."""
    g = Grid((-0.95, -0.4, 0), (0.95, 0.42, 0.95), 0.02)
    slats = [box((0, -0.24 + i * 0.125, 0.44), (1.8, 0.1, 0.045), 0.01) for i in range(4)]
    slats += [box((0, 0.27 + i * 0.035, 0.56 + i * 0.125), (1.8, 0.045, 0.1), 0.01) for i in range(3)]
    pieces = shape(field(g, slats), g, 420, 'oak')
    frames = []
    for x in (-0.72, 0.72):
        frames += [
            cone((x, -0.26, 0), (x, -0.22, 0.4), 0.03, 0.03, 0.01), cone((x, 0.3, 0), (x, 0.2, 0.4), 0.03, 0.03, 0.01),
            cone((x, -0.26, 0.4), (x, 0.22, 0.4), 0.028, 0.028, 0.01), cone((x, 0.22, 0.4), (x, 0.38, 0.88), 0.028, 0.024, 0.01)]
    pieces += shape(field(g, frames), g, 260, 'iron')
    model = Model('bench')
    model.add('Body', levels_of(pieces, (160, 44)))
    model.save(folder)


MODELS = dict(tree1=tree1, tree2=tree2, tree3=tree3, palm=palm, lamp=lamp, bin=bin, hydrant=hydrant, bench=bench)
