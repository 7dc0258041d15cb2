"""What the people of the city do in a fight, or instead of one: reel, leap aside, dance, sleepwalk, hide behind a shield, slump at the wheel."""
from people.motion.catalogue import clip, wave
from people.motion.fighting import GUARD, STICK
from people.motion.poses import REST_ARMS, STAND
from people.motion.townsfolk import steps
from people.motion.vehicles import WHEEL

UPRIGHT = dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), level=0.85, **REST_ARMS)

# ---------- wide punches: the fist far back and the weight on the rear foot, so that one sees them coming ----------
clip('SwingRight', 0.70, {
    0: dict(),
    0.20: dict(handR=(0.36, -0.12, 1.66), elbowR=60, wristR=(0, 0, 0), spine=(-4, 0, -36), hips=(0, 0, -44), move=(-0.03, -0.10, -0.07), head=(4, 0, 40),
               handL=(0.12, 0.44, 1.40)),
    0.28: dict(handR=(0.42, 0.30, 1.52), elbowR=60),
    0.34: dict(handR=(0.01, 0.72, 1.48), elbowR=46, wristR=(0, 0, 40), hips=(10, 0, 22), spine=(12, 0, 32), move=(0.02, 0.13, -0.11), heelR=44, toesR=14,
               head=(4, 0, -20), handL=(0.16, 0.16, 1.36)),
    0.41: dict(handR=(-0.12, 0.62, 1.42), hips=(12, 0, 26), spine=(16, 0, 42)),
    0.70: dict(GUARD),
}, base=GUARD, hits=(0.34,), events={0.34: 'hit'})
clip('SwingLeft', 0.70, {
    0: dict(),
    0.20: dict(handL=(0.36, -0.08, 1.66), elbowL=60, wristL=(0, 0, 0), spine=(-4, 0, 44), hips=(0, 0, 8), move=(0.01, -0.10, -0.07), head=(4, 0, -40),
               handR=(0.08, 0.36, 1.40)),
    0.28: dict(handL=(0.42, 0.32, 1.52), elbowL=60),
    0.34: dict(handL=(0.00, 0.71, 1.48), elbowL=50, wristL=(0, 0, 30), hips=(8, 0, -46), spine=(12, 0, -32), move=(-0.02, 0.12, -0.10), heelL=20,
               head=(4, 0, 30), handR=(0.12, 0.18, 1.40)),
    0.41: dict(handL=(-0.13, 0.60, 1.42), spine=(15, 0, -42)),
    0.70: dict(GUARD, heelL=0),
}, base=GUARD, hits=(0.34,), events={0.34: 'hit'})

# ---------- the weapon before him, its point at his enemy, while somebody else strikes: only whoever does that raises his ----------
READY = dict(STICK, handR=(0.17, 0.30, 1.14), aimR=(-4, 34), elbowR=10, spine=(8, 0, -4))
del READY['wristR']
clip('WeaponReady', 1.4, {0: dict(), 0.7: dict(handR=(0.18, 0.29, 1.12), aimR=(2, 38), move=(0, 0.005, -0.078))}, loop=True, alive=0.5, base=READY,
     weapon='npc_baseball_bat')

# ---------- whoever waits for his turn: comes on, asks for more, and starts a blow that he does not mean ----------
clip('Beckon', 1.3, {
    0: dict(),
    0.24: dict(handL=(0.16, 0.50, 1.28), elbowL=10, wristL=(-30, 0, 60), fistL=0, head=(-10, 0, 8), spine=(-4, 0, -8)),
    0.42: dict(handL=(0.15, 0.40, 1.40), wristL=(50, 0, 60), fistL=0.7), 0.60: dict(handL=(0.16, 0.50, 1.28), wristL=(-30, 0, 60), fistL=0),
    0.78: dict(handL=(0.15, 0.40, 1.40), wristL=(50, 0, 60), fistL=0.7), 0.96: dict(handL=(0.16, 0.50, 1.28), wristL=(-20, 0, 60), fistL=0.2),
    1.3: READY,
}, base=READY, weapon='npc_baseball_bat')
clip('Dare', 1.3, {
    0: dict(),
    0.30: dict(handL=(0.62, 0.16, 1.18), handR=(0.60, 0.14, 1.14), aimR=(-70, -10), elbow=0, fistL=0, wristL=(0, 0, 90), spine=(-10, 0, 0), head=(-14, 0, 0)),
    0.55: dict(handL=(0.64, 0.20, 1.26), handR=(0.62, 0.18, 1.22), aimR=(-72, 4), head=(-16, 0, 10)),
    0.85: dict(handL=(0.63, 0.17, 1.20), handR=(0.61, 0.15, 1.16), aimR=(-70, -6), head=(-14, 0, -10)),
    1.3: READY,
}, base=READY, weapon='npc_baseball_bat')
clip('Feint', 0.62, {
    0: dict(),
    0.16: dict(handR=(0.34, 0.02, 1.50), aimR=(-20, 70), elbowR=40, spine=(12, 0, -22), head=(2, 0, 20), handL=(0.12, 0.44, 1.36)),
    0.26: dict(handR=(0.28, 0.20, 1.46), aimR=(-10, 50), spine=(18, 0, -6), head=(0, 0, 6)),
    0.62: READY,
}, base=READY, weapon='npc_baseball_bat')

