"""Pictures of the things that a player can own, rendered from their models into content/pictures.

art/pictures.sh [NAME...]      all that are missing; with names, those whose model contains one of them, again

Which record shows which model is read from the tables. records/pictures.csv, which gives each record its picture, is written anew,
and pictures that no record has any more are deleted.
"""
import csv
import glob
import os
import subprocess
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import bpy  # noqa: E402
import numpy as np  # noqa: E402
from feats import FEATS, painted, place  # noqa: E402
from lib import glb, stage  # noqa: E402
from lib.mesh import blender_mesh  # noqa: E402
from lib.palette import hex_colour, linear  # noqa: E402
from lib.puppet import Puppet  # noqa: E402
from sheets import CONTENT, Sheet  # noqa: E402

WIDTH, HEIGHT = 384, 256
HEM = 4  # pixels of cloth around the thing, which keep a dark gun readable on ink
CLOTH = '#FFF4DF'

# Tables and their columns that name a record's model, and the folder that they leave out; a later one wins.
SOURCES = (('vehicles', 'model', ''), ('clothes', 'riggedModelPrefab', ''), ('weapon-looks', 'model', 'weapons/'), ('previews', 'shopModel', ''))

# By the beginning of a model's name: degrees that it turns to the left, and how far the eye is above it, as a share of its distance.
VIEWS = {'weapons/': (78, 0.14), 'vehicles/': (52, 0.28), 'clothes/parachutes': (150, 0.15), 'clothes/skate': (150, 0.15),
         'clothes/accessory': (-50, 0.4), 'wares/': (26, 0.4), '': (28, 0.12)}

# Of a person who shows a face, a hat or a suit: the lowest height that the picture takes in.
FACE_FROM, SUIT_FROM = 1.50, 0.80


def rows(table):
    with open(os.path.join(CONTENT, f'records/{table}.csv'), encoding='utf-8') as file:
        return list(csv.DictReader(file))


def models_by_record():
    sold = {row['record'] for row in rows('prices')}
    models = {}
    for table, column, folder in SOURCES:
        models |= {name: folder + row[column] for row in rows(table) if (name := next(iter(row.values()))) in sold and row.get(column)}
    # What is worn on the back, and a set, look like their first piece of clothing.
    for table, column in (('support-items', 'clothesName'), ('complex-items', 'itemList')):
        for row in rows(table):
            models.setdefault(next(iter(row.values())), models.get(row[column].split('|')[0]))
    # A form looks like the body that it gives him.
    bodies, forms = ({next(iter(row.values())): row[column] for row in rows(table)}
                     for table, column in (('hero-models', 'model'), ('hero-forms', 'playerModelName')))
    models |= {row['packName']: bodies[forms[row['archetypes'].split('|')[0]]] for row in rows('hero-form-packs')}
    models |= {record: f'abilities/{feat.__name__}' for record, feat in FEATS.items()}
    return {record: model for record, model in models.items() if model}


def corners(lowest=-np.inf):
    """All corners on the stage, from a height up."""
    bpy.context.view_layer.update()
    points = np.array([thing.matrix_world @ corner.co for thing in bpy.data.objects if thing.type == 'MESH' for corner in thing.data.vertices])
    return points[points[:, 2] >= lowest]


def capes():
    """Suit -> the colours of the back, the lining and the hem of the cape that the game hangs on it."""
    suits = {row['clothesName']: row['riggedModelPrefab'] for row in rows('clothes')}
    return {suits[row['record']]: row['value'].split('*') for row in rows('clothes-details') if row['field'] == 'cloakColours'}


CAPES = capes()


def hang_cape(chest, turn, colours):
    """Cloth from collarbone to collarbone, blown out a little, so that it shows beside the legs."""
    across, down = np.meshgrid(np.linspace(-1, 1, 49), np.linspace(0, 1, 25))
    folds = 0.030 * down * np.cos(across * 15)
    x = 0.205 * across * (1 + 1.15 * down**0.8)
    y = 0.125 - 0.145 * across**2 + 0.10 * down**0.5 + 0.16 * down**2 + folds
    points = np.stack([x, y, 0.28 - 0.02 * across**2 - 1.10 * down], -1).reshape(-1, 3)
    faces = [(i, i + 1, i + 50, i + 49) for row in range(24) for i in range(row * 49, row * 49 + 48)]
    back, lining, hem = (painted('cape', linear(hex_colour(colour[1:]))) for colour in colours)
    for off, colour, part in ((0.006, back, faces[:-48]), (0, lining, faces[:-48]), (0.003, hem, faces[-48:])):
        cloth = place(blender_mesh(points + (0, off, 0), part), colour)
        cloth.location, cloth.rotation_euler.z = chest, np.radians(turn)


