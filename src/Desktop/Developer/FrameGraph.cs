/*
 * Turns the recorded frame times into stacked bars, the newest at the right, with the figures of
 * the last frame written below. Paint stacks the three parts of a frame by passing the top that
 * Bar returns as the bottom of the next.
 */
using Halyard.Engine.Development;
using SkiaSharp;

namespace Halyard.Desktop.Developer;

/// <summary>Draws a bar for each of the last frames: physics, game, drawing. A mark above a bar is a garbage collection.</summary>
internal static class FrameGraph
{
    /// <summary>
    /// In pixels, with y growing downwards: Bottom is the foot of the bars, and Tallest leaves
    /// their tops at 20, below the collection marks.
    /// </summary>
    private const float Left = 12, Bottom = 150, PerMillisecond = 6, Tallest = 130;

    private static readonly SKColor Step = new(0x3D, 0x7B, 0xF2), Logic = new(0x14, 0xB8, 0xA0), Draw = new(0xFF, 0xB3, 0x1F),
        Collection = new(0xF0, 0x43, 0x3A);

    public static void Paint(OverlayPaper paper, FrameTimes times)
    {
        paper.Fill(Left - 6, 8, FrameTimes.Kept * 2 + 12, Bottom + 26, SKColors.Black.WithAlpha(150));
        for (int ago = 0; ago < times.Count; ago++)
        {
            ref readonly var cost = ref times[ago];
            // Two pixels for each frame. While few are recorded, the left side stays empty.
            float x = Left + (FrameTimes.Kept - 1 - ago) * 2;
            float y = Bar(paper, x, Bottom, cost.Step, Step);
            y = Bar(paper, x, y, cost.Logic, Logic);
            Bar(paper, x, y, cost.Draw, Draw);
            if (cost.HadCollection) paper.Fill(x - 1, 12, 4, 6, Collection);
        }
        // The length of a frame at 60 a second.
        float limit = Bottom - 1000 / 60f * PerMillisecond;
        // A 60th of a second is 16.7 ms, or 100 pixels, so the line lies at 50.
        paper.Line(Left, limit, Left + FrameTimes.Kept * 2, limit, SKColors.White.WithAlpha(90));
        // Without a recorded frame there is no times[0] to write about.
        if (times.Count == 0) return;
        var last = times[0];
        paper.Write($"step {last.Step:F1}  game {last.Logic:F1}  draw {last.Draw:F1} ms   {last.Allocated:N0} bytes   "
            + $"{last.DrawCalls:N0} calls   {last.Triangles:N0} triangles", Left, Bottom + 19, SKColors.White);
    }

    private static float Bar(OverlayPaper paper, float x, float bottom, float milliseconds, SKColor colour)
    {
        // 5 ms make 30 pixels, from 150 up to 120. The whole stack ends at about 21.7 ms; a part
        // that starts at that limit gets height 0, never a negative one.
        float top = Math.Max(bottom - milliseconds * PerMillisecond, Bottom - Tallest);
        paper.Fill(x, top, 1.5f, bottom - top, colour);
        return top;
    }
}
