"""Writes clips.glb and clips.json, and a pair more for each script in `sets`; checks feet, floor, wrists and jumps."""
import importlib
import json
import pkgutil
import numpy as np
from lib import glb
from people.motion import air, climbing, everyday, fighting, hero, hurt, riding, standing, vehicles, water  # noqa: F401, they fill the catalogue
from people.motion import sets
from people.motion.catalogue import CLIPS
from people.motion.clip import mirrored
from people.motion.joints import J, REST, settled
from people.motion.turns import quaternion
from people.skeleton import ARM_DIR, BONES, PARENT, SIDES, write_bones


class Baked:
    """The frames of a clip. Quick clips get 60 a second, long ones 30."""

    def __init__(self, clip, flip=False):
        self.clip, self.flip = clip, flip
        self.rate = 60 if clip.length < 1.15 else 30
        count = max(2, round(clip.length * self.rate))
        self.times = np.linspace(0, clip.length, count + 1)
        self.figures = [settled(self.pose(time)) for time in self.times]
        self.turns = {bone: self.bone_turns(bone) for bone in BONES}
        root = np.array([f.at['Root'] for f in self.figures])
        root[:, 2] -= np.linspace(*clip.carried, len(root))
        hips = np.array([f.turn['Root'].T @ (f.at['Hips'] - f.at['Root']) for f in self.figures])
        self.moves = dict(Root=root, Hips=hips)

    def pose(self, time):
        # The last frame of a loop is the first one, a whole way further on.
        pose = self.clip.pose(time - 1e-9 if self.clip.loop and time else time)
        return mirrored(pose) if self.flip else pose

    def bone_turns(self, bone):
        parent, turns = PARENT[bone], []
        for figure in self.figures:
            q = quaternion(figure.turn[parent].T @ figure.turn[bone] if parent else figure.turn[bone])
            turns.append(-q if turns and q @ turns[-1] < 0 else q)
        return np.array(turns)

    def sole(self, side):
        """Places of heel and ball in every frame, with their height above the ground."""
        points = []
        heel = REST['Foot' + side] * (1, 1, 0) + (0, 0.045, 0)
        ball = np.array([heel[0], *REST['Toes' + side][1:]])
        for rest, floor in ((heel, 0), (ball, ball[2])):
            points.append([f.at['Foot' + side] + f.turn['Foot' + side] @ (rest - REST['Foot' + side]) - (0, 0, floor) for f in self.figures])
        return np.array(points)

    def standing(self, side):
        """Shares of the clip in which a foot stands: pairs of start and end. In a loop, an end before its start wraps around."""
        heel, ball = self.sole(side)
        moved = lambda p: np.hypot(*np.diff(p[:, :2], axis=0).T) * self.rate
        down = np.minimum(np.maximum(heel[:-1, 2], heel[1:, 2]), np.maximum(ball[:-1, 2], ball[1:, 2])) < 0.012
        down &= np.minimum(moved(heel), moved(ball)) < 0.15
        if down.all():
            return [0, 1]
        edges = np.flatnonzero(np.diff(np.concatenate([[False], down, [False]]).astype(int))) / len(down)
        spans = [(float(a), float(b)) for a, b in zip(edges[::2], edges[1::2])]
        if self.clip.loop and len(spans) > 1 and spans[0][0] == 0 and spans[-1][1] == 1:
            spans = [(spans[-1][0], spans[0][1]), *spans[1:-1]]
        # A little shorter than the foot touches the ground, so that it is never held back.
        shy = lambda a, b: [round(a + 0.02 if a else 0, 3), round(b - 0.02 if b < 1 else 1, 3)]
        return [edge for a, b in spans if (b - a) % 1 > 0.06 or b == 1 for edge in shy(a, b)]

    def facts(self):
        clip, way = self.clip, self.moves['Root'][-1] - self.moves['Root'][0]
        facts = dict(seconds=round(clip.length, 4), loop=clip.loop, speed=glb.rounded([-way[0] / clip.length, -way[1] / clip.length], 3))
        if not clip.loop and np.abs(way).max() > 0.005:
            facts['travel'] = glb.rounded([-way[0], -way[1]], 3)
        if way[2] > 0.005:
            facts['climb' if clip.loop else 'rise'] = round(float(way[2] / clip.length if clip.loop else way[2]), 3)
        turn = 0 if clip.function else float(clip.pose(clip.length)['go'][2])
        if turn:
            facts['turn'] = round(turn if self.flip else -turn, 1)  # to the right, as the game counts
        facts.update(left=self.standing('.L'), right=self.standing('.R'))
        if clip.events:
            facts['events'] = [dict(at=round(time / clip.length, 3), name=name) for time, name in sorted(clip.events.items())]
        if clip.weapon or clip.prop:
            facts['holds'] = clip.weapon or clip.prop
        return facts

    def slide(self):
        """The furthest that a foot on the ground moves in a thirtieth of a second, which foot, and when."""
        worst = (0, '', 0)
        for side in ('.L', '.R'):
            low = [np.maximum(p[:-1, 2], p[1:, 2]) < 0.003 for p in self.sole(side)]
            moved = [np.where(down, np.hypot(*np.diff(p[:, :2], axis=0).T), np.inf) for down, p in zip(low, self.sole(side))]
            least = np.nan_to_num(np.minimum(*moved), posinf=0)  # turning on heel or ball is not sliding
            worst = max(worst, (least.max() * self.rate / 30, 'Foot' + side, self.times[least.argmax()]))
        return worst

    def jump(self):
        """The most degrees that a joint turns in a thirtieth of a second, which one, and when."""
        steps = {bone: 2 * np.degrees(np.arccos(np.clip((turns[1:] * turns[:-1]).sum(1), -1, 1))) for bone, turns in self.turns.items()}
        # A blow lands at full speed, and may be twice as quick as anything else.
        for hit in self.clip.hits:
            steps = {bone: np.where(np.abs(self.times[:-1] - hit + 0.06) < 0.09, step / 2, step) for bone, step in steps.items()}
        return max((step.max() * self.rate / 30, bone, self.times[step.argmax()]) for bone, step in steps.items())

    def faults(self):
        """What a viewer would notice."""
        led = np.array([max(f.pose['freeL'][0], f.pose['freeR'][0]) > 0 for f in self.figures])
        is_grounded = not led.all() and not self.clip.glides  # else swimming, flying, or moved by the game
        slide, foot, slide_time = self.slide()
        deep = min(np.where(led, 0, self.sole(side)[..., 2]).min() for side in ('.L', '.R'))
        wrist = max(angle(f.turn['LowerArm' + S] @ (ARM_DIR * (s, 1, 1)), f.turn['Hand' + S] @ (ARM_DIR * (s, 1, 1)))
                    for f in self.figures for s, S in SIDES)
        jump, bone, jump_time = self.jump()
        return [text for bad, text in (
            (is_grounded and slide > 0.004, f'{foot} slides {slide * 1000:.0f} mm at {slide_time:.2f}'),
            (deep < -0.012, f'sinks {-deep * 1000:.0f} mm'),
            (wrist > 75, f'wrist bent {wrist:.0f}'),
            (jump > 66, f'{bone} jumps {jump:.0f} at {jump_time:.2f}')) if bad]


