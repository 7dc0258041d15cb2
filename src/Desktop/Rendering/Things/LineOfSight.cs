using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// Measures what gives way to a camera and its subject, because it stands between the two, hangs over the camera or comes too close to it. A clearance
/// is 1 where the thing is out of the way, and 0 where it is fully in it.
/// </summary>
/// <param name="ahead">Where the camera looks; without it, at its subject.</param>
internal readonly struct LineOfSight(Vector3 eye, Followed followed, Vector3 ahead = default)
{
    /// <summary>Height of a person, and distances in metres between the camera and him at which he is in the way, and at which he is clear of it.</summary>
    private const float PersonHeight = 1.7f, PersonGone = 0.6f, PersonWhole = 1.3f;

    /// <summary>The same distances for somebody with whom he fights.</summary>
    private const float OpponentGone = 0.35f, OpponentWhole = 0.6f;

    /// <summary>The same for anybody once the subject is beaten, as parts of the way to it.</summary>
    private const float BystanderGone = 0.33f, BystanderWhole = 0.6f;

    /// <summary>
    /// How far the legs of somebody who walks reach beyond him, and the heights of the camera above his feet up to which they fully count, and not at all: one that
    /// looks up from the ground has them right before it.
    /// </summary>
    private const float Stride = 0.3f, LowEye = 0.5f, HighEye = 0.9f;

    /// <summary>
    /// What the picture's middle is: from the subject to where the camera looks, and so much beside and above both. And the width of it that somebody covers
    /// who stays, and of one who fully is in the way: he stands much taller in it than whom it is about. All for a picture at a distance of one metre.
    /// </summary>
    private const float MiddleAside = 0.85f, MiddleAbove = 0.15f, CoversLittle = 0.16f, CoversMuch = 0.22f;

    /// <summary>Radius in metres of the ball round anybody of a person's size, with arms stretched out.</summary>
    private const float PersonRadius = 1.8f;

    /// <summary>
    /// Metres from the middle of a person to his elbow, and those that come with each further size, since robots are square; half the width of the subject
    /// as a part of its radius.
    /// </summary>
    private const float Elbow = 0.3f, Bulk = 0.75f, Slimness = 0.3f;

    /// <summary>How near to the subject a person hides it, as a part of the distance at which the two touch in the picture.</summary>
    private const float PersonHides = 0.6f;

    /// <summary>
    /// Metres before the subject within which somebody with whom it fights stays, and within which anybody else does; and how much further away people may
    /// fully be in the way. Whoever bumps into its back is 0.55 m from it, and has to go.
    /// </summary>
    private const float OpponentRoom = 0.45f, TouchingRoom = 0.41f, RoomBand = 0.4f;

    /// <summary>The part of the way to the subject on which a trunk or pole can hide it; one that it leans against does not.</summary>
    private const float StemsUpTo = 0.9f;

    /// <summary>Height in metres from which on a crown hides anything, and the part of its half width at which it fully does.</summary>
    private const float LeastCrown = 0.5f, CrownHides = 0.7f;

    /// <summary>How much wider than itself a crown counts beside what is aimed at.</summary>
    private const float CrownBeside = 1.7f;

    /// <summary>Metres between the line of sight and the box of a vehicle or prop at which it is in the way, and at which it is clear: right before the eye.</summary>
    private const float HullHides = 0.5f, HullWhole = 1.3f;

    /// <summary>How much shorter those distances are at the subject, so that whoever is beside it stays whole.</summary>
    private const float Narrowing = 0.8f;

    /// <summary>
    /// How much less a height counts there, since a roof right below the line covers the lower half of the picture, and how much more a distance to the side:
    /// whoever drives past the subject leaves it in sight.
    /// </summary>
    private const float BelowShare = 0.6f, AsideShare = 2.5f;

    /// <summary>
    /// The same for a vehicle that the camera follows: the part of its upper half up to which it has to be in sight, and how many times as far off all distances
    /// count, as those of what hides little do. What covers no more than its bumper stays.
    /// </summary>
    private const float Roof = 0.5f, BesideVehicle = 3.5f;

    /// <summary>
    /// What a driver has to see, in radii of his vehicle: from the road below its bumper to that above its roof, and so much to either side. Behind it the
    /// picture's middle belongs to that, too, where a wall holds the camera aside: up to the last number as a part of the distance.
    /// </summary>
    private const float BelowBumper = -1.7f, RoadAboveRoof = 1.5f, HalfVehicle = 1.1f, MostAside = 0.35f;

    /// <summary>The part of that which a vehicle may hide, and with which it fully is in the way; and how finely that is measured.</summary>
    private const float HidesLittle = 0.03f, HidesMuch = 0.09f;
    private const int Columns = 12, Rows = 8;

    /// <summary>
    /// Shape of a vehicle in parts of its box: how high bonnet and boot are, and where the cabin begins and ends between them. A van, from so many metres on, fills
    /// its box.
    /// </summary>
    private const float Bonnet = 0.62f, CabinFrom = 0.15f, CabinTo = 0.72f, VanHeight = 1.8f;

    /// <summary>Cosines of the angles to the subject's side from which on a trunk is beside the view, and at which it fully is.</summary>
    private const float BesideFrom = 0.81f, BesideFully = 0.74f;

    /// <summary>
    /// Metres ahead up to which an awning is out of the picture even where the subject is nearer, and from the camera beyond which it hangs only beside the view:
    /// usually, and from within a house.
    /// </summary>
    private const float LeastAwningGap = 2.6f, AwningsOverhead = 6, AwningsOfHouse = 14;

    /// <summary>The part of the way to the subject up to which none hangs in the picture. Beyond that one is small, and hides the subject or nothing.</summary>
    private const float AwningShare = 0.8f;

    /// <summary>The part of the subject's upper half below which nothing hides it that bears it.</summary>
    private const float Chest = 0.5f;

    /// <summary>Parts of the line that are measured one by one.</summary>
    private const int Samples = 24;

    private readonly Vector3 way = followed.Centre - eye;

    public Vector3 Eye => eye;

    /// <summary>As <see cref="Followed.Load"/>.</summary>
    public SceneObject? Load => followed.Load;

    /// <summary>Whether the subject is no vehicle, and may want to get into one: those stay in sight.</summary>
    public bool IsOnFoot => followed.Front == null;

    /// <summary>Metres from the camera to the subject.</summary>
    public float Length => way.Length();

    /// <summary>
    /// Metres ahead, and from the camera, up to which no awning hangs in the picture: nearly to the subject. From within a house one looks out below them, and they
    /// hang beyond whoever stands before it.
    /// </summary>
    public Vector2 AwningGap => followed.IsSeenFromHouse ? new(AwningsOfHouse) : new(MathF.Max(Length * AwningShare, LeastAwningGap), AwningsOverhead);

    /// <summary>Whether some of a thing may be in the way.</summary>
    /// <param name="overhead">Metres from the camera within which it is where it hangs over it.</param>
    public bool MayBeHiddenBy(Vector3 centre, float radius, float overhead = ShaderConstants.GapOverhead)
    {
        var to = centre - eye;
        float share = Math.Clamp(Vector3.Dot(to, way) / way.LengthSquared(), 0, 1);
        float reach = radius + followed.Radius * ShaderConstants.GapAside * share;
        bool isOverhead = to.Y + radius > 0 && to.Length() < radius + overhead;
        return isOverhead || Vector3.DistanceSquared(to, way * share) < reach * reach;
    }

    /// <summary>From 0 for what stands where the camera looks to 1 for what stands at the sides of the picture or out of it.</summary>
    public float ShareBeside(Vector3 foot)
        => Numbers.SmoothStep(0, 1, (BesideFrom - Vector3.Dot((foot - eye).Flat().Unit(), way.Flat().Unit())) / (BesideFrom - BesideFully));

    /// <summary>Clearance of a trunk or pole, which hides the subject where it runs through the middle of it.</summary>
    /// <param name="foot">Where it stands.</param>
    /// <param name="stem">Its radius and height.</param>
    public float ClearanceOfStem(Vector3 foot, Vector2 stem)
    {
        Vector3 to = foot - eye, flat = way.Flat();
        float share = Vector3.Dot(to.Flat(), flat) / MathF.Max(flat.LengthSquared(), 0.01f);
        if (share is <= 0 or > StemsUpTo || way.Y * share > to.Y + stem.Y) return 1;
        return (Vector3.Distance(to.Flat(), flat * share) - stem.X) / (followed.Radius * Slimness * share);
    }

    /// <summary>Clearance of a tree's crown, which hides the subject where the line of sight runs through it. It fills its box as an egg does.</summary>
    /// <param name="place">From its model to the world.</param>
    /// <param name="box">In its model.</param>
    public float ClearanceOfCrown(in Matrix4x4 place, Box box)
    {
        if (box.Size.Y < LeastCrown || !Matrix4x4.Invert(place, out var toModel)) return 1;
        Vector3 from = Vector3.Transform(eye, toModel), to = Vector3.Transform(eye + way * StemsUpTo, toModel);
        float nearest = float.PositiveInfinity;
        for (int i = 0; i <= Samples; i++)
            nearest = MathF.Min(nearest, ((Vector3.Lerp(from, to, i / (float)Samples) - box.Centre) / (box.Size / 2)).Length());
        return (nearest - CrownHides) / (1 - CrownHides);
    }

    /// <summary>Clearance of a crown that would cover half of the picture beside what is aimed at.</summary>
    public float ClearanceBeside(in Matrix4x4 place, Box box)
    {
        var half = box.Size * (CrownBeside / 2);
        return MayBeHiddenBy(Vector3.Transform(box.Centre, place), half.Length() * place.M22)
            ? ClearanceOfCrown(place, new(box.Centre - half, box.Centre + half)) : 1;
    }

    /// <summary>Clearance of a vehicle or prop by its bounding box.</summary>
    /// <param name="place">From its model to the world.</param>
    /// <param name="box">In its model.</param>
    /// <param name="hidesLittle">Whether only what is before the subject's middle hides it: of a load over its head, or of a parked two-wheeler.</param>
    public float ClearanceOf(in Matrix4x4 place, Box box, bool hidesLittle)
    {
        if (!Matrix4x4.Invert(place, out var toModel)) return 1;
        var from = Vector3.Transform(eye, toModel);
        if (Bears(toModel, box, from.Y)) return 1;
        bool isVehicle = followed.Front != null;
        var goal = eye + way * (1 - MathF.Min(followed.Radius / way.Length(), 1));
        var to = Vector3.Transform(isVehicle ? goal + Vector3.UnitY * (followed.Radius * Roof) : goal, toModel);
        var right = Vector3.Cross(Vector3.UnitY, (to - from).Flat().Unit());
        float nearest = float.PositiveInfinity;
        for (int i = 0; i <= Samples; i++)
        {
            float share = i / (float)Samples;
            var point = Vector3.Lerp(from, to, share);
            var off = point - Vector3.Clamp(point, box.Min, box.Max);
            off += right * (Vector3.Dot(off, right) * (AsideShare - 1));
            nearest = MathF.Min(nearest, (off with { Y = off.Y * BelowShare }).Length() / (1 - Narrowing * share));
        }
        return Numbers.SmoothStep(0, 1, (nearest * (isVehicle || hidesLittle ? BesideVehicle : 1) - HullHides) / (HullWhole - HullHides));
    }

    /// <summary>Clearance of a vehicle by how much it hides of the one that the camera follows, and of the road before that. One alongside hides neither.</summary>
    /// <param name="place">From its model to the world.</param>
    /// <param name="box">In its model.</param>
    public float ClearanceOfVehicle(in Matrix4x4 place, Box box)
    {
        Vector3 forward = (ahead == default ? way : ahead).Flat().Unit(), right = Vector3.Cross(Vector3.UnitY, forward);
        float depth = Vector3.Dot(way, forward), aside = Vector3.Dot(way, right), radius = followed.Radius;
        if (followed.Front is not { } front || depth <= radius || !Matrix4x4.Invert(place, out var toModel)) return 1;
        var half = front - followed.Centre;
        bool isBehind = Vector3.Dot(Vector3.Transform(box.Centre, place) - followed.Centre, half) < -half.LengthSquared();
        float middle = isBehind ? aside - Math.Clamp(aside, -MostAside * depth, MostAside * depth) : aside;
        float left = MathF.Min(aside, middle) - HalfVehicle * radius, width = MathF.Max(aside, middle) + HalfVehicle * radius - left;
        bool isVan = box.Size.Y > VanHeight;
        Box body = isVan ? box : box with { Max = box.Max.WithY(float.Lerp(box.Min.Y, box.Max.Y, Bonnet)) };
        Box cabin = new(box.Min with { Z = box.Min.Z + box.Size.Z * CabinFrom }, box.Max with { Z = box.Min.Z + box.Size.Z * CabinTo });
        var from = Vector3.Transform(eye, toModel);
        int hidden = 0;
        for (int i = 0; i < Columns * Rows; i++)
        {
            float x = left + width * (i % Columns + 0.5f) / Columns, y = way.Y + radius * float.Lerp(BelowBumper, RoadAboveRoof, (i / Columns + 0.5f) / Rows);
            var look = Vector3.TransformNormal((forward * depth + right * x + Vector3.UnitY * y) * (1 - radius / depth), toModel);
            if (IsCrossed(body, from, look) || IsCrossed(cabin, from, look)) hidden++;
        }
        return Numbers.SmoothStep(1, 0, (hidden / (float)(Columns * Rows) - HidesLittle) / (HidesMuch - HidesLittle));
    }

    private static bool IsCrossed(Box box, Vector3 from, Vector3 look)
    {
        Vector3 one = (box.Min - from) / look, other = (box.Max - from) / look, enters = Vector3.Min(one, other), leaves = Vector3.Max(one, other);
        float begin = MathF.Max(enters.X, MathF.Max(enters.Y, enters.Z)), end = MathF.Min(leaves.X, MathF.Min(leaves.Y, leaves.Z));
        return begin <= end && begin <= 1 && end >= 0;
    }

    /// <summary>Whether the subject stands on something low, such as a machine that it uses, and eye and chest are both above that.</summary>
    private bool Bears(in Matrix4x4 toModel, Box box, float eyeHeight)
    {
        var chest = Vector3.Transform(followed.Centre + Vector3.UnitY * (followed.Radius * Chest), toModel);
        return MathF.Min(chest.Y, eyeHeight) > box.Max.Y && box.Contains(chest.WithY(box.Max.Y));
    }

    /// <summary>Clearance of a person by his distance from the camera alone. With an opponent it only must not be inside him.</summary>
    /// <param name="feet">Where he stands.</param>
    /// <param name="size">How many times as large as a man he is.</param>
    public float ClearanceAtLens(Vector3 feet, float size = 1)
    {
        var to = feet - eye;
        float distance = to.WithY(Math.Clamp(0, to.Y, to.Y + PersonHeight * size)).Length() / size;
        if (!followed.IsInBrawl) distance -= Stride * Numbers.InverseLerp(HighEye, LowEye, -to.Y / size);
        var (gone, whole) = followed.IsBeaten ? (MathF.Max(PersonGone, Length * BystanderGone), MathF.Max(PersonWhole, Length * BystanderWhole))
            : followed.IsInBrawl ? (OpponentGone, OpponentWhole) : (PersonGone, PersonWhole);
        return Numbers.SmoothStep(0, 1, (distance - gone) / (whole - gone));
    }

    /// <summary>Clearance of a person by how much of the picture's middle he covers. One beside the lens may be as near, and stays.</summary>
    private float ClearanceOfMiddle(Vector3 feet, float size)
    {
        Vector3 to = feet - eye, forward = (ahead == default ? way : ahead).Flat().Unit(), right = Vector3.Cross(Vector3.UnitY, forward);
        float depth = Vector3.Dot(to, forward), subject = Vector3.Dot(way, forward);
        if (depth <= 0 || subject <= 0) return 1;
        var (middle, half) = (Vector3.Dot(to, right) / depth, Elbow * size / depth);
        float aside = Vector3.Dot(way, right) / subject, height = way.Y / subject;
        if ((to.Y + PersonHeight * size) / depth < height - MiddleAbove || to.Y / depth > height + MiddleAbove) return 1;
        float covered = MathF.Min(middle + half, MathF.Max(aside, 0) + MiddleAside) - MathF.Max(middle - half, MathF.Min(aside, 0) - MiddleAside);
        return Numbers.SmoothStep(1, 0, (covered - CoversLittle) / (CoversMuch - CoversLittle));
    }

    /// <summary>What is left of a person who is in the way: nothing right before the camera, where a few of his pixels would fill the picture with dots.</summary>
    public float ShareLeftAtLens(Vector3 feet) => MathF.Max(1 - (1 - ClearanceAtLens(feet)) * 5, 0);

    /// <summary>Clearance of a person by where his feet are.</summary>
    /// <param name="feet">Where he stands.</param>
    /// <param name="radius">Of the ball round him: a robot hides more than a man.</param>
    public float ClearanceOf(Vector3 feet, float radius)
    {
        float size = MathF.Max(1, radius / PersonRadius), company = (followed.IsInBrawl ? OpponentRoom : TouchingRoom) / size;
        var to = feet - eye;
        float length = way.Flat().Length(), along = Vector3.Dot(to, way.Flat().Unit());
        if (to.Flat().Length() > length + PersonWhole) return 1;
        float clearance = ClearanceAtLens(feet, size);
        if (along <= 0 || along >= length - company) return clearance;
        if (!followed.IsInBrawl) clearance = MathF.Min(clearance, ClearanceOfMiddle(feet, size));
        var onLine = way * (along / length);
        // Whoever is only beside it stays whole: a ghost there would disturb more than a neighbour.
        float touching = Elbow + (size - 1) * Bulk + followed.Radius * Slimness * along / length;
        float aside = Vector3.Distance(OnBody(onLine.Y), onLine) / touching;
        float hides = Numbers.SmoothStep(1, 0, (aside - PersonHides) / (1 - PersonHides))
            * Numbers.SmoothStep(0, 1, (length - along - company) / (followed.IsInBrawl ? RoomBand : RoomBand / 2));
        return MathF.Min(clearance, 1 - hides);

        Vector3 OnBody(float height) => to.WithY(Math.Clamp(height, to.Y, to.Y + PersonHeight * size));
    }
}
