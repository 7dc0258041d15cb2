using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Holders;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>The base of the owners of helicopters and submarines that hunt the hero. They are spawned and removed out of his sight.</summary>
public abstract class HoverHunterManager : VehicleHolder<HoverHunter>
{
    private static readonly RangedInt CrewSize = new(1, 2);

    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private Marksmanship marksmanship = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IFactManager factManager = null!;

    protected IFactManager Facts => factManager;

    protected INPCShootManager Shooting => npcShootManager;

    protected Marksmanship Marksmanship => marksmanship;

    protected abstract MapIconType MapIcon { get; }

    /// <summary>
    /// Whether shots can hit its crew. Without its pilot it would fly and fire on by itself, and the police would send the next one.
    /// </summary>
    protected override bool CanHitCrew => false;

    protected override bool YieldsToPowers => false;

    public override void AddVehicleControl(VehicleStatus vehStatus)
        => Add(new(Depot, vehStatus, vehicle => NewAutopilot(vehicle, MountedGun.ArmMain(vehicle.Info, Depot.Database))));

    protected abstract HoverAutopilotController NewAutopilot(VehicleContainer vehicle, NPCWeaponConfig? config);

    protected override void Destroy(HoverHunter vehicle, bool isPlayerKill)
    {
        base.Destroy(vehicle, isPlayerKill);
        if (isPlayerKill) factManager.SendEvent(new VehicleDestroyedContainer(vehicle.Info.Kindred == Kindred.Police));
    }

    protected override void Step(HoverHunter vehicle) => vehicle.Autopilot.FixedUpdateProcess(useLowQualityUpdate: false);

    /// <summary>Brings one with its crew. None comes where it has no room, or would be seen to appear.</summary>
    /// <param name="isBlocked">Something is in the way there.</param>
    protected VehicleStatus? TrySpawn(CarForSpawn kind, Vector3 position, out bool isBlocked)
    {
        var info = Depot.Database.GetInfo(kind.VehicleName);
        isBlocked = false;
        if (!Depot.CanMake(info) || cameraManager.Sees(position)) return null;
        var rotation = Rotations.Look((Player.GetPlayerPosition() - position).Flat());
        isBlocked = !VehicleUtils.HasRoom(info, position, rotation);
        if (isBlocked) return null;
        var status = Depot.CreateManned(info, position, rotation, kind.GetRandomNpcNames(CrewSize, World.Random));
        AddVehicleControl(status);
        return status;
    }

    /// <summary>Takes one a frame away from where nobody would miss it.</summary>
    protected void RemoveOld()
    {
        foreach (var hunter in Held)
        {
            if (!MayVanish(hunter, IsLeftBehind(hunter))) continue;
            Remove(hunter);
            return;
        }
    }

    protected abstract bool IsLeftBehind(HoverHunter vehicle);

    protected bool IsSeen(HoverHunter vehicle) => cameraManager.Sees(vehicle.Transform.Position);

    /// <summary>Marks one on the screen as an enemy for this frame. Beyond the edge of the picture an arrow leads to it.</summary>
    protected void Mark(HoverHunter hunter, bool isAiming)
    {
        targetMarkManager.SetTarget(TargetMarkType.EnemyTarget, hunter.ID, hunter.Transform.ShownPosition, Vector3.UnitY * hunter.Info.VehicleDimensions.Y);
        targetMarkManager.SetAlarm(hunter.ID, isAiming ? Dye.Red : null);
        targetMarkManager.UpdateHealthBar(hunter.ID, hunter.Status.CurrentHealth / hunter.Status.MaxHealth);
    }

    protected void ShowOnMap()
    {
        foreach (var hunter in Held) mapManager.SetMapIcon(hunter.ID, MapIcon, hunter.Transform.Position, Quaternion.Identity);
    }
}
