"""Ballast: three metres of harbour stone, rope and good manners. The stones come up through the street, and go back there."""
import numpy as np
from lib import tubes
from lib.fields import Grid, ball, box, smax, turning
from lib.mesh import recut, shape
from robots.assembly import Robot, Stop, arm_raised
from robots.frame import levels, mirrored, solid

HEIGHT, WIDER = 3.0, 0.17


def stone(seed, centre, size, triangles=110, colour='granite', bare=False):
    """A block that a mason has looked at once. Weed grows where it is flat."""
    chance = np.random.RandomState(seed)
    centre, half = np.array(centre, float), np.array(size, float) / 2
    g = Grid(centre - half * 1.25 - 0.02, centre + half * 1.25 + 0.02, max(0.0085, half.max() / 14))
    X, Y, Z = ((axis - c) / h for axis, c, h in zip((g.X, g.Y, g.Z), centre, half))
    F = np.full(g.count, -9.0)
    for way in np.vstack([np.eye(3), -np.eye(3), chance.normal(size=(9, 3))]):
        way = way + chance.normal(0, 0.10, 3)
        way /= np.linalg.norm(way)
        reach = 0.92 + 0.10 * chance.rand() if np.abs(way).max() > 0.9 else 1.10 + 0.16 * chance.rand()
        F = smax(F, way[0] * X + way[1] * Y + way[2] * Z - reach, 0.10)
    tone, patch = 0.15 + 0.5 * chance.rand(), chance.rand(3) * 9
    pieces = shape(F * half.min(), g, triangles, colour, tint=lambda V: tone + 0.25 * np.sin(V @ (31, 17, 23) + patch[0]))
    if bare:
        return pieces
    weed = lambda V: centre[2] + half[2] * (0.62 + 0.22 * np.sin(V[:, 0] * 38 + patch[1]) + 0.16 * np.sin(V[:, 1] * 46 + patch[2])) - V[:, 2]
    return recut(pieces, weed, 'moss', tint=lambda V: 0.3 + 0.4 * np.sin(V @ (40, 52, 0)), edge=0.03)


def rope(centre, wide, deep, turns=1, gap=0.030, slant=(0, 0, 0), radius=0.0155, steps=14):
    """Wound round something, one turn below the other."""
    pieces, tilt = [], turning(slant)
    for turn in range(turns):
        angles = np.linspace(0, 2 * np.pi, steps + 1)
        ring = np.stack([wide * np.cos(angles), deep * np.sin(angles), 0.006 * np.sin(3 * angles) - gap * turn], 1) @ tilt.T + centre
        pieces.append(tubes.tube(ring, radius, 6, 'sand', tint=lambda V: 0.5 + 0.5 * np.sin(V @ (190, 190, 260))))
    return pieces


