/*
 * Draws batches for their depth, with one program for rigid bodies, one for jointed ones and one
 * for cutouts. DrawOccluders and DrawCasters share DrawSolid; the casters add the cutouts, which
 * the pre-pass leaves out. The target must be bound beforehand, since nothing here chooses one.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Depth-only shaders for the depth pre-pass and shadow maps. Rigid bodies have a simpler one than people.</summary>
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
        rigid = folder.Make("surface.vert", null, "DEPTH");
        soft = folder.Make("surface.vert", null, "DEPTH", "JOINTS");
        // Cutouts aren't split into rigid and jointed, so their one program has JOINTS for both.
        cutout = folder.Make("surface.vert", "cutout.frag", "JOINTS");
        (rigidSight, softSight, cutoutSight) = (rigid.Place("sight"), soft.Place("sight"), cutout.Place("sight"));
    }

    /// <summary>The depth pre-pass: pixels behind large things in the view are never shaded.</summary>
    public void DrawOccluders(Painter painter, in Matrix4x4 sight, ReadOnlySpan<Batch> batches)
    {
        painter.WritesColour = false;
        DrawSolid(painter, sight, batches, onlyOccluders: true);
        // Set to true whatever it was before, so a caller that wants colour off afterwards must
        // switch it off again.
        painter.WritesColour = true;
    }

    public void DrawCasters(Painter painter, in Matrix4x4 sight, ReadOnlySpan<Batch> batches)
    {
        DrawSolid(painter, sight, batches, onlyOccluders: false);
        cutout.Use();
        cutout.Set(cutoutSight, sight);
        painter.DrawCutouts(batches);
    }

    public void Delete()
    {
        rigid.Release();
        soft.Release();
        cutout.Release();
    }

    private void DrawSolid(Painter painter, in Matrix4x4 sight, ReadOnlySpan<Batch> batches, bool onlyOccluders)
    {
        rigid.Use();
        // A uniform belongs to its program, so each one gets the matrix anew after its Use.
        rigid.Set(rigidSight, sight);
        painter.DrawDepth(batches, onlyOccluders, isRigid: true);
        soft.Use();
        soft.Set(softSight, sight);
        painter.DrawDepth(batches, onlyOccluders, isRigid: false);
    }
}
