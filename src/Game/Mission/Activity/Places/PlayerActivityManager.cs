/*
 * Turns places into offers for the player. AddObject gives a place a watched area and a pooled
 * model and keeps them in a container. Entering the area puts an offer on the panel, or activates
 * the place at once if it wants none; leaving takes the offer back. Accepting an offer raises
 * PlayerActivityActivate, and its listeners decide what the place does. PostResolved has to run
 * first, as it connects the tracker and the panel to the containers.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Mission.Activity.Places;

public abstract class PlayerActivityActivate : BaseEvent;

public readonly record struct PlayerActivityData(IActivityObject ActivityObject);

/// <summary>Shows the places that are offered to the player, and raises an event when he accepts one.</summary>
public interface IPlayerActivityManager : IBean, IEventController<PlayerActivityActivate, PlayerActivityData>
{
    /// <summary>Offers a place to the player. One that is offered already is an error.</summary>
    void AddObject(IActivityObject activityObject);

    void RemoveObject(IActivityObject activityObject);
}

public sealed class PlayerActivityManager : Component, IPlayerActivityManager, IPostResolved
{
    /// <summary>
    /// The OfferId of a place that has nothing on the panel. Withdraw sets it again, so accepting
    /// an offer that was withdrawn meanwhile finds no place.
    /// </summary>
    private const int EmptyOfferId = -1;

    private readonly EventController<PlayerActivityActivate, PlayerActivityData> eventController = new();
    private readonly List<ActivityObjectContainer> containers = [];

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPlayerInAreaTracker tracker = null!;
    [Inject] private IActivityOfferPanel offerPanel = null!;

    EventController<PlayerActivityActivate, PlayerActivityData> IEventController<PlayerActivityActivate, PlayerActivityData>.Events => eventController;

    public void PostResolved()
    {
        // An area or offer that belongs to no container gives null here, which Enter, Withdraw and
        // Activate accept.
        tracker.AddListener<PlayerEnterInArea>(area => Enter(containers.Find(place => place.AreaId == area.AreaId)), EventContextType.Scene);
        tracker.AddListener<PlayerExitOutArea>(area => Withdraw(containers.Find(place => place.AreaId == area.AreaId)), EventContextType.Scene);
        offerPanel.AddListener<AcceptOfferEvent>(offer => Activate(containers.Find(place => place.OfferId == offer.AcceptedOfferId)), EventContextType.Scene);
    }

    public void AddObject(IActivityObject activityObject)
    {
        // Interfaces are compared by reference, so a SignedPlace and the place that it wraps count
        // as two objects.
        if (containers.Exists(place => place.ActivityObject == activityObject))
            throw new ArgumentException("This object is already contained.", activityObject.ToString());
        containers.Add(new(activityObject, tracker.AddInteraction(activityObject.ActivateArea),
            poolManager.GetFromPool(activityObject.VisualTemplate, activityObject.ActivityPosition)));
    }

    public void RemoveObject(IActivityObject activityObject)
    {
        if (containers.Find(known => known.ActivityObject == activityObject) is not { } place) return;
        // The tracker raises no exit event for an area that is removed, so without this the offer
        // would stay on the panel.
        Withdraw(place);
        tracker.RemoveInteraction(place.AreaId);
        poolManager.ReturnToPool(place.VisualModel);
        containers.Remove(place);
    }

    private void Enter(ActivityObjectContainer? place)
    {
        // A null place fails this pattern as well and goes on to Activate, which ignores it.
        if (place is { ActivityObject.DontShowStartOffer: false })
            place.OfferId = offerPanel.Add(place.ActivityObject.OfferDescription, place.ActivityObject.ActivityPosition);
        else Activate(place);
    }

    private void Withdraw(ActivityObjectContainer? place)
    {
        if (place == null) return;
        // Also runs for a place without an offer, and then passes EmptyOfferId.
        offerPanel.Remove(place.OfferId);
        place.OfferId = EmptyOfferId;
    }

    private void Activate(ActivityObjectContainer? place)
    {
        if (place != null) eventController.RaiseEvent<PlayerActivityActivate>(new(place.ActivityObject));
    }

    private sealed record ActivityObjectContainer(IActivityObject ActivityObject, int AreaId, SceneObject VisualModel)
    {
        public int OfferId { get; set; } = EmptyOfferId;
    }
}
