/*
 * Runs trains over two straight tracks 60 metres above the yard. One test watches the platforms
 * for 150 seconds, the other puts a crate on a roof and the hero on the track. Both find a train
 * by asking the railway for the one nearest to a place.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.Location.Ambient;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Location;

public class RailwayTests
{
    [Fact]
    public void Trains_stop_at_every_platform_and_nobody_waits_long()
    {
        using var yard = new Yard();
        Vector3[] platforms = [new(0, 60, -250), new(0, 60, 0), new(0, 60, 300)];
        var railway = Lay(yard, platforms);

        var lastStop = new double[platforms.Length];
        double begin = yard.World.Clock.Now;
        // The first wait counts from the beginning, and a platform that still holds this value at
        // the end never saw a train stop.
        Array.Fill(lastStop, begin);
        yard.Run(150, () =>
        {
            for (int i = 0; i < platforms.Length; i++)
            {
                var (place, speed) = railway.NearestTo(platforms[i]);
                // A train counts as stopped when it is slower than 0.1 and within 3 metres of the
                // platform's middle.
                if (speed < 0.1f && Vector3.Distance(place, platforms[i]) < 3) lastStop[i] = yard.World.Clock.Now;
                Assert.InRange(yard.World.Clock.Now - lastStop[i], 0, 100);
            }
        });
        Assert.All(lastStop, stop => Assert.NotEqual(begin, stop));
    }

    [Fact]
    public void A_train_takes_along_what_lies_on_its_roof_and_knocks_down_whoever_stands_on_the_track()
    {
        using var yard = new Yard();
        var railway = Lay(yard, new(0, 60, -250), new(0, 60, 300));
        // The slab's top is at 59.5 + 0.5 = 60, level with the tracks, so that the hero has
        // something to stand on.
        yard.Build(new(0, 59.5f, 0), new(10, 1, 700));
        yard.Run(0.1);
        var (stop, _) = railway.NearestTo(new(0, 60, -250));
        var crate = yard.Build(stop + Vector3.UnitY * 3.7f, Vector3.One);
        using (yard.World.Enter()) crate.Add(new Body { Mass = 20 });
        yard.Put(stop.X, 60.1f, stop.Z + 25);
        bool isKnockedDown = false;
        yard.Run(15, () => isKnockedDown |= yard.Actor == "RagdollPlayerActor");
        Assert.True(isKnockedDown);
        // The crate must have moved more than 20 metres with its train and still lie within half a
        // metre of the same Z.
        var (train, _) = railway.NearestTo(crate.Transform.Position);
        Assert.True(train.Z > stop.Z + 20);
        Assert.Equal(train.Z, crate.Transform.Position.Z, 0.5f);
    }

    /// <summary>Two tracks side by side, high above the yard.</summary>
    private static Railway Lay(Yard yard, params Vector3[] platforms)
    {
        return yard.World.Scenes.Active.AddObject("Railway").Add(new Railway { Tracks = [Track(-1.75f), Track(1.75f)], Platforms = platforms });

        // The second argument of Range is a count: 66 points from -30 to 35 give a track from Z
        // -300 to 350.
        static Vector3[] Track(float aside) => [.. Enumerable.Range(-30, 66).Select(i => new Vector3(aside, 60, i * 10))];
    }
}
