"""Cars that only stand at the kerb: closed, in one piece, with dark panes. Their paint is white, so that the game can tint each."""
from dataclasses import replace
from lib.mesh import painted, simpler, visible
from lib.model import MATERIALS, Model
from vehicles.car import SEDAN, Car

HATCH = SEDAN | dict(
    length=3.90, width=1.74, hood=0.88, nose=0.72, deck=0.97, roof=1.48, screen=(-0.86, -0.16), rear=(1.28, 1.86), axles=(-1.24, 1.24),
    wheel=(0.305, 0.195), doors=((-0.78, 0.24), (0.26, 1.00)))
ESTATE = SEDAN | dict(length=4.62, deck=0.98, roof=1.50, lean=0.34, rear=(1.72, 2.16), doors=((-0.86, 0.20), (0.22, 1.06)))
PARKED = dict(parked_sedan=SEDAN, parked_hatch=HATCH, parked_estate=ESTATE)


def save(name, measures, folder):
    car = Car(measures)
    shell, doors = car.panels()
    sides = [piece for panel in doors.values() for piece in car.glazed(panel)]
    pieces = car.glazed(shell) + car.front() + car.back() + car.mirror() + sides + [piece.mirror() for piece in sides]
    for y in car.axles:
        wheel = [piece.moved((car.side - car.wheel[1] / 2 - 0.015, y, car.wheel[0])) for piece in car.wheel_pieces()]
        pieces += wheel + [piece.mirror() for piece in wheel]
    whole = painted(visible(pieces), reach=0.5, ground=6)
    model = Model(name, Paint=replace(MATERIALS['Paint'], colour=(1, 1, 1, 1)), Glass=replace(MATERIALS['Glass'], colour=(0.02, 0.035, 0.045, 1)))
    model.add('Body', [simpler(whole, most) for most in (2600, 800, 200)])
    model.save(folder)
