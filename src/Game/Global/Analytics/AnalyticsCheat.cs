/*
 * Gives the console a hold on analytics: without words it returns the last twenty entries of
 * DummyAnalyticsAdapter's log, and with one it passes the switch to the manager and answers with
 * empty text.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Analytics;

internal sealed class AnalyticsCheat() : Cheat("analytics", "[on | off]: the latest events, or switches sending")
{
    private const int Shown = 20;

    protected override string Do(CommandWords words)
    {
        if (words.Count == 0) return string.Join('\n', Find<DummyAnalyticsAdapter>().LogList.TakeLast(Shown));
        Find<IAnalyticsManager>().SetAnalyticsEnabled(IsOn(words, 0));
        return "";
    }
}
