"""Ledges, walls and the Line. Clips that climb raise `Root`; the game scales that to the real height."""
from people.motion.catalogue import clip, wave
from people.motion.poses import REST_ARMS, STAND

HANG = dict(hand=(0.20, 0.30, 2.06), world=1, elbow=-10, wrist=(-52, 0, 0), fist=0.5, legL=(0.09, 0.10, 0.20), legR=(0.10, 0.02, 0.16), heel=36,
            hips=(-2, 0, 0), spine=(-3, 0, 0),
            head=(-14, 0, 0), level=0.6, move=(0, 0, 0))
TOP = 2.02  # how high the ledge is
clip('LedgeClimb', 1.35, {
    0: dict(HANG),
    0.16: dict(move=(0, -0.02, -0.04), leg=(0.10, 0.18, 0.30)),
    0.46: dict(rise=0.74, go=(0, 0.04, 0), hand=(0.22, 0.30, 2.06), wrist=(-70, 0, 0), elbow=20, spine=(14, 0, 0), hips=(6, 0, 0),
               legL=(0.10, 0.06, 0.14), legR=(0.12, 0.26, 0.46), head=(4, 0, 0)),
    0.74: dict(rise=1.36, go=(0, 0.26, 0), hand=(0.24, 0.34, 2.06), world=1, wrist=(-72, 0, 0), elbow=34, spine=(34, 0, 0), hips=(26, 0, 0), move=(0, 0.02, 0),
               legL=(0.11, 0.02, 0.12), heelL=40,
               legR=(0.16, 0.36, 0.66), heelR=10, fist=0.1),
    0.98: dict(rise=1.86, go=(0, 0.48, 0), hips=(40, 0, 0), spine=(24, 0, 0), move=(0, 0, -0.30), footR=(0.13, 0.56), liftR=TOP, heelR=0, world=0,
               arm=(40, 18, 34, 10), wrist=(0, 0, 0),
               legL=(0.11, -0.10, 0.34), heelL=40),
    1.14: dict(footL=(0.11, 0.44), liftL=TOP, heelL=20, rise=1.98, move=(0, 0, -0.14), hips=(22, 0, 0), spine=(12, 0, 0)),
    1.35: dict(rise=TOP, go=(0, 0.55, 0), move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), level=0.85, footL=(0.102, 0.55),
               footR=(0.102, 0.55), lift=TOP, heel=0, fist=0.12, **REST_ARMS),
}, base=HANG, events={0.98: 'step', 1.14: 'step'})
LOW = 1.0


def up_the_wall(time, length=0.72, speed=3.0):
    """Hands and feet take turns; the wall stands 30 cm ahead."""
    t = time / length
    pose = dict(rise=speed * time, hips=(4, 3 * wave(t, 0.25), 5 * wave(t)), spine=(2, -5 * wave(t, 0.25), -8 * wave(t)), head=(-24, 0, 0), level=0.6,
                move=(0.02 * wave(t, 0.25), 0.02, -0.10), elbow=44,
                fist=0.2)
    for side, phase in (('L', 0), ('R', 0.5)):
        reach = wave(t + phase)
        pose['hand' + side] = (0.26, 0.30 - 0.05 * max(0, wave(t + phase, 0.75)), 1.62 + 0.24 * reach)
        pose['wrist' + side] = (-50, 0, 0)
        pose['leg' + side] = (0.14, 0.20 - 0.05 * max(0, wave(t + phase, 0.25)), 0.30 - 0.20 * reach)
        pose['heel' + side], pose['toes' + side], pose['knee' + side] = 24, 14, 16
    return pose


