"""Makes models inside Blender. Use build.sh, which runs several at once.

blender -b -t 1 --python make.py -- FOLDER NAME...      writes FOLDER/<family>/<name>.glb
blender -b -t 1 --python make.py -- FOLDER list [NAME...]      prints what the names stand for: a family, a model, or all
"""
import importlib
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from lib import mesh, palette, stage  # noqa: E402

FAMILIES = ('people', 'clothes', 'weapons', 'vehicles', 'robots', 'city', 'wares', 'powers')


def catalogue():
    """family/name -> function that writes the model into a folder. Every family lists its own in models.py."""
    return {f'{family}/{name}': make for family in FAMILIES for name, make in importlib.import_module(f'{family}.models').MODELS.items()}


def chosen(models, names):
    wanted = [model for model in models if not names or {model, *model.split('/')} & set(names)]
    unknown = [name for name in names if not any({model, *model.split('/')} & {name} for model in models)]
    if unknown:
        sys.exit(f'no such model or family: {", ".join(unknown)}')
    return wanted


if __name__ == '__main__':
    folder, *names = sys.argv[sys.argv.index('--') + 1:]
    models = catalogue()
    if names[:1] == ['list']:
        print('\n'.join('NAME ' + model for model in chosen(models, names[1:])))
        sys.exit()
    palette.write(folder)
    for name in chosen(models, names):
        family = os.path.join(folder, name.split('/')[0])
        os.makedirs(family, exist_ok=True)
        stage.clear()
        mesh.DETAIL = 1.0
        models[name](family)
