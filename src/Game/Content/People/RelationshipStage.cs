using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

public enum DateType { Regular = 0, Superhero = 10 }

public readonly record struct DateContainer([SelectiveString("QuestName")] string QuestId, DateType DateType);

/// <summary>A stage of the relationship: a quest to finish first, and then the dates that can be repeated.</summary>
[Database("relationship-stages", "StageName")]
public sealed class RelationshipStage : ContentInfo
{
    /// <summary>Number of finished story quests that unlocks it.</summary>
    public required int RelationshipToUnlockThreshold { get; init; }

    [SelectiveString("QuestName")] public required string QuestToUnlockId { get; init; }

    public required DateContainer[] DateList { get; init; }
}
