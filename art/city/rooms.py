"""The rooms behind the panes, one below the other. The shader follows a look into a room until it meets one of these pictures."""
import numpy as np

from city import emblems, furniture as put, showrooms
from city.canvas import Canvas, darker, lighter
from city.furniture import BRASS, DARK_WOOD, INK, LIGHT, STEEL, WOOD

WIDE, HIGH, PIXELS = 6.4, 3.2, 60


class Room:
    """Back wall, side wall, what stands in the middle, what stands in the window, and floor and ceiling side by side."""

    def __init__(self, wall, dado, floor, other_floor=None):
        self.chance = np.random.default_rng(int(wall, 16))
        self.back, self.side = Canvas(WIDE, HIGH, PIXELS), Canvas(WIDE, HIGH, PIXELS)
        self.middle, self.window = Canvas(WIDE, HIGH, PIXELS), Canvas(WIDE, HIGH, PIXELS)
        self.paper(0, WIDE, wall, dado)
        self.level = Canvas(WIDE, HIGH, PIXELS, floor)
        if other_floor:
            for x, y in np.ndindex(8, 8):
                if (x + y) % 2: self.level.box(x * 0.4, y * 0.4, x * 0.4 + 0.4, y * 0.4 + 0.4, other_floor)
        else:
            for x in np.arange(0, HIGH, 0.2): self.level.box(x, 0, x + 0.185, HIGH, lighter(floor, self.chance.uniform(0.04, 0.16)))
        self.level.box(HIGH, 0, WIDE, HIGH, "ddd6c8")

    def paper(self, left, right, wall, dado):
        for canvas in (self.back, self.side):
            canvas.box(left, 0, right, HIGH, wall)
            for x in np.arange(left, right, 0.32): canvas.box(x, 0, x + 0.16, HIGH, darker(wall, 0.04))
            canvas.box(left, 0, right, 0.95, dado)
            for low, high in ((0, 0.1), (0.93, 1), (3.05, HIGH)): canvas.box(left, low, right, high, lighter(dado, 0.35))

    def ceiling_lights(self):
        for x, y in np.ndindex(2, 2): self.level.box(HIGH + 0.35 + x * 1.6, 0.6 + y * 1.6, HIGH + 1.25 + x * 1.6, 0.9 + y * 1.6, LIGHT)

    def pendants(self, shade):
        for x in (1.1, 3.2, 5.3): put.pendant(self.middle, x, shade)

    def display(self, cloth, *things):
        """Steps of goods in the window, clear of the door on the right."""
        for left, right in ((0.3, 2.9), (3.5, 4.7)):
            for step, thing in reversed(list(enumerate(things))):
                top, inset = 0.66 + step * 0.27, step * 0.25
                self.window.box(left + inset, 0, right - inset, top, darker(cloth, step * 0.15))
                put.row(self.window, left + inset, right - inset, top, thing, self.chance)

    def pixels(self): return np.concatenate([part.pixels() for part in (self.back, self.side, self.middle, self.window, self.level)], axis=1)


def bakery():
    room = Room("f0dcb0", "d8e0dc", "b8563f", "e8dcc4")
    put.shelves(room.back, 0.3, 4.3, 0.9, 2.6, [put.loaf], room.chance)
    put.menu(room.back, 5.4, 2, ["Hot knots", "Kettle buns", "Tide cakes"])
    put.shelves(room.side, 0.8, 5.6, 0.6, 2.3, [put.loaf, put.jar, put.cake], room.chance)
    put.counter(room.middle, 0.4, 4.9, "e8dcc4")
    put.row(room.middle, 0.5, 3.9, 1.03, put.cake, room.chance)
    put.till(room.middle, 4.4, 1.03)
    room.pendants("b8563f")
    room.display("e8dcc4", put.cake, put.loaf)
    return room


