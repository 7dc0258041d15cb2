using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.City.Look.Landmarks.LanternRow;

/// <summary>
/// Models the gaming saloon inside the Even Keel, from the door at the stern to the stage at the bow. It leans with the ship, with its low side to
/// the right. What hangs there hangs true, and what has wheels stands at the low wall.
/// </summary>
public sealed class KeelSaloon
{
    /// <summary>The ship's list in degrees.</summary>
    internal const float Lean = 7;

    internal const float Width = 18, Length = 46, Height = 5.4f;

    /// <summary>Height of the saloon's floor above the sea in metres.</summary>
    private const float Freeboard = 6;

    private const float PortholeRadius = 0.85f, PortholeHeight = 2.3f, Wall = 0.35f;
    private const int Bays = 14;

    private static readonly Finish Panels = Finish.Paint("#1f6361"), Wainscot = Finish.Glaze("#5d3a22"), Carpet = Finish.Paint("#14434a"),
        Runner = Finish.Paint("#c77f26"), Ceiling = Finish.Paint("#e8dcc0");

    /// <summary>Height at which the map of the saloon cuts its walls: above the tables and below the lamps.</summary>
    private const float PlanHeight = 2.1f;

    private readonly StructureSurfaces lights;
    private readonly Structure saloon;

    /// <summary>Builds the saloon. This is slow, and any thread may do it.</summary>
    public KeelSaloon(CityPlan plan, Surfaces surfaces)
    {
        lights = new(surfaces);
        using var workshop = new Workshop(CityContent.Bare(plan), surfaces);
        saloon = workshop.Make("Saloon", Matrix4x4.Identity, Draw);
        Plan = new(saloon.Model!, point => point.Y - OnFloor(point.X, point.Z).Y, PlanHeight);
    }

    public FloorPlan Plan { get; }

    /// <summary>Position on the leaning floor.</summary>
    public static Vector3 OnFloor(float x, float z) => new(x, -x * MathF.Tan(float.DegreesToRadians(Lean)), z);

    public void AddTo(SceneObject root)
    {
        root.Add(new NightLighting(lights));
        saloon.AddTo(root);
        AddBilge(root);
        root.AddChild("Bulbs").Add(new LampGlows([.. saloon.Glows]));
    }

