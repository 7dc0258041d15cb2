using System.Globalization;
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Effects;
using Halyard.Game.Mission.Hud.Job;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Displays;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Hud;

/// <summary>The view of the HUD, which forwards each call to the part that shows it.</summary>
public sealed class CommonGameView : BaseView, ICommonGameView, IBackButtonListener
{
    /// <summary>Seconds for which the sign of a new level has to be shown, or it comes again after whatever has hidden it.</summary>
    private const double LevelReadSeconds = 3;

    /// <summary>Seconds after a talk or film in which its key may still be held to skip that, and those for which it is only pressed.</summary>
    private const double AfterStorySeconds = 0.6, PressSeconds = 0.5;

    /// <summary>Unspent skill points from which on the player seems not to know of them.</summary>
    private const int ManyPoints = 4;

    private const string UnknownNameKey = "UnknownNameKey";

    /// <summary>What is told in place of the next chapter once there is none: the hill is a park now.</summary>
    private const string AfterStoryKey = "About Park/Enter";

    /// <summary>Place of the offers, below money, stars, gems and experience.</summary>
    private const float OffersTop = 280, OffersWidth = 560;

    /// <summary>Width of a tip above a fight, between the job and the money.</summary>
    private const float FightTipWidth = 740;

    [Inject] private ICommonGameUIController controller = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IGameNotificationsUIController strip = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISkillView skillView = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IPlayerPhoneManager playerPhoneManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] sides = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    private readonly NoticeOffer levelUpOffer, bribeOffer, ammoOffer, shopOffer, call;
    private BloodEmitter bloodEmitter = null!;
    private UIAirEffect airEffect = null!;
    private SceneObject targetMarkPlace = null!, signPlace = null!;
    private MarkLayer marks = null!;
    private TargetMarkObject defaultMark = null!;
    private MiniMap miniMap = null!;
    private JobPanel job = null!;
    private MessageStream messages = null!, urgentMessages = null!;
    private RewardFlights flights = null!;
    private WeaponSwipe selector = null!;
    private TouchBar touchBar = null!;
    private HudTips tips = null!;
    private ShotButton[] abilityButtons = [];
    private SceneObject[] news = [];

    private double storyEndedAt = double.NegativeInfinity;

    /// <summary>Time at which the key to the menu went down right after a talk or film. It counts if he lets go of it soon.</summary>
    private double? doubtfulPress;

    /// <summary>Whether the player has had the sign of his last level before him for long enough to read it.</summary>
    private bool isLevelRead;

    /// <summary>Whether a new level has been told, so that a tip may say what its collapsed flag is for.</summary>
    private bool ExplainsLevel => levelUpOffer.Name != null && noticeKey.Holder == levelUpOffer && Clock.Now > levelUpOffer.FoldsAt;

    /// <summary>Whether points have gathered, since quest after quest left no time for the sign of a new level.</summary>
    private bool HasUntoldPoints => gameModeManager.CurrentGameMode() == GameModeType.GlobalGame && storageManager.SkillPoints >= ManyPoints
        && !tips.IsGiven(TipType.FirstLevelUP);

    /// <summary>Whether he walks about the city, where nobody else explains the keys to him. On the way into a vehicle it is too late for them.</summary>
    private bool IsOutOnFoot => gameModeManager.CurrentGameMode() == GameModeType.GlobalGame && World.Input.Situation == KeySituations.Foot
        && currentActorProcessor.GetCurrentActor() is not IGoToCarPlayerActor;

    private bool IsWanted => policeManager.CurrentCriminalStars() > 0;

    /// <summary>Whether he had better strike back. From constables who come to arrest him he has to run.</summary>
    private bool IsInBrawl => IsBoxing && !IsWanted;

    private bool IsBoxing
    {
        get
        {
            foreach (var side in sides)
                if (side.IsBrawling(playerManager.GetPlayerID())) return true;
            return false;
        }
    }

    /// <summary>Whether anybody would fire at him.</summary>
    private bool AreGunsOut
    {
        get
        {
            foreach (var side in sides)
                if (side.CountGunmen(playerManager.GetPlayerID()) > 0) return true;
            return false;
        }
    }

    /// <summary>Whether he fights with his fists though he carries a gun.</summary>
    private bool CouldDrawGun => !playerWeaponManager.HoldsGun && !playerWeaponManager.IsSwitchLock(ShotSlot.Shoot)
        && playerWeaponManager.Carries(ShotSlot.Shoot, static weapon => weapon.HasRange());

    private CommonGameView()
    {
        levelUpOffer = new()
        {
            Icon = "skill", TitleKey = "Skill points wait", AnswerKey = "Skills", Rank = OfferRank.Idle, Accept = OnLevelUp, IsStanding = true,
        };
        bribeOffer = new()
        {
            Icon = "police", Flag = Palette.Red, TitleKey = "Lose the stars", AnswerKey = "Watch an advert", IsAdvert = true, Accept = BribeClick,
            IsStanding = true, IsDiscreet = true,
        };
        ammoOffer = new()
        {
            Icon = "ammo", TitleKey = "Out of ammo", AnswerKey = "Buy ammo", Rank = OfferRank.Urgent, Accept = BuyMaxRelevantAmmo, IsStanding = true,
        };
        shopOffer = new()
        {
            Icon = "shop", TitleKey = "Money waits", AnswerKey = "Shop", Rank = OfferRank.Quiet, Accept = () => touchBar.GoToShop(), IsStanding = true,
        };
        call = new()
        {
            Icon = "phone", TitleKey = UnknownNameKey, AnswerKey = "Answer", Rank = OfferRank.Call, Accept = PickupPhone, Decline = CancelPhone,
        };
    }

    /// <param name="canvas">Carries the controller, which also runs while the screen is closed.</param>
    public static void AddTo(SceneObject screen, SceneObject canvas)
    {
        screen.Add(new CommonGameView()).Build(screen);
        canvas.Add(new CommonGameUIController());
    }

    public override IUIController? GetCurrentController() => controller;

    public override ViewType GetViewType() => ViewType.Toolbar;

    public override void Close()
    {
        base.Close();
        selector.Reset();
        bloodEmitter.Stop();
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        if (!IsOpened) return;
        if (Clock.UnscaledNow < storyEndedAt + AfterStorySeconds) doubtfulPress = Clock.UnscaledNow;
        else OnPause();
    }

    public void NoteStoryEnd() => storyEndedAt = Clock.UnscaledNow;

    public void OnPause() => canvasManager.OpenGlobalView(GlobalView.Menu);

    public void MapClick() => canvasManager.OpenGlobalView(GlobalView.Map);

    public void BribeClick() => controller.OpenBribeDialog();

    public void OnLevelUp()
    {
        OnPause();
        skillView.Open();
        menuToolbarView.ReturnToPlay();
    }

    public void PickupPhone() => playerPhoneManager.PickupPhone();

    public void CancelPhone() => playerPhoneManager.CancelIncomingCall();

    public void SetSelectorSprites(IReadOnlyList<string> sprites) => selector.SetSprites(sprites);

    public int GetSelectorItemsCount() => WeaponSwipe.Cells;

    public void SetDefaultMarkDistanceText(string text) => defaultMark.DistanceText = text;

    public void SetDefaultMarkPosition(Vector3 screenPos) => defaultMark.ShowAt(screenPos);

    public void ClearDefaultMark() => defaultMark.Object.IsActive = false;

    public void KeepMarksOff(SceneObject displays) => marks.Displays = [.. marks.Displays, displays];

    public void SetTargetMark(TargetMarkObject markObject)
        => markObject.Object.SetParent(markObject.Info.Shape == MarkShape.Flag ? targetMarkPlace : signPlace, keepWorldPose: false);

    public void CreateInGameMessage(string msg, MessageType messageType, string? icon, float iconSize)
    {
        var look = MessagePreset.Of(messageType);
        var message = new InGameMessage(msg, look.PresetColor, icon ?? "", iconSize, look.Cloth);
        // News in the middle would lie over whoever comes at him. A count is short, and a warning has to be seen.
        bool isInMiddle = look.IsUrgent && (look.IsWarning || message.IsCall || !noticeKey.IsInFight);
        (isInMiddle ? urgentMessages : messages).Add(message);
    }

    public void ForgetUrgentMessages() => urgentMessages.Clear();

    public void ForgetUrgentMessage(string msg) => urgentMessages.Drop(msg);

    public void ShowNewsOn(SceneObject? screen)
    {
        foreach (var thing in news) thing.SetParent(screen ?? Object, keepWorldPose: false);
    }

    public bool InGameMessageFree() => messages.IsFree;

    public void ShowLevelUpButton(bool show)
    {
        // After a film, a quest or a chase he need not read it a second time; the menu counts his points all the while.
        if (!show && levelUpOffer.SecondsShown >= LevelReadSeconds) isLevelRead = true;
        show &= !isLevelRead;
        Show(levelUpOffer, show);
        if (show && ExplainsLevel) tips.Show(TipType.FirstLevelUP);
        if (HasUntoldPoints) tips.Show(TipType.Skills);
    }

    public void TellLevel(int level)
    {
        levelUpOffer.Name = () => localizationManager.Translate(new LocalizationManager.String("WeaponLevel", [level]));
        noticeKey.Withdraw(levelUpOffer);
        (levelUpOffer.FoldsAt, levelUpOffer.SecondsShown, isLevelRead) = (null, 0, false);
    }

    public void TogglePoliceBribeButton(bool status) => Show(bribeOffer, status);

    public void SetAmmoOfferButtonState(bool state) => Show(ammoOffer, state);

    public void SetAmmoOfferPrice(int price) => ammoOffer.Price = price;

    public void BuyMaxRelevantAmmo() => controller.BuyMaxNeededAmmo();

    public void OpenPhonePanel(string? icon, string name)
    {
        (call.Icon, call.Name) = (icon ?? "phone", name.Length > 0 ? () => name : null);
        noticeKey.Offer(call);
    }

    public void ClosePhonePanel() => noticeKey.Withdraw(call);

    public bool IsPhonePanelOpened() => noticeKey.IsOffered(call);

    public void ToggleFreeGemsButton(bool status) => touchBar.ShowsFreeGems = status;

    public void SetShopButtonAnimationState(bool state)
    {
        touchBar.SetAttention(state);
        // Whoever can pay for rounds gets them without going there.
        bool isOffered = state && !shopManager.IsLocked() && !noticeKey.IsOffered(ammoOffer);
        if (isOffered == noticeKey.IsOffered(shopOffer)) return;
        shopOffer.Name = NameShopOffer(shopManager.GetDiscountItemsCount());
        Show(shopOffer, isOffered);
    }

    private Func<string>? NameShopOffer(int offered) => touchBar.IsWeaponEmpty ? () => localizationManager.Translate(ammoOffer.TitleKey)
        : offered > 0 ? () => localizationManager.SayNamed(localizationManager.Translate("Shelf/Discount"), offered) : null;

    public void SetDiscountItems(int count) => touchBar.SetDiscounts(count);

    public void OpenShopOnEquippedWeapon()
    {
        canvasManager.OpenGlobalView(GlobalView.Shop);
        controller.OpenShopOnEquippedWeapon();
    }

    public void OpenShopOnCurrentItem(string itemName)
    {
        // What led him there may no longer be true when he comes back.
        ForgetUrgentMessages();
        canvasManager.OpenGlobalView(GlobalView.Shop);
        controller.OpenShopOnBuyItem(itemName);
    }

    public void EmitUIBlood(Colour color, Vector3 from) => bloodEmitter.Emit(color, from);

    public void PulseAlarm(Colour colour) => bloodEmitter.Pulse(colour);

    public void BloodToggle(bool value) => bloodEmitter.IsEnabled = value;

    public void SetAirEffectAlpha(float value) => airEffect.SetAlpha(value);

    public void SetAirEffectAnimationDelay(float value) => airEffect.SetNextFrameDelay(value);

    public void RewardVisualize(string image, Rectangle fromTransform, bool isWeaponReward)
        => flights.Add(image, fromTransform, Sewing.AreaOf(isWeaponReward ? selector : miniMap),
            isWeaponReward ? SoundType.ChooseGun : SoundType.ButtonClick);

    public void ActivateTip(string type, string? subject = null) => tips.Show(type, subject);

    public IReadOnlyList<BaseTip> GetTips() => tips.All;

    public int GetAbilityButtonIndex(InputType inputType)
    {
        for (int i = 0; i < abilityButtons.Length; i++)
            if (abilityButtons[i].InputButton.Type == inputType) return i;
        throw new ArgumentException($"Not find ability button for input '{inputType}'.", nameof(inputType));
    }

    public void ChangeAbilityButtonSprite(int index, string sprite, string key)
    {
        abilityButtons[index].SetSprite(sprite);
        abilityButtons[index].Action = key;
    }

    public void ToggleAbilityButton(int index, bool state) => abilityButtons[index].Toggle(state);

    public void SetAbilityButtonIdle(int index, bool isIdle) => abilityButtons[index].IsIdle = isIdle;

    public void RefuseAbility(int index) => abilityButtons[index].Refuse();

    public void ToggleAbilityCooldown(int index, float value) => abilityButtons[index].CooldownToggle(value);

    public void ToggleQuestZoneWarning(bool status) => job.ZoneWarning.Object.IsActive = status;

    public void SetQuestZoneTimer(float time) => job.SetZoneTime(time);

    public void UpdateQuestKillsInfo(string info) => job.Kills.Figure = info;

    public void ToggleKillsCounter(bool state) => job.Kills.Object.IsActive = state;

    public void ActivateBrawlQuestPanel(bool value)
    {
        job.Score.Object.IsActive = value;
        if (!value) job.Score.Figure = JobPanel.NoScore;
    }

    public void DisplayQuestScore(int value) => job.Score.Figure = value.ToString(CultureInfo.CurrentCulture);

    public void OpenBrawlScorePanel(bool open, int timeToAggressive) => job.Brawl.Open(open, timeToAggressive);

    public void SetBrawlSliderValue(float value) => job.Brawl.SetTimeLeft(value);

    public void ChangeBrawlScore(int score, int timeToAggressive, int currentRecord)
        => job.Brawl.SetScore(score, timeToAggressive, localizationManager.Translate(new LocalizationManager.String("BrawlRecord", [currentRecord])));

    public void ShowBrawlMessage(string message) => job.Brawl.ShowTitle(message);

    public void SetQuestDistanceViewSlider(VehicleDistanceSliderConfig? value)
    {
        if (value is { } range) job.Distance.SetDistanceSlider(range);
        else job.Distance.Object.IsActive = false;
    }

    public bool MousePositionIsClear() => false;

    public void UpdateCompass(Vector3 euler) => miniMap.Heading = euler.Z;

    public void SetMapOverHero(bool value) => miniMap.IsOverHero = value;

    public void SetActiveUnderwaterRadar(bool value) => miniMap.IsRadar = value;

    protected override void OnFrame()
    {
        if (doubtfulPress is not { } pressedAt || World.Input.Bindings.Find(nameof(InterfaceKey.Back))?.Read(World.Input) > 0) return;
        doubtfulPress = null;
        if (Clock.UnscaledNow < pressedAt + PressSeconds) OnPause();
    }

    private void Show(NoticeOffer offer, bool isOffered)
    {
        if (isOffered) noticeKey.Offer(offer);
        else noticeKey.Withdraw(offer);
    }

    /// <summary>Builds the layers from back to front.</summary>
    private void Build(SceneObject screen)
    {
        airEffect = screen.AddArea("Wind").Fill().Object.Add(new UIAirEffect());
        screen.AddArea("Heart").Fill().Object.Add(new HeartGlow());
        bloodEmitter = screen.AddArea("Blood").Fill().Object.Add(new BloodEmitter());
        targetMarkPlace = screen.AddArea("Marks").Fill().Object;
        var offers = screen.AddColumn("Offers", spacing: 12, align: 1).Place(Spot.UpperRight, Metrics.Margin, OffersTop, OffersWidth, 320).Object;
        var aboveFight = screen.AddColumn("AboveFight", align: 0.5f).Place(Spot.Upper, 0, Metrics.AboveFight, FightTipWidth, 130).Object;
        // A tip can wait, and whoever is about to strike does not: the signs over people lie above it.
        signPlace = screen.AddArea("Signs").Fill().Object;
        marks = targetMarkPlace.Add(new MarkLayer { Signs = signPlace });
        defaultMark = TargetMarkObject.AddTo(targetMarkPlace.AddChild("DefaultMark"), new() { Shape = MarkShape.Flag, Dye = Dye.Amber });

        miniMap = MiniMap.AddTo(screen, MapClick);
        PlayerDisplays.AddTo(screen);
        TeamMateHPBarController.AddTo(screen);
        var kits = KitDisplay.AddTo(screen);
        selector = WeaponSwipe.AddTo(screen);
        var abilities = screen.AddAbilityRow();
        abilityButtons = [AddAbility(InputType.Ability1, 395, 290), AddAbility(InputType.Ability2, 520, 270), AddAbility(InputType.Ability3, 640, 270)];

        job = JobPanel.AddTo(screen);
        messages = MessageStream.AddTo(screen, isUrgent: false);
        urgentMessages = MessageStream.AddTo(screen, isUrgent: true);
        screen.Add(new GameNotificationsUIController());
        GameNotificationsView.AddTo(screen);

        var key = OfferCard.AddTo(screen, offers);
        tips = HudTips.AddTo(screen, offers, aboveFight,
        [
            new(TipType.Walk, () => IsOutOnFoot && !noticeKey.IsInFight, teaches: nameof(InputType.VerticalMove)),
            new(TipType.Strike, () => IsOutOnFoot && IsInBrawl && !playerWeaponManager.HoldsGun, teaches: nameof(InputType.Shoot)),
            new(TipType.Draw, () => IsOutOnFoot && !IsWanted && noticeKey.IsInFight && CouldDrawGun && (IsBoxing || AreGunsOut), teaches: nameof(InputType.Weapons)),
            new(TipType.Shoot, () => IsOutOnFoot && noticeKey.IsInFight && playerWeaponManager.HoldsGun, teaches: nameof(InputType.Aim)),
            new(TipType.Heal, () => kits.CanHeal, words: () => kits.AreAutomatic ? TipType.Heal : TipType.HealByHand),
            new(TipType.OpenBoss, passes: true), new(TipType.GuardedBoss), new(TipType.Striker), new(TipType.Fists),
            new(TipType.Guard), new(TipType.GuardKick), new(TipType.Cover), new(TipType.TakeCover, () => !IsWanted),
            new(TipType.ZeroAmmo, () => key.Holder == ammoOffer || key.Holder == shopOffer || key.Shown == null, passes: true),
            new(TipType.FirstLevelUP, () => ExplainsLevel), new(TipType.Skills, () => IsOutOnFoot && HasUntoldPoints), new(TipType.BribePolice, () => IsWanted),
            new(TipType.Map, () => key.IsAtPeace),
            new(TipType.Ride, () => key.IsAtPeace && IsOutOnFoot, words: () => tips.IsGiven(TipType.Drive) ? TipType.Travel : TipType.Ride),
            new(TipType.Sprint, () => World.Input.Situation == KeySituations.Foot && strip.IsAtPeace),
            new(TipType.Drive, () => World.Input.Situation == KeySituations.Vehicle, teaches: nameof(InputType.VerticalMove), situation: KeySituations.Vehicle),
            .. In(KeySituations.Aircraft, TipType.Helicopter), .. In(KeySituations.Plane, TipType.Plane),
            .. In(KeySituations.Tank, TipType.Tank, TipType.Strider, TipType.Submarine), .. In(KeySituations.Vehicle, TipType.Car, TipType.Motorbike, TipType.Reverse),
            .. In(KeySituations.Foot, TipType.Robot, TipType.Mutant, TipType.Swimmer, TipType.Swim, TipType.WayOut, TipType.Wall, TipType.Climb,
                TipType.Rope, TipType.Fall, TipType.Glide, TipType.Fly, TipType.Chest, TipType.Porter, TipType.Chase),
            new(TipType.Lenience), new(TipType.Story, words: () => AfterStoryKey),
        ]);
        urgentMessages.EndOfTip = () => tips.EndAboveFight;
        touchBar = TouchBar.AddTo(screen, OnPause);
        news = [screen.FindNamed("Money")!, screen.FindNamed("News")!, urgentMessages.Object];
        marks.Displays = [screen.FindNamed("News")!, screen.FindNamed("Job")!, screen.FindNamed("Strip")!, offers, aboveFight];
        flights = screen.AddArea("Flights").Fill().Object.Add(new RewardFlights());

        IEnumerable<BaseTip> In(string situation, params string[] names)
            => names.Select(name => new BaseTip(name, () => World.Input.Situation == situation));

        ShotButton AddAbility(InputType type, float right, float above)
            => ShotButton.AddTo(abilities, new() { Type = type }, "", new(right, above, 100), KeyLook.Sign);
    }
}
