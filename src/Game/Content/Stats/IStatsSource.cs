using Halyard.Game.Bindora;

namespace Halyard.Game.Content.Stats;

/// <summary>Something that changes the hero's numbers, such as what he wears, his skills or his buffs.</summary>
public interface IStatsSource : IBean
{
    /// <summary>Raised when the answer of <see cref="GetStats"/> has changed.</summary>
    event Action? StatsChanged;

    /// <summary>Adds to the list whatever counts now.</summary>
    void GetStats(List<StatsUpgrade> stats);
}