def laundry():
    room = Room("d4ece2", "5fb8a0", "e8ece8", "5fb8a0")
    for x in np.arange(0.5, WIDE, 0.77):
        for y in (0.1, 1.02): put.washer(room.back, x, y, room.chance)
        put.washer(room.side, x, 0.1, room.chance)
    room.back.text("Lost and found", 3.2, 2.45, 0.3, "2f7d6a")
    put.shelves(room.side, 1, 5.4, 1.5, 2.3, [put.folded, put.parcel], room.chance, "e4e8e6")
    put.counter(room.middle, 1.6, 3.8, "5fb8a0", "e4e8e6", 0.7)
    put.row(room.middle, 1.6, 3.8, 0.73, put.folded, room.chance)
    room.window.line([(0, 2.2), (2.4, 2.1), (4.8, 2.2)], 0.015, INK)
    for i, x in enumerate(np.arange(0.5, 4.6, 0.5)): emblems.sock(room.window.at(x, 1.98, 0.16), put.BRIGHT[i % 8], "ece8dc")
    room.ceiling_lights()
    return room


def bank():
    room = Room("dcd8bc", "2f5a48", "cfc8b8", "4a5a52")
    for x, y in np.ndindex(10, 5):
        room.back.box(0.3 + x * 0.36, 1.1 + y * 0.3, 0.63 + x * 0.36, 1.37 + y * 0.3, "b5813f")
        room.back.disc(0.46 + x * 0.36, 1.23 + y * 0.3, 0.025, INK)
    room.back.disc(5.2, 1.35, 0.95, "7d868c")
    room.back.disc(5.2, 1.35, 0.8, STEEL)
    emblems.wheel(room.back.at(5.2, 1.35, 0.45), INK, STEEL)
    put.clock(room.side, 3.2, 2.3, 0.3)
    for x in (1.5, 4.9): put.painting(room.side, x, 1.9, emblems.ferry, "35507a")
    put.counter(room.middle, 0.2, 4.4, DARK_WOOD, "d8d2c4", 1.1)
    for x in np.arange(0.25, 4.4, 1.37): room.middle.line([(x, 1.13), (x, 2)], 0.06, BRASS)
    room.middle.line([(0.25, 2), (4.36, 2)], 0.06, BRASS)
    for x in (0.95, 2.3, 3.65):
        room.middle.line([(x, 1.13), (x, 1.45)], 0.025, BRASS)
        room.middle.box(x - 0.13, 1.4, x + 0.13, 1.45, LIGHT)
        room.middle.box(x - 0.17, 1.44, x + 0.17, 1.55, "2f9a56", 0.05)
    put.plant(room.window, 0.7, 0.2, 1.1)
    room.ceiling_lights()
    return room


def clothes():
    room = Room("ece4d4", "35425c", "9a6a44")
    put.rail(room.back, 0.3, 3.4, 2, room.chance)
    put.shelves(room.back, 3.8, 6.1, 0.4, 2.5, [put.folded], room.chance, "d8ccb4")
    put.rail(room.side, 0.6, 5.8, 1.9, room.chance)
    put.counter(room.middle, 3.6, 5.6, "35425c")
    put.till(room.middle, 5.1, 1.03)
    put.row(room.middle, 3.6, 4.7, 1.03, put.folded, room.chance)
    room.pendants(BRASS)
    for x, cloth in ((0.9, "e8b53a"), (2.2, "b8372e"), (4.1, "35507a")):
        room.window.box(x - 0.4, 0, x + 0.4, 0.45, "ece8dc")
        put.dummy(room.window, x, 0.45, cloth)
    return room


def bar():
    room = Room("9a4a34", DARK_WOOD, "4f3222")
    for left in (0.3, 4.1): put.shelves(room.back, left, left + 2, 1.15, 2.5, [put.bottle], room.chance, "8a5a2f")
    emblems.wheel(room.back.at(3.2, 1.9, 0.65), BRASS, "9a4a34")
    for x, emblem in ((1.2, emblems.ferry), (3.2, emblems.anchor), (5.2, emblems.lantern)):
        put.painting(room.side, x, 1.9, emblem, "27484a")
        put.sofa(room.side, x, "23583f", 0.75)
    put.counter(room.middle, 0.3, 5.2, "6a3f26", BRASS, 1.1)
    for x in (2.3, 2.55, 2.8): room.middle.line([(x, 1.15), (x, 1.45), (x + 0.08, 1.5)], 0.05, BRASS)
    put.row(room.middle, 3.8, 4.6, 1.13, put.bottle, room.chance)
    for x in np.arange(0.7, 5.2, 0.8): put.stool(room.middle, x, "b8372e")
    room.pendants("23583f")
    put.table(room.window, 1.6, DARK_WOOD, room.chance)
    put.standard_lamp(room.window, 1.6, 0.78, 0.2)
    return room


