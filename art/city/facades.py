"""House fronts. Each picture shows four rooms across and four storeys; the lowest is the ground floor with its door."""
import numpy as np

from city.paint import Surface, rgb

BAY = 3.2
CURTAINS = ("E6DCC8", "D9C4A4", "C9A08C", "DCCB9F")


def front(colour="f4f2ee", seed=1, rough=0.88): return Surface(4 * BAY, 4 * BAY, colour, rough, seed=seed)


def storeys():
    """Column, storey, left edge and floor of every room; storey 0 is the ground floor."""
    for storey in range(4):
        for column in range(4): yield column, storey, column * BAY, storey * BAY


def pane(wall, left, low, right, high):
    """Glass, dark and bluish, so that the rooms behind it can shine through; curtains and blinds are warm."""
    where = wall.part(left, low, right, high)
    up = ((wall.y[where] - low) / (high - low))[..., None]
    glass = np.array([0.07, 0.11, 0.16]) * (1 - up) + np.array([0.20, 0.29, 0.37]) * up
    slant = (wall.x[where] - left) * 0.8 + wall.y[where] - low
    glass = glass + (((slant % 1.9) > 1.15) & ((slant % 1.9) < 1.6))[..., None] * 0.035
    wall.fill(where, glass, -0.09, 0.06)


def curtain(wall, left, low, right, high):
    if wall.chance.random() > 0.5: return
    tint = rgb(CURTAINS[wall.chance.integers(4)]) * 0.72
    if wall.chance.random() < 0.4: wall.box(left, high - wall.chance.uniform(0.2, 0.55) * (high - low), right, high, tint, -0.09, 0.7)
    else:
        width = wall.chance.uniform(0.14, 0.28) * (right - left)
        for a, b in ((left, left + width), (right - width, right)):
            wall.box(a, low, b, high, tint, -0.09, 0.7)
            for fold in np.arange(a, b, 0.07): wall.box(fold, low, fold + 0.025, high, shade=0.86)


def window(wall, left, low, width, height, frame="f2efe8", bars=(1, 1), edge=0.06, sill="ddd6c8", lintel=None, reveal=0.05, cloth=True):
    """A hole in the wall with a shadow round it, frame, bars and sill. Bars count across and up."""
    right, high = left + width, low + height
    wall.box(left - reveal, low, right + reveal, high + reveal, shade=0.62)
    wall.box(left, low, right, high, frame, -0.05, 0.5)
    inner = left + edge, low + edge, right - edge, high - edge
    pane(wall, *inner)
    if cloth: curtain(wall, *inner)
    for i in range(1, bars[0] + 1):
        x = left + width * i / (bars[0] + 1)
        wall.box(x - 0.022, low, x + 0.022, high, frame, -0.055, 0.5)
    for i in range(1, bars[1] + 1):
        y = low + height * i / (bars[1] + 1)
        wall.box(left, y - 0.022, right, y + 0.022, frame, -0.055, 0.5)
    if sill:
        wall.box(left - 0.14, low - 0.24, right + 0.14, low - 0.09, shade=0.74)
        wall.box(left - 0.12, low - 0.1, right + 0.12, low + 0.01, sill, 0.07, 0.8)
    if lintel: wall.box(left - 0.14, high + 0.02, right + 0.14, high + 0.24, lintel, 0.04, 0.8)


def door(wall, left, low, width, height, colour, frame="ece6da", panels=3, light=0.45):
    wall.box(left - 0.16, low, left + width + 0.16, low + height + 0.2, frame, 0.05, 0.75)
    wall.box(left, low, left + width, low + height, colour, -0.06, 0.45)
    high = low + height
    if light:
        pane(wall, left + 0.08, high - light, left + width - 0.08, high - 0.07)
        high -= light + 0.05
    for half in (0, 1):
        a = left + half * width / 2
        for i in range(panels):
            step = (high - low - 0.2) / panels
            wall.box(a + 0.08, low + 0.14 + i * step, a + width / 2 - 0.06, low + 0.06 + (i + 1) * step, shade=0.84, relief=-0.085)
    wall.box(left + width / 2 - 0.012, low, left + width / 2 + 0.012, high, shade=0.6)
    wall.box(left + width / 2 + 0.05, low + 1.0, left + width / 2 + 0.1, low + 1.14, "c9a24a", 0, 0.3)


