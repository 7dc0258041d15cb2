/*
 * Draws plain things and road paint into a sketch that the caller owns and later builds. Things
 * stand at kerb height above the ground, while paint follows the road, or the heights its mark
 * brings along. Solidity is switched box by box and is off again after each thing.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Paths;
using Halyard.Game.Mission.World.City.Plan;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>What stands in yards and streets and is made of a few boxes, and the paint on the roads.</summary>
internal sealed class ThingModeller(MeshSketch sketch, CityPlan plan, Ground ground)
{
    private const float PaintAboveRoad = 0.022f;

    private static readonly Vector4 WhitePaint = Colour.Parse("#eeebe2").Light, YellowPaint = Colour.Parse("#e2b23a").Light;

    public void Add(Thing thing)
    {
        float height = HeightAt(thing.At);
        var (sin, cos) = MathF.SinCos(thing.Turn * MathF.PI / 180);
        foreach (var box in plan.Things[thing.Kind])
        {
            // Turns the box's offset with the thing: at 90 degrees an offset of (0, 1) becomes (1,
            // 0).
            var at = thing.At + new Vector2(cos, -sin) * box.At.X + new Vector2(sin, cos) * box.At.Y;
            // Only boxes that start below 1 and are taller than 0.3 stop anybody; one lifted to
            // 2.2 can be walked under.
            sketch.IsSolid = box.Lift < 1 && box.Size[2] > 0.3f;
            sketch.Box(box.Glow ? Surfaces.Lamplight : Surfaces.Paint, (box.Tint ?? thing.Tint).Light,
                new(at.X, height + box.Lift, at.Y), new(box.Size[0], box.Size[2], box.Size[1]), thing.Turn);
        }
        sketch.IsSolid = false;
    }

    private float HeightAt(Vector2 at) => ground.At(at) + FootWays.KerbHeight;

    public void Add(RoadMark mark)
    {
        var colour = mark.Kind == MarkKind.Divider ? YellowPaint : WhitePaint;
        var ahead = Vector2.Normalize(mark.To - mark.From);
        var aside = new Vector2(ahead.Y, -ahead.X) * mark.Width / 2;
        sketch.Plate(Surfaces.Paint, colour,
            [Raise(mark.From - aside, mark.HeightFrom), Raise(mark.To - aside, mark.HeightTo), Raise(mark.To + aside, mark.HeightTo), Raise(mark.From + aside, mark.HeightFrom)],
            Vector3.UnitY);

        // NaN means that the mark has no height of its own and lies on the ground. The small lift
        // keeps the paint from flickering against the road.
        Vector3 Raise(Vector2 point, float height) => new(point.X, (float.IsNaN(height) ? ground.Heights.At(point) : height) + PaintAboveRoad, point.Y);
    }
}
