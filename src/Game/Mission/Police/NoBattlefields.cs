/*
 * Keeps no battle zones: a registered source is dropped at once, so a reset has nothing to clear.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Police;

/// <summary>Nobody fights over a street.</summary>
public sealed class NoBattlefields : Component, IStandIn, IBattlefieldManager
{
    /// <summary>
    /// Runs on each step in which PoliceManager responds to a wanted hero, and nothing piles up.
    /// </summary>
    public void RegisterSource(int creatorID, BfSourceType sourceType, Vector3 point, float radius) { }

    public void ResetAllBattlefields() { }

    public void GetBattlefieldMembers(int battlefieldID, List<int> members) => members.Clear();
}
