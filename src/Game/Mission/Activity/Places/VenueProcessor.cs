/*
 * Keeps the offers at venue entrances in line with the state of the game. OnFrame works out
 * whether venues are open and whether the player is wanted; on a change it takes down all offers
 * and puts up new ones, either the entrances themselves or signs in front of them. An accepted
 * entrance comes back through the listener in PostResolved, which runs its game mode.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Activity.Places;

/// <summary>Offers the entrances of venues while no quest runs. They are closed to whoever the police are after.</summary>
public sealed class VenueProcessor : Component, IActivityProcessor<VenueEntrance>, IPostResolved
{
    private const string WantedKey = "Activity/Wanted";

    private readonly List<VenueEntrance> entrances = [];
    /// <summary>
    /// The very objects that were handed to playerActivityManager. It removes by reference, so a
    /// new SignedPlace for the same entrance would not be found.
    /// </summary>
    private readonly List<IActivityObject> offered = [];

    [Inject] private IPlayerActivityManager playerActivityManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IPoliceManager policeManager = null!;

    private bool isActive = true;
    private (bool IsOpen, bool IsWanted) shown;

    public void PostResolved() => playerActivityManager.AddListener<PlayerActivityActivate>(news =>
    {
        // A SignedPlace is not a VenueEntrance, so accepting the offer of a closed one starts
        // nothing.
        if (news.ActivityObject is VenueEntrance entrance) gameModeManager.RunGameMode(entrance.GameMode);
    }, EventContextType.Scene);

    public void AddObject(VenueEntrance activityObject) => entrances.Add(activityObject);

    public void SetActiveProcessor(bool value) => isActive = value;

    protected override void OnFrame()
    {
        var now = (
            IsOpen: isActive && gameModeManager.CurrentGameMode() == GameModeType.GlobalGame && !gameConditionManager.IsQuestActive(),
            IsWanted: policeManager.CurrentCriminalStars() > 0);
        // The first value, (false, false), fits the empty list of offers. From (true, false) to
        // (true, true) each entrance is replaced by its sign. Entrances are read only at such a
        // change, so one added later joins at the next.
        if (shown == now) return;
        shown = now;
        offered.ForEach(playerActivityManager.RemoveObject);
        offered.Clear();
        if (!now.IsOpen) return;
        foreach (var entrance in entrances)
            offered.Add(now.IsWanted ? new SignedPlace(entrance, entrance.OfferDescription with { DescriptionKey = WantedKey, IsOpen = false }) : entrance);
        offered.ForEach(playerActivityManager.AddObject);
    }
}
