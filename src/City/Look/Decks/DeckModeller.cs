using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Streets;

namespace Halyard.City.Look.Decks;

/// <summary>
/// Divides bridges, piers, tunnels and the metro's viaduct into structures that are short enough for a level of detail of their own.
/// </summary>
internal static class DeckModeller
{
    private const int SpansInPiece = 20;

    public static IEnumerable<Func<Structure>> Plan(RoadDeck deck, Workshop workshop)
    {
        Action<DeckSpan> draw = deck.IsTunnel ? Tunnel.Draw : deck.IsRail ? MetroLine.Draw : deck.IsPier ? Pier.Draw : RoadBridge.Draw;
        int count = deck.Line.Length - 1, pieces = Math.Max(1, (int)MathF.Round(count / (float)SpansInPiece));
        for (int piece = 0; piece < pieces; piece++)
        {
            int first = piece * count / pieces, end = (piece + 1) * count / pieces;
            yield return () => workshop.Make(deck.Name, Matrix4x4.Identity, at =>
            {
                for (int i = first; i < end; i++) draw(new(at, deck, i));
            });
        }
        foreach (var place in workshop.City.Plan.Places)
            if (MetroPlatforms.Find(deck, place) is { } station) yield return () => workshop.Make(place.Name, Matrix4x4.Identity, station.Draw);
    }
}
