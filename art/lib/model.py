"""A finished model: named nodes with meshes, each in up to four levels of detail, written as one .glb file."""
from dataclasses import dataclass
import numpy as np
from lib import glb, mesh
from lib.glb import to_file


@dataclass
class Material:
    """Pictures are files beside the model: the path from the model's folder. A picture multiplies with its number."""

    colour: tuple = (1, 1, 1, 1)
    roughness: float = 1
    metal: float = 0
    picture: str = None
    surface: str = None
    normals: str = None
    glow: str = None
    tiled: bool = False
    cutout: bool = False


PALETTE = Material(picture='../palette.png', surface='../surface.png', metal=1)
# The game gives `Paint` the colour that a vehicle has.
MATERIALS = dict(Palette=PALETTE, Paint=Material((0.55, 0.05, 0.04, 1), 0.28), Glass=Material((0.02, 0.035, 0.045, 0.45), 0.05))


class Model:
    def __init__(self, name, **materials):
        """materials: further ones by name, beside Palette, Paint and Glass."""
        self.name = name
        self.file = glb.Writer()
        self.materials = {**MATERIALS, **materials}
        self.numbers = {}
        self.meshes = {}
        self.places = {None: np.zeros(3)}
        self.triangles = [0, 0, 0, 0]

    def node(self, name, at=(0, 0, 0), parent=None, **more):
        """An empty node, such as a hinge or a muzzle. `at` counts from the parent."""
        at = np.array(at, float)
        number = self.file.node(name, parent, translation=glb.rounded(to_file(at)) if at.any() else None, **more)
        self.places[number] = self.places[parent] + at
        return number

    def add(self, name, levels, at=(0, 0, 0), parent=None, **more):
        """A node with a mesh. levels: one `Painted`, or several, near first; they become `name`, `nameMid`, `nameFar` and `nameDistant`.

        Levels that are one and the same share their mesh. The simpler ones stand in a scene of their own, so that an ordinary viewer shows one model.
        """
        levels = levels if isinstance(levels, (list, tuple)) else [levels]
        for level, (ending, painted) in enumerate(zip(('', 'Mid', 'Far', 'Distant'), levels)):
            self.triangles[level] += len(painted.triangles)
            if level == 0 or painted is not levels[level - 1]:
                number = self.mesh(name + ending, painted)
            if level == 0:
                node = self.node(name, at, parent, mesh=number, **more)
            else:
                if len(self.file.json['scenes']) == 1:
                    self.file.add('scenes', name='FromAfar', nodes=[])
                self.file.node(name + ending, scene=1, mesh=number, translation=glb.rounded(to_file(self.places[node])))
        return node

    def mesh(self, name, painted):
        """Only the mesh. Nodes that show the same, such as wheels, share it."""
        if painted not in self.meshes:
            self.meshes[painted] = self.new_mesh(name, painted)
        return self.meshes[painted]

    def new_mesh(self, name, painted):
        material = np.array([p.material for p in painted.pieces])[painted.owner[painted.triangles[:, 0]]]
        primitives = []
        for kind in sorted(set(material)):
            used, places = np.unique(painted.triangles[material == kind], return_inverse=True)
            more = {} if painted.hues is None else dict(COLOR_0=self.hues(painted.hues[used]))
            primitives.append(self.primitive(painted.points[used], painted.normals[used], painted.uv[used], places, kind, **more))
        return self.file.add('meshes', name=name, primitives=primitives)

    def hues(self, colours):
        opaque = np.column_stack([np.clip(colours, 0, 1), np.ones(len(colours))])
        return self.file.accessor(np.round(opaque * 255), 'VEC4', glb.U8, glb.VERTICES, True)

    def primitive(self, points, normals, uv, triangles, material, short=False, **attributes):
        """short: normals of three bytes, which cloth does not show. attributes: further vertex data, already written."""
        write = self.file.accessor
        if self.materials[material].tiled:
            places = write(uv, 'VEC2', target=glb.VERTICES)
        else:
            places = write(np.round(np.clip(uv, 0, 1) * 65535), 'VEC2', glb.U16, glb.VERTICES, True)
        normals = self.file.short_normals(to_file(normals)) if short else write(to_file(normals), 'VEC3', target=glb.VERTICES)
        data = dict(POSITION=write(to_file(points), 'VEC3', target=glb.VERTICES, bounds=True), NORMAL=normals)
        numbers = glb.U16 if len(points) < 65535 else glb.U32
        indices = write(np.reshape(triangles, -1), 'SCALAR', numbers, glb.INDICES)
        return dict(attributes=dict(data, TEXCOORD_0=places, **attributes), indices=indices, material=self.material(material))

    def material(self, name):
        if name not in self.numbers:
            m = self.materials[name]
            surface = dict(baseColorFactor=list(m.colour), roughnessFactor=m.roughness, metallicFactor=m.metal)
            if m.picture:
                surface['baseColorTexture'] = self.texture(m.picture, m.tiled)
            if m.surface:
                surface['metallicRoughnessTexture'] = self.texture(m.surface, m.tiled)
            self.numbers[name] = self.file.add(
                'materials', name=name, pbrMetallicRoughness=surface, alphaMode='MASK' if m.cutout else 'BLEND' if m.colour[3] < 1 else None,
                doubleSided=m.cutout or None,
                normalTexture=self.texture(m.normals, m.tiled) if m.normals else None,
                emissiveTexture=self.texture(m.glow, m.tiled) if m.glow else None, emissiveFactor=[1, 1, 1] if m.glow else None)
        return self.numbers[name]

    def texture(self, path, tiled):
        images = [image['uri'] for image in self.file.json.get('images', [])]
        if path in images:
            return dict(index=images.index(path))
        # Palettes are read without smaller copies, in which neighbouring colours would mix.
        wrap = 10497 if tiled else 33071
        sampler = self.file.add('samplers', magFilter=9729, minFilter=9987 if tiled else 9729, wrapS=wrap, wrapT=wrap)
        return dict(index=self.file.add('textures', source=self.file.add('images', uri=path), sampler=sampler))

    def save(self, folder):
        path = f'{folder}/{self.name}.glb'
        self.file.save(path)
        print(f'MODEL {self.name}: {" / ".join(str(n) for n in self.triangles if n)} triangles, {len(self.file.data) // 1024} KB')


def levels_of(pieces, budgets, without=(), **light):
    """The painted pieces and a simpler form for each further budget."""
    near = mesh.painted(pieces, **light)
    return [near] + [mesh.simpler(near, most, without) for most in budgets]
