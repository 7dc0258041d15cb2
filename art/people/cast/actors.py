"""The cast of the quests. Each must be known from afar, as each voice is known from one line."""
import numpy as np
from lib.mesh import Piece, unit_rows
from lib.tubes import tube, turned
from people.cast.measures import MAN, ROUND, ROUND_WOMAN, SLIM, SMALL_WOMAN, STRONG, WOMAN, someone
from people.cast.gangs import three_piece
from people.cast.law import CAP, uniform
from people.cast.registry import person
from people.cast.trades import beachcomber, dungarees
from people.clothes import (arms, bare_legs, chequered, collar_and_tie, committee_seal, jacket, on_back, shirt_collar, shoes, skirt, slab, star,
                            striped, top, trousers, trunk_skin, vest)
from people.faces import eye_mask
from people.gear import (apron, bow_tie, buttons, collar_tabs, epaulettes, half_belt, laid, neck_scarf, pendant, pinned, pouches, sash, shoulder_bag,
                         slung_rope, strap, towel)


def tool_belt(who, colour):
    """Worn over the jumper: pouches, a hammer and a folding rule."""
    sash(who, colour, 1.000, 0.024, 0.044, ends=False)
    for x in (-0.098, 0.098):
        pinned(who, colour, x, 0.975, (0.070, 0.044, 0.082), tris=40, r=0.008)
        pinned(who, colour, x, 0.975, (0.070, 0.044, 0.082), back=True, tris=40, r=0.008)
    pinned(who, 'yellow', 0.085, 1.025, (0.016, 0.014, 0.090))
    pinned(who, 'steel', -0.100, 1.045, (0.060, 0.020, 0.020))


def rigger_yoke(who, first):
    """Guild rule: be seen, be late, but be seen."""
    who.repaint(first, lambda V: np.maximum(1.325 + 0.25 * np.abs(V[:, 0]) - V[:, 2], who.arm_at(V) - 0.085), 'amber')


@person('NPC/Tutorial/QuestNPC')
def dot_hawser():
    """Head of Riggers' Hall: boots, rope, sandwich."""
    who = someone({**WOMAN, **SMALL_WOMAN}, 'peach', 'blue', 'bob', 'hair_grey', age=0.8, smile=0.95, jaw=1.04, brow=1.2, arm=0.92, muscle=0.3)
    first = len(who.pieces)
    jacket(who, 'slate', 'cream', 0.80, gap=0.030, hang=0.7, collar='high', loose=0.016)
    rigger_yoke(who, first)
    arms(who, who.skin, 0.46)
    trousers(who, 'slate_dark', hem=0.20, wide=0.010, belt='leather')
    shoes(who, 'tanleather', 'black', 'boot', shaft=0.28)
    slung_rope(who, 'cream', out=0.022, hang=0.7)
    pendant(who, 'whistle', 'coal', 'brass', out=0.030)
    return who


@person('NPC/Tutorial/QuestNPC2')
def pim_tolley():
    """Apprentice, keen. The suit is somebody else's."""
    who = someone({**MAN, **SLIM}, 'brown', 'amber', 'curls', 'hair_black', ('hardhat', 'amber', 'amber'), eyes=1.12, smile=1.5, brow_tilt=-0.05,
                  height=0.965, nose=0.92, ears=1.2)
    first = len(who.pieces)
    top(who, 'slate', 0.90, sleeve=0.52, loose=0.017, hang=0.9, neck=1.492, slope=0.26, rib='amber')
    rigger_yoke(who, first)
    arms(who, who.skin, 0.48)
    trousers(who, 'slate', wide=0.018, ankle=1.3, cuff='amber', belt='leather')
    shoes(who, 'white', 'slate')
    tool_belt(who, 'tanleather')
    lamp = laid(who, 0, 1.772)
    slab(who, 'coal', lamp, (0.050, 0.024, 0.036), 30, 0.006, 'head', pair=False)
    slab(who, 'lamp_warm', lamp - (0, 0.010, 0), (0.034, 0.016, 0.022), 24, 0.006, 'head', pair=False)
    return who


