"""A small photo studio in Blender for the preview pictures."""
import math
import os
import subprocess
import bpy
import numpy as np
from mathutils import Vector
from lib import glb
from lib.mesh import blender_mesh


def clear():
    bpy.ops.wm.read_factory_settings(use_empty=True)


def open_stage(sky=(0.55, 0.70, 0.90), sky_light=0.66, sun=3.2, sun_turn=(50, 0, -42), floor=(0.42, 0.44, 0.46), size=40):
    """An empty scene with sun, sky and floor."""
    clear()
    scene = bpy.context.scene
    scene.world = bpy.data.worlds.new('sky')
    scene.world.use_nodes = True
    background = scene.world.node_tree.nodes['Background']
    background.inputs[0].default_value = (*sky, 1)
    background.inputs[1].default_value = sky_light
    lamp = bpy.data.objects.new('sun', bpy.data.lights.new('sun', 'SUN'))
    lamp.data.energy, lamp.data.angle, lamp.data.color = sun, 0.05, (1, 0.94, 0.84)
    lamp.rotation_euler = [math.radians(a) for a in sun_turn]
    scene.collection.objects.link(lamp)
    ground = bpy.data.objects.new('floor', blender_mesh([(-size, -size, 0), (size, -size, 0), (size, size, 0), (-size, size, 0)], [(0, 1, 2, 3)]))
    ground.data.materials.append(material('floor', colour=(*floor, 1), roughness=0.95))
    scene.collection.objects.link(ground)


def picture(path, linear=False):
    known = bpy.data.images.get(path)
    if known:
        return known
    image = bpy.data.images.load(path)
    image.name = path
    if linear:
        image.colorspace_settings.name = 'Non-Color'
        image.alpha_mode = 'CHANNEL_PACKED'
    return image


def material(name, colour=(1, 1, 1, 1), roughness=1, metal=0, colours=None, surface=None, normals=None, glow=None):
    """colours, surface, normals, glow: picture files."""
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    made.use_backface_culling = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    shader = nodes['Principled BSDF']
    shader.inputs['Base Color'].default_value = (*colour[:3], 1)
    shader.inputs['Roughness'].default_value, shader.inputs['Metallic'].default_value = roughness, metal
    shader.inputs['Specular'].default_value = 0.4
    shader.inputs['Alpha'].default_value = colour[3]

    def read(path, linear):
        node = nodes.new('ShaderNodeTexImage')
        node.image = picture(path, linear)
        return node

    if colours:
        links.new(read(colours, False).outputs['Color'], shader.inputs['Base Color'])
    if surface:
        texture, parts = read(surface, True), nodes.new('ShaderNodeSeparateRGB')
        links.new(texture.outputs['Color'], parts.inputs[0])
        links.new(parts.outputs['G'], shader.inputs['Roughness'])
        links.new(parts.outputs['B'], shader.inputs['Metallic'])
        if colours:  # glow: what the alpha channel takes away
            invert = nodes.new('ShaderNodeMath')
            invert.operation, invert.inputs[0].default_value = 'SUBTRACT', 1
            links.new(texture.outputs['Alpha'], invert.inputs[1])
            links.new(invert.outputs[0], shader.inputs['Emission Strength'])
            links.new(shader.inputs['Base Color'].links[0].from_socket, shader.inputs['Emission'])
    if normals:
        bumps = nodes.new('ShaderNodeNormalMap')
        links.new(read(normals, True).outputs['Color'], bumps.inputs['Color'])
        links.new(bumps.outputs[0], shader.inputs['Normal'])
    if glow:
        links.new(read(glow, False).outputs['Color'], shader.inputs['Emission'])
    return made


def file_material(file, folder, number):
    """A material as the model's file describes it."""
    data = file.json['materials'][number]
    known = bpy.data.materials.get(data['name'])
    if known:
        return known
    surface = data['pbrMetallicRoughness']

    def path(texture):
        if not texture:
            return None
        return os.path.normpath(os.path.join(folder, file.json['images'][file.json['textures'][texture['index']]['source']]['uri']))

    return material(data['name'], surface['baseColorFactor'], surface['roughnessFactor'], surface['metallicFactor'],
                    path(surface.get('baseColorTexture')),
                    path(surface.get('metallicRoughnessTexture')), path(data.get('normalTexture')), path(data.get('emissiveTexture')))


