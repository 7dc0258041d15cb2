using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Dialogs;

public interface IMessageView : IView
{
    /// <param name="text">Shown as it is.</param>
    /// <param name="font">Name of a face; the usual one without it.</param>
    void OpenWithMessage(string text, string? font = null);
}

internal static class MessageViews
{
    /// <summary>The message view of the canvas that the player sees: the menu and each mission have their own.</summary>
    public static IMessageView? FindShownMessageView(this BindoraContext context)
        => context.GetBeans<IMessageView>().FirstOrDefault(view => view.GetViewObject()?.FindUpwards<Canvas>() is { IsRunning: true });
}