def angle(a, b):
    return float(np.degrees(np.arccos(np.clip(a @ b, -1, 1))))


def write_clip(file, bones, name, baked, times):
    """times: accessors of key times that clips share."""

    def keys(count):
        key = count, baked.clip.length
        if key not in times:
            times[key] = file.accessor(np.linspace(0, baked.clip.length, count)[:, None], 'SCALAR', bounds=True)
        return times[key]

    # A bone that never moves needs two keys, and none if it stays as it is at rest.
    still = lambda values: values if np.abs(values - values[0]).max() > 1e-4 else values[[0, -1]]
    turns = {bone: still(glb.turn_to_file(turns)) for bone, turns in baked.turns.items() if np.abs(turns - [0, 0, 0, 1]).max() > 1e-4}
    moves = {bone: still(glb.to_file(moves)) for bone, moves in baked.moves.items()}
    written = file.accessors([np.round(v * 32767) for v in turns.values()], 'VEC4', glb.I16, True) + file.accessors(moves.values(), 'VEC3')
    samplers, channels = [], []
    for path, tracks in (('rotation', turns), ('translation', moves)):
        for bone, values in tracks.items():
            channels.append(dict(sampler=len(samplers), target=dict(node=bones[bone], path=path)))
            samplers.append(dict(input=keys(len(values)), output=written[len(samplers)]))
    file.add('animations', name=name, samplers=samplers, channels=channels)


def files():
    """The name of each file -> its clips. A set may build on the common clips, but not on another set."""
    found = dict(clips=list(CLIPS.values()))
    for script in pkgutil.iter_modules(sets.__path__):
        known = len(CLIPS)
        importlib.import_module(f'{sets.__name__}.{script.name}')
        found['clips_' + script.name] = list(CLIPS.values())[known:]
    return found


def write(stem, clips, folder):
    file, facts, times = glb.Writer(), {}, {}
    bones = write_bones(file, J)
    for clip in clips:
        for name, flip in ((clip.name, False), (clip.mirror, True)):
            if name:
                baked = Baked(clip, flip)
                write_clip(file, bones, name, baked, times)
                facts[name] = baked.facts()
                faults = baked.faults()
                if faults:
                    print(f'  {name}: {", ".join(faults)}')
    file.save(f'{folder}/{stem}.glb')
    with open(f'{folder}/{stem}.json', 'w') as text:
        text.write('{\n' + ',\n'.join(f'  {json.dumps(name)}: {json.dumps(fact)}' for name, fact in facts.items()) + '\n}\n')
    print(f'CLIPS {len(facts)}, {sum(f["seconds"] for f in facts.values()):.0f} s, {len(file.data) // 1024} KB')
