/*
 * Turns products and advert rewards into the faces that IAPViewItem draws, with texts translated
 * and icons looked up in the database. Of has two layouts: packages list their rewards and a
 * countdown, other products show the amount of their first reward. The time left is worked out at
 * each call, so a countdown moves on only when the caller asks for a new face.
 */
using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Store;

/// <summary>Builds the texts of a product's tile.</summary>
internal sealed class ProductFaces : ISubBean
{
    /// <summary>
    /// One day, two hours, three minutes and four seconds give "1d 02:03:04".
    /// </summary>
    private const string TimeSpanFormat = @"d\d\ hh\:mm\:ss";

    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ITimeManager timeManager = null!;

    public IAPViewItem.Face Of(IAPInfo entry, int heap)
    {
        var product = entry.Product;
        // The price is missing until the purchasing service has started, so an ellipsis takes its
        // place.
        var face = new IAPViewItem.Face(Say(product.NameKey), product.ContentSprite, ColourOf(entry.FirstReward), entry.Price ?? "…")
        {
            Mark = MarkOf(product),
        };
        if (product.ViewTab != IAPViewTab.Packages)
        {
            // The currency's icon is left out below when the product's picture is that same icon.
            string currency = IconOf(databaseManager.GetInfo(entry.FirstReward.RewardName));
            return face with
            {
                Heap = heap,
                Amount = VelmorUtils.FormatNumber(entry.FirstReward.Count),
                CurrencyIcon = currency == product.ContentSprite ? "" : currency,
                Note = Say("A week without banners"),
            };
        }
        // Without an expiry time this is null, and the comparison below is then false; the note
        // stays empty, as it does once the time is up.
        var left = entry.ExpireTime - timeManager.GetCurrentDateTime();
        return face with
        {
            Rows = [.. product.RewardList.Select(Row)],
            Note = left > TimeSpan.Zero ? left.Value.ToString(TimeSpanFormat, CultureInfo.InvariantCulture) : "",
        };
    }

    public IAPViewItem.Face OfAdvert(Reward reward, bool isReady)
        => new(Say("For an advert"), IconOf(databaseManager.GetInfo(reward.RewardName)), ColourOf(reward), Say(isReady ? "Watch" : "Not yet"))
        {
            Amount = reward.Count.ToString(CultureInfo.InvariantCulture),
            PriceIcon = isReady ? "play" : "clock",
        };

    private string MarkOf(SingleIAP product)
    {
        // A bonus of 20 gives "+20%", put after the best price text on a recommended product. With
        // neither, the mark is empty and the tile draws no flag.
        string bonus = product.VipBonusPercent > 0 ? $"+{product.VipBonusPercent}%" : "";
        return product.IsRecommend ? $"{Say("Best price")} {bonus}" : bonus;
    }

    private static Colour ColourOf(Reward reward) => reward.RewardName.Name == CurrencyInfo.Money ? Palette.Amber : Palette.Teal;

    /// <summary>
    /// Other kinds of content have no icon here and give an empty name.
    /// </summary>
    private static string IconOf(IInfo info) => info switch { ShopItemInfo item => item.Icon, CurrencyInfo currency => currency.Icon, _ => "" };

    private IAPViewItem.InfoForPackItemRow Row(Reward reward)
    {
        var info = databaseManager.GetInfo(reward.RewardName);
        // Content without a title shows its plain name. A count of one is left out, so only larger
        // amounts get a plus sign and a number.
        return new(IconOf(info), info is ITitled titled ? Say(titled.TitleKey) : info.GetName(),
            reward.Count > 1 ? "+" + VelmorUtils.FormatNumber(reward.Count) : "");
    }

    private string Say(string key) => localizationManager.Translate(key);
}
