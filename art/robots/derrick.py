"""The Derrick: Vane & Vane's building crane, which stands up. Its cab is the head, its winch the heart, and it never lets go of its hook."""
import numpy as np
from lib import tubes
from lib.fields import ball, box, cone, turning
from robots.assembly import Robot, Stop, arm_raised
from robots.frame import Frame, disc, levels, mirrored, ribbed, solid
from vehicles.carving import View, cut, lifted
from vehicles.curves import lettering
from vehicles.forms import flat

HOUSE, TRIM, BARS, ROPE = 'enamel', 'gold', 'enamel', 'cast_iron'
UP = np.array((0, 0, 1.0))


def bar(start, end, radius=0.008, colour=BARS, sides=4):
    return tubes.tube([start, end], radius, sides, colour)


def lattice(start, end, wide, bays, thin=0.0, narrow=None, radius=0.009, across=(1, 0, 0)):
    """A boom of four chords with slanting bars between them. wide, narrow: half its width at both ends."""
    start, end = np.array(start, float), np.array(end, float)
    way = (end - start) / np.linalg.norm(end - start)
    first = np.array(across, float) - way * (np.array(across) @ way)
    first /= np.linalg.norm(first)
    second, narrow = np.cross(way, first), wide if narrow is None else narrow

    def corner(k, t):
        side, ahead = ((1, 1), (-1, 1), (-1, -1), (1, -1))[k % 4]
        half = wide + (narrow - wide) * t
        return start + (end - start) * t + first * side * half + second * ahead * half

    pieces = [bar(corner(k, 0), corner(k, 1), radius) for k in range(4)]
    for bay in range(bays):
        a, b = bay / bays, (bay + 1) / bays
        for k in range(4):
            pieces.append(bar(corner(k + (bay + k) % 2, a), corner(k + (bay + k + 1) % 2, b), radius * 0.62, TRIM, 3))
    return pieces


def written(text, face, height, colour):
    """Letters on a board, which looks along -y or y."""
    (piece,), way = face, 1 if face[0].normals[0, 1] < 0 else -1
    view = View((0, 2), lambda at, normal: np.ones(len(at), bool))
    middle = (piece.points.min(0) + piece.points.max(0)) / 2
    return [lifted(each, 0.0015, colour) for each in cut([piece], view, lettering(text, middle[[0, 2]], height, way))[0]]


def board(low, high, y, way, colour):
    """A flat sign."""
    (left, bottom), (right, top) = low, high
    return flat([(left, y, bottom), (right, y, bottom), (right, y, top), (left, y, top)], (0, way, 0), colour)


