/*
 * Forwards each query to the manager of the running mission, which it looks up anew on every call
 * instead of keeping a reference that could outlive the mission.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity.Dates;

public sealed class RelationshipsManagerGlobalProxy : Component, IRelationshipsManagerGlobalProxy
{
    /// <summary>Manager of the running mission.</summary>
    private RelationshipsManager? Local => World.Companion<LiveContexts>().Find<RelationshipsManager>();

    public bool TryGetActiveQuest(out string questId, out int timerSeconds)
    {
        (questId, timerSeconds) = ("", 0);
        // Without a manager the call is skipped, so the outs keep the values set above, and null
        // == true gives false.
        return Local?.TryGetActiveQuest(out questId, out timerSeconds) == true;
    }

    public bool HaveAvailableDateQuests() => Local?.HaveAvailableDateQuests() == true;

    public float GetCurrentRelationship() => Local?.GetCurrentRelationship() ?? 0;

    public float GetCurrentStageRelationshipPointsToUnlock() => Local?.GetCurrentStageRelationshipPointsToUnlock() ?? 0;
}
