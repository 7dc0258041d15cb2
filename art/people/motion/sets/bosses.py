"""What the four bosses do. Every heavy blow is seen coming, and leaves them open for a moment afterwards."""
from people.motion.aiming import HEAVY, SHOULDER
from people.motion.catalogue import CLIPS, clip, wave
from people.motion.heavy import folding, heavy, plodding, unfolding
from people.motion.hero import WALK, travelling
from people.motion.poses import REST_ARMS, STAND, feet_at

# ---------- the Shift Leader: half asleep, and half as tall again as anybody ----------
GIANT = dict(footL=(0.16, 0.10), footR=(0.17, -0.10), toes=14, move=(0, 0, -0.05), hips=(8, 0, 0), spine=(14, 0, 0), head=(10, 0, 0), level=0.6,
             armL=(14, 18, 30, 20), armR=(10, 18, 30, 20), fist=0.7)
clip('GiantIdle', 4.4, {
    0: dict(spine=(13, -3, 0), move=(0.03, 0, -0.05), head=(14, 8, 0)),
    2.2: dict(spine=(17, 3, 0), move=(-0.03, 0, -0.06), head=(18, -8, 0)),
}, loop=True, alive=1.6, base=GIANT)
drowsy = plodding(6, 0.045, 0.040, 8, (16, 6, 26, 6, 18, 0.7))
travelling('GiantWalk', heavy(WALK, 1.15, 1.30, 0.13), lambda t: {**drowsy(t), 'head': (14, 8 * wave(t, 0.2), 0), 'level': 0.6})
clip('GiantFistRight', 1.5, {
    0: dict(),
    0.26: dict(handR=(0.34, 0.24, 1.34), elbowR=20),
    0.55: dict(handR=(0.34, -0.04, 1.86), elbowR=40, spine=(-10, -8, -30), hips=(0, 0, -20), move=(0, -0.06, -0.03), head=(0, 0, 20), armL=(40, 30, 50, 20)),
    0.68: dict(handR=(0.38, -0.06, 1.88)),
    0.84: dict(handR=(0.06, 0.66, 0.92), elbowR=6, spine=(36, 6, 22), hips=(24, 0, 18), move=(0.02, 0.12, -0.20), heelR=30, head=(6, 0, -6)),
    1.06: dict(handR=(0.02, 0.60, 0.84), spine=(38, 6, 24), hips=(25, 0, 18), move=(0.02, 0.12, -0.21)),
    1.5: dict(GIANT, heelR=0),
}, base=GIANT, hits=(0.84,), events={0.84: 'hit'}, mirror='GiantFistLeft')
# A pillar box weighs half a ton. First it has to be got moving.
BOXED = dict(GIANT, handR=(0.25, 0.03, 1.53), aimR=(0, 136), elbowR=10, fistR=0.9)
del BOXED['armR']
clip('GiantCarry', 2.6, {0: dict(handR=(0.25, 0.03, 1.53)), 1.3: dict(handR=(0.25, 0.03, 1.515))}, loop=True, base=BOXED, weapon='npc_mail_box')
# The box stays on his shoulder: one arm is enough for whoever stands at his feet.
clip('GiantFist', 1.5, {
    0: dict(),
    0.26: dict(handL=(0.34, 0.24, 1.34), elbowL=20),
    0.55: dict(handL=(0.34, -0.04, 1.86), elbowL=40, spine=(-10, 8, 30), hips=(0, 0, 20), move=(0, -0.06, -0.03), head=(0, 0, -20)),
    0.68: dict(handL=(0.38, -0.06, 1.88)),
    0.84: dict(handL=(0.06, 0.66, 0.92), elbowL=6, spine=(30, -6, -22), hips=(22, 0, -18), move=(-0.02, 0.12, -0.20), heelL=30, head=(6, 0, 6)),
    1.06: dict(handL=(0.02, 0.60, 0.84), spine=(32, -6, -24), hips=(23, 0, -18), move=(-0.02, 0.12, -0.21)),
    1.5: dict(BOXED, heelL=0),
}, base=BOXED, hits=(0.84,), events={0.84: 'hit'}, weapon='npc_mail_box')
clip('GiantBackhand', 1.5, {
    0: dict(),
    0.26: dict(handL=(0.08, 0.34, 1.42), elbowL=30),
    0.55: dict(handL=(-0.22, 0.24, 1.60), elbowL=50, spine=(2, 0, -34), hips=(0, 0, -20), move=(0, -0.06, -0.06), head=(0, 0, 26)),
    0.68: dict(handL=(-0.25, 0.22, 1.62), spine=(2, 0, -36)),
    0.84: dict(handL=(0.14, 0.70, 1.06), elbowL=10, spine=(22, 0, 14), hips=(14, 0, 14), move=(0, 0.12, -0.14), heelR=30, head=(4, 0, -4)),
    1.06: dict(handL=(0.52, 0.36, 1.00), spine=(16, 0, 34), hips=(12, 0, 18)),
    1.5: dict(BOXED, heelR=0),
}, base=BOXED, hits=(0.84,), events={0.84: 'hit'}, weapon='npc_mail_box')
clip('PillarSwing', 1.9, {
    0: dict(),
    0.34: dict(handR=(0.40, 0.12, 1.24), aimR=(-70, 70)),
    0.75: dict(handR=(0.46, -0.10, 1.10), aimR=(-104, 6), elbowR=10, spine=(8, -4, -46), hips=(6, 0, -34), move=(-0.04, -0.06, -0.12), head=(0, 0, 40),
               armL=(50, 20, 60, 20)),
    0.88: dict(handR=(0.46, -0.12, 1.10), aimR=(-106, 6)),
    1.10: dict(handR=(0.10, 0.62, 1.04), aimR=(-10, -4), elbowR=6, spine=(14, 0, 20), hips=(10, 0, 20), move=(0.02, 0.10, -0.14), heelR=34, head=(2, 0, -8)),
    1.26: dict(handR=(-0.16, 0.46, 1.08), aimR=(56, 4), spine=(12, 2, 46), hips=(8, 0, 32), armL=(-20, 50, 40, 20)),
    1.46: dict(handR=(-0.18, 0.42, 1.06), aimR=(66, 0), spine=(14, 2, 48)),
    1.9: dict(BOXED, heelR=0),
}, base=BOXED, hits=(1.10,), events={1.10: 'hit'}, weapon='npc_mail_box')
clip('PillarThrow', 1.8, {
    0: dict(),
    0.40: dict(handR=(0.26, 0.20, 1.50), aimR=(0, 118), spine=(0, 0, -10), move=(0, 0, -0.14)),
    0.85: dict(handR=(0.24, 0.00, 1.98), aimR=(0, 150), elbowR=30, spine=(-20, 0, -18), hips=(-8, 0, -10), move=(0, -0.08, 0), heel=14, head=(-10, 0, 10),
               armL=(70, 20, 20, 0)),
    1.04: dict(handR=(0.14, 0.60, 1.62), aimR=(0, 20), elbowR=10, spine=(20, 0, 20), hips=(16, 0, 14), move=(0, 0.12, -0.10), heelL=0, heelR=40, fistR=0.1,
               armL=(-30, 30, 50, 0)),
    1.26: dict(handR=(0.04, 0.50, 1.00), aimR=(10, -40), spine=(32, 0, 24), hips=(20, 0, 14)),
    1.8: dict(GIANT, heel=0, fistR=0.7),
}, base=BOXED, hits=(1.04,), events={1.04: 'release'}, weapon='npc_mail_box')
# The box goes into the pavement, which answers in six places two seconds later, and stays there.
RAMMED = dict(BOXED, handR=(0.46, 0.46, 0.84), handL=(-0.36, 0.48, 0.86), aimR=(-24, -62), world=1, elbow=20, spine=(24, 0, -14), hips=(24, 0, -14), move=(0, -0.04, -0.18),
              head=(-10, 0, 0), fist=0.9)
