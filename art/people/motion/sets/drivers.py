"""Ways into vehicles and out of them, blows in the seat, and riding a bicycle. Made for the left side; the game mirrors them."""
import numpy as np
from people.motion.catalogue import CLIPS, clip
from people.motion.clip import TRACKS, spread
from people.motion.poses import REST_ARMS, STAND
from people.motion.riding import ASTRIDE, POSTURES, beaten, changed, ridden
from people.motion.vehicles import LYING, ON_GROUND, WHEEL


def shifted(pose, left):
    """The same pose further to the left on the ground of the clip. Hands that are named lie on that ground."""
    pose = spread(pose)
    for track, sign in dict(go=1, footL=1, footR=-1, handL=1, handR=-1).items():
        if track in pose:
            pose[track] = (pose[track][0] + sign * left, *pose[track][1:])
    return pose


def whole(pose):
    return {track: tuple(value) for track, value in {**TRACKS, **spread(pose)}.items()}


# ---------- cars ----------
# From the passenger's seat to the wheel: he props himself up and brings one leg over after the other.
clip('CarSlide', 0.6, {
    0: dict(),
    0.10: dict(liftL=0.20, spine=(18, -8, 6), head=(6, 0, 24), handL=(0.46, 0.16, 0.98), handR=(0.30, 0.04, 0.96), fist=0.2),
    0.16: dict(footR=WHEEL['footR'], liftR=0.05),
    0.28: dict(go=(0.38, 0, 0), move=(0, -0.02, -0.45), footL=(0.87, 0.56), liftL=0.05, hips=(-8, -6, 0), spine=(22, 4, 0)),
    0.36: dict(liftR=0.20),
    0.50: dict(go=(0.72, 0, 0), footR=(-0.64, 0.60), liftR=0.05),
    0.6: dict(WHEEL, go=(0.74, 0, 0), footL=(0.87, 0.56), footR=(-0.64, 0.60), head=(0, 0, 0)),
}, base=WHEEL)

# He stands in the open door, looking the way the car does: a step back, and a push with the left hand.
clip('CarShutL', 0.75, {
    0: dict(),
    0.10: dict(liftR=0.05, head=(8, 0, 16)),
    0.22: dict(go=(0, -0.22, 0), footR=(0.102, -0.5), liftR=0, footL=(0.102, 0), liftL=0, move=(0, 0, -0.04), handL=(0.50, 0.42, 1.12),
               wristL=(-20, 0, 20), fistL=0.1, spine=(6, 0, 10)),
    0.34: dict(liftL=0.05),
    0.46: dict(go=(0, -0.46, 0), footL=(0.102, -0.5), liftL=0, handL=(0.04, 0.46, 1.12), spine=(6, 0, -16), head=(8, 0, -14)),
    0.75: dict(go=(0, -0.5, 0), move=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), wrist=(0, 0, 0), fist=0.12, **REST_ARMS),
}, base=STAND, events={0.22: 'step', 0.46: 'step'})

DIVING = dict(go=(1.4, 0, 60), hips=(62, -10, 0), spine=(20, 0, 0), head=(10, 0, 0), level=0.3, move=(0, 0, -0.22), arm=(110, 24, 60, 10), fist=0.2,
              legL=(0.14, -0.12, 0.24), legR=(0.12, 0.10, 0.40), heel=40)
clip('CarJumpOutL', 1.0, {
    0: dict(),
    0.22: dict(handL=(0.50, 0.30, 1.18), fistL=0.4, head=(8, 0, 48), spine=(16, 0, 20), footL=WHEEL['footL'], liftL=0.05),
    0.36: dict(go=(0.08, 0, 16), liftL=0.20, heelL=0),
    0.56: dict(go=(0.26, 0, 40), footL=(0.52, 0.26), toesL=40, liftL=0.14, hips=(26, 0, 6), spine=(30, 0, 6), head=(6, 0, 10), move=(0, 0, -0.44),
               handR=(0.26, 0.26, 1.14), footR=WHEEL['footR'], liftR=0.05, level=0.85),
    0.76: dict(go=(0.72, 0, 54), hips=(46, -6, 0), move=(0, 0, -0.26), arm=(70, 24, 60, 10), legL=(0.14, 0.04, 0.34), legR=(0.12, 0.26, 0.52)),
    1.0: DIVING,
}, base=dict(WHEEL, leg=(0.12, 0.56, 0.74), free=0), hits=(1.0,))


beaten('Drive', WHEEL)

# ---------- two wheels ----------
CYCLE = dict(ASTRIDE, move=(0, 0, 0.030), hips=(8, 0, 0), spine=(14, 0, 0), hand=(0.255, 0.44, 1.150), elbow=12, wrist=(-6, 0, 50),
             foot=(0.125, 0.06), lift=0.29, heel=10, toes=3, knee=2)
