using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;

namespace Halyard.Engine.Tests.Picture;

public sealed class InterludeTests
{
    private sealed class SlowStarter : Component
    {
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
        Assert.Equal(isCovered, moved >= 0.04f);
    }

    [Fact]
    public void The_loading_screen_moves_often_where_every_picture_takes_long()
    {
        using var test = new TestWorld();
        var (world, shown) = (test.World, 0);
        world.Picture.IsCovered = true;
        world.Interlude.Show = () =>
        {
            shown++;
            Thread.Sleep(60);
        };
        world.Scenes.Register(new("Slow", scene =>
        {
            for (int i = 0; i < 10; i++) scene.AddObject("Thing").Add(new SlowStarter());
        }));
        world.Scenes.Load("Slow", LoadMode.Alone);

        world.Frame(0.02);

        Assert.True(shown > 5, $"Only {shown} pictures were shown.");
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

        world.Frame(0.02);

        Assert.True(shown > 1);
    }
}
