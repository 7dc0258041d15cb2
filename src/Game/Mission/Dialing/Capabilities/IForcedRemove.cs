namespace Halyard.Game.Mission.Dialing;

/// <summary>Part of the capabilities of managers whose objects can be taken out of the world by force.</summary>
public interface IForcedRemove
{
    bool ForcedRemoveObjectByID(int id);
}

internal sealed partial class DialerNullWrapper : IForcedRemove
{
    public bool ForcedRemoveObjectByID(int id) => false;
}
