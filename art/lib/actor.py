"""People and clips as the game will show them, read back from the files for the preview pictures."""
import glob
import json
import numpy as np
from lib import glb, palette


def matrix(node, turn, move):
    x, y, z, w = np.array(turn) / np.linalg.norm(turn)
    m = np.eye(4)
    m[:3, :3] = [[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                 [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                 [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]]
    m[:3, :3] *= node.get('scale', [1])[0]
    m[:3, 3] = move
    return m


class Actor:
    def __init__(self, path, level=0, wearing=()):
        """wearing: files whose parts take the place of those of the same name."""
        file = self.file = glb.Reader(path)
        skin = file.json['skins'][0]
        self.to_bone = file.values(skin['inverseBindMatrices']).reshape(-1, 4, 4).transpose(0, 2, 1)
        self.joints = skin['joints']
        others = [glb.Reader(other) for other in wearing]
        names = [part + ('', 'Mid', 'Far')[level] for part in ('Body', 'Head')]
        parts = {mesh['name']: (each, mesh) for each in (file, *others) for mesh in each.json['meshes'] if mesh['name'] in names}.values()
        read = lambda name: [each.values(mesh['primitives'][0]['attributes'][name]) for each, mesh in parts]
        self.points, self.normals, self.uv, self.bones, self.weights = (
            np.concatenate(read(name)) for name in ('POSITION', 'NORMAL', 'TEXCOORD_0', 'JOINTS_0', 'WEIGHTS_0'))
        self.triangles, self.shapes, first = np.zeros((0, 3), int), {}, 0
        for (each, mesh), points in zip(parts, read('POSITION')):
            part = mesh['primitives'][0]
            self.triangles = np.concatenate([self.triangles, each.values(part['indices']).reshape(-1, 3).astype(int) + first])
            for name, target in zip(mesh.get('extras', {}).get('targetNames', []), part.get('targets', [])):
                self.shapes.setdefault(name, 0 * self.points)[first:first + len(points)] = each.values(target['POSITION'])
            first += len(points)
        for other in others:
            for cells in other.nodes[0].get('extras', {}).get('outfits', []):
                self.uv = palette.exchanged(self.uv, *cells)

    def pose(self, clips=None, name=None, time=0, face=None):
        """Skinned corners and normals, and the matrices of all nodes by name."""
        turns, moves = clips.at(name, time) if name else ({}, {})
        worlds = {}

        def world(i):
            if i not in worlds:
                node = self.file.nodes[i]
                turn = turns.get(node['name'], node.get('rotation', (0, 0, 0, 1)))
                own = matrix(node, turn, moves.get(node['name'], node.get('translation', (0, 0, 0))))
                worlds[i] = world(self.file.parents[i]) @ own if i in self.file.parents else own
            return worlds[i]

        bones = np.array([world(joint) @ back for joint, back in zip(self.joints, self.to_bone)])
        points = self.points + sum(self.shapes[shape] * share for shape, share in (face or {}).items())
        mixed = (bones[self.bones] * self.weights[..., None, None]).sum(1)
        points = np.einsum('nij,nj->ni', mixed[:, :3, :3], points) + mixed[:, :3, 3]
        normals = np.einsum('nij,nj->ni', mixed[:, :3, :3], self.normals)
        normals /= np.linalg.norm(normals, axis=1, keepdims=True)
        return glb.from_file(points), glb.from_file(normals), {node['name']: world(i) for i, node in enumerate(self.file.nodes) if 'mesh' not in node}


class Clips:
    def __init__(self, path):
        self.facts, self.tracks = {}, {}
        for each in sorted(glob.glob(path.replace('.glb', '*.glb'))):
            self.file = glb.Reader(each)
            with open(each.replace('.glb', '.json')) as text:
                self.facts |= json.load(text)
            for clip in self.file.json['animations']:
                self.tracks[clip['name']] = [self.track(clip['samplers'][c['sampler']], c['target']) for c in clip['channels']]

    def track(self, sampler, target):
        return self.file.nodes[target['node']]['name'], target['path'], self.file.values(sampler['input'])[:, 0], self.file.values(sampler['output'])

    def at(self, name, time):
        values = dict(rotation={}, translation={})
        for bone, path, times, keys in self.tracks[name]:
            i = min(max(int(np.searchsorted(times, time + 1e-6)) - 1, 0), len(times) - 2)
            values[path][bone] = keys[i] + (keys[i + 1] - keys[i]) * (time - times[i]) / (times[i + 1] - times[i])
        return values['rotation'], values['translation']