# ---------- both arms before the face ----------
COVER = dict(GUARD, handL=(0.06, 0.25, 1.55), handR=(0.07, 0.22, 1.52), elbow=-8, wristL=(0, 0, -90), aimR=(78, 12), spine=(20, 0, -4), head=(18, 0, 0),
             level=0.5, move=(0, -0.03, -0.13), shrug=10, hips=(4, 0, -20))
del COVER['wristR']
clip('Cover', 1.0, {0: dict(), 0.5: dict(move=(0, -0.025, -0.145), spine=(22, 0, -2))}, loop=True, alive=0.5, base=COVER)

# ---------- taking a blow ----------
# Driven back a metre, with three steps to stay on his feet, he comes up behind his arms.
clip('Stumble', 1.0, {
    0: dict(),
    0.07: dict(spine=(-30, 6, 20), head=(-26, 0, 10), level=0.2, move=(0, -0.10, -0.03), arm=(46, 50, 40, 0)),
    0.10: dict(footR=(0.102, 0), liftR=0, heelL=0),
    0.16: dict(liftR=0.07, hips=(-10, 0, 0)),
    0.25: dict(footR=(0.15, -0.48), liftR=0, heelR=22, go=(0, -0.28, 0), move=(0, -0.13, -0.10), spine=(-16, 4, 12), head=(-8, 0, 6), arm=(34, 70, 40, 0)),
    0.27: dict(footL=(0.102, 0), liftL=0),
    0.34: dict(liftL=0.07, heelL=10),
    0.44: dict(footL=(0.14, -0.84), liftL=0, heelL=20, go=(0, -0.66, 0), move=(0, -0.08, -0.16), hips=(4, 0, -10), spine=(14, -4, -4), arm=(20, 60, 40, 0)),
    0.46: dict(footR=(0.15, -0.48), liftR=0),
    0.54: dict(liftR=0.05, heelR=12),
    0.68: dict(footR=(0.13, -1.22), liftR=0, heelR=14, go=(0, -0.96, 0), move=(0, -0.04, -0.17), heelL=0, spine=(24, 0, -4), arm=(50, 30, 80, 0)),
    1.0: dict(COVER, go=(0, -1.05, 0), footL=(0.14, -0.84), footR=(0.13, -1.22)),
}, base=STAND, hits=(0.07,))
clip('HitJawL', 0.75, {
    0: dict(),
    0.07: dict(head=(-12, 14, 42), spine=(-10, 8, 24), level=0.2, move=(0.03, -0.04, -0.02), armL=(-10, 34, 40, 0), armR=(38, 20, 64, 0)),
    0.15: dict(liftL=0.05, heelL=10),
    0.26: dict(head=(8, 10, 28), spine=(10, 10, 30), hips=(4, 2, 14), move=(0.05, -0.06, -0.08), armL=(8, 30, 50, 0), armR=(52, 10, 104, 20),
               footL=(0.20, -0.26), liftL=0, heelL=0, go=(0, -0.12, 0)),
    0.36: dict(footR=(0.102, 0), liftR=0),
    0.44: dict(liftR=0.04),
    0.48: dict(head=(8, -6, -10), spine=(10, 0, 6), move=(0.02, -0.03, -0.05)),
    0.56: dict(footR=(0.105, -0.26), liftR=0, go=(0, -0.24, 0)),
    0.75: dict(UPRIGHT, go=(0, -0.26, 0)),
}, base=STAND, hits=(0.07,), mirror='HitJawR')
clip('HitBelly', 0.95, {
    0: dict(),
    0.09: dict(spine=(34, 0, 0), hips=(16, 0, 0), head=(14, 0, 0), level=0.3, move=(0, -0.13, -0.07), arm=(34, 14, 50, 30)),
    0.14: dict(footR=(0.102, 0), liftR=0),
    0.20: dict(liftR=0.04),
    0.28: dict(spine=(40, 0, 4), hips=(24, 0, 0), move=(0, -0.13, -0.17), arm=(24, 10, 84, 64), knee=-6, footR=(0.12, -0.28), liftR=0, go=(0, -0.12, 0)),
    0.40: dict(footL=(0.102, 0), liftL=0),
    0.48: dict(liftL=0.04),
    0.56: dict(spine=(30, 0, -4), hips=(18, 0, 0), head=(-6, 0, 0), move=(0, -0.10, -0.12)),
    0.62: dict(footL=(0.11, -0.24), liftL=0, go=(0, -0.25, 0)),
    0.95: dict(UPRIGHT, knee=0, go=(0, -0.26, 0)),
}, base=STAND, hits=(0.09,))
clip('HitShoulderL', 0.85, {
    0: dict(),
    0.08: dict(spine=(-10, -6, 34), hips=(-2, 0, 12), head=(-6, 0, -14), move=(0, -0.05, -0.02), armL=(-34, 34, 30, 0), armR=(34, 16, 56, 10)),
    0.17: dict(liftL=0.05, heelL=10),
    0.30: dict(footL=(0.15, -0.30), liftL=0, heelL=0, go=(0, -0.13, 0), move=(0.03, -0.04, -0.07), hips=(4, 0, 26), spine=(12, 0, 20),
               armR=(44, 0, 100, 50)),
    0.42: dict(footR=(0.102, 0), liftR=0),
    0.52: dict(liftR=0.04),
    0.66: dict(footR=(0.105, -0.28), liftR=0, go=(0, -0.27, 0), move=(0, 0, -0.02), hips=(2, 0, 6)),
    0.85: dict(UPRIGHT, go=(0, -0.29, 0)),
}, base=STAND, hits=(0.08,), mirror='HitShoulderR')
clip('HitCrown', 1.0, {
    0: dict(),
    0.08: dict(head=(26, 0, 0), spine=(14, 0, 0), level=0.1, move=(0, 0, -0.15), shrug=14, arm=(20, 30, 50, 0), knee=8),
    0.14: dict(footL=(0.102, 0), liftL=0),
    0.22: dict(liftL=0.05),
    0.34: dict(head=(6, 16, 10), spine=(6, 10, 6), move=(0.06, 0, -0.11), shrug=4, arm=(8, 34, 30, 0), footL=(0.24, -0.16), liftL=0, go=(0.06, -0.08, 0)),
    0.46: dict(footR=(0.102, 0), liftR=0),
    0.54: dict(liftR=0.05),
    0.62: dict(head=(2, -14, -10), spine=(4, -9, -6), move=(-0.02, 0, -0.07)),
    0.68: dict(footR=(0.0, -0.24), liftR=0, go=(0.11, -0.19, 0)),
    1.0: dict(UPRIGHT, shrug=0, knee=0, go=(0.12, -0.20, 0)),
}, base=STAND, hits=(0.08,))
# The left leg gives way: he goes down on that knee, a hand on the thigh, and comes up again.
clip('HitLegL', 1.0, {
    0: dict(),
    0.08: dict(hips=(8, 10, 6), spine=(14, 8, 10), head=(10, 0, 0), level=0.3, move=(0.04, -0.02, -0.15), heelL=24, armL=(16, 14, 50, 20), armR=(24, 56, 40, 0)),
    0.28: dict(hips=(14, 12, 10), spine=(26, 8, 8), head=(4, 0, -8), move=(0.06, -0.04, -0.36), heelL=52, toesL=14, armL=(34, 4, 60, 20), armR=(36, 60, 30, 0)),
    0.50: dict(hips=(14, 8, 8), spine=(28, 4, 4), move=(0.04, -0.04, -0.33), armR=(24, 40, 40, 0)),
    1.0: dict(UPRIGHT, heelL=0, toesL=0),
}, base=STAND, hits=(0.08,), mirror='HitLegR')
# A shot has stung: one hand holds the place.
clip('Wince', 1.1, {
    0: dict(spine=(20, 4, 8), head=(10, 4, 0)),
    0.55: dict(spine=(25, 6, 11), head=(15, 2, -8)),
}, loop=True, alive=1.4, base=dict(foot=(0.102, 0), level=0.5, handL=(-0.06, 0.16, 1.22), elbowL=12, fistL=0.3, armR=(14, 14, 40, 10), fistR=0.8))

