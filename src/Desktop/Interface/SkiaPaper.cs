using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Engine.Interface;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>Implements the interface's drawing surface with Skia.</summary>
internal sealed class SkiaPaper(Lettering lettering, IconBook icons) : IPaper, IDisposable
{
    /// <summary>Colour of text outlines, which let a little of the city through.</summary>
    private static readonly SKColor HemInk = new(0x15, 0x1C, 0x3B, 205);

    /// <summary>Width of the edge of an item's picture, beside that of an icon.</summary>
    private const float PictureHem = 0.7f;

    /// <summary>The widest such edge, in pixels of the picture.</summary>
    private const float WidestEdge = 32;

    /// <summary>Distance from the middle of the capitals down to the baseline, as a factor of the font size.</summary>
    private const float HalfCapital = 0.355f;

    private readonly SKPaint paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private readonly Cutter cutter = new();
    private readonly ConditionalWeakTable<Image, SKImage> images = [];
    private readonly Dictionary<Colour, SKColorFilter> tintings = [];
    private SKCanvas canvas = null!;
    private bool isMirrored;

    // The last clip: the little map's is the same in every picture.
    private SKPath? window;
    private Vector2[] windowCorners = [];

    /// <summary>Stack depth outside of the unmirrored space.</summary>
    private int? mirroredAgainAt;

    /// <summary>Stack depth outside of the outermost layer that is not opaque.</summary>
    private int? fadingAt;

    /// <summary>Told of each opaque text right before it is painted: its words, the pixels that its capitals will take, and its colour.</summary>
    public Action<string, SKRect, Colour>? TextComes { get; set; }

    /// <summary>Finds the image of a camera's render target. Set by whoever draws the world.</summary>
    public Func<RenderTarget, SKImage?>? CameraPictures { get; set; }

    /// <summary>Whether it waits for the pictures of items and their edges, which workers make.</summary>
    public bool Waits { get; set; } = true;

    /// <summary>Whether the last canvas lacks such a picture, and has to be painted again.</summary>
    public bool IsUnfinished { get; private set; }

    /// <summary>Draws a whole canvas, scaled to the pixels of its target.</summary>
    public void Paint(Canvas source, SKCanvas target)
    {
        canvas = target;
        IsUnfinished = false;
        isMirrored = source.IsMirrored;
        canvas.Save();
        canvas.Scale(source.Scale);
        if (isMirrored)
        {
            canvas.Translate(source.Area.Width, 0);
            canvas.Scale(-1, 1);
        }
        source.Paint(this);
        canvas.Restore();
    }

