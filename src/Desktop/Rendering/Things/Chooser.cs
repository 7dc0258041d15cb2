using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Culling and level of detail (LOD): fills each view's draw list, and writes the data of everything visible once a frame.</summary>
internal sealed class Chooser(ThingTable things, DataStream data, Entries entries, MeshStore meshes)
{
    /// <summary>Fractions of half the view's height at which the next coarser level of detail takes over.</summary>
    private static readonly float[] Steps = [0.25f, 0.1f, 0.04f, 0.015f];

    /// <summary>Width of the cross-fade around such a threshold, in which both levels are drawn with a part of their pixels each.</summary>
    private const float FadeBand = 0.08f;

    /// <summary>Fraction of half the view's height from which a thing hides enough to be worth the depth pre-pass.</summary>
    private const float OccluderShare = 0.35f;

    /// <summary>Distances in metres between the camera and a trunk or pole at which the thing is invisible, and at which it is opaque.</summary>
    private const float StemGone = 0.2f, StemWhole = 0.7f;

    /// <summary>
    /// The same while the camera follows somebody: a pole goes before its top is cut off, and a trunk before it fills a tenth of the picture, which is
    /// that many of its radii away. It comes back where it is further away by the next number, as a part of that distance. At the sides of the picture it may
    /// come nearer, down to the last number as a part of all these distances.
    /// </summary>
    private const float FollowedStemGone = 2.2f, FollowedStemRadii = 10, FollowedStemBand = 0.25f, FollowedStemBeside = 0.75f;

    /// <summary>
    /// The same distances for its crown, so that leaves never fill the picture of a high camera. Metres down to one who walks below it count more.
    /// </summary>
    private const float CrownGone = 0.4f, CrownWhole = 3, CrownDepth = 2.6f;

    /// <summary>The same distances for the bounding box of a vehicle or prop.</summary>
    private const float HullGone = 0.05f, HullWhole = 0.5f;

    /// <summary>
    /// The same distances for crates, benches and what people carry, which the camera passes through while it follows somebody, and the radius up to
    /// which a thing in the street counts as such.
    /// </summary>
    private const float FurnitureGone = 1, FurnitureWhole = 1.4f, FurnitureRadius = 2;

    /// <summary>
    /// The same for what has come loose, such as a lamp that leans toward the camera, and for two-wheelers behind a driver, as shares of the way to the subject:
    /// a rider's back would cover much of the road. The last number is the width in metres below which a vehicle is a two-wheeler.
    /// </summary>
    private const float LooseGone = 0.4f, LooseWhole = 0.5f, TwoWheeler = 1.2f;

    /// <summary>The parts of a two-wheeler's width and height that its saddle reaches. Handlebars hide nobody.</summary>
    private const float SaddleWidth = 0.5f, SaddleHeight = 0.75f;

    /// <summary>
    /// The same distances for parasols, stalls, bus shelters and washing lines, whose cloth would hang over the camera with its near half cut away: things
    /// that are higher than people, with up to this diagonal in metres.
    /// </summary>
    private const float ClothGone = 1.8f, ClothWhole = 2.4f, ClothHeight = 2, ClothSize = 6;

    /// <summary>
    /// The same distances for what hangs across a street, with up to the diagonal in metres: a camera above a van would look at a sheet in place of the road.
    /// </summary>
    private const float HangingGone = 3.4f, HangingWhole = 5, HangingSize = 10;

    /// <summary>Height in metres up to which a thing is flat, and how near to its middle a trunk rises from it, as one does from a grating.</summary>
    private const float FlatHeight = 0.1f, AtFoot = 0.3f;

    /// <summary>Metres from the middle of a bench or table to whoever sits there; others only pass under its parasol.</summary>
    private const float AtTable = 1;

    /// <summary>Metres to the side from a person's root within which his body is while he stands, and what he holds or wears.</summary>
    private const float HalfWidth = 0.6f, ArmsLength = 2;

    /// <summary>What is left of an opponent who hides the subject. Anybody else who does goes wholly: a ghost in the middle of the picture would hide as much.</summary>
    private const float OpponentShare = 0.25f;

