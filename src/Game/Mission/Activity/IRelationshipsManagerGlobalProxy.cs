using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity;

/// <summary>What the menus may know about the hero's dates.</summary>
public interface IRelationshipsManagerGlobalProxy : IBean
{
    bool HaveAvaliableDateQuests();

    /// <param name="cooldownSeconds">Until the next date, where none is open.</param>
    bool TryGetActiveQuest(out string questId, out int cooldownSeconds);

    float GetCurrentRelationship();

    float GetCurrentStageRelationshipPointsToUnlock();
}
