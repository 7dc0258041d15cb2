using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Boss;

/// <summary>A robot of the city, who transforms between a person and a vehicle.</summary>
[Database("transformers", "Transformer")]
public sealed class TransformerInfo : ContentInfo
{
    public required Key<NPCInfo> NpcName { get; init; }
    public required Key<VehicleInfo> VehicleName { get; init; }

    /// <summary>Shows the change. Its parts lie as those of the vehicle at first, and as those of the robot at last.</summary>
    public required string TransitionModel { get; init; }

    [MinMaxRange(1, 100_000)]
    public required float MaxHealth { get; init; }

    public override IEnumerable<string> GetModels() => [TransitionModel];
}
