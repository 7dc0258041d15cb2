using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Performance;

/// <summary>A quality preset. The record's name is the key of its title; their order, from weak machines to strong ones, is their index.</summary>
[Database("quality", "QualityConfig")]
public sealed class QualityConfig : ContentInfo
{
    /// <summary>Index of the renderer's quality level.</summary>
    [MinMaxRange(0, 3)]
    public required int EngineQualitySettingsIndex { get; init; }

    public required string AnalyticKey { get; init; }

    /// <summary>The camera's far plane in metres.</summary>
    public float FarClipPlane { get; init; } = 200;

    public int MaxParkingCarCount { get; init; } = 5;
    public int MaxMovingCarCount { get; init; } = 5;
    public RangedInt MaxNpcInCar { get; init; } = new(1, 2);
    public int MaxNpcCount { get; init; } = 10;
    public int MaxPseudoActivityWeight { get; init; } = 20;

    /// <summary>Whether machines with less than 2 GB of memory may use it.</summary>
    public bool IsAvailableWithLowMemory { get; init; }

    public bool SpawnAnimals { get; init; }
    public bool UseLowWheelUpdate { get; init; }

    public string TitleKey => GetName();
}
