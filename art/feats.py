"""What the hero's abilities look like: he, or whoever brings them along, in the middle of the deed. For the pictures of the shop.

Each answers from which height up it fills the picture, if not from the ground.
"""
import numpy as np
import bpy
from lib import glb, stage
from lib.mesh import blender_mesh
from lib.puppet import Puppet

FEATS = {}
ROPE, WALL, BEAM, SPARK = (0.62, 0.36, 0.12), (0.40, 0.13, 0.07), (1.0, 0.05, 0.03), (0.10, 0.42, 1.0)
CHEST = 0.80


def feat(record):
    def add(show):
        FEATS[record] = show
        return show
    return add


class Hero:
    """One person on the stage. turn: degrees to the left."""
    def __init__(self, studio, clip, share, turn, model='people/hero', at=(0, 0, 0), suit=(), **carried):
        """suit: models of clothes. carried: bone, with _ in place of the dot, and the model that it wears."""
        self.studio, self.turn, self.at = studio, turn, np.array(at, float)
        self.bones = studio.person(model, clip, share, at=at, turn=turn, wearing=suit)
        for bone, thing in carried.items():
            studio.carried(thing, self.bones[bone.replace('_', '.')], at=at, turn=turn)

    def to_stage(self, place):
        """From his own axes: to his left, behind him, up."""
        angle = np.radians(self.turn)
        across, behind, up = place
        return self.at + (across * np.cos(angle) - behind * np.sin(angle), across * np.sin(angle) + behind * np.cos(angle), up)

    def bone(self, name):
        return self.to_stage(glb.from_file(self.bones[name][:3, 3]))


def painted(name, colour, glow=False):
    made = stage.material(name, (*colour, 1), roughness=0.8)
    if glow:
        shader = made.node_tree.nodes['Principled BSDF']
        shader.inputs['Emission'].default_value, shader.inputs['Emission Strength'].default_value = (*colour, 1), 1
    return made


def line(start, end, thick, colour, glow=False, sides=10):
    """A straight rod from one place on the stage to another."""
    start, end = np.array(start), np.array(end)
    way = (end - start) / np.linalg.norm(end - start)
    aside = np.cross(way, (0, 0, 1) if abs(way[2]) < 0.9 else (1, 0, 0))
    aside /= np.linalg.norm(aside)
    ring = [thick * (np.cos(a) * aside + np.sin(a) * np.cross(way, aside)) for a in np.linspace(0, 2 * np.pi, sides, endpoint=False)]
    faces = [(i, (i + 1) % sides, sides + (i + 1) % sides, sides + i) for i in range(sides)]
    place(blender_mesh([*(start + r for r in ring), *(end + r for r in ring)], faces), painted('line', colour, glow))


def slab(low, high, colour, at=(0, 0, 0), turn=0):
    (a, b, c), (d, e, f) = low, high
    points = [(x, y, z) for x in (a, d) for y in (b, e) for z in (c, f)]
    thing = place(blender_mesh(points, [(0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)]), painted('slab', colour))
    thing.location, thing.rotation_euler.z = at, np.radians(turn)


def place(mesh, material):
    mesh.materials.append(material)
    thing = bpy.data.objects.new('shown', mesh)
    bpy.context.scene.collection.objects.link(thing)
    return thing


def model(studio, name, at=(0, 0, 0), turn=0):
    stage.show_file(studio.path(name), at, turn)


@feat('Kick')
def kick(studio):
    Hero(studio, 'ForceKick', 0.32, 58)


@feat('TransformerKick')
def robot_kick(studio):
    robot(studio, 'ForceKick', 0.32, 58)


@feat('LootAbility')
def loot(studio):
    robot(studio, 'TakeApart', 0.45, 40)


def robot(studio, clip, share, turn):
    puppet = Puppet(studio.path('robots/kerbside'))
    puppet.show(puppet.pose(studio.clips, clip, share * studio.clips.facts[clip]['seconds']), turn=turn)


@feat('Rope')
def rope(studio):
    hero = Hero(studio, 'LinePull', 0.1, 62)
    hand = hero.bone('Hand.R')
    line(hand, hand + hero.to_stage((0, -0.85, 0.62)), 0.022, ROPE)
    return CHEST


@feat('WallClimbing')
def climb(studio):
    Hero(studio, 'WallRun', 0.2, 125)
    slab((-0.62, -0.62, 0.1), (0.62, -0.46, 2.15), WALL, turn=125)


@feat('ImpactLanding')
def landing(studio):
    Hero(studio, 'StrikeGround', 0.06, 42)


@feat('PunchWithExplosion')
def punch(studio):
    Hero(studio, 'FullStop', 0.33, 34, Hand_R='clothes/accessory_hercules_glove')
    return CHEST


@feat('ElectroGlove')
def glove(studio):
    hero = Hero(studio, 'GloveStrike', 0.36, 58, Hand_R='clothes/accessory_electro_glove')
    random = np.random.default_rng(4)
    for up in (0.16, 0.0, -0.15):
        points = [hero.bone('Hand.R') + hero.to_stage((*random.uniform(-0.07, 0.07, 1), -0.1 - 0.14 * i, up * i / 4 + random.uniform(-0.06, 0.06)))
                  for i in range(6)]
        for start, end in zip(points, points[1:]):
            line(start, end, 0.009, SPARK, True)
    return CHEST


@feat('Telekinesis')
def telekinesis(studio):
    hero = Hero(studio, 'Telekinesis', 0.2, 48)
    model(studio, 'city/hydrant', hero.to_stage((0, -1.15, 1.0)), 20)
    return CHEST


@feat('CarThrow')
def car_throw(studio):
    Hero(studio, 'CarryHigh', 0.1, 24)
    model(studio, 'vehicles/sedan_a', (0, 0, 1.95), 52)


@feat('StoneSpikes')
def stones(studio):
    model(studio, 'powers/stone_spikes', turn=20)


@feat('Drone')
def drone(studio):
    model(studio, 'powers/drone', turn=32)


@feat('Fly')
def fly(studio):
    Hero(studio, 'FlyFast', 0.2, 52, suit=['clothes/accessory_steel_suit'])


@feat('Jetpack')
def jetpack(studio):
    Hero(studio, 'Hover', 0.2, 140, Chest='clothes/parachutes_jetpack')
    return CHEST


@feat('EyeLaser')
def look(studio):
    hero = Hero(studio, 'IdleCalm', 0.1, 50, 'people/skyrigger')
    for side in ('L', 'R'):
        eye = hero.bone('Eye.' + side)
        line(eye, eye + hero.to_stage((0, -0.40, -0.03)), 0.009, BEAM, True)
    return 1.50