def course(wall, low, high, colour=None, relief=0.05, tint=1):
    """A band of stone along the whole front, with its shadow."""
    wall.box(0, low - 0.09, wall.width, low, shade=0.8)
    if colour: wall.box(0, low, wall.width, high, colour, relief, 0.8)
    else: wall.box(0, low, wall.width, high, relief=relief, tint=tint, shade=1.07)


def plaster(seed=3):
    """Old town: uneven lime on thick walls, small windows, ship-green doors."""
    wall = front("f1ede4", seed)
    wall.noise(0.028, 1.6, 0.008)
    wall.noise(0.018, 0.4, 0.003)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1: door(wall, x + 1.0, y, 1.15, 2.35, "2f6b57", light=0.35)
        elif storey == 0: window(wall, x + 1.05, y + 0.95, 1.0, 1.25, bars=(1, 1), edge=0.07, lintel="d8c8a8")
        else: window(wall, x + 1.05, y + 0.8, 1.05, 1.55, bars=(1, 2), edge=0.07)
    wall.box(0, 0, wall.width, 0.42, shade=0.8)
    return wall


def shutters(seed=4):
    """Painted shutters, half of them open, and flower boxes."""
    wall = front("f3efe6", seed)
    wall.noise(0.035, 1.2, 0.006)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1: door(wall, x + 0.95, y, 1.3, 2.5, "3c6f68", light=0.5)
        elif storey == 0: window(wall, x + 0.9, y + 0.85, 1.4, 1.6, bars=(2, 1), lintel="efe6d2")
        else:
            window(wall, x + 1.02, y + 0.5, 1.16, 2.05, bars=(1, 2), lintel="f5eedd")
            for left in (x + 0.42, x + 2.2):
                wall.box(left, y + 0.42, left + 0.62, y + 0.5, shade=0.75)
                wall.box(left, y + 0.5, left + 0.58, y + 2.55, "4f8577", 0.035, 0.6)
                for slat in range(19): wall.box(left + 0.06, y + 0.58 + slat * 0.102, left + 0.52, y + 0.62 + slat * 0.102, "3a6a5e", 0.015)
            if (column + storey) % 2:   # geraniums
                wall.box(x + 0.95, y + 0.3, x + 2.25, y + 0.5, "7b4f34", 0.1, 0.8)
                for _ in range(46):
                    a, b = x + wall.chance.uniform(0.96, 2.2), y + wall.chance.uniform(0.44, 0.68)
                    wall.box(a, b, a + 0.07, b + 0.06, ("4f7f3f", "5f9048", "c9453a", "d96a58")[wall.chance.integers(4)], 0.1, 0.9)
    for storey in (1, 2, 3): course(wall, storey * BAY - 0.06, storey * BAY + 0.1, relief=0.04)
    return wall


