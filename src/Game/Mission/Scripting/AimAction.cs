/*
 * Turns the view by one TurnView per frame. Play picks Track for a name followed by a second word,
 * which follows the thing for that time and ends quietly; otherwise Turn runs until the crosshair
 * is close enough, or throws.
 */
using System.Collections;
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Scripting;

internal sealed class AimAction(ScriptHands hands, ICameraManager camera)
    : ScriptAction("aim", "NAME [SECONDS] | X Y Z: turns the view until the crosshair is on it, or keeps it there for that time while there is such a thing")
{
    /// <summary>Metres, or far away degrees, by which the crosshair may miss.</summary>
    private const float NearMiss = 0.1f, FarMiss = 0.2f;

    /// <summary>Seconds after which the view may trail a moving target, by an angle that doubles each half second.</summary>
    private const double Care = 1;

    /// <summary>
    /// Seconds after which Turn gives up; the tolerance has by then grown 16 times.
    /// </summary>
    private const double MostSeconds = 3;

    public override IEnumerable Play(CommandWords words) => !words.IsNumber(0) && words.Count > 1 ? Track(words[0], words.Number(1)) : Turn(words);

    private IEnumerable Track(string name, float seconds)
    {
        double end = hands.Clock.UnscaledNow + seconds;
        // Ends early, without an error, once the game's clock stands still or the name finds
        // nothing.
        while (hands.Clock.UnscaledNow < end && hands.Clock.Scale > 0 && hands.Find(name) is { } place)
        {
            var ray = camera.GetShootRay();
            hands.TurnView(ray.Direction, place - ray.Origin);
            yield return null;
        }
    }

    private IEnumerable Turn(CommandWords words)
    {
        var point = words.IsNumber(0) ? new Vector3(words.Number(0), words.Number(1), words.Number(2)) : default;
        // Asked anew each frame, so a named target may move while a point stays fixed.
        var target = words.IsNumber(0) ? () => point : hands.Follow(words[0]);
        double start = hands.Clock.UnscaledNow;
        while (true)
        {
            var ray = camera.GetShootRay();
            var way = target() - ray.Origin;
            float miss = hands.TurnView(ray.Direction, way).Length();
            yield return null;
            double passed = hands.Clock.UnscaledNow - start;
            // At 10 m, 0.1 m is about 0.57 degrees; after 2 seconds 4 to the power of 1 allows
            // 2.3. Beyond some 29 m FarMiss is the larger and sets the base.
            double allowed = Math.Max(FarMiss, float.RadiansToDegrees(MathF.Atan2(NearMiss, way.Length()))) * Math.Pow(4, Math.Max(0, passed - Care));
            if (miss <= allowed) yield break;
            if (passed > MostSeconds) throw new CommandException($"The view does not get there: it stays {miss:0.#} degrees off.");
        }
    }
}
