"""Under water, in the air and on the skateboard. What leans to one side is made for the left; the game mirrors it."""
from people.motion.catalogue import CLIPS, clip
from people.motion.poses import REST_ARMS, STAND
from people.motion.water import breast_stroke


def pose_of(name):
    return {track: tuple(value) for track, value in CLIPS[name].pose(0).items()}


# Out of breath, hands on the knees.
clip('Winded', 0.9, {
    0: dict(spine=(24, 0, 0), shrug=2, head=(6, 0, 0)),
    0.4: dict(spine=(17, 0, 0), shrug=9, head=(-4, 0, 0)),
}, loop=True, base=dict(foot=(0.17, 0), toes=14, move=(0, -0.13, -0.13), hips=(40, 0, 0), hand=(0.17, 0.13, 0.66), world=1, elbow=35, fist=0.3,
                        wrist=(-30, 0, 0), level=0.6))

# ---------- water ----------
def on_the_spot(time):
    """The game lifts the swimmer onto the ledge, so the clip must not."""
    pose = {track: tuple(value) for track, value in CLIPS['LedgeClimb'].pose(time).items()}
    (rise,), pose['rise'] = pose['rise'], (0,)
    for side in 'LR':
        x, forward, up = pose['hand' + side]
        pose['hand' + side], pose['lift' + side] = (x, forward, up - rise), (max(pose['lift' + side][0] - rise, 0),)
    return pose


clip('SwimClimb', CLIPS['LedgeClimb'].length, on_the_spot, glides=True)
breast_stroke('SwimUp', 1.6, 1.5, 0.05, 22, -24)
breast_stroke('SwimDown', 1.6, 1.5, 0.05, 150, -14)
clip('SwimHover', 2.6, {
    0: dict(hand=(0.50, 0.26, 1.36), legL=(0.12, 0.12, 0.20), legR=(0.12, -0.14, 0.20), move=(0, 0, 0.03)),
    1.3: dict(hand=(0.30, 0.40, 1.24), legL=(0.12, -0.14, 0.20), legR=(0.12, 0.12, 0.20), move=(0, 0, 0.07)),
}, loop=True, alive=0.4, base=dict(hips=(48, 0, 0), head=(-28, 0, 0), level=0, heel=48, fist=0.05, elbow=14))

# ---------- falling ----------
SPREAD = dict(hips=(80, 0, 0), spine=(-16, 0, 0), head=(-36, 0, 0), level=0, hand=(0.52, 0.04, 1.66), elbow=-10, fist=0, leg=(0.27, -0.34, 0.32),
              heel=70, knee=14)


def buffeted(name, pose):
    """The wind shakes trunk and shoulders."""
    lean, side, turn = pose['spine']
    clip(name, 0.6, {time: dict(spine=(lean + a, side, turn + b), shrugL=2 * b, shrugR=-2 * b, move=(0, 0, 0.006 * a))
                     for time, a, b in ((0, 1, 1.5), (0.15, -1, -0.5), (0.3, 0.6, -1.5), (0.45, -0.8, 1))}, loop=True, base=pose)


buffeted('Skydive', SPREAD)
buffeted('SkydiveLeft', dict(SPREAD, hips=(80, -14, 10), spine=(-14, -10, 30), head=(-34, 0, 10), handL=(0.56, 0.06, 1.40), handR=(0.40, 0.04, 1.84),
                             legL=(0.22, -0.38, 0.42), legR=(0.30, -0.20, 0.20)))
buffeted('SkydiveTrack', dict(SPREAD, hips=(104, 0, 0), spine=(-4, 0, 0), head=(-42, 0, 0), hand=(0.36, -0.08, 0.94), leg=(0.13, -0.06, 0.10), knee=0))
buffeted('SkydiveBrake', dict(SPREAD, hips=(48, 0, 0), spine=(4, 0, 0), head=(-14, 0, 0), hand=(0.56, 0.26, 1.62), leg=(0.26, 0.14, 0.34), heel=30))

clip('ParachuteLeft', 1.2, {0: dict(head=(10, 0, 20)), 0.6: dict(head=(8, 0, 24))}, loop=True,
     base=dict(pose_of('Parachute'), handL=(0.32, 0.10, 1.42), spine=(2, -6, 6), legL=(0.16, 0.14, 0.20), legR=(0.02, 0.10, 0.16)))
