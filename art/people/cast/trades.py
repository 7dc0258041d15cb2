"""People named by what they do."""
from people.cast.measures import MAN, ROUND, ROUND_WOMAN, SLIM, SMALL_WOMAN, STRONG, WOMAN, someone
from people.cast.registry import person
from people.clothes import arms, bare_legs, collar_and_tie, jacket, shirt_collar, shoes, skirt, slab, striped, top, trousers, trunk_skin, vest
from people.gear import apron, backpack, bib, boxing_gloves, buttons, neck_scarf, pendant, pouches, shoulder_bag, strap


@person('NPC/Tourist1', crowd=True)
def day_tripper():
    who = someone({**MAN, **ROUND}, 'porcelain', 'blue', 'side', 'hair_blond', ('straw', 'cream', 'coral'), glasses_=('black', True), smile=1.4)
    top(who, 'coral', 0.90, sleeve=0.24, loose=0.012, hang=0.6, neck=1.48, slope=0.3,
        tint=lambda V: 0.5 + 0.5 * ((V[:, 2] * 37 + V[:, 0] * 23) % 1 > 0.6))
    shirt_collar(who, 'coral')
    arms(who, who.skin, 0.20)
    trousers(who, 'sand', hem=0.46, wide=0.016)
    bare_legs(who, who.skin)
    shoes(who, 'leather', 'tanleather', 'slipper')
    pendant(who, 'camera', 'black', 'black')
    return who


@person('NPC/Tourist2', crowd=True)
def day_tripper_in_stripes():
    who = someone(WOMAN, 'olive', 'brown', 'pony', 'hair_dark', ('cap', 'white', 'coral'), smile=1.35, cheeks=1.08)
    first = len(who.pieces)
    top(who, 'stripe_navy', 0.965, sleeve=0.30, loose=0.006, deep=0.03)
    striped(who, first, upright=False)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.26)
    skirt(who, 'coral', 0.56, flare=0.060)
    bare_legs(who, who.skin)
    shoes(who, 'white', 'coral')
    backpack(who, 'mustard', 'leather', (0.22, 0.12, 0.28))
    return who


@person('NPC/Boxer1')
def boxer():
    who = someone({**MAN, **STRONG}, 'umber', 'brown', 'buzz', 'hair_black', muscle=1.0, nose=1.25, smile=0.8, height=1.01)
    arms(who, who.skin, -1, tris=300)
    top(who, 'white', 0.96, sleeve=0, loose=0.006, soft=1.1, folds=0.2, neck=1.44, deep=0.03, tris=640)
    trunk_skin(who, who.skin)
    trousers(who, 'red', hem=0.50, wide=0.022, stripe='white', pockets=False, tris=620, belt='white')
    bare_legs(who, who.skin)
    shoes(who, 'red', 'white', 'boot', shaft=0.24)
    boxing_gloves(who, 'red')
    return who


@person('NPC/FatMan1', crowd=True)
def baker():
    who = someone({**MAN, **ROUND}, 'peach', 'blue', 'buzz', 'hair_auburn', ('cook', 'white', 'white'), beard_=0, smile=1.4, belly=1.0, waist=1.34)
    top(who, 'white', 0.93, sleeve=0.30, loose=0.010, hang=0.3, neck=1.488, slope=0.28)
    buttons(who, 'ash', 1.33, 1.42, 2, 0.022)
    arms(who, who.skin, 0.26)
    apron(who, 'cream', 0.52, trim='camel')
    trousers(who, 'stripe_grey', wide=0.012, pockets=False)
    for piece in who.pieces:
        if piece.colour == 'stripe_grey':
            piece.tint = lambda V: 0.5 + V[:, 0] / 0.56
    shoes(who, 'white', 'grey', 'leather')
    return who


@person('NPC/FatMan2', crowd=True)
def ferry_cook():
    who = someone({**MAN, **ROUND}, 'brown', 'amber', 'buzz', 'hair_black', ('bandana', 'red', 'red'), beard_=0.7, smile=1.2, belly=0.9, height=1.0)
    first = len(who.pieces)
    top(who, 'stripe_navy', 0.95, sleeve=0.22, loose=0.008, neck=1.475)
    striped(who, first, upright=False)
    arms(who, who.skin, 0.18, tattoo='petrol')
    apron(who, 'navy', 0.56)
    trousers(who, 'denim', wide=0.012, fade=1)
    shoes(who, 'oilskin', 'coal', 'boot', shaft=0.30)
    return who


