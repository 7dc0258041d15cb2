"""Weights, face shapes and the finished file of one person."""
import bpy
import numpy as np
from mathutils import Matrix, Vector
from lib import glb, mesh
from lib.fields import Grid, ball, both, cone, field
from lib.model import Model
from people import skeleton
from people.body import EYE, HEAD, MID, arm, at, hand, hand_size, leg, rad, smile_line, trunk
from people.skeleton import ARM_DIR, BONES, PALM, PARENT, SIDES, place, tail

HAIR = 'Head'  # as the bone of a piece, it marks hair that gives way to hats


def smooth(x):
    """From 0 to 1 with soft ends."""
    t = np.clip(x, 0, 1)
    return t * t * (3 - 2 * t)


def bare_body(person):
    """One watertight body without clothes."""
    p, J = person.p, person.J
    g = Grid((-0.78, -0.30, -0.005), (0.78, 0.22, 1.80), 0.0105)
    foot = cone((J['Foot'][0], 0.04, 0.045), (J['Foot'][0] + 0.016, -0.16, 0.035), 0.043, 0.036, 0.02)
    bust, p.bust = p.bust, 0
    solids = trunk(p, J) + both(arm(p, J) + leg(p, J) + hand(p, J) + [foot]) + [ball((0, 0, 1.665), (0.085, 0.11, 0.125), 0.02)]
    p.bust = bust
    left, right = mesh.shape(field(g, solids), g, 6000 / mesh.DETAIL, None, half=True)
    points, _, triangles, _ = mesh.joined([left, right])
    _, first, weld = np.unique(np.round(points * 1e5).astype(int), axis=0, return_index=True, return_inverse=True)
    return points[first], weld.reshape(-1)[triangles]


class BodyWeights:
    """How much each bone moves each place of the body, found by letting heat flow from the bones."""

    def __init__(self, person):
        self.points, self.triangles = bare_body(person)
        rig = self.armature(person.J)
        body = bpy.data.objects.new('body', mesh.blender_mesh(self.points, self.triangles))
        bpy.context.scene.collection.objects.link(body)
        bpy.ops.object.select_all(action='DESELECT')
        body.select_set(True)
        rig.select_set(True)
        bpy.context.view_layer.objects.active = rig
        bpy.ops.object.parent_set(type='ARMATURE_AUTO')
        self.weights = np.zeros((len(self.points), len(BONES)))
        bone = {group.index: BONES.index(group.name) for group in body.vertex_groups}
        for corner in body.data.vertices:
            for entry in corner.groups:
                self.weights[corner.index, bone[entry.group]] = entry.weight
        if (self.weights.sum(1) < 0.01).any():
            print('corners without weight:', int((self.weights.sum(1) < 0.01).sum()))
        bpy.data.objects.remove(body)
        bpy.data.objects.remove(rig)
        self.soften()
        self.tree = mesh.tree_of(self.points, self.triangles)

    @staticmethod
    def armature(joints):
        rig = bpy.data.objects.new('rig', bpy.data.armatures.new('rig'))
        bpy.context.scene.collection.objects.link(rig)
        bpy.context.view_layer.objects.active = rig
        bpy.ops.object.mode_set(mode='EDIT')
        for name in BONES:
            bone = rig.data.edit_bones.new(name)
            bone.head, bone.tail = Vector(place(joints, name)), Vector(tail(joints, name))
            bone.parent = rig.data.edit_bones[PARENT[name]] if PARENT[name] else None
            bone.use_deform = name != 'Root' and 'Eye' not in name
        bpy.ops.object.mode_set(mode='OBJECT')
        return rig

    def soften(self):
        """So that joints bend in a curve."""
        edges, _ = mesh.edges_of(self.triangles, len(self.points))
        for _ in range(3):
            total, count = self.weights.copy(), np.ones(len(self.weights))
            for end in (0, 1):
                np.add.at(total, edges[:, end], self.weights[edges[:, 1 - end]])
                np.add.at(count, edges[:, end], 1)
            self.weights = 0.5 * self.weights + 0.5 * total / count[:, None]

    def near(self, point):
        """The weights at the nearest place of the body."""
        spot, _, face, _ = self.tree.find_nearest(point)
        corners = self.triangles[face]
        share = 1 / (np.linalg.norm(self.points[corners] - np.array(spot), axis=1) + 1e-4)
        weights = share @ self.weights[corners]
        return weights / max(weights.sum(), 1e-9)


