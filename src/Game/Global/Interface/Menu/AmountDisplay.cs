/*
 * Writes the stored count of an item into the Purse on the same object. PostResolved finds the
 * purse, shows the count and starts listening; after that CountChanged prepares a run of steps and
 * OnFrame plays it on unscaled time. OnEnable drops an unfinished run and reads the storage again.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>Keeps the display of an amount up to date. It counts up or down in steps, so that the player sees the change.</summary>
public sealed class AmountDisplay : Component, IPostResolved
{
    private const int NumberOfValueChangeIterations = 10;
    private const float ValueChangeDuration = 2, AnimationStepLength = ValueChangeDuration / NumberOfValueChangeIterations;

    [Inject] private IStorageManager storageManager = null!;
    private Purse purse = null!;
    private int lastSetValue, newValueToSet, transactionAnimationSize, currentStep;
    private double timeThreshold;
    private bool isChanging, isReady;

    /// <summary>The item whose count is shown.</summary>
    public required string Type { get; init; }

    public bool FastChange { get; init; }
    public bool IsGlobalContext { get; init; }

    public void PostResolved()
    {
        purse = Object.Get<Purse>();
        isReady = true;
        Show(storageManager.GetItemCount(Type));
        storageManager.AddListener<StorageChangeCountEvent>(CountChanged, IsGlobalContext ? EventContextType.Global : EventContextType.Scene);
    }

    protected override void OnEnable()
    {
        // Before PostResolved has run, the purse is still null and Show would fail.
        if (!isReady) return;
        isChanging = false;
        Show(storageManager.GetItemCount(Type));
    }

    protected override void OnFrame()
    {
        if (!isChanging || Clock.UnscaledNow < timeThreshold) return;
        timeThreshold += AnimationStepLength;
        currentStep++;
        isChanging = currentStep < NumberOfValueChangeIterations;
        // The last step shows the new value itself, because the step size is rounded towards zero.
        // From 100 to 125 the size is 2: the display goes 104, 106 and so on to 118, then 125.
        Show(isChanging ? lastSetValue + transactionAnimationSize * currentStep : newValueToSet);
    }

    private void CountChanged(StorageEventParameters change)
    {
        // Changes missed while inactive are made up for by OnEnable.
        if (change.ItemId != Type || !Object.IsActiveInTree) return;
        if (FastChange)
        {
            Show(change.NewValue);
            return;
        }
        (lastSetValue, newValueToSet, currentStep, isChanging) = (change.OldValue, change.NewValue, 1, true);
        // A change of less than 10 gives a size of 0, so the old value stands until the last step.
        transactionAnimationSize = (change.NewValue - change.OldValue) / NumberOfValueChangeIterations;
        timeThreshold = Clock.UnscaledNow + AnimationStepLength;
    }

    private void Show(int amount) => purse.Amount = VelmorUtils.FormatNumber(amount);
}
