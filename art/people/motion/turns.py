"""Rotations as matrices and quaternions (x, y, z, w). Axes: x left, y back, z up."""
import math
import numpy as np

X, Y, Z = np.eye(3)


def about(axis, degrees):
    axis = np.asarray(axis, float)
    x, y, z = axis / np.linalg.norm(axis)
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return np.array([
        [c + x * x * (1 - c), x * y * (1 - c) - z * s, x * z * (1 - c) + y * s],
        [y * x * (1 - c) + z * s, c + y * y * (1 - c), y * z * (1 - c) - x * s],
        [z * x * (1 - c) - y * s, z * y * (1 - c) + x * s, c + z * z * (1 - c)]])


def body(lean, tilt, turn):
    """Lean forward, raise the left side, turn left."""
    return about(Z, turn) @ about(Y, -tilt) @ about(X, lean)


def unit(v):
    return v / max(np.linalg.norm(v), 1e-9)


def frame(way, side):
    """Axes with the first along `way` and the third towards `side`."""
    way = unit(way)
    across = unit(np.cross(side, way))
    return np.stack([way, across, np.cross(way, across)], 1)


def quaternion(M):
    trace = np.trace(M)
    largest = int(np.argmax([M[0, 0], M[1, 1], M[2, 2], trace]))
    if largest == 3:
        return unit(np.array([M[2, 1] - M[1, 2], M[0, 2] - M[2, 0], M[1, 0] - M[0, 1], 1 + trace]))
    i, j, k = largest, (largest + 1) % 3, (largest + 2) % 3
    q = np.zeros(4)
    q[i], q[j], q[k], q[3] = 1 + M[i, i] - M[j, j] - M[k, k], M[j, i] + M[i, j], M[k, i] + M[i, k], M[k, j] - M[j, k]
    return unit(q)


def matrix(q):
    x, y, z, w = q
    return np.array([
        [1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
        [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
        [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]])


def blend(A, B, share):
    if share <= 0:
        return A
    if share >= 1:
        return B
    a, b = quaternion(A), quaternion(B)
    return matrix(unit(a + ((-b if a @ b < 0 else b) - a) * share))


def twist(M, axis):
    """How many degrees a rotation turns about an axis."""
    q = quaternion(M)
    angle = 2 * math.degrees(math.atan2(np.dot(q[:3], axis), q[3]))
    return (angle + 180) % 360 - 180
