using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Preference.ChangeSets;

/// <summary>Money and gems that are owed to the player, saved under two keys until they are paid.</summary>
internal sealed class Payout(string moneyKey, string gemsKey) : ISubBean
{
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IMenuRewardView menuRewardView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    public bool IsDue => Money != 0 || Gems != 0;

    private int Money => preferenceManager.LoadValue(moneyKey, 0);
    private int Gems => preferenceManager.LoadValue(gemsKey, 0);

    /// <summary>Pays the amounts once, however often it is called, and shows them in the menu's pop-up.</summary>
    public void GiveRewards(string titleKey)
    {
        if (!IsDue) return;
        List<Reward> rewards = [new(new(CurrencyInfo.Money), Money), new(new(CurrencyInfo.Gems), Gems)];
        rewards.RemoveAll(reward => reward.Count <= 0);
        var items = new List<RewardItem>();
        storageManager.GetUIRewardItems(rewards, items);
        preferenceManager.SaveValue(moneyKey, 0);
        preferenceManager.SaveValue(gemsKey, 0);
        foreach (var reward in rewards) storageManager.GiveReward(reward);
        menuRewardView.Open(items, localizationManager.Translate(titleKey));
    }
}
