"""Other colours for the same person: pairs of palette cells that the game may exchange."""
import random
import zlib
from lib.palette import COLOURS

COUNT = 5
# Clothes change within their group, so that light stays light and an outfit keeps its balance.
CLOTHES = [
    'white cream sand sky mint rose ash stone'.split(),
    'coral mustard yellow orange teal red pink violet blue green sky rose'.split(),
    'navy coal plum wine petrol denim_dark ship_green moss rust slate camel'.split(),
]
HAIR = {
    'hair_black hair_dark hair_grey': ('umber', 'ebony', 'brown'),
    'hair_black hair_dark hair_brown hair_grey': ('tan', 'olive'),
    'hair_dark hair_brown hair_auburn hair_blond hair_grey': ('peach', 'porcelain'),
}


def outfits(name, pieces):
    """Some lists of cells: from, to, from, to and so on. The same name always gives the same ones."""
    chance = random.Random(zlib.crc32(name.encode()))
    worn = {piece.colour for piece in pieces}
    natural = next((colours.split() for colours, skins in HAIR.items() if worn & set(skins)), [])
    result = []
    for _ in range(COUNT):
        taken, pairs = set(worn), []
        for group in [*CLOTHES, natural]:
            for colour in sorted(worn & set(group)):
                free = [other for other in group if other not in taken]
                if free and not any(COLOURS[colour].cell == cell for cell in pairs[::2]):
                    other = chance.choice(free)
                    taken.add(other)
                    pairs += [COLOURS[colour].cell, COLOURS[other].cell]
        result.append(pairs)
    return result
