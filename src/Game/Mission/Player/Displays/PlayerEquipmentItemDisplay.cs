using System.Globalization;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the count of an item for a while after it has changed, with the sum of what he has just got, or of what he has just spent.</summary>
public sealed class PlayerEquipmentItemDisplay : Component, IPostResolved
{
    private const double ShownSeconds = 4;

    [Inject] private IStorageManager storageManager = null!;
    private AmountLook look = null!;
    private Visitor visitor = null!;
    private int change;

    public required string ItemType { get; init; }

    public void PostResolved()
    {
        (look, visitor) = (Object.Get<AmountLook>(), Object.Get<Visitor>());
        storageManager.AddListener<StorageChangeCountEvent>(CountChanged, EventContextType.Scene);
    }

    private void CountChanged(StorageEventParameters news)
    {
        if (news.ItemId != ItemType || news.NewValue == news.OldValue) return;
        int difference = news.NewValue - news.OldValue;
        // Whoever spends a part of what he has just got sees the price, and not what is left of the gain.
        if (!Object.IsActive || Math.Sign(difference) != Math.Sign(change)) change = 0;
        change += difference;
        string amount = (change > 0 ? "+" : "–") + Math.Abs((long)change).ToString(CultureInfo.CurrentCulture);
        look.Show(VelmorUtils.FormatNumber(news.NewValue), amount, change > 0);
        visitor.Stay(ShownSeconds);
    }
}
