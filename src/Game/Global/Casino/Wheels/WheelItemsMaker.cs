using Halyard.Engine.Maths;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Casino.Wheels;

/// <summary>Icon and number of a wheel's segment.</summary>
public readonly record struct WheelItemData(string Icon, int Count);

/// <summary>Draws the prize of one spin, and chooses the other segments of the wheel.</summary>
public sealed class WheelItemsMaker
{
    private const float MinimumRateFirstStep = 0.5f, MaximumRateFirstStep = 1;

    private readonly List<WheelReward> allRewards;
    private readonly RandomSource random;

    /// <summary>Number of segments from the table; the rest are copies that fill the wheel.</summary>
    private readonly int tableCount;

    public WheelItemsMaker(IEnumerable<WheelReward> table, int maxItems, RandomSource random)
    {
        this.random = random;
        allRewards = [.. table.OrderBy(reward => reward is not WheelHardReward).Take(maxItems)];
        tableCount = allRewards.Count;
        while (tableCount > 0 && allRewards.Count < maxItems) allRewards.Add(allRewards[random.Range(0, tableCount)]);
    }

    /// <param name="selectedItems">The recent choices, which are avoided while there is another candidate. The new one is added.</param>
    /// <returns>The prize's index in the painted list; -1 where nothing can be won.</returns>
    public int ChooseReward(List<int> selectedItems, int maxVariants, Predicate<string> isOwned, IReadOnlyCollection<string> hardRewardsGotten,
        out WheelReward? currentReward)
    {
        if (selectedItems.Count >= maxVariants) selectedItems.Clear();
        var table = allRewards.GetRange(0, tableCount).FindAll(reward => reward.Consumable || !isOwned(reward.Reward.RewardName.Name));
        currentReward = table.Find(reward => reward is WheelHardReward hard && !(hard.Consumable && hardRewardsGotten.Contains(hard.RewardID)));
        if (currentReward == null)
        {
            var candidates = Narrow(table, maxVariants);
            var fresh = candidates.FindAll(reward => !selectedItems.Contains(GetIndexByReward(reward)));
            currentReward = (fresh.Count > 0 ? fresh : candidates).Random(random);
            if (fresh.Count == 0)
            {
                selectedItems.Clear();
                return GetIndexByReward(currentReward);
            }
        }

        selectedItems.Add(GetIndexByReward(currentReward));
        return selectedItems[^1];
    }

    public WheelItemData[] GetItemsUi(Func<Reward, string> iconOf)
        => [.. allRewards.Select(entry => new WheelItemData(iconOf(entry.Reward), entry.Reward.Count))];

    public int GetIndexByReward(WheelReward? reward) => reward == null ? -1 : allRewards.IndexOf(reward);

    /// <summary>Removes entries: two draws take the rare prizes out, and chance takes more until few are left.</summary>
    private List<WheelReward> Narrow(List<WheelReward> table, int maxVariants)
    {
        float first = random.Range(MinimumRateFirstStep, MaximumRateFirstStep), second = random.Range(0, first);
        var candidates = table.FindAll(reward => reward.ChanceRate < first);
        for (int i = candidates.Count - 1; i >= 0 && candidates.Count > maxVariants; i--)
            if (candidates[i].ChanceRate >= second) candidates.RemoveAt(i);
        while (candidates.Count > maxVariants) candidates.RemoveAt(random.Range(0, candidates.Count));
        return candidates;
    }
}
