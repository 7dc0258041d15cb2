"""The weapons of Halyard, named after harmless things. Three makers give three looks: Oakum & Daughters (wood, brass, round edges), Reserve issue
(grey-green steel, stamped numbers), Juniper (bright shells, glass, one dial too many)."""
import math
from weapons.held import Held, bar, knob, limb, pin, pipe

GUNS = {}


def gun(name, muzzle, case=None, left=None):
    """muzzle, case, left: (forward, up, right)."""
    def add(make):
        def save(folder):
            thing = Held(name, muzzle, case, left)
            make(thing)
            thing.save(folder)
        GUNS[name] = save
        return make
    return add


# ---------- shared parts ----------
def grip(g, colour, tilt=10, size=(0.030, 0.048, 0.105), up=-0.008):
    g.add(colour, 110, bar(-0.004, up, size, 0.010, tilt))


def trigger(g, colour='gunmetal', forward=0.046, up=0.018):
    ring = [limb((forward + 0.024 * math.cos(a), up + 0.019 * math.sin(a)), (forward + 0.024 * math.cos(b), up + 0.019 * math.sin(b)), 0.0036,
                 blend=0.001)
            for a, b in ((i * 0.785, (i + 1) * 0.785) for i in range(-4, 4))]
    g.add(colour, 80, *ring, limb((forward - 0.004, up + 0.014), (forward + 0.001, up - 0.006), 0.0032), cell=0.0028)


def sights(g, colour, rear, front, up):
    g.add(colour, 30, bar(front, up, (0.005, 0.012, 0.012), 0.001), bar(rear, up, (0.016, 0.008, 0.010), 0.001), cell=0.0026)


def stamp(g, forward, up, right, count=3):
    """Reserve issue wears its number on the side."""
    for i in range(count):
        g.add('stamp', 16, bar(forward - i * 0.013, up, (0.003, 0.0075, 0.013), 0.001, right=right), cell=0.0024, half=False)


def dial(g, forward, up, right, radius=0.013):
    """Juniper always adds one more."""
    g.add('brass_worn', 50, pin(forward, up, right, 0.007, radius + 0.003), cell=0.0026, half=False)
    g.add('dial', 30, pin(forward, up, right + 0.002, 0.007, radius), cell=0.0026, half=False)
    g.add('red', 12, bar(forward + 0.002, up + 0.003, (0.003, 0.003, radius), 0.0008, 35, right + 0.006), cell=0.0018, half=False)


def magazine(g, colour, forward, low, size=(0.024, 0.056, 0.13), tilt=-8):
    g.add(colour, 60, bar(forward, low, size, 0.006, tilt))


# ---------- pistols ----------
@gun('pistol_g71', (0.118, 0.056), (0.030, 0.070, 0.016), (-0.010, -0.02))
def doorbell(g):
    """Small and square, with a brass button where a hammer would be."""
    g.add('gunmetal', 110, bar(0.048, 0.054, (0.032, 0.140, 0.036), 0.004), pipe(0.105, 0.130, 0.056, 0.007, cut=True))
    g.add('walnut', 100, bar(0.044, 0.030, (0.027, 0.110, 0.018), 0.004))
    grip(g, 'walnut', 6, (0.032, 0.050, 0.090))
    trigger(g)
    g.add('brass_worn', 60, pipe(-0.034, -0.020, 0.056, 0.013), knob(-0.036, 0.056, (0.009, 0.007, 0.009)))


@gun('pistol_9mm', (0.135, 0.056), (0.040, 0.070, 0.014), (-0.010, -0.02))
def small_pistol(g):
    """Everybody's first: a bare barrel and a worn grip."""
    g.add('steel', 140, bar(0.030, 0.055, (0.025, 0.125, 0.032), 0.008), bar(0.030, 0.034, (0.022, 0.100, 0.018), 0.005))
    g.add('gunmetal', 90, pipe(0.085, 0.135, 0.057, 0.0090), pipe(0.120, 0.15, 0.057, 0.0050, cut=True), cell=0.0026)
    g.add('brass_worn', 36, limb((-0.030, 0.056), (-0.042, 0.072), 0.0045), cell=0.0024)
    grip(g, 'oak', 14, (0.028, 0.044, 0.096))
    trigger(g, 'brass_worn')
    sights(g, 'brass_worn', -0.018, 0.084, 0.074)


@gun('pistol_p20', (0.165, 0.058), (0.055, 0.074, 0.016), (-0.010, -0.02))
def clerk(g):
    """Service pistol: plain, numbered, on time."""
    g.add('reserve_steel', 150, bar(0.066, 0.058, (0.027, 0.198, 0.034), 0.005), pipe(0.150, 0.18, 0.060, 0.006, cut=True),
          bar(0.052, 0.070, (0.034, 0.034, 0.012), 0.002, right=0.016, cut=True))
    g.add('rubber', 90, bar(0.066, 0.034, (0.025, 0.160, 0.020), 0.004))
    grip(g, 'rubber')
    trigger(g)
    sights(g, 'stamp', -0.022, 0.152, 0.078)
    stamp(g, 0.130, 0.058, 0.0135, 4)
    stamp(g, 0.130, 0.058, -0.0135, 4)


@gun('pistol_assault_revolver', (0.190, 0.060), None, (-0.010, -0.02))
def carousel(g):
    """A fat painted drum between wood and brass."""
    g.add('gunmetal', 130, pipe(0.09, 0.19, 0.060, 0.0135), pipe(0.17, 0.2, 0.060, 0.007, cut=True), bar(0.030, 0.086, (0.016, 0.130, 0.012), 0.003),
          bar(-0.024, 0.054, (0.026, 0.026, 0.060), 0.006))
    drum = [pipe(0.000, 0.078, 0.050, 0.038, round=0.006)] + [pipe(0.070, 0.09, 0.050 + 0.024 * math.cos(a), 0.0068, right=0.024 * math.sin(a),
                                                                   cut=True) for a in (0, 1.047, 2.094, 3.1416)]
    g.add('red', 170, *drum)
    g.add('cream', 90, *[bar(0.039, 0.050 + 0.037 * math.cos(a), (0.010, 0.060, 0.005), 0.002, right=0.037 * math.sin(a))
                         for a in (0.52, 1.57, 2.62)], cell=0.003)
    g.add('brass_worn', 70, pipe(0.080, 0.088, 0.050, 0.029), pipe(0.178, 0.194, 0.060, 0.0165), knob(-0.040, 0.078, (0.006, 0.010, 0.010)))
    grip(g, 'walnut', 14, (0.032, 0.050, 0.112), -0.012)
    trigger(g, 'brass_worn', 0.040, 0.004)


