"""From the tracks of one pose to the places and turns of all bones: trunk, arms that reach, legs that keep their feet on the ground."""
import math
import numpy as np
from people.motion.turns import X, Y, Z, about, blend, body, frame, twist, unit
from people.skeleton import ARM_DIR, BONES, PALM, PARENT, joints, place

J = joints()
REST = {bone: place(J, bone) for bone in BONES}
length = lambda a, b: np.linalg.norm(REST[b] - REST[a])
THIGH, SHIN = length('UpperLeg.L', 'LowerLeg.L'), length('LowerLeg.L', 'Foot.L')
UPPER_ARM, LOWER_ARM = length('UpperArm.L', 'LowerArm.L'), length('LowerArm.L', 'Hand.L')
GRIP = ARM_DIR * 0.078 + PALM * 0.027  # from the wrist to the middle of the fist
# How far the flesh reaches around a joint.
ROUND = dict(Hips=0.124, Spine=0.105, Chest=0.115, Neck=0.07, Head=0.09, Top=0.02, **{'LowerLeg.L': 0.055, 'LowerLeg.R': 0.055})
# Where fingers and palm point on a weapon: on the side of a grip, under a fore-end, on top of a slide.
ON_GRIP, UNDER, ON_TOP = ((-0.30, -0.85, -0.35), (-1, 0.25, 0.10)), ((-0.72, -0.70, 0.10), (-0.10, 0.10, 1)), ((-0.90, -0.42, 0.05),
    (-0.15, 0.10, -1))


def two_bones(root, goal, hint, first, second):
    """The middle joint and the end of a limb that reaches for a goal, and the side to which it bends."""
    reach = min(max(np.linalg.norm(goal - root), abs(first - second) + 0.02), (first + second) * 0.9985)
    way = unit(goal - root)
    side = unit(hint - way * (hint @ way))
    along = (first * first - second * second + reach * reach) / (2 * reach)
    return root + way * along + side * math.sqrt(max(first * first - along * along, 0)), root + way * reach, side


def ankle(sign, foot, lift, heel, toes):
    """A flat, rolling or lifted foot: the heel rises around the ball, the toes rise around the heel."""
    outward = about(Z, sign * toes)
    ball = (REST['Toes.L'] - REST['Foot.L']) * (0, 1, 1)
    back = np.array([0, 0.045, -REST['Foot.L'][2]])
    at = np.array([sign * foot[0], -foot[1] + REST['Foot.L'][1], REST['Foot.L'][2] + lift])
    pivot = ball if heel > 0 else back
    turn = outward @ about(X, heel)
    return at + ball - outward @ ball + outward @ pivot - turn @ pivot, turn  # toes that turn out turn around the ball too


