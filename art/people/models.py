"""Everything that this family writes into content/models/people."""
import json
from functools import partial
from lib.mesh import painted, simpler, within
from lib.palette import COLOURS
from people import cabinet, rig
from people.cast.bodies import BODIES
from people.cast.forms import bearing_up, own_strained_head, skyrigger
from people.cast.hero import SKIN, own_head
from people.cast.registry import CROWD, LOOKS, PEOPLE
from people import cast  # noqa: F401, fills the three above
from people.motion import export
from people.outfits import outfits

# Not to be seen from afar. Without their whites, eyes stay dark.
SMALL, SMALLER = ('glint',), ('glint', 'pupil', 'eyewhite', 'lash')
# Triangles near, further away, and far. The hero comes in two parts, so that any face goes with any suit.
ANYBODY, HERO = (6000, 2500, 1000), dict(Body=(5400, 2100, 1000), Head=(2600, 900, 400))
LOOKS['Boss/Coffin'] = ['boss_coffin']
LOOKS['NPC/CabFare'] = LOOKS['NPC/OldMan1']
LOOKS['NPC/Farmer'] = LOOKS['SkinType/Rural']
LOOKS['NPC/MrSallow'] = ['skin_type_zombie1']
LOOKS['NPC/Story/Understudy'] = LOOKS['NPC/StreetGangster3']
LOOKS['NPC/Tutorial/Gull'] = LOOKS['NPC/Tutorial/RoofGull'] = LOOKS['SkinType/Gangster']
LOOKS['NPC/KickOff/Gull'] = LOOKS['NPC/Boxing/Gull'] = LOOKS['SkinType/Gangster']
LOOKS['NPC/Shoot/Understudy'] = LOOKS['NPC/Boxing/Understudy'] = LOOKS['NPC/KickOff/Understudy'] = LOOKS['NPC/StreetGangster3']
LOOKS['NPC/Story/Plimsoll'] = LOOKS['NPC/KickOff/Plimsoll'] = LOOKS['SkinType/Yakuza']
LOOKS['NPC/Story/Committee'] = LOOKS['NPC/Mafia1']
LOOKS['NPC/Story/Gull'] = LOOKS['SkinType/Gangster']
LOOKS['NPC/Casino/Dealer1'] = LOOKS['NPC/Mafia1']
LOOKS['NPC/Casino/Dealer2'] = LOOKS['NPC/Mafia2']
LOOKS['NPC/Casino/Steward'] = LOOKS['NPC/FatMan2']


def levels(dress, budget, among=()):
    """The person, and the painted levels of detail."""
    near, middle, far = budget
    made = []

    def pieces():
        made[:] = [dress()]
        return made[0].pieces

    close = painted(within(pieces, near), among=among)
    return made[0], [close, simpler(close, middle, SMALL), simpler(close, far, SMALLER)]


def person(name, dress, folder):
    who, meshes = levels(dress, ANYBODY)
    rig.save(name, folder, who, dict(Body=meshes), dict(outfits=outfits(name, meshes[0].pieces)) if name in CROWD else None)


def hero(name, folder, **makers):
    """makers: of `Body`, of `Head`, or of both. A head of another colour brings an outfit that gives the body the same."""
    parts = {}
    for part, make in makers.items():
        who, parts[part] = levels(make, HERO[part], among=own_head().pieces if part == 'Body' else ())
    skin = dict(outfits=[[COLOURS[SKIN].cell, COLOURS[who.skin].cell]]) if who.skin != SKIN else None
    rig.save(name, folder, who, parts, skin)


def index(folder):
    """Which files each content key may show."""
    with open(f'{folder}/people.json', 'w') as file:
        file.write('{\n' + ',\n'.join(f'  {json.dumps(key)}: {json.dumps(names)}' for key, names in sorted(LOOKS.items())) + '\n}\n')
    print(f'MODEL people.json: {len(LOOKS)} keys, {len(PEOPLE)} people')


MODELS = dict(index=index, **{name: partial(person, name, dress) for name, dress in PEOPLE.items()})
MODELS |= {stem: partial(export.write, stem, clips) for stem, clips in export.files().items()}
MODELS |= dict(
    hero=partial(hero, 'hero', Body=PEOPLE['hero'], Head=own_head), bearing_up=partial(hero, 'bearing_up', Body=bearing_up, Head=own_strained_head),
    skyrigger=partial(hero, 'skyrigger', Body=skyrigger, Head=own_head), **{name: partial(hero, name, **parts) for name, parts in BODIES.items()},
    **cabinet.MODELS)