class Ballast:
    """Metres of a man of 1.78 m; the left arm hangs down."""

    def __init__(self, joints):
        self.J, self.shoulder = joints, np.array(joints['UpperArm'])
        self.elbow, self.wrist = self.shoulder - (0, 0, 0.280), self.shoulder - (0, 0, 0.525)

    def hips(self):
        return {'HipStone': stone(1, (0, 0.010, 0.945), (0.33, 0.25, 0.15), 130),
                'Belt': rope((0, 0.008, 1.015), 0.172, 0.130, 2) + rope((0.11, -0.125, 0.955), 0.026, 0.034, 1, slant=(90, 0, 0), radius=0.012, steps=9)}

    def spine(self):
        return {'Belly': stone(2, (0, -0.012, 1.090), (0.37, 0.29, 0.17), 150)}

    def chest(self):
        bow = [(0, -0.205, 1.415), (0.050, -0.212, 1.445), (0.100, -0.200, 1.440), (0.095, -0.200, 1.392), (0.045, -0.212, 1.390), (0, -0.205, 1.415)]
        tails = [tubes.tube([(0.004, -0.208, 1.412), (0.030, -0.212, 1.365), (0.034, -0.205, 1.325)], 0.012, 5, 'sand')]
        tie = mirrored([tubes.tube(tubes.bent(bow, 0.03, 2), 0.0145, 6, 'sand')] + tails) + solid('sand', 50, ball((0, -0.214, 1.415), (0.024, 0.020, 0.024)))
        glass = solid('sea_glass', 70, ball((0, -0.186, 1.290), (0.034, 0.020, 0.042)), light=lambda V: 0.9)
        return {'ChestStone': stone(3, (0, 0.010, 1.290), (0.50, 0.34, 0.27), 190),
                'BreastL': stone(4, (0.128, -0.130, 1.318), (0.235, 0.12, 0.17), 100, bare=True), 'BreastR': stone(5, (-0.128, -0.130, 1.318), (0.235, 0.12, 0.17), 100, bare=True),
                'Back': stone(6, (0, 0.115, 1.415), (0.44, 0.23, 0.20), 140), 'Bands': rope((0, 0.0, 1.230), 0.262, 0.188, 2, slant=(6, 7, 0)) + tie + glass}

    def head(self):
        """Under a bollard, which it wears like a bowler."""
        skull = stone(7, (0, -0.030, 1.620), (0.225, 0.215, 0.185), 170, bare=True)
        eyes = mirrored([tubes.turned(np.array((0.052, -0.126, 1.630)), (0.10, -1, 0), [(-0.02, 0.024), (0.008, 0.022), (0.012, 0)], 9, 'sea_glass', light=lambda V: 0.9)])
        brows = mirrored(solid('granite', 46, box((0.056, -0.134, 1.664), (0.080, 0.036, 0.024), 0.008, turn=(0, -7, 0)), tint=lambda V: 0.1))
        hat = [(0, 0.128), (0.016, 0.134), (0.026, 0.122), (0.030, 0.088), (0.100, 0.080), (0.125, 0.092), (0.145, 0.086), (0.158, 0.050), (0.160, 0)]
        bollard = [tubes.turned(np.array((0, -0.025, 1.690)), (0, -0.08, 1), hat, 16, 'cast_iron')]
        mouth = solid('rim_dark', 40, box((0, -0.142, 1.566), (0.075, 0.02, 0.010), 0.004))
        return {'Skull': skull + eyes + brows + mouth, 'Bollard': bollard}

    def collar(self):
        return {'NeckStone': stone(8, (0, 0.012, 1.500), (0.20, 0.19, 0.13), 80, bare=True)}

    # ---------- left limbs ----------
    def shoulders(self):
        x, y, z = self.shoulder
        return {'ShoulderStone': stone(9, (x + 0.030, y, z + 0.045), (0.27, 0.29, 0.20), 130)}

    def upper_arm(self):
        return {'ArmStone': stone(10, self.shoulder - (-0.008, 0, 0.160), (0.165, 0.175, 0.235), 100, bare=True)}

    def lower_arm(self):
        return {'ForearmStone': stone(11, self.elbow - (-0.006, 0, 0.115), (0.215, 0.225, 0.250), 130),
                'WristRope': rope(self.wrist + (0.004, 0, 0.040), 0.088, 0.092, 2, 0.026, steps=11)}

    def hand(self):
        w = self.wrist
        return {'PalmStone': stone(12, w - (0, 0, 0.050), (0.105, 0.145, 0.105), 80, bare=True) + stone(13, w + (-0.035, -0.075, -0.075), (0.050, 0.052, 0.090), 44, bare=True)}

    def fingers(self):
        return {'Knuckles': sum((stone(14 + i, self.wrist + (0.002, y, -0.114), (0.062, 0.046, 0.062), 36, bare=True) for i, y in enumerate((-0.046, 0.002, 0.050))), [])}

    def finger_tips(self):
        return {'Tips': sum((stone(17 + i, self.wrist + (-0.006, y, -0.160), (0.054, 0.042, 0.054), 36, bare=True) for i, y in enumerate((-0.046, 0.002, 0.050))), [])}

    def upper_leg(self):
        x, y, z = self.J['UpperLeg']
        return {'ThighStone': stone(20, (x + 0.030, y, z - 0.180), (0.205, 0.225, 0.330), 130, bare=True)}

    def lower_leg(self):
        x, y, z = self.J['LowerLeg']
        return {'KneeStone': stone(21, (x + 0.020, y - 0.070, z + 0.005), (0.140, 0.085, 0.130), 60, bare=True),
                'ShinStone': stone(22, (x + 0.026, y + 0.006, z - 0.200), (0.200, 0.220, 0.320), 130, bare=True),
                'AnkleRope': rope((x + 0.026, y + 0.010, z - 0.335), 0.096, 0.104, 2, 0.026, steps=11)}

    def foot(self):
        x = self.J['Foot'][0]
        return {'FootStone': stone(23, (x + 0.014, -0.010, 0.058), (0.190, 0.230, 0.116), 100, bare=True)}

    def toes(self):
        x = self.J['Toes'][0]
        return {'ToeStone': stone(24, (x + 0.008, -0.150, 0.044), (0.180, 0.130, 0.088), 70, bare=True)}


def rising(name, at, size):
    """Stones break through the street in a ring, hang in the air for a moment, and close in."""
    chance = np.random.RandomState(sum(map(ord, name)))
    around = np.arctan2(at[0], -at[1]) + chance.normal(0, 0.7)
    out = np.array((np.sin(around), -np.cos(around), 0)) * (1.2 + 0.9 * chance.rand())
    tumble = turning(chance.uniform(-160, 160, 3))
    return [Stop(out * 1.1 + (0, 0, -0.75), turn=tumble, size=size * 0.85), Stop(out + (0, 0, 0.35 + at[2] * 0.55), 0.55, turning(chance.uniform(-50, 50, 3)), size * 0.95)]


def save(name, folder):
    robot = Robot(name, HEIGHT, WIDER)
    body, J, raised = Ballast(robot.J), robot.J, arm_raised(1)
    for bone, make in (('Hips', body.hips), ('Spine', body.spine), ('Chest', body.chest), ('Neck', body.collar), ('Head', body.head), ('Shoulder', body.shoulders),
                       ('UpperArm', body.upper_arm), ('LowerArm', body.lower_arm), ('Hand', body.hand), ('Fingers', body.fingers), ('FingerTips', body.finger_tips),
                       ('UpperLeg', body.upper_leg), ('LowerLeg', body.lower_leg), ('Foot', body.foot), ('Toes', body.toes)):
        turn = raised if 'Arm' in bone or bone in ('Hand', 'Fingers', 'FingerTips') else np.eye(3)
        for part, pieces in make().items():
            points = np.concatenate([piece.points for piece in pieces])
            middle = (points.min(0) + points.max(0)) / 2
            for side, sign in (('', 1),) if bone in J and bone in ('Hips', 'Spine', 'Chest', 'Neck', 'Head') else (('.L', 1), ('.R', -1)):
                mirror = np.diag((sign, 1, 1))
                those = pieces if sign > 0 else [piece.mirror() for piece in pieces]
                at = mirror @ (body.shoulder + turn @ (middle - body.shoulder))
                order = 0.02 + 0.26 * at[2] / 1.78
                robot.add(part + side[1:], bone + side, levels([piece.moved(-mirror @ middle) for piece in those]), at, mirror @ turn @ mirror, 1,
                          rising(part + side, at * robot.size, robot.size), order, order + 0.50)
    robot.save(folder)
