"""Pictures of finished models, read back from their files.

blender -b --python art/preview.py -- OUT.png FILE.glb... [view=front|quarter|side|back|face|all] [level=0] [clip=Idle] [time=0.4] [face=Blink:1]
blender -b --python art/preview.py -- OUT.png clips PERSON.glb NAME... [view=side|front|quarter] [frames=7]
blender -b --python art/preview.py -- OUT.png car CAR.glb PERSON.glb NAME... [frames=5] [eye=5,-2.2,1.7]
blender -b --python art/preview.py -- OUT.png change ROBOT.glb [view=quarter] [frames=12] [clip=Unfold]

Several files stand side by side; view=all shows one from four sides. Clips are read from clips.glb beside the person, weapons from ../weapons.
"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import numpy as np  # noqa: E402
from lib import glb, stage  # noqa: E402
from lib.actor import Actor, Clips, matrix  # noqa: E402
from lib.puppet import Puppet  # noqa: E402

TURNS = dict(front=0, quarter=-32, side=90, back=180, left=-90, face=-18)


def people_material(path):
    return stage.file_material(glb.Reader(path), os.path.dirname(path), 0)


def put(path, options, x, turn):
    """Puts a person or a thing on the stage."""
    if 'skins' not in glb.Reader(path).json:
        return stage.show_file(path, (x, 0, 0), turn, scene=min(int(options.get('level', 0)), 1))
    actor = Actor(path, int(options.get('level', 0)))
    clips = Clips(os.path.join(os.path.dirname(path), 'clips.glb')) if 'clip' in options else None
    face = dict((name, float(share)) for name, share in (part.split(':') for part in options['face'].split(','))) if 'face' in options else None
    points, normals, _ = actor.pose(clips, options.get('clip'), float(options.get('time', 0.4)), face)
    return [stage.show(points, normals, actor.uv, actor.triangles, people_material(path), (x, 0, 0), turn)]


def side_by_side(out, files, options):
    view, samples = options.get('view', 'quarter'), int(options.get('samples', 24))
    if view == 'all':
        pictures = []
        for turn in (-32, 90, 180, 145):
            stage.open_stage()
            low, high = stage.bounds(put(files[0], options, 0, turn))
            centre, size = (low + high) / 2, np.linalg.norm(high - low)
            pictures.append(f'{out}.{turn}.png')
            stage.shoot(pictures[-1], centre + np.array([0, -1, 0.22]) * size * 1.95, centre, 62, (560, 480), samples)
        return stage.montage(pictures, out, 2)
    stage.open_stage()
    if view == 'face':
        gap, height, middle = 0.42, 0.46, 1.60
        for i, file in enumerate(files):
            put(file, options, i * gap, float(options.get('turn', TURNS['face'])))
        wide, distance = len(files) * gap, 5
    else:
        x, tops, edges = 0, [], []
        for file in files:
            things = put(file, options, 0, TURNS[view])
            low, high = stage.bounds(things)
            x += 0.5 * (high[0] - low[0]) + (0.12 if edges else 0)
            for thing in things:
                thing.location.x += x - (low[0] + high[0]) / 2
            edges.append(x)
            x += 0.5 * (high[0] - low[0])
            tops.append(high[2])
        wide, height = x + 0.3, max(tops) * 1.12 + 0.05
        middle, distance = height * 0.44, 8 * max(wide, height)
    centre = wide / 2 - (0.15 if view != 'face' else 0.21)
    width = int(options.get('px', 1600))
    target = (centre, 0, middle)
    stage.shoot(out, (centre, -distance, middle + distance * (0.04 if view == 'face' else 0.06)), target, 36 * distance / wide,
                (width, width * height / wide), samples)


def strips(out, person, names, options):
    """Every clip as a row of frames."""
    folder, frames = os.path.dirname(person), int(options.get('frames', 7))
    actor, clips, rows = Actor(person), Clips(os.path.join(folder, 'clips.glb')), []
    views = [options['view']] if 'view' in options else ['side', 'front']
    gap = float(options.get('gap', 1.15))
    for name in names or clips.facts:
        facts, pictures = clips.facts[name], []
        for view in views:
            stage.open_stage()
            for i in range(frames):
                points, normals, nodes = actor.pose(clips, name, facts['seconds'] * i / (frames if facts['loop'] else frames - 1))
                way = nodes['Root'][:3, 3]
                stage.show(points - glb.from_file(way), normals, actor.uv, actor.triangles, people_material(person), (i * gap, 0, 0), TURNS[view])
                held = os.path.join(folder, '..', 'weapons', facts.get('holds', 'none') + '.glb')
                if os.path.exists(held):
                    grip = nodes['Grip.R'].copy()
                    grip[:3, 3] -= way
                    file = glb.Reader(held)
                    root = file.nodes[file.json['scenes'][0]['nodes'][0]]['name']
                    stage.show_file(held, (i * gap, 0, 0), TURNS[view], moved={root: grip})
            pictures.append(f'{out}.{view}.png')
            width = 150 * frames
            centre = gap * (frames - 1) / 2
            stage.shoot(pictures[-1], (centre, -20, 1.5), (centre, 0, 1.0), 36 * 20 / (gap * frames), (width, width * 2.25 / (gap * frames)),
                        int(options.get('samples', 12)))
        rows.append(f'{out}.{name}.png')
        stage.montage(pictures, rows[-1], len(views), f'{name}  {facts["seconds"]} s  {facts["speed"]} m/s')
    stage.montage(rows, out, 2 if len(views) == 1 else 1)


def in_car(out, car, person, names, options):
    """Clips for the left side, played on the driver's seat or beside it. Those that do not loop have the door open."""
    actor, clips = Actor(person), Clips(os.path.join(os.path.dirname(person), 'clips.glb'))
    nodes = {node['name']: node for node in glb.Reader(car).nodes}
    seat, stand = (glb.from_file(np.array(nodes[name]['translation'])) for name in ('SeatL', 'StandL'))
    eye, frames, pictures = np.array(options.get('eye', '5,-2.2,1.7').split(','), float), int(options.get('frames', 5)), []
    for name in names:
        facts, outside = clips.facts[name], name in ('CarOpenL', 'CarEnterL', 'CarPullL')
        for share in [0] if facts['loop'] else np.linspace(0, 1, frames + 2)[1:-1]:
            stage.open_stage()
            opens = next((event['at'] for event in facts.get('events', []) if event['name'] == 'door opens'), -1)
            swing = 0 if facts['loop'] else np.radians(-75) * np.clip((share - opens) * facts['seconds'] * 3, 0, 1)
            door = matrix({}, (0, np.sin(swing / 2), 0, np.cos(swing / 2)), nodes.get('DoorFL', {}).get('translation', 0))
            stage.show_file(car, moved=dict(DoorFL=door))
            points, normals, joints = actor.pose(clips, name, facts['seconds'] * share)
            # On the way between the ground and the seat the game lifts him evenly.
            way = min(np.linalg.norm(joints['Root'][:3, 3]) / (stand[0] - seat[0]), 1)
            at = stand + (0, 0, seat[2] * way) if outside else seat - (0, 0, seat[2] * way)
            stage.show(points, normals, actor.uv, actor.triangles, people_material(person), at, -90 if outside else 0)
            pictures.append(f'{out}.{len(pictures):02}.png')
            stage.shoot(pictures[-1], seat + eye, seat + (0.3, -0.1, 0.8), 70, (400, 340), int(options.get('samples', 12)))
    stage.montage(pictures, out, frames)


