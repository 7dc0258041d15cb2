using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

public interface IMessageView : IView
{
    /// <param name="text">Shown as it is.</param>
    /// <param name="font">Name of a face; the usual one without it.</param>
    void OpenWithMessage(string text, string? font = null);
}
