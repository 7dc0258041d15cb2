using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Loading;

/// <summary>
/// The screen that covers a load. The scene service opens it; whoever makes the loaded place ready for the player closes it.
/// </summary>
public interface ILoadingUIController : IBean, IEventController<LoadingEvent, LoadingEventParameters>
{
    bool IsOpened { get; }

    void OpenLoading();

    /// <summary>It closes as soon as all that is being preloaded is ready.</summary>
    void CloseLoading();
}
