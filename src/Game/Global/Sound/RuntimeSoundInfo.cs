using Halyard.Engine.Sound;

namespace Halyard.Game.Global.Sound;

/// <summary>The clip and the settings of one playback.</summary>
public readonly record struct RuntimeSoundInfo(SoundClip Clip, SoundCategory Category, bool Loops, bool UseRandomSoundInterval, SoundSet? Afar);
