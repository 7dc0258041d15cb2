"""The other bodies that a player can choose, each with a head and first clothes of his own. They keep the hero's joints, so that all clips and clothes fit."""
import numpy as np
from people.cast.hero import head_of, himself
from people.clothes import arms, back_pockets, bare_legs, jacket, shoes, slab, top, trousers
from people.gear import bib, front, strap, towel

BROAD = dict(chest=1.33, waist=1.30, hips=1.08, arm=1.45, leg=1.13, neck=1.22, muscle=0.75, belly=0.35)
LIGHT = dict(chest=0.98, waist=0.84, hips=0.88, arm=0.90, leg=0.88, neck=1.04, muscle=0.35)


def stevedore():
    """Dungarees, and a towel for the far end of the shift."""
    who = himself(**BROAD)
    top(who, 'mustard', 0.985, sleeve=0.145, loose=0.004, neck=1.480, slope=0.28, folds=0.4, tris=1000)
    arms(who, who.skin, 0.11, tattoo='navy')
    first = len(who.pieces)
    trousers(who, 'denim_dark', hem=0.13, rise=1.005, wide=0.006, pockets=False, folds=1.2, tris=950)
    who.pieces[first:] = back_pockets(who.pieces[first:], 'navy')
    bib(who, 'denim_dark', out=0.028)
    towel(who, 'cream', 'red', 0.038)
    shoes(who, 'tanleather', 'black', 'boot')
    return who


def courier():
    """Shorts in all weathers, and the bag that everybody waits for."""
    who = himself(**LIGHT)
    jacket(who, 'teal', 'white', 0.95, sleeve=0.48, gap=0.012, spread=0.10, trim='petrol', collar='high', loose=0.010, tris=1150)
    arms(who, who.skin, 0.44)
    trousers(who, 'coal', hem=0.46, wide=0.006, pockets=False, stripe='teal', tris=700)
    bare_legs(who, who.skin)
    shoes(who, 'white', 'coral')
    strap(who, 'coal', out=0.030)
    first = len(who.pieces)
    slab(who, 'coral', front(who, -0.050, 1.070, 0.055, back=True), (0.250, 0.085, 0.170), 110, 0.022, 'Spine', pair=False)
    who.repaint(first, lambda V: np.abs(V[:, 2] - 1.065) - 0.012, 'coal')
    return who


BODIES = dict(
    stevedore=dict(Body=stevedore, Head=head_of('umber', 'brown', 'buzz', 'hair_black', beard=1.0, jaw=1.20, chin=1.06, nose=1.20, nose_len=0.94, lips=1.2,
                                                cheeks=1.08, brow=1.25, smile=1.2, **BROAD)),
    courier=dict(Body=courier, Head=head_of('peach', 'blue', 'curls', 'hair_blond', jaw=0.92, chin=0.94, face=0.95, nose=0.92, eyes=1.08, smile=1.5, **LIGHT)))
