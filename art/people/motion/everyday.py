"""What people do all day."""
from people.motion.catalogue import clip

SEAT = dict(move=(0, -0.02, -0.400), foot=(0.105, 0.36), toes=6, hips=(-6, 0, 0), spine=(6, 0, 0), knee=-4)
clip('Sit', 5.0, {
    0: dict(head=(0, 0, 0)),
    1.6: dict(head=(2, 0, 16), spine=(8, 0, 3)),
    3.4: dict(head=(-2, 2, -14), spine=(5, 0, -2)),
}, loop=True, alive=0.8, base=dict(SEAT, hand=(0.135, 0.285, 1.030), elbow=16, wrist=(-4, 0, 72), fist=0.12))
WHEEL = dict(move=(0, -0.04, -0.500), footL=(0.13, 0.56), footR=(0.10, 0.60), lift=0.05, heel=-38, toes=8, hips=(-16, 0, 0), spine=(10, 0, 0),
    handL=(0.185, 0.395, 1.290), handR=(0.185, 0.395, 1.290), elbow=14, wrist=(10, 0, -30), fist=0.85, knee=6)
clip('Drive', 3.0, {
    0: dict(handL=(0.185, 0.395, 1.290), handR=(0.185, 0.395, 1.290), spine=(10, 0, 0)),
    0.8: dict(handL=(0.190, 0.395, 1.250), handR=(0.180, 0.390, 1.330), spine=(10, 1, 1), head=(0, 0, 4)),
    2.1: dict(handL=(0.180, 0.390, 1.325), handR=(0.190, 0.395, 1.255), spine=(10, -1, -1), head=(0, 0, -4)),
}, loop=True, alive=0.4, base=WHEEL)
clip('Phone', 5.0, {
    0: dict(move=(0.024, 0, -0.014), hips=(0, 3, 3), spine=(2, -4, 0), head=(4, -7, -6)),
    1.5: dict(spine=(0, -4, 6), head=(-3, -7, 12), armL=(30, 14, 62, 24), wristL=(-10, 0, 20)),
    2.2: dict(armL=(22, 10, 74, 30), head=(3, -8, 6)),
    3.2: dict(move=(-0.020, 0, -0.014), hips=(0, -3, -4), spine=(2, 4, -4), armL=(4, 9, 18, 10), wristL=(0, 0, 0), head=(8, -7, -12)),
}, loop=True, alive=0.7, base=dict(handR=(0.158, 0.105, 1.490), elbowR=8, wristR=(-6, 0, 70), fistR=0.50, foot=(0.115, 0), footR=(0.12,
    0.05), toesL=9, toesR=20, armL=(4, 9, 18, 10)))
