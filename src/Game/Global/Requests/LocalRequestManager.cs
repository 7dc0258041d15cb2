using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Requests;

/// <summary>Plays the server without a network: its time is that of the device.</summary>
[Singleton]
public sealed class LocalRequestManager : Component, IRequestManager
{
    public void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType)
        => callback(new(200, DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()));
}
