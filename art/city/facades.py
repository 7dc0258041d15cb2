"""
House fronts. Each picture shows four rooms across and four storeys; the lowest is the ground floor, with its door in the second room.
FrontStyle.cs says where the windows of each are, so that the game can put sills and balconies on them.
"""
import numpy as np

from city.joinery import BLUE_GLASS, REVEAL, course, door, fanlight, pane, porthole, shutter, stroke, window
from city.paint import GLASS, Surface, rgb

BAY = 3.2
DOOR = 1.5 * BAY
SHIP_GREEN, CREAM, IRON, OLD_BRICK = "267a5c", "eee0c0", "2c3136", "b4684c"
TEAL_NEON, AMBER_NEON = "38f0dc", "ffb040"


def front(colour="f4f2ee", seed=1, rough=0.88): return Surface(4 * BAY, 4 * BAY, colour, rough, seed=seed)


def rooms():
    """Column, storey, left edge and floor of every room but the one with the door; storey 0 is the ground floor."""
    for storey in range(4):
        for column in range(4):
            if (column, storey) != (1, 0): yield column, storey, column * BAY, storey * BAY


def brickwork(seed):
    """The same bond as on walls without windows."""
    wall = front("e9dcd4", seed, 0.92)
    wall.stones(0.32, 0.1, 0.014, 0.01, 0.09, 1.1)
    wall.noise(0.04, 1.9)
    # Mortar takes less of the house's colour than bricks do.
    wall.tint[wall.relief < 0] = 0.8
    return wall


def brick_base(wall):
    base = wall.part(0, 0, wall.width, BAY)
    wall.fill(base, OLD_BRICK)
    wall.stones(0.32, 0.1, 0.014, 0.01, 0.09, 1.3, base)


def harbour_door(wall):
    """Ship green, beside one of the iron rings that the ropes of the old town ran through. The foot of the wall is dark with damp."""
    wall.colour *= (1 - 0.24 * np.clip(1 - wall.y / 0.5, 0, 1))[..., None]
    door(wall, DOOR, 1.15, SHIP_GREEN, CREAM)
    x = DOOR - 1.2
    wall.box(x - 0.17, 1.08, x + 0.17, 1.36, CREAM, 0.02, 0.8)
    wall.box(x - 0.05, 1.19, x + 0.05, 1.28, IRON, 0.06, 0.4)
    wall.fill(np.abs(np.hypot(wall.x - x, (wall.y - 1.1) * 1.25) - 0.14) < 0.028, IRON, 0.05, 0.4)


def bricks(seed=2):
    """Old Moorings: red brick with cream dressings, two sash windows a room, wall anchors."""
    wall = brickwork(seed)
    for column, storey, x, y in rooms():
        for left in (x + 0.45, x + 1.8):
            window(wall, left, y + 0.8, 0.95, 1.6, bars=(1, 2), sill=CREAM, lintel=CREAM)
            wall.box(left + 0.39, y + 2.42, left + 0.56, y + 2.74, CREAM, 0.05, 0.8)
        if storey and column % 2:
            for side in (-1, 1): wall.fill(stroke(wall, (x - 0.12 * side, y + 2.7), (x + 0.12 * side, y + 3), 0.045), IRON, 0.03, 0.5)
    for storey in (1, 2, 3): course(wall, storey * BAY + 0.02, storey * BAY + 0.14, CREAM, 0.03)
    harbour_door(wall)
    return wall


def plaster(seed=3):
    """Old Moorings: lime between tarred beams, on a ground floor of brick."""
    wall = front("f1ede4", seed)
    wall.noise(0.028, 1.6, 0.008)
    brick_base(wall)
    beam = "5a3426"
    for column, storey, x, y in rooms():
        if storey:
            for a in (0, 0.68, 2.52, BAY): wall.box(x + a - 0.08, y, x + a + 0.08, y + BAY, beam, 0.025, 0.75)
            for low, high in ((0, 0.2), (0.68, 0.8), (2.35, 2.48), (3.08, BAY)): wall.box(x, y + low, x + BAY, y + high, beam, 0.025, 0.75)
            for a, b in (((0.05, 0.8), (0.65, 2.35)), ((3.15, 0.8), (2.55, 2.35)), ((0.75, 0.2), (1.6, 0.7)), ((2.45, 0.2), (1.6, 0.7))):
                wall.fill(stroke(wall, (x + a[0], y + a[1]), (x + b[0], y + b[1]), 0.12), beam, 0.025, 0.75)
        window(wall, x + 0.76, y + 0.8, 1.68, 1.55, SHIP_GREEN if storey == 0 else "f2efe8", (3, 2), sill=None, lintel=None if storey else CREAM)
    harbour_door(wall)
    return wall


