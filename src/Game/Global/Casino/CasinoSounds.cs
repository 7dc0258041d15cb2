/*
 * Keeps the paths of the casino's sounds in one place, so that screens such as the card tables
 * name a constant and don't repeat the text.
 */
namespace Halyard.Game.Global.Casino;

public static class CasinoSounds
{
    public const string CoinWin = "Casino/CoinWin", Wrong = "Casino/SlotMachine/Wrong";
    public const string SlotBet = "Casino/SlotMachine/Bet", Spin = "Casino/SlotMachine/Spin", Roll = "Casino/SlotMachine/Roll",
        StopRoll = "Casino/SlotMachine/StopRoll";
    public const string CardBet = "Casino/Card/Bet", CardTouch = "Casino/Card/CardTouch";
    public const string DiceShake = "Casino/Dice/Shake", DiceThrow = "Casino/Dice/Throw", WheelTick = "Casino/Wheel/Tick";
}
