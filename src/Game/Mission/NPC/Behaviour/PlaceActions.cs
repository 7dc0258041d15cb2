using Halyard.Game.Bindora;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Behaviour;

/// <summary>Goes to the place that has been found for him: to its edge to fire, or else behind its cover, where he ducks.</summary>
internal sealed class TakePlaceAction : NPCAction
{
    private const float StopDistance = 0.3f;

    [Inject] private FiringPlaces firingPlaces = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;
    public bool Fires { get; init; }

    /// <summary>Metres that he runs where only a place behind something will do, and until it is found he ducks; 0 where any place will.</summary>
    public float HidesWithin { get; init; }

    public override void DoAction(NPCBehaviourController runner)
    {
        var body = runner.Controller;
        firingPlaces.Seek(runner, TargetType, HidesWithin);
        body.ForwardInputWithoutAim = 1;
        body.SetMovementPoint(firingPlaces.Take(runner.ID, Fires), StopDistance);
        body.IsDucking = !Fires && (firingPlaces.IsCovered(runner.ID) ? firingPlaces.IsBehindCover(runner.ID) : HidesWithin > 0);
    }
}

/// <summary>Gives up the place that he has, so that another one is looked for.</summary>
internal sealed class LeavePlaceAction : NPCAction
{
    [Inject] private FiringPlaces firingPlaces = null!;

    public override void DoAction(NPCBehaviourController runner)
    {
        if (runner.IsFirstTick) firingPlaces.Leave(runner.ID);
    }
}

/// <summary>Ducks where he is, under fire.</summary>
internal sealed class DuckAction : NPCAction
{
    public override void DoAction(NPCBehaviourController runner)
    {
        runner.Controller.SetMovementPoint(null);
        runner.Controller.IsDucking = true;
    }
}

/// <summary>Asks about his place, which is looked for meanwhile.</summary>
internal abstract class PlaceDecision : NPCDecision
{
    [Inject] private FiringPlaces firingPlaces = null!;

    public NPCTargetType TargetType { get; init; } = NPCTargetType.Player;

    public sealed override bool GetDecision(NPCBehaviourController runner)
    {
        firingPlaces.Seek(runner, TargetType);
        return Ask(firingPlaces, runner.ID);
    }

    protected abstract bool Ask(FiringPlaces places, int fighter);
}

/// <summary>Whether there is a place to fire from to which he has not gone yet.</summary>
internal sealed class FindsPlaceDecision : PlaceDecision
{
    protected override bool Ask(FiringPlaces places, int fighter) => places.HasNew(fighter);
}

/// <summary>Whether his place hides him from his target.</summary>
internal sealed class IsCoveredDecision : NPCDecision
{
    [Inject] private FiringPlaces firingPlaces = null!;

    public override bool GetDecision(NPCBehaviourController runner) => firingPlaces.IsCovered(runner.ID);
}

/// <summary>Whether he goes after a target that has hidden. Of several most wait until it shows itself.</summary>
internal sealed class MayPursueDecision : PlaceDecision
{
    protected override bool Ask(FiringPlaces places, int fighter) => places.MayPursue(fighter);
}

/// <summary>Whether he is to go to the other side of his target, so that it has the squad on both.</summary>
internal sealed class MayCrossDecision : PlaceDecision
{
    protected override bool Ask(FiringPlaces places, int fighter) => places.MayCross(fighter);
}

/// <summary>Whether he is of those who have the other side of their target to themselves.</summary>
internal sealed class IsAcrossDecision : NPCDecision
{
    [Inject] private FiringPlaces firingPlaces = null!;

    public override bool GetDecision(NPCBehaviourController runner) => firingPlaces.IsAcross(runner.ID);
}

/// <summary>Whether the hero runs off. Whoever only steps out of his cover and back does not.</summary>
internal sealed class RunsOffDecision : NPCDecision
{
    private const float Run = 3;

    [Inject] private FiringPlaces firingPlaces = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(NPCBehaviourController runner)
        => playerManager.GetPlayerVelocity().Length() >= Run && !firingPlaces.HasSettled(runner.ID);
}

/// <summary>Whether so many of his mates have fallen that he draws back for a while.</summary>
internal sealed class LosesHeartDecision : NPCDecision
{
    [Inject] private FiringPlaces firingPlaces = null!;

    public override bool GetDecision(NPCBehaviourController runner) => firingPlaces.LosesHeart(runner.ID);
}
