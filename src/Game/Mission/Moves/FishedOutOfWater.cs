using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.World.Water;

namespace Halyard.Game.Mission.Moves;

/// <summary>The hero can't swim yet. Whoever falls in is fished out and put down where he last stood dry.</summary>
[Singleton]
public sealed class FishedOutOfWater : PlayerActor, IStandIn, ISwimmingPlayerActor
{
    private const float SecondsInWater = 1.5f, NotePeriod = 0.5f;

    /// <summary>How much of him is under water while he floats, and how fast he rises to it.</summary>
    private const float Draught = 1.35f, FloatSpeed = 3;

    /// <summary>Metres below his feet where there has to be ground.</summary>
    private const float Footing = 1;

    private readonly SlowUpdateProc notes;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    private Vector3? dryPlace;
    private Vector3 lastDryPlace;
    private double endTime;

    public FishedOutOfWater() => notes = new(NoteDryPlace, NotePeriod);

    public override void Play()
    {
        Begin(currentActorProcessor);
        Take(playerManager.GetCurrentPlayerPresenter());
        endTime = Clock.Now + SecondsInWater;
        var place = playerManager.GetPlayerPosition();
        if (waterManager.GetWaterInteractionType(place, out float surface) == WaterInteractionType.None) return;
        new Splash(Effects, soundManager).Show(place, surface);
    }

    public override void ProcessFixedUpdate()
    {
        if (Presenter!.GetRigidbody() is { } body)
        {
            waterManager.GetWaterInteractionType(body.Transform.Position, out float surface);
            float lift = surface - Draught - body.Transform.Position.Y;
            body.Velocity = (body.Velocity * 0.9f).WithY(Math.Clamp(lift * 3, -FloatSpeed, FloatSpeed));
        }
        if (Clock.Now < endTime) return;
        TeleportPlayer(lastDryPlace, GetPlayerRotation(), true);
    }

    public override bool IsOnGround() => false;

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        Stop();
        defaultPlayerActor.Play();
        return defaultPlayerActor.TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override void PlayerResurrect() => TeleportPlayer(lastDryPlace, GetPlayerRotation(), true);

    protected override void OnStep() => notes.ProceedOnFixedUpdate();

    /// <summary>The last place but one: the very last may be a wall that he is about to fall off.</summary>
    private void NoteDryPlace()
    {
        if (!defaultPlayerActor.IsOnGround() || !defaultPlayerActor.GetPlayerPosition(out var place)) return;
        if (dryPlace is { } known && Vector3.Distance(place, known) < 1) return;
        // Whoever is put down above water would fall in again and again.
        if (!World.Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 1 + Footing, MissionLayers.Ground(World.Layers)).Found) return;
        (lastDryPlace, dryPlace) = (dryPlace ?? place, place);
    }
}
