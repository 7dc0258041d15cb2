using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The trigger by which attacks that were aimed at somebody else find a person.</summary>
public sealed class NPCSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.NPC;

    public void SetTransform(Transform newTransform) => Init(GetID(), newTransform);

    internal static NPCSource AddTo(SceneObject presenter, Vector3 centre, Vector3 size)
    {
        var source = presenter.AddChild("Source");
        source.Layer = presenter.World.Layers[MissionLayers.Sources];
        source.Add(new BoxCollider { IsTrigger = true, IsOnlyFound = true, Centre = centre, Size = size });
        return source.Add(new NPCSource());
    }
}
