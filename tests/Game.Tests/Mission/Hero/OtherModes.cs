/*
 * Takes the place of the plain, free-fall, parachute and go-to-car modes at once, so that a test
 * can read from Starts which overload of Play was called and with what. Both overloads go through
 * Start; the remaining members give fixed answers or do nothing, save for the teleport.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Stands for the control modes that others build, and writes down how it is started.</summary>
internal sealed class OtherModes : PlayerActor, IFreeFallPlayerActor, IParachutePlayerActor, IGoToCarPlayerActor
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public List<string> Starts { get; } = [];

    public override void Play() => Start("plain");

    /// <summary>
    /// Play(7, true) leaves "car 7 True".
    /// </summary>
    public void Play(int vehicleId, bool isForceTeleport) => Start($"car {vehicleId} {isForceTeleport}");

    public ParachuteSupportInfo? GetCurrentParachute() => null;

    public void StartImpactLanding() { }

    public override bool IsOnGround() => false;

    /// <summary>
    /// The force flag goes no further, so both its values move him alike.
    /// </summary>
    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport) => PlayerActorUtils.TeleportPlayer(Presenter, pos, rot);

    /// <summary>
    /// The text is added last, so a start that throws on the way leaves none.
    /// </summary>
    private void Start(string how)
    {
        Begin(currentActorProcessor);
        Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        Starts.Add(how);
    }
}
