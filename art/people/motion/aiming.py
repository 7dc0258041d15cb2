"""Weapons in the hands."""
from people.motion.catalogue import clip

PISTOL = dict(footL=(0.12, 0.10), footR=(0.13, -0.10), toesL=6, toesR=26, move=(0, 0.02, -0.035), hips=(5, 0, -10), spine=(5, 0, 10), head=(6, 0, 0),
    level=0.95, aheadR=1, handR=(0.005, 0.475, 1.535), elbowR=12, aimR=(0, 0), fistR=0.80, holdL=(-0.075, -0.018, 0.040), elbowL=4, fistL=0.62)
clip('AimPistol', 2.4, {0: dict(handR=(0.005, 0.475, 1.535)), 1.2: dict(handR=(0.005, 0.473, 1.529))}, loop=True, base=PISTOL, alive=0.35, weapon='pistol')
clip('FirePistol', 0.34, {
    0: dict(),
    0.045: dict(handR=(0.005, 0.430, 1.565), aimR=(0, 17), spine=(2, 0, 8), head=(3, 0, -2)),
    0.15: dict(handR=(0.005, 0.470, 1.538), aimR=(0, 2)),
    0.34: dict(PISTOL),
}, base=PISTOL, hits=(0.045,), events={0.01: 'shot'}, weapon='pistol')
clip('ReloadPistol', 1.50, {
    0: dict(),
    0.22: dict(handR=(0.06, 0.34, 1.38), aimR=(22, 34), handL=(0.16, 0.18, 1.02), fistL=0.5, elbowL=10, head=(16, 0, -4)),
    0.48: dict(handL=(0.19, 0.08, 0.96), elbowL=10),
    0.74: dict(holdL=(-0.045, -0.115, 0.010), fistL=0.7),
    0.82: dict(holdL=(-0.045, -0.075, 0.010), handR=(0.06, 0.34, 1.405)),
    1.12: dict(holdL=(0.04, 0.085, 0.075), aimR=(14, 16)),
    1.22: dict(holdL=(-0.01, 0.085, 0.075)),
    1.50: dict(PISTOL),
}, base=PISTOL, events={0.26: 'magazine out', 0.82: 'magazine in', 1.22: 'slide'}, weapon='pistol')
RIFLE = dict(footL=(0.12, 0.16), footR=(0.14, -0.14), toesL=4, toesR=34, move=(0, 0.03, -0.060), hips=(5, 0, -26), spine=(8, 0, -4), head=(10, -11, 0),
    level=0.95, handR=(0.100, 0.230, 1.430), elbowR=38, aimR=(0, 0), fistR=0.80, holdL=(0.235, -0.045, 0.020), elbowL=6, fistL=0.45)
clip('AimRifle', 2.4, {0: dict(handR=(0.100, 0.230, 1.430)), 1.2: dict(handR=(0.100, 0.229, 1.425))}, loop=True, base=RIFLE, alive=0.35, weapon='rifle')
clip('FireRifle', 0.20, {
    0: dict(),
    0.035: dict(handR=(0.100, 0.203, 1.436), aimR=(0.6, 2.6), spine=(5, 0, -6), head=(8, -11, 0)),
    0.20: dict(RIFLE),
}, base=RIFLE, hits=(0.035,), events={0.01: 'shot'}, weapon='rifle')
clip('ReloadRifle', 2.00, {
    0: dict(),
    0.26: dict(handR=(0.12, 0.22, 1.30), aimR=(14, 22), head=(18, -4, 4), holdL=(0.235, -0.045, 0.020)),
    0.46: dict(holdL=(0.09, -0.125, 0.010), fistL=0.7),
    0.60: dict(holdL=(0.09, -0.190, 0.020)),
    0.86: dict(handL=(0.19, 0.10, 0.98), elbowL=8),
    1.14: dict(holdL=(0.09, -0.185, 0.010)),
    1.24: dict(holdL=(0.09, -0.125, 0.010), handR=(0.12, 0.22, 1.32)),
    1.50: dict(holdL=(0.12, 0.085, 0.075), aimR=(10, 10)),
    1.60: dict(holdL=(0.05, 0.085, 0.075)),
    2.00: dict(RIFLE),
}, base=RIFLE, events={0.50: 'magazine out', 1.24: 'magazine in', 1.60: 'bolt'}, weapon='rifle')
