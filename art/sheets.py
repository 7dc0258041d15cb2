"""Sheets of people and of what they wear, hold and ride, read back from the finished files.

blender -b --python art/sheets.py -- OUT.jpg people|clothes|clips|weapons|motorbikes|machines|robots [NAME...] [models=FOLDER] [samples=24]

Names choose the rows or tiles that contain them.
"""
import csv
import glob
import os
import subprocess
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import numpy as np  # noqa: E402
from lib import glb, stage  # noqa: E402
from lib.actor import Actor, Clips  # noqa: E402
from lib.puppet import Puppet  # noqa: E402

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../content')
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

    def person(self, model, clip='IdleCalm', share=0.1, at=(0, 0, 0), turn=0, shapes=None, wearing=(), shift=(0, 0, 0)):
        """Returns where the bones are. shift: against `at`, turned with the person."""
        actor = Actor(self.path(model), wearing=[self.path(other) for other in wearing])
        points, normals, nodes = actor.pose(self.clips, clip, share * self.clips.facts[clip]['seconds'], shapes)
        way = nodes['Root'][:3, 3] * (1, 0, 1)
        for node in nodes.values():
            node[:3, 3] = node[:3, 3] - way
        material = stage.file_material(actor.file, os.path.dirname(self.path(model)), 0)
        stage.show(points - glb.from_file(way) + shift, normals, actor.uv, actor.triangles, material, at, turn)
        if 'Door' in (node['name'] for node in actor.file.nodes):
            stage.show_file(self.path(model), at, turn, moved=dict.fromkeys(('Rig', 'Root', 'Hips', 'Spine'), np.eye(4)) | dict(Chest=nodes['Chest']))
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


GIANTS = ('people/boss_zombie', 'people/boss_coffin', 'people/boss_coffin_awake', 'people/boss_coffin_beaten')


def people(sheet):
    everybody = [name for name in sheet.names('people/*') if name not in GIANTS and not name.startswith('people/clips')]
    for first in range(0, len(everybody), 19):
        row = everybody[first:first + 19]
        if sheet.begin(f'{row[0]} to {row[-1]}'):
            for i, name in enumerate(row):
                sheet.person(name, at=(0.8 * i, 0, 0), turn=-20)
            sheet.shoot((7.2, 0, 0.92), 15.4, 1, 0.15, 0.04)
    if sheet.begin('bosses'):
        zombie, cabinet, _, beaten = GIANTS
        for i, (name, clip, turn) in enumerate(((zombie, 'IdleCalm', -20), (cabinet, 'IdleCalm', -20), (cabinet, 'SleepWalk', -60),
                                                (cabinet, 'PunchRight', 140), (beaten, 'IdleCalm', -12), ('people/hero', 'Guard', -70))):
            sheet.person(name, clip, 0.4, (2.3 * i, 0, 0), turn)
        sheet.shoot((5.6, 0, 1.4), 13.6, 1, 0.26, 0.04)


# By the slot that clothes take: their bone, how the hero turns to show them, and the middle and width of the picture.
SLOTS = {
    'Body ExternalBody': (None, -24, (0, 0, 0.93), 1.25),
    'Face Hat Mask Glass': ('Head', -28, (0, 0, 1.74), 0.50),
    'BackPack SkateBoardChest': ('Chest', 145, (0, 0, 1.28), 0.95),
    'Suit': ('Chest', -24, (0, 0, 1.28), 0.95),
    'LeftBracelet': ('LowerArm.L', -70, (0.07, -0.22, 0.92), 0.36),
    'RightBracelet': ('LowerArm.R', 70, (-0.07, -0.22, 0.92), 0.36),
    'LeftPalm': ('Hand.L', -70, (0.07, -0.22, 0.88), 0.36),
    'RightPalm': ('Hand.R', 70, (-0.07, -0.22, 0.88), 0.36),
}


def clothes(sheet):
    with open(os.path.join(CONTENT, 'records/clothes.csv')) as table:
        records = [(row['occupiedSlots'].split('|')[0], row['riggedModelPrefab']) for row in csv.DictReader(table)]
    faces = [model for slot, model in records if slot == 'Face']
    for slots, (bone, turn, middle, metres) in SLOTS.items():
        for i, model in enumerate(model for slot, model in records if slot in slots.split()):
            model = model or 'clothes/default_default_skin'
            if not sheet.begin(model.split('/')[1].removeprefix('accessory_')):
                continue
            file = glb.Reader(sheet.path(model))
            wearing = [model] if 'skins' in file.json else [faces[i % len(faces)]] if bone == 'Head' else []
            covered = float(any(node['name'] == 'Crown' for node in file.nodes))
            bones = sheet.person('people/hero', turn=turn, wearing=wearing, shapes=dict(UnderHat=covered))
            if 'skins' not in file.json:
                sheet.carried(model, bones[bone], turn=turn)
            sheet.shoot(middle, metres, 1 / 8, 1.15 if bone else 1.7, 0.05)


SHOWN_CLIPS = ('Run Stroll Roll SpinKick Hook Throw ReloadRifle FireHeavy CarryWalk CrouchWalk Jump Swim SwimDive CarEnterL CarPulledL '
               'Dance GetUpBack LedgeClimb').split()


