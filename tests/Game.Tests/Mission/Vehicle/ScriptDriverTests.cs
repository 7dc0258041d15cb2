using System.Numerics;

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
}
