"""The Halyard Reserve: grey-green with orange tabs, everything brand new. No war for 140 years."""
from people.cast.measures import MAN, ROUND, STRONG, WOMAN, someone
from people.cast.registry import person
from people.clothes import arms, jacket, knee_pad, shirt_collar, shoes, shoulder_pad, slab, top, trousers, vest
from people.gear import backpack, collar_tabs, epaulettes, pinned, pouches, strap


def reservist(who, gear=True):
    first = len(who.pieces)
    top(who, 'reserve', 0.905, sleeve=0.50, loose=0.011, hang=0.3, neck=1.494, slope=0.25, tris=950)
    who.repaint(first, lambda V: who.band(V, 0.150, 0.016), 'tab')
    shirt_collar(who, 'reserve_dark')
    collar_tabs(who, 'tab')
    arms(who, who.skin, 0.46)
    trousers(who, 'reserve', hem=0.19, wide=0.013, belt='reserve_dark', knees='reserve_dark', pockets=False)
    shoes(who, 'leather', 'black', 'boot', shaft=0.235)
    if gear:
        vest(who, 'reserve_dark', 1.00, 1.46, 0.026, 0.150, open_=0.010, tris=380, folds=0.1)
        for x in (0.050, 0.112):
            slab(who, 'khaki', (x, -0.158, 1.10), (0.054, 0.038, 0.080), 40)
    return who


@person('NPC/Soldier1', 'SkinType/Army')
def soldier():
    return reservist(someone(MAN, 'peach', 'blue', 'buzz', 'hair_blond', ('steel_helmet', 'reserve', 'leather'), smile=1.0))


@person('NPC/Soldier2')
def soldier_with_knot():
    who = reservist(someone(WOMAN, 'umber', 'brown', 'low_knot', 'hair_black', ('steel_helmet', 'reserve', 'leather'), muscle=0.35, arm=0.92,
                            height=0.985))
    backpack(who, 'khaki', 'reserve_dark')
    return who


@person('NPC/Soldier3')
def corporal():
    who = reservist(someone({**MAN, **STRONG}, 'tan', 'brown', 'buzz', 'hair_black', ('beret', 'tab', 'reserve_dark'), beard_=0.3), gear=False)
    pouches(who, 'khaki')
    epaulettes(who, 'reserve_dark', 'tab')
    return who


@person('NPC/SoldierWithLauncher')
def gunner():
    who = reservist(someone({**MAN, **ROUND}, 'olive', 'green', 'buzz', 'hair_brown', ('steel_helmet', 'reserve_dark', 'leather'), smile=1.1))
    shoulder_pad(who, 'reserve_dark')
    strap(who, 'tab', width=0.026, out=0.044)
    return who


def contractor(who):
    """Hired soldiers: black and khaki, no tabs, nobody's colours."""
    top(who, 'khaki', 0.945, sleeve=0.30, loose=0.008, neck=1.49, slope=0.26, tris=850)
    vest(who, 'coal', 0.985, 1.46, 0.028, 0.152, trim='khaki', stripes=(1.33,), tris=440, folds=0)
    arms(who, who.skin, 0.26, glove='black', cut_at=0.44)
    trousers(who, 'coal', hem=0.19, wide=0.014, belt='black', knees='black')
    shoes(who, 'black', 'black', 'boot', shaft=0.235)
    pouches(who, 'black')
    return who


@person('NPC/BossMinion/Soldier')
def hired_hand():
    who = contractor(someone({**MAN, **STRONG}, 'brown', 'grey', 'fade', 'hair_black', ('cap', 'coal', 'khaki'), beard_=0.6, smile=0.5,
                             brow_tilt=0.05))
    knee_pad(who, 'coal')
    return who


@person('NPC/Boss/Soldier', 'Boss/Soldier')
def colonel_brasher():
    """He is never beaten; he resigns and signs with someone else. Hence the badges of nobody in particular."""
    who = someone({**MAN, **STRONG}, 'peach', 'blue', 'crest', 'hair_grey', ('beret', 'red', 'black'), beard_=0, age=0.6, smile=0.6, brow=1.3,
                  height=1.08, chest=1.24, neck=1.22,
                  wider=0.026, jaw=1.2)
    jacket(who, 'khaki', 'coal', 0.82, gap=0.012, spread=0.04, hang=0.6, trim='black', collar='high', loose=0.016)
    strap(who, 'red', left=-0.13, right=0.16, width=0.030, out=0.040, hang=0.9)
    epaulettes(who, 'gold', 'red', out=0.036)
    for row, z in enumerate((1.350, 1.322)):
        for i, colour in enumerate(('coral', 'teal', 'mustard', 'violet')[row:]):
            pinned(who, colour, 0.062 + i * 0.027, z, (0.025, 0.020, 0.020))
    for i, colour in enumerate(('gold', 'silver', 'gold')):
        pinned(who, colour, 0.078 + i * 0.034, 1.284, (0.026, 0.020, 0.030), r=0.010)
    arms(who, who.skin, 0.46, glove='black', cut_at=0.50)
    trousers(who, 'khaki', hem=0.30, wide=0.014, belt='black', stripe='red', pockets=False)
    shoes(who, 'black', 'black', 'boot', shaft=0.36)
    return who
