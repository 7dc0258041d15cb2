using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Lighting;
using Halyard.Desktop.Rendering.Passes;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering;

/// <summary>Culling and batching: builds the draw lists of a frame without calls to the driver.</summary>
internal sealed class Preparation
{
    /// <summary>Radius in metres around the camera that the shadow map for secondary views covers.</summary>
    private const float AroundReach = 110;

    /// <summary>Factor on the distance at which a thing's shadow is culled, compared with the thing itself.</summary>
    private const float ShadowCare = 8;

    /// <summary>Distance in metres within which small things cast shadows too, so that none appears before the player's feet.</summary>
    private const float SmallShadowReach = 70;

    /// <summary>Factor on the size below which things are culled in a probe's face, which has few pixels.</summary>
    private const float FaceCoarseness = 3;

    /// <summary>Level-of-detail bias of each shadow cascade: the wider a map, the simpler the models.</summary>
    private static readonly float[] ShadowDetail = [1, 0.5f, 0.2f, 0.08f];

    /// <summary>The same for a single map that covers all distances: its texels are as coarse as those of a wide one.</summary>
    private const float OnlyShadowDetail = 0.2f;

    /// <summary>How much coarser models are for each metre by which the street is blurred.</summary>
    private const float RushCoarseness = 0.5f;

    /// <summary>Colour of the light for render targets with <see cref="Eye.StudioLight"/>, after exposure.</summary>
    private static readonly Vector3 StudioColour = new(1.5f, 1.42f, 1.3f);

    private readonly GpuDevice gpu;
    private readonly MeshStore meshes;
    private readonly ImageStore images;
    private readonly ThingTable things = new();
    private readonly ModelBook book;
    private readonly WorldMirror mirror;
    private readonly Chooser chooser;
    private readonly SunShadows sunShadows = new();
    private readonly LampGrid grid = new();
    private readonly List<EyePicture> spareEyes = [];
    private readonly View coming = new();
    private Matrix4x4 around = Matrix4x4.Identity;
    private float aroundTexel;
    private ViewData common;
    private DrawCount count;
    private DistantLamps? distantLamps;
    private Vector4 lampPlan;
    private PictureQuality quality = PictureQuality.High;

    public Preparation(GpuDevice gpu, MeshStore meshes, ImageStore images)
    {
        (this.gpu, this.meshes, this.images) = (gpu, meshes, images);
        StandIns = new(meshes, images);
        mirror = new(things, book = new(meshes, images, StandIns));
        chooser = new(things, Data, Entries, meshes);
        Main = new(new(gpu, images));
        Decals = new(gpu, images);
        Covers = new(gpu);
        for (int i = 0; i < Faces.Length; i++) Faces[i] = new(new(gpu, images));
        for (int i = 0; i < SunViews.Length; i++) SunViews[i] = new();
        for (int i = 0; i < LampViews.Length; i++) LampViews[i] = new();
    }

    /// <summary>Number of prepared frames.</summary>
    public long Frame { get; private set; }

    public DataStream Data { get; } = new();
    public Entries Entries { get; } = new();
    public Sky Sky { get; } = new();
    public LampList Lamps { get; } = new();
    public Decals Decals { get; }
    public Covers Covers { get; }

    /// <summary>What wears the materials of a coming scene while a loading screen stands.</summary>
    public StandIns StandIns { get; }

    /// <summary>Wanted position of the street's reflection probe.</summary>
    public Vector3 Outlook { get; private set; }

    /// <summary>False while no camera draws into the window.</summary>
    public bool HasMain { get; private set; }

    public EyePicture Main { get; }

    /// <summary>Views for render targets, and those drawn over the main picture.</summary>
    public List<EyePicture> Others { get; } = [];

    /// <summary>Draw lists of the shadow cascades; the last one is that of the map around the camera.</summary>
    public View[] SunViews { get; } = new View[SunShadows.Most + 1];

    public View[] LampViews { get; } = new View[LampList.MostShadows];
    public int SunMaps { get; private set; }

    /// <summary>Number of shadow cascades, from the nearest on, that are rendered in this frame.</summary>
    public int DueSunMaps => sunShadows.KeepsWidest ? SunMaps - 1 : SunMaps;
    public bool HasSun { get; private set; }

    /// <summary>Whether the shadow map around the camera is rendered in this frame.</summary>
    public bool HasAround { get; private set; }

