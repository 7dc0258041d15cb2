"""Everything that this family writes into content/models/clothes."""
from functools import partial
from clothes.accessories import ACCESSORIES
from clothes.canopies import CANOPIES
from clothes.faces import FACES
from clothes.suits import SUITS
from people.cast.registry import file_name
from people.models import hero


def short(key):
    """'Clothes/Head/Hat/Hat1' -> 'head_hat_hat1'"""
    return file_name(key.removeprefix('Clothes/'))


MODELS = {short(key): partial(hero, short(key), Body=dress) for key, dress in SUITS.items()}
MODELS.update({short(key): partial(hero, short(key), Head=make) for key, make in FACES.items()})
MODELS.update({short(key): partial(save, short(key)) for key, save in ACCESSORIES.items()})
MODELS.update({name: partial(save, name) for name, save in CANOPIES.items()})
