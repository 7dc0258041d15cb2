"""Bodies to start from, and a short way to a person with a face."""
from people.faces import face, glasses
from people.hair import beard, hair, paint
from people.hats import hat
from people.person import Person

# What is not named is 1, or 0: see BODY and FACE in body.py.
MAN = dict(chest=1.05, waist=1.02, hips=0.96)
WOMAN = dict(female=1, height=0.945, muscle=0, neck=0.90, jaw=0.95, lips=1.15, nose=0.86, eyes=1.06, wider=-0.016, chest=0.89, waist=0.86, hips=1.03,
             arm=0.80, leg=0.93, bust=0.55)
SLIM = dict(chest=0.96, waist=0.90, leg=0.95, arm=0.94)
STRONG = dict(chest=1.14, waist=1.04, arm=1.18, leg=1.08, muscle=0.6, neck=1.13, jaw=1.12, wider=0.014)
ROUND = dict(chest=1.12, waist=1.24, hips=1.14, arm=1.14, leg=1.08, belly=0.75, neck=1.12, face=1.08, cheeks=1.14, wider=0.008)
SMALL_WOMAN = dict(height=0.915, chest=0.92, hips=1.06, waist=0.92)
ROUND_WOMAN = dict(chest=1.06, waist=1.20, hips=1.26, arm=1.04, leg=1.14, belly=0.7, bust=0.9, neck=1.02, face=1.08, cheeks=1.16, wider=-0.006)

LIPS = dict(porcelain='lip_light', peach='lip_light', olive='lip_light', tan='lip_mid', brown='lip_mid', umber='lip_dark', ebony='lip_dark')


def someone(body, skin, iris, style, hair_colour, hat_=None, beard_=None, glasses_=None, lip_colour=None, brows=None, **measures):
    """A person without clothes yet.

    style None: bald. hat_: (kind, colour, trim). beard_: how full, 0 for a moustache. glasses_: (colour, round). brows: their colour, where that of
    the hair would not stand out from the skin: a face is read by its brows.
    """
    if skin in ('umber', 'ebony') and hair_colour == 'hair_black':
        brows, measures = brows or 'seal', {'brow': 1.5, **measures}
    who = Person(**{**body, **measures})
    who.skin = skin
    brows = brows or {'hair_white': 'hair_grey', 'hair_pink': 'hair_black'}.get(hair_colour, hair_colour)
    face(who, skin, 'eye_' + iris, lip_colour or LIPS[skin], paint(style, brows))
    if style:
        hair(who, style, hair_colour, hat=bool(hat_) and hat_[0] not in ('goggles', 'sleep_mask', 'headphones', 'bandana'))
    if beard_ is not None:
        beard(who, paint(style, hair_colour), beard_)
    if glasses_:
        glasses(who, *glasses_)
    if hat_:
        hat(who, *hat_)
    return who
