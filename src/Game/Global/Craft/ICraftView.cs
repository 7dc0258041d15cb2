using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Craft;

/// <summary>The workshop screen.</summary>
public interface ICraftView : IView
{
    /// <summary>Opens it at the recipe of an item; at the first one if nothing makes that item.</summary>
    void OpenCraftItem(string itemName);
}
