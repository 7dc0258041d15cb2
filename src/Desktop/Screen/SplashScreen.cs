using System.Diagnostics;
using Halyard.Desktop.Windows;
using Halyard.Engine.Content;
using Halyard.Engine.Interface;
using Halyard.Engine.Logging;
using Halyard.Game.Global.Interface.Look;
using SkiaSharp;

namespace Halyard.Desktop.Screen;

/// <summary>The loading screen before there is a picture of the world: the game's name, and a flag that climbs its mast.</summary>
internal sealed class SplashScreen : IDisposable
{
    public const string ShownNews = "The splash screen is shown.";

    private const int FrameMilliseconds = 33;

    /// <summary>Seconds after which the flag is halfway up; nobody knows how long a start takes.</summary>
    private const double HalfTime = 1;

    /// <summary>Units by which the flag's loose end swings up and down, and how quickly.</summary>
    private const float Swing = 9, SwingSpeed = 5;

    private readonly GameWindow window;
    private readonly SkiaSurface canvas;
    private readonly SKTypeface face;
    private readonly SKFont font;
    private readonly Stopwatch clock = new();

    public SplashScreen(GameWindow window, SkiaSurface canvas, Log log)
    {
        (this.window, this.canvas) = (window, canvas);
        face = SKTypeface.FromFile(ContentFolder.Find().PathOf("interface/Signal.ttf"));
        font = new(face, 200);
        Show();
        clock.Start();
        log.Info(ShownNews);
    }

    /// <summary>Animates the screen and handles window events until the work of other threads is done.</summary>
    public void ShowUntil(Task work) => ShowWhile(() => Task.WaitAny([work], FrameMilliseconds) < 0);

    /// <summary>The same between the pieces of work that this thread has to do itself.</summary>
    /// <param name="work">Does the next piece, and answers whether there are more.</param>
    public void ShowWhile(Func<bool> work)
    {
        while (work()) Show();
    }

    public void Dispose()
    {
        font.Dispose();
        face.Dispose();
    }

    private static SKColor ToSkia(Colour colour) => new(colour.Red, colour.Green, colour.Blue);

    private void Show()
    {
        window.Pump();
        var (width, height) = window.Size;
        var paper = canvas.Begin(width, height);
        paper.Clear(ToSkia(Palette.Ink));
        paper.Translate(width / 2f, height / 2f);
        paper.Scale(Math.Min(width / InterfaceSpace.ReferenceWidth, height / InterfaceSpace.ReferenceHeight));
        using var paint = new SKPaint { IsAntialias = true, Color = ToSkia(Palette.Cloth) };
        const string name = "HALYARD";
        const float foot = 150, top = -270, gap = 70, flagWidth = 162, flagHeight = 100;
        float mast = (font.MeasureText(name) + gap - flagWidth) / 2;
        paper.DrawText(name, mast - gap, foot, SKTextAlign.Right, font, paint);
        paper.DrawRect(mast - 8, top, 8, foot - top, paint);

        double seconds = clock.Elapsed.TotalSeconds;
        float y = float.Lerp(top + 12, foot - flagHeight, (float)(HalfTime / (HalfTime + seconds))), swing = Swing * MathF.Sin((float)seconds * SwingSpeed);
        using var outline = new SKPathBuilder();
        float fly = mast + flagWidth, hem = y + flagHeight;
        outline.AddPoly([new(mast, y), new(fly, y + swing), new(fly - flagWidth * 0.22f, (y + hem) / 2 + swing), new(fly, hem + swing), new(mast, hem)]);
        using var flag = outline.Detach();
        paint.Color = ToSkia(Palette.Amber);
        paper.DrawPath(flag, paint);
        canvas.End();
        window.Show();
    }
}
