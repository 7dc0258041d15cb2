/*
 * Turns polygons into rounded paths and keeps each under a hash of its shape. Coordinates count
 * from the first corner, so equal shapes at different places share one path, and the caller has to
 * move it into place. The cache owns the paths: callers must not dispose them, and a later Cut may
 * do so when the cache is full.
 */
using System.Numerics;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>Builds and caches paths with slightly rounded corners: most shapes are the same in every picture.</summary>
internal sealed class Cutter : IDisposable
{
    private const int MostKept = 1000;
    private const float Roundness = 3;

    private readonly Dictionary<ulong, SKPath> pieces = [];

    /// <summary>The path of a polygon, relative to its first corner.</summary>
    public SKPath Cut(ReadOnlySpan<Vector2> corners)
    {
        ulong key = KeyOf(corners);
        if (pieces.TryGetValue(key, out var piece)) return piece;
        if (pieces.Count >= MostKept) Forget();
        return pieces[key] = CutNew(corners);
    }

    public void Dispose() => Forget();

    private void Forget()
    {
        foreach (var piece in pieces.Values) piece.Dispose();
        pieces.Clear();
    }

    private static ulong KeyOf(ReadOnlySpan<Vector2> corners)
    {
        // FNV-1a over sixteenths of a pixel, from corner to corner.
        ulong key = 14695981039346656037;
        foreach (var corner in corners)
        {
            // A corner 2.25 pixels from the first counts as 36, so tiny differences in the
            // coordinates mostly lead to the same path.
            key = (key ^ (uint)(int)MathF.Round((corner.X - corners[0].X) * 16)) * 1099511628211;
            key = (key ^ (uint)(int)MathF.Round((corner.Y - corners[0].Y) * 16)) * 1099511628211;
        }
        return key;
    }

    private static SKPath CutNew(ReadOnlySpan<Vector2> corners)
    {
        using var piece = new SKPathBuilder();
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = corners[i] - corners[0];
            var before = Toward(corner, corners[(i + corners.Length - 1) % corners.Length] - corners[0]);
            var after = Toward(corner, corners[(i + 1) % corners.Length] - corners[0]);
            if (i == 0) piece.MoveTo(before.X, before.Y);
            else piece.LineTo(before.X, before.Y);
            // The corner itself is only the control point, so the curve bends toward it without
            // touching it.
            piece.QuadTo(corner.X, corner.Y, after.X, after.Y);
        }
        piece.Close();
        return piece.Detach();
    }

    private static Vector2 Toward(Vector2 from, Vector2 to)
    {
        float far = Vector2.Distance(from, to);
        // On a side of 100 the curve starts 3 pixels from the corner. On a side of 4 the cap makes
        // it 1.8, so the curves of both ends never overlap.
        return far == 0 ? from : Vector2.Lerp(from, to, Math.Min(Roundness / far, 0.45f));
    }
}
