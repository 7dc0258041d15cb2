using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>A quest's changes to the wanted level.</summary>
internal sealed class QuestPoliceHelper(QuestReferencesContainer refs) : Helper
{
    private bool isFreezeCriminalPoints;

    /// <summary>A crime of the hero where he stands, without a victim.</summary>
    public void CreateCriminal(Criminal type)
        => refs.PoliceManagerInstance.PlayerCreateCriminal(type, RuntimeIDUtils.UndefinedID, refs.PlayerManagerInstance.GetPlayerPosition());

    public void ResetCriminal() => refs.PoliceManagerInstance.ResetCriminalPoints(sendStatistics: false, setCooldown: false);

    /// <summary>Either way he begins without stars; while they are frozen he gets none.</summary>
    public void ChangeFreezeCriminalPoints(bool status)
        => refs.PoliceManagerInstance.ToggleFreezeCriminalPoints(isFreezeCriminalPoints = status, resetCriminal: true);

    public override void ResetHelper()
    {
        if (isFreezeCriminalPoints) ChangeFreezeCriminalPoints(false);
    }
}
