"""How passers-by walk, and what they do meanwhile. The game lays the head and arms of a doing over any of the walks."""
from people.motion.catalogue import clip
from people.motion.everyday import SEAT
from people.motion.poses import REST_ARMS
from people.motion.townsfolk import gait

# ---------- walks ----------
gait('WalkHeavy', 1.15, 1.14, 0.63, 0.26, 0.028, width=0.115, sway=0.030, hips=5, chest=9, roll=3, lean=0, back=-3, swing=20, out=19, elbow=24,
     inward=16, fist=0.6, toes=12)
gait('WalkSad', 0.98, 1.22, 0.64, 0.24, 0.022, strike=8, off=38, hips=4, chest=3, lean=4, back=11, swing=9, fore=9, elbow=10, pump=4, out=6, head=16,
     bob=0.011)
gait('WalkOld', 0.85, 1.12, 0.66, 0.20, 0.022, strike=7, off=32, width=0.090, sway=0.024, hips=3, chest=3, lean=7, back=10, swing=10, fore=6, elbow=30,
     pump=5, head=-5, bob=0.008, low=0.030, toes=11)
gait('WalkSwagger', 1.30, 1.12, 0.61, 0.29, 0.034, strike=20, width=0.095, sway=0.026, hips=8, chest=15, roll=5, lean=-1, back=-4, swing=30, out=15,
     elbow=26, pump=20, bob=0.022, low=0.032, fist=0.5, head=-3, toes=13)
gait('WalkHappy', 1.42, 0.98, 0.60, 0.28, 0.048, strike=18, off=54, hips=8, chest=9, lean=0, back=-3, swing=38, elbow=22, pump=22, bob=0.026, low=0.028,
     head=-5, fist=0.1)
gait('WalkSneak', 1.10, 1.10, 0.64, 0.24, 0.060, strike=2, off=42, width=0.070, bob=0.014, low=0.100, hips=5, chest=3, lean=13, back=12, swing=6, fore=20,
     elbow=86, pump=6, out=9, inward=26, fist=0.5, head=-8)

# ---------- doings ----------
FEET = dict(footL=(0.11, 0.03), footR=(0.12, -0.02), toes=13)
HANG_RIGHT = dict(armR=(2, 9, 16, 10), wristR=(0, 0, 0))

clip('Texting', 4.4, {
    0: dict(head=(27, 0, -6)),
    1.2: dict(head=(29, 2, -7), handR=(0.105, 0.275, 1.235)),
    2.4: dict(head=(28, 0, -6), handR=(0.11, 0.27, 1.225)),
    2.9: dict(head=(6, 0, 2)),
    3.5: dict(head=(8, 0, -2)),
}, loop=True, alive=0.6, prop='hand_phone', base=dict(FEET, handR=(0.11, 0.27, 1.23), wristR=(0, 0, -52), elbowR=4, fistR=0.45, armL=(4, 9, 18, 10)))

clip('PhoneListen', 5.0, {
    0: dict(head=(8, -8, -4)),
    1.0: dict(head=(13, -8, -4)),
    1.4: dict(head=(6, -8, -3)),
    1.8: dict(head=(13, -8, -2)),
    3.2: dict(head=(2, -7, 8)),
}, loop=True, alive=0.7, prop='hand_phone', base=dict(FEET, handR=(0.158, 0.105, 1.490), elbowR=8, wristR=(-6, 0, 70), fistR=0.5, armL=(4, 9, 18, 10)))

clip('LookWatch', 6.0, {
    0: dict(HANG_RIGHT, head=(0, 0, 0)),
    0.8: dict(HANG_RIGHT, head=(0, 0, 0)),
    1.4: dict(handR=(0.03, 0.29, 1.27), wristR=(0, 0, 60), elbowR=38, fistR=0.7, head=(24, 0, -4)),
    2.7: dict(handR=(0.03, 0.28, 1.28), wristR=(0, 0, 64), elbowR=40, head=(26, 3, -3)),
    3.4: dict(HANG_RIGHT, elbowR=0, fistR=0.12, head=(-2, 0, 14)),
    4.6: dict(head=(-2, 0, -12)),
}, loop=True, alive=0.7, base=dict(FEET, **REST_ARMS))

clip('WipeBrow', 6.0, {
    0: dict(HANG_RIGHT, head=(0, 0, 0)),
    0.8: dict(HANG_RIGHT, head=(2, 0, 0)),
    1.5: dict(handR=(0.05, 0.20, 1.66), wristR=(0, 0, 50), elbowR=46, fistR=0.1, head=(8, 0, -6)),
    2.2: dict(handR=(0.19, 0.14, 1.67), wristR=(0, 0, 56), elbowR=52, head=(2, 0, 10)),
    2.6: dict(handR=(0.28, 0.22, 1.34), wristR=(24, 0, 20), elbowR=14, head=(-8, 0, 2)),
    3.2: dict(HANG_RIGHT, elbowR=0, fistR=0.12, head=(-3, 0, 0)),
}, loop=True, alive=0.9, base=dict(FEET, **REST_ARMS))

