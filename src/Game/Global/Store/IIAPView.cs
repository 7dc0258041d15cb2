using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

public enum IAPViewTab { Credits = 0, Gems = 100, Packages = 200 }

public interface IIAPView : IView
{
    /// <summary>False while there is nothing to buy.</summary>
    bool HasProducts { get; }

    /// <param name="finishHandler">Called once, when the screen closes.</param>
    void Open(IAPViewTab tab, Action? finishHandler, bool needCloseAfterBuying);

    /// <summary>The notice of the strip that the screen takes away when it changes its tab.</summary>
    void SetFreeGemNotificationId(int id);
}
