using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>What covers a wide junction from kerb to kerb.</summary>
internal enum JunctionGround
{
    Granite, Asphalt, Basalt, Porphyry
}

/// <summary>How setts of a second colour are laid among the others.</summary>
internal enum SettsPattern
{
    Waves, Scales, Rays, Net, Spiral, Rings
}

/// <summary>The floor of a wide junction. Asphalt has no pattern.</summary>
internal readonly record struct JunctionDesign(JunctionGround Ground, SettsPattern? Pattern)
{
    /// <summary>How alike two floors look, of which 1 is the same one. Colours are noticed from farther away than patterns.</summary>
    private const float SameGround = 0.5f, SamePattern = 0.3f, Unlike = 0.05f;

    private static readonly JunctionDesign[] All =
    [
        new(JunctionGround.Asphalt, null),
        .. from pattern in Enum.GetValues<SettsPattern>()
           from ground in (JunctionGround[])[JunctionGround.Basalt, JunctionGround.Granite, JunctionGround.Porphyry]
           select new JunctionDesign(ground, pattern),
    ];

    /// <summary>
    /// Gives each junction the floor that the fewest others have, then the rarest pattern, and among these the one whose like is farthest away. So the first
    /// of them all differ, and nobody meets the same one twice on his way.
    /// </summary>
    /// <param name="junctions">Those whose floors show most come first.</param>
    /// <param name="canBeAsphalt">Tells which are so small that paint is never far on their asphalt.</param>
    public static Dictionary<StreetNode, JunctionDesign> Choose(IEnumerable<StreetNode> junctions, Predicate<StreetNode> canBeAsphalt)
    {
        var chosen = new Dictionary<StreetNode, JunctionDesign>();
        foreach (var node in junctions) chosen.Add(node, FarthestLike(chosen, node, canBeAsphalt(node)));
        return chosen;
    }

    /// <summary>Lays setts on a junction that had asphalt, while all others keep their floors.</summary>
    public static void Pave(Dictionary<StreetNode, JunctionDesign> chosen, StreetNode node)
    {
        chosen.Remove(node);
        chosen.Add(node, FarthestLike(chosen, node, canBeAsphalt: false));
    }

    private static JunctionDesign FarthestLike(Dictionary<StreetNode, JunctionDesign> chosen, StreetNode node, bool canBeAsphalt)
    {
        return All.Where(design => design.Ground != JunctionGround.Asphalt || canBeAsphalt).GroupBy(TimesSeen).MinBy(alike => alike.Key)!.MaxBy(DistanceToLike);

        (int Whole, int Pattern) TimesSeen(JunctionDesign design)
            => (chosen.Values.Count(other => other == design), chosen.Values.Count(other => other.Pattern == design.Pattern));

        float DistanceToLike(JunctionDesign design)
            => chosen.Select(other => Vector2.Distance(node.At, other.Key.At) / design.LikenessTo(other.Value)).DefaultIfEmpty().Min();
    }

    private float LikenessTo(JunctionDesign other)
        => this == other ? 1 : Ground == other.Ground ? SameGround : Pattern == other.Pattern ? SamePattern : Unlike;
}