del RAMMED['armL'], RAMMED['elbowR'], RAMMED['fistR']
clip('GroundStrike', 2.4, {
    0: dict(),
    0.38: dict(handR=(0.20, 0.20, 1.50), aimR=(0, 110), handL=(0.10, 0.30, 1.40), elbowL=10, move=(0, 0, -0.12)),
    0.80: dict(handR=(0.14, 0.02, 2.00), aimR=(0, 118), handL=(0.00, 0.06, 1.96), elbow=30, spine=(-18, 0, 0), hips=(-6, 0, 0), move=(0, -0.05, 0.01), heel=24,
               head=(-16, 0, 0)),
    1.00: dict(handR=(0.14, 0.00, 2.01), aimR=(-4, 124), spine=(-19, 0, 0)),
    1.20: dict(RAMMED, heel=0),
    1.75: dict(RAMMED, spine=(27, 0, -14), move=(0, -0.03, -0.20)),
    2.4: RAMMED,
}, base=BOXED, hits=(1.20,), events={1.20: 'hit'}, weapon='npc_mail_box')
HEAVED = dict(RAMMED, spine=(4, 0, -10), hips=(2, 0, -10), move=(0, -0.26, -0.16), head=(-20, 0, 0), footR=(0.18, -0.16))
clip('BoxStuck', 3.2, {
    0: dict(),
    0.45: HEAVED, 0.62: dict(HEAVED, move=(0.02, -0.28, -0.14), aimR=(-21, -62)), 0.85: RAMMED,
    1.15: HEAVED, 1.35: dict(HEAVED, move=(-0.02, -0.28, -0.14), aimR=(-27, -62)), 1.55: dict(RAMMED, head=(16, 0, 0)),
    # He looks at it, and thinks.
    1.95: dict(RAMMED, spine=(24, 0, 12), head=(18, 0, 16)),
    2.30: dict(HEAVED, spine=(-4, 0, 0), move=(0, -0.30, -0.10)),
    2.55: dict(BOXED, handR=(0.14, 0.40, 1.30), aimR=(0, 40), spine=(-12, 0, 0), move=(0, -0.14, -0.04), world=0, head=(0, 0, 0)),
    3.2: dict(BOXED, world=0, handL=(0.24, 0.16, 0.95)),
}, base=RAMMED, weapon='npc_mail_box')
# The box stands beside him, and he sleeps against it.
PROPPED = dict(BOXED, handR=(0.56, -0.16, 1.26), aimR=(0, -88), elbowR=10, spine=(10, 18, -6), hips=(4, 6, 0), move=(-0.08, 0, -0.08), head=(16, 24, 0), level=0.2)
clip('BoxNap', 4.4, {
    0: dict(PROPPED),
    1.5: dict(spine=(14, 20, -6), head=(24, 26, 0), move=(-0.08, 0, -0.10)),
    2.2: dict(spine=(9, 17, -6), head=(12, 22, 0), move=(-0.08, 0, -0.07)),
    3.6: dict(spine=(15, 20, -6), head=(26, 26, 0), move=(-0.08, 0, -0.10)),
}, loop=True, alive=1.2, base=PROPPED, weapon='npc_mail_box')
# Off his balance, he catches himself on it.
DOUBLED = dict(PROPPED, spine=(30, 14, -8), hips=(16, 4, 0), move=(-0.04, 0.04, -0.20), head=(20, 0, 0), armL=(40, 20, 70, 30))
clip('BoxStagger', 3.0, {
    0: dict(),
    0.16: dict(handR=(0.46, 0.20, 1.30), aimR=(-20, -40), spine=(26, 6, 20), hips=(14, 0, 10), move=(0.06, 0.14, -0.12), armL=(-40, 60, 40, 0), head=(-10, 0, 0)),
    0.42: DOUBLED, 0.95: dict(DOUBLED, spine=(22, 14, -8), head=(6, 0, 0)), 1.45: DOUBLED, 1.95: dict(DOUBLED, spine=(22, 14, -8), head=(6, 0, 0)), 2.35: DOUBLED,
    3.0: BOXED,
}, base=BOXED, weapon='npc_mail_box')
# Beaten is awake: he looks at his hands, then for his bed, and sits down where he is.
clip('GiantWakes', 4.6, {
    0: dict(),
    0.35: dict(spine=(-12, 6, 10), head=(-16, 0, 10), move=(0.04, -0.10, -0.05), arm=(30, 50, 50, 0), footR=(0.17, -0.10), liftR=0),
    0.50: dict(liftR=0.05),
    0.66: dict(footR=(0.19, -0.34), liftR=0, move=(0, -0.18, -0.10)),
    1.20: dict(spine=(6, 0, 0), hips=(4, 0, 0), head=(26, 0, 0), hand=(0.10, 0.30, 1.30), wrist=(20, 0, 60), elbow=10, fist=0, move=(0, -0.14, -0.06)),
    1.90: dict(head=(24, 0, 10), hand=(0.10, 0.31, 1.32), wrist=(20, 0, -60)),
    2.40: dict(handL=(0.06, 0.13, 1.66), handR=(0.30, 0.10, 1.0), elbowL=40, fistL=0.8, wrist=(0, 0, 0), head=(4, 0, -6), spine=(-4, 0, 0)),
    2.70: dict(handL=(0.02, 0.14, 1.65)),
    3.00: dict(handL=(0.07, 0.13, 1.66), move=(0, -0.16, -0.10), footL=(0.16, 0.10), liftL=0),
    3.80: dict(move=(0, -0.26, -0.74), hips=(-14, 0, 0), spine=(24, 0, 0), head=(14, 0, 0), handL=(0.28, 0.34, 0.72), handR=(0.28, 0.34, 0.72), elbow=10, fist=0.3,
               footL=(0.16, 0.42), footR=(0.17, 0.40), knee=12),
    3.40: dict(liftL=0.04, liftR=0.04),
    4.6: dict(move=(0, -0.26, -0.75), spine=(32, 0, 0), head=(24, 0, 0), liftL=0, liftR=0, footL=(0.16, 0.42), footR=(0.17, 0.40)),
}, base=GIANT)

