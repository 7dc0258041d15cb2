"""What the hero can do that others can't: the Line, walls, and all that moves weight."""
from people.motion.catalogue import CLIPS, clip, wave
from people.motion.climbing import up_the_wall
from people.motion.everyday import HIGH
from people.motion.poses import REST_ARMS, STAND

UPRIGHT = dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), heel=0, wrist=(0, 0, 0), fist=0.12, **REST_ARMS)

# ---------- the Line ----------
# The rope leaves the palm at once, so the arm is out at once. He feels it hold, sinks, and jumps as it pulls.
clip('LineThrow', 0.74, {
    0: dict(armR=(60, 20, 70, 0), fistR=0.6),
    0.08: dict(armR=(124, 10, 6, 0), spine=(-6, -3, 18), hips=(0, 0, 8), head=(-14, 0, -8), armL=(-26, 26, 34, 10), fistR=0),
    0.28: dict(armR=(122, 8, 10, 0), fistR=1, move=(0, 0, 0)),
    0.36: dict(armR=(112, 10, 46, 0), spine=(-10, 0, 4), move=(0, -0.05, -0.05), head=(-16, 0, -4)),
    0.56: dict(armR=(120, 12, 40, 0), armL=(-44, 20, 24, 0), hips=(26, 0, 2), spine=(14, 0, 0), move=(0, -0.06, -0.30), head=(-24, 0, 0), heel=6),
    0.74: dict(armR=(158, 10, 10, 0), armL=(-30, 18, 14, 0), hips=(4, 0, 0), spine=(-4, 0, 0), move=(0, 0.04, 0.06), heel=54, head=(-26, 0, 0)),
}, base=dict(STAND, footL=(0.12, 0.12), footR=(0.12, -0.12)), hits=(0.08, 0.74), events={0.02: 'release', 0.34: 'taut', 0.72: 'leave'})

# From here on the game turns him so that his head points along the rope.
PULL = dict(handR=(0.05, 0.10, 2.10), elbowR=-16, fistR=1, wristR=(0, 0, 30), armL=(-20, 20, 16, 0), fistL=0.4, level=0, head=(-40, 0, -6), hips=(-4, 0, -10),
            spine=(-6, -3, -14), legL=(0.085, -0.10, 0.13), legR=(0.085, 0.03, 0.21), heel=58)
clip('LineThrowAgain', 0.42, {
    0: dict(PULL),
    0.08: dict(hips=(4, 0, 0), spine=(-4, 0, 20), armR=(128, 12, 6, 0), fistR=0, armL=(-30, 40, 30, 0), head=(-10, 0, -8), level=0.5,
               legL=(0.10, 0.12, 0.30), legR=(0.11, -0.08, 0.18)),
    0.30: dict(armR=(126, 10, 12, 0), fistR=1),
    0.42: dict(PULL),
}, hits=(0.08,), events={0.04: 'release'})
clip('LineStart', 0.40, {
    0: dict(PULL, hips=(10, 0, 0), legL=(0.10, 0.02, 0.10), legR=(0.10, -0.02, 0.09), armL=(-40, 20, 10, 0)),
    0.16: dict(hips=(-10, 0, -14), legL=(0.09, -0.20, 0.22), legR=(0.09, -0.12, 0.30)),
    0.40: dict(PULL),
}, glides=True)
clip('LinePull', 1.0, {
    0: dict(legL=(0.085, -0.10, 0.13), legR=(0.085, 0.03, 0.21), armL=(-20, 20, 16, 0)),
    0.25: dict(spine=(-7, -3, -12)),
    0.5: dict(legL=(0.085, -0.05, 0.16), legR=(0.085, -0.02, 0.18), armL=(-26, 26, 12, 0), hips=(-2, 0, -14)),
    0.75: dict(spine=(-5, -3, -16)),
}, loop=True, base=PULL)
# Once around the rope.
clip('LineRoll', 0.90, {
    0: dict(PULL),
    0.14: dict(hips=(-4, 0, 20), armL=(40, 12, 90, 0)),
    0.45: dict(hips=(-4, 0, -190), armL=(50, 8, 110, 0), leg=(0.07, -0.04, 0.12)),
    0.74: dict(hips=(-4, 0, -372), armL=(10, 50, 20, 0)),
    0.90: dict(PULL, hips=(-4, 0, -370)),
}, glides=True)
# Knees to the chest, and out again.
clip('LineTuck', 0.95, {
    0: dict(PULL),
    0.26: dict(leg=(0.09, 0.34, 0.66), heel=30, spine=(26, 0, 0), hips=(10, 0, 0), handL=(0.14, 0.34, 1.02), fistL=0.6, head=(-10, 0, 0)),
    0.50: dict(leg=(0.09, 0.33, 0.68), spine=(30, 0, 0)),
    0.70: dict(leg=(0.10, -0.22, 0.12), heel=60, spine=(-18, 0, -6), hips=(-12, 0, 0), armL=(-30, 66, 10, 0), head=(-44, 0, 0)),
    0.95: dict(PULL),
}, glides=True)
# Like a flag: he looks at the city.
clip('LineFlag', 1.10, {
    0: dict(PULL),
    0.34: dict(hips=(-6, 16, 34), spine=(-4, 10, 26), armL=(20, 92, 6, 0), fistL=0, legL=(0.34, -0.04, 0.24), legR=(0.08, -0.02, 0.10), head=(-12, 0, 50)),
    0.76: dict(hips=(-6, 18, 36), armL=(24, 96, 8, 0), head=(-10, 0, 58)),
    1.10: dict(PULL),
}, glides=True)

