using Halyard.Engine.Objects;

namespace Halyard.Engine.Tests.Objects;

public sealed class FailureTests
{
    private sealed class Clumsy : Component
    {
        public List<int> Falls { get; } = [];

        protected override void OnFrame()
        {
            Falls.Add((int)Math.Round(Clock.RealNow));
            throw new InvalidOperationException("It slipped.");
        }
    }

    private sealed class Steady : Component
    {
        public int Frames { get; private set; }

        protected override void OnFrame() => Frames++;
    }

    [Theory]
    [InlineData(true, "0 1 3 7 15")]
    [InlineData(false, "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19")]
    public void For_players_whatever_fails_rests_longer_each_time_and_the_others_go_on(bool areForgiven, string falls)
    {
        using var world = new World();
        world.Failures.AreForgiven = areForgiven;
        var thing = world.Scenes.Kept.AddObject("Thing");
        var (clumsy, steady) = (thing.Add(new Clumsy()), thing.Add(new Steady()));
        world.Frame(0);
        for (int second = 1; second < 20; second++) world.Frame(1);
        Assert.Equal((falls, 20), (string.Join(' ', clumsy.Falls), steady.Frames));
        Assert.Equal(clumsy.Falls.Count, world.Failures.Count);
    }
}