@gun('pistol_heavy_revolver', (0.215, 0.064), None, (-0.010, -0.02))
def paperweight(g):
    """One solid block; the grip is glass with a flower in it."""
    g.add('gunmetal', 160, bar(0.085, 0.064, (0.034, 0.250, 0.052), 0.008), pipe(0.190, 0.24, 0.066, 0.009, cut=True),
          pipe(0.02, 0.082, 0.054, 0.034, round=0.006))
    g.add('brass_worn', 60, bar(0.130, 0.092, (0.012, 0.150, 0.006), 0.002), knob(-0.044, 0.086, (0.006, 0.011, 0.010)))
    grip(g, 'lens', 14, (0.036, 0.054, 0.112), -0.012)
    g.add('coral', 60, *[knob(-0.006 + 0.009 * math.cos(a), -0.012 + 0.009 * math.sin(a), (0.020, 0.0065, 0.0065))
                         for a in (0, 1.26, 2.51, 3.77, 5.03)], cell=0.003)
    trigger(g, 'brass_worn', 0.044, 0.006)


@gun('pistol_blaster', (0.190, 0.060), None, (-0.010, -0.02))
def glow_worm(g):
    """A green tube in a mint shell."""
    g.add('lens', 130, limb((0.000, 0.062), (0.165, 0.062), 0.0205, 0.0185))
    g.add('shell_mint', 170, pipe(-0.036, 0.020, 0.060, 0.027, round=0.010), pipe(0.060, 0.074, 0.062, 0.0255), pipe(0.112, 0.126, 0.062, 0.0245),
          pipe(0.160, 0.190, 0.062, 0.0215, round=0.005), bar(0.060, 0.034, (0.016, 0.190, 0.014), 0.004),
          pipe(0.175, 0.20, 0.062, 0.012, cut=True))
    grip(g, 'shell_cream', 12)
    trigger(g, 'brass_worn', 0.046, 0.014)
    dial(g, -0.012, 0.064, 0.026)


# ---------- submachine guns ----------
@gun('smg_egrm', (0.200, 0.052), (0.060, 0.070, 0.022), (0.140, 0.010))
def stapler(g):
    """Flat, hinged at the back, and it bites."""
    g.add('reserve_steel', 170, bar(0.070, 0.070, (0.038, 0.280, 0.026), 0.006, 2), pin(-0.062, 0.052, 0, 0.046, 0.015),
          bar(0.200, 0.052, (0.034, 0.020, 0.034), 0.004))
    g.add('rubber', 130, bar(0.072, 0.036, (0.034, 0.270, 0.018), 0.004), bar(0.140, 0.018, (0.030, 0.080, 0.024), 0.010))
    grip(g, 'rubber', 10)
    trigger(g, forward=0.044, up=0.012)
    magazine(g, 'reserve_steel', 0.092, -0.060, (0.024, 0.036, 0.150), 0)
    stamp(g, 0.10, 0.070, 0.0195, 5)
    stamp(g, 0.10, 0.070, -0.0195, 5)


@gun('smg_as2', (0.245, 0.066), (0.060, 0.090, 0.026), (0.170, 0.024))
def sewing_box(g):
    """The magazine is a drawer with a knob."""
    g.add('walnut', 150, bar(0.075, 0.058, (0.056, 0.190, 0.062), 0.010))
    g.add('oak', 90, bar(0.080, 0.040, (0.064, 0.130, 0.026), 0.004), bar(0.185, 0.046, (0.040, 0.080, 0.034), 0.014))
    g.add('brass_worn', 130, knob(0.080, 0.040, (0.010, 0.009, 0.009), 0.038),
          *[bar(f, u, (0.060, 0.012, 0.010), 0.003) for f in (-0.016, 0.166) for u in (0.086, 0.030)], pipe(0.225, 0.249, 0.066, 0.0145))
    g.add('gunmetal', 60, pipe(0.16, 0.245, 0.066, 0.0105), pipe(0.23, 0.26, 0.066, 0.006, cut=True))
    grip(g, 'walnut')
    trigger(g, 'brass_worn', 0.046, 0.010)
    sights(g, 'brass_worn', -0.006, 0.150, 0.094)


@gun('smg_trp', (0.175, 0.058), (0.046, 0.076, 0.018), (0.120, 0.020))
def tap_shoe(g):
    """Short, polished, with a plate at toe and heel."""
    g.add('black', 170, limb((-0.020, 0.062), (0.120, 0.052), 0.030, 0.025, squash=(0.72, 1, 1)),
          limb((0.100, 0.050), (0.150, 0.046), 0.026, 0.021, squash=(0.80, 1, 1)))
    g.add('brass_worn', 90, pipe(0.150, 0.178, 0.058, 0.0125), bar(0.128, 0.022, (0.034, 0.060, 0.006), 0.002),
          bar(-0.030, 0.030, (0.034, 0.030, 0.006), 0.002), pipe(0.165, 0.19, 0.058, 0.006, cut=True))
    g.add('wine', 40, *[bar(f, 0.086 - f * 0.06, (0.020, 0.006, 0.006), 0.002, right=0) for f in (0.030, 0.050, 0.070)], cell=0.003)
    grip(g, 'walnut', 12)
    trigger(g, 'brass_worn', 0.044, 0.014)
    magazine(g, 'gunmetal', 0.086, -0.030, (0.022, 0.034, 0.100), 6)


