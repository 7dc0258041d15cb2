"""Standing, starting, stopping and turning."""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND, feet_at
from people.motion.townsfolk import STROLL

clip('IdleCalm', 4.0, {
    0: dict(move=(0.022, 0, -0.012), hips=(0, 2.5, 4), spine=(0, -4, -3), armL=(0, 8, 14, 10), armR=(4, 10, 20, 14), head=(0, 0, 3)),
    2.0: dict(move=(0.016, 0.004, -0.014), hips=(0, 2, 2), spine=(1.5, -3, -2), head=(1, 0, -4)),
}, loop=True, alive=1, base=dict(footL=(0.095, -0.01), footR=(0.125, 0.045), toesR=20, toesL=8, kneeR=6, **REST_ARMS))
clip('IdleShift', 6.4, {
    0: dict(move=(0.026, 0, -0.014), hips=(0, 3, 5), spine=(0, -5, -4), head=(0, 1, 6)),
    2.6: dict(move=(0.026, 0, -0.014), hips=(0, 3, 5), spine=(1, -5, -6), head=(2, 1, -8)),
    3.4: dict(move=(-0.024, 0, -0.016), hips=(0, -3, -3), spine=(0, 5, 2), head=(0, 0, 2)),
    5.6: dict(move=(-0.026, 0, -0.014), hips=(0, -3, -4), spine=(1, 5, 5), head=(-2, -1, 12)),
}, loop=True, alive=1, base=dict(footL=(0.115, 0.01), footR=(0.115, -0.01), toes=13, armL=(2, 9, 16, 10), armR=(0, 9, 14, 10)))
clip('IdleLook', 6.0, {
    0: dict(head=(0, 0, 0), spine=(0, 0, 0), hips=(0, 1, 0)),
    1.0: dict(head=(-2, 3, 42), spine=(0, 0, 10), hips=(0, 2, 5), move=(0.012, 0, -0.008)),
    2.1: dict(head=(-3, 2, 46), spine=(0, 0, 11), hips=(0, 2, 5)),
    3.2: dict(head=(0, -3, -40), spine=(0, 0, -12), hips=(0, -2, -6), move=(-0.014, 0, -0.008)),
    4.4: dict(head=(2, -2, -44), spine=(0, 0, -12), hips=(0, -2, -6)),
    5.4: dict(head=(0, 0, -2), spine=(0, 0, 0)),
}, loop=True, alive=1, base=dict(foot=(0.115, 0), toes=14, **REST_ARMS))
clip('IdleHips', 4.4, {
    0: dict(move=(-0.028, 0, -0.016), hips=(-2, -4, -4), spine=(0, 6, 3), head=(0, -2, 4)),
    2.2: dict(move=(-0.024, 0, -0.016), hips=(-2, -3, -2), spine=(-2, 5, 5), head=(-3, -1, -6)),
}, loop=True, alive=1, base=dict(footL=(0.135, 0.07), footR=(0.100, -0.02), toesL=22, kneeL=8, hand=(0.215, 0.035, 1.015), elbow=52, wrist=(30, 0,
    -38), fist=0.25))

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
