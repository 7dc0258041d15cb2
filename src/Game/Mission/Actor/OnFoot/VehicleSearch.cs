using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Finds the vehicle in front of the hero.</summary>
public sealed class VehicleSearch(LayerMask sourcesLayer) : ISubBean
{
    /// <summary>Degrees by which he must face another vehicle more than the last one found, at which the sign points, or a passing car would come between.</summary>
    private const float Advantage = 30;

    /// <summary>The same for a vehicle of his quest: it comes first, also when he has fallen off it and faces another.</summary>
    private const float QuestAdvantage = 360;

    /// <summary>The same for the one that he has walked up to.</summary>
    private const float MeantAdvantage = 270;

    /// <summary>
    /// The same for an empty one at which he stands, and the metres from him to its hull: whoever has just got out of it gets in again, whatever stands
    /// before his eyes.
    /// </summary>
    private const float AtHandAdvantage = 300, AtHand = 1.2f;

    /// <summary>The same for an empty one over one that he would have to steal from its driver.</summary>
    private const float EmptyAdvantage = 45;

    /// <summary>The same for anything else over a bicycle, if he stands at both: among policemen nobody wants to pedal.</summary>
    private const float BicycleHandicap = 80;

    /// <summary>Metres that he has to go before he means what he walks up to, and not the one at which the sign points.</summary>
    private const float LeastWay = 0.3f;

    /// <summary>Speed in metres a second from which on a vehicle passes by.</summary>
    private const float PassingSpeed = 1.5f;

    /// <summary>Height above his soles of what he walks up to, in metres.</summary>
    private const float LookHeight = 0.8f;

    /// <summary>Height above its wheels at which a vehicle is looked for, in metres.</summary>
    private const float VehicleHeight = 1;

    /// <summary>Height in metres above the ground up to which he climbs over what stands before a vehicle, and how far to either side he steps round it.</summary>
    private const float ClimbHeight = 1.05f, StepAside = 1.2f;

    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;

    /// <summary>Results of the overlap query. It is large, since people and props are found too and must not crowd the vehicles out.</summary>
    private readonly Collider[] vehicleColliders = new Collider[256];

    /// <summary>The empty vehicles at which he stands.</summary>
    private readonly List<int> atHand = [];

    /// <summary>Where he stood when the sign began to point at what it does, and at the last search.</summary>
    private Vector3 foundFrom, searchedFrom;

    /// <summary>The vehicle of the last search, if that found one.</summary>
    public Transform? Found { get; private set; }

