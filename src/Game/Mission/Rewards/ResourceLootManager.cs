/*
 * Turns one looted object into resources for the player. Loot reports the event, rolls the drops
 * of the preset, and then either says that the object is empty or grants the drops through the
 * reward manager and plays the effect at the place.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Vehicle.Neighbours;

namespace Halyard.Game.Mission.Rewards;

public sealed class ResourceLootManager : Component, IResourceLootManager
{
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ICraftManager craftManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    public void Loot(string source, string dropPreset, string effect, Vector3 position)
    {
        // Both events go out before the roll, so objects that turn out empty are counted too.
        analyticsManager.SendEvent(AnalyticsEventType.LootResourceObject, source);
        analyticsManager.SendEvent(AnalyticsEventType.FirstLootResourceObject, source);
        var drops = databaseManager.GetInfo<CraftResourcesDropPreset>(dropPreset).GetDropLoot(World.RandomFor(nameof(ResourceLootManager)));
        // A roll may hold entries of amount 0. Without this, a roll of nothing but zeros would
        // pass for loot and skip the message below.
        drops.RemoveAll(drop => drop.Amount == 0);
        if (drops.Count == 0)
        {
            rewardManager.CreateNoRewardMessage(localizationManager.Translate("ThisObjectIsEmpty"));
            // Leaves before the effect, so an empty object doesn't sparkle.
            return;
        }
        rewardManager.ShowAndGiveQuickReward(drops.ConvertAll(drop =>
            new Reward(new(drop.ResourceType), craftManager.GetResourceByStat(drop.Amount, drop.ResourceType))));
        var sparkle = new SimplePointVFXParameters(effect);
        sparkle.Set(position);
        vfxManager.EmitEffect(sparkle);
    }
}