    /// <summary>What is left of a vehicle that hides somebody on foot, and of whoever sits in it.</summary>
    private const float VehicleShare = 0.45f;

    /// <summary>Radius in metres of the ball round somebody from which on he is a giant, whose limbs alone hide a man.</summary>
    private const float GiantRadius = 2.6f;

    /// <summary>
    /// What is left at least of a thing that a vehicle's front touches, so that the driver sees what stops him; metres from the front within which that
    /// holds, and beyond which it no longer does.
    /// </summary>
    private const float TouchedShare = 0.55f, Touched = 2, Untouched = 3;

    /// <summary>Seconds by which a thing on the way of a moving camera gives way before it is reached: a fade, and the picture in which that begins.</summary>
    private const float Ahead = (float)Fades.Duration + 0.03f;

    /// <summary>
    /// Speeds in metres a second of the camera up to which the distances above leave time for a fade, and from which on a change of place is a cut; metres
    /// between the places on its way that are looked at.
    /// </summary>
    private const float UnhurriedSpeed = 10, CutSpeed = 150, AheadStep = 4;

    private readonly Fades fades = new();

    /// <summary>Trunks that are giving way, by their feet: those of this frame, and those of the last one, with which goes what they rise from.</summary>
    private List<(Vector3 Foot, float Opacity)> goingTrunks = [], goneTrunks = [];

    /// <summary>The same for benches, tables and stalls, with which goes whoever sits at them: he would be left in the air.</summary>
    private List<(Matrix4x4 ToModel, Box Box, Vector3 Middle, float Opacity)> goingSeats = [], goneSeats = [];

    private int[] seen = [], sorted = [];

    // Of the view that is being chosen for.
    private View view = null!;
    private Frustum sight;
    private long frame;

    /// <summary>Where the camera and its subject were in the last picture, and how far ahead of both things give way.</summary>
    private (Vector3 Eye, Vector3 Subject) before, way;

    private double time, step;

    /// <summary>Whether nothing waits for uploads, so that a level of detail may come late.</summary>
    private bool mayBeLate;

    /// <summary>Begins a frame: moves on whatever gives way to a camera or comes back.</summary>
    /// <param name="time">In seconds.</param>
    /// <param name="followsDrawn">Whether the last frame was drawn, so that this one does not wait for uploads.</param>
    public void Advance(double time, bool followsDrawn)
    {
        mayBeLate = followsDrawn;
        (step, this.time) = (time - this.time, time);
        fades.Advance(time);
        (goingTrunks, goneTrunks) = (goneTrunks, goingTrunks);
        goingTrunks.Clear();
        (goingSeats, goneSeats) = (goneSeats, goingSeats);
        goingSeats.Clear();
    }

    public void See(View view, in Frustum sight, long frame)
    {
        (this.view, this.sight, this.frame) = (view, sight, frame);
        view.Clear();
        if (sight.Follows is { } followed) LookAhead(followed.Centre);
        int count = things.See(sight, ref seen);
        if (sight.KeepsFree is { } room) LeaveOutVehicles(room, count);
        if (!sight.OnlyCasting) PutNearestFirst(count);
        for (int i = 0; i < count; i++) Show(seen[i]);
        view.Sort(entries);
    }

    private void LookAhead(Vector3 subject)
    {
        var (eye, moved) = (sight.Eye, sight.Eye - before.Eye);
        float speed = step > 0 ? moved.Length() / (float)step : 0;
        float share = speed is > UnhurriedSpeed and < CutSpeed ? Ahead * (1 - UnhurriedSpeed / speed) / (float)step : 0;
        way = (moved * share, (subject - before.Subject) * share);
        before = (eye, subject);
    }

    /// <summary>Sorts what is in view by distance in steps of a fifth, so that what is near hides the rest before that is shaded.</summary>
    private void PutNearestFirst(int count)
    {
        const int steps = 48;
        if (sorted.Length < seen.Length) sorted = new int[seen.Length];
        Span<int> ends = stackalloc int[steps];
        ends.Clear();
        for (int i = 0; i < count; i++) ends[StepOf(seen[i])]++;
        for (int i = 1; i < steps; i++) ends[i] += ends[i - 1];
        for (int i = count - 1; i >= 0; i--) sorted[--ends[StepOf(seen[i])]] = seen[i];
        (seen, sorted) = (sorted, seen);

        // A float's exponent and the first bit after it are a logarithm that costs nothing. Up to a metre all is equally near.
        int StepOf(int index)
            => Math.Clamp((BitConverter.SingleToInt32Bits(Vector3.DistanceSquared(things.CentreOf(index), sight.Eye)) >> 22) - 254, 0, steps - 1);
    }

