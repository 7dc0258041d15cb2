"""In the seats of what flies, rolls and walks, and weapons fired from any seat. The hands' places are those of the models' levers."""
from people.motion.catalogue import clip
from people.motion.poses import REST_ARMS, STAND, feet_at
from people.motion.riding import beaten
from people.motion.vehicles import WHEEL

SEAT = dict(WHEEL, world=1, level=0.9)

# ---------- helicopter and aeroplane: the stick in the right hand, the lever in the left ----------
PILOT = dict(SEAT, spine=(6, 0, 0), handR=(0.035, 0.335, 0.640), wristR=(0, 0, -14), elbowR=8, handL=(0.270, 0.140, 0.455), wristL=(14, 0, 30), elbowL=4)
clip('Pilot', 4.0, {
    0: dict(head=(0, 0, 3), handR=(0.035, 0.335, 0.640)),
    0.9: dict(head=(6, 0, 5), handR=(0.028, 0.342, 0.642)),
    1.9: dict(head=(-2, 2, -14), handR=(0.040, 0.330, 0.640)),
    3.1: dict(head=(1, 0, 8), handR=(0.034, 0.340, 0.641)),
}, loop=True, alive=0.6, base=PILOT)
# Held ends of a turn, which the game blends with Pilot.
clip('PilotLeft', 1.0, {0: dict(head=(2, 9, 24)), 0.5: dict(head=(3, 9, 25))}, loop=True, base=dict(PILOT, handR=(-0.015, 0.335, 0.635), spine=(6, -5, 6)))
beaten('Pilot', PILOT)
clip('PilotSlump', 0.6, {0: dict(), 0.6: dict(head=(34, 12, 10), level=0.1, fist=0.1, spine=(30, 8, 6), armR=(26, 6, 30, 0), handL=(0.270, 0.150, 0.455))}, base=PILOT)

# Out of the open door in the air, a metre above the clip's ground: on to the skid, a look down, and off.
FALLING = dict(go=(1.75, 0.10, 70), rise=0.5, hips=(58, 0, 0), spine=(-14, 0, 0), head=(-24, 0, 0), level=0.2, move=(0, 0, -0.10), arm=(64, 74, 46, 10), fist=0.1,
               legL=(0.20, -0.16, 0.30), legR=(0.22, -0.10, 0.34), heel=40)
clip('PilotJumpOutL', 2.0, {
    0: dict(),
    0.22: dict(head=(8, 0, 46), spine=(10, 0, 18), handL=(0.46, 0.30, 1.18), fistL=0.4),
    0.44: dict(go=(0.10, 0, 30), legL=(0.16, 0.50, 0.62), head=(16, 0, 30), fistR=0.2),
    0.70: dict(go=(0.36, 0.02, 62), hips=(16, 0, 0), spine=(22, 0, 0), legL=(0.12, 0.34, 0.30), legR=(0.10, 0.46, 0.52), move=(0, 0, -0.42), handR=(0.30, 0.16, 1.30), fistR=0.8),
    1.00: dict(go=(0.66, 0.04, 84), rise=0.78, move=(0, 0, -0.20), hips=(14, 0, 0), spine=(16, 0, 0), head=(30, 0, 0), leg=(0.12, 0.10, 0.20),
               handL=(0.46, -0.06, 1.40), fistL=0.8),
    1.34: dict(go=(0.70, 0.04, 88), rise=0.76, move=(0, 0, -0.30), hips=(24, 0, 0), spine=(20, 0, 0), head=(24, 0, 0), leg=(0.12, 0.12, 0.30)),
    1.52: dict(go=(0.96, 0.05, 84), rise=0.86, move=(0, 0, -0.06), hips=(34, 0, 0), spine=(2, 0, 0), head=(0, 0, 0), leg=(0.12, -0.02, 0.12), heel=30, arm=(60, 40, 50, 10), fist=0.2),
    2.0: FALLING,
}, base=dict(PILOT, world=0, level=0.9, handL=(0.27, 0.14, 0.90), handR=(0.05, 0.34, 1.06), leg=(0.12, 0.56, 0.74), free=0, rise=1, lift=1.05), hits=(2.0,), events={1.50: 'step'}, carried=(1, 1))

# ---------- levers on both sides: the Strider and the Roller ----------
LEVERS = dict(SEAT, spine=(8, 0, 0), hand=(0.325, 0.255, 0.625), wrist=(0, 0, -10), elbow=14)
clip('Levers', 2.6, {
    0: dict(handL=(0.325, 0.255, 0.625), handR=(0.325, 0.255, 0.625)),
    0.7: dict(handL=(0.325, 0.270, 0.628), handR=(0.325, 0.242, 0.622), head=(2, 0, 6)),
    1.9: dict(handL=(0.325, 0.242, 0.622), handR=(0.325, 0.270, 0.628), head=(2, 0, -7)),
}, loop=True, alive=0.5, base=LEVERS)
clip('LeversLeft', 1.0, {0: dict(head=(1, 5, 22)), 0.5: dict(head=(2, 5, 23))}, loop=True, mirror='LeversRight',
     base=dict(LEVERS, handL=(0.325, 0.215, 0.615), handR=(0.325, 0.300, 0.630), spine=(8, 0, 8)))
