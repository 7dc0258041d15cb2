/*
 * Restores armour through UsableKit, whose UseItem calls Apply: the gain is a share of the
 * maximum, whatever armour is left.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Equipment.Usables;

internal sealed class UsableArmor(InventoryManager inventory, ArmorKitInfo info) : UsableKit<ArmorKitInfo>(inventory, info, GameStatisticsType.UseArmorKit)
{
    protected override (float Current, float Max) Reserve => (PlayerManager.GetPlayerArmor(), PlayerManager.GetPlayerMaxArmor());

    protected override void Apply() => PlayerManager.AddArmor(Reserve.Max * Info.AddArmorPercent);
}
