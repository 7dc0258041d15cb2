"""A small writer and reader for binary glTF files. Needs numpy only.

In the file y is up and +z is forward; in the scripts z is up and -y is forward.
"""
import json
import struct
import zlib
import numpy as np

F32, U32, U16, U8, I16, I8 = 5126, 5125, 5123, 5121, 5122, 5120
NUMBERS = {F32: ('<f4', 1), U32: ('<u4', 1), U16: ('<u2', 65535), U8: ('u1', 255), I16: ('<i2', 32767), I8: ('i1', 127)}
WIDTHS = {'SCALAR': 1, 'VEC2': 2, 'VEC3': 3, 'VEC4': 4, 'MAT4': 16}
VERTICES, INDICES = 34962, 34963


def to_file(v):
    """Places, normals and moves."""
    return np.stack([v[..., 0], v[..., 2], -v[..., 1]], -1)


def from_file(v):
    return np.stack([v[..., 0], -v[..., 2], v[..., 1]], -1)


def turn_to_file(q):
    """Turns as x, y, z, w."""
    return np.stack([q[..., 0], q[..., 2], -q[..., 1], q[..., 3]], -1)


def rounded(values, digits=6):
    return [round(float(v), digits) + 0.0 for v in np.asarray(values).reshape(-1)]  # + 0.0: never -0.0


class Writer:
    def __init__(self):
        self.data = bytearray()
        self.json = dict(asset=dict(version='2.0', generator='halyard art'), scene=0, scenes=[dict(nodes=[])], nodes=[], bufferViews=[], accessors=[])

    def add(self, list_name, **item):
        """Appends an entry, without its empty fields, and returns its number."""
        entries = self.json.setdefault(list_name, [])
        entries.append({key: value for key, value in item.items() if value is not None})
        return len(entries) - 1

    def view(self, data, target=None):
        self.data += b'\0' * (-len(self.data) % 4)
        start = len(self.data)
        self.data += data
        return self.add('bufferViews', buffer=0, byteOffset=start, byteLength=len(data), target=target)

    def accessor(self, values, kind, numbers=F32, target=None, normalized=False, bounds=False, only=None):
        """`only`: the few rows of a long list that are not zero."""
        values = np.ascontiguousarray(values, NUMBERS[numbers][0])
        item = dict(componentType=numbers, count=len(values), type=kind, normalized=normalized or None)
        if bounds:
            flat = values.reshape(len(values), -1)
            item.update(min=[float(v) for v in flat.min(0)], max=[float(v) for v in flat.max(0)])
        if only is None:
            item['bufferView'] = self.view(values.tobytes(), target)
        else:
            places = dict(bufferView=self.view(only.astype('<u2').tobytes()), componentType=U16)
            item['sparse'] = dict(count=len(only), indices=places, values=dict(bufferView=self.view(values[only].tobytes())))
        return self.add('accessors', **item)

    def accessors(self, lists, kind, numbers=F32, normalized=False):
        """Several lists in one stretch of data, which keeps the description short."""
        lists = [np.ascontiguousarray(values, NUMBERS[numbers][0]) for values in lists]
        view, start, result = self.view(b''.join(values.tobytes() for values in lists)), 0, []
        for values in lists:
            item = dict(bufferView=view, byteOffset=start or None, componentType=numbers, count=len(values), type=kind, normalized=normalized or None)
            result.append(self.add('accessors', **item))
            start += values.nbytes
        return result

    def short_normals(self, normals):
        """Three bytes for each normal, and a fourth to keep them aligned."""
        self.json['extensionsUsed'] = self.json['extensionsRequired'] = ['KHR_mesh_quantization']
        rows = np.zeros((len(normals), 4), 'i1')
        rows[:, :3] = np.round(normals * 127)
        view = self.view(rows.tobytes(), VERTICES)
        self.json['bufferViews'][view]['byteStride'] = 4
        return self.add('accessors', bufferView=view, componentType=I8, count=len(rows), type='VEC3', normalized=True)

    def node(self, name, parent=None, scene=0, **more):
        """Without a parent the node stands at the top of a scene."""
        number = self.add('nodes', name=name, **more)
        siblings = self.json['scenes'][scene]['nodes'] if parent is None else self.json['nodes'][parent].setdefault('children', [])
        siblings.append(number)
        return number

    def save(self, path):
        self.data += b'\0' * (-len(self.data) % 4)
        self.json['buffers'] = [dict(byteLength=len(self.data))]
        text = json.dumps(self.json, separators=(',', ':')).encode()
        text += b' ' * (-len(text) % 4)
        with open(path, 'wb') as file:
            file.write(struct.pack('<4sII', b'glTF', 2, 28 + len(text) + len(self.data)))
            file.write(struct.pack('<I4s', len(text), b'JSON') + text)
            file.write(struct.pack('<I4s', len(self.data), b'BIN\0') + self.data)


class Reader:
    """Reads back what `Writer` wrote, for the preview pictures."""

    def __init__(self, path):
        with open(path, 'rb') as file:
            data = file.read()
        length = struct.unpack_from('<I', data, 12)[0]
        self.json = json.loads(data[20:20 + length])
        self.data = data[28 + length:]
        self.nodes = self.json['nodes']
        self.parents = {child: i for i, node in enumerate(self.nodes) for child in node.get('children', [])}

    def raw(self, view, numbers, shape, offset=0):
        view = self.json['bufferViews'][view]
        start = view.get('byteOffset', 0) + offset
        if 'byteStride' in view:
            return np.ndarray(shape, numbers, self.data, start, (view['byteStride'], np.dtype(numbers).itemsize))
        return np.frombuffer(self.data, numbers, int(np.prod(shape)), start).reshape(shape)

    def values(self, accessor):
        a = self.json['accessors'][accessor]
        numbers, top = NUMBERS[a['componentType']]
        shape = (a['count'], WIDTHS[a['type']])
        result = self.raw(a['bufferView'], numbers, shape, a.get('byteOffset', 0)) if 'bufferView' in a else np.zeros(shape, numbers)
        if 'sparse' in a:
            few = a['sparse']
            result = result.copy()
            rows = self.raw(few['indices']['bufferView'], '<u2', few['count'])
            result[rows] = self.raw(few['values']['bufferView'], numbers, (few['count'], shape[1]))
        return result / top if a.get('normalized') else result


def png(pixels):
    """A picture of whole numbers, rows from the top, with three or four channels."""
    height, width, channels = pixels.shape
    lines = pixels.astype('u1').reshape(height, -1).astype(int)
    above = np.vstack([np.zeros_like(lines[:1]), lines[:-1]])
    # Each line is stored as its difference from the one above, which suits ramps.
    filtered = np.hstack([np.full((height, 1), 2), (lines - above) % 256]).astype('u1')
    chunk = lambda kind, data: struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
    head = struct.pack('>IIBBBBB', width, height, 8, 2 if channels == 3 else 6, 0, 0, 0)
    return b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', head) + chunk(b'IDAT', zlib.compress(filtered.tobytes(), 9)) + chunk(b'IEND', b'')
