"""How robots stand up out of a vehicle, walk, fight and fall. They are heavy: everything begins late and ends with a jolt."""
from people.motion.catalogue import clip
from people.motion.heavy import FOLDED, STANCE, UPRIGHT, folding, heavy, plodding, unfolding
from people.motion.hero import JOG, RUN, SPRINT, WALK, travelling

clip('Folded', 1.0, {0: FOLDED}, loop=True, base=STANCE)
unfolding('Unfold', 1.4)
folding('Fold', 1.3)

# ---------- gaits ----------
STEPS = heavy(WALK, 1.25, 1.16, 0.125), heavy(JOG, 2.3, 0.92, 0.12), heavy(RUN, 3.8, 0.78, 0.11), heavy(SPRINT, 6.3, 0.62, 0.10)
travelling('RobotWalk', STEPS[0], plodding(2, 0.032, 0.034, 6, (20, 2, 22, 6, 13, 0.3)))
travelling('RobotJog', STEPS[1], plodding(7, 0.024, 0.050, 8, (26, -4, 52, 10, 15, 0.6)))
travelling('RobotRun', STEPS[2], plodding(13, 0.016, 0.055, 11, (38, -10, 74, 14, 16, 0.8)))
travelling('RobotSprint', STEPS[3], plodding(21, 0.010, 0.055, 14, (54, -10, 80, 20, 15, 0.6)))
# He stands like a parked car, and now and then looks whether he is in anybody's way.
LOOK = dict(level=1, **STANCE)
clip('RobotIdle', 7.0, {
    0: dict(head=(0, 0, 0), spine=(0, 0, 0), move=(0, 0, 0)),
    1.9: dict(head=(0, 0, 0), spine=(1.5, 0, 0), move=(0.004, 0, -0.006)),
    2.15: dict(head=(3, 0, 34), spine=(0, 0, 6)),
    3.3: dict(head=(3, 0, 34), spine=(1, 0, 6), move=(-0.004, 0, 0)),
    3.6: dict(head=(3, 0, -30), spine=(0, 0, -6)),
    4.7: dict(head=(3, 0, -30), spine=(1, 0, -6), move=(0, 0, -0.006)),
    5.0: dict(head=(0, 0, 0), spine=(0, 0, 0)),
}, loop=True, base=LOOK)

# ---------- fists of steel: slow to begin with, hard to stop ----------
GUARD = dict(footL=(0.15, 0.16), footR=(0.17, -0.18), toes=14, move=(0, 0, -0.07), hips=(6, 0, -10), spine=(8, 0, -4), head=(4, 0, 8), fist=1, level=0.95, ahead=1,
             handL=(0.20, 0.34, 1.34), handR=(0.23, 0.24, 1.28), elbow=16)
clip('RobotGuard', 2.0, {0: dict(move=(0, 0, -0.07)), 1.0: dict(move=(0, 0.004, -0.085), handL=(0.20, 0.35, 1.32), handR=(0.23, 0.25, 1.26))}, loop=True,
     base=GUARD)
