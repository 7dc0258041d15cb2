using System.Numerics;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The variants of a surface shader. The richest draws whatever no other was made for.</summary>
internal sealed class SurfaceShaders
{
    /// <summary>The bit of tyre tracks, which are alpha-tested where they have no shader of their own.</summary>
    public const int Worn = 1 << (int)SurfaceVariant.Worn;

    /// <summary>All variants. Alpha-tested ones come last, so that the others' depth culls some of their pixels.</summary>
    public static readonly SurfaceVariant[] All =
        [SurfaceVariant.Simple, SurfaceVariant.Jointed, SurfaceVariant.Bumpy, SurfaceVariant.Facade, SurfaceVariant.Holed, SurfaceVariant.Rich];

    /// <summary>The variants for small pictures, where more would cost more to compile than they save.</summary>
    public static readonly SurfaceVariant[] Few = [SurfaceVariant.Simple, SurfaceVariant.Rich];

    private readonly SurfaceShader?[] shaders = new SurfaceShader?[All.Length];

    /// <param name="make">Compiles a variant with the defines of its features.</param>
    public SurfaceShaders(SurfaceVariant[] variants, Func<string[], SurfaceShader> make)
    {
        foreach (var variant in variants) shaders[(int)variant] = make(FeaturesOf(variant));
    }

    /// <param name="left">One bit for each variant that is to be drawn.</param>
    public void Draw(Painter painter, in Matrix4x4 toScreen, ReadOnlySpan<Batch> batches, int left = -1)
    {
        for (int i = 0; i < shaders.Length; i++)
        {
            if (shaders[i] is not { } shader) continue;
            int taken = left & (SurfaceVariant)i switch { SurfaceVariant.Rich => -1, SurfaceVariant.Holed => 1 << i | Worn, _ => 1 << i };
            left &= ~taken;
            shader.Begin(toScreen);
            painter.DrawSolid(shader, batches, taken);
        }
    }

    private static string[] FeaturesOf(SurfaceVariant variant) => variant switch
    {
        SurfaceVariant.Simple => [],
        SurfaceVariant.Jointed => ["JOINTS"],
        SurfaceVariant.Bumpy => ["BUMPS"],
        SurfaceVariant.Facade => ["FACADE"],
        SurfaceVariant.Holed => ["HOLES"],
        _ => ["JOINTS", "BUMPS", "FACADE", "HOLES", "RICH"],
    };
}
