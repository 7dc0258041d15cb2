"""Everything that this family writes into content/models/vehicles."""
from functools import partial
from vehicles import car, moto, parked

MODELS = {name: partial(car.save, name, measures) for name, measures in car.CARS.items()}
MODELS |= {name: partial(parked.save, name, measures) for name, measures in parked.PARKED.items()}
MODELS |= moto.MODELS
