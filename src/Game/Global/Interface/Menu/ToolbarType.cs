namespace Halyard.Game.Global.Interface.Menu;

public enum ToolbarType
{
    Default = 0,

    /// <summary>The player gets ready for a quest and can't walk away through the bar.</summary>
    QuestPreparation = 1,
}
