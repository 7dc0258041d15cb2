"""Sticks, things to throw, and what people carry all day. A stick points forward out of the fist; a thrown thing lies in the hand."""
import math
import numpy as np
from lib.blocks import quad
from lib.tubes import turned
from weapons.held import Held, at, bar, knob, limb, pin, pipe, plate

THINGS = {}


def thing(name, left=None, tip=None):
    def add(make):
        def save(folder):
            held = Held(name, tip, None, left)
            make(held)
            held.save(folder)
        THINGS[name] = save
        return make
    return add


# ---------- to hit with ----------
@thing('melee_selfie_stick', tip=(0.62, 0.0))
def long_arm(g):
    """A telescope with a telephone at its end."""
    g.add('rubber', 80, pipe(-0.080, 0.080, 0, 0.0175, round=0.006))
    g.add('silver', 100, pipe(0.08, 0.28, 0, 0.0120), pipe(0.28, 0.44, 0, 0.0095), pipe(0.44, 0.570, 0, 0.0075))
    g.add('coral', 60, bar(0.590, 0.000, (0.150, 0.014, 0.080), 0.006))
    g.add('skyglass', 30, bar(0.582, 0.000, (0.136, 0.004, 0.068), 0.002), cell=0.003)


@thing('npc_police_baton', tip=(0.46, 0))
def baton(g):
    g.add('black', 110, pipe(-0.110, 0.460, 0, 0.0165, round=0.008), pipe(0.075, 0.087, 0, 0.0205))
    g.add('police', 50, pipe(0.300, 0.340, 0, 0.0175))


@thing('npc_baseball_bat', tip=(0.64, 0))
def bat(g):
    """Signed by the whole Anvil."""
    g.add('oak', 150, limb((-0.10, 0), (0.20, 0), 0.0150, 0.0190), limb((0.20, 0), (0.42, 0), 0.0190, 0.0340),
          limb((0.42, 0), (0.61, 0), 0.0340, 0.0350), knob(-0.112, 0, (0.024, 0.012, 0.024)))
    g.add('navy', 70, pipe(-0.085, 0.075, 0, 0.0195, round=0.005))


@thing('npc_big_knife', tip=(0.33, 0.01))
def bread_knife(g):
    """For hot knots."""
    g.add('walnut', 90, bar(0.000, 0.000, (0.024, 0.140, 0.032), 0.009))
    g.blade([(0.065, 0.016), (0.27, 0.018), (0.335, 0.008), (0.29, -0.018), (0.20, -0.030), (0.075, -0.032)], -0.008)
    g.add('brass_worn', 40, *[pin(f, 0, 0, 0.028, 0.0045) for f in (-0.04, 0.0, 0.04)], cell=0.003)


@thing('npc_machete', tip=(0.50, 0.01))
def reed_cutter(g):
    g.add('rubber', 90, bar(0.000, 0.000, (0.026, 0.140, 0.034), 0.010))
    g.blade([(0.065, 0.016), (0.42, 0.022), (0.51, 0.038), (0.48, -0.016), (0.40, -0.046), (0.24, -0.036), (0.075, -0.026)], -0.014)


@thing('melee_sword', tip=(0.86, 0))
def sword(g):
    """From the museum, with its label still on."""
    g.add('leather', 70, pipe(-0.065, 0.062, 0, 0.0155, round=0.005))
    g.add('brass_worn', 170, knob(-0.080, 0, 0.023), limb((0.072, 0), (0.092, 0.085), 0.014, 0.009), limb((0.072, 0), (0.092, -0.085), 0.014, 0.009),
          knob(0.096, 0.090, 0.014), knob(0.096, -0.090, 0.014))
    g.blade([(0.075, 0.028), (0.76, 0.022), (0.87, 0), (0.76, -0.022), (0.075, -0.028)], -0.007)
    g.band('enamel', 0.007, 1, over='steel')
    g.add('cream', 30, plate([(-0.088, -0.018), (-0.066, -0.045), (-0.072, -0.085), (-0.106, -0.080), (-0.104, -0.040)], 0.006), cell=0.002, half=False)


@thing('melee_sledge_hammer', left=(0.14, 0), tip=(0.66, 0))
def sledgehammer(g):
    g.add('oak', 90, limb((-0.15, 0), (0.30, 0), 0.0185, 0.0160), limb((0.30, 0), (0.715, 0), 0.0160, 0.0200))
    g.add('rubber', 60, pipe(-0.165, 0.070, 0, 0.0215, round=0.007))
    g.add('steel', 130, bar(0.655, 0, (0.092, 0.096, 0.240), 0.016), cell=0.005)
    g.band('red', -0.075, 0.075)