@person('NPC/QuestActors/Jackson')
def jonah_brill():
    """Dispatcher of Tidewater Cabs."""
    who = someone({**MAN, **ROUND}, 'umber', 'brown', 'buzz', 'hair_grey', ('flat_cap', 'teal', 'teal'), beard_=0, age=0.4, smile=1.2,
                  brow=1.4, brow_low=0.004)
    first = len(who.pieces)
    jacket(who, 'teal', 'yellow', 0.90, gap=0.035, trim='yellow', collar='high', loose=0.013)
    chequered(who, first, ('yellow', 'black'), 1.185, 0.036)
    arms(who, who.skin, 0.46)
    trousers(who, 'coal', wide=0.010, belt='leather')
    shoes(who, 'leather', 'black', 'leather')
    pendant(who, 'card', 'black', 'white')
    return who


def spanner(who):
    """As long as her back, where apron strings hold it."""
    strap(who, 'pink', 0.105, -0.125, 0.015, 0.026, 130, pair=True)
    low, high = (laid(who, x, 1.27, back=True) * (1, 1, 0) + (0, 0.030, z) for x, z in ((-0.100, 1.06), (0.100, 1.36)))
    way = (high - low) / np.linalg.norm(high - low)
    aside = np.array([way[2], 0, -way[0]])
    who.pieces.append(tube([low, high], 0.013, 6, 'steel', bone='Chest'))
    for end, sign in ((low, -1), (high, 1)):
        jaw = [end + sign * way * 0.062 + aside * 0.030, end + aside * 0.034 + sign * way * 0.022, end, end - aside * 0.034 + sign * way * 0.022,
               end + sign * way * 0.062 - aside * 0.030]
        who.pieces.append(tube(jaw, 0.013, 5, 'steel', bone='Chest'))


@person('NPC/QuestActors/Jo')
def juniper_stroud():
    """Inventor: goggles up, sleeves up, probably."""
    who = someone(WOMAN, 'porcelain', 'green', 'high_knot', 'hair_pink', ('goggles', 'brass', 'leather'), smile=1.25, eyes=1.14, brow_tilt=-0.04,
                  brow=1.4, cheeks=1.06)
    top(who, 'white', 0.96, sleeve=0.26, loose=0.010, deep=0.02)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.22, glove='tanleather', cut_at=0.40)
    apron(who, 'pink', 0.60, trim='steel')
    trousers(who, 'denim_dark', hem=0.19, wide=0.012, fade=1)
    spanner(who)
    shoes(who, 'pink', 'steel', 'boot')
    pouches(who, 'steel', (22, 158))
    for x, colour in ((-0.05, 'mustard'), (-0.02, 'red'), (0.012, 'teal')):
        slab(who, colour, (x, -0.168, 1.245), (0.012, 0.016, 0.070), 20, 0.004, pair=False)
    return who


@person('NPC/QuestActors/Simon')
def silas_pym():
    """Reporter of the Lantern: camera, loose tie, in a hurry, his pass in the band of his hat and the last edition in his belt."""
    who = someone({**MAN, **SLIM}, 'peach', 'grey', 'swept', 'hair_auburn', ('trilby', 'camel', 'leather'), nose_len=1.2, nose=1.1, smile=1.3,
                  brow=1.3, brow_tilt=-0.04, height=1.01)
    jacket(who, 'camel', 'white', 0.62, gap=0.050, hang=0.7, loose=0.016, collar='shawl', long=True, inner_neck=1.482, inner_slope=0.30)
    half_belt(who, 'leather', 1.075)
    foot = laid(who, -0.130, 1.03, back=True) + (0, 0.034, 0)
    for start, end, radius, colour in ((0, 0.36, 0.038, 'chalk'), (0.05, 0.10, 0.0395, 'coal'), (0.25, 0.27, 0.0395, 'red')):
        who.pieces.append(turned(foot, (0.62, -0.03, 0.62), ((start, 0), (start, radius), (end, radius), (end, 0)), 9, colour, bone='Chest'))
    collar_and_tie(who, 'white', 'red')
    arms(who, who.skin, 0.46)
    trousers(who, 'suit', wide=0.010, belt='leather')
    shoes(who, 'leather', 'black', 'leather')
    pendant(who, 'camera', 'leather', 'coal')
    card(who, (('chalk', -0.028, 0.028), ('red', 0.006, 0.017)), 0.036, 1.778, 0.019)
    return who


