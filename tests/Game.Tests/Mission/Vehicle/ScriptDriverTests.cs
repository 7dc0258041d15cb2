/*
 * Scripted driving is checked by its outcome and not by its route. One test sends a car round a
 * parked one with the yard's go command and compares health, the other lets a ScriptDriver follow
 * a moving point and compares places.
 */
using System.Numerics;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>How scripts drive.</summary>
public sealed class ScriptDriverTests
{
    [Theory, InlineData(""), InlineData(" quick")]
    public void He_goes_round_a_car_that_stands_in_his_way_and_touches_nobody(string haste)
    {
        using var track = new Track();
        track.Park(Track.Saloon, Track.Start + Vector3.UnitZ * 30);
        var other = track.Status;
        track.Drive(Track.Saloon);
        track.Yard.Act("go 600 -1100 40" + haste);
        Assert.Equal((other.MaxHealth, track.Status.MaxHealth), (other.CurrentHealth, track.Status.CurrentHealth));
    }

    [Fact]
    public void He_stays_behind_somebody_who_waits_in_a_queue()
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        double begun = track.Yard.World.Clock.Now;
        Vector3 Quarry()
        {
            double seconds = track.Yard.World.Clock.Now - begun;
            // In metres ahead of the start: from 30 at 8 m/s for 5 s to 70, a wait there until 19
            // s, then on to 110 at 24 s.
            return Track.Start + Vector3.UnitZ * (30 + 8 * (float)(Math.Min(seconds, 5) + Math.Clamp(seconds - 19, 0, 5)));
        }

        var driver = new ScriptDriver(track.Vehicle, track.Yard.Find<IRoadManager>(), hasTracks: false, Haste.None);
        track.Do(() =>
        {
            // The driver works only as it is enumerated, and each step it yields gets one frame of
            // the world.
            foreach (object? _ in driver.Drive(Quarry, () => true)) track.Yard.Frame();
        });
        Assert.InRange((Quarry() - track.Place).Length(), 0, 5);
        Assert.InRange(track.Place.Z - Track.Start.Z, 100, 112);
    }
}