def pose(studio, model, turn):
    """Puts the thing on the stage and returns the corners that have to be in the picture."""
    if model.startswith('abilities/'):
        lowest = next(feat for feat in FEATS.values() if feat.__name__ == model.split('/')[1])(studio)
        return corners(lowest or -np.inf)
    if model.startswith('people/'):
        studio.person(model, turn=turn)
        return corners(SUIT_FROM)
    if model.startswith('robots/'):
        puppet = Puppet(studio.path(model))
        puppet.show(puppet.pose(studio.clips, 'IdleCalm', 0.4), turn=turn)
        return corners(SUIT_FROM * np.ptp(corners(), axis=0)[2] / 1.8)
    if 'skins' in glb.Reader(studio.path(model)).json:
        bones = studio.person('people/hero', turn=turn, wearing=[model])
        if model in CAPES:
            hang_cape(glb.from_file(bones['Chest'][:3, 3]), turn, CAPES[model])
        return corners(FACE_FROM if 'head_' in model else SUIT_FROM)
    if 'head_' in model:
        has_crown = any(node['name'] == 'Crown' for node in glb.Reader(studio.path(model)).nodes)
        studio.carried(model, studio.person('people/hero', turn=turn, shapes=dict(UnderHat=float(has_crown)))['Head'], turn=turn)
        return corners(FACE_FROM)
    things = stage.show_file(studio.path(model), turn=turn)
    width, _, height = np.ptp(corners(), axis=0)
    # A long weapon fills more of the picture along its diagonal.
    if model.startswith('weapons/') and width > 2.2 * height:
        for thing in things:
            thing.rotation_mode = 'ZYX'
            thing.rotation_euler.y = np.radians(-24)
    return corners()


def render(studio, model, path):
    turn, above = next(view for start, view in VIEWS.items() if model.startswith(start))
    stage.open_stage(sky=(0.85, 0.88, 0.95), sky_light=0.75, sun=2.5, sun_turn=(52, 0, -28))
    bpy.data.objects.remove(bpy.data.objects['floor'])
    bpy.context.scene.render.film_transparent = True
    points = pose(studio, model, turn)
    back = np.array([0, -1, above]) / np.hypot(1, above)
    axes = np.array([(1, 0, 0), np.cross(back, (1, 0, 0)), back])
    seen = points @ axes.T
    middle, (across, up, _) = (seen.min(0) + seen.max(0)) / 2 @ axes, np.ptp(seen, axis=0)
    metres = WIDTH * max(across / (WIDTH - 6 * HEM), up / (HEIGHT - 6 * HEM))
    if model.startswith(('weapons/pistol', 'weapons/smg', 'weapons/throw')):
        metres *= 1.15  # or they would look larger than a rifle
    # From far away, so that the bounds hold; twice as large, so that the noise averages out.
    stage.shoot(path, middle + back * 20 * metres, middle, 36 * 20, (2 * WIDTH, 2 * HEIGHT), studio.samples)
    subprocess.run(['convert', path, '(', '+clone', '-alpha', 'extract', '-morphology', 'Dilate', f'Disk:{2 * HEM}', '-background', CLOTH, '-alpha',
                    'shape', ')', '+swap', '-composite', '-resize', '50%', '-strip', '-define', 'png:exclude-chunk=time', '+dither', '-colors', '255',
                    path], check=True)


def main(names):
    studio, models = Sheet(None, [], os.path.join(CONTENT, 'models'), samples=5), models_by_record()
    shown = {*models.values(), *filter(None, (row['rewardIcon'] for row in rows('currencies')))}
    for model in sorted(shown):
        path = os.path.abspath(os.path.join(CONTENT, f'pictures/{model}.png'))
        if any(name in model for name in names) or not os.path.exists(path):
            render(studio, model, path)
            print('PICTURE', model)
    # Only in the folders of the models' families: other pictures lie beside them.
    folder = os.path.join(CONTENT, 'pictures')
    for family in {os.path.dirname(model) for model in shown}:
        for path in glob.glob(os.path.join(folder, family, '*.png')):
            if os.path.relpath(path, folder)[:-4] not in shown:
                os.remove(path)
    # What has no model of its own, such as ammunition, borrows a picture.
    models |= {row['record']: row['icon'] for row in rows('pictures') if row['record'] not in models and row['icon'] in shown}
    with open(os.path.join(CONTENT, 'records/pictures.csv'), 'w', encoding='utf-8') as table:
        csv.writer(table, lineterminator='\n').writerows([('record', 'icon'), *models.items()])


if __name__ == '__main__':
    main(sys.argv[sys.argv.index('--') + 1:])
