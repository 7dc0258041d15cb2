using Halyard.Game.Bindora;

namespace Halyard.Game.Global.GameConditions;

public interface ISessionCondition : IBean
{
    /// <summary>Whether this is the first run of the game on this machine.</summary>
    bool isFirstSession();
}
