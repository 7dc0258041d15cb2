"""Who lives in Halyard. Each person is a function: measures of the body, then what they wear."""
from people.cast import hero, law
from people.cast.registry import PEOPLE  # noqa: F401
