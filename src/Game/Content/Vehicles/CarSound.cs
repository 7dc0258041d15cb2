using Halyard.Engine.Maths;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>What an engine sounds like: loops that hand over to each other as it turns faster, and a single one for those who pass by.</summary>
[Database("car-sounds", "CarEngineInfo")]
public sealed class CarSound : ContentInfo
{
    /// <summary>What is quieter does not play at all.</summary>
    public float OptimisationLevel { get; init; } = 0.01f;

    /// <summary>By how much of its whole range the engine is heard to speed up in a second.</summary>
    public float SmoothTransitionSpeed { get; init; } = 0.15f;

    public float PlayerVolume { get; init; } = 1;
    public float NonPlayerVolume { get; init; } = 1;
    public float NonPlayerPitch { get; init; } = 1;

    /// <summary>So many parts play at once; the later ones come first.</summary>
    public int SoundLimit { get; init; } = 3;

    [SelectiveString("SoundTypes")]
    public string TrafficSound { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string StartupSound { get; init; } = "None";

    public Data[] Parts { get; init; } = [];

    /// <summary>One loop. Its curves run over the engine's speed, from 0 to 1.</summary>
    public readonly record struct Data([SelectiveString("SoundTypes")] string SoundName, Curve VolumeCurve, Curve PitchCurve);
}
