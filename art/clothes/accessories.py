"""Things that hang on one bone: hats, masks, bracelets, gloves and what is carried on the back. Their origin is the bone's joint."""
import math
import numpy as np
from lib.fields import Grid, ball, box, common, cone, field, rod, shell, smax
from lib.mesh import painted, recut, shape, simpler, visible
from lib.model import Model
from people.body import HEAD, MID, arm, at, head, lid, rad, trunk
from people.cast.hero import himself
from people.hats import hat
from people.skeleton import ARM_DIR, PALM, place

ACCESSORIES = {}


def accessory(key, bone):
    """Marks a function that adds an accessory to the bare hero."""
    def add(make):
        def save(name, folder):
            who = himself()
            who.pieces = []
            make(who)
            joint = place(who.J, bone)
            close = painted(visible(who.pieces), 24, 0.08, ground=None)
            close.points = close.points - joint
            count = len(close.triangles)
            model = Model(name)
            model.add(name, [close, simpler(close, int(count * 0.45)), simpler(close, int(count * 0.2))])
            model.save(folder)
        ACCESSORIES[key] = save
        return make
    return add


# ---------- on the head; the crown leaves room for his hair ----------
def roomy(who, wide, tall, kind, colour, trim):
    hat(who, kind, colour, trim)
    rim = MID[2] + 0.062 * HEAD
    for piece in who.pieces:
        x, y, z = piece.points.T
        taller = 1 + (tall - 1) * np.clip((z - rim) / 0.02, 0, 1)
        piece.points = np.stack([x * wide, (y - 0.024) * wide + 0.024, (z - rim) * taller + rim], 1)


HATS = dict(Hat1=(1.15, 1.84, 'flat_cap', 'camel', 'camel'), Hat2=(1.23, 1.84, 'souwester', 'oilskin', 'oilskin'),
            Hat3=(1.33, 1.84, 'bobble', 'amber', 'slate'), Hat4=(1.10, 1.42, 'bowler', 'black', 'claret'))
for name, look in HATS.items():
    accessory('Clothes/Head/Hat/' + name, 'Head')(lambda who, look=look: roomy(who, *look))


@accessory('Clothes/Head/Hat/Hat5', 'Head')
def paper_boat(who):
    """Folded from the Lantern."""
    g = Grid((-0.0125, -0.22, 1.70), (0.16, 0.27, 2.00), 0.0058)
    low, y = MID[2] + 0.122, g.Y - 0.026
    hull = np.abs(g.X) - 0.122 * np.sqrt(np.clip(1 - (y / 0.185) ** 2, 0, 1)) + 0.30 * np.clip(g.Z - low, 0, 1)
    rim = common(shell(hull, 0.012), low - g.Z, g.Z - low - 0.055 - 1.1 * y**2)
    sail = common(np.abs(g.X) - 0.096 + 0.50 * np.clip(g.Z - low, 0, 1), low - g.Z, g.Z - low - 0.178 + 1.25 * np.abs(y))
    pieces = shape(np.minimum(rim, sail), g, 420, 'chalk', 'head', half=True)
    lines = lambda V: common(np.abs((V[:, 2] * 45) % 1 - 0.5) / 45 - 0.0036, np.abs(V[:, 1] - 0.026) - 0.06, low + 0.062 - V[:, 2])
    who.pieces += recut(pieces, lines, 'grey', edge=0.03)


@accessory('Clothes/Head/Hat/SciFiHelm', 'Head')
def deep_diver(who):
    """A brass ball with a round window."""
    g = Grid((-0.0125, -0.20, 1.46), (0.20, 0.22, 1.92), 0.0064)
    c = at(0, 0.012, 0.020)
    globe = np.sqrt(g.X**2 + (g.Y - c[1]) ** 2 + ((g.Z - c[2]) * 0.96) ** 2) - 0.168
    window = np.hypot(g.X, g.Z - c[2]) - 0.076
    F = smax(smax(shell(globe, 0.016), -np.maximum(window, g.Y), 0.003), 1.500 - g.Z, 0.003)
    ring = common(np.abs(window) - 0.010, np.abs(g.Y - c[1] + 0.152) - 0.020)
    bolts = field(g, [ball((0.150 * math.cos(a), c[1], c[2] + 0.162 * math.sin(a)), (0.012, 0.012, 0.012), 0) for a in (-0.5, 0.1, 0.7, 1.3)])
    who.add(np.minimum(np.minimum(F, ring), bolts), g, 900, 'brass', 'head', half=True)
    who.add(common(shell(globe + 0.002, 0.016), window - 0.004, g.Y), g, 120, 'skyglass', 'head', half=True)


@accessory('Clothes/Head/Hat/Arena_Solder_Helmet', 'Head')
def reserve_helmet(who):
    roomy(who, 1.10, 1.55, 'steel_helmet', 'reserve', 'leather')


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
BANDS = dict(Bracelet1=('sand', 'camel'), Bracelet2=('copper', 'brass'), Bracelet3=('chalk', 'red'), Bracelet4=('leather', 'gold'),
             Bracelet5=('camel', 'sand'),
             Bracelet6=('sea_glass', 'silver'), Bracelet7=('gold', 'claret'))


def band(who, sign, colour, trim, start=0.435, end=0.470, out=0.016):
    g = Grid((0.40, -0.08, 0.94), (0.60, 0.09, 1.20), 0.0034)
    sleeve = field(g, arm(who.p, who.J)) - out
    F = smax(shell(sleeve, 0.012), np.abs(who.along(g) - (start + end) / 2) - (end - start) / 2, 0.004)
    pieces = recut(shape(F, g, 220, colour), lambda V: np.abs(who.arm_at(V) - (start + end) / 2) - 0.006, trim, edge=0.01)
    who.pieces += pieces if sign > 0 else [piece.mirror() for piece in pieces]


