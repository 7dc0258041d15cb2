using Halyard.Engine.Objects;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>The trigger by which attacks that were aimed at somebody else find a person.</summary>
public sealed class NPCSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.NPC;

    public void SetTransform(Transform newTransform) => Init(GetID(), newTransform);
}
