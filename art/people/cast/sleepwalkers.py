"""People who drank Lullade and work nights without knowing: night clothes, work gloves, muddy slippers, green lips.

They are victims, so nobody is ugly here.
"""
import numpy as np
from people.cast.law import CAP
from people.cast.measures import MAN, ROUND, ROUND_WOMAN, SLIM, SMALL_WOMAN, STRONG, WOMAN, someone
from people.cast.registry import person
from people.clothes import arms, bare_legs, collar_and_tie, jacket, shirt_collar, shoes, skirt, striped, top, trousers, trunk_skin, vest
from people.gear import buttons, pendant, sash


def sleepy(body, skin, iris, style, hair_colour, hat_=None, **more):
    return someone(body, skin, iris, style, hair_colour, hat_, lip_colour='lip_green', brow_tilt=-0.07, eyes=more.pop('wide', 0.94),
                   smile=more.pop('smile', 0.75), **more)


def bottoms(who, colour, cuff=None):
    first = len(who.pieces)
    trousers(who, colour, wide=0.014, ankle=1.2, pockets=False, cuff=cuff)
    if colour.startswith('stripe'):
        for piece in who.pieces[first:]:
            piece.tint = lambda V: 0.5 + V[:, 0] / 0.56


def work_hands(who, start=0.46):
    """Work gloves up to the wrist."""
    arms(who, who.skin if start < 0.4 else 'tanleather', start, glove='tanleather', cut_at=0.49)


def slippers(who, colour):
    """They have been out all night."""
    first = len(who.pieces)
    shoes(who, colour, 'mud', 'slipper')
    who.repaint(first, lambda V: V[:, 2] - 0.030 - 0.012 * abs(V[:, 0] * 40 % 2 - 1), 'mud')


def pyjamas(who, cloth, trim, slipper):
    first = len(who.pieces)
    top(who, cloth, 0.90, sleeve=0.49, loose=0.013, hang=0.8, deep=0.05, neck=1.475)
    striped(who, first)
    shirt_collar(who, trim)
    trunk_skin(who, who.skin)
    buttons(who, trim, 1.00, 1.34, 4, 0.022)
    work_hands(who)
    bottoms(who, cloth, trim)
    slippers(who, slipper)
    return who


@person('SkinType/Zombie1', 'NPC/Undead/Walker')
def striped_sleeper():
    return pyjamas(sleepy(MAN, 'peach', 'blue', 'messy', 'hair_brown', ('nightcap', 'stripe_blue', 'denim')), 'stripe_blue', 'denim', 'towel')


@person('SkinType/Zombie1/2', 'NPC/Undead/Walker')
def round_striped_sleeper():
    return pyjamas(sleepy({**MAN, **ROUND}, 'umber', 'brown', 'buzz', 'hair_black', ('sleep_mask', 'wine', 'coal'), beard_=0.5), 'stripe_rose',
                   'wine', 'wine')


@person('SkinType/Zombie1/3', 'NPC/Undead/Walker')
def small_striped_sleeper():
    return pyjamas(sleepy({**WOMAN, **SMALL_WOMAN}, 'olive', 'green', 'braids', 'hair_dark', ('sleep_mask', 'violet', 'coal')), 'stripe_mint',
                   'green', 'rose')


def dressing_gown(who, gown, trim, cloth, slipper):
    jacket(who, gown, cloth, 0.42, gap=0.020, spread=0.18, hang=0.5, loose=0.020, collar='lapel', trim=trim, long=True, tris=1250)
    trunk_skin(who, who.skin)
    sash(who, trim, 1.03, out=0.032)
    work_hands(who)
    bottoms(who, cloth)
    slippers(who, slipper)
    return who


@person('SkinType/Zombie2', 'NPC/Undead/Slow')
def sleeper_in_gown():
    return dressing_gown(sleepy(MAN, 'tan', 'grey', 'ring', 'hair_grey', age=0.7, beard_=0, glasses_=('tanleather', True)), 'claret', 'gold',
                         'stripe_grey', 'camel')


@person('SkinType/Zombie2/2', 'NPC/Undead/Slow')
def sleeper_in_towelling():
    who = sleepy({**WOMAN, **ROUND_WOMAN}, 'porcelain', 'blue', 'high_knot', 'hair_blond', ('sleep_mask', 'rose', 'white'), age=0.3)
    return dressing_gown(who, 'towel', 'white', 'stripe_coral', 'coral')


