/*
 * Tells how two factions stand to each other. PostResolved fills the dictionaries and has to run
 * before the other methods, which rely on them. The hero's standing is a number, the start value
 * from the table plus a saved change, and becomes a Relation only when asked for; relations
 * between others stay as loaded.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Mission.NPC.Fractions;

[Singleton]
public sealed class FractionManager : Component, IFractionManager, IPostResolved
{
    private const string ChangedPlayerRelationSuffix = "ChangedPlayerRelation";

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private readonly Dictionary<FractionType, float> startPlayerRelations = [];
    private readonly Dictionary<FractionType, float> changedPlayerRelations = [];
    private readonly Dictionary<(FractionType, FractionType), Relation> npcRelations = [];

    public void PostResolved()
    {
        foreach (var row in databaseManager.GetAllInfoByType<FractionRelations>())
        {
            startPlayerRelations.TryAdd(row.Fraction, row.PlayerRelation);
            foreach (var (other, relation) in row.NpcRelations)
            {
                // TryAdd keeps the first entry: if A's row calls B hostile, a later row of B
                // calling A friendly changes neither direction.
                npcRelations.TryAdd((row.Fraction, other), relation);
                npcRelations.TryAdd((other, row.Fraction), relation);
            }
        }

        // Each faction gets an entry, 0 if nothing is saved, since later lookups index without a
        // check. The enum name is part of the key, so renaming a value loses its saved standing.
        foreach (var fraction in Enum.GetValues<FractionType>())
            changedPlayerRelations[fraction] = preferenceManager.LoadValue(fraction + ChangedPlayerRelationSuffix, 0f);
    }

    public Relation GetRelation(FractionType firstFraction, FractionType secondFraction)
    {
        if (firstFraction == FractionType.Player) return GetPlayerRelation(secondFraction);
        if (secondFraction == FractionType.Player) return GetPlayerRelation(firstFraction);
        return npcRelations.TryGetValue((firstFraction, secondFraction), out var relation) ? relation : Relation.Neutral;
    }

    /// <summary>
    /// Saves the new sum, not the step: 0.5 added to -0.25 stores 0.25.
    /// </summary>
    public void ChangePlayerRelation(FractionType fraction, float value)
        => preferenceManager.SaveValue(fraction + ChangedPlayerRelationSuffix, changedPlayerRelations[fraction] += value);

    private static Relation RelationValueToRelation(float value)
        => value <= -1 ? Relation.Hostile : value >= 1 ? Relation.Friendly : Relation.Neutral;

    /// <summary>
    /// A faction without a row stays neutral whatever its change; a start of 0.5 changed by -1.5
    /// gives -1, just hostile.
    /// </summary>
    private Relation GetPlayerRelation(FractionType fraction)
        => startPlayerRelations.TryGetValue(fraction, out float start)
            ? RelationValueToRelation(start + changedPlayerRelations[fraction]) : Relation.Neutral;
}
