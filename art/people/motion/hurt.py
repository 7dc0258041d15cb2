"""Staggering, falling down, getting up."""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND

clip('StaggerBack', 0.90, {
    0: dict(),
    0.07: dict(spine=(-18, 4, 14), head=(-14, 0, 0), move=(0, -0.05, -0.02), arm=(30, 30, 42, 0), heelL=0),
    0.20: dict(liftR=0.05, heelR=10, hips=(-6, 0, 0)),
    0.34: dict(footR=(0.13, -0.36), liftR=0, heelR=20, go=(0, -0.16, 0), move=(-0.02, -0.06, -0.055), hips=(4, 0, -10), spine=(14, 0, -4),
               head=(6, 0, 0),
        armL=(46, 30, 40, 0), armR=(6, 40, 40, 0)),
    0.44: dict(heelR=0),
    0.52: dict(liftL=0.04, heelL=14, footL=(0.102, 0)),
    0.70: dict(footL=(0.105, -0.32), liftL=0, heelL=0, go=(0, -0.32, 0), move=(0, 0, -0.012), spine=(6, 0, 0)),
    0.90: dict(go=(0, -0.34, 0), move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), footR=(0.13, -0.36), **REST_ARMS),
}, base=STAND, hits=(0.07,))
clip('DeathBack', 1.70, {
    0: dict(),
    0.08: dict(spine=(-20, 0, 12), head=(-12, 0, 0), move=(0, -0.06, -0.03), arm=(34, 28, 50, 0), level=0.4),
    0.34: dict(move=(0, -0.26, -0.24), hips=(-14, 0, 6), spine=(6, 0, 4), arm=(58, 36, 50, 0), head=(14, 0, 0), knee=6),
    0.56: dict(lift=0),
    0.66: dict(toes=7),
    0.86: dict(lift=0.09),
    1.10: dict(toesL=30, toesR=36),
    1.16: dict(lift=0),
    0.62: dict(move=(0, -0.60, -0.68), hips=(-52, 0, 4), spine=(14, 0, 0), arm=(60, 48, 40, 0), head=(22, 0, 0), heel=-14, floor=1),
    0.78: dict(move=(0, -0.82, -0.80), hips=(-88, 0, 2), spine=(-2, 0, 0), head=(-4, 0, 0), level=0, handL=(0.50, -1.02, 0.34),
               handR=(0.44, -1.30, 0.36),
        world=1, heel=-44, knee=12),
    0.92: dict(hips=(-84, 0, 2), spine=(5, 0, 0), head=(6, 0, 4)),
    1.20: dict(move=(0, -0.895, -0.80), hips=(-89, 0, 2), spine=(0, 0, 0), head=(-4, 0, 16), handL=(0.50, -1.10, 0.045), handR=(0.52, -1.27, 0.045),
        world=1, elbow=-80, wrist=(0, 0, 0), heelL=-62, heelR=-56, toesL=30, toesR=36, knee=16),
    1.70: dict(head=(-4, 0, 24), move=(0, -0.895, -0.80)),
}, base=STAND, hits=(0.08, 0.78), events={0.78: 'fall'})
LIE_BACK = dict(hips=(-89, 0, 0), spine=(0, 0, 0), head=(-4, 0, 0), level=0, floor=1, move=(0, 0, -0.80), foot=(0.13, 0.895), heel=-60, toes=28,
                knee=10,
    hand=(0.44, -0.16, 0.045), world=1, elbow=-80)
clip('GetUpBack', 1.80, {
    0: dict(),
    0.30: dict(head=(26, 0, 0), spine=(22, 0, 0), handR=(0.34, -0.22, 0.10), worldR=1, elbow=0, wristR=(-50, 0, 0), liftL=0.0, armL=(40, 30, 40, 0),
        footL=(0.13, 0.895), toesL=28),
    0.46: dict(liftL=0.06, heelL=-10),
    0.64: dict(hips=(-42, 0, -10), spine=(40, 0, 0), head=(14, 0, 0), move=(0, 0.02, -0.80), footL=(0.14, 0.40), liftL=0, heelL=0, toesL=12,
        handR=(0.34, -0.22, 0.10), floor=1, armL=(70, 16, 30, 0), footR=(0.13, 0.895)),
    0.80: dict(liftR=0.05, heelR=10),
    0.98: dict(footR=(0.12, 0.14), liftR=0, heelR=50, toesR=8, hips=(8, 0, -8), spine=(34, 0, 0), head=(0, 0, 0), level=0.6, move=(0, 0.12, -0.56),
               floor=0,
        handR=(0.32, -0.10, 0.12), armL=(60, 18, 40, 0)),
    1.26: dict(move=(0, 0.24, -0.34), hips=(36, 0, 0), spine=(16, 0, 0), worldR=0, armR=(30, 16, 40, 0), wristR=(0, 0, 0), armL=(44, 14, 46, 0),
        heelR=34, footR=(0.12, 0.14)),
    1.42: dict(liftR=0.03),
    1.56: dict(footR=(0.12, 0.34), liftR=0, heelR=0, move=(0, 0.33, -0.08), hips=(10, 0, 0)),
    1.80: dict(move=(0, 0.37, 0), footL=(0.14, 0.40), hips=(0, 0, 0), spine=(0, 0, 0), level=0.85, toes=10, **REST_ARMS),
}, base=LIE_BACK)
LIE_CHEST = dict(hips=(90, 0, 0), spine=(0, 0, 0), head=(-4, 0, 40), level=0, floor=1, move=(0, 0, -0.80), foot=(0.11, -1.11), heel=145, toes=10,
    hand=(0.33, 0.50, 0.055), world=1, elbow=50, wrist=(-20, 0, 0))
clip('GetUpChest', 1.80, {
    0: dict(),
    0.26: dict(hand=(0.25, 0.50, 0.07), world=1, elbow=34, wrist=(-68, 0, 0), head=(-20, 0, 0)),
    0.62: dict(hips=(62, 0, 0), spine=(-10, 0, 0), head=(-10, 0, 0), floor=0, move=(0, -0.28, -0.47), hand=(0.25, 0.50, 0.07), heel=100,
        foot=(0.11, -1.11)),
    0.74: dict(liftL=0.08, heelL=40),
    0.98: dict(footL=(0.13, -0.06), liftL=0, heelL=0, toesL=8, hips=(46, 0, 0), spine=(16, 0, 0), move=(0, -0.30, -0.44), level=0.5,
               handR=(0.25, 0.50, 0.07),
        handL=(0.25, 0.50, 0.07), heelR=76, footR=(0.11, -0.90)),
    1.24: dict(move=(0, -0.19, -0.30), hips=(38, 0, 0), spine=(14, 0, 0), world=0, wrist=(0, 0, 0), arm=(34, 16, 40, 0), heelR=50),
    1.38: dict(liftR=0.05, heelR=26),
    1.58: dict(footR=(0.12, -0.12), liftR=0, heelR=0, move=(0, -0.11, -0.08), hips=(10, 0, 0), footL=(0.13, -0.06)),
    1.80: dict(move=(0, -0.09, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), level=0.85, toes=9, **REST_ARMS),
}, base=LIE_CHEST)
