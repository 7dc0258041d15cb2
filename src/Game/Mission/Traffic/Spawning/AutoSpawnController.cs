using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Runs its spawners in order, until one has spawned a vehicle.</summary>
[Singleton]
public sealed class AutoSpawnController : Component, IPostResolved
{
    private const float SpawnSeconds = 0.1f;

    /// <summary>
    /// How many points each spawner draws: many sectors have no lane, and most points are in view, in a junction or too near another car.
    /// </summary>
    private const int Draws = 12;

    private readonly SlowUpdateProc slowUpdateProc;
    [Inject] private BindoraContext context = null!;

    public AutoSpawnController() => slowUpdateProc = new(SpawnVehicle, SpawnSeconds);

    public required VehicleSpawner[] Spawners { get; init; }

    public bool IsSpawning { get; set; } = true;

    public void PostResolved()
    {
        foreach (var spawner in Spawners) context.InjectDependenciesTo(spawner);
    }

    protected override void OnStep() => slowUpdateProc.ProceedOnFixedUpdate();

    private void SpawnVehicle()
    {
        if (!IsSpawning) return;
        foreach (var spawner in Spawners)
            for (int draw = 0; draw < Draws; draw++)
                if (spawner.TrySpawn()) return;
    }
}
