"""Everything that this family writes into content/models/weapons."""
from weapons.guns import GUNS
from weapons.things import THINGS

MODELS = {**GUNS, **THINGS}
