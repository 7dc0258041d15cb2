"""Everything that this family writes into content/models/clothes."""
from functools import partial
from clothes.accessories import ACCESSORIES
from clothes.suits import SUITS
from people.cast.registry import file_name
from people.models import HERO, person


def short(key):
    """'Clothes/Head/Hat/Hat1' -> 'head_hat_hat1'"""
    return file_name(key.removeprefix('Clothes/'))


MODELS = {short(key): partial(person, short(key), dress, HERO) for key, dress in SUITS.items()}
MODELS.update({short(key): partial(save, short(key)) for key, save in ACCESSORIES.items()})
