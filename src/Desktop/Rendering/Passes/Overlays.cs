/*
 * Draws the flat transparent things of a picture in two steps. Prepare culls the renderers, sorts
 * them by a key, writes the rows of sprites and strips into the frame's data stream and leaves a
 * list of calls; Draw then walks that list and sets the OpenGL state. Particles are not in the
 * stream: they are uploaded to a buffer of their own just before their draw call. Calls refer to
 * rows by index, so Draw has to follow the Prepare of the same frame, with that data at hand for
 * the shaders.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>
/// The transparent pass for everything flat in the air: particles, lines, trails and sprites, sorted from the farthest to the nearest. Equal sprites
/// that follow each other, such as the shadows below a crowd, are drawn in one call.
/// </summary>
internal sealed unsafe class Overlays
{
    /// <summary>Fraction of half the view's height below which a particle or sprite is culled: half a pixel on a usual screen.</summary>
    private const float Smallest = 0.001f;

    private readonly GpuDevice gpu;
    private readonly ImageStore images;
    private readonly uint layout;
    private readonly uint buffer;
    private readonly List<Renderer> seen = [];
    private readonly List<Call> calls = [];
    /// <summary>
    /// Entry i of both arrays belongs to seen[i] until they are sorted. Only the first seen.Count
    /// entries are valid; the rest is left from earlier frames.
    /// </summary>
    private float[] keys = new float[64];
    private int[] order = new int[64];

    /// <param name="First">Index of the first value in the frame's data, for sprites and ribbons.</param>
    private readonly record struct Call(Renderer Renderer, int First, int Count);

    public Overlays(GpuDevice gpu, ImageStore images)
    {
        (this.gpu, this.images) = (gpu, images);
        var gl = gpu.Gl;
        (layout, buffer) = (gl.GenVertexArray(), gl.GenBuffer());
        gl.BindVertexArray(layout);
        // The attribute pointers below remember the buffer that is bound when they are set, so it
        // must be bound before them.
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        uint size = (uint)sizeof(Particle);
        for (uint i = 0; i < 4; i++)
        {
            // This mirrors the memory of Particle: four attributes at bytes 0, 16, 32 and 48,
            // three of four floats and the last of three. A change to the fields of that struct
            // has to be repeated here. The divisor of 1 moves on once per particle, not per
            // corner.
            gl.VertexAttribPointer(i, i == 3 ? 3 : 4, VertexAttribPointerType.Float, false, size, (void*)(i * 16));
            gl.VertexAttribDivisor(i, 1);
            gl.EnableVertexAttribArray(i);
        }
        gl.BindVertexArray(0);
    }

    /// <summary>Number of draw calls.</summary>
    public int Count => calls.Count;

    /// <summary>A picture with which every shader draws once, though nothing that is seen; null for none.</summary>
    public Image? Rehearsed { get; set; }

    /// <summary>
    /// A rehearsal counts as work even if there are no calls, or Draw might be skipped and the
    /// shaders not be rehearsed.
    /// </summary>
    public bool HasWork => calls.Count > 0 || Rehearsed != null;

    /// <summary>Drops the references to renderers, which would else keep their scene in memory.</summary>
    public void Clear()
    {
        seen.Clear();
        calls.Clear();
        Rehearsed = null;
    }

    /// <summary>Culls, sorts and batches.</summary>
    /// <param name="view">Tells which vehicles give way to the camera, with which their lights go.</param>
    public void Prepare(PictureSpace picture, in Camera camera, uint layers, View view, DataStream data, long frame)
    {
        // This also resets Rehearsed, so a picture to rehearse has to be set after Prepare and
        // before Draw.
        Clear();
        var sight = new Frustum(camera.Matrix(), camera.Place, camera.Height) { IsFlat = camera.IsFlat, Layers = layers };
        // In these conditions IsShown stands before the visibility test, because it also requests
        // the picture, and && would skip that for whatever is out of view.
        foreach (var sprite in picture.Sprites.All)
            if (IsShown(sprite, sprite.Image, sight, frame) && IsVisible(sprite, sight)) Add(sprite, sprite.Transform.ShownPosition, sprite.Order, camera);
        // Nearer shifts only the point used for sorting, not the particles: an effect 20 ahead
        // with Nearer 3 is sorted as if it were 17 ahead.
        foreach (var particles in picture.Particles.All)
            if (particles.Count > 0 && IsShown(particles, particles.Image, sight, frame) && IsAnyVisible(particles, sight))
                Add(particles, particles.Transform.ShownPosition - camera.Forward * particles.Nearer, 0, camera);
        // One point makes no ribbon, so at least two are needed. Strips are not tested against the
        // view, and the point in the middle of the list stands for the whole strip in sorting.
        foreach (var strip in picture.Strips.All)
            if (strip.Count >= 2 && IsShown(strip, strip.Image, sight, frame)) Add(strip, strip.Points[strip.Count / 2].Position, 0, camera);
        // Sorts the indices along with the keys, so that order[0] tells which renderer in seen is
        // drawn first. Renderers with equal keys come in no particular order.
        Array.Sort(keys, order, 0, seen.Count);
        for (int i = 0; i < seen.Count; i++) Send(seen[order[i]], camera, view, data);
    }

    public void Draw(OverlayShaders shaders)
    {
        var gl = gpu.Gl;
        gl.Disable(EnableCap.CullFace);
        // Depth is tested but not written, or the clear corners of one quad would cut holes into
        // what is drawn behind or across it later.
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        // The colour is added as it comes, and alpha only dims what lies below: alpha 0 adds
        // light, alpha 1 covers. So additive and ordinary blending share this state and can
        // alternate in sorted order; the shader is told which one applies.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        foreach (var (renderer, first, count) in calls)
        {
            if (IsPending(renderer)) continue;
            if (renderer is StripRenderer strip) DrawStrip(shaders.Strip, strip, first);
            else if (renderer is ParticleRenderer particles) DrawParticles(particles.IsLit ? shaders.LitParticle : shaders.Particle, particles);
            else if (renderer is SpriteRenderer sprite) DrawSprites(shaders.Sprite, sprite, first, count);
        }
        if (Rehearsed != null) Rehearse(shaders, Rehearsed);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
        gl.Enable(EnableCap.CullFace);
    }

    public void Delete()
    {
        gpu.Gl.DeleteVertexArray(layout);
        gpu.Gl.DeleteBuffer(buffer);
    }

    /// <summary>
    /// Whether the camera shows the renderer's layer. If so, its texture is uploaded even while it is out of view, or it would appear without.
    /// </summary>
    private bool IsShown(Renderer renderer, Image? image, in Frustum sight, long frame)
    {
        // Comes first, so that a layer the camera does not show causes no upload.
        if (!sight.ShowsLayer(renderer.Object.Layer)) return false;
        if (image != null) images.Use(images.Find(image), frame);
        return true;
    }

    /// <summary>Whether its picture is still being made. Without that it would flash up as a plain disc.</summary>
    private bool IsPending(Renderer renderer)
    {
        var image = renderer switch
        {
            SpriteRenderer sprite => sprite.Image,
            ParticleRenderer particles => particles.Image,
            _ => (renderer as StripRenderer)?.Image,
        };
        return image != null && images.Find(image).Texture == null;
    }

    /// <summary>
    /// The smallest radius grows with the distance, as things look smaller farther away: with a
    /// Lens of 1, something 100 away must have a radius above 0.1. In a flat view distance changes
    /// no size, so the factor is 1.
    /// </summary>
    private static bool IsVisible(in Frustum sight, Vector3 centre, float radius)
        => sight.Sees(centre, radius) && radius > Smallest * sight.Lens * (sight.IsFlat ? 1 : Vector3.Distance(centre, sight.Eye));

    /// <summary>
    /// Half the diagonal reaches the corners however the sprite is turned: a size of 3 x 4 at scale
    /// 1 gives a radius of 2.5.
    /// </summary>
    private static bool IsVisible(SpriteRenderer sprite, in Frustum sight)
        => IsVisible(sight, sprite.Transform.ShownPosition, (sprite.Size * sprite.Transform.Scale.AsVector2()).Length() / 2);

    // PERF: most are decided by their first particle, so no bounds need to be kept for each effect.
    private static bool IsAnyVisible(ParticleRenderer particles, in Frustum sight)
    {
        var origin = OriginOf(particles);
        // Errs on the large side: half the width plus the full tallness, though only half the
        // tallness goes to the shader as the upper side. A Tallness of 1 gives 1.5 times the
        // particle's size, and the stretch is added to that.
        float reach = 0.5f + particles.Tallness;
        foreach (ref readonly var particle in ShownOf(particles))
            if (IsVisible(sight, Vector3.Transform(particle.Position, origin), particle.Size * reach + particle.Stretch.Length())) return true;
        return false;
    }

    /// <summary>
    /// Limits the count to the length of the array, as a longer slice would throw.
    /// </summary>
    private static ReadOnlySpan<Particle> ShownOf(ParticleRenderer particles)
        => particles.Particles.AsSpan(0, Math.Min(particles.Count, particles.Particles.Length));

    /// <summary>
    /// Particles that are not local already have positions in the world, so nothing is left to
    /// transform.
    /// </summary>
    private static Matrix4x4 OriginOf(ParticleRenderer particles) => particles.IsLocal ? particles.Transform.ShownMatrix : Matrix4x4.Identity;

    /// <summary>
    /// Lower keys are drawn first. In rank 0, something 50 ahead gets -50 and comes before
    /// something 20 ahead with -20. With distances capped at 9000, rank 1 starts at 1000 at the
    /// lowest, so it follows what is in rank 0 unless that lies 1000 or more behind the camera.
    /// </summary>
    private void Add(Renderer renderer, Vector3 middle, int rank, in Camera camera)
    {
        if (seen.Count == keys.Length)
        {
            Array.Resize(ref keys, keys.Length * 2);
            Array.Resize(ref order, order.Length * 2);
        }
        // The order that somebody asked for counts before the distance.
        keys[seen.Count] = rank * 10000f - MathF.Min(Vector3.Dot(middle - camera.Place, camera.Forward), 9000);
        // Sorting shuffles this array, so the plain index is written anew each time.
        order[seen.Count] = seen.Count;
        seen.Add(renderer);
    }

    /// <summary>Adds a draw call, or joins a sprite to the one before.</summary>
    private void Send(Renderer renderer, in Camera camera, View view, DataStream data)
    {
        // Read before any rows are added, so it points at the first row of this renderer.
        // Particles add none, and their call ignores it.
        int first = data.Count;
        if (renderer is StripRenderer strip) Write(strip, data);
        else if (renderer is SpriteRenderer sprite)
        {
            // The row is written even if the sprite joins the call before. Joined sprites follow
            // each other directly in the stream, so a first index and a count are enough to find
            // them: three equal ones make one call with a Count of 3.
            Write(sprite, camera, view.OpacityOf(sprite.Owner ?? sprite.Object), data.Add(DataRows.SpriteSize));
            if (calls.Count > 0 && calls[^1] is { Renderer: SpriteRenderer last } call && AreAlike(last, sprite))
            {
                calls[^1] = call with { Count = call.Count + 1 };
                return;
            }
        }
        calls.Add(new(renderer, first, 1));
    }

    /// <summary>
    /// Compares just what DrawSprites sets for a whole call. Place, size, colour, opacity and piece
    /// are in each sprite's row and may differ. A further setting for the whole call must be
    /// compared here too, or joined sprites would take it from the first.
    /// </summary>
    private static bool AreAlike(SpriteRenderer one, SpriteRenderer other)
        => one.Image == other.Image && one.Blend == other.Blend && one.Glow == other.Glow && one.Softness == other.Softness;

    private static void Write(StripRenderer strip, DataStream data)
    {
        var points = strip.Points;
        var rows = data.Add(points.Length * DataRows.PointSize);
        float along = 0;
        for (int i = 0; i < points.Length; i++)
        {
            // Length of the ribbon up to this point, so that a repeated picture keeps its scale
            // however the points are spaced: gaps of 3 and 4 give 0, 3 and 7.
            if (i > 0) along += Vector3.Distance(points[i - 1].Position, points[i].Position);
            var row = rows[(i * DataRows.PointSize)..];
            row[DataRows.PointPlace] = new(points[i].Position, points[i].Width);
            row[DataRows.PointColour] = points[i].Colour;
            row[DataRows.PointMore] = new(along, points[i].Normal.X, points[i].Normal.Y, points[i].Normal.Z);
        }
    }

    private static void Write(SpriteRenderer sprite, in Camera camera, float opacity, Span<Vector4> row)
    {
        var transform = sprite.Transform;
        var middle = transform.ShownPosition;
        // Fixed sprites keep their own axes. Upright ones turn only about the vertical: their
        // right side is level and at a right angle to the line from the camera. Others lie
        // parallel to the screen.
        var (right, up) = sprite.Facing switch
        {
            SpriteFacing.Fixed => (transform.Right, transform.Up),
            SpriteFacing.Upright => (Vector3.Normalize(Vector3.Cross(Vector3.UnitY, middle - camera.Place)), Vector3.UnitY),
            _ => (camera.Right, camera.Up),
        };
        row[DataRows.SpriteMiddle] = new(middle, 1);
        // Half the size, since both sides are measured from the middle.
        row[DataRows.SpriteRight] = new(right * (sprite.Size.X / 2 * transform.Scale.X), 0);
        row[DataRows.SpriteUp] = new(up * (sprite.Size.Y / 2 * transform.Scale.Y), 0);
        row[DataRows.SpriteColour] = sprite.Colour with { W = sprite.Colour.W * opacity };
        row[DataRows.SpritePiece] = sprite.Piece;
    }

    /// <summary>
    /// Drivers may put off part of a shader's preparation until it first draws in a given state, so
    /// this runs inside Draw, after blending and depth are set as for real calls.
    /// </summary>
    private void Rehearse(OverlayShaders shaders, Image picture)
    {
        foreach (var shader in (ReadOnlySpan<OverlayShader>)[shaders.Particle, shaders.LitParticle, shaders.Sprite, shaders.Strip])
        {
            shader.Begin(Vector4.One, 0, default, picture);
            if (shader == shaders.Particle || shader == shaders.LitParticle)
            {
                shader.SetParticles(Matrix4x4.Identity, default, default);
                // A single particle of zeros has no size, so its quad covers no pixel.
                DrawParticles([default]);
                continue;
            }
            // The sprite and strip shaders share this branch and get both settings. Two points
            // make the four corners that are drawn.
            shader.SetSprites(0);
            shader.SetStrip(0, 2, 1);
            gpu.BindNoCorners();
            if (gpu.MayDraw()) gpu.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, 1);
        }
    }

    private void DrawStrip(OverlayShader shader, StripRenderer strip, int first)
    {
        shader.Begin(new(1, 1, 0, 1), strip.Glow, strip.Blend, strip.Image);
        shader.SetStrip(first, strip.Count, strip.RepeatEvery);
        gpu.BindNoCorners();
        // Every point gives two corners, and the strip has two triangles fewer than corners: 5
        // points make 10 corners and 8 triangles.
        gpu.Gl.DrawArrays(PrimitiveType.TriangleStrip, 0, (uint)strip.Count * 2);
        gpu.Count(strip.Count * 2 - 2);
    }

    private void DrawParticles(OverlayShader shader, ParticleRenderer particles)
    {
        var sheet = new Vector4(particles.SheetAcross, particles.SheetDown, particles.Softness, particles.Sharpness);
        shader.Begin(sheet, particles.Glow, particles.Blend, particles.Image);
        // Fixed particles lie flat in the plane of X and Z, so their upper side points along Z;
        // for the other facings it is Y. The fourth components below carry the facing and whether
        // the particle stands.
        var top = (particles.Facing == SpriteFacing.Fixed ? Vector3.UnitZ : Vector3.UnitY) * (particles.Tallness / 2);
        shader.SetParticles(OriginOf(particles), new(Vector3.UnitX / 2, (float)particles.Facing), new(top, particles.Stands ? 1 : 0));
        DrawParticles(ShownOf(particles));
    }

    private void DrawParticles(ReadOnlySpan<Particle> shown)
    {
        if (!gpu.MayDraw()) return;
        gpu.Gl.BindVertexArray(layout);
        // One buffer serves all the effects, and each upload replaces the one before, so it has to
        // come directly before its own draw call.
        gpu.Upload(BufferTargetARB.ArrayBuffer, buffer, shown);
        gpu.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)shown.Length);
        gpu.Count(shown.Length * 2L);
    }

    private void DrawSprites(OverlayShader shader, SpriteRenderer alike, int first, int count)
    {
        shader.Begin(new(1, 1, alike.Softness, 1), alike.Glow, alike.Blend, alike.Image);
        shader.SetSprites(first);
        gpu.BindNoCorners();
        gpu.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
        gpu.Count(count * 2L);
    }
}
