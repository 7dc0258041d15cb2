using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Animation;

/// <summary>
/// Cloth simulation of a cape: a grid of particles that hangs from a line in this object's space, with distance constraints between neighbours and
/// collisions with <see cref="Capsules"/> and the ground. The particles are the joints of a skinned model. It is only seen, so it runs once a frame.
/// </summary>
public sealed class ClothGrid : Component
{
    public const int Columns = 9, Rows = 12;

    /// <summary>Iterations of the constraints in each step.</summary>
    private const int Rounds = 4;

    /// <summary>
    /// Bounds of a step in seconds: a longer frame is divided, and shorter ones are put together. What the constraints correct in a very short step would
    /// count as a great speed in the next one.
    /// </summary>
    private const float LongestStep = 1 / 60f, ShortestStep = 1 / 200f;

    private const float Gravity = 9.8f, Damping = 2.2f;

    /// <summary>
    /// Air drag: acceleration per metre a second of headwind across a face, and its limit. The particles move along with their line, so its velocity
    /// acts on them as wind.
    /// </summary>
    private const float Drag = 1.7f, MostWind = 24;

    /// <summary>Share of the line's rotation that the particles follow at once.</summary>
    private const float SharedTurn = 0.75f;

    /// <summary>Strength and pace of the flutter in a strong wind.</summary>
    private const float Flutter = 0.35f, FlutterRate = 11;

    /// <summary>Acceleration and pace of the breeze that always lifts it a little off its wearer's back, and lets it fall again.</summary>
    private const float Breeze = 1.1f, BreezeRate = 1.3f;

    /// <summary>Distance in metres moved in one frame that counts as a teleport.</summary>
    private const float Jump = 3;

    /// <summary>Width of the lower edge beside the upper one's.</summary>
    private const float Flare = 1.5f;

    /// <summary>Metres between the cloth and what it lies on.</summary>
    private const float Thickness = 0.02f;

    private readonly Vector3[] places = new Vector3[Columns * Rows], before = new Vector3[Columns * Rows], hung = new Vector3[Columns];
    private readonly float[] across = new float[Rows];
    private readonly List<Bulge> bodies = [];
    private Matrix4x4 toWorld, toLocal;
    private Vector3 origin, velocity;
    private Quaternion turn;
    private ModelRenderer renderer = null!;
    private float lastStep = LongestStep, owed;
    private bool isHung;

    /// <summary>A capsule in world space. Its reach includes the thickness of the cloth.</summary>
    private readonly record struct Bulge(Vector3 From, Vector3 Axis, float PerLength, float Reach);

    /// <summary>Where the upper edge is fastened, in this object's space, from the left to the right.</summary>
    public required Vector3[] Line { get; init; }

    /// <summary>Metres from the upper to the lower edge.</summary>
    public required float Length { get; init; }

    /// <summary>The colours of its back, its lining and its hem, in linear light.</summary>
    public required (Vector4 Back, Vector4 Lining, Vector4 Hem) Colours { get; init; }

    /// <summary>Whether it also moves in a pause: for menus.</summary>
    public bool IsUnscaled { get; init; }

    /// <summary>The ground that it lies on, which is looked for straight below. Null for none.</summary>
    public QueryFilter? Ground { get; init; }

    public List<ClothCapsule> Capsules { get; } = [];

    /// <summary>The point of a row and a column, in world space as last shown.</summary>
    public Vector3 this[int row, int column] => places[row * Columns + column];

    protected override void OnCreate()
    {
        for (int row = 0; row < Rows; row++) across[row] = Across(row);
        renderer = Object.Add(new ModelRenderer { Model = ClothModel.Make(this), OwnsModel = true });
    }

    protected override void OnEnable() => isHung = false;

    protected override void OnLateFrame()
    {
        float delta = IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        Follow(delta);
        owed += delta;
        if (owed >= ShortestStep)
        {
            Gather();
            int steps = (int)MathF.Ceiling(owed / LongestStep);
            for (int i = 0; i < steps; i++) Step(owed / steps, (i + 1f) / steps);
            owed = 0;
        }
        Show();
    }

