"""Things that hang on one bone: hats, masks, bracelets, gloves and what is carried on the back. Their origin is the bone's joint."""
import math
import numpy as np
from lib.blocks import quad
from lib.fields import Grid, ball, box, common, cone, field, rod, shell, smax
from lib.mesh import painted, recut, shape, simpler, visible
from lib.model import Model
from lib.tubes import across, around, bent, tube, turned
from people.body import MID, at, head, lid, rad
from people.cast.hero import himself
from people.hats import hat
from people.skeleton import ARM_DIR, PALM, place

ACCESSORIES = {}
UP = (0, 0, 1)


def accessory(key, bone, crown=False, **nodes):
    """Marks a function that adds an accessory to the bare hero. crown: it covers his hair, which the game then presses down.

    nodes: named places on the left side; each gets an L and its mirror image an R.
    """
    def add(make):
        def save(name, folder):
            who = himself()
            make(who)
            joint = place(who.J, bone)
            close = painted(visible(who.pieces), 24, 0.08, ground=None)
            close.points = close.points - joint
            count = len(close.triangles)
            model = Model(name)
            node = model.add(name, [close, simpler(close, int(count * 0.45)), simpler(close, int(count * 0.2))])
            if crown:
                model.node('Crown', who.J['Top'] - joint, node)
            for point, place_left in nodes.items():
                for sign, side in ((1, 'L'), (-1, 'R')):
                    model.node(point + side, np.multiply(place_left, (sign, 1, 1)) - joint, node)
            model.save(folder)
        ACCESSORIES[key] = save
        return make
    return add


# ---------- on the head ----------
HATS = dict(Hat1=('flat_cap', 'claret', 'cream'), Hat2=('souwester', 'oilskin', 'oilskin'), Hat3=('bobble', 'amber', 'slate'),
            Hat4=('bowler', 'ship_green', 'gold'), Arena_Solder_Helmet=('steel_helmet', 'reserve', 'leather'))
for name, look in HATS.items():
    accessory('Clothes/Head/Hat/' + name, 'Head', crown=True)(lambda who, look=look: hat(who, *look))


@accessory('Clothes/Head/Hat/Hat5', 'Head', crown=True)
def paper_boat(who):
    """Folded from the Lantern: flat sheets, with a headline on the hull and columns on the sail."""
    keel = np.array([(0, -0.112, 0.052), (0.084, -0.045, 0.052), (0.088, 0.090, 0.046), (0, 0.156, 0.040)])
    rail = np.array([(0, -0.215, 0.160), (0.112, -0.050, 0.112), (0.116, 0.095, 0.108), (0, 0.255, 0.150)])
    peak = np.array([(0, 0.020, 0.262), (0, 0.021, 0.262)])
    for i in range(3):
        foot = [at(*keel[i]), at(*keel[i + 1])]
        hull, sail = foot + [at(*rail[i + 1]), at(*rail[i])], np.add(foot + [at(*peak[1]), at(*peak[0])], (0, 0, 0.040))
        sheets = [quad(hull, 'chalk'), quad(hull[::-1], 'chalk'), quad(sail, 'white')]
        sheets += printed(hull, [(0.38, 0.72)], 'coal' if i == 1 else 'red')
        sheets += printed(sail, [(up, up + 0.035) for up in (0.26, 0.35, 0.44, 0.53, 0.62)], 'grey')
        who.wear_pair(sheets)


def printed(corners, lines, colour):
    """Words on a sheet of four corners. lines: from and to which share of its height."""
    a, b, c, d = np.array(corners)
    above = 0.003 * quad(corners).normals[0]
    spot = lambda along, up: (a + (b - a) * along) * (1 - up) + (d + (c - d) * along) * up + above
    return [quad([spot(start, low), spot(end, low), spot(end, high), spot(start, high)], colour)
            for low, high in lines for start, end in ((0.12, 0.34), (0.40, 0.56), (0.62, 0.88))]


