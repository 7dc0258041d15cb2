using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Content.Stats;

public interface IStatsManager : IBean, IEventController<StatsRecalculateEvent, StatsRecalculateEventParameters>
{
    /// <summary>What a stat is worth now; one table look-up. <see cref="StatTypes"/> names them.</summary>
    float GetStatValue(string statType);

    /// <summary>All that was added to the stat: where its curve is read.</summary>
    float GetStatModifiers(string statType);

    /// <summary>What the stat is worth with everything that can be had; 0 where there is no such stat.</summary>
    float GetStatMaxValue(string statType);

    string GetStatTitleKey(string statType);
}
