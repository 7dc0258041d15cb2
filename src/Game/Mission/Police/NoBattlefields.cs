using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Police;

/// <summary>Nobody fights over a street.</summary>
public sealed class NoBattlefields : Component, IStandIn, IBattlefieldManager
{
    public void ResetAllBattlefields() { }
}