@accessory('Clothes/Head/Hat/SciFiHelm', 'Head', crown=True)
def deep_diver(who):
    """A ball, painted like a buoy, on a brass collar, with three barred windows and a valve."""
    centre, radius = at(0, 0.006, 0.014), 0.168
    globe = [(-radius * math.cos(a), radius * math.sin(a)) for a in np.linspace(0.7, math.pi, 10)]
    collar = [(-0.175, 0.06), (-0.175, 0.135), (-0.150, 0.135), (-0.144, 0.118), (-0.120, 0.118)]
    valve = [(0.16, 0.028), (0.185, 0.028), (0.185, 0.012), (0.200, 0.012), (0.200, 0.034), (0.210, 0.034), (0.210, 0)]
    who.pieces += [turned(centre, UP, globe, 20, 'teal'), turned(centre, UP, collar, 16, 'brass'), turned(centre, UP, valve, 8, 'brass')]
    for way, size in (((0, -1, 0), 0.082), ((1, -0.15, 0), 0.048), ((-1, -0.15, 0), 0.048)):
        way = np.array(way) / np.linalg.norm(way)
        who.pieces += [turned(centre, way, [(0.13, size + 0.018), (0.178, size + 0.018), (0.178, size), (0.168, size)], 14, 'brass'),
                       turned(centre, way, [(0.169, size), (0.172, 0)], 14, 'glass')]
        for along, aside in (across(way), across(way)[::-1]):
            for off in (-0.35, 0.35) if size > 0.05 else (0,):
                who.pieces.append(tube([centre + way * 0.177 + (along * end + aside * off) * size for end in (-1, 1)], 0.004, 4, 'brass'))


@accessory('Clothes/Head/Hat/Arena_Chemical_Helmet', 'Head')
def kiln_respirator(who):
    """A mask with two filters."""
    g = Grid((-0.0125, -0.22, 1.50), (0.13, 0.02, 1.74), 0.0044)
    skin = head(who.p, who.J, g, False)
    cover = common(skin - 0.012, -skin, g.Y + 0.030, g.Z - MID[2] + 0.016)
    nose = field(g, [cone((0, -0.110, 1.585), (0, -0.135, 1.578), 0.034, 0.026, 0.01)])
    who.add(smax(np.minimum(cover, np.maximum(nose, -skin)), 1.515 - g.Z, 0.003), g, 330, 'coal', 'head', half=True)
    who.add(field(g, [rod((0.048, -0.096, 1.575), (0.074, -0.142, 1.560), 0.026, 0.004)]), g, 90, 'mustard', 'head')
    who.pieces.append(who.pieces[-1].mirror())
    g = Grid((-0.0125, -0.10, 1.56), (0.15, 0.17, 1.72), 0.0050)
    strap = common(np.abs(head(who.p, who.J, g, False) - 0.015) - 0.0055, np.abs(g.Z - 1.605 - 0.35 * (g.Y + 0.05)) - 0.009, -0.050 - g.Y)
    who.add(strap, g, 120, 'mustard', 'head', half=True)


@accessory('Clothes/Head/Face/Mask1', 'Head')
def gull_mask(who):
    """White, with a beak."""
    p, eye = who.p, who.J['Eye']
    g = Grid((-0.0052, -0.215, 1.585), (0.105, 0.0, 1.745), 0.0030)
    skin = head(p, who.J, g)
    x, z = g.X - eye[0], g.Z - eye[2]
    mask = common(skin - 0.0085, -skin, np.abs(z - 0.004) - 0.034, g.Y + 0.030)
    hole = np.maximum(lid(p, x / 1.25, z / 1.25), g.Y - eye[1] + 0.006)
    who.add(smax(mask, -hole, 0.001), g, 420, 'gull', 'head', half=True)
    beak = field(g, [cone((0, -0.105, 1.640), (0, -0.170, 1.622), 0.021, 0.011, 0.01, (0.8, 1, 1)),
                     cone((0, -0.170, 1.622), (0, -0.184, 1.604), 0.011, 0.005, 0.01)])
    who.add(np.maximum(beak, -skin), g, 110, 'yellow', 'head', half=True)


