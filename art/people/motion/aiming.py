"""Weapons in the hands."""
from people.motion.catalogue import clip

PISTOL = dict(footL=(0.12, 0.10), footR=(0.13, -0.10), toesL=6, toesR=26, move=(0, 0.02, -0.035), hips=(5, 0, -10), spine=(5, 0, 10), head=(6, 0, 0),
    level=0.95, aheadR=1, handR=(0.005, 0.475, 1.535), elbowR=12, aimR=(0, 0), fistR=0.80, holdL=(-0.075, -0.018, 0.040), elbowL=4, fistL=0.62)
clip('AimPistol', 2.4, {0: dict(handR=(0.005, 0.475, 1.535)), 1.2: dict(handR=(0.005, 0.473, 1.529))}, loop=True, base=PISTOL, alive=0.35,
     weapon='pistol_p20')
clip('FirePistol', 0.34, {
    0: dict(),
    0.045: dict(handR=(0.005, 0.430, 1.565), aimR=(0, 17), spine=(2, 0, 8), head=(3, 0, -2)),
    0.15: dict(handR=(0.005, 0.470, 1.538), aimR=(0, 2)),
    0.34: dict(PISTOL),
}, base=PISTOL, hits=(0.045,), events={0.01: 'shot'}, weapon='pistol_p20')
# The weapon comes close to the chest, the left hand goes to the belt and back, and pulls the slide.
clip('ReloadPistol', 1.75, {
    0: dict(),
    0.16: dict(handL=(0.02, 0.40, 1.38), fistL=0.3, elbowL=4, wristL=(0, 0, -40)),
    0.28: dict(handR=(0.05, 0.34, 1.40), aimR=(20, 30), head=(15, 0, -3), spine=(8, 0, 8)),
    0.50: dict(handL=(0.21, 0.08, 1.02), fistL=0.2, elbowL=14, wristL=(10, 0, -10)),
    0.62: dict(handL=(0.21, 0.07, 1.01), fistL=0.75),
    0.90: dict(handL=(0.05, 0.26, 1.22), wristL=(-20, 0, -60), elbowL=8, handR=(0.05, 0.34, 1.40)),
    1.02: dict(handL=(-0.012, 0.325, 1.305), wristL=(-24, 0, -70), handR=(0.05, 0.34, 1.41)),
    1.08: dict(handL=(-0.012, 0.330, 1.345), handR=(0.05, 0.34, 1.43), aimR=(18, 26), fistL=0.7),
    1.30: dict(holdL=(0.045, 0.085, 0.060), aimR=(10, 10), fistL=0.55, handR=(0.04, 0.38, 1.45)),
    1.40: dict(holdL=(-0.015, 0.085, 0.060), handR=(0.04, 0.39, 1.46)),
    1.75: dict(PISTOL),
}, base=PISTOL, events={0.24: 'magazine out', 1.06: 'magazine in', 1.40: 'slide'}, weapon='pistol_p20')
RIFLE = dict(footL=(0.12, 0.16), footR=(0.14, -0.14), toesL=4, toesR=34, move=(0, 0.03, -0.060), hips=(5, 0, -26), spine=(8, 0, -4),
             head=(10, -11, 0),
    level=0.95, handR=(0.100, 0.230, 1.430), elbowR=38, aimR=(0, 0), fistR=0.80, holdL=(0.235, -0.045, 0.020), elbowL=6, fistL=0.45)
clip('AimRifle', 2.4, {0: dict(handR=(0.100, 0.230, 1.430)), 1.2: dict(handR=(0.100, 0.229, 1.425))}, loop=True, base=RIFLE, alive=0.35,
     weapon='rifle_assault_rifle')
