"""Everything that this family writes into content/models/people."""
import json
from functools import partial
from lib.mesh import painted, simpler, within
from people import rig
from people.cast.registry import CROWD, LOOKS, PEOPLE
from people import cast  # noqa: F401, fills the three above
from people.motion import export
from people.outfits import outfits

# Not to be seen from afar. Without their whites, eyes stay dark.
SMALL, SMALLER = ('glint',), ('glint', 'pupil', 'eyewhite', 'lash')
HERO, ANYBODY = (8000, 3000, 1400), (6000, 2500, 1000)  # triangles near, further away, and far


def person(name, dress, budget, folder):
    near, middle, far = budget
    made = []

    def pieces():
        made[:] = [dress()]
        return made[0].pieces

    close = painted(within(pieces, near))
    extras = dict(outfits=outfits(name, close.pieces)) if name in CROWD else None
    rig.save(name, folder, made[0], [close, simpler(close, middle, SMALL), simpler(close, far, SMALLER)], extras)


def index(folder):
    """Which files each content key may show."""
    with open(f'{folder}/people.json', 'w') as file:
        file.write('{\n' + ',\n'.join(f'  {json.dumps(key)}: {json.dumps(names)}' for key, names in sorted(LOOKS.items())) + '\n}\n')
    print(f'MODEL people.json: {len(LOOKS)} keys, {len(PEOPLE)} people')


MODELS = dict(clips=export.write, index=index, **{name: partial(person, name, dress, HERO if name == 'hero' else ANYBODY) for name,
                                                  dress in PEOPLE.items()})