@accessory('Clothes/Head/Face/Cyclops', 'Head')
def lighthouse_visor(who):
    """One lens, as on Patience Light."""
    g = Grid((-0.0100, -0.160, 1.60), (0.115, 0.06, 1.72), 0.0036)
    band = field(g, [ball(at(0, 0.016, 0.002), rad(0.096, 0.118, 0.120), 0.01)])
    height = np.abs(g.Z - MID[2] - 0.002)
    who.add(common(shell(band, 0.010), height - 0.026 + 0.10 * np.clip(g.Y + 0.05, 0, 0.1), g.Y - 0.035), g, 300, 'slate_dark', 'head', half=True)
    who.add(common(shell(band - 0.004, 0.010), height - 0.015, np.abs(g.X) - 0.060, g.Y), g, 120, 'sea_glass', 'head', half=True, light=lambda V: 0.9)


# ---------- on the left or right forearm ----------
WRIST = 0.512  # metres down the arm, just below every sleeve


def band(who, colour, start, end, radius, end_radius=None):
    """Around the left arm, between two distances down it."""
    profile = [(start, 0.02), (start, radius), (end, end_radius or radius), (end, 0.02)]
    who.pieces.append(turned(who.J['UpperArm'], ARM_DIR, profile, 12, colour))


def around_wrist(who, count, radius):
    """Places on a circle around the left wrist, each with its way outwards."""
    return [(who.J['UpperArm'] + ARM_DIR * WRIST + out * radius, out) for out in around(*across(ARM_DIR), count)]


def bead(middle, axis, radius, length, colour, sides=6):
    return turned(middle, axis, [(-length / 2, 0), (-length * 0.3, radius), (length * 0.3, radius), (length / 2, 0)], sides, colour)


def bracelet(number):
    """Odd ones are worn on the left."""
    def add(make):
        def worn(who):
            make(who)
            who.pieces = who.pieces if number % 2 else [piece.mirror() for piece in who.pieces]
        return accessory(f'Clothes/Accessory/Bracelet{number}', 'LowerArm.L' if number % 2 else 'LowerArm.R')(worn)
    return add


@bracelet(1)
def rope_band(who):
    for start, colour in ((0, 'cream'), (math.pi, 'navy')):
        places = around_wrist(who, 28, 0.043)
        way = [spot + 0.007 * (out * math.cos(start + i * math.pi / 2) + ARM_DIR * math.sin(start + i * math.pi / 2)) for i, (spot, out) in enumerate(places)]
        who.pieces.append(tube(way + way[:1], 0.0072, 4, colour))


@bracelet(2)
def copper_band(who):
    band(who, 'copper', WRIST - 0.016, WRIST + 0.016, 0.047)
    who.pieces += [bead(spot, out, 0.006, 0.010, 'brass') for spot, out in around_wrist(who, 8, 0.047)]


@bracelet(3)
def ticket_band(who):
    band(who, 'red', WRIST - 0.010, WRIST + 0.010, 0.044)
    for i, (spot, out) in enumerate(around_wrist(who, 7, 0.047)):
        aside = np.cross(ARM_DIR, out) * 0.013
        end = spot + ARM_DIR * 0.040 + out * 0.010
        corners, colour = [spot - aside, spot + aside, end + aside, end - aside], ('chalk', 'mint', 'rose')[i % 3]
        who.pieces += [quad(corners, colour), quad(corners[::-1], colour)]


@bracelet(4)
def bell_band(who):
    band(who, 'claret', WRIST - 0.010, WRIST + 0.010, 0.044)
    bell = [(0, 0), (0.004, 0.007), (0.016, 0.009), (0.022, 0.014), (0.018, 0)]
    who.pieces += [turned(spot, ARM_DIR + out * 0.8, bell, 6, 'gold') for spot, out in around_wrist(who, 7, 0.045)]


@bracelet(5)
def cork_band(who):
    band(who, 'navy', WRIST - 0.003, WRIST + 0.003, 0.050)
    cork = [(-0.018, 0), (-0.018, 0.011), (0.018, 0.009), (0.018, 0)]
    who.pieces += [turned(spot, ARM_DIR, cork, 6, 'sand' if i % 2 else 'camel') for i, (spot, _) in enumerate(around_wrist(who, 10, 0.043))]


