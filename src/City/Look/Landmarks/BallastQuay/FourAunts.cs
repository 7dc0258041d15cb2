/*
 * Builds a row of four cranes along a quay, each from a fixed portal, a fixed cab and a moving
 * head. Draw turns the draft to face the water, spaces the cranes along the rails and stacks the
 * parts: DrawSkirt up to Waist, DrawCab from there for CabHeight, and DrawHead on top. The head
 * alone goes into the moving draft, so whatever should swing with the jib belongs in DrawHead.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models four harbour cranes in coats and hats, each with her handbag, who put their heads together and look away again.</summary>
internal static class FourAunts
{
    /// <summary>
    /// Waist and CabHeight are shared by the stacked parts, and changing one moves what stands
    /// above it. StairsRadius also sets the opening in the gallery floor.
    /// </summary>
    private const float Stance = 11, Waist = 16, Gallery = 6.2f, CabHeight = 6, StairsRadius = 3.2f;

    /// <summary>Hat, degrees by which she is turned towards her neighbour, and seconds for one nod.</summary>
    private static readonly (string Coat, string Hat, float Turn, float Seconds)[] Aunts =
        [("#d99a24", "#7a2f3c", 13, 23), ("#b9542a", "#2c5a5a", -13, 29), ("#dcb23c", "#3a4470", 15, 31), ("#a8452c", "#d9c9a0", -11, 19)];

    public static void Draw(Draft at, SitePlan site)
    {
        // Their jibs reach over the water, which lies ahead from here on.
        var quay = at.Turned(-90);
        foreach (var rail in at.Fine.Row(2, Stance)) rail.Up(-0.5f).Box(Finish.Iron, 0.2f, 0.56f, site.Depth);
        // The outer cranes stand one Stance from the ends of the rails. A depth of 142 gives (142
        // - 22) / 3 = 40 m between neighbours.
        foreach (var (i, place) in quay.Row(Aunts.Length, (site.Depth - 2 * Stance) / (Aunts.Length - 1)).Index())
        {
            var (coat, hat, turn, seconds) = Aunts[i];
            DrawSkirt(place, Finish.Paint(coat));
            DrawCab(place.Up(Waist), Finish.Paint(coat), i + 1);
            // The fixed turn comes first, so the swing goes to and fro around a head already
            // turned to its neighbour. The periods 23, 29, 31 and 19 share no factor, so the heads
            // keep falling out of step.
            var neck = place.Up(Waist + CabHeight).Turned(turn);
            var gossip = new EndlessTurn(Vector3.UnitY, seconds, Swing: 9);
            neck.Moving($"aunt {i + 1}", gossip, head => DrawHead(head, Finish.Paint(coat).Floodlit, Finish.Paint(hat).Floodlit));
        }
    }

    private static void DrawSkirt(Draft at, Finish coat)
    {
        // The legs lean inwards, so the hem's half width is read off their slope: 5.5 - 1.6 * 7.5
        // / 16 = 4.75. A fixed number would part the beams from the legs when Stance or Waist
        // changes.
        const float foot = Stance / 2, hip = 3.9f, hem = 7.5f, atHem = foot + (hip - foot) * hem / Waist;
        foreach (var side in at.Around(4))
        {
            side.Beam(coat, new(foot, 1, foot), new(hip, Waist - 0.3f, hip), 1.2f, 0.9f);
            side.At(foot, 0.35f, foot).Box(Finish.Iron, 1.7f, 1, 1.7f);
            foreach (var wheel in side.Fine.At(foot, 0.45f, foot).Row(2, 0.9f)) wheel.Ahead(-0.9f).Tipped(90).Cylinder(Finish.Steel, 0.42f, 1.8f);
            side.Beam(coat, new(-atHem, hem, atHem), new(atHem, hem, atHem), 0.9f);
            foreach (var brace in side.Loose.BothSides()) brace.Beam(coat.Darker(0.8f), new(-atHem, hem, atHem), new(hip, Waist - 0.5f, hip), 0.4f);
        }
        at.Up(-1).Cylinder(coat.Darker(0.7f), 1.6f, Waist + 1);
        at.Up(Waist - 1).Glow(26);
        var gallery = at.Up(Waist);
        // The floor is open above the last turn of the stairs.
        gallery.Lathe(Finish.Steel, [new(StairsRadius, 0), new(StairsRadius, -0.4f), new(Gallery, -0.4f), new(Gallery, 0), new(StairsRadius, 0)]);
        // Fills 80 degrees of the hole around the column as a landing; the other 280 stay open for
        // those who climb.
        gallery.Turned(-40).Lathe(Finish.Steel, [new(1.5f, -0.4f), new(StairsRadius, -0.4f), new(StairsRadius, 0), new(1.5f, 0)], degrees: 80);
        gallery.RoundRailing(Finish.Yellow, Gallery - 0.1f);
        // Three and a half turns over 16 m give about 4.6 m from one turn to the next, enough to
        // walk under.
        gallery.Spiral(Finish.Steel, Finish.Iron, StairsRadius - 0.1f, StairsRadius - 0.1f, 1.55f, Waist, degrees: 3.5f * 360);
    }

    private static void DrawCab(Draft gallery, Finish coat, int number)
    {
        const float clear = 2.4f, width = 7, depth = 9;
        gallery.Cylinder(coat.Darker(0.7f), 1.6f, clear);
        // The cab starts above the clear space and is shorter by as much, so its roof stays at
        // CabHeight, where the neck begins.
        var cab = gallery.Up(clear);
        cab.Box(coat with { Surface = Surfaces.Container }, width, CabHeight - clear, depth, top: Finish.Iron);
        cab.Up(CabHeight - clear - 0.3f).Cornice(Finish.Cream, width, depth, height: 0.3f);
        cab.At(0, 1, depth / 2).Windows(3, 2.1f, Outlines.Rectangle(1.8f, 1.8f), Finish.Cream, Finish.LitGlass);
        // The first wall is skipped because it already has the big front windows.
        foreach (var (wall, _) in cab.Walls(width, depth)[1..])
        {
            wall.Up(0.6f).Letters(Finish.White, $"{number}", 2.2f);
            wall.Up(1.8f).Windows(2, 4.4f, Outlines.Circle(0.55f), Finish.Cream, Finish.LitGlass);
        }
    }

    private static void DrawHead(Draft at, Finish coat, Finish hat)
    {
        // The jib, stays and ropes run between these four points, so moving one keeps them joined.
        // The bag takes its place from the nose and hangs 18 m straight below it.
        Vector3 head = new(0, 25, 8), nose = new(0, 20, 34), bun = new(0, 26, -3), bag = nose with { Y = 2 };
        at.Cylinder(Finish.Iron, 3, 0.8f);
        at.Lattice(coat, new(0, 0.5f, 0.5f), head, 3.6f, 2.2f);
        at.Lattice(coat, head, nose, 2.4f, 0.7f);
        at.Beam(coat, head, bun, 1.6f);
        at.At(bun).Ball(Finish.Steel.Floodlit, 2.5f);
        foreach (var side in at.BothSides())
        {
            side.Line(Finish.Iron, bun, new(2, 0.5f, -2), 0.25f);
            side.At(head).At(1.15f, 0.6f, 2.3f).Window(Outlines.Circle(0.85f), Finish.Iron, Finish.WarmLight);
            side.Line(Finish.Iron, nose, bag + new Vector3(0.2f, 2, 0), 0.12f);
        }
        at.At(head).Up(-1.8f).Box(coat, 4.6f, 4, 4.6f);
        // Crown, band, feather and lamp are drawn from this tilted draft and so lean with the
        // brim.
        var brim = at.At(head).Up(2.2f).Tipped(-7);
        brim.Lathe(hat, [new(0, 0), new(5.2f, -0.2f), new(5.2f, 0.1f), .. Outlines.Curve(new(2.7f, 0.4f), new(2.6f, 3.4f), new(0, 3.4f))]);
        brim.Up(0.4f).Cylinder(Finish.Cream, 2.78f, 0.8f);
        // The ball is squeezed after the roll, so the plume is thin across its own leaning axis:
        // 0.7 by 2.8 by 1.12 m from its middle.
        brim.At(2.4f, 1.2f, 0).Rolled(20).Stretched(0.25f, 1, 0.4f).Up(2.6f).Ball(Finish.White, 2.8f);
        brim.Up(3.6f).Bulb(Finish.RedLight, size: 0.6f);
        at.At(bag).Tipped(90).Hoop(Finish.Iron, 1.9f, 0.25f);
        at.At(bag).Up(-3).Box(hat, 5.4f, 3.2f, 2.6f, taper: 0.82f);
    }
}
