using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Police;

public interface IBattlefieldManager : IBean
{
    void ResetAllBattlefields();
}