def change(out, robot, options):
    """A robot that stands up out of its vehicle, or plays another clip."""
    puppet, clips = Puppet(robot), Clips(os.path.join(os.path.dirname(robot), '..', 'people', 'clips.glb'))
    clip, frames, pictures = options.get('clip', 'Unfold'), int(options.get('frames', 12)), []
    high = float(options.get('high', 3.4))
    for share in np.linspace(0, 1, frames):
        stage.open_stage()
        puppet.show(puppet.pose(clips, clip, share * clips.facts[clip]['seconds'], share if clip == 'Unfold' else 1), turn=TURNS[options.get('view', 'quarter')])
        pictures.append(f'{out}.{len(pictures):02}.png')
        stage.shoot(pictures[-1], (0, -16, high), (0, 0, high * 0.42), 36 * 16 / (high * 1.45), (330, 264), int(options.get('samples', 8)))
    stage.montage(pictures, out, 4)


if __name__ == '__main__':
    out, *words = sys.argv[sys.argv.index('--') + 1:]
    options = dict(word.split('=', 1) for word in words if '=' in word)
    words = [os.path.abspath(word) if word.endswith('.glb') else word for word in words if '=' not in word]
    if words[0] == 'clips':
        strips(out, words[1], words[2:], options)
    elif words[0] == 'change':
        change(out, words[1], options)
    elif words[0] == 'car':
        in_car(out, words[1], words[2], words[3:], options)
    else:
        side_by_side(out, words, options)
