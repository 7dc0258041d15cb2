/*
 * Halves land recursively and gathers the pieces in Lots, which keeps growing over repeated calls
 * of Divide.
 */
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Splits land across its longer side until each lot is about as large as wished.</summary>
internal sealed class LotDivider(float lotSize, Random random)
{
    private const int MostHalvings = 9;

    public List<Area> Lots { get; } = [];

    public void Divide(Area land, int halvings = 0)
    {
        // Scraps dropped here leave some land without a lot.
        if (land.Size < 40 || LongBox.Around(land) is not { } box) return;
        // For a lotSize of 400, the limits are a random 460 to 660 in area and 60 in length.
        bool isSmallEnough = land.Size < lotSize * (1.15f + 0.5f * random.NextSingle()) && box.Length < 3 * MathF.Sqrt(lotSize);
        if (isSmallEnough || halvings > MostHalvings || box.Length < 9)
        {
            Lots.Add(land);
            return;
        }
        float cut = box.Length * (0.42f + 0.16f * random.NextSingle());
        // Half of a concave piece can fall into several parts, each divided on its own.
        foreach (var half in (Area[])[box.Slice(-5, cut), box.Slice(cut, box.Length + 5)])
            foreach (var piece in land.Shared(half).Parts) Divide(piece, halvings + 1);
    }
}
