using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The presenter of a person whom a timeline moves. He has no behaviour, but can be hit and walked into.</summary>
public sealed class TimelineNPCPresenter : NPCPresenter
{
    public static Template Template { get; } = new(nameof(TimelineNPCPresenter), root =>
    {
        root.Layer = root.World.Layers[MissionLayers.People];
        root.Add(new Body { IsKinematic = true });
        root.Add(new TimelineNPCPresenter { Source = BaseSource.AddTo<NPCSource>(root, new(0, 0.9f, 0), new(0.5f, 1.7f, 0.5f)) });
    });
}