def sash(seed=5):
    """Tall town houses: smooth stone below, high sash windows with hoods above."""
    wall = front("f2efe8", seed, 0.82)
    wall.noise(0.025, 1.8)
    wall.stones(1.28, 0.64, 0.035, 0.03, 0.02, 0.78, wall.part(0, 0, wall.width, BAY))
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1: door(wall, x + 0.9, y, 1.35, 2.6, "2d3f5c", panels=3, light=0.5)
        elif storey == 0: window(wall, x + 0.95, y + 0.75, 1.3, 1.95, bars=(1, 1), reveal=0.09)
        else:
            tall = (0, 2.35, 2.15, 1.8)[storey]
            wall.box(x + 0.8, y + 0.36, x + 2.4, y + 0.55 + tall + 0.1, relief=0.03, shade=1.05)
            window(wall, x + 1.0, y + 0.45, 1.2, tall, bars=(1, 1), sill="f5f2ea")
            high = y + 0.45 + tall
            wall.box(x + 0.72, high + 0.1, x + 2.48, high + 0.16, shade=0.72)
            wall.box(x + 0.72, high + 0.16, x + 2.48, high + 0.3, relief=0.11, shade=1.08)
            if storey == 1:   # a little iron balcony
                wall.box(x + 0.75, y + 0.3, x + 2.45, y + 0.42, "d9d4c8", 0.12, 0.7)
                for bar in np.arange(x + 0.8, x + 2.45, 0.13): wall.box(bar, y + 0.42, bar + 0.025, y + 1.15, "2c3136", 0.1, 0.4)
                wall.box(x + 0.75, y + 1.13, x + 2.45, y + 1.19, "2c3136", 0.12, 0.4)
    course(wall, BAY - 0.1, BAY + 0.12)
    course(wall, 4 * BAY - 0.26, 4 * BAY, relief=0.08)
    return wall


def bay(seed=6):
    """The other kind of town house: paired windows under round arches, corners of darker stone."""
    wall = front("efebe2", seed, 0.82)
    wall.noise(0.03, 1.5)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1: door(wall, x + 0.9, y, 1.4, 2.5, "6d2f2a", light=0.5)
        else:
            for left in (x + 0.62, x + 1.68):
                window(wall, left, y + 0.6, 0.9, 1.8, bars=(0, 1), sill=None, reveal=0.07)
                centre = left + 0.45
                ring = np.hypot(wall.x - centre, wall.y - (y + 2.4))
                arch = (wall.y > y + 2.4) & (ring < 0.45)
                wall.fill(arch, "f2efe8", -0.05, 0.5)
                wall.fill(arch & (ring < 0.38), np.array([0.2, 0.29, 0.37]), -0.09, 0.06)
                wall.fill((wall.y > y + 2.4) & (ring >= 0.47) & (ring < 0.62), relief=0.05, shade=1.08)
            wall.box(x + 0.5, y + 0.48, x + 2.7, y + 0.6, "e6dfcf", 0.08, 0.8)
    for storey in range(4): course(wall, (storey + 1) * BAY - 0.14, (storey + 1) * BAY, relief=0.05)
    return wall


def glass(seed=7):
    """Office towers: panes from floor to floor, thin bright fins."""
    wall = front("9fb9c8", seed, 0.3)
    wall.tint[:] = 0.6
    for half in range(8):
        for storey in range(4):
            x, y = half * BAY / 2, storey * BAY
            pane(wall, x, y + 0.62, x + BAY / 2, y + BAY)
            where = wall.part(x, y + 0.62, x + BAY / 2, y + BAY)
            up = ((wall.y[where] - y) / BAY)[..., None]
            wall.colour[where] = np.array([0.30, 0.44, 0.54]) * (1 - up) + np.array([0.55, 0.74, 0.84]) * up + wall.chance.normal(0, 0.02)
            wall.relief[where], wall.tint[where] = 0, 0.55
            wall.box(x, y, x + BAY / 2, y + 0.62, "54697a", 0.01, 0.3, tint=0.5)
            if wall.chance.random() < 0.25: wall.box(x + 0.06, y + BAY - wall.chance.uniform(0.4, 1.5), x + BAY / 2 - 0.06, y + BAY - 0.05, "b9b2a2", 0, 0.6)
    for half in range(8): wall.box(half * BAY / 2 - 0.045, 0, half * BAY / 2 + 0.045, wall.height, "e4e9ec", 0.09, 0.35)
    wall.box(wall.width - 0.045, 0, wall.width, wall.height, "e4e9ec", 0.09, 0.35)
    for storey in range(4): wall.box(0, storey * BAY + 0.56, wall.width, storey * BAY + 0.64, "d5dce0", 0.06, 0.35)
    return wall


