/*
 * Compiles the shader programs for one quality setting and hands them out as properties. Quality
 * reaches the shaders as preprocessor definitions, so another setting needs another object, and
 * this one has to be deleted. Several programs come from the same source with different
 * definitions, which spares the shader a branch while drawing. Make builds each program and lists
 * it for Delete, also where a wrapper such as SurfaceShader holds it.
 */
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Lighting;
using Halyard.Desktop.Rendering.Stores;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The shaders of the full pipeline, compiled for one quality setting.</summary>
internal sealed class PictureShaders
{
    private readonly List<ShaderProgram> all = [];
    private readonly ShaderFolder folder;

    public PictureShaders(GpuDevice gpu, ImageStore images, ShaderFolder folder, PictureQuality quality)
    {
        // Make uses this field, so it is set before the first program.
        this.folder = folder;
        // The solid surfaces get only these definitions and none of the settings for shadows and
        // reflections in common.
        string[] common = Defines(quality), solid = quality.Smoothing ? ["MOTION", "SMOOTHED"] : ["MOTION"];
        // The callback makes one program for a set of features. It goes through Make, so a variant
        // is released with the others whenever it is made.
        Surfaces = new(SurfaceShaders.All, features => new(gpu, images, Make("surface.vert", "surface.frag", [.. solid, .. features])));
        Worn = new(gpu, images, Make("surface.vert", "worn.frag", common));
        Soft = Make("fill.vert", "soft.frag", [.. common, $"SHADE_TAPS {quality.ContactTaps}", $"SHAFTS {quality.ShaftSteps}"]);
        Blur = Make("fill.vert", "blur.frag");
        // Here the same source is compiled four times. By day both kinds of lamps are defined as
        // false and by night the sun is; the full variant defines none of the three, and Sky adds
        // a definition of its own.
        LightByDay = Make("fill.vert", "light.frag", [.. common, "SOFT", "HAS_LAMPS false", "HAS_DISTANT_LAMPS false"]);
        LightByNight = Make("fill.vert", "light.frag", [.. common, "SOFT", "HAS_SUN false"]);
        Light = Make("fill.vert", "light.frag", [.. common, "SOFT"]);
        Sky = Make("fill.vert", "light.frag", [.. common, "SOFT", "SKY"]);
        Glass = new(gpu, images, Make("surface.vert", "glass.frag", [.. common, "JOINTS", "DENTS"]));
        Overlay = new(gpu, images, Make("surface.vert", "overlay.frag", common));
        // SCREEN is added only if the quality asks for mirrors in the water.
        Water = new(gpu, images, Make("surface.vert", "water.frag", quality.WaterMirrors ? [.. common, "SOFT", "SCREEN"] : [.. common, "SOFT"]));
        Smooth = Make("fill.vert", "smooth.frag");
        // Both directions of the bloom share one source: DOWN selects the way to smaller levels,
        // and without it the program is for the way up.
        Down = Make("fill.vert", "bloom.frag", "DOWN");
        Up = Make("fill.vert", "bloom.frag");
        Exposure = Make("fill.vert", "exposure.frag");
        Final = Make("fill.vert", "final.frag");
        Decal = new(Make("decal.vert", "decal.frag"));
        Cover = new(Make("decal.vert", "cover.frag"));
        Overlays = new(
            new(gpu, images, Make("particle.vert", "sprite.frag", [.. common, "SOFT"])),
            new(gpu, images, Make("particle.vert", "sprite.frag", [.. common, "SOFT", "LIT"])),
            new(gpu, images, Make("sprite.vert", "sprite.frag", [.. common, "SOFT", "SPOTS"])),
            new(gpu, images, Make("strip.vert", "sprite.frag", [.. common, "SOFT"])));
    }

    public SurfaceShaders Surfaces { get; }

    /// <summary>Tyre tracks, blended with the ground. As dithered pixels they would lie over it like coarse cloth.</summary>
    public SurfaceShader Worn { get; }

    public ShaderProgram Soft { get; }
    public ShaderProgram Blur { get; }

    /// <summary>Light without lamps.</summary>
    public ShaderProgram LightByDay { get; }

    /// <summary>Light without the sun.</summary>
    public ShaderProgram LightByNight { get; }

    /// <summary>Light of sun and lamps, at dusk or where something flashes by day.</summary>
    public ShaderProgram Light { get; }

    public ShaderProgram Sky { get; }
    public SurfaceShader Glass { get; }
    public SurfaceShader Overlay { get; }
    public SurfaceShader Water { get; }
    public ShaderProgram Smooth { get; }
    public ShaderProgram Down { get; }
    public ShaderProgram Up { get; }
    public ShaderProgram Exposure { get; }
    public ShaderProgram Final { get; }
    public DecalShader Decal { get; }
    public DecalShader Cover { get; }
    public OverlayShaders Overlays { get; }

    /// <summary>
    /// Builds the definitions shared by the lit shaders, each a name with or without a value.
    /// Counts are kept in range: 0 shadow maps become 1, more than SunShadows.Most become that
    /// number, and 0 sun taps become 1. The ending .0 makes a number a float in GLSL, so a depth of
    /// 250 is written as 250.0. PLAIN works the other way round: it is there when reflections are
    /// off.
    /// </summary>
    public static string[] Defines(PictureQuality quality) =>
    [
        $"SHADOW_MAPS {Math.Clamp(quality.ShadowMaps, 1, SunShadows.Most)}",
        $"SHADOW_DEPTH {SunShadows.Depth:0}.0",
        $"TAPS {Math.Max(1, quality.SunTaps)}",
        $"BLOCKERS {quality.SunBlockers}",
        $"PROBE_MATT {Reflections.Levels - 2}.0",
        .. quality.LampShadows > 0 ? (ReadOnlySpan<string>)["LAMP_MAPS"] : [],
        .. quality.Reflections ? (ReadOnlySpan<string>)[] : ["PLAIN"],
        .. quality.Smoothing ? (ReadOnlySpan<string>)["SMOOTHED"] : [],
    ];

    public void Delete()
    {
        // The wrappers share these programs and need no release of their own.
        foreach (var shader in all) shader.Release();
    }

    /// <summary>
    /// Programs have to be made here and not directly from the folder, or Delete would miss them.
    /// </summary>
    private ShaderProgram Make(string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        var shader = folder.Make(vertex, fragment, defines);
        all.Add(shader);
        return shader;
    }
}