def clerk_suit(who, shirt, tie, legs):
    top(who, shirt, 0.985, sleeve=0.49, neck=1.482, slope=0.30)
    collar_and_tie(who, shirt, tie)
    arms(who, who.skin, 0.455)
    trousers(who, legs, belt='leather')
    shoes(who, 'leather', 'black', 'leather')
    return who


@person('NPC/SimpleMan1', crowd=True)
def clerk():
    who = someone(MAN, 'peach', 'grey', 'side', 'hair_brown', glasses_=('black', False), belly=0.3, age=0.4, nose_len=1.12, height=0.99)
    clerk_suit(who, 'white', 'teal', 'navy')
    pendant(who, 'card', 'red', 'white')
    return who


@person('NPC/SimpleMan3WithGun', crowd=True)
def clerk_in_jumper():
    who = someone({**MAN, **SLIM}, 'brown', 'brown', 'fade', 'hair_black', glasses_=('tanleather', True), height=1.01, smile=0.9)
    clerk_suit(who, 'sky', 'navy', 'coal')
    vest(who, 'mustard', 0.965, 1.45, 0.014, 0.150, tris=420, trim='camel')
    return who


@person('NPC/OldMan1', crowd=True)
def retired_pilot():
    who = someone(MAN, 'porcelain', 'blue', 'ring', 'hair_white', ('police', 'white', 'navy'), beard_=0.6, age=1, nose=1.2, smile=1.3, height=0.965,
                  belly=0.3)
    jacket(who, 'leather', 'cream', 0.90, gap=0.035, trim='tanleather', collar='high', loose=0.016)
    neck_scarf(who, 'white', ends=False)
    arms(who, who.skin, 0.46)
    trousers(who, 'sand', wide=0.012)
    shoes(who, 'leather', 'black', 'leather')
    return who


@person('NPC/SimpleWoman1', crowd=True)
def architect():
    who = someone(WOMAN, 'tan', 'green', 'bob', 'hair_black', glasses_=('red', True), height=0.98, smile=0.9)
    jacket(who, 'black', 'white', 0.60, gap=0.030, hang=0.4, collar='high', long=True)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.46)
    trousers(who, 'coal', hem=0.13, ankle=0.5, wide=0.004)
    shoes(who, 'white', 'red')
    return who


@person('NPC/SimpleWoman1WithGun', crowd=True)
def architect_in_yellow():
    who = someone(WOMAN, 'peach', 'blue', 'low_knot', 'hair_blond', glasses_=('black', False), height=0.955, age=0.3)
    jacket(who, 'mustard', 'black', 0.62, gap=0.035, hang=0.4, collar='lapel', long=True)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.46)
    trousers(who, 'black', hem=0.13, ankle=0.5, wide=0.002)
    shoes(who, 'black', 'mustard', 'pump')
    return who


def bus_driver(who, cap='teal'):
    top(who, 'white', 0.985, sleeve=0.22, neck=1.482, slope=0.30)
    collar_and_tie(who, 'white', 'teal')
    vest(who, 'teal', 0.955, 1.45, 0.016, 0.148, open_=0.010, trim='yellow', tris=420)
    arms(who, who.skin, 0.18)
    trousers(who, 'navy', wide=0.006, stripe='teal', pockets=False)
    shoes(who, 'black', 'black', 'leather')
    return who


@person('NPC/SimpleWoman2', crowd=True)
def driver():
    return bus_driver(someone({**WOMAN, **ROUND_WOMAN}, 'ebony', 'brown', 'locks', 'hair_black', ('police', 'teal', 'navy'), smile=1.3))


@person('NPC/SimpleWoman2WithGun', crowd=True)
def night_driver():
    return bus_driver(someone({**WOMAN, **SMALL_WOMAN}, 'porcelain', 'green', 'pony', 'hair_auburn', ('cap', 'teal', 'navy'), age=0.5, smile=0.8))


