using System.Numerics;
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
    private readonly Dictionary<string, Task<SKImage?>> pictures = [];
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

    /// <summary>The picture of an item; null if there is none. A worker reads it when it is first drawn: a disk may take longer for that than a frame has.</summary>
    public Task<SKImage?> FindPicture(string name)
    {
        if (!pictures.TryGetValue(name, out var reading)) pictures.Add(name, reading = BeginReading(pathOfPicture(name)));
        return reading;
    }

    /// <summary>
    /// The shape of an item's picture in white, wider by a margin in pixels on all sides, which draws an edge around it. A worker makes it, since that takes some
    /// milliseconds of the frame in which he takes a weapon or a wheel.
    /// </summary>
    public Task<SKImage> FindShape(string name, SKImage picture, int margin)
    {
        if (!shapes.TryGetValue((name, margin), out var making)) shapes.Add((name, margin), making = BeginMaking(picture, margin));
        return making;
    }

    public void Dispose()
    {
        foreach (var making in shapes.Values) making.GetAwaiter().GetResult().Dispose();
        foreach (var reading in pictures.Values) reading.GetAwaiter().GetResult()?.Dispose();
        foreach (var icon in icons.Values) icon.Dispose();
    }

    // PERF: a method with a lambda makes an object at each call, also where it only looks something up.
    private static Task<SKImage?> BeginReading(string path) => Task.Run(() => ReadPicture(path));

    private static Task<SKImage> BeginMaking(SKImage picture, int margin) => Task.Run(() => MakeShape(picture, margin));

    private static SKImage? ReadPicture(string path)
    {
        var picture = File.Exists(path) ? SKImage.FromEncodedData(path) : null;
        // Skia decodes it for the first who wants a pixel, and keeps all of them for a while.
        using var pixel = new SKBitmap(1, 1);
        picture?.ReadPixels(pixel.Info, pixel.GetPixels(), pixel.RowBytes, 0, 0);
        return picture;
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