def clips(sheet, frames=7, gap=1.5):
    for name in sheet.only or SHOWN_CLIPS:
        facts = sheet.clips.facts[name]
        sheet.begin(name)
        for i in range(frames):
            at, share = (gap * i, 0, 0), i / frames if facts['loop'] else (i + 0.5) / frames
            bones = sheet.person('people/hero', name, share, at, 62)
            if 'holds' in facts:
                sheet.carried('weapons/' + facts['holds'], bones['Grip.R'], at, 62)
        tall = 4.4 if facts.get('rise', 0) > 0.5 else 2.4
        sheet.shoot((gap * (frames - 1) / 2, 0, tall / 2 - 0.2), gap * frames, 1 / 2, tall / (gap * frames), 0.04)


def weapons(sheet):
    for name in sheet.names('weapons/*'):
        if sheet.begin(name.split('/')[1]):
            low, high = stage.bounds(stage.show_file(sheet.path(name), (0, 0, 30), -68))
            sheet.shoot((low + high) / 2, 1.12 * max((high - low) * (1, 0, 1.6)), 1 / 7, 0.66, 0.2)


def motorbikes(sheet):
    for name, posture in (('moto_chopper', 'RideLaidBack'), ('moto_mountain', 'Ride'), ('moto_sport', 'RideTucked')):
        path = sheet.path('vehicles/' + name)
        seat = next(glb.from_file(np.array(node['translation'])) for node in glb.Reader(path).nodes if node['name'] == 'SeatF')
        for turn, clip in ((-50, None), (-90, posture), (125, None), (-30, posture + 'Stand')):
            if sheet.begin(f'{name} {clip or ""}'):
                stage.show_file(path, turn=turn)
                if clip:
                    sheet.person('people/hero', clip, turn=turn, shift=seat)
                sheet.shoot((0, 0, 0.85 if clip else 0.62), 2.9 if clip else 2.5, 1 / 4, 0.78, 0.05 if turn == -90 else 0.25)
    for name in sheet.names('vehicles/moto_*_wreck'):
        if sheet.begin(name):
            stage.show_file(sheet.path(name), turn=-60)
            sheet.shoot((0, 0, 0.6), 3.2, 1 / 3, 0.58, 0.25)


# With the clip of whoever sits in it.
MACHINES = dict(helicopter='Pilot', police_helicopter='', plane='Pilot', speedboat='Helm', shark_submarine='', tank='TankStand', police_tank='', main_quest_tank='', brawl_quest_tank='',
                mech='Levers', ball='Levers', low_flying='', side_wind='', deep_water='', weak_bridge='', roundabout='', end_of_limit='', hydrant='', gun_turret='')


def machines(sheet):
    for name, clip in MACHINES.items():
        path = sheet.path('vehicles/' + name)
        file = glb.Reader(path)
        for turn, wrecked in ((-42, ''), (145, ''), (-42, '_wreck')):
            if not sheet.begin(name + wrecked):
                continue
            low, high = stage.bounds(stage.show_file(sheet.path(f'vehicles/{name}{wrecked}'), turn=turn))
            if clip and not wrecked:
                seat, number = np.zeros(3), next(i for i, node in enumerate(file.nodes) if node['name'] == 'SeatL')
                while number is not None:
                    seat, number = seat + np.array(file.nodes[number].get('translation', (0, 0, 0))), file.parents.get(number)
                sheet.person('people/hero', clip, turn=turn, shift=glb.from_file(seat))
            sheet.shoot((low + high) / 2, 1.1 * max(high[0] - low[0], 1.5 * (high[2] - low[2])), 1 / 6, 0.66, 0.2)


def robots(sheet):
    """Each as a vehicle, on its way, and as a robot from before and from behind."""
    seconds = sheet.clips.facts['Unfold']['seconds']
    for name in sheet.names('robots/*'):
        if name == 'robots/ballast' or not sheet.begin(name.split('/')[1]):
            continue
        puppet, end, shown = Puppet(sheet.path(name)), 0, []
        for share, turn in ((0, -40), (0.36, -40), (1, -32), (1, 150)):
            figure = puppet.show(puppet.pose(sheet.clips, 'Unfold', share * seconds, share), turn=turn)
            low, high = stage.bounds(figure)
            for thing in figure:
                thing.location.x += end - low[0]
            end, shown = end + 1.08 * (high[0] - low[0]), shown + figure
        low, high = stage.bounds(shown)
        sheet.shoot((low + high) / 2, 1.05 * max(high[0] - low[0], (high[2] - low[2]) / 0.36), 1 / 3, 0.36, 0.1)


if __name__ == '__main__':
    target, family, *words = sys.argv[sys.argv.index('--') + 1:]
    options = dict(word.split('=', 1) for word in words if '=' in word)
    folder = os.path.abspath(options.get('models', os.path.join(CONTENT, 'models')))
    made = Sheet(os.path.abspath(target), [word for word in words if '=' not in word], folder, int(options.get('samples', 24)))
    dict(people=people, clothes=clothes, clips=clips, weapons=weapons, motorbikes=motorbikes, machines=machines, robots=robots)[family](made)
    made.save()
