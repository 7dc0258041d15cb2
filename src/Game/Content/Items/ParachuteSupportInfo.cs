namespace Halyard.Game.Content;

public sealed class ParachuteSupportInfo : SupportItemInfo
{
    public ParachuteControlType ParachuteType { get; init; }
    public float GlideSpeed { get; init; }
    /// <summary>Sink rate in metres a second without input.</summary>
    public float SinkSpeed { get; init; }

    /// <summary>Sink rate in metres a second of a full dive.</summary>
    public float DiveSpeed { get; init; }

    /// <summary>Height in metres of the pivot, about which he swings, above his feet.</summary>
    public float RotationOffset { get; init; }
    public float PitchCoefficient { get; init; }
    public Key<SoundInfo> OpenSound { get; init; }
    public Key<SoundInfo> AmbientSound { get; init; }
    public Key<SoundInfo> EngineSound { get; init; }
}
