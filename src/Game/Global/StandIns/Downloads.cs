/*
 * Answers each question about a bundle with "downloaded", so callers go on without waiting, and
 * the names and the autoStartDownload flag have no effect.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Global.NetworkResources;

namespace Halyard.Game.Global.StandIns;

/// <summary>Everything comes with the game.</summary>
public sealed class NoDownloads : Component, INetworkResourcesManager
{
    public bool GetContentBundleDownloadedStatus(string bundleName, bool autoStartDownload) => true;

    public bool GetContentBundleDownloadedStatus(string bundleName, out float loadingProgress, bool autoStartDownload)
    {
        // Full progress matches the answer true, for callers that look at the number as well.
        loadingProgress = 1;
        return true;
    }

    public bool GetSceneBundleDownloadedStatus(string sceneBundleName, bool autoStartDownload) => true;

    public bool GetSceneBundleDownloadedStatus(string sceneBundleName, out float loadingProgress, bool autoStartDownload)
    {
        loadingProgress = 1;
        return true;
    }
}
