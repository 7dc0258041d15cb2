using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Input;

/// <summary>Holds a key back while its button on the screen could not be pressed either.</summary>
public interface IInputGate : IBean
{
    /// <summary>Asked when the key goes down. A press that is refused stays so until the key is let go.</summary>
    bool IsClosed(InputType type);
}
