using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Look;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>
/// The strip at the foot of the screen, to the right of the hero: a flag, a large line with a smaller one that goes after a moment, and below them
/// figures and keys. A notice in which nothing changes then folds to its flag, its key and what that does. A task stays. As long as an offer has the
/// key, a notice that needs it waits unseen. One that the player has not had time to read yet stays open in any case.
/// </summary>
public sealed class GameNotificationsView : Component, IGameNotificationsView, IFocusHandler
{
    private const int SmallViewCharactersLimit = 140;
    private const string SmallViewTextEnding = "...";

    /// <summary>Seconds for which the name of a running job stands above its task.</summary>
    private const double NameSeconds = 6;

    /// <summary>Width of a notice, up to the weapon, and what of it is not for the lines.</summary>
    private const float Width = 600, BesideLines = 132;

    [Inject] private IGameNotificationsUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private Visitor briefPanel = null!;
    private BesideHero place = null!;
    private Motions motions = null!;
    private NoticeFlag flag = null!;
    private StripBar bar = null!;
    private KeyPrompt notificationButton = null!, pagePrompt = null!, foldedKey = null!;
    private SceneObject card = null!, words = null!, gauge = null!, figures = null!, healButton = null!, prevNotificationButton = null!, nextNotificationButton = null!;
    private Label lead = null!, note = null!, owner = null!, progress = null!, timer = null!, waiting = null!;
    private GameNotification.ViewParameters? shown;
    private bool isFirst = true, isLast = true;
    private float room;

    public bool HasKey { get; set; }

    private bool HasOthers => !isFirst || !isLast;

