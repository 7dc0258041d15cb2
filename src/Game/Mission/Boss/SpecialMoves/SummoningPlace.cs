using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Boss;

/// <summary>Finds free positions for summoned people, so that nobody appears within the boss, in a wall or in another.</summary>
internal static class SummoningPlace
{
    private const int Tries = 12;

    /// <summary>Degrees and metres between two tries.</summary>
    private const float Turn = 35, Farther = 0.25f;

    private const float Radius = 0.3f, Clearance = 0.4f;

    /// <summary>A free place on the ground, as near as can be; the middle itself where there is none.</summary>
    /// <param name="boss">He counts as an obstacle, too.</param>
    /// <param name="middle">At the height of the ground.</param>
    /// <param name="ahead">The level direction of the first try; the next ones lie to both sides of it.</param>
    /// <param name="distance">Metres to the first try.</param>
    public static Vector3 Near(BossPresenter boss, Vector3 middle, Vector3 ahead, float distance)
    {
        var (physics, layers) = (boss.World.Physics, boss.World.Layers);
        for (int i = 0; i < Tries; i++)
        {
            float turn = (i + 1) / 2 * (i % 2 == 0 ? Turn : -Turn);
            var place = middle + Vector3.Transform(ahead, Rotations.Yaw(turn)) * (distance + i * Farther);
            var ground = physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 2.5f, new(MissionLayers.Ground(layers)));
            if (!ground.Found || physics.IsBlocked(middle + Vector3.UnitY, ground.Point + Vector3.UnitY, new(MissionLayers.Ground(layers)))) continue;
            var body = Probe.Capsule(ground.Point + Vector3.UnitY * (Radius + Clearance), ground.Point + Vector3.UnitY * (Person.Height - Radius), Radius);
            if (!physics.Touches(body, new(MissionLayers.Obstacles(layers)))) return ground.Point;
        }

        return middle;
    }
}