clip('FireRifle', 0.20, {
    0: dict(),
    0.035: dict(handR=(0.100, 0.203, 1.436), aimR=(0.6, 2.6), spine=(5, 0, -6), head=(8, -11, 0)),
    0.20: dict(RIFLE),
}, base=RIFLE, hits=(0.035,), events={0.01: 'shot'}, weapon='rifle_assault_rifle')
clip('ReloadRifle', 2.30, {
    0: dict(),
    0.28: dict(handR=(0.12, 0.22, 1.32), aimR=(14, 20), head=(18, -4, 4), holdL=(0.200, -0.050, 0.020)),
    0.50: dict(holdL=(0.110, -0.110, 0.010), fistL=0.7),
    0.66: dict(holdL=(0.120, -0.210, 0.030)),
    0.98: dict(handL=(0.20, 0.10, 1.00), elbowL=10, wristL=(10, 0, -10), fistL=0.3),
    1.10: dict(handL=(0.20, 0.09, 1.00), fistL=0.75),
    1.42: dict(holdL=(0.130, -0.200, 0.020)),
    1.54: dict(holdL=(0.110, -0.110, 0.010), handR=(0.12, 0.22, 1.35), aimR=(13, 22)),
    1.80: dict(holdL=(0.150, -0.044, 0.062), aimR=(9, 10), fistL=0.6),
    1.92: dict(holdL=(0.060, -0.044, 0.062), head=(14, -8, 2)),
    2.30: dict(RIFLE),
}, base=RIFLE, events={0.56: 'magazine out', 1.54: 'magazine in', 1.92: 'bolt'}, weapon='rifle_assault_rifle')
LOWERED = dict(footL=(0.12, 0.06), footR=(0.12, -0.06), toes=12, move=(0, 0, -0.012), hips=(1, 0, -8), spine=(3, 0, 2), handR=(0.13, 0.22, 1.12),
               elbowR=12, aimR=(38, -34), fistR=0.8,
               holdL=(0.235, -0.045, 0.020), elbowL=6, fistL=0.45)

# ---------- heavy things: minigun and cannon hang from both hands, launchers lie on the shoulder ----------
HEAVY = dict(footL=(0.16, 0.16), footR=(0.17, -0.16), toesL=8, toesR=34, move=(-0.02, -0.04, -0.085), hips=(-4, 0, -22), spine=(2, 0, 0),
             head=(6, 0, 0), level=0.95, handR=(0.245, 0.06, 1.060), elbowR=10,
             aimR=(0, 0), fistR=0.85, holdL=(0.140, 0.150, 0.0), elbowL=16, fistL=0.85)
clip('AimHeavy', 2.4, {0: dict(handR=(0.245, 0.06, 1.060)), 1.2: dict(handR=(0.245, 0.058, 1.053))}, loop=True, alive=0.5, base=HEAVY,
     weapon='heavy_minigun')
clip('FireHeavy', 0.16, {
    0: dict(handR=(0.245, 0.05, 1.060), aimR=(0.4, 0.8)),
    0.04: dict(handR=(0.245, 0.032, 1.066), aimR=(-0.6, 1.6), spine=(0, 0, 1)),
    0.08: dict(handR=(0.243, 0.048, 1.058), aimR=(0.5, 0.4), spine=(1, 0, -1)),
    0.12: dict(handR=(0.247, 0.034, 1.064), aimR=(-0.2, 1.4), spine=(0, 0, 0)),
}, loop=True, base=HEAVY, events={0: 'shot', 0.08: 'shot'}, weapon='heavy_minigun')
SHOULDER = dict(footL=(0.13, 0.18), footR=(0.15, -0.16), toesL=4, toesR=34, move=(0, -0.01, -0.070), hips=(0, 0, -24), spine=(2, 0, 8),
                head=(4, -6, 0), level=0.95, handR=(0.175, 0.235, 1.385), elbowR=24,
                aimR=(0, 0), fistR=0.8, holdL=(0.220, 0.020, 0.0), elbowL=4, fistL=0.75)
clip('AimShoulder', 2.4, {0: dict(handR=(0.175, 0.235, 1.385)), 1.2: dict(handR=(0.175, 0.233, 1.380))}, loop=True, alive=0.4, base=SHOULDER,
     weapon='heavy_rpg')
clip('FireShoulder', 0.70, {
    0: dict(),
    0.06: dict(handR=(0.175, 0.150, 1.410), aimR=(0, 7), spine=(-8, 0, 4), move=(0, -0.06, -0.08), hips=(-4, 0, -26)),
    0.70: dict(SHOULDER),
}, base=SHOULDER, hits=(0.06,), events={0.02: 'shot'}, weapon='heavy_rpg')
