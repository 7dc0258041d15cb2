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

    /// <summary>How far in metres from the end of the stop line a pavement is sought for the pole, and in how many directions.</summary>
    private const int Farthest = 20, Ways = 24;

    /// <summary>The pole's transform, which faces the direction of the cars.</summary>
    public Matrix4x4 Place => Rotations.Compose(Pole, Rotations.Yaw(MathF.Atan2(Ahead.X, Ahead.Y) * 180 / MathF.PI), Vector3.One);

    public static List<Signal> Find(StreetNet streets, PathMap lanes, RoadSurfaces surfaces)
    {
        var signals = new List<Signal>();
        var pavements = new AreaFinder(surfaces.Pavements.Without(surfaces.Roads.Grow(FromKerb - 0.05f)));
        foreach (var node in streets.Nodes)
            if (node.HasSignals) AddJunction(node, lanes, pavements, signals);
        return signals;
    }

    private static void AddJunction(StreetNode node, PathMap lanes, AreaFinder pavements, List<Signal> signals)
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
            var pole = FindPole(at + Lines.Right(-arm.Out) * (halfWidth + FromKerb), arm.Out, lanes, pavements);
            signals.Add(new(node.Id, line, new(at.X, height, at.Y), -arm.Out, halfWidth, new(pole.X, height + FootWays.KerbHeight, pole.Y)));
        }
    }

    /// <summary>
    /// The place on a pavement that is nearest to a wished one. Where streets meet at a slant the kerb is far from the end of the stop line, and at a
    /// sharp corner turning cars brush it.
    /// </summary>
    private static Vector2 FindPole(Vector2 wished, Vector2 outwards, PathMap lanes, AreaFinder pavements)
    {
        float first = MathF.Atan2(outwards.Y, outwards.X);
        for (float away = 0; away < Farthest; away += 0.5f)
            for (int way = 0; way < (away == 0 ? 1 : Ways); way++)
            {
                var at = wished + away * Lines.Polar(first + way * MathF.Tau / Ways);
                if (pavements.Has(at) && !IsInLane(at, lanes)) return at;
            }
        return wished;
    }

    private static bool IsInLane(Vector2 at, PathMap lanes) => lanes.Points
        .Where(point => Vector2.DistanceSquared(point.Ground, at) < 15 * 15)
        .Any(point => point.Links.Exists(link => Lines.Nearest([point.Ground, lanes.Points[link].Ground], at).Away < FromLane));
}
