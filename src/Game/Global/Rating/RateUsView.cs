/*
 * Shows a rating dialog with two panels that take turns: stars first, then a comment field for a
 * rating below five. AddTo puts the controller and this view on the same cover and then calls
 * Build, which must run before Open because Open uses the stars, panels and controls made there.
 * Clicking a star stores its number in rate, and Rate either hands over to the controller or
 * switches to the comment panel. Answers, the back button and the comment end in calls to the
 * controller.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Rating;

/// <summary>Asks for a rating of up to five stars. Whoever gives fewer is asked what he would change.</summary>
public sealed class RateUsView : BannerView, IRateUsView
{
    /// <summary>
    /// Serves three purposes: the number of stars built, the choice preset on opening, and the
    /// lowest rating that goes to the controller without a comment. Changing it changes all three.
    /// </summary>
    private const int MinimumMarketRate = 5;

    /// <summary>
    /// Ordered from one star upwards, so index i belongs to the star that sets a rating of i + 1.
    /// </summary>
    private readonly List<StarLook> rateStars = [];

    [Inject] private RateUsUIController controller = null!;
    private SceneObject starPanel = null!, commentPanel = null!;
    private TextInput commentField = null!;
    private PushButton rateButton = null!;
    private int rate;

    public static void AddTo(SceneObject canvas, string feedbackAddress)
    {
        var (cover, banner) = canvas.AddBannerDialog("RateUs", 1080);
        cover.Add(new RateUsUIController { FeedbackAddress = feedbackAddress });
        cover.Add(new RateUsView()).Build(cover, banner);
    }

    public override IUIController? GetCurrentController() => controller;

    public void RewardClosed()
    {
        if (controller.CountReward()) Open();
    }

    public override void Open()
    {
        // A second call while the dialog is open must not reset the chosen stars or wipe a comment
        // being typed.
        if (IsOpened) return;
        SetStars(MinimumMarketRate);
        base.Open();
        SetCommentPanelStatus(false);
    }

    public override void BackButtonClicked(bool isSceneContext) => controller.RememberLaterOnButtonClick();

    /// <summary>
    /// Lights every star below the count: with 3, indices 0 to 2 are lit and 3 and 4 are dark.
    /// </summary>
    private void SetStars(int count)
    {
        rate = count;
        for (int i = 0; i < rateStars.Count; i++) rateStars[i].IsLit = i < count;
    }

    private void SetCommentPanelStatus(bool isShown)
    {
        (starPanel.IsActive, commentPanel.IsActive, commentField.Text) = (!isShown, isShown, "");
        (isShown ? commentField : (Control)rateButton).TakeFocus();
    }

    private void Rate()
    {
        // A rating of 4 opens the comment panel; 5 skips it. Since Open presets 5, pressing Rate
        // without touching a star counts as five.
        if (rate < MinimumMarketRate) SetCommentPanelStatus(true);
        else controller.RateUsOnButtonClick();
    }

    private void SendComment()
    {
        // Spaces alone count as no comment: nothing is sent and the panel stays as it is.
        if (commentField.Text.Trim() is { Length: > 0 } comment) controller.SendComment(comment);
    }

    private void Build(SceneObject cover, SceneObject banner)
    {
        starPanel = AddPanel(banner, "Stars", "How do you like Halyard?");
        var row = starPanel.AddLine("Row", spacing: 16, gather: 0.5f);
        row.Size = new(0, 112);
        // Each star captures its own count, so clicking the third calls SetStars(3).
        rateStars.AddRange(Enumerable.Range(1, MinimumMarketRate).Select(count => StarLook.AddTo(row.Object, $"Star{count}", () => SetStars(count))));
        var answers = starPanel.AddAnswers();
        answers.AddButton("NoThanks", "No, thanks", () => controller.NoThanksOnButtonClick(), isOnCloth: true);
        answers.AddButton("Later", "Ask later", () => controller.RememberLaterOnButtonClick(), isOnCloth: true);
        rateButton = answers.AddButton("Rate", "Rate", Rate, Weight.Main, isOnCloth: true);

        commentPanel = AddPanel(banner, "Comment", "What would you change?");
        var line = commentPanel.AddGap(Metrics.ButtonHeight).Object;
        commentField = line.Add(new TextInput { MostLetters = 200 });
        // Submitting from the field takes the same path as the Send button, including the check
        // for an empty comment.
        commentField.Submitted += _ => SendComment();
        line.Add(new TextInputLook());
        answers = commentPanel.AddAnswers();
        answers.AddButton("CloseComment", "Ask later", () => controller.RememberLaterOnButtonClick(), isOnCloth: true);
        answers.AddButton("Send", "Send", SendComment, Weight.Main, isOnCloth: true);
        cover.Add(new FocusScope());
    }

    private static SceneObject AddPanel(SceneObject banner, string name, string question)
    {
        var panel = banner.AddColumn(name, spacing: 24).Fit(width: false).Object;
        panel.AddLabel("Question", question, Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        return panel;
    }

    private sealed class StarLook : Visual
    {
        public bool IsLit { get; set => Set(ref field, value); }

        public static StarLook AddTo(SceneObject row, string name, Action click)
        {
            var area = row.AddArea(name);
            area.Size = new(112);
            area.Object.AddPushButton(click);
            return area.Object.Add(new StarLook());
        }

        public override void Paint(IPaper paper, Vector2 size)
        {
            // Needs a PushButton on the same object, which AddTo puts there before the look.
            if (Object.Get<PushButton>().IsFocused) paper.Plate(Vector2.Zero, size, Palette.Ink);
            paper.Icon("star", size / 2, size.Y * 0.8f, IsLit ? Palette.Amber : Palette.ClothFolded, Metrics.Hem);
        }
    }
}
