using Halyard.Engine.Interface;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>The game's icons: outlines on a grid of 32, one a line, after their names. A name with a slash is the picture of an item.</summary>
internal sealed class IconBook : IDisposable
{
    public const float Grid = 32;

    private const float Roundness = 1.2f;

    /// <summary>Icons that point in the direction of reading, and so are mirrored in right-to-left languages.</summary>
    private static readonly HashSet<string> Pointing = ["back", "next", "play", "exit", "sound"];

    private readonly Dictionary<string, SKPath> icons = [];
    private readonly Dictionary<string, SKImage?> pictures = [];
    private readonly Dictionary<(string Name, int Margin), SKImage> shapes = [];
    private readonly Func<string, string> pathOfPicture;

    public IconBook(string file, Func<string, string> pathOfPicture)
    {
        this.pathOfPicture = pathOfPicture;
        using var scissors = new SKPaint { PathEffect = SKPathEffect.CreateCorner(Roundness) };
        string[] lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Length == 0 || lines[i][0] == '#') continue;
            int space = lines[i].IndexOf(' ');
            if (space < 1) throw new FormatException($"{file}, line {i + 1}: a line is a name, a blank and an outline.");
            using var outline = SKPath.ParseSvgPathData(lines[i][(space + 1)..]) ?? throw new FormatException($"{file}, line {i + 1}: this is no outline.");
            var icon = scissors.GetFillPath(outline) ?? throw new FormatException($"{file}, line {i + 1}: this outline is empty.");
            icon.FillType = SKPathFillType.EvenOdd;
            if (!icons.TryAdd(lines[i][..space], icon)) throw new FormatException($"{file}, line {i + 1}: this icon stands here twice.");
        }
    }

    public static bool IsPointing(string name) => Pointing.Contains(name);

    public SKPath? Find(string name) => icons.GetValueOrDefault(name);

    /// <summary>The picture of an item, read when it is first drawn.</summary>
    public SKImage? FindPicture(string name)
    {
        if (!IPaper.IsPicture(name)) return null;
        if (!pictures.TryGetValue(name, out var picture))
            pictures.Add(name, picture = File.Exists(pathOfPicture(name)) ? SKImage.FromEncodedData(pathOfPicture(name)) : null);
        return picture;
    }

    /// <summary>The shape of an item's picture in white, wider by a margin in pixels on all sides, which draws an edge around it.</summary>
    public SKImage FindShape(string name, SKImage picture, int margin)
    {
        if (shapes.TryGetValue((name, margin), out var shape)) return shape;
        using var surface = SKSurface.Create(new SKImageInfo(picture.Width + 2 * margin, picture.Height + 2 * margin, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var white = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn);
        using var wider = SKImageFilter.CreateDilate(margin, margin);
        using var paint = new SKPaint { ColorFilter = white, ImageFilter = wider };
        surface.Canvas.DrawImage(picture, margin, margin, SKSamplingOptions.Default, paint);
        shapes.Add((name, margin), shape = surface.Snapshot());
        return shape;
    }

    public void Dispose()
    {
        foreach (var shape in shapes.Values) shape.Dispose();
        foreach (var picture in pictures.Values) picture?.Dispose();
        foreach (var icon in icons.Values) icon.Dispose();
    }
}
