using Halyard.Game.Global.Composition;

namespace Halyard.Game.Global.Analytics;

/// <summary>Events and figures about how the game is played.</summary>
internal sealed class AnalyticsSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new NoAnalytics());
}
