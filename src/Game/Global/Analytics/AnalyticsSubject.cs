/*
 * Sets up play analytics: for a game it puts the event service, the play-time tracker and the
 * adapters on one child object of the services, and for an audit it checks the event records of
 * the content.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Analytics;

/// <summary>Analytics about how the game is played.</summary>
internal sealed class AnalyticsSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        var analytics = game.Services.AddChild("Analytics");
        analytics.Add(new AnalyticsManager());
        analytics.Add(new GameplayTrackingManager());
        analytics.Add(new DummyAnalyticsAdapter());
        if (game.World.Companion<LocalServices>().IsTrial)
        {
            analytics.Add(new FileAnalyticsClient());
            analytics.Add(new RemoteAnalyticsAdapter());
        }
        game.Cheats.Add(new AnalyticsCheat());
        game.Report<IGameplayTrackingManager>("playTime", tracking => tracking?.GetTotalPlayTime());
    }

    public override void AddTo(ContentAudit audit)
    {
        var described = new HashSet<AnalyticsEventType>();
        // Add returns false from the second record of a type on, so three records of one type give
        // two faults.
        foreach (var entry in audit.Catalogue.Records.OfType<AnalyticsEvent>())
            if (!described.Add(entry.Type)) audit.Catalogue.AddFault(entry, $"{entry.Type} is described twice.");
    }
}
