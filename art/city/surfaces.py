"""Everything that the city is made of, as materials: house fronts, grounds, roofs, signs, water. Needs no Blender."""
import os

import numpy as np

from city import facades, grounds, roofs, rooms, shops, signs
from lib import glb

FOLDER = "surfaces"


def surfaces(folder):
    """A file of materials, each shown on a square of its own; their pictures lie in a folder beside it."""
    os.makedirs(os.path.join(folder, FOLDER), exist_ok=True)
    sheet = Sheet(folder)
    inside = sheet.picture("rooms", rooms.atlas())
    for draw in facades.HOMES: sheet.front(draw.__name__, draw(), inside, "Homes")
    for draw in facades.OFFICES: sheet.front(draw.__name__, draw(), inside, "Offices")
    sheet.front("panels", facades.panels(), inside, "Fans")
    sheet.front("shop", shops.fronts(), inside, "Shops", (len(shops.FRONTS), 1))
    for name, draw in roofs.ROOFS.items(): sheet.paint(name, draw())
    sheet.paint("container", facades.container())
    for name, draw in grounds.GROUNDS.items(): sheet.paint(name, draw(), extras=dict(surface="Rock") if name == "rock" else None)
    sheet.add("signs", 1, picture=sheet.picture("signs", signs.atlas()), surface=sheet.night_glow("signs", 0.2))
    for i, words in enumerate(signs.HEADLINES):
        sheet.add(f"news {i + 1}", 1, picture=sheet.picture(f"news_{i + 1}", signs.placards(words)), surface=sheet.night_glow("signs", 0.2))
    letters = sheet.picture("letters", signs.letters())
    sheet.add("letters", 0.8, picture=letters, extras=dict(surface="Cutout"))
    sheet.add("neon", 1, picture=letters, surface=sheet.night_glow("neon", 0.66), extras=dict(surface="Cutout"))
    sheet.add("paint", 0.7)
    sheet.add("metal", 0.4, metal=0.6)
    sheet.add("lamplight", 0.6, glow=[1, 1, 1])
    sheet.add("water", 0.08, colour=[0.02, 0.12, 0.16, 1], extras=dict(surface="Water"))
    sheet.file.save(os.path.join(folder, "surfaces.glb"))


class Sheet:
    def __init__(self, folder):
        self.folder, self.file, self.squares = folder, glb.Writer(), 0
        corners = np.array([[0, 0, 0], [1, 0, 0], [1, 1, 0], [0, 1, 0]], float)
        write = self.file.accessor
        self.square = dict(
            attributes=dict(
                POSITION=write(corners, "VEC3", target=glb.VERTICES, bounds=True),
                NORMAL=write(np.tile([0.0, 0, 1], (4, 1)), "VEC3", target=glb.VERTICES),
                TEXCOORD_0=write(np.array([[0, 1], [1, 1], [1, 0], [0, 0]], float), "VEC2", target=glb.VERTICES)),
            indices=write(np.array([0, 1, 2, 0, 2, 3]), "SCALAR", glb.U16, glb.INDICES))

    def paint(self, name, surface, extras=None):
        colour, normals, rough = surface.pictures()
        self.add(name, 1, **self.maps(name, colour[..., :3], normals, rough), extras=extras)

    def front(self, name, surface, inside, interior, count=(4, 4)):
        """Only house fronts keep the opacity of their colours: it tells where the paint of the house shows."""
        self.add(name, 1, **self.maps(name, *surface.front_pictures()), inside=inside, extras=dict(surface="Facade", rooms=count, interior=interior))

    def maps(self, name, colour, normals, surface):
        return dict(picture=self.picture(name, colour), normals=self.picture(name + "_normals", normals), surface=self.picture(name + "_surface", surface))

    def night_glow(self, name, glow):
        """What a surface is made of that shines evenly once the lamps are on."""
        return self.picture(name + "_surface", np.tile([1, 0.6, 0, 1 - glow], (2, 2, 1)))

    def picture(self, name, pixels):
        path = f"{FOLDER}/{name.replace(' ', '_')}.png"
        with open(os.path.join(self.folder, path), "wb") as file: file.write(glb.png(np.round(np.clip(pixels, 0, 1) * 255)))
        return dict(index=self.file.add("textures", source=self.file.add("images", uri=path)))

    def add(self, name, roughness, metal=0, colour=None, picture=None, normals=None, surface=None, glow=None, inside=None, extras=None):
        made = dict(roughnessFactor=roughness, metallicFactor=metal)
        if colour: made["baseColorFactor"] = colour
        if picture: made["baseColorTexture"] = picture
        if surface: made["metallicRoughnessTexture"] = surface
        material = self.file.add(
            "materials", name=name, pbrMetallicRoughness=made, normalTexture=normals, emissiveFactor=glow, emissiveTexture=inside, extras=extras)
        mesh = self.file.add("meshes", name=name, primitives=[dict(self.square, material=material)])
        self.file.node(name, translation=[self.squares * 1.2, 0, 0])
        self.file.json["nodes"][-1]["mesh"] = mesh
        self.squares += 1
