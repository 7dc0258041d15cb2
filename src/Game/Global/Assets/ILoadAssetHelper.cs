using Halyard.Engine.Models;

namespace Halyard.Game.Global.Assets;

/// <summary>Something that shows models which are not always in memory.</summary>
public interface ILoadAssetHelper
{
    /// <summary>Adds the names of all that it needs.</summary>
    void GetAssetNames(List<string> names);

    /// <summary>At once, or some frames later.</summary>
    void AssetLoaded(Model asset, string assetName);

    void DeInit(string assetName);

    /// <summary>What it showed the model with is gone, and nobody said so.</summary>
    bool HaveMissing();
}
