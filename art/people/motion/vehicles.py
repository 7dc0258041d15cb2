"""In and around cars. Made for the left side; the right side is mirrored.

A seat is the place of `Root` while somebody sits on it, looking ahead. Beside a car people stand facing its flank, 95 cm from the seat.
"""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND, feet_at

WHEEL = dict(move=(0, -0.04, -0.500), footL=(0.13, 0.56), footR=(0.10, 0.60), lift=0.05, heel=-38, toes=8, hips=(-16, 0, 0), spine=(10, 0, 0),
             hand=(0.185, 0.395, 1.290), elbow=14, wrist=(10, 0, -30), fist=0.85, knee=6)
clip('Drive', 3.0, {
    0: dict(handL=(0.185, 0.395, 1.290), handR=(0.185, 0.395, 1.290), spine=(10, 0, 0)),
    0.8: dict(handL=(0.190, 0.395, 1.250), handR=(0.180, 0.390, 1.330), spine=(10, 1, 1), head=(0, 0, 4)),
    2.1: dict(handL=(0.180, 0.390, 1.325), handR=(0.190, 0.395, 1.255), spine=(10, -1, -1), head=(0, 0, -4)),
}, loop=True, alive=0.4, base=WHEEL)
# Held ends of the steering: the game blends them with Drive.
clip('DriveLeft', 1.0, {
    0: dict(handL=(0.13, 0.385, 1.135), handR=(0.02, 0.400, 1.420)),
    0.5: dict(handL=(0.13, 0.385, 1.132), handR=(0.02, 0.400, 1.424)),
}, loop=True, mirror='DriveRight', base=dict(WHEEL, spine=(10, 4, 5), head=(2, 3, 16)))
clip('DriveBack', 2.0, {
    0: dict(head=(0, 0, -78)),
    1.0: dict(head=(1, 0, -84), spine=(6, -3, -34)),
}, loop=True, alive=0.3, base=dict(WHEEL, spine=(6, -3, -32), hips=(-12, 0, -8), handL=(0.02, 0.36, 1.40), handR=(0.42, -0.02, 1.34), elbowR=30,
                                   fistR=0.4, wristR=(0, 0, 20)))
clip('Passenger', 4.0, {
    0: dict(head=(0, 0, 6)),
    1.4: dict(head=(2, 0, -22), spine=(10, 0, -3)),
    2.9: dict(head=(-2, 2, 18), spine=(9, 0, 3)),
}, loop=True, alive=0.7, base=dict(WHEEL, hand=(0.14, 0.30, 0.99), elbow=16, wrist=(-4, 0, 72), fist=0.15))

# ---------- standing beside the car; its front lies to the left ----------
# The door swings through the place where he stands, so he gives way and steps back in behind it.
clip('CarOpenL', 1.20, {
    0: dict(),
    0.20: dict(handR=(0.10, 0.46, 0.92), elbowR=10, wristR=(0, 0, 66), fistR=0.35, spine=(8, 0, 6), hips=(3, 0, 4), head=(12, 0, -4),
               footR=(0.102, 0), liftR=0, move=(0, 0, -0.01)),
    0.30: dict(handR=(0.10, 0.46, 0.92), fistR=0.8, liftR=0.05),
    0.40: dict(footR=(0.40, -0.30), liftR=0, footL=(0.102, 0), liftL=0, move=(-0.14, -0.16, -0.05)),
    0.49: dict(liftL=0.05, handR=(-0.02, 0.34, 0.98)),
    0.58: dict(footL=(-0.14, -0.34), liftL=0, move=(-0.27, -0.32, -0.03), spine=(-4, 0, 10), hips=(-2, 0, 8), head=(4, 0, 14)),
    0.72: dict(footL=(-0.14, -0.34), liftL=0, move=(-0.25, -0.30, -0.03), armR=(10, 14, 30, 10), fistR=0.15, wristR=(0, 0, 0)),
    0.82: dict(liftL=0.05),
    0.92: dict(footL=(0.102, 0), liftL=0, footR=(0.40, -0.30), liftR=0, move=(-0.10, -0.12, -0.05)),
    1.02: dict(liftR=0.05),
    1.12: dict(footR=(0.102, 0), liftR=0),
    1.20: dict(move=(0, 0, 0), spine=(0, 0, 0), hips=(0, 0, 0), head=(0, 0, 0), **REST_ARMS),
}, base=STAND, mirror='CarOpenR', events={0.26: 'handle', 0.44: 'door opens'})