def card(who, stripes, x, z, half_width):
    """Stiff, on the front of a hat. stripes: colours with their lower and upper edges."""
    centre, aside, above = (laid(who, x + dx, z + dz) for dx, dz in ((0, 0), (0.012, 0), (0, 0.012)))
    right, up = unit_rows(np.array([aside - centre, above - centre]))
    out = np.cross(right, up)
    for i, (colour, low, high) in enumerate(stripes):
        corners = [centre + out * (0.004 + 0.0015 * i) + right * dx + up * dz
                   for dx, dz in ((-half_width, low), (half_width, low), (half_width, high), (-half_width, high))]
        who.pieces.append(Piece(corners, ((0, 1, 2), (0, 2, 3)), np.tile(out, (4, 1)), colour, 'head'))


@person('NPC/QuestActors/Ola')
def odalys_roe():
    """Pilot. Over. Whoever flies or drives against her sees the flag on her back."""
    who = someone(WOMAN, 'ebony', 'amber', 'braids', 'hair_black', ('goggles', 'silver', 'leather'), muscle=0.3, arm=0.88, smile=1.2, height=0.985,
                  brows='brass', brow=1.5)
    first = len(who.pieces)
    jacket(who, 'leather', 'white', 0.93, gap=0.030, trim='tanleather', collar='high', loose=0.013)
    chequered(who, first, ('white', 'black'), 1.135, 0.042, rows=4, across=4)
    neck_scarf(who, 'coral')
    arms(who, 'leather', 0.45)
    trousers(who, 'sand', hem=0.30, ankle=0.7, wide=0.010, belt='leather')
    shoes(who, 'leather', 'black', 'boot', shaft=0.34)
    return who


@person('NPC/QuestActors/Soma')
def sorrel_okoro():
    """Night doctor: diagnosis, comfort, soup. The bag is for the soup."""
    who = someone(WOMAN, 'umber', 'brown', 'afro', 'hair_grey', glasses_=('gold', True), age=0.5, smile=1.1, height=0.975, chest=0.94,
                  brows='hair_white', brow=1.7)
    jacket(who, 'white', 'mint', 0.52, gap=0.045, hang=0.5, loose=0.014, collar='lapel', long=True)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.46)
    trousers(who, 'mint', wide=0.010, pockets=False)
    shoes(who, 'white', 'mint')
    pendant(who, 'stethoscope', 'coal', 'silver')
    shoulder_bag(who, 'tanleather', 'petrol', (0.10, 0.26, 0.18), 0.034, hang=0.6)
    return who


@person('NPC/QuestActors/Huyuchi')
def hollis_quay():
    """Promoter of the Drydock. The star on his back is for those who leave before the end."""
    who = someone({**MAN, **ROUND}, 'tan', 'amber', 'swept', 'hair_black', ('top_hat', 'red', 'gold'), beard_=0, age=0.5, smile=1.6, brow=1.4,
                  brow_tilt=-0.05, height=1.02)
    first = len(who.pieces)
    jacket(who, 'red', 'white', 0.74, gap=0.030, waistcoat='gold', hang=0.4, collar='lapel', trim='gold', inner_neck=1.482, inner_slope=0.30)
    on_back(who, first, lambda x, z: star(x, z - 1.225, 0.118), 'gold')
    bow_tie(who, 'gold')
    arms(who, 'white', 0.46)
    trousers(who, 'black', wide=0.006, stripe='gold', pockets=False)
    shoes(who, 'black', 'white', 'leather')
    return who


@person('NPC/QuestActors/PoliceMan')
def prosper_dunn():
    """Sergeant, grows tomatoes: one is in his breast pocket, the others are at his belt, with the trowel."""
    who = uniform(someone({**MAN, **ROUND}, 'peach', 'blue', 'ring', 'hair_grey', CAP, beard_=0, age=0.7, smile=1.35, cheeks=1.2,
                          brow=1.6, brow_low=0.004), 0.50, 'police')
    pendant(who, 'whistle', 'brass', 'brass')
    slab(who, 'police_dark', (0.092, -0.172, 1.275), (0.066, 0.026, 0.055), 40, 0.008, pair=False)
    slab(who, 'red', (0.092, -0.178, 1.312), (0.042, 0.036, 0.040), 60, 0.017, pair=False)
    slab(who, 'green', (0.092, -0.178, 1.334), (0.020, 0.018, 0.010), 20, 0.004, pair=False)
    trowel = laid(who, 0.085, 1.02, back=True) + (0, 0.014, 0)
    who.pieces.append(turned(trowel, (0, 0, 1), ((-0.02, 0), (-0.02, 0.014), (0.085, 0.017), (0.10, 0)), 6, 'oak', bone='Hips'))
    slab(who, 'steel', trowel - (0, 0, 0.095), (0.070, 0.014, 0.130), 24, 0.004, 'Hips', pair=False)
    for x, z in ((-0.040, 1.005), (-0.098, 1.000), (-0.070, 1.045)):
        pinned(who, 'red', x, z, (0.056, 0.060, 0.054), back=True, tris=50, r=0.026, bone='Hips')
    pinned(who, 'green', -0.070, 1.080, (0.030, 0.030, 0.014), back=True, bone='Hips')
    return who


