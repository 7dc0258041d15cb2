"""How the hero shows off what he may buy: in the shop and in the main menu. His feet stay on the mark, except for one full turn."""
from people.motion.aiming import HEAVY, PISTOL, RIFLE, SHOULDER
from people.motion.catalogue import clip
from people.motion.clip import mirrored, spread
from people.motion.fighting import GUARD, STICK
from people.motion.poses import REST_ARMS, STAND, feet_at

EASY = dict(foot=(0.115, 0), toes=13, **REST_ARMS)
AT_EASE = dict(move=(0, 0, 0), hips=(0, 0, 0), spine=(0, 0, 0), head=(0, 0, 0), wrist=(0, 0, 0), elbow=0, shrug=0, fist=0.12, **REST_ARMS)


# ---------- clothes: once, then he stands at ease ----------
def full_turn(step, pause):
    """Four quarter turns to the left, with a moment in which his back is seen. The arms stay off the body."""
    keys = {0: dict()}
    for quarter in range(4):
        start, turn = 0.35 + quarter * step + (pause if quarter > 1 else 0), 90 * quarter
        here, there = feet_at(0, 0, turn), feet_at(0, 0, turn + 90)
        at = lambda share: round(start + share * step, 3)
        keys |= {
            at(0): dict(go=(0, 0, turn), head=(0, 0, 18), move=(0, 0, 0), liftL=0, footL=here['footL'], toesL=here['toesL'], heelL=0),
            at(0.16): dict(move=(-0.024, 0, -0.006), heelL=12),
            at(0.32): dict(liftL=0.035, heelL=18),
            at(0.52): dict(go=(0, 0, turn + 50), move=(0.02, 0, -0.010), footL=there['footL'], toesL=there['toesL'], liftL=0, heelL=0, heelR=24,
                           footR=here['footR'], toesR=here['toesR'], liftR=0),
            at(0.68): dict(liftR=0.035, heelR=16),
            at(0.88): dict(footR=there['footR'], toesR=there['toesR'], liftR=0, heelR=0, move=(0, 0, -0.004)),
        }
    end = 0.35 + 4 * step + pause
    keys[0.35] |= dict(arm=(4, 24, 22, 8))
    keys[round(end, 3)] = dict(go=(0, 0, 360), head=(0, 0, 0), move=(0, 0, 0), arm=(4, 24, 22, 8))
    keys[round(end + 0.5, 3)] = dict(AT_EASE)
    return keys


