"""Everything that this family writes into content/models/robots."""
from functools import partial
from robots import saloons

ROBOTS = dict(kerbside=saloons.Kerbside)

MODELS = {name: partial(kind.save, name) for name, kind in ROBOTS.items()}
