/*
 * Keeps a finished value for each stat, so that reading one costs a dictionary look-up.
 * PostResolved fills the table, subscribes to the sources and runs the first calculation; until
 * then GetStatValue and GetStatModifiers throw for any name. Later, a change in one source makes
 * RecalculateStats collect from all of them again and then announce the result.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Content.Stats;

/// <summary>
/// Sums up the modifiers of all sources and maps the sums through the stats' curves. It does so when a source changes, never in a frame.
/// </summary>
[Singleton]
[PostResolveDependency(typeof(IDatabaseManager), typeof(IStatsSource))]
public sealed class StatsManager : Component, IStatsManager, IPostResolved
{
    private sealed class Stat(StatTypeInfo info)
    {
        public StatTypeInfo Info { get; } = info;
        /// <summary>
        /// Sum of the curve's first key time and the modifiers; Value is derived from it and is
        /// only valid after the same recalculation.
        /// </summary>
        public float Argument { get; set; }
        public float Value { get; set; }
    }

    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly IStatsSource[] sources = null!;

    private readonly EventController<StatsRecalculateEvent, StatsRecalculateEventParameters> eventController = new();
    private readonly Dictionary<string, Stat> stats = [];
    /// <summary>
    /// Reused as a buffer between recalculations; it holds nothing that outlives the next one.
    /// </summary>
    private readonly List<StatsUpgrade> upgrades = [];

    EventController<StatsRecalculateEvent, StatsRecalculateEventParameters>
        IEventController<StatsRecalculateEvent, StatsRecalculateEventParameters>.Events => eventController;

    public void PostResolved()
    {
        // Must come before the first calculation, which only visits stats in the table. Two
        // records of one name would throw here.
        foreach (var info in databaseManager.GetAllInfoByType<StatTypeInfo>()) stats.Add(info.GetName(), new(info));
        foreach (var source in sources) source.StatsChanged += RecalculateStats;
        RecalculateStats();
    }

    public float GetStatValue(string statType) => Get(statType).Value;

    public float GetStatModifiers(string statType) => Get(statType).Argument;

    /// <summary>
    /// Unlike GetStatValue, this and GetStatTitleKey accept unknown names.
    /// </summary>
    public float GetStatMaxValue(string statType) => stats.TryGetValue(statType, out var stat) ? stat.Info.MaxValue : 0;

    public string GetStatTitleKey(string statType) => stats.TryGetValue(statType, out var stat) ? stat.Info.TitleKey : "";

    private Stat Get(string statType)
        => stats.TryGetValue(statType, out var stat) ? stat : throw new KeyNotFoundException("No such StatType: " + statType);

    private void RecalculateStats()
    {
        // Sources append, so leftovers would be counted twice.
        upgrades.Clear();
        foreach (var source in sources) source.GetStats(upgrades);
        // Starts afresh from the curve's beginning: with a first key at 0 and modifiers 2 and 3,
        // the argument becomes 5 however often this runs.
        foreach (var stat in stats.Values) stat.Argument = stat.Info.MinArg;
        // Modifiers for a stat without a record are dropped silently.
        foreach (var upgrade in upgrades)
            if (stats.TryGetValue(upgrade.StatName.Name, out var stat)) stat.Argument += upgrade.Modifier;
        foreach (var stat in stats.Values) stat.Value = stat.Info.ValueCurve.At(stat.Argument);
        // Comes last so that listeners read the new values of every stat.
        eventController.RaiseEvent<StatsRecalculateEvent>(default);
    }
}
