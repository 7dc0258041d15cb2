using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Dialogs;

/// <summary>A talk, during which the game is paused.</summary>
public interface IDialogView : IBaseDialogView
{
    /// <param name="dialog">At least one line.</param>
    /// <param name="actionAfterDialog">Runs once, after the game has been handed back.</param>
    /// <param name="dawns">
    /// Whether the picture comes out of the dark, as after a pause in the story, with the place and the hour named. Nobody speaks before it is there.
    /// </param>
    /// <param name="isNightfall">Whether it was day before: then it also says that night has come.</param>
    void OpenWithDialog(IReadOnlyList<TaskDialogLocalizedReplica> dialog, Action actionAfterDialog, bool dawns = false, bool isNightfall = false);

    /// <summary>Ends a talk without its action.</summary>
    void Dismiss();
}

public sealed class DialogView : BaseDialogView, IDialogView
{
    [Inject] private IDialogUIController dialogUIController = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IRemoteServicesManager remoteServicesManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>Seconds in which the picture comes after a line in the dark.</summary>
    private const float DawnSeconds = 1.2f;

    /// <summary>Seconds for which it stays dark first, so that place and hour can be read.</summary>
    private const float NightSeconds = 1;

    /// <summary>Share of the dawn after which the speaker can be seen well enough to begin.</summary>
    private const float SeenShare = 0.7f;

    /// <summary>Seconds for which the phone rings in the dark before somebody speaks: two strokes of its bell.</summary>
    private const float RingSeconds = 1.2f;

    /// <summary>Seconds for which the first line of a call stays in the dark, if nobody goes on before.</summary>
    private const float DarkSeconds = 1.8f;

    /// <summary>Letters for each key that is heard while a line is typed.</summary>
    private const int LettersInKey = 4;

    private readonly DeafTime deafTime = new();
    private IconVisual more = null!;
    private Group darkness = null!;
    private Label whereabouts = null!;
    private SceneObject map = null!;
    private Group sheetCloth = null!;
    private bool isDark, dawns, isNightfall;
    private double speaksAt;
    private int ringId = -1;
    private double ringsUntil, darkUntil = double.PositiveInfinity, nightEnds;
    private int typedKeys;