clip('LeapAsideL', 0.80, {
    0: dict(),
    0.10: dict(move=(0.10, 0, -0.17), hips=(10, -12, 0), spine=(10, -8, 0), arm=(10, 20, 50, 0), go=(0.10, 0, 0), footL=(0.102, 0), liftL=0),
    0.12: dict(footR=(0.102, 0), liftR=0, heelR=20),
    0.28: dict(go=(0.9, 0, 0), footL=(1.14, 0), footR=(-0.60, 0), move=(0.05, 0, 0.10), hips=(6, -22, 0), spine=(6, 8, 0), liftL=0.20, liftR=0.16, armL=(30, 70, 40, 0),
               armR=(50, 30, 80, 0)),
    0.44: dict(go=(1.80, 0, 0), footL=(2.16, 0), liftL=0, move=(0.05, 0, -0.16), hips=(14, 6, 0), heelR=10),
    0.54: dict(go=(1.96, 0, 0), footR=(-1.86, 0), liftR=0, heelR=0, move=(0.04, -0.03, -0.24), hips=(22, 6, 0), spine=(16, 0, 0), arm=(26, 34, 50, 0)),
    0.80: dict(UPRIGHT, go=(2.01, 0, 0)),
}, base=STAND, events={0.44: 'step'}, mirror='LeapAsideR')

