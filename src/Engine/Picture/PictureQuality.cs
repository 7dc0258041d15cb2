namespace Halyard.Engine.Picture;

/// <summary>Quality settings of the renderer. Each effect can be switched by itself, starting from one of the four levels.</summary>
public sealed record PictureQuality
{
    /// <summary>Lines below which no window is scaled down.</summary>
    public const int LeastLines = 336;

    /// <summary>Forward shading in one pass without screen-space effects, for weak machines.</summary>
    public static PictureQuality Low { get; } = new()
    {
        IsPlain = true, Scale = 0.75f, ShadowSize = 768, ShadowMaps = 1, LampShadows = 0, Detail = 0.6f, Reflections = false,
        Bloom = false, ContactTaps = 0, ShaftSteps = 0, SunTaps = 4, SunBlockers = 0, EyeAdapts = false, WaterMirrors = false,
    };

    public static PictureQuality Medium { get; } = new()
    {
        Scale = 0.8f, ShadowSize = 768, LampShadows = 2, Detail = 0.8f, SunTaps = 6, SunBlockers = 4, ContactTaps = 6, ShaftSteps = 4,
        WaterMirrors = false,
    };

    public static PictureQuality High { get; } = new();

    public static PictureQuality Ultra { get; } = new()
    {
        ShadowSize = 2304, LampShadows = 8, Detail = 1.6f, SunTaps = 16, SunBlockers = 8, ContactTaps = 14, ShaftSteps = 14,
    };

    public static IReadOnlyList<PictureQuality> Levels { get; } = [Low, Medium, High, Ultra];

    /// <summary>Uses forward shading in place of deferred lighting.</summary>
    public bool IsPlain { get; init; }

    /// <summary>Render resolution as a fraction of the window's.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Size of a shadow map in texels.</summary>
    public int ShadowSize { get; init; } = 1536;

    /// <summary>Number of shadow cascades around the camera, 1 to 4.</summary>
    public int ShadowMaps { get; init; } = 4;

    /// <summary>Number of lamps near the camera that cast shadows, 0 to 8.</summary>
    public int LampShadows { get; init; } = 4;

    /// <summary>Level-of-detail bias: 2 keeps full models and small things twice as far.</summary>
    public float Detail { get; init; } = 1;

    /// <summary>Shadow map samples for soft edges.</summary>
    public int SunTaps { get; init; } = 10;

    public int SunBlockers { get; init; } = 6;

    /// <summary>Samples of the ambient occlusion; 0 switches it off.</summary>
    public int ContactTaps { get; init; } = 10;

    /// <summary>Steps of the volumetric light shafts; 0 switches them off.</summary>
    public int ShaftSteps { get; init; } = 10;

    /// <summary>Reflection probes, which are updated as the camera moves.</summary>
    public bool Reflections { get; init; } = true;

    /// <summary>Screen-space reflections on water.</summary>
    public bool WaterMirrors { get; init; } = true;

    /// <summary>Temporal anti-aliasing; a plain picture is smoothed along its edges.</summary>
    public bool Smoothing { get; init; } = true;

    public bool Bloom { get; init; } = true;

    /// <summary>Automatic exposure.</summary>
    public bool EyeAdapts { get; init; } = true;

    public bool Decals { get; init; } = true;

    /// <summary>The render resolution as a fraction of a window's, with enough lines to tell things apart.</summary>
    public float ScaleFor(int lines) => lines <= LeastLines ? Scale : Math.Max(Scale, (float)LeastLines / lines);
}
