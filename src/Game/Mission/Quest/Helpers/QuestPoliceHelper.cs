using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>A quest's changes to the wanted level.</summary>
internal sealed class QuestPoliceHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private bool isFreezeCriminalPoints;

    /// <summary>A crime of the hero where he stands, without a victim.</summary>
    public void CreateCriminal(Criminal type)
        => policeManager.PlayerCreateCriminal(type, RuntimeIDUtils.UndefinedID, playerManager.GetPlayerPosition());

    public void ResetCriminal() => policeManager.ResetCriminalPoints(sendStatistics: false, setCooldown: false);

    /// <summary>Frees the hero of the police who are after him, who get word of it.</summary>
    public void CallOff() => policeManager.CallOff();

    /// <summary>Freezes the hero's wanted stars, or lets them change again. Either way he begins without any.</summary>
    public void ChangeFreezeCriminalPoints(bool status)
        => policeManager.ToggleFreezeCriminalPoints(isFreezeCriminalPoints = status, resetCriminal: true);

    public override void ResetHelper()
    {
        if (isFreezeCriminalPoints) ChangeFreezeCriminalPoints(false);
    }
}
