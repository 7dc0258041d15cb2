namespace Halyard.Game.Mission.Player;

public enum DieMode
{
    /// <summary>Shows a dark screen and a wait.</summary>
    Slow = 0,

    /// <summary>He is back in the next physics step.</summary>
    Fast = 10,

    /// <summary>He lies where he fell, in full light, until somebody calls <see cref="IPlayerManager.Resurrect"/>.</summary>
    Lying = 20,
}
