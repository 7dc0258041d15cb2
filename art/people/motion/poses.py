"""Poses that many clips begin and end with."""
import numpy as np
from people.motion.clip import TRACKS, spread
from people.motion.joints import REST
from people.motion.turns import Z, about

REST_ARMS = dict(arm=(2, 8, 15, 10))
STAND = dict(foot=(0.102, 0), **REST_ARMS)


def feet_at(left, forward, turn, **pose):
    """The feet of a pose, under a person who stands elsewhere on the ground of the clip and looks elsewhere."""
    tracks = {**TRACKS, **spread(pose)}
    result = {}
    ball = (REST['Toes.L'] - REST['Foot.L']) * (0, 1, 0)
    to_rest = np.array([0, REST['Foot.L'][1], 0])
    for sign, side in ((1, 'L'), (-1, 'R')):
        (x, ahead), (toes,) = tracks['foot' + side], tracks['toes' + side]
        turned = about(Z, sign * toes)
        ankle = about(Z, turn) @ (np.array([sign * x, -ahead, 0]) + to_rest + ball - turned @ ball) + (left, -forward, 0)
        at = ankle - to_rest - ball + about(Z, turn) @ turned @ ball
        result['foot' + side], result['toes' + side] = (sign * at[0], -at[1]), (toes + sign * turn,)
    return result
