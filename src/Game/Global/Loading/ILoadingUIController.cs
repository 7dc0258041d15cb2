using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Loading;

/// <summary>The loading screen. The scene service opens it; whoever prepares the loaded place for the player closes it.</summary>
public interface ILoadingUIController : IBean, IEventController<LoadingEvent, LoadingEventParameters>
{
    bool IsOpened { get; }

    void OpenLoading();

    /// <summary>Closes the screen as soon as all preloading is done.</summary>
    void CloseLoading();
}
