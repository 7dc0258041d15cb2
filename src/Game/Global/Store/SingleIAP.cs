using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Store;

public enum IAPViewTab { None = -1, Credits = 0, Gems = 100, Packages = 200, Donate = 300 }

/// <summary>How often and when a product can be bought; <see cref="None"/> means repeatedly.</summary>
public enum IAPGroupType { None = 0, OneTimeOffer = 100, FirstTimePurchase = 200, LevelReward = 300 }

public enum SpecialOfferType { Disabled = 0, GreenBg = 100, YellowBg = 200, BlueBg = 300 }

/// <summary>A product of the store. The record's name is its product id.</summary>
[Database("products", "InApps")]
public sealed class SingleIAP : ContentInfo, ITitled
{
    public string Id => GetName();
    public required string NameKey { get; init; }

    /// <summary>Name of an icon.</summary>
    [SelectiveString(KeyLists.Icons)]
    public required string ContentSprite { get; init; }

    public required IAPViewTab ViewTab { get; init; }
    public IAPGroupType GroupType { get; init; }
    public SpecialOfferType SpecialOffer { get; init; }
    public string SpecialOfferText { get; init; } = "";

    /// <summary>Whether it is marked as the best price.</summary>
    public bool IsRecommend { get; init; }

    /// <summary>Duration of a timed offer in hours; 0 for no limit.</summary>
    public float AvailableHours { get; init; }

    public TimeSpan AvailableTime => TimeSpan.FromHours(AvailableHours);

    /// <summary>A product that has to be bought before this one-time offer is listed.</summary>
    public Key<SingleIAP> RequiredIAP { get; init; }

    public required Reward[] RewardList { get; init; }
    public int VipBonusPercent { get; init; }
    public required string AnalyticId { get; init; }

    /// <summary>The price that the local store shows, and does not take.</summary>
    public required float TrialPrice { get; init; }

    public string TitleKey => NameKey;
    public string DescriptionKey => "";
}