ridden('Cycle', CYCLE)
# The feet follow the pedals in the game; this is the trunk's share of the work.
clip('CyclePedal', 0.8, {0: changed(CYCLE, hips=(3, 3, 2), spine=(6, -4, -3), move=(0.008, 0, 0))}, loop=True, half=True, base=CYCLE)
clip('RidePillion', 3.0, {0: dict(head=(0, 0, 14)), 1.5: dict(head=(0, 0, -12))}, loop=True, alive=0.5,
     base=dict(POSTURES['Ride'], hips=(4, 0, 0), spine=(10, 0, 0), hand=(0.19, 0.26, 1.14), elbow=24, wrist=(10, 0, 0), fist=0.4,
               foot=(0.25, 0.0), lift=0.44, knee=20))

BESIDE = 0.7
for name, posture in {**POSTURES, 'Cycle': CYCLE}.items():
    # Seen from the saddle: he steps up to the bike, takes the bar and swings his right leg over its tail.
    astride = {track: tuple(np.array(value, float)) for track, value in CLIPS[name + 'Stand'].pose(0).items()}
    mounting = {
        0: shifted(whole(dict(STAND, world=1, hand=(0.24, 0.05, 0.90), reach=0)), BESIDE),
        0.10: dict(liftR=0.04, head=(12, 0, -24)),
        0.20: dict(go=(0.56, 0, 0), footR=(-0.30, -0.04), liftR=0, footL=(0.802, 0), liftL=0, move=(0, 0, -0.03), reachR=0),
        0.30: dict(liftL=0.04),
        0.40: dict(go=(0.38, 0, 0), footL=(0.40, 0.04), liftL=0, heelL=0, footR=(-0.30, -0.04), liftR=0, legR=(0.02, -0.06, 0.10), freeR=0,
                   handL=posture['hand'], fistL=0.85, hips=(14, 0, -8), spine=(14, 0, 0)),
        0.56: dict(legR=(0.20, -0.36, 0.44), handR=posture['hand'], fistR=0.85, heelR=40),
        0.74: dict(go=(0.30, 0, 0), legR=(0.62, -0.16, 0.56), hips=(48, -26, -14), spine=(6, 14, 8), move=(0, 0.02, -0.02), kneeR=20, head=(-4, 0, 0),
                   footL=(0.40, 0.04), liftL=0, heelL=12),
        0.94: dict(go=(0.10, 0, 0), legR=(0.44, -0.02, 0.36), hips=(24, -12, 0), footR=posture['foot'], liftR=posture['lift']),
        1.3: astride,
    }
    clip(name + 'Mount', 1.3, {time: shifted(pose, -BESIDE) for time, pose in mounting.items()})
    clip(name + 'Dismount', 1.25, {round((1.3 - time) * 1.25 / 1.3, 3): pose for time, pose in mounting.items()})

    hanging = dict(posture, leg=(0.22, 0.10, 0.42), free=0)
    clip(name + 'JumpOff', 1.0, {
        0: dict(),
        0.30: dict(head=(6, 0, 40), **changed(posture, move=(0.05, 0, 0.10), hips=(16, -6, 0))),
        0.50: dict(go=(0.16, 0, 10), hand=posture['hand'], foot=posture['foot'], hips=(36, -16, 0), move=(0, 0, 0.12), level=0.95),
        0.74: dict(go=(0.70, 0, 36), move=(0, 0, 0.14), arm=(70, 40, 50, 10), legL=(0.16, 0.02, 0.30), legR=(0.30, -0.16, 0.52)),
        1.0: dict(DIVING, move=(0, 0, -0.05)),
    }, base=hanging, hits=(1.0,))
    slumped = dict(head=(30, 14, 16), level=0.1, fist=0.2, spine=(34, -8, 6), arm=(40, 14, 20, 0))
    clip(name + 'Slump', 0.5, {0: dict(), 0.5: slumped}, base=posture)
    clip(name + 'FallOff', 1.4, {
        0: dict(),
        0.40: dict(go=(0.42, 0, -16), hips=(4, -42, 0), spine=(14, -10, 10), legL=(0.06, 0.20, 0.36), legR=(0.30, 0.24, 0.50), arm=(70, 50, 40, 0),
                   floor=0, **changed(posture, move=(0, 0, -0.08))),
        0.66: dict(go=(1.05, 0.04, -60), hips=(-48, -12, 0), spine=(12, 0, 0), head=(20, 0, 0), move=(0, 0, -0.52), leg=(0.14, 0.62, 0.66), level=0),
        0.84: dict(go=(1.45, 0.08, -88), hips=(-86, 0, 0), spine=(4, 0, 0), move=(0, 0, -0.80), leg=(0.14, 0.40, 0.30), floor=1),
        1.40: {**LYING, **ON_GROUND, 'go': (1.55, 0.10, -90), 'lift': 0, 'floor': 1, 'level': 0, 'arm': (4, 46, 14, 0)},
    }, base={**hanging, **slumped}, hits=(0.84,), events={0.84: 'fall'})
    beaten(name, posture)
