/*
 * Checks that the loading screen keeps being shown while a scene full of slow components is
 * entered, and that showing it does not eat up the time for loading. Each test registers a scene,
 * asks for it and runs a single frame, then looks at what the callbacks of the interlude have
 * counted. The times are real ones, so the limits are kept loose.
 */
using System.Diagnostics;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Engine.Tests.Picture;

public sealed class InterludeTests
{
    private sealed class SlowStarter : Component
    {
        /// <summary>
        /// Blocks the thread for 40 ms, so the number of components sets the least time that
        /// loading takes.
        /// </summary>
        protected override void OnCreate() => Thread.Sleep(40);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_loading_screen_alone_goes_on_moving_while_a_scene_is_entered(bool isCovered)
    {
        using var test = new TestWorld();
        var (world, shown, moved) = (test.World, 0, 0f);
        world.Picture.IsCovered = isCovered;
        world.Interlude.Moving += seconds => moved += seconds;
        world.Interlude.Show = () => shown++;
        world.Scenes.Register(new("Slow", scene =>
        {
            for (int i = 0; i < 4; i++) scene.AddObject("Thing").Add(new SlowStarter());
        }));
        world.Scenes.Load("Slow", LoadMode.Alone);

        world.Frame(0.02);

        // A busy machine may leave some out.
        Assert.Equal(isCovered, shown > 0);
        // Four components take at least 160 ms, which leaves ample room for 0.04 s of movement.
        // Uncovered, the movement has to stay below that.
        Assert.Equal(isCovered, moved >= 0.04f);
    }

    [Fact]
    public void Where_every_picture_takes_long_the_loading_screen_still_moves_but_most_of_the_time_goes_into_the_loading()
    {
        using var test = new TestWorld();
        var (world, shown, drawing) = (test.World, 0, TimeSpan.Zero);
        world.Picture.IsCovered = true;
        world.Interlude.Show = () =>
        {
            long start = Stopwatch.GetTimestamp();
            shown++;
            Thread.Sleep(60);
            // Measured and not taken as 60 ms, because a sleep may last longer than asked.
            drawing += Stopwatch.GetElapsedTime(start);
        };
        world.Scenes.Register(new("Slow", scene =>
        {
            for (int i = 0; i < 20; i++) scene.AddObject("Thing").Add(new SlowStarter());
        }));
        world.Scenes.Load("Slow", LoadMode.Alone);

        long began = Stopwatch.GetTimestamp();
        world.Frame(0.02);

        Assert.True(shown > 4, $"Only {shown} pictures were shown.");
        // The loading takes at least 800 ms. A picture of 60 ms after every component of 40 ms
        // would use 60 percent of the time and fail.
        Assert.InRange(drawing / Stopwatch.GetElapsedTime(began), 0, 0.5);
    }

    [Fact]
    public void One_slow_picture_does_not_hold_up_the_next()
    {
        using var test = new TestWorld();
        var (world, shown) = (test.World, 0);
        world.Picture.IsCovered = true;
        world.Interlude.Show = () =>
        {
            // As when a driver compiles a shader.
            if (shown++ == 0) Thread.Sleep(150);
        };
        world.Scenes.Register(new("Slow", scene =>
        {
            for (int i = 0; i < 5; i++) scene.AddObject("Thing").Add(new SlowStarter());
        }));
        world.Scenes.Load("Slow", LoadMode.Alone);

        // The first picture costs 150 ms and the loading about 200 ms, so the second has to come
        // within that.
        world.Frame(0.02);

        Assert.True(shown > 1);
    }
}
