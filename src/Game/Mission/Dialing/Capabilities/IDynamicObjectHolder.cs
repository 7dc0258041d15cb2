using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IDynamicObjectHolder : IDialableManager
{
    /// <summary>Makes room: an owned object must not stand there any longer.</summary>
    void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius);
}

internal sealed partial class DialerNullWrapper : IDynamicObjectHolder
{
    public void ClearAreaFromObject(int idObject, Vector3 worldPos, float radius) { }
}
