"""The sheets in art/sheets that show people, read back from the finished files.

blender -b --python art/sheets.py -- OUT.jpg people|clothes|clips|weapons|motorbikes [NAME...] [models=FOLDER] [samples=24]

Names choose the rows or tiles that contain them.
"""
import glob
import os
import subprocess
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import numpy as np  # noqa: E402
from lib import glb, stage  # noqa: E402
from lib.actor import Actor, Clips  # noqa: E402

WIDTH = 1800  # pixels
PAPER = '#39414b'


class Sheet:
    def __init__(self, out, only, models, samples):
        self.out, self.only, self.models, self.samples, self.tiles = out, only, models, samples, []
        self.clips = Clips(self.path('people/clips'))

    def path(self, model):
        return os.path.join(self.models, model + '.glb')

    def names(self, pattern):
        return [os.path.relpath(path, self.models)[:-4] for path in sorted(glob.glob(self.path(pattern)))]

    def begin(self, title):
        """An empty stage for the next tile, if it is wanted."""
        if self.only and not any(name in title for name in self.only):
            return False
        stage.open_stage(floor=(0.36, 0.39, 0.43), size=400)
        self.title = title
        return True

    def person(self, model, clip='IdleCalm', share=0.1, at=(0, 0, 0), turn=0, shapes=None, parts=None, shift=(0, 0, 0)):
        """Returns where the bones are. shift: against `at`, turned with the person."""
        actor = Actor(self.path(model), parts=parts)
        points, normals, nodes = actor.pose(self.clips, clip, share * self.clips.facts[clip]['seconds'], shapes)
        way = nodes['Root'][:3, 3] * (1, 0, 1)
        for node in nodes.values():
            node[:3, 3] = node[:3, 3] - way
        material = stage.file_material(actor.file, os.path.dirname(self.path(model)), 0)
        stage.show(points - glb.from_file(way) + shift, normals, actor.uv, actor.triangles, material, at, turn)
        return nodes

    def carried(self, model, bone, at=(0, 0, 0), turn=0):
        stage.show_file(self.path(model), at, turn, moved={os.path.basename(model): bone})

    def shoot(self, middle, metres, share, aspect, above=0.12):
        """metres: how much is seen across. share: of the sheet's width."""
        self.tiles.append(f'{self.out}.{len(self.tiles):03}.png')
        width, distance = int(WIDTH * share), 4 * metres
        stage.shoot(self.tiles[-1], np.add(middle, (0, -distance, above * distance)), middle, 36 * 4, (width, width * aspect), self.samples)
        subprocess.run(['mogrify', '-font', 'DejaVu-Sans', '-pointsize', '12', '-gravity', 'southwest', '-fill', 'white', '-undercolor', PAPER,
                        '-annotate', '+0+0', f' {self.title} ', self.tiles[-1]], check=True)
        self.tiles[-1] = self.tiles[-1], width

    def save(self):
        """Tiles flow from left to right, as words do."""
        command, filled = ['convert', '-background', PAPER, '('], 0
        for tile, width in self.tiles:
            if filled + width > WIDTH:
                command, filled = command + ['+append', ')', '('], 0
            command, filled = command + [tile], filled + width
        subprocess.run(command + ['+append', ')', '-append', '-define', 'jpeg:extent=560kb', '-strip', self.out], check=True)
        for tile, _ in self.tiles:
            os.remove(tile)


def motorbikes(sheet):
    for name, posture in (('moto_chopper', 'RideLaidBack'), ('moto_mountain', 'Ride'), ('moto_sport', 'RideTucked')):
        path = sheet.path('vehicles/' + name)
        seat = next(glb.from_file(np.array(node['translation'])) for node in glb.Reader(path).nodes if node['name'] == 'SeatF')
        for turn, clip in ((-50, None), (-90, posture), (125, None), (32, posture + 'Stand')):
            if sheet.begin(f'{name} {clip or ""}'):
                stage.show_file(path, turn=turn)
                if clip:
                    sheet.person('people/hero', clip, turn=turn, shift=seat)
                sheet.shoot((0, 0, 0.85 if clip else 0.62), 2.9 if clip else 2.5, 1 / 4, 0.78, 0.05 if turn == -90 else 0.25)
    for name in sheet.names('vehicles/moto_*_wreck'):
        if sheet.begin(name):
            stage.show_file(sheet.path(name), turn=-60)
            sheet.shoot((0, 0, 0.6), 2.7, 1 / 4, 0.78, 0.25)
    if sheet.begin('from further away'):
        for i, name in enumerate(sheet.names('vehicles/moto_*[!k]')):
            stage.show_file(sheet.path(name), (0, 3.5 * i, 0), -90, scene=1)
        sheet.shoot((0, 3.5, 0.6), 5.5, 1 / 4, 0.78, 0.4)


if __name__ == '__main__':
    target, family, *words = sys.argv[sys.argv.index('--') + 1:]
    options = dict(word.split('=', 1) for word in words if '=' in word)
    folder = os.path.abspath(options.get('models', os.path.join(os.path.dirname(__file__), '../content/models')))
    made = Sheet(os.path.abspath(target), [word for word in words if '=' not in word], folder, int(options.get('samples', 24)))
    dict(motorbikes=motorbikes)[family](made)
    made.save()
