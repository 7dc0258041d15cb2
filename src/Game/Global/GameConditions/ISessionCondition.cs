using Halyard.Game.Bindora;

namespace Halyard.Game.Global.GameConditions;

public interface ISessionCondition : IBean
{
    /// <summary>The game runs for the first time on this machine.</summary>
    bool isFirstSession();
}
