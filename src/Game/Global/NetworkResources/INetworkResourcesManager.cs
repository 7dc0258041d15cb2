using Halyard.Game.Bindora;

namespace Halyard.Game.Global.NetworkResources;

/// <summary>Packages of content that are downloaded when they are first needed. An unknown name is an error.</summary>
public interface INetworkResourcesManager : IBean
{
    bool GetContentBundleDownloadedStatus(string bundleName, bool autoStartDownload);

    bool GetContentBundleDownloadedStatus(string bundleName, out float loadingProgress, bool autoStartDownload);

    /// <summary>Whether the scene's package has arrived, and all that it needs.</summary>
    bool GetSceneBundleDownloadedStatus(string sceneBundleName, bool autoStartDownload);

    bool GetSceneBundleDownloadedStatus(string sceneBundleName, out float loadingProgress, bool autoStartDownload);
}
