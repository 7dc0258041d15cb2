using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A skill as it is authored: one row for all its levels.</summary>
[Database("skills", "StatSkill", Order = 6)]
internal sealed class SkillLine : ContentInfo, IRecordSeries
{
    public ShopCategory ShopCategory { get; init; }

    /// <summary>Price of each level in skill points.</summary>
    public required int[] Prices { get; init; }

    /// <summary>Amount that each level adds.</summary>
    public float IncreaseArg { get; init; }

    /// <summary>The animation with which the mannequin demonstrates it.</summary>
    [SelectiveString("ShopPreviewAnim")]
    public string ShopPreviewAnim { get; init; } = "None";

    public IEnumerable<ContentInfo> GetRecords()
    {
        string stat = GetName();
        for (int i = 0; i < Prices.Length; i++)
        {
            var level = new StatSkillInfo
            {
                StatTypeName = new(stat),
                StatLvl = i + 1,
                IncreaseArg = IncreaseArg,
                ShopCategory = ShopCategory,
                DisplayType = DisplayType.ShowAlways,
                CurrencyName = new(CurrencyInfo.SkillPoints),
                CurrencyPrice = Prices[i],
                ShopPreviewAnim = ShopPreviewAnim,
                TitleKey = "Skill/" + stat[(stat.LastIndexOf('/') + 1)..],
                DescriptionKey = "About skill/" + stat[(stat.LastIndexOf('/') + 1)..],
            };
            level.SetName($"{stat}/lvl{i + 1}");
            yield return level;
        }
    }
}