def shutters(seed=4):
    """Old Moorings: cream plaster, brick round the windows, ship-green shutters."""
    wall = front("f3efe6", seed)
    wall.noise(0.03, 1.2, 0.006)
    brick_base(wall)
    for column, storey, x, y in rooms():
        for a in np.arange(x + 0.9, x + 2.25, 0.11): wall.box(a, y + 2.53, a + 0.09, y + 2.8, rgb(OLD_BRICK) * wall.chance.uniform(0.9, 1.15), 0.02)
        window(wall, x + 1, y + 0.7, 1.2, 1.8, bars=(1, 2))
        for left in (x + 0.4, x + 2.24): shutter(wall, left, y + 0.7, 0.56, 1.8, "2f7d62")
    for storey in (1, 2, 3): course(wall, storey * BAY, storey * BAY + 0.12, OLD_BRICK, 0.03)
    harbour_door(wall)
    return wall


def rusticated(seed):
    wall = front("f2efe8", seed, 0.82)
    wall.noise(0.022, 1.8)
    wall.stones(1.28, 0.4, 0.035, 0.03, 0.02, 0.74, wall.part(0, 0, wall.width, BAY))
    return wall


def sash(seed=5):
    """The Stays: jointed stone below, high sash windows with hoods above."""
    wall = rusticated(seed)
    for column, storey, x, y in rooms():
        if storey:
            wall.box(x + 0.82, y + 0.4, x + 2.38, y + 2.7, "faf6ec", 0.03, 0.8)
            wall.box(x + 0.72, y + 2.66, x + 2.48, y + 2.72, shade=0.72)
            wall.box(x + 0.72, y + 2.72, x + 2.48, y + 2.86, "faf6ec", 0.08, 0.8)
        window(wall, x + 1, y + 0.55, 1.2, 2, bars=(1, 3), sill="faf6ec")
    door(wall, DOOR, 1.35, "2d3f5c", "faf6ec", 3, 0, 1.95)
    fanlight(wall, DOOR, 2.0, 0.62, "faf6ec", 5)
    course(wall, 4 * BAY - 0.16, 4 * BAY)
    return wall


def bay(seed=6):
    """The Stays: paired windows under round arches, with panels of slate below."""
    wall = rusticated(seed)
    for column, storey, x, y in rooms():
        for left in (x + 0.6, x + 1.7):
            window(wall, left, y + 0.7, 0.9, 1.65, bars=(0, 1), sill=None)
            ring = fanlight(wall, left + 0.45, y + 2.35, 0.45, "f2efe8")
            wall.fill((ring >= 0.47) & (ring < 0.6), "faf6ec", 0.04, 0.8)
            if storey: wall.box(left, y + 0.16, left + 0.9, y + 0.5, "707a8c", -0.02, 0.6)
        wall.box(x + 0.5, y + 0.6, x + 2.7, y + 0.7, "faf6ec", 0.05, 0.8)
    door(wall, DOOR, 1.4, "33383f", "faf6ec", 3)
    for storey in range(4): course(wall, (storey + 1) * BAY - 0.12, (storey + 1) * BAY)
    return wall


def curtain_wall(seed):
    wall = front("f4f6f8", seed, 0.35)
    for half, storey in np.ndindex(8, 4):
        x, y = half * BAY / 2, storey * BAY
        pane(wall, x, y + 0.6, x + BAY / 2, y + BAY, BLUE_GLASS)
        wall.box(x, y + 0.6, x + BAY / 2, y + BAY, shade=wall.chance.uniform(0.94, 1.05), relief=0, tint=0.8)
        wall.box(x, y, x + BAY / 2, y + 0.6, "587c9a", 0, 0.25, tint=0.8)
    return wall


def glass(seed=7):
    """The Masts: blue panes from floor to floor between white fins."""
    wall = curtain_wall(seed)
    for half in range(9):
        thick = 0.035 if half % 2 else 0.11
        wall.box(half * BAY / 2 - thick, 0, half * BAY / 2 + thick, wall.height, "f2f5f6", 0.06, 0.35)
    for storey in range(4): wall.box(0, storey * BAY + 0.56, wall.width, storey * BAY + 0.62, "d5dce0", 0.03, 0.35)
    return wall


