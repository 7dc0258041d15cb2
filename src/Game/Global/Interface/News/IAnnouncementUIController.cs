/*
 * Takes the player's two possible answers to the arena invitation.
 */
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.News;

public interface IAnnouncementUIController : IUIController
{
    void Confirm();

    void Cancel();
}
