using System.Numerics;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>What a driver hears of his engine, from the first turn to full speed.</summary>
public sealed class EngineSoundTests
{
    [Fact]
    public void A_helicopter_whistles_before_its_rotor_carries_and_cracks_as_it_climbs()
    {
        using var track = new Track();
        track.Drive<HelicopterPlayerActor>("Vehicle/Special/Helicopter", Track.Start);
        track.Yard.Run(0.5);
        Assert.Contains("helicopter/turbine", Heard(track, "helicopter/"));
        track.Yard.Run(4);
        Assert.Equal(["helicopter/blades", "helicopter/turbine"], Heard(track, "helicopter/").Except(["helicopter/load"]));
        track.Yard.Hold("Space", 3);
        Assert.Contains("helicopter/load", Heard(track, "helicopter/"));
        track.Yard.Hold("W", 5);
        Assert.Contains("helicopter/air", Heard(track, "helicopter/"));
    }

    [Theory]
    [InlineData(Track.Saloon, 4)]
    [InlineData(Track.Bicycle, 0)]
    public void Every_change_of_gear_is_heard_but_on_a_bicycle(string key, int shifts)
    {
        using var track = new Track();
        track.Drive(key);
        track.Yard.Press("W");
        var heard = new HashSet<long>();
        track.Yard.Run(12, () => heard.UnionWith(track.Yard.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("car/shift")).Select(voice => voice.Start)));
        Assert.Equal(shifts, heard.Count);
    }

    [Fact]
    public void Scraping_is_heard_for_as_long_as_the_car_slides_along_a_wall()
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(2, 1, 20), new(1, 2, 40));
        track.Drive(Track.Saloon, yaw: 12);
        track.Launch(50);
        track.Yard.Run(0.7);
        Assert.Equal(["car/scrape"], Heard(track, "car/scrape"));
        track.Yard.Hold("W+A", 3);
        Assert.Empty(Heard(track, "car/scrape"));
    }

    private static string[] Heard(Track track, string start)
        => [.. track.Yard.World.Sound.Voices.Where(voice => voice.Gain > 0).Select(voice => voice.Clip.Name).Where(clip => clip.StartsWith(start)).Distinct().Order()];
}
