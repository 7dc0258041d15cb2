using Halyard.Desktop.Screen;
using Halyard.Engine;
using Halyard.Engine.Picture;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>Draws the interface over the world's picture. A menu that does not change is cached as one texture.</summary>
internal sealed class InterfaceLayer : IScreenLayer
{
    private const uint Texture2D = 0x0DE1, Rgba8 = 0x8058;

    /// <summary>Number of unchanged frames after which caching pays.</summary>
    private const int Settled = 3;

    private readonly World world;
    private readonly SkiaSurface window;
    private readonly Func<RenderTarget, uint> textureOf;
    private readonly InterfacePainter painter;
    private readonly Dictionary<RenderTarget, (uint Texture, SKImage? Image)> cameraPictures = [];
    private SKSurface? still;
    private SKImage? stillPicture;
    private int drawnVersion = -1;
    private int unchanged;
    private (int Width, int Height) size;

    /// <param name="world">Whose interface is shown.</param>
    /// <param name="window">To paint on.</param>
    /// <param name="textureOf">The OpenGL texture with what a camera sees, or 0.</param>
    public InterfaceLayer(World world, SkiaSurface window, Func<RenderTarget, uint> textureOf)
    {
        (this.world, this.window, this.textureOf) = (world, window, textureOf);
        painter = new(world);
        painter.Paper.CameraPictures = FindPicture;
    }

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
        FollowCameras();
        if (drawnVersion != painter.Version)
        {
            drawnVersion = painter.Version;
            unchanged = 0;
            DropStill();
        }
        var canvas = window.Begin(size.Width, size.Height);
        // What a camera shows goes on moving while nothing is painted anew.
        if (stillPicture == null && cameraPictures.Count == 0 && ++unchanged > Settled) TakeStill();
        if (stillPicture != null) canvas.DrawImage(stillPicture, 0, 0, SKSamplingOptions.Default);
        else painter.Draw(canvas);
        window.End();
    }

    /// <summary>Measures the contrast of every text on the screen with the world's picture and the interface behind it.</summary>
    public IReadOnlyList<(string Text, double Contrast)> MeasureContrast(SKImage behind)
    {
        // What a camera shows lies on the graphics card, and no words lie on it.
        painter.Paper.CameraPictures = null;
        var readings = new ContrastMeter(behind).Measure(world.Interface.Canvases, painter.Paper);
        painter.Paper.CameraPictures = FindPicture;
        return readings;
    }

    public void Dispose()
    {
        DropStill();
        still?.Dispose();
        foreach (var (_, image) in cameraPictures.Values) image?.Dispose();
        painter.Dispose();
    }

    /// <summary>
    /// Repaints canvases that show a camera's render target for the first time: it is drawn right before the interface, which requested it while it
    /// was recorded.
    /// </summary>
    private void FollowCameras()
    {
        bool isNew = false;
        foreach (var (target, known) in cameraPictures)
        {
            if (textureOf(target) == known.Texture) continue;
            // Whoever still shows it asks again.
            known.Image?.Dispose();
            cameraPictures.Remove(target);
            isNew = true;
        }
        if (!isNew) return;
        foreach (var canvas in world.Interface.Canvases) canvas.Repaint();
        painter.Prepare();
    }

    private SKImage? FindPicture(RenderTarget target)
    {
        uint texture = textureOf(target);
        if (cameraPictures.TryGetValue(target, out var known) && known.Texture == texture) return known.Image;
        known.Image?.Dispose();
        var image = texture == 0 ? null : Wrap(texture, target);
        cameraPictures[target] = (texture, image);
        return image;
    }

    private SKImage? Wrap(uint texture, RenderTarget target)
    {
        using var source = new GRBackendTexture(target.Width, target.Height, false, new GRGlTextureInfo(Texture2D, texture, Rgba8));
        return SKImage.FromTexture(window.Gpu, source, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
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