@person('NPC/QuestActors/SimpleWoman')
def selma_sallow():
    """Laundrette; knows every pocket in town. A towel over her shoulder, pegs at her bib."""
    who = someone({**WOMAN, **ROUND_WOMAN}, 'olive', 'brown', 'bun', 'hair_auburn', ('bandana', 'mint', 'mint'), glasses_=('mint', True), age=0.7,
                  smile=1.25, height=0.915)
    top(who, 'white', 0.965, sleeve=0.30, loose=0.010, deep=0.02)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.26)
    apron(who, 'mint', 0.50, trim='white')
    trousers(who, 'petrol', hem=0.12, wide=0.012)
    shoes(who, 'mint', 'white')
    towel(who, 'coral', 'cream', 0.024)
    for x in (-0.086, -0.058, -0.030):
        pinned(who, 'sand', x, 1.268, (0.013, 0.022, 0.056))
    return who


@person('NPC/QuestActors/OldMan')
def oswin_teale():
    """Lighthouse keeper, 80. In 361 he had a hat. The lamp at his neck is lit, his scarf is striped like the tower, and the tower is on his back."""
    who = someone({**MAN, **SLIM}, 'porcelain', 'blue', 'ring', 'hair_white', beard_=1.0, age=1, nose=1.25, nose_len=1.12, brow=1.6, ears=1.25,
                  smile=1.0, height=0.965)
    first = len(who.pieces)
    jacket(who, 'navy', 'cream', 0.60, gap=0.026, hang=0.6, loose=0.017, collar='high', long=True)
    tower = lambda low, high: lambda x, z: np.maximum(np.abs(x) - 0.088 + 0.18 * (z - 1.11), np.abs(z - (low + high) / 2) - (high - low) / 2)
    bands = (1.110, 'white'), (1.180, 'red'), (1.245, 'white'), (1.300, 'red'), (1.340, 'lamp_warm'), (1.395, None)
    for (low, colour), (high, _) in zip(bands, bands[1:]):
        on_back(who, first, tower(low, high), colour)
    half_belt(who, 'brass', 1.075)
    for z in (1.02, 1.10, 1.18, 1.26):
        for x in (-0.062, 0.062):
            pinned(who, 'brass', x, z, (0.018, 0.014, 0.018), r=0.006)
    first = len(who.pieces)
    neck_scarf(who, 'red', ends=False)
    who.repaint(first, lambda V: np.cos(6 * np.arctan2(V[:, 0], V[:, 1] - 0.02)), 'white')
    pendant(who, 'lamp', 'leather', 'brass')
    arms(who, who.skin, 0.46)
    trousers(who, 'slate_dark', wide=0.010)
    shoes(who, 'oilskin', 'coal', 'boot', shaft=0.30)
    return who


@person('NPC/QuestActors/BottleMan')
def barnaby_reed():
    """Answers every letter in a bottle. The bottle is at his belt."""
    who = beachcomber(someone(MAN, 'brown', 'green', 'locks', 'hair_grey', beard_=0.7, age=0.5, smile=1.5, height=1.0), 'stripe_coral', 'towel')
    for piece in who.pieces:
        if piece.colour == 'stripe_coral':
            piece.tint = lambda V: (V[:, 2] - 0.92) / 0.60
    shoulder_bag(who, 'sand', 'leather', (0.09, 0.24, 0.20), 0.040, hang=1)
    foot = laid(who, 0.078, 1.20) + (0, -0.024, -0.03)
    way = (0.35, 0, 1)
    who.pieces.append(turned(foot, way, ((0, 0), (0, 0.026), (0.085, 0.026), (0.110, 0.011), (0.140, 0.011), (0.142, 0)), 8, 'fizz'))
    who.pieces.append(turned(foot, way, ((0.132, 0.0125), (0.156, 0.0125), (0.158, 0)), 6, 'oak'))
    who.pieces.append(turned(foot, way, ((0.020, 0.0272), (0.066, 0.0272)), 8, 'chalk'))
    return who


