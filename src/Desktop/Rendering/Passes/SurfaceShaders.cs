using System.Numerics;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>The variants of a surface shader. The richest draws whatever no other was made for.</summary>
internal sealed class SurfaceShaders
{
    /// <summary>The bit of tyre tracks, which have a shader of their own. Pictures without that leave them out.</summary>
    public const int Worn = 1 << (int)SurfaceVariant.Worn;

    /// <summary>The bit of leaves.</summary>
    public const int Cutout = 1 << (int)SurfaceVariant.Cutout;

    /// <summary>All variants. Alpha-tested ones come last, so that the others' depth culls some of their pixels.</summary>
    public static readonly SurfaceVariant[] All = [.. Enum.GetValues<SurfaceVariant>().Except([SurfaceVariant.Worn])];

    /// <summary>The variants for small pictures, where more would cost more to compile than they save.</summary>
    public static readonly SurfaceVariant[] Few = [SurfaceVariant.Simple, SurfaceVariant.Rich];

    /// <summary>The variants for weak machines, which draw no bumps, but cracked and mended roads and tufts of grass all the same.</summary>
    public static readonly SurfaceVariant[] Flat =
    [
        SurfaceVariant.Simple, SurfaceVariant.Jointed, SurfaceVariant.Facade, SurfaceVariant.Road, SurfaceVariant.Turf, SurfaceVariant.Holed,
        SurfaceVariant.Rich,
    ];

    /// <summary>The same for views from under water, which are rare.</summary>
    public static readonly SurfaceVariant[] FewFlat = [SurfaceVariant.Simple, SurfaceVariant.Rich];

    /// <summary>The variants for what the world mirrors, which is too small to show bumps and weather.</summary>
    public static readonly SurfaceVariant[] Mirrored =
        [SurfaceVariant.Simple, SurfaceVariant.Facade, SurfaceVariant.Cutout, SurfaceVariant.Rich];

    private static readonly SurfaceVariant[] withBumps =
    [
        SurfaceVariant.Bumpy, SurfaceVariant.Road, SurfaceVariant.Turf, SurfaceVariant.Flags, SurfaceVariant.Setts, SurfaceVariant.Sand, SurfaceVariant.Rock,
    ];

    private readonly SurfaceShader?[] shaders = new SurfaceShader?[All.Length];

    /// <summary>One bit for each variant that the simplest shader draws: without bumps there is little else left of most.</summary>
    private readonly int simple = 1 << (int)SurfaceVariant.Simple;

    /// <param name="make">Compiles a variant with the defines of its features.</param>
    public SurfaceShaders(SurfaceVariant[] variants, Func<string[], SurfaceShader> make)
    {
        bool hasBumps = variants == All || variants == Few;
        foreach (var variant in variants)
        {
            var features = FeaturesOf(variant, isGround: variants == Few || variants == Flat || variants == FewFlat);
            shaders[(int)variant] = make([.. hasBumps ? features : features.Select(feature => feature == "BUMPS" ? "FLAT" : feature)]);
        }
        if (hasBumps) return;
        foreach (var variant in withBumps.Except(variants)) simple |= 1 << (int)variant;
    }

    /// <param name="left">One bit for each variant that is to be drawn.</param>
    public void Draw(Painter painter, in Matrix4x4 toScreen, ReadOnlySpan<Batch> batches, int left = ~Worn)
    {
        for (int i = 0; i < shaders.Length; i++)
        {
            if (shaders[i] is not { } shader) continue;
            int taken = left & (SurfaceVariant)i switch
            {
                SurfaceVariant.Simple => simple,
                SurfaceVariant.Rich => -1,
                _ => 1 << i,
            };
            left &= ~taken;
            shader.Begin(toScreen);
            painter.DrawSolid(shader, batches, taken);
        }
    }

    /// <summary>Draws variants with the simplest shader, which cuts no holes.</summary>
    public void DrawSimply(Painter painter, in Matrix4x4 toScreen, ReadOnlySpan<Batch> batches, int variants)
    {
        var shader = shaders[(int)SurfaceVariant.Simple]!;
        shader.Begin(toScreen);
        painter.DrawSolid(shader, batches, variants);
    }

    /// <param name="isGround">Whether the richest variant has to draw the ground, too.</param>
    private static string[] FeaturesOf(SurfaceVariant variant, bool isGround) => variant switch
    {
        SurfaceVariant.Simple => [],
        SurfaceVariant.Jointed => ["JOINTS"],
        SurfaceVariant.Bumpy => ["BUMPS"],
        SurfaceVariant.Facade => ["FACADE"],
        SurfaceVariant.Cutout => ["HOLES", "LASTING"],
        SurfaceVariant.Holed => ["HOLES"],
        SurfaceVariant.HoledGround => ["BUMPS", "HOLES", "KIND habits.z"],
        SurfaceVariant.Rich => ["JOINTS", "BUMPS", "FACADE", "HOLES", "RICH", "DENTS", .. isGround ? (ReadOnlySpan<string>)["KIND habits.z"] : []],
        _ => ["BUMPS", $"KIND Kind{variant}"],
    };
}
