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

    /// <summary>Degrees between two tries, which never fall together.</summary>
    private const float Turn = 137.5f;

    private const float Radius = 0.3f, Clearance = 0.4f;

    /// <summary>A free place on the ground, as near as can be; the middle itself where there is none.</summary>
    /// <param name="boss">He counts as an obstacle, too.</param>
    /// <param name="middle">At the height of the ground.</param>
    /// <param name="distance">Metres from there to the first try.</param>
    public static Vector3 Near(BossPresenter boss, Vector3 middle, float distance)
    {
        var (physics, layers) = (boss.World.Physics, boss.World.Layers);
        float first = boss.World.Random.Range(0f, 360);
        for (int i = 0; i < Tries; i++)
        {
            var place = middle + Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(first + i * Turn)) * (distance + i * 0.25f);
            var ground = physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 2.5f, new(MissionLayers.Ground(layers)));
            if (!ground.Found || physics.IsBlocked(middle + Vector3.UnitY, ground.Point + Vector3.UnitY, new(MissionLayers.Ground(layers)))) continue;
            var body = Probe.Capsule(ground.Point + Vector3.UnitY * (Radius + Clearance), ground.Point + Vector3.UnitY * (Person.Height - Radius), Radius);
            if (!physics.Touches(body, new(MissionLayers.Obstacles(layers)))) return ground.Point;
        }

        return middle;
    }
}
