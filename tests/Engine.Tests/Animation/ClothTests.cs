/*
 * Drives a cape through frames and checks that it hangs, trails, lies on a capsule and stays calm.
 * Hang makes a cloth one metre long on an object 1.4 metres up; the tests move that object, step
 * the world and read points as cloth[row, column]. Row 0 is at the line it hangs from and Last is
 * the hem. The wearer looks along +Z, so what hangs behind him has a negative local Z.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Tests.Animation;

public sealed class ClothTests
{
    private const int Last = ClothGrid.Rows - 1, Middle = ClothGrid.Columns / 2;

    [Fact]
    public void A_cape_hangs_down_streams_behind_a_runner_and_never_comes_round_to_his_front()
    {
        using var test = new TestWorld();
        var cloth = Hang(test);
        var back = cloth.Transform;
        // In a second and a half at rest the hem should come to about 1.4 - 1 = 0.4 metres above
        // zero.
        Frames(90, () => { });
        Assert.InRange(cloth[Last, Middle].Y, 0.3f, 0.5f);

        // 0.1 metres a frame are six metres a second, a fast run. The hem's place is taken in the
        // wearer's own space, so the distance run does not count.
        Frames(90, () => back.Position += new Vector3(0, 0, 0.1f));
        Assert.True(back.ToLocal(cloth[Last, Middle]).Z < -0.4f, $"{back.ToLocal(cloth[Last, Middle])}");
        // Twelve turns of 15 degrees make half a turn in 0.2 seconds, which would leave a cape
        // that only lags behind at his front.
        Frames(12, () => back.Rotation *= Rotations.Yaw(15));
        for (int row = 1; row < ClothGrid.Rows; row++) Assert.True(back.ToLocal(cloth[row, Middle]).Z < 0.15f, $"row {row}: {back.ToLocal(cloth[row, Middle])}");

        // What moves elsewhere at once takes it along instead of dragging it through the city.
        back.Position += new Vector3(500, 0, 0);
        test.World.Frame(1 / 60f);
        Assert.InRange(Vector3.Distance(cloth[Last, Middle], back.Position), 0.5f, 1.3f);

        void Frames(int count, Action move)
        {
            for (int i = 0; i < count; i++)
            {
                move();
                test.World.Frame(1 / 60f);
            }
        }
    }

    [Fact]
    public void It_lies_on_what_is_below_it()
    {
        using var test = new TestWorld();
        var cloth = Hang(test);
        var bar = test.AddObject("Bar");
        bar.Transform.Position = new(0, 0.9f, -0.02f);
        // The bar has a radius of 0.2 and lies across the cape's way. The middle of the line is at
        // Z -0.1, only 0.08 from the bar's axis, so a cape that ignored it would hang right
        // through.
        cloth.Capsules.Add(new(bar, -Vector3.UnitX, bar, Vector3.UnitX, 0.2f));
        for (int i = 0; i < 90; i++) test.World.Frame(1 / 60f);
        float nearest = float.MaxValue;
        for (int row = 1; row < ClothGrid.Rows; row++)
            nearest = Math.Min(nearest, Vector2.Distance(new(cloth[row, Middle].Y, cloth[row, Middle].Z), new(0.9f, -0.02f)));
        // Measured across the bar: below 0.19 the cape would have sunk in, above 0.25 it would not
        // touch.
        Assert.InRange(nearest, 0.19f, 0.25f);
    }

    [Theory]
    [InlineData(0.0002f)]
    [InlineData(0.0051f)]
    public void Frames_of_uneven_length_do_not_shake_it(float shortest)
    {
        using var test = new TestWorld();
        var cloth = Hang(test);
        float most = 0;
        for (int i = 0; i < 240; i++)
        {
            // He walks at two metres a second; every fifth frame comes at once.
            float delta = i % 5 == 4 ? shortest : 1 / 60f;
            // Taken relative to the back, so that walking itself does not count as shaking.
            var before = cloth[Last, Middle] - cloth.Transform.Position;
            cloth.Transform.Position += new Vector3(0, 0, 2 * delta);
            test.World.Frame(delta);
            // The first two seconds or so are left out, while the cape still swings into its place
            // behind the walker.
            if (i > 120) most = Math.Max(most, Vector3.Distance(before, cloth[Last, Middle] - cloth.Transform.Position));
        }
        Assert.InRange(most, 0, 0.01f);
    }

    private static ClothGrid Hang(TestWorld test)
    {
        var thing = test.AddObject("Back");
        thing.Transform.Position = new(0, 1.4f, 0);
        return thing.Add(new ClothGrid { Line = [new(-0.2f, 0, 0), new(0, 0, -0.1f), new(0.2f, 0, 0)], Length = 1, Colours = (Vector4.One, Vector4.One, Vector4.One) });
    }
}
