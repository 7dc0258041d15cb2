using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Global.Offers;

public sealed class DisplayOfferManager : Component, IDisplayOfferManager
{
    [Inject] private IConditionsSet[] conditionsSets = [];
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private IConditionsSet? lastConditionsSet;
    private float mainPauseTimer;
    private bool unscaledPause, isAsked;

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
    }

    private void FindOffer(bool isForced)
    {
        if (mainPauseTimer > 0 && !isForced) return;
        foreach (var set in conditionsSets.OrderByDescending(set => set.PriorityRate))
        {
            if (!isForced && Clock.Now <= set.ConditionDelay || set.IsMissionContext() && !loadSceneManager.IsAnyMissionSceneLoaded()) continue;
            if (set == lastConditionsSet && !set.CanBeShownOften()) lastConditionsSet = null;
            else if (set.CheckConditionsAndShow(isForced))
            {
                (lastConditionsSet, unscaledPause) = (set, set.IsUnscaledPause);
                mainPauseTimer += set.PauseForNextCondition;
                return;
            }
        }
    }
}