class Figure:
    """All bones in one pose: `at` says where they begin, `turn` how they are turned against their rest."""

    def __init__(self, pose, lower=0.0):
        """lower: how far the hips sink to let planted feet reach."""
        self.pose, self.at, self.turn = pose, {}, {}
        self.short = 0.0  # how much further they would have to sink
        self.weapon = None
        self.trunk(lower)
        for sign, side in ((-1, 'R'), (1, 'L')):  # the right hand first: the left may hold on to its weapon
            self.arm(sign, side)
        for sign, side in ((1, 'L'), (-1, 'R')):
            self.leg(sign, side)

    def track(self, name, side=''):
        value = self.pose[name + side]
        return float(value[0]) if len(value) == 1 else np.array(value, float)

    def set(self, bone, turn):
        parent = PARENT[bone]
        if parent:
            self.at[bone] = self.at[parent] + self.turn[parent] @ (REST[bone] - REST[parent])
        self.turn[bone] = turn

    def trunk(self, lower):
        left, forward, around = self.track('go')
        self.at['Root'], self.turn['Root'] = np.array([left, -forward, self.track('rise')]), about(Z, around)
        ground = self.turn['Root']
        left, forward, up = self.track('move')
        self.set('Hips', ground @ body(*self.track('hips')))
        self.at['Hips'] = self.at['Root'] + ground @ (REST['Hips'] + (left, -forward, up - lower))
        half = self.track('spine') / 2
        self.set('Spine', self.turn['Hips'] @ body(*half))
        self.set('Chest', self.turn['Spine'] @ body(*half))
        head, level, chest = self.track('head'), self.track('level'), self.turn['Chest']
        self.set('Neck', blend(chest, ground @ body(*(head * 0.5)), level * 0.5) if level else chest @ body(*(head * 0.4)))
        self.set('Head', blend(chest @ body(*head), ground @ body(*head), level))
        for side in ('.L', '.R'):
            self.set('Eye' + side, self.turn['Head'])

    # ---------- arms ----------
    def arm(self, sign, side):
        chest, S = self.turn['Chest'], '.' + side
        along, front = ARM_DIR * (sign, 1, 1), -Y
        swing, out, bend, roll = np.radians(self.track('arm', side))
        upper = np.array([sign * math.sin(out), -math.sin(swing) * math.cos(out), -math.cos(swing) * math.cos(out)])
        bends_to = np.array([0, -math.cos(swing), math.sin(swing)])
        bends_to = about(upper, sign * math.degrees(roll)) @ unit(bends_to - upper * (bends_to @ upper))
        lower = upper * math.cos(bend) + bends_to * math.sin(bend)

        held = self.track('holding', side) if side == 'L' else 0
        led = max(self.track('reach', side), held)
        goal = self.hand_goal(sign, side, held) if led > 0 else None
        rise = max(0, upper[2] + 0.15) * 26 * (1 - self.track('reach', side)) + self.track('shrug', side)
        push = max(0, -upper[1]) * 7
        if goal is not None:  # the shoulder helps to reach up and ahead
            seen = chest.T @ (goal - self.at['Chest'])
            rise += led * np.clip(seen[2] - 0.17, 0, 0.4) * 62
            push = np.clip(-seen[1] - 0.30, 0, 0.3) * 45 * led
        self.set('Shoulder' + S, chest @ about(Y, -sign * rise) @ about(Z, -sign * push))

        self.set('UpperArm' + S, None)
        start = self.at['UpperArm' + S]
        upper_axes = frame(chest @ upper, chest @ bends_to)
        lower_axes = frame(chest @ lower, chest @ (bends_to * math.cos(bend) - upper * math.sin(bend)))
        if goal is not None:
            way = unit(goal - start)
            d = chest.T @ way
            hint = about(way, sign * self.track('elbow', side)) @ (chest @ np.array([sign * 0.35, -d[2] + 0.6 * d[0] ** 2, d[1] - 0.6 * d[0] ** 2]))
            elbow, wrist, towards = two_bones(start, goal, hint, UPPER_ARM, LOWER_ARM)
            hinge = np.cross(way, towards)  # the elbow turns about it, however far the arm is folded
            upper_axes = blend(upper_axes, frame(elbow - start, np.cross(elbow - start, hinge)), led)
            lower_axes = blend(lower_axes, frame(wrist - elbow, np.cross(wrist - elbow, hinge)), led)
        at_rest = frame(along, front).T
        self.turn['UpperArm' + S] = upper_axes @ at_rest
        straight = lower_axes @ at_rest
        hand = self.hand_turn(sign, side, straight, held)
        # The forearm takes half of the hand's twist, so that the wrist keeps its shape.
        self.set('LowerArm' + S, straight @ about(along, twist(straight.T @ hand, along) * 0.5))
        self.set('Hand' + S, hand)
        fist, axis = self.track('fist', side), (0, sign, 0)
        self.set('Fingers' + S, hand @ about(axis, 76 * fist - 6))
        self.set('FingerTips' + S, self.turn['Fingers' + S] @ about(axis, 96 * fist - 4))
        if side == 'R':
            back, top = -(hand @ along), hand @ front
            self.weapon = self.at['Hand.R'] + hand @ (GRIP * (-1, 1, 1)), np.stack([np.cross(top, -back), back, top], 1)

    def hand_goal(self, sign, side, held):
        x, forward, up = self.track('hand', side)
        in_world = np.array([sign * x, -forward, up])
        from_chest = in_world - REST['Chest']
        goal = self.at['Chest'] + self.turn['Chest'] @ from_chest
        goal += (self.at['Chest'] + self.turn['Root'] @ from_chest - goal) * self.track('ahead', side)
        goal += (in_world - goal) * self.track('world', side)
        if held:
            forward, up, x = self.track('hold', side)
            at, axes = self.weapon
            goal += (at + axes @ np.array([x, -forward, up]) - goal) * held
        return goal

    def hand_turn(self, sign, side, straight, held):
        along, palm = ARM_DIR * (sign, 1, 1), PALM * (sign, 1, 1)
        flex, to_thumb, roll = self.track('wrist', side)
        hand = straight @ about(along, sign * roll) @ about(palm, sign * to_thumb) @ about(np.cross(along, palm), flex)
        aiming = self.track('aiming', side)
        if aiming > 0:
            left, up = self.track('aim', side)
            ahead = self.turn['Root'] @ about(Z, left) @ about(X, -up)
            hand = blend(hand, frame(ahead @ -Y, ahead @ Z) @ frame(along, -Y).T, aiming)
        if held:
            axes, height = self.weapon[1], self.track('hold', side)[1]
            on_grip, under, on_top = (frame(axes @ np.array(f, float), axes @ np.array(p, float)) @ frame(along, palm).T for f,
                                      p in (ON_GRIP, UNDER, ON_TOP))
            where = blend(blend(on_grip, under, np.clip((-0.018 - height) / 0.025, 0, 1)), on_top, np.clip((height - 0.015) / 0.025, 0, 1))
            hand = blend(hand, where, held)
        return hand

    # ---------- legs ----------
    def leg(self, sign, side):
        S, hips = '.' + side, self.turn['Hips']
        free, heel, toes, lift = (self.track(name, side) for name in ('free', 'heel', 'toes', 'lift'))
        goal, foot = ankle(sign, self.track('foot', side), lift, heel, toes)
        if free > 0:
            x, forward, up = self.track('leg', side)
            in_air = self.at['Hips'] + hips @ (np.array([sign * x, -forward, up]) - REST['Hips'] + (0, REST['Foot.L'][1], 0))
            goal = goal + (in_air - goal) * free
            foot = blend(foot, hips @ about(X, heel) @ about(Z, sign * toes), free)
        self.set('UpperLeg' + S, None)
        start = self.at['UpperLeg' + S]
        way, full = goal - start, (THIGH + SHIN) * 0.997
        if np.linalg.norm(way) > full and free < 0.5:
            self.short = max(self.short, -way[2] - math.sqrt(max(full**2 - way[0] ** 2 - way[1] ** 2, 0.01)))
        # The knee is a hinge: it points across the leg, in the plane in which the hips look.
        d = hips.T @ unit(way)
        hint = about(way, -sign * (7 + self.track('knee', side))) @ (hips @ np.array([0, d[2], -d[1]]))
        knee, end, towards = two_bones(start, goal, hint, THIGH, SHIN)
        front = np.array([sign * 0.09, -1, 0])
        self.turn['UpperLeg' + S] = frame(knee - start, towards) @ frame(REST['LowerLeg' + S] - REST['UpperLeg' + S], front).T
        self.set('LowerLeg' + S, frame(end - knee, towards) @ frame(REST['Foot' + S] - REST['LowerLeg' + S], front).T)
        self.set('Foot' + S, foot)
        bend = max(0, heel) * (1 - free) * max(0, 1 - lift / 0.13)
        self.set('Toes' + S, foot @ about(X, -bend * 0.95))

    def lowest(self):
        """How far the trunk, the head or a knee is above the ground."""
        top = self.at['Head'] + self.turn['Head'] @ (J['Top'] - REST['Head']) * 0.45
        return min((top if bone == 'Top' else self.at[bone])[2] - reach for bone, reach in ROUND.items())


def settled(pose):
    """Sinks the hips where a planted foot would not reach, and rests lying bodies on the ground."""
    lower, floor = 0.0, float(pose['floor'][0])
    for _ in range(4):
        figure = Figure(pose, lower)
        gap = figure.lowest()
        if figure.short > 1e-4 and floor < 0.5:
            lower += figure.short
        elif gap < -0.002 or (floor > 0 and abs(gap) > 0.002):
            lower += gap * (1 if gap < 0 else floor)
        else:
            break
    return figure
