/*
 * Lays out the street wheel and decides what its strip shows and where it stops. AddTo builds it
 * hidden; Open clears the last landing and locks the buttons for a moment. SetButtons then shows a
 * way to spin, or a retry if no advert can be had. Once the strip brakes, ChooseLanding fixes the
 * cell, and from then on ItemAt puts the prize already held in CurrentId there, with a bait on
 * either side.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Casino.Wheels;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Mission.Rewards;

/// <summary>The street wheel: a row of prizes that scrolls past a mark.</summary>
public sealed class GameWheelOfFortuneView : WheelOfFortuneView
{
    private const int MaxItems = 50;

    /// <summary>Distance in cells from the middle of the prize at which the mark may come to rest.</summary>
    private const float BreakRandomRange = 0.3f;

    /// <summary>Seconds in which a key that was meant for the hero chooses nothing.</summary>
    private const float Grace = 0.6f;
    private const string Drop = nameof(Drop), Blink = nameof(Blink);

    /// <summary>Prizes that the strip just misses.</summary>
    private static readonly WheelItemData[] FakeWheelItems = [new("wares/sea_glass", 50), new("wares/tallies", 12000), new("wares/sea_glass", 15), new("skill", 1)];

    [Inject] private GameWheelOfFortuneManager manager = null!;
    [Inject] private GameWheelOfFortuneUiController controller = null!;

    private RandomSource random = null!;
    private Group buttons = null!;
    private Motions stage = null!, noInternetLabel = null!;
    private PushButton retryButton = null!, closeButton = null!;
    /// <summary>
    /// Set together with LandingCell in ChooseLanding; ItemAt does not read it while LandingCell is
    /// null.
    /// </summary>
    private (WheelItemData Before, WheelItemData After) neighbours;
    private double openedAt;

    /// <summary>The cell on which the strip stops; none before it brakes.</summary>
    public int? LandingCell { get; private set; }

    protected override IWheelOfFortuneManager Manager => manager;
    protected override string DoublePlacement => RewardedAdsPlacements.DblFortune;
    protected override float MaximumSpeed => 18;

    /// <summary>A stray key must not play an advert.</summary>
    protected override PushButton FirstChoice => manager.AsksForAdvert ? closeButton : StartButton;

    public static void AddTo(SceneObject canvas)
    {
        var cover = canvas.AddBackdrop("StreetWheel", BackdropKind.Veil, thickness: 0.8f).Fill().Object;
        cover.IsActive = false;
        cover.Add(new GameWheelOfFortuneUiController());
        var view = new GameWheelOfFortuneView { random = canvas.World.RandomFor("StreetStrip") };
        var stage = cover.AddArea("Stage").Fill().Object;
        view.stage = stage.Add(new Motions()).With(Drop, Global.Interface.Look.Moves.Dropped);
        var title = stage.AddLabel("Title", GambleType.WheelOfFortune.TitleKey(), Letters.Title, Palette.Cloth, align: TextAlign.Centre);
        Sewing.AreaOf(title).Place(Spot.Middle, 0, -320, 1600, 96);
        var strip = stage.AddArea("Strip");
        (strip.AnchorMin, strip.AnchorMax, strip.Size, strip.Position) = (new(0, 0.5f), new(1, 0.5f), new(0, 300), new(0, 30));
        strip.Object.Add(new PrizeStrip(view));

        var label = stage.AddLabel("NoInternet", "No advert to be had", Letters.Lead, Palette.RedLight, align: TextAlign.Centre);
        Sewing.AreaOf(label).Place(Spot.Middle, 0, 190, 1400, 48);
        label.Object.Add(new Group());
        // The curve climbs from 0 to 1 three times in a run: t = 0.5 gives 1.5 % 1 = 0.5.
        view.noInternetLabel = label.Object.Add(new Motions()).With(Blink, new(1, static t => t * 3 % 1) { Opacity = 0 });

        var line = stage.AddLine("Buttons", spacing: 40, gather: 0.5f, align: 0.5f).Place(Spot.Middle, 0, 280, 1600, 72).Object;
        view.buttons = line.Add(new Group());
        view.Build(cover, line, stage.AddArea("Win").Place(Spot.Middle, 0, -190, 0, 0));
        view.retryButton = line.AddButton("Retry", "Try again", view.CheckAdsButton, Weight.Main);
        view.closeButton = line.AddButton("NotNow", "Not now", view.Close);
        view.retryButton.Area.Size = view.closeButton.Area.Size = new(400, 72);
    }

    public override IUIController? GetCurrentController() => controller;

    public override int GetItemsSize() => MaxItems;

    /// <summary>
    /// With LandingCell at 43, cell 42 shows Before, 43 the prize and 44 After. While LandingCell
    /// is null the difference is null as well, matches no number, and each cell falls through to
    /// the base.
    /// </summary>
    public override WheelItemData ItemAt(int cell) => (cell - LandingCell) switch
    {
        0 => ItemsData[CurrentId],
        -1 => neighbours.Before,
        1 => neighbours.After,
        _ => base.ItemAt(cell),
    };

    public override void Open(int id)
    {
        (LandingCell, openedAt, buttons.IsInteractable) = (null, Clock.UnscaledNow, false);
        base.Open(id);
        stage.Play(Drop);
    }

    /// <summary>Closes the view. The prize of a paid spin is given also to a player who does not wait for it.</summary>
    public override void BackButtonClicked(bool isSceneContext)
    {
        if (CurrentState == WheelState.Prepared) Close();
        else Claim(false);
    }

    /// <summary>
    /// Asks for nothing itself: SetButtons reads CanSpin anew, so the start button comes back if an
    /// advert has become ready meanwhile.
    /// </summary>
    public void CheckAdsButton() => SetButtons();

    /// <summary>
    /// Returns the resting place in cells, where the half is the middle of a cell. From nearest =
    /// 40.7 the cell is 40 + 3 = 43, and the mark rests between 43.2 and 43.8, clear of both edges,
    /// so it is plain which prize was hit.
    /// </summary>
    protected override float ChooseLanding(float nearest)
    {
        // The landing lies far beyond the edge of the screen, so nobody sees the three cells change.
        LandingCell = (int)nearest + 3;
        // The second index is the first plus 1 to 3, wrapped at 4, so the two baits are different
        // entries: 2 and a step of 3 give 5 % 4 = 1. Range has to leave out its upper bound for
        // this, as the indexing does.
        int before = random.Range(0, FakeWheelItems.Length), after = (before + random.Range(1, FakeWheelItems.Length)) % FakeWheelItems.Length;
        neighbours = (FakeWheelItems[before], FakeWheelItems[after]);
        return LandingCell.Value + 0.5f + random.Range(-BreakRandomRange, BreakRandomRange);
    }

    protected override void SetButtons()
    {
        base.SetButtons();
        // Before a spin either the start button shows, or the retry button with the notice, and
        // the close button beside them. In any other state all of these are hidden.
        bool isPrepared = CurrentState == WheelState.Prepared, isOffline = isPrepared && !manager.CanSpin;
        closeButton.Object.IsActive = isPrepared;
        retryButton.Object.IsActive = noInternetLabel.Object.IsActive = isOffline;
        if (isOffline) noInternetLabel.Play(Blink);
        StartButton.Object.IsActive = isPrepared && !isOffline;
        // Set on each call, because how a spin is paid follows the advert state and can change
        // between two looks.
        StartButton.Object.Get<LocalizedText>().SetKey(manager.AsksForAdvert ? "Spin for an advert" : "Casino/Spin");
        StartButton.Object.Get<ButtonLook>().Icon = manager.AsksForAdvert ? "play" : "";
    }

    protected override void OnFrame()
    {
        // Measured in unscaled time, since the controller pauses game time while the wheel is
        // open. Open has locked the buttons, and this line unlocks them after 0.6 seconds.
        buttons.IsInteractable = Clock.UnscaledNow - openedAt >= Grace;
        base.OnFrame();
    }
}
