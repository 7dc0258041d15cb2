/*
 * Ties each cash machine's activity object to the prop standing at its position, and lets the
 * state of that prop decide whether a game is valid there. A finished game puts the activity
 * object to rest, and a lost one also brings in the police.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Activity.MiniGames.CashMachine;

/// <summary>Offers the intact cash machines, with a cooldown after each game. Whoever fails alerts the police.</summary>
public sealed class AtmProcessor() : AdditionalActivityProcessor<IAtmObject, AtmParameters>(AtmParameters.Game, AtmParameters.Read)
{
    public const float AtmTimeOut = 60;

    private const string AlarmKey = "CashMachineAlarm";

    private readonly Dictionary<IAtmObject, PseudoDynamicObject?> machines = [];

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private PDOManager props = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    public override MiniGameKind Kind => MiniGameKind.Atm;

    protected override string ActivitySaveKey => "AtmProcessorSaveKey";

    /// <summary>
    /// Built from the other key, giving "BestScoreAtmProcessorSaveKey", so renaming that one
    /// changes this too.
    /// </summary>
    protected override string RecordKey => "BestScore" + ActivitySaveKey;

    /// <summary>
    /// A place without a prop fails the pattern as well, since null never matches it.
    /// </summary>
    protected override bool ObjectIsValidated(IAtmObject activityObject) => FindMachine(activityObject) is { IsShown: true, IsDynamic: false };

    protected override void FinishActivity(IAtmObject activityObject, bool successResult, int stars)
    {
        // Comes before the check for success, so that winners have to wait too.
        LetRest(activityObject, AtmTimeOut);
        if (successResult) return;
        policeManager.PlayerCreateCriminal(Criminal.ATMHacking, RuntimeIDUtils.UndefinedID, playerManager.GetPlayerPosition());
        commonGameUIController.CreateInGameLocalisationMessage(AlarmKey, MessageType.Chase);
    }

    /// <summary>
    /// Looks a prop up once per place and keeps even a null result, so a place where none was found
    /// is not searched again.
    /// </summary>
    private PseudoDynamicObject? FindMachine(IAtmObject place)
        => machines.TryGetValue(place, out var machine) ? machine : machines[place] = props.FindAt(place.Machine);
}