@bracelet(6)
def sea_glass_band(who):
    band(who, 'silver', WRIST - 0.004, WRIST + 0.004, 0.045)
    who.pieces += [bead(spot, ARM_DIR + out * 0.3 * (-1) ** i, 0.012, 0.024 + 0.005 * (i % 3), 'sea_glass', 5)
                   for i, (spot, out) in enumerate(around_wrist(who, 9, 0.045))]


@bracelet(7)
def founders_band(who):
    band(who, 'claret', WRIST - 0.010, WRIST + 0.010, 0.045)
    for edge in (-0.013, 0.013):
        band(who, 'gold', WRIST + edge - 0.004, WRIST + edge + 0.004, 0.049)
    who.pieces += [bead(spot, out, 0.013, 0.014, 'gold', 8) for spot, out in around_wrist(who, 4, 0.048)]


def hook(who, sign, colour, trim):
    """A docker's hook on a bracer that is wide enough for any sleeve."""
    band(who, colour, 0.36, 0.48, 0.079, 0.066)
    for start, radius in ((0.372, 0.081), (0.455, 0.072)):
        band(who, trim, start, start + 0.014, radius)
    root = who.J['Hand'] - ARM_DIR * 0.13 - PALM * 0.079
    bend = [root + ARM_DIR * (0.19 + 0.050 * math.sin(a)) - np.array([0, 0.045, 0]) * (1 - math.cos(a)) for a in np.linspace(0, 3.3, 8)]
    who.pieces += [tube([root, *bend], 0.010, 6, 'silver'), turned(bend[-1], -ARM_DIR, [(0, 0.010), (0.045, 0)], 6, 'silver'),
                   bead(root, PALM, 0.020, 0.030, 'steel')]
    who.pieces = who.pieces if sign > 0 else [piece.mirror() for piece in who.pieces]


accessory('Clothes/Accessory/Arena_Hook_Solder', 'LowerArm.R')(lambda who: hook(who, -1, 'reserve_dark', 'tab'))
accessory('Clothes/Accessory/Arena_Hook_Chemical', 'LowerArm.L')(lambda who: hook(who, 1, 'coal', 'mustard'))


# ---------- gloves: a stiff shell around the palm ----------
def glove(who, sign, colour, trim, size=1.0):
    w = who.J['Hand']
    g = Grid(w - 0.12, w + (0.15, 0.12, 0.10), 0.0046)
    palm = field(g, [ball(w + ARM_DIR * 0.050, (0.064 * size, 0.052 * size, 0.033 * size), 0.02, (0, 48, 0)),
                     cone(w - ARM_DIR * 0.050, w + ARM_DIR * 0.01, 0.046 * size, 0.036 * size, 0.02)])
    along = (g.X - w[0]) * ARM_DIR[0] + (g.Z - w[2]) * ARM_DIR[2]
    band(who, trim, 0.455, 0.515, 0.062 * size, 0.050 * size)
    pieces = who.pieces + shape(smax(palm, along - 0.088, 0.004), g, 300, colour)
    knuckles = field(g, [ball(w + ARM_DIR * 0.078 - PALM * 0.026 * size + (0, y, 0), (0.012, 0.010, 0.012), 0.002)
                         for y in (-0.030, -0.010, 0.010, 0.030)])
    pieces += shape(knuckles, g, 120, trim)
    who.pieces = pieces if sign > 0 else [piece.mirror() for piece in pieces]


accessory('Clothes/Accessory/ElectroGlove', 'Hand.R')(lambda who: glove(who, -1, 'shell_mint', 'copper'))
accessory('Clothes/Accessory/HerculesGlove', 'Hand.L')(lambda who: glove(who, 1, 'tanleather', 'brass', 1.22))


# ---------- on the back ----------
BACK = 0.175  # how far behind the middle a pack begins


