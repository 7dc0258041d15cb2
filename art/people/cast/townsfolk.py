"""Passers-by: twelve men and twelve women, each in another coat. The game also changes their colours."""
from people.cast.measures import MAN, ROUND, ROUND_WOMAN, SLIM, SMALL_WOMAN, STRONG, WOMAN, someone
from people.cast.registry import person
from people.clothes import arms, bare_legs, hood, jacket, shirt_collar, shoes, skirt, striped, top, trousers, trunk_skin
from people.gear import backpack, bib, buttons, neck_scarf, sash, shoulder_bag


# ---------- what they wear: every function takes its colours in the order in which one sees them ----------
def hoodie(who, colour, legs, shoe):
    top(who, colour, 0.925, sleeve=0.50, loose=0.013, hang=0.6, rib=colour, neck=1.494, slope=0.26)
    hood(who, colour)
    arms(who, who.skin, 0.46)
    trousers(who, legs, fade=legs.startswith('denim'))
    shoes(who, shoe, 'white')


def raincoat(who, colour, legs, shoe):
    jacket(who, colour, colour, 0.52, gap=-0.02, spread=0.10, hang=0.6, loose=0.017, collar='high', long=True, tris=1250)
    buttons(who, 'chalk', 0.86, 1.30, 4, 0.030)
    arms(who, who.skin, 0.46)
    trousers(who, legs, hem=0.20, tris=600, pockets=False)
    shoes(who, shoe, 'coal', 'boot', shaft=0.30)


def overcoat(who, colour, scarf, legs, shoe):
    jacket(who, colour, legs, 0.50, gap=0.012, spread=0.15, hang=0.5, loose=0.015, long=True, tris=1250)
    neck_scarf(who, scarf)
    arms(who, who.skin, 0.46)
    trousers(who, legs, tris=600, pockets=False)
    shoes(who, shoe, 'black', 'leather')


def jersey(who, stripes, legs, shoe):
    first = len(who.pieces)
    top(who, stripes, 0.925, sleeve=0.48, loose=0.009, hang=0.3, neck=1.484, slope=0.26)
    striped(who, first, upright=False)
    arms(who, who.skin, 0.44)
    trousers(who, legs, cuff='cream', fade=legs.startswith('denim'))
    shoes(who, shoe, 'white')


def suit(who, cloth, inner, shoe):
    jacket(who, cloth, inner, 0.86, gap=0.030, hang=0.4, loose=0.012, inner_neck=1.482, inner_slope=0.30)
    shirt_collar(who, inner)
    arms(who, who.skin, 0.46)
    trousers(who, cloth, wide=0.008, pockets=False)
    shoes(who, shoe, 'black', 'leather')


def bomber(who, colour, trim, inner, legs, shoe):
    jacket(who, colour, inner, 0.92, gap=0.030, trim=trim, collar='high', loose=0.014)
    arms(who, who.skin, 0.46)
    trousers(who, legs, fade=legs.startswith('denim'))
    shoes(who, shoe, 'white')


def knitwear(who, colour, collar, legs, shoe):
    top(who, colour, 0.935, sleeve=0.50, loose=0.010, hang=0.3, neck=1.484, slope=0.30, band=((1.24, 0.022, collar), (1.19, 0.010, collar)))
    shirt_collar(who, collar)
    arms(who, who.skin, 0.46)
    trousers(who, legs, belt='leather', wide=0.012)
    shoes(who, shoe, 'black', 'leather')


def painter(who, colour, inner, shoe):
    top(who, inner, 0.96, sleeve=0.24, loose=0.008, neck=1.478)
    arms(who, who.skin, 0.20)
    trousers(who, colour, hem=0.14, wide=0.016, rise=1.06, tris=820, cuff=inner)
    bib(who, colour)
    shoes(who, shoe, 'white')


