/*
 * Bundles an id with a position and rotation, compared by value.
 */
using System.Numerics;

namespace Halyard.Game.Common.Ids;

public readonly record struct IDPosition(int ID, Vector3 Pos, Quaternion Rot);