    /// <summary>Whether a face of the probes takes the turn of the widest cascade, whose far shadows may halt for some frames unseen.</summary>
    private bool IsFaceInstead => Probes.DueFace != null && sunShadows.HoldsWidest;

    public Matrix4x4 SunSight(int map) => map == SunShadows.Most ? around : sunShadows.Sights[map];

    public ProbeSchedule Probes { get; } = new();

    /// <summary>Views of the probes' faces; only those rendered in this frame are up to date.</summary>
    public EyePicture[] Faces { get; } = new EyePicture[Reflections.Faces];

    /// <summary>Draw calls and triangles of the frame, if it follows one that was drawn.</summary>
    public DrawCount Count => count;

    /// <summary>Prepares a frame. True where nothing of the last picture is valid any more.</summary>
    /// <param name="followsDrawn">Whether the last frame was drawn, so that its shadow maps and probes still hold.</param>
    public bool Prepare(World world, PictureQuality quality, int width, int height, bool followsDrawn)
    {
        var picture = world.Picture;
        Frame++;
        this.quality = quality;
        Data.Clear();
        Entries.Clear();
        // The first ones are those of stand-ins, which have no place and no size.
        Data.Add(DataRows.PartSize).Clear();
        Entries.Add(1).Clear();
        mirror.Expect(world.Preload, picture.IsCovered, world.Interlude.Standing);
        images.Expect(world.Effects.Pictures);
        mirror.Follow(picture);
        HasMain = picture.MainEye != null;
        HasAround = false;
        count = default;
        ClearViews();
        Covers.Begin();
        if (picture.MainEye is not { } eye) return false;

        float aspect = width / (float)height;
        Main.Eye = eye;
        Main.Camera = Camera.Of(eye, aspect);
        var look = DayLook.At(picture.Hour, picture.Haze);
        var sun = SunPath.At(picture.Hour);
        bool isJump = Sky.Follow(sun, look.Haze, picture.IsCovered);
        chooser.Advance(world.Clock.UnscaledNow, followsDrawn);
        Lamps.Collect(picture, Main.Camera, look.Lamps, quality, Data);
        Outlook = Nearest(picture.Surroundings, Main.Camera.Place);
        if (quality.Reflections) Probes.Advance(Outlook, isChanging: meshes.Missed + images.Missed > 0);
        // HasSun still tells of the last frame: at sunrise there is no map to keep.
        Describe(world, look, sun, mayKeepWidest: followsDrawn && !isJump && HasSun && Probes.DueFace != null);
        // Whoever turns quickly needs his far shadows now, and both at once would be too many draw calls.
        if (HasSun && sunShadows is { Count: > 1, HoldsWidest: false }) Probes.Postpone();

        See(Main, width, height);
        Main.Data.Water = WaterAround(picture, Main.Camera.Place);
        Main.Overlays.Prepare(picture, Main.Camera, eye.Sees.Bits, Main.View, Data, Frame);
        Covers.Send(Data);
        Decals.Prepare(picture.Decals.All, Main.Camera, Data);
        count.AddDepth(Main.View, onlyOccluders: true);
        if (quality.IsPlain) count.AddTests(Main.View);
        if (quality is { IsPlain: true, Reflections: false }) count.AddCutouts(Main.View);
        int fills = quality.IsPlain ? quality.Smoothing ? 3 : 2 : FullPicture.FillsOf(quality);
        count.Calls += Main.Overlays.Count + fills + (!quality.IsPlain && quality.Decals ? Decals.Calls : 0) + Covers.Calls;
        SeeShadows(common.SunFrom.AsVector3());
        PrepareOthers(picture, aspect, width, height);
        PrepareProbes();
        return isJump;
    }

    /// <summary>Collects the materials of a coming scene.</summary>
    public void CollectMaterials(World world)
    {
        if (!StandIns.IsOpen) StandIns.Open(book.Shapes);
        StandIns.Note(world.Effects.Pictures);
    }

    /// <summary>Queues the uploads of what the next camera will see, so that its first picture does not wait for them.</summary>
    public void LookAhead(Eye next)
    {
        var camera = Camera.Of(next, Main.Data.Size.X / Main.Data.Size.Y);
        coming.Clear();
        chooser.See(coming, new Frustum(camera.Matrix(), camera.Place, camera.Height / quality.Detail) { Layers = next.Sees.Bits }, Frame);
        coming.Clear();
    }