def braced(seed=20):
    """The Masts: blue glass in a rigging of white steel."""
    wall = curtain_wall(seed)
    for half in range(9): wall.box(half * BAY / 2 - 0.025, 0, half * BAY / 2 + 0.025, wall.height, "35597a", 0.02, 0.35)
    for start, end in (((0, 0), (wall.width, wall.height)), ((wall.width, 0), (0, wall.height))):
        wall.fill(stroke(wall, start, end, 0.5), "f2f5f6", 0.1, 0.35)
    wall.box(0, 0, wall.width, 0.4, "f2f5f6", 0.1, 0.35)
    return wall


def steel(seed=8):
    """The Masts: bands of blue windows between bands of white steel."""
    wall = front("f3f5f6", seed, 0.42)
    wall.tint[:] = 0.25
    for column, storey in np.ndindex(4, 4):
        x, y = column * BAY, storey * BAY
        pane(wall, x, y + 0.9, x + BAY, y + 2.8, BLUE_GLASS)
        wall.recess[wall.part(x, y + 0.9, x + BAY, y + 2.8)] = REVEAL
        for step in (0, 1.6): wall.box(x + step, y + 0.9, x + step + 0.06, y + 2.8, "dfe5e8", -0.03, 0.4)
        for seam in (0, 1.6): wall.box(x + seam, y, x + seam + 0.018, y + 0.9, shade=0.82, relief=-0.01)
    return wall


def stone(seed=9):
    """Older offices: piers of pale stone from the pavement to the roof."""
    wall = front("f2f0ea", seed, 0.8)
    wall.stones(1.6, 0.8, 0.025, 0.012, 0.02, 0.85)
    for column, storey, x, y in rooms():
        wall.box(x + 0.6, y, x + 2.6, y + BAY, "6f8ca4", -0.06, 0.5)
        window(wall, x + 0.6, y + 0.72, 2, 2.3, "e4e9ec", (2, 0), 0.05, None, cloth=False, tones=BLUE_GLASS)
    door(wall, DOOR, 2, "3f4a50", "d9b04a", 1, 0.7, 2.5)
    return wall


def neon(wall, where, colour):
    wall.fill(where, colour, 0.06, 0.3)
    wall.glow[where] = 0.55


def bulbs(wall, y):
    course(wall, y - 0.14, y + 0.14, "1f6f6c", 0.05)
    neon(wall, np.hypot(wall.x % 0.4 - 0.2, wall.y - y) < 0.06, "ffd98a")


def theatre(seed=10):
    """Lantern Row: arched windows under teal neon, gilded ribs, rows of bulbs."""
    wall = front("f0ebe0", seed, 0.7)
    wall.noise(0.02, 1.4)
    for column, storey, x, y in rooms():
        window(wall, x + 0.8, y + 0.5, 1.6, 1.6, "1f6f6c", (2, 1), sill="e9dcb8")
        ring = fanlight(wall, x + 1.6, y + 2.1, 0.8, "1f6f6c", 5)
        wall.fill((ring > 0.82) & (ring < 1), "1f6f6c", 0.03, 0.5)
        if storey % 2: neon(wall, np.abs(ring - 0.91) < 0.035, TEAL_NEON)
    for x in np.arange(5) * BAY:
        wall.box(x - 0.18, 0, x + 0.18, wall.height, "f6ecd4", 0.08, 0.7)
        wall.box(x - 0.04, 0, x + 0.04, wall.height, "d9a83a", 0.1, 0.35)
    door(wall, DOOR, 2.2, "8a2f3a", "d9b04a", 2, 0.5, 2.3)
    bulbs(wall, BAY + 0.16)
    return wall