@person('NPC/OldWoman1', crowd=True)
def retired_judge():
    who = someone({**WOMAN, **SMALL_WOMAN}, 'brown', 'brown', 'curls', 'hair_white', glasses_=('gold', True), age=0.95, smile=0.9, brow=1.1)
    jacket(who, 'plum', 'cream', 0.62, gap=0.020, hang=0.5, collar='lapel', trim='black', long=True)
    trunk_skin(who, who.skin)
    neck_scarf(who, 'white', ends=False)
    arms(who, who.skin, 0.46)
    skirt(who, 'black', 0.34, flare=0.025, pleats=0)
    bare_legs(who, 'coal')
    shoes(who, 'black', 'black', 'leather')
    return who


@person('NPC/OldWomanWithGun', crowd=True)
def retired_judge_with_handbag():
    who = someone({**WOMAN, **ROUND_WOMAN}, 'porcelain', 'blue', 'bun', 'hair_white', ('beret', 'violet', 'plum'), age=1, smile=1.2, height=0.90)
    jacket(who, 'violet', 'white', 0.84, gap=0.030, hang=0.6, collar='lapel', trim='plum')
    trunk_skin(who, who.skin)
    arms(who, 'white', 0.46)
    skirt(who, 'violet', 0.40, flare=0.030, pleats=5)
    bare_legs(who, who.skin)
    shoes(who, 'plum', 'black', 'pump')
    shoulder_bag(who, 'plum', 'gold', (0.07, 0.20, 0.16), 0.030)
    return who


def beachcomber(who, jersey='cream', coat='khaki'):
    jacket(who, coat, jersey, 0.78, gap=0.060, hang=0.9, loose=0.018, collar=None, sleeve=0.44)
    arms(who, who.skin, 0.40)
    trousers(who, 'denim', hem=0.34, wide=0.014, fade=1, cuff='sky')
    bare_legs(who, who.skin)
    shoes(who, 'tanleather', 'sand', 'slipper')
    return who


@person('NPC/BottleMan', crowd=True)
def beachcomber_with_straw_hat():
    who = beachcomber(someone({**MAN, **SLIM}, 'tan', 'blue', 'messy', 'hair_grey', ('straw', 'sand', 'teal'), beard_=0.8, age=0.7, smile=1.3))
    strap(who, 'sand', out=0.036, hang=0.9)
    return who


@person('NPC/BodyBuilder1', crowd=True)
def stevedore():
    who = someone({**MAN, **STRONG}, 'tan', 'brown', 'buzz', 'hair_black', ('beanie', 'rust', 'coal'), beard_=0.8, muscle=1.1, height=1.05,
                  chest=1.22, arm=1.30)
    arms(who, who.skin, -1, tris=300, tattoo='navy')
    top(who, 'yellow', 0.95, sleeve=0, loose=0.004, soft=1.1, folds=0.3, neck=1.45, tris=700)
    trousers(who, 'rust', hem=0.19, wide=0.014, belt='leather', knees='coal')
    shoes(who, 'tanleather', 'black', 'boot')
    pouches(who, 'leather', (205,))
    return who


@person('NPC/UrbanMan1', crowd=True)
def courier():
    who = someone({**MAN, **SLIM}, 'olive', 'green', 'curls', 'hair_dark', ('cap', 'red', 'grey'), smile=1.1, height=1.0)
    jacket(who, 'red', 'ash', 0.92, gap=0.012, spread=0.10, trim='grey', collar='high', loose=0.010)
    arms(who, who.skin, 0.46, glove='black', cut_at=0.50)
    trousers(who, 'coal', hem=0.44, wide=0.004)
    bare_legs(who, who.skin)
    shoes(who, 'white', 'red')
    shoulder_bag(who, 'grey', 'red', (0.10, 0.34, 0.26), 0.028)
    return who


@person('NPC/UrbanMan2', crowd=True)
def busker():
    who = someone(MAN, 'ebony', 'brown', 'locks', 'hair_black', ('trilby', 'mustard', 'black'), beard_=0.3, smile=1.4, height=1.02)
    top(who, 'white', 0.96, sleeve=0.40, loose=0.009, neck=1.47, slope=0.34)
    vest(who, 'wine', 0.955, 1.45, 0.018, 0.145, open_=0.045, trim='gold', tris=400)
    neck_scarf(who, 'teal')
    arms(who, who.skin, 0.36)
    trousers(who, 'petrol', wide=0.010, belt='leather')
    shoes(who, 'tanleather', 'black', 'boot')
    strap(who, 'gold', 0.13, -0.16, 0.016, 0.036)
    return who


