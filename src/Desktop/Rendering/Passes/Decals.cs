/*
 * Turns the decals of a frame into instanced boxes in two steps. Prepare drops those out of sight
 * or too small, sorts the rest, writes one row per decal into the data stream and notes runs of
 * neighbours that share a picture. Draw then issues one instanced call per run, so it needs the
 * Prepare of the same frame, whose row numbers it hands to the shader. Draw picks which faces are
 * culled but doesn't switch culling on, so that must be enabled already.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Deferred decals: projects textures onto the geometry buffer before lighting.</summary>
internal sealed class Decals(GpuDevice gpu, ImageStore images)
{
    private const int BoxIndices = 36;

    /// <summary>Fraction of half the view's height below which a decal is culled.</summary>
    private const float Smallest = 0.004f;

    private readonly List<Decal> seen = [];
    private readonly List<Run> runs = [];
    /// <summary>
    /// List.Sort isn't stable, so the Id settles equal orders; otherwise overlapping decals could
    /// swap places between frames.
    /// </summary>
    private readonly Comparison<Decal> byOrder = static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Id.CompareTo(b.Id);

    private readonly record struct Run(Image? Image, bool IsCarried, int First, int Count);

    public int Calls => runs.Count;

    public void Prepare(ReadOnlySpan<Decal> all, in Camera camera, DataStream data)
    {
        seen.Clear();
        runs.Clear();
        foreach (var decal in all)
        {
            var way = decal.Transform.ShownPosition - camera.Place;
            float radius = decal.Size.Length() / 2, ahead = Vector3.Dot(way, camera.Forward);
            // The ball around the box stands for the decal. A size of (2, 1, 2) gives a radius of
            // 1.5; with a camera.Height of 0.5 it is dropped from 750 metres on.
            if (ahead > -radius && radius > Smallest * camera.Height * way.Length()) seen.Add(decal);
        }
        // Equal pictures on one layer could lie next to each other, but then the order of creation would be lost where they overlap.
        seen.Sort(byOrder);
        foreach (var decal in seen)
        {
            if (decal.Image != null) images.Use(images.Find(decal.Image), decal.Clock.Frame);
            // Only the last run can grow, so pictures A, A, B, A make three runs. A new run reads
            // data.Count before its row is added, which makes it the index of that row.
            if (runs.Count > 0 && runs[^1].Image == decal.Image && runs[^1].IsCarried == decal.IsCarried) runs[^1] = runs[^1] with { Count = runs[^1].Count + 1 };
            else runs.Add(new(decal.Image, decal.IsCarried, data.Count, 1));
            var box = Matrix4x4.CreateScale(decal.Size) * decal.Transform.ShownMatrix;
            Matrix4x4.Invert(box, out var toBox);
            var row = data.Add(DataRows.DecalSize);
            DataStream.Write(row[DataRows.DecalBox..], box);
            DataStream.Write(row[DataRows.DecalToBox..], toBox);
            row[DataRows.DecalColour] = decal.Colour;
        }
    }

    public void Draw(Intermediates sheets, DecalShader shader)
    {
        if (runs.Count == 0) return;
        var gl = gpu.Gl;
        gpu.Begin(sheets.DecalTarget);
        gpu.Bind(Units.Normal, sheets.Normal);
        gpu.Bind(Units.Surface, sheets.Surface);
        gpu.Bind(Units.Depth, sheets.Depth);
        gl.Disable(EnableCap.DepthTest);
        // With the back faces drawn and no depth test, a box still covers its pixels while the
        // camera stands inside it.
        gl.CullFace(TriangleFace.Front);
        gl.Enable(EnableCap.Blend);
        // The fourth number is the glow of the surface, which a mark covers: a crack in a lit window must not shine.
        gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        shader.Program.Use();
        gpu.BindNoCorners();
        foreach (var run in runs)
        {
            if (!gpu.MayDraw()) continue;
            gpu.Bind(Units.Colour, (run.Image != null ? images.Find(run.Image).Texture : null) ?? images.White);
            shader.Program.Set(shader.First, run.First);
            shader.Program.Set(shader.HasPicture, run.Image != null ? 1 : 0);
            shader.Program.Set(shader.IsCarried, run.IsCarried ? 1 : 0);
            gl.DrawArraysInstanced(PrimitiveType.Triangles, 0, BoxIndices, (uint)run.Count);
            gpu.Count(BoxIndices / 3 * run.Count);
        }
        gl.Disable(EnableCap.Blend);
        gl.CullFace(TriangleFace.Back);
        gl.Enable(EnableCap.DepthTest);
    }
}
