using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Things.Flocks;

/// <summary>Spawns a few flocks of gulls and fish in the active sectors, and removes those that leave them.</summary>
public sealed class FlockManager : HelperManager<FlockSpawn>
{
    private const float SpawnFlockTime = 1;

    /// <summary>Metres from the hero beyond which nobody sees a shoal through the water.</summary>
    private const float WaterSight = 75;

    private static readonly FlockKind[] Kinds
        = [FlockKind.Gulls, FlockKind.Gulls, FlockKind.Gulls, FlockKind.Gulls, FlockKind.Amber, FlockKind.Silver, FlockKind.Coral,
            FlockKind.Amber, FlockKind.Silver, FlockKind.Amber, FlockKind.Silver, FlockKind.Coral];

    private readonly SlowUpdateProc spawnFlockCheck;

    [Inject] private ISectorManager sectors = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQualityManager qualityManager = null!;

    public FlockManager() => spawnFlockCheck = new(SpawnFlock, SpawnFlockTime);

    public int RunningCount => Flocks.Count(flock => flock.CurrentState == FlockState.Run);

    internal Flock3D[] Flocks { get; private set; } = [];

    private RandomSource Random => field ??= World.RandomFor("Flocks");

    protected override void UpdateSectorContainersHandler()
    {
        foreach (var flock in Flocks) flock.Release();
        if (Flocks.Length == 0) Flocks = Array.ConvertAll(Kinds, kind => Object.AddChild("Flock").Add(new Flock3D(kind)));
        World.Preload.Models(Kinds.SelectMany(kind => kind.Models).Distinct());
    }

    protected override void OnFrame()
    {
        if (Flocks.Length == 0 || Clock.Delta == 0) return;
        spawnFlockCheck.ProceedOnFixedUpdate();
        var (position, velocity) = (playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity());
        foreach (var flock in Flocks)
        {
            flock.UpdateProcess(position, velocity);
            if (flock.CurrentState != FlockState.ReadyForSpawn && !IsWithinSight(flock.Prototype, flock.FlockWorldCenter, position)) flock.Release();
        }
    }

    private bool IsWithinSight(FlockPrototype prototype, Vector3 flock, Vector3 hero)
        => sectors.IsInActiveSector(flock) && (prototype == FlockPrototype.Bird || Vector3.Distance(flock, hero) < WaterSight);

    private void SpawnFlock()
    {
        if (!qualityManager.IsAnimalsSpawnEnabled()) return;
        var hero = playerManager.GetPlayerPosition();
        for (int i = 0; i < ActiveObjects.Count; i++)
        {
            var spawn = ActiveObjects[i];
            if (!IsWithinSight(spawn.FlockPrototype, spawn.ScareBound.Centre, hero)) continue;
            if (spawn.Occupied || (!spawn.SpawnInFrustum && cameraManager.IsInCameraFrustum(spawn.ScareBound.Centre))) continue;
            foreach (var flock in Flocks)
            {
                if (flock.CurrentState != FlockState.ReadyForSpawn || flock.Prototype != spawn.FlockPrototype) continue;
                flock.Spawn(spawn, Random);
                return;
            }
        }
    }
}