# ---------- dances ----------
clip('DanceTwist', 0.96, {
    0: dict(hips=(12, 0, 30), spine=(4, 0, -48), move=(0.03, -0.03, -0.16), armL=(44, 26, 90, 10), armR=(-20, 34, 90, 0), heelL=16, heelR=4),
    0.24: dict(hips=(10, 0, 0), spine=(4, 0, 0), move=(0, -0.03, -0.10), arm=(12, 30, 90, 4), heel=8),
}, loop=True, half=True, base=dict(foot=(0.13, 0), toes=8, fist=0.9, level=0.9))
clip('DanceDisco', 1.92, {
    0: dict(handR=(0.44, 0.14, 1.98), hips=(0, 10, -6), spine=(-6, -14, -8), move=(0.07, 0, -0.05), head=(-14, 0, -24), heelR=26),
    0.24: dict(handR=(0.24, 0.34, 1.44), move=(0, 0, -0.02)),
    0.48: dict(handR=(-0.12, 0.24, 1.04), hips=(6, -9, 8), spine=(14, 10, 18), move=(-0.06, 0, -0.11), head=(14, 0, 14), heelR=0),
    0.72: dict(handR=(0.24, 0.34, 1.44), move=(0, 0, -0.02)),
    0.96: dict(handR=(0.44, 0.14, 1.98), hips=(0, 10, -6), spine=(-6, -14, -8), move=(0.07, 0, -0.05), head=(-14, 0, -24), heelR=26),
    1.20: dict(handR=(0.34, 0.28, 1.56), move=(0, 0, -0.10), hips=(4, -6, 0), heelR=0),
    1.44: dict(handR=(0.46, 0.14, 1.96), move=(0.07, 0, -0.04), hips=(0, 10, -6), heelR=26),
    1.68: dict(handR=(0.34, 0.28, 1.56), move=(0, 0, -0.10), hips=(4, -6, 0), heelR=0),
}, loop=True, base=dict(foot=(0.17, 0), toes=16, handL=(0.21, 0.03, 1.04), elbowL=40, fistL=0.8, fistR=0.5, level=0.4))
clip('DanceHornpipe', 1.28, {
    0: dict(footL=(0.20, 0.30), liftL=0, heelL=-24, footR=(0.09, 0), liftR=0, heelR=0, move=(-0.05, -0.03, -0.12), hips=(4, -4, 8),
            spine=(4, 8, 6), head=(4, 10, 10)),
    0.16: dict(liftL=0.10, move=(-0.05, 0, -0.01), heelL=10),
    0.32: dict(footL=(0.09, 0), liftL=0, heelL=0, footR=(0.09, 0), liftR=0, move=(0, 0, -0.10), hips=(2, 0, 0), spine=(0, 0, 0), head=(0, 0, 0)),
    0.48: dict(liftR=0.10, move=(0.05, 0, -0.01), heelR=10),
}, loop=True, half=True, base=dict(toes=16, handL=(-0.10, 0.27, 1.40), handR=(-0.10, 0.25, 1.33), elbow=62, fist=0.7, level=0.5))
clip('DanceClockwork', 1.92, {
    0: dict(armL=(80, 10, 90, 0), armR=(-10, 14, 90, 0), spine=(0, 0, -28), head=(0, 0, 36), move=(0.04, 0, -0.04)),
    0.30: dict(armL=(80, 10, 90, 0), armR=(-10, 14, 90, 0), spine=(0, 0, -28), head=(0, 0, 36), move=(0.04, 0, -0.04)),
    0.46: dict(arm=(4, 74, 90, 70), spine=(26, 0, 0), head=(0, 0, 0), move=(0, -0.05, -0.10)),
    0.78: dict(arm=(4, 74, 90, 70), spine=(26, 0, 0), head=(0, 0, 0), move=(0, -0.05, -0.10)),
}, loop=True, half=True, lag=0, base=dict(foot=(0.14, 0), toes=10, fist=0, level=0.2))


