using System.Diagnostics;
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Lighting;
using Halyard.Desktop.Rendering.Passes;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Desktop.Screen;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Picture;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering;

/// <summary>Renders a world. It reads the render scene once a frame and never changes it.</summary>
internal sealed class SceneRenderer : IScreenLayer
{
    /// <summary>Number of accumulated pictures after which a still image is free of noise.</summary>
    private const int Settled = 16;

    /// <summary>Number of times the first picture after a cut is drawn, since there is no history to accumulate.</summary>
    private const int AtFirst = 8;

    /// <summary>
    /// Least milliseconds of a frame in which shaders for another quality are compiled, and the share of what else the last frame took. The last shader may take
    /// longer.
    /// </summary>
    private const double LeastCompilingTime = 3, CompilingShare = 0.5;

    /// <summary>Milliseconds for which shaders are compiled before something else moves on the screen, as long as there is no picture of the world.</summary>
    private const double FirstCompilingTime = 100;

    /// <summary>Steps in which another quality is made ready: its passes, and from the first number on each face of its reflections.</summary>
    private const int ExtraFaces = 3, StepsToNewQuality = ExtraFaces + Reflections.Faces;

    /// <summary>Milliseconds after which the first picture after a cut is shown, though it could be finer.</summary>
    private const double LongestFirst = 60;

    /// <summary>Weight of the history in the temporal accumulation.</summary>
    private const float MostKept = 0.93f;

    /// <summary>
    /// Upload budget in milliseconds a frame, and a larger one for when much waits, as after a jump across the city. That one shrinks in frames of which the game has
    /// taken so much already that both together would exceed the third number.
    /// </summary>
    private const double SendingTime = 1, HurriedSendingTime = 6, LongestHurried = 11;

    /// <summary>
    /// The same behind the loading screen, which still has to move: less where its last picture has been standing for long, so that both take no longer than the
    /// second number, but never less than the third. The next picture has to be drawn and shown, too, and all together should take 50.
    /// </summary>
    private const double CoveredSendingTime = 20, LongestStanding = 24, LeastCoveredSendingTime = 4;

    private const int LongQueue = 12;

    private const int FramesBetweenSweeps = 60, FramesBetweenLooks = 4, FramesOfTarget = 600;

    /// <summary>Milliseconds of a frame in which meshes, and then pictures, are freed that were not seen for long.</summary>
    private const double MostSweeping = 0.5;

    private readonly World world;
    private readonly GL gl;
    private readonly GpuDevice gpu;
    private readonly MeshStore meshes;
    private readonly ImageStore images;
    private readonly ShaderFolder folder;
    private readonly Painter painter;
    private readonly Preparation preparation;
    private readonly Rehearsal rehearsal;
    private readonly GpuTexture sky;
    private readonly GpuTexture noise;
    private readonly LampPlan lampPlan;
    private readonly uint viewBlock;
    private readonly Dictionary<RenderTarget, DrawnTarget> targets = [];
    private Pipelines pipelines;

    /// <summary>Those of another quality that was chosen in play. They take over once the driver has compiled whatever the view needs.</summary>
    private Pipelines coming;

    /// <summary>How far these are: the next step, and the next draw call of that.</summary>
    private int comingStep, comingDraw;

    /// <summary>Milliseconds of the last frame that went into them.</summary>
    private double comingTime;

    private Matrix4x4 viewBefore;

    /// <summary>The quality of the pictures. In play that follows the world's only once the driver has compiled what it needs.</summary>
    private PictureQuality quality;

    private int width;
    private int height;
    private int count;
    private int steady;
    private long drawnFrame;
    private int drawnSky = -1;
    private bool isCut = true;
    private bool wasCovered;

    /// <summary>Whether the last sweep freed all that was due.</summary>
    private bool isSwept = true;

    private GpuTexture? data;
    private GpuTarget window = new(0, 0, 0);

