"""Swimming and diving. The surface of the water lies 1.45 m above `Root`: at the neck of somebody who stands upright."""
import math
from people.motion.catalogue import clip, wave
from people.motion.clip import Clip

STRAIGHT = dict(leg=(0.085, 0, 0.085), heel=62, toes=4)
clip('SwimIdle', 2.2, {
    0: dict(move=(0, 0, -0.02), hand=(0.42, 0.30, 1.22), wrist=(-10, 0, 30), legL=(0.13, 0.20, 0.24), legR=(0.13, -0.10, 0.14), heelL=20, heelR=46,
            spine=(5, 0, 3)),
    0.55: dict(move=(0, 0, 0.015), hand=(0.26, 0.40, 1.16), wrist=(10, 0, -20)),
    1.1: dict(move=(0, 0, -0.02), hand=(0.42, 0.30, 1.22), wrist=(-10, 0, 30), legL=(0.13, -0.10, 0.14), legR=(0.13, 0.20, 0.24), heelL=46, heelR=20,
              spine=(5, 0, -3)),
    1.65: dict(move=(0, 0, 0.015), hand=(0.26, 0.40, 1.16), wrist=(10, 0, -20)),
}, loop=True, alive=0.5, base=dict(hips=(8, 0, 0), head=(-8, 0, 0), fist=0.05, elbow=10))


def breast_stroke(name, speed, length, depth, lean, nod):
    """Arms sweep out and in, legs kick like a frog's, then the body glides."""
    glide = dict(hips=(lean, 0, 0), move=(0, 0, depth), hand=(0.05, 0.02, 2.02), wrist=(0, 0, 0), head=(nod, 0, 0), **STRAIGHT)
    stroke = Clip(name, length, {
        0: glide,
        0.26 * length: dict(hand=(0.46, 0.12, 1.74), wrist=(20, 0, -20), leg=(0.09, 0.02, 0.14), heel=50, toes=8),
        0.46 * length: dict(hand=(0.15, 0.30, 1.30), hips=(lean - 12, 0, 0), head=(nod - 14, 0, 0), move=(0, 0, depth + 0.05), leg=(0.20, 0.12, 0.48),
                            heel=20, toes=34),
        0.62 * length: dict(hand=(0.06, 0.22, 1.66), hips=(lean + 3, 0, 0), head=(nod + 6, 0, 0), move=(0, 0, depth), leg=(0.32, 0.02, 0.30),
                            heel=-10, toes=44),
        0.78 * length: dict(hand=(0.05, 0.04, 1.98), **STRAIGHT),
    }, loop=True, lag=0.5, base=dict(spine=(4, 0, 0), level=0, fist=0, elbow=20))
    ahead = lambda time: {**{track: tuple(value) for track, value in stroke.pose(time).items()}, 'go': (0, speed * time, 0)}
    clip(name, length, ahead, loop=True, events={0.26 * length: 'stroke'})


def crawl(time, length=1.1, speed=2.2):
    """One arm pulls under water while the other comes back over it; quick kicks from the hips."""
    t = time / length
    roll = 24 * wave(t, 0.12)
    pose = dict(go=(0, speed * time, 0), hips=(80, 0, 0), spine=(4, 0, roll), head=(-22, 0, -roll * 0.7), level=0, move=(0, 0, 0.44), fist=0,
                elbow=14)
    for side, phase in (('L', 0), ('R', 0.5)):
        a = 2 * math.pi * (t + phase)
        # The hand draws an oval: forward over the water, back below it.
        pose['hand' + side] = (0.20 + 0.08 * max(0, -math.sin(a)), 0.06 + 0.42 * math.sin(a), 1.50 + 0.46 * math.cos(a))
        kick = math.sin(2 * math.pi * (3 * t + phase))
        pose.update({'leg' + side: (0.085, 0.13 * kick, 0.10), 'heel' + side: 62, 'toes' + side: 2})
    return pose


clip('SwimFast', 1.1, crawl, loop=True, events={0: 'stroke', 0.55: 'stroke'})


breast_stroke('Swim', 1.2, 1.5, 0.42, 74, -38)
breast_stroke('SwimUnder', 1.6, 1.5, 0.05, 86, -14)
UNDER = dict(hips=(86, 0, 0), spine=(4, 0, 0), head=(-14, 0, 0), level=0, move=(0, 0, 0.05), hand=(0.05, 0.02, 2.02), **STRAIGHT)
# From the surface downwards: the hips follow the head, the legs go up and push the body under.
clip('SwimDive', 1.30, {
    0: dict(hips=(74, 0, 0), head=(-38, 0, 0), move=(0, 0, 0.42), hand=(0.05, 0.02, 2.02), **STRAIGHT),
    0.34: dict(hips=(112, 0, 0), spine=(42, 0, 0), head=(20, 0, 0), hand=(0.08, 0.20, 1.95), leg=(0.09, 0.30, 0.40), heel=40, move=(0, 0.05, 0.36),
               go=(0, 0.30, 0)),
    0.66: dict(hips=(158, 0, 0), spine=(12, 0, 0), head=(0, 0, 0), move=(0, 0.06, 0.14), go=(0, 0.66, 0), **STRAIGHT),
    1.00: dict(hips=(126, 0, 0), spine=(0, 0, 0), move=(0, 0.02, -0.10), go=(0, 1.15, 0)),
    1.30: dict(UNDER, go=(0, 1.70, 0)),
}, base=dict(level=0, fist=0, elbow=20), events={0.66: 'splash'})

# ---------- head first from a quay ----------