@person('SkinType/Zombie3', 'NPC/Undead/Runner')
def sleeper_from_the_office():
    """Fell asleep at the desk: shirt half out, tie over the shoulder."""
    who = sleepy({**MAN, **SLIM}, 'brown', 'brown', 'curls', 'hair_black', glasses_=('black', False))
    top(who, 'sky', 0.90, sleeve=0.49, loose=0.011, hang=0.5, neck=1.482, slope=0.30)
    collar_and_tie(who, 'sky', 'bottle')
    work_hands(who)
    trousers(who, 'suit', cuff='mud')
    slippers(who, 'bottle')
    return who


@person('SkinType/Zombie3/2', 'NPC/Undead/Runner')
def sleeper_from_the_bank():
    who = sleepy(WOMAN, 'tan', 'amber', 'wavy', 'hair_dark', ('sleep_mask', 'petrol', 'coal'))
    jacket(who, 'petrol', 'cream', 0.865, gap=0.045, hang=0.5, loose=0.012)
    trunk_skin(who, who.skin)
    work_hands(who)
    skirt(who, 'petrol', 0.50, flare=0.015, pleats=0)
    bare_legs(who, who.skin)
    slippers(who, 'mustard')
    return who


def night_shirt(who, cloth, trim, slipper, hem=0.46):
    first = len(who.pieces)
    top(who, cloth, 0.93, sleeve=0.47, loose=0.012, hang=0.8, neck=1.485, slope=0.28, tris=900)
    skirt(who, cloth, hem, rise=0.99, flare=0.045, pleats=6)
    if cloth.startswith('stripe'):
        striped(who, first)
    shirt_collar(who, trim)
    buttons(who, trim, 1.16, 1.38, 3, 0.020)
    work_hands(who, 0.43)
    bare_legs(who, who.skin)
    slippers(who, slipper)
    return who


@person('SkinType/Zombie4')
def sleeper_in_night_shirt():
    return night_shirt(sleepy({**MAN, **ROUND}, 'porcelain', 'blue', 'ring', 'hair_white', ('nightcap', 'white', 'red'), beard_=0, age=0.9), 'white',
                       'red', 'green')


@person('SkinType/Zombie4/2')
def sleeper_in_night_dress():
    return night_shirt(sleepy(WOMAN, 'ebony', 'brown', 'afro', 'hair_black'), 'stripe_mint', 'green', 'towel', 0.40)


@person('SkinType/ZombieSpit', 'NPC/Undead/Spitter', 'NPC/Undead/Acid')
def sleeper_with_fizz():
    """Drank too much: green down the front, cheeks full."""
    who = sleepy({**MAN, **ROUND}, 'olive', 'green', 'messy', 'hair_auburn', cheeks=1.35, face=1.12, smile=0.5)
    first = len(who.pieces)
    pyjamas(who, 'stripe_mint', 'bottle', 'bottle')
    drip = lambda V: np.abs(V[:, 0] + 0.008 * np.sin(V[:, 2] * 55)) - 0.034 + 0.20 * (1.43 - V[:, 2])
    who.repaint(first, lambda V: np.maximum(drip(V), V[:, 1] + 0.03), 'fizz')
    return who


@person('NPC/Undead/Police')
def constable_off_duty():
    """He found his cap and his whistle without waking."""
    who = pyjamas(sleepy({**MAN, **STRONG}, 'olive', 'brown', 'buzz', 'hair_dark', CAP, beard_=0), 'stripe_blue', 'police', 'police_dark')
    pendant(who, 'whistle', 'brass', 'brass')
    return who


@person('Boss/Zombie')
def shift_leader():
    """The night foreman: half as tall again as anybody, in a safety vest over his pyjamas."""
    who = sleepy({**MAN, **STRONG}, 'peach', 'grey', 'buzz', 'hair_dark', ('hardhat', 'yellow', 'yellow'), beard_=0.8, height=1.55, chest=1.26,
                 arm=1.36, neck=1.25, waist=1.16, belly=0.5,
                 wider=0.030, jaw=1.2, brow=1.4)
    first = len(who.pieces)
    top(who, 'stripe_blue', 0.90, sleeve=0.30, loose=0.010, hang=0.6, neck=1.49, slope=0.27)
    striped(who, first)
    vest(who, 'orange', 0.96, 1.46, 0.026, 0.155, open_=0.020, trim='silver', stripes=(1.10, 1.25), tris=460, hang=0.6)
    arms(who, who.skin, 0.26, glove='tanleather', cut_at=0.42)
    bottoms(who, 'stripe_blue', 'denim')
    slippers(who, 'camel')
    pendant(who, 'whistle', 'coal', 'brass')
    return who
