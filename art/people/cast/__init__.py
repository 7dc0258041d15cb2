"""Who lives in Halyard. Each person is a function: measures of the body, then what they wear."""
from people.cast import actors, gangs, hero, law, reserve, sleepwalkers, townsfolk, trades  # noqa: F401, they fill PEOPLE
from people.cast.registry import PEOPLE  # noqa: F401
