using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.NPC.Melee;

/// <summary>Those who attack somebody, by blows or with guns.</summary>
public interface IAttackers : IBean
{
    /// <summary>Whether somebody attacks a target from within a distance.</summary>
    bool HasAttacker(int target, Vector3 place, float distance);
}
