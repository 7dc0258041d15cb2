"""What is screwed on to a car. Outlines and places are those of the left side."""
import numpy as np
from vehicles.carving import AROUND, BACK, FRONT, SIDE, TOP
from vehicles.curves import FAR, MID, NEAR, lettering, oval, rectangle, shrunk, unit
from vehicles.forms import AHEAD, BEHIND, box, flat, lathe, paired, placed, pointing, tube

BRIGHT = 'bright_metal'
DIGITS = '4172', '1724', '7241'  # for each place of a number; few and simple ones, as every plate has them all


def mark_lamp(car, colour, at):
    """The first lens of its kind is where the game hangs the light."""
    for name in dict(headlight=['HeadLight'], tail_light=['TailLight', 'BrakeLight']).get(colour, []):
        if name + 'L' not in car.points:
            car.point(name, at)


def lens(car, view, outline, colour, edge='seal', height=0.012):
    """A lamp that follows the skin."""
    car.stamp(view, outline, colour, height, until=MID if colour == 'turn_light' else FAR, edge=edge, slope=0.012)
    if car.detail == NEAR:
        x, z = np.mean(outline, 0)
        mark_lamp(car, colour, car.on_nose(x, z) - (0, height, 0) if view is FRONT else car.on_tail(x, z) + (0, height, 0))


def round_lamp(car, view, x, z, radius, colour, out=0.03, **more):
    """A lamp that looks straight along the car, however the skin slopes."""
    way = np.array(AHEAD if view is FRONT else BEHIND)
    at = (car.on_nose(x, z) if view is FRONT else car.on_tail(x, z)) + way * out
    lamp_at(car, at, way, radius, colour, **more)


def lamp_at(car, at, way, radius, colour, depth=0.14, housing=None):
    """housing: the colour of a pod behind its bright ring."""
    if car.detail == NEAR:
        sides, glass, rim = 14 if radius > 0.09 else 10, radius * 0.84, (radius, -0.008)
        pod = [(0, -depth), (radius * 0.85, -depth * 0.55), rim] if housing else [(radius, -depth), rim]
        ring, dome = [rim, (glass, 0.004)], [(glass, 0), (0, radius * 0.22)]
        pieces = [lathe(pod, sides, housing or BRIGHT), lathe(ring, sides, BRIGHT), lathe(dome, sides, colour)]
        mark_lamp(car, colour, at + np.array(way) * radius * 0.22)
    elif car.detail == MID:
        pieces = [lathe([(radius * 0.6, -depth), (radius, 0)], 7, housing or BRIGHT), lathe([(radius, 0), (0, 0.01)], 7, colour)]
    else:
        pieces = [flat([(0.02, *point) for point in oval((0, 0), radius, radius, 5)], (1, 0, 0), colour)]
    car.fixed += placed(pieces, at, pointing(way))


def grille(car, outline, bars=(), uprights=(), frame=BRIGHT, colour=BRIGHT):
    """A dark mouth. bars: their heights; uprights: their x."""
    car.stamp(FRONT, outline, 'seal', until=FAR)
    if frame:
        car.stamp(FRONT, [shrunk(outline, -0.018), outline], frame, coat=4)
    (left, low), (right, high) = np.min(outline, 0), np.max(outline, 0)
    slats = [rectangle(left, right - 0.012, z - 0.007, z + 0.007) for z in bars]
    slats += [rectangle(x - 0.008, x + 0.008, low + 0.01, high - 0.01) for x in uprights]
    if slats:
        car.stamp(FRONT, slats, colour, coat=3)


def bumper(car, view, colour, low, high, out=0.035):
    """Round one end, as far as the wheels."""
    clear = car.axle + car.radius + car.arch_gap + 0.03
    reach = (-9, -clear) if view is FRONT else (clear, 9)
    car.stamp(AROUND, rectangle(*reach, low, high), colour, out, until=FAR, slope=0.022)


def skirts(car, height=0.06, colour='trim'):
    """A dark edge all round the bottom, which makes the car look lower."""
    car.stamp(AROUND, rectangle(-car.axle, car.axle, 0, car.sill + height), colour, until=MID)


def rubbing_strip(car, z, colour, half=0.018):
    reach = car.axle - car.radius - car.arch_gap - 0.06
    car.stamp(SIDE, rectangle(-reach, reach, z - half, z + half), colour, until=MID, coat=3)


def number_plates(car):
    if car.detail == FAR:
        return
    for view, find, way, colour, (z, out) in ((FRONT, car.on_nose, -1, 'plate', car.front_plate), (BACK, car.on_tail, 1, 'yellow', car.back_plate)):
        plate = box((0, find(0.01, z)[1] + way * out, z), (0.40, 0.024, 0.105), colour)
        car.single += plate
        if car.detail == NEAR:
            car.single += lettered(car, view, z, -way, plate)