@gun('smg_chick', (0.205, 0.056), (0.050, 0.080, 0.030), (0.150, 0.012))
def cross_hen(g):
    """Round body, beak for a muzzle, red crest for a sight."""
    g.add('shell_cream', 190, knob(0.050, 0.054, (0.034, 0.086, 0.044)), knob(0.132, 0.064, (0.024, 0.036, 0.028), blend=0.014),
          knob(-0.036, 0.080, (0.010, 0.030, 0.020), blend=0.010))
    g.add('orange', 60, limb((0.160, 0.060), (0.200, 0.056), 0.0135, 0.0085), pipe(0.19, 0.21, 0.056, 0.0045, cut=True))
    g.add('red', 70, *[knob(0.112 + 0.014 * i, 0.096 - 0.003 * abs(i - 1), (0.005, 0.010, 0.012)) for i in range(3)],
          knob(0.148, 0.040, (0.006, 0.007, 0.012)), cell=0.003)
    g.add('pupil', 24, knob(0.146, 0.070, (0.004, 0.005, 0.005), 0.021), cell=0.0024)
    grip(g, 'shell_pink', 12)
    trigger(g, 'brass_worn', 0.046, 0.006)
    dial(g, 0.030, 0.060, 0.034)
    magazine(g, 'shell_mint', 0.095, -0.030, (0.026, 0.040, 0.100), 10)


@gun('smg_be4', (0.265, 0.068), (0.060, 0.080, 0.022), (0.170, 0.026))
def doorman(g):
    """Upright, with two gold stripes."""
    g.add('gunmetal', 170, bar(0.055, 0.062, (0.036, 0.200, 0.060), 0.008), pipe(0.15, 0.262, 0.068, 0.0115), pipe(0.24, 0.28, 0.068, 0.006, cut=True))
    g.add('walnut', 90, bar(0.185, 0.048, (0.040, 0.075, 0.036), 0.013))
    g.add('gold', 170, bar(0.032, 0.062, (0.044, 0.016, 0.068), 0.005), bar(0.004, 0.062, (0.044, 0.016, 0.068), 0.005),
          pipe(0.252, 0.266, 0.068, 0.0150))
    grip(g, 'walnut', 6)
    trigger(g, 'brass_worn', 0.046, 0.012)
    magazine(g, 'gunmetal', 0.100, -0.045, (0.022, 0.036, 0.160), 0)
    sights(g, 'gold', -0.030, 0.140, 0.097)


@gun('smg_edon', (0.215, 0.058), (0.050, 0.080, 0.024), (0.150, 0.016))
def chatterbox(g):
    """A wide mouth that never closes."""
    g.add('reserve_steel', 180, bar(0.050, 0.058, (0.046, 0.180, 0.050), 0.008), bar(0.175, 0.058, (0.070, 0.070, 0.044), 0.010),
          bar(0.205, 0.058, (0.056, 0.040, 0.024), 0.006, cut=True))
    g.add('rubber', 60, bar(0.150, 0.030, (0.036, 0.070, 0.022), 0.009))
    g.add('stamp', 60, *[bar(0.206, 0.0735, (0.009, 0.010, 0.010), 0.002, right=x) for x in (0.006, 0.019)], cell=0.0028)
    grip(g, 'rubber', 10)
    trigger(g, forward=0.044, up=0.010)
    magazine(g, 'reserve_steel', 0.085, -0.050, (0.026, 0.044, 0.140), -6)
    stamp(g, 0.060, 0.060, 0.0235, 4)


# ---------- shotguns ----------
def stock(g, colour, back=-0.215, high=0.088, low=0.030, pad='gunmetal'):
    g.add(colour, 120, bar(back, low + 0.010, (0.036, 0.170, high), 0.013, -5), bar(-0.095, 0.050, (0.028, 0.120, 0.034), 0.010, -6))
    g.add(pad, 40, bar(back - 0.088, low + 0.002, (0.038, 0.014, high + 0.006), 0.006, -5))


@gun('shotgun_m34', (0.680, 0.070), (0.060, 0.080, 0.018), (0.250, 0.028))
def heron(g):
    """Long and thin, with a beak and patience: one wide barrel over a ribbed pump."""
    g.add('gunmetal', 80, bar(0.050, 0.060, (0.034, 0.180, 0.050), 0.009))
    g.add('gunmetal', 150, pipe(0.13, 0.66, 0.072, 0.0135), pipe(0.13, 0.52, 0.048, 0.0120))
    g.add('walnut', 190, pipe(0.185, 0.335, 0.048, 0.0195, round=0.008), *[pipe(f, f + 0.012, 0.048, 0.0235) for f in (0.20, 0.23, 0.26, 0.29)])
    g.add('brass_worn', 110, bar(0.500, 0.058, (0.032, 0.014, 0.058), 0.012), pipe(0.645, 0.680, 0.072, 0.0165, hollow=0.0100),
          limb((0.660, 0.086), (0.705, 0.084), 0.0060, 0.0025))
    grip(g, 'walnut', 26, (0.028, 0.044, 0.100))
    stock(g, 'walnut', high=0.080, pad='brass_worn')
    trigger(g, 'brass_worn', 0.048, 0.016)


