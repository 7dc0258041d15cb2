/*
 * Models three buildings for the country plans: a cottage, a pub and a wind wheel. DrawHeavyHat
 * starts from DrawCottage and sets a tilted hat on the same ridge. DrawWindWheel builds the tower
 * and hub as still parts, then has DrawRotor fill a moving part that turns about the hub's forward
 * axis.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Upbeck;

/// <summary>Models the cottages, the pub, and the wind wheels behind them.</summary>
internal static class Countryside
{
    private const float Blade = 29;

    public static void DrawCottage(Draft at, SitePlan site)
    {
        at.House("boards", site.Paint, site.Width, site.Height, site.Depth, site.Depth * 0.42f, Finish.SlateTiles.Colour);
        var front = at.Turned(180).Ahead(site.Depth / 2);
        front.At(site.Width / 3, 0, 3).Signpost(Finish.ShipGreen, Finish.Cream, site.Name);
        front.DoorLamps(site.Width - 1);
    }

    /// <summary>The hat on its roof has pressed the ridge down a little.</summary>
    public static void DrawHeavyHat(Draft at, SitePlan site)
    {
        const float crown = 2.4f;
        DrawCottage(at, site);
        // The ridge's height repeats the 0.42 of the depth that DrawCottage passes to House, so
        // the two must change together; the 0.5 sinks the hat into the ridge.
        var hat = at.Up(site.Height + site.Depth * 0.42f - 0.5f).Rolled(9);
        hat.Lathe(Finish.Shadow,
            [new(0, 0), new(crown + 1, 0), new(crown + 1.5f, 0.5f), new(crown, 0.3f), .. Outlines.Arc(new(0, 1.6f), new(crown), 0, 90, 7)]);
        hat.Loose.Up(0.3f).Cylinder(Finish.Red, crown + 0.05f, 0.7f);
        foreach (var wall in at.Up(3.2f).Turned(90).Around(2, site.Width / 2)) wall.Board(Finish.Shadow, Finish.WarmLight, site.Name, 0.55f);
    }

    public static void DrawWindWheel(Draft at, SitePlan site)
    {
        var white = Finish.Paint(site.Paint);
        float radius = site.Width / 2 - 0.3f;
        at.Up(-Masonry.Footing).Cylinder(Finish.Concrete, radius + 1.2f, Masonry.Footing + 0.3f);
        at.Cylinder(white, radius, site.Height, taper: 0.5f);
        at.At(0, 0.3f, radius - 0.03f).Door(Outlines.Rectangle(1, 2.1f), Finish.Steel, white);
        var hub = at.Up(site.Height + 1).Turned(-110);
        hub.Tipped(90).Lathe(white, Outlines.Curve(new(0, -5.5f), new(1.8f, -5), new(1.9f, 1), new(1.4f, 2.6f)));
        hub.Up(2).Bulb(Finish.RedLight, size: 0.6f);
        // No two of them keep time.
        var turning = new EndlessTurn(Vector3.UnitZ, Seconds: 6 + MathF.Abs(site.At.X) % 7 * 0.3f);
        // The period runs from 6 to just under 8.1 seconds; a plan at X 100 leaves 2 after
        // division by 7 and gets 6.6.
        hub.Ahead(3.4f).Moving("rotor", turning, rotor => DrawRotor(rotor, white));
    }

    private static void DrawRotor(Draft at, Finish white)
    {
        at.Tipped(90).Lathe(white, Outlines.Curve(new(1.4f, -0.8f), new(1.5f, 1.4f), new(0, 2.4f)));
        Vector3[] spar = Solids.Sag(Vector3.Zero, new(0, Blade, 0), 0, 10);
        for (int i = 0; i < 3; i++)
            at.Rolled(i * 120).Turned(15).Stretched(1, 1, 0.3f).Tube(white, spar, ChordAt);

        // The first line widens from 1.2 at the root and the second narrows to 0.3 at the tip;
        // they cross about a fifth of the way out, where the chord is widest at about 2.6.
        static float ChordAt(float share) => Math.Min(float.Lerp(1.2f, 2.6f, share * 5), float.Lerp(3.2f, 0.3f, share));
    }
}
