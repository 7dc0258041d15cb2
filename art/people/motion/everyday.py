"""What people do all day."""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND

SEAT = dict(move=(0, -0.02, -0.400), foot=(0.105, 0.36), toes=6, hips=(-6, 0, 0), spine=(6, 0, 0), knee=-4)
clip('Sit', 5.0, {
    0: dict(head=(0, 0, 0)),
    1.6: dict(head=(2, 0, 16), spine=(8, 0, 3)),
    3.4: dict(head=(-2, 2, -14), spine=(5, 0, -2)),
}, loop=True, alive=0.8, base=dict(SEAT, hand=(0.135, 0.285, 1.030), elbow=16, wrist=(-4, 0, 72), fist=0.12))
clip('Phone', 5.0, {
    0: dict(move=(0.024, 0, -0.014), hips=(0, 3, 3), spine=(2, -4, 0), head=(4, -7, -6)),
    1.5: dict(spine=(0, -4, 6), head=(-3, -7, 12), armL=(30, 14, 62, 24), wristL=(-10, 0, 20)),
    2.2: dict(armL=(22, 10, 74, 30), head=(3, -8, 6)),
    3.2: dict(move=(-0.020, 0, -0.014), hips=(0, -3, -4), spine=(2, 4, -4), armL=(4, 9, 18, 10), wristL=(0, 0, 0), head=(8, -7, -12)),
}, loop=True, alive=0.7, base=dict(handR=(0.158, 0.105, 1.490), elbowR=8, wristR=(-6, 0, 70), fistR=0.50, foot=(0.115, 0), footR=(0.12,
    0.05), toesL=9, toesR=20, armL=(4, 9, 18, 10)), prop='hand_phone')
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
}, loop=True, alive=0.5, base=dict(footL=(0.11, 0.10), footR=(0.12, -0.10), heelR=38, heelL=6, hips=(30, 0, 0), head=(24, 0, 0), level=0,
                                   hand=(0.080, 0.02,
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
    0.78: dict(move=(0, 0, 0.0), hips=(0, 0, 0), spine=(-4, 0, 0), head=(-6, 0, 0), hand=(0.27, 0.25, 1.34), heelR=0, liftR=0, foot=(0.12, 0)),
    0.74: dict(liftL=0),
    0.86: dict(liftL=0.03),
}, loop=True, half=True, lag=1.5, base=dict(fist=0.95, toes=12, level=0.6, foot=(0.12, 0), elbow=24, wrist=(-8, 0, 30)))


# ---------- crouching ----------
LOW = dict(footL=(0.12, 0.16), footR=(0.13, -0.16), toesL=6, toesR=16, heelR=34, move=(0, -0.04, -0.36), hips=(22, 0, -8), spine=(14, 0, 4),
           level=0.95, armL=(30, 16, 60, 20), armR=(26, 16, 64, 22), fist=0.35, knee=6)
clip('CrouchIdle', 3.0, {0: dict(head=(0, 0, 14)), 1.5: dict(head=(2, 0, -18), spine=(15, 0, 0))}, loop=True, alive=0.7, base=LOW)

# ---------- things in the hand ----------
clip('Drink', 4.0, {
    0: dict(handR=(0.19, 0.26, 1.18), wristR=(0, 0, 0), head=(2, 0, 4)),
    1.2: dict(handR=(0.19, 0.26, 1.18), head=(2, 0, -8)),
    1.8: dict(handR=(0.07, 0.17, 1.475), wristR=(0, 16, 0), head=(-10, 0, 0), spine=(-3, 0, 0)),
    2.4: dict(handR=(0.07, 0.17, 1.485), wristR=(0, 24, 0), head=(-16, 0, 0)),
    3.0: dict(handR=(0.19, 0.26, 1.18), wristR=(0, 0, 0), head=(4, 0, 4), spine=(0, 0, 0)),
}, loop=True, alive=0.6, prop='hand_cup', base=dict(footL=(0.11, 0.03), footR=(0.12, -0.03), toes=14, elbowR=4, fistR=0.55, armL=(4, 9, 18, 10)))
clip('Read', 5.0, {
    0: dict(head=(24, 0, 8)),
    2.2: dict(head=(25, 0, -8)),
    2.5: dict(head=(27, 0, 9)),
    4.6: dict(head=(28, 0, -7)),
}, loop=True, alive=0.6, prop='hand_newspaper', base=dict(footL=(0.11, 0.04), footR=(0.12, -0.03), toes=14, handR=(0.165, 0.30, 1.26), aimR=(62, 34),
                                                          fistR=0.7, handL=(0.145, 0.31, 1.26), wristL=(-10, 0, -40),
                                                        elbow=6, fistL=0.6, spine=(4, 0, 0)))
clip('Sweep', 1.6, {
    0: dict(handR=(0.09, 0.25, 1.22), aimR=(20, -62), spine=(14, 0, -12), hips=(4, 0, -6)),
    0.8: dict(handR=(-0.02, 0.34, 1.16), aimR=(-16, -56), spine=(18, 0, 16), hips=(5, 0, 8), move=(0.02, 0.02, -0.03)),
}, loop=True, alive=0.3, prop='hand_broom', base=dict(footL=(0.12, 0.12), footR=(0.13, -0.10), toesL=6, toesR=22, elbow=10, fist=0.85,
                                                      holdL=(0.24, -0.01, 0.0), head=(20, 0, 0)))