def steel(seed=8):
    """Office towers in white: bands of windows between bands of steel."""
    wall = front("f3f5f6", seed, 0.42)
    for column, storey, x, y in storeys():
        wall.box(x, y + 0.95, x + BAY, y + 1.02, shade=0.7)
        pane(wall, x, y + 1.0, x + BAY, y + 2.75)
        if wall.chance.random() < 0.5: wall.box(x + 0.1, y + 2.75 - wall.chance.uniform(0.2, 1.1), x + BAY - 0.1, y + 2.75, "d6cdb8", -0.09, 0.7)
        for step in (0, 0.8, 1.6, 2.4): wall.box(x + step - 0.03, y + 1.0, x + step + 0.03, y + 2.75, "56626b", -0.03, 0.4)
        for seam in (0, 1.6): wall.box(x + seam, y + 2.78, x + seam + 0.018, y + BAY + 0.95, shade=0.82, relief=-0.01)
    for storey in range(4): wall.box(0, storey * BAY + 2.72, wall.width, storey * BAY + 2.8, shade=0.6)
    return wall


def stone(seed=9):
    """Older offices: piers of pale stone from the pavement to the roof."""
    wall = front("ece7dc", seed, 0.8)
    wall.stones(1.6, 0.8, 0.025, 0.012, 0.03, 0.85)
    wall.noise(0.03, 2)
    for column, storey, x, y in storeys():
        wall.box(x + 0.65, y, x + 2.55, y + BAY, "8d8678", -0.12, 0.6)
        window(wall, x + 0.72, y + (0.1 if storey == 0 else 0.72), 1.76, 2.4 if storey else 2.85, "3f4a50", (2, 1), 0.05, None)
        wall.box(x + 0.65, y, x + 0.72, y + BAY, shade=0.6)
    course(wall, BAY - 0.2, BAY + 0.05, relief=0.1)
    return wall


def theatre(seed=10):
    """Lantern Row: tall arched windows, gilded ribs, panels of colour."""
    wall = front("f0ebe0", seed, 0.7)
    wall.noise(0.02, 1.4)
    for column, storey, x, y in storeys():
        if storey == 0 and column in (1, 2): door(wall, x + 0.5, y, 2.2, 2.55, "8a2f3a", "d9b04a", 2, 0.6)
        elif storey == 0: window(wall, x + 0.55, y + 0.7, 2.1, 1.9, "2b3a3f", (2, 0), sill="d9b04a")
        else:
            window(wall, x + 0.75, y + 0.5, 1.7, 1.75, "2f6f6c", (2, 1), sill="e9dcb8")
            ring = np.hypot(wall.x - x - 1.6, wall.y - (y + 2.25))
            arch = (wall.y > y + 2.25) & (ring < 0.85)
            wall.fill(arch, "2f6f6c", -0.05, 0.4)
            spokes = (np.arctan2(wall.y - y - 2.25, wall.x - x - 1.6) / np.pi * 5) % 1
            wall.fill(arch & (ring < 0.78) & (spokes > 0.1), np.array([0.2, 0.3, 0.38]), -0.09, 0.06)
            wall.fill((wall.y > y + 2.25) & (ring > 0.88) & (ring < 0.95), "d9b04a", 0.05, 0.35)
        wall.box(x - 0.14, y, x + 0.14, y + BAY, relief=0.12, shade=1.06)
        wall.box(x - 0.03, y, x + 0.03, y + BAY, "d9b04a", 0.14, 0.35)
    course(wall, BAY - 0.16, BAY + 0.12, "2f8f8b", 0.08)
    for x in np.arange(0.2, wall.width, 0.4): wall.fill(np.hypot(wall.x - x, wall.y - BAY + 0.02) < 0.06, "ffd98a", 0.12, 0.3)
    return wall


