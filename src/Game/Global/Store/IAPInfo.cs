using Halyard.Game.Content;

namespace Halyard.Game.Global.Store;

/// <summary>A product as the store offers it now.</summary>
public sealed class IAPInfo(SingleIAP product)
{
    public SingleIAP Product => product;
    public string Id => product.Id;
    public Reward FirstReward => product.RewardList[0];

    /// <summary>The store's price; null before the purchasing service has started.</summary>
    public string? Price { get; init; }

    /// <summary>End of a timed offer in local time, once it has started.</summary>
    public DateTime? ExpireTime { get; internal set; }
}
