/*
 * Gathers providers of small answers and combines them into one answer about the state of play.
 * AddCondition sorts a provider into a roster for each interface it implements, and the questions
 * go through the matching roster. Most yes or no questions need a single yes, while permissions
 * need that nobody objects. Counts of people are summed and compared with limits from the quality
 * manager. Location and first session are not collected but passed on to one service each.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Performance;

namespace Halyard.Game.Global.GameConditions;

/// <summary>Collects the conditions. Those of a mission's beans are removed with the mission.</summary>
[Singleton]
public sealed class GameConditionManager : Component, IGameConditionManager
{
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;
    [Inject] private readonly IQualityManager qualityManager = null!;
    [Inject] private readonly ISessionCondition sessionCondition = null!;

    private readonly Roster<ITutorialConditions> tutorialConditions = new();
    private readonly Roster<IQuestConditions> questConditions = new();
    private readonly Roster<IWeaponChangeLocker> weaponChangeLockers = new();
    private readonly Roster<IVehicleConditions> vehicleConditions = new();
    private readonly Roster<IDangerAreaConditions> dangerAreaConditions = new();
    private readonly Roster<IQuestBlocker> questBlockers = new();
    private readonly Roster<INPCHolder> npcHolders = new();
    private readonly Roster<IPlayerCondition> playerConditions = new();
    private readonly Roster<IPoliceCondition> policeConditions = new();

    public void AddCondition(IGameCondition condition)
    {
        // A component leaves by itself when it is destroyed; anything else counts until the scene ends.
        var lifetime = condition is Component ? null : Lifetime.Of(EventContextType.Scene);
        // These tests are independent and not alternatives, because one object may implement
        // several interfaces and then belongs in several rosters.
        if (condition is ITutorialConditions tutorial) tutorialConditions.Add(tutorial);
        if (condition is IQuestConditions quest) questConditions.Add(quest, lifetime);
        if (condition is IWeaponChangeLocker locker) weaponChangeLockers.Add(locker, lifetime);
        if (condition is IVehicleConditions vehicle) vehicleConditions.Add(vehicle, lifetime);
        if (condition is IDangerAreaConditions dangerArea) dangerAreaConditions.Add(dangerArea, lifetime);
        if (condition is IQuestBlocker blocker) questBlockers.Add(blocker, lifetime);
        if (condition is INPCHolder holder) npcHolders.Add(holder, lifetime);
        if (condition is IPlayerCondition player) playerConditions.Add(player, lifetime);
        if (condition is IPoliceCondition police) policeConditions.Add(police, lifetime);
    }

    /// <summary>
    /// With no provider registered the answer is false, as with the other questions that look for
    /// one yes.
    /// </summary>
    public bool IsTutorialActive() => Any(tutorialConditions, static tutorial => tutorial.IsTutorialActive());

    public bool IsTutorialShowing() => Any(tutorialConditions, static tutorial => tutorial.IsTutorialShowing());

    public bool IsFinalScenarioElement() => Any(tutorialConditions, static tutorial => tutorial.IsFinalScenarioElement());

    public bool IsQuestActive() => Any(questConditions, static quest => quest.IsQuestActive());

    public bool PreparingForQuest() => Any(questConditions, static quest => quest.PreparingForQuest());

    public bool IsLossShown() => Any(questConditions, static quest => quest.IsLossShown());

    public bool WeaponChangeLocked() => Any(weaponChangeLockers, static locker => locker.WeaponChangeLocked());

    /// <summary>
    /// Both negations are needed: it asks whether anybody forbids acceleration and turns the answer
    /// round. One refusal is enough to forbid, and with no providers it is allowed.
    /// </summary>
    public bool IsCarAccelerationAllowed() => !Any(vehicleConditions, static vehicle => !vehicle.IsCarAccelerationAllowed());

    public bool IsInteractButtonAllowed() => !Any(vehicleConditions, static vehicle => !vehicle.IsInteractButtonAllowed());

    public bool IsVehicleIndispensable() => Any(vehicleConditions, static vehicle => vehicle.IsVehicleIndispensable());

    public bool IsPlayerInCriminalArea() => Any(dangerAreaConditions, static area => area.IsPlayerInCriminalArea());

    public bool AllowedToStartQuest(Action? afterResolve)
    {
        // Blockers are asked in order, and the first refusal ends the loop. Later ones are not
        // asked, so they can't start resolving their own reasons at the same time. All those asked
        // get the same callback, which may be null.
        foreach (var blocker in questBlockers.FirstToLast())
            if (!blocker.AllowedToStartQuest(afterResolve)) return false;
        return true;
    }

    public string GetCurrentLocationName() => loadSceneManager.GetCurrentLocationName();

    public bool MaxNpcInGameReached()
    {
        int count = 0;
        foreach (var holder in npcHolders.FirstToLast()) count += holder.GetNpcCount();
        // Reaching the limit counts as full: holders with 12 and 8 people make 20, which is true
        // for a limit of 20 and false for 21. With no holders the sum is 0.
        return count >= qualityManager.GetMaxNpcCount();
    }

    public bool MinGuardNPCInGameReached()
    {
        int count = 0;
        foreach (var holder in npcHolders.FirstToLast()) count += holder.GetGuardNpcCount();
        // Compares guards alone with a minimum, so true means that there are enough of them, not
        // that there is no room for more.
        return count >= qualityManager.GetMinGuardCount();
    }

    /// <summary>
    /// The player counts as alive until a provider says otherwise, so the answer is true where none
    /// is registered, as in a roster still empty.
    /// </summary>
    public bool IsPlayerAlive() => !Any(playerConditions, static player => !player.IsPlayerAlive());

    public bool IsPlayerWanted() => Any(policeConditions, static police => police.IsPlayerWanted());

    public bool isFirstSession() => sessionCondition.isFirstSession();

    private static bool Any<T>(Roster<T> providers, Func<T, bool> question) where T : class
    {
        // Stops at the first yes, so later providers may not be asked. Questions must therefore
        // have no side effects that others rely on.
        foreach (var provider in providers.FirstToLast())
            if (question(provider)) return true;
        return false;
    }
}