for name, colours in BANDS.items():
    left = int(name[-1]) % 2 == 1
    accessory('Clothes/Accessory/' + name, 'LowerArm.L' if left else 'LowerArm.R')(lambda who, left=left,
        colours=colours: band(who, 1 if left else -1, *colours))


def hook(who, sign, colour, trim):
    """A docker's hook on a cuff."""
    band(who, sign, colour, trim, 0.36, 0.47, 0.018)
    wrist = who.J['Hand'] - ARM_DIR * 0.09 - PALM * 0.046
    bend = [wrist + ARM_DIR * (0.10 + 0.055 * math.sin(a)) - PALM * (0.035 - 0.045 * math.cos(a)) for a in np.linspace(-0.6, 3.4, 9)]
    g = Grid(np.min(bend, 0) - 0.05, np.max(bend, 0) + 0.05, 0.0040)
    pieces = shape(field(g, [cone(wrist, bend[0], 0.011, 0.009, 0.006)] + [cone(a, b, 0.009, 0.0075, 0.004) for a, b in zip(bend, bend[1:])]), g, 200,
                   'steel')
    who.pieces += pieces if sign > 0 else [piece.mirror() for piece in pieces]


accessory('Clothes/Accessory/Arena_Hook_Solder', 'LowerArm.R')(lambda who: hook(who, -1, 'reserve_dark', 'tab'))
accessory('Clothes/Accessory/Arena_Hook_Chemical', 'LowerArm.L')(lambda who: hook(who, 1, 'coal', 'mustard'))


# ---------- gloves: a stiff shell around the palm ----------
def glove(who, sign, colour, trim, size=1.0):
    w = who.J['Hand']
    g = Grid(w - 0.12, w + (0.15, 0.12, 0.10), 0.0046)
    palm = field(g, [ball(w + ARM_DIR * 0.050, (0.064 * size, 0.052 * size, 0.033 * size), 0.02, (0, 48, 0)),
                     cone(w - ARM_DIR * 0.050, w + ARM_DIR * 0.01, 0.046 * size, 0.036 * size, 0.02)])
    along = (g.X - w[0]) * ARM_DIR[0] + (g.Z - w[2]) * ARM_DIR[2]
    pieces = shape(smax(palm, along - 0.088, 0.004), g, 300, colour)
    pieces = recut(pieces, lambda V: (V - w) @ ARM_DIR + 0.030, trim, edge=0.015)
    knuckles = field(g, [ball(w + ARM_DIR * 0.078 - PALM * 0.026 * size + (0, y, 0), (0.012, 0.010, 0.012), 0.002)
                         for y in (-0.030, -0.010, 0.010, 0.030)])
    pieces += shape(knuckles, g, 120, trim)
    who.pieces += pieces if sign > 0 else [piece.mirror() for piece in pieces]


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


@accessory('Clothes/Parachutes/Jetpack', 'Chest')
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


@accessory('Clothes/SkateBoard/Default', 'Chest')
def fish_crate(who):
    """A lid of a fish crate on four small wheels."""
    g = Grid((-0.15, 0.08, 0.86), (0.15, 0.34, 1.60), 0.0066)
    y = BACK + 0.070
    planks = [box((x, y, 1.23), (0.062, 0.020, 0.66), 0.006) for x in (-0.066, 0, 0.066)]
    who.add(field(g, planks + [box((0, y - 0.014, z), (0.19, 0.016, 0.045), 0.004) for z in (1.00, 1.46)]), g, 300, 'oak')
    who.add(field(g, [rod((x - 0.014, y + 0.034, z), (x + 0.014, y + 0.034, z), 0.027, 0.006) for x in (-0.066, 0.066) for z in (1.00, 1.46)]), g,
            200, 'coral')


@accessory('Clothes/Accessory/SteelSuit', 'Chest')
def boiler_suit(who):
    """The boiler of a flying suit: copper, rivets and a gauge."""
    g = Grid((-0.0125, -0.26, 0.98), (0.27, 0.26, 1.50), 0.0070)
    body = field(g, trunk(who.p, who.J, 1.8)) - 0.042
    shoulder = who.J['UpperArm']
    F = common(shell(body, 0.016), 1.00 - g.Z, g.Z - 1.440, 0.105 - np.hypot(g.X - shoulder[0] - 0.030, (g.Z - shoulder[2] + 0.01) * 0.9))
    F = smax(F, -np.maximum(np.hypot(g.X, g.Y - 0.02) - 0.105, 1.38 - g.Z), 0.004)
    pieces = shape(F, g, 700, 'copper', half=True)
    who.pieces += recut(pieces, lambda V: np.minimum(np.abs(V[:, 2] - 1.06), np.abs(V[:, 2] - 1.30)) - 0.011, 'brass', edge=0.02)
    front = g.axes[1][np.argmax(body[2, :, int((1.19 - 0.98) / 0.0070)] < 0)]
    who.add(field(g, [rod((0, front + 0.010, 1.19), (0, front - 0.022, 1.19), 0.046, 0.004)]), g, 90, 'brass', half=True)
    who.add(field(g, [rod((0, front - 0.018, 1.19), (0, front - 0.028, 1.19), 0.037, 0.002)]), g, 50, 'dial', half=True)
