using System.Numerics;

namespace Halyard.Engine.Tests.Physics;

public class ContactTests
{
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
        Assert.True(Vector3.Dot(contact.RelativeVelocity, contact.Normal) > 0, $"{what}: the product is positive on approach");
        Building.Near(normal * push, contact.Impulse, push / 10);
        Assert.Equal(4, contact.Points.Count);
        Building.Near(Vector3.Zero, (contact.Points[0].Position + contact.Points[1].Position + contact.Points[2].Position + contact.Points[3].Position) / 4
            + normal, 0.1f);

        // The wall was told the same from its side.
        var back = Assert.Single(wallListener.Begun);
        Building.Near(-normal, back.Normal);
        Building.Near(velocity, back.RelativeVelocity);
        Building.Near(-contact.Impulse, back.Impulse);
    }
}
