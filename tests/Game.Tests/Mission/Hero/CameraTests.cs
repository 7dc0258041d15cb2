using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Mission;

namespace Halyard.Game.Tests.Mission.Hero;

public class CameraTests
{
    /// <summary>
    /// Along walls, between pillars, through narrow and low doors, up stairs and under a ramp, looking around all the time.
    /// </summary>
    [Theory]
    [InlineData(-4, -12, 90)]
    [InlineData(-8, -13, 90)]
    [InlineData(0, -20, 180)]
    [InlineData(12, -19, 180)]
    [InlineData(-12, -20, 180)]
    [InlineData(10, 20, 0)]
    [InlineData(-17, 19, 90)]
    public void The_picture_never_cuts_into_a_wall_always_shows_him_and_hardly_ever_leaps(float x, float z, float yaw)
    {
        Vector3? last = null;
        int leaps = 0;
        using var yard = new Yard();
        yard.Put(x, 0.05f, z, yaw);
        yard.Hold("W", 1.6, Check);
        yard.Look(360, 40, 2, Check);
        yard.Press("W");
        yard.Look(200, -70, 1.5, Check);
        yard.Press("W", false);
        yard.Look(-360, 20, 2, Check);
        Assert.True(leaps <= 1, $"The camera leapt {leaps} times.");

        void Check()
        {
            var eye = yard.Eye;
            var walls = MissionLayers.CameraObstacles(yard.World.Layers);
            var front = Probe.Box(eye.Transform.Position + eye.Transform.Forward * eye.Near, new(2 * eye.HalfView * eye.Near, 0.002f),
                eye.Transform.Rotation);
            var head = yard.Player.GetPlayerTransform().ShownPosition + Vector3.UnitY * 1.5f;
            Assert.False(yard.World.Physics.Touches(front, walls), $"The picture at {eye.Transform.Position} cuts into something.");
            Assert.False(yard.World.Physics.IsBlocked(head, eye.Transform.Position, walls), $"Nobody sees him from {eye.Transform.Position}.");
            var now = Vector3.Transform(eye.Transform.Position - head, Quaternion.Conjugate(eye.Transform.Rotation));
            if (last is { } before && Vector3.Distance(before, now) > 0.4f) leaps++;
            last = now;
        }
    }

    [Fact]
    public void A_hand_on_the_mouse_turns_the_view_by_what_it_did()
    {
        using var yard = new Yard();
        var before = yard.Eye.Transform.Euler;
        yard.Look(90, 10, 0.25);
        var after = yard.Eye.Transform.Euler;
        Assert.Equal(90, Numbers.TurnBetween(before.Y, after.Y), 0.2f);
        Assert.Equal(-10, Numbers.TurnBetween(before.X, after.X), 0.2f);
    }
}
