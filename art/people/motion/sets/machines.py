"""What hands do at the machines of the street. A cash machine has its keys 40 cm ahead, at the height of the belt."""
from people.motion.catalogue import clip

OVER_KEYS = dict(footL=(0.12, 0.03), footR=(0.13, -0.04), toes=10, move=(0, 0.01, -0.015), spine=(9, 0, 0), head=(20, 0, 0),
                 handR=(0.10, 0.33, 1.06), wristR=(24, 0, -30), elbowR=14, fistR=0.5, handL=(0.25, 0.31, 1.03), wristL=(16, 0, -26), elbowL=16, fistL=0.3)

# Four figures that he does not know, and a look for whoever does.
clip('TypeCode', 3.2, {
    0: dict(),
    0.14: dict(handR=(0.08, 0.36, 1.00)),
    0.28: dict(handR=(0.10, 0.34, 1.06)),
    0.42: dict(handR=(0.14, 0.37, 1.00), head=(22, 0, -3)),
    0.56: dict(handR=(0.12, 0.34, 1.06)),
    0.74: dict(handR=(0.07, 0.38, 1.01)),
    0.88: dict(handR=(0.10, 0.34, 1.06), head=(20, 0, 2)),
    1.04: dict(handR=(0.15, 0.35, 1.00)),
    1.20: dict(handR=(0.13, 0.33, 1.06)),
    1.60: dict(head=(2, 0, 48), spine=(7, 0, 8)),
    2.10: dict(head=(2, 0, 50), spine=(7, 0, 8)),
    2.50: dict(head=(18, 0, -4), spine=(9, 0, 0)),
    2.66: dict(handR=(0.11, 0.36, 1.00)),
    2.80: dict(handR=(0.10, 0.34, 1.06)),
}, loop=True, alive=0.6, base=OVER_KEYS)