    /// <summary>Takes down the vehicles and props that a staged picture leaves out, before anybody is drawn who sits in one.</summary>
    // PERF: compiled in full at once, or the first talk would wait for that.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LeaveOutVehicles(in FreeRoom room, int count)
    {
        foreach (int index in seen.AsSpan(0, count))
        {
            ref var thing = ref things[index];
            if (thing is { IsHull: true, Source: { } source } && IsInTheWay(thing, things.CentreOf(index), things.RadiusOf(index), room))
                view.Fade(source.Object, 0);
        }
    }

    private void Show(int index)
    {
        ref var thing = ref things[index];
        var (centre, radius) = (things.CentreOf(index), things.RadiusOf(index));
        if (sight.OnlyCasting && !(thing.CastsShadow && sight.Receivers.AreShadedBy(centre, radius, default))) return;
        // What walks or drives would stay in a probe long after it has gone.
        if (sight.IsProbe && (thing.IsAlive || thing.Model!.Model.Skin != null || thing.Source is { IsMirrored: false })) return;
        if (sight.Layers != uint.MaxValue && thing.Source is { } source && !sight.ShowsLayer(source.Object.Layer)) return;

        var (middle, reach) = thing.Bearer is { } bearer
            ? (Vector3.Transform(bearer.Centre, thing.Place), bearer.Radius * thing.Place.M22) : (centre, radius);
        if (sight.KeepsFree is { } room && (thing.Source is not { } part ? IsInTheWay(thing, middle, reach, room)
            : (thing.IsHull || thing.FadesWithRoot) && view.OpacityOf(part.Object) == 0)) return;

        float distance = sight.IsFlat ? 1 : MathF.Max(Vector3.Distance(centre, sight.Eye), 0.01f);
        float share = radius / (distance * sight.Lens);
        float presence = things.ImportanceOf(index) / (distance * sight.Lens * Frustum.Smallest) - 1;
        float clearance = sight.OnlyCasting ? 1 : ClearanceOf(thing, sight.Eye, distance - radius);
        bool isCut = false, isFaint = false, wasInView = thing.InViewUntil == frame;
        if (sight.Follows != null) thing.InViewUntil = frame + 1;
        if (thing.IsHouse)
            isCut = !sight.OnlyCasting && sight.Follows is { IsSeenFromHouse: true } or { IsSeenPastBalconies: true }
                && new LineOfSight(sight.Eye, sight.Follows.Value).MayBeHiddenBy(centre, radius);
        else if ((thing.GivesWay || thing.FadesWithRoot) && !sight.OnlyCasting && sight.Follows is { } followed
            && thing.Source?.Object.Root is var root && root != followed.Object.Root && (root == null || root != followed.Company))
        {
            var line = new LineOfSight(sight.Eye, followed, sight.Ahead);
            bool isNear = line.MayBeHiddenBy(middle, reach, thing.Source is { IsCloth: true } ? line.AwningGap.Y : ShaderConstants.GapOverhead);
            bool isVehicle = thing.Source is { Hull: not null };
            isCut = isNear && thing.GivesWay && !GoesAsWhole(thing, reach);
            float ofView = isCut ? 1 : ClearanceOf(thing, line, middle, reach, isNear);
            if (!isCut && thing.Source == null) ofView = MathF.Min(ofView, ClearanceAhead(thing, followed, middle, reach));
            if (thing.Stem.X > 0 && followed.Aim is { } aim)
                ofView = MathF.Min(ofView, new LineOfSight(sight.Eye, followed with { Centre = aim }).ClearanceBeside(thing.Place, CrownOf(thing)));
            if (!isCut && !thing.FadesWithRoot && followed.Crosshair is { } crosshair
                && new LineOfSight(sight.Eye, followed with { Centre = crosshair }, sight.Ahead) is var past && past.MayBeHiddenBy(middle, reach))
                ofView = MathF.Min(ofView, ClearanceOf(thing, past, middle, reach, isNear: true));
            float opacity = fades.Follow(thing.IsHull || thing.FadesWithRoot ? root : null, index, MathF.Min(clearance, ofView), isVehicle, wasInView);
            if (thing.Stem.X > 0 && opacity < 1) goingTrunks.Add((thing.Place.Translation, opacity));
            else if (thing.Bounds.Max.Y < FlatHeight) opacity = MathF.Min(opacity, OpacityOfTrunkOn(thing.Place.Translation));
            else if (opacity < 1 && !thing.FadesWithRoot && !isVehicle && Matrix4x4.Invert(thing.Place, out var toSeat))
                goingSeats.Add((toSeat, HullOf(thing), thing.Place.Translation, opacity));
            // What the camera is in would be cut open meanwhile.
            bool isCutOpen = clearance <= 0;
            clearance = isCutOpen ? 0 : opacity;
            // PERF: only what goes is measured against the vehicle's front. That takes two inverse matrices, and a street has thousands of things.
            if (clearance < 1 && root != null && root == followed.Load) clearance = MathF.Max(clearance, ShaderConstants.FaintShare);
            else if (clearance < 1 && root != null && line.IsOnFoot && !isCutOpen && (isVehicle || fades.HasHull(root)))
                clearance = MathF.Max(clearance, VehicleShare);
            else if (clearance < 1 && followed.Front is { } front && !(isVehicle && isCutOpen))
                clearance = MathF.Max(clearance, LeastOpacityBefore(front, followed.Centre, thing));
            // A giant at arm's length stays, apart from the limb that he swings before the subject.
            isCut |= isNear && thing.FadesWithRoot && reach > GiantRadius;
            isFaint = thing.StaysFaintly && opacity == 0;
            if (thing.StaysFaintly) clearance = float.Lerp(ShaderConstants.FaintShare, 1, opacity);
            else if (thing.FadesWithRoot && !fades.HasHull(root!))
                clearance = float.Lerp(followed.IsInBrawl ? OpponentShare * line.ShareLeftAtLens(FeetOf(thing, middle)) : 0, 1, opacity);
            // A weapon before the lens goes alone: whoever swings it is worth seeing.
            if (thing.FadesWithRoot && thing.Model!.Skin == null) clearance = MathF.Min(clearance, FurnitureClearance(thing, sight.Eye));
            if (thing.FadesWithRoot && goneSeats.Count > 0) clearance = MathF.Min(clearance, OpacityOfSeatAt(root!.Transform.ShownPosition));
        }
        if (clearance < 1 && thing is { IsHull: true, Source: { } hull }) view.Fade(hull.Object, MathF.Max(clearance, 0));
        if (thing.FadesWithRoot && !sight.OnlyCasting && sight.Follows != null) thing.Source?.Clearance = Math.Clamp(clearance, 0, 1);
        if (clearance <= 0) return;
        sight.Covers?.Add(thing, distance, MathF.Min(clearance, 1));
        if (thing.SentFrame != frame) Send(ref thing, share);
        var parts = thing.Model!.Parts;
        for (int i = 0; i < parts.Length; i++)
        {
            uint entry = (uint)(thing.Data + i * DataRows.PartSize);
            if (thing.IsSpecial) entry = Entries.MarkSpecial(entry);
            if (sight.OnlyCasting || sight.IsProbe) ShowUnfaded(thing, parts[i].Levels, entry, share * sight.Detail);
            else if (isFaint) Add(thing, parts[i].Levels[0], Entries.Faint(entry));
            else if (clearance < 1) Add(thing, parts[i].Levels[0], Entries.Faded(entry, clearance, false));
            else if (isCut) ShowUnfaded(thing, parts[i].Levels, thing.IsHouse ? Entries.SeenFromInside(entry)
                : thing.Source is { IsCloth: true } ? Entries.ClothGivingWay(entry) : Entries.GivingWay(entry), share * sight.Detail);
            else if (presence < 0.25f) Add(thing, parts[i].Levels[^1], Entries.Faded(entry, presence * 4, false));
            else ShowLevel(thing, parts[i].Levels, entry, share * sight.Detail);
        }
    }

