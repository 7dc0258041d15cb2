/*
 * Raises events when the player enters or leaves one of the registered areas. While there are any,
 * OnFrame drives a timer that runs CheckAreas. That compares his position with the current area
 * first and, once he is out of it, with all areas in the order in which they were added. The id
 * from AddInteraction tells listeners which area an event is about, and is needed to remove it.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Shapes;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Places;

public abstract class TrackEvent : BaseEvent;

public abstract class PlayerEnterInArea : TrackEvent;

public abstract class PlayerExitOutArea : TrackEvent;

public readonly record struct TrackData(int AreaId);

/// <summary>Tracks which of some areas the hero is in: at most one, and of overlapping ones the oldest.</summary>
public interface IPlayerInAreaTracker : IBean, IEventController<TrackEvent, TrackData>
{
    /// <returns>The area's id.</returns>
    int AddInteraction(ITopology interactionArea);

    void RemoveInteraction(int id);
}

public sealed class PlayerInAreaTracker : Component, IPlayerInAreaTracker
{
    private const float CheckAreasTime = 0.1f;

    private readonly EventController<TrackEvent, TrackData> eventController = new();
    private readonly List<(int Id, ITopology Area)> interactions = [];
    private readonly SlowUpdateProc checkAreasProcessor;

    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>
    /// The area last reported as entered, which is still in interactions; null outside of all. It
    /// is kept for as long as he is inside, even where an older area overlaps: going from B into an
    /// older A raises nothing until he leaves B, and then one check raises the exit of B and the
    /// entry of A.
    /// </summary>
    private (int Id, ITopology Area)? current;

    public PlayerInAreaTracker() => checkAreasProcessor = new(CheckAreas, CheckAreasTime);

    EventController<TrackEvent, TrackData> IEventController<TrackEvent, TrackData>.Events => eventController;

    public int AddInteraction(ITopology interactionArea)
    {
        interactions.Add((generatorID.GetUniqueID(), interactionArea));
        return interactions[^1].Id;
    }

    public void RemoveInteraction(int id)
    {
        interactions.RemoveAll(interaction => interaction.Id == id);
        // No exit event is raised for it. The same area added again gets a new id, so a player who
        // stands in it enters once more.
        if (current?.Id == id) current = null;
    }

    protected override void OnFrame()
    {
        if (interactions.Count > 0) checkAreasProcessor.ProceedOnFixedUpdate();
    }

    private void CheckAreas()
    {
        var position = playerManager.GetPlayerPosition();
        if (current is var (id, area))
        {
            if (area.ContainsWorldPoint(position)) return;
            current = null;
            eventController.RaiseEvent<PlayerExitOutArea>(new(id));
        }
        foreach (var interaction in interactions)
        {
            if (!interaction.Area.ContainsWorldPoint(position)) continue;
            // Set before the event, so a listener that removes this area also clears it. The
            // return after the event lets listeners change the list, as the enumeration does not
            // go on.
            current = interaction;
            eventController.RaiseEvent<PlayerEnterInArea>(new(interaction.Id));
            return;
        }
    }
}
