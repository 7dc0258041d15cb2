using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Rewards;

public sealed class RewardManager : Component, IRewardManager
{
    private const string ExperienceKey = "ExperienceGained";
    private const AutoEquip Equips = AutoEquip.Weapons;

    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private IGameRewardUIController gameRewardUIController = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    public void ShowAndGiveReward(int rewardExp, IReadOnlyList<Reward> questRewards, string adsPlacement)
    {
        var given = storageManager.GiveRewards(questRewards, Equips);
        gameRewardView.Open(given);
        if (given.Any(item => item.IsPlural)) gameRewardUIController.SetRewardForDouble(questRewards, adsPlacement);
        if (rewardExp < 1) return;
        expManager.AddExperience(rewardExp);
        commonGameUIController.CreateInGameMessage(localizationManager.Translate(new LocalizationManager.String(ExperienceKey, [rewardExp])), MessageType.Experience);
    }

    public void GiveReward(IReadOnlyList<Reward> questRewards) => storageManager.GiveRewards(questRewards, Equips);

    public void CreateNoRewardMessage(string msg) => commonGameUIController.CreateInGameMessage(msg, MessageType.Item);

    public void ShowAndGiveQuickReward(IReadOnlyList<Reward> rewards)
    {
        foreach (var item in storageManager.GiveRewards(rewards, Equips))
            commonGameUIController.CreateInGameMessage($"+{item.Amount}", MessageType.Collect, item.Icon);
    }
}
