"""The Snooze Cabinet: a nap pod of Lullade that walks. It has the bones of a person, so it can use their clips; each of its parts is stiff."""
import numpy as np
from lib import tubes
from lib.fields import ball, box, cone, field, grid_around, rod, smax
from lib.mesh import Painted, painted, recut, shape, simpler, visible
from people import rig
from people.cast.measures import MAN, someone
from people.person import Person
from people.skeleton import ARM_DIR

SIZE, WIDER = 1.42, 0.20
BODY, DOOR = (6900, 2550, 1200), (1100, 450, 200)
FRONT = -0.13  # where the door meets the pod
HINGE = np.array([0.30, FRONT, 1.35])
UP = (0, 0, 1)


def solid(colour, triangles, bone, *solids, cell=0.009, half=False, **more):
    g = grid_around(solids, cell, half)
    return shape(field(g, solids), g, triangles, colour, bone, half=half, **more)


def pod(inset=0):
    return box((0, 0, 1.35), np.array([0.66, 0.56, 1.20]) - 2 * inset, 0.25 - inset)


def half_of_pod(side, triangles):
    """side: -1 the door, 1 the rest. Returns the outside and the padded inside."""
    g = grid_around([pod()], 0.009, half=True)
    skin = field(g, [pod()], 0.3)
    F = smax(np.maximum(skin, -skin - 0.045), side * (FRONT - g.Y) + 0.003, 0.008)
    pieces = shape(F, g, triangles, 'enamel' if side < 0 else 'bottle', 'Chest', half=True)
    pieces = recut(pieces, lambda V: pod().distance(*V.T) + 0.026, 'mint', edge=0.2)
    return [piece for piece in pieces if piece.colour != 'mint'], [piece for piece in pieces if piece.colour == 'mint']


def hose(start, end, radius, bone):
    """Ribbed, as on a vacuum cleaner."""
    length = np.linalg.norm(end - start)
    ribs = [(length * t, radius * (1 if i % 2 else 0.76)) for i, t in enumerate(np.linspace(0, 1, 9))]
    return [tubes.turned(start, end - start, ribs, 8, 'gunmetal', bone=bone)] + solid('brass', 60, bone, ball(start, (radius * 1.22,) * 3))


def limbs(J):
    """The left ones, without hands."""
    pieces = []
    for bone, end, radius in (('UpperArm', 'LowerArm', 0.062), ('LowerArm', 'Hand', 0.058), ('UpperLeg', 'LowerLeg', 0.066), ('LowerLeg', 'Foot', 0.060)):
        pieces += hose(J[bone], J[end], radius, bone + '.L')
    x = J['Foot'][0] + 0.012
    slipper = solid('claret', 170, 'Foot.L', box((x, -0.06, 0.045), (0.18, 0.38, 0.09), 0.04), ball((x, -0.13, 0.07), (0.088, 0.12, 0.065)))
    return pieces + recut(slipper, lambda V: V[:, 2] - 0.026, 'mud') + solid('white', 50, 'Foot.L', ball((x, -0.17, 0.14), (0.045,) * 3))


def hands(J):
    """A nozzle for the fizz on the left, a pillow for a fist on the right."""
    wrist = J['Hand']
    nozzle = [(0, 0), (0, 0.07), (0.05, 0.07), (0.09, 0.04), (0.17, 0.05), (0.22, 0.095), (0.22, 0.08)]
    pieces = [tubes.turned(wrist, ARM_DIR, nozzle, 10, 'brass', bone='Hand.L'),
              tubes.turned(wrist, ARM_DIR, [(0.22, 0.08), (0.19, 0)], 10, 'fizz', bone='Hand.L')]
    middle, across = wrist + ARM_DIR * 0.15, np.array([0, 1, 0])
    corners = [cone(middle, middle + ARM_DIR * 0.17 * a + across * 0.15 * b, 0.085, 0.014, 0.06) for a in (-1, 1) for b in (-1, 1)]
    pillow = solid('stripe_blue', 220, 'Hand.L', *corners, tint=lambda V: 0.5 + V[:, 1] / 0.6)
    return pieces + [piece.mirror() for piece in pillow]


