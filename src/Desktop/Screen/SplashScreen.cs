using System.Diagnostics;
using Halyard.Desktop.Windows;
using Halyard.Engine.Content;
using Halyard.Engine.Interface;
using Halyard.Engine.Logging;
using Halyard.Game.Global.Interface.Look;
using SkiaSharp;

namespace Halyard.Desktop.Screen;

/// <summary>The loading screen before there is a world: the game's name, and a flag that climbs its mast.</summary>
internal sealed class SplashScreen(GameWindow window, SkiaSurface canvas, Log log)
{
    public const string ShownNews = "The splash screen is shown.";

    private const int FrameMilliseconds = 33;

    /// <summary>Seconds after which the flag is halfway up; nobody knows how long a start takes.</summary>
    private const double HalfTime = 1;

    /// <summary>Animates the screen and handles window events until the work is done.</summary>
    public void ShowUntil(Task work)
    {
        using var face = SKTypeface.FromFile(ContentFolder.Find().PathOf("interface/Signal.ttf"));
        using var font = new SKFont(face, 200);
        var clock = Stopwatch.StartNew();
        Show(font, 0);
        log.Info(ShownNews);
        while (Task.WaitAny([work], FrameMilliseconds) < 0) Show(font, (float)(1 - HalfTime / (HalfTime + clock.Elapsed.TotalSeconds)));
    }

    private static SKColor ToSkia(Colour colour) => new(colour.Red, colour.Green, colour.Blue);

    private void Show(SKFont font, float hoisted)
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

        float y = float.Lerp(foot - flagHeight, top + 12, hoisted);
        using var outline = new SKPathBuilder();
        float fly = mast + flagWidth, hem = y + flagHeight;
        outline.AddPoly([new(mast, y), new(fly, y), new(fly - flagWidth * 0.22f, (y + hem) / 2), new(fly, hem), new(mast, hem)]);
        using var flag = outline.Detach();
        paint.Color = ToSkia(Palette.Amber);
        paper.DrawPath(flag, paint);
        canvas.End();
        window.Show();
    }
}
