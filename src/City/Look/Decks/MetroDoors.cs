/*
 * Builds two kinds of metro entrance around a common frame: the origin is at the foot of the door,
 * ahead leads out to the street, and stairs or hall lie behind at negative Z. DrawHoop draws into
 * a frame that its caller has placed, while MakeHall makes a structure of its own from shell,
 * front and lift. Both finish with FitGate, which hangs a grille in the opening and tells the gate
 * where the way through begins and ends.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Paths;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Decks;

/// <summary>
/// Models the entrances of the Plumb Line: a hoop at the foot of the viaduct's stairs, and a hall with a lift at underground stops.
/// </summary>
internal static class MetroDoors
{
    /// <summary>
    /// DoorWidth sets the opening, the lamps and the gate of a hall together. DoorHeight also sets
    /// the unseen block of the grille, even at a hoop.
    /// </summary>
    private const float HallHeight = 3.9f, DoorWidth = 2.4f, DoorHeight = 3.1f;

    /// <summary>Distance in metres from a hall's door at which one stops on the way out: on its paving, since the kerb may be right behind that.</summary>
    private const float BeforeDoor = HallSite.Apron - 0.6f;

    /// <summary>Length in metres of the way in that leads up the stairs.</summary>
    private const float Climb = 3.4f;

    /// <summary>Height in metres that the way in reaches on the stairs.</summary>
    public const float WayInRise = Climb / Stairs.Going;

    /// <summary>A hoop with the line's brass bob on top, before stairs that rise behind it.</summary>
    public static void DrawHoop(Draft at, string station, float width)
    {
        const float height = 3.3f;
        // Sunk by 0.5 m and made taller by as much, so the crown stays at 3.3 m and the feet reach
        // into the ground.
        at.Small.Up(-0.5f).Surround(MetroLine.Plum, Outlines.Arch(width, height + 0.5f), 0.12f, 0.12f);
        at.At(0, height - 0.55f, 0.1f).Board(MetroLine.Plum, Finish.WarmLight, "Plumb Line", 0.32f);
        DrawBob(at.Fine.Up(height + 0.1f));
        at.At(0, height, 1.2f).Glow(12);
        // The inner point lies on the stairs, raised by what they climb over that length; the
        // outer one is set on the ground, which need not be level with the hoop.
        FitGate(at, station, width, new(0, WayInRise, -Climb), at.Ground(new(0, 0, 1.8f)));
    }

    public static Structure MakeHall(HallSite site, Workshop workshop)
    {
        // Lifts the floor 3 cm above the door's point, so that it does not coincide with a surface
        // at that height.
        var frame = Rotations.Compose(site.Door + Vector3.UnitY * 0.03f, Rotations.Look(new(site.Ahead.X, 0, site.Ahead.Y)), Vector3.One);
        return workshop.Make(site.Name, frame, at =>
        {
            DrawShell(at);
            DrawFront(at, site.Name);
            DrawLift(at.Ahead(HallSite.Wall - HallSite.Depth));
            FitGate(at, site.Name, DoorWidth, new(0, 0, 1.1f - HallSite.Depth), new(0, 0, BeforeDoor));
        });
    }

    private static void DrawShell(Draft at)
    {
        const float width = HallSite.Width, depth = HallSite.Depth, wall = HallSite.Wall, footing = 0.8f, apron = HallSite.Apron;
        var middle = at.Ahead(-depth / 2);
        middle.Up(-footing).Box(Finish.Stone, width + 0.3f, footing, depth + 0.3f, top: Finish.Paving);
        // The apron slopes from the floor to 2 cm above the ground at its outer edge, so it meets
        // the pavement whether that is higher or lower than the door. It starts at 0.15 m, where
        // the footing ends.
        float foot = at.Ground(new(0, 0, apron)).Y + 0.02f;
        at.Turned(-90).Slab(Finish.Paving, [new(0.15f, 0), new(0.15f, -footing), new(apron, -footing), new(apron, foot)], width);
        // Skips the first wall, the front, which DrawFront makes with its opening.
        foreach (var (side, length) in middle.Walls(width, depth)[1..])
        {
            side.Ahead(-wall / 2).Box(Finish.Stone, length - 0.02f, HallHeight, wall);
            side.Fine.Ahead(-wall / 2).Box(MetroLine.Plum, length, 1, wall + 0.06f);
            side.Fine.At(0, 1, -wall / 2).Box(Finish.Brass, length, 0.06f, wall + 0.1f);
            side.Fine.Up(1.5f).Windows(2, 1.8f, Outlines.Arch(1, 1.7f), MetroLine.Plum, Finish.LitGlass);
        }
        // Posts hide the joints of the walls: 0.46 m thick and centred 0.15 m inside the edges,
        // they stand out by 0.08 m.
        foreach (var corner in middle.Row(2, width - 0.3f))
            foreach (float z in (float[])[0.15f - depth / 2, depth / 2 - 0.15f]) corner.Ahead(z).Box(MetroLine.Plum, 0.46f, HallHeight, 0.46f);
        var eaves = middle.Up(HallHeight);
        eaves.Box(MetroLine.Plum, width + 0.6f, 0.25f, depth + 0.6f);
        // The ceiling ends halfway into the walls, which leaves no gap along its edge.
        eaves.Loose.Up(-0.08f).Box(Finish.Cream, width - wall, 0.08f, depth - wall);
        eaves.Up(0.25f).Slab(Finish.Cream, Outlines.Arc(Vector2.Zero, new(width / 2, 1.2f), 0, 180, 10), depth + 0.2f, Finish.Copper);
    }

    private static void DrawFront(Draft at, string station)
    {
        var opening = Outlines.Arch(DoorWidth, DoorHeight, rise: 0.7f);
        // Set back by half its thickness, which puts its outer face at zero, where trim and signs
        // are placed.
        at.Ahead(-HallSite.Wall / 2).Archway(Finish.Stone, HallSite.Width - 0.04f, HallHeight, HallSite.Wall, opening);
        at.Fine.Surround(MetroLine.Plum, opening, 0.16f, 0.1f);
        // Long names shrink to fit 3 m: one that is 12 m wide at size 1 gets 0.25 instead of 0.3.
        at.At(0, DoorHeight + 0.2f, 0).Board(MetroLine.Plum, Finish.WarmLight, station, Math.Min(0.3f, 3 / Signs.WidthOf(station, 1)));
        at.At(0, HallHeight + 0.32f, 0.1f).Board(MetroLine.Plum, Finish.WarmLight, "Plumb Line", 0.36f);
        DrawBob(at.Loose.At(0, HallHeight + 1.4f, -0.3f));
        at.Up(-0.5f).DoorLamps(DoorWidth + 0.75f);
    }

    /// <summary>
    /// Takes a frame on the inner face of the back wall, looking towards the door. Doors, seam and
    /// panes lie at growing distances from the wall, since flat shapes in one plane would flicker.
    /// </summary>
    private static void DrawLift(Draft wall)
    {
        var doors = Outlines.Rectangle(1.7f, 2.3f);
        wall.Fine.Ahead(0.06f).Decal(Finish.Amber, doors);
        wall.Fine.Ahead(0.08f).Decal(Finish.Shadow, Outlines.Rectangle(0.04f, 2.3f));
        wall.Fine.Surround(MetroLine.Plum, doors, 0.16f, 0.16f);
        // Half the doors' width apart, which centres a pane on each leaf.
        foreach (var pane in wall.Fine.At(0, 1.55f, 0.09f).Row(2, 0.85f)) pane.Decal(Finish.WarmLight, Outlines.Circle(0.2f));
        wall.At(0, 2.55f, 0).Board(MetroLine.Plum, Finish.WarmLight, "Down", 0.2f);
        var lamp = wall.At(0, HallHeight - 0.3f, HallSite.Depth / 2);
        lamp.Fine.Bulb(Finish.WarmLight, size: 0.35f);
        lamp.Up(-0.5f).Burn(5);
    }

    /// <summary>
    /// Profile of radius and height, closed at both ends. It stands on its tip, so callers place
    /// the tip.
    /// </summary>
    private static void DrawBob(Draft at)
        => at.Lathe(Finish.Light("#d9a63a"), [new(0, 0), new(0.34f, 0.6f), new(0.12f, 0.8f), new(0.12f, 0.95f), new(0, 0.95f)]);

    /// <summary>
    /// Both points are in the frame of the draft. Only the near level of detail fits a gate, or
    /// coarser ones would add more. The grille is a structure of its own under the gate's object,
    /// apart from the entrance's model.
    /// </summary>
    private static void FitGate(Draft at, string station, float width, Vector3 inside, Vector3 outside)
    {
        if (!at.IsNear) return;
        var grille = at.Drawing.Workshop.Make("Grille", Matrix4x4.Identity, bars => DrawGrille(bars, width));
        at.Fit(body =>
        {
            var gate = body.AddChild("Gate");
            return gate.Add(new MetroGate { Station = station, Width = width, Way = (inside, outside), Grille = grille.AddTo(gate) }).Object;
        });
    }

    private static void DrawGrille(Draft at, float width)
    {
        const float height = 2.4f, spacing = 0.2f;
        // Fills the opening across the gaps between the bars, and up to 3.1 m where they end at
        // 2.4 m.
        at.Unseen.Box(Finish.Iron, width, DoorHeight, 0.2f);
        // A hall's 2.4 m give 12 bars; a remainder of the width is left free at the sides.
        foreach (var bar in at.Loose.Row((int)(width / spacing), spacing)) bar.Post(Finish.Iron, 0.05f, height);
        foreach (float y in (float[])[0.2f, 1.2f, height - 0.2f]) at.Fine.Up(y).Box(Finish.Iron, width, 0.07f, 0.07f);
        at.At(0, 1.35f, 0).Board(Finish.Red, Finish.White, "Small persons only", 0.12f);
    }
}
