"""Jumping, falling, landing, rolling."""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND

AIR = dict(legL=(0.10, 0.20, 0.36), legR=(0.11, -0.04, 0.17), heel=32, kneeL=4, hips=(8, 0, 0), spine=(6, 0, 0), armL=(24, 40, 44, 0),
    armR=(-18, 44, 40, 0), fist=0.1)
clip('Jump', 0.50, {
    0: dict(),
    0.16: dict(move=(0, -0.05, -0.26), hips=(26, 0, 0), spine=(14, 0, 0), head=(-6, 0, 0), arm=(-48, 16, 14, 0), heel=4),
    0.28: dict(move=(0, 0.05, 0.05), hips=(3, 0, 0), spine=(-4, 0, 0), arm=(70, 24, 34, 0), heel=52, foot=(0.102, 0)),
    0.26: dict(lift=0),
    0.33: dict(lift=0.06),
    0.50: dict(move=(0, 0.02, 0.10), **AIR),
}, base=STAND, hits=(0.28,), events={0.28: 'leave'})
clip('FallFlail', 1.2, {
    0: AIR,
    0.3: dict(armL=(56, 52, 36, 0), armR=(-6, 58, 46, 0), legL=(0.10, 0.16, 0.32), legR=(0.11, -0.02, 0.20), spine=(4, 0, 4)),
    0.6: dict(armL=(30, 66, 30, 0), armR=(34, 56, 36, 0), legL=(0.10, 0.10, 0.27), legR=(0.11, 0.04, 0.25), spine=(3, 0, 0)),
    0.9: dict(armL=(-4, 54, 44, 0), armR=(44, 62, 30, 0), legL=(0.10, 0.15, 0.30), legR=(0.11, 0, 0.21), spine=(5, 0, -4)),
}, loop=True)
clip('LandImpact', 1.30, {
    0: dict(move=(0, 0.0, -0.02), footL=(0.14, 0.10), footR=(0.14, -0.10), heel=22, hips=(4, 0, 0), arm=(20, 46, 40, 0)),
    0.05: dict(heelL=0, heelR=16),
    0.20: dict(move=(0, -0.06, -0.50), hips=(42, 0, 6), spine=(26, 0, 0), head=(10, 0, 0), heelR=48, handR=(0.13, 0.36, 0.06), worldR=1,
               wristR=(-52, 0, 0),
        armL=(-34, 34, 30, 0)),
    0.48: dict(move=(0, -0.05, -0.47), hips=(40, 0, 6), spine=(24, 0, 0), head=(16, 0, 0), handR=(0.13, 0.36, 0.06), wristR=(-52, 0, 0), heelR=46),
    0.80: dict(move=(0, -0.03, -0.26), hips=(26, 0, 3), spine=(14, 0, 0), head=(-4, 0, 0), heelR=20, armR=(18, 14, 40, 0), worldR=0,
               wristR=(0, 0, 0)),
    1.30: dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), heelR=0, **REST_ARMS),
}, base=dict(footL=(0.14, 0.10), footR=(0.14, -0.10)), hits=(0.20,), events={0.02: 'land'})
BALL = dict(leg=(0.10, 0.30, 0.52), heel=20, spine=(78, 0, 0), head=(38, 0, 0), level=0, hand=(0.16, 0.40, 1.02), elbow=20, floor=1)
clip('Roll', 0.96, {
    0: dict(),
    0.12: dict(move=(0, 0.10, -0.34), hips=(48, 0, 0), spine=(30, 0, 0), arm=(70, 14, 26, 10), heel=30, foot=(0.102, 0), go=(0, 0.22, 0), level=0.4),
    0.17: dict(lift=0.05),
    0.24: dict(move=(0, 0.08, -0.50), hips=(104, 0, 0), go=(0, 0.62, 0), **{**BALL, 'leg': (0.10, -0.02, 0.30), 'heel': 40}),
    0.40: dict(hips=(185, 0, 0), go=(0, 1.12, 0), move=(0, 0, -0.6), **BALL),
    0.56: dict(hips=(280, 0, 0), go=(0, 1.62, 0), **BALL),
    0.63: dict(lift=0.05),
    0.68: dict(hips=(332, 0, 0), go=(0, 1.94, 0), move=(0, -0.10, -0.52), spine=(52, 0, 0), head=(10, 0, 0), level=0.5, floor=0, footL=(0.12, 2.06),
        footR=(0.12, 1.88), lift=0, heelL=0, heelR=40, arm=(42, 20, 50, 0)),
    0.74: dict(footR=(0.12, 1.88), liftR=0),
    0.85: dict(liftR=0.05),
    0.96: dict(hips=(360, 0, 0), go=(0, 2.10, 0), move=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), level=0.85, footL=(0.12, 2.06), footR=(0.12, 2.04),
        lift=0, heel=0, **REST_ARMS),
}, base=STAND, events={0.30: 'roll'})