    /// <summary>Adds all faces of the probes, for a picture that can't build on the one before.</summary>
    public void SeeAllFaces()
    {
        SeeAround();
        for (int i = 0; i < Faces.Length; i++) SeeFace(i);
    }

    /// <summary>Adds a face of the probes out of turn.</summary>
    public void SeeExtraFace(int number)
    {
        SeeAround();
        if (Probes.DueFace != number) SeeFace(number);
    }

    public void Delete()
    {
        Data.Delete(gpu);
        Main.Overlays.Delete();
        foreach (var other in Others) other.Overlays.Delete();
        foreach (var spare in spareEyes) spare.Overlays.Delete();
        foreach (var face in Faces) face.Overlays.Delete();
    }

    /// <summary>Clears the draw lists that this frame does not use, so that they hold no references.</summary>
    private void ClearViews()
    {
        Main.Clear();
        foreach (var view in SunViews) view.Clear();
        foreach (var view in LampViews) view.Clear();
        foreach (var face in Faces) face.Clear();
        foreach (var used in Others)
        {
            used.Clear();
            spareEyes.Add(used);
        }
        Others.Clear();
        Probes.Skip();
    }

    private void PrepareProbes()
    {
        if (Probes.IsShadowDue) SeeAround();
        if (Probes.DueFace is { } face) SeeFace(face);
    }

    private void SeeFace(int number)
    {
        var face = Faces[number];
        var camera = face.Camera = Reflections.FaceAt(Outlook, number);
        face.Data = common;
        Place(ref face.Data, camera, Reflections.Size, Reflections.Size);
        ShareSunMap(ref face.Data);
        var sight = new Frustum(camera.Matrix(), camera.Place, camera.Height * FaceCoarseness)
        {
            Detail = 0.25f * FaceCoarseness,
            SmallestRadius = 0.7f,
            IsProbe = true,
        };
        chooser.See(face.View, sight, Frame);
        count.AddSurfaces(face.View, hasTracks: false);
        // Its sky, and the copy into the cube map.
        count.Calls += 2;
        face.Data.Lamps.Y = grid.Fill(camera, Lamps, Data);
    }

    /// <summary>Prepares the shadow map around the camera.</summary>
    private void SeeAround()
    {
        if (!HasSun || HasAround) return;
        HasAround = true;
        (around, aroundTexel) = SunShadows.Ball(Main.Camera.Place, AroundReach, common.SunFrom.AsVector3(), quality.ShadowSize);
        SeeShadow(SunViews[SunShadows.Most], around, aroundTexel, 0.1f);
        count.AddDepth(SunViews[SunShadows.Most], onlyOccluders: false);
    }

    private void See(EyePicture eye, int width, int height)
    {
        var camera = eye.Camera;
        eye.Data = common;
        Place(ref eye.Data, camera, width, height);
        // A fast drive sees more of the street, and blurs it.
        float detail = quality.Detail / (1 + RushCoarseness * (eye.Eye.Rush?.Way.Length() ?? 0));
        var sight = new Frustum(camera.Matrix(), camera.Place, camera.Height / detail)
        {
            Layers = eye.Eye.Sees.Bits,
            IsFlat = camera.IsFlat,
            Follows = eye.Eye.Follows,
            KeepsFree = eye.Eye.KeepsFree,
            Covers = eye == Main && !camera.IsFlat && quality is { IsPlain: false, ContactTaps: > 0 } ? Covers : null,
            FadesLevels = quality is { Smoothing: true, IsPlain: false },
        };
        // From within a house one looks out past its pillars to both sides, where he aims.
        eye.Data.Followed = eye.Eye.Follows is { } followed ? new(followed.Centre, followed.Radius * (followed.IsSeenFromHouse ? 3 : 1)) : default;
        if (eye.Eye.Follows is { } subject)
        {
            eye.Data.Awnings = new(new LineOfSight(camera.Place, subject).AwningGap, subject.Centre.Y - subject.Radius, subject.KeepsOtherFronts ? 1 : 0);
            eye.Data.Front = subject.FrontOfHouse is { } front ? new(front.Normal, front.D) : default;
        }
        if (eye.Eye.Rush is { } rush) Blur(ref eye.Data, rush);
        chooser.See(eye.View, sight, Frame);
        count.AddSurfaces(eye.View, hasTracks: eye == Main);
        eye.Data.Lamps.Y = camera.IsFlat ? 0 : grid.Fill(camera, Lamps, Data, isExact: quality.IsPlain || gpu.IsSoftware);
        if (camera.IsFlat) eye.Data.Lamps.Z = 0;
    }

