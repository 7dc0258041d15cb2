namespace Halyard.Game.Global.Interface.Menu;

public enum ToolbarType
{
    Default = 0,

    /// <summary>While the player prepares for a quest: without buttons that lead elsewhere.</summary>
    QuestPreparation = 1,
}
