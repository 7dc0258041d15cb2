"""Other colours for the same person: pairs of palette cells that the game may exchange."""
import random
import zlib
from lib.palette import COLOURS

COUNT = 5
MOST_PAIRS = 12  # the game has room for so many in one outfit; what finds none stays as it is
# Clothes change within their group, so that light stays light and an outfit keeps its balance.
CLOTHES = [
    'stripe_blue stripe_rose stripe_mint stripe_navy stripe_coral stripe_mustard'.split(),
    'coral mustard yellow oilskin orange teal red pink violet blue green sky rose'.split(),
    'navy coal plum wine petrol denim_dark ship_green moss rust slate camel'.split(),
    'white cream sand sky mint rose ash stone'.split(),
    'denim khaki grey mud slate_dark'.split(),
]
# Skins that may stand for each other, and the hair that goes with them.
COMPLEXIONS = {
    'umber ebony brown': 'hair_black hair_dark hair_grey',
    'tan olive': 'hair_black hair_dark hair_brown hair_grey',
    'peach porcelain': 'hair_black hair_dark hair_brown hair_auburn hair_blond hair_grey',
}


def outfits(name, pieces):
    """Some lists of cells: from, to, from, to and so on. The same name always gives the same ones."""
    chance = random.Random(zlib.crc32(name.encode()))
    worn = {piece.colour for piece in pieces}
    natural = next(([skins.split(), hair.split(), hair.replace('hair', 'strands').split()]
                    for skins, hair in COMPLEXIONS.items() if worn & set(skins.split())), [])
    groups = {colour: group for group in [*natural, *CLOTHES] for colour in sorted(worn & set(group))}
    shown = {colour: [colour] for colour in groups}
    result = []
    for _ in range(COUNT):
        taken, cells = set(), []
        for colour, group in groups.items():
            free = [other for other in group if other not in taken and (other == colour or other not in worn)]
            # What has been shown least comes next, so that no two outfits share a coat.
            other = min(chance.sample(free, len(free)), key=shown[colour].count)
            taken.add(other)
            shown[colour].append(other)
            swaps = [COLOURS[each].cell + i for i in range(COLOURS[colour].wide) for each in (colour, other)]
            if other != colour and len(cells + swaps) <= 2 * MOST_PAIRS:
                cells += swaps
        result.append(cells)
    return result
