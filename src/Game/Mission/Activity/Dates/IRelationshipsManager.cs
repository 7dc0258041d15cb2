using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity.Dates;

/// <summary>Which dates are available, and when.</summary>
public interface IRelationshipsManager : IBean
{
    /// <param name="questId">The date that can be begun now.</param>
    /// <param name="timerSeconds">Until the next date, where none can.</param>
    bool TryGetActiveQuest(out string questId, out int timerSeconds);

    bool HaveAvailableDateQuests();

    float GetCurrentRelationship();

    float GetCurrentStageRelationshipPointsToUnlock();
}

/// <summary>Gives the menus, which outlive the missions, access to the dates. Between two missions there are none.</summary>
public interface IRelationshipsManagerGlobalProxy : IRelationshipsManager;
