/*
 * Shows a house for sale with its price, or an owned one with a countdown to the next income.
 * RepaintPanel picks between the two and works out the time left, then ProcessUpdate has to be
 * called regularly with the seconds passed to keep the countdown, the buttons and the transfer of
 * collected money moving. SetAdsReady and StartTransfer only store values, which the next
 * ProcessUpdate shows. The buttons ask for the controller at the moment of a click.
 */
using System.Globalization;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Map.Screen;

namespace Halyard.Game.Mission.Map.Panels;

/// <summary>The details of a house: its income, and its price or the time until the next income.</summary>
public sealed class PropertyMapInfoPanel : BaseMapInfoPanel
{
    /// <summary>
    /// Ten steps of 0.2 seconds: collected money takes 2 seconds to count down.
    /// </summary>
    private const int TransferSteps = 10;
    private const float TransferStepSeconds = 0.2f;

    private readonly InfoRow income, timer, transfer;
    private readonly PushButton buyButton, collectButton, adsButton;
    private readonly SceneObject collectSubPanel, adsHelpPanel;
    private double secondsLeft;
    private int shownSeconds, transferred;
    private float transferLeft;
    private bool isBought, isAdsReady;

    public PropertyMapInfoPanel(SceneObject banner, Func<IMapUIController> controller) : base(banner, "Property")
    {
        var rows = Root.AddColumn("Rows", spacing: 8, new(0, 12)).Fit(width: false).Object;
        (income, timer, transfer) = (AddRow(rows, "money", "Income"), AddRow(rows, "clock", "Next income"), AddRow(rows, "plus"));
        transfer.IconColour = Palette.TealDeep;
        buyButton = Root.AddButton("BuyProperty", "Buy the house", () => controller().BuyPropertyClicked(), Weight.Main, isOnCloth: true);

        AddWayButton(controller);
        collectSubPanel = Root.AddColumn("Owned", spacing: 14).Fit(width: false).Object;
        collectButton = collectSubPanel.AddButton("Collect", "Collect income", () => controller().CollectPropertyClicked(), Weight.Main,
            isOnCloth: true).Shining();
        collectSubPanel.AddButton("Travel", "Go there", () => controller().TeleportButtonClick(), isOnCloth: true);
        adsButton = collectSubPanel.AddButton("WatchAds", "Watch an advert", () => controller().WatchAdsClicked(), isOnCloth: true);
        adsHelpPanel = collectSubPanel.AddLabel("AdsHelp", "About income for an advert", Letters.Note, Palette.ClothQuiet, wraps: true).Object;
    }

    public override void RepaintPanel(IBaseMapInfo info)
    {
        // Must come first: it opens Root, and ProcessUpdate below returns at once while that is
        // closed.
        base.RepaintPanel(info);
        var property = (PropertyMapInfo)info;
        isBought = property.IsBought;
        // The owner knows his house, and his card has more buttons.
        (buyButton.Object.IsActive, collectSubPanel.IsActive, HasDescription) = (!isBought, isBought, !isBought);
        buyButton.Object.Get<ButtonLook>().Price = property.Price.ToString(CultureInfo.CurrentCulture);
        income.Figure = VelmorUtils.FormatNumber(property.Income);

        // For a house not bought no time has passed, so the timer shows the full period. With a
        // period of 8 hours and a collection 3 hours ago, 18,000 seconds are left. The -1 matches
        // no countdown value and so forces the text to be written; the 0 ends a running transfer,
        // so StartTransfer has to come after a repaint.
        var passed = isBought ? Root.World.Calendar.GetUtcNow().UtcDateTime - property.LastCollectTime : TimeSpan.Zero;
        (secondsLeft, shownSeconds, transferLeft) = ((TimeSpan.FromHours(property.Period) - passed).TotalSeconds, -1, 0);
        ProcessUpdate(0);
    }

    public void SetAdsReady(bool isReady) => isAdsReady = isReady;

    /// <summary>Shows collected money, and counts it down as it goes into the purse.</summary>
    public void StartTransfer(int amount) => (transferred, transferLeft) = (amount, amount > 0 ? TransferSteps * TransferStepSeconds : 0);

    public void ProcessUpdate(float delta)
    {
        // The countdown stands still while the card is closed; the next repaint works it out
        // afresh from the calendar.
        if (!Root.IsActive) return;

        if (isBought) secondsLeft -= delta;
        // Rounded up, so 0.2 seconds left still counts as 1 and collecting opens only when the
        // time has really run out. An overdue income counts as 0.
        int seconds = (int)Math.Ceiling(Math.Max(secondsLeft, 0));
        if (seconds != shownSeconds) (shownSeconds, timer.Figure) = (seconds, Durations.Hours(seconds));
        collectButton.IsInteractable = seconds == 0;
        adsButton.Object.IsActive = adsHelpPanel.IsActive = isAdsReady && seconds > 0;

        transfer.Object.IsActive = transferLeft > 0;
        if (transferLeft <= 0) return;
        // For 1,000 with 1.7 seconds left, 8.5 steps round up to 9 and the row shows 900.
        // Multiplying before dividing keeps the remainder, and the long prevents an overflow with
        // large amounts.
        transfer.Figure = VelmorUtils.FormatNumber((int)((long)transferred * (int)MathF.Ceiling(transferLeft / TransferStepSeconds) / TransferSteps));
        transferLeft -= delta;
    }
}