# ---------- gaits with the arms elsewhere ----------
def carried(name, speed, cycle, legs, upper):
    """legs: the rest of what `steps` takes. upper: from the share of the cycle to the pose of arms and head."""
    walk = steps(speed, cycle, **legs)
    pose = lambda time: {**{track: value for track, value in walk(time).items() if not track.startswith(('arm', 'fist'))}, **upper(time / cycle)}
    clip(name, cycle, pose, loop=True, events={0: 'step', cycle / 2: 'step'})


def groping(t):
    return dict(hand=(0.19, 0.47 + 0.03 * wave(t), 1.42 + 0.03 * wave(2 * t)), wrist=(34, 0, 0), elbow=6, fist=0.1,
                head=(10, 14 * wave(t, 0.2), 8 * wave(t, 0.5)), level=0.45)


carried('SleepShamble', 1.5, 1.0, dict(down=0.62, lead=0.28, lift=0.03, strike=6, off=40, width=0.10, sway=0.036, roll=6, hips=5, chest=3, lean=6,
                                       back=5, low=0.04), groping)
carried('SleepRun', 3.5, 0.72, dict(down=0.35, lead=0.25, lift=0.13, strike=4, off=50, kick=28, width=0.085, bob=0.032, low=0.07, high=0.42,
                                    sway=0.022, hips=7, chest=4, roll=6, lean=10, back=2), groping)
carried('SleepJog', 2.5, 0.78, dict(down=0.40, lead=0.24, lift=0.09, strike=4, off=46, kick=18, width=0.09, bob=0.026, low=0.06, high=0.42,
                                    sway=0.028, hips=6, chest=4, roll=6, lean=8, back=3), groping)
carried('SleepDash', 6.6, 0.52, dict(down=0.25, lead=0.24, lift=0.22, strike=0, off=54, kick=48, width=0.06, bob=0.034, low=0.085, high=0.40,
                                     sway=0.012, hips=9, chest=4, roll=5, lean=15, back=0), groping)
GROPE = dict(footL=(0.11, 0.12), footR=(0.12, -0.12), toes=10, move=(0, 0, -0.04), hips=(4, 0, -6), spine=(8, 0, 6), head=(16, 10, 0), level=0.45,
             hand=(0.19, 0.46, 1.38), wrist=(34, 0, 0), elbow=6, fist=0.1)