def dress(who, colour, belt, shoe, hem=0.48):
    top(who, colour, 0.98, sleeve=0.22, loose=0.005, deep=0.05)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.18)
    skirt(who, colour, hem, flare=0.075, tris=480)
    sash(who, belt, 1.045, 0.018, 0.014, ends=False)
    bare_legs(who, who.skin)
    shoes(who, shoe, belt, 'pump')


def tunic(who, colour, legs, shoe):
    jacket(who, colour, 'cream', 0.46, gap=0.018, spread=0.05, hang=0.5, collar=None, long=True)
    arms(who, who.skin, 0.46)
    trousers(who, legs, wide=0.008, pockets=False)
    shoes(who, shoe, 'white')


def running(who, colour, legs, shoe):
    top(who, colour, 0.985, sleeve=0, loose=0.004, deep=0.03, folds=0.5, neck=1.440)
    arms(who, who.skin, -1, tris=260)
    trunk_skin(who, who.skin)
    trousers(who, legs, hem=0.13, wide=0.0, ankle=0.15, folds=0.35, stripe=colour, pockets=False)
    shoes(who, shoe, 'white')


def cardigan(who, colour, inner, lower, shoe):
    jacket(who, colour, inner, 0.86, gap=0.045, hang=0.5, loose=0.011, collar=None, trim=colour, inner_neck=1.45, inner_slope=0.5)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.46)
    skirt(who, lower, 0.46, flare=0.040)
    bare_legs(who, who.skin)
    shoes(who, shoe, 'leather', 'boot')


