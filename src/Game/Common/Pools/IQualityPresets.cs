using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Pools;

/// <summary>How many quality presets there are, from weak machines to strong ones, and which is in force.</summary>
public interface IQualityPresets : IBean
{
    int GetConfigsCount();

    int GetCurrentConfigIndex();
}