class Derrick(Frame):
    casing, joint, dark = None, 'gunmetal', 'rim_dark'

    def cased(self, triangles, *solids, **more):
        return solid(HOUSE, triangles, *solids, **more)

    # ---------- trunk ----------
    def hips(self):
        """A slewing ring: the house turns on it."""
        x, y, z = self.J['UpperLeg']
        ring = disc((0, 0.006, 0.965), UP, 0.165, 0.035, TRIM, 24) + disc((0, 0.006, 0.935), UP, 0.150, 0.030, self.dark, 20)
        yoke = solid(self.joint, 240, box((0, y, z + 0.005), (0.26, 0.15, 0.08), 0.03), half=True)
        return ring + yoke + mirrored(disc((x + 0.075, y, z), (1, 0, 0), 0.085, 0.08, self.joint, cap=TRIM))

    def spine(self):
        return lattice((0, 0.012, 0.98), (0, 0.012, 1.16), 0.095, 2, radius=0.013) + ribbed((0, 0.012, 0.98), (0, 0.012, 1.16), 0.045, 3, 'gunmetal')

    def chest(self):
        """The machine house, open in front, where the winch turns."""
        house = solid(HOUSE, 420, box((0, 0.045, 1.305), (0.56, 0.25, 0.30), 0.022), half=True)
        roof = solid(TRIM, 90, box((0, 0.045, 1.462), (0.58, 0.27, 0.022), 0.008), half=True) + solid(TRIM, 90, box((0, 0.045, 1.158), (0.58, 0.27, 0.022), 0.008), half=True)
        cheeks = solid(HOUSE, 160, box((0.245, -0.115, 1.31), (0.07, 0.16, 0.27), 0.018), half=True)
        pieces = house + roof + cheeks
        for z in (1.235, 1.375):
            wound = [(0.42 * i / 16, 0.060 if i % 2 else 0.052) for i in range(17)]
            pieces.append(tubes.turned(np.array((-0.21, -0.125, z)), (1, 0, 0), wound, 12, 'copper'))
            pieces += mirrored(disc((0.208, -0.125, z), (1, 0, 0), 0.072, 0.014, TRIM, 14))
        sign = board((-0.13, 1.27), (0.265, 1.36), 0.1715, 1, 'trim')
        return pieces + [sign] + written('VANE & VANE', [sign], 0.042, TRIM)

    # ---------- the boom, folded over its head ----------
    FOOT, KNEE, TIP = np.array((-0.20, 0.235, 1.12)), np.array((-0.20, 0.255, 1.90)), np.array((-0.05, -0.36, 2.13))

    def boom(self):
        ropes = [bar((x - 0.20, 0.155, 1.47), self.KNEE + (x, 0.075, 0.02), 0.004, ROPE, 3) for x in (-0.04, 0.04)]
        return lattice(self.FOOT, self.KNEE, 0.052, 7, radius=0.010) + disc(self.KNEE, (1, 0, 0), 0.062, 0.13, self.joint, cap=TRIM) + ropes

    def jib(self):
        return lattice(self.KNEE, self.TIP, 0.052, 6, narrow=0.026, radius=0.010) + disc(self.TIP, (1, 0, 0), 0.042, 0.07, TRIM, 12)

    def hook(self):
        """With a lamp, to fish for people."""
        hook = self.TIP + (0, -0.035, -0.36)
        pieces = [bar(self.TIP + (x, -0.035, 0), hook + (x * 0.7, 0, 0.03), 0.004, ROPE, 3) for x in (-0.02, 0.02)]
        pieces += solid('oilskin', 70, box(hook + (0, 0, 0.02), (0.070, 0.060, 0.055), 0.014), cell=0.006)
        bow = [hook + (0, 0.042 * np.sin(a), -0.048 - 0.042 * np.cos(a)) for a in np.linspace(-2.6, 1.9, 8)]
        return pieces + [tubes.tube(bow, 0.011, 6, 'steel')] + solid('lamp_warm', 40, ball(hook + (0, 0, -0.012), (0.022,) * 3), cell=0.006)

    def head(self):
        """The cab leans forward, to see what it drops."""
        glass = solid('pane', 170, box((0, -0.03, 1.655), (0.205, 0.205, 0.155), 0.02, turn=(8, 0, 0)), half=True)
        frame = [bar((sign * 0.102, y - 0.012, 1.585), (sign * 0.102, y - 0.036, 1.735), 0.009, HOUSE) for sign in (1, -1) for y in (-0.105, 0.080)]
        roof = solid(HOUSE, 130, box((0, -0.045, 1.745), (0.245, 0.265, 0.034), 0.014, turn=(8, 0, 0)), half=True)
        floor = solid(TRIM, 130, box((0, -0.010, 1.572), (0.235, 0.235, 0.032), 0.012), half=True)
        pieces = glass + frame + roof + floor
        for sign in (1, -1):
            eye = np.array((sign * 0.062, -0.136, 1.572))
            pieces.append(tubes.turned(eye, (0, -1, -0.1), [(-0.03, 0.028), (0.012, 0.030), (0.014, 0.024)], 10, self.dark))
            pieces.append(tubes.turned(eye, (0, -1, -0.1), [(0.012, 0.024), (0.018, 0.012), (0.019, 0)], 10, 'lamp_yellow', light=lambda V: 0.9))
        lid = solid(self.dark, 60, box((0, -0.165, 1.602), (0.20, 0.05, 0.016), 0.005, turn=(-16, 0, 0)), half=True)
        return pieces + lid

    # ---------- left limbs ----------
    def shoulder_block(self):
        """Three slabs of counterweight."""
        x, y, z = self.shoulder
        slabs = sum((solid('concrete', 60, box((x + 0.055, y, z + 0.035 + 0.040 * i), (0.20 - 0.02 * i, 0.30 - 0.02 * i, 0.034), 0.006)) for i in range(3)), [])
        straps = solid(TRIM, 70, box((x + 0.055, y - 0.07, z + 0.075), (0.212, 0.022, 0.130), 0.004), box((x + 0.055, y + 0.07, z + 0.075), (0.212, 0.022, 0.130), 0.004))
        return slabs + straps

    def upper_arm(self):
        joint = solid(self.joint, 110, ball(self.shoulder, (0.075,) * 3))
        piston = ribbed(self.shoulder - (0, 0, 0.05), self.shoulder - (0, 0, 0.19), 0.050, 1, HOUSE, 1) + [bar(self.shoulder - (0, 0, 0.18), self.elbow, 0.028, 'chrome', 8)]
        hoses = [tubes.tube(tubes.bent([self.shoulder + (0.02, s * 0.06, -0.03), self.shoulder + (0.05, s * 0.075, -0.15), self.elbow + (0.02, s * 0.045, 0.02)], 0.06, 2), 0.009, 4, 'rubber')
                 for s in (1, -1)]
        return joint + piston + hoses + disc(self.elbow, (1, 0, 0), 0.058, 0.125, self.joint, cap=TRIM)

    def lower_arm(self):
        boom = lattice(self.elbow - (0, 0, 0.04), self.wrist + (0, 0, 0.035), 0.062, 2, narrow=0.072, radius=0.012)
        core = [bar(self.elbow, self.wrist, 0.030, 'chrome', 8)]
        return boom + core + disc(self.wrist + (0, 0, 0.030), UP, 0.088, 0.030, TRIM, 16)

    def hand(self):
        w = self.wrist
        palm = solid(self.joint, 130, box(w - (0, 0, 0.045), (0.085, 0.120, 0.075), 0.022), cell=0.007)
        thumb = solid(self.dark, 70, cone(w + (-0.026, -0.050, -0.045), w + (-0.045, -0.085, -0.105), 0.024, 0.014), cell=0.006)
        return palm + thumb

    def fingers(self):
        w = self.wrist - (0, 0, 0.088)
        return sum((solid('oilskin', 50, cone(w + (0.004, y, 0.006), w + (0.012, y * 1.15, -0.040), 0.024, 0.022), cell=0.007) for y in (-0.042, 0, 0.042)), [])

    def finger_tips(self):
        w = self.wrist - (0, 0, 0.134)
        return sum((solid(self.dark, 50, cone(w + (0.010, y * 1.15, 0.006), w + (-0.018, y, -0.040), 0.022, 0.008), cell=0.007) for y in (-0.042, 0, 0.042)), [])

    def upper_leg(self):
        x, y, z = self.J['UpperLeg']
        knee = self.J['LowerLeg']
        boom = lattice((x + 0.022, y, z - 0.05), knee + (0.022, 0, 0.05), 0.060, 3, radius=0.013)
        piston = ribbed((x + 0.022, y, z - 0.06), (x + 0.022, y, z - 0.24), 0.036, 1, HOUSE, 1) + [bar((x + 0.022, y, z - 0.22), knee + (0.022, 0, 0.03), 0.020, 'chrome', 8)]
        return boom + piston + disc(knee + (0.022, 0, 0), (1, 0, 0), 0.078, 0.155, self.joint, cap=TRIM)

    def lower_leg(self):
        knee, ankle = self.J['LowerLeg'], self.J['Foot']
        tower = lattice(knee + (0.022, 0, -0.05), ankle + (0.012, 0.004, 0.055), 0.062, 3, narrow=0.082, radius=0.014)
        shield = solid(HOUSE, 130, box(knee + (0.022, -0.082, -0.16), (0.130, 0.022, 0.24), 0.008))
        stripes = solid(TRIM, 40, box(knee + (0.022, -0.088, -0.10), (0.134, 0.020, 0.022), 0.004)) + solid(TRIM, 40, box(knee + (0.022, -0.088, -0.22), (0.134, 0.020, 0.022), 0.004))
        core = [bar(knee + (0.022, 0, 0), ankle + (0.012, 0.004, 0), 0.030, 'chrome', 8)]
        return tower + shield + stripes + core

    def foot(self):
        """A pad, as under a crane's outrigger."""
        x = self.J['Foot'][0] + 0.012
        pad = disc((x, 0.005, 0.018), UP, 0.110, 0.036, self.dark, 16) + disc((x, 0.005, 0.045), UP, 0.090, 0.020, 'oilskin', 16)
        return pad + solid(self.joint, 90, cone((x, 0.005, 0.045), (x, 0.02, 0.095), 0.055, 0.040))

    def toes(self):
        x = self.J['Toes'][0] + 0.005
        return solid('oilskin', 110, box((x, -0.150, 0.026), (0.150, 0.110, 0.052), 0.014)) + solid(self.dark, 60, box((x, -0.150, 0.030), (0.156, 0.028, 0.056), 0.010))


