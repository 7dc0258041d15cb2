namespace Halyard.Game.Mission.Player;

public enum PlayerGameCondition
{
    Alive = 0,
    Dead = 1,
    Arrested = 2,

    /// <summary>Lasts from the arrest until the door of the jail falls shut.</summary>
    Arresting = 3,
}
