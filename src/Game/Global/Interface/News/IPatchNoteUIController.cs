/*
 * Takes the wish to see a note's item in the shop.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

public interface IPatchNoteUIController : IUIController
{
    void ShowButtonClicked(string itemName);
}
