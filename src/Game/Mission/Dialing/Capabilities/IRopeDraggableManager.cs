/*
 * Pulls an object at a given point; the kind of entity can be asked too, and is Vehicle even for
 * the null object.
 */
using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IRopeDraggableManager : IDialableManager, IEntityProcessor
{
    void Drag(int id, Vector3 atPosition, Vector3 velocity);
}

internal sealed partial class DialerNullWrapper : IRopeDraggableManager
{
    public void Drag(int id, Vector3 atPosition, Vector3 velocity) { }
}
