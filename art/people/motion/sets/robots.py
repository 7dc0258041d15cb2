"""How robots stand up out of a vehicle, walk, fight and fall. They are heavy: everything begins late and ends with a jolt."""
from people.motion.catalogue import clip

ARMS = dict(arm=(2, 10, 18, 6))
STANCE = dict(foot=(0.125, 0), toes=10, fist=0.3, **ARMS)
UPRIGHT = dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), shrug=0, elbow=0, **ARMS)

# ---------- the change of shape: the panels find their own way, the bones only lend it weight ----------
FOLDED = dict(move=(0, -0.04, -0.46), hips=(24, 0, 0), spine=(36, 0, 0), head=(30, 0, 0), arm=(34, 16, 100, 20), fist=0.9)
clip('Folded', 1.0, {0: FOLDED}, loop=True, base=STANCE)
clip('Unfold', 1.4, {
    0: FOLDED,
    0.40: dict(FOLDED, move=(0, -0.05, -0.50)),
    0.90: dict(move=(0, 0.01, -0.02), hips=(4, 0, 0), spine=(4, 0, 0), head=(10, 0, 0), arm=(-6, 34, 40, 0), fist=0.1),
    1.06: dict(move=(0, 0, 0), hips=(-2, 0, 0), spine=(-7, 0, 0), head=(-6, 0, 0), arm=(-8, 26, 20, 0)),
    1.20: dict(move=(0, 0, -0.035), spine=(5, 0, 0), arm=(6, 12, 24, 6), fist=0.5),
    1.4: dict(UPRIGHT, fist=0.3),
}, base=STANCE)
clip('Fold', 1.3, {
    0: dict(UPRIGHT, fist=0.3),
    0.22: dict(move=(0, 0, 0), spine=(-6, 0, 0), head=(-4, 0, 0), arm=(10, 26, 40, 0), fist=0.1),
    0.75: FOLDED,
    1.3: FOLDED,
}, base=STANCE)
