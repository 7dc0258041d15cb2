"""What there is to do with the bars of a cell. They stand 42 cm ahead, and the hands hold them 1.28 m up."""
from people.motion.catalogue import clip

GRIP = dict(hand=(0.255, 0.345, 1.25), world=1, elbow=20, wrist=(-14, 0, 8), fist=0.95)
HOLD = dict(GRIP, footL=(0.115, 0.06), footR=(0.125, -0.08), toes=12, move=(0, -0.02, -0.018), spine=(3, 0, 0))

# ---------- six ways to wait ----------
clip('BarsHold', 4.0, {
    0: dict(head=(2, 0, 0)),
    1.3: dict(move=(0.012, -0.02, -0.018), head=(4, 0, 5)),
    2.7: dict(move=(-0.012, -0.02, -0.018), head=(0, 0, -6)),
}, loop=True, alive=0.8, base=HOLD)
# For the guard with the keys, who is always about to come.
clip('BarsWatch', 4.4, {
    0: dict(head=(0, 0, 0), spine=(4, 0, 0)),
    0.7: dict(head=(-2, 6, 52), spine=(5, 0, 8), move=(0.02, 0, -0.02)),
    1.8: dict(head=(-2, 6, 56), spine=(5, 0, 8), move=(0.02, 0, -0.02)),
    2.6: dict(head=(0, -6, -50), spine=(5, 0, -8), move=(-0.02, 0, -0.02)),
    3.7: dict(head=(0, -6, -54), spine=(5, 0, -8), move=(-0.02, 0, -0.02)),
}, loop=True, alive=0.6, base=HOLD)
# With the forehead on the iron.
clip('BarsLean', 5.0, {
    0: dict(move=(0, 0.05, -0.03), spine=(12, 0, 0), head=(16, 0, 0)),
    1.7: dict(move=(0, 0.05, -0.035), spine=(14, 0, 2), head=(20, 0, 3), shrug=5),
    2.6: dict(shrug=0),
    3.6: dict(move=(0.008, 0.05, -0.03), spine=(12, 0, -2), head=(15, 2, -5)),
}, loop=True, alive=0.9, base=HOLD)
# He lets them carry him.
clip('BarsHang', 4.6, {
    0: dict(move=(0, -0.16, -0.09), hips=(-8, 0, 0), spine=(8, 0, 0), head=(-6, 0, 0)),
    1.5: dict(move=(0.03, -0.18, -0.11), hips=(-9, 2, 3), head=(-12, 0, 12)),
    3.1: dict(move=(-0.03, -0.17, -0.10), hips=(-9, -2, -3), head=(-10, 0, -10)),
}, loop=True, alive=0.7, base=dict(HOLD, footL=(0.12, 0.10), footR=(0.125, 0.04)))
# One foot counts the seconds.
clip('BarsTap', 2.0, {
    0: dict(heelL=0, head=(4, 0, 4)),
    0.2: dict(heelL=-16),
    0.4: dict(heelL=0),
    0.6: dict(heelL=-16),
    0.8: dict(heelL=0, head=(6, 0, -2)),
    1.4: dict(heelL=0, head=(2, 0, -6)),
}, loop=True, alive=0.5, base=dict(HOLD, move=(-0.03, -0.02, -0.018), hips=(0, -2, 0)))
clip('BarsListen', 4.2, {
    0: dict(head=(4, 16, 20), spine=(7, -3, 4), move=(0.02, 0.02, -0.03)),
    1.2: dict(head=(5, 20, 24)),
    2.4: dict(head=(2, 18, 16), shrug=4),
    3.2: dict(shrug=0),
}, loop=True, alive=0.7, base=HOLD)

# ---------- the work itself ----------
BACK = dict(move=(0, -0.17, -0.12), hips=(-12, 0, 0), spine=(-4, 0, 0), head=(8, 0, 0), shrug=8)
clip('BarsPull', 0.5, {
    0: dict(),
    0.09: dict(BACK, elbow=34),
    0.2: dict(move=(0, -0.14, -0.10), hips=(-8, 0, 0), spine=(2, 0, 0), head=(10, 0, 0)),
    0.5: dict(HOLD, hips=(0, 0, 0), head=(2, 0, 0), shrug=0),
}, base=HOLD, hits=(0.09,))
clip('BarsTwist', 0.5, {
    0: dict(),
    0.09: dict(move=(0.07, -0.13, -0.10), hips=(-8, 6, 16), spine=(-2, 4, 12), head=(6, -6, -14), shrug=7, elbow=34),
    0.2: dict(move=(0.05, -0.12, -0.09), hips=(-6, 4, 12), spine=(2, 2, 8), head=(8, -4, -10)),
    0.5: dict(HOLD, hips=(0, 0, 0), head=(2, 0, 0), shrug=0),
}, base=HOLD, hits=(0.09,))
# The hands come off; he shakes one and looks at the other.
clip('BarsSlip', 1.0, {
    0: dict(),
    0.12: dict(hand=(0.22, 0.22, 1.22), world=0, wrist=(20, 0, 0), fist=0.2, move=(0, -0.10, -0.05), spine=(-8, 0, 0), head=(-8, 0, 0), shrug=10),
    0.28: dict(handR=(0.30, 0.20, 1.08), wristR=(-34, 0, 30), handL=(0.16, 0.27, 1.22), wristL=(10, 0, -60), head=(16, 0, 10), spine=(4, 0, 4)),
    0.40: dict(wristR=(30, 0, 30)),
    0.52: dict(wristR=(-34, 0, 30)),
    0.64: dict(wristR=(24, 0, 30), handL=(0.17, 0.27, 1.20)),
    1.0: dict(HOLD, shrug=0, head=(2, 0, 0)),
}, base=HOLD)
