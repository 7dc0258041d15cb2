"""All people by the name of their file, and which of them a content key may show."""
import re

PEOPLE = {}  # file -> function that dresses the person
LOOKS = {}  # content key -> files
CROWD = set()  # files that the game may recolour, so that a street never shows twins


def file_name(key):
    """'NPC/Police1Weak' -> 'police1_weak', 'SkinType/Zombie1/2' -> 'skin_type_zombie1_v2'"""
    words = re.sub(r'/(?=\d+$)', '_v', key.removeprefix('NPC/')).replace('/', '_')
    return re.sub(r'(?<=[a-z0-9])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])', '_', words).lower().replace('__', '_')


def person(*keys, crowd=False):
    """Marks a function that dresses a person. The file is named after the first key; all keys may show it. 'Key/2' is another look for 'Key'."""
    def add(dress):
        name = file_name(keys[0])
        if name in PEOPLE:
            raise ValueError(f'two people are named {name}')
        PEOPLE[name] = dress
        if crowd:
            CROWD.add(name)
        for key in keys:
            LOOKS.setdefault(re.sub(r'/\d+$', '', key), []).append(name)
        return dress
    return add
