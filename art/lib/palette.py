"""One palette for every model. Needs numpy only.

A colour is a cell of `palette.png`, and a small picture in itself: upwards from cool shadow over the full colour to a lit edge, to the right from
the colour to its tint (flushed skin, faded denim, rust on steel). So a few corners of a mesh look hand-painted.

`surface.png` has the same cells and says what a colour is made of: red 1 - leaf, green roughness, blue metal, alpha 1 - glow. Read as an ordinary
glTF roughness map it is right as well.

Colours are only ever added at the end of their block: finished models point at places in the picture.
"""
import os
import numpy as np
from lib import glb

CELL, ACROSS, DOWN = 16, 32, 16  # pixels of a cell, cells across and down

# colour, tint, and where the block's default does not fit: roughness, metal, leaf, glow
PEOPLE = dict(
    porcelain='EDBD9E D67B68', peach='E5B08E CC7560', olive='D2A077 B46A4C', tan='BC8459 9C5638', brown='8F5B3C 6E3526', umber='6B4230 4F2621',
    ebony='4E3026 371A18', lip_light='C96F66 B95A56 .45', lip_mid='A85A4C 95463E .45', lip_dark='6E3530 5C2A28 .45', mouth='4A1C1E 4A1C1E',
    teeth='F4EEE2 F4EEE2 .3', eyewhite='F6F2EA EBD8CC .2', pupil='14100F 14100F .1', glint='FFFFFF FFFFFF .1', lash='2A1B17 2A1B17',
    eye_blue='3E7FB0 8FC4E2 .15', eye_green='3F8058 9CC98C .15', eye_brown='5E3A20 A8713C .15', eye_grey='5D7480 A9BEC6 .15',
    eye_amber='8A5A1C D9A441 .15', hair_black='1F1A1E 3D3440 .64', hair_dark='38261D 553927 .70', hair_brown='5E3B24 8D6038 .64',
    hair_auburn='7C3619 B0592B .64', hair_blond='B98A45 E3BE78 .64', hair_grey='8C8A8C C4C2C2 .64', hair_white='D6D3CD F3F1EC .64',
    hair_pink='C2407A EE7FAE .64', white='F2EFE8 FFFFFF', cream='EBDDBF F8EFDA', sand='CDB083 E2CBA2', camel='A97844 C69A65', rust='B4532A D47B4B',
    coral='EE5F47 FF8F74', red='BE3136 DC5A55', wine='74263A 974257', rose='DE8C93 F0B4B6', pink='E0578E F58CB4', plum='43304F 67506F',
    violet='6A4BA0 9478C4', navy='26365A 43588A', blue='2F64A6 5E90CC', sky='7FB2D6 AED2EA', denim='39557F 7795BC', denim_dark='28374F 4A6083',
    teal='0F8F8A 46BDB0', petrol='1C4A54 3A727A', green='3C8552 69AF74', moss='5F6B3A 87935A', mint='9BD0B4 C2E6D2', mustard='D79A28 EFBE58',
    yellow='F2C230 FBDD74', orange='EB7A2C F9A35C', lime='C3DB3C E0F07A', black='22222A 3E3E4A', coal='33353F 52555F', grey='767B85 9EA3AB',
    silver='B4BAC2 DDE1E6 .4 .3', stone='A59C8D C2BAAC', leather='5B3826 82573C .6', tanleather='96602F B98347 .6', gold='DDA62E F8D878 .35 .8',
    steel='5C6570 8D96A0 .4 .8', glass='2B3A48 6D8CA3 .1', police='2C4672 4A689A', police_dark='1B2740 34456A', armour='2B313C 4A5362 .5',
    skyglass='5F8FB0 A8D0E4 .1', slate='3F5878 647F9F', slate_dark='2B3D57 465D7D', amber='F0A02E FFC766', sea_glass='3FD0B0 B4F7E4 .15 0 0 .55',
    brass='C08A3A EBC274 .35 .85', reserve='6C7A63 8F9C82', reserve_dark='48544A 69766A', tab='F07A22 FFA052', velvet='5B2C72 8650A0 .55',
    bottle='1F6B4A 4C9E74', fizz='7FCF4A B9F07C .3 0 0 .15', mud='6B5138 8C6E4F', suit='5F646E 828893', chalk='D9DAD6 F4F4F0',
    lip_green='4F8A4E 7DB565 .3', gull='DDE0E0 F6F7F6', claret='5E1A2E 87304A',
    oilskin='E3B32A F7D566 .35', towel='6FB7C4 A8DCE4 .9', khaki='8C8560 B2AB84', ship_green='2E5B48 4F8068', ash='B9BFC4 DADEE2',
)
VEHICLES = dict(
    tyre='22242A 3A3D44 .9', rim='C9CED6 EEF1F5 .3 .8', rim_dark='2B2E35 50545E .4 .6', brake='3A3D44 5C6069 .5 .6', trim='1B1D22 34373F .6',
    seal='15171B 2A2D33 .7', chrome='9CA3AD DDE2E8 .15 1', headlight='F4F7FF FFFFFF .1 0 0 .3', tail_light='D3222A FF6A60 .15 0 0 .2',
    turn_light='F08A24 FFB860 .15 0 0 .2', plate='EDEDE4 FFFFFF .5', seat='4A4038 6A5C50 .7', dashboard='25272C 3E4148 .8',
    beacon='1F5FE0 6FA4FF .15 0 0 .45', headlight_off='D5DCE2 FFFFFF .1', tail_light_off='A3161E D3222A .15', turn_light_off='E07F1E F08A24 .15',
    pane='18222B 3A4C5A .08', soot='211E1E 8C4A26 .95', cinder='2A2827 9A958E .95', bright_metal='CDD2D8 EEF1F5 .22 .7',
    digit='22222A 22222A',  # its tint tells surface.vert which of a number plate's digits it is
)
WEAPONS = dict(
    gunmetal='3B4149 656D78 .4 .8', walnut='6A3E22 9A6236 .45', oak='9A6A38 C8965A .5', brass_worn='B98A40 E6C078 .35 .9',
    reserve_steel='5E6A5C 88957F .5 .5', stamp='D8DCCB F2F4E8 .6', rubber='1F2024 3A3B42 .85', shell_pink='E58A9C F6B8C2 .3',
    shell_mint='8FD3B8 BFEBD8 .3',
    shell_cream='F0E4C8 FBF4E2 .3', dial='F6F1DE FFFFFF .2', lens='7FE0D0 D0FFF4 .05 0 0 .5', copper='B8683C E6A078 .35 .9',
    enamel='EDF0EE FFFFFF .2',
)
CITY = dict(
    asphalt='4A4C52 5E6168 .9', kerb='CFCAC0 E2DED6 .9', roof_tar='6B6A68 858482 .95', iron='2F3B3F 55656A .5 .5',
    lamp_glass='FFF1CC FFFFFF .2 0 0 1',
    leaf='6FA043 93BE5E .8 0 1', leaf_yellow='8DAE3E B6CC62 .8 0 1', bark='7A5A42 9A795C .95', hydrant='D23B2E EE6E5C .4', bin='2F6B55 4D8F76 .5',
    paper_amber='FFA63A FFD27A .8 0 0 .5', paper_teal='2FC9B8 9AF0E0 .8 0 0 .42', paper_coral='FF5A38 FF9A60 .8 0 0 .5',
    lamp_warm='FFD08A FFF0D0 .2 0 0 .75', lamp_yellow='FFC23C FFE08A .2 0 0 1', lamp_blue='2F62FF 8FB4FF .2 0 0 1', ember='FF5A14 FFC04A .9 0 0 .7',
    straw='C9A650 E4C97C .95', granite='85837E A3A27A .9', concrete='A9A69E C4C1B8 .9', soil='4A382A 66503C .95', driftwood='8F8170 B0A492 .9',
    pool_water='2FA9BC 7FDCE0 .06', court_clay='B4603F C97B58 .95', cast_iron='45423F 6E5240 .6 .4', pigeon='7C8594 4F8A80 .6',
)
# Stripes of two colours, four cells wide: a tint that grows evenly with the place gives even stripes. The third value is their number, with the
# share of the second colour where it is not a half.
STRIPES = dict(
    stripe_blue='EEF0EE 7FA3CC 11', stripe_rose='F4EDE4 D98A90 11', stripe_mint='EEF2E8 86BBA0 11', stripe_navy='EFECE2 2B3C63 9',
    stripe_coral='F6EFE2 E8664E 8',
    stripe_mustard='EBDDBF C98E2C 9', pinstripe='444850 8B909A 15:.2', stripe_grey='C6CACE 8A9098 11',
)
# Ribs of wool, cotton and paper, soft enough to stay calm from afar.
KNITS = dict(knit_rust='A54C34 8C3F2C 15', drill='40597A 384F6E 15', lantern='F0A02E C9641E 7 .8 0 0 .3')


