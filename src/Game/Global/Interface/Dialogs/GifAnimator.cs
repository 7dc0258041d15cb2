/*
 * Counts down through frame numbers and hands each to ShowFrame, paced by a slow update that is
 * fed unscaled time.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Global.Interface.Dialogs;

/// <summary>Loops a sequence of images, the last one first, also in a pause.</summary>
public class GifAnimator : Component
{
    private const float UpdateTime = 0.1f;

    private readonly SlowUpdateProc gifSlowUpdate;
    private int count = -1;

    public GifAnimator() => gifSlowUpdate = new(ShowNext, UpdateTime);

    public required int Frames { get; init; }
    public required Action<int> ShowFrame { get; init; }

    protected override void OnFrame() => gifSlowUpdate.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    private void ShowNext()
    {
        // With 8 frames the order is 7, 6 and so on to 0, then 7 again. Frames must be at least 1.
        if (count < 0) count = Frames - 1;
        ShowFrame(count--);
    }
}
