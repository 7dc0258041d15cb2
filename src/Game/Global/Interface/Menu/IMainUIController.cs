using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Menu;

public interface IMainUIController : IUIController
{
    /// <summary>Asks whether to quit the game.</summary>
    void Exit();

    void RestartCurrentQuest();

    void AbortCurrentQuest();

    /// <summary>Shows whether income waits in one of the player's properties.</summary>
    void SetPropertyIconState(bool isShown);
}
