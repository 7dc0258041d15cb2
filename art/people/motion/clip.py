"""A clip is data: times, and what changes at them. This file fills the time between.

Tracks (metres and degrees; left counts to the left, x outwards from the middle on that side, f forward, z up). The last letter L or R names a side;
without it both sides are meant.

  go     left, forward, turn left    the way of the whole person (the Root bone)      rise   how far it has climbed
  move   left, forward, up           the hips against standing
  hips, spine   lean forward, raise the left side, turn left
  head   nod, cock left, turn left          level  1: the head stays upright, 0: it follows the chest
  arm    swing forward, out, bend, roll inward
  hand   x, f, z where the wrist is, as if the chest stood upright
         ahead  1: the same, but straight ahead however the chest turns       world  1: on the ground of the clip
  elbow  lifts it outward      wrist  flex, towards the thumb, roll      fist  0 open to 1      shrug  lifts the shoulder
  aim    left, up: where a weapon points      hold  f, z, x on the weapon in the right hand, for the left one
  foot   x, f on the ground of the clip: equal values stay put              lift      heel  (heel up +, toes up -)      toes  turned out
  leg    x, f, z where the ankle is, as if the hips stood upright           knee  turned out
  floor  1: the trunk lies on the ground
"""
import math
import numpy as np

ONE = dict(go=(0, 0, 0), rise=(0,), move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), level=(0.85,), floor=(0,))
SIDE = dict(
    arm=(2, 9, 14, 8), hand=(0.24, 0.05, 0.90), reach=(0,), ahead=(0,), world=(0,), elbow=(0,), wrist=(0, 0, 0), fist=(0.12,), aim=(0, 0),
    aiming=(0,), hold=(0, 0, 0), holding=(0,), shrug=(0,), foot=(0.102, 0), lift=(0,), heel=(0,), toes=(7,), knee=(0,), leg=(0.10, 0, 0.085),
    free=(0,))
TRACKS = {**ONE, **{name + side: value for name, value in SIDE.items() for side in 'LR'}}
# Naming a track also says which way the limb is led.
LEADS = dict(arm=dict(reach=0, holding=0), hand=dict(reach=1, holding=0), wrist=dict(aiming=0), aim=dict(aiming=1), hold=dict(holding=1),
             foot=dict(free=0), leg=dict(free=1))
MIRROR = dict(go=(-1, 1, -1), move=(-1, 1, 1), hips=(1, -1, -1), spine=(1, -1, -1), head=(1, -1, -1), aim=(-1, 1))
# What hangs on the trunk follows it a little later, in seconds.
LAG = dict(spine=0.02, head=0.035, arm=0.03, wrist=0.05, fist=0.03)


def spread(pose):
    """A pose with every track named in full."""
    result = {}
    for name, value in pose.items():
        value = value if isinstance(value, tuple) else (value,)
        for track in [name] if name in TRACKS else [name + 'L', name + 'R']:
            if track not in TRACKS or len(value) != len(TRACKS[track]):
                raise ValueError(f'{name}={value} is no track, or has the wrong number of values')
            result[track] = value
            if track not in ONE and track[:-1] in LEADS:
                for switch, state in LEADS[track[:-1]].items():
                    result.setdefault(switch + track[-1], (state,))
    return result


def mirrored(pose):
    """The same pose with left and right exchanged."""
    result = {}
    for track, value in pose.items():
        stem = track if track in ONE else track[:-1]
        value = tuple(a * b for a, b in zip(value, MIRROR.get(stem, (1,) * len(value))))
        result[track if track in ONE else stem + 'RL'['LR'.index(track[-1])]] = value
    return result


class Curve:
    """A smooth line through keys (time -> value, speed or None) that never swings past them."""

    def __init__(self, keys, length, loop, hits=(), still=0):
        """hits: times that are reached at full speed. still: share of the way at which a resting foot leaves, and lands before the end."""
        times = sorted(keys)
        values = [np.array(keys[t][0], float) for t in times]
        speeds = [keys[t][1] for t in times]
        if loop and len(times) > 1:
            times = [times[-1] - length, *times, times[0] + length]
            values = [values[-1], *values, values[0]]
            speeds = [speeds[-1], *speeds, speeds[0]]
        self.times, self.values, self.length, self.loop, self.still = times, values, length, loop, still
        slopes = [(b - a) / (u - t) for a, b, t, u in zip(values, values[1:], times, times[1:])]
        self.arriving, self.leaving = [], []
        for i, time in enumerate(times):
            speed = self.speed(i, speeds[i], slopes)
            self.arriving.append(slopes[i - 1] * 1.4 if time in hits and i else speed)
            self.leaving.append(speed)

    def speed(self, i, given, slopes):
        if given is not None:
            return np.array(given, float)
        if i in (0, len(self.times) - 1):
            return slopes[0 if i == 0 else -1] if self.loop and slopes else 0 * self.values[i]
        before, after = slopes[i - 1], slopes[i]
        short, long = self.times[i] - self.times[i - 1], self.times[i + 1] - self.times[i]
        first, second = 2 * long + short, long + 2 * short
        safe = lambda v: np.where(v == 0, 1, v)
        mean = (first + second) / safe(first / safe(before) + second / safe(after))
        return np.where(before * after > 0, mean, 0)

    def __call__(self, time):
        if len(self.times) == 1:
            return self.values[0]
        if self.loop:
            time = (time - self.times[1]) % self.length + self.times[1]
        i = min(max(int(np.searchsorted(self.times, time, 'right')) - 1, 0), len(self.times) - 2)
        span = self.times[i + 1] - self.times[i]
        t = min(max((time - self.times[i]) / span, 0), 1)
        if self.still:  # a foot leaves the ground before it travels, and lands after
            before, after = (self.still * (np.abs(speed).max() < 1e-4) for speed in (self.leaving[i], self.arriving[i + 1]))
            t = min(max((t - before) / (1 - before - after), 0), 1)
        ease = t * t * (3 - 2 * t)
        way = self.leaving[i] * (1 - t) - self.arriving[i + 1] * t
        return self.values[i] * (1 - ease) + self.values[i + 1] * ease + way * span * t * (1 - t)


