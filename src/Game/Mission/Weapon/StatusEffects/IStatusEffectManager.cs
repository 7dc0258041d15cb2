using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>Applies timed status effects to entities by their id. <see cref="StatusEffectType"/> names them.</summary>
public interface IStatusEffectManager : IBean
{
    /// <summary>Starts an effect, or renews it where the target has it already.</summary>
    /// <param name="statusEffectType">"None" does nothing.</param>
    /// <param name="targetID">Who suffers it.</param>
    /// <param name="ownerID">Who caused it, and is the attacker of its hits.</param>
    /// <param name="effectWorldPosition">Where it sits: a point of the world, or an offset from the bone.</param>
    /// <param name="effectRoot">The bone that it follows, if any.</param>
    void AddStatus(string statusEffectType, int targetID, int ownerID, Vector3 effectWorldPosition, BodyBone? effectRoot = null);

    /// <summary>Ends the named effects of a target, or all of them.</summary>
    void RemoveTargetStatusEffects(int targetID, IReadOnlyCollection<string>? types = null);

    /// <summary>Empties the list and fills it with the target's effects, the oldest first.</summary>
    void GetStatuses(int id, List<string> statuses);

    bool IsThisStatusActive(int id, string status);
}
