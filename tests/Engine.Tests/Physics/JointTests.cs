/*
 * Checks joints between bodies: a hinge keeps its axis, limits and anchor even when it is hung on
 * another body, and a ragdoll holds together when pushed, put away and used again, or thrown at a
 * wall. Joints are judged by how far the two anchor points drift apart, as seen from either body.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

public class JointTests
{
    [Fact]
    public void A_hinge_turns_about_its_axis_within_its_limits_and_can_be_hung_elsewhere()
    {
        using var test = new TestWorld();
        test.World.Physics.Gravity = Vector3.Zero;
        var car = test.AddBox(Vector3.Zero, new Vector3(2, 1, 4), 1000);
        var tower = test.AddBox(new(0, 1, 0), Vector3.One, 50, "Tower");
        var hinge = tower.Object.Add(new HingeJoint { Connected = car, Anchor = new(0, -0.5f, 0), Limit = (-30, 30) });
        for (int i = 0; i < 100; i++)
        {
            // The 100 turns it about its axis until the limit stops it; the 20 tries to tip it,
            // which the hinge must not allow.
            tower.Twist(new(20, 100, 0));
            test.Step();
        }
        // The car is free and turns as well, so the angle is taken in the car's own frame.
        var turned = Quaternion.Conjugate(car.Transform.Rotation) * tower.Transform.Rotation;
        Assert.Equal(30, turned.ToEuler().Y, 2f);
        Assert.Equal(0, Numbers.TurnBetween(0, turned.ToEuler().X), 2f);
        Building.Near(car.Transform.ToWorld(new(0, 0.5f, 0)), tower.Transform.ToWorld(new(0, -0.5f, 0)), 0.02f);

        var other = test.AddBox(new(20, 0, 0), new Vector3(2, 1, 4), 1000);
        // The tower is set in place and at rest before the hinge changes hands, so that the joint
        // starts without a gap to close. Then the other car drives off and has to take it along.
        tower.Transform.Place(new(20, 1, 0), Quaternion.Identity);
        tower.Velocity = tower.AngularVelocity = Vector3.Zero;
        hinge.Connected = other;
        other.Velocity = new(0, 0, 5);
        test.Step(50);
        Building.Near(other.Transform.ToWorld(new(0, 0.5f, 0)), tower.Transform.ToWorld(new(0, -0.5f, 0)), 0.02f);
    }

    [Fact]
    public void A_ragdoll_holds_together_comes_to_rest_and_comes_back_from_the_pool_whole()
    {
        using var test = new TestWorld();
        test.AddFloor();
        var doll = Ragdoll.Build(test, new(0, 3, 0));
        for (int life = 0; life < 2; life++)
        {
            doll[0].Push(new(150, 50, 100), ForceMode.Impulse);
            float loosest = 0;
            for (int i = 0; i < 400; i++)
            {
                test.Step();
                // Keeps the worst gap of all steps, as a joint may open on impact and close again
                // before the end.
                loosest = MathF.Max(loosest, Ragdoll.LoosestJoint(doll));
            }
            Assert.True(loosest < 0.12f, $"A joint came apart by {loosest} m.");
            Assert.All(doll, bone => Assert.InRange(bone.Transform.Position.Y, 0, 1));
            Assert.All(doll, bone => Assert.True(bone.IsAsleep));
            var knee = doll[8].Transform.Rotation;
            float bend = Rotations.Angle(doll[7].Transform.Rotation, knee);
            Assert.InRange(bend, 0, 135);

            // It lies twisted when it is put away; the limits still count from how it was built.
            doll[0].Object.Parent!.IsActive = false;
            doll[0].Object.Parent!.IsActive = true;
            // Lifted again, so that the second life has a fall and a landing of its own.
            Ragdoll.Lift(doll, 3);
        }
    }

    [Theory]
    [InlineData(4)]
    [InlineData(12)]
    [InlineData(40)]
    public void Whoever_is_thrown_at_a_house_stays_outside(float speed)
    {
        using var test = new TestWorld();
        test.AddFloor();
        // The house begins at z = 2 and is 10 m deep, so whoever gets through ends up well inside.
        test.AddObject("House").Add(new MeshCollider { Mesh = Meshes.Box(new(0, 4, 7), new(40, 8, 10)) });
        for (int i = 0; i < 8; i++)
        {
            var doll = Ragdoll.Build(test, new(i * 4 - 14, 0.5f, 0.8f - i * 0.09f));
            // The throws differ in sideways and upward speed and in their distance from the wall,
            // so that limbs arrive at different angles and moments of a step. The check allows 3
            // cm.
            foreach (var bone in doll) bone.Velocity = new Vector3(0.4f * (i % 3 - 1), 0.1f * i, 1) * speed;
            test.Step(100);
            foreach (var bone in doll) Assert.True(bone.Transform.Position.Z < 2.03f, $"{bone} of throw {i} is {bone.Transform.Position.Z - 2:0.00} m inside.");
        }
    }
}
