using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>Lays a row of edging stones where the flags of a pavement end at a lawn or at the concrete of a yard.</summary>
internal static class PavementEdging
{
    /// <summary>Width of the stones, length of a piece that follows the ground, and how far two pieces overlap at a bend, in metres.</summary>
    private const float Width = 0.26f, Piece = 4, Overlap = 0.04f;

    public static IEnumerable<RoadMark> Find(IEnumerable<Block> blocks, Area pavements, Ground ground)
    {
        var flags = new AreaFinder(pavements);
        foreach (var ring in blocks.Where(block => IsEdged(block.Kind.Form)).SelectMany(block => block.Area.Rings))
            for (int i = 0; i < ring.Length; i++)
            {
                var posts = Lines.Divide([ring[i], ring[(i + 1) % ring.Length]], Piece);
                for (int k = 1; k < posts.Count; k++)
                {
                    var ahead = Vector2.Normalize(posts[k] - posts[k - 1]);
                    Vector2 from = posts[k - 1] - ahead * Overlap, to = posts[k] + ahead * Overlap, outwards = Lines.Right(ahead) * (Width / 2);
                    if (flags.Has((from + to) / 2 + outwards))
                        yield return new(MarkKind.Border, from + outwards, to + outwards, Width, ground.PavementAt(from), ground.PavementAt(to));
                }
            }
    }

    private static bool IsEdged(BlockForm form)
        => form is BlockForm.Shed or BlockForm.Stack or BlockForm.House or BlockForm.Slab or BlockForm.Green or BlockForm.Dry or BlockForm.Field;
}
