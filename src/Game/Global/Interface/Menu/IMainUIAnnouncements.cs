/*
 * Lets other code put announcements into the main menu and take them out again by id.
 */
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Menu;

public interface IMainUIAnnouncements : IBean
{
    void AddAnnouncement(AnnouncementInfo info);

    void RemoveAnnouncement(int id);
}