TURN = full_turn(0.72, 0.7)
clip('ShowOutfit', max(TURN), TURN, base=STAND)
# Two fingers to the brim, and a look from under it to either side.
clip('ShowHat', 4.2, {
    0: dict(),
    0.55: dict(handR=(0.150, 0.175, 1.700), elbowR=24, wristR=(10, 0, -30), fistR=0.35, head=(6, -4, -4), spine=(2, 0, -3)),
    0.85: dict(handR=(0.145, 0.185, 1.680), head=(13, -6, -4)),
    1.20: dict(handR=(0.150, 0.180, 1.705), head=(-2, -3, -4)),
    1.80: dict(armR=(2, 8, 15, 10), elbowR=0, wristR=(0, 0, 0), fistR=0.12, head=(-3, 4, 34), spine=(0, 0, 9),
               move=(0.014, 0, -0.008), hips=(0, 1.5, 3)),
    2.50: dict(head=(-2, 4, 36), spine=(0, 0, 10)),
    3.30: dict(head=(-3, -4, -34), spine=(0, 0, -9), move=(-0.012, 0, -0.008), hips=(0, -1.5, -3)),
    3.65: dict(head=(-2, -4, -35)),
    4.2: AT_EASE,
}, base=EASY)
# He takes hold of the front, pulls it straight, and shrugs it into place.
clip('ShowJacket', 3.4, {
    0: dict(),
    0.50: dict(hand=(0.105, 0.205, 1.345), elbow=26, wrist=(30, 0, -60), fist=0.6, head=(14, 0, 0), spine=(3, 0, 0)),
    0.85: dict(hand=(0.105, 0.215, 1.350), shrug=5),
    1.05: dict(hand=(0.110, 0.225, 1.275), fist=0.75, shrug=-3, spine=(-4, 0, 0), head=(6, 0, 0)),
    1.55: dict(hand=(0.110, 0.222, 1.285), shrug=0, head=(0, 0, 0)),
    1.95: dict(arm=(8, 26, 46, 20), elbow=0, wrist=(0, 0, 0), fist=0.3, shrug=9, spine=(-5, 0, 0), head=(-4, 0, 12)),
    2.30: dict(arm=(0, 14, 22, 10), shrug=-2, spine=(0, 0, 5)),
    2.70: dict(arm=(2, 9, 16, 10), head=(-2, 0, 14)),
    3.4: AT_EASE,
}, base=EASY)
# One leg ahead on its heel, so that cut and shoes are seen; he looks down at it, and knocks the toes on the ground.
clip('ShowPants', 4.0, {
    0: dict(liftR=0),
    0.18: dict(move=(0.050, -0.01, -0.014), hips=(0, 3, 4), liftR=0.01, heelR=8, footR=(0.115, 0)),
    0.40: dict(liftR=0.05, heelR=4),
    0.70: dict(footR=(0.150, 0.26), liftR=0, heelR=-24, toesR=24, spine=(6, -3, -6), head=(24, 0, -12), hand=(0.200, 0.075, 1.000), elbow=40,
               wrist=(26, 0, -40), fist=0.3),
    1.30: dict(toesR=27, head=(25, 0, -14)),
    1.90: dict(toesR=20, heelR=-24, head=(20, 0, -8)),
    2.20: dict(footR=(0.150, 0.26), heelR=-20, head=(4, 0, 0), spine=(-2, -2, 0)),
    2.90: dict(footR=(0.150, 0.26), toesR=20, heelR=-16, head=(0, 0, 4), liftR=0),
    3.15: dict(liftR=0.05, heelR=4, toesR=13),
    3.42: dict(footR=(0.115, 0), liftR=0, heelR=0),
    4.0: AT_EASE,
}, base=EASY)

# ---------- what makes him stronger ----------
# A fist, a bent arm, and a look along it.
clip('ShowStrength', 3.6, {
    0: dict(),
    0.50: dict(armR=(34, 40, 40, -30), wristR=(0, 0, 0), fistR=0.5, spine=(2, 0, -6), head=(4, 0, -10)),
    1.00: dict(armR=(22, 82, 118, -82), wristR=(24, 0, 30), fistR=1, shrugR=5, spine=(-3, 3, -8), hips=(0, -2, 0), head=(4, -6, -40),
               armL=(-8, 26, 46, 10), fistL=0.8, move=(-0.014, 0, -0.010)),
    1.35: dict(armR=(22, 84, 108, -82), shrugR=2),
    1.70: dict(armR=(22, 82, 124, -82), shrugR=7, head=(3, -6, -42)),
    2.50: dict(armR=(22, 82, 122, -82), shrugR=6, head=(-2, -3, 0)),
    3.6: AT_EASE,
}, base=EASY)
# Forearms before the face, two blows taken, and a knock on the chest.
SHIELD = dict(footL=(0.115, 0), footR=(0.115, 0), toes=13, ahead=1, hand=(0.075, 0.300, 1.585), elbow=-4, fist=1, wrist=(0, 0, -70), hips=(6, 0, 0),
              spine=(12, 0, 0), head=(12, 0, 0), move=(0, 0.01, -0.070))
