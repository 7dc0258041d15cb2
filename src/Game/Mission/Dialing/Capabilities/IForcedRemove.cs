namespace Halyard.Game.Mission.Dialing;

/// <summary>Manager whose entities can be removed by force.</summary>
public interface IForcedRemove
{
    bool ForcedRemoveObjectByID(int id);
}

internal sealed partial class DialerNullWrapper : IForcedRemove
{
    public bool ForcedRemoveObjectByID(int id) => false;
}