clip('ParachuteFlare', 1.2, {0: dict(head=(12, 0, 0)), 0.6: dict(head=(14, 0, 0))}, loop=True,
     base=dict(pose_of('Parachute'), hand=(0.32, 0.10, 1.36), hips=(-4, 0, 0), leg=(0.10, 0.34, 0.30), heel=10))
clip('GlideLeft', 1.2, {0: dict(head=(-46, 0, 14)), 0.6: dict(head=(-46, 0, 17))}, loop=True,
     base=dict(pose_of('Glide'), legL=(0.24, -0.02, 0.13), legR=(-0.07, 0.02, 0.12)))

# ---------- flying: the game tilts the whole body, these add the rest ----------
CRUISE = dict(hips=(14, 0, 0), spine=(-6, 0, 0), head=(-32, 0, 0), level=0, arm=(-16, 24, 14, 0), fist=0.5, legL=(0.09, -0.06, 0.11),
              legR=(0.09, -0.16, 0.22), heel=60)
buffeted('FlyAhead', CRUISE)
buffeted('FlyFast', dict(CRUISE, hips=(26, 0, 0), head=(-52, 0, 0), arm=(-10, 14, 6, 0), leg=(0.08, -0.02, 0.09), legR=(0.08, -0.04, 0.10)))
buffeted('FlyBack', dict(CRUISE, hips=(0, 0, 0), spine=(12, 0, 0), head=(12, 0, 0), arm=(34, 30, 30, 0), legL=(0.11, 0.30, 0.32), legR=(0.11, 0.18, 0.18),
                         heel=30))
buffeted('FlyLeft', dict(CRUISE, hips=(4, -20, 0), spine=(0, 6, 0), head=(0, 0, 14), level=0.8, legL=(0.04, 0.08, 0.22), legR=(0.16, -0.04, 0.13)))

# ---------- the skateboard: its deck is 11 cm up ----------
DECK = 0.11
STANCE = dict(footL=(-0.02, 0.24), footR=(0.02, -0.22), toesL=-62, toesR=76, lift=DECK, heel=0, hips=(8, 0, -58), spine=(10, 0, 26), move=(0, 0, -0.13),
              armL=(20, 44, 30, 0), armR=(-20, 50, 36, 0), head=(4, 0, 0), level=1)
STANDING = dict(STAND, toes=7, lift=0, hips=(0, 0, 0), spine=(0, 0, 0), move=(0, 0, 0), head=(0, 0, 0), level=0.85)
REACHING = dict(armR=(140, 24, 110, 0), armL=(10, 24, 30, 0), spine=(6, 0, -8), move=(0, 0, -0.06))

clip('SkateMount', 0.7, {
    0: STANDING,
    0.16: REACHING,
    0.30: dict(foot=(0.102, 0), lift=0, armR=(50, 20, 20, 0), spine=(20, 0, 0), move=(0, 0, -0.18), head=(18, 0, 0)),
    0.46: dict(lift=0.30, move=(0, 0, 0.16), hips=(8, 0, -36), arm=(10, 56, 30, 0)),
    0.60: dict(STANCE, move=(0, 0, -0.19)),
    0.7: STANCE,
}, glides=True)
clip('SkateDismount', 0.6, {
    0: STANCE,
    0.16: dict(lift=0.28, move=(0, 0, 0.12), hips=(8, 0, -30), arm=(10, 46, 30, 0)),
    0.30: dict(foot=(0.102, 0), toes=7, lift=0, hips=(10, 0, 0), spine=(14, 0, 0), move=(0, 0, -0.14), armR=(50, 20, 30, 0)),
    0.46: REACHING,
    0.6: dict(STANDING, **REST_ARMS),
}, glides=True)
clip('SkatePush', 0.85, {
    0: STANCE,
    0.10: dict(footR=(0.19, 0.16), toesR=10, liftR=0.01, toesL=-14, hips=(20, 0, -16), spine=(16, 0, 8), move=(-0.03, 0.12, -0.13), armL=(30, 20, 40, 0),
               armR=(-24, 20, 30, 0)),
    0.30: dict(footR=(0.19, -0.42), liftR=0, heelR=36, hips=(32, 0, -14), move=(-0.03, 0.12, -0.20), armL=(-26, 22, 30, 0), armR=(44, 16, 44, 0)),
    0.46: dict(footR=(0.17, -0.56), liftR=0.22, heelR=56, toesL=-14),
    0.68: dict(footR=(0.04, -0.24), liftR=0.17, heelR=8, toesR=60),
    0.85: STANCE,
}, glides=True, events={0.10: 'push'})
# His feet leave the board while it spins and turns over below them. Then he catches it, and holds it by the edge until he comes down.
GRAB = dict(STANCE, move=(0, 0, -0.46), hips=(20, 0, -58), spine=(38, 0, 10), head=(-24, 0, 20), handR=(0.13, 0.02, 0.17), fistR=0.7,
            armL=(-30, 118, 16, 0))