@person('NPC/QuestActors/MilitaryMan')
def merrick_thrupp():
    """Quartermaster: has held the fourth quarter."""
    who = someone({**MAN, **STRONG}, 'peach', 'grey', 'side', 'hair_grey', ('police', 'reserve', 'reserve_dark'), beard_=0, glasses_=('gold', True),
                  age=0.7, belly=0.4, smile=0.7, height=1.0, brow=1.6, brow_low=0.004)
    jacket(who, 'reserve', 'chalk', 0.84, gap=0.010, spread=0.15, hang=0.3, loose=0.012, collar='lapel', inner_neck=1.482, inner_slope=0.30)
    collar_and_tie(who, 'chalk', 'reserve_dark')
    epaulettes(who, 'reserve_dark', 'tab')
    buttons(who, 'brass', 0.96, 1.12, 3, 0.030)
    collar_tabs(who, 'tab')
    arms(who, who.skin, 0.46)
    trousers(who, 'reserve_dark', stripe='tab', pockets=False)
    shoes(who, 'leather', 'black', 'leather')
    slab(who, 'chalk', (-0.098, -0.168, 1.262), (0.050, 0.020, 0.066), 24, 0.004, pair=False)
    strap(who, 'leather', 0.12, -0.16, 0.016, 0.030, 170, hang=0.3)
    for colour, wide, z in (('tab', 0.170, 0), ('chalk', 0.160, 0.008), ('tab', 0.170, 0.040)):
        pinned(who, colour, 0.020, 1.090 + z, (wide, 0.040, 0.190 - 3 * z), back=True, bone='Chest')
    return who


@person('NPC/QuestActors/Mafia')
def mortimer_dace():
    """Secretary of the Committee, with the minutes under his arm. Like all its papers he bears the seal."""
    who = someone({**MAN, **SLIM}, 'porcelain', 'grey', 'side', 'hair_grey', glasses_=('black', False), age=0.8, nose_len=1.15, smile=0.45,
                  brow=1.4, brow_tilt=0.03, height=1.02, face=0.94)
    first = len(who.pieces)
    three_piece(who, 'pinstripe', 'claret', collar='shawl')
    striped(who, first)
    committee_seal(who, first)
    pinned(who, 'claret', 0.098, 1.318, (0.046, 0.018, 0.026))
    for x in (0.066, 0.050):
        pinned(who, 'gold', x, 1.262, (0.009, 0.016, 0.070))
    slab(who, 'claret', (0.198, 0.02, 1.075), (0.034, 0.300, 0.220), 60, 0.006, 'Chest', pair=False)
    slab(who, 'chalk', (0.198, 0.02, 1.082), (0.020, 0.290, 0.226), 40, 0.004, 'Chest', pair=False)
    return who


@person('NPC/QuestActors/Zerurar')
def zinnia_pell():
    """Salvage diver: mask, air line, and on her back the flag that says who is below. Loser buys chips."""
    who = someone(WOMAN, 'tan', 'green', 'wavy', 'hair_black', ('goggles', 'mustard', 'coal'), smile=1.35, muscle=0.4, arm=0.92,
                  height=0.985, brow=1.1, brow_tilt=-0.02, lips=1.25)
    first = len(who.pieces)
    top(who, 'coal', 0.95, sleeve=0.47, loose=0.003, soft=1.05, folds=0.3, neck=1.492, slope=0.26)
    who.repaint(first, lambda V: np.maximum(np.abs(np.abs(V[:, 0]) - 0.125 - 0.05 * (1.3 - V[:, 2])) - 0.013, who.arm_at(V) - 0.0), 'coral')
    first = len(who.pieces)
    vest(who, 'coral', 1.00, 1.44, 0.020, 0.140, open_=0.030, trim='cream', tris=400, folds=0.2)
    who.repaint(first, lambda V: np.maximum(np.abs(V[:, 2] - 1.215 - V[:, 0]) - 0.036, 0.02 - V[:, 1]), 'white')
    arms(who, who.skin, 0.44)
    trousers(who, 'coal', hem=0.19, wide=0.0, ankle=0.4, folds=0.3, belt='mustard', stripe='coral', pockets=False)
    shoes(who, 'mustard', 'black', 'boot')
    pouches(who, 'mustard', (158, 205))
    pendant(who, 'whistle', 'coal', 'mustard', out=0.034)
    return who