@person('NPC/UrbanMan3', crowd=True)
def skater():
    who = someone({**MAN, **SLIM}, 'peach', 'brown', 'side', 'hair_black', ('cap', 'coral', 'navy'), eyes=0.97, nose=0.92, face=1.03, height=0.975)
    jacket(who, 'blue', 'white', 0.905, sleeve=0.27, gap=0.050, loose=0.012, collar=None)
    arms(who, who.skin, 0.23)
    trousers(who, 'sand', hem=0.47, wide=0.014, folds=0.5)
    bare_legs(who, who.skin)
    shoes(who, 'black', 'white')
    return who


@person('NPC/CanMan', crowd=True)
def recycler():
    who = someone({**MAN, **ROUND}, 'brown', 'brown', 'buzz', 'hair_grey', ('hardhat', 'lime', 'lime'), beard_=0.5, age=0.5, smile=1.3)
    top(who, 'green', 0.93, sleeve=0.50, loose=0.011, hang=0.4, neck=1.49, slope=0.28)
    vest(who, 'lime', 0.975, open_=0.012, trim='silver', stripes=(1.09, 1.24), loose=0.024, hang=0.5)
    arms(who, 'tanleather', 0.45)
    trousers(who, 'green', hem=0.18, wide=0.014, knees='ship_green')
    shoes(who, 'tanleather', 'black', 'boot')
    return who


# ---------- people with a steel strap in the pocket ----------
def loaded_coat(who, coat, inner, side):
    """A long coat that hangs to one side."""
    first = len(who.pieces)
    jacket(who, coat, inner, 0.50, gap=0.020, spread=0.12, hang=0.8, loose=0.018, collar='lapel', long=True, tris=1300)
    for piece in who.pieces[first:]:
        low = ((1.15 - piece.points[:, 2]) / 0.6).clip(0, 1) * ((piece.points[:, 0] * side + 0.05) / 0.2).clip(0, 1)
        piece.points = piece.points + low[:, None] * (0.035 * side, 0, -0.085)
    slab(who, coat, (side * 0.215, -0.02, 0.78), (0.060, 0.150, 0.130), 70, 0.024, 'skirt', pair=False)
    slab(who, 'steel', (side * 0.225, -0.02, 0.852), (0.028, 0.090, 0.040), 34, 0.006, 'skirt', pair=False)
    arms(who, who.skin, 0.46)
    return who


@person('NPC/Lootable/LootableNpc1')
def heavy_pocket():
    who = loaded_coat(someone(MAN, 'olive', 'grey', 'side', 'hair_brown', ('flat_cap', 'camel', 'camel'), smile=0.7, brow_tilt=-0.05), 'camel',
                      'white', 1)
    trousers(who, 'coal', tris=600, pockets=False)
    shoes(who, 'leather', 'black', 'leather')
    return who


@person('NPC/Lootable/LootableNpc2')
def heavier_pocket():
    who = loaded_coat(someone(WOMAN, 'umber', 'brown', 'afro', 'hair_black', smile=0.8, brow_tilt=-0.05), 'moss', 'cream', -1)
    trunk_skin(who, who.skin)
    trousers(who, 'denim_dark', tris=600, pockets=False)
    shoes(who, 'tanleather', 'black', 'boot')
    return who


@person('NPC/Lootable/LootableNpc3')
def heaviest_pocket():
    who = loaded_coat(someone({**MAN, **ROUND}, 'porcelain', 'blue', 'ring', 'hair_grey', ('bowler', 'black', 'grey'), beard_=0, age=0.6, smile=0.6),
                      'grey', 'chalk', 1)
    trousers(who, 'navy', tris=600, pockets=False)
    shoes(who, 'black', 'black', 'leather')
    return who


