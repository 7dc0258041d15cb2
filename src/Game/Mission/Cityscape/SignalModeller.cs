/*
 * Draws the city's traffic lights as copies of a few shared models, and builds the junctions that
 * they belong to. Add makes one renderer each for the poles, the small heads and the lenses of
 * either colour, all with their places in the order of the signals, so that one index means the
 * same light in each. The signals are then grouped by junction, and Join divides the streets of
 * each into lines. The returned places use that same index to hide or show a pole and to tell its
 * junction.
 */
using System.Numerics;
using Halyard.City.Look;
using Halyard.City.Streets;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Traffic.Intersections;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Places the traffic lights, each on a pole at the right kerb: one head faces the oncoming cars, one faces across the street.</summary>
internal static class SignalModeller
{
    private const float Reach = 320;

    /// <summary>Most lines of a junction. With more a car would wait too long, so streets that face each other share one and give way.</summary>
    private const int MostLines = 3;

    private const int LensCorners = 10;

    /// <summary>Distance before the junction at which the line lies, clear of those who cross, in metres.</summary>
    private const float LineBack = 2;

    private static readonly Vector4 Red = new(1, 0.08f, 0.04f, 1), Green = new(0.05f, 1, 0.35f, 1), Black = new(0.02f, 0.02f, 0.025f, 1);

    /// <summary>The foot of the head for people, and its size.</summary>
    private static readonly Vector3 SmallHead = new(0, 1.95f, 0.17f), SmallHeadSize = new(0.2f, 0.5f, 0.24f);

    /// <returns>The poles, which can be knocked over.</returns>
    public static PDOPlace[] Add(SceneObject parent, Signal[] signals, Surfaces surfaces)
    {
        var root = parent.AddChild("Traffic lights");
        var pole = parent.World.Models.Get("city/signal");
        var poles = AddCopies("Poles", pole);
        var smallHeads = AddSketch("Heads for people", sketch => sketch.Box(Surfaces.Paint, Black, SmallHead, SmallHeadSize));
        var (carRed, carGreen) = (AddCarLens(Red, 3.42f), AddCarLens(Green, 2.82f));
        var (peopleRed, peopleGreen) = (AddSmallLens(Red, 0.37f), AddSmallLens(Green, 0.13f));
        // Evaluated lazily: AddLine runs while ToDictionary walks this sequence, and walking it a
        // second time would add each stop line again.
        var streets = signals.Select((signal, i) => new SignalledStreet(signal, AddLine(root, signal), new(carRed, carGreen, i), new(peopleRed, peopleGreen, i)));
        var junctions = streets.GroupBy(street => street.Signal.Junction).ToDictionary(junction => junction.Key, junction => Join([.. junction]));
        root.Add(new StreetIntersectionContainer { Intersections = [.. junctions.Values] });
        Action<int, bool> setStanding = (i, stands) =>
        {
            poles.SetHidden(i, !stands);
            smallHeads.SetHidden(i, !stands);
            junctions[signals[i].Junction].SetPole(signals[i], stands);
        };
        return [.. signals.Select((signal, i) => new PDOPlace(new("Prop/Signal"), signal.Place, new(setStanding, i)))];

        CopiesRenderer AddCarLens(Vector4 light, float height)
            => AddSketch("Lenses for cars", sketch => DrawLens(sketch, light, new(0, height, -0.27f), -Vector3.UnitZ, 0.1f));

        CopiesRenderer AddSmallLens(Vector4 light, float height) => AddSketch("Lenses for people", sketch =>
        {
            // One lens on either side of the head, 0.1 + 0.01 = 0.11 m from its middle, so that it
            // lies 1 cm outside the box and is not hidden in it. Red sits at 1.95 + 0.37 = 2.32 m,
            // green at 2.08 m.
            foreach (var side in (Vector3[])[Vector3.UnitX, -Vector3.UnitX])
                DrawLens(sketch, light, SmallHead + Vector3.UnitY * height + side * (SmallHeadSize.X / 2 + 0.01f), side, 0.08f);
        });

        CopiesRenderer AddSketch(string name, Action<MeshSketch> draw)
        {
            using var sketch = new MeshSketch();
            draw(sketch);
            return AddCopies(name, sketch.Build(name, surfaces), pole);
        }

        CopiesRenderer AddCopies(string name, Model model, Model? hangsOn = null) => root.AddChild(name).Add(new CopiesRenderer
        {
            Model = model, Places = [.. signals.Select(signal => signal.Place)], Reach = Reach, HangsOn = hangsOn,
        });
    }

    private static StreetIntersection Join(SignalledStreet[] streets)
    {
        int lines = streets.Max(street => street.Signal.Line) + 1;
        return new([.. streets.GroupBy(street => street.Signal.Line % (lines > MostLines ? 2 : lines)).Select(line => new StreetSignalLine([.. line]))]);
    }

    private static BoxCollider AddLine(SceneObject root, Signal signal)
    {
        var (line, ahead) = (root.AddChild("Stop line"), new Vector3(signal.Ahead.X, 0, signal.Ahead.Y));
        line.Layer = root.World.Layers[MissionLayers.TrafficStop];
        line.Transform.Place(signal.Stop - ahead * LineBack, Rotations.Look(ahead));
        // Centred 1 m up and 3 m high, the box reaches from 0.5 m below the line's place to 2.5 m
        // above it. It spans twice the half width across the street, but only 0.2 m along it.
        return line.Add(new BoxCollider { Centre = Vector3.UnitY, Size = new(signal.HalfWidth * 2, 3, 0.2f) });
    }

    private static void DrawLens(MeshSketch sketch, Vector4 light, Vector3 middle, Vector3 towards, float radius)
    {
        // The lens is round only if towards is horizontal and of length 1, as it is in both
        // callers. With a vertical one, across would be zero and the corners would fall on one
        // line. They lie 360 / 10 = 36 degrees apart, the first straight to the side of the
        // middle.
        var (rim, across) = (new Vector3[LensCorners], Vector3.Cross(Vector3.UnitY, towards));
        for (int i = 0; i < rim.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / LensCorners);
            rim[i] = middle + (across * cos + Vector3.UnitY * sin) * radius;
        }
        sketch.Plate(Surfaces.Lamplight, light, rim, towards);
    }
}
