using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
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

    private const float Opacity = 0.6f;

    public required Colour Colour { get; init; }

    /// <param name="shift">Metres to the right.</param>
    public void SetPositions(IReadOnlyList<Vector3> path, float width, float shift)
    {
        Resize(0);
        var road = MissionLayers.Land(World.Layers);
        var light = new City.Plan.PaintColour(Colour.Red / 255f, Colour.Green / 255f, Colour.Blue / 255f).Light;
        float way = 0;
        for (int i = 1; i < path.Count && way < Reach; i++)
        {
            float length = Vector3.Distance(path[i - 1], path[i]);
            var aside = Vector3.Cross(Vector3.UnitY, path[i] - path[i - 1]).Unit() * shift;
            // No edge lies on a point itself, which rounds the corners.
            int edges = (int)MathF.Round(length / Spacing);
            for (int edge = 0; edge < edges; edge++)
            {
                float share = (edge + 0.5f) / edges, along = way + share * length;
                var place = Vector3.Lerp(path[i - 1], path[i], share) + aside;
                var ground = World.Physics.Ray(place + Vector3.UnitY * Sag, -Vector3.UnitY, Sag * 2, road);
                float opacity = Opacity * MathF.Min(along / FadeIn, (Reach - along) / FadeOut).Clamp01();
                Resize(Count + 1)[^1] = new((ground.Found ? ground.Point : place) + Vector3.UnitY * Lift, width,
                    new(light.X, light.Y, light.Z, opacity), ground.Found ? ground.Normal : Vector3.UnitY);
            }
            way += length;
        }
    }
}