    /// <summary>Its id, or -1.</summary>
    public int FoundId { get; private set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>The record of its model.</summary>
    public VehicleInfo? FoundInfo { get; private set; }

    /// <summary>Whether the one at which the sign pointed drove out of reach before the key was down. Nobody means another one then.</summary>
    public bool HasDrivenOff { get; private set; }

    /// <summary>Whether he would have to steal it from its driver.</summary>
    public bool IsFoundDriven => FindManager(FoundId)?.HasDriver(FoundId) == true && !questVehicleAdapter.IsIDQuestVehicle(FoundId);

    /// <summary>
    /// Finds the vehicle within a radius that he has walked up to, or else the one that he faces most, and returns its id, or -1. The one of the last
    /// search, those of his quest and empty ones have an advantage.
    /// </summary>
    /// <param name="body">Where he stands and how he faces.</param>
    /// <param name="radius">Metres.</param>
    /// <param name="keepsLast">Whether the one of the last search is found again, however he has turned since, as long as it is in reach.</param>
    public int Find(Transform body, float radius, bool keepsLast = false)
    {
        (searchedFrom, HasDrivenOff) = (body.Position, false);
        var (physics, walls, last) = (body.Object.World.Physics, body.Object.World.Layers.Mask(MissionLayers.Default), Found);
        var eye = body.Position + Vector3.UnitY * LookHeight;
        bool hasWalked = last != null && Vector3.Distance(body.Position, foundFrom) > LeastWay;
        int meant = last == null || hasWalked ? FindAhead(body, eye, radius) : RuntimeIDUtils.UndefinedID;
        bool isAtCar = NoteAtHand(body), meansBicycle = isAtCar && atHand.Contains(meant) && IsBicycle(meant);
        int count = physics.Overlap(Probe.Sphere(body.Position, radius), new(sourcesLayer, WithTriggers: true), vehicleColliders);
        int found = RuntimeIDUtils.UndefinedID;
        float smallest = 180;
        bool isLastHere = false;
        Transform? best = null;
        for (int i = 0; i < count; i++)
        {
            int id = RuntimeIDUtils.OwnerOf(vehicleColliders[i]);
            if (FindManager(id) is not { } manager || !manager.IsPlayerCanGetInVehicle(id)) continue;
            var vehicle = vehicleColliders[i].Transform;
            isLastHere |= vehicle == last;
            if (physics.IsBlocked(eye, vehicle.Position + Vector3.UnitY * VehicleHeight, walls)) continue;
            bool isAtHand = atHand.Contains(id);
            if (!isAtHand && IsFencedOff(body, vehicle)) continue;
            if (keepsLast && vehicle == last && meant == RuntimeIDUtils.UndefinedID) return id;
            float angle = Vectors.Angle(body.Forward, vehicle.Position - body.Position) - (vehicle == last ? Advantage : 0)
                - (questVehicleAdapter.IsIDQuestVehicle(id) ? QuestAdvantage : 0) - (manager.HasDriver(id) ? 0 : EmptyAdvantage)
                - (id == meant || (meansBicycle && isAtHand) ? MeantAdvantage : 0) - (isAtHand && !hasWalked ? AtHandAdvantage : 0)
                + (isAtHand && isAtCar && IsBicycle(id) ? BicycleHandicap : 0);
            if (angle <= smallest) (found, smallest, best) = (id, angle, vehicle);
        }
        HasDrivenOff = keepsLast && last != null && !isLastHere && meant == RuntimeIDUtils.UndefinedID && IsPassing(last);
        return HasDrivenOff ? RuntimeIDUtils.UndefinedID : Choose(found, best);

        int Choose(int id, Transform? vehicle)
        {
            if (vehicle != last) foundFrom = body.Position;
            (Found, FoundId) = (vehicle, id);
            FoundInfo = FindManager(id)?.FindInfo(id);
            return id;
        }
    }

    /// <summary>Whether he may have walked up to another vehicle since the last search found one.</summary>
    public bool IsOutdated(Transform body) => Found != null && Vector3.Distance(body.Position, searchedFrom) > LeastWay;

    /// <summary>Forgets the last search: he has been elsewhere since.</summary>
    public void Forget() => (Found, FoundId) = (null, RuntimeIDUtils.UndefinedID);

    /// <summary>Whether a vehicle drives past.</summary>
    public static bool IsPassing(Transform vehicle) => vehicle.Object.FindUpwards<Body>()?.Velocity.Length() > PassingSpeed;

    /// <summary>Whether a hedge or fence is in between, round which he would have to go a long way.</summary>
    private static bool IsFencedOff(Transform body, Transform vehicle)
    {
        var world = body.Object.World;
        var fences = world.Layers.Mask(MissionLayers.Furniture, MissionLayers.Thin, MissionLayers.Prop);
        Vector3 up = Vector3.UnitY * ClimbHeight, from = body.Position + up, to = vehicle.Position + up;
        var aside = Vector3.Cross(Vector3.UnitY, (to - from).Flat().Unit()) * StepAside;
        return world.Physics.IsBlocked(from, to, fences) && world.Physics.IsBlocked(from + aside, to, fences)
            && world.Physics.IsBlocked(from - aside, to, fences);
    }

    /// <summary>The vehicle that he has walked up to, or -1.</summary>
    private int FindAhead(Transform body, Vector3 eye, float radius)
    {
        var ahead = body.Object.World.Physics.Ray(eye, body.Forward, radius, new(sourcesLayer, WithTriggers: true, Except: body.Object));
        return ahead.Found && RuntimeIDUtils.OwnerOf(ahead.Collider!) is var id && FindManager(id)?.IsPlayerCanGetInVehicle(id) == true
            && !IsPassing(ahead.Collider!.Transform) ? id : RuntimeIDUtils.UndefinedID;
    }

    /// <summary>Notes the empty vehicles at which he stands, and answers whether one of them is more than a bicycle.</summary>
    private bool NoteAtHand(Transform body)
    {
        atHand.Clear();
        bool isAtCar = false;
        int count = body.Object.World.Physics.Overlap(Probe.Sphere(body.Position + Vector3.UnitY * LookHeight, AtHand), new(sourcesLayer, WithTriggers: true),
            vehicleColliders);
        for (int i = 0; i < count; i++)
        {
            int id = RuntimeIDUtils.OwnerOf(vehicleColliders[i]);
            if (FindManager(id) is not { } manager || manager.HasDriver(id) || !manager.IsPlayerCanGetInVehicle(id)) continue;
            atHand.Add(id);
            isAtCar |= !IsBicycle(id);
        }
        return isAtCar;
    }

    private bool IsBicycle(int id) => FindManager(id)?.FindInfo(id) is { Prototype: VehiclePrototype.Bicycle };

    private IVehicleManager? FindManager(int id)
    {
        foreach (var manager in vehicleManagers)
            if (manager.IsContainsParentId(id)) return manager;
        return null;
    }
}
