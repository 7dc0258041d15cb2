using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Activity.Dates;

public enum DateType { Regular = 0, Superhero = 10 }

public readonly record struct DateContainer([property: SelectiveString("QuestName")] string QuestId, DateType DateType);

/// <summary>How well the two know each other: one quest for them to finish first, and then the dates that they may repeat.</summary>
[Database("relationship-stages", "StageName")]
public sealed class RelationshipStage : ContentInfo
{
    /// <summary>The shared stories that it takes.</summary>
    public required int RelationshipToUnlockThreshold { get; init; }

    [SelectiveString("QuestName")] public required string QuestToUnlockId { get; init; }

    public required DateContainer[] DateList { get; init; }
}
