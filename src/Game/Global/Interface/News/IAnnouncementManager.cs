using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

/// <summary>Invites the player to the arena.</summary>
public interface IAnnouncementManager : IBean
{
    void CheckArenaAnnouncement();

    void OpenArenaScene();

    void CancelArenaAnnouncement();
}

public interface IAnnouncementUIController : IUIController
{
    void Confirm();

    void Cancel();
}

public interface IAnnouncementView : IView
{
    void OpenAndShowBonus(bool showBonus);
}
