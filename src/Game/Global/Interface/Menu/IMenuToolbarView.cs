using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Menu;

public enum ToolbarType
{
    Default = 0,

    /// <summary>The player gets ready for a quest and can't walk away through the bar.</summary>
    QuestPreparation = 1,
}

public interface IMenuToolbarView : IView
{
    void Open(ToolbarType type);

    /// <summary>Whether the way back to the main menu is open.</summary>
    void SetGoToMenuButtonStatus(bool isOpen);

    /// <summary>Shows what the player owns, on screens that leave room for it.</summary>
    void ShowPurse(bool isShown);
}