@accessory('Clothes/Parachutes/Infantry', 'Chest')
def bedsheet(who):
    """Rolled, with the laundry mark showing."""
    g = Grid((-0.0125, 0.08, 1.02), (0.22, 0.34, 1.44), 0.0068)
    roll = field(g, [rod((-0.165, BACK + 0.050, 1.30), (0.165, BACK + 0.050, 1.30), 0.066, 0.030),
                     box((0, BACK + 0.036, 1.17), (0.26, 0.10, 0.22), 0.035, 0.01)])
    pieces = shape(roll, g, 330, 'white', half=True)
    who.pieces += recut(pieces, lambda V: np.abs(np.abs(V[:, 0]) - 0.090) - 0.013, 'leather', edge=0.02)


@accessory('Clothes/Parachutes/Glider', 'Chest')
def kite_wing(who):
    """Folded: two sticks and a lot of amber cloth."""
    g = Grid((-0.0125, 0.08, 0.90), (0.25, 0.34, 1.66), 0.0074)
    cloth = field(g, [cone((0.035, BACK + 0.030, 1.56), (0.130, BACK + 0.045, 1.00), 0.032, 0.052, 0.02, (1, 0.6, 1)),
                      cone((0, BACK + 0.030, 1.46), (0, BACK + 0.04, 1.12), 0.050, 0.050, 0.03, (1, 0.7, 1))])
    who.add(cloth, g, 330, 'amber', half=True, tint=lambda V: np.clip(np.abs(V[:, 0]) * 6, 0, 1))
    who.add(field(g, [cone((0.020, BACK + 0.050, 1.62), (0.165, BACK + 0.066, 0.95), 0.0105, 0.0105, 0.002)]), g, 80, 'walnut', half=True)


HANDLE = (0.27, -0.26, 1.13)


@accessory('Clothes/Parachutes/Jetpack', 'Chest', Hand=HANDLE, Nozzle=(0.085, BACK + 0.075, 1.02))
def kettle_pack(who):
    """Steam. Two copper kettles back to back, and a gauge."""
    g = Grid((-0.0125, 0.08, 0.94), (0.22, 0.38, 1.54), 0.0068)
    tank = [ball((0.085, BACK + 0.075, 1.26), (0.078, 0.076, 0.150), 0.01), cone((0.085, BACK + 0.075, 1.40), (0.085, BACK + 0.075, 1.450), 0.030,
        0.022, 0.01)]
    who.add(field(g, tank + [box((0, BACK + 0.030, 1.26), (0.18, 0.05, 0.20), 0.012)]), g, 420, 'copper', half=True)
    nozzle = field(g, [cone((0.085, BACK + 0.075, 1.10), (0.085, BACK + 0.075, 1.02), 0.024, 0.050, 0.004)])
    who.add(smax(nozzle, 1.018 - g.Z, 0.002), g, 130, 'brass', half=True)
    who.add(field(g, [rod((0, BACK + 0.055, 1.30), (0, BACK + 0.120, 1.30), 0.034, 0.004)]), g, 70, 'brass', half=True)
    who.add(field(g, [rod((0, BACK + 0.115, 1.30), (0, BACK + 0.126, 1.30), 0.027, 0.002)]), g, 40, 'dial', half=True)
    below = np.subtract(HANDLE, (0, 0, 0.08))
    who.wear_pair([tube(bent([(0.13, BACK + 0.06, 1.19), (0.27, BACK, 1.05), below, HANDLE], 0.05, 2), 0.010, 5, 'brass'),
                   turned(below, UP, [(0.03, 0), (0.03, 0.017), (0.13, 0.017), (0.14, 0)], 6, 'rubber')])


@accessory('Clothes/SkateBoard/Default', 'Chest')
def fish_crate(who):
    """A lid of a fish crate on four small wheels."""
    g = Grid((-0.16, 0.18, 0.68), (0.16, 0.38, 1.60), 0.0066)
    y, axles = BACK + 0.050, (0.87, 1.41)
    planks = [box((x, y, 1.14), (0.080, 0.022, 0.84), 0.006) for x in (-0.084, 0, 0.084)]
    who.add(field(g, planks + [box((0, y + 0.030, z), (0.17, 0.046, 0.050), 0.004) for z in axles]), g, 340, 'oak')
    who.add(field(g, [rod((x - 0.018, y + 0.062, z), (x + 0.018, y + 0.062, z), 0.037, 0.006) for x in (-0.106, 0.106) for z in axles]), g, 220, 'coral')
