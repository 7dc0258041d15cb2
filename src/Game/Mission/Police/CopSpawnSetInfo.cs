using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Traffic;

namespace Halyard.Game.Mission.Police;

/// <summary>The police forces for a number of stars, and for all higher ones without a set of their own. Delays are in seconds.</summary>
[Database("police-sets", "CopAlarmLevel")]
public sealed class CopSpawnSetInfo : ContentInfo
{
    [MinMaxRange(0, 5)]
    public required int Stars { get; init; }

    /// <summary>How likely a new car or walker is one of the police.</summary>
    [MinMaxRange(0, 1)]
    public float SpawnCopChance { get; init; }

    public Key<CarForSpawn>[] SpawnCars { get; init; } = [];
    public Key<NPCInfo>[] SpawnPedestrians { get; init; } = [];

    /// <summary>Number of constables who give chase at once, on foot and in cars.</summary>
    public int SmartCopMaxCount { get; init; }

    public Key<CarForSpawn>[] SpawnHelicopters { get; init; } = [];
    public int HelicoptersMaxCount { get; init; }
    public float HelicopterSpawnDelay { get; init; } = 60;

    public Key<CarForSpawn>[] SpawnTanks { get; init; } = [];
    public int TanksMaxCount { get; init; }
    public float TankSpawnDelay { get; init; } = 40;

    public Key<TransformerInfo>[] SpawnTransformers { get; init; } = [];
    public int TransformersMaxCount { get; init; }
    public float TransformersSpawnDelay { get; init; } = 40;
}
