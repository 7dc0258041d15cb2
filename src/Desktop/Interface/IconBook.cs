using System.Numerics;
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
    private readonly Dictionary<(string Name, int Margin), Task<SKImage>> shapes = [];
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

    /// <summary>
    /// The shape of an item's picture in white, wider by a margin in pixels on all sides, which draws an edge around it. A worker makes it, since that takes some
    /// milliseconds of the frame in which he takes a weapon or a wheel.
    /// </summary>
    /// <param name="waits">Else it is null until it is ready.</param>
    public SKImage? FindShape(string name, SKImage picture, int margin, bool waits)
    {
        if (!shapes.TryGetValue((name, margin), out var making)) shapes.Add((name, margin), making = Task.Run(() => MakeShape(picture, margin)));
        return waits || making.IsCompleted ? making.GetAwaiter().GetResult() : null;
    }

    public void Dispose()
    {
        foreach (var making in shapes.Values) making.GetAwaiter().GetResult().Dispose();
        foreach (var picture in pictures.Values) picture?.Dispose();
        foreach (var icon in icons.Values) icon.Dispose();
    }

    private static SKImage MakeShape(SKImage picture, int margin)
    {
        int reach = 2 * margin;
        using var map = new SKBitmap(new SKImageInfo(picture.Width + reach, picture.Height + reach, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(map))
        {
            canvas.Clear();
            canvas.DrawImage(picture, reach, reach, SKSamplingOptions.Default);
        }
        // PERF: Skia's own filter for this takes a quarter of a second.
        Widen(map.GetPixelSpan(), 1, reach);
        Widen(map.GetPixelSpan(), map.RowBytes, reach);
        return SKImage.FromBitmap(map);
    }

    /// <summary>Gives each pixel the highest value from it to so many steps further. Each round doubles how far it looks.</summary>
    private static void Widen(Span<byte> pixels, int step, int reach)
    {
        for (int seen = 0; seen < reach;)
        {
            int further = Math.Min(seen + 1, reach - seen), shift = further * step, i = 0;
            for (; i + shift + Vector<byte>.Count <= pixels.Length; i += Vector<byte>.Count)
                Vector.Max(new Vector<byte>(pixels[i..]), new Vector<byte>(pixels[(i + shift)..])).CopyTo(pixels[i..]);
            for (; i + shift < pixels.Length; i++) pixels[i] = Math.Max(pixels[i], pixels[i + shift]);
            seen += further;
        }
    }
}
