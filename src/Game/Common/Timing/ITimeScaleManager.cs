using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Timing;

/// <summary>Pause and slow motion on request: the game is paused while anybody asks for it, else slow while anybody asks for that.</summary>
public interface ITimeScaleManager : IBean
{
    void Pause(ITimeScaleChanger changer);

    /// <summary>Withdraws a request.</summary>
    void Resume(ITimeScaleChanger changer);

    void ReduceTimeScale(ITimeScaleChanger changer);

    bool IsPause();
}
