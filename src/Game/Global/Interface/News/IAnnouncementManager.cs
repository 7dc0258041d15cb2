using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.News;

/// <summary>Invites the player to the arena.</summary>
public interface IAnnouncementManager : IBean
{
    void CheckArenaAnnouncement();

    void OpenArenaScene();

    void CancelArenaAnnouncement();
}