beaten('Levers', LEVERS)

# The Strider's cab is 2.6 m up: a leap to the rung below it, a pull to its edge, and over. Its front lies to his left.
SADDLE, OUT = 2.585, 1.55
ABOARD = feet_at(0, OUT, 90, **LEVERS)
clip('MechEnterL', 2.2, {
    0: dict(head=(-30, 0, 0)),
    0.22: dict(move=(0, -0.03, -0.30), hips=(30, 0, 0), spine=(16, 0, 0), head=(-44, 0, 0), arm=(-40, 20, 20, 0), leg=(0.11, 0.08, 0.34), heel=0),
    0.42: dict(go=(0, 0.18, 0), rise=0.46, move=(0, 0, 0), hips=(2, 0, 0), spine=(-6, 0, 0), leg=(0.10, -0.04, 0.07), heel=46, hand=(0.18, 0.62, 2.32), world=1, elbow=0, fist=0.3),
    0.52: dict(go=(0, 0.24, 0), rise=0.42, hand=(0.18, 0.66, 2.30), fist=0.95, legL=(0.10, 0.10, 0.20), legR=(0.11, 0.02, 0.14)),
    0.92: dict(go=(0, 0.34, 0), rise=1.12, hand=(0.18, 0.66, 2.30), elbow=26, hips=(12, 0, 0), spine=(10, 0, 0), legL=(0.12, 0.26, 0.50), legR=(0.12, 0.10, 0.22), head=(-30, 0, 0)),
    1.10: dict(go=(0, 0.38, 0), rise=1.42, handL=(0.20, 0.78, 3.10), handR=(0.20, 0.66, 2.30), legL=(0.13, 0.30, 0.66), legR=(0.12, 0.06, 0.18), spine=(4, 0, -10)),
    1.28: dict(go=(0, 0.44, 4), rise=1.66, hand=(0.22, 0.80, 3.10), elbow=30, spine=(8, 0, 0), head=(-10, 0, 0), legL=(0.13, 0.26, 0.52), legR=(0.13, 0.30, 0.66)),
    1.58: dict(go=(0, 0.86, 26), rise=2.26, hips=(40, -10, 0), spine=(22, 0, 0), head=(0, 0, 0), legL=(0.13, 0.02, 0.26), legR=(0.16, 0.34, 0.76), handR=(0.26, 0.84, 3.10), handL=(0.30, 0.96, 3.10)),
    1.86: dict(go=(0, 1.36, 66), rise=2.62, hips=(8, -6, 0), spine=(16, 0, 0), move=(0, 0, -0.36), leg=(0.13, 0.46, 0.80), world=0, arm=(40, 30, 50, 0), fist=0.2),
    2.2: {**LEVERS, **ABOARD, 'go': (0, OUT, 90), 'rise': SADDLE, 'lift': SADDLE + 0.05, 'hand': (0.325, 0.255 , 1.10), 'world': 0, 'head': (0, 0, 0)},
}, base=dict(STAND, leg=(0.10, 0, 0.085), free=0), events={0.30: 'step', 0.52: 'handle', 2.1: 'seat'}, carried=(0, SADDLE))
clip('MechExitL', 1.5, {
    0: dict(),
    0.20: dict(head=(20, 0, 50), spine=(14, 0, 18), handL=(0.46, 0.30, 1.12), fistL=0.5),
    0.44: dict(go=(0.34, 0, 34), rise=SADDLE + 0.30, hips=(10, -8, 0), spine=(20, 0, 0), legL=(0.14, 0.34, 0.62), legR=(0.13, 0.50, 0.80), move=(0, 0, -0.34), head=(30, 0, 10),
               arm=(20, 50, 40, 0), fist=0.2),
    0.70: dict(go=(0.92, 0, 40), rise=SADDLE + 0.06, hips=(6, 0, 0), spine=(10, 0, 0), leg=(0.12, 0.10, 0.24), move=(0, 0, -0.06), arm=(40, 70, 30, 0), heel=34),
    1.04: dict(go=(1.42, 0, 14), rise=0, hips=(10, 0, 0), leg=(0.13, 0.04, 0.085), heel=6, move=(0, 0, -0.04), arm=(24, 60, 30, 0)),
    1.16: dict(go=(1.50, 0, 6), rise=0, hips=(44, 0, 0), spine=(24, 0, 0), head=(-18, 0, 0), leg=(0.15, 0.16, 0.42), heel=0, move=(0, 0.02, -0.36), arm=(-10, 34, 30, 0)),
    1.5: dict(go=(OUT, 0, 0), rise=0, move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), leg=(0.102, 0, 0.085), heel=0, fist=0.12, **REST_ARMS),
}, base=dict(LEVERS, world=0, hand=(0.325, 0.255, 1.10), leg=(0.12, 0.56, 0.74), free=0, rise=SADDLE, lift=SADDLE + 0.05), hits=(1.04,), events={1.04: 'land'}, carried=(SADDLE, 0))

