using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>Decides whether the police see a crime, or the hero.</summary>
internal sealed class Witnesses(World world, PoliceForces forces) : ISubBean
{
    /// <summary>Seconds between two sight rays of one constable.</summary>
    private const float RaycastCooldown = 1;

    /// <summary>Metres within which those who give chase find him behind whatever he hides, and the height of their eyes and his.</summary>
    private const float HearingRadius = 8, EyeHeight = 1.6f;

    [Inject] private IPlayerManager playerManager = null!;

    private readonly Dictionary<int, double> raycastCooldownsById = [];

    /// <summary>
    /// Whether a constable notices a crime. Those nearby hear it through a wall; the farther ones have to see him, unless they are looking for him
    /// already.
    /// </summary>
    public bool IsNearCops(Vector3 crime, bool isWanted)
    {
        foreach (var cop in forces.Find(onlyDetectors: false))
        {
            float distance = Vector3.Distance(cop.Position, crime);
            if (distance > PoliceManager.NearCopsRadius) continue;
            if (isWanted || distance < PoliceManager.NearCopsRadius / 2 || PlayerInCopSight(cop, crime)) return true;
        }
        return false;
    }

    /// <summary>Whether one of those who give chase is near and sees him. Walls hide him, but not from somebody who is about to come round them.</summary>
    public bool IsSpotted(Vector3 hero)
    {
        foreach (var cop in forces.Find(onlyDetectors: true))
        {
            float distance = Vector3.Distance(cop.Position, hero);
            if (distance < HearingRadius || (distance < PoliceManager.NearCopsRadius && !IsHidden(cop.Position, hero))) return true;
        }
        return false;
    }

    private bool IsHidden(Vector3 cop, Vector3 hero)
        => world.Physics.IsBlocked(cop + Vector3.UnitY * EyeHeight, hero + Vector3.UnitY * EyeHeight, MissionLayers.FixedGround(world.Layers));

    private bool PlayerInCopSight(in Policeman cop, Vector3 crime)
    {
        foreach (var (id, time) in raycastCooldownsById)
            if (world.Clock.Now - time > RaycastCooldown) raycastCooldownsById.Remove(id);
        if (!raycastCooldownsById.TryAdd(cop.ID, world.Clock.Now)) return false;

        var playerSearchLayerMask = MissionLayers.Cover(world.Layers) | world.Layers.Mask(MissionLayers.Player);
        var hit = world.Physics.Ray(cop.Position + Vector3.UnitY, (crime - cop.Position).Unit(), PoliceManager.NearCopsRadius, playerSearchLayerMask);
        int seen = RuntimeIDUtils.OwnerOf(hit.Collider);
        return seen != RuntimeIDUtils.UndefinedID && (seen == playerManager.GetPlayerID() || playerManager.IsCarIDPlayer(seen));
    }
}
