/*
 * Ties a lifting balloon to an object at a point in the world; for an id without an owner, the
 * null object does nothing.
 */
using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IAerostatAttacherManager : IDialableManager
{
    /// <summary>Ties a lifting balloon to the object.</summary>
    void AttachAerostat(int targetID, Vector3 worldAttachPoint);
}

internal sealed partial class DialerNullWrapper : IAerostatAttacherManager
{
    public void AttachAerostat(int targetID, Vector3 worldAttachPoint) { }
}
