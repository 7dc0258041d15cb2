"""Carrying, aiming, reloading and swinging the weapons that `aiming.py` and `fighting.py` leave out."""
from people.motion.aiming import HEAVY, LOWERED, RIFLE, SHOULDER
from people.motion.catalogue import clip
from people.motion.fighting import GUARD, STICK
from people.motion.poses import STAND


def breathing(name, pose, weapon, seconds=2.4):
    """A held pose in which only the right hand sinks and rises."""
    x, ahead, up = pose['handR']
    clip(name, seconds, {0: dict(handR=(x, ahead, up)), seconds / 2: dict(handR=(x, ahead - 0.002, up - 0.006))}, loop=True, base=pose, alive=0.4,
         weapon=weapon)


# ---------- guns without a stock: before the chest, the left hand under the barrel ----------
COMPACT = dict(RIFLE, hips=(5, 0, -22), spine=(6, 0, -2), head=(8, -5, 0), handR=(0.080, 0.298, 1.390), elbowR=22, holdL=(0.130, -0.050, 0.025))
breathing('AimCompact', COMPACT, 'smg_as2')
clip('FireCompact', 0.18, {
    0: dict(),
    0.035: dict(handR=(0.080, 0.278, 1.396), aimR=(0.5, 2.4), spine=(4, 0, -3)),
    0.18: dict(COMPACT),
}, base=COMPACT, hits=(0.035,), events={0.01: 'shot'}, weapon='smg_as2')

# ---------- reloading ----------
LOADING = dict(handR=(0.12, 0.22, 1.30), aimR=(14, 20), head=(18, -4, 4))


def shell(at):
    """One shell from the belt into the gun."""
    return {round(at, 2): dict(handL=(0.20, 0.10, 1.02), elbowL=10, fistL=0.7), round(at + 0.28, 2): dict(holdL=(0.060, -0.045, 0.014)),
            round(at + 0.36, 2): dict(LOADING, holdL=(0.095, -0.035, 0.010))}


clip('ReloadShotgun', 2.70, {
    0: dict(),
    0.22: dict(LOADING, holdL=(0.200, -0.050, 0.020)),
    **shell(0.50), **shell(1.14), **shell(1.78),
    2.36: dict(holdL=(0.235, -0.045, 0.020), fistL=0.45),
    2.48: dict(holdL=(0.160, -0.045, 0.020)),
    2.70: dict(RIFLE),
}, base=RIFLE, events={0.86: 'shell', 1.50: 'shell', 2.14: 'shell'}, weapon='shotgun_12cal')
clip('ReloadHeavy', 3.0, {
    0: dict(),
    0.35: dict(handR=(0.245, 0.07, 1.030), aimR=(8, -14), head=(24, 0, -12), spine=(9, 0, -4), holdL=(0.140, 0.150, 0.0)),
    0.70: dict(holdL=(0.080, 0.020, 0.110), fistL=0.3),
    0.90: dict(holdL=(0.080, -0.030, 0.110), fistL=0.8),
    1.35: dict(handL=(0.23, 0.04, 1.00), elbowL=12, fistL=0.3),
    1.60: dict(handL=(0.23, 0.03, 0.99), fistL=0.8),
    2.10: dict(holdL=(0.080, -0.040, 0.130)),
    2.25: dict(holdL=(0.080, 0.010, 0.100), handR=(0.245, 0.07, 1.040), aimR=(8, -12), head=(24, 0, -12), spine=(9, 0, -4)),
    2.60: dict(holdL=(0.140, 0.150, 0.0), fistL=0.85),
    3.0: dict(HEAVY),
}, base=HEAVY, events={0.9: 'magazine out', 2.25: 'magazine in'}, weapon='heavy_minigun')
clip('ReloadShoulder', 2.4, {
    0: dict(),
    0.35: dict(handR=(0.25, 0.12, 1.30), aimR=(6, -8), head=(12, 0, -8), holdL=(0.220, 0.020, 0.0)),
    0.85: dict(handL=(0.23, 0.02, 1.02), elbowL=12, fistL=0.3),
    1.05: dict(handL=(0.23, 0.02, 1.02), fistL=0.8),
    1.55: dict(holdL=(0.300, 0.110, 0.080)),
    1.75: dict(holdL=(0.200, 0.110, 0.080), handR=(0.25, 0.11, 1.30), aimR=(6, -8), head=(12, 0, -8)),
    2.4: dict(SHOULDER),
}, base=SHOULDER, events={1.75: 'magazine in'}, weapon='heavy_rpg')

