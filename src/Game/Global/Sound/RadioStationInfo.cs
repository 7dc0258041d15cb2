using Halyard.Game.Content;

namespace Halyard.Game.Global.Sound;

public sealed class RadioStationInfo : ContentInfo
{
    public RadioType TypeOfRadio { get; init; }

    /// <summary>Name of an icon.</summary>
    public string LogoSprite { get; init; } = "";

    /// <summary>Titles, in the order in which they are played.</summary>
    public string[] Tracks { get; init; } = [];
}
