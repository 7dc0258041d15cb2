/*
 * Wraps one billboard program and turns the settings of a renderer into its uniforms. Begin
 * selects the program and binds the picture; the setters then pass on what differs between
 * particles, sprites and strips, and the caller draws. The same eight names are looked up for
 * whichever program is wrapped.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>A shader for billboards with the locations of its uniforms.</summary>
internal sealed class OverlayShader(GpuDevice gpu, ImageStore images, ShaderProgram shader)
{
    private readonly int sheet = shader.Place("sheet"), glowing = shader.Place("glowing"), origin = shader.Place("origin");
    private readonly int rightSide = shader.Place("rightSide"), topSide = shader.Place("topSide");
    private readonly int first = shader.Place("first"), strip = shader.Place("strip"), repeats = shader.Place("repeats");

    public void Begin(Vector4 sheetSize, float glow, Blend blend, Image? image)
    {
        // An image whose texture is not there yet is treated like no image: white is bound in its
        // place and the kind is 0.
        var picture = image != null ? images.Find(image).Texture : null;
        float kind = picture == null ? 0 : image!.Use == ImageUse.Data ? 2 : 1;
        shader.Use();
        gpu.Bind(Units.Colour, picture ?? images.White);
        shader.Set(sheet, sheetSize);
        // Three settings share one vector: the glow, 1 for additive blending or else 0, and the
        // kind of picture, which is 0 for none, 2 for data and 1 for others.
        shader.Set(glowing, new Vector3(glow, blend == Blend.Add ? 1 : 0, kind));
    }

    public void SetParticles(in Matrix4x4 place, Vector4 right, Vector4 top)
    {
        shader.Set(origin, place);
        shader.Set(rightSide, right);
        shader.Set(topSide, top);
    }

    /// <param name="value">Index of their first value in the frame's data.</param>
    public void SetSprites(int value) => shader.Set(first, value);

    /// <param name="value">Index of its first value in the frame's data.</param>
    public void SetStrip(int value, int count, float repeatEvery)
    {
        // The index of the first value and the number of points travel together as one pair of
        // integers.
        shader.Set(strip, value, count);
        shader.Set(repeats, repeatEvery);
    }
}