    /// <param name="share">Creates a second context in which another thread compiles shaders; it may answer null.</param>
    public SceneRenderer(GL gl, World world, string? shaderFolder = null, Func<SharedContext?>? share = null)
    {
        (this.gl, this.world, quality) = (gl, world, world.Picture.Quality);
        gpu = new(gl);
        gpu.KnownState();
        (meshes, images) = (new(gpu), new(gpu, world.Log));
        painter = new(gpu, meshes);
        preparation = new(gpu, meshes, images);
        folder = new(gpu, shaderFolder ?? ShaderFolder.Beside, share);
        (pipelines, coming) = (new(gpu, painter, images, folder, world.Log), new(gpu, painter, images, folder, world.Log));
        rehearsal = new(gpu, preparation.StandIns, new(new(gpu, images)));
        sky = gpu.Texture(Sky.Width, Sky.Height, InternalFormat.Rgba16f, isSmooth: true);
        gl.TexParameter(sky.Kind, TextureParameterName.TextureWrapS, (int)GLEnum.Repeat);
        noise = gpu.Image(Noise.Size, Noise.Size, Noise.Make(), isColour: false);
        lampPlan = new(gpu);
        viewBlock = gl.GenBuffer();
    }

    /// <summary>Draft mode accumulates only two pictures and keeps the noise, and reflections show no light that was thrown back.</summary>
    public bool IsDraft { get; init; }

    /// <summary>Whether somebody sees the loading screen and what comes after it, so that all shaders are used once before it goes.</summary>
    public bool IsWatched { get; init; }

    /// <inheritdoc cref="GpuDevice.IsSoftware"/>
    public bool IsSoftware => gpu.IsSoftware;

    public int DrawsToSettle => world.Picture.Quality is not { Smoothing: true, IsPlain: false } ? 1 : IsDraft ? 2 : Settled - AtFirst + 1;

    /// <summary>Called repeatedly during a picture that compiles shaders or accumulates from scratch, which can take seconds.</summary>
    public Action? WhileBusy { get; init; }

    /// <summary>Draw calls of the last picture.</summary>
    public int DrawCalls => gpu.DrawCalls;

    public long Triangles => gpu.Triangles;

    /// <summary>Texture id of a render target, for the interface; 0 before its first picture.</summary>
    public uint TextureOf(RenderTarget target) => images.Lend(target)?.Id ?? 0;

    public void Prepare(int width, int height)
    {
        (this.width, this.height) = (Math.Max(1, width), Math.Max(1, height));
        (world.Picture.Width, world.Picture.Height) = (this.width, this.height);
        // The first picture of a place is whole: nothing in it is still on its way.
        isCut |= wasCovered && !world.Picture.IsCovered;
        FollowQuality();
        bool followsDrawn = !isCut && steady > 0 && preparation.Frame == drawnFrame && pipelines.IsMadeFor(quality);
        isCut |= preparation.Prepare(world, quality, this.width, this.height, followsDrawn);
        wasCovered = world.Picture.IsCovered;
        if (wasCovered && IsWatched) PrepareNext();
        else preparation.StandIns.Close();
        world.Times.SetDrawn(preparation.Count.Calls, preparation.Count.Triangles);
        if (!isSwept || preparation.Frame % FramesBetweenSweeps == 0 || world.Picture.IsCovered) Sweep(preparation.Frame);
    }

    /// <summary>
    /// Lets the driver compile some more of what the first picture needs, while something simpler is on the screen. False once that picture can be drawn.
    /// </summary>
    public bool PrepareFirst(int width, int height)
    {
        Prepare(width, height);
        if (!preparation.HasMain || !pipelines.PrepareFor(quality, FirstCompilingTime, isPlaying: false)) return preparation.HasMain;
        gpu.KnownState();
        if (!MakeReady()) return false;
        if (pipelines.Reflections != null) preparation.SeeAllFaces();
        // Behind a loading screen what is in view comes later.
        if (!world.Picture.IsCovered && !SupplyView(FirstCompilingTime)) return true;
        Send(waitsForAll: false);
        BindShared();
        pipelines.Reflections?.Follow(preparation.Outlook);
        UseShaders(FirstCompilingTime);
        // A loading screen moves by itself, and goes on with this.
        if (comingStep < (pipelines.Reflections != null && !world.Picture.IsCovered ? StepsToNewQuality : ExtraFaces)) return true;
        comingStep = 0;
        return false;
    }

