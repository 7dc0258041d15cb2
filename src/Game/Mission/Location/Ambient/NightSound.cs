using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>Replaces an ambient sound after sunset.</summary>
public readonly record struct NightSound([SelectiveString("SoundTypes")] string ByDay, [SelectiveString("SoundTypes")] string ByNight);
