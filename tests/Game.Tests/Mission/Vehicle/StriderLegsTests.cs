/*
 * Walks a two-legged machine by hand, frame by frame, and checks that StriderLegs plants its feet
 * without sliding. Move shifts the body first and then lets the legs answer, and the test reads
 * the feet from the model's parts after each frame. No vehicle or driver is involved: velocity and
 * turn come straight from the test data.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Tests.Mission.Vehicle;

public sealed class StriderLegsTests : IDisposable
{
    /// <summary>
    /// The foot transforms sit at the ankle, so this height is taken off to get the sole.
    /// </summary>
    private const float Delta = 1 / 60f, AnkleHeight = 0.34f;

    private readonly TestWorld test = new();
    private readonly Transform machine;
    private readonly Transform[] feet;
    private readonly StriderLegs legs;

    public StriderLegsTests()
    {
        using var _ = test.World.Enter();
        var model = test.World.Scenes.Active.AddObject("Strider");
        model.Add(new ModelRenderer { Model = test.World.Models.Get("vehicles/mech") });
        var parts = model.Add(new ModelParts());
        machine = model.Transform;
        legs = new(parts);
        feet = [parts.Get("FootL").Transform, parts.Get("FootR").Transform];
    }

    public void Dispose() => test.Dispose();

    /// <summary>
    /// Metres per second aside and ahead, degrees per second of turn, and the fewest steps in 3 s.
    /// At 4 m/s the body covers 12 m and needs at least 5.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 2)]
    [InlineData(0, 4, 0, 5)]
    [InlineData(0, 11, 0, 9)]
    [InlineData(0, -2, 0, 3)]
    [InlineData(1, 0, 0, 2)]
    [InlineData(0, 3, 60, 4)]
    [InlineData(0, 0, 90, 2)]
    public void Feet_stand_still_on_the_ground_while_the_body_moves_and_come_to_rest_below_it(float aside, float ahead, float turn, int fewestSteps)
    {
        int steps = 0;
        legs.Stepped += _ => steps++;
        Vector3?[] standing = new Vector3?[feet.Length];
        float worstSlide = 0, lowest = 0, highest = 0;
        for (float time = 0; time < 3; time += Delta)
        {
            Move(new(aside, 0, ahead), turn);
            for (int i = 0; i < feet.Length; i++)
            {
                var place = feet[i].Position - Vector3.UnitY * AnkleHeight;
                (lowest, highest) = (MathF.Min(lowest, place.Y), MathF.Max(highest, place.Y));
                // Within 4 mm of the ground a foot counts as standing. Slide is measured only
                // between two standing frames in a row; a lifted foot clears its entry, so the
                // length of a step is never taken for a slide.
                bool stands = place.Y < 0.004f;
                if (stands && standing[i] is { } before) worstSlide = MathF.Max(worstSlide, Vector3.Distance(before, place));
                standing[i] = stands ? place : null;
            }
        }
        Assert.True(steps >= fewestSteps, $"It took {steps} steps.");
        Assert.True(worstSlide < 0.012f, $"A foot slid {worstSlide} m in a frame.");
        Assert.True(lowest > -0.02f && highest > 0.15f, $"The feet were between {lowest} and {highest}.");

        // Three more seconds without motion let the feet come back under the body.
        for (float time = 0; time < 3; time += Delta) Move(Vector3.Zero, 0);
        Assert.All(feet, foot => Assert.Equal(AnkleHeight, foot.Position.Y, 0.02f));
        var between = machine.ToLocal((feet[0].Position + feet[1].Position) / 2);
        Assert.True(between.Flat().Length() < 0.15f, $"It stands beside its feet, by {between}.");
    }

    private void Move(Vector3 velocity, float turn)
    {
        // The velocity is in the machine's own frame, so it is rotated into the world before it
        // moves the body.
        machine.Place(machine.Position + Vector3.Transform(velocity, machine.Rotation) * Delta, machine.Rotation * Rotations.Yaw(turn * Delta));
        legs.Walk(Delta, velocity, turn, isOnGround: true);
    }
}
