/*
 * Turns the words of the console command "range" into calls on the bench: it reports the result,
 * stops, sets a stat's level or fires a weapon. Firing goes through distance, weapon, reset and
 * start in that order.
 */
using Halyard.Engine.Development;
using Halyard.Game.Content;

namespace Halyard.Game.Launch.Previews.ShootingRange;

/// <summary>Controls the measuring bench of the shooting range. The results are in the state's "range".</summary>
internal sealed class RangeCommand(ShootingRangeManager range, IDatabaseManager databaseManager)
    : Command("range", "WEAPON [SECONDS | clip] [METRES] | level STAT LEVEL | stop: fires from the bench; without words, the result")
{
    public override string Run(CommandWords words)
    {
        if (words.Count == 0) return $"{range.GetResultedDamage():0.#} damage, {range.GetResultedShootCount()} hits, {range.GetShootTime():0.##} s";
        if (words[0] == "stop") range.StopShoot();
        else if (words[0] == "level") range.SetStatLevel(words[1], (int)words.Number(2));
        else Fire(words);
        return "";
    }

    private void Fire(CommandWords words)
    {
        var weapon = databaseManager.FindInfo<IInfo>(words[0]) as IWeapon ?? throw new CommandException($"There is no weapon \"{words[0]}\".");
        // Metres are the third word, 10 if left out. "NAME 5 20" fires for 5 seconds from 20
        // metres.
        range.SetRange(words.Number(2, 10));
        if (!range.SetCurrentWeapon(weapon)) throw new CommandException($"Uncalculated weapon {words[0]}");
        // Must come before the start, because it clears the start time.
        range.ResetResult();
        bool oneClip = words.Count > 1 && words[1] == "clip";
        range.StartShoot(oneClip ? null : words.Number(1, 10), oneClip);
    }
}
