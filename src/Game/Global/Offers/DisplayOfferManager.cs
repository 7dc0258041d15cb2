/*
 * Shows at most one offer for each search. An unforced request only sets a flag, so several in one
 * frame lead to a single search in OnLateFrame; a forced one searches at once and ignores the
 * pause, the start delays and the wait for return. The first set that shows its offer ends the
 * search and starts the pause.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Global.Offers;

public sealed class DisplayOfferManager : Component, IDisplayOfferManager, IPostResolved
{
    [Inject] private IConditionsSet[] conditionsSets = [];
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;

    private IConditionsSet? lastConditionsSet;
    private float mainPauseTimer;
    private bool unscaledPause, isAsked, isMenuFresh;

    public void PostResolved() => canvasManager.AddListener<PauseActivateEvent>(_ => isMenuFresh = true, EventContextType.Global);

    /// <summary>Waits for the end of the frame, since the menu may be open only on the way to another screen.</summary>
    public void ShowOffer(bool isForced)
    {
        if (isForced) FindOffer(isForced);
        else isAsked = true;
    }

    protected override void OnFrame() => mainPauseTimer = Math.Max(0, mainPauseTimer - (unscaledPause ? Clock.UnscaledDelta : Clock.Delta));

    protected override void OnLateFrame()
    {
        if (!isAsked) return;
        isAsked = false;
        FindOffer(isForced: false);
        // Cleared even if the pause ended the search early, so the next request already counts as
        // a return to the menu.
        isMenuFresh = false;
    }

    private void FindOffer(bool isForced)
    {
        if (mainPauseTimer > 0 && !isForced) return;
        foreach (var set in conditionsSets.OrderByDescending(set => set.PriorityRate))
        {
            if (!isForced && (Clock.Now <= set.ConditionDelay || isMenuFresh && set.WaitsForReturn())) continue;
            if (set.IsMissionContext() && !loadSceneManager.IsAnyMissionSceneLoaded()) continue;
            // The set is passed over once, which gives those of lower priority a turn; forgetting
            // it lets it show at the next search.
            if (set == lastConditionsSet && !set.CanBeShownOften()) lastConditionsSet = null;
            else if (set.CheckConditionsAndShow(isForced))
            {
                (lastConditionsSet, unscaledPause) = (set, set.IsUnscaledPause);
                // Added to what is left: a forced offer with a pause of 20, shown while 5 seconds
                // remain, makes 25.
                mainPauseTimer += set.PauseForNextCondition;
                return;
            }
        }
    }
}
