"""Everything that this family writes into content/models/city."""
from city import garden, street, surfaces

MODELS = dict(surfaces=surfaces.surfaces, **street.MODELS, **garden.MODELS)
