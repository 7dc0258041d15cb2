using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A currency.</summary>
[Database("currencies", "Currency", Order = 4)]
public sealed class CurrencyInfo : ContentInfo, ITitled
{
    /// <summary>Small icon beside amounts.</summary>
    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; init; } = "";

    /// <summary>Picture for lists of rewards; by default the icon.</summary>
    [SelectiveString(KeyLists.Icons)]
    public string RewardIcon { get => field != "" ? field : Icon; init; } = "";

    public const string Money = "Currency/Money";
    public const string Gems = "Currency/Gems";
    public const string SkillPoints = "Currency/SkillPoints";
    public const string VideoCoins = "Currency/VideoCoins";
    public const string PaidFines = "Currency/PaidFines";
    public const string RelationshipGirl1 = "Currency/Relationship/Girl1";

    /// <summary>The hero's level, which is counted like money but has no record.</summary>
    public const string Level = "Currency/Level";

    public string TitleKey => GetName();
    public string DescriptionKey => "About " + GetName();
}