    public void Enter(in Matrix3x2 place, float opacity = 1)
    {
        if (opacity < 1)
        {
            fadingAt ??= canvas.SaveCount;
            paint.Color = SKColors.White.WithAlpha((byte)(opacity * 255));
            canvas.SaveLayer(paint);
        }
        else canvas.Save();
        if (place.IsIdentity) return;
        canvas.Concat(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
    }

    public void Clip(ReadOnlySpan<Vector2> corners)
    {
        if (window == null || !corners.SequenceEqual(windowCorners)) CutWindow(corners);
        canvas.ClipPath(window, antialias: true);
    }

    public void EnterUnmirrored(float width)
    {
        int depth = canvas.Save();
        if (!isMirrored) return;
        (isMirrored, mirroredAgainAt) = (false, depth);
        canvas.Translate(width, 0);
        canvas.Scale(-1, 1);
    }

    public void Leave()
    {
        canvas.Restore();
        if (mirroredAgainAt != null && canvas.SaveCount == mirroredAgainAt) (isMirrored, mirroredAgainAt) = (true, null);
        if (canvas.SaveCount == fadingAt) fadingAt = null;
    }

    public void Fill(ReadOnlySpan<Vector2> corners, Colour colour, float hem = 0)
    {
        var piece = cutter.Cut(corners);
        canvas.Save();
        canvas.Translate(corners[0].X, corners[0].Y);
        if (hem > 0) DrawStroke(piece, HemInk, hem * 2);
        paint.Color = Ink(colour);
        canvas.DrawPath(piece, paint);
        canvas.Restore();
    }

    public void Outline(ReadOnlySpan<Vector2> corners, Colour colour, float width)
    {
        canvas.Save();
        canvas.Translate(corners[0].X, corners[0].Y);
        DrawStroke(cutter.Cut(corners), Ink(colour), width);
        canvas.Restore();
    }

    public void Line(Vector2 from, Vector2 to, Colour colour, float width)
    {
        paint.StrokeWidth = width;
        paint.Color = Ink(colour);
        canvas.DrawLine(from.X, from.Y, to.X, to.Y, paint);
    }

    public void Text(string text, TextStyle style, Vector2 at, Colour colour, TextAlign align = TextAlign.Start, float hem = 0)
    {
        var line = lettering.Set(text, style);
        if (line.Letters == null) return;
        float x = at.X - align switch { TextAlign.Centre => line.Width / 2, TextAlign.End => line.Width, _ => 0 };
        canvas.Save();
        canvas.Translate(isMirrored ? x + line.Width : x, at.Y + style.Size * HalfCapital);
        if (isMirrored) canvas.Scale(-1, 1);
        if (fadingAt == null) TextComes?.Invoke(text, canvas.TotalMatrix.MapRect(new(0, -2 * HalfCapital * style.Size, line.Width, 0)), colour);
        if (hem > 0)
        {
            (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, Math.Min(hem, style.Size * 0.1f) * 2, HemInk);
            canvas.DrawText(line.Letters, 0, 0, paint);
            paint.Style = SKPaintStyle.Fill;
        }
        paint.Color = Ink(colour);
        canvas.DrawText(line.Letters, 0, 0, paint);
        canvas.Restore();
    }

    public void Icon(string name, Vector2 middle, float size, Colour colour, float hem = 0)
    {
        if (IPaper.IsPicture(name))
        {
            if (Take(icons.FindPicture(name)) is { } picture) DrawPicture(name, picture, middle, size, colour, hem);
            return;
        }
        if (icons.Find(name) is not { } icon) return;
        float scale = size / IconBook.Grid;
        canvas.Save();
        canvas.Translate(middle.X, middle.Y);
        canvas.Scale(isMirrored && !IconBook.IsPointing(name) ? -scale : scale, scale);
        canvas.Translate(-IconBook.Grid / 2, -IconBook.Grid / 2);
        if (hem > 0) DrawStroke(icon, HemInk, hem * 2 / scale);
        paint.Color = Ink(colour);
        canvas.DrawPath(icon, paint);
        canvas.Restore();
    }

    public void Image(object picture, Vector2 corner, Vector2 size, Colour tint)
    {
        var image = picture is Image pixels ? images.GetValue(pixels, Load) : CameraPictures?.Invoke((RenderTarget)picture);
        if (image != null) Draw(image, corner, size, tint);
    }

    public void Dispose()
    {
        foreach (var tinting in tintings.Values) tinting.Dispose();
        window?.Dispose();
        cutter.Dispose();
        paint.Dispose();
    }

    [MemberNotNull(nameof(window))]
    private void CutWindow(ReadOnlySpan<Vector2> corners)
    {
        windowCorners = corners.ToArray();
        window?.Dispose();
        using var outline = new SKPathBuilder();
        outline.MoveTo(corners[0].X, corners[0].Y);
        foreach (var corner in corners[1..]) outline.LineTo(corner.X, corner.Y);
        outline.Close();
        window = outline.Detach();
    }

    /// <summary>A picture that shares the pixels, since copying those of a new part of the map would take a good part of a frame.</summary>
    private static SKImage Load(Image source)
    {
        var pixels = GCHandle.Alloc(source.Pixels, GCHandleType.Pinned);
        using var view = new SKPixmap(new(source.Width, source.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), pixels.AddrOfPinnedObject());
        return SKImage.FromPixels(view, static (_, held) => ((GCHandle)held).Free(), pixels);
    }

    private static SKColor Ink(Colour colour) => new(colour.Red, colour.Green, colour.Blue, colour.Opacity);

    private void Draw(SKImage image, Vector2 corner, Vector2 size, Colour tint)
    {
        canvas.Save();
        canvas.Translate(isMirrored ? corner.X + size.X : corner.X, corner.Y);
        if (isMirrored) canvas.Scale(-1, 1);
        (paint.Color, paint.ColorFilter) = (SKColors.White.WithAlpha(tint.Opacity), FindTinting(tint with { Opacity = Colour.White.Opacity }));
        // Skia would make the mipmaps of a camera's texture once, and show that first picture for good.
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, image.IsTextureBacked ? SKMipmapMode.None : SKMipmapMode.Linear);
        canvas.DrawImage(image, SKRect.Create(size.X, size.Y), sampling, paint);
        paint.ColorFilter = null;
        canvas.Restore();
    }

    private void DrawPicture(string name, SKImage picture, Vector2 middle, float size, Colour colour, float hem)
    {
        var extent = new Vector2(size * picture.Width / picture.Height, size);
        if (hem > 0)
        {
            // A dark gun would not be seen in a dark street, so its edge is pale.
            // Few widths will do: else a picture that shrinks would need a new shape in each frame.
            float least = MathF.Min(hem * PictureHem * picture.Height / size, WidestEdge);
            int margin = (int)BitOperations.RoundUpToPowerOf2((uint)MathF.Ceiling(least));
            var rim = new Vector2(margin * size / picture.Height);
            if (Take(icons.FindShape(name, picture, margin)) is { } edge) Draw(edge, middle - extent / 2 - rim, extent + 2 * rim, colour);
        }
        Draw(picture, middle - extent / 2, extent, Colour.White with { Opacity = colour.Opacity });
    }

    /// <summary>What a worker makes; null as long as it is not ready, or where there is none.</summary>
    private T? Take<T>(Task<T> making) where T : class?
    {
        if (Waits || making.IsCompleted) return making.GetAwaiter().GetResult();
        IsUnfinished = true;
        return null;
    }

    /// <summary>The filter that multiplies a picture by an opaque colour; null for white, which changes nothing.</summary>
    private SKColorFilter? FindTinting(Colour tint)
    {
        if (tint == Colour.White) return null;
        if (!tintings.TryGetValue(tint, out var tinting)) tintings[tint] = tinting = SKColorFilter.CreateBlendMode(Ink(tint), SKBlendMode.Modulate);
        return tinting;
    }

    private void DrawStroke(SKPath path, SKColor colour, float width)
    {
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, width, colour);
        canvas.DrawPath(path, paint);
        paint.Style = SKPaintStyle.Fill;
    }
}