@gun('shotgun_ma', (0.520, 0.070), (0.060, 0.082, 0.020), (0.250, 0.028))
def ferryman(g):
    """Its stock is an oar, and spare shells sit along its side like passengers."""
    g.add('gunmetal', 80, bar(0.060, 0.062, (0.038, 0.200, 0.056), 0.009))
    g.add('gunmetal', 160, pipe(0.15, 0.52, 0.073, 0.0155), pipe(0.15, 0.48, 0.046, 0.0135), pipe(0.50, 0.54, 0.073, 0.0080, cut=True))
    g.add('oak', 210, limb((-0.03, 0.050), (-0.150, 0.036), 0.0165), limb((-0.150, 0.036), (-0.270, 0.014), 0.026, 0.050, 0.02, (0.36, 1, 1)),
          bar(0.250, 0.048, (0.046, 0.190, 0.042), 0.015))
    g.add('white', 40, bar(-0.255, 0.016, (0.042, 0.026, 0.102), 0.008, 10))
    g.add('red', 130, *[limb((f, 0.048, 0.024), (f, 0.076, 0.024), 0.0080) for f in (0.085, 0.105, 0.125)], cell=0.003)
    g.add('brass_worn', 70, bar(0.460, 0.058, (0.036, 0.014, 0.062), 0.012))
    grip(g, 'oak', 24)
    trigger(g, 'brass_worn', 0.050, 0.016)


@gun('shotgun_12cal', (0.540, 0.068), (0.110, 0.080, 0.020), (0.240, 0.030))
def old_shotgun(g):
    """Two barrels side by side, held together with string."""
    g.add('gunmetal', 200, pipe(0.11, 0.54, 0.068, 0.0135, right=0.0125), pipe(0.51, 0.56, 0.068, 0.0090, right=0.0125, cut=True), cell=0.003)
    g.add('steel', 110, bar(0.045, 0.058, (0.046, 0.150, 0.048), 0.012), limb((-0.005, 0.076, 0.014), (-0.026, 0.102, 0.014), 0.0058))
    g.add('walnut', 90, bar(0.235, 0.048, (0.050, 0.200, 0.030), 0.012))
    g.add('sand', 80, *[bar(f, 0.068, (0.060, 0.009, 0.036), 0.004) for f in (0.400, 0.411, 0.422)], cell=0.003)
    grip(g, 'walnut', 26)
    stock(g, 'walnut', pad='leather')
    trigger(g, 'brass_worn', 0.050, 0.016)


@gun('shotgun_t4', (0.470, 0.066), (0.060, 0.080, 0.020), (0.230, 0.026))
def foghorn(g):
    """A bell for a muzzle."""
    g.add('brass_worn', 220, pipe(0.13, 0.36, 0.066, 0.0155), limb((0.35, 0.066), (0.470, 0.066), 0.016, 0.046, 0.010),
          knob(0.512, 0.066, (0.042, 0.050, 0.042), cut=True), pipe(0.40, 0.60, 0.066, 0.010, cut=True))
    g.add('gunmetal', 100, bar(0.060, 0.062, (0.034, 0.180, 0.046), 0.010))
    g.add('oak', 90, bar(0.235, 0.044, (0.042, 0.140, 0.034), 0.014))
    grip(g, 'oak', 22)
    stock(g, 'oak', pad='brass_worn')
    trigger(g, 'brass_worn', 0.050, 0.018)


@gun('shotgun_strikemace', (0.500, 0.068), (0.070, 0.084, 0.022), (0.260, 0.024))
def gatecrasher(g):
    """The fore-end has studs, for doors that argue."""
    g.add('reserve_steel', 180, bar(0.070, 0.064, (0.042, 0.210, 0.058), 0.007), pipe(0.17, 0.50, 0.070, 0.0165),
          bar(0.480, 0.068, (0.046, 0.046, 0.046), 0.006), pipe(0.46, 0.52, 0.070, 0.010, cut=True))
    g.add('rubber', 90, bar(0.265, 0.046, (0.054, 0.160, 0.046), 0.010))
    g.add('steel', 160, *[knob(f, u, 0.0078, 0.028) for f in (0.205, 0.245, 0.285, 0.325) for u in (0.034, 0.058)], cell=0.0034)
    grip(g, 'rubber', 18)
    stock(g, 'reserve_steel', pad='rubber')
    trigger(g, forward=0.050, up=0.014)
    stamp(g, 0.110, 0.068, 0.0215, 5)


# ---------- rifles ----------
@gun('rifle_carbine', (0.540, 0.062), (0.050, 0.076, 0.016), (0.240, 0.030))
def usher(g):
    """Long barrel and a folding stock."""
    g.add('gunmetal', 130, bar(0.062, 0.060, (0.030, 0.200, 0.040), 0.006), pipe(0.14, 0.54, 0.062, 0.0095), pipe(0.52, 0.56, 0.062, 0.005, cut=True))
    g.add('oak', 110, bar(0.245, 0.046, (0.036, 0.240, 0.032), 0.012), bar(0.060, 0.036, (0.030, 0.130, 0.018), 0.005))
    grip(g, 'oak', 16)
    trigger(g, 'brass_worn')
    magazine(g, 'gunmetal', 0.110, 0.000, (0.022, 0.046, 0.080), -6)
    g.add('brass_worn', 170, limb((-0.03, 0.058), (-0.285, 0.056), 0.0065), limb((-0.03, 0.040), (-0.285, -0.010), 0.0065),
          limb((-0.285, 0.064), (-0.285, -0.026), 0.0085), pipe(0.530, 0.544, 0.062, 0.0130))
    sights(g, 'brass_worn', -0.01, 0.505, 0.078)


@gun('rifle_assault_rifle', (0.560, 0.066), (0.060, 0.076, 0.022), (0.250, 0.022))
def workhorse(g):
    """Plain. It starts."""
    g.add('reserve_steel', 190, bar(0.075, 0.060, (0.040, 0.250, 0.062), 0.006), pipe(0.20, 0.56, 0.066, 0.0095),
          bar(0.010, 0.105, (0.016, 0.120, 0.018), 0.004), pipe(0.515, 0.560, 0.066, 0.014), pipe(0.54, 0.58, 0.066, 0.006, cut=True))
    g.add('rubber', 90, bar(0.275, 0.060, (0.046, 0.190, 0.050), 0.010))
    grip(g, 'rubber', 12)
    magazine(g, 'rubber', 0.110, -0.035, (0.026, 0.060, 0.150), -10)
    stock(g, 'reserve_steel', pad='rubber')
    trigger(g)
    sights(g, 'stamp', 0.050, 0.500, 0.088)
    stamp(g, 0.130, 0.066, 0.0205, 5)
    stamp(g, 0.130, 0.066, -0.0205, 5)


