using System.Numerics;
using Halyard.Game.Mission.World.City.Land;

namespace Halyard.Game.Mission.World.City.Streets;

/// <summary>
/// A stretch of road that has left the ground, or of a street's ramp onto a bridge. Floor is the height of ground or sea bed below each
/// point, Land that of the ground above a tunnel.
/// </summary>
public sealed record RoadDeck(string Kind, string Name, float HalfWidth, float Pavement, bool IsTunnel, Vector3[] Line, float[] Floor, float[] Land)
{
    /// <summary>Ground over a tunnel's road from which on the tunnel has a roof.</summary>
    public const float TunnelCover = 7;

    public const float WallWidth = 0.6f;

    public bool IsRail => Kind == "metro";
    public bool IsPier => Kind == "path";

    public static List<RoadDeck> Find(StreetNet streets, Ground ground)
    {
        var decks = new List<RoadDeck>();
        foreach (var edge in streets.Edges)
            for (int from = 0; from < edge.Line.Length - 1; from++)
            {
                if (!edge.HasDeck(from)) continue;
                int to = from + 1;
                while (to < edge.Line.Length - 1 && edge.HasDeck(to)) to++;
                decks.Add(Cut(edge, from, to, ground));
                from = to;
            }
        return decks;
    }

    private static RoadDeck Cut(StreetEdge edge, int from, int to, Ground ground)
    {
        var line = new Vector3[to - from + 1];
        float[] floor = new float[line.Length], land = new float[line.Length];
        for (int i = 0; i < line.Length; i++)
        {
            var point = edge.Line[from + i];
            line[i] = new(point.X, edge.Heights[from + i], point.Y);
            floor[i] = ground.At(point);
            land[i] = ground.Heights.At(point);
        }
        return new(edge.Street.Kind, edge.Street.Name, edge.Kind.HalfWidth, edge.Kind.Pavement, edge.Street.Level < 0, line, floor, land);
    }
}
