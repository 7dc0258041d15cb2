namespace Halyard.Game.Content;

/// <summary>Something that is counted and paid with.</summary>
[Database("currencies", "Currency", Order = 4)]
public sealed class CurrencyInfo : ContentInfo, ITitled
{
    public string Icon { get; init; } = "";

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
