/*
 * Feeds the material of one shape part after another to a compiled surface shader. The uniforms'
 * locations are looked up once, in the constructor, so that setting a part needs no search by
 * name. Begin comes first: it makes the program current and sets the view's matrix, and Set then
 * binds the textures and writes the material values for one part. SurfaceShaders holds one such
 * object per variant and calls Begin before it hands it to the painter.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Desktop.Rendering.Things;
using Halyard.Engine.Models;
using static Halyard.Desktop.Rendering.Device.ShaderConstants;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>A surface shader with the locations of its material uniforms.</summary>
internal sealed class SurfaceShader
{
    private readonly GpuDevice gpu;
    private readonly ImageStore images;
    private readonly int sight, baseColour, traits, habits, shining, firstPaint, secondPaint;

    public SurfaceShader(GpuDevice gpu, ImageStore images, ShaderProgram shader)
    {
        (this.gpu, this.images, Shader) = (gpu, images, shader);
        sight = shader.Place("sight");
        baseColour = shader.Place("base");
        traits = shader.Place("traits");
        habits = shader.Place("habits");
        shining = shader.Place("shining");
        (firstPaint, secondPaint) = (shader.Place("firstPaint"), shader.Place("secondPaint"));
    }

    public ShaderProgram Shader { get; }

    public void Begin(in Matrix4x4 toScreen)
    {
        Shader.Use();
        Shader.Set(sight, toScreen);
    }

    public void Set(ShapePart part)
    {
        var material = part.Material;
        bool hasBumps = part.Normal?.Texture != null || material.Surface == Surface.Facade;
        float hole = material.Surface is Surface.Cutout or Surface.Wear ? 0.5f : 0;
        bool isSeeThrough = material.Surface is Surface.Glass or Surface.Overlay or Surface.Water;
        // The surface gives the first value, to which a facade adds its interior as an offset. A
        // camera picture overrides it, and a belt overrides both.
        float kind = material.Surface switch
        {
            Surface.Facade => KindFacade + (int)material.Interior,
            Surface.Leaves => KindLeaves,
            Surface.Road => KindRoad,
            Surface.Turf => KindTurf,
            Surface.Flags => KindFlags,
            Surface.Setts => KindSetts,
            Surface.Sand => KindSand,
            Surface.Rock => KindRock,
            _ => 0,
        };
        // A camera picture without an entry in the store gives null, so the part keeps its own
        // colour texture and its surface's kind.
        var camera = material.CameraPicture != null ? images.CameraPictures.GetValueOrDefault(material.CameraPicture) : null;
        if (camera != null) kind = KindScreen;
        if (material.Belt != Belt.None) kind = KindBelt;

        gpu.Bind(Units.Colour, camera ?? part.Colour?.Texture ?? images.White);
        gpu.Bind(Units.Normal, part.Normal?.Texture ?? images.Flat);
        gpu.Bind(Units.Surface, part.Surface?.Texture ?? images.White);
        // Whatever another part has left there could be of a format for which the driver would compile the shader anew. What is see-through reads a pass there.
        if (!isSeeThrough) gpu.Bind(Units.Glow, part.Glow?.Texture ?? images.White);
        // W has two meanings: opacity where the part is see-through, otherwise the threshold for
        // holes, 0.5 for Cutout and Wear and 0 for the rest.
        Shader.Set(baseColour, material.Colour with { W = isSeeThrough ? material.Colour.W : hole });
        Shader.Set(traits, new Vector4(material.Roughness, material.Metal, material.Varnish, hasBumps ? 1 : 0));
        // Variants defined with KIND habits.z read the kind from here. X and Y hold the rooms, or
        // for a belt its number and 0.
        Shader.Set(habits, new Vector4(kind == KindBelt ? new((int)material.Belt, 0) : material.Rooms, kind, 0));
        Shader.Set(shining, new Vector4(material.Glow, part.Glow?.Texture != null ? 1 : 0));
        // Without paints both uniforms keep the values of an earlier part.
        if (part.Paints is not { } paints) return;
        Shader.Set(firstPaint, paints.First);
        Shader.Set(secondPaint, paints.Second);
    }
}