def works(seed=11):
    """The Kilns: sooty brick, wide iron windows under flat arches."""
    wall = front("e9dcd4", seed, 0.92)
    wall.stones(0.32, 0.1, 0.014, 0.01, 0.09, 1.1)
    wall.noise(0.05, 1.9)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1:
            wall.box(x + 0.3, y, x + 2.9, y + 2.75, "33584a", -0.08, 0.55)
            for plank in np.arange(x + 0.3, x + 2.9, 0.2): wall.box(plank, y, plank + 0.02, y + 2.75, shade=0.7)
            wall.box(x + 0.15, y + 2.75, x + 3.05, y + 3.0, "8f8577", 0.04, 0.8)
            continue
        window(wall, x + 0.55, y + 0.9, 2.1, 1.75, "38453f", (5, 3), 0.05, "a39a8b", cloth=False)
        for i in range(14):   # the arch: bricks on end
            a = x + 0.45 + i * 0.165
            wall.box(a, y + 2.67, a + 0.14, y + 2.95, np.array(rgb("d8c4ba")) * wall.chance.uniform(0.85, 1.1), 0.02, 0.9, tint=1)
    wall.colour *= (0.86 + 0.14 * np.clip(wall.y / 3, 0, 1))[..., None]
    course(wall, BAY - 0.12, BAY + 0.08, relief=0.04)
    return wall


def hotel(seed=12):
    """Long Sands: white fronts, french windows, balconies with a view."""
    wall = front("f8f6f1", seed, 0.75)
    wall.noise(0.015, 1.5)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1: door(wall, x + 0.7, y, 1.8, 2.55, "3f7fa6", "ffffff", 2, 0.9)
        elif storey == 0: window(wall, x + 0.6, y + 0.55, 2.0, 2.1, "ffffff", (2, 1), sill="e3d3ad")
        else:
            window(wall, x + 0.75, y + 0.12, 1.7, 2.4, "ffffff", (1, 0), 0.08, None)
            wall.box(x + 0.5, y + 0.0, x + 2.7, y + 0.12, "ffffff", 0.16, 0.7)
            wall.box(x + 0.5, y - 0.1, x + 2.7, y, shade=0.72)
            for bar in np.arange(x + 0.52, x + 2.7, 0.11): wall.box(bar, y + 0.12, bar + 0.03, y + 1.0, "f2f2ee", 0.14, 0.4)
            wall.box(x + 0.5, y + 0.98, x + 2.7, y + 1.05, "ffffff", 0.16, 0.5)
            blue = (column + storey) % 2 == 0
            for i in range(10):   # striped awning
                a = x + 0.6 + i * 0.2
                wall.box(a, y + 2.42, a + 0.2, y + 2.85, ("4f9fc4" if blue else "e0a848") if i % 2 else "fffdf6", 0.18, 0.8)
            wall.box(x + 0.6, y + 2.34, x + 2.6, y + 2.42, shade=0.6)
    return wall


def boards(seed=13):
    """The Saucers: painted boards, square windows, white trim."""
    wall = front("f6f4f0", seed, 0.7)
    step = 0.16
    wall.relief += (0.5 - (wall.y % step) / step) * 0.03
    wall.colour[(wall.y % step) < 0.022] *= 0.8
    wall.noise(0.015, 1)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1:
            door(wall, x + 1.05, y, 1.05, 2.2, ("c9584a"), "ffffff", 2, 0.35)
            continue
        wall.box(x + 0.72, y + 0.72, x + 2.48, y + 2.28, "ffffff", 0.03, 0.6)
        window(wall, x + 0.85, y + 0.85, 1.5, 1.3, "ffffff", (1, 1), 0.07, "ffffff")
    wall.box(0, 0, wall.width, 0.35, "b9b2a6", 0.02, 0.9)
    return wall