    private void SeeShadows(Vector3 toLight)
    {
        SunMaps = HasSun ? sunShadows.Count : 0;
        for (int i = 0; i < DueSunMaps; i++)
        {
            float detail = SunMaps == 1 ? OnlyShadowDetail : ShadowDetail[i];
            SeeShadow(SunViews[i], sunShadows.Sights[i], sunShadows.Texels[i], detail, sunShadows.ReceiversOf(i, Main.Camera, toLight));
            if (i < SunMaps - 1 || !IsFaceInstead) count.AddDepth(SunViews[i], onlyOccluders: false);
        }
        for (int i = 0; i < Lamps.Shadows; i++)
        {
            SeeShadow(LampViews[i], Lamps.Sights[i], 0.03f, 0.5f);
            count.AddDepth(LampViews[i], onlyOccluders: false);
        }
    }

    private void SeeShadow(View view, in Matrix4x4 sight, float texel, float detail, in Receivers receivers = default)
    {
        var camera = Main.Camera;
        var seen = new Frustum(sight, camera.Place, camera.Height / quality.Detail * ShadowCare)
        {
            OnlyCasting = true,
            // What a staged picture leaves out throws no shadow into it either.
            KeepsFree = Main.Eye.KeepsFree,
            Receivers = receivers,
            Detail = detail * ShadowCare,
            SmallestRadius = texel * 1.5f,
            SureReach = SmallShadowReach,
        };
        chooser.See(view, seen, Frame);
    }

    private void PrepareOthers(PictureSpace picture, float aspect, int width, int height)
    {
        for (int i = 0; i < picture.Eyes.Count; i++)
        {
            var eye = picture.Eyes[i];
            if (eye == Main.Eye || (eye.Target == null && Main.Eye != picture.PlayEye) || IsUnwatched(eye.Target)) continue;
            var other = spareEyes.Count > 0 ? spareEyes[^1] : new(new(gpu, images));
            if (spareEyes.Count > 0) spareEyes.RemoveAt(spareEyes.Count - 1);
            Others.Add(other);
            other.Eye = eye;
            other.Camera = Camera.Of(eye, eye.Target is { } target ? target.Width / (float)target.Height : aspect);
            See(other, eye.Target?.Width ?? width, eye.Target?.Height ?? height);
            other.Overlays.Prepare(picture, other.Camera, eye.Sees.Bits, other.View, Data, Frame);
            count.Calls += other.Overlays.Count + (eye is { Target: not null, Background: null } ? 1 : 0);
            if (!other.Camera.IsFlat) SeeAround();
            ShareSunMap(ref other.Data);
            if (eye.StudioLight is { } way) LightStudio(ref other.Data, way);
        }
    }

    private static void LightStudio(ref ViewData data, Vector3 way)
    {
        data.Sun = data.SunFrom = new(Vector3.Normalize(way), 1);
        data.Sunlight = new(StudioColour / data.Exposure.X, 0);
        data.ShadowReach = default;
    }

    /// <summary>Whether a render target is only shown on screens in the world, none of which is in view.</summary>
    private bool IsUnwatched(RenderTarget? target)
    {
        if (target == null || !images.IsOnlyOnSurfaces(target)) return false;
        foreach (ref readonly var batch in Main.View.Batches)
            foreach (var part in batch.Shape.Parts)
                if (part.Material.CameraPicture == target) return false;
        return true;
    }

    private void ShareSunMap(ref ViewData data)
    {
        data.Shadow[SunShadows.Most] = SunShadows.ToMap(around);
        data.ShadowTexel = new(aroundTexel);
        data.ShadowReach = new(AroundReach * 0.9f);
    }