SEATED = feet_at(0, 0.95, 90, **WHEEL)
clip('CarEnterL', 1.30, {
    0: dict(),
    0.16: dict(move=(0.03, 0, -0.07), head=(14, 0, 10), footR=(0.102, 0), liftR=0),
    0.30: dict(go=(0, 0.18, 34), move=(0, -0.06, -0.26), liftR=0.20, heelR=10, hips=(18, 0, 0), spine=(18, 0, 4),
               handL=(0.42, 0.26, 1.26), fistL=0.5),
    0.52: dict(go=(0.02, 0.62, 66), footR=SEATED['footR'], toesR=SEATED['toesR'], liftR=0.06, heelR=-10, hips=(14, -6, 0), spine=(24, 0, -4),
               head=(16, 0, -4),
               move=(0, -0.08, -0.45), handR=(0.22, 0.42, 1.22), fistR=0.5),
    0.46: dict(footL=(0.102, 0), liftL=0, heelL=34, toesL=7),
    0.76: dict(go=(0, 0.92, 80), move=(0, -0.06, -0.49), hips=(4, 0, 0), spine=(22, 0, 0), head=(12, 0, 0), liftL=0.22, heelL=10, kneeL=-6),
    1.02: dict(go=(0, 0.95, 90), footL=SEATED['footL'], toesL=SEATED['toesL'], liftL=0.05, heelL=-38, handL=WHEEL['hand'], hips=(-10, 0, 0),
               spine=(12, 0, 0)),
    1.30: {**WHEEL, **SEATED, 'head': (0, 0, 0)},
}, base=STAND, mirror='CarEnterR', events={0.78: 'seat'})
clip('CarCloseL', 0.80, {
    0: dict(),
    0.24: dict(handL=(0.62, 0.32, 1.05), elbowL=0, wristL=(0, 0, 40), fistL=0.5, spine=(12, 6, 14), head=(8, 0, 34)),
    0.34: dict(handL=(0.62, 0.32, 1.05), fistL=0.9),
    0.50: dict(handL=(0.36, 0.26, 1.06), spine=(8, -2, -3)),
    0.80: dict(WHEEL, head=(0, 0, 0)),
}, base=WHEEL, hits=(0.50,), mirror='CarCloseR', events={0.50: 'door closes'})

# ---------- getting out: starts on the seat, ends beside the car, looking the way it looks ----------
OUTSIDE = 0.98
LANDED = feet_at(OUTSIDE, 0.05, 0, **STAND)
clip('CarExitL', 1.25, {
    0: dict(),
    0.20: dict(handL=(0.46, 0.34, 1.18), fistL=0.4, head=(4, 0, 40), spine=(12, 0, 16), footL=WHEEL['footL'], liftL=0.05),
    0.36: dict(liftL=0.20, heelL=0, hips=(-2, 0, 16), go=(0.08, 0, 12)),
    0.52: dict(footL=(0.80, 0.34), toesL=22, liftL=0, heelL=0, go=(0.26, 0.02, 20), move=(0.02, 0, -0.44), hips=(14, 0, 4), spine=(28, 0, 0),
               head=(14, 0, 10), handR=(0.22, 0.30, 1.12)),
    0.72: dict(go=(0.62, 0.10, 14), move=(0.02, 0.03, -0.24), hips=(24, 0, 0), spine=(20, 0, 0), footL=(0.80, 0.34), toesL=22, armL=(20, 26, 40, 10),
               liftR=0.20, heelR=24),
    0.54: dict(footR=WHEEL['footR'], liftR=0.07, heelR=10),
    1.00: dict(go=(0.90, 0.10, 4), footR=LANDED['footR'], toesR=7, liftR=0, heelR=0, move=(0.01, 0, -0.05), hips=(6, 0, 0), spine=(6, 0, 0),
               armR=(14, 14, 30, 10), liftL=0, footL=(0.80, 0.34)),
    1.06: dict(footL=(0.80, 0.34), toesL=22),
    1.12: dict(liftL=0.03),
    1.25: dict(go=(OUTSIDE, 0.05, 0), move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), footL=LANDED['footL'], toesL=7, liftL=0,
               fist=0.12, wrist=(0, 0, 0), **REST_ARMS),
}, base=WHEEL, mirror='CarExitR', events={0.52: 'step', 1.00: 'step'})

