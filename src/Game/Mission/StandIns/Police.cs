/*
 * Declares the police's events and questions, and answers them for a city without police. NoPolice
 * raises events only through its console command, which lives as long as the component: it is
 * added on creation and removed on destruction. Listeners subscribe to the one event controller.
 */
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.StandIns;

public abstract class PoliceEvent : BaseEvent;

public abstract class PoliceStarsChangeEvent : PoliceEvent;

public abstract class PolicePlayerInSearchRadiusEvent : PoliceEvent;

/// <summary>Only the part that belongs to the event is filled.</summary>
public readonly record struct PoliceEventParametrs(int CurrentStars, bool PlayerInSearchRadius);

public interface IPoliceManager : IBean, IEventController<PoliceEvent, PoliceEventParametrs>
{
    bool IsIDCop(int id);

    /// <summary>Seconds until the police forget him, if they don't see him again.</summary>
    float GetResetCriminalPointsDelay();
}

/// <summary>Nobody keeps the law yet. Developers can hand out stars to see them.</summary>
public sealed class NoPolice : Component, IPoliceManager
{
    private readonly EventController<PoliceEvent, PoliceEventParametrs> eventController = new();
    /// <summary>
    /// Kept so that the very instance that was added can be removed again.
    /// </summary>
    private StarsCommand command = null!;

    EventController<PoliceEvent, PoliceEventParametrs> IEventController<PoliceEvent, PoliceEventParametrs>.Events => eventController;

    public bool IsIDCop(int id) => false;

    public float GetResetCriminalPointsDelay() => 30;

    protected override void OnCreate()
    {
        command = new(this);
        World.Commands.Add(command);
    }

    protected override void OnDestroy() => World.Commands.Remove(command);

    private sealed class StarsCommand(NoPolice police) : Command("stars", "NUMBER [lost]: shows that the police want the hero, and have lost him")
    {
        public override string Run(CommandWords words)
        {
            // Held until the method returns, so listeners to both events run with the world
            // entered.
            using var _ = police.World.Enter();
            police.eventController.RaiseEvent<PoliceStarsChangeEvent>(new((int)words.Number(0), false));
            // Any second word counts as lost: "stars 3" raises 3 stars and then true, "stars 3
            // lost" raises 3 stars and then false. The 0 stars here are only the unfilled part, so
            // listeners to this event must not read them.
            police.eventController.RaiseEvent<PolicePlayerInSearchRadiusEvent>(new(0, words.Count < 2));
            return "";
        }
    }
}
