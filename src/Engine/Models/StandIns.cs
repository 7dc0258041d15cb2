namespace Halyard.Engine.Models;

/// <summary>Placeholders for missing models: nobody can overlook them, and the game goes on.</summary>
internal static class StandIns
{
    private const int Squares = 8;

    public static Image Picture { get; } = MakePicture();

    /// <summary>A chequered cube of one metre that stands on the ground.</summary>
    public static Model Model(string name)
        => Shapes.Box(name, new(new(-0.5f, 0, -0.5f), new(0.5f, 1, 0.5f)), new() { Name = "Missing", ColourImage = Picture });

    private static Image MakePicture()
    {
        var pixels = new byte[Squares * Squares * 4];
        for (int i = 0; i < Squares * Squares; i++)
        {
            bool isBright = (i / Squares + i % Squares) % 2 == 0;
            ReadOnlySpan<byte> colour = isBright ? [255, 0, 220, 255] : [20, 0, 20, 255];
            colour.CopyTo(pixels.AsSpan(i * 4));
        }
        return new() { Name = "Missing", Width = Squares, Height = Squares, Pixels = pixels, IsSmooth = false };
    }
}
