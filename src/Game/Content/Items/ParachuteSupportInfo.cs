namespace Halyard.Game.Content;

public sealed class ParachuteSupportInfo : SupportItemInfo
{
    public ParachuteControlType ParachuteType { get; init; }
    public float GlideSpeed { get; init; }
    public float RotationOffset { get; init; }
    public float PitchCoefficient { get; init; }
    public Key<SoundInfo> OpenSound { get; init; }
    public Key<SoundInfo> AmbientSound { get; init; }
    public Key<SoundInfo> EngineSound { get; init; }
}
