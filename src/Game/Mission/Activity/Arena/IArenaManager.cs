using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>Rates the hero's runs in the arena.</summary>
public interface IArenaManager : IBean
{
    /// <summary>A run begins. Tell the answer of each wave that was beaten.</summary>
    ArenaRatingHandler BeginArenaWaves();

    /// <summary>The run is over: scores it, and shows the result.</summary>
    void FinishArenaWaves();

    bool IsArenaWavesActive();
}

public sealed class NoArena : Component, IStandIn, IArenaManager
{
    private readonly ArenaRatingHandler ratingHandler = new();
    private bool isActive;

    public ArenaRatingHandler BeginArenaWaves()
    {
        isActive = true;
        ratingHandler.Begin(Clock.Now);
        return ratingHandler;
    }

    public void FinishArenaWaves()
    {
        isActive = false;
        ratingHandler.RunFinished();
    }

    public bool IsArenaWavesActive() => isActive;
}
