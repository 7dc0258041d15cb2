using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A dialog with a question and two answers. Closed by code, it runs neither action.</summary>
public interface IYesNoView : IView, IBackButtonListener
{
    void OpenWithSpecificConfig(YesNoViewConfig config);

    void OpenWithStandardConfig(string message, Action? yes, Action? no);

    /// <summary>Closes the dialog if it still asks this question, and not the next one.</summary>
    void Withdraw(YesNoViewConfig question);
}
