namespace Halyard.Game.Content;

/// <summary>A sound that the game knows by name. Its recordings and its kind stand in the sound library under the same name.</summary>
[Database("sounds", "SoundTypes")]
public sealed class SoundInfo : ContentInfo
{
    /// <summary>Each playback begins somewhere in the first half, so that ten engines never hum in step.</summary>
    public bool UseRandomSoundInterval { get; init; }
}