# ---------- who they are ----------
PEOPLE = dict(
    CivilianM=[
        (dict(body=MAN, skin='tan', iris='brown', style='curls', hair_colour='hair_black', smile=1.2), hoodie, ('moss', 'denim', 'white')),
        (dict(body={**MAN, **ROUND}, skin='peach', iris='blue', style='side', hair_colour='hair_brown', hat_=('souwester', 'oilskin', 'oilskin'),
              smile=1.2), raincoat, ('oilskin', 'navy', 'navy')),
        (dict(body=MAN, skin='umber', iris='brown', style='fade', hair_colour='hair_black', beard_=0.3, height=1.02), overcoat,
         ('camel', 'wine', 'coal', 'leather')),
        (dict(body={**MAN, **SLIM}, skin='olive', iris='green', style='swept', hair_colour='hair_dark'), jersey, ('stripe_navy', 'denim', 'navy')),
        (dict(body=MAN, skin='porcelain', iris='grey', style='side', hair_colour='hair_auburn', glasses_=('tanleather', True), height=1.01), suit,
         ('petrol', 'chalk', 'tanleather')),
        (dict(body={**MAN, **STRONG}, skin='ebony', iris='brown', style='buzz', hair_colour='hair_black', smile=1.3), bomber,
         ('mustard', 'black', 'white', 'denim_dark', 'mustard')),
        (dict(body=MAN, skin='peach', iris='blue', style='ring', hair_colour='hair_grey', beard_=0.8, age=0.7, belly=0.4, smile=1.3), knitwear,
         ('ship_green', 'cream', 'stone', 'leather')),
        (dict(body=MAN, skin='brown', iris='amber', style='locks', hair_colour='hair_black', hat_=('cap', 'white', 'white'), smile=1.2), painter,
         ('white', 'sky', 'grey')),
        (dict(body={**MAN, **SLIM}, skin='peach', iris='brown', style='messy', hair_colour='hair_blond', hat_=('headphones', 'coral', 'black')),
         hoodie, ('violet', 'coal', 'lime')),
        (dict(body=MAN, skin='olive', iris='grey', style='buzz', hair_colour='hair_grey', hat_=('flat_cap', 'suit', 'suit'), beard_=0, age=0.9,
              height=0.965), overcoat, ('suit', 'mustard', 'denim_dark', 'black')),
        (dict(body={**MAN, **ROUND}, skin='tan', iris='brown', style='swept', hair_colour='hair_dark', beard_=0.6, height=0.98), jersey,
         ('stripe_mustard', 'rust', 'leather')),
        (dict(body=MAN, skin='ebony', iris='brown', style='curls', hair_colour='hair_grey', glasses_=('black', False), age=0.5), bomber,
         ('rose', 'wine', 'chalk', 'navy', 'white')),
    ],
    CivilianW=[
        (dict(body=WOMAN, skin='umber', iris='amber', style='afro', hair_colour='hair_black'), dress, ('mustard', 'leather', 'rust')),
        (dict(body=WOMAN, skin='olive', iris='green', style='bob', hair_colour='hair_dark', hat_=('beret', 'wine', 'wine')), overcoat,
         ('wine', 'cream', 'coal', 'black')),
        (dict(body={**WOMAN, **ROUND_WOMAN}, skin='porcelain', iris='green', style='high_knot', hair_colour='hair_auburn', smile=1.3), hoodie,
         ('mint', 'denim', 'coral')),
        (dict(body=WOMAN, skin='tan', iris='brown', style=None, hair_colour='hair_black', hat_=('scarf', 'rose', 'rose'), eyes=1.10), tunic,
         ('petrol', 'sand', 'white')),
        (dict(body=WOMAN, skin='ebony', iris='brown', style='pony', hair_colour='hair_black', muscle=0.35, bust=0.4, height=0.97), running,
         ('coral', 'plum', 'lime')),
        (dict(body={**WOMAN, **SMALL_WOMAN}, skin='brown', iris='brown', style='curls', hair_colour='hair_grey', glasses_=('wine', True), age=0.9,
              smile=1.3), cardigan, ('violet', 'white', 'navy', 'wine')),
        (dict(body=WOMAN, skin='peach', iris='blue', style='long', hair_colour='hair_blond', height=0.98), raincoat, ('red', 'denim_dark', 'red')),
        (dict(body=WOMAN, skin='olive', iris='brown', style='wavy', hair_colour='hair_brown', glasses_=('tanleather', True)), cardigan,
         ('rust', 'cream', 'moss', 'tanleather')),
        (dict(body=WOMAN, skin='brown', iris='amber', style='braids', hair_colour='hair_black', smile=1.25), painter, ('denim', 'stone', 'yellow')),
        (dict(body=WOMAN, skin='porcelain', iris='grey', style='bun', hair_colour='hair_white', age=0.8, height=0.95), suit,
         ('navy', 'rose', 'navy')),
        (dict(body={**WOMAN, **ROUND_WOMAN}, skin='tan', iris='brown', style='wavy', hair_colour='hair_black'), dress,
         ('teal', 'cream', 'white', 0.40)),
        (dict(body=WOMAN, skin='peach', iris='green', style='pony', hair_colour='hair_auburn', hat_=('bobble', 'teal', 'cream')), bomber,
         ('cream', 'teal', 'black', 'denim', 'teal')),
    ],
)
CARRIED = {('CivilianM', 4): lambda who: shoulder_bag(who, 'tanleather', 'leather', out=0.030),
           ('CivilianM', 8): lambda who: backpack(who, 'coal', 'lime'),
           ('CivilianW', 7): lambda who: shoulder_bag(who, 'leather', 'tanleather', (0.07, 0.24, 0.18), 0.030)}
# The first of each also stand for people without a look of their own.
ALSO = {('CivilianM', 0): ['NPC/DefaultNPC'], ('CivilianW', 0): ['NPC/DefaultNPC'], ('CivilianM', 9): ['NPC/DefaultCowardNPC'],
        ('CivilianW', 5): ['NPC/DefaultCowardNPC']}


def dressed(kind, number, looks, outfit, colours):
    who = someone(**looks)
    outfit(who, *colours)
    if (kind, number) in CARRIED:
        CARRIED[kind, number](who)
    return who


for kind, people in PEOPLE.items():
    for number, row in enumerate(people):
        key = f'SkinType/{kind}/{number + 1}'
        person(key, *ALSO.get((kind, number), []), crowd=True)(lambda kind=kind, number=number, row=row: dressed(kind, number, *row))
