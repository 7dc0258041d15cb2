/*
 * Checks what the physics world tells about contacts and how bodies behave in them: signs and size
 * of the push, one contact for each part, destruction from inside a callback, collision rules,
 * friction, bounce and fast bodies. Each test builds its own world, lets it run a number of steps
 * and then reads positions or what a Listener wrote down. Where exact numbers matter, gravity is
 * switched off first, so that the speed at impact is the speed that was set.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

public class ContactTests
{
    /// <summary>
    /// The push is mass times speed, because the wall has to take all of the momentum: 10 kg at 9.5
    /// m/s give 95 newton seconds.
    /// </summary>
    public static TheoryData<string, Vector3, Vector3, float> Landings => new()
    {
        // How the box moves, the normal that it feels, and the newton seconds that stop its 10 kg.
        { "down on a floor", new(0, -9.5f, 0), Vector3.UnitY, 95 },
        { "right into a wall", new(8, 0, 0), -Vector3.UnitX, 80 },
        { "ahead into a wall", new(0, 0, 3), -Vector3.UnitZ, 30 },
    };

    [Theory]
    [MemberData(nameof(Landings))]
    public void A_contact_has_the_true_push_and_stated_signs(string what, Vector3 velocity, Vector3 normal, float push)
    {
        using var test = new TestWorld();
        test.World.Physics.Gravity = Vector3.Zero;
        // Makes a slab 1 thick along the normal and 10 wide across it: for a normal of (0, 1, 0)
        // the size is (10, 1, 10). Its centre lies 1.5 behind the origin, so the struck face is at
        // -normal, and the box, whose near side starts at 0.1, has 1.1 m to go.
        var wall = test.AddStanding(-normal * 1.5f, Vector3.One + 9 * (Vector3.One - Vector3.Abs(normal)), "Wall");
        var wallListener = wall.Object.Add<Listener>();
        var box = test.AddBox(normal * 0.6f);
        var listener = box.Object.Add<Listener>();
        box.Velocity = velocity;
        test.Step(30);

        var contact = Assert.Single(listener.Begun);
        Assert.Equal(wall, contact.Other);
        Assert.Equal(box, contact.Own.Body);
        Building.Near(normal, contact.Normal);
        Building.Near(-velocity, contact.RelativeVelocity);
        // This product is what lets a listener tell an approach from a parting without knowing
        // which side it is on.
        Assert.True(Vector3.Dot(contact.RelativeVelocity, contact.Normal) > 0, $"{what}: the product is positive on approach");
        Building.Near(normal * push, contact.Impulse, push / 10);
        Assert.Equal(4, contact.Points.Count);
        // The four corners of the box's face average to the middle of the struck face, which is at
        // -normal, so adding the normal has to give zero.
        Building.Near(Vector3.Zero, (contact.Points[0].Position + contact.Points[1].Position + contact.Points[2].Position + contact.Points[3].Position) / 4
            + normal, 0.1f);

        // The wall was told the same from its side.
        var back = Assert.Single(wallListener.Begun);
        Building.Near(-normal, back.Normal);
        Building.Near(velocity, back.RelativeVelocity);
        Building.Near(-contact.Impulse, back.Impulse);
    }

    [Fact]
    public void Many_triangles_under_many_parts_are_one_contact_for_each_part()
    {
        using var test = new TestWorld();
        // Squares of half a metre, so that each part, 1 by 3 m, lies on many triangles at once.
        test.AddObject("Land").Add(new GroundCollider { Mesh = Meshes.Flat(10, 20) });
        var thing = test.AddObject("Car");
        thing.Transform.Position = new(0.1f, 1, 0.1f);
        var body = thing.Add(new Body { Mass = 1000 });
        var listener = thing.Add<Listener>();
        var partListeners = new List<Listener>();
        foreach (int side in new[] { -1, 1 })
        {
            var part = thing.AddChild($"Side {side}");
            part.Transform.LocalPosition = new(side, 0, 0);
            part.Add(new BoxCollider { Size = new(1, 1, 3) });
            partListeners.Add(part.Add<Listener>());
        }
        body.Velocity = new(0, -5, 0);
        test.Step(100);
        // The body's own listener hears of both parts, while a listener on a part hears of that
        // part alone.
        Assert.Equal(["contact Land", "contact Land"], listener.Told);
        Assert.All(partListeners, part => Assert.Single(part.Begun));
        float push = listener.Begun.Sum(contact => contact.Impulse.Y);
        // The landing stops 1000 kg at 5 m/s or a little more, and the two parts share that push.
        // Falling the last half metre raises the speed to about 5.9 m/s, hence a sum near 5900 and
        // not exactly 5000.
        Assert.InRange(push, 5000, 6700);
        Assert.True(listener.Stays > 50);

        body.Transform.Position += new Vector3(0, 5, 0);
        test.Step();
        // One step after the lift is enough for both partings to be told.
        Assert.Equal(["parted Land", "parted Land"], listener.Told[2..]);
    }

    [Fact]
    public void Whoever_is_told_may_destroy_both_sides()
    {
        using var test = new TestWorld();
        test.AddFloor();
        var egg = test.AddBox(new(0, 0.6f, 0)).Object;
        var neighbour = test.AddBox(new(0, 1.7f, 0)).Object;
        var first = egg.Add<Listener>();
        var second = neighbour.Add<Listener>();
        // Runs in the middle of telling contacts, and takes away the one who is told as well as a
        // box that is about to land on him. Afterwards neither may hear anything more, not even
        // that the floor was parted from.
        first.OnFirst = () =>
        {
            egg.IsActive = false;
            neighbour.Destroy();
        };
        test.Step(100);
        Assert.Equal(["contact Floor"], first.Told);
        Assert.Empty(second.Told);
    }

    [Fact]
    public void Rules_decide_who_collides_and_may_change_at_any_time()
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        var floor = test.AddFloor();
        // The floor keeps the layer it was made with, and the ghost falling through shows that
        // this is layer 0.
        physics.SetCollides(0, 5, false);
        var ghost = test.AddBox(new(0, 0.5f, 0));
        ghost.Object.Layer = 5;
        var friend = test.AddBox(new(3, 0.5f, 0));
        var solid = test.AddBox(new(6, 0.5f, 0));
        test.Step(100);
        Assert.True(ghost.Transform.Position.Y < -1);
        Assert.InRange(friend.Transform.Position.Y, 0.4f, 0.5f);

        // Both boxes rest on the floor by now, so the new rules have to end contacts that are
        // already running, not just prevent new ones.
        physics.Ignore(friend.Object.Get<Collider>(), floor);
        solid.Object.Layer = 5;
        test.Step(20);
        Assert.True(friend.Transform.Position.Y < 0.3f);
        Assert.True(solid.Transform.Position.Y < 0.3f);

        // A reused thing is no ghost any more.
        friend.Object.IsActive = false;
        // Switching a thing off and on drops the pairs it was told to ignore. It has sunk into the
        // floor meanwhile, so it is lifted before the next steps.
        friend.Object.IsActive = true;
        friend.Transform.Position = new(3, 0.6f, 0);
        test.Step(100);
        Assert.InRange(friend.Transform.Position.Y, 0.4f, 0.5f);
    }

    /// <summary>
    /// The mean is not the arithmetic one: 0 and 1 leave the whole speed, where a plain average of
    /// 0.5 would brake as the third row does. The rows fit the square root of the product.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 4.9f)]
    [InlineData(1, 0, 4.9f)]
    [InlineData(0.5f, 0.5f, 2.5f)]
    [InlineData(1, 1, 0)]
    public void Two_surfaces_rub_with_the_mean_of_their_frictions(float own, float ground, float speedLeft)
    {
        using var test = new TestWorld();
        test.AddFloor().Material = new(ground);
        var box = test.AddBox(new(0, 0.5f, 0));
        var collider = box.Object.Get<Collider>();
        // Starts smooth, so that the new material has to reach a contact made with other friction.
        collider.Material = SurfaceMaterial.Smooth;
        test.Step(10);
        // A new surface counts for contacts that run already.
        collider.Material = new(own);
        box.Velocity = new(4.9f, 0, 0);
        test.Step(25);
        Assert.Equal(speedLeft, box.Velocity.X, 0.15f);
    }

    [Fact]
    public void A_ball_bounces_as_its_material_says()
    {
        using var test = new TestWorld();
        test.AddFloor();
        var thing = test.AddObject("Ball");
        thing.Transform.Position = new(0, 5.5f, 0);
        var body = thing.Add(new Body());
        thing.Add(new SphereCollider { Material = new(0.5f, Bounce: 0.8f) });
        float highest = 0;
        for (int i = 0; i < 120; i++)
        {
            test.Step();
            // Counts heights on the way up alone, as the start at 5.5 would otherwise be the
            // highest. Returning with 0.8 of the speed gives 0.64 of the drop, about 3.2 m of 5.
            if (body.Velocity.Y > 0) highest = MathF.Max(highest, thing.Transform.Position.Y);
        }
        Assert.InRange(highest, 3, 4.2f);
    }

    [Theory]
    [InlineData(60, 0.1f)]
    [InlineData(300, 0.2f)]
    public void Fast_things_stop_at_thin_walls(float speed, float wall)
    {
        using var test = new TestWorld();
        test.World.Physics.Gravity = Vector3.Zero;
        test.AddStanding(new(20, 0, 0), new(wall, 20, 20));
        var bullet = test.AddBox(Vector3.Zero, 0.3f);
        // It lay asleep until it was shot off.
        test.Step(100);
        Assert.True(bullet.IsAsleep);
        // Setting a velocity has to wake the sleeper. At 50 steps a second, 300 m/s is 6 m in one
        // step, thirty times the wall's thickness, so looking at the end of each step alone would
        // miss the wall.
        bullet.Velocity = new(speed, 1, 0);
        test.Step(50);
        Assert.InRange(bullet.Transform.Position.X, -100, 20);
    }
}
