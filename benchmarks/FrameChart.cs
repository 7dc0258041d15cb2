using Halyard.Desktop.Developer;
using SkiaSharp;

namespace Halyard.Benchmarks;

/// <summary>A graph of frame times: a dot for each whole frame, and one for the game's own part of it. Its height is logarithmic.</summary>
internal sealed class FrameChart
{
    private const int Width = 1800, Height = 700, Left = 60, Right = 20, Top = 40, Bottom = 30;

    /// <summary>Between the left edge of a scene and its name.</summary>
    private const float Gap = 2;

    private const double Least = 1, Most = 2000;

    private static readonly double[] Lines = [1, 4, 1000 / 60.0, 1000 / 30.0, 100, 1000];

    private static readonly SKColor Paper = new(0x12, 0x1B, 0x2B), Band = new(0x1C, 0x28, 0x3C), Grid = SKColors.White.WithAlpha(50),
        Whole = new(0xFF, 0xB3, 0x1F), Own = new(0x14, 0xB8, 0xA0), Covered = new(0x70, 0x78, 0x88);

    /// <summary>Number of the longest frames that are described, by all of them and by the game's own part.</summary>
    private const int ShownFrames = 12;

    private readonly List<Frame> frames = new(1 << 17);
    private readonly List<(string Name, double Start)> scenes = [];
    private double seconds;

    public double Minutes => seconds / 60;

    /// <summary>All frames from here on belong to a scene of that name.</summary>
    public void Begin(string scene) => scenes.Add((scene, seconds));

    /// <param name="frame">Drawn and shown.</param>
    /// <param name="isCovered">Whether a loading screen hides the game.</param>
    public void Add(in PlayedFrame frame, bool isCovered)
    {
        frames.Add(new(seconds, frame, scenes.Count - 1, isCovered));
        seconds += frame.Work / 1000;
    }

    /// <summary>Tells what the frames of each kind of scene took, and holds those outside loading screens against a picture of 30 a second.</summary>
    public bool Judge()
    {
        foreach (var kind in frames.GroupBy(frame => frame.IsCovered ? "loading screen" : scenes[frame.Scene].Name))
            Console.WriteLine($"  {kind.Key}: {kind.Count()} frames; whole {Describe([.. kind.Select(frame => frame.Whole).Order()])}; "
                + $"the game's part {Describe([.. kind.Select(frame => frame.Own).Order()])} ms");
        foreach (var frame in frames.OrderByDescending(frame => frame.Whole).Take(ShownFrames)) Console.WriteLine($"  one of the longest: {Tell(frame)}");
        foreach (var frame in frames.Where(frame => !frame.IsCovered).OrderByDescending(frame => frame.Own).Take(ShownFrames))
            Console.WriteLine($"  one of the longest of the game's own: {Tell(frame)}");
        double[] shown = [.. frames.Where(frame => !frame.IsCovered).Select(frame => frame.Whole).Order()];
        if (shown.Length == 0) Console.WriteLine("  no frame outside loading screens");
        return shown.Length > 0 && Budget.Holds("milliseconds of a usual frame", shown[shown.Length / 2], 1000 / 30.0);

        string Tell(in Frame frame) => $"{frame.Second / 60:0.00} min, {(frame.IsCovered ? "loading screen" : scenes[frame.Scene].Name)}: {frame.Played}";

        static string Describe(double[] times) => $"{times[times.Length / 2]:0.0} / {times[times.Length * 99 / 100]:0.0} / {times[^1]:0}";
    }

    public void Save(string file)
    {
        using var bitmap = new SKBitmap(Width, Height);
        using (var canvas = new SKCanvas(bitmap)) Paint(canvas);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var stream = File.Create(file);
        bitmap.Encode(stream, SKEncodedImageFormat.Png, quality: 100);
    }

    private static float HeightOf(double milliseconds)
        => (float)(Height - Bottom - Math.Log(Math.Clamp(milliseconds, Least, Most) / Least) / Math.Log(Most / Least) * (Height - Bottom - Top));

    private float PlaceOf(double second) => (float)(Left + second / seconds * (Width - Left - Right));

    private float EndOf(int scene) => PlaceOf(scene + 1 < scenes.Count ? scenes[scene + 1].Start : seconds);

    private void Paint(SKCanvas canvas)
    {
        var paper = new OverlayPaper();
        paper.Begin(canvas, Width, Height);
        canvas.Clear(Paper);
        for (int i = 0; i < scenes.Count; i++)
        {
            float start = PlaceOf(scenes[i].Start);
            if (i % 2 == 0) paper.Fill(start, Top, EndOf(i) - start, Height - Top - Bottom, Band);
        }
        foreach (double line in Lines)
        {
            paper.Line(Left, HeightOf(line), Width - Right, HeightOf(line), Grid);
            paper.Write($"{line:0} ms", 6, HeightOf(line) + 5, SKColors.White);
        }
        for (int minute = 0; minute <= Minutes; minute++) paper.Write($"{minute} min", PlaceOf(minute * 60), Height - 10, SKColors.White);
        foreach (var frame in frames)
        {
            float x = PlaceOf(frame.Second);
            paper.Fill(x, HeightOf(frame.Whole), 1.5f, 1.5f, frame.IsCovered ? Covered : Whole);
            paper.Fill(x, HeightOf(frame.Own), 1.5f, 1.5f, frame.IsCovered ? Covered : Own);
        }
        paper.Write("whole frame", Left, 24, Whole);
        paper.Write("the game's own part", Left + 110, 24, Own);
        paper.Write("behind a loading screen", Left + 270, 24, Covered);
        // A scene that is narrower than its name goes without one.
        for (int i = 0; i < scenes.Count; i++)
            if (Gap + paper.WidthOf(scenes[i].Name) <= EndOf(i) - PlaceOf(scenes[i].Start))
                paper.Write(scenes[i].Name, PlaceOf(scenes[i].Start) + Gap, Top + 14, SKColors.White.WithAlpha(160));
    }

    private readonly record struct Frame(double Second, PlayedFrame Played, int Scene, bool IsCovered)
    {
        public double Whole => Played.Work;

        /// <summary>What the game and the preparing of the picture took.</summary>
        public double Own => Played.Parts.Total;
    }
}
