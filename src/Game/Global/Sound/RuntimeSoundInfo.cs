using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound;

/// <summary>What one playback plays: one of the recordings, and how sounds of its kind are heard.</summary>
public readonly record struct RuntimeSoundInfo(SoundClip Clip, SoundCategory Category, bool Loops, bool UseRandomSoundInterval, SoundSet? Afar);
