namespace Halyard.Game.Content;

public enum RadioType
{
    None = 0,

    /// <summary>Music stations, which play on while nobody listens.</summary>
    Radio = 1,

    /// <summary>Short radio calls, as in police cars.</summary>
    RadioSet = 2,
}