@gun('rifle_tf9', (0.580, 0.064), (0.060, 0.076, 0.020), (0.250, 0.024))
def weathercock(g):
    """A vane is its rear sight: always knows the wind."""
    g.add('reserve_steel', 180, bar(0.070, 0.060, (0.036, 0.240, 0.054), 0.008), pipe(0.18, 0.58, 0.064, 0.0095),
          bar(0.555, 0.064, (0.028, 0.044, 0.028), 0.006), pipe(0.56, 0.60, 0.064, 0.006, cut=True))
    g.add('rubber', 80, bar(0.265, 0.054, (0.042, 0.170, 0.044), 0.011))
    g.add('brass_worn', 150, limb((0.000, 0.085), (0.000, 0.128), 0.0034), limb((-0.040, 0.130), (0.044, 0.130), 0.0034),
          knob(0.050, 0.130, (0.003, 0.012, 0.009)), bar(-0.040, 0.136, (0.005, 0.024, 0.026), 0.002),
          knob(-0.002, 0.146, (0.004, 0.014, 0.011)), knob(0.010, 0.158, (0.0035, 0.006, 0.007)), cell=0.003)
    grip(g, 'rubber', 14)
    magazine(g, 'reserve_steel', 0.115, -0.030, (0.026, 0.056, 0.130), -14)
    stock(g, 'reserve_steel', pad='rubber')
    trigger(g)
    stamp(g, 0.130, 0.062, 0.0185, 3)


@gun('rifle_aaw1', (0.860, 0.064), (0.060, 0.078, 0.018), (0.260, 0.028))
def long_letter(g):
    """Longest of all, with a telescope to read the address."""
    g.add('gunmetal', 150, bar(0.060, 0.060, (0.030, 0.220, 0.042), 0.009), pipe(0.16, 0.86, 0.064, 0.0088), pipe(0.800, 0.862, 0.064, 0.0150),
          pipe(0.84, 0.88, 0.064, 0.006, cut=True))
    g.add('walnut', 110, bar(0.270, 0.046, (0.034, 0.300, 0.032), 0.013))
    g.add('brass_worn', 200, pipe(-0.060, 0.130, 0.118, 0.0140), limb((0.125, 0.118), (0.185, 0.118), 0.0150, 0.0225, 0.004),
          limb((-0.060, 0.118), (-0.085, 0.118), 0.0165, 0.0165), *[bar(f, 0.095, (0.012, 0.014, 0.036), 0.003) for f in (0.000, 0.090)],
          bar(0.415, 0.048, (0.038, 0.014, 0.036), 0.012))
    g.add('lens', 40, pipe(0.192, 0.2085, 0.118, 0.0185), pipe(-0.1035, -0.096, 0.118, 0.0120))
    grip(g, 'walnut', 26, (0.028, 0.044, 0.104))
    stock(g, 'walnut', pad='brass_worn')
    trigger(g, 'brass_worn', 0.048, 0.016)


@gun('rifle_laser_rifle', (0.500, 0.092), None, (0.250, 0.040))
def reading_lamp(g):
    """A jointed neck and a shade. Bright enough to read by, two streets away."""
    g.add('shell_mint', 200, bar(0.050, 0.056, (0.044, 0.230, 0.056), 0.018), limb((0.160, 0.066), (0.290, 0.052), 0.0125),
          limb((0.290, 0.052), (0.400, 0.090), 0.0115), limb((0.395, 0.091), (0.490, 0.092), 0.020, 0.042, 0.008),
          knob(0.522, 0.092, (0.037, 0.036, 0.037), cut=True))
    g.add('brass_worn', 110, pin(0.160, 0.066, 0, 0.044, 0.0140), pin(0.290, 0.052, 0, 0.040, 0.0135), pin(0.398, 0.090, 0, 0.044, 0.0130))
    g.add('lens', 70, knob(0.488, 0.092, (0.020, 0.024, 0.020)))
    grip(g, 'shell_cream', 14)
    stock(g, 'shell_cream', high=0.070, pad='shell_mint')
    trigger(g, 'brass_worn', 0.048, 0.014)
    dial(g, 0.070, 0.062, 0.022, 0.015)
    dial(g, 0.020, 0.062, 0.022, 0.010)


@gun('rifle_g4', (0.620, 0.062), (0.060, 0.072, 0.016), (0.260, 0.036))
def walking_stick(g):
    """Straight as a cane, rubber foot, curved handle behind."""
    g.add('reserve_steel', 150, pipe(-0.100, 0.590, 0.062, 0.0155), bar(0.060, 0.056, (0.032, 0.170, 0.040), 0.010))
    g.add('rubber', 60, limb((0.580, 0.062), (0.615, 0.062), 0.0185, 0.0215), pipe(0.60, 0.65, 0.062, 0.006, cut=True))
    g.add('walnut', 170, *[limb((-0.115 - 0.085 * math.sin(a), 0.020 + 0.042 * math.cos(a)),
                                (-0.115 - 0.085 * math.sin(b), 0.020 + 0.042 * math.cos(b)), 0.0165, blend=0.004)
                           for a, b in ((i * 0.45, (i + 1) * 0.45) for i in range(7))])
    g.add('stamp', 60, pipe(0.36, 0.376, 0.062, 0.0172), pipe(0.386, 0.392, 0.062, 0.0172))
    grip(g, 'rubber', 14)
    magazine(g, 'reserve_steel', 0.110, 0.000, (0.022, 0.050, 0.090), 0)
    trigger(g)