@thing('npc_mail_box', left=(0.30, 0), tip=(1.30, 0))
def pillar_box(g):
    """The Shift Leader's. Last collection was some time ago."""
    g.add('red', 260, pipe(0.220, 1.250, 0, 0.215, round=0.030), pipe(1.180, 1.300, 0, 0.245, round=0.040),
          bar(1.060, 0.215, (0.230, 0.050, 0.030), 0.010, cut=True), cell=0.013)
    g.add('black', 90, pipe(0.160, 0.260, 0, 0.235, round=0.020), bar(1.060, 0.196, (0.210, 0.040, 0.030), 0.004), cell=0.013)
    g.add('chalk', 50, bar(0.880, 0.212, (0.160, 0.180, 0.016), 0.004), cell=0.010)
    g.add('kerb', 130, limb((-0.150, 0), (0.180, 0), 0.050, 0.062), knob(-0.170, 0.010, (0.090, 0.060, 0.080)), cell=0.010)


# ---------- to throw; they leave from where they lie ----------
@thing('throw_grenade', tip=(0, 0))
def conker(g):
    """A horse chestnut that takes things seriously."""
    g.add('leather', 130, knob(0, 0.006, (0.038, 0.036, 0.035)))
    g.add('sand', 50, knob(0, 0.030, (0.022, 0.021, 0.012)))
    g.add('brass_worn', 70, limb((0, 0.036), (0, 0.058), 0.0065), limb((0.004, 0.056), (0.042, 0.030), 0.0042), cell=0.003)


@thing('throw_molotov', tip=(0, 0))
def hot_bottle(g):
    """Hot water bottle, knitted cover, bad temper."""
    g.add('red', 140, bar(0, -0.020, (0.052, 0.096, 0.130), 0.022))
    g.band('cream', -0.030, -0.006)
    g.band('cream', -0.062, -0.050)
    g.add('black', 50, limb((0, 0.040), (0, 0.064), 0.0170, 0.0140))
    g.add('orange', 60, limb((0, 0.066), (0.004, 0.104), 0.0130, 0.0030))


@thing('throw_freeze_grenade', tip=(0, 0))
def ice_lolly(g):
    g.add('sky', 110, limb((0, 0.040), (0, 0.110), 0.0290, 0.0290, squash=(0.58, 1, 1)))
    g.band('white', 0.096, 0.2)
    g.add('oak', 40, bar(0, -0.012, (0.007, 0.016, 0.110), 0.003), cell=0.002, half=False)


@thing('throw_snowball', tip=(0, 0))
def snowball(g):
    g.add('white', 150, knob(0, 0.006, 0.040), *[knob(0.026 * math.cos(i * 2.4), 0.006 + 0.026 * math.sin(i * 2.4), 0.017, 0.012 * (i % 3 - 1), 0.006)
                                                 for i in range(7)], half=False)


@thing('throw_electric_grenade', tip=(0, 0))
def static_plum(g):
    g.add('violet', 130, knob(0, 0.004, (0.036, 0.036, 0.039)), bar(0.038, 0.004, (0.006, 0.012, 0.07), 0.002, cut=True))
    g.add('copper', 80, *[limb((0.040 * math.cos(a), 0.004 + 0.0 * a, 0.040 * math.sin(a)), (0.040 * math.cos(b), 0.004, 0.040 * math.sin(b)), 0.0034,
                               blend=0.001) for a, b in ((i * 0.785, (i + 1) * 0.785) for i in range(8))], half=False, cell=0.003)
    g.add('green', 40, limb((0, 0.040), (0.006, 0.058), 0.0036), knob(0.020, 0.056, (0.010, 0.018, 0.004)), cell=0.003)


@thing('throw_dance_grenade', tip=(0, 0))
def party_popper(g):
    g.add('coral', 100, limb((0, -0.036), (0, 0.034), 0.0140, 0.0300))
    g.band('yellow', 0.012, 0.1)
    g.add('teal', 60, *[knob(0.016 * math.cos(i * 1.26), 0.062 + 0.006 * (i % 2), 0.0095, 0.016 * math.sin(i * 1.26)) for i in range(5)], half=False)
    g.add('white', 24, limb((0, -0.046), (0, -0.084), 0.0030), cell=0.0028)


# ---------- everyday ----------
@thing('hand_phone')
def phone(g):
    g.add('coal', 50, bar(0.020, 0.000, (0.011, 0.150, 0.074), 0.006), half=False, cell=0.003)
    g.add('skyglass', 24, bar(0.020, 0.000, (0.004, 0.136, 0.064), 0.003, right=0.005), half=False, cell=0.003)


