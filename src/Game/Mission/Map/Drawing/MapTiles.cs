using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Models;

namespace Halyard.Game.Mission.Map.Drawing;

/// <summary>
/// Draws the image of a location at any scale. It consists of tiles that workers render on first use, so that it is sharp from near without filling
/// the memory; until then a coarser one is shown.
/// </summary>
internal sealed class MapTiles(LocationMap map, bool isQuiet)
{
    private const int TilePixels = 512, MostInView = 48, MostAtWork = 2;

    /// <summary>Overlap of the tiles in pixels, without which seams would show.</summary>
    private const int Overlap = 2;

    private const double KeptSeconds = 10;

    /// <summary>Tiles along a side of the location, from coarse to fine.</summary>
    private static readonly int[] Levels = [2, 4, 8, 16];

    private readonly Dictionary<(int Across, int X, int Y), (Task<Image?> Picture, double Seen)> tiles = [];
    private int atWork;

    /// <summary>Whether a requested tile is missing.</summary>
    public bool IsIncomplete { get; private set; }

    /// <summary>Paints in a space in which the middle of the view is the origin and north is up.</summary>
    /// <param name="reach">Metres from the middle to the edges of what is seen.</param>
    /// <param name="scale">Reference pixels to a metre.</param>
    public void Paint(IPaper paper, Vector2 centre, Vector2 reach, float scale)
    {
        Tidy();
        int level = 0;
        while (level < Levels.Length - 1 && TilePixels * Levels[level] / (2 * map.HalfSide) < 0.9f * scale * map.World.Interface.Scale
            && Cover(Levels[level + 1], centre, reach).Count <= MostInView) level++;

        // A new tile is a megabyte, which soon brings on a collection. The frame in which a map opens is long without one, so only the next asks.
        bool asks = IsIncomplete || map.World.Scenes.WaitsForPreparation;
        bool isWhole = PaintLevel(null, Levels[level], centre, reach, scale, asks);
        for (int coarser = 0; !isWhole && coarser < level; coarser++) PaintLevel(paper, Levels[coarser], centre, reach, scale, asks: false);
        PaintLevel(paper, Levels[level], centre, reach, scale, asks: false);
        IsIncomplete = !isWhole;
    }

    /// <summary>Requests the coarsest tiles, so that the map is not empty at first.</summary>
    /// <returns>Whether they are there.</returns>
    public bool PaintAhead() => PaintLevel(null, Levels[0], Vector2.Zero, new(map.HalfSide), 1, asks: true);

    private (int Left, int Bottom, int Right, int Top, int Count) Cover(int across, Vector2 centre, Vector2 reach)
    {
        var (left, bottom, right, top) = (Index(centre.X - reach.X), Index(centre.Y - reach.Y), Index(centre.X + reach.X), Index(centre.Y + reach.Y));
        return (left, bottom, right, top, (right - left + 1) * (top - bottom + 1));

        int Index(float metres) => Math.Clamp((int)((metres + map.HalfSide) / (2 * map.HalfSide) * across), 0, across - 1);
    }

    /// <returns>Whether all its tiles in view are there.</returns>
    private bool PaintLevel(IPaper? paper, int across, Vector2 centre, Vector2 reach, float scale, bool asks)
    {
        var cover = Cover(across, centre, reach);
        float side = 2 * map.HalfSide / across, half = side / 2 * TilePixels / (TilePixels - 2 * Overlap);
        bool isWhole = true;
        for (int y = cover.Bottom; y <= cover.Top; y++)
            for (int x = cover.Left; x <= cover.Right; x++)
            {
                var middle = new Vector2(x + 0.5f, y + 0.5f) * side - new Vector2(map.HalfSide);
                var picture = tiles.TryGetValue((across, x, y), out var tile) ? tile.Picture : asks ? Order(middle, half) : null;
                if (picture != null) tiles[(across, x, y)] = (picture, map.Clock.UnscaledNow);
                if (picture is not { IsCompleted: true }) isWhole = false;
                else if (picture.Result is { } image) paper?.Image(image, new Vector2(middle.X - half - centre.X, centre.Y - middle.Y - half) * scale,
                    new(2 * half * scale), Colour.White);
            }
        return isWhole;
    }

    private Task<Image?>? Order(Vector2 middle, float half)
    {
        // A script's picture must not depend on how fast the workers were.
        if (map.World.Scenes.WaitsForPreparation) return Task.FromResult<Image?>(map.Paint(middle, half, TilePixels, isQuiet));
        if (atWork >= MostAtWork) return null;
        atWork++;
        return Start(middle, half);
    }

    private Task<Image?> Start(Vector2 middle, float half)
        => map.World.Failures.Work<Image?>(() => map.Paint(middle, half, TilePixels, isQuiet), null, static () => "A part of the map can't be drawn.");

    /// <summary>Frees unused tiles, except the coarsest.</summary>
    public void Tidy()
    {
        atWork = 0;
        foreach (var (key, tile) in tiles)
        {
            if (!tile.Picture.IsCompleted) atWork++;
            else if (key.Across > Levels[0] && map.Clock.UnscaledNow - tile.Seen > KeptSeconds) tiles.Remove(key);
        }
    }
}
