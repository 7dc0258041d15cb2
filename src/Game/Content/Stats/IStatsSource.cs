using Halyard.Game.Bindora;

namespace Halyard.Game.Content.Stats;

/// <summary>A source of stat modifiers, such as clothes, skills or buffs.</summary>
public interface IStatsSource : IBean
{
    /// <summary>Raised when the result of <see cref="GetStats"/> has changed.</summary>
    event Action? StatsChanged;

    /// <summary>Appends the present modifiers to a list.</summary>
    void GetStats(List<StatsUpgrade> stats);
}
