using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity.Dates;

/// <summary>Knows which dates the hero's friend would like, and when.</summary>
public interface IRelationshipsManager : IBean
{
    /// <param name="questId">The date that can be begun now.</param>
    /// <param name="timerSeconds">Until the next date, where none can.</param>
    bool TryGetActiveQuest(out string questId, out int timerSeconds);

    bool HaveAvailableDateQuests();

    float GetCurrentRelationship();

    float GetCurrentStageRelationshipPointsToUnlock();
}

/// <summary>The same for the menus, which outlive the missions. Between two of them nobody is free.</summary>
public interface IRelationshipsManagerGlobalProxy : IRelationshipsManager;
