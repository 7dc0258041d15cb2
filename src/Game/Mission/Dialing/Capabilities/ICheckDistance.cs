/*
 * Measures from an owned object to a point, and tells by its result whether there is a distance at
 * all.
 */
using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface ICheckDistance : IDialableManager
{
    bool GetDistance(int id, Vector3 pos, out float distance);
}

internal sealed partial class DialerNullWrapper : ICheckDistance
{
    public bool GetDistance(int id, Vector3 pos, out float distance)
    {
        // An out value must be set; this 0 does not mean near, so look at the result first.
        distance = 0;
        return false;
    }
}
