"""The one skeleton of all people. Metres; x left, y back, z up; the person looks along -y. Needs numpy only."""
import math
import numpy as np

ARM = math.radians(48)  # arms hang 48 degrees below the horizon at rest
ARM_DIR = np.array([math.cos(ARM), 0, -math.sin(ARM)])
PALM = np.array([-math.sin(ARM), 0, -math.cos(ARM)])  # where the left palm looks
SIDES = ((1, '.L'), (-1, '.R'))


def joints(wider=0.0):
    """Places of the joints of the left half. Only the shoulders may move between people: clips turn bones, they never stretch them."""
    shoulder = np.array([0.172 + wider, 0.012, 1.400])
    wrist = shoulder + ARM_DIR * 0.525
    places = dict(
        Root=(0, 0, 0),
        Hips=(0, 0.006, 0.930),
        Spine=(0, 0.012, 1.045),
        Chest=(0, 0.014, 1.190),
        Neck=(0, 0.022, 1.455),
        Head=(0, 0.010, 1.545),
        Top=(0, 0.010, 1.780),
        Eye=(0.0345, -0.0765, 1.655),
        Shoulder=(0.028, 0.004, 1.412),
        UpperArm=shoulder,
        LowerArm=shoulder + ARM_DIR * 0.280 + (0, 0.004, 0),
        Hand=wrist,
        Fingers=wrist + ARM_DIR * 0.090,
        FingerTips=wrist + ARM_DIR * 0.128 + PALM * 0.012,
        FingerEnd=wrist + ARM_DIR * 0.155 + PALM * 0.040,
        UpperLeg=(0.088, 0.006, 0.905),
        LowerLeg=(0.096, -0.008, 0.495),
        Foot=(0.100, 0.022, 0.085),
        Toes=(0.114, -0.118, 0.022),
        ToeEnd=(0.122, -0.195, 0.020),
    )
    return {name: np.array(place, float) for name, place in places.items()}


PARENT = {'Root': None, 'Hips': 'Root', 'Spine': 'Hips', 'Chest': 'Spine', 'Neck': 'Chest', 'Head': 'Neck'}
for _, S in SIDES:
    PARENT.update(
        {
            'Eye' + S: 'Head',
            'Shoulder' + S: 'Chest',
            'UpperArm' + S: 'Shoulder' + S,
            'LowerArm' + S: 'UpperArm' + S,
            'Hand' + S: 'LowerArm' + S,
            'Fingers' + S: 'Hand' + S,
            'FingerTips' + S: 'Fingers' + S,
            'UpperLeg' + S: 'Hips',
            'LowerLeg' + S: 'UpperLeg' + S,
            'Foot' + S: 'LowerLeg' + S,
            'Toes' + S: 'Foot' + S,
        }
    )
BONES = list(PARENT)  # parents come first
TAIL = dict(
    Hips='Spine',
    Spine='Chest',
    Chest='Neck',
    Neck='Head',
    Head='Top',
    Shoulder='UpperArm',
    UpperArm='LowerArm',
    LowerArm='Hand',
    Hand='Fingers',
    Fingers='FingerTips',
    FingerTips='FingerEnd',
    UpperLeg='LowerLeg',
    LowerLeg='Foot',
    Foot='Toes',
    Toes='ToeEnd',
)


def place(joints, bone):
    """Where a bone begins, on either side."""
    if bone.endswith('.R'):
        return joints[bone[:-2]] * (-1, 1, 1)
    return joints[bone.removesuffix('.L')]


def tail(joints, bone):
    stem, side = (bone[:-2], bone[-2:]) if bone[-2:] in ('.L', '.R') else (bone, '')
    if stem == 'Root':
        return place(joints, bone) + (0, 0, 0.1)
    if stem == 'Eye':
        return place(joints, bone) + (0, -0.03, 0)
    return place(joints, TAIL[stem] + side)


def rest(joints):
    """The places of all bones."""
    return np.array([place(joints, bone) for bone in BONES])


def write_bones(file, joints, grips=(), scale=1.0):
    """Bones without a turn of their own: at rest every bone's axes are the model's axes, so clips turn them by name.

    grips: (name, bone, place, turn) of further nodes that hold things.
    """
    from lib import glb

    rig = file.node('Rig', scale=None if scale == 1 else [scale] * 3)
    numbers = {None: rig}
    for bone in BONES:
        parent = PARENT[bone]
        offset = place(joints, bone) - (place(joints, parent) if parent else 0)
        numbers[bone] = file.node(bone, numbers[parent], translation=glb.rounded(glb.to_file(offset)))
    for name, bone, offset, turn in grips:
        file.node(name, numbers[bone], translation=glb.rounded(glb.to_file(offset)), rotation=glb.rounded(glb.turn_to_file(turn)))
    return numbers
