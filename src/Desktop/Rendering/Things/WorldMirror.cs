using System.Diagnostics;
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Keeps the render scene in sync with the world's visible renderers. What stands still costs two comparisons a frame.</summary>
internal sealed class WorldMirror(ThingTable things, ModelBook book)
{
    /// <summary>Distance in metres within one frame above which a movement is a teleport and leaves no motion blur.</summary>
    private const float LongestMove = 15;

    /// <summary>
    /// Milliseconds of a frame in which new models are prepared, behind the loading screen and while the game is seen. The first is less where the loading screen's
    /// last picture is older than the third number, as in the middle of a long frame: then the next one is due.
    /// </summary>
    private const double CoveredTime = 10, SeenTime = 0.5, LongestStanding = 20;

    /// <summary>Values of removed models, for reuse: in full streets somebody new is seen all the time.</summary>
    private readonly Stack<Vector4[]> spareLooks = [];

    private Mirrored[] models = new Mirrored[256];
    private Mirrored[] copies = new Mirrored[1024];
    private int modelCount;
    private int copyCount;
    private int firstPiece;
    private int pieceCount;
    private int expected;

    private struct Mirrored
    {
        public Renderer? Source;
        public Transform Transform;
        public int Version;
        public int PlaceVersion;
        public int First;
        public int Count;
        public bool HasMoved;
    }

    /// <summary>
    /// Prepares models before they are first seen and queues their uploads, as many as a frame has time for. One that is seen earlier is prepared then.
    /// </summary>
    /// <param name="preload">Names them.</param>
    /// <param name="isCovered">Whether the loading screen hides what that takes.</param>
    /// <param name="standing">Milliseconds for which the last picture has been standing.</param>
    public void Expect(Preloader preload, bool isCovered, double standing)
    {
        double time = isCovered ? Math.Clamp(LongestStanding - standing, SeenTime, CoveredTime) : SeenTime;
        long start = Stopwatch.GetTimestamp();
        while (expected < preload.Ready.Count && HasTime()) things.ExpectPose(book.Find(preload.Ready[expected++]).Rest.Length);
        // The loading screen stays until the last one is known.
        if (isCovered && expected < preload.Ready.Count) preload.Delay();
        while (HasTime() && preload.TakeComing() is { } coming) book.Find(coming);

        bool HasTime() => Stopwatch.GetElapsedTime(start).TotalMilliseconds < time;
    }

    public void Follow(PictureSpace picture)
    {
        FollowModels(picture.Models.All, picture.Models.Versions);
        FollowCopies(picture.Copies.All, picture.Copies.Versions);
        FollowPieces(picture.Pieces.All);
    }

    private void FollowModels(ReadOnlySpan<ModelRenderer> shown, ReadOnlySpan<int> versions)
    {
        if (models.Length < shown.Length) Array.Resize(ref models, shown.Length * 2);
        for (int i = 0; i < shown.Length; i++)
        {
            ref var mirrored = ref models[i];
            if (mirrored.Source != shown[i] || mirrored.Version != versions[i]) Take(ref mirrored, shown[i]);
            if (mirrored.Count == 0) continue;
            var transform = mirrored.Transform;
            bool isMoving = transform.Version != mirrored.PlaceVersion || transform.Carrier is { IsMoving: true };
            if (isMoving || mirrored.HasMoved) Move(ref mirrored, isMoving);
        }
        for (int i = shown.Length; i < modelCount; i++) Forget(ref models[i]);
        modelCount = shown.Length;
    }

    /// <summary>Updates the entry of a renderer that is new, or of which more than the transform has changed.</summary>
    private void Take(ref Mirrored mirrored, ModelRenderer renderer)
    {
        if (mirrored.Source != renderer || renderer.Model == null) Forget(ref mirrored);
        (mirrored.Source, mirrored.Version, mirrored.Transform) = (renderer, renderer.Version, renderer.Transform);
        if (renderer.Model == null) return;
        bool isNew = mirrored.Count == 0;
        if (isNew) (mirrored.First, mirrored.Count) = (things.Take(1), 1);

        ref var thing = ref things[mirrored.First];
        if (thing.Model?.Model != renderer.Model) things.DropPose(ref thing);
        thing.Model = book.Find(renderer);
        thing.Source = renderer;
        thing.CastsShadow = renderer.CastsShadow;
        (thing.GivesWay, thing.FadesWithRoot, thing.IsHull) = (renderer.GivesWay, renderer.FadesWithRoot, renderer.IsHull);
        thing.StaysFaintly = renderer.StaysFaintly;
        // Capes are made at run time, too, but have joints.
        thing.IsHouse = renderer is { OwnsModel: true, Model.Skin: null, IsGround: false, GivesWay: false, FadesWithRoot: false };
        thing.IsAlive = renderer.Transform.Carrier != null;
        thing.Look = renderer.HasValues ? Look.Describe(renderer.Values, thing.Look ?? (spareLooks.TryPop(out var spare) ? spare : null)) : null;
        thing.Tint = renderer.HasValues ? renderer.Values.Find(LookNames.Colour) ?? Vector4.One : Vector4.One;
        thing.IsSpecial = thing.Look != null && Look.IsSpecial(thing.Look) || thing.Tint.W < 1;
        Place(mirrored.First, ref thing, isNew ? renderer.Transform.ShownMatrix : thing.Place);
        if (!isNew) return;
        thing.PlaceBefore = thing.Place;
        thing.IsStill = true;
        mirrored.PlaceVersion = renderer.Transform.Version;
    }