# ---------- one of a kind ----------
@gun('unique_freezer', (0.360, 0.060), None, (0.240, 0.010))
def larder(g):
    """White enamel with a small door. The light goes out when it closes, probably."""
    g.add('enamel', 190, bar(0.090, 0.060, (0.110, 0.230, 0.120), 0.022), pipe(0.19, 0.340, 0.060, 0.030, round=0.010),
          pipe(0.32, 0.37, 0.060, 0.020, cut=True))
    g.add('silver', 90, bar(0.095, 0.062, (0.010, 0.160, 0.086), 0.006, right=0.057), half=False)
    g.add('chalk', 60, bar(0.095, 0.062, (0.010, 0.140, 0.068), 0.006, right=0.060), half=False)
    g.add('brass_worn', 60, limb((0.030, 0.080, 0.070), (0.030, 0.046, 0.070), 0.0062), half=False)
    g.add('sky', 80, pipe(0.345, 0.365, 0.060, 0.034, hollow=0.020), *[knob(0.352, 0.022, (0.004, 0.004, 0.016), x) for x in (-0.014, 0.006)])
    grip(g, 'shell_mint', 10, up=-0.030)
    trigger(g, 'brass_worn', 0.044, -0.016)
    dial(g, 0.060, 0.060, -0.057, 0.016)


@gun('unique_flamer', (0.420, 0.110), None, (0.230, 0.006))
def kettle(g):
    """Copper, with a spout. Do not lift the lid."""
    g.add('copper', 230, knob(0.080, 0.064, (0.066, 0.082, 0.064)), limb((0.130, 0.056), (0.260, 0.064), 0.026, 0.017, 0.02),
          limb((0.260, 0.064), (0.400, 0.112), 0.017, 0.0125, 0.012), limb((0.398, 0.111), (0.420, 0.117), 0.0155, 0.0175))
    g.add('brass_worn', 120, knob(0.080, 0.126, (0.034, 0.034, 0.010)), knob(0.080, 0.140, 0.0085), bar(0.225, 0.034, (0.030, 0.080, 0.020), 0.009))
    g.add('black', 100, *[limb((0.080 + 0.075 * math.cos(a), 0.118 + 0.062 * math.sin(a)), (0.080 + 0.075 * math.cos(b), 0.118 + 0.062 * math.sin(b)),
                               0.0068, blend=0.002) for a, b in ((i * 0.52, (i + 1) * 0.52) for i in range(6))])
    grip(g, 'walnut', 10, up=-0.034)
    trigger(g, 'brass_worn', 0.044, -0.018)
    dial(g, 0.110, 0.066, 0.060, 0.015)


@gun('unique_gravigun', (0.420, 0.062), None, (0.220, 0.012))
def porter(g):
    """Two brass arms and a luggage strap."""
    g.add('shell_pink', 170, bar(0.070, 0.060, (0.080, 0.220, 0.086), 0.026), pipe(0.17, 0.250, 0.060, 0.040, round=0.012))
    arm = [limb((0.230, 0.060, 0.040), (0.330, 0.060, 0.094), 0.0120, 0.0100), limb((0.330, 0.060, 0.094), (0.430, 0.060, 0.052), 0.0100, 0.0085),
           limb((0.430, 0.060, 0.052), (0.448, 0.060, 0.030), 0.0090, 0.0075)]
    g.add('brass_worn', 260, *[solid.mirror() for solid in arm])
    g.add('lens', 80, knob(0.262, 0.060, (0.028, 0.026, 0.028)))
    g.add('leather', 120, bar(0.070, 0.060, (0.088, 0.030, 0.094), 0.026), *[limb((0.02 + 0.05 * i, 0.106 + 0.020 * math.sin(i * 1.05)),
        (0.07 + 0.05 * i, 0.106 + 0.020 * math.sin((i + 1) * 1.05)), 0.0075) for i in range(3)])
    grip(g, 'shell_cream', 10, up=-0.026)
    trigger(g, 'brass_worn', 0.044, -0.008)
    dial(g, 0.120, 0.064, 0.040, 0.017)


@gun('unique_impulse_rifle', (0.560, 0.060), None, (0.270, 0.036))
def push_broom(g):
    """A wide flat head. Sweeps streets, and what stands on them."""
    g.add('oak', 110, pipe(-0.120, 0.460, 0.060, 0.0165))
    g.add('shell_mint', 170, bar(0.060, 0.058, (0.054, 0.190, 0.058), 0.022), bar(0.480, 0.060, (0.300, 0.056, 0.050), 0.016))
    g.add('lens', 130, bar(0.522, 0.060, (0.280, 0.050, 0.034), 0.006))
    g.add('brass_worn', 90, limb((0.420, 0.060), (0.470, 0.060, 0.090), 0.0062), pipe(0.430, 0.452, 0.060, 0.0235))
    grip(g, 'shell_cream', 12)
    stock(g, 'shell_mint', high=0.060, pad='rubber')
    trigger(g, 'brass_worn', 0.046, 0.012)
    dial(g, 0.090, 0.062, 0.027, 0.015)


@gun('unique_heavy_blaster', (0.420, 0.062), None, (0.250, 0.010))
def footlight(g):
    """A row of lenses, as at the edge of a stage."""
    g.add('shell_cream', 190, bar(0.120, 0.060, (0.066, 0.320, 0.074), 0.022), bar(0.330, 0.060, (0.190, 0.130, 0.070), 0.020, blend=0.02))
    for x in (0.0, 0.058):
        g.add('brass_worn', 90, pipe(0.385, 0.412, 0.060, 0.0270, right=x, hollow=0.0200), half=x == 0)
        g.add('lens', 60, knob(0.392, 0.060, (0.0205, 0.016, 0.0205), x), half=x == 0)
        if x:
            g.add('brass_worn', 90, pipe(0.385, 0.412, 0.060, 0.0270, right=-x, hollow=0.0200), half=False)
            g.add('lens', 60, knob(0.392, 0.060, (0.0205, 0.016, 0.0205), -x), half=False)
    g.add('velvet', 60, bar(0.330, 0.098, (0.194, 0.134, 0.010), 0.004))
    grip(g, 'shell_pink', 10, up=-0.020)
    stock(g, 'shell_cream', high=0.066, pad='shell_pink')
    trigger(g, 'brass_worn', 0.044, 0.000)
    dial(g, 0.110, 0.062, 0.033, 0.016)