def villa(seed=14):
    """Crown Hill: smooth white walls, long low windows, warm wood."""
    wall = front("faf9f6", seed, 0.6)
    for column, storey, x, y in storeys():
        if column == 1:
            for plank in np.arange(x + 0.2, x + BAY - 0.2, 0.15):
                wall.box(plank, y + 0.1, plank + 0.135, y + 2.8, np.array(rgb("a8744a")) * wall.chance.uniform(0.9, 1.08), 0.03, 0.6)
            if storey == 0: door(wall, x + 1.0, y, 1.2, 2.4, "3a3f44", "3a3f44", 1, 0)
        elif column == 0: window(wall, x + 0.2, y + 0.15, BAY - 0.2, 2.5, "2e3338", (1, 0), 0.05, None)
        else: window(wall, x + (0 if column == 3 else 0.3), y + 0.9, BAY - 0.3, 1.5, "2e3338", (1, 0), 0.05, None)
    for storey in range(4): course(wall, storey * BAY + 2.85, storey * BAY + 3.05, relief=0.06)
    return wall


def panels(seed=15):
    """The Bunks: walls cast in one piece a room, with deep balconies in signal colours."""
    wall = front("f4f2ec", seed, 0.85)
    wall.noise(0.025, 2.2)
    paints = ("d9503f", "2f6fb0", "e8b53a", "3f8f7a")
    for column, storey, x, y in storeys():
        wall.box(x - 0.02, y, x + 0.02, y + BAY, shade=0.6, relief=-0.02)
        if storey == 0:
            if column == 1: door(wall, x + 0.9, y, 1.4, 2.3, "3f4a52", "d9d6cc", 1, 0.5)
            else: window(wall, x + 0.8, y + 1.0, 1.6, 1.2)
        elif column % 2 == 0:
            wall.box(x + 0.25, y + 0.1, x + 2.95, y + 2.85, "b9b2a4", -0.2, 0.9)
            wall.box(x + 0.25, y + 2.5, x + 2.95, y + 2.85, shade=0.6)
            window(wall, x + 0.4, y + 0.1, 1.1, 2.25, sill=None, bars=(0, 0))
            window(wall, x + 1.7, y + 0.9, 1.0, 1.4, sill=None, bars=(0, 0))
            wall.box(x + 0.2, y + 0.05, x + 3.0, y + 1.1, paints[(column // 2 + storey) % 4], 0.06, 0.65)
            for rib in np.arange(x + 0.2, x + 3.0, 0.2): wall.box(rib, y + 0.05, rib + 0.025, y + 1.1, shade=0.85)
        else: window(wall, x + 0.75, y + 0.9, 1.7, 1.45, bars=(1, 0))
    for storey in range(5): wall.box(0, storey * BAY - 0.02, wall.width, storey * BAY + 0.02, shade=0.6, relief=-0.02)
    return wall


def college(seed=16):
    """College Green: honey stone, tall narrow windows in threes with pointed heads."""
    wall = front("efe6d2", seed, 0.85)
    wall.stones(0.8, 0.4, 0.02, 0.012, 0.05, 0.86)
    wall.noise(0.04, 1.6)
    for column, storey, x, y in storeys():
        if storey == 0 and column == 1: door(wall, x + 0.8, y, 1.6, 2.5, "5b3d28", "f3ead6", 3, 0)
        else:
            wall.box(x + 0.5, y + 0.55, x + 2.7, y + 2.75, relief=0.03, shade=1.07)
            for i in range(3):
                left = x + 0.62 + i * 0.68
                window(wall, left, y + 0.68, 0.56, 1.6, "f3ead6", (0, 2), 0.04, None, cloth=i == 1)
                head = (wall.y > y + 2.28) & (wall.y < y + 2.62 - np.abs(wall.x - left - 0.28) * 1.2) & (np.abs(wall.x - left - 0.28) < 0.26)
                wall.fill(head, np.array([0.18, 0.27, 0.34]), -0.09, 0.06)
    course(wall, BAY - 0.1, BAY + 0.1)
    return wall


def shed(seed=17):
    """Warehouses: ribbed sheet, a strip of dirty windows, wide doors."""
    wall = front("eeece6", seed, 0.55)
    rib = (wall.x % 0.32) / 0.32
    wall.relief += 0.035 * (np.abs(rib - 0.5) < 0.22)
    wall.colour *= (1 - 0.12 * (np.abs(np.abs(rib - 0.5) - 0.24) < 0.05))[..., None]
    wall.noise(0.04, 2.4)
    for column, storey, x, y in storeys():
        if storey == 0 and column % 2 == 1:
            wall.box(x + 0.05, y, x + 3.15, y + 2.9, "d9a92f" if column == 1 else "5d7f94", -0.08, 0.5)
            for slat in np.arange(y, y + 2.9, 0.18): wall.box(x + 0.05, slat, x + 3.15, slat + 0.03, shade=0.78)
            wall.box(x - 0.08, y + 2.9, x + 3.28, y + 3.05, "4a5054", 0.05, 0.5)
        elif storey > 0: window(wall, x + 0.1, y + 1.6, 3.0, 0.9, "6a6f70", (4, 0), 0.04, None, cloth=False)
    streaks = np.maximum(0, np.sin(wall.x * 7.3) * np.sin(wall.x * 2.9) - 0.45)
    wall.colour *= 1 - streaks[..., None] * np.array([0.12, 0.3, 0.42])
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


def shop(seed=19):
    """Eight shop windows for the ground floor of any house. Boards above them carry the names."""
    wall = Surface(8 * BAY, 4, "e9e4d8", 0.7, seed=seed)
    paints = ("2f6f73", "b8473a", "35507a", "3d5a3f", "8a5a2f", "5d3350", "26262a", "d9952f")
    goods = ("d9644a", "e8c04a", "5b9aa0", "ede6d8", "7a5a8c", "c98f5a", "8fb46a")
    for i, paint in enumerate(paints):
        x, tone = i * BAY, rgb(paint)
        wall.box(x, 0, x + BAY, 4, tone, 0.02, 0.55)
        wall.box(x + 0.08, 0.08, x + BAY - 0.08, 0.5, tone * 0.82, 0, 0.55)
        wall.box(x + 0.1, 3.02, x + BAY - 0.1, 3.82, tone * 0.9, 0.05, 0.5)
        wall.box(x, 2.92, x + BAY, 3.0, tone * 1.15, 0.1, 0.5)
        has_door = i % 2 == 1
        if has_door:
            wall.box(x + 2.02, 0.02, x + 3.08, 2.85, tone * 0.7, -0.04, 0.5)
            pane(wall, x + 2.14, 0.5, x + 2.96, 2.2)
            pane(wall, x + 2.14, 2.3, x + 2.96, 2.75)
            wall.box(x + 2.2, 1.0, x + 2.26, 1.4, "d9b04a", 0.02, 0.3)
        right = x + (1.9 if has_door else BAY - 0.14)
        pane(wall, x + 0.14, 0.6, right, 2.85)
        wall.box(x + 0.14, 2.28, right, 2.34, tone * 0.8, -0.03, 0.5)
        across = x + 0.22
        while across < right - 0.25:   # goods: low, bright, of many sizes
            wide, high = wall.chance.uniform(0.12, 0.34), wall.chance.uniform(0.18, 0.75)
            wall.box(across, 0.62, min(across + wide, right - 0.06), 0.62 + high, rgb(goods[wall.chance.integers(7)]) * 0.85, -0.09, 0.8)
            across += wide + wall.chance.uniform(0.03, 0.2)
    return wall


FRONTS = {
    "plaster": plaster, "shutters": shutters, "sash": sash, "bay": bay, "glass": glass, "steel": steel, "stone": stone, "theatre": theatre,
    "works": works, "hotel": hotel, "boards": boards, "villa": villa, "panels": panels, "college": college, "shed": shed,
}