    /// <summary>
    /// Makes everything behind the floor and the walls solid. The model's triangles alone are thin, and whoever is pressed through them would fall.
    /// </summary>
    private static void AddBilge(SceneObject root)
    {
        const float depth = 4, behind = 0.02f, wide = Width + 2 * depth, half = depth / 2 + behind;
        var bilge = root.AddChild("Bilge");
        bilge.Layer = root.Layer;
        bilge.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -float.DegreesToRadians(Lean));
        // Wider than the ship, so that the nearest way out leads up under the walls, too.
        bilge.Add(new BoxCollider { Centre = new(0, -half, 0), Size = new(wide, depth, Length + 2 * depth) });
        foreach (int side in (int[])[-1, 1])
        {
            bilge.Add(new BoxCollider { Centre = new(side * (Width / 2 + half), Height / 2, 0), Size = new(depth, Height, Length + 2 * depth) });
            bilge.Add(new BoxCollider { Centre = new(0, Height / 2, side * (Length / 2 + half)), Size = new(wide, Height, depth) });
        }
    }

    private static void Draw(Draft at)
    {
        var deck = at.Rolled(Lean);
        DrawFloor(deck);
        foreach (int side in (int[])[-1, 1]) DrawSide(deck.Right(side * Width / 2).Turned(-side * 90));
        DrawEnds(deck);
        DrawCeiling(deck);
        DrawOutlook(at.Up(-Freeboard));
        SaloonFurniture.Draw(deck);
        SaloonStage.Draw(deck);
    }

    private static void DrawFloor(Draft deck)
    {
        const float runner = 2.6f, lozenge = 1.3f, figure = 1.15f;
        deck.Up(-0.4f).Box(Finish.DarkWood, Width + 2 * Wall, 0.4f, Length + 2 * Wall, top: Carpet);
        var strip = deck.Fine.Ahead(-7);
        strip.Patch(Runner, runner, 31);
        for (float z = -15; z < 15.5f; z += lozenge)
            strip.At(0, 0.01f, z).Turned(45).Patch(Carpet.Darker(0.8f), lozenge * 0.64f, lozenge * 0.64f);
        for (int row = 0; row < Length / figure; row++)
            for (int column = 0; column < Width / figure; column++)
            {
                Vector3 place = new((column + 0.5f + row % 2 * 0.5f) * figure - Width / 2, 0, (row + 0.5f) * figure - Length / 2);
                if (Math.Abs(place.X) < runner / 2 + 0.4f && place.Z < 9 || SaloonStage.Covers(place) || place.X > Width / 2 - 0.3f) continue;
                var at = deck.Fine.At(place).Turned(45);
                at.Patch(Carpet.In("#1f5f64"), 0.42f, 0.42f);
                at.Up(0.006f).Patch(row % 2 == 0 ? Runner.Darker(0.75f) : Carpet.Darker(0.8f), 0.17f, 0.17f);
            }
    }

    /// <summary>A long wall with its portholes, seen from inside.</summary>
    private static void DrawSide(Draft wall)
    {
        const float bay = Length / Bays, sill = 1.1f;
        wall.At(0, 0, 0.04f).Box(Wainscot, Length, sill, 0.08f);
        wall.Fine.At(0, sill, 0.06f).Box(Finish.Brass, Length, 0.06f, 0.12f);
        foreach (var panel in wall.Row(Bays, bay)) DrawPorthole(panel.Up(PortholeHeight), new(-bay / 2, sill - PortholeHeight), new(bay / 2, Height - PortholeHeight));
        foreach (var pier in wall.Fine.Row(Bays + 1, bay))
        {
            pier.Box(Wainscot.Darker(0.85f), 0.3f, Height, 0.24f);
            pier.At(0, 3.6f, 0.2f).Lantern(Finish.WarmLight);
        }
        // The light of the cornice: a tube that nobody sees, and the glow of it on the ceiling.
        wall.Loose.Beam(Finish.TealLight, new(-Length / 2, Height - 0.3f, 0.2f), new(Length / 2, Height - 0.3f, 0.2f), 0.07f);
        foreach (var lamp in wall.Row(4, Length / 4)) lamp.At(0, Height - 0.7f, 0.9f).Glow(8, new(0.2f, 0.85f, 0.8f));
    }

    /// <summary>Part of the wall around a porthole: a panel between two corners with a round hole at the origin.</summary>
    private static void DrawPorthole(Draft at, Vector2 low, Vector2 high)
    {
        const int pieces = 6;
        Vector2[] corners = [low, new(high.X, low.Y), high, new(low.X, high.Y)];
        for (int i = 0; i < 4 * pieces; i++)
        {
            Vector2 from = Edge(i), to = Edge(i + 1), inner = from.Unit() * PortholeRadius, next = to.Unit() * PortholeRadius;
            at.Loose.Face(Panels, [new(inner, 0), new(from, 0), new(to, 0), new(next, 0)], Vector3.UnitZ);
            at.Fine.Face(Finish.Brass, [new(inner, 0), new(next, 0), new(next, -Wall), new(inner, -Wall)], new(-inner, 0));
        }
        at.Fine.Surround(Finish.Brass, Outlines.Circle(PortholeRadius), 0.13f, 0.1f);
        foreach (var bolt in (int[])[0, 60, 120, 180, 240, 300]) at.Fine.Rolled(bolt).At(0, PortholeRadius + 0.065f, 0.1f).Ball(Finish.Brass.Darker(0.8f), 0.035f);
        at.Unseen.Face(Panels, [new(low, 0), new(high.X, low.Y, 0), new(high, 0), new(low.X, high.Y, 0)], Vector3.UnitZ);

        Vector2 Edge(int i) => Vector2.Lerp(corners[i / pieces % 4], corners[(i / pieces + 1) % 4], i % pieces / (float)pieces);
    }

    private static void DrawEnds(Draft deck)
    {
        foreach (var end in deck.Around(2, Length / 2))
        {
            end.Ahead(Wall / 2).Box(Panels, Width, Height, Wall);
            end.At(0, 0, -0.04f).Box(Wainscot, Width, 1.1f, 0.08f);
            end.Fine.At(0, 1.1f, -0.06f).Box(Finish.Brass, Width, 0.06f, 0.12f);
        }
        var door = deck.Ahead(-Length / 2 + 0.09f);
        door.Door(Outlines.Arch(2.4f, 3.1f, rise: 0.5f), Finish.Wood, Finish.Brass);
        door.Fine.At(0, 3.3f, 0).Board(Finish.Glaze("#16282f"), Finish.Light("#f0a030"), "Even Keel", 0.42f);
        door.At(0, 3, 1.6f).Glow(9);
        foreach (var plant in door.Row(2, 4.4f)) SaloonFurniture.DrawPalm(plant.Ahead(0.8f));
    }

    private static void DrawCeiling(Draft deck)
    {
        const float bay = Length / Bays;
        deck.Up(Height).Box(Ceiling, Width + 2 * Wall, 0.3f, Length + 2 * Wall);
        foreach (var beam in deck.Up(Height - 0.26f).Turned(90).Row(Bays - 1, bay)) beam.Loose.Turned(90).Box(Wainscot, Width, 0.26f, 0.3f);
        foreach (float z in (float[])[-15.5f, -6.5f, 2.5f]) DrawChandelier(deck.At(0, Height, z).Rolled(-Lean));
    }

    private static void DrawChandelier(Draft hook)
    {
        const float drop = 1.35f, radius = 1.05f;
        hook.Fine.Beam(Finish.Brass, Vector3.Zero, new(0, -drop, 0), 0.05f);
        var ring = hook.Up(-drop);
        ring.Fine.Hoop(Finish.Brass, radius, 0.07f);
        ring.Fine.Ball(Finish.Brass, 0.16f);
        foreach (var arm in ring.Around(8))
        {
            arm.Fine.Beam(Finish.Brass, Vector3.Zero, new(0, 0, radius), 0.035f);
            arm.At(0, 0.12f, radius).Bulb(Finish.WarmLight, 0.2f);
            // Glass drops, which tell at a glance how the room stands.
            arm.Fine.At(0, -0.42f, radius).Lathe(Finish.Silver, [new(0, 0), new(0.05f, 0.12f), new(0, 0.36f)], sides: 5);
        }
        ring.Up(-0.5f).Glow(13);
    }

    /// <summary>The view from the portholes: the Sound on the low side, Lantern Row on the other.</summary>
    private static void DrawOutlook(Draft sea)
    {
        const float far = 900;
        sea.Loose.Face(new(Surfaces.Water, PaintColour.White), [new(-far, 0, -far), new(-far, 0, far), new(far, 0, far), new(far, 0, -far)], Vector3.UnitY);
        var quay = sea.Right(-46);
        quay.Up(-2).Box(Finish.Stone.Darker(0.7f), 30, 4, 150);
        foreach (var (i, house) in quay.At(-4, 2, 0).Turned(90).Row(9, 15).Index())
            house.House(i % 2 == 0 ? "theatre" : "revue", PaintColour.Parse(i % 3 == 0 ? "#c9a06a" : i % 3 == 1 ? "#3f7f7c" : "#d8cbb0"), 13, 9 + i * 5 % 7, 12, rise: 3,
                roof: PaintColour.Parse("#56606a"), isAloft: true);
        foreach (var lamp in quay.At(13, 2, 0).Turned(90).Row(8, 17)) lamp.LampPost(Finish.Iron, 0);
        DrawFerry(sea.At(74, 0, 12).Turned(205));
    }

    /// <summary>The last ferry. It has time.</summary>
    private static void DrawFerry(Draft at)
    {
        var hull = new Hull(6, 26, 3, Sheer: 1, Rake: 2);
        var deck = at.Up(2);
        hull.Strake(deck, Finish.Cream, 0, 0.5f);
        hull.Strake(deck, Finish.Red, 0.5f, 1);
        hull.Deck(deck, Finish.Planks);
        deck.Ahead(-2).Box(Finish.White, 4.4f, 2.6f, 14);
        foreach (var side in deck.Ahead(-2).Around(2)) side.Turned(90).Ahead(2.2f).Up(0.9f).Windows(6, 2.1f, Outlines.Rectangle(1.3f, 1), Finish.White, Finish.LitGlass);
        deck.At(0, 2.6f, 2).Cylinder(Finish.Amber, 0.8f, 2.4f);
        deck.At(0, 5.6f, 4).Bulb(Finish.WhiteLight, 0.5f);
    }
}
