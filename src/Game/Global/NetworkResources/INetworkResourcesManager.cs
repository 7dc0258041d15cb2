using Halyard.Game.Bindora;

namespace Halyard.Game.Global.NetworkResources;

/// <summary>Packages of content that are downloaded on first use. An unknown name throws.</summary>
public interface INetworkResourcesManager : IBean
{
    bool GetContentBundleDownloadedStatus(string bundleName, bool autoStartDownload);

    bool GetContentBundleDownloadedStatus(string bundleName, out float loadingProgress, bool autoStartDownload);

    /// <summary>Whether the scene's package and its dependencies are downloaded.</summary>
    bool GetSceneBundleDownloadedStatus(string sceneBundleName, bool autoStartDownload);

    bool GetSceneBundleDownloadedStatus(string sceneBundleName, out float loadingProgress, bool autoStartDownload);
}
