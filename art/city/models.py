"""Everything that this family writes into content/models/city."""
from city import foliage, kit, surfaces
from city import finds, garden, keepsakes, lamps, lost, metro, pastimes, shore, story, street, trees, trouble, wild  # noqa: F401, their things enter kit.MODELS

MODELS = dict(surfaces=surfaces.surfaces, foliage=foliage.foliage, **kit.MODELS)