clip('ShowDefence', 3.4, {
    0: dict(),
    0.45: SHIELD,
    0.80: dict(SHIELD, move=(0, 0, -0.078)),
    0.90: dict(hand=(0.070, 0.255, 1.570), spine=(4, 0, 10), move=(0.01, -0.030, -0.085), head=(12, 0, 6)),
    1.20: SHIELD,
    1.32: dict(hand=(0.070, 0.255, 1.570), spine=(4, 0, -10), move=(-0.01, -0.030, -0.085), head=(12, 0, -6)),
    1.65: SHIELD,
    2.10: dict(ahead=0, handR=(0.060, 0.330, 1.300), elbowR=30, wristR=(10, 0, -20), armL=(-6, 18, 30, 10), fistL=0.6, move=(0, 0, -0.010),
               hips=(0, 0, 0), spine=(-4, 0, 0), head=(-4, 0, 0)),
    2.24: dict(handR=(0.060, 0.245, 1.310)),
    2.42: dict(handR=(0.070, 0.310, 1.300)),
    2.56: dict(handR=(0.060, 0.245, 1.310)),
    3.4: AT_EASE,
}, base=EASY)


def jogging(length, paces):
    """On the spot: each foot comes up behind, the arms go against the legs."""
    pace, keys = length / paces, {}
    for i in range(paces):
        up, down = 'LR' if i % 2 == 0 else 'RL'
        at = lambda share: round((i + share) * pace, 3)
        arms = {f'arm{up}': (-26, 12, 82, 14), f'arm{down}': (26, 10, 92, 22)}
        keys |= {
            at(0): {f'lift{up}': 0.012, f'heel{up}': 20, f'lift{down}': 0, 'move': (0, 0.01, -0.050)},
            at(0.5): {f'lift{up}': 0.150, f'heel{up}': 48, f'heel{down}': 10, 'move': (0.022 if down == 'L' else -0.022, 0.01, 0.004),
                      'hips': (6, -2.5 if down == 'L' else 2.5, 6 if up == 'R' else -6), 'spine': (4, 0, -9 if up == 'R' else 9), **arms},
        }
    return keys


clip('ShowStamina', 2.4, jogging(2.4, 8), loop=True, base=dict(STAND, foot=(0.100, 0), fist=0.6, head=(2, 0, 0), level=0.95))


# The left forearm is held up to the light, and what is on its wrist turned to and fro; then the same with the right one.
HELD_UP = dict(handL=(0.060, 0.340, 1.540), elbowL=10, fistL=0.7, wristL=(0, 0, 0), head=(8, 0, 12), spine=(0, 0, 4))
WRIST = {0: HELD_UP, 1.3: dict(HELD_UP, handL=(0.060, 0.345, 1.550), wristL=(0, 0, 22)), 2.6: dict(HELD_UP, wristL=(0, 0, -22), head=(8, 3, 14))}
clip('ShowWristL', 4.0, WRIST, loop=True, base=EASY)
clip('ShowWristR', 4.0, {time: mirrored(spread(pose)) for time, pose in WRIST.items()}, loop=True, base=EASY)

