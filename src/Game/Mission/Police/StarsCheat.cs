/*
 * Raises the wanted level by committing crimes at the player's position until one more star shows,
 * or clears the points if any word is given, and answers with the resulting star count.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

internal sealed class StarsCheat() : Cheat("stars", "[reset]: one wanted star more, or none at all")
{
    /// <summary>
    /// Bounds the loop, which would otherwise never end when crimes add no stars.
    /// </summary>
    private const int MostCrimes = 100;
    private const Criminal Crime = Criminal.KillCar;

    protected override string Do(CommandWords words)
    {
        var police = Find<IPoliceManager>();
        if (words.Count > 0) police.ResetCriminalPoints(sendStatistics: false, setCooldown: false);
        else
        {
            // At the maximum this equals the current count, so no crime is committed.
            int wanted = Math.Min(police.CurrentCriminalStars() + 1, police.MaxCriminalStars());
            // While the stars are frozen no crime helps.
            for (int crime = 0; crime < MostCrimes && police.CurrentCriminalStars() < wanted; crime++)
                police.PlayerCreateCriminal(Crime, -1, Find<IPlayerManager>().GetPlayerPosition());
        }
        return $"{police.CurrentCriminalStars()}";
    }
}