class Clip:
    """keys: time -> pose, or a function from the time to a pose, or (other clip, its time, (left, forward)) to flow from or into that clip."""

    def __init__(self, name, length, keys, loop=False, base=None, half=False, hits=(), events=None, alive=0, weapon=None, lag=1.0, mirror=None,
                 prop=None, glides=False, carried=(0, 0)):
        """base: the pose from which keys differ. half: only the first half is given, the second is its mirror image. events: time -> name.

        alive: strength of breath and sway. weapon, prop: what is in the hand. mirror: name of the mirrored clip, which is made as well.
        glides: the game moves the body meanwhile, and the feet fall back under it at the same pace. carried: from which to which height it
        lifts the body evenly; the file holds how `rise` differs from that.
        """
        self.name, self.length, self.loop, self.events = name, length, loop, events or {}
        self.alive, self.weapon, self.prop, self.lag, self.mirror = alive, weapon, prop, lag, mirror
        self.glides, self.hits, self.carried = glides, hits, carried
        self.function = keys if callable(keys) else None
        if self.function:
            return
        if half:
            keys = {**keys, **{time + length / 2: mirrored(spread(pose)) for time, pose in keys.items() if time < length / 2}}
        tracks = {track: {} for track in TRACKS}
        for time, pose in sorted(keys.items()):
            entries = self.flowing(*pose) if isinstance(pose, tuple) else {track: (value, None) for track, value in spread(pose).items()}
            for track, entry in entries.items():
                tracks[track][time] = entry
        for track, value in {**TRACKS, **spread(base or {})}.items():
            if 0 not in tracks[track] and not (loop and tracks[track]):
                tracks[track][0] = (value, None)
        self.curves = {track: Curve(keys, length, loop, hits, 0.16 if track[:-1] in ('foot', 'toes') else 0) for track, keys in tracks.items()}

    @staticmethod
    def flowing(clip, time, moved):
        """The pose and the speed of another clip, moved over the ground."""
        now, soon = clip.pose(time), clip.pose(time + 1e-3)
        left, forward = moved[0] - now['go'][0], moved[1] - now['go'][1]
        entries = {}
        for track in TRACKS:
            value = np.array(now[track], float)
            speed = (np.array(soon[track]) - value) / 1e-3
            if clip.loop and np.abs(speed).max() >= 100:  # over the seam of the loop
                speed = 0 * value
            if track == 'go':
                value = value + (left, forward, 0)
            if track[:-1] == 'foot':
                value = value + (left if track[-1] == 'L' else -left, forward)
            entries[track] = (value, speed)
        return entries

    def pose(self, time):
        """All tracks at a time, with follow-through and breath."""
        if self.function:
            pose = {**TRACKS, **spread(self.function(time))}
        else:
            late = lambda track: self.lag * LAG.get(track, LAG.get(track[:-1], 0)) if self.loop or time > 0.05 else 0
            pose = {track: curve(time - late(track)) for track, curve in self.curves.items()}
        if self.alive:
            self.breathe(pose, time)
        return pose

    def breathe(self, pose, time):
        breaths = max(1, round(self.length / 3.4))
        breath = math.sin(2 * math.pi * breaths * time / self.length)
        sway = math.sin(2 * math.pi * time / self.length + 0.6)
        for track, change in dict(
            spine=(-0.9 * breath, 0.5 * sway, 0), move=(0.004 * sway, 0, 0.0015 * breath), head=(0.7 * breath, 0, 1.2 * sway),
            shrugL=(0.8 * breath,), shrugR=(0.8 * breath,), armL=(0.8 * breath, 0.7 * breath, 0.8 * sway, 0),
            armR=(0.8 * sway, 0.7 * breath, -0.8 * sway, 0)).items():
            pose[track] = np.array(pose[track], float) + np.array(change) * self.alive
