using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Models;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>
/// Occlusion queries for the distant parts of the city, of which the houses of a street hide most. The driver itself leaves out the draw calls of what
/// is hidden, so nothing waits for an answer, and nothing comes a frame late.
/// </summary>
internal sealed class OcclusionTests
{
    public const int TrianglesOfBox = 12;

    private readonly GpuDevice gpu;
    private readonly ShaderProgram boxes;
    private readonly int sightPlace, cornersPlace;
    private readonly List<uint> queries = [];
    private readonly Vector3[] corners = new Vector3[2 * MeshCells.Most];

    public OcclusionTests(GpuDevice gpu, ShaderFolder folder)
    {
        this.gpu = gpu;
        boxes = folder.Make("boxes.vert", null);
        (sightPlace, cornersPlace) = (boxes.Place("sight"), boxes.Place("corners"));
    }

    /// <summary>Tests the bounding boxes of distant cells against the depth of what is near.</summary>
    public void Run(in Matrix4x4 sight, ReadOnlySpan<Batch> batches)
    {
        var gl = gpu.Gl;
        boxes.Use();
        boxes.Set(sightPlace, sight);
        gpu.BindNoCorners();
        gl.ColorMask(false, false, false, false);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        foreach (ref readonly var batch in batches)
        {
            if (batch.Test == 0) continue;
            while (queries.Count < batch.Test) queries.Add(gl.GenQuery());
            int count = batch.Cells.BoxesOf(batch.Shape.Cells!, corners);
            boxes.Set(cornersPlace, corners.AsSpan(0, 2 * count));
            gl.BeginQuery(QueryTarget.AnySamplesPassed, queries[batch.Test - 1]);
            gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, TrianglesOfBox + 2, (uint)count);
            gl.EndQuery(QueryTarget.AnySamplesPassed);
            gpu.Count(TrianglesOfBox * count);
        }
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gl.ColorMask(true, true, true, true);
    }

    /// <summary>Leaves out the following draw calls if a batch is hidden.</summary>
    public void Begin(in Batch batch) => gpu.Gl.BeginConditionalRender(queries[batch.Test - 1], ConditionalRenderMode.Wait);

    public void End() => gpu.Gl.EndConditionalRender();

    public void Delete()
    {
        boxes.Release();
        foreach (uint query in queries) gpu.Gl.DeleteQuery(query);
    }
}
