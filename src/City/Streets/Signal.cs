using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Streets;

/// <summary>
/// A street's traffic light at a junction: where its cars stop, their direction, the width of the lanes, the signal group, and the position of the
/// pole. Streets of one group get green together.
/// </summary>
public readonly record struct Signal(int Junction, int Line, Vector3 Stop, Vector2 Ahead, float HalfWidth, Vector3 Pole)
{
    /// <summary>Distance in metres from the pole to the kerb, and to the middle of the nearest lane.</summary>
    private const float FromKerb = 0.55f, FromLane = 1.5f;

    /// <summary>The pole's transform, which faces the direction of the cars.</summary>
    public Matrix4x4 Place => Rotations.Compose(Pole, Rotations.Yaw(MathF.Atan2(Ahead.X, Ahead.Y) * 180 / MathF.PI), Vector3.One);

    public static List<Signal> Find(StreetNet streets, PathMap lanes)
    {
        var signals = new List<Signal>();
        foreach (var node in streets.Nodes)
            if (node.HasSignals) AddJunction(node, lanes, signals);
        return signals;
    }

    private static void AddJunction(StreetNode node, PathMap lanes, List<Signal> signals)
    {
        var lines = new List<Vector2>();
        foreach (var arm in node.Arms)
        {
            bool hasEntering = arm.Edge.Kind.ForCars && (!arm.Edge.Kind.OneWay || !arm.AtStart);
            if (!hasEntering) continue;
            // Streets that face each other share a line, unless their cars turn left across one another.
            int line = node.GivesGreenAlone ? -1 : lines.FindIndex(other => Vector2.Dot(other, arm.Out) < -0.6f);
            if (line < 0)
            {
                line = lines.Count;
                lines.Add(arm.Out);
            }
            float along = arm.AtStart ? arm.Setback : arm.Edge.Length - arm.Setback;
            var at = arm.Edge.At(along).Point;
            float height = arm.Edge.HeightAt(along), halfWidth = arm.Edge.Kind.HalfWidth;
            var pole = at + Lines.Right(-arm.Out) * (halfWidth + FromKerb);
            // At a sharp corner turning cars brush the kerb.
            for (int step = 0; step < 8 && IsInLane(pole, lanes); step++) pole += arm.Out;
            signals.Add(new(node.Id, line, new(at.X, height, at.Y), -arm.Out, halfWidth, new(pole.X, height + FootWays.KerbHeight, pole.Y)));
        }
    }

    private static bool IsInLane(Vector2 at, PathMap lanes) => lanes.Points
        .Where(point => Vector2.DistanceSquared(point.Ground, at) < 15 * 15)
        .Any(point => point.Links.Exists(link => Lines.Nearest([point.Ground, lanes.Points[link].Ground], at).Away < FromLane));
}
