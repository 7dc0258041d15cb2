using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Requests;

/// <summary>Questions to the game's server.</summary>
public interface IRequestManager : IBean
{
    /// <summary>Answers on the main thread, at once or later; not any more if the context of the question has ended.</summary>
    void GetServerTimeRequest(Action<GetTimeResponse> callback, EventContextType contextType);
}