# ---------- a tank: he stands in the hatch, seen from the chest up ----------
HATCH = dict(foot=(0.14, 0), toes=10, world=1, hand=(0.265, 0.170, 1.200), wrist=(-30, 0, 50), elbow=40, fist=0.35, hips=(3, 0, 0), spine=(6, 0, 0), level=0.9)
clip('TankStand', 5.0, {
    0: dict(head=(2, 0, 4)),
    1.2: dict(head=(0, 0, 26), spine=(5, 0, 5)),
    2.4: dict(head=(4, 0, 0), spine=(8, 0, 0)),
    3.7: dict(head=(0, 0, -28), spine=(5, 0, -5)),
}, loop=True, alive=0.8, base=HATCH)
clip('TankRecoil', 0.5, {
    0: dict(),
    0.07: dict(head=(-9, 0, 0), spine=(-6, 0, 0), shrug=8, move=(0, -0.03, 0), level=0.4),
    0.5: dict(head=(2, 0, 0), spine=(6, 0, 0), shrug=0, move=(0, 0, 0)),
}, base=HATCH, hits=(0.07,))
beaten('TankStand', HATCH)
clip('TankSlump', 0.7, {0: dict(), 0.7: dict(head=(36, 10, 14), level=0.1, spine=(52, 0, 10), hips=(8, 0, 0), arm=(70, 20, 24, 0), fist=0.1, move=(0, 0, -0.05))}, base=HATCH)

# ---------- a boat: he takes the waves with his back ----------
clip('Helm', 3.2, {
    0: dict(spine=(8, 0, 0), head=(0, 0, 0)),
    0.6: dict(spine=(12, 2, 0), move=(0.004, -0.04, -0.510), head=(-3, 0, 3)),
    1.5: dict(spine=(6, -1, 1), move=(0, -0.045, -0.494), head=(3, 0, -10)),
    2.3: dict(spine=(11, -2, 0), move=(-0.004, -0.04, -0.508), head=(-2, 0, -4)),
}, loop=True, alive=0.7, base=WHEEL)

# ---------- small weapons in a seat: only the right arm moves, the left one keeps the wheel ----------
AIMED = dict(WHEEL, head=(2, 0, -4), aheadR=1, handR=(0.130, 0.530, 1.500), elbowR=10, aimR=(0, 0), fistR=0.8)
clip('SeatAim', 2.4, {0: dict(handR=(0.130, 0.530, 1.500)), 1.2: dict(handR=(0.130, 0.527, 1.494))}, loop=True, base=AIMED, alive=0.35, weapon='pistol_p20')
clip('SeatFire', 0.30, {
    0: dict(),
    0.045: dict(handR=(0.135, 0.470, 1.545), aimR=(0, 20)),
    0.14: dict(handR=(0.130, 0.522, 1.505), aimR=(0, 3)),
    0.30: AIMED,
}, base=AIMED, hits=(0.045,), events={0.01: 'shot'}, weapon='pistol_p20')
# With one hand: the empty magazine drops in his lap, the gun goes down on a fresh one at the belt, and its slide is pushed back on the knee.
clip('SeatReload', 1.75, {
    0: dict(),
    0.24: dict(handR=(0.14, 0.34, 1.34), aimR=(24, 46), elbowR=16),
    0.40: dict(handR=(0.15, 0.32, 1.30), aimR=(24, 30)),
    0.66: dict(handR=(0.24, 0.10, 1.10), aimR=(4, 30), elbowR=22),
    0.78: dict(handR=(0.24, 0.10, 1.04), aimR=(4, 26)),
    0.92: dict(handR=(0.24, 0.12, 1.12), aimR=(4, 20)),
    1.12: dict(handR=(0.16, 0.36, 1.13), aimR=(0, -24), elbowR=18),
    1.24: dict(handR=(0.16, 0.42, 1.11), aimR=(0, -26)),
    1.75: AIMED,
}, base=AIMED, events={0.36: 'magazine out', 0.78: 'magazine in', 1.24: 'slide'}, weapon='pistol_p20')
