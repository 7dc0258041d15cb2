/*
 * Drives tall forms of the hero against a shop front to see that the awning neither presses them
 * into the wall nor traps them beneath it. The constructor adds the house to a fresh yard for each
 * test case; Wear then changes his form and Put sets him against the wall. Wear has to come first,
 * because Put takes the radius from the shape he has at that moment. The hero stands on the side
 * of smaller Z, and yaw 0 faces the wall.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Game.Tests.Mission.Hero;

/// <summary>Tall forms of the hero at the foot of a house with an awning, where they have too little room.</summary>
public sealed class TightPlaceTests : IDisposable
{
    private const float Wall = -40;

    private readonly Yard yard = new(50);

    public TightPlaceTests()
    {
        using var _ = yard.World.Enter();
        var house = yard.World.Scenes.Active.AddObject("House");
        house.Transform.Position = new(0, 0, Wall);
        house.Add(new MeshCollider { Mesh = ShopFront() });
    }

    public void Dispose() => yard.Dispose();

    /// <summary>
    /// Starts from 45 to 75 reach past both ends of the awning, which spans 50 to 70. The check
    /// runs in each frame, so a brief squeeze fails too: with a radius of 1 the middle must stay
    /// beyond -40.6.
    /// </summary>
    [Fact]
    public void An_awning_does_not_squeeze_a_robot_into_the_wall()
    {
        Wear("TransformerFireEngine");
        for (int start = 45; start <= 75; start += 5)
        for (int yaw = -90; yaw <= 90; yaw += 15)
        {
            var body = Put(start, yaw);
            yard.Hold("W+Shift", 2, () => Assert.True(body.Bounds.Centre.Z < Wall - 0.6f * body.Radius, $"From {start} at {yaw}°: {yard.Place}"));
        }
    }

    [Theory]
    [InlineData("TransformerHelicopter")]
    [InlineData("TransformerSphere")]
    [InlineData("TransformerFireEngine")]
    public void Who_is_too_tall_for_a_place_walks_out_of_it(string form)
    {
        Wear(form);
        foreach (int yaw in (int[])[90, 135, 180, 225, 270])
        {
            Put(60, yaw);
            yard.Run(1);
            yard.Hold("W", 6);
            // Ten metres sideways from 60 is the end of the awning, and 5 m from the wall is well
            // past its front at 1.1 m.
            Assert.True(MathF.Abs(yard.Place.X - 60) > 10 || yard.Place.Z < Wall - 5, $"At {yaw}°: {yard.Place}");
        }
    }

    private void Wear(string form)
    {
        yard.Do("wear Archetype/" + form);
        yard.Run(0.5);
    }

    /// <summary>Puts him with his back to the wall.</summary>
    private CapsuleCollider Put(int x, int yaw)
    {
        var body = (CapsuleCollider)yard.Actors.GetPlayerColliders().First(part => part.IsEnabled);
        // Invariant formatting keeps the decimal point, whatever the culture of the machine.
        yard.Do(FormattableString.Invariant($"to {x} 0.05 {Wall - body.Radius} {yaw}"));
        yard.Run(0.3);
        return body;
    }

    /// <summary>A wall with an awning of cloth that has a hem, all of them thin sheets.</summary>
    private static SolidMesh ShopFront()
    {
        const float left = 50, right = 70, low = 2.62f, high = 2.98f, front = -1.1f;
        var hem = new Vector3(0, 0.16f, 0);
        Vector3[] edge = [new(left, low, front), new(right, low, front)];
        List<Vector3> corners = [];
        List<int> indices = [];
        AddFace(new(-99, 0, 0), new(-99, 12, 0), new(99, 12, 0), new(99, 0, 0));
        AddSheet(edge[0], new(left, high, 0), new(right, high, 0), edge[1]);
        AddSheet(edge[0] - hem, edge[0], edge[1], edge[1] - hem);
        return new([.. corners], [.. indices]);

        // The second face has its corners in reverse order, so the sheet is solid from above and
        // from below.
        void AddSheet(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
        {
            AddFace(a, b, c, d);
            AddFace(d, c, b, a);
        }

        void AddFace(Vector3 a, Vector3 b, Vector3 c, Vector3 d) 
        {
            // Read before the corners are added: the second face starts at 4 and gives the
            // triangles 4, 5, 6 and 4, 6, 7.
            int first = corners.Count;
            corners.AddRange([a, b, c, d]);
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
