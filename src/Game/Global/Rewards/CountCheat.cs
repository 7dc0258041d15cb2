/*
 * Development command that sends an event for a named statistic and answers with the value the
 * statistic has afterwards.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Global.Rewards;

internal sealed class CountCheat() : Cheat("count", "STATISTIC [AMOUNT]: as if the hero had done it so many times")
{
    protected override string Do(CommandWords words)
    {
        // Names must match in case, and TryParse also accepts a number as text.
        if (!Enum.TryParse(words[0], out GameStatisticsType type)) throw new CommandException($"There is no statistic \"{words[0]}\".");
        var statistics = Find<IGameStatisticsManager>();
        statistics.SendSimpleEvent(type, (int)words.Number(1, 1));
        return $"{statistics.GetRate(type)}";
    }
}
