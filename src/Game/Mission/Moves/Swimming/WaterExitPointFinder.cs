using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>A ledge where a swimmer can climb out.</summary>
/// <param name="Edge">Where he takes hold.</param>
/// <param name="Inward">Level, from the water onto the ledge.</param>
/// <param name="Point">Where he will stand.</param>
internal readonly record struct WaterExit(Vector3 Edge, Vector3 Inward, Vector3 Point);

/// <summary>Finds a ledge before a swimmer that is low enough to climb, or a ladder, and that has room to stand on.</summary>
internal sealed class WaterExitPointFinder(Transform human, QueryFilter mask, QuayLadder[] ladders)
{
    private const float MaxHeightOverWaterExit = 1, GroundCastRadius = 0.25f, CorrectionExitOffset = 0.2f;
    private const float CheckExitCastHeight = 1.5f, CorrectionOffsetStandCapsule = 0.3f;

    /// <summary>Metres ahead at which he looks for a ledge; his own length keeps his middle 0.9 from a wall.</summary>
    private const float NearOffset = 1.1f, FarOffset = 1.6f;

    /// <summary>Metres of slack, so that a ledge of exactly the greatest height counts.</summary>
    private const float Slack = 0.05f;

    private const float LeastLevelness = 0.7f;

    /// <summary>Metres within which he takes hold of a ladder, and from its top to where he will stand, which is beyond the coping.</summary>
    private const float LadderReach = 1.9f, BeyondLadder = 0.85f;

    public bool CheckExitOverWater(float waterHeight, out WaterExit exit)
        => Check(waterHeight, NearOffset, out exit) || Check(waterHeight, FarOffset, out exit) || CheckLadders(out exit);

    private bool CheckLadders(out WaterExit exit)
    {
        exit = default;
        foreach (var ladder in ladders)
        {
            if ((ladder.Edge - human.Position).Flat().Length() > LadderReach || Vector3.Dot(human.Forward, ladder.Inwards) <= 0) continue;
            var above = ladder.Edge + ladder.Inwards * BeyondLadder + Vector3.UnitY * CheckExitCastHeight;
            var stand = human.Object.World.Physics.Ray(above, -Vector3.UnitY, 2 * CheckExitCastHeight, mask);
            exit = new(ladder.Edge, ladder.Inwards, stand.Point);
            return stand.Found && HasRoom(stand.Point);
        }
        return false;
    }

    private bool Check(float waterHeight, float forwardOffset, out WaterExit exit)
    {
        const float over = MaxHeightOverWaterExit + GroundCastRadius + Slack;
        exit = default;
        var physics = human.Object.World.Physics;
        Vector3 up = Vector3.UnitY, ahead = human.Forward, surface = human.Position.WithY(waterHeight), above = surface + up * over;
        if (physics.Sweep(Probe.Sphere(surface, GroundCastRadius), up, over, mask).Found) return false;
        if (physics.Sweep(Probe.Sphere(above, GroundCastRadius), ahead, forwardOffset, mask).Found) return false;
        var top = physics.Ray(above + ahead * forwardOffset, -up, over, mask);
        if (!top.Found || top.Normal.Y < LeastLevelness) return false;

        var wall = physics.Ray(surface.WithY(top.Point.Y - Slack), ahead, forwardOffset, mask);
        var (edge, inward) = wall.Found && wall.Normal.Y < LeastLevelness ? (wall.Point, -wall.Normal.Flat().Unit()) : (top.Point - ahead * Slack, ahead);
        var stand = physics.Ray((edge + inward * (GroundCastRadius + CorrectionExitOffset)).WithY(above.Y), -up, over, mask);
        // A narrow wall has nothing further in.
        exit = new(edge, inward, stand.Found ? stand.Point : top.Point);
        return HasRoom(exit.Point);
    }

    private bool HasRoom(Vector3 point)
    {
        var up = Vector3.UnitY;
        return !human.Object.World.Physics.Touches(
            Probe.Capsule(point + up * (CorrectionOffsetStandCapsule + Slack), point + up * CheckExitCastHeight, GroundCastRadius), mask);
    }
}
