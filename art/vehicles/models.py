"""Everything that this family writes into content/models/vehicles."""
from functools import partial
from vehicles import (
    bicycle, brindle, files, hartoun, helicopter, moto, mudlark, pike_lowe, plane, roller, sentry, services, speedboat, strider, submarine,
    tank, tracks, union, upright)

CARS = dict(
    sedan_a=brindle.Drizzle, sedan_b=brindle.Mist, sedan_c=brindle.Overcast, van=brindle.Cloudbank, lamp_van=brindle.LampVan,
    bakery_van=brindle.BakeryVan, quest_car=brindle.HallMist,
    luxury_a=hartoun.Chandelier, coupe_a=pike_lowe.Squall, coupe_b=pike_lowe.Gale, offroad=mudlark.Ridge, beach_car=mudlark.Paddle,
    taxi=services.Cab, ambulance=services.Ambulance, police=services.Constable, police2=services.PursuitConstable,
    offroad_with_lights=services.ShorePatrol)
CARS |= upright.CARS | union.CARS
PARKED = 'sedan_a', 'sedan_b', 'sedan_c', 'van', 'luxury_a', 'coupe_a', 'coupe_b', 'offroad', 'beach_car', 'taxi'

MACHINES = dict(
    helicopter=helicopter.Helicopter, police_helicopter=helicopter.SkyPatrol, tank=tank.Tank, police_tank=tank.PublicOrderVehicle,
    main_quest_tank=tank.Deduction, brawl_quest_tank=tank.TestTank, shark_submarine=submarine.SilentPartner, speedboat=speedboat.Speedboat,
    plane=plane.Plane, mech=strider.Strider,
    ball=roller.Roller, gun_turret=sentry.GunTurret) | union.MACHINES

MODELS = {name: partial(files.save_driven, name, kind) for name, kind in CARS.items()}
MODELS |= {name: partial(files.save_machine, name, kind) for name, kind in MACHINES.items()}
MODELS |= {f'{name}_wreck': partial(files.save_wreck, f'{name}_wreck', kind) for name, kind in (CARS | MACHINES).items()}
MODELS |= {f'parked_{name}': partial(files.save_parked, f'parked_{name}', CARS[name]) for name in PARKED}
MODELS |= moto.MODELS | bicycle.MODELS | dict(tracks=tracks.pictures)