clip('RobotPunchLeft', 1.0, {
    0: dict(),
    0.30: dict(handL=(0.30, 0.02, 1.30), spine=(4, 0, 28), hips=(2, 0, 14), move=(0, -0.05, -0.08)),
    0.42: dict(handL=(0.06, 0.82, 1.34), wristL=(0, 0, 60), elbowL=20, hips=(12, 0, -36), spine=(12, 0, -34), move=(0, 0.12, -0.12), handR=(0.20, 0.16, 1.30)),
    0.54: dict(handL=(0.06, 0.80, 1.31), hips=(13, 0, -36), spine=(14, 0, -34)),
    1.0: dict(GUARD),
}, base=GUARD, hits=(0.42,), events={0.42: 'hit'})
clip('RobotPunchRight', 1.1, {
    0: dict(),
    0.34: dict(handR=(0.34, -0.06, 1.34), spine=(2, 0, -36), hips=(2, 0, -26), move=(0, -0.06, -0.08)),
    0.47: dict(handR=(0.05, 0.84, 1.34), wristR=(0, 0, 60), elbowR=20, hips=(14, 0, 24), spine=(14, 0, 36), move=(0, 0.14, -0.13), heelR=40,
               handL=(0.22, 0.20, 1.36)),
    0.60: dict(handR=(0.05, 0.82, 1.31), hips=(15, 0, 24), spine=(16, 0, 36)),
    1.1: dict(GUARD),
}, base=GUARD, hits=(0.47,), events={0.47: 'hit'})
# Both fists come down on whatever stands there.
clip('RobotHammer', 1.15, {
    0: dict(),
    0.38: dict(hand=(0.18, 0.14, 1.86), spine=(-14, 0, 0), hips=(-4, 0, 0), move=(0, -0.04, -0.02), head=(-6, 0, 0), elbow=30, heel=12),
    0.55: dict(hand=(0.12, 0.62, 0.66), elbow=4, spine=(34, 0, 0), hips=(26, 0, 0), move=(0, 0.02, -0.24), heel=0, head=(8, 0, 0)),
    0.72: dict(hand=(0.12, 0.61, 0.64), spine=(35, 0, 0), hips=(27, 0, 0), move=(0, 0.02, -0.25)),
    1.15: dict(GUARD, heel=0),
}, base=GUARD, hits=(0.55,), events={0.55: 'hit'})
# People are small: he kicks low, and looks down first.
KICK = {
    0: dict(),
    0.16: dict(liftR=0.02, footR=(0.17, -0.18), head=(16, 0, 6), move=(0.06, 0.02, -0.05)),
    0.36: dict(legR=(0.14, -0.44, 0.38), heelR=40, hips=(14, 4, -14), spine=(2, 0, 14), move=(0.09, 0.02, -0.06), arm=(10, 40, 40, 0)),
    0.50: dict(legR=(0.12, 0.66, 0.46), heelR=-16, hips=(-16, 4, 16), spine=(18, 0, -12), move=(0.09, 0.08, -0.05), toesL=26),
    0.62: dict(legR=(0.12, 0.70, 0.60), hips=(-20, 4, 18)),
    0.86: dict(legR=(0.13, 0.20, 0.30), hips=(2, 2, 0), spine=(8, 0, 0), heelR=0),
    0.94: dict(liftR=0.05),
    1.02: dict(footR=(0.17, -0.18), liftR=0, move=(0.02, 0.02, -0.11)),
    1.25: dict(GUARD),
}
clip('RobotKick', 1.25, KICK, base=GUARD, hits=(0.50,), events={0.50: 'hit', 1.02: 'step'})
# The same kick at once: it meets its target after a quarter of the clip, when the game lets things fly.
quick = lambda t: round(0.64 * t if t <= 0.50 else 0.32 + 1.14 * (t - 0.50), 3)
clip('RobotForceKick', quick(1.25), {quick(t): keys for t, keys in KICK.items()}, base=GUARD, hits=(quick(0.50),), events={quick(0.50): 'hit'})
clip('RobotStomp', 1.3, {
    0: dict(),
    0.14: dict(liftR=0.02, footR=(0.17, -0.18), move=(0.07, 0, -0.05)),
    0.46: dict(legR=(0.14, 0.34, 0.66), heelR=-8, hips=(-8, 6, 8), spine=(10, 0, 0), move=(0.10, 0, 0.00), arm=(20, 60, 50, 0), head=(22, 0, 0)),
    0.62: dict(footR=(0.15, 0.40), liftR=0, heelR=0, hips=(20, -2, 4), spine=(22, 0, 0), move=(0.01, 0.14, -0.24), arm=(-16, 40, 30, 0), head=(26, 0, 0)),
    0.84: dict(footR=(0.15, 0.40), liftR=0, move=(0.01, 0.14, -0.22)),
    0.96: dict(liftR=0.06),
    1.12: dict(footR=(0.17, -0.18), liftR=0, move=(0, 0, -0.09), hips=(8, 0, -8)),
    1.3: dict(GUARD),
}, base=GUARD, hits=(0.62,), events={0.62: 'hit'})

# ---------- the ground shakes when he lands ----------
clip('RobotLand', 0.95, {
    0: dict(move=(0, 0, -0.03), hips=(6, 0, 0), arm=(8, 44, 40, 0), heel=10),
    0.05: dict(heel=0),
    0.15: dict(move=(0, -0.05, -0.30), hips=(26, 0, 0), spine=(18, 0, 0), head=(8, 0, 0), arm=(-14, 30, 36, 0)),
    0.40: dict(move=(0, -0.05, -0.27), hips=(24, 0, 0), spine=(15, 0, 0), head=(0, 0, 0)),
    0.95: dict(UPRIGHT),
}, base=STANCE, hits=(0.15,), events={0.02: 'land'})

# ---------- between two shapes ----------
# He comes out of a fast vehicle on his feet, and slides on them: one ahead, one behind, one hand along the ground.
SKID = dict(footL=(0.15, 0.50), footR=(0.20, -0.42), toesL=4, toesR=46, heelL=-4, move=(0, -0.16, -0.38), hips=(4, 0, -34), spine=(16, -8, -16), head=(-6, 0, 44),
            level=0.9, armL=(58, 34, 26, 0), handR=(0.42, -0.50, 0.16), worldR=1, elbowR=20, fist=0.2)
clip('RobotSkid', 0.4, {0: dict(), 0.1: dict(move=(0.004, -0.16, -0.39), spine=(17, -8, -15)), 0.3: dict(move=(-0.004, -0.165, -0.375), spine=(15, -8, -17))},
     loop=True, base=SKID)
# The longer he sinks, the higher he will jump.
CHARGE = dict(foot=(0.20, 0.02), toes=16, move=(0, -0.08, -0.36), hips=(30, 0, 0), spine=(20, 0, 0), head=(-10, 0, 0), level=0.9, arm=(-48, 24, 24, 0), fist=0.8)
clip('RobotCharge', 0.3, {0: dict(), 0.15: dict(move=(0, -0.08, -0.352), spine=(21, 0, 0))}, loop=True, base=CHARGE)
