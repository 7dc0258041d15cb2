using System.Collections;
using Halyard.Engine.Development;

namespace Halyard.Game.Mission.Scripting;

/// <summary>The script action that collects all pickups that a quest has marked.</summary>
internal sealed class FetchAction(ScriptHands hands) : ScriptAction("fetch", "SECONDS: walks to one marked thing after another until none is left")
{
    /// <summary>Seconds for which a mark stays after its thing is gone, and a little more.</summary>
    private const double QuietSeconds = 1;

    /// <summary>Metres to a thing on the ground at which he surely has it.</summary>
    private const float Reach = 0.5f;

    private double Now => hands.Clock.UnscaledNow;

    public override IEnumerable Play(CommandWords words)
    {
        float seconds = words.Number(0);
        double end = Now + seconds, lastSeen = Now;
        while (Now - lastSeen < QuietSeconds)
        {
            Look();
            foreach (object? _ in hands.Steer(() => hands.Find("item") ?? hands.HeroPlace, reach: Reach))
            {
                Look();
                // A notice, or what comes after the last thing.
                if (hands.Clock.Scale == 0 || Now >= end) break;
                yield return null;
            }
            if (Now >= end) throw new CommandException($"After {seconds} seconds there is still something to pick up.");
            yield return null;
        }

        // A talk that opens over the last thing ends the search, whatever else lies about.
        void Look()
        {
            if (hands.Clock.Scale > 0 && hands.Find("item") != null) lastSeen = Now;
        }
    }
}
