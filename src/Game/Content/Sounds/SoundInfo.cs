namespace Halyard.Game.Content;

/// <summary>A sound that records and code refer to. Its files and category are in the sound library under the same name.</summary>
[Database("sounds", "SoundTypes")]
public sealed class SoundInfo : ContentInfo
{
    /// <summary>Starts each playback at a random position in the first half, so that ten engines never run in sync.</summary>
    public bool UseRandomSoundInterval { get; init; }
}