    public static void AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Talk");
        screen.Add(new DialogUIController());
        var view = screen.Add(new DialogView());
        view.darkness = screen.AddBackdrop("Darkness", BackdropKind.Veil, thickness: 1).Fill().Object.Add(new Group { Opacity = 0 });
        view.whereabouts = view.darkness.Object.AddLabel("Whereabouts", "", Letters.Heading, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.whereabouts).Place(Spot.Middle, 0, -60, 1500, 120);
        view.map = TalkMap.AddTo(screen);
        // The whole screen is the button.
        var next = screen.AddArea("NextLine").Fill().Object.Add(new PushButton());
        next.Click += view.ContinueClick;
        view.BuildSheet(screen, Metrics.Margin);
        view.sheetCloth = view.Sheet.Add(new Group());
        view.more = view.Sheet.AddIcon("More", "next", Palette.Ink, 32);
        Sewing.AreaOf(view.more).Place(Spot.LowerRight, 24, 20, 32, 32);
        StoryKeys.AddTo(screen, Metrics.Margin, view.ContinueClick, () => view.dialogUIController.OnExitClick());
        screen.Add(new FocusScope { First = next });
    }

    public override IUIController? GetCurrentController() => dialogUIController;

    public void OpenWithDialog(IReadOnlyList<TaskDialogLocalizedReplica> dialog, Action actionAfterDialog, bool dawns, bool isNightfall)
    {
        (this.dawns, this.isNightfall) = (dawns, isNightfall);
        dialogUIController.ShowDialog(dialog, actionAfterDialog);
    }

    public void Dismiss() => dialogUIController.Dismiss();

    private void Dawn()
    {
        (darkness.Opacity, nightEnds) = (1, Clock.UnscaledNow + NightSeconds);
        string place = mapManager.Chart.Picture?.NameAt(playerManager.GetPlayerPosition().To2D()) ?? "";
        string here = (place == "" ? "" : place + ", ") + $"{TimeSpan.FromHours(World.Picture.Hour):h\\:mm}";
        whereabouts.Text = isNightfall ? localizationManager.Translate(new LocalizationManager.String("That night", [here])) : here;
    }

    protected override float Prepare(bool isCard, bool isDark)
    {
        float margin = isCard ? 0 : Metrics.Margin;
        Sheet.Get<Rectangle>().Place(isCard ? Spot.Middle : Spot.LowerLeft, margin, margin, SheetWidth, SheetHeight);
        DialogTyper.DialogText.Align = isCard ? TextAlign.Centre : TextAlign.Start;
        StopRinging();
        bool rings = isDark && !this.isDark && !isCard;
        if (rings) (ringId, ringsUntil) = (soundManager.Play(SoundType.QuestPhone, 0), Clock.UnscaledNow + RingSeconds);
        this.isDark = isDark;
        darkUntil = isCard ? double.PositiveInfinity : Clock.UnscaledNow + RingSeconds + DarkSeconds;
        if (isDark) (darkness.Opacity, whereabouts.Text) = (1, "");
        map.IsActive = dialogUIController.CurrentReplica?.ShowsMap == true;
        float delay = rings ? RingSeconds : 0;
        if (dawns)
        {
            Dawn();
            if (!isDark) delay = NightSeconds + DawnSeconds * SeenShare;
        }
        (speaksAt, sheetCloth.Opacity) = dawns && !isDark ? (Clock.UnscaledNow + delay, 0) : (0, 1);
        dawns = false;
        return delay;
    }

    /// <summary>Opens the view. Without a talk that has begun, this is an error.</summary>
    public override void Open()
    {
        (darkness.Opacity, isDark, whereabouts.Text) = (0, false, "");
        deafTime.Begin(World);
        if (dialogUIController.CurrentReplica != null)
        {
            base.Open();
            // No letter is there yet, and the first frame after a film may be a long one.
            sheetCloth.Opacity = 0;
        }
        else remoteServicesManager.CrashLogException(new InvalidOperationException($"Not allowed to just open DialogView. isOpened = {IsOpened};"
            + $" currentOpened = {PanelManager.GetCurrentOpenedContentView()?.GetType().Name}; currentQuest = {questDataAdapter.GetQuestInfo().QuestId}"), true);
    }

    /// <summary>Goes on to the next line; the first press completes one that is still being typed.</summary>
    public void ContinueClick()
    {
        // Fights are clicked, not typed. Whoever presses a key means the talk.
        if (!World.Interface.WasPressed(InterfaceKey.Choose) && !deafTime.Hears(World)) return;
        if (!DialogTyper.IsTyping)
        {
            dialogUIController.OnContinueClick();
            return;
        }
        DialogTyper.Complete();
        speaksAt = nightEnds = 0;
        StopRinging();
        dialogUIController.OnLineCompleted();
    }

    /// <summary>Does nothing: the prompt tells a press, which pauses, from holding the key, which skips the talk.</summary>
    public override void BackButtonClicked(bool isSceneContext) { }

    public override void Close()
    {
        StopRinging();
        map.IsActive = false;
        base.Close();
    }

    protected override void OnFrame()
    {
        more.Object.IsActive = !DialogTyper.IsTyping;
        sheetCloth.Opacity = Clock.UnscaledNow < speaksAt ? 0 : 1;
        SoundKeys();
        if (Clock.UnscaledNow > ringsUntil) StopRinging();
        if (Clock.UnscaledNow > darkUntil) isDark = false;
        if (!isDark && darkness.Opacity > 0 && Clock.UnscaledNow > nightEnds) darkness.Opacity = Math.Max(0, darkness.Opacity - Clock.UnscaledDelta / DawnSeconds);
        // The key that began the talk also goes on with it.
        if (World.Input.Bindings.Find(nameof(InputType.Interact))?.WasPressed(World.Input) == true && !IsCovered())
            ContinueClick();
    }

    /// <summary>Whether a reward or a question lies over the talk.</summary>
    private bool IsCovered() => World.Interface.Focus.Current?.Object.FindUpwards<FocusScope>() is { } scope && scope.Object != Object;

    private void SoundKeys()
    {
        var text = DialogTyper.DialogText;
        int keys = DialogTyper.IsTyping ? (int)(text.Revealed * text.Text.Length) / LettersInKey : 0;
        if (keys > typedKeys) soundManager.PlayOneShotUI(SoundType.Type);
        typedKeys = keys;
    }

    private void StopRinging()
    {
        if (ringId != -1) soundManager.Stop(ringId);
        ringId = -1;
    }
}
