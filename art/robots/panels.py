"""Reads a finished vehicle and cuts it into the panels of a robot, so that both look the same to the last corner."""
import tempfile
import numpy as np
from lib import glb, mesh, palette
from lib.mesh import Painted, Piece
from lib.model import Material
from vehicles.carving import View, cut, lifting, welded
from vehicles.curves import rectangle
from vehicles.thinning import thinned

LEVELS = '', 'Mid', 'Far'
SKIN = 'Paint', 'SecondPaint'

# What an outline cuts goes all the way through the vehicle, but for the views from one side: they end at its middle.
ABOVE, AHEAD, SIDE = (View(axes, lambda at, normal: np.ones(len(at), bool), True) for axes in ((0, 1), (0, 2), (1, 2)))
SEAM = 1.37e-4  # what `Stencil` adds to every outline
LEFT = AHEAD, rectangle(-SEAM, 9, -9, 9)


class Vehicle:
    """The triangles of a vehicle on three levels of detail, and where its nodes are. Places are those of the vehicle at rest."""

    def __init__(self, name):
        from vehicles.models import MODELS
        with tempfile.TemporaryDirectory() as folder:
            MODELS[name](folder)
            self.file = glb.Reader(f'{folder}/{name}.glb')
        self.nodes = {node['name']: self.place(i) for i, node in enumerate(self.file.nodes)}
        self.rest = [self.pieces(level) for level in range(3)]
        self.panels = {}

    def materials(self):
        """Those beside the palette, for a model that shall look the same."""
        made, data = {}, self.file.json
        picture = lambda texture: texture and '../vehicles/' + data['images'][data['textures'][texture['index']]['source']]['uri']
        for each in data['materials']:
            surface = each['pbrMetallicRoughness']
            if each['name'] != 'Palette':
                made[each['name']] = Material(
                    tuple(surface['baseColorFactor']), surface['roughnessFactor'], surface['metallicFactor'],
                    picture(surface.get('baseColorTexture')), normals=picture(each.get('normalTexture')), tiled='baseColorTexture' in surface)
        return made

    def place(self, number):
        own = glb.from_file(np.array(self.file.nodes[number].get('translation', (0, 0, 0)), float))
        return own + (self.place(self.file.parents[number]) if number in self.file.parents and self.file.parents[number] else 0)

    def pieces(self, level):
        """By the node that they hang on. The simpler bodies have their doors on them."""
        found = {}
        for number, node in enumerate(self.file.nodes):
            name = node['name']
            if 'mesh' not in node or name.endswith(LEVELS[1:]) or level and name.startswith('Door'):
                continue
            shown = next((each for each in self.file.nodes if each['name'] == name + LEVELS[level]), node)
            pieces = [piece for part in self.file.json['meshes'][shown['mesh']]['primitives'] for piece in self.coloured(part, self.nodes[name])]
            found.setdefault('Body' if name.startswith('Door') else name, []).extend(pieces)
        return found

    def coloured(self, part, at):
        """One piece for each colour, so that nothing welds two of them."""
        read = lambda name: self.file.values(part['attributes'][name])
        points, normals = (glb.from_file(read(name)).astype(float) for name in ('POSITION', 'NORMAL'))
        material = self.file.json['materials'][part['material']]['name']
        piece = Piece(points + at, self.file.values(part['indices']).reshape(-1, 3), normals, None, material=material, uv=read('TEXCOORD_0'))
        if material != 'Palette':
            return [piece]
        cells = (np.floor(piece.uv * (palette.ACROSS, palette.DOWN)) @ (1, palette.ACROSS)).astype(int)[piece.triangles[:, 0]]
        colours = {name: (cells >= colour.cell) & (cells < colour.cell + colour.wide) for name, colour in palette.COLOURS.items()}
        return [piece.only(piece.triangles[those]).copy(colour=name) for name, those in colours.items() if those.any()]

    def cut(self, name, *outlines):
        """Takes out of the body what lies within all outlines, each given with the view that it is seen in."""
        taken = self.panels.setdefault(name, [[], [], []])
        for pieces, found in zip(self.rest, taken):
            within, left = pieces['Body'], []
            for view, outline in outlines:
                within, rest = cut(within, view, np.array(outline, float))
                left += rest
            found += within
            pieces['Body'] = left

    def cut_pair(self, name, *outlines):
        """Outlines: of the left one, which ends at the middle."""
        self.cut(name + 'L', LEFT, *outlines)
        self.cut(name + 'R', *((view, np.array(outline) * (1 if view is SIDE else (-1, 1))) for view, outline in outlines))

    def cut_colours(self, name, colours, region=None):
        """Takes the triangles of these colours of the palette whose middles lie within a region: its lowest and its highest corner."""
        taken = self.panels.setdefault(name, [[], [], []])
        for pieces, within in zip(self.rest, taken):
            left = []
            for piece in pieces['Body']:
                inside = np.full(len(piece.triangles), piece.colour in colours)
                if region:
                    low, high = np.array(region, float)
                    middles = piece.points[piece.triangles].mean(1)
                    inside &= ((middles > low) & (middles < high)).all(1)
                within += [piece.only(piece.triangles[inside])] if inside.any() else []
                left += [piece.only(piece.triangles[~inside])] if not inside.all() else []
            pieces['Body'] = left

    def merge(self, *parts):
        """Lets `cut` reach parts that have nodes of their own."""
        for pieces in self.rest:
            for part in parts:
                pieces['Body'] = pieces['Body'] + pieces.pop(part, [])

    def take(self, name):
        """A part that has a node of its own, such as a wheel."""
        self.panels[name] = [pieces.pop(name, []) for pieces in self.rest]


def lined(pieces, colour, error):
    """With a dark inside, for whoever sees a panel from behind. error: metres by which that may be simpler."""
    skin = [piece for piece in pieces if piece.material in SKIN]
    if not skin:
        return pieces
    points, normals, triangles, _ = mesh.joined(skin)
    inside = welded(Piece(points, triangles[:, ::-1], -normals, colour))
    # Far enough in that a simpler inside never shows through.
    return pieces + thinned([inside.copy(points=inside.points + lifting(inside) * (error + 0.003))], error)


def finished(pieces):
    """As they were painted on the vehicle."""
    pieces = [piece for piece in map(mesh.mended, pieces) if piece]
    points, normals, triangles, starts = mesh.joined(pieces)
    uv = np.concatenate([piece.uv if piece.uv is not None else np.broadcast_to(palette.uv(piece.colour), (len(piece.points), 2)) for piece in pieces])
    return Painted(points, normals, uv, triangles, np.repeat(np.arange(len(pieces)), np.diff(starts)), pieces)