    /// <summary>Distance in metres between two neighbours of a row.</summary>
    private float Across(int row)
    {
        float upper = 0;
        for (int i = 1; i < Line.Length; i++) upper += Vector3.Distance(Line[i - 1], Line[i]);
        return upper / (Columns - 1) * float.Lerp(1, Flare, row / (Rows - 1f));
    }

    /// <summary>Carries all points along with what they hang on.</summary>
    private void Follow(float delta)
    {
        var (place, rotation) = (Transform.Position, Transform.Rotation);
        // One NaN would spread over the whole cloth and never vanish.
        if (!isHung || Vector3.Distance(place, origin) > Jump || !float.IsFinite(places[^1].X + places[^1].Y + places[^1].Z))
        {
            Hang();
            (isHung, origin, turn, velocity) = (true, place, rotation, Vector3.Zero);
            return;
        }
        var moved = place - origin;
        var turned = Quaternion.Slerp(Quaternion.Identity, rotation * Quaternion.Inverse(turn), SharedTurn);
        for (int i = 0; i < places.Length; i++)
        {
            var swing = places[i] - before[i];
            places[i] = place + Vector3.Transform(places[i] - origin, turned);
            before[i] = places[i] - Vector3.Transform(swing, turned);
        }
        if (delta > 0) velocity = Vector3.Lerp(velocity, moved / delta, Numbers.Approach(0.05f, delta));
        (origin, turn) = (place, rotation);
    }

    private void Hang()
    {
        for (int i = 0; i < places.Length; i++) places[i] = before[i] = Transform.ToWorld(AtRest(i / Columns, i % Columns));
    }

    /// <summary>The place of a point in this object's space as it was sewn: straight down from its line.</summary>
    internal Vector3 AtRest(int row, int column)
        => OnLine(column) + new Vector3((column - (Columns - 1) / 2f) * (Across(row) - Across(0)), -row * Length / (Rows - 1), -0.012f * row);

    private Vector3 OnLine(int column)
    {
        float at = column / (Columns - 1f) * (Line.Length - 1);
        int from = Math.Min((int)at, Line.Length - 2);
        return Vector3.Lerp(Line[from], Line[from + 1], at - from);
    }

    // PERF: everything that a step asks for is worked out once a frame.
    private void Gather()
    {
        toWorld = Transform.Matrix;
        Matrix4x4.Invert(toWorld, out toLocal);
        for (int i = 0; i < Columns; i++) hung[i] = Vector3.Transform(OnLine(i), toWorld);
        bodies.Clear();
        foreach (var capsule in Capsules)
        {
            if (!capsule.From.IsAlive || !capsule.To.IsAlive) continue;
            var from = capsule.From.Transform.ToWorld(capsule.FromOffset);
            var axis = capsule.To.Transform.ToWorld(capsule.ToOffset) - from;
            bodies.Add(new(from, axis, 1 / Math.Max(axis.LengthSquared(), 1e-6f), capsule.Radius + Thickness));
        }
    }

    private void Step(float delta, float share)
    {
        // Verlet integration takes the velocity from the last step, which may have been of another length.
        float kept = MathF.Exp(-Damping * delta) * (delta / lastStep), now = (float)Clock.UnscaledNow + share * 0.01f;
        float speed = velocity.Length();
        var back = Vector3.Transform(-Vector3.UnitZ, turn) * Breeze;
        for (int row = 1; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                int i = row * Columns + column;
                var normal = NormalAt(row, column);
                // The wind only pushes across the cloth, and lets it stream along itself.
                float headwind = -Vector3.Dot(velocity, normal) * (1 + Flutter * MathF.Sin(now * FlutterRate + row * 0.9f + column * 1.7f));
                var wind = normal * Math.Clamp(headwind * Drag, -MostWind, MostWind) - velocity * (0.12f * Drag);
                if (speed > 1) wind += normal * (MathF.Sin(now * FlutterRate * 0.7f + row * 0.6f - column) * Math.Min(speed, 12) * Flutter);
                wind += back * (0.5f + 0.5f * MathF.Sin(now * BreezeRate + column * 0.45f));
                var next = places[i] + (places[i] - before[i]) * kept + (wind - Vector3.UnitY * Gravity) * (delta * delta);
                (before[i], places[i]) = (places[i], next);
            }
        lastStep = delta;
        for (int round = 0; round < Rounds; round++)
        {
            Pull();
            PushOut();
        }
    }

