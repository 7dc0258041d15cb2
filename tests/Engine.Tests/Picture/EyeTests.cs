/*
 * Checks how an eye turns points of the world into places in its view and back. In a place, X and
 * Y are fractions of the picture and Z is the depth ahead.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Picture;

public sealed class EyeTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void A_point_of_the_world_comes_back_from_its_place_in_the_view(float flatHeight)
    {
        using var test = new TestWorld();
        var eye = test.AddObject().Add(new Eye { FlatHeight = flatHeight });
        eye.Transform.Place(new(3, 2, 1), Rotations.Euler(10, 60, 0));
        var point = new Vector3(9, 3, 3);
        var place = eye.ToView(point);
        Assert.True(place.Z > 0);
        Assert.True(Vector3.Distance(point, eye.FromView(place)) < 1e-3f);
        // A point 7 straight ahead has to land in the middle, at 0.5 and 0.5, with depth 7.
        Assert.True(Vector3.Distance(new(0.5f, 0.5f, 7), eye.ToView(eye.Transform.Position + eye.Transform.Forward * 7)) < 1e-3f);
    }

    [Fact]
    public void Behind_the_eye_a_point_is_mirrored_and_out_of_view()
    {
        using var test = new TestWorld();
        var eye = test.AddObject().Add<Eye>();
        var place = eye.ToView(new(1, 0, -5));
        // The point lies to the right, but its negative depth puts it left of the middle.
        Assert.True(place is { X: < 0.5f, Z: < 0 });
        Assert.False(eye.IsInView(new(0, 0, -5)));
        Assert.True(eye.IsInView(new(0, 0, 5)));
    }
}
