using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Game.Launch;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.Hero;

public class MishapTests
{
    [Fact]
    public void He_lands_on_his_feet_from_a_house_and_not_from_a_tower()
    {
        using var yard = new Yard();
        yard.Do("up 9");
        yard.Run(1.3);
        Assert.Equal(("DefaultPlayerActor", "LandHard"), (yard.Actor, yard.Body.State().Name));
        Assert.Equal(yard.Player.GetPlayerMaxHP(), yard.Player.GetPlayerHP());

        yard.Do("up 40");
        yard.Run(3);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        Assert.True(yard.Player.GetPlayerHP() < yard.Player.GetPlayerMaxHP());
    }

    [Theory]
    [InlineData("push 4 3 0")]
    [InlineData("push 0 2 -6")]
    public void He_gets_up_again_where_he_fell(string push)
    {
        using var yard = new Yard();
        yard.Do(push);
        yard.Run(0.5);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
        float least = float.MaxValue;
        yard.Run(8, () => least = MathF.Min(least, yard.Place.Y));
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(least > -0.1f);
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 4);
    }

    [Fact]
    public void The_dead_lie_until_they_come_back()
    {
        using var yard = new Yard();
        yard.Do("die");
        yard.Run(3);
        Assert.Equal((PlayerGameCondition.Dead, "RagdollPlayerActor"), (yard.Player.PlayerCurrentCondition(), yard.Actor));
        yard.Run(12);
        Assert.Equal((PlayerGameCondition.Alive, "DefaultPlayerActor"), (yard.Player.PlayerCurrentCondition(), yard.Actor));
        Assert.True(yard.Player.GetPlayerHP() > 0);
    }

    [Fact]
    public void Deep_water_gives_him_back()
    {
        using var yard = new Yard();
        var pool = YardScene.Pool;
        yard.Put(pool.X + 12, 0.05f, pool.Z);
        yard.Hold("W", 2);
        yard.Do(FormattableString.Invariant($"to {pool.X} 2.2 {pool.Z}"));
        yard.Run(5);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(Vector3.Distance(yard.Place, pool) > 7);
    }

    /// <summary>Any keys in any order for an hour, with blows and falls.</summary>
    [Fact]
    public void Nothing_that_hands_can_do_leaves_him_stuck()
    {
        using var yard = new Yard(50);
        var random = new Random(5);
        yard.World.Random.Seed(5);
        Button[] keys =
        [
            Button.W, Button.W, Button.W, Button.A, Button.S, Button.D, Button.Shift, Button.Space, Button.MouseLeft, Button.MouseRight,
            Button.Q, Button.R, Button.E, Button.C, Button.F, Button.X, Button.G,
        ];
        var anchor = yard.Place;
        int still = 0;
        for (int frame = 0; frame < 50 * 3600; frame++)
        {
            if (random.NextDouble() < 0.06) yard.World.Input.Set(keys[random.Next(keys.Length)], true);
            if (random.NextDouble() < 0.06) yard.World.Input.Set(keys[random.Next(keys.Length)], false);
            if (random.NextDouble() < 0.05) yard.World.Input.TurnView(new(random.Next(-120, 121), random.Next(-30, 31)));
            if (random.NextDouble() < 0.0008) yard.Do($"push {random.Next(-8, 9)} {random.Next(0, 8)} {random.Next(-8, 9)}");
            if (random.NextDouble() < 0.0003) yard.Do($"to {random.Next(-60, 60)} {random.Next(5, 45)} {random.Next(-60, 60)}");
            yard.Frame();
            Assert.False(yard.Actors.GetCurrentActor().IsStopped());
            Assert.True(yard.Place.Y > -0.5f, $"{yard.Place} is below the ground.");
            Assert.True(++still < 50 * 60, $"Stuck at {anchor} as {yard.Actor}.");
            if (Vector3.Distance(anchor, yard.Place) > 0.5f) (anchor, still) = (yard.Place, 0);
        }
    }
}