def cafe():
    room = Room("f0d090", "2f7d78", "d8d0bc", "33424d")
    put.shelves(room.back, 0.3, 2.4, 1.3, 2.5, [put.cup, put.jar], room.chance)
    put.menu(room.back, 3.5, 2.1, ["Lamp soup", "Chips", "A fog"])
    put.door(room.back, 5.4, "2f7d78")
    for x, emblem in ((1.6, emblems.cup), (4.6, emblems.kettle)):
        put.painting(room.side, x, 1.9, emblem, "b8563f")
        put.table(room.side, x, "ece8dc", room.chance)
    put.counter(room.middle, 0.2, 3.6, "2f7d78")
    emblems.kettle(room.middle.at(0.8, 1.3, 0.38), "c9763f", DARK_WOOD)
    put.row(room.middle, 1.4, 2.8, 1.03, put.cake, room.chance)
    put.till(room.middle, 3.2, 1.03)
    room.pendants("e29a2e")
    for x in (1.4, 3.9): put.table(room.window, x, "c9483a", room.chance)
    return room


def books():
    room = Room("d8d0b8", "5a4030", "8a5a3a")
    for canvas in (room.back, room.side):
        for left in (0.2, 2.25, 4.3): put.shelves(canvas, left, left + 1.9, 0.2, 2.8, [put.book], room.chance, "8a5a2f")
    put.counter(room.middle, 2.2, 4.4, "7a2f2a")
    put.row(room.middle, 2.2, 3.5, 1.03, put.folded, room.chance)
    put.standard_lamp(room.middle, 4, 1.03, 0.3)
    room.pendants("2f5a48")
    room.window.box(0.3, 0, 4.7, 0.66, "7a2f2a")
    for i, x in enumerate(np.arange(0.6, 4.6, 0.48)): emblems.notebook(room.window.at(x, 0.82, 0.24), ("9a9da3", "35507a", "c9483a")[i % 3], "ece4cc")
    return room


def grocer():
    room = Room("e4ecd4", "2f7d4a", "e0dccc", "7fae8a")
    put.shelves(room.back, 0.2, 6.2, 0.3, 2.4, [put.parcel, put.jar, put.green_bottle, put.jar, put.green_bottle], room.chance, "d8d4c4")
    put.shelves(room.side, 0.5, 6, 0.3, 2.4, [put.green_bottle, put.jar], room.chance, "d8d4c4")
    put.counter(room.middle, 3.4, 5.8, "2f7d4a")
    put.till(room.middle, 5.2, 1.03)
    for level in range(4): put.row(room.middle, 0.6 + level * 0.2, 2.4 - level * 0.2, level * 0.3, put.green_bottle, room.chance)
    room.window.box(0.3, 0, 4.7, 0.6, "2f5a3c")
    for x, fruit in zip(np.arange(0.7, 4.6, 0.72), ("d9402f", "e8902a", "7a3a78", "8fb83c", "e8cc40", "d9402f")):
        put.crate(room.window, x, 0.6, fruit)
    room.ceiling_lights()
    return room


