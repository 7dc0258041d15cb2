namespace Halyard.Desktop.Rendering.Device;

/// <summary>
/// Texture units of all samplers. OpenGL 4.1 cannot state them in the shader, so each name has its unit here, the same in all programs. Sixteen in
/// one stage is all that it promises.
/// </summary>
internal static class Units
{
    public const int Colour = 0, Normal = 1, Surface = 2, Depth = 3, Soft = 4, Glow = 5, Shadow = 6, ShadowDepth = 7;
    public const int Street = 8, Roof = 9, Sky = 10, Noise = 11, Data = 12, LampShadow = 13, Exposure = 14, Shapes = 15, LampPlan = 16;

    public static readonly string[] Names =
    [
        "colourMap", "normalMap", "surfaceMap", "depthMap", "softMap", "glowMap", "shadowMap", "shadowDepth",
        "streetProbe", "roofProbe", "skyMap", "noiseMap", "dataMap", "lampShadow", "exposureMap", "shapeMap",
        "lampPlanMap",
    ];
}
