/*
 * Turns events of ammo, deaths and opened views, and a tick of about a second, into weapon reports
 * for the analytics service. PostResolved subscribes to ammo and views, while ReceiveEvent takes
 * NPC deaths and OnStep drives the tick. Clips and kills share Count, which keeps a total for each
 * weapon and reports at multiples of five. CountSecond fills a window of 180 counted seconds, from
 * which Favorite picks one category before the window is cleared. ViewOpened works apart from
 * these: it compares the weapon in hand before and after a visit to other views.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Analytics;

/// <summary>
/// Reports weapon usage: the favourite of every three minutes, every fifth emptied clip and kill, and changes in selector and shop.
/// </summary>
public sealed class WeaponAnalyticsManager : Component, IFactReceiver<DeadNPCContainer>, IPostResolved
{
    private const int CartridgeCountUsedSendEvent = 5, KillsByWeaponSendEvent = 5;

    /// <summary>Seconds. A newcomer's habits say little, so only changes of weapon are reported before this much play.</summary>
    private const int PlayTimeForStartSendFavoriteGun = 600, FavoriteGunSendEventInterval = 180;

    private const string StaminaWeaponType = "StaminaWeapon", InCarType = "InCar";

    private static readonly WeaponType[] WeaponTypesBlocked =
        [WeaponType.None, WeaponType.LaserVision, WeaponType.AbilityWeapon, WeaponType.StaminaProjectile, WeaponType.StaminaRanged];

    private static readonly DamageType[] DamageBlockedTypes = [DamageType.Kick, DamageType.Fall, DamageType.EyeLaser, DamageType.Water];

    /// <summary>
    /// The first two hold running totals that are not reset; favoriteWeapons holds seconds of the
    /// current window only.
    /// </summary>
    private readonly Dictionary<WeaponInfo, int> weaponsUsedClipSizes = [], killsByWeapons = [], favoriteWeapons = [];
    private readonly SlowUpdateProc favoriteUpdateProc;

    [Inject] private IAnalyticsManager analyticsManager = null!;
    [Inject] private IGameplayTrackingManager gameplayTrackingManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IOpenViewSource[] viewSources = null!;
    private WeaponInfo? shootWeapon, emptyWeapon;
    private IView? currentView;
    private int secondsInWindow, inCarTimer, transformerArchetypeTimer;

    /// <summary>
    /// Built here because a field initializer can't refer to the instance method CountSecond.
    /// </summary>
    public WeaponAnalyticsManager() => favoriteUpdateProc = new(CountSecond, 1);

    private bool IsSeasoned => gameplayTrackingManager.GetTotalPlayTime() >= PlayTimeForStartSendFavoriteGun;
    private bool CountsShots => IsSeasoned && !currentActorProcessor.IsPlayerCarDrive();
    private WeaponInfo? InHand => playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);

    public void PostResolved()
    {
        playerWeaponManager.AddListener<ChangeAmmoCountEvent>(AmmoChanged, EventContextType.Scene);
        foreach (var source in viewSources) source.AddListener<OpenViewEvent>(opened => ViewOpened(opened.View), EventContextType.Scene);
    }

    public void ReceiveEvent(DeadNPCContainer data)
    {
        // The kill is credited to what he holds when the death is told, so the blocked damage
        // types are tested on that weapon and not on the hit that killed.
        if (data.OtherID != playerManager.GetPlayerID() || !CountsShots || InHand is not { } weapon || DamageBlockedTypes.Contains(weapon.DamageType)) return;
        Count(killsByWeapons, weapon, KillsByWeaponSendEvent, AnalyticsEventType.WeaponFavoriteEffectivity);
    }

    protected override void OnStep() => favoriteUpdateProc.ProceedOnFixedUpdate();

    /// <summary>A clip that stays empty counts once, however often its state is told.</summary>
    private void AmmoChanged(PlayerWeaponEventParameters news)
    {
        if (playerWeaponManager.GetEquippedWeapon(news.Slot) is not { } weapon) return;
        // Missing ammo data gives null, which also differs from 0, so it is treated like a loaded
        // clip and lets the weapon's next empty clip count.
        if (news.Ammo?.GetLoadedAmmo() != 0)
        {
            if (weapon == emptyWeapon) emptyWeapon = null;
            return;
        }
        if (weapon == emptyWeapon || !CountsShots || WeaponTypesBlocked.Contains(weapon.WeaponType)) return;
        // Set only once the clip counts: one that ran empty while he drove is not remembered, and
        // a later notice of it on foot can still count.
        emptyWeapon = weapon;
        Count(weaponsUsedClipSizes, weapon, CartridgeCountUsedSendEvent, AnalyticsEventType.WeaponFavoriteUse);
    }

    private void Count(Dictionary<WeaponInfo, int> counts, WeaponInfo weapon, int every, AnalyticsEventType type)
    {
        // Increments first and tests the new total, so reports come at 5, 10, 15 and so on, for
        // each weapon by itself.
        if ((counts[weapon] = counts.GetValueOrDefault(weapon) + 1) % every == 0) analyticsManager.SendEvent(type, weapon.AnalyticsCategory);
    }

    private void CountSecond()
    {
        // Seconds in which he isn't alive are skipped, so a window can span more than three
        // minutes of real time.
        if (!IsSeasoned || playerManager.PlayerCurrentCondition() != PlayerGameCondition.Alive) return;
        if (playerManager.IsPlayerTransformer()) transformerArchetypeTimer++;
        else if (currentActorProcessor.IsPlayerCarDrive()) inCarTimer++;
        if (InHand is { } weapon) favoriteWeapons[weapon] = favoriteWeapons.GetValueOrDefault(weapon) + 1;
        if (++secondsInWindow < FavoriteGunSendEventInterval) return;
        if (Favorite() is { } favorite) analyticsManager.SendEvent(AnalyticsEventType.WeaponFavoriteStatus, favorite);
        favoriteWeapons.Clear();
        secondsInWindow = inCarTimer = transformerArchetypeTimer = 0;
    }

    /// <summary>
    /// The favourite way to fight. Driving and a robot's form count where they lasted at least as long as the kind of weapon held longest.
    /// </summary>
    private string? Favorite()
    {
        var best = favoriteWeapons.GroupBy(held => held.Key.WeaponType).MaxBy(kind => kind.Sum(held => held.Value));
        // The floor of 1 keeps a timer at zero from winning where no weapon was held. With 60 s of
        // one weapon and 40 s of another of the same type, the limit is 100: 100 s of driving
        // reach it, 99 s do not.
        int limit = Math.Max(1, best?.Sum(held => held.Value) ?? 0);
        if (inCarTimer >= limit && inCarTimer > transformerArchetypeTimer) return InCarType;
        if (transformerArchetypeTimer >= limit) return StaminaWeaponType;
        return best?.Last().Key.AnalyticsCategory;
    }

    private void ViewOpened(IView view)
    {
        if (view is not ICommonGameView)
        {
            // Going from one such view to another keeps the first weapon, so a visit to several
            // views is compared as a whole and attributed to the last.
            if (currentView == null || shootWeapon == null) shootWeapon = InHand;
            currentView = view;
            return;
        }
        if (currentView != null && InHand is { } weapon && weapon != shootWeapon)
        {
            analyticsManager.SendEvent(AnalyticsEventType.WeaponChange);
            analyticsManager.SendEvent(currentView is IShopView ? AnalyticsEventType.WeaponChangeShop : AnalyticsEventType.WeaponChangeSelector);
        }
        (shootWeapon, currentView) = (null, null);
    }
}
