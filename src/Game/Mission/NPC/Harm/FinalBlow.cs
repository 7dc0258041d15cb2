using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Mission.NPC.Harm;

/// <summary>Slows the world for a moment as the last of those whom the hero fights falls to a blow of his.</summary>
[Singleton]
public sealed class FinalBlow : Component, IBean, ITimeScaleChanger
{
    /// <summary>Seconds of the player's time.</summary>
    private const double Length = 0.65;

    [Inject] private ITimeScaleManager timeScaleManager = null!;

    private double? endsAt;

    public void Show()
    {
        endsAt = Clock.UnscaledNow + Length;
        timeScaleManager.ReduceTimeScale(this);
    }

    protected override void OnFrame()
    {
        if (endsAt is not { } end || Clock.UnscaledNow < end) return;
        endsAt = null;
        timeScaleManager.Resume(this);
    }
}
