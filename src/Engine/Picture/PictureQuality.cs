namespace Halyard.Engine.Picture;

/// <summary>How much work goes into a picture. Each effect can be switched for itself, starting from one of the four levels.</summary>
public sealed record PictureQuality
{
    /// <summary>For weak machines: light is worked out once for each surface, without what follows from the finished picture.</summary>
    public static PictureQuality Low { get; } = new()
    {
        IsPlain = true, Scale = 0.75f, ShadowSize = 1024, ShadowMaps = 1, LampShadows = 0, Detail = 0.6f, Reflections = false, Smoothing = false,
        Bloom = false, ContactTaps = 0, ShaftSteps = 0, SunTaps = 4, SunBlockers = 0, EyeAdapts = false, WaterMirrors = false,
    };

    public static PictureQuality Medium { get; } = new()
    {
        Scale = 0.8f, ShadowSize = 1024, LampShadows = 2, Detail = 0.8f, SunTaps = 6, SunBlockers = 4, ContactTaps = 6, ShaftSteps = 4,
        WaterMirrors = false,
    };

    public static PictureQuality High { get; } = new();

    public static PictureQuality Ultra { get; } = new()
    {
        ShadowSize = 3072, LampShadows = 8, Detail = 1.6f, SunTaps = 16, SunBlockers = 8, ContactTaps = 14, ShaftSteps = 14,
    };

    public static IReadOnlyList<PictureQuality> Levels { get; } = [Low, Medium, High, Ultra];

    /// <summary>One pass over all surfaces in place of light over the finished picture.</summary>
    public bool IsPlain { get; init; }

    /// <summary>Share of the window's pixels, each way, that the world is drawn with.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Texels along each side of a shadow map.</summary>
    public int ShadowSize { get; init; } = 2048;

    /// <summary>Rings around the eye with a shadow map of their own, 1 to 4.</summary>
    public int ShadowMaps { get; init; } = 4;

    /// <summary>Lamps near the eye that throw shadows, 0 to 8.</summary>
    public int LampShadows { get; init; } = 4;

    /// <summary>Twice as much keeps full models and small things twice as far.</summary>
    public float Detail { get; init; } = 1;

    /// <summary>Looks into the shadow map for a soft edge, and for how soft it is.</summary>
    public int SunTaps { get; init; } = 10;

    public int SunBlockers { get; init; } = 6;

    /// <summary>Soft shade where things touch; 0 switches it off.</summary>
    public int ContactTaps { get; init; } = 10;

    /// <summary>Beams of sunlight in the air; 0 switches them off.</summary>
    public int ShaftSteps { get; init; } = 10;

    /// <summary>Mirrors and light from the surroundings, drawn anew while the eye moves on.</summary>
    public bool Reflections { get; init; } = true;

    /// <summary>Water that mirrors what is on the screen.</summary>
    public bool WaterMirrors { get; init; } = true;

    /// <summary>The mean of many frames: smooth edges, shadows without grain.</summary>
    public bool Smoothing { get; init; } = true;

    public bool Bloom { get; init; } = true;

    /// <summary>Exposure follows what the eye sees, in tunnels and out of them.</summary>
    public bool EyeAdapts { get; init; } = true;

    public bool Decals { get; init; } = true;
}