clip('SkateJump', 0.85, {
    0: dict(STANCE, move=(0, 0, -0.24)),
    0.13: dict(lift=0.42, move=(0, 0, 0.06), arm=(20, 96, 24, 0)),
    0.32: dict(lift=0.66, footL=(-0.06, 0.30), move=(0, 0, 0.02), spine=(26, 0, 22), head=(24, 0, 0), arm=(10, 108, 14, 0)),
    0.48: dict(lift=0.50, move=(0, 0, 0), arm=(10, 100, 20, 0)),
    0.62: dict(STANCE, move=(0, 0, -0.22), arm=(10, 80, 26, 0)),
    0.85: GRAB,
}, glides=True)
clip('SkateGrab', 1.0, {0: dict(armL=(-30, 118, 16, 0)), 0.5: dict(armL=(-22, 108, 22, 0))}, loop=True, base=GRAB)
clip('SkateAir', 1.0, {0: dict(armL=(20, 70, 26, 0), armR=(-6, 58, 30, 0)), 0.5: dict(armL=(10, 58, 30, 0), armR=(0, 70, 26, 0))}, loop=True,
     base=dict(STANCE, move=(0, 0, -0.26), spine=(20, 0, 24), head=(14, 0, 0)))
# His knees take up the fall.
clip('SkateLand', 0.5, {
    0: dict(STANCE, move=(0, 0, -0.20), arm=(14, 84, 24, 0)),
    0.10: dict(STANCE, move=(0, 0, -0.44), hips=(26, 0, -58), spine=(30, 0, 14), head=(-22, 0, 0), arm=(-6, 62, 30, 0)),
    0.26: dict(STANCE, move=(0, 0, -0.30), hips=(16, 0, -58), spine=(20, 0, 20), arm=(6, 56, 32, 0)),
    0.5: STANCE,
}, glides=True)
# The sole of his rear foot drags along the ground.
clip('SkateBrake', 0.5, {0: dict(footR=(0.20, -0.10)), 0.25: dict(footR=(0.20, -0.13), move=(-0.02, -0.04, -0.19))}, loop=True,
     base=dict(STANCE, toesR=16, liftR=0.03, heelR=-6, toesL=-20, hips=(2, 0, -22), spine=(12, 0, 10), move=(-0.02, -0.04, -0.17), armL=(34, 50, 34, 0),
               armR=(-22, 52, 30, 0)), glides=True)
for name, left, lean, arms in (('Left', 0.13, -8, dict(armL=(0, 30, 30, 0), armR=(30, 70, 24, 0))),
                               ('Right', -0.10, 26, dict(armL=(-10, 66, 24, 0), armR=(20, 34, 30, 0)))):
    clip('Skate' + name, 1.0, {0: dict(move=(left, 0, -0.21)), 0.5: dict(move=(left, 0, -0.22))}, loop=True, base=dict(STANCE, hips=(lean, 0, -58), **arms))

# ---------- the selfie stick ----------
clip('Selfie', 4.0, {
    0: dict(head=(-6, 7, -4), spine=(-3, 2, 6)),
    2.0: dict(head=(-5, -4, -6), spine=(-3, -1, 8)),
}, loop=True, alive=0.5, base=dict(foot=(0.12, 0), toes=12, move=(0.02, 0, -0.01), handR=(0.27, 0.46, 1.33), ahead=1, aimR=(-4, 12), fistR=1,
                                   handL=(0.33, 0.20, 1.50), wristL=(-10, 0, 50), fistL=0.1, elbowL=6))