# ---------- the Snooze Cabinet: rings for staff, and sprays whoever is awake ----------
CABINET = dict(STAND, foot=(0.13, 0), toes=14, arm=(14, 26, 50, 10), fist=0.4)
clip('CabinetOpens', 5.4, {
    0: dict(),
    0.40: dict(move=(0, 0.02, -0.14), spine=(10, 0, 0), hips=(6, 0, 0), arm=(30, 16, 80, 20)),
    0.70: dict(move=(0, -0.02, 0.01), spine=(-10, 0, 0), hips=(-6, 0, 0), arm=(20, 92, 24, 0), heel=12, fist=0),
    **{round(0.9 + 0.2 * i, 2): dict(move=((-0.03, 0.03)[i % 2], -0.02, -0.02), spine=(-9, (-5, 5)[i % 2], 0), arm=(20, 96, 20, 0)) for i in range(19)},
    4.9: dict(heel=0, spine=(-4, 0, 0), move=(0, 0, -0.03)),
    5.4: dict(CABINET, move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0)),
}, base=CABINET, events={0.70: 'opens', 4.8: 'shuts'})
clip('NozzleSpray', 1.5, {
    0: dict(),
    0.45: dict(handL=(0.20, 0.16, 1.10), aimL=(0, 10), spine=(2, 0, 18), hips=(0, 0, 10), move=(0, -0.04, -0.04), elbowL=20),
    0.62: dict(handL=(0.16, 0.50, 1.22), aimL=(0, 8), spine=(6, 0, -12), move=(0, 0.05, -0.06)),
    0.95: dict(handL=(0.16, 0.44, 1.24), aimL=(0, 14), spine=(4, 0, -10)),
    1.5: dict(CABINET, spine=(0, 0, 0), hips=(0, 0, 0), move=(0, 0, 0)),
}, base=CABINET, hits=(0.62,), events={0.66: 'shot'})
clip('PillowBlow', 1.2, {
    0: dict(),
    0.42: dict(armR=(-30, 70, 60, 0), spine=(0, 0, -30), hips=(0, 0, -14), move=(0, -0.04, -0.05)),
    0.56: dict(armR=(84, 16, 10, 0), spine=(14, 0, 30), hips=(8, 0, 16), move=(0, 0.08, -0.08)),
    0.72: dict(armR=(70, -24, 24, 0), spine=(14, 0, 38)),
    1.2: dict(CABINET, spine=(0, 0, 0), hips=(0, 0, 0), move=(0, 0, 0)),
}, base=CABINET, hits=(0.56,), events={0.56: 'hit'})