    private void Move(ref Mirrored mirrored, bool isMoving)
    {
        ref var thing = ref things[mirrored.First];
        var before = thing.Place;
        // Also once it has stopped: what was last seen was on its way there.
        Place(mirrored.First, ref thing, mirrored.Transform.ShownMatrix);
        isMoving |= thing.Place != before;
        bool isJump = Vector3.DistanceSquared(before.Translation, thing.Place.Translation) > LongestMove * LongestMove;
        thing.IsStill = isJump || !isMoving;
        thing.PlaceBefore = isJump ? thing.Place : before;
        mirrored.PlaceVersion = mirrored.Transform.Version;
        mirrored.HasMoved = isMoving;
    }

    private void FollowCopies(ReadOnlySpan<CopiesRenderer> shown, ReadOnlySpan<int> versions)
    {
        if (copies.Length < shown.Length) Array.Resize(ref copies, shown.Length * 2);
        for (int i = 0; i < shown.Length; i++)
        {
            ref var mirrored = ref copies[i];
            if (mirrored.Source != shown[i] || mirrored.Version != versions[i]) Take(ref mirrored, shown[i]);
        }
        for (int i = shown.Length; i < copyCount; i++) Forget(ref copies[i]);
        copyCount = shown.Length;
    }

    private void Take(ref Mirrored mirrored, CopiesRenderer renderer)
    {
        var known = mirrored.Source == renderer && mirrored.Count > 0 ? things[mirrored.First].Look : null;
        Forget(ref mirrored);
        var places = renderer.Places;
        int count = places.Length - renderer.HiddenCount;
        mirrored = new() { Source = renderer, Version = renderer.Version, First = things.Take(count), Count = count };
        var model = book.Find(renderer.Model);
        var bearer = renderer.HangsOn == null ? null : book.Find(renderer.HangsOn);
        var look = renderer.HasValues ? Look.Describe(renderer.Values, known) : null;
        for (int i = 0, next = mirrored.First; i < places.Length; i++)
        {
            if (renderer.IsHidden(i)) continue;
            ref var thing = ref things[next];
            thing.Model = model;
            thing.Bearer = bearer;
            thing.CastsShadow = renderer.CastsShadow;
            thing.GivesWay = true;
            thing.Look = look;
            thing.Stem = renderer.Stem * places[i].M22;
            thing.Tint = i < renderer.Tints.Length ? renderer.Tints[i] : Vector4.One;
            Place(next++, ref thing, places[i], renderer.Reach);
            thing.PlaceBefore = thing.Place;
            thing.IsStill = true;
        }
    }

    /// <summary>Updates moving instances. They come and go too fast to be tracked, so all are entered anew.</summary>
    private void FollowPieces(ReadOnlySpan<PiecesRenderer> shown)
    {
        if (pieceCount > 0) things.Free(firstPiece, pieceCount);
        pieceCount = 0;
        foreach (var renderer in shown) pieceCount += renderer.Count;
        int next = firstPiece = things.Take(pieceCount);
        foreach (var renderer in shown)
        {
            foreach (ref readonly var piece in renderer.Pieces.AsSpan(0, renderer.Count))
            {
                ref var thing = ref things[next];
                (thing.Model, thing.Tint, thing.CastsShadow, thing.IsAlive) = (book.Find(renderer.Model), piece.Tint, renderer.CastsShadow, true);
                Place(next++, ref thing, piece.Place);
                thing.PlaceBefore = piece.Place with { Translation = piece.Place.Translation - piece.Moved };
            }
        }
    }

    private void Place(int index, ref DrawnThing thing, in Matrix4x4 place, float reach = 0)
    {
        thing.Place = place;
        var model = thing.Model!;
        float across = Length(place.M11, place.M12, place.M13), up = Length(place.M21, place.M22, place.M23);
        float ahead = Length(place.M31, place.M32, place.M33);
        float size = MathF.Sqrt(MathF.Max(across, MathF.Max(up, ahead)));
        float radius = model.Radius * size;
        // A stated reach holds for an ordinary lens of 60 degrees.
        float importance = reach > 0 ? reach * Frustum.Smallest * 0.577f : radius;
        things.SetBall(index, Vector3.Transform(model.Centre, place), radius, importance);
    }

    private static float Length(float x, float y, float z) => x * x + y * y + z * z;

    private void Forget(ref Mirrored mirrored)
    {
        if (mirrored.Count > 0)
        {
            // Copies share theirs.
            if (mirrored.Source is ModelRenderer && things[mirrored.First].Look is { } look) spareLooks.Push(look);
            things.Free(mirrored.First, mirrored.Count);
        }
        mirrored = default;
    }
}
