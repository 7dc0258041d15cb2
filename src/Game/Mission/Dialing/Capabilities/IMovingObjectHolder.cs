/*
 * Gives the velocity at a point of an object, which differs from point to point while it turns;
 * zero without an owner.
 */
using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IMovingObjectHolder : IDialableManager
{
    Vector3 GetPointVelocity(int idObject, Vector3 worldPos);
}

internal sealed partial class DialerNullWrapper : IMovingObjectHolder
{
    public Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => Vector3.Zero;
}
