"""The inside of a car, built round a driver as the clip `Drive` holds him. Measures count from his `Root`."""
import numpy as np
from vehicles.carving import TOP, cut
from vehicles.curves import FAR, MID, NEAR, line, rectangle
from vehicles.forms import box, coloured, extruded, flat, lathe, paired, placed, pointing, sheet

SOLES = 0.035
CUSHION = 0.31
TOES = -0.80
DASHBOARD = -0.60
WHEEL = np.array([0, -0.34, 0.85])
WHEEL_RADIUS = 0.165
COLUMN = np.array([0, 0.94, 0.34])  # the way in which the steering wheel looks
STICK, LEVER = np.array([0, -0.42, 0.64]), np.array([0.27, -0.22, 0.42])  # where a pilot's right and left hand lie


def hollow(car):
    """Opens the top of the lower body where people sit, and lines the hole."""
    _, seat, root = car.seat
    wide, front, back, floor = car.inner_side, seat + DASHBOARD, car.cabin_end, root + SOLES
    hole = rectangle(-1, wide, front, back)
    if car.cabin:
        footprint = car.cabin.at(car.cabin.plan(car.detail).distinct(), 0.05)[:, :2]
        shelves, car.lower = cut(car.lower, TOP, np.vstack([footprint, (-1, footprint[-1, 1]), (-1, footprint[0, 1])]))
        middle, ledge = cut(shelves, TOP, rectangle(-1, wide, -9, 9))
        car.flank += [coloured(piece, 'dashboard') for piece in ledge]
        car.fixed += [coloured(piece, 'dashboard') for piece in cut(middle, TOP, hole)[1]]
    else:
        car.lower = cut(car.lower, TOP, hole)[1]
    dash, shelf = float(car.top(0, front)), float(car.top(0, back))
    tub = [(front - 0.05, dash - 0.01, 0), (front + 0.07, dash, 0.04), (front + 0.05, dash - 0.22, 0), (seat + TOES, floor + 0.25, 0),
           (seat + TOES, floor, 0), (back, floor, 0), (back, shelf, 0)]
    car.fixed.append(extruded(line(tub, car.detail.error), wide, 0, 'dashboard'))
    if car.door:
        # The end of the dashboard, which an open door lays bare.
        hinge = min(car.door[0], seat + TOES) - 0.03
        end = [(hinge, float(car.top(wide, hinge)) - 0.02), (front, float(car.top(wide, front)) - 0.02), *(row[:2] for row in tub[2:5])]
        car.single += paired([flat([(wide - 0.004, *corner) for corner in [*end, (hinge, floor)]], (1, 0, 0), 'dashboard')])

    def wall(up, y):
        return np.column_stack([np.full(len(y), wide), y, floor + (car.top(wide, y[:, 0]) - floor) * up[:, 0]])

    along = line([(seat + TOES, 0), (back, 0)], 1, car.detail.span)
    car.flank.append(sheet(wall, line([(0, 0), (1, 0)], 1), along, car.upholstery))


def chair(root, colour, detail):
    """Round somebody whose `Root` is there."""
    x, y, z = root
    soft = 0.035 if detail == NEAR else 0
    pieces = box((x, y + 0.29, z + 0.60), (0.50, 0.13, 0.70), colour, soft, lean=13, taper=0.16)
    if detail != FAR:
        pieces += box((x, y - 0.02, z + CUSHION - 0.11), (0.50, 0.52, 0.20), colour, soft, lean=6)
        pieces += box((x, y + 0.36, z + 1.05), (0.24, 0.09, 0.17), colour, soft * 0.8, lean=6)
    return pieces


def seats(car):
    (_, y, root), colour = car.seat, car.upholstery
    pieces = chair(car.seat, colour, car.detail)
    if car.cabin_end - y > 0.85 and car.detail == NEAR:
        wide, back, shelf = car.inner_side, car.cabin_end, float(car.top(0, car.cabin_end))
        bench = [(back - 0.48, root + SOLES, 0), (back - 0.48, root + 0.40, 0.05), (back - 0.16, root + 0.38, 0),
                 (back - 0.04, shelf + 0.07, 0.05), (back + 0.08, shelf, 0)]
        pieces.append(extruded(line(bench, MID.error * 0.6), wide, 0, colour))
    return pieces


def instruments(car):
    """A hood with two dials, and the column of the steering wheel."""
    x, y, _ = car.seat
    hub, hood = car.seat + WHEEL, np.array([x, y + DASHBOARD + 0.02, float(car.top(x, y + DASHBOARD)) + 0.01])
    pieces = box(hood, (0.34, 0.16, 0.12), 'dashboard', taper=0.15)
    for side in (-1, 1):
        pieces += placed([lathe([(0.042, 0), (0, 0)], 8, 'dial')], hood + (side * 0.06, 0.082, 0), pointing((0, 1, 0)))
    return pieces + placed([lathe([(0.035, -0.36), (0.028, 0)], 4, 'trim')], hub, pointing(COLUMN))


def steering_wheel(detail):
    """Round its own middle."""
    thick = 0.02
    rim = [(WHEEL_RADIUS, -thick), (WHEEL_RADIUS + thick, 0), (WHEEL_RADIUS, thick), (WHEEL_RADIUS - thick, 0), (WHEEL_RADIUS, -thick)]
    pieces = box((0, 0, 0), (0.04, 2 * WHEEL_RADIUS, 0.06), 'trim')
    if detail != FAR:
        pieces.append(lathe(rim if detail == NEAR else rim[1:4], 12 if detail == NEAR else 7, 'trim'))
    return placed(pieces, turned=np.column_stack([COLUMN, (-1, 0, 0), np.cross(COLUMN, (-1, 0, 0))]))