# ---------- carried at a walk or a run: the game shows only the arms, so the chest stands straight ----------
SQUARE = dict(LOWERED, hips=(0, 0, 0), spine=(0, 0, 0))
breathing('CarryRifle', dict(SQUARE, handR=(0.17, 0.20, 1.17), elbowR=16, aimR=(58, -14)), 'rifle_assault_rifle', 3.0)
breathing('CarryHeavy', dict(SQUARE, handR=(0.25, 0.13, 1.05), elbowR=10, aimR=(44, -8), holdL=(0.140, 0.150, 0.0), elbowL=14, fistL=0.85),
          'heavy_minigun', 3.0)
breathing('CarryShoulder', dict(SQUARE, handR=(0.21, 0.16, 1.36), elbowR=14, aimR=(0, -8), holdL=(0.220, 0.020, 0.0), elbowL=4, fistL=0.75),
          'heavy_rpg', 3.0)

# ---------- legs under a raised weapon: shuffling round on the spot, and the weight against a steep aim ----------
STANCE = dict(footL=(0.12, 0.10), footR=(0.13, -0.10), toesL=6, toesR=26, move=(0, 0.01, -0.04), hips=(3, 0, -10))
clip('AimTurn', 0.56, {
    0: dict(lift=0),
    0.12: dict(liftL=0.045, heelL=10, move=(-0.02, 0.01, -0.035)),
    0.26: dict(lift=0, heel=0),
    0.40: dict(liftR=0.045, heelR=10, move=(0.02, 0.01, -0.035)),
    0.54: dict(liftR=0, heelR=0),
}, loop=True, base=STANCE)
clip('AimStandUp', 3.0, {0: dict()}, loop=True, alive=0.4, base=dict(STANCE, move=(0, 0.05, -0.055), hips=(-6, 0, -10)))
clip('AimStandDown', 3.0, {0: dict()}, loop=True, alive=0.4, base=dict(STANCE, move=(0, -0.07, -0.06), hips=(14, 0, -10)))

# ---------- grenades leave at the release of the key, so the arm waits drawn back ----------
COCKED = dict(STAND, armR=(20, 84, 100, -96), wristR=(-30, 0, 0), fistR=0.6, armL=(70, 16, 22, 0), spine=(-4, -5, -26), head=(0, 0, 24))
clip('AimGrenade', 2.0, {0: dict(armL=(70, 16, 22, 0)), 1.0: dict(armL=(68, 17, 24, 0))}, loop=True, alive=0.5, base=COCKED, weapon='throw_grenade')
clip('ThrowGrenade', 0.50, {
    0: dict(),
    0.09: dict(armR=(112, 46, 30, -60), spine=(10, 4, 20), armL=(-10, 24, 60, 0), wristR=(24, 0, 0), fistR=0.05, head=(2, 0, -12)),
    0.24: dict(armR=(54, -4, 26, 10), spine=(18, 6, 26), head=(-6, 0, -20)),
    0.50: dict(arm=(2, 8, 15, 10), spine=(0, 0, 0), head=(0, 0, 0), wristR=(0, 0, 0), fistR=0.12),
}, base=COCKED, hits=(0.09,), events={0.01: 'release'})
clip('Glare', 1.6, {0: dict(spine=(8, 0, 0)), 0.8: dict(spine=(9, 0, 0))}, loop=True, alive=0.3,
     base=dict(STAND, handR=(0.17, 0.08, 1.55), elbowR=46, fistR=0.45, armL=(-12, 24, 40, 0), fistL=1, level=1))

