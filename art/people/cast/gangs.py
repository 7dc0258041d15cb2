"""The gangs, told apart by colour from 50 m. Gulls: white, grey and one yellow thing. Plimsolls: long dark coats with a red line, white canvas shoes.
Understudies: purple velvet and half a costume. The Committee: grey three-piece suits, folders, reading glasses."""
import numpy as np
from people.cast.measures import MAN, ROUND, SLIM, STRONG, WOMAN, someone
from people.cast.registry import person
from people.clothes import arms, bare_legs, collar_and_tie, hood, jacket, shoes, skirt, slab, striped, top, trousers
from people.gear import bow_tie, half_mask, neck_scarf, pendant, pinned, ruff, sash, shoulder_bag


# ---------- Gulls ----------
def gull(who, jumper='gull', legs='grey', shoe='white'):
    top(who, jumper, 0.925, sleeve=0.50, loose=0.012, hang=0.5, rib='grey', neck=1.494, slope=0.26, band=((1.27, 0.030, 'ash'),))
    arms(who, who.skin, 0.46)
    trousers(who, legs, wide=0.010, cuff='ash', pockets=False)
    shoes(who, shoe, 'grey')
    return who


@person('NPC/StreetGangster1', 'SkinType/Gangster')
def gull_with_beanie():
    who = gull(someone({**MAN, **SLIM}, 'peach', 'grey', 'messy', 'hair_blond', ('beanie', 'yellow', 'yellow'), brow_tilt=0.05, height=0.98))
    hood(who, 'gull', 'grey')
    return who


@person('SkinType/Gangster/2')
def gull_with_bag():
    who = gull(someone(WOMAN, 'brown', 'amber', 'high_knot', 'hair_black', brow_tilt=0.05, smile=0.8, height=0.97), 'ash', 'white')
    shoulder_bag(who, 'yellow', 'grey', out=0.032)
    return who


@person('SkinType/Gangster/3')
def gull_with_scarf():
    who = someone({**MAN, **STRONG}, 'tan', 'brown', 'buzz', 'hair_black', brow_tilt=0.06, smile=0.6, beard_=0.4)
    jacket(who, 'gull', 'ash', 0.905, gap=0.030, trim='grey', collar='high', loose=0.013)
    arms(who, who.skin, 0.46)
    trousers(who, 'grey', hem=0.18, wide=0.010, knees='ash')
    shoes(who, 'white', 'grey', 'boot')
    neck_scarf(who, 'yellow')
    return who


@person('NPC/StreetGangster1Teammate')
def tuppence():
    """Ex-Gull: keeps the yellow boots and counts her change. The changer hangs at her belt, a two-penny piece on her back."""
    who = someone(WOMAN, 'porcelain', 'green', 'braids', 'hair_auburn', ('bandana', 'yellow', 'yellow'), cheeks=1.08, smile=1.25, height=0.95,
                  eyes=1.10)
    first = len(who.pieces)
    jacket(who, 'teal', 'gull', 0.93, sleeve=0.46, gap=0.040, trim='gull', collar='high')
    coin = lambda V: np.hypot(V[:, 0], V[:, 2] - 1.255) + np.where(V[:, 1] > 0, 0, 1)
    who.repaint(first, lambda V: coin(V) - 0.082, 'gull', edge=0.008)
    who.repaint(first, lambda V: coin(V) - 0.066, 'yellow', edge=0.008)
    arms(who, who.skin, 0.42)
    trousers(who, 'denim', hem=0.19, ankle=0.6, fade=1, belt='leather')
    shoes(who, 'yellow', 'grey', 'boot')
    pendant(who, 'stethoscope', 'yellow', 'yellow', out=0.034)
    for x in (-0.105, -0.081, -0.057, -0.033):
        pinned(who, 'brass', x, 0.960, (0.021, 0.026, 0.088), r=0.006)
    return who


# ---------- Plimsolls ----------
def plimsoll(who, coat='navy', hem=0.44):
    first = len(who.pieces)
    jacket(who, coat, 'white', hem, gap=-0.010, spread=0.12, hang=0.5, collar='high', long=True, inner_neck=1.482, inner_slope=0.30, tris=1300)
    # One red line at chest height, like the mark on a ship's side.
    who.repaint(first, lambda V: np.maximum(np.abs(V[:, 2] - 1.255) - 0.011, who.arm_at(V) - 0.30), 'red')
    arms(who, who.skin, 0.46)
    trousers(who, 'coal', wide=0.004, ankle=0.7, pockets=False, tris=600)
    shoes(who, 'white', 'cream')
    return who


@person('NPC/StreetGangster2', 'SkinType/Yakuza')
def plimsoll_with_trilby():
    return plimsoll(someone(MAN, 'olive', 'brown', 'side', 'hair_black', ('trilby', 'navy', 'red'), smile=0.7, height=1.02))


@person('SkinType/Yakuza/2')
def plimsoll_with_bob():
    return plimsoll(someone(WOMAN, 'ebony', 'brown', 'bob', 'hair_black', smile=0.7, height=0.99), 'coal')


@person('SkinType/Yakuza/3')
def broad_plimsoll():
    return plimsoll(someone({**MAN, **STRONG}, 'peach', 'blue', 'swept', 'hair_grey', beard_=0.3, age=0.6, smile=0.6, height=1.03), 'petrol')


