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
/// The strip at the foot of the screen, to the right of the hero: flag, title, bar and button in one line. The description above it opens by
/// itself for a new notice, since no key could open it.
/// </summary>
public sealed class GameNotificationsView : Component, IGameNotificationsView, IFocusHandler
{
    private const int SmallViewCharactersLimit = 140;
    private const string SmallViewTextEnding = "...";
    private const double DescriptionSeconds = 6;

    /// <summary>Width of a notice, up to the weapon.</summary>
    private const float Width = 660;

    [Inject] private IGameNotificationsUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private Visitor briefPanel = null!;
    private Motions motions = null!;
    private NoticeFlag flag = null!;
    private StripLine line = null!;
    private KeyPrompt notificationButton = null!, pagePrompt = null!;
    private SceneObject healButton = null!, prevNotificationButton = null!, nextNotificationButton = null!;
    private Label descriptionPanelText = null!;
    private GameNotification.ViewParameters? shown;
    private string description = "";
    private double descriptionClosesAt;
    private bool hasOthers;

    public bool HasKey { get; set; }

    public static void AddTo(SceneObject screen)
    {
        var view = screen.Add(new GameNotificationsView());
        var panel = screen.AddArea("Strip").PlaceBesideHero(16, Width, 160).Object;
        view.briefPanel = Visitor.AddTo(panel);
        view.motions = panel.Add(new Motions()).With("Animate", HudCloth.Hoisted);

        var row = panel.AddLine("Line", spacing: 18).FillAcross(92, 56).Object;
        view.prevNotificationButton = AddSign(row, "back", () => view.ChangeNotificationClick(toNext: false));
        view.flag = NoticeFlag.AddTo(row);
        view.line = row.AddArea("Words").Fit().Object.Add(new StripLine());
        view.line.Object.Add(new TapButton(view.OpenDescription));
        view.notificationButton = KeyPrompt.AddTo(row, InputType.Notice, view.NotificationButtonClick);
        view.healButton = AddSign(row, "medkit", view.NotificationButtonClick, size: 40);
        view.pagePrompt = KeyPrompt.AddTo(row, InputType.Notice, null, Letters.Note);
        view.nextNotificationButton = AddSign(row, "next", () => view.ChangeNotificationClick(toNext: true));

        view.descriptionPanelText = panel.AddLabel("Description", "", Letters.Note, Palette.Cloth, wraps: true, mostLines: 3);
        view.descriptionPanelText.Hem = Metrics.Hem;
        Sewing.AreaOf(view.descriptionPanelText).Place(Spot.LowerLeft, 0, 76, Width, 0);
    }

    public void OnFocus() => controller.OnFocus();

    public void OnFocusLost() => controller.OnFocusLost();

    public void UpdateViewParameters(bool isShowed, GameNotification.ViewParameters viewParameters, bool prevAllowed, bool nextAllowed)
    {
        EnableNotificationView(isShowed);
        if (!isShowed) return;

        // A poster may hand in new parameters with the same words in every frame.
        if (viewParameters.Text != description) ShowDescription(viewParameters.Text);
        shown = viewParameters;
        flag.Show(shown.Icon ?? "", shown.BackgroundIcon, shown.EffectType);
        line.Show(shown);
        notificationButton.Words = shown.Button.ButtonClickAction != null ? shown.Button.ButtonText : "";
        healButton.IsActive = shown.HealButton.ButtonClickAction != null;
        (prevNotificationButton.IsActive, nextNotificationButton.IsActive) = (prevAllowed, nextAllowed);
        if (!hasOthers && (prevAllowed || nextAllowed)) pagePrompt.Words = localizationManager.Translate("HoldForNext");
        hasOthers = prevAllowed || nextAllowed;
    }

    public void EnableNotificationView(bool status)
    {
        if (status) briefPanel.Stay();
        else
        {
            briefPanel.Leave();
            (description, hasOthers) = ("", false);
        }
    }

    public void AnimateSmallView() => motions.Play("Animate");

    public void SetFocusFill(float value) => flag.FocusFill = Math.Max(value, 0);

    public void ChangeNotificationClick(bool toNext) => controller.ChangeNotificationClicked(toNext);

    public void NotificationButtonClick() => controller.NotificationButtonClicked();

    public void OpenDescription() => descriptionClosesAt = descriptionPanelText.Object.IsActive ? 0 : double.PositiveInfinity;

    protected override void OnFrame()
    {
        if (shown == null) return;

        bool isTouched = World.Input.LastDevice == Device.Touch;
        notificationButton.Object.IsActive = shown.HasButton && (HasKey || isTouched);
        pagePrompt.Object.IsActive = hasOthers && HasKey && !isTouched;
        pagePrompt.ShowsKey = !notificationButton.Object.IsActive;
        descriptionPanelText.Object.IsActive = description.Length > 0 && (shown.StaysOpen || Clock.UnscaledNow < descriptionClosesAt);
    }

    private static SceneObject AddSign(SceneObject row, string icon, Action tapped, float size = 24)
    {
        var sign = row.AddIcon(icon, icon, Palette.Cloth, size);
        sign.Hem = Metrics.Hem;
        sign.Object.Add(new TapButton(tapped));
        return sign.Object;
    }

    private void ShowDescription(string text)
    {
        description = text;
        descriptionClosesAt = Clock.UnscaledNow + DescriptionSeconds;
        descriptionPanelText.Text = text.Length > SmallViewCharactersLimit
            ? text[..(SmallViewCharactersLimit - SmallViewTextEnding.Length)] + SmallViewTextEnding
            : text;
    }
}
