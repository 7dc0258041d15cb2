using Halyard.Engine.Maths;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>The sound of an engine: loops that cross-fade with its speed, and a single one for vehicles that pass by.</summary>
[Database("car-sounds", "CarEngineInfo")]
public sealed class CarSound : ContentInfo
{
    /// <summary>Volume below which a loop does not play.</summary>
    public float OptimisationLevel { get; init; } = 0.01f;

    /// <summary>Largest change of the audible engine speed in a second, as a fraction of its range.</summary>
    public float SmoothTransitionSpeed { get; init; } = 0.15f;

    public float PlayerVolume { get; init; } = 1;
    public float NonPlayerVolume { get; init; } = 1;
    public float NonPlayerPitch { get; init; } = 1;

    /// <summary>Largest number of loops at once; later ones take precedence.</summary>
    public int SoundLimit { get; init; } = 3;

    [SelectiveString("SoundTypes")]
    public string TrafficSound { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string StartupSound { get; init; } = "None";

    public Data[] Parts { get; init; } = [];

    /// <summary>One loop. Its curves run over the engine's speed, from 0 to 1.</summary>
    public readonly record struct Data([SelectiveString("SoundTypes")] string SoundName, Curve VolumeCurve, Curve PitchCurve);
}