# ---------- Colonel Brasher: hired, and soon hired elsewhere ----------
def shaken(start, end, still):
    """Ninety rounds: the gun walks to and fro."""
    x, ahead, up = still
    times = [round(start + 0.05 * i, 3) for i in range(round((end - start) / 0.05))]
    return {time: dict(handR=(x + 0.002 * (i % 3 - 1), ahead - 0.026 * (i % 2), up + 0.005 * (i % 2)), aimR=(6 * wave(i / 40), 0.8 * (i % 2))) for i, time in enumerate(times)}


clip('BurstHeavy', 5.6, {
    0: dict(spine=(2, 0, 0)),
    0.6: dict(spine=(5, 0, 0), handR=(0.245, 0.05, 1.060)),
    **shaken(0.65, 5.15, (0.245, 0.056, 1.060)),
    5.2: dict(handR=(0.245, 0.06, 1.060), aimR=(0, 0), spine=(5, 0, 0)),
    5.6: dict(HEAVY),
}, base=HEAVY, events={0.1: 'spin', 0.65: 'shot'}, weapon='heavy_minigun')
clip('RocketSalvo', 2.0, {
    0: dict(),
    0.50: dict(handR=(0.175, 0.235, 1.400), spine=(3, 0, 8)),
    0.90: dict(handR=(0.175, 0.235, 1.400)),
    0.96: dict(handR=(0.175, 0.150, 1.420), aimR=(0, 7), spine=(-8, 0, 4), move=(0, -0.06, -0.08), hips=(-4, 0, -26)),
    1.50: dict(SHOULDER),
    2.0: dict(SHOULDER),
}, base=SHOULDER, hits=(0.96,), events={0.92: 'shot'}, weapon='heavy_rpg')
clip('CallContractors', 2.0, {
    0: dict(),
    0.30: dict(handL=(0.05, 0.12, 1.62), elbowL=30, fistL=0.5, head=(-8, 0, 0), spine=(-4, 0, 0)),
    0.80: dict(handL=(0.05, 0.12, 1.62), head=(-12, 0, 0)),
    1.10: dict(armL=(150, 30, 20, 0), fistL=0, spine=(-4, 0, 10), head=(0, 0, 0)),
    1.40: dict(armL=(84, 10, 4, 0), fistL=0.2, spine=(8, 0, -10)),
    1.65: dict(armL=(80, 10, 4, 0)),
    2.0: dict(STAND, spine=(0, 0, 0), head=(0, 0, 0), fistL=0.12),
}, base=STAND, events={0.35: 'whistle', 1.40: 'call'})
# He is never beaten. He resigns, salutes, and strolls off to the next employer.
clip('Salute', 2.6, {
    0: dict(spine=(16, 0, 0), head=(16, 0, 0), move=(0, -0.02, -0.08)),
    0.50: dict(spine=(-4, 0, 0), head=(-4, 0, 0), move=(0, 0, 0.005), arm=(0, 3, 4, 0), fist=0.8),
    0.80: dict(spine=(-4, 0, 0), armR=(0, 3, 4, 0)),
    1.10: dict(handR=(0.115, 0.085, 1.72), wristR=(0, 10, 30), elbowR=64, fistR=0),
    2.00: dict(handR=(0.115, 0.085, 1.72)),
    2.30: dict(armR=(0, 3, 4, 0), fistR=0.8, spine=(-3, 0, 0)),
    2.6: dict(head=(0, 0, 0), spine=(0, 0, 0), move=(0, 0, 0), fist=0.12, **REST_ARMS),
}, base=dict(STAND, level=0.9))


