"""Everything that this family writes into content/models/weapons."""
from weapons import robots  # noqa: F401, adds to the guns
from weapons.guns import GUNS
from weapons.shots import SHOTS
from weapons.things import THINGS

MODELS = {**GUNS, **THINGS, **SHOTS}