@person('NPC/QuestActors/Vane')
def octavia_vane():
    """Developer, cheerful as a lift. The white is spotless, the pen is ready, and the plans for your street are on her back."""
    who = someone(WOMAN, 'porcelain', 'blue', 'high_knot', 'hair_blond', glasses_=('gold', False), age=0.35, smile=1.7, brow=0.9, brow_tilt=-0.03,
                  height=0.995, jaw=0.92, lip_colour='lip_mid')
    jacket(who, 'white', 'teal', 0.56, gap=0.030, spread=0.10, hang=0.4, loose=0.011, collar='lapel', trim='gold', long=True)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.46)
    trousers(who, 'white', hem=0.09, ankle=0.6, wide=0.002, pockets=False)
    shoes(who, 'gold', 'white', 'pump')
    slab(who, 'gold', (0.094, -0.138, 1.290), (0.010, 0.014, 0.070), 20, 0.004, pair=False)
    strap(who, 'gold', 0.12, -0.15, 0.010, 0.030, 150, hang=0.4)
    foot = laid(who, -0.120, 1.02, back=True) + (0, 0.040, 0)
    for start, end, radius, colour in ((0, 0.47, 0.036, 'teal'), (-0.01, 0.035, 0.040, 'gold'), (0.435, 0.48, 0.040, 'gold')):
        who.pieces.append(turned(foot, (0.27, -0.02, 0.40), ((start, 0), (start, radius), (end, radius), (end, 0)), 10, colour, bone='Chest'))
    return who


@person('NPC/QuestActors/Grubb')
def bettina_grubb():
    """Mayor. The chain is for opening things, and so are the scissors at her belt. The sash is for being seen doing it."""
    who = someone({**WOMAN, **ROUND_WOMAN}, 'brown', 'amber', 'curls', 'hair_grey', ('bowler', 'claret', 'gold'), age=0.6, smile=1.5, height=0.925, cheeks=1.1)
    jacket(who, 'claret', 'cream', 0.84, gap=0.030, hang=0.5, loose=0.014, collar='lapel', trim='gold')
    trunk_skin(who, who.skin)
    pendant(who, 'stethoscope', 'gold', 'gold')
    arms(who, who.skin, 0.46)
    skirt(who, 'claret', 0.50, flare=0.030)
    bare_legs(who, who.skin)
    shoes(who, 'black', 'gold', 'pump')
    for x in (-0.150, -0.172):
        slab(who, 'silver', (x, -0.120, 0.900), (0.011, 0.016, 0.190), 24, 0.004, 'Hips', pair=False)
    slab(who, 'red', (-0.161, -0.120, 1.010), (0.062, 0.018, 0.040), 30, 0.008, 'Hips', pair=False)
    first = len(who.pieces)
    strap(who, 'cream', 0.125, -0.150, 0.036, 0.034, 320, hang=0.5)
    who.repaint(first, lambda V: np.abs(V[:, 0] + 0.150 - (V[:, 2] - 1.00) * 0.585) - 0.014, 'ship_green')
    return who


@person('NPC/QuestActors/Librarian')
def librarian():
    """Stamps, lends, forgives nothing. Her reader's card hangs round her neck."""
    who = someone({**WOMAN, **SMALL_WOMAN}, 'brown', 'amber', 'high_knot', 'hair_white', glasses_=('gold', True), age=0.9, smile=0.7, brow=1.3,
                  brow_tilt=0.03, nose_len=1.1)
    jacket(who, 'plum', 'cream', 0.80, gap=0.040, hang=0.5, loose=0.012, collar=None, trim='gold', inner_neck=1.482, inner_slope=0.30)
    shirt_collar(who, 'cream')
    arms(who, who.skin, 0.46)
    skirt(who, 'ship_green', 0.36, flare=0.045)
    bare_legs(who, who.skin)
    shoes(who, 'leather', 'black', 'boot')
    pendant(who, 'card', 'gold', 'chalk')
    books(who)
    return who