def resigning(time):
    """One clip after the other; after the turn everything lies behind him."""
    for name in 'Salute', 'TurnAround', 'StrollStart', 'Stroll':
        if time < CLIPS[name].length:
            break
        time -= CLIPS[name].length if name != 'Stroll' else 0
    pose = {track: tuple(value) for track, value in CLIPS[name].pose(time).items()}
    if name in ('Salute', 'TurnAround'):
        return pose
    gone = 0.3925 if name == 'Stroll' else 0
    feet = {side: (pose[side][0], pose[side][1] + gone) for side in ('footL', 'footR')}
    return {**pose, 'go': (0, -pose['go'][1] - gone, 180), **feet_at(0, 0, 180, **feet, toesL=pose['toesL'], toesR=pose['toesR'])}


clip('ColonelResigns', 6.2, resigning)

# ---------- the Derrick: what it can't lift it presses together ----------
unfolding('CraneRises', 3.2)
folding('CraneFolds', 3.4)
LIFTER = dict(foot=(0.15, 0), toes=12, arm=(6, 16, 26, 10), fist=0.3)
clip('HandBurst', 2.3, {
    0: dict(),
    0.70: dict(hand=(0.74, 0.16, 1.50), spine=(-12, 0, 0), hips=(-4, 0, 0), move=(0, -0.05, -0.04), head=(-6, 0, 0), fist=0, elbow=0, heel=6),
    0.95: dict(hand=(0.76, 0.14, 1.52), spine=(-13, 0, 0)),
    1.12: dict(hand=(0.06, 0.52, 1.30), wrist=(0, 0, 0), spine=(12, 0, 0), hips=(8, 0, 0), move=(0, 0.05, -0.14), heel=0, head=(10, 0, 0), elbow=20),
    1.50: dict(hand=(0.08, 0.50, 1.28), spine=(14, 0, 0)),
    1.70: dict(hand=(0.34, 0.40, 1.20), spine=(4, 0, 0), move=(0, -0.06, -0.10)),
    2.3: dict(LIFTER, spine=(0, 0, 0), hips=(0, 0, 0), move=(0, 0, 0), head=(0, 0, 0), elbow=0),
}, base=LIFTER, hits=(1.12,), events={1.12: 'hit'})
# Out of breath, if it had any: its hands lie on the ground until it has cooled down.
SAGGED = dict(LIFTER, hand=(0.22, 0.50, 0.14), world=1, elbow=20, spine=(40, 0, 0), hips=(46, 0, 0), move=(0, -0.08, -0.36), head=(16, 0, 0), fist=0.1)
del SAGGED['arm']
clip('CraneSags', 3.4, {
    0: dict(),
    0.40: SAGGED,
    **{round(0.75 + 0.35 * i, 2): dict(SAGGED, spine=(40 - 8 * (i % 2), 0, 0), head=(16 - 10 * (i % 2), 0, 0), move=(0, -0.08, -0.36 + 0.03 * (i % 2))) for i in range(6)},
    2.75: dict(SAGGED, head=(-10, 0, 0)),
    3.4: dict(LIFTER, world=0, hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), move=(0, 0, 0), elbow=0),
}, base=LIFTER)
# A kick that has missed goes into the ground up to the ankle. It tugs three times, the last time with both hands on the knee.
STUCK = dict(footL=(0.17, -0.16), footR=(0.15, 0.38), liftR=-0.09, toes=14, heelR=-14, hips=(22, 0, 6), spine=(20, 0, 0), head=(24, 0, -8), move=(0, 0.08, -0.20),
             arm=(-10, 40, 40, 0), fist=0.5)