    public void Draw()
    {
        long start = Stopwatch.GetTimestamp();
        gpu.KnownState();
        gpu.ResetCounts();
        long frame = preparation.Frame;
        bool isNew = frame != drawnFrame;
        // Nothing of the last picture helps where frames were left out or the world has jumped.
        isCut |= frame > drawnFrame + 1 || !pipelines.IsMadeFor(quality);
        gpu.WhileBusy = isCut ? WhileBusy : null;
        if (!MakeReady() || !preparation.HasMain)
        {
            gpu.Begin(new(0, width, height));
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            return;
        }
        if (isCut) (steady, count) = (0, 0);
        if (isNew)
        {
            pipelines.Reflections?.Follow(preparation.Outlook);
            bool hasAllFaces = pipelines.Reflections is { } reflections && (isCut || reflections.IsOutdated);
            if (hasAllFaces) preparation.SeeAllFaces();
            if (world.Picture is { IsQualityPending: true, Quality.Reflections: true } && comingStep >= ExtraFaces - 1)
                preparation.SeeExtraFace(Math.Clamp(comingStep - ExtraFaces, 0, Reflections.Faces - 1));
            // A loading screen moves on also while workers that build a city leave no time for its pictures.
            Send(waitsForAll: isCut && !(IsWatched && world.Picture.IsCovered));
            BindShared();
            if (world.Picture.IsCovered && rehearsal.IsDue && !isCut) Rehearse();
            else if (world.Picture.IsQualityPending && !isCut)
            {
                long begun = Stopwatch.GetTimestamp();
                // At most a share of the longest time step: what a driver compiles later, as it draws, would count as time that is left, and each frame take longer.
                PrepareComing(Math.Max((world.Clock.UnscaledDelta * 1000 - comingTime) * CompilingShare, LeastCompilingTime));
                comingTime = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            }
            DrawShadows();
            if (hasAllFaces) DrawAllFaces(start);
            else if (preparation.Probes.DueFace is { } face && pipelines.Reflections != null) DrawFace(face);
            DrawTargets();
        }
        else BindShared();
        int draws = steady == 0 && DrawsToSettle > 1 && !IsDraft ? AtFirst : 1;
        for (int i = 0; i < draws && (i == 0 || HasTime(start)); i++) DrawMain(isNew && i == 0);
        (drawnFrame, isCut) = (frame, false);
    }

    public void Reload()
    {
        coming.Delete();
        pipelines.Delete();
        folder.Clear();
    }

    public void Dispose()
    {
        Reload();
        foreach (var target in targets.Values) target.Delete(gpu);
        preparation.Delete();
        meshes.Delete();
        images.Delete();
        gpu.Delete(sky);
        gpu.Delete(noise);
        gpu.Delete(lampPlan.Texture);
        gl.DeleteBuffer(viewBlock);
        gpu.Dispose();
    }

    /// <summary>Prepares what comes after the loading screen.</summary>
    private void PrepareNext()
    {
        preparation.CollectMaterials(world);
        // Time stands still once all is in its place.
        if (world.Clock.Scale == 0 && preparation.Frame % FramesBetweenLooks == 0 && world.Picture.NextEye is { } next) preparation.LookAhead(next);
    }

