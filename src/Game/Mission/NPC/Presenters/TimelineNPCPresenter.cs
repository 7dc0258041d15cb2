using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>Carries a person whom a cut-scene moves.</summary>
public sealed class TimelineNPCPresenter : NPCPresenter
{
    public static Template Template { get; } = new(nameof(TimelineNPCPresenter), root => root.Add(new TimelineNPCPresenter()));
}