TUG = dict(hips=(-8, 0, -10), spine=(-16, 0, -8), head=(10, 0, 4), move=(0, -0.14, -0.13), arm=(40, 66, 50, 0), liftR=-0.05, heelR=-4)
clip('FootStuck', 3.2, {
    0: dict(),
    0.22: dict(move=(0, 0.09, -0.24), spine=(24, 0, 0)),
    0.55: TUG, 0.68: dict(TUG, move=(0.01, -0.15, -0.12)), 0.88: STUCK,
    1.20: TUG, 1.32: dict(TUG, move=(-0.01, -0.15, -0.12)), 1.52: STUCK,
    1.90: dict(hand=(0.13, 0.42, 0.72), elbow=20, hips=(34, 0, 4), spine=(30, 0, 0), head=(6, 0, 0), move=(0, 0.04, -0.22)),
    2.40: dict(hand=(0.13, 0.36, 0.80), hips=(18, 0, -4), spine=(16, 0, 0), move=(0, -0.12, -0.16), liftR=-0.03),
    2.55: dict(LIFTER, liftR=0.16, footR=(0.16, 0.20), hips=(-10, 0, 0), spine=(-14, 0, 0), move=(0, -0.12, -0.04), arm=(50, 70, 40, 0)),
    2.80: dict(footL=(0.15, 0), footR=(0.15, 0), liftR=0, move=(0, -0.04, -0.08)),
    3.2: dict(LIFTER, hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), move=(0, 0, 0), heelR=0),
}, base=STUCK, events={2.55: 'step', 2.80: 'step'})