clip('SleepGuard', 2.2, {0: dict(head=(16, 10, 0)), 1.1: dict(head=(20, -10, 0), hand=(0.18, 0.45, 1.34))}, loop=True, alive=1.2, base=GROPE)
# The way one swats an alarm clock.
clip('SleepBlowR', 1.0, {
    0: dict(),
    0.32: dict(handR=(0.34, 0.02, 1.88), elbowR=30, wristR=(-20, 0, 0), spine=(-10, -8, -22), hips=(-2, 0, -16), move=(0, -0.05, -0.03),
               head=(-6, 12, 0)),
    0.50: dict(handR=(0.06, 0.60, 1.36), elbowR=14, wristR=(30, 0, 0), spine=(22, 6, 26), hips=(12, 0, 12), move=(0, 0.10, -0.10), heelR=30),
    0.64: dict(handR=(-0.06, 0.42, 1.08), spine=(28, 8, 30), head=(24, -8, 0)),
    1.0: dict(GROPE, heelR=0),
}, base=GROPE, hits=(0.50,), events={0.50: 'hit'}, mirror='SleepBlowL')
# Full of fizz, with both hands on the stomach.
QUEASY = dict(GROPE, hand=(0.09, 0.19, 1.10), wrist=(20, 0, -40), elbow=24, spine=(-8, 0, 0), head=(-10, 0, 0), hips=(0, 0, 0))
clip('SleepQueasy', 1.0, {0: dict(spine=(-8, 0, 0)), 0.5: dict(spine=(-13, 0, 0), head=(-16, 4, 0))}, loop=True, base=QUEASY)
clip('SleepSpit', 0.6, {
    0: dict(),
    0.08: dict(spine=(26, 0, 0), head=(-22, 0, 0), hand=(0.32, -0.08, 1.10), shrug=8),
    0.26: dict(spine=(22, 0, 0), head=(-18, 0, 0)),
    0.6: dict(QUEASY, shrug=0),
}, base=QUEASY, hits=(0.08,), events={0.05: 'shot'})

# ---------- the shield: it is strapped to the left forearm, which hangs from a raised elbow ----------
BEHIND = dict(armL=(76, 60, 84, 150), wristL=(0, 0, -123), fistL=0.9, armR=(22, 12, 96, 24), fistR=0.9, head=(6, 0, 0))
BRACED = dict(BEHIND, footL=(0.12, 0.18), footR=(0.13, -0.16), toesL=6, toesR=26, move=(0, 0, -0.11), hips=(6, 0, -18), spine=(4, 0, -30))
clip('ShieldGuard', 1.6, {0: dict(move=(0, 0, -0.11)), 0.8: dict(move=(0, 0.006, -0.12))}, loop=True, alive=0.4, base=BRACED)
covered = lambda t: dict(BEHIND, spine=(4, 0, -46 + 4 * wave(t, 0.04)))
carried('ShieldWalk', 1.4, 0.96, dict(down=0.62, lead=0.26, lift=0.035, width=0.09, low=0.07, hips=4, lean=6), covered)
carried('ShieldTrot', 3.1, 0.70, dict(down=0.36, lead=0.24, lift=0.13, strike=4, off=50, kick=28, width=0.07, bob=0.022, low=0.085, high=0.42,
                                      sway=0.008, hips=5, roll=2, lean=7), covered)
clip('ShieldPush', 0.9, {
    0: dict(),
    0.26: dict(armL=(62, 56, 80, 150), move=(0, -0.11, -0.15), spine=(0, 0, -22)),
    0.42: dict(armL=(98, 62, 88, 150), move=(0, 0.20, -0.13), hips=(12, 0, -20), spine=(4, 0, -32), heelR=34),
    0.52: dict(armL=(97, 62, 88, 150), move=(0, 0.20, -0.13)),
    0.9: dict(BRACED, heelR=0),
}, base=BRACED, hits=(0.42,), events={0.42: 'hit'})

# ---------- in a seat ----------
clip('DriveSlumped', 0.9, {
    0: dict(),
    0.10: dict(spine=(-2, 0, 8), head=(-16, 0, 0), level=0.3),
    0.55: dict(spine=(40, -8, 6), hips=(-6, 0, 0), head=(30, 16, 20), level=0, hand=(0.22, 0.16, 0.96), fist=0.1, wrist=(0, 0, 0)),
    0.9: dict(spine=(38, -9, 6), head=(34, 20, 24)),
}, base=WHEEL)
clip('DriveHoot', 0.9, {
    0: dict(),
    0.16: dict(handR=(0.03, 0.33, 1.30), wristR=(-40, 0, 40), fistR=0.1, spine=(16, 0, 4)),
    0.26: dict(handR=(0.03, 0.41, 1.26), spine=(20, 0, 6), head=(-8, 0, 0)),
    0.60: dict(handR=(0.03, 0.41, 1.26)),
    0.9: dict(WHEEL, head=(0, 0, 0)),
}, base=WHEEL)
