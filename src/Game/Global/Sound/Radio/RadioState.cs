namespace Halyard.Game.Global.Sound.Radio;

internal enum RadioState
{
    Disabled,

    /// <summary>Switched on, but the station has nothing to play.</summary>
    Stop,

    Play,
    Pause,
}
