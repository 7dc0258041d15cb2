/*
 * Flings an object known by its id; the null object moves nothing and returns false.
 */
using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface ICarThrowable : IDialableManager
{
    bool Throw(int id, Vector3 velocity, bool changeVehicleHealth);
}

internal sealed partial class DialerNullWrapper : ICarThrowable
{
    public bool Throw(int id, Vector3 velocity, bool changeVehicleHealth) => false;
}
