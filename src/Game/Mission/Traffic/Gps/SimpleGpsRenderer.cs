using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Traffic.Gps;

/// <summary>Draws the beginning of a route on the road. The map shows the rest.</summary>
public sealed class SimpleGpsRenderer : StripRenderer
{
    /// <summary>Lengths in metres that are painted, in which the line fades in and out, and between two of its edges.</summary>
    private const float Reach = 200, FadeIn = 6, FadeOut = 50, Spacing = 2;

    /// <summary>
    /// Height by which the road may lie above or below the straight line between two points, and of the line above the road, in metres.
    /// </summary>
    private const float Sag = 0.8f, Lift = 0.06f;

    private const float Opacity = 0.6f, WarningOpacity = 0.85f;

    /// <summary>Metres of the way within which a bend is measured, and the radians by which it turns there in one that a sign announces.</summary>
    private const float BendLength = 12, LeastBend = 0.6f;

    /// <summary>Metres ahead from which on the line gets wider, and the share for each further one: what is near hides behind the vehicle.</summary>
    private const float WidensFrom = 15, Widening = 0.025f;

    /// <summary>Metres a second squared that the tyres hold in a bend, and with which a driver brakes for it.</summary>
    private const float Grip = 8, Braking = 6;

    /// <summary>Edges on each side over which the way is evened out, since it jumps from lane to lane.</summary>
    private const int Smoothing = 4;

    private readonly List<Vector3> edges = [], smooth = [];

    public required Colour Colour { get; init; }

    /// <summary>The next sharp bend, turned to where the way leads out of it.</summary>
    public Standpoint? NextBend { get; private set; }

    /// <summary>Paints the way, red where somebody is too fast for the next bend.</summary>
    /// <param name="shift">Metres to the right.</param>
    /// <param name="speed">Of whoever follows it, in metres a second.</param>
    public void SetPositions(IReadOnlyList<Vector3> path, float width, float shift, float speed)
    {
        Resize(0);
        FindEdges(path);
        Smooth();
        var road = MissionLayers.Land(World.Layers);
        const int half = (int)(BendLength / 2 / Spacing);
        // Backwards, since each bend is announced before it.
        float safe = float.PositiveInfinity, sharpest = 0;
        NextBend = null;
        var points = Resize(smooth.Count);
        for (int i = smooth.Count - 1; i >= 0; i--)
        {
            var place = smooth[i];
            var ahead = smooth[Math.Min(i + 1, smooth.Count - 1)] - smooth[Math.Max(i - 1, 0)];
            var into = place - smooth[Math.Max(i - half, 0)];
            float degrees = i < half || i + half >= smooth.Count ? 0 : Vectors.SignedAngle(into.Flat(), (smooth[i + half] - place).Flat(), Vector3.UnitY);
            float turn = float.DegreesToRadians(MathF.Abs(degrees));
            safe = MathF.Min(MathF.Sqrt(safe * safe + 2 * Braking * Spacing), MathF.Sqrt(Grip * BendLength / 2 / MathF.Max(turn, 0.01f)));
            if (turn < LeastBend) sharpest = 0;
            else if (turn > sharpest) (sharpest, NextBend) = (turn, BendSign.At(place, into, degrees));
            bool isWarning = speed > safe;
            float along = i * Spacing, opacity = (isWarning ? WarningOpacity : Opacity) * MathF.Min(along / FadeIn, (Reach - along) / FadeOut).Clamp01();
            var colour = isWarning ? Palette.Red : Colour;
            var light = new City.Plan.PaintColour(colour.Red / 255f, colour.Green / 255f, colour.Blue / 255f).Light;
            place += Vector3.Cross(Vector3.UnitY, ahead).Unit() * shift;
            var ground = World.Physics.Ray(place + Vector3.UnitY * Sag, -Vector3.UnitY, Sag * 2, road);
            float shown = width * (1 + MathF.Max(0, along - WidensFrom) * Widening);
            points[i] = new((ground.Found ? ground.Point : place) + Vector3.UnitY * Lift, shown, new(light.X, light.Y, light.Z, opacity),
                ground.Found ? ground.Normal : Vector3.UnitY);
        }
    }

    /// <summary>Divides the beginning of a way evenly.</summary>
    private void FindEdges(IReadOnlyList<Vector3> path)
    {
        edges.Clear();
        float left = Spacing / 2;
        for (int i = 1; i < path.Count && edges.Count * Spacing < Reach; i++)
        {
            float length = Vector3.Distance(path[i - 1], path[i]);
            for (; left < length; left += Spacing) edges.Add(Vector3.Lerp(path[i - 1], path[i], left / length));
            left -= length;
        }
    }

    private void Smooth()
    {
        smooth.Clear();
        for (int i = 0; i < edges.Count; i++)
        {
            // The ends stay where they are.
            int reach = Math.Min(Smoothing, Math.Min(i, edges.Count - 1 - i));
            var sum = edges[i];
            for (int k = 1; k <= reach; k++) sum += edges[i - k] + edges[i + k];
            smooth.Add(sum / (2 * reach + 1));
        }
    }
}
