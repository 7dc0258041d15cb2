/*
 * Lets the manager open the invitation with or without its bonus.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

public interface IAnnouncementView : IView
{
    void OpenAndShowBonus(bool showBonus);
}
