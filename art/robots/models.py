"""Everything that this family writes into content/models/robots."""
from functools import partial
from robots import ballast, derrick, machines, saloons

ROBOTS = dict(
    kerbside=saloons.Kerbside, diversion=saloons.Diversion, no_entry=saloons.NoEntry, give_way=saloons.GiveWay, slow=saloons.Slow,
    scenic_route=saloons.ScenicRoute, under_repair=saloons.UnderRepair, end_of_limit=saloons.EndOfLimit,
    hydrant=saloons.Hydrant, filter_lane=machines.FilterLane, deep_water=machines.DeepWater,
    low_flying=machines.LowFlying, side_wind=machines.SideWind, roundabout=machines.Roundabout, weak_bridge=machines.WeakBridge)

MODELS = {name: partial(kind.save, name) for name, kind in ROBOTS.items()}
MODELS |= dict(derrick=partial(derrick.save, 'derrick'), ballast=partial(ballast.save, 'ballast'))
