using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>
/// The transparent pass for everything flat in the air: particles, lines, trails and sprites, sorted from the farthest to the nearest.
/// </summary>
internal sealed unsafe class Overlays
{
    private const int PointSize = 3;

    private readonly GpuDevice gpu;
    private readonly ImageStore images;
    private readonly uint layout;
    private readonly uint buffer;
    private readonly Particle[] single = new Particle[1];
    private readonly List<(Renderer Renderer, int First)> seen = [];
    private float[] keys = new float[64];
    private int[] order = new int[64];

    public Overlays(GpuDevice gpu, ImageStore images)
    {
        (this.gpu, this.images) = (gpu, images);
        var gl = gpu.Gl;
        (layout, buffer) = (gl.GenVertexArray(), gl.GenBuffer());
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        uint size = (uint)sizeof(Particle);
        for (uint i = 0; i < 4; i++)
        {
            gl.VertexAttribPointer(i, i == 3 ? 3 : 4, VertexAttribPointerType.Float, false, size, (void*)(i * 16));
            gl.VertexAttribDivisor(i, 1);
            gl.EnableVertexAttribArray(i);
        }
        gl.BindVertexArray(0);
    }

    public int Count => seen.Count;

    /// <summary>Drops the references to renderers, which would else keep their scene in memory.</summary>
    public void Clear() => seen.Clear();

    /// <summary>Culls and sorts.</summary>
    public void Prepare(PictureSpace picture, in Camera camera, uint layers, DataStream data, long frame)
    {
        seen.Clear();
        foreach (var sprite in picture.Sprites.All) Add(sprite, sprite.Transform.ShownPosition, sprite.Image, sprite.Order, camera, layers, frame);
        foreach (var particles in picture.Particles.All)
            if (particles.Count > 0) Add(particles, MiddleOf(particles) - camera.Forward * particles.Nearer, particles.Image, 0, camera, layers, frame);
        foreach (var strip in picture.Strips.All)
        {
            if (strip.Count < 2) continue;
            Add(strip, strip.Points[strip.Count / 2].Position, strip.Image, 0, camera, layers, frame);
            Send(strip, data);
        }
        Array.Sort(keys, order, 0, seen.Count);
    }

    public void Draw(OverlayShaders shaders)
    {
        var gl = gpu.Gl;
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        for (int i = 0; i < seen.Count; i++)
        {
            var (renderer, first) = seen[order[i]];
            if (renderer is StripRenderer strip) DrawStrip(shaders.Strip, strip, first);
            else if (renderer is ParticleRenderer particles) DrawParticles(particles.IsLit ? shaders.LitSprite : shaders.Sprite, particles);
            else if (renderer is SpriteRenderer sprite) DrawSprite(shaders.Sprite, sprite);
        }
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
        gl.Enable(EnableCap.CullFace);
    }

    public void Delete()
    {
        gpu.Gl.DeleteVertexArray(layout);
        gpu.Gl.DeleteBuffer(buffer);
    }

    private static Vector3 MiddleOf(ParticleRenderer particles)
        => particles.Bounds.IsEmpty ? particles.Transform.ShownPosition : particles.Bounds.Centre;

    private void Add(Renderer renderer, Vector3 middle, Image? image, int rank, in Camera camera, uint layers, long frame)
    {
        if (layers != uint.MaxValue && (layers >> renderer.Object.Layer & 1) == 0) return;
        if (seen.Count == keys.Length)
        {
            Array.Resize(ref keys, keys.Length * 2);
            Array.Resize(ref order, order.Length * 2);
        }
        // The order that somebody asked for counts before the distance.
        keys[seen.Count] = rank * 10000f - MathF.Min(Vector3.Dot(middle - camera.Place, camera.Forward), 9000);
        order[seen.Count] = seen.Count;
        seen.Add((renderer, 0));
        if (image != null) images.Use(images.Find(image), frame);
    }

    private void Send(StripRenderer strip, DataStream data)
    {
        if (seen.Count == 0 || seen[^1].Renderer != strip) return;
        seen[^1] = (strip, data.Count);
        var points = strip.Points;
        var rows = data.Add(points.Length * PointSize);
        float along = 0;
        for (int i = 0; i < points.Length; i++)
        {
            if (i > 0) along += Vector3.Distance(points[i - 1].Position, points[i].Position);
            rows[i * PointSize] = new(points[i].Position, points[i].Width);
            rows[i * PointSize + 1] = points[i].Colour;
            rows[i * PointSize + 2] = new(along, points[i].Normal.X, points[i].Normal.Y, points[i].Normal.Z);
        }
    }

    private void DrawStrip(OverlayShader shader, StripRenderer strip, int first)
    {
        shader.Begin(new(1, 1, 0, 1), strip.Glow, strip.Blend, strip.Image, isSeenThroughWalls: false);
        shader.SetStrip(first, strip.Count, strip.RepeatEvery);
        gpu.BindNoCorners();
        gpu.Gl.DrawArrays(PrimitiveType.TriangleStrip, 0, (uint)strip.Count * 2);
        gpu.Count(strip.Count * 2 - 2);
    }

    private void DrawParticles(OverlayShader shader, ParticleRenderer particles)
    {
        var sheet = new Vector4(particles.SheetAcross, particles.SheetDown, particles.Softness, particles.Sharpness);
        shader.Begin(sheet, particles.Glow, particles.Blend, particles.Image, isSeenThroughWalls: false);
        var origin = particles.IsLocal ? particles.Transform.ShownMatrix : Matrix4x4.Identity;
        var top = (particles.Facing == SpriteFacing.Fixed ? Vector3.UnitZ : Vector3.UnitY) * (particles.Tallness / 2);
        shader.SetPlace(origin, new(Vector3.UnitX / 2, (float)particles.Facing), new(top, particles.Stands ? 1 : 0), new(0, 0, 1, 1));
        DrawCopies(particles.Particles.AsSpan(0, Math.Min(particles.Count, particles.Particles.Length)));
    }

    private void DrawSprite(OverlayShader shader, SpriteRenderer sprite)
    {
        var transform = sprite.Transform;
        var size = sprite.Size / 2;
        // Half the sides: a sprite that stands as stated brings their directions as well.
        Vector3 right = transform.Right * size.X * transform.Scale.X, top = transform.Up * size.Y * transform.Scale.Y;
        single[0] = new() { Position = transform.ShownPosition, Size = 1, Colour = sprite.Colour };
        shader.Begin(new(1, 1, sprite.Softness, 1), sprite.Glow, sprite.Blend, sprite.Image, sprite.IsSeenThroughWalls);
        shader.SetPlace(Matrix4x4.Identity, new(right, (float)sprite.Facing), new(top, 0), sprite.Piece);
        if (sprite.IsSeenThroughWalls) gpu.Gl.Disable(EnableCap.DepthTest);
        DrawCopies(single);
        if (sprite.IsSeenThroughWalls) gpu.Gl.Enable(EnableCap.DepthTest);
    }

    private void DrawCopies(ReadOnlySpan<Particle> particles)
    {
        gpu.Gl.BindVertexArray(layout);
        gpu.Upload(BufferTargetARB.ArrayBuffer, buffer, particles);
        gpu.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)particles.Length);
        gpu.Count(particles.Length * 2L);
    }
}
