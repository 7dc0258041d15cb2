"""Ballast: three metres of stone that mind where they step. And how one gets into them."""
from people.motion.catalogue import clip
from people.motion.heavy import heavy, plodding
from people.motion.hero import JOG, RUN, SPRINT, WALK, travelling

STANCE = dict(foot=(0.15, 0), toes=14, spine=(8, 0, 0), head=(-4, 0, 0), arm=(8, 22, 30, 14), fist=0.5)

clip('BallastIdle', 5.2, {
    0: dict(move=(0.016, 0, -0.03), spine=(8, 1.5, 0), head=(-4, 0, 6)),
    2.6: dict(move=(-0.016, 0, -0.035), spine=(11, -1.5, 0), head=(-6, 0, -8)),
}, loop=True, alive=1.3, base=STANCE)
for name, gait, speed, length, width, body in (
        ('Walk', WALK, 1.20, 1.22, 0.135, (8, 0.040, 0.042, 8, (20, 6, 28, 8, 21, 0.5))), ('Jog', JOG, 2.3, 0.95, 0.13, (14, 0.030, 0.060, 10, (28, 2, 40, 12, 22, 0.8))),
        ('Run', RUN, 3.9, 0.80, 0.12, (22, 0.020, 0.065, 13, (42, -2, 52, 16, 22, 0.9))), ('Sprint', SPRINT, 6.4, 0.64, 0.11, (30, 0.014, 0.065, 16, (58, 0, 56, 20, 20, 0.9)))):
    travelling('Ballast' + name, heavy(gait, speed, length, width), plodding(*body))

# ---------- the change ----------
BRACED = dict(foot=(0.15, 0), toes=14, move=(0, -0.03, -0.20), hips=(22, 0, 0), spine=(34, 0, 0), head=(22, 0, 0), shrug=10, hand=(0.07, 0.20, 1.22), elbow=20, fist=1)
UP = dict(STANCE, move=(0, 0, -0.03), hips=(0, 0, 0), shrug=0, elbow=0)
clip('TakeWeight', 2.1, {
    0: dict(foot=(0.102, 0), toes=7),
    0.30: BRACED,
    1.00: dict(BRACED, move=(0, -0.03, -0.23)),
    1.32: dict(UP, spine=(-12, 0, 0), head=(-10, 0, 0), arm=(-6, 62, 40, 0), fist=1),
    1.48: dict(spine=(-13, 0, 0), arm=(-6, 64, 40, 0)),
    # He has manners: a hand goes to the hat.
    1.78: dict(spine=(6, 0, 0), head=(8, 0, 0), handR=(0.155, 0.13, 1.755), elbowR=40, fistR=0.3, armL=(8, 22, 30, 14)),
    2.1: UP,
}, events={0.30: 'stones', 1.32: 'done'})
clip('LeaveWeight', 1.7, {
    0: UP,
    0.35: dict(BRACED, hand=(0.16, 0.24, 1.20)),
    1.10: BRACED,
    1.7: dict(foot=(0.102, 0), toes=7, move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), shrug=0, elbow=0, arm=(2, 8, 15, 10), fist=0.12),
})
