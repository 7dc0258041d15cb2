/*
 * Steers the car point by point along the route by setting the pad's axes, once for each call of
 * Frame, which also moves the game on by a frame. A look further ahead sets the speed for the next
 * bend, and a car that stands still too long backs off for a while.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Drives the hero's car along a way with stick and triggers, a little worse than a player would.</summary>
internal sealed class StreetDriver(Yard yard, IReadOnlyList<Vector3> route)
{
    private const double Patience = 1.5, BackingSeconds = 1.3;

    private int next;
    private double movedAt = yard.World.Clock.Now, backsUntil;

    /// <param name="speedLimit">Metres a second on a straight road.</param>
    public void Frame(float speedLimit)
    {
        var (place, ahead, speed, now) = (yard.Place, yard.Player.GetPlayerTransform().Forward.Flat(), yard.Speed, yard.World.Clock.Now);
        while (next < route.Count - 1 && (route[next] - place).Flat().Length() < 5 + speed * 0.3f) next++;
        int bend = next;
        for (float left = 8 + speed * 1.3f; bend < route.Count - 1 && left > 0; bend++) left -= Vector3.Distance(route[bend], route[bend + 1]);
        // Straight ahead allows 20, an angle of 17.5 allows 13, and 35 or more allows 6, though
        // never above speedLimit.
        float turn = TurnTo(route[next]), wanted = MathF.Min(speedLimit, Numbers.Lerp(20, 6, Math.Min(1, MathF.Abs(TurnTo(route[bend])) / 35)));

        if (speed > 1 || speedLimit < 1) movedAt = now;
        // movedAt is set to the end of the backing, so that patience doesn't run out again during
        // it.
        if (now - movedAt > Patience) movedAt = backsUntil = now + BackingSeconds;
        if (now < backsUntil) Hold(-MathF.Sign(turn), -4);
        else Hold(turn / 22, wanted - speed);
        yard.Frame();

        float TurnTo(Vector3 point) => Vectors.SignedAngle(ahead, (point - place).Flat(), Vector3.UnitY);
    }

    private void Hold(float steer, float pedal)
    {
        yard.World.Input.Set(Axis.PadLeftX, Math.Clamp(steer, -1, 1));
        yard.World.Input.Set(Axis.PadRightTrigger, Math.Clamp(pedal / 2, 0, 1));
        yard.World.Input.Set(Axis.PadLeftTrigger, Math.Clamp(-pedal / 4, 0, 1));
    }
}