    /// <summary>Follows the quality that the player has chosen. While he plays, pictures go on in the one before until the driver is ready for the new one.</summary>
    private void FollowQuality()
    {
        var wanted = world.Picture.Quality;
        bool isReady = coming.IsMadeFor(wanted) && comingStep == StepsToNewQuality;
        // Where the driver refuses the shaders, the old picture is better than none.
        bool isRefused = coming.IsMadeFor(wanted) && !coming.IsSound;
        world.Picture.IsQualityPending = quality != wanted && !isReady && !isRefused && IsWatched && !world.Picture.IsCovered && pipelines.AreMade;
        if (world.Picture.IsQualityPending || isRefused) return;
        if (quality != wanted && isReady)
        {
            // The new pipelines have neither a last picture nor its shadows, and have only seen the present view.
            (pipelines, coming, steady, count) = (coming, pipelines, 0, 0);
            rehearsal.Forget();
        }
        quality = wanted;
        // Behind a loading screen the pipelines take over first what is compiled already.
        if (pipelines.IsMadeFor(wanted)) coming.Delete();
    }

    /// <summary>
    /// Makes the pipelines of the chosen quality step by step. Each pass of the present view is drawn into one pixel, which the picture then covers, so that the driver
    /// has compiled all that the first real picture needs.
    /// </summary>
    private void PrepareComing(double milliseconds)
    {
        var (wanted, now) = (world.Picture.Quality, quality);
        if (!coming.IsMadeFor(wanted))
        {
            (comingStep, comingDraw) = (0, 0);
            if (coming.PrepareFor(wanted, milliseconds, isPlaying: true)) coming.Follow(wanted);
            return;
        }
        if (comingStep == StepsToNewQuality) return;
        var last = (steady, count, viewBefore);
        (pipelines, coming, quality) = (coming, pipelines, wanted);
        pipelines.Fit(width, height);
        BindShared();
        pipelines.Reflections?.Follow(preparation.Outlook);
        if (comingStep < ExtraFaces) UseShaders(milliseconds);
        else if (pipelines.Reflections != null)
        {
            if (comingStep == ExtraFaces) DrawSunShadow(pipelines.SunMaps.Count - 1, preparation.SunSight(SunShadows.Most), preparation.SunViews[SunShadows.Most]);
            DrawFace(comingStep++ - ExtraFaces);
            pipelines.Reflections.IsOutdated = comingStep < StepsToNewQuality;
        }
        else comingStep = StepsToNewQuality;
        (pipelines, coming, quality) = (coming, pipelines, now);
        (steady, count, viewBefore) = last;
        BindShared();
        gpu.ResetCounts();
    }

    private void UseShaders(double milliseconds)
    {
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(0, 0, 1, 1);
        gpu.BeginPart(comingDraw, milliseconds);
        if (comingStep == 0) DrawSunShadow(0, preparation.SunSight(0), preparation.SunViews[0]);
        else if (comingStep == 1) DrawMain(isNew: false);
        else if (pipelines.Reflections != null) DrawFace(Math.Max(0, comingStep - ExtraFaces));
        comingDraw = gpu.EndPart();
        if (comingDraw == 0) comingStep++;
        gl.Disable(EnableCap.ScissorTest);
    }

    private bool MakeReady()
    {
        if (!pipelines.IsMadeFor(quality)) rehearsal.Forget();
        if (!pipelines.Follow(quality)) return false;
        if (pipelines.Fit(width, height)) (steady, count) = (0, 0);
        return true;
    }

