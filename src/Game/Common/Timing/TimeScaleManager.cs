using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Common.Timing;

/// <summary>Sets the clock's scale; nobody else does. A request ends when its owner is destroyed or the owner's scene ends.</summary>
[Singleton]
public sealed class TimeScaleManager : Component, ITimeScaleManager
{
    public const float SlowMotion = 0.5f;

    private readonly Roster<ITimeScaleChanger> pausing = new();
    private readonly Roster<ITimeScaleChanger> slowing = new();

    public void Pause(ITimeScaleChanger changer) => Change(changer, pausing);

    public void ReduceTimeScale(ITimeScaleChanger changer) => Change(changer, slowing);

    public void Resume(ITimeScaleChanger changer) => Change(changer, null);

    public bool IsPause() => pausing.Count > 0;

    protected override void OnFrame() => SetScale();

    private void Change(ITimeScaleChanger changer, Roster<ITimeScaleChanger>? to)
    {
        pausing.Remove(changer);
        slowing.Remove(changer);
        // A component is let go when it is destroyed, so one that outlives the scene may hold the game through the change.
        to?.Add(changer, changer is Component ? null : Lifetime.Of(EventContextType.Scene));
        SetScale();
    }

    private void SetScale() => Clock.Scale = pausing.Count > 0 ? 0 : slowing.Count > 0 ? SlowMotion : 1;
}