def workshop():
    room = Room("c8c0b0", "4a5a66", "7d7a74", "706d68")
    room.back.box(0.3, 1.1, 3.9, 2.6, "a8845a")
    for i, x in enumerate(np.arange(0.7, 3.8, 0.55)):
        (emblems.spanner, emblems.scissors, emblems.anchor)[i % 3](room.back.at(x, 2.2, 0.24), "39424a", "a8845a")
        for radius in (0.1, 0.15, 0.2): room.back.arc(x, 1.5, radius, 0.04, ("e0d0a0", "c9483a", "35507a")[i % 3])
    put.shelves(room.back, 4.3, 6.1, 0.2, 2.6, [put.parcel, put.jar], room.chance, "6f7a80")
    put.shelves(room.side, 0.6, 5.8, 0.2, 2.4, [put.parcel, put.jar, put.parcel], room.chance, "6f7a80")
    put.counter(room.middle, 0.4, 3.2, "b8483a", WOOD, 0.9)
    emblems.motorbike(room.middle.at(4.7, 0.68, 1), INK, STEEL)
    room.pendants("4a5a66")
    room.window.box(0.3, 0, 4.7, 0.62, "4a5a66")
    for x, emblem in zip(np.arange(0.8, 4.6, 0.85), (emblems.lantern, emblems.wheel, emblems.kettle, emblems.anchor, emblems.lantern)):
        emblem(room.window.at(x, 0.88, 0.3), BRASS, DARK_WOOD)
    return room


def cars():
    room = Room("e4e8ec", "8f98a2", "d0d4d8", "b8bec4")
    room.back.box(0, 2.1, WIDE, 2.5, "35507a")
    put.door(room.back, 5.6, "8f98a2")
    for x, emblem in ((1.6, emblems.racer), (4.6, emblems.off_roader)): put.painting(room.side, x, 1.9, emblem, "c9582f", 0.55)
    showrooms.saloon(room.middle)
    put.plant(room.window, 0.6, 0, 1.2)
    room.ceiling_lights()
    return room


def lobby():
    room = Room("b98f5e", "d8d4cc", "dcd8d0", "c4c0b8")
    for x in (0.9, 5.5):
        room.back.box(x - 0.65, 0, x + 0.65, 2.35, "6f7880")
        for side in (-0.56, 0.01): room.back.box(x + side, 0, x + side + 0.55, 2.25, STEEL)
        room.back.box(x - 0.15, 2.45, x + 0.15, 2.55, LIGHT)
    room.back.box(1.9, 0, 4.5, HIGH, "27485c")
    for x in (2.5, 3.2, 3.9): put.clock(room.back, x, 2.3)
    put.painting(room.side, 3.2, 2, emblems.waves, "35507a", 0.6)
    put.sofa(room.side, 3.2, "33424d", 1.4)
    room.middle.box(2, 0, 4.4, 1.05, "e8e8e4", 0.08)
    room.middle.box(2, 0.2, 4.4, 0.24, LIGHT)
    put.standard_lamp(room.middle, 4, 1.05, 0.2)
    for x in (0.6, 5.8): put.plant(room.window, x, 0, 1.3)
    room.ceiling_lights()
    return room


def foyer():
    room = Room("8a2433", "4f1a24", "9a2a34")
    for x in np.arange(2, 4.4, 0.16): room.back.box(x, 0, x + 0.16, 2.7, ("b8303c", "7a1c28")[round(x / 0.16) % 2])
    room.back.box(1.9, 2.6, 4.5, 2.85, BRASS)
    for canvas, places in ((room.back, (0.9, 5.5)), (room.side, (1.2, 3.2, 5.2))):
        for x, emblem in zip(places, (emblems.star, emblems.hat, emblems.ferry)): put.painting(canvas, x, 1.8, emblem, "17595a", 0.45)
    put.counter(room.middle, 0.3, 1.9, "17595a", BRASS, 1.1)
    put.till(room.middle, 1.1, 1.13)
    for x in (2.2, 4.4): put.chandelier(room.middle, x)
    for x in (0.6, 1.8, 3, 4.2):
        room.window.line([(x + t * 1.2, 0.95 - 0.25 * np.sin(t * np.pi)) for t in np.linspace(0, 1 if x < 4 else 0.01, 12)], 0.04, "c9303c")
        room.window.line([(x, 0), (x, 1)], 0.05, BRASS)
        room.window.disc(x, 1.04, 0.06, BRASS)
    return room