def corner_weights(person, body, painted):
    """Skin and clothes follow the nearest place of the body. Returns four bones for each corner and their shares of 255."""
    number = BONES.index
    result = np.zeros((len(painted.points), len(BONES)))
    size = hand_size(person.p)
    for row, point, owner in zip(result, painted.points, painted.owner):
        kind = painted.pieces[owner].bone or ''
        side = '.L' if point[0] > 0 else '.R'
        if kind in BONES:
            row[number(kind)] = 1
        elif kind == 'skirt':
            down = 0.80 * smooth((0.93 - point[2]) / 0.28)
            left = smooth((point[0] + 0.11) / 0.22)
            row[number('Hips')] = 1 - down
            row[number('UpperLeg.L')], row[number('UpperLeg.R')] = down * left, down * (1 - left)
        elif kind == 'wing':
            wing_weights(row, person, point, side)
        elif not finger_weights(row, (point * (np.sign(point[0]), 1, 1) - person.J['Hand']) / size, point, side):
            head = smooth((point[2] - 1.485) / 0.085) if kind == 'head' else 0
            if head < 1:
                row += body.near(point) * (1 - head)
            row[number('Head')] += head
    bones = np.argsort(-result, 1, kind='stable')[:, :4]
    share = np.take_along_axis(result, bones, 1)
    share = np.round(share / share.sum(1, keepdims=True) * 255).astype(int)
    share[:, 0] += 255 - share.sum(1)
    bones[share == 0] = 0
    return bones, share


def wing_weights(row, person, point, side):
    """Cloth between the arm and the flank goes with both, each by how near it is."""
    place = point * (np.sign(point[0]), 1, 1) - person.J['UpperArm']
    along = place @ ARM_DIR
    off_arm, off_flank = np.linalg.norm(place - ARM_DIR * along), max(point[0] * np.sign(point[0]) - 0.150, 0)
    arm = smooth(off_flank / max(off_arm - 0.03 + off_flank, 1e-6))
    lower = smooth((along - 0.20) / 0.14)
    row[BONES.index('UpperArm' + side)], row[BONES.index('LowerArm' + side)] = arm * (1 - lower), arm * lower
    low = smooth((1.12 - point[2]) / 0.16)
    row[BONES.index('Chest')], row[BONES.index('Hips')] = (1 - arm) * (1 - low), (1 - arm) * low


def finger_weights(row, from_wrist, point, side):
    """Fingers close into a fist, the thumb stays with the palm. Tells whether the point belongs to them."""
    out, down = from_wrist @ ARM_DIR, from_wrist @ PALM
    if out <= 0.060 or abs(point[0]) <= 0.45:
        return False
    thumb = smooth((-from_wrist[1] - (0.036 if out < 0.092 else 0.046)) / 0.006)
    finger = smooth((out - 0.078) / 0.022) * (1 - thumb)
    tip = smooth((out + 0.6 * down - 0.124) / 0.020)
    for bone, weight in (('Hand', 1 - finger), ('Fingers', finger * (1 - tip)), ('FingerTips', finger * tip)):
        row[BONES.index(bone + side)] = weight
    return True


def face_shapes(person, painted):
    """Moves of the head's corners: blink, open mouth, smile, brows up, brows angry."""
    p, eye = person.p, person.J['Eye']
    V = painted.points
    side, X = np.sign(V[:, 0]), np.abs(V[:, 0])
    front = V[:, 1] < -0.045
    shapes = {name: np.zeros_like(V) for name in ('Blink', 'MouthOpen', 'Smile', 'BrowsUp', 'BrowsDown')}

    # The upper lid turns around the eyeball until it meets the lower one.
    from_eye = np.stack([X, V[:, 1], V[:, 2]], 1) - eye
    size = p.eyes * HEAD
    x = from_eye[:, 0] / size
    radius = EYE * p.eyes + 0.003
    height = np.arctan2(from_eye[:, 2], -from_eye[:, 1])
    upper = np.arcsin(np.clip((0.0118 - 27 * x**2 + 0.10 * x) * size / radius, -1, 1))
    lower = np.arcsin(np.clip((-0.0088 + 18 * x**2 + 0.10 * x) * size / radius, -1, 1)) + 0.03
    crease = upper + 0.75
    t = np.clip((height - (upper - 0.05)) / (crease - upper + 0.05), 0, 1)
    shut = np.where(height > upper - 0.12, lower + (crease - lower) * t, height)
    turn = (shut - height) * smooth((radius + 0.010 - np.linalg.norm(from_eye, axis=1)) / 0.007) * (np.abs(x) < 0.021)
    reach = np.hypot(from_eye[:, 1], from_eye[:, 2])
    wider = reach * (1 + 0.10 * np.abs(turn))
    shapes['Blink'][:, 1] = np.cos(height) * reach - np.cos(height + turn) * wider
    shapes['Blink'][:, 2] = np.sin(height + turn) * wider - np.sin(height) * reach

    above = V[:, 2] - smile_line(p, X)
    near = smooth(1.25 - X / 0.038) * front * np.clip(1.15 - (X / 0.0275) ** 2, 0, 1)
    lip = smooth((0.0008 - above) / 0.0016)
    shapes['MouthOpen'][:, 2] = near * (-0.0135 * lip * smooth(1 - (-above - 0.03) / 0.05) + 0.0025 * (1 - lip) * smooth(1 - above / 0.012))

    corner = smooth(1 - np.hypot(X - 0.026, above) / 0.026) * front
    shapes['Smile'][:] = corner[:, None] * np.stack([0.0050 * side, np.full(len(V), 0.0022), np.full(len(V), 0.0075)], 1)

    brow = smooth(1 - np.abs(V[:, 2] - eye[2] - 0.030) / 0.026) * smooth(1.4 - X / 0.055) * (V[:, 1] < -0.03)
    inner = smooth(1 - (X - 0.008) / 0.040)
    shapes['BrowsUp'][:, 2] = 0.0068 * brow
    shapes['BrowsDown'][:, 2] = brow * (-0.0078 * inner + 0.0020 * (1 - inner))
    shapes['BrowsDown'][:, 0] = -0.0025 * brow * inner * side

    on_head = np.array([piece.bone == 'head' for piece in painted.pieces])[painted.owner] & (V[:, 2] > 1.5) & (V[:, 1] < 0)
    return {name: np.where((on_head & (np.abs(moves).max(1) > 2e-4))[:, None], moves, 0) for name, moves in shapes.items()}


