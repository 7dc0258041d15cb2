using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Assets;

/// <summary>Loads models on demand, shares them among all users, and unloads them some time after the last one has gone.</summary>
public interface ILoadAssetManager : IBean
{
    void LoadAssetHelperActivated(ILoadAssetHelper loadAssetHelper);

    /// <summary>Ends a helper's use of its models.</summary>
    void LoadAssetHelperDeactivated(ILoadAssetHelper loadAssetHelper);
}
