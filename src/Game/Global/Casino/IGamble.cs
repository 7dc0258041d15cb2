using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Casino;

public enum GambleType { SlotMachine = 0, BlackJack = 1, Poker = 2, WheelOfFortune = 3, DicesPoker = 4 }

/// <summary>One game of the casino.</summary>
public interface IGamble : IBean
{
    GambleType GetGambleType();

    void StartGambling(bool startedFromGamblesView);
}