def books(who):
    """Four of them in a strap on the back: long overdue, and fetched in person."""
    middle = laid(who, 0, 1.20, back=True) + (0, 0.058, 0)
    for z, wide, colour in ((-0.090, 0.225, 'claret'), (-0.040, 0.200, 'teal'), (0.006, 0.215, 'mustard'), (0.050, 0.185, 'red')):
        slab(who, colour, middle + (0, 0, z), (wide, 0.120, 0.040), 30, 0.005, 'Chest', pair=False)
        slab(who, 'chalk', middle + (0, 0.004, z), (wide - 0.012, 0.120, 0.024), 24, 0.003, 'Chest', pair=False)
    for x in (-0.060, 0.060):
        ring = [middle + (x, y, z) for y, z in ((-0.05, 0.078), (0.066, 0.076), (0.068, -0.116), (-0.05, -0.116))]
        who.pieces.append(tube(ring, 0.0085, 4, 'leather', bone='Chest'))
    strap(who, 'leather', 0.105, 0.020, 0.012, 0.030, 120, hang=0.4, pair=True)


@person('NPC/QuestActors/Professor')
def ambrose_linn():
    """Professor of knots: certain, and wrong. The one on his back took him a year."""
    who = someone({**MAN, **ROUND}, 'peach', 'blue', 'mane', 'hair_white', beard_=0, glasses_=('tanleather', True), age=0.8, smile=1.3, brow=1.7,
                  brow_tilt=-0.05, nose=1.2, height=1.01)
    jacket(who, 'moss', 'chalk', 0.62, gap=0.034, waistcoat='mustard', hang=0.6, loose=0.016, collar='lapel', trim='leather', long=True,
           inner_neck=1.482, inner_slope=0.30)
    bow_tie(who, 'red')
    arms(who, who.skin, 0.46)
    trousers(who, 'camel', wide=0.012)
    shoes(who, 'leather', 'black', 'leather')
    # A figure of eight, both ends down.
    eight = [(0.075 * np.sin(2 * a), 1.250 - 0.115 * np.cos(a)) for a in np.linspace(0.12, 2 * np.pi - 0.12, 21)]
    way = [(-0.075, 1.010), (-0.035, 1.095), *eight, (0.035, 1.095), (0.075, 1.010)]
    who.pieces.append(tube([laid(who, x, z, back=True) + (0, 0.010, 0) for x, z in way], 0.0125, 5, 'cream', bone='Chest'))
    return who


@person('NPC/QuestActors/Farmer')
def upbeck_farmer():
    """The field is light, so she keeps stones in her pockets."""
    who = someone(WOMAN, 'olive', 'green', 'braids', 'hair_grey', ('straw', 'cream', 'rust'), muscle=0.5, arm=0.96, age=0.6, smile=1.2, height=0.99)
    top(who, 'mustard', 0.95, sleeve=0.34, loose=0.010, neck=1.482, slope=0.30)
    shirt_collar(who, 'mustard')
    arms(who, who.skin, 0.30)
    dungarees(who, 'ship_green')
    shoes(who, 'rust', 'black', 'boot', shaft=0.33)
    pouches(who, 'stone', (22, 90, 158, 205, 270, 330))
    for x, lean in ((-0.040, -0.10), (-0.015, 0.02), (0.010, -0.04), (0.034, 0.12)):  # straw in her bib, behind
        foot = laid(who, x, 1.16, back=True)
        who.pieces.append(tube([foot, foot + (lean * 0.5, 0.020, 0.10), foot + (lean * 1.6, 0.060, 0.22)], 0.0075, 4, 'straw', bone='Chest'))
    return who


@person('NPC/QuestActors/Nurse')
def night_nurse():
    """Nine kilometres on the treadmill, asleep. Somebody has put a plaster on her back, to be safe."""
    who = someone(WOMAN, 'tan', 'brown', 'low_knot', 'hair_dark', smile=1.1, height=0.96)
    eye_mask(who, 'mint', 'white')
    first = len(who.pieces)
    top(who, 'white', 0.90, sleeve=0.26, loose=0.012, deep=0.02, hang=0.4)
    for along, across, colour in ((0.100, 0.034, 'camel'), (0.034, 0.034, 'cream')):
        on_back(who, first, lambda x, z: np.maximum(np.abs(x + z - 1.225) / 1.414 - along, np.abs(x - z + 1.225) / 1.414 - across), colour)
    trunk_skin(who, who.skin)
    arms(who, who.skin, 0.22)
    trousers(who, 'mint', wide=0.010, pockets=False)
    shoes(who, 'white', 'mint')
    pendant(who, 'card', 'mint', 'white')
    return who
