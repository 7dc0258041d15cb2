"""Everything that this family writes into content/models/robots."""
from functools import partial
from robots import ballast, derrick, saloons

ROBOTS = dict(
    kerbside=saloons.Kerbside, diversion=saloons.Diversion, no_entry=saloons.NoEntry, give_way=saloons.GiveWay, slow=saloons.Slow,
    scenic_route=saloons.ScenicRoute, under_repair=saloons.UnderRepair)

MODELS = {name: partial(kind.save, name) for name, kind in ROBOTS.items()}
MODELS |= dict(derrick=partial(derrick.save, 'derrick'), ballast=partial(ballast.save, 'ballast'))