    /// <summary>Whether a vehicle, tree or piece of furniture stands in the space that a staged picture keeps free.</summary>
    private static bool IsInTheWay(in DrawnThing thing, Vector3 centre, float radius, in FreeRoom room)
        => (thing.IsHull || thing is { Source: null, IsAlive: false })
            && Vector3.Distance(centre, (room.From + room.To) / 2) < radius + room.AtEye + room.Radius + Vector3.Distance(room.From, room.To) / 2
            && room.IsTouchedBy(thing.Bounds, thing.Place, thing.Stem.X);

    /// <summary>How clear a thing is of the camera: at least 1 where its trunk or hull is far enough, 0 and less where it would be cut.</summary>
    private static float ClearanceOf(in DrawnThing thing, Vector3 eye, float fromBall)
    {
        if (thing.IsHull && fromBall < HullWhole) return (ToHull(thing, eye) - HullGone) / (HullWhole - HullGone);
        return thing.Stem.X == 0 ? 1 : (ToStem(thing, eye) - StemGone) / (StemWhole - StemGone);
    }

    /// <summary>Whether a thing that hides the subject vanishes. A house only gets a gap.</summary>
    private static bool GoesAsWhole(in DrawnThing thing, float radius)
        => thing.IsHull || thing.Stem.X > 0 || thing.Source == null && (radius < FurnitureRadius || IsCloth(thing) || IsHanging(thing));