HEIGHT, WIDER = 6.5, 0.20
# As a crane: place in metres, degrees about x, y and z, size. The legs lie crosswise under the house, and their pads hold it up at four corners.
CRANE = dict(
    SlewingRing=((0, 0, 0.85), (0, 0, 0)), Mast=((0, 0.2, 1.0), (0, 0, 0), 0.8), House=((0, 0.30, 1.25), (0, 0, 0)), Collar=((0, 0.3, 1.6), (0, 0, 0), 0.5), Cab=((1.45, -0.55, 1.40), (0, 0, 0)),
    Boom=((0, -0.75, 1.55), (35, 0, 0)),
    Block=((-0.90, 1.70, 1.05), (0, 0, 0)), UpperArm=((0.75, 0.95, 2.25), (210, 0, 0)), LowerArm=((0.42, -0.55, 1.75), (215, 0, 0)),
    Palm=((0.4, 0.3, 1.9), (0, 0, 0), 0.5), Fingers=((0.4, 0.3, 1.8), (0, 0, 0), 0.5), FingerTips=((0.4, 0.3, 1.7), (0, 0, 0), 0.5),
    Thigh=((0.2, 0, 0.62), (-90, 0, 52)), Shin=((0.2, 0, 0.62), (-90, 0, 128)), Foot=((1.45, -0.95, 0.31), (0, 0, 0)), Toes=((1.45, 0.95, 0.08), (0, 0, 180)))


