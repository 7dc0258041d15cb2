/*
 * Builds the ship around one Hull, which gives the points for planking, deck, rails and mast
 * positions. Nearly everything is placed from a frame at deck level, and the hull reaches down
 * from there. Draw works from bow to stern along the masts, and DrawMast adds the shrouds and
 * three sails to each.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>Models a three-master at her moorings, with her sails hung out to dry.</summary>
internal static class TallShip
{
    private const float Draught = 2.5f;

    private static readonly Finish Canvas = Finish.Paint("#e8dcc0");

    public static void Draw(Draft at, SitePlan site)
    {
        // The added draught carries the hull 2.5 below the ground level of the site.
        var hull = new Hull(site.Width, site.Depth, site.Height + Draught, Sheer: 1.6f, Rake: 5);
        var deck = at.Up(site.Height);
        // Shares run from 0 at the deck edge to 1 at the keel. Each band starts where the last one
        // ends, or the hull would show a gap.
        hull.Strake(deck, Finish.Paint(site.Paint), 0, 0.12f);
        hull.Strake(deck, Finish.Yellow, 0.12f, 0.26f);
        hull.Strake(deck, Finish.Paint(site.Paint), 0.26f, 1);
        hull.Deck(deck, Finish.Planks);
        // Starting on the centre line lets the rails of both sides meet across the stern.
        foreach (var side in deck.BothSides()) side.Railing(Finish.DarkWood, [hull.At(0, 0) with { X = 0 }, .. hull.Line(0, 1, 0, 16)]);
        deck.At(0, -1.8f, -hull.Length / 2).Turned(180).Letters(Finish.Cream, site.Name.Split(' ')[^1], 0.7f);
        var cabin = deck.Ahead(-hull.Length * 0.4f);
        cabin.Box(Finish.Cream, 4.5f, 2.3f, 5, top: Finish.Wood);
        foreach (var (wall, _) in cabin.Up(1).Walls(4.5f, 5)) wall.Windows(3, 1.3f, Outlines.Rectangle(0.8f, 0.8f), Finish.Wood, Finish.LitGlass);
        Vector3 sprit = new(0, 5, hull.Length * 0.66f), stay = sprit;
        deck.Tube(Finish.Wood, [hull.At(0.94f, 0) with { X = 0 }, sprit], 0.6f, 0.2f);
        foreach (var (along, height) in ((float, float)[])[(0.76f, 25), (0.5f, 30), (0.24f, 23)])
        {
            var edge = hull.At(along, 0);
            DrawMast(deck.Ahead(edge.Z), height, edge.X);
            // The old value of stay is read before the second argument replaces it, so the bulbs
            // run from the bowsprit to each masthead in turn. The masts must stay listed from bow
            // to stern.
            deck.StringOfBulbs(stay, stay = new(0, height, edge.Z), sag: 1);
        }
        deck.Loose.Sheet(Canvas, [sprit, Vector3.Lerp(sprit, new(0, 23, hull.Length * 0.26f), 0.8f), new(1.2f, 4.5f, hull.Length * 0.42f)]);
    }

    private static void DrawMast(Draft at, float height, float halfBeam)
    {
        at.Tube(Finish.Wood, [Vector3.Zero, new(0, height, 0)], 0.7f, 0.22f);
        foreach (var side in at.Fine.BothSides())
            for (int i = 1; i <= 4; i++) side.Line(Finish.Iron, new(0, height * 0.72f, 0), new(halfBeam, 0, -0.7f * i), 0.05f);
        foreach (float share in (float[])[0.22f, 0.47f, 0.72f])
        {
            // Sails narrow with height, with half widths of about 7, 5.1 and 3.2. Each is 0.22 of
            // the mast tall and starts 0.25 above the last, which leaves a small gap.
            float half = 7.5f * (1.15f - share), tall = height * 0.22f;
            var sail = at.Loose.At(0, height * share, 0.5f);
            sail.Tube(Finish.Wood, [new(-half, tall, 0), new(half, tall, 0)], 0.24f);
            sail.Skin(Canvas, 5, 7, Belly);
            // Draws the same surface with its columns reversed, so this skin faces the other way
            // and the sail shows from behind.
            sail.Skin(Canvas, 5, 7, (row, column) => Belly(row, 6 - column));

            Vector3 Belly(int row, int column)
            {
                // Rows 0 to 4 give 0 to 1 from foot to head, and columns 0 to 6 give -1 to 1
                // across. full is 1 in the middle and 0 at the edges, so the canvas bulges most at
                // the middle of the foot and lies flat against the yard at the head.
                float up = row / 4f, across = column / 3f - 1, full = 1 - across * across;
                return new(across * half * (1.05f - 0.15f * up), tall * up + full * (1 - up) * 0.7f, (1 - up * up) * (0.4f + 1.3f * full));
            }
        }
    }
}
