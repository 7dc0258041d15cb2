using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Requests;

/// <summary>Sends requests to the game's server.</summary>
public interface IRequestManager : IBean
{
    /// <summary>Requests the server's time. Calls back on the main thread, at once or later, unless the context of the request has ended.</summary>
    void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType);
}
