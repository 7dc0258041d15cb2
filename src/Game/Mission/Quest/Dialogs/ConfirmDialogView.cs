using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>The question before a quest.</summary>
public interface IConfirmDialogView : IBaseDialogView
{
    /// <param name="action">Gets the answer after the game has been handed back.</param>
    void Open(ConfirmDialogLocalizedReplica question, Action<bool> action);
}

public interface IConfirmDialogUIController : IUIController
{
    void ShowDialog(ConfirmDialogLocalizedReplica question, Action<bool> action);

    void OnConfirmClick();

    void OnCancelClick();
}

public sealed class ConfirmDialogUIController : BaseDialogUIController, IConfirmDialogUIController
{
    [Inject] private IConfirmDialogView view = null!;

    private Action<bool>? callback;

    protected override IBaseDialogView View => view;

    public void ShowDialog(ConfirmDialogLocalizedReplica question, Action<bool> action)
    {
        Dismiss();
        callback = action;
        Begin([question]);
    }

    public void OnConfirmClick() => Answer(true);

    public void OnCancelClick() => Answer(false);

    public override void Dismiss() => Answer(false);

    private void Answer(bool isYes)
    {
        if (callback is not { } asker) return;
        callback = null;
        End();
        asker(isYes);
    }
}

public sealed class ConfirmDialogView : BaseDialogView, IConfirmDialogView
{
    [Inject] private IConfirmDialogUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private const float AnswersFoot = 32;

    private PushButton trueAnswer = null!, falseAnswer = null!;
    private FlagIcon asker = null!;

    public static void AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Question");
        screen.Add(new ConfirmDialogUIController());
        var view = screen.Add(new ConfirmDialogView());
        view.BuildSheet(screen, 2 * AnswersFoot + Metrics.ButtonHeight);
        view.asker = view.Sheet.AddArea("Asker").Place(Spot.UpperRight, 32, -28, 88, 56).Object.Add(new FlagIcon { Colour = Palette.Teal, IsCentred = false });
        var answers = screen.AddLine("Answers", spacing: 32, gather: 1).Place(Spot.LowerLeft, Metrics.Margin, AnswersFoot, SheetWidth, Metrics.ButtonHeight).Object;
        view.trueAnswer = answers.AddButton("Accept", "", () => view.controller.OnConfirmClick(), Weight.Main);
        view.falseAnswer = answers.AddButton("Decline", "", () => view.controller.OnCancelClick());
        view.trueAnswer.Object.Get<ButtonLook>().IconColour = Palette.TealDeep;
        view.falseAnswer.Object.Get<ButtonLook>().IconColour = Palette.RedLight;
        view.trueAnswer.Area.Size = view.falseAnswer.Area.Size = new(440, Metrics.ButtonHeight);
        screen.Add(new FocusScope { First = view.trueAnswer });
    }

    public override IUIController? GetCurrentController() => controller;

    public void Open(ConfirmDialogLocalizedReplica question, Action<bool> action)
    {
        Write(trueAnswer, question.TrueAnswer, question.TrueAnswerIcon);
        Write(falseAnswer, question.FalseAnswer, question.FalseAnswerIcon);
        (asker.Icon, Object.Get<FocusScope>().Last) = (question.AskerIcon, null);
        controller.ShowDialog(question, action);

        void Write(PushButton answer, string key, string icon)
            => (answer.Caption, answer.Object.Get<ButtonLook>().Icon) = (localizationManager.Translate(key), icon);
    }

    public override void BackButtonClicked(bool isSceneContext) => controller.OnCancelClick();
}