def works():
    """Bells on top, as on an alarm clock, and the bottle that it runs on at the back."""
    dome = [(0, 0), (0, 0.135), (0.05, 0.12), (0.095, 0.07), (0.11, 0.018), (0.14, 0.018), (0.14, 0)]
    bell = [tubes.turned(np.array([0.19, 0.02, 1.94]), (0.6, 0, 1), dome, 12, 'brass', bone='Chest'),
            tubes.tube([(0.14, 0.02, 1.86), (0.20, 0.02, 1.96)], 0.018, 6, 'gunmetal', bone='Chest')]
    hammer = solid('gunmetal', 60, 'Chest', rod((0, 0.02, 1.92), (0, 0.02, 2.06), 0.012), rod((-0.05, 0.02, 2.06), (0.05, 0.02, 2.06), 0.024), cell=0.006)
    glass = dict(fizz=[(0, 0), (0, 0.11), (0.03, 0.135), (0.18, 0.135)], white=[(0.18, 0.138), (0.36, 0.138)],
                 bottle=[(0.36, 0.135), (0.48, 0.135), (0.62, 0.05), (0.72, 0.045)], brass=[(0.72, 0.055), (0.77, 0.055), (0.77, 0)])
    bottle = [tubes.turned(np.array([0, 0.39, 0.98]), UP, profile, 12, colour, bone='Chest') for colour, profile in glass.items()]
    pipe = tubes.tube(tubes.bent([(0, 0.39, 1.74), (0, 0.39, 1.86), (0, 0.16, 1.86)], 0.08, 3), 0.022, 6, 'gunmetal', bone='Chest')
    return bell + [piece.mirror() for piece in bell] + hammer + bottle + [pipe]


def sleeper():
    """A man who sleeps soundly, tucked in up to his chin."""
    who = someone(MAN, 'peach', 'blue', None, 'hair_brown', ('nightcap', 'stripe_blue', 'white'), beard_=0, smile=1.7, cheeks=1.15)
    pieces = []
    for piece in who.pieces:
        if not piece.bone.startswith('Eye'):
            lids = rig.face_shapes(who, Painted(piece.points, None, None, None, np.zeros(len(piece.points), int), [piece]))['Blink']
            pieces.append(piece.copy(points=piece.points + lids, bone='Chest'))
    pieces = [piece.turned((0, 0, 1.6), (-6, 12, 0)).moved((0, 0.02, 0.02)) for piece in pieces]
    pieces += solid('white', 110, 'Chest', box((0, 0.15, 1.68), (0.40, 0.13, 0.28), 0.06), half=True)
    quilt = solid('stripe_rose', 260, 'Chest', box((0, 0.08, 1.20), (0.52, 0.26, 0.72), 0.12), ball((0, -0.01, 1.25), (0.19, 0.12, 0.24), 0.08),
                  half=True, tint=lambda V: 0.5 + V[:, 0] / 0.9)
    return pieces + recut(quilt, lambda V: 1.43 - V[:, 2], 'white', edge=0.1)


