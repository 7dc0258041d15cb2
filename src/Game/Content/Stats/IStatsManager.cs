using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Content.Stats;

public interface IStatsManager : IBean, IEventController<StatsRecalculateEvent, StatsRecalculateEventParameters>
{
    /// <summary>The value of a stat; one table look-up. <see cref="StatTypes"/> has the names.</summary>
    float GetStatValue(string statType);

    /// <summary>The sum of all modifiers of a stat: the argument of its curve.</summary>
    float GetStatModifiers(string statType);

    /// <summary>The value with all modifiers that can be had; 0 where there is no such stat.</summary>
    float GetStatMaxValue(string statType);

    string GetStatTitleKey(string statType);
}
