using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Maths;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>
/// Soft shade on the ground below trees, parasols, tables and benches, which hide a part of the sky from it. Without that they would float wherever no
/// sun throws their shadow. Each is taken for a disc at some height, whose shade is known without a look at its form.
/// </summary>
internal sealed class Covers(GpuDevice gpu)
{
    private const int BoxIndices = 36;

    /// <summary>Metres from the camera between which the shade fades out.</summary>
    private const float Whole = 45, Gone = 65;

    /// <summary>Metres above and below its foot to which a thing shades the ground, which may be a slope.</summary>
    private const float Thickness = 1.6f;

    /// <summary>
    /// Things of smaller and of larger halves of their width in metres throw none, nor do lower ones: a bollard and a mat have next to no shade, and a house
    /// is no disc.
    /// </summary>
    private const float Narrowest = 0.15f, Widest = 6, Lowest = 0.1f;

    /// <summary>Height of the disc as a part of the thing's. The cloth of a parasol is higher, but lower its shade has a form.</summary>
    private const float HeightPart = 0.55f;

    /// <summary>What a crown hides of the sky, since light falls through its leaves.</summary>
    private const float LeafShare = 0.35f;

    private readonly List<Cover> known = [];
    private int first, count;

    /// <param name="Box">The ground that it shades.</param>
    /// <param name="Form">Halves of the disc's sides, its height, and how much of it is there.</param>
    private readonly record struct Cover(Matrix4x4 Box, Vector4 Form);

    public int Calls => known.Count > 0 ? 1 : 0;

    public void Begin() => known.Clear();

    /// <param name="opacity">How far the thing has given way to the camera.</param>
    public void Add(in DrawnThing thing, float distance, float opacity)
    {
        float near = Numbers.InverseLerp(Gone, Whole, distance) * opacity;
        if (near <= 0 || thing.Source != null || thing.IsAlive || !thing.CastsShadow) return;
        var box = thing.Bounds;
        float size = thing.Place.M22;
        var half = new Vector2(box.Size.X, box.Size.Z) / 2 * size;
        if (MathF.Min(half.X, half.Y) < Narrowest || MathF.Max(half.X, half.Y) > Widest || MathF.Abs(box.Min.Y) * size > Thickness / 4) return;
        bool isTree = thing.Stem.X > 0;
        float height = isTree ? thing.Stem.Y : box.Max.Y * size * HeightPart;
        if (height < Lowest) return;
        float rim = MathF.Min(1.5f * height, 2);
        var sides = new Vector3(2 * (half.X + rim), Thickness, 2 * (half.Y + rim));
        var place = Matrix4x4.CreateScale(sides / size) * Matrix4x4.CreateTranslation(box.Centre.WithY(0)) * thing.Place;
        known.Add(new(place, new(half, height, isTree ? near * LeafShare : near)));
    }

    public void Send(DataStream data)
    {
        first = data.Count;
        foreach (var (box, form) in known)
        {
            Matrix4x4.Invert(box, out var toBox);
            var row = data.Add(DataRows.DecalSize);
            DataStream.Write(row[DataRows.DecalBox..], box);
            DataStream.Write(row[DataRows.DecalToBox..], toBox);
            row[DataRows.DecalColour] = form;
        }
        count = known.Count;
        if (count > 0 || !gpu.IsInPart) return;
        // Something without size, so that the driver compiles the shader now and not in the first picture that shows anything.
        data.Add(DataRows.DecalSize).Clear();
        count = 1;
    }

    /// <summary>Darkens what the ground gets of the light from everywhere.</summary>
    public void Draw(Intermediates sheets, DecalShader shader)
    {
        if (count == 0 || !gpu.MayDraw()) return;
        var gl = gpu.Gl;
        gpu.Begin(sheets.BlurTarget);
        gpu.Bind(Units.Surface, sheets.Surface);
        gl.ColorMask(true, false, false, false);
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(TriangleFace.Front);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.Zero, BlendingFactor.SrcColor);
        shader.Program.Use();
        gpu.BindNoCorners();
        shader.Program.Set(shader.First, first);
        gl.DrawArraysInstanced(PrimitiveType.Triangles, 0, BoxIndices, (uint)count);
        gpu.Count(BoxIndices / 3 * count);
        gl.Disable(EnableCap.Blend);
        gl.CullFace(TriangleFace.Back);
        gl.Disable(EnableCap.CullFace);
        gl.ColorMask(true, true, true, true);
    }
}
