/*
 * Runs the rating prompt from the counted reward to the player's answer. CountReward keeps its
 * count and the wish to be asked again in the preferences, so both outlast this object. Each of
 * the three buttons and the comment end in the private Close, which stores whether to ask again
 * before it closes the view.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Rating;

/// <summary>Decides when to ask for a rating and passes the answer on. The game is paused meanwhile.</summary>
public sealed class RateUsUIController : BaseUIController, IBean, ITimeScaleChanger
{
    private const int FirstAskingReward = 3;
    private const string ProductName = "Halyard";

    [Inject] private ITimeScaleManager timeScaleManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IReviewService reviewService = null!;
    [Inject] private IRateUsView view = null!;

    public required string FeedbackAddress { get; init; }

    /// <summary>Counts a reward and returns whether it is time to ask.</summary>
    public bool CountReward()
    {
        if (!reviewService.IsPresent) return false;
        int count = preferenceManager.LoadValue(RateKeyContainer.RewardCount, 0) + 1;
        preferenceManager.SaveValue(RateKeyContainer.RewardCount, count);
        // Rewards 1 and 2 return false, the third true. As the count stays at 3 or more, a player
        // who chose to be reminded is asked again at the very next reward.
        return count >= FirstAskingReward && preferenceManager.LoadValue(RateKeyContainer.NeedShowRateUs, true);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        // Pauses under this object's own name, so OnClose must resume with the same object.
        timeScaleManager.Pause(this);
        analyticsManager.SendEvent(AnalyticsEventType.gm_ourrtus_opn);
    }

    public override void OnClose()
    {
        base.OnClose();
        timeScaleManager.Resume(this);
    }

    public void RateUsOnButtonClick()
    {
        // The callback only reports the event. The prompt is switched off for good in the next
        // line, whether or not the review dialog appears.
        reviewService.LaunchReviewFlow(() => analyticsManager.SendEvent(AnalyticsEventType.gm_nativrtus_opn));
        NoThanksOnButtonClick();
    }

    public void NoThanksOnButtonClick() => Close(asksAgain: false);

    public void RememberLaterOnButtonClick() => Close(asksAgain: true);

    public void SendComment(string comment)
    {
        NoThanksOnButtonClick();
        // Escaping keeps the comment in one piece: an unescaped "&" would end the body, so "you &
        // me" is sent as "you%20%26%20me".
        World.Companion<LocalServices>().OpenLink($"mailto:{FeedbackAddress}?subject={Uri.EscapeDataString(ProductName)}&body={Uri.EscapeDataString(comment)}");
    }

    private void Close(bool asksAgain)
    {
        preferenceManager.SaveValue(RateKeyContainer.NeedShowRateUs, asksAgain);
        view.Close();
    }
}