clip('Grumble', 4.2, {
    0: dict(armR=(8, 10, 40, 16), head=(8, 0, 0)),
    0.6: dict(handR=(0.22, 0.27, 1.46), elbowR=12, head=(-4, 0, -8)),
    0.85: dict(handR=(0.21, 0.33, 1.38)),
    1.1: dict(handR=(0.22, 0.27, 1.47), head=(2, 0, 8)),
    1.35: dict(handR=(0.21, 0.33, 1.38)),
    1.6: dict(handR=(0.22, 0.27, 1.46), head=(-2, 0, -8)),
    2.3: dict(armR=(6, 11, 34, 16), elbowR=0, head=(10, 0, 12)),
    2.8: dict(head=(11, 0, -12)),
    3.3: dict(head=(10, 0, 9)),
}, loop=True, alive=0.8, base=dict(FEET, fist=1, armL=(2, 12, 28, 14), spine=(4, 0, 0)))

clip('IdleSad', 6.0, {
    0: dict(head=(22, 3, 4), spine=(11, 0, 0)),
    2.4: dict(head=(12, 0, 0), spine=(6, 0, 0), shrug=6),
    3.6: dict(head=(26, -3, -5), spine=(13, 0, 0), shrug=0),
}, loop=True, alive=0.8, base=dict(FEET, arm=(8, 6, 10, 12)))

clip('Briefcase', 4.0, {0: dict(head=(0, 0, 5), armR=(1, 12, 7, 0)), 2.0: dict(head=(1, 0, -6), armR=(-3, 12, 9, 0))},
     loop=True, alive=0.6, prop='hand_briefcase', base=dict(FEET, fistR=0.9, armL=(2, 9, 15, 10)))

# At a café table: its top is 74 cm high and begins 22 cm ahead of the seat.
ON_TABLE = dict(hand=(0.150, 0.345, 0.790), world=1, elbow=22, wrist=(-4, 0, 72), fist=0.15)
clip('SitTable', 6.0, {
    0: dict(head=(2, 0, 0)),
    1.8: dict(head=(0, 3, 18), spine=(13, 0, 3), handL=(0.165, 0.350, 0.790)),
    3.8: dict(head=(5, -2, -16), spine=(10, 0, -3), handL=(0.140, 0.345, 0.790)),
}, loop=True, alive=0.5, base={**SEAT, **ON_TABLE, 'spine': (11, 0, 0)})

# At a railing 1.03 m high and 45 cm ahead of the feet: both forearms lie on it.
ON_RAIL = dict(move=(0, -0.03, -0.030), hips=(16, 0, 0), spine=(22, 0, 0), handL=(0.030, 0.545, 1.085), handR=(0.075, 0.530, 1.100), world=1, elbow=34,
               wrist=(-4, 0, 76), fist=0.25)
clip('Lean', 7.0, {
    0: dict(head=(-16, 0, 6), kneeR=10),
    2.0: dict(head=(-14, 3, 30), spine=(21, 0, 4)),
    4.2: dict(head=(-6, 0, -6), kneeR=10),
    5.6: dict(head=(-15, -2, -26), spine=(22, 0, -4)),
}, loop=True, alive=0.5, base=dict(ON_RAIL, footL=(0.10, -0.02), footR=(0.13, 0.05), toes=12))

APART, TOGETHER = dict(hand=(0.15, 0.29, 1.27)), dict(hand=(0.045, 0.30, 1.27))
clip('Clap', 4.4, {
    0: dict(REST_ARMS, head=(0, 0, 0)),
    0.6: dict(APART, head=(-5, 4, 0)),
    **{round(0.8 + 0.2 * beat, 1): APART if beat % 2 else TOGETHER for beat in range(8)},
    2.9: dict(REST_ARMS, head=(-2, -3, 6)),
}, loop=True, alive=0.6, base=dict(FEET, fist=0.05))

OUT, IN = dict(handR=(0.31, 0.17, 1.66), wristR=(0, 0, 24)), dict(handR=(0.20, 0.17, 1.69), wristR=(0, 0, -14))
clip('Greet', 6.5, {
    0: dict(HANG_RIGHT, head=(0, 0, 0)),
    0.8: dict(HANG_RIGHT, elbowR=0, head=(-2, 0, -20)),
    1.4: dict(OUT, elbowR=20, fistR=0, head=(-4, 0, -26)),
    1.7: IN, 2.0: OUT, 2.3: IN, 2.6: OUT,
    3.3: dict(HANG_RIGHT, elbowR=0, fistR=0.12, head=(0, 0, -6)),
}, loop=True, alive=0.6, base=dict(FEET, **REST_ARMS))