    /// <summary>Whether something on the notice changes, which the player has to watch.</summary>
    private bool IsLive => shown is { IsTask: true } or { Slider.Enabled: true } or { ProgressText.Length: > 0 } or { TimerText.Length: > 0 };

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new GameNotificationsView());
        var panel = BesideHero.AddTo(screen, "Strip", 16, Width);
        view.briefPanel = Visitor.AddTo(panel);
        view.place = panel.Get<BesideHero>();
        view.motions = panel.Add(new Motions()).With("Animate", HudCloth.Hoisted);

        var card = view.card = panel.AddLine("Card", spacing: 18, padding: new(14, 10), align: 0.5f).Fit().Object;
        card.Add(new Backdrop(BackdropKind.Dark));
        view.flag = NoticeFlag.AddTo(card);
        view.foldedKey = KeyPrompt.AddTo(card, InputType.Notice, null);

        view.words = card.AddColumn("Words", spacing: 6).Fit().Object;
        view.words.Add(new TapButton(view.OpenDescription));
        view.note = AddLine("Note", Letters.Body);
        view.lead = AddLine("Lead", Letters.Lead);
        var gauge = view.gauge = view.words.AddLine("Gauge", spacing: 14, align: 0.5f).Fit().Object;
        view.owner = gauge.AddLabel("Owner", "", Letters.Small, Palette.Cloth);
        Sewing.AreaOf(view.owner).Fit();
        view.bar = gauge.AddArea("Bar").Object.Add(new StripBar());
        Sewing.AreaOf(view.bar).Size = new(190, 14);

        var figures = view.figures = view.words.AddLine("Figures", spacing: 18, align: 0.5f).Fit().Object;
        view.progress = AddFigure("Progress", Palette.Cloth);
        view.timer = AddFigure("Timer", Palette.AmberPale);
        view.prevNotificationButton = AddSign("back", () => view.ChangeNotificationClick(toNext: false));
        view.notificationButton = KeyPrompt.AddTo(figures, InputType.Notice, view.NotificationButtonClick);
        view.healButton = AddSign("medkit", view.NotificationButtonClick, size: 40);
        view.pagePrompt = KeyPrompt.AddTo(figures, null, null, Letters.Body);
        view.nextNotificationButton = AddSign("next", () => view.ChangeNotificationClick(toNext: true));
        view.waiting = AddFigure("Waiting", Palette.Cloth);

        Label AddLine(string name, TextStyle style) => view.words.AddLabel(name, "", style, Palette.Cloth, wraps: true, mostLines: 6);

        Label AddFigure(string name, Colour colour)
        {
            var figure = figures.AddLabel(name, "", Letters.Small, colour);
            Sewing.AreaOf(figure).Fit();
            return figure;
        }

        SceneObject AddSign(string icon, Action tapped, float size = 24)
        {
            var sign = figures.AddIcon(icon, icon, Palette.Cloth, size);
            sign.Object.Add(new TapButton(tapped));
            return sign.Object;
        }
    }

    public void OnFocus() => controller.OnFocus();

    public void OnFocusLost() => controller.OnFocusLost();

    public void UpdateViewParameters(bool isShowed, GameNotification.ViewParameters viewParameters, bool prevAllowed, bool nextAllowed)
    {
        EnableNotificationView(isShowed);
        if (!isShowed) return;

        bool isOther = shown != viewParameters;
        shown = viewParameters;
        var (title, text) = (shown.ShortMessage, Shorten(shown.Text));
        var lines = shown.IsTask && text.Length > 0 ? (text, title) : (title, text);
        // A quest repaints its notice all the time, and seldom with other words.
        if (lines != (lead.Text, note.Text))
        {
            (lead.Text, note.Text) = lines;
            FitLines();
        }
        flag.Show(shown.Icon ?? "", shown.BackgroundIcon, shown.EffectType);
        bar.Show(shown.Slider);
        gauge.IsActive = shown.Slider.Enabled;
        owner.Text = localizationManager.Translate(shown.Slider.Name);
        owner.Object.IsActive = owner.Text.Length > 0;
        (progress.Text, timer.Text) = (shown.ProgressText, shown.TimerText);
        healButton.IsActive = shown.HealButton.ButtonClickAction != null;
        (isFirst, isLast) = (!prevAllowed, !nextAllowed);
        if (HasOthers) (pagePrompt.Words, waiting.Text) = (localizationManager.Translate("HoldForNext"), $"{controller.Count - 1}");
        // Its first picture must not have the keys of the notice before.
        if (isOther) Arrange();
    }

    public void EnableNotificationView(bool status)
    {
        if (status) briefPanel.Stay();
        else briefPanel.Leave();
    }

    public void AnimateSmallView() => motions.Play("Animate");

    public void SetFocusFill(float value) => flag.FocusFill = Math.Max(value, 0);

    public void ChangeNotificationClick(bool toNext) => controller.ChangeNotificationClicked(toNext);

    public void NotificationButtonClick() => controller.NotificationButtonClicked();

    public void OpenDescription() => shown?.FoldsAt = note.Object.IsActive ? 0 : double.PositiveInfinity;

    protected override void OnFrame()
    {
        Arrange();
        if (card.IsActive) shown?.SecondsShown += Clock.Delta;
    }

    /// <summary>Shows of the notice what it has, and what there is time to read.</summary>
    private void Arrange()
    {
        if (shown == null) return;
        if (place.Room != room) FitLines();
        bool isTouched = World.Input.LastDevice == Device.Touch, canFold = !IsLive && !isTouched && !shown.IsUnread, isWaiting = canFold && shown.HasButton && !HasKey;
        shown.FoldsAt = isWaiting || shown.IsUnread ? null : shown.FoldsAt ?? Clock.Now + (shown.IsTask ? NameSeconds : OfferCard.UnfoldedSeconds);
        bool isShort = Clock.Now > shown.FoldsAt, isFolded = isShort && canFold;
        // A flag alone says nothing, and has nothing to press.
        bool isHidden = isWaiting || (isFolded && !shown.HasButton);
        if (!card.IsActive && !isHidden) AnimateSmallView();
        card.IsActive = !isHidden;
        words.IsActive = !isFolded;
        // In a fight, over whose legs it lies, its figures say enough once he has read what they count.
        bool isBrief = isShort && !controller.IsAtPeace && shown is { IsTask: false, IsUnread: false } && progress.Text.Length + timer.Text.Length > 0;
        lead.Object.IsActive = !isBrief;
        note.Object.IsActive = !isShort && !isBrief && note.Text.Length > 0;
        (progress.Object.IsActive, timer.Object.IsActive) = (progress.Text.Length > 0, timer.Text.Length > 0);
        notificationButton.Object.IsActive = shown.HasButton && (HasKey || isTouched);
        notificationButton.Words = shown.Button.ButtonClickAction == null ? "" : shown.Button.ButtonText;
        foldedKey.Object.IsActive = isFolded && notificationButton.Object.IsActive;
        foldedKey.Words = notificationButton.Words;
        // Without the key their number would be a riddle, and where the key does nothing else, or beside a task, it would seem to belong to that.
        bool tellsOthers = HasOthers && !shown.IsUnread && (isTouched || notificationButton.Object.IsActive && !IsLive);
        pagePrompt.Object.IsActive = tellsOthers && !isTouched;
        prevNotificationButton.IsActive = isTouched && !isFirst;
        nextNotificationButton.IsActive = isTouched ? !isLast : tellsOthers;
        waiting.Object.IsActive = tellsOthers;
        figures.IsActive = notificationButton.Object.IsActive || healButton.IsActive || tellsOthers || progress.Text.Length + timer.Text.Length > 0;
    }

    /// <summary>Makes the lines as wide as their words, or as there is room.</summary>
    private void FitLines()
    {
        room = place.Room;
        Sewing.AreaOf(lead).Size = new(lead.Measure(room - BesideLines).X, 0);
        Sewing.AreaOf(note).Size = new(note.Measure(room - BesideLines).X, 0);
    }

    private static string Shorten(string text)
        => text.Length > SmallViewCharactersLimit ? text[..(SmallViewCharactersLimit - SmallViewTextEnding.Length)] + SmallViewTextEnding : text;
}