def revue(seed=21):
    """Lantern Row: glazed tiles, amber zigzags, upright strips of neon."""
    wall = front("e8ecea", seed, 0.35)
    wall.stones(0.4, 0.4, 0.015, 0.004, 0.035, 0.82, shift=0)
    for column, storey, x, y in rooms():
        wall.box(x + 0.55, y, x + 2.65, y + BAY, "1c3a40", -0.03, 0.4)
        for a in np.arange(x + 0.6, x + 2.55, 0.5):
            wall.fill(stroke(wall, (a, y + 0.1), (a + 0.25, y + 0.45), 0.08) | stroke(wall, (a + 0.25, y + 0.45), (a + 0.5, y + 0.1), 0.08), "e8a838", 0)
        window(wall, x + 0.65, y + 0.7, 1.9, 2.1, "e8b858", (2, 1), 0.05, None)
    for column in (0, 2): neon(wall, wall.part(column * BAY + 0.2, BAY, column * BAY + 0.26, wall.height), AMBER_NEON)
    for column in (2, 4): neon(wall, wall.part(column * BAY - 0.26, BAY, column * BAY - 0.2, wall.height), TEAL_NEON)
    door(wall, DOOR, 2, "1c3a40", "e8b858", 1, 0.6, 2.3)
    return wall


def works(seed=11):
    """The Kilns: sooty brick over glazed bottle-green tiles, wide iron windows under flat arches."""
    wall = brickwork(seed)
    runs = np.maximum(0, np.sin(wall.x * np.pi * 2.5) * np.sin(wall.x * np.pi * 0.47) + 0.2) * (wall.y / BAY % 1) ** 2
    wall.colour *= (1 - 0.3 * runs)[..., None]
    tiled = wall.part(0, 0, wall.width, BAY)
    wall.fill(tiled, "246a48", 0, 0.3)
    wall.stones(0.32, 0.16, 0.014, 0.006, 0.09, 0.7, tiled)
    for column, storey, x, y in rooms():
        window(wall, x + 0.5, y + 0.8, 2.2, 1.8, "3f8f66", (4, 2), 0.06, "a39a8b", cloth=False)
        for a in np.arange(x + 0.42, x + 2.7, 0.165):   # bricks on end
            wall.box(a, y + 2.63, a + 0.14, y + 2.9, rgb("b89a70") * wall.chance.uniform(0.8, 1.1), 0.02, 0.9)
    for storey in (1, 2, 3): course(wall, storey * BAY, storey * BAY + 0.2, "246a48", 0.03)
    door(wall, DOOR, 2.4, "3a3f3c", "8f8577", 4, 0.4, 2.6)
    return wall


def hotel(seed=12):
    """Long Sands: white fronts, french windows under striped blinds."""
    wall = front("f8f6f1", seed, 0.75)
    wall.noise(0.012, 1.5)
    for column, storey, x, y in rooms():
        window(wall, x + 0.65, y + 0.3, 1.9, 2.15, "ffffff", (2, 0), 0.07, None)
        for i, a in enumerate(np.arange(x + 0.5, x + 2.65, 0.2)): wall.box(a, y + 2.47, a + 0.2, y + 2.9, "fffdf6" if i % 2 else "3f9ac8", 0.1, 0.8)
    door(wall, DOOR, 1.8, "3f7fa6", "ffffff", 2, 0.7, 2.3)
    return wall


def lido(seed=22):
    """Long Sands: stripes of sand and white, wide windows and portholes."""
    wall = front("f8f6f1", seed, 0.75)
    wall.fill(wall.y % 0.8 < 0.4, "fcfaf4", 0.01)
    for column, storey, x, y in rooms():
        if column == 1: porthole(wall, x + 1.6, y + 1.6, 0.62, "3f9ac8")
        else: window(wall, x + 0.4, y + 0.8, 2.4, 1.6, "3f9ac8", (2, 0), 0.06, None)
    door(wall, DOOR, 1.8, "e0705a", "ffffff", 2, 0.7, 2.3)
    return wall


def boards(seed=13):
    """The Saucers: painted boards, square windows, white shutters."""
    wall = front("f6f4f0", seed, 0.7)
    step = 0.16
    wall.relief += (0.5 - (wall.y % step) / step) * 0.03
    wall.colour[(wall.y % step) < 0.022] *= 0.8
    for column, storey, x, y in rooms():
        wall.box(x + 0.82, y + 0.72, x + 2.38, y + 2.28, "ffffff", 0.03, 0.6)
        window(wall, x + 0.92, y + 0.8, 1.36, 1.38, "ffffff", (1, 1), 0.06, "ffffff")
        for left in (x + 0.4, x + 2.4): shutter(wall, left, y + 0.8, 0.4, 1.38, "fbfaf6")
    wall.box(0, 0, wall.width, 0.25, "b9b2a6", 0.02, 0.9)
    door(wall, DOOR, 1.05, "c9584a", "ffffff", 2, 0.25, 1.9)
    return wall