@gun('unique_dance_gun', (0.360, 0.120), None, (0.220, 0.012))
def bandleader(g):
    """A small gramophone horn. Resistance is out of step."""
    g.add('shell_pink', 140, bar(0.070, 0.052, (0.074, 0.200, 0.066), 0.020))
    g.add('brass_worn', 280, limb((0.140, 0.070), (0.220, 0.088), 0.0125, 0.0185, 0.01), limb((0.220, 0.088), (0.355, 0.120), 0.0180, 0.076, 0.008),
          knob(0.392, 0.130, (0.070, 0.066, 0.070), cut=True))
    g.add('black', 90, bar(0.050, 0.092, (0.110, 0.110, 0.007), 0.003))
    g.add('red', 40, bar(0.050, 0.097, (0.036, 0.036, 0.006), 0.003))
    grip(g, 'shell_mint', 10, up=-0.024)
    trigger(g, 'brass_worn', 0.044, -0.004)
    dial(g, 0.100, 0.052, 0.037, 0.015)


@gun('unique_void_emitter', (0.330, 0.064), None, (0.200, 0.020))
def moth(g):
    """Dark wings, and a hole in the middle that one should not look into."""
    ring = [limb((0.300, 0.064 + 0.046 * math.cos(a), 0.046 * math.sin(a)), (0.300, 0.064 + 0.046 * math.cos(b), 0.046 * math.sin(b)), 0.0125,
                 blend=0.002) for a, b in ((i * 0.5236, (i + 1) * 0.5236) for i in range(12))]
    g.add('plum', 220, *ring, half=False)
    g.add('violet', 170, limb((0.20, 0.074, -0.03), (0.070, 0.150, -0.130), 0.040, 0.016, 0.01, (1, 1, 0.26)),
          limb((0.17, 0.060, -0.03), (0.060, 0.060, -0.105), 0.032, 0.014, 0.01, (1, 1, 0.26)))
    g.add('coal', 130, limb((-0.040, 0.060), (0.240, 0.064), 0.0290, 0.0215), knob(0.262, 0.066, (0.022, 0.026, 0.022)))
    g.add('lens', 50, knob(0.200, 0.086, 0.0085, 0.014), limb((0.26, 0.086, -0.010), (0.330, 0.130, -0.034), 0.0030))
    grip(g, 'plum', 12)
    trigger(g, 'brass_worn', 0.046, 0.010)
    dial(g, 0.030, 0.064, 0.029, 0.012)


@gun('unique_heat_ray', (0.380, 0.060), None, (0.240, 0.008))
def sunday_roast(g):
    """An oven window, and something nearly done."""
    g.add('shell_cream', 200, bar(0.090, 0.060, (0.120, 0.230, 0.130), 0.020), limb((0.20, 0.060), (0.350, 0.060), 0.040, 0.026, 0.012),
          pipe(0.34, 0.40, 0.060, 0.016, cut=True))
    g.add('gunmetal', 70, bar(0.095, 0.064, (0.010, 0.150, 0.084), 0.010, right=0.061), half=False)
    g.add('lamp_glass', 50, bar(0.095, 0.066, (0.010, 0.120, 0.056), 0.008, right=0.064), half=False)
    g.add('rust', 60, limb((0.080, 0.056, 0.069), (0.112, 0.060, 0.069), 0.016, 0.010, squash=(0.3, 1, 1)), half=False)
    g.add('copper', 110, *[pipe(f, f + 0.012, 0.060, 0.048 - (f - 0.20) * 0.10) for f in (0.225, 0.255, 0.285, 0.315)])
    grip(g, 'shell_pink', 10, up=-0.034)
    trigger(g, 'brass_worn', 0.044, -0.020)
    dial(g, 0.150, 0.060, -0.062, 0.016)
    dial(g, 0.090, 0.060, -0.062, 0.016)


@gun('unique_aerostats', (0.440, 0.062), None, (0.250, 0.020))
def party_pump(g):
    """Fires lift balloons. The first one is already on."""
    g.add('shell_mint', 170, pipe(-0.060, 0.260, 0.060, 0.038, round=0.012), pipe(0.26, 0.400, 0.060, 0.017))
    g.add('brass_worn', 110, pipe(0.075, 0.090, 0.060, 0.0405), pipe(0.200, 0.215, 0.060, 0.0405), limb((-0.060, 0.060), (-0.180, 0.060), 0.0082),
          limb((-0.180, 0.060, -0.050), (-0.180, 0.060, 0.050), 0.0115))
    g.add('coral', 130, knob(0.448, 0.068, (0.046, 0.052, 0.046)), limb((0.395, 0.060), (0.410, 0.062), 0.0105, 0.0135))
    grip(g, 'shell_cream', 10)
    trigger(g, 'brass_worn', 0.046, 0.004)
    dial(g, 0.150, 0.064, 0.037, 0.016)


# ---------- heavy ----------
@gun('heavy_rpg', (0.620, 0.110), None, (0.220, 0.000))
def parcel_post(g):
    """A tube with a label. Signed for."""
    g.add('rust', 90, limb((0.585, 0.110), (0.680, 0.110), 0.040, 0.012))
    g.part('Round')
    g.add('reserve_steel', 200, pipe(-0.480, 0.600, 0.110, 0.052, round=0.006), pipe(0.560, 0.620, 0.110, 0.060, round=0.008),
          pipe(-0.500, -0.440, 0.110, 0.062, round=0.008), pipe(0.30, 0.70, 0.110, 0.045, cut=True), pipe(-0.6, -0.40, 0.110, 0.045, cut=True))
    g.add('sand', 70, bar(0.160, 0.110, (0.010, 0.190, 0.070), 0.004, right=0.052), half=False)
    g.add('red', 40, bar(0.210, 0.128, (0.010, 0.040, 0.024), 0.003, right=0.055), bar(0.130, 0.100, (0.010, 0.090, 0.008), 0.002, right=0.055),
          half=False)
    g.add('rubber', 140, bar(-0.110, 0.062, (0.060, 0.160, 0.030), 0.012), bar(0.220, 0.020, (0.034, 0.044, 0.110), 0.012, 8))
    grip(g, 'rubber', 10)
    trigger(g, forward=0.046, up=0.030)


