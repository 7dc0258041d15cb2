"""Robots as the game will show them: stiff parts that hang on bones, or are on their way from a vehicle. Read back from the file for the previews."""
import os
import numpy as np
from mathutils import Matrix
from lib import glb, stage
from lib.actor import matrix


def slerp(a, b, t):
    dot = a @ b
    if dot < 0:
        b, dot = -b, -dot
    if dot > 0.9995:
        mixed = a + (b - a) * t
        return mixed / np.linalg.norm(mixed)
    angle = np.arccos(dot)
    return (a * np.sin((1 - t) * angle) + b * np.sin(t * angle)) / np.sin(angle)


def quaternion(turn):
    """x, y, z, w of a matrix without size."""
    w, x, y, z = Matrix(turn.tolist()).to_quaternion()
    return np.array([x, y, z, w])


def on_its_way(part, share, end):
    """Where a part is when its vehicle has become a robot by that share. end: its place on the robot."""
    size = np.linalg.norm(end[:3, 0])
    stops = [np.array(stop, float) for stop in part['way']]
    stops.append(np.array([1, *end[:3, 3], *quaternion(end[:3, :3] / size), size]))
    t = np.clip((share - part['leaves']) / (part['lands'] - part['leaves']), 0, 1)
    u = t * t * (3 - 2 * t)
    i = max(k for k, stop in enumerate(stops[:-1]) if stop[0] <= u)
    a, b = stops[i], stops[i + 1]
    before, after = stops[max(i - 1, 0)], stops[min(i + 2, len(stops) - 1)]
    long = b[0] - a[0]
    s = (u - a[0]) / long
    leaving, arriving = ((q[1:4] - p[1:4]) / (q[0] - p[0]) * long for p, q in ((before, b), (a, after)))
    ease = s * s * (3 - 2 * s)
    at = a[1:4] * (1 - ease) + b[1:4] * ease + s * (1 - s) * (leaving * (1 - s) - arriving * s)
    return matrix(dict(scale=[a[8] + (b[8] - a[8]) * s]), slerp(a[4:8], b[4:8], s), at)


class Puppet:
    def __init__(self, path):
        self.path, self.file = path, glb.Reader(path)

    def pose(self, clips=None, name=None, time=0, share=1):
        """The matrices of all nodes in the file's axes."""
        turns, moves = clips.at(name, time) if name else ({}, {})
        worlds = []
        for i, node in enumerate(self.file.nodes):
            turn = turns.get(node['name'], node.get('rotation', (0, 0, 0, 1)))
            own = matrix(node, turn, moves.get(node['name'], node.get('translation', (0, 0, 0))))
            worlds.append(worlds[self.file.parents[i]] @ own if i in self.file.parents else own)
        if share < 1:
            for i, node in enumerate(self.file.nodes):
                if 'way' in node.get('extras', {}):
                    worlds[i] = on_its_way(node['extras'], share, worlds[i])
        return worlds

    def show(self, worlds, at=(0, 0, 0), turn=0):
        shown = []
        for number, (node, world) in enumerate(zip(self.file.nodes, worlds)):
            if 'mesh' not in node or number not in self.file.parents:
                continue
            size = np.linalg.norm(world[:3, 0])
            if size < 1e-3:
                continue
            for part in self.file.json['meshes'][node['mesh']]['primitives']:
                read = lambda name: self.file.values(part['attributes'][name])
                points = glb.from_file(read('POSITION') @ world[:3, :3].T + world[:3, 3])
                normals = glb.from_file(read('NORMAL') @ world[:3, :3].T / size)
                material = stage.file_material(self.file, os.path.dirname(self.path), part['material'])
                shown.append(stage.show(points, normals, read('TEXCOORD_0'), self.file.values(part['indices']).reshape(-1, 3), material, at, turn))
        return shown
