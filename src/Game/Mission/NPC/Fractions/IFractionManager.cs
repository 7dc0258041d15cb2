using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Fractions;

public enum Relation { Hostile = 0, Neutral = 1, Friendly = 2 }

/// <summary>The relations between factions.</summary>
public interface IFractionManager : IBean
{
    Relation GetRelation(FractionType firstFraction, FractionType secondFraction);

    /// <summary>Adds to the hero's standing with a faction, for good. From 1 up they are friends, from -1 down enemies.</summary>
    void ChangePlayerRelation(FractionType fraction, float value);
}