# ---------- weapons: again and again ----------
FREE = dict(handL=(0.235, 0.060, 1.010), wristL=(20, 0, -30), elbowL=40, fistL=0.3)  # on the hip, off the weapon
# What he holds is seen from its side, then raised, then aimed.
clip('ShowPistol', 6.0, {
    0: PISTOL,
    0.9: PISTOL,
    1.5: dict(handR=(0.235, 0.220, 1.430), aimR=(-6, 66), elbowR=4, **FREE, spine=(0, 0, 4),
              head=(2, 4, -16), hips=(2, 0, -8)),
    2.4: dict(handR=(0.235, 0.220, 1.436), aimR=(-4, 69), head=(0, 3, 0)),
    3.1: dict(handR=(0.100, 0.330, 1.340), aimR=(60, 16), elbowR=44, head=(14, 0, -4)),
    4.0: dict(handR=(0.100, 0.325, 1.345), aimR=(56, 24), head=(15, 0, -2)),
    4.9: dict(PISTOL, handR=(0.010, 0.440, 1.480), aimR=(4, 6)),
    5.3: PISTOL,
}, loop=True, base=PISTOL, weapon='pistol_p20')
# A long gun: at the shoulder, across the chest, muzzle up on the hip.
clip('ShowRifle', 6.4, {
    0: RIFLE,
    1.1: RIFLE,
    1.8: dict(handR=(0.140, 0.220, 1.190), aimR=(56, 34), elbowR=16, spine=(2, 0, 2), hips=(2, 0, -12), head=(6, 0, 6), move=(0, 0.01, -0.030)),
    2.8: dict(handR=(0.140, 0.220, 1.200), aimR=(52, 38), head=(14, 0, 14)),
    3.7: dict(handR=(0.215, 0.260, 1.240), aimR=(-8, 66), elbowR=10, **FREE, spine=(-2, 0, 0),
              head=(0, 0, 2), move=(-0.020, 0, -0.020)),
    4.8: dict(handR=(0.215, 0.260, 1.248), aimR=(-8, 68), head=(-2, 0, 10)),
    5.6: dict(RIFLE, handR=(0.110, 0.220, 1.380), aimR=(4, 10)),
    6.1: RIFLE,
}, loop=True, base=RIFLE, weapon='rifle_assault_rifle')
# A short one: he swings it from side to side, then lays it on the shoulder.
SHORT = dict(RIFLE, hips=(5, 0, -22), spine=(6, 0, -2), head=(8, -5, 0), handR=(0.080, 0.298, 1.390), elbowR=22, holdL=(0.130, -0.050, 0.025))
clip('ShowCompact', 6.0, {
    0: SHORT,
    0.7: dict(SHORT, aimR=(30, 0), spine=(6, 0, 14), head=(8, -3, 26)),
    1.1: dict(SHORT, aimR=(30, 0), spine=(6, 0, 15), head=(8, -3, 27)),
    1.9: dict(SHORT, aimR=(-26, 0), spine=(6, 0, -18), head=(8, -3, -24)),
    2.3: dict(SHORT, aimR=(-26, 0), spine=(6, 0, -19), head=(8, -3, -25)),
    3.2: dict(handR=(0.190, 0.230, 1.400), aimR=(-8, 104), elbowR=10, **FREE, spine=(-2, 0, 0), hips=(0, 0, -12), head=(-2, 0, 6),
              move=(0, 0, -0.030)),
    4.6: dict(handR=(0.190, 0.228, 1.406), aimR=(-8, 106), head=(-4, 0, -6)),
    5.5: dict(SHORT, aimR=(2, 8), handR=(0.090, 0.280, 1.360)),
}, loop=True, base=SHORT, weapon='smg_as2')
# The strange ones: held out to be looked at, weighed in the hand, and aimed with a start.
clip('ShowCuriosity', 5.6, {
    0: SHORT,
    0.8: dict(handR=(0.110, 0.340, 1.300), aimR=(60, 18), holdL=(0.130, -0.050, 0.025), head=(18, 0, 6), spine=(4, 0, 2), hips=(3, 0, -14)),
    1.5: dict(handR=(0.110, 0.340, 1.318), aimR=(64, 4), head=(18, 8, 8)),
    2.2: dict(handR=(0.110, 0.340, 1.296), aimR=(58, 30), head=(17, -8, 4)),
    2.7: dict(handR=(0.110, 0.345, 1.310), aimR=(60, 16), head=(4, 0, 0)),
    3.2: dict(SHORT, handR=(0.080, 0.310, 1.400), head=(8, -5, 0), move=(0, 0.05, -0.085)),
    4.2: dict(SHORT, move=(0, 0.045, -0.080)),
    4.5: dict(SHORT, handR=(0.080, 0.262, 1.402), aimR=(0, 5), spine=(0, 0, 2)),
    4.8: SHORT,
}, loop=True, base=SHORT, weapon='unique_dance_gun')
# With a sight: he kneels into it, follows something far off, and looks over it.
clip('ShowMarksman', 6.4, {
    0: RIFLE,
    0.9: dict(RIFLE, move=(0, 0.02, -0.160), head=(13, -14, 0), spine=(12, 0, -4)),
    2.2: dict(RIFLE, move=(0, 0.02, -0.165), head=(13, -14, 12), spine=(12, 0, 8), aimR=(13, 2)),
    3.4: dict(RIFLE, move=(0, 0.02, -0.165), head=(13, -14, -2), spine=(12, 0, -6), aimR=(-3, 1)),
    4.2: dict(RIFLE, handR=(0.110, 0.225, 1.350), aimR=(4, -4), head=(-2, 0, 4), move=(0, 0.01, -0.050), spine=(2, 0, 0)),
    5.2: dict(RIFLE, handR=(0.110, 0.225, 1.345), aimR=(5, -5), head=(-3, 0, -10), move=(0, 0.01, -0.050), spine=(2, 0, 0)),
    6.0: RIFLE,
}, loop=True, base=RIFLE, weapon='rifle_assault_rifle')
clip('ShowLauncher', 6.0, {
    0: SHOULDER,
    1.0: SHOULDER,
    1.9: dict(SHOULDER, aimR=(0, 24), spine=(-10, 0, 8), head=(-14, -4, 0), move=(0, -0.03, -0.080)),
    2.8: dict(SHOULDER, aimR=(14, 22), spine=(-9, 0, 20), head=(-12, -4, 14), move=(0, -0.03, -0.080)),
    3.8: dict(SHOULDER, **FREE, aimR=(0, 12), head=(0, -4, 8), spine=(0, 0, 6),
              move=(0.01, -0.01, -0.040)),
    4.8: dict(SHOULDER, **FREE, aimR=(0, 13), head=(-1, -4, 14), spine=(0, 0, 6),
              move=(0.01, -0.01, -0.040)),
    5.5: SHOULDER,
}, loop=True, base=SHOULDER, weapon='heavy_rpg')
# Its weight swings him round before he has swung it.
clip('ShowHeavy', 6.4, {
    0: HEAVY,
    0.9: dict(HEAVY, aimR=(24, 2), spine=(4, 0, 18), head=(6, 0, 20), move=(0.02, -0.05, -0.090)),
    2.0: dict(HEAVY, aimR=(-22, 0), spine=(4, 0, -18), head=(6, 0, -18), move=(-0.04, -0.05, -0.100)),
    3.0: HEAVY,
    3.5: dict(HEAVY, handR=(0.245, 0.070, 1.000), aimR=(4, -16), spine=(8, 0, 0), move=(-0.02, -0.02, -0.130), head=(16, 0, -6)),
    4.1: dict(HEAVY, handR=(0.245, 0.060, 1.130), aimR=(0, 26), spine=(-8, 0, 0), move=(-0.02, -0.06, -0.050), head=(-4, 0, 0)),
    5.0: dict(HEAVY, handR=(0.245, 0.060, 1.125), aimR=(2, 24), spine=(-8, 0, 2), move=(-0.02, -0.06, -0.052), head=(-4, 0, 8)),
    5.8: HEAVY,
}, loop=True, base=HEAVY, weapon='heavy_minigun')
# Blades and batons: pointed out, raised before the face, then back on guard.
clip('ShowBlade', 5.6, {
    0: STICK,
    0.7: dict(STICK, handR=(0.060, 0.600, 1.420), aimR=(2, 2), elbowR=14, spine=(8, 0, 20), hips=(5, 0, -10), move=(0.01, 0.05, -0.080),
              handL=(0.230, 0.080, 1.150), head=(3, 0, 0)),
    1.6: dict(handR=(0.060, 0.595, 1.425), aimR=(4, 3), spine=(8, 0, 20)),
    2.4: dict(handR=(0.070, 0.300, 1.400), aimR=(14, 82), elbowR=20, spine=(0, 0, 4), hips=(2, 0, -16), move=(0, 0, -0.040), head=(4, 0, -4),
              armL=(-8, 22, 40, 10)),
    3.3: dict(handR=(0.070, 0.300, 1.410), aimR=(34, 80), head=(6, 4, -6)),
    3.7: dict(handR=(0.300, 0.160, 1.460), aimR=(-50, 50), spine=(4, 0, -16), head=(3, 0, 0)),
    4.0: dict(handR=(0.060, 0.560, 1.330), aimR=(0, 2), elbowR=14, spine=(10, 0, 16), move=(0.01, 0.06, -0.090)),
    4.3: dict(handR=(-0.120, 0.420, 1.210), aimR=(58, -14), spine=(11, 0, 26)),
    5.1: STICK,
}, loop=True, base=STICK, hits=(4.0,), weapon='npc_machete')
# Bats and hammers: on the shoulder, off it, and a slow swing that stops where the ball would be.
CLUB = dict(GUARD, aheadL=0, handR=(0.130, 0.250, 1.280), aimR=(-12, 58), elbowR=14, fistR=0.9, holdL=(-0.140, 0.0, 0.035), elbowL=10, fistL=0.9)
del CLUB['handL'], CLUB['wristR'], CLUB['wristL']
SHOULDERED = dict(handR=(0.170, 0.215, 1.390), aimR=(-8, 132), elbowR=4, armL=(-6, 20, 34, 10), fistL=0.3, hips=(0, 0, -12), spine=(-2, 0, 0),
                  head=(-2, 0, 4), move=(-0.01, 0, -0.030))