@thing('hand_cup')
def cup(g):
    """A fog: coffee with far too much milk."""
    g.add('chalk', 110, limb((0.000, -0.035), (0.000, 0.045), 0.0270, 0.0345), knob(0, 0.088, (0.0300, 0.0300, 0.030), cut=True))
    g.band('teal', -0.024, 0.014)
    g.add('cream', 24, knob(0, 0.056, (0.0285, 0.0285, 0.006)))


@thing('hand_briefcase')
def briefcase(g):
    """It hangs from a fist that points at the ground."""
    g.add('walnut', 110, bar(0.205, 0, (0.085, 0.290, 0.410), 0.016), half=False, cell=0.008)
    g.add('coal', 70, limb((0.062, -0.056), (0, -0.044), 0.0085), limb((0, -0.044), (0, 0.044), 0.0100), limb((0, 0.044), (0.062, 0.056), 0.0085))
    g.add('mustard', 40, *[bar(0.066, up, (0.046, 0.024, 0.034), 0.003) for up in (-0.125, 0.125)])


@thing('hand_newspaper')
def lantern(g):
    """The Halyard Lantern, mostly true since 309."""
    g.add('chalk', 80, bar(0.070, 0.010, (0.022, 0.300, 0.200), 0.009))
    lines = [('grey', start, start + 0.075, 0.030 - 0.016 * i, 0.005) for i in range(7) for start in (-0.06, 0.033)]
    for colour, start, end, up, high in lines + [('red', -0.06, 0.2, 0.084, 0.012), ('coal', -0.06, 0.17, 0.050, 0.024), ('slate', 0.125, 0.2, -0.066, 0.1)]:
        ink = quad([at(start, up, 0.0125), at(end, up, 0.0125), at(end, up + high, 0.0125), at(start, up + high, 0.0125)], colour)
        g.pieces += [ink, ink.mirror()]


@thing('hand_broom', left=(0.24, 0))
def broom(g):
    g.add('oak', 90, limb((-0.36, 0), (0.96, 0), 0.0130))
    g.add('teal', 60, bar(0.980, 0, (0.240, 0.040, 0.046), 0.012))
    g.add('mustard', 90, bar(1.050, 0, (0.250, 0.120, 0.040), 0.008))


@thing('hand_umbrella')
def umbrella(g):
    """Open."""
    cloth = [(0.720, 0.47), (0.830, 0.35), (0.900, 0.18), (0.920, 0)]
    for side in (cloth, [(up - 0.006, out) for up, out in cloth[::-1]]):
        panels = turned(at(0, 0), (0, 0, 1), side, 10, 'wine')
        is_light = np.arange(len(panels.triangles)) % 2 == 0
        g.pieces += [panels.only(panels.triangles[is_light]).copy(colour='cream'), panels.only(panels.triangles[~is_light])]
    g.add('coal', 80, limb((0, -0.060), (0, 0.960), 0.0075), limb((0, -0.060), (0.024, -0.094), 0.0115, 0.0115),
          limb((0.024, -0.094), (0.052, -0.070), 0.0115))


@thing('hand_crate', left=(0, 0, -0.36))
def crate(g):
    """Carried with both hands: the right one holds its edge."""
    x = -0.18
    g.add('oak', 180, bar(0.10, 0.060, (0.340, 0.300, 0.240), 0.006, right=x), bar(0.10, 0.140, (0.300, 0.260, 0.240), 0.004, right=x, cut=True),
          half=False, cell=0.009)
    g.add('walnut', 120, *[bar(0.10, u, (0.352, 0.312, 0.030), 0.004, right=x) for u in (-0.030, 0.100)],
          bar(0.10, 0.140, (0.300, 0.260, 0.240), 0.004, right=x, cut=True), half=False, cell=0.009)
    for i, j in np.ndindex(3, 3):
        g.add('orange', 40, knob(0.015 + 0.085 * i, 0.160 + 0.012 * ((i + j) % 2), 0.050, x - 0.098 + 0.098 * j), half=False, cell=0.009)


@thing('hand_bottle')
def lullade(g):
    """Rest now. Work later."""
    g.add('bottle', 120, limb((0, -0.060), (0, 0.050), 0.0290, 0.0290), limb((0, 0.060), (0, 0.120), 0.0200, 0.0110, 0.02))
    g.band('white', -0.040, 0.022)
    g.add('fizz', 40, limb((0, 0.120), (0, 0.134), 0.0130, 0.0130))