    /// <summary>Brings neighbours back to their distances; the upper edge does not give way.</summary>
    private void Pull()
    {
        hung.CopyTo(places, 0);
        float down = Length / (Rows - 1);
        for (int row = 0; row < Rows; row++)
        {
            float aside = across[row];
            for (int column = 0; column < Columns; column++)
            {
                int i = row * Columns + column;
                if (column > 0 && row > 0) Hold(i - 1, i, aside, isLower: false);
                if (row > 0) Hold(i - Columns, i, down, isLower: row == 1);
                // Without these it would fold like paper.
                if (row > 1) Hold(i - 2 * Columns, i, 2 * down, isLower: row == 2, stiffness: 0.25f);
                if (column > 1 && row > 0) Hold(i - 2, i, 2 * aside, isLower: false, stiffness: 0.6f);
            }
        }
    }

    private void Hold(int first, int second, float length, bool isLower, float stiffness = 1)
    {
        var apart = places[second] - places[first];
        float distance = apart.Length();
        if (distance < 1e-5f) return;
        var correction = apart * ((distance - length) / distance * stiffness);
        if (isLower) places[second] -= correction;
        else
        {
            places[first] += correction / 2;
            places[second] -= correction / 2;
        }
    }

    private void PushOut()
    {
        var found = CollectionsMarshal.AsSpan(bodies);
        for (int i = Columns; i < places.Length; i++)
        {
            var place = places[i];
            foreach (ref readonly var body in found)
            {
                var way = place - body.From;
                way -= body.Axis * Math.Clamp(Vector3.Dot(way, body.Axis) * body.PerLength, 0, 1);
                float squared = way.LengthSquared();
                if (squared < body.Reach * body.Reach && squared > 1e-10f) place += way * (body.Reach / MathF.Sqrt(squared) - 1);
            }
            places[i] = KeepBehind(place, i / Columns / (Rows - 1f));
        }
    }

    /// <summary>Keeps a point of the cape behind the wearer, however fast he turns.</summary>
    private Vector3 KeepBehind(Vector3 place, float row)
    {
        var local = Vector3.Transform(place, toLocal);
        float most = row <= 0.5f ? Line[Line.Length / 2].Z - 0.03f : (row - 0.5f) * 0.5f - 0.14f;
        return local.Z > most && MathF.Abs(local.X) < 0.45f ? Vector3.Transform(local with { Z = most }, toWorld) : place;
    }

    private Vector3 NormalAt(int row, int column)
    {
        int left = Math.Max(column - 1, 0), right = Math.Min(column + 1, Columns - 1), up = Math.Max(row - 1, 0), down = Math.Min(row + 1, Rows - 1);
        return Vector3.Cross(this[up, column] - this[down, column], this[row, right] - this[row, left]).Unit();
    }

    private void Show()
    {
        if (Ground is { } filter) LieOnGround(filter);
        Matrix4x4.Invert(renderer.Transform.Matrix, out var toModel);
        if (renderer.Pose.Length != places.Length + 1) renderer.Pose = new Matrix4x4[places.Length + 1];
        renderer.Pose[0] = Matrix4x4.Identity;
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                var ahead = -NormalAt(row, column);
                var right = Vector3.Cross(this[Math.Max(row - 1, 0), column] - this[Math.Min(row + 1, Rows - 1), column], ahead).Unit();
                var (up, place) = (Vector3.Cross(ahead, right), this[row, column]);
                var matrix = new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, place.X, place.Y, place.Z, 1);
                renderer.Pose[row * Columns + column + 1] = matrix * toModel;
            }
    }

    private void LieOnGround(QueryFilter filter)
    {
        var hit = World.Physics.Ray(Transform.Position + Vector3.UnitY * 0.5f, -Vector3.UnitY, Length + 1.5f, filter);
        if (!hit.Found) return;
        for (int i = Columns; i < places.Length; i++)
        {
            float depth = Vector3.Dot(hit.Point - places[i], hit.Normal) + 2 * Thickness;
            if (depth > 0) places[i] += hit.Normal * depth;
        }
    }
}
