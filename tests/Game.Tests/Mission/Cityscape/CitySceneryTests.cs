/*
 * Launches the City scene undrawn and asks what lies around a place. One test moves an eye and a
 * guest about, runs frames until no more ground is coming there, and compares terrain heights
 * before and after a round trip. The other asks the map for the names of quarters.
 */
using System.Diagnostics;
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class CitySceneryTests
{
    private static readonly TimeSpan MostPatience = TimeSpan.FromMinutes(4);

    [Fact]
    [NeedsCity]
    public void Ground_comes_to_where_the_eye_stays_though_it_left_another_place_too_early_and_to_a_guest_far_from_it()
    {
        using var test = TestWorld.Launch("City", waits: false, isDrawn: false);
        var world = test.World;
        // Its first look is at the far end of the city, where work begins at once.
        var eye = world.Scenes.Kept.AddObject("Eye").Add(new Eye { Order = int.MinValue }).Transform;
        eye.Position = new(600, 5, 400);
        WaitFor(() => world.Scenes.FindComponent<IArrivingGround>() != null);
        var ground = world.Scenes.FindComponent<IArrivingGround>()!;
        // Proves that work here is unfinished when the eye leaves.
        Assert.True(ground.IsComing(eye.Position));

        eye.Position = new(-230, 5, -513);
        WaitFor(() => IsWhole(eye.Position));

        var guest = ground.Guest = world.Scenes.Kept.AddObject("Guest").Transform;
        guest.Position = new(-700, 5, 200);
        WaitFor(() => !ground.IsComing(guest.Position));

        // New tiles get the memory of those that went, and the old ones come back as they were.
        float[] before = Heights();
        // At least 13 of 25 heights must differ, or flat or missing ground would make the
        // comparison below worthless.
        Assert.True(before.Distinct().Count() > before.Length / 2);
        foreach (var place in (ReadOnlySpan<Vector3>)[new(600, 5, 400), new(-230, 5, -513)])
        {
            eye.Position = place;
            WaitFor(() => IsWhole(place));
        }
        // The round trip ends where the first heights were taken, as Heights measures around the
        // eye.
        Assert.Equal(before, Heights());

        bool IsWhole(Vector3 place)
        {
            for (int i = 0; i < 25; i++)
                if (ground.IsComing(PlaceAt(place, i))) return false;
            return true;
        }

        float[] Heights() => [.. Enumerable.Range(0, 25).Select(i => world.Physics.Ray(PlaceAt(eye.Position, i), -Vector3.UnitY, 500,
            LayerMask.Of(world.Layers[MissionLayers.Terrain])).Point.Y)];

        // A grid of five by five, 250 above the middle: i = 0 gives (-94, 250, -86), i = 24 gives
        // (94, 250, 86). Rays 500 long reach as far below.
        static Vector3 PlaceAt(Vector3 middle, int i) => middle + new Vector3(i % 5 - 2, 5, i / 5 - 2) * new Vector3(47, 50, 43);

        void WaitFor(Func<bool> isDone)
        {
            // Workers make the city, and a busy machine may take its time over it.
            for (var clock = Stopwatch.StartNew(); clock.Elapsed < MostPatience && !isDone();)
            {
                world.Frame(0.02);
                Thread.Sleep(10);
            }
            // Asks once more, so running out of patience fails the test.
            Assert.True(isDone());
        }
    }

    [Fact]
    [NeedsCity]
    public void Quays_and_beaches_go_by_the_name_of_the_quarter_in_which_they_lie()
    {
        using var test = TestWorld.Launch("City", isDrawn: false);
        var map = test.World.Scenes.FindComponent<LocationMap>()!;
        // Names are matched in order; the last place lies in no quarter and gives an empty one.
        Vector2[] places = [new(30, -497), new(-388, -800), new(300, -25), new(2000, 2000)];
        Assert.Equal(["Old Moorings", "Long Sands", "Lantern Row", ""], places.Select(map.NameAt));
    }
}
