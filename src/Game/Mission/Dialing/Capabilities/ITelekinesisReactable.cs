/*
 * Pushes an object, or holds it from Grab to GrabEnd, all by its id.
 */
using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Dialing;

public interface ITelekinesisReactable : IDialableManager
{
    void Push(int id, Vector3 velocity);

    /// <summary>False if the object can not be held.</summary>
    bool Grab(int id, Vector3 velocity);

    void GrabEnd(int id);

    /// <summary>
    /// Null where nobody owns the id, so this result needs a check even after Dial.
    /// </summary>
    Transform? GetTransformForGrab(int id);
}

internal sealed partial class DialerNullWrapper : ITelekinesisReactable
{
    public void Push(int id, Vector3 velocity) { }

    /// <summary>
    /// Refuses, so that a caller does not go on to hold what nobody owns.
    /// </summary>
    public bool Grab(int id, Vector3 velocity) => false;

    public void GrabEnd(int id) { }

    public Transform? GetTransformForGrab(int id) => null;
}
