/*
 * Draws the tutorial's current step over the canvas: a mask that leaves one control open, a hint
 * text, an arrow and two prompts for skipping. Build creates these parts, so AddTo has to run
 * before any other call. ShowStep stores the step and gives the hint a first place; from then on
 * OnLateFrame moves hint and arrow beside the mask's hole in each frame, as long as the target
 * lives. Write fills in the texts and runs again when the step, the language, the input device or
 * a prompt changes. The skip prompts are switched apart from the steps.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Tutorial;

/// <summary>The overlay of lessons, above every screen.</summary>
public interface ITutorialView : IBean
{
    /// <summary>The text of the hint; empty without one.</summary>
    string Description { get; }

    bool OffersSkip { get; }

    /// <param name="target">The control of a menu, which alone can be used meanwhile. Without one, only the hint is shown.</param>
    void ShowStep(Control? target, TutorialPointerType pointerType, string descriptionKey);

    void HideStep();

    void ToggleSkipTutorialButton(bool status);

    /// <param name="status">Whether it is shown.</param>
    /// <param name="hasLesson">Whether there is a lesson to skip, and not only the whole tutorial.</param>
    void ToggleGameTutorialSkipButton(bool status, bool hasLesson = true);
}

public sealed class TutorialView : Component, ITutorialView, IPostResolved
{
    private const float Width = 640, Gap = 64, AboveFoot = 230, ArrowSize = 44;

    /// <summary>Place of a text between a car and the edge of the screen, above the signs of its keys.</summary>
    private const float AboveKeys = 374, WidthBesideCar = 460;

    /// <summary>Height of a hint between the fields of the weapon selector and the keys below them.</summary>
    private const float BelowWeapons = 118;

    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private CutoutMask mask = null!;
    private Rectangle descriptionPanel = null!;
    private Label descriptionText = null!;
    private IconVisual descriptionArrow = null!;
    private HoldPrompt skipTutorialButton = null!, gameTutorialSkipButton = null!;
    /// <summary>
    /// Control that must hold the focus; null when the step has none or blocks the whole screen.
    /// </summary>
    private Control? target;
    private bool isInList, hasLesson = true;
    private string descriptionKey = "";
    /// <summary>
    /// Device in use when the texts were last written; OnLateFrame compares it to notice a change.
    /// </summary>
    private Device device;

    /// <summary>
    /// The label keeps its last text after HideStep, so whether the panel runs decides.
    /// </summary>
    public string Description => descriptionPanel.IsRunning ? descriptionText.Plain : "";

    public bool OffersSkip => skipTutorialButton.IsRunning || gameTutorialSkipButton.IsRunning;

    public static void AddTo(SceneObject canvas) => canvas.Add(new TutorialView()).Build(canvas);

    public void PostResolved() => localizationManager.AddListener<LanguageChangedEvent>(_ => Write(), EventContextType.Global);

    /// <summary>
    /// Replaces the step before it. BlockAllScreen drops the target, so the mask is active without
    /// a hole and no hint appears. Otherwise the mask is active only if there is a target.
    /// </summary>
    public void ShowStep(Control? target, TutorialPointerType pointerType, string descriptionKey)
    {
        bool blocksAll = pointerType == TutorialPointerType.BlockAllScreen;
        (this.target, this.descriptionKey, isInList) = (blocksAll ? null : target, descriptionKey, pointerType == TutorialPointerType.ForPauseShop);
        (mask.Target, mask.Object.IsActive) = (this.target?.Area, blocksAll || target != null);
        descriptionPanel.Object.IsActive = descriptionKey != "" && !blocksAll;
        descriptionPanel.Object.Get<Motions>().Play(nameof(Moves.Hoisted));
        // These places last only for steps without a target; with one, OnLateFrame overrides them
        // once the mask has a hole.
        if (pointerType == TutorialPointerType.ForDriving) descriptionPanel.Place(Spot.LowerRight, Metrics.Margin, AboveKeys, WidthBesideCar, 0);
        else if (pointerType is TutorialPointerType.ForFight or TutorialPointerType.ForShoot or TutorialPointerType.ForReload)
            descriptionPanel.Place(Spot.Upper, 0, Metrics.AboveFight, Width, 0);
        else descriptionPanel.PlaceBesideHero(pointerType == TutorialPointerType.ForWeaponSelectorSlot ? BelowWeapons : AboveFoot, Width, 0);
        Write();
    }

    /// <summary>
    /// Clearing the target stops OnLateFrame from placing the arrow, which would switch it on
    /// again. The skip prompts stay as they are.
    /// </summary>
    public void HideStep() => (target, mask.Target, mask.Object.IsActive, descriptionPanel.Object.IsActive, descriptionArrow.Object.IsActive)
        = (null, null, false, false, false);

    /// <summary>
    /// Both prompts occupy the same spot and listen to the same key, so this one gives way while
    /// the other runs.
    /// </summary>
    public void ToggleSkipTutorialButton(bool status) => Toggle(skipTutorialButton, status && !gameTutorialSkipButton.IsRunning);

    public void ToggleGameTutorialSkipButton(bool status, bool hasLesson)
    {
        // Toggle returns early for a prompt that is already shown, so a change of words alone has
        // to be written here.
        if (this.hasLesson != hasLesson)
        {
            this.hasLesson = hasLesson;
            Write();
        }
        Toggle(gameTutorialSkipButton, status);
    }

    protected override void OnLateFrame()
    {
        // Write stores the new device, so this happens once per change.
        if (device != World.Input.LastDevice) Write();
        if (target is not { IsAlive: true }) return;
        // Takes the focus back whenever it has left the target, but only while the target can hold
        // it.
        if (!target.IsFocused && World.Interface.Focus.CanHold(target)) target.TakeFocus();
        // Without a hole the pattern doesn't match, and the hint stays where it was.
        if (mask.Hole is var (from, to) && descriptionPanel.IsRunning) PlaceDescription(from, to);
    }

    /// <summary>
    /// Positions the text above or below the control, on the side with more room, with the arrow between them. Beside a line of a list, whose neighbours
    /// stay readable.
    /// </summary>
    private void PlaceDescription(Vector2 from, Vector2 to)
    {
        Vector2 screen = Sewing.AreaOf(mask).Extent, middle = (from + to) / 2;
        if (isInList)
        {
            descriptionPanel.Place(Spot.UpperLeft, to.X + Gap, middle.Y - descriptionPanel.Height / 2, Width, 0);
            // The arrow's middle lies 64 / 2 + 4 = 36 right of the control. Being 44 wide, it
            // covers 14 to 58 of the gap of 64, which leaves 14 to the control and 6 to the text.
            PlaceArrow("back", new(to.X + Gap / 2 + 4, middle.Y));
            return;
        }

        // Y grows downwards: on a screen 1080 high, a control with its middle at 300 is in the
        // upper half and gets its text below.
        bool isBelow = middle.Y < screen.Y / 2;
        // Centres the text on the control but keeps it within the margins: a middle at X = 100
        // would give -220, so the margin is taken instead. The screen must be at least Width plus
        // two margins wide, since Math.Clamp throws if its bounds cross.
        float left = Math.Clamp(middle.X - Width / 2, Metrics.Margin, screen.X - Metrics.Margin - Width);
        // Placed by its upper edge, a text above the control has to be lifted by its own height,
        // which depends on the words.
        descriptionPanel.Place(Spot.UpperLeft, left, isBelow ? to.Y + Gap : from.Y - Gap - descriptionPanel.Height, Width, 0);
        PlaceArrow(isBelow ? "up" : "down", middle with { Y = isBelow ? to.Y + Gap / 2 + 4 : from.Y - Gap / 2 - 4 });
    }

    /// <summary>
    /// Takes the middle, while Place wants the upper left corner: 500 becomes 478 for an arrow of
    /// 44.
    /// </summary>
    private void PlaceArrow(string icon, Vector2 middle)
    {
        Sewing.AreaOf(descriptionArrow).Place(Spot.UpperLeft, middle.X - ArrowSize / 2, middle.Y - ArrowSize / 2, ArrowSize, ArrowSize);
        (descriptionArrow.Icon, descriptionArrow.Object.IsActive) = (icon, true);
    }

    /// <summary>
    /// Activates before writing, because Write leaves the prompts' words alone while neither of
    /// them runs.
    /// </summary>
    private void Toggle(HoldPrompt button, bool status)
    {
        if (button.Object.IsActive == status) return;
        button.Object.IsActive = status;
        Write();
    }

    /// <summary>
    /// Translates everything anew from the stored key and flag, so it can be called at any time
    /// after Build.
    /// </summary>
    private void Write()
    {
        device = World.Input.LastDevice;
        if (descriptionKey != "") descriptionText.Text = localizationManager.Translate(new LocalizationManager.String(descriptionKey));
        if (!OffersSkip) return;
        skipTutorialButton.Words = localizationManager.Translate("HoldToSkipLesson");
        gameTutorialSkipButton.Words = localizationManager.Translate(hasLesson ? "HoldToSkipLesson" : "HoldToSkip");
    }

    private void Build(SceneObject canvas)
    {
        var dark = canvas.AddScreen("Darkening");
        dark.Get<Rectangle>().CatchesPointer = true;
        mask = dark.Add(new CutoutMask());

        // The height follows the text, while the width comes from each call of Place; that is why
        // those pass a height of 0.
        descriptionPanel = canvas.AddArea("Hint").Fit(width: false);
        var panel = descriptionPanel.Object;
        panel.IsActive = false;
        panel.Add(new Backdrop(BackdropKind.Sheet));
        panel.Add(new Stack { Padding = new(32, 20, 32, 20) });
        panel.Add(new Motions()).With(nameof(Moves.Hoisted), Moves.Hoisted);
        descriptionText = panel.AddLabel("Words", "", Letters.Lead, Palette.Ink, wraps: true, TextAlign.Centre);
        descriptionArrow = canvas.AddIcon("Arrow", "up", Palette.Cloth, ArrowSize);
        descriptionArrow.Object.IsActive = false;

        // The manager is read when the prompt is done, not while building, so it need not be
        // injected yet.
        skipTutorialButton = AddSkip("SkipLesson", () => tutorialManager.SkipTutorial());
        gameTutorialSkipButton = AddSkip("SkipTutorial", () => tutorialManager.AskWhatToSkip());

        HoldPrompt AddSkip(string name, Action skip)
        {
            var area = canvas.AddArea(name).Place(Spot.Upper, 0, Metrics.Margin, 0, 0).Fit();
            area.Object.IsActive = false;
            return area.Object.Add(new HoldPrompt { KeyAction = nameof(InputType.Notice), Done = skip });
        }
    }
}
