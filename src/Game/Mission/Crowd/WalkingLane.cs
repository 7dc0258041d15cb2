using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Crowd;

/// <summary>The hero's place and, while he runs, his predicted path, in which nobody wants to stand.</summary>
internal readonly record struct Rush(Vector3 From, Vector3 Way)
{
    /// <summary>Metres from him at which a stranger does not stay, those that one who passes keeps, and those within which their bodies are in each other.</summary>
    private const float ArmsLength = 1.15f, Passing = 0.72f, Inside = 0.58f;

    /// <summary>Metres a second from which on people look out, the seconds that they look ahead, and the metres that they keep.</summary>
    private const float LeastSpeed = 4, Foresight = 1.8f, Berth = 0.95f;

    public static Rush Of(Vector3 place, Vector3 velocity) => new(place, velocity.Flat().Length() > LeastSpeed ? velocity.Flat() * Foresight : Vector3.Zero);

    public bool Hits(Vector3 place) => Way != Vector3.Zero && (place - VelmorUtils.ProjectPointLine(place, From, From + Way)).Flat().Length() < Berth;

    /// <summary>Whether somebody there would stand at his elbow.</summary>
    public bool IsClose(Vector3 place) => DistanceTo(place) < ArmsLength;

    /// <summary>Whether somebody there would brush against him.</summary>
    public bool IsTouched(Vector3 place) => DistanceTo(place) < Passing;

    /// <summary>Whether the hero has come down where somebody stands, as after a jump beside a wall.</summary>
    public bool IsWithin(Vector3 place) => DistanceTo(place) < Inside;

    /// <summary>Metres to the hero unless he runs: then only his path counts.</summary>
    private float DistanceTo(Vector3 place)
        => Way != Vector3.Zero || MathF.Abs(place.Y - From.Y) > 1 ? float.PositiveInfinity : (place - From).Flat().Length();
}

/// <summary>
/// The line that a walker follows beside a link of the path graph. He keeps to the right, and avoids lamp posts, slower walkers and the hero in time.
/// </summary>
/// <param name="usualOffset">Metres to the right of the link where he walks if he can.</param>
internal sealed class WalkingLane(float usualOffset)
{
    /// <summary>Metres ahead at which he aims, and to which he looks for obstacles.</summary>
    private const float Pursuit = 1.4f, LookAhead = 3.2f;

    private static readonly Vector3 Shoulders = new(0.56f, 1.2f, 0.3f), Waist = Vector3.UnitY;

    /// <summary>Metres to the right that he tries when his own line is taken, in this order.</summary>
    private static readonly float[] Detours = [0.3f, 0.75f, 0, 1.2f, -0.35f, -0.75f, -1.2f];

    private Vector3 start, end, ahead, right;
    private float length, offset;

    public void Begin(Vector3 from, Vector3 to)
    {
        (start, end, length, ahead) = (from, to, (to - from).Flat().Length(), (to - from).Flat().Unit());
        right = new(ahead.Z, 0, -ahead.X);
    }

    /// <summary>Metres along the link that are left; below 0 beyond its end.</summary>
    public float Remaining(Vector3 position) => Vector3.Dot(end - position, ahead);

    public Vector3 Target(Vector3 position) => PointAhead(position, Pursuit, offset);

    /// <summary>The height of the link there, for where the ground has no collider yet.</summary>
    public float HeightAt(Vector3 position) => length > 0 ? Numbers.Lerp(end.Y, start.Y, Remaining(position) / length) : end.Y;

    /// <summary>Takes his own line if that is free, else stays on the present one, else takes the first that is free.</summary>
    public void Choose(Transform body, QueryFilter obstacles, in Rush rush)
    {
        if (IsFree(body, usualOffset, obstacles, rush)) offset = usualOffset;
        else if (offset == usualOffset || !IsFree(body, offset, obstacles, rush))
            foreach (float detour in Detours)
            {
                if (!IsFree(body, detour, obstacles, rush)) continue;
                offset = detour;
                return;
            }
    }

    private Vector3 PointAhead(Vector3 position, float metres, float toRight)
        => (end + ahead * MathF.Min(metres - Remaining(position), Pursuit / 2) + right * toRight).WithY(position.Y);

    /// <summary>Looks along the way over to a line, and then along the line itself.</summary>
    private bool IsFree(Transform body, float toRight, QueryFilter obstacles, in Rush rush)
    {
        var (here, over) = (body.Position, PointAhead(body.Position, Pursuit, toRight));
        return !rush.Hits(over) && !rush.IsTouched(over) && IsFree(body, Vector3.Lerp(here, over, 0.35f), over, obstacles)
            && IsFree(body, over, PointAhead(here, LookAhead, toRight), obstacles);
    }

    private static bool IsFree(Transform body, Vector3 from, Vector3 to, QueryFilter obstacles)
    {
        var size = Shoulders with { Z = Shoulders.Z + Vector3.Distance(from, to) };
        return !body.Object.World.Physics.Touches(Probe.Box((from + to) / 2 + Waist, size, Rotations.Look(to - from)), obstacles);
    }
}
