namespace Halyard.Game.Mission.Player;

public enum DieMode
{
    /// <summary>Shows a dark screen and a wait.</summary>
    Slow = 0,

    /// <summary>Back in the next step.</summary>
    Fast = 10,
}
