/*
 * Restores hit points of the driven vehicle through UsableKit, which asks IsNeeded before it reads
 * Reserve or calls Apply.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Equipment.Usables;

/// <summary>Repairs the vehicle that the hero drives, once it is damaged enough to be worth a kit.</summary>
internal sealed class UsableRepairKit(InventoryManager inventory, RepairKitInfo info)
    : UsableKit<RepairKitInfo>(inventory, info, GameStatisticsType.UseRepairKit)
{
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    /// <summary>
    /// Throws when nobody drives, so read it only after IsNeeded has found a driver.
    /// </summary>
    protected override (float Current, float Max) Reserve => (Driver!.GetVehicleHP(), Driver.GetVehicleMaxHP());

    /// <summary>
    /// With a maximum of 1000 and MinimalForUsePercent 0.9, a kit works only below 900, by key as
    /// well as automatically.
    /// </summary>
    protected override bool IsNeeded => Driver is { } driver && driver.CanRepairVehicle() && driver.IsVehicleInited() && driver.IsVehicleAlive()
        && Reserve.Current < Reserve.Max * Info.MinimalForUsePercent;

    private IPlayerActorWithVehicle? Driver => currentActorProcessor.IsCurrentActorHasVehicle(out var driver) ? driver : null;

    protected override void Apply() => Driver!.RepairVehicle(Reserve.Max * (Info.RepairPercent + StatsManager.GetStatValue(StatTypes.RepairKitPower)));
}
