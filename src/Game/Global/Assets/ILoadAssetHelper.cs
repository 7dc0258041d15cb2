using Halyard.Engine.Models;

namespace Halyard.Game.Global.Assets;

/// <summary>A user of models that are not always in memory.</summary>
public interface ILoadAssetHelper
{
    /// <summary>Appends the names of all models that it needs.</summary>
    void GetAssetNames(List<string> names);

    /// <summary>Receives a model, at once or some frames later.</summary>
    void AssetLoaded(Model asset, string assetName);

    void DeInit(string assetName);

    /// <summary>Whether a model that it uses was unloaded.</summary>
    bool HaveMissing();
}