# ---------- Upbeck ----------
@person('QuestNPC/WanderAroundForQuestNpc1', 'SkinType/Rural', crowd=True)
def farmer():
    who = someone({**MAN, **ROUND}, 'peach', 'blue', 'buzz', 'hair_auburn', ('straw', 'sand', 'red'), beard_=0.9, smile=1.3)
    top(who, 'red', 0.95, sleeve=0.34, loose=0.010, neck=1.482, slope=0.30, tint=lambda V: (V[:, 2] * 16 % 1 > 0.5) * 1.0)
    shirt_collar(who, 'red')
    arms(who, who.skin, 0.30)
    dungarees(who, 'denim')
    shoes(who, 'ship_green', 'black', 'boot', shaft=0.33)
    return who


@person('QuestNPC/WanderAroundForQuestNpc2', 'SkinType/Rural', crowd=True)
def fruit_picker():
    who = someone({**WOMAN, **ROUND_WOMAN}, 'tan', 'brown', 'braids', 'hair_dark', ('straw', 'cream', 'green'), smile=1.35)
    top(who, 'cream', 0.97, sleeve=0.26, loose=0.009, deep=0.03)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.22)
    apron(who, 'moss', 0.50, trim='mustard')
    skirt(who, 'rust', 0.42, flare=0.045)
    bare_legs(who, who.skin)
    shoes(who, 'ship_green', 'black', 'boot', shaft=0.30)
    return who


def dungarees(who, colour):
    """Trousers with a bib and straps."""
    trousers(who, colour, hem=0.19, wide=0.014, rise=1.06, fade=1, tris=820)
    bib(who, colour)


@person('QuestNPC/WanderAroundForQuestNpc3', 'SkinType/Rural', crowd=True)
def shepherd():
    who = someone({**MAN, **SLIM}, 'brown', 'amber', 'messy', 'hair_grey', ('flat_cap', 'moss', 'moss'), beard_=0.6, age=0.7, smile=1.1, height=0.985)
    jacket(who, 'moss', 'mustard', 0.86, gap=0.030, hang=0.6, trim='leather', loose=0.014)
    neck_scarf(who, 'rust', ends=False)
    arms(who, who.skin, 0.46)
    trousers(who, 'camel', hem=0.20, wide=0.014)
    shoes(who, 'leather', 'black', 'boot', shaft=0.28)
    return who


@person('QuestNPC/WanderAroundForQuestNpc4', crowd=True)
def deckhand():
    who = someone(WOMAN, 'ebony', 'brown', 'buzz', 'hair_black', ('souwester', 'oilskin', 'oilskin'), smile=1.2, height=0.97)
    jacket(who, 'oilskin', 'navy', 0.72, gap=0.006, spread=0.10, hang=0.8, loose=0.018, collar='high')
    arms(who, who.skin, 0.46)
    trousers(who, 'oilskin', hem=0.20, wide=0.014, pockets=False)
    shoes(who, 'ship_green', 'cream', 'boot', shaft=0.30)
    return who


# ---------- hired trouble, in nobody's colours ----------
def bruiser(who, jacket_colour, inner, trim):
    jacket(who, jacket_colour, inner, 0.91, gap=0.045, trim=trim, collar='high', loose=0.014)
    arms(who, who.skin, 0.46, glove='black', cut_at=0.51)
    trousers(who, 'denim_dark', hem=0.18, wide=0.010, belt='leather', knees='coal')
    shoes(who, 'black', 'leather', 'boot')
    return who


@person('QuestNPC/ChaseAndAttackForQuestNpc1')
def chaser():
    return bruiser(someone({**MAN, **STRONG}, 'peach', 'grey', 'crest', 'hair_auburn', beard_=0.5, brow_tilt=0.06, smile=0.4), 'leather', 'black',
                   'rust')


@person('QuestNPC/ChaseAndAttackForQuestNpc2')
def quick_chaser():
    return bruiser(someone(WOMAN, 'brown', 'amber', 'braids', 'hair_black', ('bandana', 'rust', 'rust'), brow_tilt=0.06, smile=0.6, muscle=0.35,
                           arm=0.9, height=0.98), 'coal', 'rust', 'black')


@person('QuestNPC/ChaseAndAttackForQuestNpc3')
def tall_chaser():
    return bruiser(someone(MAN, 'olive', 'green', 'buzz', 'hair_dark', ('beanie', 'black', 'coal'), brow_tilt=0.06, smile=0.5, height=1.05), 'petrol',
                   'ash', 'coal')