clip('Umbrella', 3.0, {0: dict(head=(0, 0, 5)), 1.5: dict(head=(1, 0, -6), move=(0.01, 0, -0.006))}, loop=True, alive=0.8, prop='hand_umbrella',
     base=dict(footL=(0.11, 0.02), footR=(0.12, -0.02), toes=13, handR=(0.15, 0.24, 1.24), aimR=(0, 0), fistR=0.85, armL=(2, 9, 15, 10)))

# ---------- carrying ----------
BOX = dict(handR=(0.205, 0.30, 1.07), aimR=(0, 0), fistR=0.7, elbow=10, handL=(0.205, 0.30, 1.07), wristL=(0, 0, 0), fistL=0.5, spine=(-5, 0, 0),
           hips=(-2, 0, 0))
clip('CarryIdle', 3.0, {0: dict(head=(0, 0, 6)), 1.5: dict(head=(2, 0, -8), move=(0, 0, -0.008))}, loop=True, alive=0.5, prop='hand_crate',
     base=dict(BOX, footL=(0.13, 0.04), footR=(0.13, -0.03), toes=13))
clip('PickUp', 0.95, {
    0: dict(),
    0.40: dict(hand=(0.21, 0.40, 0.42), wrist=(0, 0, 0), fist=0.2, hips=(40, 0, 0), spine=(26, 0, 0), move=(0, -0.08, -0.36), head=(6, 0, 0),
               heel=10),
    0.52: dict(hand=(0.205, 0.40, 0.40), fist=0.7),
    0.95: dict(BOX, move=(0, 0, 0), heel=0, head=(0, 0, 0)),
}, base=dict(STAND, foot=(0.13, 0), toes=12), events={0.50: 'grab'})
# Above the head: what has lost its weight.
HIGH = dict(hand=(0.27, 0.06, 1.93), wrist=(-66, 0, 0), elbow=10, fist=0.15, spine=(-5, 0, 0), head=(-8, 0, 0), foot=(0.14, 0.03),
            footR=(0.14, -0.03), toes=14)
clip('CarryHigh', 2.4, {0: dict(move=(0.01, 0, -0.03)), 1.2: dict(move=(-0.01, 0, -0.04), hand=(0.27, 0.06, 1.915))}, loop=True, alive=0.4, base=HIGH)
clip('ThrowHigh', 0.85, {
    0: dict(),
    0.22: dict(hand=(0.25, -0.10, 1.86), spine=(-18, 0, 0), move=(0, -0.05, -0.12), hips=(-2, 0, 0)),
    0.40: dict(hand=(0.20, 0.52, 1.62), wrist=(-20, 0, 0), spine=(22, 0, 0), hips=(14, 0, 0), move=(0, 0.12, -0.06), heel=30, fist=0),
    0.54: dict(hand=(0.20, 0.42, 1.25), spine=(26, 0, 0)),
    0.85: dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), heel=0, head=(0, 0, 0), wrist=(0, 0, 0), fist=0.12, **REST_ARMS),
}, base=HIGH, hits=(0.40,), events={0.38: 'release'})
clip('Telekinesis', 2.0, {
    0: dict(handR=(0.16, 0.56, 1.44)),
    1.0: dict(handR=(0.14, 0.57, 1.48), spine=(0, 0, 9)),
}, loop=True, alive=0.6, base=dict(footL=(0.13, 0.12), footR=(0.14, -0.12), toesL=8, toesR=26, handR=(0.16, 0.56, 1.44), elbowR=10,
                                   wristR=(-36, 0, -20), fistR=0.15, spine=(0, 0, 8), hips=(0, 0, -6), armL=(-14, 24, 40, 10),
                                   move=(0, 0, -0.04), fistL=0.4))
clip('Celebrate', 1.6, {
    0: dict(),
    0.30: dict(handR=(0.24, 0.20, 1.40), fistR=1, spine=(10, 0, -10), move=(0, -0.02, -0.10), head=(8, 0, 0)),
    0.52: dict(handR=(0.16, 0.14, 1.98), fistR=1, spine=(-12, 4, 10), move=(0, 0.02, 0.02), heel=40, head=(-18, 0, 0), armL=(-10, 30, 60, 10)),
    1.00: dict(handR=(0.16, 0.12, 1.96), heel=0, move=(0, 0, 0)),
    1.60: dict(spine=(0, 0, 0), head=(0, 0, 0), fist=0.12, **REST_ARMS),
}, base=STAND, hits=(0.52,))
clip('Wave', 1.2, {
    0: dict(handR=(0.30, 0.16, 1.70), wristR=(0, 0, 24)),
    0.30: dict(handR=(0.18, 0.16, 1.73), wristR=(0, 0, -14)),
    0.60: dict(handR=(0.30, 0.16, 1.70), wristR=(0, 0, 24)),
    0.90: dict(handR=(0.18, 0.16, 1.73), wristR=(0, 0, -14)),
}, loop=True, alive=0.6, base=dict(foot=(0.11, 0), toes=12, elbowR=20, fistR=0, head=(0, 0, -6), armL=(2, 8, 15, 10)))
# Asleep on their feet: arms ahead, head down, steps of a few centimetres.
clip('SleepIdle', 3.4, {
    0: dict(head=(24, 10, 0), spine=(10, -3, 0), move=(0.02, 0, -0.02)),
    1.7: dict(head=(30, -8, 0), spine=(13, 3, 0), move=(-0.02, 0, -0.03)),
}, loop=True, alive=1.3, base=dict(foot=(0.11, 0), toes=10, arm=(10, 6, 14, 8), level=0.5))
