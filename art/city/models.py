"""Everything that this family writes into content/models/city."""
from city import buildings

MODELS = dict(brick_flats=buildings.brick_flats)
