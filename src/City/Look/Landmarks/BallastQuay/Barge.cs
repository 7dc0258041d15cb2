/*
 * Builds a loaded ship from a hull, stacks of containers and a bridge near the stern. Draw places
 * the deck at the site's height and sets the cargo, mast and bridge on it; DrawBridge works
 * upwards from that deck.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models the container ship that lies below the cranes.</summary>
internal static class Barge
{
    private const float Draught = 4, Storey = 2.8f;
    private const int Storeys = 5;

    public static void Draw(Draft at, SitePlan site)
    {
        // The hull is 4 m deeper than the deck is high, so it reaches that far below the draft's
        // origin.
        var hull = new Hull(site.Width, site.Depth, site.Height + Draught, Sheer: 2.4f, Rake: 7) { Fullness = 6 };
        var deck = at.Up(site.Height);
        hull.Strake(deck, Finish.Paint(site.Paint), 0, 0.48f);
        hull.Strake(deck, Finish.Iron, 0.48f, 1);
        hull.Deck(deck, Finish.ShipGreen);
        foreach (var side in deck.BothSides()) side.Railing(Finish.White, [hull.At(0, 0) with { X = 0 }, .. hull.Line(0, 1, 0, 20)]);
        foreach (int side in (int[])[-1, 1]) hull.Wall(deck, 0.8f, 0.28f, side).Ahead(0.3f).Letters(Finish.White, site.Name.Split(' ')[^1], 1.8f);
        // The seed depends on the name alone, so a ship gets the same cargo at each drawing.
        // Another call to random in between would change the stacks after it.
        var random = new Random(site.Name.Length);
        // The first turn lines up five bays along the ship, the second five stacks across it.
        // Next(4) gives 0 to 3, and counting down to 0 makes one to four containers.
        foreach (var bay in deck.Ahead(-2).Turned(90).Row(5, Container.Length + 0.8f))
            foreach (var stack in bay.Turned(90).Row(5, Container.Width + 0.1f))
                for (int level = random.Next(4); level >= 0; level--)
                    Container.Draw(stack.Up(level * Container.Height), random.Next());
        DrawBridge(deck.Ahead(-hull.Length * 0.39f), site.Width - 7);
        deck.Tube(Finish.Cream, [new(0, 0, hull.Length * 0.42f), new(0, 13, hull.Length * 0.42f)], 0.6f, 0.25f);
    }

    private static void DrawBridge(Draft at, float width)
    {
        const float depth = 9;
        at.Box(Finish.White, width, Storeys * Storey, depth);
        for (int storey = 0; storey < Storeys; storey++)
            foreach (var (wall, _) in at.Up(storey * Storey + 1.2f).Walls(width, depth))
                wall.Windows(4, 2, Outlines.Rectangle(0.7f, 0.9f), Finish.Steel);
        var top = at.Up(Storeys * Storey);
        // The caller took 7 m off the site's width; adding it back makes the wheelhouse span the
        // full width.
        top.Box(Finish.White, width + 7, Storey, depth - 2, top: Finish.ShipGreen);
        foreach (var (wall, length) in top.Up(1.1f).Walls(width + 7, depth - 2))
            wall.Window(Outlines.Rectangle(length - 1, 1.2f), Finish.Iron, Finish.LitGlass);
        top.Loose.Lattice(Finish.Cream, new(0, Storey, 0), new(0, Storey + 6, 0), 1, 0.3f);
        var funnel = at.Ahead(-depth / 2 - 2.6f);
        // The taper brings the radius from 2 to 1.6, which is that of the iron cap above.
        funnel.Cylinder(Finish.Yellow, 2, Storeys * Storey + 3, taper: 0.8f);
        funnel.Up(Storeys * Storey + 3).Cylinder(Finish.Iron, 1.6f, 1.5f);
    }
}
