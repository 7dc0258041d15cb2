/*
 * Passes the two answers of the arena invitation on to the manager, which decides whether they
 * count yet.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

public sealed class AnnouncementUiController : BaseUIController, IAnnouncementUIController
{
    [Inject] private IAnnouncementManager announcementManager = null!;

    public void Confirm() => announcementManager.OpenArenaScene();

    public void Cancel() => announcementManager.CancelArenaAnnouncement();
}
