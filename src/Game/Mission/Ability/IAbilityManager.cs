using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Ability;

public interface IAbilityManager : IBean
{
    /// <summary>No ability in use needs the hands.</summary>
    bool IsCanShot();
}