def lettered(car, view, z, way, plate):
    """The number. In place of each # several digits lie within the plate, of which surface.vert lifts one out: another one for each car."""
    high, digit_width, gap = 0.068, 0.056, 0.02
    letters, count = car.number.rstrip(' #'), car.number.count('#')
    taken = count * digit_width + (gap if count else 0)
    right = (np.ptp(np.vstack(lettering(letters, (0, 0), high))[:, 0]) + taken) / 2
    pieces = car.layer(view, lettering(letters, (-way * taken / 2, z), high, way), 'black', on=plate)
    for place, digits in enumerate(DIGITS[:count]):
        middle = way * (right - (count - place - 0.5) * digit_width), z
        for i, digit in enumerate(digits):
            share = (place * len(digits) + i + 0.5) / sum(map(len, DIGITS))
            layer = car.layer(view, lettering(digit, middle, high, way), 'digit', on=plate, coat=-1)
            pieces += [piece.copy(tint=lambda points, share=share: share) for piece in layer]
    return pieces


def exhaust(car, x=0.52, twin=False, radius=0.034, z=None):
    at = np.array([x, car.tail.y - car.tail.bow * 0.4 - 0.02, z or float(car.bottom(x, car.tail.y)) - 0.005])
    car.points['Exhaust'] = at
    if car.detail == NEAR:
        pipe = placed([lathe([(radius, -0.3), (radius, 0)], 6, BRIGHT), lathe([(radius, 0), (0, -0.02)], 6, 'seal')], at, pointing(BEHIND))
        car.single += paired(pipe) if twin else pipe


def bonnet(car, wide=0.62):
    """The gap round it."""
    front, bow = car.nose.y + car.rows[-1].nose + 0.10, car.nose.bow
    corner, hinge = (wide - 0.06, front + bow * 0.7 + 0.02), (wide + 0.04, car.screen.y + car.screen.bow)
    car.seam(TOP, [(-0.1, front), (wide * 0.5, front + bow * 0.2), corner, hinge])


def boot_lid(car, wide=0.62):
    back = car.tail.y - car.rows[-1].tail - 0.08
    car.seam(TOP, [(-0.1, back), (wide - 0.06, back - car.tail.bow * 0.6), (wide, car.rear.y - car.rear.bow)])


def wipers(car):
    def on_screen(x, level):
        return car.cabin.at([(x, car.screen.y + car.screen.bow * (x / car.side) ** 2)], level)[0] + (0, -0.02, 0.012)

    if car.detail == NEAR:
        for x in (0.48, -0.10):
            car.single += tube([on_screen(x, 0.08), on_screen(x - 0.42, 0.19)], 0.009, 'trim', FAR)


def light_bar(car, y, wide=0.55):
    """Blue lights across the roof."""
    z = float(car.cabin.top(0, y)) + 0.045
    soft = 0.025 if car.detail == NEAR else 0
    car.single += box((0, y, z - 0.012), (2 * wide + 0.04, 0.22, 0.035), 'trim')
    if car.detail != FAR:
        car.fixed += box((wide - 0.06, y, z - 0.06), (0.05, 0.16, 0.09), 'trim')
        car.single += box((0, y, z + 0.045), (0.24, 0.19, 0.085), 'enamel', soft, taper=0.1)
    for side, sign in (('L', 1), ('R', -1)):
        glass = box((0, 0, 0), (wide - 0.12, 0.21, 0.10), 'Beacon' + side, 0.025, taper=0.1)
        car.beacons[side] = np.array([sign * (wide + 0.12) / 2, y, z + 0.05]), glass


def push_bar(car, low, high, wide=0.34):
    if car.detail != FAR:
        y = car.nose.y - 0.10
        car.fixed += tube([(wide, y + 0.2, low), (wide, y, low), (wide, y, high), (0, y, high)], 0.028, 'trim', car.detail)
        car.fixed += tube([(wide, y, (low + high) / 2), (0, y, (low + high) / 2)], 0.018, 'trim', car.detail)


def chequers(car, start, end, low, size, colour, rows=2):
    """Along both flanks."""
    count = round((end - start) / size[0])
    long = (end - start) / count
    fields = [rectangle(start + i * long + 0.001, start + (i + 1) * long - 0.001, low + row * size[1], low + (row + 1) * size[1])
              for row in range(rows) for i in range(count) if (i + row) % 2 == 0]
    car.stamp(SIDE, fields, colour, until=MID if size[0] > 0.2 else NEAR, coat=1.6)


def open_windscreen(car, high, rake, wide, colour=BRIGHT):
    """Of a car without a roof: a bowed pane in a frame."""
    y, xs = car.screen.y, np.array([0, 0.55, 1]) * wide
    foot = np.column_stack([xs, y + car.screen.bow * (xs / wide) ** 2, car.top(xs, y) - 0.01])
    head = np.column_stack([xs * 0.88, foot[:, 1] + rake, high - 0.03 * (xs / wide) ** 2])
    car.fixed += tube([foot[2], head[2], head[1], head[0]], 0.024, colour, car.detail, 0.08)
    for i in range(2):
        pane = flat([foot[i], foot[i + 1], head[i + 1], head[i]], np.cross(foot[1] - foot[0], head[0] - foot[0]), 'Glass')
        car.fixed.append(pane.copy(normals=unit(unit(pane.normals * (0, 1, 1)) + pane.points * (0.25, 0, 0))))
