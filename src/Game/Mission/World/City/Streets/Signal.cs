using System.Numerics;

namespace Halyard.Game.Mission.World.City.Streets;

/// <summary>
/// One street at a junction with lights: where its cars stop, the way they drive, how wide they stand, and which signal line they belong
/// to. Streets of one line get green together.
/// </summary>
public readonly record struct Signal(int Junction, int Line, Vector3 Stop, Vector2 Ahead, float HalfWidth)
{
    public static List<Signal> Find(StreetNet streets)
    {
        var signals = new List<Signal>();
        foreach (var node in streets.Nodes)
            if (node.HasSignals) AddJunction(node, signals);
        return signals;
    }

    private static void AddJunction(StreetNode node, List<Signal> signals)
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
            signals.Add(new(node.Id, line, new(at.X, arm.Edge.HeightAt(along), at.Y), -arm.Out, arm.Edge.Kind.HalfWidth));
        }
    }
}
