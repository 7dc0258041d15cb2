/*
 * Walks the hero to a given point and then returns him to the mode on foot. Play takes a complex
 * body, hands it to the GuidedWalk and sets a deadline; each physics step moves him on until he is
 * near enough or time is up. Every way out stops this mode before the next one plays.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.GoToPoint;

/// <summary>The control mode for walking to a position in a scene of the story. It ends by a timeout in any case.</summary>
[Singleton]
public sealed class GoToPointPlayerActor : PlayerActor, IGoToPointPlayerActor, IAvailableToDefaultActor, IPostResolved
{
    private const float WalkInput = 0.45f, StopChasingDistance = 0.3f;

    /// <summary>Pace in metres a second by which the time limit of a walk is reckoned, and the seconds that are added to it.</summary>
    private const float SlowestWalk = 0.7f, Patience = 6;

    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    private GuidedWalk walk = null!;
    private Transform? targetPoint;
    private double giveUpTime;

    private Transform Place => Presenter!.GetTransform();

    /// <summary>
    /// One walk object serves all walks, and needs its dependencies before the first Play.
    /// </summary>
    public void PostResolved() => walk = context.InjectDependenciesTo(new GuidedWalk());

    public override void Play() => throw new NotSupportedException("There must be a point to go to.");

    public void Play(Transform point)
    {
        Begin(currentActorProcessor);
        var body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        targetPoint = point;
        walk.Begin(body);
        body.GetAnimator().Pull(PlayerAnimationsContainer.ResetHash);
        // For a point 7 metres off in a straight line: 7 / 0.7 + 6 = 16 seconds.
        giveUpTime = Clock.Now + Vector3.Distance(point.Position, Place.Position) / SlowestWalk + Patience;
    }

    public override void ProcessFixedUpdate()
    {
        var destination = targetPoint!.Position;
        walk.Step(destination, WalkInput);
        // Height is left out of the distance. The point is read anew each step, so one that moves
        // is followed, though the deadline stays.
        if (Vector3.Distance(destination.Flat(), Place.Position.Flat()) < StopChasingDistance || Clock.Now > giveUpTime) SetupDefaultActor();
    }

    public void SetupDefaultActor()
    {
        // Must come first, as the processor throws when a mode starts before the current one has
        // stopped.
        Stop();
        defaultPlayerActor.Play();
    }

    public override bool IsOnGround() => walk.IsOnGround;

    public override void PlayerDie()
    {
        Stop();
        ragdollPlayerActor.Play();
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        SetupDefaultActor();
        return defaultPlayerActor.TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override void OnQuestRestart()
    {
        // Without this check, a walk long over would start the mode on foot while another mode
        // still runs.
        if (!IsStopped()) SetupDefaultActor();
    }

    protected override void Stop()
    {
        // Switches off the sensors and the walkway agent that the walk has switched on, and does
        // nothing if none is under way.
        walk.End();
        base.Stop();
    }
}
