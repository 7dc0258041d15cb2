namespace Halyard.Game.Content;

public enum RadioType
{
    None = 0,

    /// <summary>Music, which goes on while nobody listens.</summary>
    Radio = 1,

    /// <summary>Short calls, as in police cars.</summary>
    RadioSet = 2,
}