OPEN = (-6, 0, -74)      # palm up
clip('Talk', 5.2, {
    0: dict(armL=(6, 8, 26, 16), armR=(10, 8, 40, 22)),
    0.42: dict(handR=(0.20, 0.30, 1.26), wristR=OPEN, head=(-3, 0, 4), spine=(2, 0, 5)),
    0.80: dict(handR=(0.19, 0.27, 1.19), wristR=(0, 0, -50)),
    1.15: dict(handR=(0.25, 0.31, 1.28), wristR=OPEN, head=(5, 2, 2), move=(-0.018, 0, -0.008)),
    1.55: dict(handR=(0.23, 0.28, 1.22)),
    2.15: dict(armR=(8, 8, 34, 18), wristR=(0, 0, 10), head=(0, -3, -5)),
    2.6: dict(hand=(0.25, 0.27, 1.24), wrist=OPEN, spine=(-2, 0, -2), head=(-5, 5, 0), shrug=8),
    3.05: dict(hand=(0.24, 0.26, 1.20), wrist=OPEN, shrug=7),
    3.6: dict(armR=(8, 8, 34, 18), armL=(6, 8, 26, 16), wrist=(0, 0, 0), shrug=0, head=(6, 0, 3), move=(0.016, 0, -0.010)),
    4.5: dict(head=(1, 0, -2)),
}, loop=True, alive=0.7, base=dict(footL=(0.11, 0.03), footR=(0.12, -0.02), toes=13, fist=0.12))
clip('Cheer', 1.30, {
    0: dict(move=(0, -0.02, -0.13), hips=(12, 0, 0), spine=(8, 0, 0), hand=(0.20, 0.20, 1.52), elbow=30, heel=0, lift=0, head=(-4, 0, 0), fist=1),
    0.26: dict(move=(0, 0.01, 0.02), hips=(0, 0, 0), spine=(-6, 0, 0), hand=(0.25, 0.05, 1.87), heel=46, lift=0, head=(-14, 0, 0)),
    0.42: dict(move=(0, 0.01, 0.13), lift=0.105, heel=38, hand=(0.29, 0.03, 1.86)),
    0.60: dict(move=(0, 0, 0.0), lift=0, heel=30, hand=(0.26, 0.06, 1.83)),
    0.76: dict(move=(0, -0.02, -0.12), heel=0, hips=(10, 0, 0), spine=(6, 0, 0), hand=(0.23, 0.16, 1.62)),
    1.04: dict(move=(0, 0, -0.04), hand=(0.22, 0.10, 1.76)),
}, loop=True, base=dict(foot=(0.12, 0), toes=12, fist=1, wrist=(0, 0, -20)))
clip('Cower', 1.8, {
    0: dict(move=(0, -0.05, -0.44), spine=(34, 0, 0)),
    0.45: dict(move=(0.006, -0.05, -0.45), spine=(36, 2, 3)),
    0.9: dict(move=(0, -0.05, -0.445), spine=(34, 0, -1)),
    1.35: dict(move=(-0.006, -0.05, -0.45), spine=(36, -2, -3)),
}, loop=True, alive=0.5, base=dict(footL=(0.11, 0.10), footR=(0.12, -0.10), heelR=38, heelL=6, hips=(30, 0, 0), head=(24, 0, 0), level=0, hand=(0.080, 0.02,
    1.745), elbow=4, wrist=(34, 0, 20), fist=0.10, shrug=12, knee=-4))
clip('HandsUp', 2.6, {
    0: dict(hand=(0.300, 0.06, 1.800), head=(0, 0, 0)),
    1.3: dict(hand=(0.310, 0.055, 1.790), head=(-2, 0, 5), spine=(-3, 0, 2)),
}, loop=True, alive=0.9, base=dict(foot=(0.12, 0), toes=12, elbow=26, wrist=(-12, 0, 10), fist=0, spine=(-2, 0, 0), shrug=4))
clip('Dance', 1.92, {
    0: dict(move=(0.065, 0, -0.075), hips=(4, 9, 14), spine=(5, -15, -18), head=(7, 6, 0), handL=(0.30, 0.26, 1.62), handR=(0.26, 0.10, 1.06),
        footR=(0.18, 0.04), heelR=36, liftR=0, kneeR=-8, footL=(0.12, 0), heelL=0),
    0.24: dict(move=(0.035, 0, -0.010), hips=(0, 3, 5), spine=(-3, -4, -7), head=(-7, 0, 5), handL=(0.27, 0.22, 1.48), handR=(0.27, 0.22, 1.18)),
    0.48: dict(move=(0.070, 0.01, -0.080), hips=(4, 10, 16), spine=(6, -16, -20), head=(8, 7, 0), handL=(0.33, 0.24, 1.74), handR=(0.26, 0.06, 1.04),
        heelR=40, footR=(0.18, 0.04)),
    0.66: dict(liftR=0.03, heelR=24),
    0.78: dict(move=(0, 0, 0.0), hips=(0, 0, 0), spine=(-4, 0, 0), head=(-6, 0, 0), hand=(0.27, 0.25, 1.34), heelR=0, liftR=0, footR=(0.12, 0)),
}, loop=True, half=True, lag=1.5, base=dict(fist=0.95, toes=12, level=0.6, foot=(0.12, 0), elbow=24, wrist=(-8, 0, 30)))
