using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IBattlefieldReact : IDialableManager
{
    /// <summary>Called while an object stands in a zone of fighting, perhaps as one of those who fight.</summary>
    void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius);
}

internal sealed partial class DialerNullWrapper : IBattlefieldReact
{
    public void IDInBattlefield(int objID, int bfID, bool idIsMemberBf, Vector3 bfCenter, float bfRadius) { }
}
