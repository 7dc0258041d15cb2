/*
 * Holds the player at a given place for a fixed time and then calls back. Play with its arguments
 * takes over his body, places it and notes the callback and the end time. ProcessFixedUpdate waits
 * for that time and hands him to the default actor. It relies on that Play, as release is null
 * before.
 */
using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity;

/// <summary>There is no way to break out yet, so he sits out a moment where he was put.</summary>
[Singleton]
public sealed class ShortSentence : PlayerActor, IStandIn, IPrisonerPlayerActor
{
    public const double Seconds = 3;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private Action? release;
    private double endTime;

    public override void Play() => throw new NotSupportedException("Nobody is locked up without a way out.");

    public void Play(Action onJailExit, Vector3 position, Quaternion rotation)
    {
        Begin(currentActorProcessor);
        var body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        ModelUtils.TogglePlayerComponentsOnPresenter(body, enable: false, toggleModel: false);
        PlayerActorUtils.TeleportPlayer(body, position, rotation);
        commonGameView.Open();
        (release, endTime) = (onJailExit, Clock.Now + Seconds);
    }

    public override void ProcessFixedUpdate()
    {
        if (Clock.Now < endTime) return;
        // The default actor plays before the callback runs, and nothing follows the callback, so
        // whatever it starts is not undone here. A sentence begun at 100 ends in the first step at
        // 103 or later.
        Stop();
        defaultPlayerActor.Play();
        release!();
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport) => false;
}
