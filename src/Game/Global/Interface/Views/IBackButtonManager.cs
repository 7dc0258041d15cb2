/*
 * Receives back button clicks and the panel manager, which PanelManager hands over in
 * PostResolved.
 */
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Views;

public interface IBackButtonManager : IBean
{
    void BackButtonClicked();

    void PanelManagerResolved(IPanelManager panelManager);
}