    /// <summary>Uploads new meshes and textures within the time budget. Drawing does it too.</summary>
    /// <param name="waitsForAll">Takes the time for all that is in view.</param>
    public void Supply(bool waitsForAll)
    {
        if (waitsForAll) SupplyView(double.PositiveInfinity);
        bool isCovered = world.Picture.IsCovered;
        meshes.Follow(isCovered, world.Picture.IsDrawnByProcessor);
        double time = isCovered ? Math.Clamp(LongestStanding - world.Interlude.Standing, LeastCoveredSendingTime, CoveredSendingTime)
            : meshes.Missed + images.Missed > LongQueue ? Math.Clamp(LongestHurried - world.Times.Current.Total, SendingTime, HurriedSendingTime) : SendingTime;
        long start = Stopwatch.GetTimestamp();
        // Behind the loading screen nothing is begun that may take longer than what is left: the costliest piece so far tells how long that is.
        double left = time, dearest = 0;
        int made = meshes.LargeBuffersMade;
        // While the workers decode there are meshes to send; only when these are done is it worth waiting for them, but the loading screen still has to move.
        // In play one new large buffer is enough for a frame: the time that is left when it is made tells nothing about what a second one would take.
        while (left > dearest && (isCovered || meshes.LargeBuffersMade == made)
            && (images.Work(waits: false) | meshes.Work(waits: false) || isCovered && images.AwaitNext(left)))
        {
            double before = left;
            left = time - Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (isCovered) dearest = Math.Max(dearest, before - left);
        }
        if (meshes.HasWork || images.HasWork) world.Preload.Delay();
        // While time stands still the garbage of the arrival is still there, and the peak of the memory would grow.
        else if (isCovered && world.Clock.Scale > 0)
            while (left > 0 && meshes.StockUp()) left = time - Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Uploads what is in view, and waits for workers that prepare it. False where it takes longer than some milliseconds.</summary>
    private bool SupplyView(double milliseconds)
    {
        for (long start = Stopwatch.GetTimestamp(); meshes.Missed + images.Missed > 0;)
        {
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > milliseconds) return false;
            if (meshes.Missed > 0) meshes.Work(waits: true);
            else images.Work(waits: true);
        }
        return true;
    }

    /// <summary>Uploads what this frame needs.</summary>
    private void Send(bool waitsForAll)
    {
        Supply(waitsForAll);
        data = preparation.Data.Upload(gpu);
        meshes.Send(preparation.Entries.All);
        lampPlan.Follow(world.Picture.DistantLamps, preparation.Main.Data.LampPlan);
        if (drawnSky == preparation.Sky.Version) return;
        drawnSky = preparation.Sky.Version;
        gpu.Edit(sky);
        gl.TexSubImage2D<float>(sky.Kind, 0, 0, 0, Sky.Width, Sky.Height, PixelFormat.Rgba, PixelType.Float, preparation.Sky.Picture);
    }

    private void BindShared()
    {
        gpu.Bind(Units.Data, data!);
        gpu.Bind(Units.Sky, sky);
        gpu.Bind(Units.Noise, noise);
        gpu.Bind(Units.LampPlan, lampPlan.Texture);
        pipelines.SunMaps.BindCompared(Units.Shadow);
        pipelines.SunMaps.BindPlain(Units.ShadowDepth);
        pipelines.LampMaps?.BindCompared(Units.LampShadow);
        pipelines.Reflections?.Bind();
    }

