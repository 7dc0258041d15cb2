/*
 * Runs the hero's abilities from the moment they are equipped until they leave their slots.
 * OnEquipChange turns the equipped records into containers, each with a controller, and then
 * passes on the presenter, the control mode and the stats, which settle through SetAvailable what
 * may work. Key presses reach a controller through ProcessInput, while OnFrame and OnStep drive
 * all controllers and keep buttons, cooldowns and crosshair up to date. The ability that a weapon
 * fires is kept apart in abilityWeapon, outside the slots. Controllers can change the control mode
 * in the middle of a call, so loops and the order of assignments must bear re-entry.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Ability.Strikes;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Ability;

/// <summary>Creates controllers for the equipped abilities, updates them with their input and HUD buttons, and decides which may work now.</summary>
[Singleton]
public sealed class AbilityManager : Component, IAbilityManager, IPlayerTeleportEventReceiver, IPostResolved
{
    /// <summary>
    /// Polling is enough for reasons that change gradually. A new control mode does not wait for
    /// it, as areButtonsOld forces a tick in the next frame.
    /// </summary>
    private const float ButtonUpdatePeriod = 0.2f;

    private const float RefusalSeconds = 4;

    /// <summary>Seconds after which the way to the boots is offered anew with a tip that names the kick.</summary>
    private const float BootsPause = 600;

    /// <summary>Name of the ability, and of the key that is its own.</summary>
    private const string Kick = "Kick";

    /// <summary>Input channels of the first slots. Abilities in later ones are passive.</summary>
    private static readonly InputType[] UsedInputs = [InputType.Ability1, InputType.Ability2, InputType.Ability3];

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private HudTips tips = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IShopManager shopManager = null!;

    /// <summary>
    /// Scratch map from ability to slot, refilled at each change of equipment and kept only to
    /// avoid a new allocation.
    /// </summary>
    private readonly Dictionary<AbilityInfo, int> equipped = [];
    private readonly SlowUpdateProc buttonTimer;
    /// <summary>
    /// The two lists swap roles at each change of equipment, so that controllers can be carried
    /// over. Between changes formerContainers is empty.
    /// </summary>
    private List<AbilityContainer> containers = [], formerContainers = [];
    /// <summary>
    /// It has no slot, button or availability check, and the loops over containers do not reach it,
    /// so whatever it needs to hear is passed on separately.
    /// </summary>
    private AbilityContainer? abilityWeapon;
    private bool areButtonsOld, isKickNamed, wasOnFoot;
    /// <summary>
    /// In the time of Clock.Now. It starts at 0, so the first tip that names the kick need not
    /// wait.
    /// </summary>
    private double bootsWaitUntil;

    /// <summary>
    /// The timer needs an instance method as its callback, which a field initializer could not
    /// refer to.
    /// </summary>
    public AbilityManager() => buttonTimer = new(ControlButtons, ButtonUpdatePeriod);

    /// <summary>
    /// None while no kick sits in a slot with a button. OnFrame takes that as the sign to run
    /// OfferKick.
    /// </summary>
    public InputType KickInput { get; private set; }

    /// <summary>
    /// Unavailable abilities are asked as well. BaseAbility.IsFree reads this, so a blow begun by
    /// one ability holds back the others that rely on it.
    /// </summary>
    public bool IsStriking
    {
        get
        {
            foreach (var container in containers)
                if (container.AbilityController.IsStriking) return true;
            return false;
        }
    }

    /// <summary>Whether he is about on foot, and neither a menu nor a film has the picture.</summary>
    private bool IsOnFoot => World.Input.Situation == KeySituations.Foot && Clock.Scale > 0;

    /// <summary>Whether its key was pressed, and not to leave a menu.</summary>
    private bool WantsToKick => wasOnFoot && IsOnFoot && World.Input.Bindings.Find(Kick, KeySituations.Foot)?.WasPressed(World.Input) == true;

    /// <summary>
    /// A kick that a quest is about to give is not offered for sale.
    /// </summary>
    private bool IsKickAGift => globalQuestManager.IsAboutToGive(Kick);

    /// <summary>
    /// Events report only later changes, so the last call builds the containers from what is
    /// equipped already. No former containers exist at that point, so the default event value has
    /// no effect.
    /// </summary>
    public void PostResolved()
    {
        slotsManager.AddListener<SlotsEquipmentEvent>(OnEquipChange, EventContextType.Scene);
        playerManager.AddListener<PlayerPresenterChangeEvent>(_ => OnPresenterChange(), EventContextType.Scene);
        currentActorProcessor.AddListener<PlayerActorChangeEvent>(_ => OnActorChange(), EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(_ => OnStatsRecalculate(), EventContextType.Scene);
        for (int slot = 0; slot < UsedInputs.Length; slot++)
        {
            // The lambda captures the variable, not its value. Without this copy each handler
            // would see slot as the loop left it, at 3, and find no ability of its own.
            int k = slot;
            inputManager.SubscribeToInputEvent(UsedInputs[k], value => ProcessInput(k, value), false);
        }
        OnEquipChange(default);
    }

    /// <summary>
    /// A single veto is enough, and with nothing equipped the answer is true. BaseAbility.CanStrike
    /// asks this before a strike.
    /// </summary>
    public bool IsCanShot()
    {
        foreach (var container in containers)
            if (!container.AbilityController.IsCanShot()) return false;
        return true;
    }

    /// <summary>
    /// Returns false and keeps the running controller if the ability is the current one already.
    /// Otherwise the old one is deactivated before the new one is created, and the new one learns
    /// the control mode and presenter at once, since the events that carry them may not come for a
    /// long time.
    /// </summary>
    public bool SetCurrentAbilityWeapon(AbilityInfo abilityInfo)
    {
        if (abilityWeapon?.AbilityInfo == abilityInfo) return false;
        abilityWeapon?.AbilityController.Deactivate();
        var controller = CreateController(abilityInfo);
        controller.OnActorChange(currentActorProcessor.GetCurrentActor());
        controller.OnPresenterChange(playerManager.GetCurrentPlayerPresenter());
        abilityWeapon = new(abilityInfo, controller) { IsAvailable = true };
        return true;
    }

    /// <summary>
    /// The value goes through unfiltered, with neither a refusal nor an availability check. Without
    /// such a weapon it is dropped.
    /// </summary>
    public void SetAbilityWeaponInput(float value) => abilityWeapon?.AbilityController.SetInput(value);

    public void OnPlayerTeleport(Vector3 position)
    {
        foreach (var container in containers)
            if (container.IsAvailable) container.AbilityController.OnTeleport(position);
    }

    protected override void OnFrame()
    {
        // Must come before the next line: WantsToKick compares the last frame's wasOnFoot with the
        // present state. If a key closes a menu, wasOnFoot is still false in that frame, so the
        // same press is not taken for a kick.
        if (KickInput == InputType.None) OfferKick();
        wasOnFoot = IsOnFoot;
        // The forced tick also restarts the period, so the regular one does not follow right
        // behind it.
        if (areButtonsOld) buttonTimer.CallTick(resetTimer: true);
        else buttonTimer.ProceedOnFixedUpdate();
        // An ability may end the control mode, and a form its abilities: so by index.
        for (int i = 0; i < containers.Count; i++)
        {
            var container = containers[i];
            if (container.IsAvailable) container.AbilityController.ProcessUpdate();
            else container.AbilityController.InactiveUpdate();
            ShowCooldown(container);
        }
        abilityWeapon?.AbilityController.ProcessUpdate();
        // Comes after the updates, so that the crosshair shows the targets they have just found.
        defaultView.SetAimSign(FindAimSign());
    }

    protected override void OnStep()
    {
        // By index for the same reason as in OnFrame: a controller may change the list while it
        // runs.
        for (int i = 0; i < containers.Count; i++)
        {
            var container = containers[i];
            if (container.IsAvailable) container.AbilityController.ProcessFixedUpdate();
            else container.AbilityController.InactiveFixedUpdate();
        }
        abilityWeapon?.AbilityController.ProcessFixedUpdate();
    }

    /// <summary>Tells whoever presses its key what he lacks and where to get it, and offers the kick along with each tip that names it.</summary>
    private void OfferKick()
    {
        // Tips refer to their subject by its title key, so this is what tip.Subject is compared
        // with below.
        string title = databaseManager.GetInfo<AbilityInfo>(Kick).TitleKey;
        if (WantsToKick && playerManager.GetArchetype() is not TransformerArchetypeInfo)
        {
            soundManager.Play(SoundType.Refused, 0);
            // The text points to the shop only if the shop is open and no quest is about to give
            // the kick.
            bool isForSale = !IsKickAGift && !shopManager.IsLocked();
            notification.CreateNotification(SituationType.NoKick, isForSale ? "PlayerBootsInShopKey" : "PlayerBootlessKey", [], RefusalSeconds);
            if (!IsKickAGift) inventoryManager.OfferShop(Kick);
        }
        // Only the frame in which a tip begins to name the kick counts. After an offer at second
        // 100 the next can come from 700 on; a tip that appears at 650 is passed over, even if it
        // still shows at 700.
        bool wasNamed = isKickNamed;
        isKickNamed = tips.Shown is { } tip && (tip.GetTipName() == TipType.GuardedBoss || tip.Subject == title);
        if (!isKickNamed || wasNamed || IsKickAGift || Clock.Now < bootsWaitUntil) return;
        bootsWaitUntil = Clock.Now + BootsPause;
        inventoryManager.OfferShop(Kick, isAnswer: false);
    }

    /// <summary>
    /// The order of AimSign is its priority: the greatest value among the available abilities wins.
    /// With one at Idle and another at PullVehicle, the crosshair shows PullVehicle.
    /// </summary>
    private AimSign FindAimSign()
    {
        var sign = AimSign.None;
        for (int i = 0; i < containers.Count; i++)
            if (containers[i] is { IsAvailable: true, AbilityController: IAimedAbility aimed } && aimed.AimSign > sign) sign = aimed.AimSign;
        return sign;
    }

    private void OnEquipChange(SlotsEquipmentEventParameters news)
    {
        equipped.Clear();
        slotsManager.GetAllEquippedAbilities(equipped);
        (containers, formerContainers) = (formerContainers, containers);
        foreach (var (info, slot) in equipped)
        {
            // A controller that stays equipped is reused, even in another slot, and so keeps its
            // state, such as a running cooldown. Its container keeps IsAvailable too, so it is not
            // activated a second time.
            var container = Find(formerContainers, info) ?? new(info, CreateController(info));
            container.SlotIndex = slot;
            containers.Add(container);
        }
        foreach (var former in formerContainers)
        {
            // Abilities that are gone must end what they do, as nothing updates them any more.
            // Those that stay are reset only when the hero changes his form.
            if (Find(containers, former.AbilityInfo) == null) former.AbilityController.Deactivate();
            else if (news.EquipmentType == EquipmentType.Archetype) former.AbilityController.Reset();
        }
        // The next change swaps this list in and appends to it, so anything left here would come
        // back as equipped.
        formerContainers.Clear();

        KickInput = containers.Find(container => container.AbilityController is KickAbilityController && HasButton(container)) is { } kick
            ? UsedInputs[kick.SlotIndex] : InputType.None;
        if (KickInput != InputType.None) notification.RemoveNotification(SituationType.NoKick);
        // Hides all buttons first, so that a slot that was emptied loses its own. ControlButtons
        // shows the rest again in the next frame, as OnActorChange marks them old.
        foreach (var input in UsedInputs) commonGameUIController.ToggleAbilityButtons(input, false);
        foreach (var container in containers)
        {
            if (!HasButton(container)) continue;
            var input = UsedInputs[container.SlotIndex];
            // The kick passes its own name as well, because it has a key of its own besides that
            // of its slot.
            commonGameUIController.ChangeAbilityButtonSprite(input, container.AbilityInfo.AbilityButtonSprite, input == KickInput ? Kick : null);
        }
        // The presenter goes first: in a new BaseAbility it is unset, and the two calls after it
        // may already activate the ability.
        OnPresenterChange();
        OnActorChange();
        OnStatsRecalculate();
    }

    private void OnPresenterChange()
    {
        var presenter = playerManager.GetCurrentPlayerPresenter();
        for (int i = 0; i < containers.Count; i++) containers[i].AbilityController.OnPresenterChange(presenter);
        abilityWeapon?.AbilityController.OnPresenterChange(presenter);
    }

    /// <summary>
    /// Unavailable abilities hear of the new mode too, since it may be the one that allows them.
    /// </summary>
    private void OnActorChange()
    {
        for (int i = 0; i < containers.Count; i++)
        {
            var container = containers[i];
            // Asked each time: an ability that ends here may have ended the control mode, too.
            container.AbilityController.OnActorChange(currentActorProcessor.GetCurrentActor());
            SetAvailable(container, IsAllowed(container) && container.AbilityController.EnoughStatValue());
        }
        abilityWeapon?.AbilityController.OnActorChange(currentActorProcessor.GetCurrentActor());
        areButtonsOld = true;
    }

    /// <summary>
    /// Stats can grant or withdraw an ability without a change of mode. The buttons follow with the
    /// next regular tick.
    /// </summary>
    private void OnStatsRecalculate()
    {
        for (int i = 0; i < containers.Count; i++)
        {
            var container = containers[i];
            container.AbilityController.OnStatsRecalculate();
            SetAvailable(container, IsAllowed(container) && container.AbilityController.EnoughStatValue());
        }
    }

    /// <summary>Whether a control mode is in a record's list, by its class name or an interface, but not by its base class.</summary>
    private bool IsAllowed(AbilityContainer container)
    {
        var mode = currentActorProcessor.GetCurrentActor();
        // A record that lists an interface fits whatever mode implements it. An empty list allows
        // none.
        return Array.Exists(container.AbilityInfo.AffectedActors, name => name == mode.Mode || mode.GetType().GetInterface(name) != null);
    }

    private static void SetAvailable(AbilityContainer container, bool isAvailable)
    {
        // Stops repeated calls, and also ends the recursion when Deactivate brings a change of
        // mode that leads back here.
        if (container.IsAvailable == isAvailable) return;
        var controller = container.AbilityController;
        // First, as the end of a flight brings the next change of the control mode.
        container.IsAvailable = isAvailable;
        if (!isAvailable) controller.Deactivate();
        else if (!controller.IsActivated())
        {
            controller.Activate();
            // BaseAbility starts with a cooldown of 0, so until this call it would count as
            // recharged almost at once.
            controller.SetCooldownTimer(container.AbilityInfo.AbilityCooldown);
        }
    }

    private void ProcessInput(int slot, float value)
    {
        if (containers.Find(container => container.SlotIndex == slot) is not { } pressed) return;
        // Asked before the input is passed on: a press that succeeds may start the cooldown, and
        // would then look like one that was refused.
        bool isPress = value >= 1 && pressed.IsAvailable, wasUsable = isPress && (pressed.AbilityController.IsCanUseAbility() || IsAlmostReady(pressed));
        // An unavailable ability gets 0, so a key that is still held counts as released.
        pressed.AbilityController.SetInput(pressed.IsAvailable ? value : 0);
        // Some look around only now.
        if (isPress && !wasUsable && !pressed.AbilityController.IsCanUseAbility() && !pressed.AbilityController.ShowsMiss()) Refuse(pressed);
    }

    /// <summary>Shakes the icon. It shows by itself that it recharges; a sound tells all other reasons from a press that went unheard.</summary>
    private void Refuse(AbilityContainer container)
    {
        // The index is in range because ProcessInput is bound only to the slots of UsedInputs.
        commonGameUIController.RefuseAbility(UsedInputs[container.SlotIndex]);
        if (!IsCoolingDown(container)) soundManager.Play(SoundType.Refused, 0);
    }

    private void ControlButtons()
    {
        areButtonsOld = false;
        for (int i = 0; i < containers.Count; i++)
        {
            var container = containers[i];
            bool isUsable = container.IsAvailable && container.AbilityController.IsCanUseAbility();
            if (!HasButton(container)) continue;
            commonGameUIController.ToggleAbilityButtons(UsedInputs[container.SlotIndex], container.IsAvailable);
            // Dims the button only for reasons other than recharging, which ShowCooldown displays.
            commonGameUIController.SetAbilityButtonIdle(UsedInputs[container.SlotIndex], !isUsable && !IsCoolingDown(container));
        }
    }

    private void ShowCooldown(AbilityContainer container)
    {
        // A cooldown of 0 has to leave here, as the share below divides by it. With 3 of 12
        // seconds gone the share is 0.25, and it stays at 1 once recharged.
        if (!container.IsAvailable || !HasButton(container) || container.AbilityInfo.AbilityCooldown == 0) return;
        commonGameUIController.ToggleAbilityCooldown(UsedInputs[container.SlotIndex],
            Math.Clamp(SinceStart(container) / container.AbilityInfo.AbilityCooldown, 0, 1));
    }

    /// <summary>
    /// The bound is inclusive to match BaseAbility.IsFree, which demands strictly more than the
    /// cooldown.
    /// </summary>
    private bool IsCoolingDown(AbilityContainer container)
        => container.IsAvailable && container.AbilityInfo.AbilityCooldown > 0 && SinceStart(container) <= container.AbilityInfo.AbilityCooldown;

    /// <summary>Whether it recharges, but a press now counts as soon as it has.</summary>
    private bool IsAlmostReady(AbilityContainer container)
        => IsCoolingDown(container) && container.AbilityInfo.AbilityCooldown - SinceStart(container) < EarlyPress.Seconds;

    /// <summary>
    /// Subtracts as double and narrows only the difference, so that fractions of a second survive a
    /// long running time.
    /// </summary>
    private float SinceStart(AbilityContainer container) => (float)(Clock.Now - container.AbilityController.GetStartTime());

    /// <summary>
    /// Guards each use of SlotIndex as an index into UsedInputs. NoSlot, at -1, would pass, so only
    /// containers from slots may be given here.
    /// </summary>
    private static bool HasButton(AbilityContainer container) => container.AbilityInfo.IsActiveAbility && container.SlotIndex < UsedInputs.Length;

    /// <summary>
    /// Compares names, so a different record object with the same name still finds its controller.
    /// </summary>
    private static AbilityContainer? Find(List<AbilityContainer> containers, AbilityInfo info)
    {
        foreach (var container in containers)
            if (container.AbilityInfo.GetName() == info.GetName()) return container;
        return null;
    }

    /// <summary>
    /// Throws if the record names an unknown class, which the audit in AbilitySubject reports
    /// beforehand. An empty parameter name gives the controller null.
    /// </summary>
    private IAbility CreateController(AbilityInfo info)
    {
        var controller = context.InjectDependenciesTo<IAbility>(AbilityClasses.Find(info.ControllerType));
        controller.SetParameters(info.AbilityParameters == "" ? null : databaseManager.GetInfo<BaseAbilityParameters>(info.AbilityParameters));
        return controller;
    }
}
