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
    private bool unscaledPause;

    public void ShowOffer(bool isForced)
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

    protected override void OnFrame() => mainPauseTimer = Math.Max(0, mainPauseTimer - (unscaledPause ? Clock.UnscaledDelta : Clock.Delta));
}
