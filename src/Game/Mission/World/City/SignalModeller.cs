using System.Numerics;
using Halyard.City.Look;
using Halyard.City.Streets;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Traffic.Intersections;

namespace Halyard.Game.Mission.World.City;

/// <summary>Puts up the traffic lights, each on a pole at the right kerb, looking at the cars that come.</summary>
internal static class SignalModeller
{
    private const float Reach = 320;

    private const int LensCorners = 10;
    private const float LensRadius = 0.1f, LensBehind = 0.27f;

    private static readonly (SignalColour Colour, float Height, Vector4 Light)[] Lenses =
    [
        (SignalColour.Red, 3.42f, new(1, 0.08f, 0.04f, 1)), (SignalColour.Amber, 3.12f, new(1, 0.5f, 0.05f, 1)), (SignalColour.Green, 2.82f, new(0.05f, 1, 0.35f, 1)),
    ];

    /// <returns>The poles, which can be knocked over.</returns>
    public static PDOPlace[] Add(SceneObject parent, Signal[] signals, Surfaces surfaces)
    {
        var root = parent.AddChild("Traffic lights");
        var poles = AddCopies("Poles", signals, parent.World.Models.Get("city/signal"));
        var groups = new List<LightGroup>();
        var lensesOf = new Dictionary<Signal, (CopiesRenderer[] Lenses, int Index)>();
        var linesAt = signals.GroupBy(signal => signal.Junction).ToDictionary(junction => junction.Key, junction => junction.Max(signal => signal.Line) + 1);
        foreach (var group in signals.GroupBy(signal => (Lines: linesAt[signal.Junction], signal.Line)).OrderBy(group => group.Key))
        {
            var lenses
                = Array.ConvertAll(Lenses, lens => AddCopies($"{lens.Colour} of {group.Key}", group, MakeLens(lens.Height, lens.Light, surfaces)));
            groups.Add(new(group.Key.Lines, group.Key.Line, [.. Lenses.Zip(lenses, (lens, copies) => (lens.Colour, (Renderer)copies))]));
            foreach (var (index, signal) in group.Index()) lensesOf[signal] = (lenses, index);
        }
        root.Add(new TrafficLights { Groups = [.. groups] });
        return [.. signals.Select((signal, pole) => new PDOPlace(new("Prop/Signal"), signal.Place, stands =>
        {
            poles.SetHidden(pole, !stands);
            foreach (var lens in lensesOf[signal].Lenses) lens.SetHidden(lensesOf[signal].Index, !stands);
        }))];

        CopiesRenderer AddCopies(string name, IEnumerable<Signal> at, Model model) => root.AddChild(name).Add(new CopiesRenderer
        {
            Model = model,
            Places = [.. at.Select(signal => signal.Place)],
            Reach = Reach,
        });
    }

    private static Model MakeLens(float height, Vector4 light, Surfaces surfaces)
    {
        var rim = new Vector3[LensCorners];
        for (int i = 0; i < rim.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / LensCorners);
            rim[i] = new(cos * LensRadius, height + sin * LensRadius, -LensBehind);
        }
        var sketch = new MeshSketch();
        sketch.Plate(Surfaces.Lamplight, light, rim, -Vector3.UnitZ);
        return sketch.Build("Lens", surfaces);
    }
}