    /// <summary>Fills in what is the same for all views of a frame.</summary>
    private void Describe(World world, in DayLook look, Vector3 sun, bool mayKeepWidest)
    {
        var picture = world.Picture;
        var light = Sky.Sunlight(sun, look.Haze);
        var lightFrom = Sky.LightFrom(sun);
        HasSun = light != Vector3.Zero;
        sunShadows.Follow(Main.Camera, lightFrom, quality.ShadowMaps, quality.ShadowSize, mayKeepWidest && HasSun);
        common.Eye.W = (float)(world.Clock.Now % 36000);
        common.Sun = new(sun, HasSun ? 1 : 0);
        common.SunFrom = new(lightFrom, 0);
        common.Sunlight = new(light, look.Lamps);
        common.Fog = new(picture.HasFog ? look.Fog : 0, 28, Lamps.Glowing, look.Clouds);
        common.Shade = new(look.Shade, look.Saturation);
        common.Shine = new(look.Shine, look.Contrast);
        common.Exposure = new(look.Exposure, quality.Bloom ? 0.025f + 0.035f * look.Lamps : 0, 0, 1.25f);
        common.Lamps = new(Lamps.First, 0, Lamps.Count, Lamps.Shadows);
        common.SkyAbove = new(Sky.Above, 1);
        // By day the ground throws light back, by night the lamps' glow does.
        common.SkyHorizon = new(Sky.Horizon + light * MathF.Max(sun.Y, 0) * 0.12f + new Vector3(0.13f, 0.10f, 0.075f) * look.Lamps, 1);
        for (int i = 0; i < SunShadows.Most; i++)
        {
            int map = Math.Min(i, sunShadows.Count - 1);
            common.Shadow[i] = SunShadows.ToMap(sunShadows.Sights[map]);
            common.ShadowReach[i] = sunShadows.Reach[map];
            common.ShadowTexel[i] = sunShadows.Texels[map];
        }
        for (int i = 0; i < Lamps.Shadows; i++) common.LampShadow[i] = SunShadows.ToMap(Lamps.Sights[i]);
        if (distantLamps != picture.DistantLamps) (distantLamps, lampPlan) = (picture.DistantLamps, LampPlan.Frame(picture.DistantLamps));
        common.LampPlan = lampPlan with { W = DayLook.Awake(picture.Hour) };
        picture.Waves.Describe(common.Waves);
    }

    private Vector4 WaterAround(PictureSpace picture, Vector3 eye)
    {
        float depth = (picture.WaterAt?.Invoke(eye) ?? eye.Y) - eye.Y;
        if (depth <= 0) return default;
        // The light of sun, moon and sky comes down from above, and blue is what is left of it.
        var sunlight = new Vector3(common.Sunlight.X, common.Sunlight.Y, common.Sunlight.Z) * MathF.Max(common.Sun.Y, 0);
        var moonlight = new Vector3(0.05f) * common.Sunlight.W;
        return new((Sky.Above + sunlight * 0.3f + moonlight + new Vector3(0.01f)) * new Vector3(0.06f, 0.30f, 0.42f), depth);
    }

    private static Vector3 Nearest(IReadOnlyList<Surroundings> known, Vector3 eye)
    {
        // High above the street its own surroundings are still those below.
        const float reach = 60;
        var best = eye + new Vector3(0, Reflections.EyeHeight - 1.7f, 0);
        float nearest = reach * reach;
        for (int i = 0; i < known.Count; i++)
        {
            foreach (var candidate in known[i].Places)
            {
                var way = candidate - eye;
                float distance = way.X * way.X + way.Z * way.Z + way.Y * way.Y * 0.02f;
                if (distance >= nearest) continue;
                (nearest, best) = (distance, candidate);
            }
        }
        return best;
    }

    private static void Blur(ref ViewData data, in Rush rush)
    {
        data.Rush = new(rush.Way, 0);
        data.Hull = new(rush.Place, rush.Half.X);
        data.HullAhead = new(Vector3.Transform(Vector3.UnitZ, rush.Turn), rush.Half.Z);
        data.HullUp = new(Vector3.Transform(Vector3.UnitY, rush.Turn), rush.Half.Y);
    }

    private static void Place(ref ViewData data, in Camera camera, int width, int height)
    {
        data.Eye = new(camera.Place, data.Eye.W);
        data.Forward = new(camera.Forward, 0);
        data.Lens = new(camera.Near, camera.Far, 0, 0);
        data.Size = new(width, height, 1f / width, 1f / height);
        data.Aim(camera, default);
        data.ViewBefore = data.ViewStill;
    }
}
