"""Everything that this family writes into content/models/city."""
from city import buildings, garden, street, surfaces

MODELS = dict(brick_flats=buildings.brick_flats, surfaces=surfaces.surfaces, **street.MODELS, **garden.MODELS)
