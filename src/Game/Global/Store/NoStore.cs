/*
 * Takes the place of the store screen where there are no products; its calls do nothing.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Store;

public sealed class NoStore : AbsentView, IIAPView
{
    public bool HasProducts => false;

    public void Open(IAPViewTab tab, Action? finishHandler, bool needCloseAfterBuying) { }

    public void SetFreeGemNotificationId(int id) { }
}