def strands():
    """For each colour of hair the same with darker and lighter strands: 'hair_black' -> 'strands_black'."""
    result = {}
    for name, text in PEOPLE.items():
        if name.startswith('hair_'):
            base, tint = hex_colour(text[:6]), hex_colour(text[7:13])
            dark, light = (np.round(colour * 255).astype(int) for colour in (base * 0.88, base + (tint - base) * 0.45))
            result[name.replace('hair', 'strands')] = '{:02X}{:02X}{:02X} {:02X}{:02X}{:02X} 14'.format(*dark, *light)
    return result


def hex_colour(text):
    return np.array([int(text[i:i + 2], 16) / 255 for i in (0, 2, 4)])


# block, its first row of cells, its default roughness, and how many cells a colour is wide
BLOCKS = ((PEOPLE, 0, 0.75, 1), (VEHICLES, 4, 0.5, 1), (WEAPONS, 7, 0.5, 1), (CITY, 9, 0.8, 1), (STRIPES, 15, 0.8, 4), (KNITS, 14, 0.9, 4),
          (strands(), 13, 0.7, 4))


class Colour:
    def __init__(self, cell, text, roughness, wide):
        base, tint, *made_of = text.split()
        self.cell, self.wide, self.stripes = cell, wide, 0
        if wide > 1:
            number, _, share = made_of.pop(0).partition(':')
            self.stripes, self.share = int(number), float(share or 0.5)
        self.base, self.tint = hex_colour(base), hex_colour(tint)
        self.roughness, self.metal, self.leaf, self.glow = [float(v) for v in made_of] + [roughness, 0, 0, 0][len(made_of):]


