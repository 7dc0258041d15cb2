/*
 * Checks that a trail follows its moving object, keeps points for its set time and no longer, and
 * empties once drawing stops.
 */
using System.Numerics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Picture;

public sealed class TrailTests
{
    [Fact]
    public void A_trail_ends_at_its_object_and_forgets_what_is_old()
    {
        using var test = new TestWorld();
        var thing = test.AddObject();
        var trail = thing.Add(new TrailRenderer { Seconds = 0.5f });
        for (int i = 0; i < 100; i++)
        {
            thing.Transform.Position += Vector3.UnitX * 0.2f;
            test.Step();
        }
        Assert.Equal(thing.Transform.Position, trail.Points[^1].Position);
        // 25 steps of 0.2 m fit into half a second.
        Assert.InRange(thing.Transform.Position.X - trail.Points[0].Position.X, 4.5f, 5.3f);
        // Thirty steps last 0.6 s, longer than the half second a point is kept.
        trail.IsDrawing = false;
        test.Step(30);
        Assert.Equal(0, trail.Count);
    }
}
