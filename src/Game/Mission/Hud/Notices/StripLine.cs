/*
 * Lays out and paints the texts of one notice in a single line, with a bar under them if its
 * slider is enabled. Show stores the texts and the bar's state, and reports a changed area only
 * when the words differ. Measure and Paint both work from those stored words and from WidthOf, so
 * their widths have to stay in step.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>The texts of a notice on the strip: title, progress and timer, with the bar below them.</summary>
public sealed class StripLine : Visual, IContent
{
    private const float WidestTitle = 360, ShortestBar = 190, Gap = 16, Height = 56;

    /// <summary>Steps of the bar; finer ones would only cost pictures.</summary>
    private const float Steps = 200;

    private (string Title, string Progress, string Timer, bool HasBar) words = ("", "", "", false);
    private float share;
    private Colour barColour;

    public void Show(GameNotification.ViewParameters notice)
    {
        var slider = notice.Slider;
        // Rounded up, so that any value above zero fills at least one step: 1 of 1000 gives 0.2
        // steps, which becomes 1/200. A maximum of zero gives an empty bar instead of a division
        // by zero.
        Set(ref share, slider.MaxValue > 0 ? MathF.Ceiling(Math.Clamp(slider.Value / slider.MaxValue, 0, 1) * Steps) / Steps : 0);
        Set(ref barColour, slider.SliderColor);
        var next = (notice.ShortMessage, notice.ProgressText, notice.TimerText, slider.Enabled);
        // Share and colour have no part in the measured size, so a moving bar alone needs no new
        // layout.
        if (next == words) return;
        words = next;
        Sewing.AreaOf(this).Changed();
    }

    public Vector2 Measure(float room)
    {
        // A title of 400 counts as 360, and a timer of 40 as 56 with its gap, which makes 416.
        float width = Math.Min(World.Interface.Letters.Width(words.Title, Letters.Lead), WidestTitle) + WidthOf(words.Progress)
            + WidthOf(words.Timer);
        return new(MathF.Ceiling(Math.Max(width, words.HasBar ? ShortestBar : 0)), Height);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float y = words.HasBar ? 15 : size.Y / 2;
        Write(paper, words.Title, Letters.Lead, new(0, y), Palette.Cloth, room: WidestTitle, hem: Metrics.Hem);
        // Ends where the timer's gap begins, or at the right edge if there is no timer.
        Write(paper, words.Progress, Letters.Small, new(size.X - WidthOf(words.Timer), y), Palette.Cloth, TextAlign.End, hem: Metrics.Hem);
        Write(paper, words.Timer, Letters.Small, new(size.X, y), Palette.Amber, TextAlign.End, hem: Metrics.Hem);
        if (words.HasBar) paper.HemmedBar(new(0, 40), new(size.X, 10), share, barColour);
    }

    /// <summary>
    /// An empty figure takes no gap either.
    /// </summary>
    private float WidthOf(string figure) => figure.Length > 0 ? World.Interface.Letters.Width(figure, Letters.Small) + Gap : 0;
}