    private static bool IsHanging(in DrawnThing thing)
        => thing.Source == null && thing.Bounds is var box && box.Min.Y > ClothHeight && box.Size.Length() < HangingSize;

    private static bool IsCloth(in DrawnThing thing)
        => thing.Source == null && thing.Bounds is var box && box.Max.Y > ClothHeight && box.Size.Length() < ClothSize;

    /// <summary>How clear a thing that stands will be of a moving camera, by the time that it could have faded.</summary>
    private float ClearanceAhead(in DrawnThing thing, in Followed followed, Vector3 centre, float radius)
    {
        float length = way.Eye.Length(), clearance = 1;
        if (length == 0 || Vector3.Distance(centre, sight.Eye) - radius > length + Vector3.Distance(followed.Centre, sight.Eye) + CrownWhole) return 1;
        int count = (int)MathF.Ceiling(length / AheadStep);
        for (int i = 1; i <= count; i++)
        {
            float share = i / (float)count;
            var line = new LineOfSight(sight.Eye + way.Eye * share, followed with { Centre = followed.Centre + way.Subject * share });
            clearance = MathF.Min(clearance, ClearanceOf(thing, line, centre, radius, line.MayBeHiddenBy(centre, radius)));
        }
        return clearance;
    }

    /// <summary>Where a person stands. The root of one who has been thrown stays behind, and is not in the way where he no longer is.</summary>
    private static Vector3 FeetOf(in DrawnThing thing, Vector3 centre)
    {
        var root = thing.Source!.Object.Root.Transform.ShownPosition;
        float reach = thing.Model!.Skin == null ? ArmsLength : HalfWidth;
        return Vector3.DistanceSquared(root.Flat(), centre.Flat()) < reach * reach ? root : centre.WithY(root.Y);
    }

