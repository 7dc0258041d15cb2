using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>Owns the police helicopters, and spawns one over the roofs when the police ask for it.</summary>
[Singleton]
public sealed class SmartHelicopterManager : HoverHunterManager, IPolicemanHolder
{
    /// <summary>
    /// Height above the hero and the road at which one appears, in metres, and by which the next one is raised where a house stands in the way.
    /// </summary>
    private const float HelicopterHeightAbovePlayer = 30, Raise = 4;

    /// <summary>
    /// Distance to the hero from where on its noise may begin or end, and the one at which nobody makes it out any more, in metres.
    /// </summary>
    private const float LeastDistance = 70, OutOfSight = 400, OffRoadDistance = 130;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    private float additionalHeightOffset;

    PoliceBranch IPolicemanHolder.Branch => PoliceBranch.Helicopters;

    protected override MapIconType MapIcon => MapIconType.PoliceHelicopter;

    protected override string BrawlAction(VehicleStatus status) => "Brawl/PoliceHelicopter";

    private CityRoofs Roofs => World.Scenes.FindComponent<CityRoofs>() ?? new() { Heights = new() };

    /// <summary>The side of a fleeing hero's way on which no other helicopter flies.</summary>
    private int FreeSide
    {
        get
        {
            foreach (var other in Held)
                if (other.Autopilot is HelicopterAutopilotController { Side: 1 }) return -1;
            return 1;
        }
    }

    public bool MakePolicemanActive(int id) => false;

    protected override HoverAutopilotController NewAutopilot(VehicleContainer vehicle, NPCWeaponConfig? config)
        => new HelicopterAutopilotController(vehicle, config, Player, Shooting, Marksmanship, policeManager, Roofs) { Side = FreeSide };

    protected override void OnFrame()
    {
        SpawnHelicopter();
        RemoveOld();
        // Its shots come from above the picture.
        foreach (var hunter in Held)
            if (hunter.Autopilot is HelicopterAutopilotController { IsFiring: true }) Mark(hunter, isAiming: true);
        if (policeManager.CurrentCriminalStars() > 0) ShowOnMap();
    }

    protected override bool IsLeftBehind(HoverHunter vehicle)
    {
        if (policeManager.CurrentCriminalStars() >= HelicopterAutopilotController.CriminalStarsCount) return false;
        float distance = Vector3.Distance(vehicle.Transform.Position, Player.GetPlayerPosition());
        return distance > OutOfSight || (distance > LeastDistance && !IsSeen(vehicle));
    }

    private void SpawnHelicopter()
    {
        if (roadManager.GetCountRoadPoints(RoadMapType.CAR) == 0 || !policeManager.NeedSpawnPoliceHelicopter(out var kind)) return;
        var hero = Player.GetPlayerPosition();
        // Where no road is near, it comes from anywhere.
        var place = roadManager.GetGroundedVehicleMap().TryGetRandomActiveMovePointWithSpawn(out var road) && IsFair(road!.Point) ? road.Point
            : hero + VelmorUtils.RandomPointOnCircleEdge(OffRoadDistance, World.Random);
        place = place.WithY(MathF.Max(place.Y, hero.Y) + HelicopterHeightAbovePlayer + additionalHeightOffset);
        var status = TrySpawn(kind, place, out bool isBlocked);
        additionalHeightOffset = isBlocked ? additionalHeightOffset + Raise : 0;
        if (status != null) Facts.SendEvent(new HelicopterSpawnedContainer(status.VehicleID, IsPolice: true));

        bool IsFair(Vector3 point) => Vector3.Distance(point, hero) is > LeastDistance and < OutOfSight;
    }
}
