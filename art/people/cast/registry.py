"""All people by the name of their file."""
import re

PEOPLE = {}


def file_name(key):
    """'NPC/Police1Weak' -> 'police1_weak', 'QuestNPC/Wander1' -> 'quest_npc_wander1'"""
    words = key.removeprefix('NPC/').replace('/', '_')
    return re.sub(r'(?<=[a-z0-9])(?=[A-Z])|(?<=[A-Z])(?=[A-Z][a-z])', '_', words).lower().replace(' ', '_').replace('__', '_')


def person(*keys):
    """Marks a function that dresses the person of these content keys."""
    def add(dress):
        for key in keys:
            PEOPLE[file_name(key)] = dress
        return dress
    return add
