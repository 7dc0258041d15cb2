using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Input;

/// <summary>Blocks a key while its button on the screen could not be pressed either.</summary>
public interface IInputGate : IBean
{
    /// <summary>Called when the key goes down. A blocked press stays blocked until the key is released.</summary>
    bool IsClosed(InputType type);
}
