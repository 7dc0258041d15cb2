"""Steps of robots and giants: slower and wider than a man's, and the weight drops on each of them."""
import math
from people.motion.catalogue import clip, wave
from people.motion.hero import Gait, swinging


def heavy(gait, speed, length, width, lift=0.85):
    """The steps of a man, slower and wider."""
    shorter = speed * length / (gait.speed * gait.length)
    swing = [(share, ahead * shorter, up * lift) for share, ahead, up in gait.keys]
    return Gait(speed, length, gait.stance + 0.02, gait.land * shorter, swing, gait.heel_keys, width=width, toes=gait.toes + 3)


def thud(t, delay=0.0):
    """How far the weight drops after each of two steps: at once, and back up slowly."""
    since = (2 * (t - delay)) % 1 / 0.16
    return since * math.exp(1 - since)


def plodding(lean, sway, drop, twist, arms):
    """A trunk in one piece, which rolls over the standing leg."""
    return lambda t: dict(
        hips=(lean + 2.5 * thud(t), 2.5 * wave(t, 0.28), -twist * wave(t, 0.02)), move=(sway * wave(t, 0.28), 0, -0.02 - drop * thud(t)),
        spine=(1.5 * thud(t, 0.03), -2.0 * wave(t, 0.28), twist * 1.7 * wave(t, 0.03)), head=(-lean * 0.4, 0, 0), level=0.94,
        **swinging(t, *arms))


# ---------- standing up out of a vehicle: the panels find their own way, the bones only lend it weight ----------
ARMS = dict(arm=(2, 10, 18, 6))
STANCE = dict(foot=(0.125, 0), toes=10, fist=0.3, **ARMS)
UPRIGHT = dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), shrug=0, elbow=0, **ARMS)
FOLDED = dict(move=(0, -0.04, -0.46), hips=(24, 0, 0), spine=(36, 0, 0), head=(30, 0, 0), arm=(34, 16, 100, 20), fist=0.9)


def unfolding(name, length):
    keys = {
        0: FOLDED,
        0.29: dict(FOLDED, move=(0, -0.05, -0.50)),
        0.64: dict(move=(0, 0.01, -0.02), hips=(4, 0, 0), spine=(4, 0, 0), head=(10, 0, 0), arm=(-6, 34, 40, 0), fist=0.1),
        0.76: dict(move=(0, 0, 0), hips=(-2, 0, 0), spine=(-7, 0, 0), head=(-6, 0, 0), arm=(-8, 26, 20, 0)),
        0.86: dict(move=(0, 0, -0.035), spine=(5, 0, 0), arm=(6, 12, 24, 6), fist=0.5),
        1: dict(UPRIGHT, fist=0.3),
    }
    clip(name, length, {round(share * length, 3): pose for share, pose in keys.items()}, base=STANCE)


def folding(name, length):
    keys = {
        0: dict(UPRIGHT, fist=0.3),
        0.17: dict(move=(0, 0, 0), spine=(-6, 0, 0), head=(-4, 0, 0), arm=(10, 26, 40, 0), fist=0.1),
        0.58: FOLDED,
        1: FOLDED,
    }
    clip(name, length, {round(share * length, 3): pose for share, pose in keys.items()}, base=STANCE)