# ---------- walls, 30 cm ahead ----------
def along_the_wall(time, length=0.9, speed=2.2):
    """To the left: the left limbs reach, the right ones follow."""
    t = time / length
    pose = dict(go=(speed * time, 0, 0), hips=(4, 4 * wave(t, 0.1), 6), spine=(2, -6 * wave(t, 0.1), 6), head=(-6, 0, 40), level=0.6,
                move=(0.03 * wave(t, 0.2), 0.02, -0.10 + 0.03 * wave(2 * t)), elbow=44, fist=0.2, wrist=(-50, 0, 0), heel=24, toes=14, knee=16)
    for side, sign, phase in (('L', 1, 0), ('R', -1, 0.5)):
        reach = wave(t, phase)
        off = max(0, wave(t, phase - 0.25))
        pose['hand' + side] = (0.27 + sign * 0.13 * reach, 0.30 - 0.06 * off, 1.62 + 0.05 * off)
        pose['leg' + side] = (0.15 + sign * 0.12 * reach, 0.20 - 0.07 * off, 0.16 + 0.06 * off)
    return pose

clip('WallLeft', 0.9, along_the_wall, loop=True, events={0: 'step', 0.45: 'step'})
clip('WallDown', 0.84, lambda time: dict(up_the_wall(-time, 0.84, 2.6), head=(26, 0, 18)), loop=True, events={0: 'step', 0.42: 'step'})
clip('WallSprint', 0.44, lambda time: dict(up_the_wall(time, 0.44, 5.0), head=(-34, 0, 0), move=(0.02 * wave(time / 0.44, 0.25), 0, -0.16)), loop=True,
     events={0: 'step', 0.22: 'step'})
# He lets go with a hand, looks over his shoulder and pushes himself off.
clip('WallLeap', 0.60, {
    0: dict(),
    0.12: dict(handR=(0.40, 0.10, 1.20), move=(0, 0.05, -0.20), leg=(0.14, 0.24, 0.52), head=(0, 0, -50)),
    0.24: dict(hips=(-20, 0, -40), spine=(-14, 0, -30), move=(0, -0.16, 0.02), leg=(0.12, 0.30, 0.14), arm=(60, 50, 30, 0)),
    0.60: dict(hips=(4, 0, 0), spine=(6, 0, 0), move=(0, 0, 0), head=(0, 0, 0), legL=(0.10, 0.16, 0.32), legR=(0.11, -0.02, 0.20), armL=(50, 52, 36, 0),
               armR=(-6, 58, 46, 0)),
}, base={track: tuple(value) for track, value in CLIPS['WallHold'].pose(0).items()}, glides=True)

