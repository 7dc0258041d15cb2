/*
 * Builds and runs the casino wheel's screen, with the disc on one side and the text, lock and
 * buttons on the other. AddTo puts the manager and the view on the same screen. The base class
 * moves the wheel through its states, while this class decides where it lands, when it is locked
 * and when it can be left. The manager sets the lock through SetActiveBlockerPanel, and SetButtons
 * combines it with the state.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Wheels;

public sealed class CasinoWheelOfFortuneView : WheelOfFortuneView, ICasinoWheelOfFortuneView
{
    public const int CellsCount = 10;

    private const float CellAngle = 360f / CellsCount;

    [Inject] private CasinoWheelOfFortuneManager manager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IGamblesView gamblesView = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private SceneObject blockPanel = null!;
    private Group wheel = null!;
    private Label timer = null!;
    private LocalizedHints hints = null!;

    /// <summary>The remaining waiting time; empty while the wheel is free.</summary>
    public string TimerText => blockPanel.IsActive ? timer.Text : "";

    protected override IWheelOfFortuneManager Manager => manager;
    protected override string DoublePlacement => RewardedAdsPlacements.DblCasino;
    protected override float MaximumSpeed => 15;

    /// <summary>
    /// Leaving during the run costs nothing, as the waiting period starts only at the stop and the
    /// manager keeps the drawn prize. Once the wheel brakes, the spin has to be finished and
    /// claimed.
    /// </summary>
    private bool CanLeave => CurrentState is WheelState.Prepared or WheelState.Running;

    public static void AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("CasinoWheel");
        screen.Add(new CasinoWheelOfFortuneManager());
        var view = new CasinoWheelOfFortuneView();
        var stage = screen.AddStage(GambleType.WheelOfFortune.TitleKey());
        var corner = stage.AddCorner();
        corner.AddPurse(CurrencyInfo.Money);
        corner.AddPurse(CurrencyInfo.Gems);
        var disc = stage.AddArea("Wheel").Place(Spot.Middle, -300, 66, 860, 860).Object;
        disc.Add(new Disc(view));
        view.wheel = disc.Add(new Group());

        var side = stage.AddArea("Side").Place(Spot.Middle, 520, 40, 620, 420).Object;
        Sewing.AreaOf(side.AddLabel("About", "About Gamble/WheelOfFortune", Letters.Lead, Palette.Cloth, wraps: true, align: TextAlign.Centre)).FillAcross(0, 0);
        view.blockPanel = side.AddArea("Lock").Fill().Object;
        view.blockPanel.IsActive = false;
        Sewing.AreaOf(view.blockPanel.AddIcon("Lock", "lock", Palette.InkQuiet, 84)).Place(Spot.Middle, 0, -24, 84, 84);
        view.timer = view.blockPanel.AddLabel("Timer", "", Letters.Poster, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(view.timer).Place(Spot.Middle, 0, 110, 620, 140);
        view.hints = screen.AddHints().Object.Get<LocalizedHints>();
        // Build adds the view to the screen, so the fields that SetButtons reads, such as
        // blockPanel and hints, are filled before it.
        view.Build(screen, side.AddColumn("Buttons", spacing: 24).FillAcross(150, 200).Object, stage.AddArea("Win").Place(Spot.Middle, -300, 160, 0, 0));
        // This runs after Build, which creates the buttons and gives them a size of its own.
        // Inactive ones are included, since the state decides later which of them show.
        foreach (var button in side.AllBelow<PushButton>(withInactive: true)) button.Area.Fit(false, false).Size = new(0, 72);
    }

    public override int GetItemsSize() => CellsCount;

    public override void Open()
    {
        // The base class opens the view through this method for each new spin too, so the banner
        // may be switched off several times before Close switches it on.
        adsManager.ToggleBanner(false);
        base.Open();
    }

    public override void Close()
    {
        base.Close();
        adsManager.ToggleBanner(true);
    }

    public override void BackButtonClicked(bool isSceneContext)
    {
        // Back does nothing while the wheel brakes. At rest it claims the plain prize instead of
        // leaving it behind.
        if (CanLeave) Leave();
        else if (CurrentState == WheelState.Stopped) Claim(false);
    }

    public void Leave()
    {
        Close();
        manager.Return(gamblesView, canvasManager);
    }

    public void ShowWaitingPrize() => StandOnPrize();

    public void SetTimerValue(string value) => timer.Text = value;

    public void SetActiveBlockerPanel(bool value)
    {
        // The manager calls this at every slow update, so the buttons are set only when the lock
        // really changes.
        if (blockPanel.IsActive == value) return;
        (blockPanel.IsActive, wheel.Opacity) = (value, value ? 0.35f : 1);
        SetButtons();
    }

    protected override float ChooseLanding(float nearest)
    {
        // Whole turns are added to the middle of the prize's segment until it is not before
        // nearest. For index 3 and nearest 37.4, (37.4 - 3.5) / 10 is rounded up to 4, which gives
        // 43.5. With nearest 0, as StandOnPrize passes, it stays at 3.5.
        float middle = CurrentId + 0.5f;
        return middle + Math.Max(0, MathF.Ceiling((nearest - middle) / CellsCount)) * CellsCount;
    }

    protected override void SetButtons()
    {
        base.SetButtons();
        // The base class shows the start button whenever the wheel is Prepared, so the lock has to
        // be applied after it.
        if (blockPanel.IsActive) StartButton.Object.IsActive = false;
        hints.Hints = CanLeave ? [Hint.Choose, Hint.Back] : [Hint.Choose];
    }

    private sealed class Disc(CasinoWheelOfFortuneView view) : Visual
    {
        /// <summary>
        /// The prize's segment is lit only at rest, so the spin doesn't give it away. In the area
        /// of 860 the radius is 430 - 14 = 416, the size at which WheelPainting draws unscaled.
        /// </summary>
        public override void Paint(IPaper paper, Vector2 size)
            => paper.Wheel(view.ItemsData, size / 2, size.X / 2 - 14, view.Position * CellAngle, view.CurrentState == WheelState.Stopped ? view.CurrentId : -1);
    }
}
