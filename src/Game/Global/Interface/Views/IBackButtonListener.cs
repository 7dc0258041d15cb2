namespace Halyard.Game.Global.Interface.Views;

public interface IBackButtonListener
{
    /// <param name="isSceneContext">Whether a mission is loaded.</param>
    void BackButtonClicked(bool isSceneContext);
}