# ---------- strikes ----------
# The bolt leaves the glove 0.3 s after the clip has begun.
clip('GloveStrike', 0.85, {
    0: dict(),
    0.16: dict(handR=(0.30, 0.06, 1.30), fistR=1, spine=(0, 0, -24), hips=(0, 0, -12), move=(0, -0.08, -0.08), armL=(50, 20, 30, 0), head=(0, 0, 20)),
    0.29: dict(handR=(0.10, 0.64, 1.42), wristR=(-64, 0, 0), fistR=0, spine=(4, 0, 22), hips=(0, 0, 12), move=(0, 0.10, -0.08), armL=(-34, 24, 50, 0),
               head=(0, 0, -12)),
    0.40: dict(handR=(0.12, 0.54, 1.50), spine=(-6, 0, 14), move=(0, 0.02, -0.06)),
    0.58: dict(handR=(0.12, 0.56, 1.44)),
    0.85: dict(UPRIGHT),
}, base=dict(STAND, footL=(0.13, 0.18), footR=(0.14, -0.18), toesR=24), hits=(0.29,), events={0.30: 'shot'})
# He gathers what lies in the street, and gives it back at 0.6 s.
clip('FullStop', 1.30, {
    0: dict(),
    0.20: dict(handR=(0.44, 0.10, 0.94), fistR=0.4, hips=(22, 0, -8), spine=(18, 0, -10), move=(0, -0.02, -0.20), armL=(20, 34, 40, 0), head=(0, 0, 0)),

    0.35: dict(handR=(0.46, 0.04, 1.56)),
    0.44: dict(handR=(0.26, 0.00, 1.94), elbowR=20, fistR=1, spine=(-18, 0, -16), hips=(-6, 0, 0), move=(0, -0.03, 0.04), heel=34, head=(-16, 0, 0),
               armL=(50, 40, 40, 0)),
    0.53: dict(handR=(0.26, 0.50, 1.46)),
    0.60: dict(handR=(0.10, 0.42, 0.10), worldR=1, elbowR=10, hips=(48, 0, 10), spine=(34, 0, 6), head=(-6, 0, 0), move=(0, -0.02, -0.50),
               heelL=0, heelR=48, armL=(-50, 40, 30, 0), wristR=(10, 0, 0)),
    0.92: dict(handR=(0.10, 0.42, 0.10), hips=(46, 0, 10), spine=(32, 0, 6), move=(0, -0.02, -0.48)),
    1.30: dict(UPRIGHT, worldR=0),
}, base=dict(STAND, footL=(0.13, 0.17), footR=(0.13, -0.18)), hits=(0.60,), events={0.60: 'hit'})
# Palms over the road: something below comes to them.
SINK = dict(hand=(0.28, 0.34, 0.60), wrist=(-50, 0, 0), elbow=20, fist=0, hips=(32, 0, 0), spine=(22, 0, 0), move=(0, -0.04, -0.28), head=(-14, 0, 0), heel=0)
clip('CallStones', 0.5, {
    0: dict(hand=(0.28, 0.34, 0.60)),
    0.12: dict(hand=(0.285, 0.345, 0.625), spine=(23, 0, 0.6)),
    0.25: dict(hand=(0.28, 0.335, 0.605), spine=(22, 0, -0.6)),
    0.37: dict(hand=(0.275, 0.345, 0.63)),
}, loop=True, base=dict(STAND, foot=(0.16, 0), toes=14, **SINK))
# They come up with his fists.
clip('RaiseStones', 0.90, {
    0: dict(fist=0.5),
    0.05: dict(fist=1, hand=(0.28, 0.34, 0.57)),
    0.24: dict(hand=(0.34, 0.30, 1.72), wrist=(-20, 0, -70), hips=(-4, 0, 0), spine=(-10, 0, 0), move=(0, 0.02, 0), heel=18, head=(-12, 0, 0)),
    0.46: dict(hand=(0.34, 0.28, 1.75)),
    0.90: dict(UPRIGHT),
}, base=dict(STAND, foot=(0.16, 0), toes=14, **SINK), hits=(0.24,), events={0.24: 'hit'})

