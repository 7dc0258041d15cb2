using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Casino.Wheels;

/// <summary>Grants the prize of a wheel, plain or doubled.</summary>
public sealed class Rewarder : ISubBean
{
    private const AutoEquip Equips = AutoEquip.Weapons | AutoEquip.Clothes | AutoEquip.Sets;

    [Inject] private readonly IStorageManager storageManager = null!;
    [Inject] private readonly IDatabaseManager databaseManager = null!;

    /// <summary>Whether a prize can be doubled. One that is owned only once can't, unless the table names a bonus for it.</summary>
    public bool CanDouble(WheelReward prize) => IsMultiplied(prize) || prize.DoubleReward.Count > 0;

    /// <returns>What was really given, for the pop-up.</returns>
    public IReadOnlyList<RewardItem> GetRewardsList(WheelReward currentReward, bool hasDouble)
    {
        var prize = currentReward.Reward;
        int times = hasDouble ? 2 : 1;
        List<Reward> rewards = [IsMultiplied(currentReward) ? prize with { Count = prize.Count * times } : prize];
        if (hasDouble && !IsMultiplied(currentReward) && currentReward.DoubleReward.Count > 0) rewards.Add(currentReward.DoubleReward);
        var given = storageManager.GiveRewards(rewards, Equips);
        if (databaseManager.GetInfo(prize.RewardName) is RangeWeaponInfo { AmmoType.IsNone: false } gun)
            storageManager.ChangeItemCount(gun.AmmoType.Name, currentReward.AmmoCount * times, false);
        return given;
    }

    private bool IsMultiplied(WheelReward prize)
        => databaseManager.GetInfo(prize.Reward.RewardName) is var info && RewardConvertor.IsCounted(info)
            && info is not ShopItemInfo { OwnershipType: OwnershipType.Rent };
}