    /// <summary>How clear a thing is of a camera that follows somebody: also below 1 where it hides him.</summary>
    private static float ClearanceOf(in DrawnThing thing, in LineOfSight line, Vector3 centre, float radius, bool isNear)
    {
        float fromBall = Vector3.Distance(centre, line.Eye) - radius, clearance = 1;
        if (thing.FadesWithRoot) clearance = line.ClearanceOf(FeetOf(thing, centre), radius);
        if (thing.Stem.X > 0)
        {
            float gone = MathF.Max(FollowedStemGone, FollowedStemRadii * thing.Stem.X)
                * float.Lerp(1, FollowedStemBeside, line.ShareBeside(thing.Place.Translation));
            clearance = (ToStem(thing, line.Eye) / gone - 1) / FollowedStemBand;
            if (fromBall < CrownWhole) clearance = MathF.Min(clearance, (ToCrown(thing, line.Eye) - CrownGone) / (CrownWhole - CrownGone));
            if (!isNear) return clearance;
            float ofSubject = MathF.Min(line.ClearanceOfStem(thing.Place.Translation, thing.Stem), line.ClearanceOfCrown(thing.Place, CrownOf(thing)));
            return MathF.Min(clearance, ofSubject);
        }
        bool isTwoWheeler = thing is { IsHull: true, Source.Hull: { } own } && own.Size.X < TwoWheeler;
        bool isParked = isTwoWheeler && line.IsOnFoot, hidesLittle = isParked || line.Load != null && thing.Source?.Object.Root == line.Load;
        if (isNear && thing.GivesWay)
            foreach (var box in SolidsOf(thing, [HullOf(thing)]))
                clearance = MathF.Min(clearance, line.ClearanceOf(thing.Place, isParked ? WithoutHandlebars(box) : box, hidesLittle));
        if (isNear && thing.Source is { Hull: { } vehicle }) clearance = MathF.Min(clearance, line.ClearanceOfVehicle(thing.Place, vehicle));
        // PERF: only what begins before the subject is measured, which takes an inverse matrix. Even at twice its model's size the rest is clear.
        if (thing.IsHull && fromBall < line.Length && (thing.Source is { Hull: null } || isTwoWheeler && !line.IsOnFoot))
            clearance = MathF.Min(clearance, (ToHull(thing, line.Eye) / line.Length - LooseGone) / (LooseWhole - LooseGone));
        return fromBall < HangingWhole ? MathF.Min(clearance, ClearanceOfFurniture(thing, line.Eye, radius)) : clearance;
    }

    /// <summary>The same for what the camera passes through while it follows somebody.</summary>
    private static float ClearanceOfFurniture(in DrawnThing thing, Vector3 eye, float radius)
    {
        if (IsHanging(thing)) return (ToHull(thing, eye) - HangingGone) / (HangingWhole - HangingGone);
        if (IsCloth(thing)) return (ToHull(thing, eye) - ClothGone) / (ClothWhole - ClothGone);
        return thing.Source == null && radius < FurnitureRadius ? FurnitureClearance(thing, eye) : 1;
    }

    private static float FurnitureClearance(in DrawnThing thing, Vector3 eye) => (ToHull(thing, eye) - FurnitureGone) / (FurnitureWhole - FurnitureGone);

    private float OpacityOfTrunkOn(Vector3 place)
    {
        foreach (var (foot, opacity) in goneTrunks)
            if (Vector3.DistanceSquared(foot, place) < AtFoot * AtFoot) return opacity;
        return 1;
    }

    private float OpacityOfSeatAt(Vector3 place)
    {
        foreach (var (toModel, box, middle, opacity) in goneSeats)
            if (Vector3.DistanceSquared(middle.Flat(), place.Flat()) < AtTable * AtTable && box.Contains(Vector3.Transform(place, toModel).WithY(box.Centre.Y)))
                return opacity;
        return 1;
    }

    /// <summary>Distance in metres between the camera and a thing's trunk or pole.</summary>
    private static float ToStem(in DrawnThing thing, Vector3 eye)
    {
        var way = eye - thing.Place.Translation;
        return MathF.Max(new Vector2(way.X, way.Z).Length() - thing.Stem.X, way.Y - thing.Stem.Y);
    }

    /// <summary>Distance in metres between the camera and what a thing's trunk or pole carries, 0 inside.</summary>
    private static float ToCrown(in DrawnThing thing, Vector3 eye)
    {
        if (!Matrix4x4.Invert(thing.Place, out var toModel)) return float.PositiveInfinity;
        var (inside, box) = (Vector3.Transform(eye, toModel), CrownOf(thing));
        var way = inside - Vector3.Clamp(inside, box.Min, box.Max);
        return thing.Place.M22 * (way.Y < 0 ? way * new Vector3(1, CrownDepth, 1) : way).Length();
    }

    /// <summary>The bounding box of what a thing's trunk or pole carries.</summary>
    private static Box CrownOf(in DrawnThing thing)
    {
        var box = thing.Bounds;
        return new(box.Min.WithY(MathF.Min(thing.Stem.Y / thing.Place.M22, box.Max.Y)), box.Max);
    }