# ---------- one hand: baton, knife, machete, sword ----------
LUNGE = dict(hips=(10, 0, 14), move=(0.02, 0.10, -0.11), heelR=40, toesR=14)
clip('Stab', 0.52, {
    0: dict(),
    0.11: dict(handR=(0.22, 0.10, 1.22), aimR=(0, 10), spine=(5, 0, -18), hips=(3, 0, -32), move=(-0.01, -0.035, -0.08)),
    0.23: dict(LUNGE, handR=(0.04, 0.70, 1.34), aimR=(2, 0), elbowR=14, spine=(12, 0, 28), handL=(0.14, 0.20, 1.38)),
    0.29: dict(handR=(0.04, 0.69, 1.335), aimR=(2, 0)),
    0.52: dict(STICK),
}, base=STICK, hits=(0.23,), events={0.23: 'hit'}, weapon='npc_big_knife')
clip('SlashAcross', 0.66, {
    0: dict(),
    0.17: dict(handR=(0.42, 0.14, 1.52), aimR=(-62, 52), elbowR=24, spine=(2, 0, -28), hips=(3, 0, -32), move=(-0.02, -0.04, -0.08),
               handL=(0.16, 0.30, 1.32)),
    0.30: dict(LUNGE, handR=(0.06, 0.62, 1.34), aimR=(0, 4), elbowR=20, spine=(12, 0, 20), handL=(0.27, 0.04, 1.16)),
    0.41: dict(handR=(-0.22, 0.42, 1.16), aimR=(66, -22), spine=(15, 0, 34), handL=(0.29, 0.00, 1.14)),
    0.66: dict(STICK),
}, base=STICK, hits=(0.30,), events={0.30: 'hit'}, weapon='npc_machete')
clip('SlashBack', 0.66, {
    0: dict(),
    0.18: dict(handR=(-0.14, 0.32, 1.50), aimR=(70, 40), elbowR=30, spine=(6, 0, 36), hips=(5, 0, 2), move=(0.01, 0, -0.08),
               handL=(0.26, 0.06, 1.16)),
    0.30: dict(handR=(0.18, 0.60, 1.36), aimR=(0, 4), elbowR=30, spine=(12, 0, 8), hips=(9, 0, -8), move=(0.01, 0.09, -0.11), heelR=30),
    0.42: dict(handR=(0.50, 0.30, 1.18), aimR=(-62, -16), spine=(12, 0, -14), hips=(7, 0, -20), handL=(0.20, 0.22, 1.24)),
    0.66: dict(STICK),
}, base=STICK, hits=(0.30,), events={0.30: 'hit'}, weapon='npc_machete')
clip('Chop', 0.66, {
    0: dict(),
    0.19: dict(handR=(0.26, 0.12, 1.80), aimR=(0, 84), elbowR=20, spine=(-8, 0, -18), hips=(0, 0, -28), move=(-0.01, -0.04, -0.05)),
    0.31: dict(LUNGE, handR=(0.08, 0.60, 1.44), aimR=(4, 10), elbowR=10, spine=(16, 0, 20), handL=(0.24, 0.10, 1.22)),
    0.41: dict(handR=(0.04, 0.48, 1.14), aimR=(10, -34), spine=(24, 0, 22)),
    0.66: dict(STICK),
}, base=STICK, hits=(0.31,), events={0.31: 'hit'}, weapon='npc_police_baton')

# ---------- both hands: bat and hammer ----------
CLUB = dict(GUARD, aheadL=0, handR=(0.13, 0.25, 1.28), aimR=(-12, 58), elbowR=14, fistR=0.9, holdL=(-0.140, 0.0, 0.035), elbowL=10, fistL=0.9)
del CLUB['handL'], CLUB['wristR']
breathing('ClubGuard', CLUB, 'npc_baseball_bat', 1.4)
clip('ClubSwing', 1.0, {
    0: dict(),
    0.30: dict(handR=(0.30, 0.08, 1.42), aimR=(-84, 44), elbowR=30, spine=(2, 0, -34), hips=(2, 0, -38), move=(-0.03, -0.06, -0.09)),
    0.46: dict(LUNGE, handR=(0.02, 0.56, 1.28), aimR=(0, 6), elbowR=16, spine=(10, 0, 10)),
    0.62: dict(handR=(-0.20, 0.38, 1.32), aimR=(76, 20), spine=(8, 0, 38), hips=(8, 0, 22)),
    1.0: dict(CLUB),
}, base=CLUB, hits=(0.46,), events={0.46: 'hit'}, weapon='npc_baseball_bat')
clip('ClubSmash', 1.25, {
    0: dict(),
    0.42: dict(handR=(0.10, 0.22, 1.84), aimR=(0, 72), elbowR=24, spine=(-14, 0, 4), hips=(-4, 0, -14), move=(0, -0.06, -0.03)),
    0.58: dict(LUNGE, handR=(0.03, 0.56, 1.40), aimR=(0, 8), elbowR=12, spine=(18, 0, 0), hips=(14, 0, 0)),
    0.72: dict(handR=(0.03, 0.44, 1.16), aimR=(0, -36), spine=(28, 0, 0), hips=(20, 0, 0), move=(0.01, 0.08, -0.17)),
    0.84: dict(handR=(0.03, 0.43, 1.17), aimR=(0, -34)),
    1.25: dict(CLUB),
}, base=CLUB, hits=(0.58,), events={0.58: 'hit'}, weapon='melee_sledge_hammer')

