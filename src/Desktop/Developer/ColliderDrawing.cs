/*
 * Shows the solid shapes of physics as lines over the picture, drawn anew at each Paint. Paint
 * asks physics for the colliders around the main eye, picks a colour for each and hands it to
 * Outline, which breaks the shape into boxes, rings or triangles. All of these end in Line, which
 * projects, cuts and fades a single edge. A body found through its colliders may add shapes of its
 * own: it gets this object as IGuides and calls back into Box and Sphere. The fields for paper,
 * eye, colour and guided place carry the state between these calls, so the drawing methods work
 * only during Paint.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using SkiaSharp;

namespace Halyard.Desktop.Developer;

/// <summary>
/// Draws the colliders near the camera: static ones blue, moving ones green, triggers orange; and the debug shapes of their bodies.
/// </summary>
internal sealed class ColliderDrawing : IGuides
{
    /// <summary>
    /// Serves three ends: radius of the search, limit for single triangles of a mesh, and scale of
    /// the fading in Line.
    /// </summary>
    private const float Reach = 40;
    private const int Segments = 20;

    private static readonly SKColor Still = new(0x6F, 0xA8, 0xFF), Moving = new(0x4C, 0xE0, 0x8A), Trigger = new(0xFF, 0xA0, 0x40);

    /// <summary>
    /// Filled again at each Paint, so no more than 1000 colliders are outlined at once.
    /// </summary>
    private readonly Collider[] near = new Collider[1000];
    /// <summary>
    /// Bodies already asked for guides in this Paint; one with several colliders would otherwise
    /// draw them several times.
    /// </summary>
    private readonly HashSet<Body> guided = [];
    /// <summary>
    /// Matrix of the body whose guides are being drawn. Box and Sphere of IGuides get no matrix, so
    /// it must be set before ShowGuides.
    /// </summary>
    private Matrix4x4 guidedPlace;
    private OverlayPaper paper = null!;
    private Eye eye = null!;
    /// <summary>
    /// The pen of Line. Guides change it too, so Paint sets it again for each collider.
    /// </summary>
    private SKColor colour;

    public void Paint(OverlayPaper paper, World world)
    {
        if (world.Picture.MainEye is not { } mainEye) return;
        (this.paper, eye) = (paper, mainEye);
        int count = world.Physics.Overlap(Probe.Sphere(eye.Transform.ShownPosition, Reach), new(LayerMask.Everything, WithTriggers: true), near);
        for (int i = 0; i < count; i++)
        {
            var collider = near[i];
            // Trigger is tested first, so a trigger on a moving body is orange, not green.
            colour = collider.IsTrigger ? Trigger : collider.Body != null ? Moving : Still;
            Outline(collider, collider.Transform.ShownMatrix);
            if (collider.Body is not { } body || !guided.Add(body)) continue;
            guidedPlace = body.Transform.ShownMatrix;
            body.Object.Find<IShowsGuides>()?.ShowGuides(this);
        }
        // This object outlives the worlds, and references left here would keep their colliders and
        // bodies in memory. The set must be empty anyway for the next Paint to ask each body
        // again.
        Array.Clear(near);
        guided.Clear();
    }

    void IGuides.Box(Vector3 centre, Vector3 size, uint colour)
    {
        this.colour = colour;
        Box(new(centre - size / 2, centre + size / 2), guidedPlace);
    }

    void IGuides.Sphere(Vector3 centre, float radius, uint colour)
    {
        this.colour = colour;
        for (int axis = 0; axis < 3; axis++) Ring(centre, axis, radius, guidedPlace);
    }

    private void Outline(Collider collider, Matrix4x4 place)
    {
        // A collider of another type draws nothing.
        switch (collider)
        {
            case BoxCollider box: Box(new(box.Centre - box.Size / 2, box.Centre + box.Size / 2), place); break;
            case SphereCollider sphere:
                for (int axis = 0; axis < 3; axis++) Ring(sphere.Centre, axis, sphere.Radius, place);
                break;
            case CapsuleCollider capsule: Capsule(capsule, place); break;
            case MeshCollider mesh: Triangles(mesh.Mesh, place); break;
            case GroundCollider ground: Triangles(ground.Mesh, place); break;
        }
    }

    private void Box(Box box, Matrix4x4 place)
    {
        for (int axis = 0; axis < 3; axis++)
        {
            // Four parallel edges for each axis. The two bits of the corner choose Min or Max on
            // the other two axes: for axis 0, corner 1 gives the edge along X at the greatest Y
            // and least Z.
            for (int corner = 0; corner < 4; corner++)
            {
                var from = box.Min;
                if ((corner & 1) != 0) from[(axis + 1) % 3] = box.Max[(axis + 1) % 3];
                if ((corner & 2) != 0) from[(axis + 2) % 3] = box.Max[(axis + 2) % 3];
                var to = from;
                to[axis] = box.Max[axis];
                Line(from, to, place);
            }
        }
    }

    private void Capsule(CapsuleCollider capsule, Matrix4x4 place)
    {
        int axis = (int)capsule.Direction;
        var end = Vector3.Zero;
        // Distance from the middle to the centre of each round end, as Height includes both ends:
        // height 1.8 and radius 0.3 give 0.6. A capsule lower than its two radii gets 0 and looks
        // like a sphere.
        end[axis] = Math.Max(0, capsule.Height / 2 - capsule.Radius);
        Ring(capsule.Centre + end, axis, capsule.Radius, place);
        Ring(capsule.Centre - end, axis, capsule.Radius, place);
        for (int side = 1; side < 3; side++)
        {
            var out1 = Vector3.Zero;
            out1[(axis + side) % 3] = capsule.Radius;
            Line(capsule.Centre + end + out1, capsule.Centre - end + out1, place);
            Line(capsule.Centre + end - out1, capsule.Centre - end - out1, place);
            Ring(capsule.Centre + end, (axis + side) % 3, capsule.Radius, place);
            Ring(capsule.Centre - end, (axis + side) % 3, capsule.Radius, place);
        }
    }

    private void Ring(Vector3 centre, int axis, float radius, Matrix4x4 place)
    {
        var before = centre;
        // One more point than segments: point 0 only sets the start, and point 20 falls on it
        // again and closes the ring. The axis is the one the ring stands square to.
        for (int i = 0; i <= Segments; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 2 * MathF.PI / Segments);
            var point = centre;
            point[(axis + 1) % 3] += cosine * radius;
            point[(axis + 2) % 3] += sine * radius;
            if (i > 0) Line(before, point, place);
            before = point;
        }
    }

    private void Triangles(SolidMesh mesh, Matrix4x4 place)
    {
        var from = eye.Transform.ShownPosition;
        for (int i = 0; i < mesh.TriangleCount; i++)
        {
            var (a, b, c) = mesh.CornersOf(i);
            // A mesh can reach far beyond the search radius, so each triangle is tested by its
            // centre, in world space.
            if (Vector3.Distance(Vector3.Transform((a + b + c) / 3, place), from) > Reach) continue;
            Line(a, b, place);
            Line(b, c, place);
            Line(c, a, place);
        }
    }

    private void Line(Vector3 from, Vector3 to, Matrix4x4 place)
    {
        Vector3 a = eye.ToView(Vector3.Transform(from, place)), b = eye.ToView(Vector3.Transform(to, place));
        if (a.Z < eye.Near && b.Z < eye.Near) return;
        // What reaches behind the eye is cut off just before it.
        if (a.Z < eye.Near) a = Cut(Vector3.Transform(from, place), Vector3.Transform(to, place), a.Z, b.Z);
        else if (b.Z < eye.Near) b = Cut(Vector3.Transform(to, place), Vector3.Transform(from, place), b.Z, a.Z);
        // The nearer end decides: full strength up to a depth of 8, 0.7 at 20, and 0.2 from 40 on,
        // so that far lines stay visible.
        byte strength = (byte)(255 * Math.Clamp(1.2f - Math.Min(a.Z, b.Z) / Reach, 0.2f, 1));
        paper.Line(a.X * paper.Width, (1 - a.Y) * paper.Height, b.X * paper.Width, (1 - b.Y) * paper.Height, colour.WithAlpha(strength));
    }

    /// <summary>
    /// Cuts in world space, before projection, where depth grows evenly along the line. With Near
    /// 0.1 and depths of -1 and 1 the share is 1.101 / 2, about 0.55. The extra hundredth puts the
    /// point just beyond the near plane, and the divisor can't be 0, since the ends lie on
    /// different sides of it.
    /// </summary>
    private Vector3 Cut(Vector3 behind, Vector3 ahead, float depthBehind, float depthAhead)
        => eye.ToView(Vector3.Lerp(behind, ahead, (eye.Near * 1.01f - depthBehind) / (depthAhead - depthBehind)));
}
