using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Offers;
using Halyard.Game.Mission.Input.OnScreen;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Displays;

namespace Halyard.Game.Mission.Hud.Tips;

/// <summary>
/// Shows the one-time tips below the offers, one after another, with the keys of the device in use; those on fighting stand above the fight, unless somebody's
/// face is there. A tip for what the hero does at the moment comes before all others.
/// </summary>
[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class HudTips(BaseTip[] authored) : Component, IPostResolved
{
    private const float HpPercentForShowHealTip = 50, ShownSeconds = 8;

    /// <summary>Seconds after which a tip gives way to one that is needed now, and after which it counts as given.</summary>
    private const float ReadSeconds = 4, SeenSeconds = 2;

    /// <summary>Seconds without a tip, an offer, a fight or speed before a tip on how to get somewhere, which can wait.</summary>
    private const double RestSeconds = 5;

    /// <summary>Seconds for which the tip on the map leaves the first word to the one on the next chapter, once the HUD is back.</summary>
    private const float StorySeconds = 1;

    /// <summary>Whoever has won the last quest of the story needs no words on the map.</summary>
    private const string LastOfStory = "TestLineExternal/Quest01";

    /// <summary>Seconds after which something is over for which nobody has asked for a tip again.</summary>
    private const double AskedSeconds = 0.2;

    /// <summary>
    /// Metres within which he watches the face of whoever attacks him, its height above the ground, and the reference pixels that a tip keeps from it.
    /// </summary>
    private const float FaceReach = 30, FaceHeight = 1.6f, FaceRoom = 45;

    /// <summary>Tips for a touch screen: they name buttons by their words, or no control at all.</summary>
    private static readonly string[] ForFingers =
    [
        TipType.Heal, TipType.ZeroAmmo, TipType.FirstLevelUP, TipType.BribePolice, TipType.OpenBoss, TipType.GuardedBoss, TipType.Striker, TipType.Cover,
        TipType.TakeCover, TipType.Chase, TipType.InShop, TipType.Lenience,
    ];

    /// <summary>Tips on the fight that he is in. They must not lie over whom they explain.</summary>
    private static readonly string[] OnFight =
        [TipType.Striker, TipType.Fists, TipType.Guard, TipType.GuardKick, TipType.Cover, TipType.TakeCover, TipType.Strike, TipType.Draw, TipType.Shoot];

    /// <summary>Tips on what lasts for a few seconds. They take the place of another one on the fight at once, which can come again.</summary>
    private static readonly string[] OnGuards = [TipType.Guard, TipType.GuardKick, TipType.OpenBoss];

    /// <summary>Tips that say what an offer is for, and stand beside it.</summary>
    private static readonly string[] OnOffers = [TipType.FirstLevelUP, TipType.ZeroAmmo];

    /// <summary>Tips on what comes after a fight or a chase, and stands in the way of one.</summary>
    private static readonly string[] ForPeace =
        [TipType.Story, TipType.InShop, TipType.FirstLevelUP, TipType.Skills, TipType.Map, TipType.Ride, TipType.Chest, TipType.Lenience];

    /// <summary>All tips: those that there always are, and one for each thing that a tip has named since the start.</summary>
    private readonly List<BaseTip> tips = [.. authored];

    private readonly Queue<BaseTip> waiting = new();
    private readonly List<Vector3> attackers = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IAttackers[] sides = null!;
    [Inject] private IAdvertTact tact = null!;

    private Visitor visitor = null!;
    private SceneObject column = null!, aboveFight = null!;
    private Label words = null!;
    private Device device;
    private float secondsLeft;
    private double enabledAt, restsUntil;

    /// <summary>Whether the tip that is shown is about what the hero did as it came.</summary>
    private bool isForAction;

    /// <summary>Whether he no longer does that.</summary>
    private bool IsPast => isForAction && Shown is { IsDue: false, Passes: false } && currentActorProcessor.GetCurrentActor().Tip != Shown.GetTipName();

    public IReadOnlyList<BaseTip> All => tips;

    public BaseTip? Shown { get; private set; }

    public string Text => Shown != null ? words.Plain : "";

    /// <summary>Height of the panel's lower edge as a share of the picture's, or 1 while there is none.</summary>
    public float LowerEdge => visitor.Object.IsActive ? Sewing.AreaOf(visitor).ToCanvas(Vector2.Zero).Y / World.Interface.Size.Y : 1;

    /// <summary>Reference pixels from the upper edge of the picture to the end of a tip above the fight; 0 while there is none.</summary>
    public float EndAboveFight => visitor.Object.IsActive && visitor.Object.Parent == aboveFight ? (1 - LowerEdge) * World.Interface.Size.Y : 0;

    /// <param name="column">Holds the offers.</param>
    /// <param name="aboveFight">Holds the tips on fighting.</param>
    public static HudTips AddTo(SceneObject screen, SceneObject column, SceneObject aboveFight, params BaseTip[] all)
    {
        var tips = screen.Add(new HudTips(all) { column = column, aboveFight = aboveFight });
        var panel = column.AddColumn("Tip", padding: new(114, 16, 14, 16)).Fit().Object;
        panel.Add(new Backdrop(BackdropKind.Dark));
        panel.Add(new TapButton(tips.OnClick));
        tips.visitor = Visitor.AddTo(panel);
        var flag = NoticeFlag.AddTo(panel);
        flag.Show("info", Palette.Blue);
        Sewing.AreaOf(flag).Place(Spot.Left, 14, 0, 84, 56).IsLeftOut = true;
        tips.words = panel.AddLabel("Words", "", Letters.Body, Palette.Cloth, wraps: true);
        Sewing.AreaOf(tips.words).Fit();
        return tips;
    }

    public void PostResolved()
    {
        foreach (var tip in tips) Load(tip);
        inputManager.SubscribeToInputEvent(InputType.Map, value =>
        {
            if (value <= 0) return;
            CountAsGiven(Find(TipType.Map, subject: null));
            if (Shown?.GetTipName() == TipType.Map) secondsLeft = 0;
        }, callWithLastInput: false);
    }

    /// <summary>Shows a tip, unless the player has had it. One that no longer applies when its turn comes is kept for another time.</summary>
    /// <param name="subject">Text key of the thing that it is about, for a tip that names one.</param>
    public void Show(string tipName, string? subject = null)
    {
        if (Find(tipName, subject) is not { } tip) return;
        tip.AskedAt = Clock.Now;
        // Where the story went on before is no news any more.
        if (tipName == TipType.Story)
            foreach (var former in waiting)
                if (former.GetTipName() == tipName && former != tip) CountAsGiven(former);
        if (tip is { ShouldActivate: true, Passes: false } && tip != Shown && !waiting.Contains(tip)) waiting.Enqueue(tip);
    }

    /// <summary>Whether the player has read a tip, or has shown that he does not need it.</summary>
    public bool IsGiven(string tipName) => Find(tipName, subject: null) is { ShouldActivate: false };

    public void OnClick()
    {
        CountAsGiven(Shown);
        secondsLeft = 0;
    }

    protected override void OnEnable()
    {
        enabledAt = Clock.Now;
        // After a film or a talk nobody needs it any more, nor what is in the shop after a look into that.
        if (IsPast || Shown?.GetTipName() == TipType.InShop) secondsLeft = 0;
        Write();
    }

    protected override void OnFrame()
    {
        if (100 * playerManager.GetPlayerHP() <= HpPercentForShowHealTip * playerManager.GetPlayerMaxHP()) Show(TipType.Heal);
        if (secondsLeft <= ShownSeconds - SeenSeconds) CountAsGiven(Shown);
        NoteUsedKeys();
        var needed = FindNeeded();
        if (device != World.Input.LastDevice) Write();

        if (Shown != null && !OnOffers.Contains(Shown.GetTipName())) noticeKey.StandAside();
        if (Shown?.GetTipName() is { } shown && (shown == TipType.Walk || ForPeace.Contains(shown))) noticeKey.LetRead();
        if (Shown?.GetTipName() == TipType.Story) noticeKey.LetStorySettle();
        if (Shown != null || !noticeKey.IsQuiet) restsUntil = Clock.Now + RestSeconds;
        if (visitor.Object.Parent == aboveFight && HidesFace(visitor.Object)) visitor.Object.SetParent(column);
        secondsLeft -= Clock.Delta;
        bool isTooLateSoon = Shown != null && needed != null && OnFight.Contains(Shown.GetTipName()) && OnGuards.Contains(needed.GetTipName());
        if (secondsLeft > (needed != null || IsPast ? ShownSeconds - ReadSeconds : 0) && Shown != null && IsUseful(Shown) && !isTooLateSoon) return;
        if (Shown is { ShouldActivate: true } unread && IsPutOff(unread)) waiting.Enqueue(unread);
        Shown = null;
        visitor.Leave();
        // The keys of play are back a frame after the HUD, and until then no tip on them applies.
        if (visitor.Object.IsActive || World.Input.Situation is "" or KeySituations.Menu || (needed ?? TakeWaiting()) is not { } next) return;

        // One that somebody has asked for is not over with what he does.
        (Shown, secondsLeft, isForAction) = (next, ShownSeconds, next == needed && !waiting.Contains(next));
        visitor.Object.SetParent(OnFight.Contains(next.GetTipName()) && !HidesFace(aboveFight) ? aboveFight : column);
        Write();
        visitor.Stay();
    }

    /// <summary>Finds tips for what the player does for the first time, or what is about to pass. Those of the map wait until no marker leads him.</summary>
    private BaseTip? FindNeeded()
    {
        string? needed = currentActorProcessor.GetCurrentActor().Tip;
        // A lesson teaches all the rest, but for what helps against gunmen.
        bool isTaught = gameConditionManager.IsTutorialActive();
        if (isTaught && needed != TipType.Reverse && (needed is not (TipType.Cover or TipType.TakeCover) || gameConditionManager.IsTutorialShowing())) return null;
        if (!isTaught && gameModeManager.CurrentGameMode() == GameModeType.GlobalGame && !gameConditionManager.IsQuestActive()
            && Clock.Now > enabledAt + StorySeconds && !globalQuestManager.IsQuestFinished(LastOfStory))
        {
            // Before he has walked half the way to the next chapter.
            Show(TipType.Ride);
            Show(TipType.Map);
        }
        // Whoever is wanted for the first time gets away only if he knows how. No lesson on a key is as urgent.
        if (!isTaught && Find(TipType.BribePolice, subject: null) is { ShouldActivate: true } escape && waiting.Contains(escape) && IsUseful(escape)) return escape;
        foreach (var tip in tips)
            if (tip.ShouldActivate && (tip.GetTipName() == needed || (!isTaught && (tip.IsDue || tip.Passes))) && tip != Shown && IsUseful(tip)) return tip;
        return null;
    }

    /// <summary>Whoever finds a key by himself, or in the tutorial, needs no tip that teaches it.</summary>
    private void NoteUsedKeys()
    {
        foreach (var tip in tips)
        {
            if (tip is not { Teaches: { } action, IsKnown: false } || tip.Situation != World.Input.Situation || !World.Input.IsDown(action, tip.Situation)) continue;
            tip.IsKnown = true;
            CountAsGiven(tip);
        }
    }

    private void CountAsGiven(BaseTip? tip)
    {
        if (tip is not { ShouldActivate: true }) return;
        tip.CloseTip();
        preferenceManager.SaveValue(tip.Flag, false);
    }

    private BaseTip? Find(string tipName, string? subject)
    {
        foreach (var tip in tips)
            if (tip.GetTipName() == tipName && tip.Subject == subject) return tip;
        if (subject == null) return null;
        var named = new BaseTip(tipName, subject: subject,
            words: tipName == TipType.Story ? () => globalQuestManager.FinishedCount == 0 ? TipType.StoryBegins : TipType.Story : null);
        Load(named);
        tips.Add(named);
        return named;
    }

    private void Load(BaseTip tip) => tip.Init(preferenceManager.LoadValue(tip.Flag, true));

    private BaseTip? TakeWaiting()
    {
        for (int left = waiting.Count; left > 0; left--)
        {
            var tip = waiting.Dequeue();
            if (!tip.ShouldActivate) continue;
            if (IsPutOff(tip) || (ForPeace.Contains(tip.GetTipName()) && !noticeKey.IsQuiet) || IsBehindStory(tip) || MustRest(tip)) waiting.Enqueue(tip);
            else if (IsUseful(tip)) return tip;
        }
        return null;
    }

    private bool MustRest(BaseTip tip) => Clock.Now < restsUntil && tip.GetTipName() is (TipType.Ride or TipType.Map);

    /// <summary>Whether a tip only tells what is for sale, while a quest still runs or the story has yet to say where it goes on, or has just done so.</summary>
    private bool IsBehindStory(BaseTip tip) => tip.GetTipName() == TipType.InShop
        && (noticeKey.IsStoryFresh || gameConditionManager.IsQuestActive() || waiting.Any(other => other.GetTipName() == TipType.Story && IsUseful(other)));

    /// <summary>Whether an area of the screen lies over the face of somebody who attacks the hero.</summary>
    private bool HidesFace(SceneObject area)
    {
        if (!area.IsActive) return false;
        IAttackers.FindAttackers(sides, playerManager.GetPlayerID(), playerManager.GetPlayerPosition(), FaceReach, attackers);
        var (rectangle, room) = (area.Get<Rectangle>(), new Vector2(FaceRoom));
        foreach (var place in attackers)
        {
            var screen = cameraManager.WorldToScreenPoint(place + Vector3.UnitY * FaceHeight);
            var face = rectangle.FromScreen(new(screen.X, screen.Y));
            if (screen.Z > 0 && Vector2.Clamp(face, -room, rectangle.Extent + room) == face) return true;
        }
        return false;
    }

    /// <summary>Whether a tip waits for the end of a fight, or until the police no longer look for him.</summary>
    private bool IsPutOff(BaseTip tip) => ForPeace.Contains(tip.GetTipName()) && tact.IsInAction;

    /// <summary>False while the tip's subject is out of place, and for one that names what fingers do not have.</summary>
    private bool IsUseful(BaseTip tip) => tip.Applies && !IsPutOff(tip) && (!tip.Passes || Clock.Now - tip.AskedAt < AskedSeconds)
        && (device != Device.Touch || ForFingers.Contains(tip.GetTipName()) || tip is { Subject: null } && tip.GetTipName() == TipType.Story)
        && FitsQuest(tip);

    /// <summary>
    /// Whoever plays a quest needs no way to one, and who plays none no words on what holds in one. There the sign of a new level tells of skill points.
    /// </summary>
    private bool FitsQuest(BaseTip tip) => tip.GetTipName() switch
    {
        TipType.Story or TipType.Map or TipType.Ride => !gameConditionManager.IsQuestActive(),
        TipType.Lenience or TipType.Skills => gameConditionManager.IsQuestActive(),
        _ => true,
    };

    private void Write()
    {
        device = World.Input.LastDevice;
        if (Shown == null) return;
        object?[]? subject = Shown.Subject is { } key ? [localizationManager.Translate(key)] : null;
        words.Text = localizationManager.Translate(new LocalizationManager.String(Shown.Words, subject));
    }
}