clip('WallRun', 0.72, up_the_wall, loop=True, events={0: 'step', 0.36: 'step'})
clip('WallHold', 2.0, {
    0: dict(head=(-10, 0, 16)),
    1.0: dict(head=(-14, 0, -20), move=(0.01, 0.02, -0.12)),
}, loop=True, alive=0.6, base=dict(hips=(4, 0, 0), move=(0, 0.02, -0.12), level=0.6, elbow=44, handL=(0.26, 0.30, 1.76), handR=(0.28, 0.30, 1.42),
                                   wrist=(-50, 0, 0), fist=0.2, legL=(0.15, 0.20, 0.40),
                                   legR=(0.12, 0.20, 0.14), heel=24, toes=14, knee=16))

# ---------- the Line ----------
clip('RopeThrow', 0.46, {
    0: dict(armR=(20, 14, 40, 10)),
    0.12: dict(armR=(-34, 24, 66, 10), spine=(-4, 0, -16), hips=(0, 0, -8), fistR=0.9),
    0.24: dict(armR=(150, 12, 8, 0), spine=(-6, -4, 14), hips=(0, 0, 6), head=(-22, 0, -4), armL=(-20, 24, 30, 10), fistR=0.2),
    0.46: dict(armR=(146, 12, 14, 0), fistR=1),
}, base=dict(STAND, footL=(0.12, 0.10), footR=(0.12, -0.10)), hits=(0.24,), events={0.22: 'release', 0.40: 'taut'})
# ---------- under cloth, wing and steam ----------
clip('Parachute', 2.4, {
    0: dict(legL=(0.11, 0.10, 0.14), legR=(0.11, 0.02, 0.12), hips=(6, 1.5, 0)),
    1.2: dict(legL=(0.11, 0.02, 0.12), legR=(0.11, 0.10, 0.14), hips=(2, -1.5, 0), head=(8, 0, 6)),
}, loop=True, alive=0.5, base=dict(hand=(0.30, 0.06, 1.92), elbow=0, fist=0.95, wrist=(0, 0, 20), heel=30, head=(8, 0, -6)))
clip('Glide', 2.0, {
    0: dict(hips=(62, 1.5, 0), legL=(0.09, -0.02, 0.10), legR=(0.09, 0.03, 0.12)),
    1.0: dict(hips=(64, -1.5, 0), legL=(0.09, 0.03, 0.12), legR=(0.09, -0.02, 0.10)),
}, loop=True, base=dict(spine=(-6, 0, 0), head=(-46, 0, 0), level=0, hand=(0.26, 0.44, 1.60), elbow=26, fist=1, wrist=(0, 0, -40), heel=56))
clip('Hover', 2.2, {
    0: dict(move=(0, 0, 0.02), legL=(0.10, 0.14, 0.26), legR=(0.10, -0.02, 0.14)),
    1.1: dict(move=(0, 0, -0.02), legL=(0.10, 0.10, 0.22), legR=(0.10, 0.02, 0.17)),
}, loop=True, alive=0.6, base=dict(arm=(4, 34, 26, 0), fist=0.2, heel=40, hips=(4, 0, 0)))
clip('Fly', 1.6, {
    0: dict(move=(0, 0, 0.01), spine=(-8, 0, 3)),
    0.8: dict(move=(0, 0, -0.01), spine=(-8, 0, -3)),
}, loop=True, base=dict(hips=(72, 0, 0), head=(-50, 0, 0), level=0, armL=(-26, 16, 10, 0), handR=(0.12, 0.16, 2.02), elbowR=10, fistR=1, fistL=0.8,
                        legL=(0.085, 0, 0.10), legR=(0.085, 0.08, 0.24), heel=58))
clip('Skate', 2.0, {
    0: dict(move=(0, 0, -0.13), spine=(10, 0, 26)),
    1.0: dict(move=(0.02, 0, -0.15), spine=(12, 3, 24)),
}, loop=True, alive=0.5, base=dict(go=(0, 0, 0), footL=(-0.02, 0.24), footR=(0.02, -0.22), toesL=-62, toesR=76, lift=0.11, hips=(8, 0, -58),
                                   armL=(20, 44, 30, 0), armR=(-20, 50, 36, 0), head=(4, 0, 0),
                                   level=1))
