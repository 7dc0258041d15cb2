using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>
/// Keeps the middle of a body on its side of thin walls, whatever pushes it: a lorry, a crowd or its own speed. The solver alone would let it through,
/// since a wall only pushes out what is still more than half before it.
/// </summary>
internal static class WallGuard
{
    private const int MostWalls = 3;

    /// <summary>Distance in metres that is left before a wall.</summary>
    private const float Gap = 0.01f;

    /// <summary>Shortens a way where it leads through a wall, so that it ends before it or along it. Returns the new end.</summary>
    public static Vector3 Stop(Body body, Vector3 from, Vector3 to, ref Vector3 velocity)
    {
        for (int walls = 0; from != to; walls++)
        {
            var wall = body.World.Physics.FindWall(body, from, to);
            if (!wall.Found) return to;
            // In a corner the way along one wall leads through the next.
            if (walls == MostWalls) return from;
            to += wall.Normal * (Vector3.Dot(wall.Point - to, wall.Normal) + Gap);
            velocity -= wall.Normal * MathF.Min(0, Vector3.Dot(velocity, wall.Normal));
        }
        return to;
    }
}
