using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Assets;

/// <summary>
/// Reads models when somebody needs them, shares them among all who do, and lets go of them some time after the last one has gone.
/// </summary>
public interface ILoadAssetManager : IBean
{
    void LoadAssetHelperActivated(ILoadAssetHelper loadAssetHelper);

    /// <summary>Takes back what the helper was given.</summary>
    void LoadAssetHelperDeactivated(ILoadAssetHelper loadAssetHelper);
}
