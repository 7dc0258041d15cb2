using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.StandIns;

public interface IPropertyManager : IBean
{
    /// <summary>Doors of what the hero owns.</summary>
    IReadOnlyList<Vector3> PropertyEntrancesCoords { get; }

    /// <summary>A location has come, with houses of its own.</summary>
    void ForceUpdatePropertyForManage();
}

public interface IBattlefieldManager : IBean
{
    void ResetAllBattlefields();
}

/// <summary>The hero owns no house, and nobody fights over a street.</summary>
public sealed class QuietStreets : Component, IPropertyManager, IBattlefieldManager
{
    public IReadOnlyList<Vector3> PropertyEntrancesCoords => [];

    public void ForceUpdatePropertyForManage() { }

    public void ResetAllBattlefields() { }
}
