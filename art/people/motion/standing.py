"""Standing, starting, stopping and turning."""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND, feet_at
from people.motion.townsfolk import STROLL

# The weight rests on one leg: that hip is up, the other knee is slack, and the shoulders lean the other way.
ON_LEFT = dict(move=(0.036, 0, -0.024), hips=(0, 3.8, 5), spine=(0, -6.2, -5), kneeR=9, kneeL=0)
ON_RIGHT = dict(move=(-0.036, 0, -0.024), hips=(0, -3.8, -5), spine=(0, 6.2, 5), kneeL=9, kneeR=0)
HANGING = dict(armL=(1, 5, 15, 13), armR=(3, 6, 19, 15), fist=0.2)
clip('IdleCalm', 8.0, {
    0: dict(ON_LEFT, head=(-1, 1, 4)),
    2.4: dict(ON_LEFT, spine=(1.5, -5.4, -2), head=(2, 0, -12)),
    5.4: dict(ON_LEFT, spine=(0, -6.6, -8), head=(-1, 2, 18)),
}, loop=True, alive=1.8, base=dict(footL=(0.095, -0.01), footR=(0.125, 0.045), toesR=20, toesL=8, **HANGING))
clip('IdleShift', 8.6, {
    0: dict(ON_LEFT, head=(0, 1, 8)),
    2.8: dict(ON_LEFT, spine=(1, -6, -7), head=(2, 1, -14)),
    3.8: dict(ON_RIGHT, head=(0, -1, 2)),
    7.2: dict(ON_RIGHT, spine=(1, 6, 7), head=(-2, -1, 20)),
}, loop=True, alive=1.8, base=dict(footL=(0.115, 0.01), footR=(0.115, -0.01), toes=13, **HANGING))
clip('IdleLook', 7.6, {
    0: dict(ON_LEFT, head=(0, 0, 0)),
    1.1: dict(ON_LEFT, head=(-2, 3, 42), spine=(0, -5, 8)),
    2.5: dict(ON_LEFT, head=(-3, 2, 46), spine=(0, -5, 9)),
    3.9: dict(ON_RIGHT, head=(0, -3, -40), spine=(0, 5, -10)),
    5.6: dict(ON_RIGHT, head=(2, -2, -44), spine=(0, 5, -10)),
    6.8: dict(ON_RIGHT, head=(0, 0, -2), spine=(0, 5, 0)),
}, loop=True, alive=1.4, base=dict(foot=(0.115, 0), toes=14, **HANGING))
clip('IdleHips', 6.4, {  # one hand on the hip
    0: dict(ON_RIGHT, head=(0, -2, 4)),
    3.2: dict(ON_RIGHT, spine=(-2, 5.2, 9), head=(-3, -1, -14)),
}, loop=True, alive=1.6, base=dict(footL=(0.135, 0.07), footR=(0.100, -0.02), toesL=22, **HANGING, handR=(0.215, 0.035, 1.015), elbowR=52,
                                   wristR=(30, 0, -38)))

clip('StrollStart', 0.84, {
    0: dict(),
    0.14: dict(move=(-0.026, 0.014, -0.004), hips=(3, -1, 0), footL=(0.102, 0), heelL=4),
    0.26: dict(heelL=38, liftL=0, footL=(0.102, 0)),
    0.32: dict(liftL=0.016, go=(0, 0.055, 0)),
    0.50: dict(liftL=0.035, heelL=16),
    0.84: (STROLL, 0, (0, 0.3925)),
}, base=STAND, events={0.82: 'step'})

t180 = feet_at(0, 0, 180)
clip('TurnAround', 1.10, {
    0: dict(),
    0.14: dict(head=(0, 0, 34), spine=(0, 0, 14), move=(-0.026, 0, -0.008), heelL=14),
    0.26: dict(liftL=0.04, heelL=22),
    0.46: dict(go=(0, 0, 78), move=(0, 0, -0.014), footL=(-0.02, -0.13), toesL=127, liftL=0, heelL=0, head=(0, 0, 26), heelR=34, toesR=7,
        footR=(0.102, 0)),
    0.60: dict(liftR=0.05, heelR=22),
    0.80: dict(go=(0, 0, 150), footR=t180['footR'], toesR=-173, liftR=0, heelR=0, head=(0, 0, 8), spine=(0, 0, 0), footL=(-0.02, -0.13), toesL=127),
    0.88: dict(liftL=0.03),
    1.02: dict(footL=t180['footL'], toesL=187, liftL=0),
    1.10: dict(go=(0, 0, 180), move=(0, 0, 0), head=(0, 0, 0)),
}, base=STAND, events={0.46: 'step', 0.80: 'step'})