def villa(seed=14):
    """Crown Hill: white stucco, tall windows between dark green shutters, arches below."""
    wall = front("faf9f6", seed, 0.7)
    wall.stones(12.8, 0.4, 0.025, 0.02, 0, 0.86, wall.part(0, 0, wall.width, BAY))
    for column, storey, x, y in rooms():
        if storey == 0:
            window(wall, x + 0.9, y + 0.35, 1.4, 1.65, "ffffff", (1, 2), sill=None)
            ring = fanlight(wall, x + 1.6, y + 2, 0.7, "ffffff", 4)
            wall.fill((ring > 0.72) & (ring < 0.86), "e8dcc0", 0.04, 0.8)
            continue
        window(wall, x + 1.02, y + 0.6, 1.16, 1.9, "ffffff", (1, 2), sill="e8dcc0", lintel="e8dcc0")
        for left in (x + 0.44, x + 2.22): shutter(wall, left, y + 0.6, 0.54, 1.9, "2c5a3c")
    door(wall, DOOR, 1.5, "1f3f2c", "e8dcc0", 3, 0, 1.95)
    fanlight(wall, DOOR, 2.0, 0.7, "ffffff", 5)
    return wall


def cottage(seed=23, surround="606a78", paint="35507a"):
    """Patience Point: whitewashed rubble, small windows in surrounds of slate."""
    wall = front("f8f6f0", seed, 0.9)
    wall.stones(0.64, 0.32, 0.03, 0.012, 0.015, 0.92, shift=0.37)
    wall.noise(0.015, 0.4, 0.012)
    for column, storey, x, y in rooms():
        wall.box(x + 0.9, y + 0.7, x + 2.3, y + 2.2, surround, 0.02, 0.7)
        window(wall, x + 1.05, y + 0.85, 1.1, 1.2, "ffffff", (1, 1), sill=None)
    wall.box(0, 0, wall.width, 0.35, "3a3f48", 0.02, 0.8)
    door(wall, DOOR, 1, paint, surround, 2, 0, 1.75)
    return wall


def farm():
    """Upbeck: the same with barn-red woodwork."""
    return cottage(25, "9a3a30", "5b3d28")


def barn(seed=24):
    """Upbeck: upright boards, white frames, a wide braced gate."""
    wall = front("e8e2dc", seed, 0.85)
    wall.stones(0.32, 12.8, 0.025, 0.015, 0.06, 0.62)
    for column, storey, x, y in rooms(): window(wall, x + 1.1, y + 1.3, 1, 0.9, "f2efe6", (1, 1), 0.1, None, cloth=False)
    left, right = DOOR - 1.4, DOOR + 1.4
    for start, end in (((left, 0), (left, 2.6)), ((right, 0), (right, 2.6)), ((DOOR, 0), (DOOR, 2.6)), ((left, 2.6), (right, 2.6)),
                       ((left, 0), (DOOR, 2.6)), ((right, 0), (DOOR, 2.6)), ((left, 2.6), (DOOR, 0)), ((right, 2.6), (DOOR, 0))):
        wall.fill(stroke(wall, start, end, 0.14), "f2efe6", 0.03, 0.7)
    return wall


