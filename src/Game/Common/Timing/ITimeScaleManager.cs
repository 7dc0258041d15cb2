using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Timing;

/// <summary>
/// Pause and slow motion for everybody who asks: the game stands still while anybody wants it to, else it is slow while anybody wants that.
/// </summary>
public interface ITimeScaleManager : IBean
{
    void Pause(ITimeScaleChanger changer);

    /// <summary>Takes back what the party asked for.</summary>
    void Resume(ITimeScaleChanger changer);

    void ReduceTimeScale(ITimeScaleChanger changer);

    bool IsPause();
}
