"""The hero in what the shop sells. Each suit is a whole figure, so that nothing shows through it."""
from people.cast.hero import himself
from people.cast.registry import person
from people.cast.townsfolk import bomber, jersey
from people.clothes import arms, jacket, shirt_collar, shoes, striped, top, trousers
from people.gear import buttons


def beach_shirt(who, colour, legs, shoe):
    first = len(who.pieces)
    top(who, colour, 0.905, sleeve=0.25, loose=0.016, hang=0.9, neck=1.470, slope=0.42)
    striped(who, first)
    arms(who, who.skin, 0.20)
    trousers(who, legs, hem=0.16, wide=0.014, cuff=legs)
    shoes(who, shoe, 'white')


def suit(who, cloth, inner, shoe):
    jacket(who, cloth, inner, 0.86, gap=0.050, spread=0.10, hang=0.4, loose=0.014, inner_neck=1.482, inner_slope=0.30, tris=1500)
    shirt_collar(who, inner)
    arms(who, who.skin, 0.46)
    trousers(who, cloth, wide=0.008, pockets=False)
    shoes(who, shoe, 'black', 'leather')


def raincoat(who, colour, legs, shoe):
    """Wide enough for a rigger's legs."""
    jacket(who, colour, colour, 0.52, gap=-0.02, spread=0.10, hang=1.2, loose=0.024, collar='high', long=True, tris=1250)
    buttons(who, 'chalk', 0.86, 1.30, 4, 0.036)
    arms(who, who.skin, 0.46)
    trousers(who, legs, hem=0.20, wide=0.0, folds=0.3, tris=600, pockets=False)
    shoes(who, shoe, 'coal', 'boot', shaft=0.30)


SUITS = dict(DockJersey=(jersey, 'stripe_navy', 'denim_dark', 'coal'), LanternRowSuit=(suit, 'wine', 'cream', 'leather'),
             BeachShirt=(beach_shirt, 'stripe_mint', 'sand', 'coral'), LongRaincoat=(raincoat, 'oilskin', 'navy', 'coal'),
             CabDriversJacket=(bomber, 'tanleather', 'leather', 'cream', 'denim', 'coal'))


def dressed(clothes, *colours):
    who = himself()
    clothes(who, *colours)
    return who


for name, worn in SUITS.items():
    person(f'Hero/{name}')(lambda worn=worn: dressed(*worn))
