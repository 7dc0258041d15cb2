/*
 * Answers relationship queries for a mission without dates: no quest is available or active, and
 * both figures are 0.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

public sealed class NoDates : Component, IStandIn, IRelationshipsManagerGlobalProxy
{
    public bool HaveAvaliableDateQuests() => false;

    public bool TryGetActiveQuest(out string questId, out int cooldownSeconds)
    {
        (questId, cooldownSeconds) = ("", 0);
        // False tells the caller that the two values above describe no quest.
        return false;
    }

    public float GetCurrentRelationship() => 0;

    public float GetCurrentStageRelationshipPointsToUnlock() => 0;
}