# ---------- pulled out: the one who pulls stands beside the car, facing it ----------
clip('CarPullL', 1.20, {
    0: dict(),
    0.24: dict(hand=(0.14, 0.66, 1.06), elbow=12, wrist=(0, 0, 20), fist=0.3, hips=(16, 0, 0), spine=(20, 0, 0), move=(0, 0.06, -0.10),
               head=(8, 0, 0)),
    0.36: dict(hand=(0.14, 0.66, 1.06), fist=1),
    0.40: dict(footR=(0.102, 0), liftR=0),
    0.52: dict(liftR=0.05),
    0.68: dict(hand=(0.20, 0.30, 1.16), hips=(-8, 0, -26), spine=(-6, 0, -20), move=(-0.02, -0.18, -0.10), footR=(0.20, -0.34), toesR=30, liftR=0,
               head=(0, 0, 20)),
    0.86: dict(hand=(0.26, 0.20, 1.02), fist=0.1, spine=(8, 0, -24)),
    1.20: dict(fist=0.12, hips=(0, 0, 0), spine=(0, 0, 0), move=(0, -0.12, -0.02), head=(8, 0, 6), wrist=(0, 0, 0), **REST_ARMS),
}, base=STAND, hits=(0.24,), mirror='CarPullR', events={0.30: 'grab', 0.50: 'pull'})
LYING = dict(hips=(-89, 0, 0), spine=(0, 0, 0), head=(-4, 0, 0), move=(0, 0, -0.80), heel=-60, toes=28, knee=10)
ON_GROUND = feet_at(1.55, 0.10, -90, foot=(0.13, 0.895), toes=28)
clip('CarPulledL', 1.40, {
    0: dict(),
    0.14: dict(spine=(16, -10, 20), head=(10, -12, 20), handL=(0.40, 0.36, 1.36), handR=(0.10, 0.44, 1.30), fist=0.2, move=(0.08, -0.02, -0.48),
               level=0.4),
    0.40: dict(go=(0.50, 0, -20), hips=(-6, -34, 0), spine=(10, -10, 10), move=(0, 0, -0.42), legL=(0.02, 0.52, 0.90), legR=(0.12, 0.52, 0.78),
               heel=20, arm=(70, 50, 40, 0), floor=0),
    0.66: dict(go=(1.05, 0.04, -60), hips=(-48, -12, 0), spine=(12, 0, 0), head=(20, 0, 0), move=(0, 0, -0.58), leg=(0.14, 0.62, 0.66), level=0),
    0.84: dict(go=(1.45, 0.08, -88), hips=(-86, 0, 0), spine=(4, 0, 0), move=(0, 0, -0.80), leg=(0.14, 0.40, 0.30), armL=(40, 66, 30, 0),
               armR=(30, 70, 30, 0), floor=1),
    1.10: dict(go=(1.55, 0.10, -90), **{**LYING, 'head': (8, 0, 10)}, **{'leg': (0.13, 0.05, 0.12)}, arm=(12, 52, 18, 0)),
    1.40: {**LYING, **ON_GROUND, 'go': (1.55, 0.10, -90), 'floor': 1, 'level': 0, 'arm': (4, 46, 14, 0)},
}, base=dict(WHEEL, level=0.85, leg=(0.12, 0.56, 0.74), free=0), hits=(0.14, 0.84), mirror='CarPulledR', events={0.84: 'fall'})
