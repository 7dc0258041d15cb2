using System.Diagnostics;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Location;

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
        Assert.True(ground.IsComing(eye.Position));

        eye.Position = new(-230, 5, -513);
        WaitFor(() => !ground.IsComing(eye.Position));

        var guest = ground.Guest = world.Scenes.Kept.AddObject("Guest").Transform;
        guest.Position = new(-700, 5, 200);
        WaitFor(() => !ground.IsComing(guest.Position));

        void WaitFor(Func<bool> isDone)
        {
            // Workers make the city, and a busy machine may take its time over it.
            for (var clock = Stopwatch.StartNew(); clock.Elapsed < MostPatience && !isDone();)
            {
                world.Frame(0.02);
                Thread.Sleep(10);
            }
            Assert.True(isDone());
        }
    }
}
