"""How the people of the city walk and run. Feet fall on fixed places of the ground while the body travels over them."""
import math
from people.motion.catalogue import clip, ramp, wave


def steps(speed, cycle, down, lead, lift, strike=14, off=48, kick=8, width=0.075, bob=0.016, low=0.022, high=0.30, sway=0.014, hips=6, chest=7,
          roll=3.5, lean=2, back=0, swing=24, fore=3, elbow=18, pump=12, out=9, inward=10, fist=0.2, head=0, toes=6):
    """The poses of somebody who walks or runs.

    speed: m/s; cycle: seconds for two steps; down: share of it that a foot stands; lead: how far ahead it lands; lift: height of the ankle.
    strike, off, kick: how far the toes are up at landing, the heel at the end, and behind the body. high: when the hips are highest. The rest is the
    swing of hips and arms.
    """

    def pose(time):
        t = time / cycle
        result = dict(
            go=(0, speed * time, 0), move=(sway * wave(t, high - 0.02), 0, -low + bob * wave(2 * t, 2 * high)),
            hips=(lean + wave(2 * t, 0.1), roll * wave(t, 0.20), -hips * wave(t, 0.02)),
            spine=(back + 1.2 * wave(2 * t, 0.25), -roll * 1.5 * wave(t, 0.22), (hips + chest) * wave(t, 0.04)), head=(head, 0, 0), level=0.93,
            fist=fist)
        for side, phase in (('L', 0), ('R', 0.5)):
            own = t + phase
            steps = math.floor(own + 1e-9)
            share, landed = own - steps, speed * cycle * (steps - phase) + lead
            if share < down:
                forward, up = landed, 0
                heel = ramp(share / down, [(0, -strike), (0.16, 0), (0.48, 0), (1, off)])
            else:
                y = (share - down) / (1 - down)
                forward = landed + speed * cycle * y * y * (3 - 2 * y)
                up = lift * math.sin(math.pi * y**0.72) ** 0.8 if y < 1 else 0
                heel = ramp(y, [(0, off), (0.22, off + kick), (0.74, -strike * 0.3), (1, -strike)])
            arm = (fore - swing * wave(own, 0.03), out + 1.5 * wave(own, 0.5), elbow + pump * 0.5 * (1 - wave(own, 0.09)),
                   inward + 6 * (1 - wave(own, 0.05)))
            result.update({'foot' + side: (width, forward), 'lift' + side: up, 'heel' + side: heel, 'toes' + side: toes, 'arm' + side: arm})
        return result

    return pose


def gait(name, speed, cycle, *more, **shape):
    """See `steps`."""
    return clip(name, cycle, steps(speed, cycle, *more, **shape), loop=True, events={0: 'step', cycle / 2: 'step'})


STROLL = gait('Stroll', 1.25, 1.06, 0.62, 0.27, 0.030)
gait('WalkBrisk',   1.65, 0.92, 0.60, 0.30, 0.040, strike=18, off=52, hips=8, chest=9, lean=4, swing=32, elbow=28, pump=20, bob=0.020, low=0.030,
     fist=0.45)
gait('StrollFemale', 1.22, 1.00, 0.62, 0.26, 0.030, width=0.045, hips=8, roll=5.5, sway=0.018, chest=6, swing=22, elbow=16, pump=10, out=11, inward=4,
    toes=3, fist=0.1)
gait('Trot', 3.40, 0.72, 0.34, 0.25, 0.16, strike=4, off=52, kick=34, width=0.055, bob=0.030, low=0.060, high=0.42, sway=0.008, hips=9,
     chest=10, roll=3, lean=8, back=3, swing=40, fore=-8, elbow=82, pump=16, out=13, inward=10, fist=0.6)
gait('RunBrisk', 4.40, 0.64, 0.31, 0.25, 0.20, strike=2, off=56, kick=44, width=0.045, bob=0.032, low=0.065, high=0.42, sway=0.006, hips=11, chest=13,
     roll=3,
    lean=11, back=4, swing=48, fore=-8, elbow=88, pump=14, out=14, inward=6, fist=0.7)
gait('TrotFemale', 3.20, 0.68, 0.34, 0.23, 0.17, strike=3, off=52, kick=38, width=0.035, bob=0.028, low=0.050, high=0.42, sway=0.010, hips=10,
     chest=11,
    roll=4.5, lean=6, back=2, swing=34, fore=-6, elbow=92, pump=10, out=15, inward=13, fist=0.45)
gait('Dash', 6.60, 0.52, 0.25, 0.24, 0.24, strike=0, off=54, kick=52, width=0.040, bob=0.034, low=0.085, high=0.40, sway=0.004, hips=13, chest=17,
     roll=3,
    lean=17, back=6, swing=64, fore=-4, elbow=84, pump=22, out=13, inward=0, fist=0.35)
gait('Flee', 4.90, 0.60, 0.30, 0.25, 0.20, strike=2, off=56, kick=44, width=0.060, bob=0.036, low=0.070, high=0.42, hips=10, chest=18, roll=5,
     lean=15,
    back=6, swing=15, fore=122, elbow=84, pump=18, out=30, inward=26, fist=0.0, head=8)   # the hands over the head
gait('CrouchWalk', 1.05, 1.10, 0.64, 0.23, 0.050, strike=8, off=40, width=0.10, bob=0.012, low=0.235, hips=7, chest=5, lean=24, back=14, swing=10,
     fore=18,
    elbow=58, pump=8, out=14, inward=18, fist=0.3)


shuffle = steps(0.62, 1.7, 0.70, 0.20, 0.025, strike=4, off=26, kick=4, width=0.095, bob=0.010, low=0.030, sway=0.034, hips=4, chest=2, roll=5, lean=4,
                back=8)


def sleepwalk(time):
    """Short steps, arms held out, the head elsewhere."""
    t = time / 1.7
    pose = {track: value for track, value in shuffle(time).items() if not track.startswith('arm')}
    return dict(pose, hand=(0.17, 0.46 + 0.02 * wave(t), 1.36 + 0.02 * wave(2 * t)), wrist=(34, 0, 0), elbow=6, fist=0.1,
                head=(20, 8 * wave(t, 0.2), 6 * wave(t, 0.5)), level=0.5)


clip('SleepWalk', 1.7, sleepwalk, loop=True, events={0: 'step', 0.85: 'step'})

carry = steps(1.20, 1.04, 0.63, 0.25, 0.030, width=0.085, hips=4, chest=2, lean=-3, back=-4)
BOX = dict(handR=(0.205, 0.30, 1.07), aimR=(0, 0), fistR=0.7, elbow=10, handL=(0.205, 0.30, 1.07), fistL=0.5)


def carrying(time):
    return {**{track: value for track, value in carry(time).items() if not track.startswith(('arm', 'fist'))}, **BOX}


clip('CarryWalk', 1.04, carrying, loop=True, events={0: 'step', 0.52: 'step'}, prop='hand_crate')

laden = steps(0.95, 1.30, 0.68, 0.24, 0.030, width=0.115, sway=0.022, hips=4, chest=2, lean=-2, back=-4)
HIGH = dict(hand=(0.27, 0.06, 1.92), wrist=(-66, 0, 0), elbow=10, fist=0.15, head=(-8, 0, 0))


def carrying_high(time):
    return {**{track: value for track, value in laden(time).items() if not track.startswith(('arm', 'fist'))}, **HIGH}


clip('CarryHighWalk', 1.30, carrying_high, loop=True, events={0: 'step', 0.65: 'step'})