    /// <summary>Distance in metres between the camera and a thing's bounding box, 0 inside.</summary>
    private static float ToHull(in DrawnThing thing, Vector3 eye)
    {
        if (!Matrix4x4.Invert(thing.Place, out var toModel)) return float.PositiveInfinity;
        var (inside, nearest) = (Vector3.Transform(eye, toModel), float.PositiveInfinity);
        foreach (var box in SolidsOf(thing, [HullOf(thing)]))
            nearest = MathF.Min(nearest, Vector3.Distance(inside, Vector3.Clamp(inside, box.Min, box.Max)));
        return nearest;
    }

    /// <summary>Nothing is left of what touches the vehicle from behind, right before the lens.</summary>
    private static float LeastOpacityBefore(Vector3 front, Vector3 middle, in DrawnThing thing)
    {
        float toFront = FromBody(thing, front);
        bool isBehind = toFront < Untouched && toFront - FromBody(thing, middle) > Vector3.Distance(front, middle) / 2;
        return isBehind ? 0 : TouchedShare * Numbers.InverseLerp(Untouched, Touched, toFront);

        static float FromBody(in DrawnThing thing, Vector3 place) => thing.Stem.X > 0 ? ToStem(thing, place) : ToHull(thing, place);
    }

    private static Box WithoutHandlebars(Box box)
    {
        float aside = box.Size.X * (1 - SaddleWidth) / 2;
        return new(box.Min + Vector3.UnitX * aside, new(box.Max.X - aside, box.Min.Y + box.Size.Y * SaddleHeight, box.Max.Z));
    }

    private static Box HullOf(in DrawnThing thing) => thing.Source?.Hull ?? thing.Bounds;

    /// <summary>The boxes that a thing fills: its hull, unless that is known in more detail.</summary>
    private static ReadOnlySpan<Box> SolidsOf(in DrawnThing thing, ReadOnlySpan<Box> hull) => thing.Source is { SolidParts: { Length: > 0 } parts } ? parts : hull;

    private void ShowLevel(in DrawnThing thing, Shape[] levels, uint entry, float share)
    {
        int level = 0;
        float band = sight.FadesLevels ? FadeBand : 0;
        while (level < levels.Length - 1 && share < Steps[level] * (1 - band)) level++;
        if (level == levels.Length - 1 || share >= Steps[level] * (1 + band))
        {
            Add(thing, ReadyAt(levels, level), entry, isOccluder: share > OccluderShare);
            return;
        }
        float full = (share / Steps[level] - 1 + FadeBand) / (2 * FadeBand);
        Add(thing, ReadyAt(levels, level), Entries.Faded(entry, full, takesOtherParts: false));
        Add(thing, ReadyAt(levels, level + 1), Entries.Faded(entry, full, takesOtherParts: true));
    }

    private void ShowUnfaded(in DrawnThing thing, Shape[] levels, uint entry, float share)
    {
        int level = 0;
        while (level < levels.Length - 1 && share < Steps[level]) level++;
        if (levels[level].HasSolid || !sight.OnlyCasting) Add(thing, ReadyAt(levels, level), entry);
    }

    /// <summary>A level of detail or, while that is still on its way to the graphics card, the nearest one that is there: a thing must not blink.</summary>
    private Shape ReadyAt(Shape[] levels, int level)
    {
        var wanted = levels[level];
        if (!mayBeLate || wanted.Stored.IsReady) return wanted;
        wanted.Use(meshes, frame);
        for (int away = 1; away < levels.Length; away++)
        {
            if (level + away < levels.Length && levels[level + away].Stored.IsReady) return levels[level + away];
            if (level >= away && levels[level - away].Stored.IsReady) return levels[level - away];
        }
        return wanted;
    }

    private void Add(in DrawnThing thing, Shape shape, uint entry, bool isOccluder = false)
    {
        shape.Use(meshes, frame);
        // Cells are where the mesh was built, so a part that a node moves is drawn whole.
        if (shape.Cells is not { } cells || thing.Model!.Rest.Length > 1) view.Add(shape, entry, isOccluder);
        else if (CellChoice.Of(cells, thing.Place, HiddenCellsOf(thing.Source), sight) is { Seen: not 0 } choice) view.Add(shape, entry, choice);
    }

