"""Everything that this family writes into content/models/people."""
from functools import partial
from lib.mesh import painted, simpler, within
from people import rig
from people.cast import PEOPLE
from people.motion import export

SMALL = ('glint', 'pupil')  # not to be seen from afar


def person(name, dress, folder):
    near, middle, far = (8000, 3000, 1400) if name == 'hero' else (6000, 2500, 1000)
    made = []

    def pieces():
        made[:] = [dress()]
        return made[0].pieces

    painted_near = painted(within(pieces, near))
    rig.save(name, folder, made[0], [painted_near, simpler(painted_near, middle, SMALL), simpler(painted_near, far, (*SMALL, 'lash'))])


MODELS = dict(clips=export.write, **{name: partial(person, name, dress) for name, dress in PEOPLE.items()})
