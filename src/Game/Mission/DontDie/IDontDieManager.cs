using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.DontDie;

/// <summary>Offers to save somebody who would die now.</summary>
public interface IDontDieManager : IBean
{
    /// <summary>False if there is no offer; else it runs the action if the player declines.</summary>
    bool TrySavePlayer(Action noAction);

    bool TrySaveMate(Action yesAction, Action noAction);

    /// <summary>Whether the hero is invulnerable for a while.</summary>
    bool IsPlayerGodMode();

    bool IsMateGodMode();
}
