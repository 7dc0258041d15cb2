/*
 * Restores stamina through UsableKit, which decides when a kit may be used and spends it before
 * Apply.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;

namespace Halyard.Game.Mission.Equipment.Usables;

internal sealed class UsableStaminaKit(InventoryManager inventory, StaminaKitInfo info)
    : UsableKit<StaminaKitInfo>(inventory, info, GameStatisticsType.UseStaminaKit)
{
    protected override (float Current, float Max) Reserve => (PlayerManager.GetPlayerStamina(), PlayerManager.GetPlayerMaxStamina());

    /// <summary>
    /// The player's stat is added to the kit's share: 0.5 and 0.1 of 100 points give 60.
    /// </summary>
    protected override void Apply()
        => PlayerManager.AddStamina(Reserve.Max * (Info.RestoreStaminaPercent + StatsManager.GetStatValue(StatTypes.StaminaKitPower)));
}
