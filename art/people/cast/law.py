"""The Halyard Constabulary. From afar one tells by the colour whom they have sent: light shirts, yellow vests, navy with shields, white helmets on
black, and at last orange armour. Nobody shoots before the second form."""
from people.cast.measures import MAN, STRONG, WOMAN, someone
from people.cast.registry import person
from people.clothes import arms, collar_and_tie, knee_pad, shoes, shoulder_pad, slab, top, trousers, vest
from people.gear import epaulettes, holster, jetpack, pendant, pouches, shield

CAP = ('police', 'police', 'police_dark')


def uniform(who, sleeve=0.20, coat='sky'):
    """Shirt, tie, whistle and a belt full of small leather boxes."""
    top(who, coat, 0.985, sleeve=sleeve, neck=1.482, slope=0.30)
    collar_and_tie(who, 'police_dark', 'police_dark')
    epaulettes(who, 'police_dark')
    arms(who, who.skin, sleeve - 0.04)
    trousers(who, 'police_dark', belt='black', stripe='police')
    shoes(who, 'black', 'black', 'leather')
    pouches(who, 'black')
    holster(who)
    return who


def patrol(who, stripes=(1.12,), colour='police_dark'):
    """A vest with a reflecting band over the uniform."""
    uniform(who, 0.50, 'police')
    vest(who, colour, 0.985, 1.46, 0.026, 0.150, open_=0.008, trim='silver', stripes=stripes, tris=420, folds=0.1)
    pendant(who, 'whistle', 'brass', 'brass')
    return who


def armoured(who, band='police', cloth='police_dark', plates='armour'):
    """Response gear: plates on chest, shoulders and knees."""
    top(who, cloth, 0.955, sleeve=0.50, loose=0.009, neck=1.495, slope=0.25, tris=900)
    vest(who, plates, 0.965, 1.475, 0.034, 0.155, hole=0.066, trim=band, stripes=(1.315,), tris=520, folds=0)
    arms(who, 'black', 0.45)
    trousers(who, cloth, hem=0.19, wide=0.014, belt='black', knees=plates)
    shoes(who, 'black', 'black', 'boot', shaft=0.235)
    for x in (0.045, 0.115):
        slab(who, 'coal', (x, -0.165, 1.10), (0.058, 0.040, 0.095), 44)
    shoulder_pad(who, plates)
    knee_pad(who, plates)
    pouches(who, 'black')
    return who


@person('NPC/Police1Weak', 'SkinType/Police')
def constable():
    who = uniform(someone(MAN, 'peach', 'blue', 'side', 'hair_brown', CAP, cheeks=1.06, smile=1.1, height=0.99))
    pendant(who, 'whistle', 'brass', 'brass')
    return who


@person('NPC/Police2Weak', 'SkinType/Police')
def young_constable():
    who = uniform(someone(WOMAN, 'olive', 'brown', 'low_knot', 'hair_dark', CAP, muscle=0.25, chest=0.94, arm=0.88, height=0.975))
    pendant(who, 'whistle', 'brass', 'brass')
    return who


@person('NPC/Police1Strong')
def senior_constable():
    return patrol(someone({**MAN, **STRONG}, 'umber', 'brown', 'fade', 'hair_black', CAP, beard_=0, age=0.4, smile=0.7), colour='yellow')


@person('NPC/Police2Strong')
def tall_senior_constable():
    return patrol(someone(WOMAN, 'porcelain', 'grey', 'bun', 'hair_auburn', CAP, muscle=0.4, chest=0.97, arm=0.94, height=1.0, jaw=1.0, smile=0.7),
                  colour='yellow')


@person('NPC/PoliceSMG')
def patrol_officer():
    return patrol(someone(MAN, 'tan', 'brown', 'buzz', 'hair_black', ('cap', 'police_dark', 'police_dark'), smile=0.8))


@person('NPC/Police/Shotgun')
def patrol_officer_with_moustache():
    return patrol(someone({**MAN, **STRONG}, 'peach', 'grey', 'buzz', 'hair_blond', ('cap', 'police_dark', 'police_dark'), beard_=0, smile=0.8,
                          belly=0.3))


@person('NPC/Police/MachineGun')
def heavy_officer():
    return armoured(someone(WOMAN, 'brown', 'amber', None, 'hair_black', ('helmet', 'tab', 'black'), muscle=0.5, arm=1.0, height=1.03), 'black', 'coal', 'tab')


@person('NPC/PoliceSwat1')
def response_officer():
    return armoured(someone({**MAN, **STRONG}, 'tan', 'grey', None, 'hair_dark', ('helmet', 'chalk', 'black'), height=1.02, smile=0.5), 'chalk', 'black')


@person('NPC/PoliceStrongDistanceAttack')
def marksman():
    who = someone(WOMAN, 'ebony', 'brown', 'buzz', 'hair_black', ('cap', 'chalk', 'red'), glasses_=('glass', False), muscle=0.4, arm=0.92,
                  height=0.99)
    return armoured(who, 'red', 'black')


@person('NPC/PoliceWithLaucher')
def launcher_officer():
    who = armoured(someone({**MAN, **STRONG}, 'olive', 'brown', 'buzz', 'hair_dark', ('headphones', 'black', 'tab'), beard_=0.5, height=1.03),
                   'black', 'coal', 'tab')
    for x in (-0.09, -0.03, 0.03, 0.09):
        slab(who, 'mustard', (x, -0.172, 1.19), (0.034, 0.034, 0.075), 30, 0.014, pair=False)
    return who


@person('NPC/PoliceWithShield')
def shield_officer():
    who = armoured(someone({**MAN, **STRONG}, 'brown', 'brown', None, 'hair_black', ('helmet', 'police_dark', 'black'), height=1.01, smile=0.6))
    shield(who, 'police_dark', 'chalk')
    return who


@person('NPC/PoliceWithJetpack')
def sky_constable():
    who = someone(WOMAN, 'peach', 'green', 'low_knot', 'hair_blond', ('steel_helmet', 'police', 'black'), glasses_=('glass', True), muscle=0.3,
                  arm=0.90, height=0.98)
    top(who, 'police', 0.955, sleeve=0.50, loose=0.010, neck=1.495, slope=0.25, rib='police_dark', tris=950)
    arms(who, 'black', 0.45)
    trousers(who, 'police', hem=0.19, wide=0.010, belt='black', knees='police_dark')
    shoes(who, 'black', 'black', 'boot', shaft=0.235)
    jetpack(who, 'chalk', 'police')
    return who
