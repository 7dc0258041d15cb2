/*
 * Passes a body type entry to the customization screen for display.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Customization;

public interface ICustomizationUIView : IView
{
    void UpdateView(BodyTypeEntry entry);
}
