"""All clips by name. The files of clips add themselves here; `export.py` writes them in this order."""
import math
from people.motion.clip import Clip

CLIPS = {}


def clip(name, length, keys, **more):
    """See `Clip`."""
    if name in CLIPS:
        raise ValueError(f'two clips are named {name}')
    CLIPS[name] = Clip(name, length, keys, **more)
    return CLIPS[name]


def wave(time, top=0):
    """A swing between 1 and -1 that is highest at `top`."""
    return math.cos(2 * math.pi * (time - top))


def ramp(time, keys):
    """A soft way through (time, value) keys."""
    for (start, a), (end, b) in zip(keys, keys[1:]):
        if time <= end:
            t = min(max((time - start) / (end - start), 0), 1)
            return a + (b - a) * t * t * (3 - 2 * t)
    return keys[-1][1]