@person('NPC/StreetGangster2CowardTeammate')
def fitch():
    """Ex-Plimsoll: a coat that is too large for somebody who hides well, and the list of every sack in its pocket."""
    who = someone({**MAN, **SLIM}, 'tan', 'grey', 'curls', 'hair_dark', glasses_=('black', True), eyes=1.10, brow=1.2, brow_tilt=-0.06, smile=0.9,
                  height=0.955, nose=1.12)
    plimsoll(who, 'slate_dark', 0.36)
    neck_scarf(who, 'mustard', ends=False)
    pinned(who, 'chalk', 0.086, 1.330, (0.066, 0.014, 0.090))
    for z in (1.318, 1.334, 1.350):
        pinned(who, 'slate', 0.086, z, (0.046, 0.006, 0.005))
    pinned(who, 'yellow', 0.042, 1.335, (0.010, 0.016, 0.090))
    return who


# ---------- Understudies ----------
@person('NPC/StreetGangster3')
def understudy_prince():
    who = someone(MAN, 'brown', 'amber', 'locks', 'hair_black', ('beret', 'gold', 'velvet'), smile=1.0, brow_tilt=0.04, brow=1.2)
    half_mask(who, 'gold')
    top(who, 'velvet', 0.86, sleeve=0.50, loose=0.014, hang=0.4, rib='gold', neck=1.494, slope=0.24)
    ruff(who, 'white')
    arms(who, who.skin, 0.46)
    trousers(who, 'black', hem=0.45, wide=0.020, cuff='gold', pockets=False)
    bare_legs(who, 'white', 0.50)
    shoes(who, 'velvet', 'gold', 'leather')
    return who


@person('NPC/StreetGangster3/2')
def understudy_queen():
    who = someone(WOMAN, 'peach', 'green', 'wavy', 'hair_pink', smile=0.9, brow_tilt=0.05, height=0.985)
    half_mask(who, 'white')
    jacket(who, 'velvet', 'black', 0.46, gap=0.045, hang=0.3, trim='gold', collar='high', long=True)
    arms(who, who.skin, 0.46)
    trousers(who, 'black', hem=0.20, wide=0.0, ankle=0.4, pockets=False)
    shoes(who, 'violet', 'gold', 'boot')
    sash(who, 'gold')
    return who


@person('NPC/StreetGangster3/3')
def understudy_villain():
    who = someone({**MAN, **ROUND}, 'umber', 'brown', 'fade', 'hair_black', ('top_hat', 'velvet', 'gold'), beard_=0, smile=0.8, brow_tilt=0.06)
    jacket(who, 'velvet', 'white', 0.80, gap=0.030, waistcoat='gold', inner_neck=1.482, inner_slope=0.30)
    bow_tie(who, 'black')
    arms(who, 'white', 0.46)
    trousers(who, 'black', wide=0.006, stripe='velvet', pockets=False)
    shoes(who, 'black', 'white', 'leather')
    return who


# ---------- the Committee ----------
def three_piece(who, cloth='suit', tie='claret', shoe='black', length=0.865, collar='lapel'):
    jacket(who, cloth, 'chalk', length, gap=0.026, spread=0.15, loose=0.011, collar=collar, waistcoat=cloth, inner_neck=1.482, inner_slope=0.30)
    collar_and_tie(who, 'chalk', tie)
    arms(who, who.skin, 0.46)
    trousers(who, cloth, wide=0.006, pockets=False)
    shoes(who, shoe, 'black', 'leather')
    return who


@person('NPC/Mafia1', 'SkinType/Mafia')
def committee_member():
    return three_piece(someone({**MAN, **ROUND}, 'olive', 'brown', 'ring', 'hair_grey', glasses_=('steel', True), age=0.6, smile=0.5))


@person('NPC/Mafia2', 'SkinType/Mafia/2')
def committee_treasurer():
    who = someone(WOMAN, 'tan', 'grey', 'low_knot', 'hair_grey', glasses_=('black', False), age=0.5, smile=0.6, height=0.96)
    jacket(who, 'suit', 'chalk', 0.865, gap=0.026, spread=0.15, loose=0.010, waistcoat='suit', inner_neck=1.482, inner_slope=0.30)
    collar_and_tie(who, 'chalk', 'claret')
    arms(who, who.skin, 0.46)
    skirt(who, 'suit', 0.50, flare=0.010, pleats=0)
    bare_legs(who, 'coal', 0.62)
    shoes(who, 'black', 'claret', 'pump')
    return who


@person('NPC/BossMaf')
def committee_chair():
    who = someone({**MAN, **STRONG}, 'peach', 'blue', 'swept', 'hair_white', ('trilby', 'suit', 'claret'), beard_=0, glasses_=('gold', True), age=0.8,
                  smile=0.6, height=1.04, belly=0.4)
    first = len(who.pieces)
    three_piece(who, 'pinstripe')
    striped(who, first)
    neck_scarf(who, 'chalk')
    slab(who, 'claret', (0.10, -0.150, 1.315), (0.050, 0.020, 0.030), 24, 0.004, pair=False)
    return who
