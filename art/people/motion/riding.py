"""On two wheels. `Root` lies on the ground below the hips. The motorbikes are built around these postures, so hands and feet fit."""
import numpy as np
from people.motion.catalogue import CLIPS, clip
from people.motion.joints import settled

ASTRIDE = dict(world=1, fist=0.85, level=0.95, toes=10)
POSTURES = dict(
    Ride=dict(ASTRIDE, move=(0, 0, 0.040), hips=(10, 0, 0), spine=(16, 0, 0), hand=(0.335, 0.48, 1.215), elbow=34, wrist=(-6, 0, 40),
              foot=(0.235, -0.04), lift=0.39, heel=6, knee=8),
    RideLaidBack=dict(ASTRIDE, move=(0, 0, -0.150), hips=(-14, 0, 0), spine=(18, 0, 0), hand=(0.335, 0.42, 1.215), elbow=10, wrist=(-4, 0, 56),
                      foot=(0.290, 0.70), lift=0.31, heel=-30, knee=18),
    RideTucked=dict(ASTRIDE, move=(0, 0, -0.010), hips=(34, 0, 0), spine=(26, 0, 0), hand=(0.275, 0.635, 0.965), elbow=22, wrist=(-22, 0, 44),
                    foot=(0.215, -0.18), lift=0.40, heel=26, knee=12),
)


def changed(posture, **by):
    """The tracks that are named, with something added."""
    return {track: tuple(np.add(posture[track], amount)) for track, amount in by.items()}


def ridden(name, posture):
    """The clips of one posture: straight on, in a bend, and with a foot down."""
    clip(name, 2.0, {0: changed(posture, spine=0), 1.0: changed(posture, spine=(0.8, 0, 0))}, loop=True, alive=0.25, base=posture)
    # Held ends of a bend, which the game blends in: the rider hangs to its inside.
    bend = changed(posture, move=(0.04, 0, 0), hips=(0, -8, 0), spine=(3, -5, 4))
    clip(name + 'Left', 1.0, {0: dict(head=(0, 4, 10)), 0.5: dict(head=(0, 4, 11))}, loop=True, mirror=name + 'Right',
         base=dict(posture, kneeL=posture['knee'] + 18, **bend))
    # The higher the seat, the further he slips to the left to get a toe down.
    stretch = max(posture['move'][2] + 0.06, 0)
    clip(name + 'Stand', 2.4, {0: dict(head=(0, 0, 8)), 1.2: dict(head=(0, 0, -10))}, loop=True, alive=0.5,
         base=dict(posture, footL=(0.34, 0.04 + max(posture['foot'][1], 0) / 2), liftL=0, heelL=480 * stretch, kneeL=6,
                   **changed(posture, move=(1.1 * stretch, 0, -0.3 * stretch), hips=(0, -80 * stretch, 0), spine=(0, 110 * stretch, 0))))


def beaten(name, posture):
    """A blow in the seat."""
    clip(name + 'Beaten', 0.5, {
        0: dict(),
        0.07: dict(head=(-6, -16, -34), level=0.2, shrug=10, **changed(posture, spine=(-4, 9, -10))),
        0.22: dict(head=(14, -6, -16), **changed(posture, spine=(7, 5, -4))),
        0.5: dict(head=(0, 0, 0), level=posture.get('level', 0.85), shrug=0, spine=posture['spine']),
    }, base=posture, hits=(0.07,))


for name, posture in POSTURES.items():
    ridden(name, posture)


def holds(name):
    """Seen from `Root`: the middle of the left fist, and the place under the ball of the left foot."""
    figure = settled(CLIPS[name].pose(0))
    return figure.weapon[0] * (-1, 1, 1), figure.at['Toes.L'] + figure.turn['Foot.L'] @ (0, 0.03, -0.025)
