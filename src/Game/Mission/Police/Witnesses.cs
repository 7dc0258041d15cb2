using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Police;

/// <summary>Decides whether the police see a crime, or the hero.</summary>
internal sealed class Witnesses(World world, PoliceForces forces) : ISubBean
{
    /// <summary>Seconds between two sight rays of one constable.</summary>
    private const float RaycastCooldown = 1;

    /// <summary>Metres within which those who give chase find him behind whatever he hides, and the height of their eyes and his.</summary>
    private const float HearingRadius = 8, EyeHeight = 1.6f;

    /// <summary>
    /// Seconds for which they have to see somebody who was out of their sight before they know him again, at the edge of it; from no star to five.
    /// </summary>
    private static readonly float[] SecondLook = [0, 5, 5, 3, 2, 1];

    /// <summary>Seconds out of their sight after which that holds in full; for a single star, and for two at the wheel, a good corner is enough.</summary>
    private static readonly float[] Forgetting = [0, 1, 2, 2, 2, 2];

    /// <summary>Metres within which a single look is enough.</summary>
    private const float FaceDistance = 12;

    /// <summary>Metres within which the player can tell a uniform, or a police car, from others.</summary>
    private const float Recognition = 80;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private readonly Dictionary<int, double> raycastCooldownsById = [];

    /// <summary>How sure they are that it is he whom they see: 1 is certain.</summary>
    private float familiarity;

    /// <summary>Number of those who look for the hero whom the player has before his eyes.</summary>
    public int InPicture => forces.Find(onlyDetectors: true).Count(IsInPicture);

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

    /// <summary>
    /// Whether one of those who give chase is near and sees him. Walls hide him, but not from somebody who is about to come round them. Whoever has been out
    /// of their sight for a moment has to be looked at for longer.
    /// </summary>
    /// <param name="hero">Where he is.</param>
    /// <param name="isNew">Whether they have not met him yet, so that nobody can mistake him for another.</param>
    /// <param name="stars">How eagerly they look.</param>
    /// <param name="seconds">Time since they last looked.</param>
    /// <param name="follows">Metres within which they keep seeing somebody whom they have not lost yet.</param>
    /// <param name="isInTheOpen">Whether from so far they also find him anew.</param>
    public bool IsSpotted(Vector3 hero, bool isNew, int stars, float seconds, float follows, bool isInTheOpen)
    {
        float reach = isInTheOpen || (!isNew && familiarity >= 1) ? follows : MathF.Min(follows, PoliceManager.NearCopsRadius), nearest = reach;
        foreach (var cop in forces.Find(onlyDetectors: true))
        {
            float distance = Vector3.Distance(cop.Position, hero);
            if (distance < nearest && (distance < HearingRadius || !IsHidden(cop.Position, hero))) nearest = distance;
        }

        bool isSeen = nearest < reach;
        float look = SecondLook[stars] * (nearest - FaceDistance) / (PoliceManager.NearCopsRadius - FaceDistance);
        if (!isSeen) familiarity = MathF.Max(0, familiarity - seconds / ForgettingAt(stars));
        else familiarity = isNew || familiarity >= 1 || look <= seconds ? 1 : MathF.Min(1, familiarity + seconds / look);
        return isSeen && familiarity >= 1;
    }

    /// <summary>Whether any of those who look for the hero sees a place from so near.</summary>
    public bool Overlook(Vector3 place, float distance)
    {
        foreach (var cop in forces.Find(onlyDetectors: true))
            if (Vector3.Distance(cop.Position, place) < distance && !IsHidden(cop.Position, place)) return true;
        return false;
    }

    private float ForgettingAt(int stars) => Forgetting[stars == 2 && playerManager.IsPlayerCarDrive() ? 1 : stars];

    private bool IsHidden(Vector3 cop, Vector3 hero)
        => world.Physics.IsBlocked(cop + Vector3.UnitY * EyeHeight, hero + Vector3.UnitY * EyeHeight, MissionLayers.FixedGround(world.Layers));

    private bool IsInPicture(Policeman cop)
    {
        var chest = cop.Position + 1.2f * Vector3.UnitY;
        return Vector3.Distance(cop.Position, playerManager.GetPlayerPosition()) < Recognition
            && cameraManager.WorldToViewportPoint(chest) is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 }
            && !world.Physics.IsBlocked(cameraManager.GetGameCameraPosition(), chest, MissionLayers.FixedGround(world.Layers));
    }

    private bool PlayerInCopSight(in Policeman cop, Vector3 crime)
    {
        foreach (var (id, time) in raycastCooldownsById)
            if (world.Clock.Now - time > RaycastCooldown) raycastCooldownsById.Remove(id);
        if (!raycastCooldownsById.TryAdd(cop.ID, world.Clock.Now)) return false;

        var playerSearchLayerMask = MissionLayers.Cover(world.Layers) | world.Layers.Mask(MissionLayers.Player);
        var hit = world.Physics.Ray(cop.Position + Vector3.UnitY, (crime - cop.Position).Unit(), PoliceManager.NearCopsRadius, playerSearchLayerMask);
        int seen = RuntimeIDUtils.OwnerOf(hit.Collider);
        return seen != RuntimeIDUtils.UndefinedID && playerManager.IsHeroOrHisVehicle(seen);
    }
}
