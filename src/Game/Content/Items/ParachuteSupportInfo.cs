namespace Halyard.Game.Content;

public sealed class ParachuteSupportInfo : SupportItemInfo
{
    public ParachuteControlType ParachuteType { get; init; }
    public float GlideSpeed { get; init; }
    /// <summary>Metres a second downward with his hands off the lines.</summary>
    public float SinkSpeed { get; init; }

    /// <summary>Metres from his feet up to the point from which he swings.</summary>
    public float RotationOffset { get; init; }
    public float PitchCoefficient { get; init; }
    public Key<SoundInfo> OpenSound { get; init; }
    public Key<SoundInfo> AmbientSound { get; init; }
    public Key<SoundInfo> EngineSound { get; init; }
}