@gun('heavy_grenade_launcher', (0.470, 0.100), (0.150, 0.080, 0.060), (0.300, 0.000))
def grenade_launcher(g):
    """A drum of six, each with an orange nose."""
    chambers = [(0.060 + 0.040 * math.cos(i * math.pi / 3), 0.040 * math.sin(i * math.pi / 3)) for i in range(4)]
    g.add('reserve_steel', 220, pipe(0.21, 0.47, 0.100, 0.029), pipe(0.43, 0.49, 0.100, 0.021, cut=True), bar(0.030, 0.066, (0.044, 0.110, 0.090), 0.010),
          bar(0.150, 0.132, (0.026, 0.260, 0.016), 0.004))
    g.add('gunmetal', 220, pipe(0.085, 0.205, 0.060, 0.040), *[pipe(0.085, 0.205, up, 0.024, right=right) for up, right in chambers])
    g.add('tab', 120, *[knob(0.205, up, 0.016, right) for up, right in chambers[1:]])
    g.add('rubber', 70, bar(0.300, 0.025, (0.030, 0.040, 0.115), 0.010))
    grip(g, 'rubber')
    stock(g, 'reserve_steel', pad='rubber')
    trigger(g, forward=0.044, up=0.004)
    stamp(g, 0.050, 0.076, 0.0225)
    stamp(g, 0.050, 0.076, -0.0225)


@gun('heavy_machine_gun', (0.820, 0.066), (0.090, 0.080, 0.036), (0.220, 0.130))
def night_bus(g):
    """Long, with a number plate. Comes every ten minutes, then all at once."""
    g.add('reserve_steel', 230, bar(0.100, 0.060, (0.070, 0.340, 0.090), 0.010), pipe(0.26, 0.800, 0.066, 0.0150),
          pipe(0.30, 0.640, 0.066, 0.0260, round=0.006), pipe(0.770, 0.820, 0.066, 0.022), pipe(0.80, 0.84, 0.066, 0.010, cut=True))
    g.add('stamp', 60, bar(-0.074, 0.060, (0.064, 0.008, 0.034), 0.003), bar(0.274, 0.086, (0.060, 0.008, 0.020), 0.003))
    g.add('lamp_glass', 90, *[bar(f, 0.072, (0.008, 0.040, 0.028), 0.005, right=0.035) for f in (0.000, 0.056, 0.112, 0.168)])
    g.add('rubber', 110, bar(0.110, -0.030, (0.110, 0.130, 0.100), 0.014), limb((0.180, 0.132), (0.290, 0.132), 0.0110),
          limb((0.180, 0.132), (0.190, 0.100), 0.0080), limb((0.290, 0.132), (0.280, 0.100), 0.0080))
    grip(g, 'rubber', 10, up=-0.030)
    trigger(g, forward=0.044, up=-0.004)
    stock(g, 'reserve_steel', back=-0.235, pad='rubber')


@gun('heavy_minigun', (0.660, 0.030), (0.060, 0.020, 0.070), (0.160, 0.150))
def applause(g):
    """Six barrels, clapping."""
    barrels = [pipe(0.20, 0.660, 0.030 + 0.034 * math.cos(a), 0.0105, right=0.034 * math.sin(a)) for a in (i * math.pi / 3 for i in range(6))]
    g.add('gunmetal', 330, *barrels, half=False)
    g.add('reserve_steel', 120, pipe(0.330, 0.352, 0.030, 0.0500), pipe(0.560, 0.582, 0.030, 0.0500))
    g.part('Barrels')
    g.add('reserve_steel', 110, pipe(-0.040, 0.200, 0.030, 0.068, round=0.014))
    g.add('rubber', 150, limb((0.060, 0.150), (0.220, 0.150), 0.0130), limb((0.070, 0.150), (0.080, 0.090), 0.0095),
          limb((0.210, 0.150), (0.190, 0.090), 0.0095), bar(-0.060, 0.010, (0.070, 0.050, 0.090), 0.014))
    g.add('brass_worn', 90, bar(0.080, -0.050, (0.090, 0.110, 0.060), 0.012))
    grip(g, 'rubber', 0, (0.032, 0.048, 0.100), -0.005)
    stamp(g, 0.140, 0.040, 0.066, 4)


@gun('heavy_plasma_cannon', (0.480, 0.040), None, (0.160, 0.150))
def kiln(g):
    """A ring of brick around something hot."""
    bricks = [bar(0.270, 0.040 + 0.074 * math.cos(a), (0.056, 0.110, 0.050), 0.007, right=0.074 * math.sin(a))
              for a in (i * math.pi / 4 for i in range(8))]
    g.add('rust', 420, *bricks, half=False)
    g.add('lamp_glass', 110, pipe(0.200, 0.360, 0.040, 0.050, round=0.010))
    g.add('shell_cream', 210, pipe(-0.060, 0.200, 0.040, 0.062, round=0.020), limb((0.330, 0.040), (0.450, 0.040), 0.048, 0.030, 0.01),
          pipe(0.40, 0.50, 0.040, 0.020, cut=True))
    g.add('copper', 110, pipe(0.452, 0.480, 0.040, 0.038, hollow=0.022), limb((0.060, 0.150), (0.200, 0.150), 0.0125),
          limb((0.070, 0.150), (0.080, 0.092), 0.0090), limb((0.190, 0.150), (0.190, 0.110), 0.0090))
    grip(g, 'shell_pink', 0, (0.032, 0.048, 0.100), -0.020)
    dial(g, 0.080, 0.050, 0.062, 0.018)
    dial(g, 0.020, 0.050, 0.062, 0.012)
