namespace Halyard.Game.Global.Sound.Radio;

public enum RadioType
{
    None = 0,

    /// <summary>Music, which goes on while nobody listens.</summary>
    Radio = 1,

    /// <summary>Short calls, as in police cars.</summary>
    RadioSet = 2,
}
