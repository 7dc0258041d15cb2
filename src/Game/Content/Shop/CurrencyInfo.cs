namespace Halyard.Game.Content;

/// <summary>Something that is counted and paid with.</summary>
[Database("currencies", "Currency", Order = 4)]
public sealed class CurrencyInfo : ContentInfo, ITitled
{
    /// <summary>Its sign, beside amounts.</summary>
    public string Icon { get; init; } = "";

    /// <summary>Its picture among rewards; without one, the sign stands there too.</summary>
    public string RewardIcon { get => field != "" ? field : Icon; init; } = "";

    public const string Money = "Currency/Money";
    public const string Gems = "Currency/Gems";
    public const string SkillPoints = "Currency/SkillPoints";
    public const string VideoCoins = "Currency/VideoCoins";
    public const string RelationshipGirl1 = "Currency/Relationship/Girl1";

    /// <summary>Counted like money, but never looked up: it has no record.</summary>
    public const string Level = "Currency/Level";

    public string TitleKey => GetName();
    public string DescriptionKey => "About " + GetName();
}