def door(awake=False):
    """A drowsy face and three letters Z, or a cross face and three exclamation marks."""
    def drawn(colour, radius, *way):
        points = []
        for x, z in way:
            depths = np.linspace(-0.3, 0, 151)
            points.append((x, depths[np.argmax(pod().distance(x, depths, z) < 0)], z))
        return tubes.tube(points, radius, 5, colour)

    outside, inside = half_of_pod(-1, 560)
    pieces = inside + recut(outside, lambda V: np.hypot(V[:, 0] / 1.5, V[:, 2] - 1.64) - 0.15, 'seal', edge=0.02)
    if awake:
        eye = drawn('ember', 0.016, *[(0.095 + 0.040 * np.cos(a), 1.650 + 0.034 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 9)])
        brow = drawn('ember', 0.016, (0.035, 1.690), (0.155, 1.745))
        teeth = [(-0.09 + 0.03 * i, 1.555 + (0.018 if i % 2 else -0.012)) for i in range(7)]
        pieces += [eye, eye.mirror(), brow, brow.mirror(), drawn('ember', 0.012, *teeth)]
    else:
        lid = drawn('fizz', 0.014, *[(0.10 + 0.058 * np.cos(a), 1.675 - 0.045 * np.sin(a)) for a in np.linspace(0, np.pi, 6)])
        pieces += [lid, lid.mirror(), drawn('fizz', 0.010, *[(0.026 * np.cos(a), 1.565 + 0.030 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 8)])]
    for x, z, size in ((-0.07, 1.08, 0.075), (0.05, 1.25, 0.052), (0.13, 1.38, 0.032)):
        corners = [(x + a * size, z + b * size) for a, b in ((-1, 1), (1, 1), (-1, -1), (1, -1))]
        lines = [((x, z + size * 1.2), (x, z - size * 0.3)), ((x, z - size * 0.95), (x, z - size * 1.2))] if awake else zip(corners, corners[1:])
        pieces += [drawn('hydrant' if awake else 'bottle', size * (0.26 if awake else 0.2), start, end) for start, end in lines]
    handle = [(-0.24, -0.22, 1.42), (-0.26, -0.29, 1.42), (-0.26, -0.29, 1.20), (-0.24, -0.22, 1.20)]
    return pieces + [tubes.tube(tubes.bent(handle, 0.03, 2), 0.014, 6, 'brass')]


def levels(pieces, budgets, **light):
    near = painted(visible(pieces), **light)
    return [simpler(near, most) for most in budgets]


def assembled():
    who = Person(height=SIZE, wider=WIDER)
    who.wear_pair(limbs(who.J))
    who.pieces += sum(half_of_pod(1, 620), []) + hands(who.J) + works() + sleeper()
    return who


def walking(folder, name='boss_coffin', awake=False):
    who, leaf = assembled(), levels([piece.moved(-HINGE) for piece in door(awake)], DOOR, ground=None)
    rig.save(name, folder, who, dict(Body=levels(who.pieces, BODY)), hinged=[('Door', leaf, 'Chest', HINGE)])


def woken(folder):
    """Half beaten, it no longer feels like a nap. The man inside still does."""
    walking(folder, 'boss_coffin_awake', awake=True)


def beaten(folder):
    """It has sat down with its door open. No clip moves it any more."""
    who, pieces = assembled(), []
    for piece in who.pieces + [piece.turned(HINGE, (0, 0, 128)).copy(bone='Chest') for piece in door()]:
        side = 1 if piece.bone.endswith('.L') else -1
        if piece.bone.startswith(('UpperLeg', 'LowerLeg', 'Foot')):
            piece = piece.turned(who.J['UpperLeg'] * (side, 1, 1), (-84, 0, side * 20)).moved((0, -0.08, -0.04))
        else:
            if piece.bone != 'Chest':
                piece = piece.turned(who.J['UpperArm'] * (side, 1, 1), (8, side * 2 + 5, 0))
            piece = piece.turned((0, 0, 0.8), (-12, -4, 0))
        pieces.append(piece.moved((0, 0, -0.70)).copy(bone='Root'))
    # Whoever films it looks for the sleeper's face here.
    who.J['Head'] = np.array([0, 0.14, 0.84])
    rig.save('boss_coffin_beaten', folder, who, dict(Body=levels(pieces, np.add(BODY, DOOR))))


MODELS = dict(boss_coffin=walking, boss_coffin_awake=woken, boss_coffin_beaten=beaten)
