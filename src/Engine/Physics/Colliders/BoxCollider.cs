using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class BoxCollider : Collider
{
    /// <summary>Its shape with cut edges, and for what. PERF: cars come into the solver anew each time they are shown.</summary>
    private Form hull;
    private (Vector3 Centre, Vector3 Size, Vector2 Bevel, Vector3 Scale) hullOf;

    public Vector3 Centre { get; set => Change(ref field, value); }

    public Vector3 Size { get; set => Change(ref field, value); } = Vector3.One;

    /// <summary>Metres that are cut off its four upright edges, to the side and along its length, so that it slides past what it meets with a corner.</summary>
    public Vector2 Bevel { get; set => Change(ref field, value); }

    private protected override Box LocalBounds => new(Centre - Size / 2, Centre + Size / 2);

    private protected override Form Measure(Vector3 scale)
    {
        if (Bevel == Vector2.Zero) return Form.Box(Centre, Size, scale);
        var now = (Centre, Size, Bevel, scale);
        if (hull.Corners == null || hullOf != now) (hull, hullOf) = (Form.Hull(Corners(), scale), now);
        return hull;
    }

    private Vector3[] Corners()
    {
        var half = Size / 2;
        var corners = new Vector3[16];
        for (int i = 0; i < corners.Length; i++)
        {
            var side = new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1);
            var cut = (i & 8) == 0 ? new Vector3(Bevel.X, 0, 0) : new Vector3(0, 0, Bevel.Y);
            corners[i] = Centre + (half - cut) * side;
        }
        return corners;
    }
}
