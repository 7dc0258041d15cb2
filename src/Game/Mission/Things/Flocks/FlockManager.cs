/*
 * Keeps a fixed set of flocks, built once from Kinds and then reused. Each frame the slow check
 * may first give waiting flocks a spawn; then each flock is moved by the positions of hero and
 * camera, and released if it is out of sight. FindNearest and the release share IsWithinSight, so
 * a spawn is chosen only where the same rule would let a flock stay. An update of the sector
 * containers releases them all, and a later check places them anew.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Things.Flocks;

/// <summary>Spawns a few flocks of gulls and fish in the active sectors, and removes those that leave them.</summary>
public sealed class FlockManager : HelperManager<FlockSpawn>
{
    private const float SpawnFlockTime = 1;

    /// <summary>Metres from the hero beyond which nobody sees a shoal through the water.</summary>
    private const float WaterSight = 45;

    /// <summary>
    /// One flock is made for each entry, so repeats set the mix: four of gulls, three each of amber
    /// and silver, two of coral. Earlier entries choose their spawns first.
    /// </summary>
    private static readonly FlockKind[] Kinds
        = [FlockKind.Gulls, FlockKind.Gulls, FlockKind.Gulls, FlockKind.Gulls, FlockKind.Amber, FlockKind.Silver, FlockKind.Coral,
            FlockKind.Amber, FlockKind.Silver, FlockKind.Amber, FlockKind.Silver, FlockKind.Coral];

    private readonly SlowUpdateProc spawnFlockCheck;

    [Inject] private ISectorManager sectors = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    public FlockManager() => spawnFlockCheck = new(SpawnFlock, SpawnFlockTime);

    public int RunningCount => Flocks.Count(flock => flock.CurrentState == FlockState.Run);

    internal Flock3D[] Flocks { get; private set; } = [];

    private RandomSource Random => field ??= World.RandomFor("Flocks");

    protected override void UpdateSectorContainersHandler()
    {
        // Does nothing on the first call, when the array is still empty; later calls keep the same
        // twelve flocks.
        foreach (var flock in Flocks) flock.Release();
        if (Flocks.Length == 0) Flocks = Array.ConvertAll(Kinds, kind => Object.AddChild("Flock").Add(new Flock3D(kind)));
        World.Preload.Models(Kinds.SelectMany(kind => kind.Models).Distinct());
    }

    protected override void OnFrame()
    {
        if (Flocks.Length == 0 || Clock.Delta == 0) return;
        spawnFlockCheck.ProceedOnFixedUpdate();
        var (position, velocity, eye) = (playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity(), cameraManager.GetGameCameraPosition());
        bool isEyeInAir = !waterManager.IsInWater(eye);
        foreach (var flock in Flocks)
        {
            flock.IsSeenFromAir = isEyeInAir;
            // Read before the update, which may change the state, so that the wings sound once on
            // the change from Idle to Run and not in each frame of flight.
            bool rested = flock.CurrentState == FlockState.Idle;
            flock.UpdateProcess(position, velocity, eye);
            if (rested && flock is { CurrentState: FlockState.Run, Prototype: FlockPrototype.Bird })
                soundManager.Play(SoundType.Wings, flock.FlockWorldCenter, 0);
            if (flock.CurrentState != FlockState.ReadyForSpawn && !IsWithinSight(flock.Prototype, flock.FlockWorldCenter, position)) flock.Release();
        }
    }

    /// <summary>
    /// Birds need only an active sector. Fish must also be nearer than WaterSight: a shoal at 44
    /// metres stays, one at 45 goes.
    /// </summary>
    private bool IsWithinSight(FlockPrototype prototype, Vector3 flock, Vector3 hero)
        => sectors.IsInActiveSector(flock) && (prototype == FlockPrototype.Bird || Vector3.Distance(flock, hero) < WaterSight);

    private void SpawnFlock()
    {
        // Holds back new flocks only; those already out go on until they are released.
        if (!qualityManager.IsAnimalsSpawnEnabled()) return;
        var hero = playerManager.GetPlayerPosition();
        foreach (var flock in Flocks)
            if (flock.CurrentState == FlockState.ReadyForSpawn && FindNearest(flock.Prototype, hero) is { } spawn) flock.Spawn(spawn, Random);
    }

    private FlockSpawn? FindNearest(FlockPrototype prototype, Vector3 hero)
    {
        var (nearest, least) = (default(FlockSpawn), float.PositiveInfinity);
        for (int i = 0; i < ActiveObjects.Count; i++)
        {
            var (spawn, away) = (ActiveObjects[i], Vector3.Distance(ActiveObjects[i].ScareBound.Centre, hero));
            // With free spawns at 30, 20 and 20 metres the second wins, as an equal distance does
            // not replace it.
            if (spawn.Occupied || spawn.FlockPrototype != prototype || away >= least || !IsWithinSight(prototype, spawn.ScareBound.Centre, hero)) continue;
            if (spawn.SpawnInFrustum || !cameraManager.IsInCameraFrustum(spawn.ScareBound.Centre)) (nearest, least) = (spawn, away);
        }
        return nearest;
    }
}