# ---------- at somebody who lies: down with the weapon, or with the heel ----------
STOOP = dict(spine=(32, 0, 0), hips=(42, 0, 0), move=(0.01, -0.04, -0.25), level=0.35, elbowR=12)
clip('ClubDown', 1.10, {
    0: dict(),
    0.30: dict(handR=(0.10, 0.22, 1.84), aimR=(0, 72), elbowR=24, spine=(-14, 0, 4), hips=(-4, 0, -14), move=(0, -0.06, -0.03)),
    0.46: dict(STOOP, handR=(0.03, 0.56, 0.62), aimR=(0, -30)),
    0.52: dict(handR=(0.03, 0.55, 0.66), aimR=(0, -24)),
    0.62: dict(handR=(0.03, 0.55, 0.63), aimR=(0, -29)),
    1.10: dict(CLUB),
}, base=CLUB, hits=(0.46,), events={0.46: 'hit'}, weapon='npc_baseball_bat')
clip('ChopDown', 0.80, {
    0: dict(),
    0.20: dict(handR=(0.26, 0.12, 1.80), aimR=(0, 84), elbowR=20, spine=(-8, 0, -18), hips=(0, 0, -28), move=(-0.01, -0.04, -0.05)),
    0.34: dict(STOOP, handR=(0.08, 0.62, 0.52), aimR=(4, -34), spine=(32, 0, 14), handL=(0.30, 0.10, 0.95)),
    0.46: dict(handR=(0.08, 0.61, 0.53), aimR=(4, -32)),
    0.80: dict(STICK),
}, base=STICK, hits=(0.34,), events={0.34: 'hit'}, weapon='npc_machete')
clip('Stomp', 0.80, {
    0: dict(),
    0.06: dict(footR=GUARD['footR'], liftR=0.02),
    0.22: dict(legR=(0.12, 0.34, 0.62), heelR=-6, hips=(-4, 3, 0), spine=(14, 0, 0), move=(0.05, 0.02, -0.03), head=(22, 0, 0)),
    0.36: dict(legR=(0.11, 0.56, 0.24), heelR=-4, hips=(4, 2, 6), spine=(22, 0, 0), move=(0.04, 0.10, -0.10)),
    0.44: dict(legR=(0.11, 0.55, 0.24)),
    0.60: dict(legR=(0.12, 0.12, 0.24), heelR=14, hips=(4, 0, -10), move=(0.03, 0.02, -0.06)),
    0.70: dict(footR=GUARD['footR'], liftR=0),
    0.80: dict(GUARD),
}, base=GUARD, hits=(0.36,), events={0.36: 'hit'})
# From a deep crouch, weight on the left foot and the trunk back: the heel goes straight out along the ground.
clip('CrouchKick', 0.90, {
    0: dict(),
    0.10: dict(footR=GUARD['footR'], liftR=0.02),
    0.30: dict(footR=(0.12, 0.12), liftR=0.16, heelR=-14, kneeR=14, move=(0.07, -0.06, -0.40), hips=(2, 4, 8), spine=(26, 0, 4), head=(8, 0, 0),
               heelL=30, kneeL=12),
    0.45: dict(footR=(0.10, 0.74), liftR=0.13, heelR=-24, kneeR=0, move=(0.06, -0.02, -0.36), hips=(-16, 4, 18), spine=(20, 0, -6), head=(14, 0, 0),
               heelL=34, kneeL=12),
    0.53: dict(footR=(0.10, 0.73), liftR=0.13),
    0.70: dict(footR=(0.12, 0.10), liftR=0.12, heelR=4, move=(0.05, -0.03, -0.26), hips=(4, 2, -6), spine=(16, 0, 0), heelL=14),
    0.80: dict(footR=GUARD['footR'], liftR=0),
    0.90: dict(GUARD),
}, base=GUARD, hits=(0.45,), events={0.45: 'hit'})
