using Halyard.Engine.Maths;

namespace Halyard.Game.Global.Casino.Dices;

/// <summary>The dice of one game of dice poker, without money or pace.</summary>
/// <param name="enemyLoseChance">How often the player's second roll shows only high faces, and the opponent's does not.</param>
public sealed class DiceRound(RandomSource random, float enemyLoseChance)
{
    public const int DiceCount = 5, Faces = 6;

    private const int LowestHighFace = 4;

    public int[] PlayerDices { get; } = new int[DiceCount];
    public int[] EnemyDices { get; } = new int[DiceCount];

    /// <summary>The first roll of one side, which is fair.</summary>
    public void Roll(bool isPlayer)
    {
        int[] dices = isPlayer ? PlayerDices : EnemyDices;
        for (int i = 0; i < DiceCount; i++) dices[i] = random.Range(1, Faces + 1);
    }

    public void RollDiceWithChance(bool isPlayer, bool[] marks)
    {
        int[] dices = isPlayer ? PlayerDices : EnemyDices;
        int lowest = random.Chance(enemyLoseChance) == isPlayer ? LowestHighFace : 1;
        for (int i = 0; i < DiceCount; i++)
            if (marks[i]) dices[i] = random.Range(lowest, Faces + 1);
    }
}