# Jib and hook hang on from there.
for part, turn, before, reach in (('Jib', (-36, 0, 13), 'Boom', Derrick.KNEE - Derrick.FOOT), ('Hook', (0, 0, 0), 'Jib', Derrick.TIP - Derrick.KNEE)):
    at, slant = CRANE[before]
    CRANE[part] = at + turning(slant) @ reach * HEIGHT / 1.78, turn


def crane(part, sign=1):
    at, turn, size = (*CRANE[part], 1)[:3]
    return [Stop(np.array(at) * (sign, 1, 1), turn=turning(np.array(turn) * (1, sign, sign)), size=size * HEIGHT / 1.78)]


def save(name, folder):
    robot = Robot(name, HEIGHT, WIDER)
    frame, J = Derrick(robot.J), robot.J
    for part, bone, make, origin, when in (
            ('SlewingRing', 'Hips', frame.hips, None, (0.1, 0.7)), ('Mast', 'Spine', frame.spine, None, (0.1, 0.7)), ('House', 'Chest', frame.chest, None, (0.1, 0.7)),
            ('Boom', 'Chest', frame.boom, frame.FOOT, (0.0, 0.8)), ('Jib', 'Chest', frame.jib, frame.KNEE, (0.0, 0.8)), ('Hook', 'Chest', frame.hook, frame.TIP, (0.0, 0.8)),
            ('Collar', 'Neck', frame.neck, None, (0.1, 0.7)), ('Cab', 'Head', frame.head, None, (0.1, 0.75))):
        origin = J[bone] if origin is None else origin
        robot.add(part, bone, levels([piece.moved(-origin) for piece in make()]), origin, None, 1, crane(part), *when)
    raised = arm_raised(1)
    for part, bone, make, when in (
            ('Block', 'Shoulder', frame.shoulder_block, (0.15, 0.75)), ('UpperArm', 'UpperArm', frame.upper_arm, (0.2, 0.75)),
            ('LowerArm', 'LowerArm', frame.lower_arm, (0.2, 0.8)), ('Palm', 'Hand', frame.hand, (0.3, 0.8)), ('Fingers', 'Fingers', frame.fingers, (0.3, 0.8)),
            ('FingerTips', 'FingerTips', frame.finger_tips, (0.3, 0.8)), ('Thigh', 'UpperLeg', frame.upper_leg, (0.1, 0.6)), ('Shin', 'LowerLeg', frame.lower_leg, (0.1, 0.6)),
            ('Foot', 'Foot', frame.foot, (0.05, 0.5)), ('Toes', 'Toes', frame.toes, (0.05, 0.5))):
        pieces, is_arm = make(), 'Arm' in bone or bone in ('Hand', 'Fingers', 'FingerTips')
        # Arms are made hanging, and hang on bones that are raised at rest.
        turn = raised if is_arm else np.eye(3)
        origin = frame.shoulder + turn.T @ (J[bone] - frame.shoulder)
        for side, sign, those in (('L', 1, pieces), ('R', -1, [piece.mirror() for piece in pieces])):
            mirror = np.diag((sign, 1, 1))
            robot.add(f'{part}Part{side}', f'{bone}.{side}', levels([piece.moved(-origin * (sign, 1, 1)) for piece in those]), None, mirror @ turn @ mirror, 1,
                      crane(part, sign), *when)
    robot.save(folder)
