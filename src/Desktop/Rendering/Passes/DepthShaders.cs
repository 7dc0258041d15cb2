using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Draws only depth: for shadow maps, and before a picture's surfaces. Rigid bodies take a shorter way than people.</summary>
internal sealed class DepthShaders
{
    private readonly ShaderProgram rigid;
    private readonly ShaderProgram soft;
    private readonly ShaderProgram cutout;
    private readonly int cutoutSight;
    private readonly int rigidSight;
    private readonly int softSight;

    public DepthShaders(ShaderFolder folder)
    {
        rigid = folder.Make("surface.vert", null, "DEPTH", "SIMPLE");
        soft = folder.Make("surface.vert", null, "DEPTH");
        cutout = folder.Make("surface.vert", "cutout.frag");
        (rigidSight, softSight, cutoutSight) = (rigid.Place("sight"), soft.Place("sight"), cutout.Place("sight"));
    }

    /// <param name="isExact">Leaves out what its own shader cuts holes into.</param>
    public void Draw(Painter painter, in Matrix4x4 sight, ReadOnlySpan<Batch> batches, bool isExact)
    {
        rigid.Use();
        rigid.Set(rigidSight, sight);
        painter.DrawDepth(batches, isExact, isRigid: true);
        soft.Use();
        soft.Set(softSight, sight);
        painter.DrawDepth(batches, isExact, isRigid: false);
        if (isExact) return;
        cutout.Use();
        cutout.Set(cutoutSight, sight);
        painter.DrawCutouts(batches);
    }

    public void Delete()
    {
        rigid.Delete();
        soft.Delete();
        cutout.Delete();
    }
}
