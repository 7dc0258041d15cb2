"""The body below the panels: joints, casings, hands and a kind face. Places are those of a man, with his left arm hanging down."""
import numpy as np
from lib import tubes
from lib.fields import ball, box, cone, field, grid_around
from lib.mesh import painted, recut, shape, simpler

SHARES = 0.42, 0.16  # of the triangles, further away and far


def solid(colour, triangles, *solids, cell=0.008, half=False, **more):
    g = grid_around(solids, cell, half)
    return shape(field(g, solids), g, triangles, colour, half=half, **more)


def levels(pieces):
    near = painted(pieces, ground=None)
    count = len(near.triangles)
    return [near] + [simpler(near, max(12, int(count * share))) for share in SHARES]


def mirrored(pieces):
    return pieces + [piece.mirror() for piece in pieces]


def ribbed(start, end, radius, ribs, colour='gunmetal', thin=0.78, sides=12):
    length = np.linalg.norm(np.subtract(end, start))
    profile = [(length * t, radius * (thin if i % 2 else 1)) for i, t in enumerate(np.linspace(0, 1, 2 * ribs + 1))]
    return [tubes.turned(np.array(start, float), np.subtract(end, start), profile, sides, colour)]


def disc(centre, axis, radius, thick, colour, sides=14, cap=None):
    """A round lid that looks along the axis."""
    centre, axis = np.array(centre, float), np.array(axis, float)
    rim = [(-thick / 2, 0), (-thick / 2, radius * 0.9), (-thick * 0.3, radius), (thick * 0.3, radius), (thick / 2, radius * 0.88), (thick / 2, 0)]
    pieces = [tubes.turned(centre, axis, rim, sides, colour)]
    if cap:
        pieces.append(tubes.turned(centre + axis * thick / 2, axis, [(0, radius * 0.55), (thick * 0.14, radius * 0.45), (thick * 0.14, 0)], sides, cap))
    return pieces


class Frame:
    """measures: of a grown man. casing: the colour or material of what covers the limbs."""

    casing, joint, dark = 'SecondPaint', 'gunmetal', 'rim_dark'

    def __init__(self, joints):
        self.J = joints
        x, y, top = joints['UpperArm']
        self.shoulder = np.array([x, y, top])
        self.elbow, self.wrist = self.shoulder - (0, 0, 0.280), self.shoulder - (0, 0, 0.525)

    def cased(self, triangles, *solids, **more):
        return solid(None, triangles, *solids, material=self.casing, **more)

    # ---------- trunk ----------
    def hips(self):
        x, y, z = self.J['UpperLeg']
        pelvis = self.cased(260, box((0, y, z + 0.035), (0.20, 0.17, 0.13), 0.05), ball((0, y - 0.01, z - 0.03), (0.07, 0.085, 0.075), 0.05), half=True)
        return pelvis + mirrored(disc((x + 0.075, y, z), (1, 0, 0), 0.075, 0.07, self.joint, cap='bright_metal'))

    def spine(self):
        return ribbed((0, 0.012, 0.985), (0, 0.012, 1.17), 0.105, 4)

    def chest(self):
        return solid(self.dark, 200, box((0, 0.0, 1.22), (0.50, 0.20, 0.24), 0.05), half=True)

    def neck(self):
        return ribbed((0, 0.020, 1.40), (0, 0.012, 1.56), 0.052, 3)

    def head(self):
        """A helmet with a dark visor, behind which two lamps look out."""
        middle = np.array([0, -0.005, 1.665])
        skull = self.cased(620, box(middle, (0.235, 0.215, 0.215), 0.085), half=True, cell=0.006)
        brow = lambda V: np.maximum(np.abs(V[:, 2] - 1.660) - 0.050 + 0.9 * np.clip(np.abs(V[:, 0]) - 0.085, 0, 1), V[:, 1] + 0.045)
        pieces = recut(skull, brow, 'pane', material='Palette', edge=0.01)
        y = middle[1] - 0.110
        for sign in (1, -1):
            eye = np.array([sign * 0.050, y + 0.006, 1.660])
            pieces.append(tubes.turned(eye, (0, -1, 0), [(-0.02, 0.034), (0.003, 0.034), (0.006, 0.028)], 14, 'bright_metal'))
            pieces.append(tubes.turned(eye, (0, -1, 0), [(0.004, 0.028), (0.010, 0.016), (0.012, 0)], 14, 'lamp_warm', light=lambda V: 0.9))
        return pieces

    # ---------- left limbs ----------
    def upper_arm(self):
        joint = solid(self.joint, 110, ball(self.shoulder, (0.062,) * 3))
        return joint + self.cased(130, cone(self.shoulder - (0, 0, 0.09), self.elbow + (0, 0, 0.055), 0.050, 0.044)) \
            + disc(self.elbow, (1, 0, 0), 0.046, 0.105, self.joint, cap='bright_metal')

    def lower_arm(self):
        return self.cased(180, cone(self.elbow - (0, 0, 0.075), self.wrist + (0, 0, 0.050), 0.052, 0.060)) \
            + ribbed(self.wrist + (0, 0, 0.045), self.wrist - (0, 0, 0.012), 0.036, 2)

    def hand(self):
        """Palm and thumb; the palm looks inward."""
        w = self.wrist
        palm = solid(self.dark, 150, box(w - (0, 0, 0.052), (0.048, 0.098, 0.090), 0.020), cell=0.006)
        thumb = solid(self.dark, 70, cone(w + (-0.018, -0.046, -0.040), w + (-0.030, -0.075, -0.085), 0.018, 0.015), cell=0.005)
        back = solid(None, 60, box(w + (0.026, 0, -0.050), (0.018, 0.080, 0.070), 0.008), cell=0.006, material=self.casing)
        return palm + thumb + back

    def fingers(self):
        w, places = self.wrist - (0, 0, 0.095), (-0.034, 0, 0.034)
        return sum((solid(self.dark, 44, cone(w + (0, y, 0.004), w + (0, y, -0.036), 0.017, 0.016), cell=0.006) for y in places), [])

    def finger_tips(self):
        w, places = self.wrist - (0, 0, 0.138), (-0.034, 0, 0.034)
        return sum((solid(self.joint, 44, cone(w + (0, y, 0.006), w + (-0.008, y, -0.026), 0.016, 0.013), cell=0.006) for y in places), [])

    def upper_leg(self):
        x, y, z = self.J['UpperLeg']
        knee = self.J['LowerLeg']
        return self.cased(200, cone((x + 0.01, y, z - 0.09), knee + (0.004, 0, 0.075), 0.072, 0.060)) \
            + disc(knee + (0.004, 0, 0), (1, 0, 0), 0.060, 0.135, self.joint, cap='bright_metal')

    def lower_leg(self):
        knee, ankle = self.J['LowerLeg'], self.J['Foot']
        return self.cased(200, cone(knee + (0.004, 0, -0.085), ankle + (0, 0.004, 0.075), 0.058, 0.070)) \
            + ribbed(ankle + (0, 0, 0.055), ankle + (0, 0, -0.01), 0.045, 2)

    def foot(self):
        x = self.J['Foot'][0]
        heel = solid(self.dark, 150, box((x + 0.006, 0.018, 0.040), (0.125, 0.165, 0.080), 0.030), ball((x + 0.004, 0.0, 0.075), (0.055, 0.075, 0.045), 0.03))
        return heel

    def toes(self):
        x = self.J['Toes'][0]
        return self.cased(130, box((x, -0.135, 0.034), (0.135, 0.135, 0.068), 0.032))
