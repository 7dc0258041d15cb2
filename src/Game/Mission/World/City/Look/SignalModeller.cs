/*
 * Puts up the city's traffic lights as copies of a few small models. Add draws the poles of every
 * signal with one renderer, then sorts the signals into groups that share a line number and a
 * count of lines, and gives each group one renderer per lens colour. TrafficLights receives these
 * renderers with the numbers of their group. PlaceOf sets poles and lenses alike, and
 * ObstacleModeller asks it too, so the solid pole stands where the visible one does.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Mission.Traffic.Intersections;
using Halyard.Game.Mission.World.City.Paths;
using Halyard.Game.Mission.World.City.Plan;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Puts up the traffic lights, each on a pole at the right kerb, looking at the cars that come.</summary>
internal static class SignalModeller
{
    private const float Reach = 320, FromKerb = 0.55f;

    private static readonly Vector4 Black = Colour.Parse("#22262a").Light, Pole = Colour.Parse("#3d4a4c").Light;

    /// <summary>
    /// Height is the middle of a lens: MakeLens starts its box 0.1 below it and makes it 0.2 tall.
    /// </summary>
    private static readonly (SignalColour Colour, float Height, Vector4 Light)[] Lenses =
    [
        (SignalColour.Red, 3.42f, new(1, 0.08f, 0.04f, 1)), (SignalColour.Amber, 3.12f, new(1, 0.5f, 0.05f, 1)), (SignalColour.Green, 2.82f, new(0.05f, 1, 0.35f, 1)),
    ];

    public static void Add(SceneObject parent, Signal[] signals, Surfaces surfaces)
    {
        var root = parent.AddChild("Traffic lights");
        AddCopies("Poles", signals, MakePole());
        var groups = new List<LightGroup>();
        var linesAt = signals.GroupBy(signal => signal.Junction).ToDictionary(junction => junction.Key, junction => junction.Max(signal => signal.Line) + 1);
        foreach (var group in signals.GroupBy(signal => (Lines: linesAt[signal.Junction], signal.Line)).OrderBy(group => group.Key))
        {
            // This query is lazy. The spread in the next statement runs it once, and only then are
            // the children added.
            var lenses = Lenses.Select(lens => (lens.Colour, AddCopies($"{lens.Colour} of {group.Key}", group, MakeLens(lens.Height, lens.Light))));
            groups.Add(new(group.Key.Lines, group.Key.Line, [.. lenses]));
        }
        root.Add(new TrafficLights { Groups = [.. groups] });

        Renderer AddCopies(string name, IEnumerable<Signal> at, MeshSketch sketch) => root.AddChild(name).Add(new CopiesRenderer
        {
            Model = sketch.Build(name, surfaces),
            Places = [.. at.Select(PlaceOf)],
            Reach = Reach,
        });
    }

    public static Matrix4x4 PlaceOf(Signal signal)
    {
        var aside = Lines.Right(signal.Ahead) * (signal.HalfWidth + FromKerb);
        // Measured from Z towards X, in degrees: ahead (0, 1) gives 0 and (1, 0) gives 90.
        float turn = MathF.Atan2(signal.Ahead.X, signal.Ahead.Y) * 180 / MathF.PI;
        return Rotations.Compose(signal.Stop + new Vector3(aside.X, FootWays.KerbHeight, aside.Y), Rotations.Yaw(turn), Vector3.One);
    }

    private static MeshSketch MakePole()
    {
        var sketch = new MeshSketch();
        sketch.Box(Surfaces.Paint, Pole, Vector3.Zero, new(0.3f, 0.25f, 0.3f));
        sketch.Box(Surfaces.Paint, Pole, Vector3.Zero, new(0.12f, 3.7f, 0.12f));
        sketch.Box(Surfaces.Paint, Black, new(0, 2.62f, -0.16f), new(0.34f, 1.02f, 0.2f));
        foreach (var (_, height, _) in Lenses) sketch.Box(Surfaces.Paint, Black, new(0, height + 0.13f, -0.34f), new(0.26f, 0.02f, 0.18f));
        return sketch;
    }

    private static MeshSketch MakeLens(float height, Vector4 light)
    {
        var sketch = new MeshSketch();
        sketch.Box(Surfaces.Lamplight, light, new(0, height - 0.1f, -0.27f), new(0.2f, 0.2f, 0.04f));
        return sketch;
    }
}