    private void Describe(ref ViewData view)
    {
        if (pipelines.Reflections is { } reflections) view.StreetPlace = reflections.SeenFrom;
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, viewBlock);
        gpu.Upload(BufferTargetARB.UniformBuffer, viewBlock, new ReadOnlySpan<ViewData>(ref view));
    }

    /// <summary>Uses shaders for the first time, in a pixel that the picture then covers.</summary>
    private void Rehearse()
    {
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(0, 0, 1, 1);
        rehearsal.Play(preparation.Frame, Rehearse);
        gl.Disable(EnableCap.ScissorTest);
        if (rehearsal.IsDue) world.Preload.Delay();
    }

    private void Rehearse(EyePicture eye, Rehearsed what)
    {
        // Only weak machines have other surfaces by night and under water.
        if (pipelines.Full != null ? what == Rehearsed.Water || what > Rehearsed.Day && !rehearsal.IsFirst : what == Rehearsed.Night) return;
        if (what == Rehearsed.Shadows)
        {
            DrawSunShadow(0, preparation.SunSight(0), eye.View);
            return;
        }
        eye.Data = preparation.Main.Data;
        // Lights that are out already glow: each set of them has shaders of its own.
        eye.Data.Lamps.Z = 0;
        (eye.Data.Sun.W, eye.Data.Sunlight.W) = (what == Rehearsed.Night ? 0 : 1, what == Rehearsed.Day ? 0 : 1);
        eye.Data.Water.W = what == Rehearsed.Water ? 1 : 0;
        Describe(ref eye.Data);
        if (what == Rehearsed.Reflections)
        {
            if (pipelines.Faces is not { } faces) return;
            gpu.Begin(pipelines.Reflections!.Target);
            faces.Draw(eye, background: null, isMirrored: true);
        }
        else if (what == Rehearsed.Portraits)
        {
            gpu.Begin(pipelines.Rough?.Target ?? window);
            pipelines.Others.Draw(eye, Vector4.Zero);
        }
        else if (pipelines.Full is { } full) full.DrawScene(eye, pipelines.Sheets!, preparation.Decals, preparation.Covers);
        else
        {
            gpu.Begin(pipelines.Rough?.Target ?? window);
            pipelines.Plain!.Draw(eye, background: null);
        }
    }

    private void BeginShadows()
    {
        // What stands before the map's near end still casts.
        gl.Enable(EnableCap.DepthClamp);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1.5f, 2);
        painter.Begin();
    }

    private void EndShadows()
    {
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Disable(EnableCap.DepthClamp);
    }

    private void DrawSunShadow(int map, in Matrix4x4 sight, View view)
    {
        BeginShadows();
        DrawShadow(pipelines.SunMaps, map, sight, view);
        EndShadows();
    }

    private void DrawShadows()
    {
        BeginShadows();
        for (int i = 0; i < preparation.DueSunMaps; i++) DrawShadow(pipelines.SunMaps, i, preparation.SunSight(i), preparation.SunViews[i]);
        if (preparation.HasAround)
            DrawShadow(pipelines.SunMaps, pipelines.SunMaps.Count - 1, preparation.SunSight(SunShadows.Most), preparation.SunViews[SunShadows.Most]);
        for (int i = 0; i < preparation.Lamps.Shadows; i++) DrawShadow(pipelines.LampMaps!, i, preparation.Lamps.Sights[i], preparation.LampViews[i]);
        EndShadows();
    }

    private void DrawShadow(ShadowMaps maps, int map, in Matrix4x4 sight, View view)
    {
        maps.Begin(map);
        // Open forms throw whole shadows only where both their sides count; a plain picture does without.
        if (pipelines.Full != null) gl.Disable(EnableCap.CullFace);
        pipelines.DepthOnly.DrawCasters(painter, sight, view.Batches);
        gl.Enable(EnableCap.CullFace);
    }

    private void DrawAllFaces(long start)
    {
        var reflections = pipelines.Reflections!;
        reflections.IsOutdated = true;
        for (int i = 0; i < Reflections.Faces; i++) DrawFace(i);
        // The second round sees the light that the first one threw back. A draft does without.
        for (int i = 0; i < Reflections.Faces && !IsDraft && HasTime(start); i++) DrawFace(i);
        reflections.IsOutdated = false;
    }

    /// <summary>
    /// Whether the first picture of a place may still be refined. While somebody waits for it, the ones after it do that. Where the processor draws, it does so
    /// later, and no clock tells here how long that will take.
    /// </summary>
    private bool HasTime(long start) => !IsWatched || !IsSoftware && Stopwatch.GetElapsedTime(start).TotalMilliseconds < LongestFirst;

    private void DrawFace(int number)
    {
        var face = preparation.Faces[number];
        Describe(ref face.Data);
        gpu.Begin(pipelines.Reflections!.Target);
        pipelines.Faces!.Draw(face, background: null, isMirrored: true);
        pipelines.Reflections.Take(number, pipelines.Copy);
    }

    /// <summary>Draws the render targets for the interface and for surfaces.</summary>
    private void DrawTargets()
    {
        foreach (var other in preparation.Others)
        {
            if (other.Eye.Target is not { } target) continue;
            if (!targets.TryGetValue(target, out var drawn)) AddTarget(target, out drawn);
            drawn.LastUsed = preparation.Frame;
            Describe(ref other.Data);
            gpu.Begin(drawn.Target);
            pipelines.Others.Draw(other, other.Eye.Background);
        }
    }

    private void AddTarget(RenderTarget target, out DrawnTarget drawn)
    {
        targets[target] = drawn = new(gpu, target.Width, target.Height);
        images.CameraPictures[target] = drawn.Colour;
    }

    private void DrawMain(bool isNew)
    {
        var main = preparation.Main;
        if (window.Width != width || window.Height != height) window = new(0, width, height);
        // A flat view or one before a plain colour, such as a map's, has neither air nor distance.
        bool isSimple = main.Camera.IsFlat || main.Eye.Background != null;
        if (pipelines.Full is { } full && !isSimple)
        {
            Aim(ref main.Data, main.Camera, isNew);
            Describe(ref main.Data);
            full.Draw(main, pipelines.Sheets!, window, preparation.Decals, preparation.Covers, Adaption(isNew));
        }
        else
        {
            var target = pipelines.Rough?.Target ?? window;
            main.Data.Size = new(target.Width, target.Height, 1f / target.Width, 1f / target.Height);
            Describe(ref main.Data);
            gpu.Begin(target);
            (pipelines.Plain ?? pipelines.Others).Draw(main, main.Eye.Background);
            if (pipelines.Rough != null) Finish(pipelines.Rough);
        }
        foreach (var other in preparation.Others)
        {
            if (other.Eye.Target != null) continue;
            Describe(ref other.Data);
            gpu.Begin(window);
            pipelines.Others.Draw(other, other.Eye.Background, hasDepthOnly: true);
        }
        count++;
        steady++;
    }

    /// <summary>Smooths the edges of a plain picture, and scales it to the window.</summary>
    private void Finish(DrawnTarget picture)
    {
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gpu.Bind(Units.Colour, picture.Colour);
        if (pipelines.Smooth is { } smooth)
        {
            gpu.Fill(smooth.Target, pipelines.Edges);
            gpu.Bind(Units.Colour, smooth.Colour);
        }
        gpu.Fill(window, pipelines.Copy);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
    }

    /// <summary>Sets the jittered projection of a view, and the matrices of the last picture for motion vectors.</summary>
    private void Aim(ref ViewData view, in Camera camera, bool isNew)
    {
        bool isSmooth = quality.Smoothing;
        var sheets = pipelines.Sheets!;
        view.Size = new(sheets.Width, sheets.Height, 1f / sheets.Width, 1f / sheets.Height);
        var inPixel = new Vector2(Halton(count % 16 + 1, 2) - 0.5f, Halton(count % 16 + 1, 3) - 0.5f);
        var shift = isSmooth ? inPixel * 2 * new Vector2(view.Size.Z, view.Size.W) : default;
        view.Aim(camera, shift);
        view.ViewBefore = steady > 0 ? viewBefore : view.ViewStill;
        viewBefore = view.ViewStill;
        view.Forward.W = count;
        view.Lens.Z = isNew && steady > 0 ? 1 : 0;
        view.Exposure.Z = isSmooth ? MathF.Min(MostKept, steady / (steady + 1f)) : 0;
    }

    /// <summary>Speed of the exposure's adaption to darker and brighter pictures. A still image is adapted at once.</summary>
    private Vector2 Adaption(bool isNew)
    {
        if (!isNew || steady == 0) return Vector2.One;
        float seconds = world.Clock.UnscaledDelta;
        return new(1 - MathF.Exp(-seconds / 0.35f), 1 - MathF.Exp(-seconds / 1.2f));
    }

    private void Sweep(long frame)
    {
        // Behind a loading screen memory is scarcer than time.
        double patience = world.Picture.IsCovered ? double.PositiveInfinity : MostSweeping;
        isSwept = meshes.Sweep(frame, world.Clock.RealNow, patience) & images.Sweep(frame, world.Clock.RealNow, patience);
        foreach (var (target, drawn) in targets)
        {
            if (frame - drawn.LastUsed < FramesOfTarget) continue;
            drawn.Delete(gpu);
            targets.Remove(target);
            images.CameraPictures.Remove(target);
        }
    }

    private static float Halton(int index, int radix)
    {
        float sum = 0, part = 1;
        for (; index > 0; index /= radix) sum += index % radix * (part /= radix);
        return sum;
    }
}