clip('ShowClub', 6.0, {
    0: CLUB,
    0.6: CLUB,
    1.5: SHOULDERED,
    3.0: dict(SHOULDERED, head=(-3, 0, -8)),
    3.8: dict(CLUB, handR=(0.240, 0.130, 1.400), aimR=(-70, 50), elbowR=26, spine=(3, 0, -28), hips=(3, 0, -32), move=(-0.03, -0.04, -0.080)),
    4.3: dict(CLUB, handR=(0.030, 0.530, 1.290), aimR=(0, 6), elbowR=16, spine=(9, 0, 8), hips=(6, 0, -8), move=(0.02, 0.06, -0.090)),
    4.9: dict(CLUB, handR=(0.030, 0.520, 1.292), aimR=(2, 7), spine=(9, 0, 8), hips=(6, 0, -8), move=(0.02, 0.06, -0.090)),
    5.6: CLUB,
}, loop=True, base=CLUB, weapon='npc_baseball_bat')
# A grenade is weighed, tossed from hand to eye, and held ready.
BALL = dict(foot=(0.115, 0), toes=13, armL=(2, 8, 15, 10), handR=(0.160, 0.330, 1.240), elbowR=6, wristR=(-10, 0, 80), fistR=0.6, head=(14, 0, -8),
            spine=(2, 0, -3))
