using Halyard.Engine.Maths;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Ability;

/// <summary>Settings of a kick for one kind of target.</summary>
/// <param name="ForceByMass">The force for a target of some kilograms.</param>
public sealed record KickParameters(EntityType TargetType, Curve ForceByMass, float Damage)
{
    public float GetForceByMass(float mass) => ForceByMass.At(mass);

    /// <summary>The first entry for a kind of target.</summary>
    public static KickParameters For(KickParameters[] entries, EntityType type)
        => Array.Find(entries, entry => entry.TargetType == type) ?? throw new InvalidOperationException($"Not found kick parameters for type: '{type}'.");
}