def arms():
    room = Room("3a4f74", DARK_WOOD, "6a4630")
    for canvas in (room.back, room.side):
        for x, y in np.ndindex(4, 4): put.musket(canvas, 0.9 + x * 1.52, 1.3 + y * 0.42)
    put.counter(room.middle, 0.6, 5, DARK_WOOD, BRASS)
    put.row(room.middle, 0.7, 2.4, 1.03, put.parcel, room.chance)
    put.till(room.middle, 4.3, 1.03)
    room.pendants(BRASS)
    room.window.box(0.3, 0, 4.7, 0.62, "22324f")
    emblems.cannon(room.window.at(1.6, 1.08, 0.6), BRASS, DARK_WOOD)
    put.musket(room.window, 3.9, 0.8)
    return room


def living_rooms():
    """A flat's room is half as wide as a shop, so this and the next hold two each."""
    room = Room("e0c89a", "a8744a", "7a5236")
    room.paper(HIGH, WIDE, "9fb8a4", "e4dcc8")
    put.sofa(room.back, 1.3, "9a3f34")
    put.painting(room.back, 1.3, 1.9, emblems.ferry, "35507a")
    put.standard_lamp(room.back, 2.7)
    put.shelves(room.side, 0.6, 2.2, 0.2, 2.5, [put.book], room.chance)
    put.chandelier(room.middle, 1.6, 2.45)
    put.shelves(room.back, 3.5, 5, 1.3, 2.5, [put.cup, put.jar], room.chance, "e4dcc8")
    put.door(room.back, 5.7, "e4dcc8")
    put.clock(room.side, 4.8, 2.2)
    put.table(room.middle, 4.8, "c9483a", room.chance)
    put.pendant(room.middle, 4.8, "d9642f", 2.3, 0.3)
    put.plant(room.window, 4.3, 0.7, 0.5)
    return room


def studies():
    room = Room("c98f7a", "e4dcc8", "5f4030")
    room.paper(HIGH, WIDE, "a8b8cc", "55657a")
    put.shelves(room.back, 0.2, 1.9, 0.2, 2.7, [put.book], room.chance, DARK_WOOD)
    put.door(room.back, 2.55, WOOD)
    put.painting(room.side, 1.6, 2, emblems.bird, "27484a")
    put.sofa(room.middle, 2.2, "2f5a48", 0.35)
    put.pendant(room.middle, 1.6, "e8d8a8", 2.45, 0.28)
    for x, emblem in ((4.2, emblems.anchor), (5.4, emblems.star)): put.painting(room.back, x, 2, emblem, "7a2f2a", 0.3)
    put.sofa(room.back, 4.8, "d9a03a")
    put.rail(room.side, 4, 5.6, 1.9, room.chance)
    put.standard_lamp(room.middle, 5.8, 0, 1.7)
    return room


def offices():
    room = Room("d4d8d8", "9aa4ac", "55606a", "5d6872")
    for canvas in (room.back, room.side):
        put.shelves(canvas, 0.3, 1.7, 0.2, 2.1, [put.book, put.parcel], room.chance, "b4bcc2")
        put.clock(canvas, 2.5, 2.3)
        canvas.box(3.8, 1.2, 5.8, 2.4, "ecece8")
        canvas.line([(4, 2.1), (4.5, 1.7), (4.9, 1.9), (5.6, 1.35)], 0.05, "c9483a")
    for x in (1.5, 4.6): put.desk(room.middle, x)
    put.plant(room.middle, 5.9, 0, 1.1)
    room.ceiling_lights()
    return room


# The shops in the order of Trade.cs; rooms.glsl knows where the last three lie, and that the other makers' vehicles follow in a row of their own.
ROOMS = (bakery, laundry, bank, clothes, bar, cafe, books, grocer, workshop, cars, lobby, foyer, arms, living_rooms, studies, offices)


def vehicles():
    row = []
    for draw in showrooms.VEHICLES:
        row.append(Canvas(WIDE, HIGH, PIXELS))
        draw(row[-1])
    return np.concatenate([canvas.pixels() for canvas in row], axis=1)


def atlas(): return np.concatenate([*(room().pixels() for room in ROOMS), vehicles()])