READY = dict(armR=(20, 84, 100, -96), wristR=(-30, 0, 0), armL=(70, 16, 22, 0), spine=(-4, -5, -26), head=(0, 0, 20))
clip('ShowGrenade', 5.2, {
    0: BALL,
    0.5: dict(handR=(0.160, 0.330, 1.205)),
    0.8: dict(handR=(0.160, 0.330, 1.275)),
    1.2: dict(handR=(0.160, 0.330, 1.205)),
    1.5: dict(handR=(0.160, 0.330, 1.275), head=(14, 0, -8)),
    2.4: READY,
    3.9: dict(READY, armL=(67, 17, 25, 0), head=(-2, 0, 18)),
    4.9: BALL,
}, loop=True, base=BALL, weapon='throw_grenade')
# What burns is held at arm's length.
CAREFUL = dict(foot=(0.115, 0), toes=13, handR=(0.250, 0.480, 1.330), elbowR=10, aimR=(0, 6), fistR=0.7, head=(2, -8, -20),
               spine=(-5, -3, -8), move=(0.020, -0.02, -0.010), armL=(10, 34, 60, 0))
clip('ShowFlask', 5.0, {
    0: CAREFUL,
    0.9: dict(handR=(0.250, 0.480, 1.350), head=(3, -6, -26)),
    1.7: dict(handR=(0.240, 0.470, 1.470), aimR=(8, 12), head=(-6, -6, -18)),
    2.7: dict(handR=(0.240, 0.470, 1.480), aimR=(14, 10), head=(-7, -4, -18)),
    3.5: dict(handR=(0.240, 0.490, 1.380), aimR=(-6, 4), head=(0, -4, 2)),
    4.4: CAREFUL,
}, loop=True, base=CAREFUL, weapon='throw_molotov')
