using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>The default ambient sound of a location. It is named like the location, with "/Ambient" behind.</summary>
[Database("ambients", "LocationAmbient")]
public sealed class LocationAmbient : ContentInfo
{
    [SelectiveString("SoundTypes")]
    public string UnderwaterSound { get; init; } = "";

    /// <summary>Replaces all others over open water; without it the shore is heard there.</summary>
    [SelectiveString("SoundTypes")]
    public string WaterSound { get; init; } = "";

    /// <summary>Replaces it for who flies over the water.</summary>
    [SelectiveString("SoundTypes")]
    public string HeightSound { get; init; } = "";

    /// <summary>Replaces all others where the sea runs up a beach.</summary>
    [SelectiveString("SoundTypes")]
    public string ShoreSound { get; init; } = "";

    /// <summary>The spaces with a sound of their own. The first one around the player counts.</summary>
    public BoundSound[] BoundSoundList { get; init; } = [];

    public PointSound[] PointSoundList { get; init; } = [];

    public NightSound[] NightSoundList { get; init; } = [];

    /// <summary>Bells that strike the hour.</summary>
    public PointSound[] Bells { get; init; } = [];

    /// <summary>Seconds from one look to the next.</summary>
    public float UpdateAmbientTime { get; init; } = 4;
}
