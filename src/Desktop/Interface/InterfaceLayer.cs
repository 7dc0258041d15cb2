using Halyard.Desktop.Screen;
using Halyard.Engine;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>The interface over the world's picture. A menu that stands still is one texture, not a thousand strokes.</summary>
internal sealed class InterfaceLayer(World world, Screen.Canvas window) : IScreenLayer
{
    /// <summary>Draws without a change after which a texture pays.</summary>
    private const int Settled = 3;

    private readonly InterfacePainter painter = new(world);
    private SKSurface? still;
    private SKImage? stillPicture;
    private int drawnVersion = -1;
    private int unchanged;
    private (int Width, int Height) size;

    public void Prepare(int width, int height)
    {
        if (size != (width, height))
        {
            size = (width, height);
            DropStill();
            still?.Dispose();
            still = null;
            // The layout of the frame was made for the old size.
            world.Interface.Resize(width, height);
        }
        painter.Prepare();
    }

    public void Draw()
    {
        if (drawnVersion != painter.Version)
        {
            drawnVersion = painter.Version;
            unchanged = 0;
            DropStill();
        }
        var canvas = window.Begin(size.Width, size.Height);
        if (stillPicture == null && ++unchanged > Settled) TakeStill();
        if (stillPicture != null) canvas.DrawImage(stillPicture, 0, 0, SKSamplingOptions.Default);
        else painter.Draw(canvas);
        window.End();
    }

    public void Dispose()
    {
        DropStill();
        still?.Dispose();
        painter.Dispose();
    }

    private void TakeStill()
    {
        still ??= SKSurface.Create(window.Gpu, budgeted: false, new SKImageInfo(size.Width, size.Height));
        if (still == null) return;
        still.Canvas.Clear(SKColors.Transparent);
        painter.Draw(still.Canvas);
        stillPicture = still.Snapshot();
    }

    private void DropStill()
    {
        stillPicture?.Dispose();
        stillPicture = null;
    }
}
