/*
 * Asks a question with one or two answers, on a banner built once by AddTo and refilled for each
 * question. Both ways of opening call Open, then Show, which stores the configuration and fills
 * texts, buttons and focus. Clicks go through Answer, the close button through Leave; both close
 * the dialog before they run an action.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>A question on a street banner.</summary>
public class YesNoView : BaseView, IYesNoView
{
    private const float FlagHeight = 78, PictureHeight = 170;

    [Inject] private ILocalizationManager localizationManager = null!;
    private DialogButton first = null!, second = null!;
    private PushButton closeButton = null!;
    private FlagIcon topImage = null!;
    private Label question = null!, explanation = null!;
    private FocusScope scope = null!;
    /// <summary>
    /// Real time before which answers are ignored: shown at 100 with 0.5 deaf seconds, it answers
    /// from 100.5.
    /// </summary>
    private double deafUntil;
    private YesNoViewConfig shown;
    private YesNoViewConfig defaultConfig = new()
    {
        FirstButtonConfig = new("YES", true),
        SecondButtonConfig = new("NO", false),
        MessageKey = "ARE YOU SURE?",
    };

    public static T AddTo<T>(SceneObject canvas, string name, T view) where T : YesNoView
    {
        var (cover, banner) = canvas.AddBannerDialog(name);
        cover.Add(view).Build(cover, banner);
        return view;
    }

    public override ViewType GetViewType() => ViewType.PopUp;

    public virtual void OpenWithSpecificConfig(YesNoViewConfig config)
    {
        Open();
        Show(config);
    }

    public virtual void OpenWithStandardConfig(string message, Action? yes, Action? no)
    {
        // The message is used as a localization key. Only it and the actions change; captions and
        // highlight stay as they were.
        defaultConfig = defaultConfig with
        {
            MessageKey = message,
            FirstButtonConfig = defaultConfig.FirstButtonConfig with { ClickAction = yes },
            SecondButtonConfig = defaultConfig.SecondButtonConfig with { ClickAction = no },
        };
        Open();
        Show(defaultConfig);
    }

    public void Withdraw(YesNoViewConfig question)
    {
        // The stored question outlives closing, hence the check for activity. Records compare by
        // value, but the Values array by reference, so pass the configuration that was shown.
        if (IsActive() && shown == question) Close();
    }

    public override void Close()
    {
        base.Close();
        // Dropped so that a closed dialog holds no action that a later click could run.
        first.Action = second.Action = null;
    }

    public virtual void BackButtonClicked(bool isSceneContext)
    {
        // Without a close action the back key counts as the second answer, deaf time included.
        // Leave doesn't wait for that time.
        if (shown.CloseAction == null) SecondButtonClick();
        else Leave();
    }

    public virtual void FirstButtonClick() => Answer(first);

    public virtual void SecondButtonClick() => Answer(second);

    /// <summary>Closes the dialog, then runs the action, which may ask the next question on the same dialog.</summary>
    private void Answer(DialogButton button)
    {
        if (Clock.RealNow < deafUntil) return;
        // Taken before Close, which clears it. Running it before Close would shut a next question
        // that it opens.
        var action = button.Action;
        Close();
        action?.Invoke();
    }

    private void Leave()
    {
        var action = shown.CloseAction;
        Close();
        action?.Invoke();
    }

    private void Show(YesNoViewConfig config)
    {
        (shown, deafUntil) = (config, Clock.RealNow + config.DeafSeconds);
        first.Show(config.FirstButtonConfig, localizationManager.Translate(config.FirstButtonConfig.ButtonTextKey));
        second.Show(config.SecondButtonConfig, localizationManager.Translate(config.SecondButtonConfig.ButtonTextKey));
        second.Button.Object.IsActive = !config.OnlyFirstButton;
        closeButton.Object.IsActive = config.NeedCloseButton;
        topImage.Icon = config.HeaderImage ?? "";
        topImage.Object.IsActive = topImage.Icon.Length > 0;
        // IsPicture is read after the icon is set, since the height depends on the new image.
        Sewing.AreaOf(topImage).Size = new(0, topImage.IsPicture ? PictureHeight : FlagHeight);

        string text = localizationManager.Translate(new LocalizationManager.String(config.MessageKey, config.Values));
        int end = text.IndexOf('\n');
        // "Quit?\nProgress is kept." splits at 5 into "Quit?" and "Progress is kept."; without a
        // line break the whole text is the question.
        question.Text = end < 0 ? text : text[..end];
        explanation.Text = end < 0 ? "" : text[(end + 1)..];
        // The first button wins if both are highlighted, the second gets the focus if neither is.
        bool isFirst = config.OnlyFirstButton || config.FirstButtonConfig.IsHighlight;
        scope.First = (isFirst ? first : second).Button;
        scope.First.TakeFocus();
        Object.FindBelow<Motions>()?.Play("Drop");
    }

    private void Build(SceneObject cover, SceneObject banner)
    {
        scope = cover.Add(new FocusScope());

        topImage = banner.AddGap(FlagHeight).Object.Add(new FlagIcon());
        question = banner.AddLabel("Question", "", Letters.Heading, Palette.Ink, wraps: true, align: TextAlign.Centre);
        explanation = banner.AddLabel("Explanation", "", Letters.Body, Palette.ClothQuiet, wraps: true, align: TextAlign.Centre);
        var answers = banner.AddAnswers();
        first = AddAnswer(answers, "First", FirstButtonClick);
        second = AddAnswer(answers, "Second", SecondButtonClick);

        closeButton = banner.AddButton("Close", "", Leave, icon: "close", isOnCloth: true);
        var corner = Sewing.AreaOf(closeButton).Place(Spot.UpperRight, 24, 24, 48, 48);
        corner.IsLeftOut = true;
    }

    private static DialogButton AddAnswer(SceneObject line, string name, Action click)
    {
        var button = line.AddButton(name, "", click, isOnCloth: true);
        Sewing.AreaOf(button).Size = new(280, Metrics.ButtonHeight);
        // Added before the button is wrapped, because DialogButton looks for its motions at once.
        // The curve is 1 at both ends and 0 halfway, so the loop repeats without a jump.
        button.Object.Add(new Motions()).With("Attention", new(0.9f, t => MathF.Abs(MathF.Cos(t * MathF.PI))) { Scale = 1.05f, Loops = true });
        return new(button);
    }
}