def linear(colour):
    """What a renderer calculates with, from what a picture holds."""
    return tuple(v / 12.92 if v <= 0.04045 else ((v + 0.055) / 1.055) ** 2.4 for v in colour)


COLOURS = {
    name: Colour(row * ACROSS + i * wide, text, roughness, wide) for block, row, roughness, wide in BLOCKS for i,
    (name, text) in enumerate(block.items())
}


def pictures():
    """Both pictures as whole numbers, rows from the top."""
    colours = np.zeros((DOWN * CELL, ACROSS * CELL, 3))
    surface = np.tile([255.0, 200, 0, 255], (DOWN * CELL, ACROSS * CELL, 1))
    ramp = lambda pixels: np.clip((np.arange(pixels) - 1.5) / (pixels - 4), 0, 1)
    light = ramp(CELL)[::-1, None, None]
    for colour in COLOURS.values():
        tint = ramp(colour.wide * CELL)
        if colour.stripes:
            tint = np.clip(0.5 - 1.6 * (np.cos(2 * np.pi * colour.stripes * tint) + np.cos(np.pi * colour.share)), 0, 1)
        full = colour.base + (colour.tint - colour.base) * tint[None, :, None]
        dark, lit = full * (0.40, 0.36, 0.50), full + (1 - full) * (0.16, 0.15, 0.11)
        shaded = dark + (full - dark) * np.minimum(light / 0.78, 1) ** 0.85
        y, x = colour.cell // ACROSS * CELL, colour.cell % ACROSS * CELL
        area = slice(y, y + CELL), slice(x, x + colour.wide * CELL)
        colours[area] = np.where(light < 0.78, shaded, full + (lit - full) * (light - 0.78) / 0.22)
        surface[area] = np.array([1 - colour.leaf, colour.roughness, colour.metal, 1 - colour.glow]) * 255
    return np.round(colours * 255), np.round(surface)


def uv(name, tint=0, light=0.78):
    """Places in the picture, counted from its top left corner as glTF does. tint and light run from 0 to 1; .78 is the colour itself."""
    cell, wide = COLOURS[name].cell, COLOURS[name].wide
    inside = lambda t, pixels: (2 + np.clip(t, 0, 1) * (pixels - 4)) / CELL
    tint, light = np.broadcast_arrays(tint, light)
    return np.stack([(cell % ACROSS + inside(tint, wide * CELL)) / ACROSS, (cell // ACROSS + 1 - inside(light, CELL)) / DOWN], -1)


def exchanged(places, old, new):
    """The places that lie in one cell, moved to another."""
    corner = lambda cell: np.array([cell % ACROSS, cell // ACROSS])
    inside = (np.floor(places * (ACROSS, DOWN)) == corner(old)).all(1)
    return places + np.outer(inside, (corner(new) - corner(old)) / (ACROSS, DOWN))


def write(folder):
    for name, pixels in zip(('palette.png', 'surface.png'), pictures()):
        with open(os.path.join(folder, name), 'wb') as file:
            file.write(glb.png(pixels))
