using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Craft;

/// <summary>The workshop screen.</summary>
public interface ICraftView : IView
{
    /// <summary>Opens the screen at the recipe of an item; at the first one if there is none.</summary>
    void OpenCraftItem(string itemName);
}
