using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Pools;

/// <summary>The number of quality presets, from weak machines to strong ones, and the active one.</summary>
public interface IQualityPresets : IBean
{
    int GetConfigsCount();

    int GetCurrentConfigIndex();
}