def under_hat(painted):
    """Moves that press hair to the skull where a hat sits, and tidy it below the brim."""
    V, centre = painted.points, at(0, 0.024, 0.038)
    covered = smooth(((V[:, 2] - MID[2]) / HEAD - 0.10 * (V[:, 1] + 0.02) - 0.030) / 0.024)
    room = np.array(rad(0.0790, 0.0995, 0.0885)) + (0.011 - 0.008 * covered)[:, None]
    out = np.maximum(np.linalg.norm((V - centre) / room, axis=1), 1)
    is_hair = np.array([piece.bone == HAIR for piece in painted.pieces])[painted.owner]
    return (V - centre) * ((1 / out - 1) * is_hair * smooth((V[:, 2] - 1.60) / 0.06))[:, None]


def shapes_of(person, painted, level):
    """Faces move only up close. Hair must stay under its hat at any distance, and the game wants the same shapes on every level."""
    if any(piece.bone == HAIR for piece in painted.pieces):
        return dict(face_shapes(person, painted), UnderHat=under_hat(painted))
    return face_shapes(person, painted) if level == 0 and any(piece.bone == 'Eye.L' for piece in painted.pieces) else {}


def grips():
    """Where things are held, looking along -y with their top up: forward along the forearm, top towards the thumb."""
    for sign, side in SIDES:
        forward, up = ARM_DIR * (sign, 1, 1), np.array([0, -1.0, 0])
        turn = Matrix((np.cross(-forward, up), -forward, up)).transposed().to_quaternion()
        yield 'Grip' + side, 'Hand' + side, (ARM_DIR * 0.078 + PALM * 0.027) * (sign, 1, 1), np.array([turn.x, turn.y, turn.z, turn.w])


def save(name, folder, person, parts, extras=None, hinged=()):
    """parts: name -> painted levels of detail, near first. hinged: name, levels, bone and place of stiff parts that turn by themselves."""
    model = Model(name)
    file = model.file
    bones = skeleton.write_bones(file, person.J, grips(), person.p.height)
    if extras:
        file.json['nodes'][bones[None]]['extras'] = extras
    rest = np.tile(np.eye(4), (len(BONES), 1, 1))
    rest[:, 3, :3] = -glb.to_file(skeleton.rest(person.J))
    file.add('skins', name='Rig', joints=[bones[b] for b in BONES], skeleton=bones['Root'],
             inverseBindMatrices=file.accessor(rest.reshape(-1, 16), 'MAT4'))
    is_soft = any(piece.bone not in BONES for piece in person.pieces)
    body = BodyWeights(person) if is_soft else None
    file.add('scenes', name='FromAfar', nodes=[bones[None]])
    endings = ('', 'Mid', 'Far')
    for node, level, painted in [(name + endings[i], i, painted) for name, levels in parts.items() for i, painted in enumerate(levels)]:
        joints, shares = corner_weights(person, body, painted)
        part = model.primitive(
            painted.points, painted.normals, painted.uv, painted.triangles, 'Palette', short=True,
            JOINTS_0=file.accessor(joints, 'VEC4', glb.U8, glb.VERTICES),
            WEIGHTS_0=file.accessor(shares, 'VEC4', glb.U8, glb.VERTICES, True))
        shapes, more = shapes_of(person, painted, level), {}
        if shapes:
            rows = lambda moves: np.flatnonzero(np.abs(moves).max(1)) if moves.any() else np.zeros(1, int)  # a sparse list may not be empty
            moved = lambda moves: file.accessor(glb.to_file(moves), 'VEC3', bounds=True, only=rows(moves))
            part['targets'] = [dict(POSITION=moved(moves)) for moves in shapes.values()]
            more = dict(weights=[0.0] * len(shapes), extras=dict(targetNames=list(shapes)))
        model.triangles[level] += len(painted.triangles)
        file.node(node, scene=min(level, 1), mesh=file.add('meshes', name=node, primitives=[part], **more), skin=0)
    for node, levels, bone, hinge in hinged:
        model.places[bones[bone]] = place(person.J, bone)
        model.add(node, levels, hinge - place(person.J, bone), bones[bone])
    model.save(folder)
