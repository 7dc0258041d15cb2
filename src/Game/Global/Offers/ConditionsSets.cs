/*
 * Holds the conditions under which single offers pop up: each set tests whether the moment fits
 * and, if so, shows its offer and returns true. DisplayOfferManager tries them by falling
 * PriorityRate, so the interstitial goes before the patch notes and these before the arena, and it
 * stops at the first true. A set must therefore return false when it has shown nothing, or the
 * ones after it lose their turn.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Global.Offers;

public abstract class ConditionsSet : Component, IConditionsSet
{
    /// <summary>
    /// Pause and delay are given at creation and are 0 otherwise.
    /// </summary>
    public float PauseForNextCondition { get; init; }
    public bool IsUnscaledPause { get; init; }
    public float ConditionDelay { get; init; }
    public abstract float PriorityRate { get; }

    public virtual bool WaitsForReturn() => false;

    public abstract bool CheckConditionsAndShow(bool forceCheck);
}

/// <summary>Shows an interstitial over the skills or the shop.</summary>
public sealed class ShowInterstitialConditionsSet : ConditionsSet
{
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ISkillView skillView = null!;
    [Inject] private IShopView shopView = null!;

    public override float PriorityRate => 1000;

    public override bool CheckConditionsAndShow(bool forceCheck)
    {
        // Needs a ready advert and at least one of the two views open. If both are, the placement
        // for skills is taken.
        if (!adsManager.IsInterstitialReady() || !skillView.IsActive() && !shopView.IsActive()) return false;
        adsManager.ShowInterstitial(skillView.IsActive() ? InterstitialAdsPlacements.OpenSkill : InterstitialAdsPlacements.OpenShop);
        return true;
    }
}

/// <summary>Shows the patch notes, once for each version.</summary>
public sealed class PatchNoteConditionsSet : ConditionsSet
{
    [Inject] private IPatchNoteManager patchNoteManager = null!;

    public override float PriorityRate => 100;

    public override bool WaitsForReturn() => true;

    /// <summary>
    /// Passes the force on, while the other two sets decide without regard to it.
    /// </summary>
    public override bool CheckConditionsAndShow(bool forceCheck) => patchNoteManager.CheckConditionsAndShow(forceCheck);
}

/// <summary>Shows the invitation to the arena over the main menu.</summary>
public sealed class ArenaOfferConditionsSet : ConditionsSet
{
    [Inject] private IAnnouncementManager announcementManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IPanelManager panelManager = null!;

    public override float PriorityRate => 0;

    public override bool WaitsForReturn() => true;

    public override bool CheckConditionsAndShow(bool forceCheck)
    {
        if (!Arena.IsOpen(World) || panelManager.GetOpenedViewByImportance() is not IMainUIView) return false;
        // A ready interstitial holds the invitation back even when neither skills nor shop is open
        // to show it.
        if (adsManager.IsInterstitialReady() || gameConditionManager.IsQuestActive() || gameConditionManager.IsTutorialActive()) return false;
        announcementManager.CheckArenaAnnouncement();
        return true;
    }
}