def panels(seed=15):
    """The Bunks: white cabins cast in one piece, with portholes on the stairs and balconies in signal colours."""
    wall = front("f8f7f3", seed, 0.8)
    wall.noise(0.012, 2.2)
    paints = ("d9503f", "2f6fb0", "e8b53a", "3f8f7a")
    for column, storey, x, y in rooms():
        if column == 1: porthole(wall, x + 1.6, y + 1.7, 0.55, "2f6fb0")
        elif storey and column % 2 == 0:
            window(wall, x + 0.4, y + 0.1, 2.4, 2.45, sill=None, bars=(2, 0))
            wall.box(x + 0.2, y + 0.05, x + 3.0, y + 1.05, paints[(column // 2 + storey) % 4], 0.06, 0.65)
            wall.recess[wall.part(x, y, x + BAY, y + 1.05)] = 0
        else: window(wall, x + 0.65, y + 0.9, 1.9, 1.45, bars=(1, 0))
    for seam in np.arange(5) * BAY:
        wall.box(seam - 0.02, 0, seam + 0.02, wall.height, shade=0.75, relief=-0.02)
        wall.box(0, seam - 0.02, wall.width, seam + 0.02, shade=0.75, relief=-0.02)
    wall.box(0, 0, wall.width, 0.6, "35507a", 0.01, 0.6)
    door(wall, DOOR, 1.5, "d9503f", "d9d6cc", 1, 0.5)
    return wall


def college(seed=16):
    """College Green: honey stone and ivy, tall narrow windows in threes with pointed heads."""
    wall = front("efe6d2", seed, 0.85)
    wall.stones(0.8, 0.4, 0.02, 0.012, 0.05, 0.82)
    wall.noise(0.035, 1.6)
    for x, y in wall.chance.normal((3 * BAY, 0), (0.8, 1.1), (5000, 2)):
        wall.box(x, abs(y) % 3, x + 0.08, abs(y) % 3 + 0.06, ("3f6a34", "4f8040", "2f5a2c")[wall.chance.integers(3)], wall.chance.uniform(0.02, 0.06))
    for column, storey, x, y in rooms():
        wall.box(x + 0.5, y + 0.55, x + 2.7, y + 2.75, "f6f0e0", 0.03, 0.8, tint=0.6)
        for left in x + 0.64 + np.arange(3) * 0.68:
            window(wall, left, y + 0.68, 0.56, 1.6, "4a4e54", (1, 3), 0.03, None, cloth=False)
            head = (wall.y > y + 2.28) & (wall.y < y + 2.64 - np.abs(wall.x - left - 0.28) * 1.25)
            wall.fill(head, np.array([0.18, 0.27, 0.34]), -0.06, GLASS)
            wall.recess[head] = REVEAL
    door(wall, DOOR, 1.6, "5b3d28", "f3ead6", 3, 0, 2.2)
    return wall


def shed(seed=17):
    """Ballast Quay: ribbed sheet with runs of rust, a strip of windows, wide yellow doors."""
    wall = front("eeece6", seed, 0.55)
    rib = (wall.x % 0.32) / 0.32
    wall.relief += 0.035 * (np.abs(rib - 0.5) < 0.22)
    wall.colour *= (1 - 0.16 * (np.abs(np.abs(rib - 0.5) - 0.24) < 0.05))[..., None]
    wall.noise(0.04, 2.4)
    streaks = np.maximum(0, np.sin(wall.x * 7.3) * np.sin(wall.x * 2.9) - 0.35) * (wall.y / BAY % 1)
    wall.colour *= 1 - streaks[..., None] * np.array([0.2, 0.45, 0.6])
    wall.box(0, 0, wall.width, 0.7, "9a968c", 0.04, 0.9)
    for column, storey, x, y in rooms():
        if storey % 2 or column == 3: window(wall, x + 0.1, y + 1.5, 3.0, 1, "55595a", (4, 0), 0.05, None, cloth=False)
    gate = wall.part(BAY - 0.2, 0, 2 * BAY + 0.2, 3.05)
    wall.fill(gate, np.where(((wall.x + wall.y)[gate] % 0.4 < 0.2)[..., None], rgb("e8b52a"), rgb(IRON)), 0.05, 0.5)
    wall.box(BAY + 0.05, 0, 2 * BAY - 0.05, 2.85, "dca82c", -0.04, 0.5)
    wall.recess[wall.part(BAY + 0.05, 0, 2 * BAY - 0.05, 2.85)] = REVEAL
    for slat in np.arange(0, 2.85, 0.16): wall.box(BAY + 0.05, slat, 2 * BAY - 0.05, slat + 0.03, shade=0.75)
    return wall


def container(seed=18):
    """A steel box for ships: 2.6 m high, its doors at the ends."""
    wall = Surface(12.2, 2.6, "f4f4f2", 0.55, 40, seed)
    rib = (wall.x % 0.28) / 0.28
    wall.relief += 0.04 * np.clip(1.6 - np.abs(rib - 0.5) * 5, 0, 1)
    wall.colour *= (0.86 + 0.14 * (np.abs(rib - 0.5) < 0.25))[..., None]
    for low, high in ((0, 0.16), (2.46, 2.6)): wall.box(0, low, 12.2, high, relief=0.06, shade=0.9)
    for left in (0, 12.06): wall.box(left, 0, left + 0.14, 2.6, relief=0.06, shade=0.88)
    wall.noise(0.06, 1.2)
    return wall


HOMES = (bricks, plaster, shutters, sash, bay, theatre, revue, works, hotel, lido, boards, villa, cottage, farm, barn, college)
OFFICES = (glass, braced, steel, stone, shed)
