using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Fractions;

/// <summary>The relations of a faction. A pair counts both ways; one that is not listed is neutral.</summary>
[Database("relations", "Relations")]
public sealed class FractionRelations : ContentInfo
{
    public required FractionType Fraction { get; init; }

    /// <summary>The hero's standing with it in a new game.</summary>
    public float PlayerRelation { get; init; }

    public NPCRelation[] NpcRelations { get; init; } = [];
}

public readonly record struct NPCRelation(FractionType SecondFraction, Relation Relation);