    private ulong HiddenCellsOf(ModelRenderer? source) => source == null ? 0 : sight.IsProbe ? source.HiddenCellsInMirrors : source.HiddenCells;

    private void Send(ref DrawnThing thing, float share)
    {
        var model = thing.Model!;
        thing.SentFrame = frame;
        ReadOnlySpan<Matrix4x4> now = model.Rest, before = model.Rest;
        // Most things are one solid piece; asking their renderers for a pose would cost more than all the rest.
        if (model.Rest.Length > 1 && thing.Source is { Pose.Length: > 0 } posed && posed.Pose.Length >= model.Rest.Length)
        {
            thing.Pose ??= things.NewPose(model.Rest.Length);
            thing.Pose.Follow(posed.Pose, frame);
            now = thing.Pose.Now;
            before = thing.Pose.Before;
        }
        int joints = SendJoints(thing, now, before), look = SendLook(thing.Look), weights = SendShapes(thing, share);

        thing.Data = data.Count;
        int alive = thing.IsAlive || thing.Pose != null ? 1 : 0;
        bool isStill = thing.IsStill && thing.Pose == null;
        foreach (var part in model.Parts)
        {
            var row = data.Add(DataRows.PartSize);
            DataStream.Write(row[DataRows.PartPlace..], part.StaysAtOrigin ? thing.Place : now[part.Node] * thing.Place);
            if (isStill) row.Slice(DataRows.PartPlace, 3).CopyTo(row[DataRows.PartPlaceBefore..]);
            else DataStream.Write(row[DataRows.PartPlaceBefore..], part.StaysAtOrigin ? thing.PlaceBefore : before[part.Node] * thing.PlaceBefore);
            int shapes = weights > 0 ? part.Levels[0].Stored.Mesh.Shapes.Length : 0;
            row[DataRows.PartLinks] = new(part.IsSkinned ? joints : 0, look, alive + shapes * 2, model.WireRadius > 0 ? -model.WireRadius : weights);
            row[DataRows.PartTint] = thing.Tint;
        }
    }

    /// <summary>Writes joint matrices and returns one more than their index, so that 0 means none.</summary>
    private int SendJoints(in DrawnThing thing, ReadOnlySpan<Matrix4x4> now, ReadOnlySpan<Matrix4x4> before)
    {
        if (thing.Model!.Skin is not { } skin) return 0;
        // The outfit lies right before the joints, so it needs no pointer of its own.
        var outfit = thing.Model.OutfitAt(thing.Source?.Outfit ?? 0);
        outfit.CopyTo(data.Add(outfit.Length));
        int first = data.Count;
        var rows = data.Add(skin.Joints.Length * DataRows.JointSize);
        for (int i = 0; i < skin.Joints.Length; i++)
        {
            int node = skin.Joints[i];
            var row = rows[(i * DataRows.JointSize)..];
            DataStream.Write(row[DataRows.JointPlace..], skin.ToJoint[i] * now[node]);
            DataStream.Write(row[DataRows.JointPlaceBefore..], skin.ToJoint[i] * before[node]);
        }
        return first + 1;
    }

    private int SendLook(Vector4[]? look)
    {
        if (look == null) return 0;
        // Most things have no dents, and nobody reads beyond the last one.
        int first = data.Count, size = DataRows.LookDents + 2 * (int)look[DataRows.LookOffsets].Z;
        look.AsSpan(0, size).CopyTo(data.Add(size));
        return first + 1;
    }

    private int SendShapes(in DrawnThing thing, float share)
    {
        // Nobody sees a face move from further away.
        if (share < 0.05f || thing.Model!.ShapeCount == 0 || thing.Source is not { Shapes.Length: > 0 } source) return 0;
        int first = data.Count;
        var rows = data.Add((thing.Model.ShapeCount + 3) / 4);
        rows.Clear();
        for (int i = 0; i < Math.Min(source.Shapes.Length, thing.Model.ShapeCount); i++) rows[i / 4][i % 4] = source.Shapes[i];
        return first + 1;
    }
}