def show(points, normals, uv, triangles, material, at=(0, 0, 0), turn=0):
    """Puts triangles on the stage. turn: degrees to the left."""
    mesh = blender_mesh(points, triangles)
    layer = mesh.uv_layers.new(name='UV')
    corners = np.empty(len(mesh.loops), np.int32)
    mesh.loops.foreach_get('vertex_index', corners)
    places = uv[corners] * (1, -1) + (0, 1)
    layer.data.foreach_set('uv', places.ravel().astype(np.float32))
    mesh.polygons.foreach_set('use_smooth', [True] * len(mesh.polygons))
    mesh.use_auto_smooth = True
    mesh.normals_split_custom_set_from_vertices([tuple(n) for n in normals])
    mesh.materials.append(material)
    thing = bpy.data.objects.new('shown', mesh)
    thing.location = at
    thing.rotation_euler.z = math.radians(turn)
    bpy.context.scene.collection.objects.link(thing)
    return thing


def show_file(path, at=(0, 0, 0), turn=0, scene=0, moved=None):
    """Puts a model without bones on the stage. moved: node name -> 4x4 matrix in the file's axes that replaces its own place."""
    file = glb.Reader(path)
    things = []

    def place(number, parent):
        node = file.nodes[number]
        own = np.eye(4)
        x, y, z, w = node.get('rotation', (0, 0, 0, 1))
        own[:3, :3] = [[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                       [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                       [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]]
        own[:3, :3] *= node.get('scale', [1])[0]
        own[:3, 3] = node.get('translation', (0, 0, 0))
        whole = parent @ (moved or {}).get(node['name'], own)
        if 'mesh' in node and 'skin' not in node:
            for part in file.json['meshes'][node['mesh']]['primitives']:
                read = lambda name: file.values(part['attributes'][name])
                points = glb.from_file(read('POSITION') @ whole[:3, :3].T + whole[:3, 3])
                normals = glb.from_file(read('NORMAL') @ whole[:3, :3].T)
                normals /= np.linalg.norm(normals, axis=1, keepdims=True)
                triangles = file.values(part['indices']).reshape(-1, 3)
                things.append(show(points, normals, read('TEXCOORD_0'), triangles, file_material(file, os.path.dirname(path), part['material']), at,
                                   turn))
        for child in node.get('children', []):
            place(child, whole)

    for number in file.json['scenes'][scene]['nodes']:
        place(number, np.eye(4))
    return things


def bounds(things):
    bpy.context.view_layer.update()
    corners = np.array([np.array(t.matrix_world) @ (*corner, 1) for t in things for corner in t.bound_box])[:, :3]
    return corners.min(0), corners.max(0)


def shoot(path, eye, target, lens=50, size=(640, 640), samples=24):
    """Takes a picture from `eye` towards `target`."""
    scene = bpy.context.scene
    if not scene.camera:
        scene.camera = bpy.data.objects.new('camera', bpy.data.cameras.new('camera'))
        scene.collection.objects.link(scene.camera)
    camera = scene.camera
    camera.data.lens, camera.data.clip_end, camera.data.sensor_fit = lens, 2000, 'HORIZONTAL'
    camera.location = eye
    camera.rotation_euler = (Vector(target) - Vector(eye)).to_track_quat('-Z', 'Y').to_euler()
    scene.render.engine = 'CYCLES'
    scene.cycles.samples, scene.cycles.use_denoising, scene.cycles.max_bounces = samples, False, 3
    scene.cycles.transparent_max_bounces = 8
    scene.view_settings.view_transform = 'Standard'
    scene.render.resolution_x, scene.render.resolution_y = map(int, size)
    scene.render.filepath = path
    bpy.ops.render.render(write_still=True)


def montage(pictures, path, columns, title=None):
    """Joins pictures to a sheet and removes them."""
    title = ['-label', title] if title else []
    subprocess.run(['montage', '-font', 'DejaVu-Sans', *title, *pictures, '-tile', f'{columns}x', '-geometry', '+1+1', path], check=True)
    for file in pictures:
        os.remove(file)