# ---------- a car ----------
# He takes its weight, draws it up, and steps below it.
clip('LiftCar', 1.50, {
    0: dict(),
    0.20: dict(hand=(0.30, 0.44, 0.66), wrist=(-10, 0, -80), hips=(30, 0, 0), spine=(20, 0, 0), move=(0, -0.06, -0.30), fist=0.3, head=(-6, 0, 0)),
    0.50: dict(hand=(0.32, 0.46, 0.98), hips=(18, 0, 0), spine=(8, 0, 0), move=(0, -0.04, -0.18)),
    1.00: dict(hand=(0.36, 0.42, 1.62), hips=(-2, 0, 0), spine=(-10, 0, 0), move=(0, -0.02, 0), heel=8, head=(-22, 0, 0)),
    1.30: dict(hand=(0.30, 0.16, 1.90), wrist=(-50, 0, 0)),
    1.50: dict(HIGH, move=(0.01, 0, -0.03)),
}, base=dict(STAND, foot=(0.14, 0.03)), events={0.20: 'grab'})
# It leaves his hands at 0.6 s.
clip('HurlCar', 1.10, {
    0: dict(),
    0.34: dict(hand=(0.25, -0.12, 1.84), spine=(-20, 0, 0), move=(0, -0.06, -0.16), hips=(-4, 0, 0)),
    0.60: dict(hand=(0.20, 0.54, 1.62), wrist=(-20, 0, 0), spine=(24, 0, 0), hips=(14, 0, 0), move=(0, 0.13, -0.06), heel=30, fist=0),
    0.76: dict(hand=(0.20, 0.42, 1.22), spine=(28, 0, 0)),
    1.10: dict(UPRIGHT),
}, base=HIGH, hits=(0.60,), events={0.60: 'release'})

# ---------- taking things apart ----------
clip('TakeApart', 2.2, {
    0: dict(),
    0.30: dict(handR=(0.16, 0.56, 1.10), handL=(0.20, 0.50, 0.90), fist=1, hips=(18, 0, 0), spine=(16, 0, -8), move=(0, 0.04, -0.12), head=(6, 0, 0)),
    0.62: dict(handR=(0.26, 0.28, 1.24), spine=(-2, 0, -26), move=(0, -0.06, -0.10)),
    0.90: dict(handR=(0.14, 0.58, 0.96), handL=(0.16, 0.56, 1.14), spine=(16, 0, 10), move=(0, 0.04, -0.12)),
    1.22: dict(handL=(0.28, 0.26, 1.26), spine=(-2, 0, 26), move=(0, -0.06, -0.10)),
    1.50: dict(handR=(0.14, 0.58, 1.02), handL=(0.14, 0.58, 1.02), spine=(18, 0, 0), hips=(22, 0, 0), move=(0, 0.04, -0.16)),
    1.84: dict(handR=(0.30, 0.24, 1.30), handL=(0.30, 0.24, 1.30), spine=(-14, 0, 0), hips=(-4, 0, 0), move=(0, -0.10, -0.06)),
    2.2: dict(UPRIGHT),
}, base=dict(STAND, footL=(0.14, 0.16), footR=(0.14, -0.16), toesR=20), events={0.56: 'grab', 1.16: 'grab', 1.80: 'release'})

# ---------- hard landing ----------
clip('DropStrike', 0.6, {
    0: dict(armL=(-20, 70, 20, 0), legL=(0.12, 0.22, 0.50), legR=(0.12, -0.16, 0.30)),
    0.3: dict(armL=(-12, 78, 16, 0), legL=(0.12, 0.20, 0.48), legR=(0.12, -0.14, 0.32)),
}, loop=True, base=dict(handR=(0.22, 0.02, 1.92), elbowR=24, fistR=1, fistL=0.3, hips=(14, 0, -8), spine=(6, 0, -12), head=(30, 0, 0), level=0.3, heel=40))
# It begins where his fist arrives: a fall has no time to sink into the knees.
clip('StrikeGround', 0.95, {
    0: dict(handR=(0.10, 0.42, 0.10), worldR=1, elbowR=10),
    0.08: dict(move=(0, -0.02, -0.53), head=(14, 0, 0)),
    0.36: dict(hips=(46, 0, 10), spine=(32, 0, 6), move=(0, -0.02, -0.48), head=(-10, 0, 0)),
    0.95: dict(UPRIGHT, worldR=0),
}, base=dict(STAND, footL=(0.13, 0.17), footR=(0.13, -0.18), fistR=1, wristR=(10, 0, 0),
             hips=(48, 0, 10), spine=(34, 0, 6), head=(6, 0, 0), move=(0, -0.02, -0.50), heelR=48, armL=(-50, 40, 30, 0)), events={0.02: 'land'})
