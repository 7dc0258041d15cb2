/*
 * Fetches content packages on demand and puts their folders as layers over the content. Callers
 * poll: a status call starts a download, reports its progress or collects its result, and nothing
 * is announced by event. A finished package becomes a layer in the poll that finds it finished, or
 * in PostResolved at a later start. The table of downloads has no lock, so the calls must come
 * from one thread.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.NetworkResources;

[Singleton]
public sealed class NetworkResourcesManager : Component, INetworkResourcesManager, IPostResolved
{
    private const string BundlesFolder = "Bundles";

    /// <summary>
    /// Holds a download from its start until the poll that collects its result, whether it
    /// succeeded or failed.
    /// </summary>
    private readonly Dictionary<string, BundleDownload> downloads = [];
    private readonly HttpClient client = new();

    /// <summary>All packages that do not come with the game.</summary>
    public IReadOnlyList<ContentBundle> Bundles { get; init; } = [];

    /// <summary>Timeout of a download that receives nothing.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(30);

    public void PostResolved()
    {
        foreach (var bundle in Bundles)
            if (Directory.Exists(FolderOf(bundle))) World.Content.AddLayer(FolderOf(bundle));
    }

    public bool GetContentBundleDownloadedStatus(string bundleName, bool autoStartDownload)
        => GetContentBundleDownloadedStatus(bundleName, out _, autoStartDownload);

    public bool GetContentBundleDownloadedStatus(string bundleName, out float loadingProgress, bool autoStartDownload)
    {
        var bundle = Find(bundleName);
        if (downloads.TryGetValue(bundleName, out var download))
        {
            loadingProgress = download.Progress;
            if (!download.Result.IsCompleted) return false;
            // Removed before the result is examined, so that after a failure the next request can
            // start afresh.
            downloads.Remove(bundleName);
            if (download.Result.Exception?.GetBaseException() is { } error) throw new DownloadErrorException(error.Message, error);
            // A cancelled task has no Exception, so a download that ran out of patience needs its
            // own check.
            if (download.Result.IsCanceled) throw new DownloadErrorException("Nothing came any more.");
            World.Content.AddLayer(FolderOf(bundle));
        }
        // The folder appears only by the final move of a download, so its existence means that the
        // package is complete.
        bool isHere = Directory.Exists(FolderOf(bundle));
        loadingProgress = isHere ? 1 : 0;
        if (!isHere && autoStartDownload) downloads.Add(bundleName, new(client, bundle, FolderOf(bundle), Patience));
        return isHere;
    }

    public bool GetSceneBundleDownloadedStatus(string sceneBundleName, bool autoStartDownload)
        => GetSceneBundleDownloadedStatus(sceneBundleName, out _, autoStartDownload);

    public bool GetSceneBundleDownloadedStatus(string sceneBundleName, out float loadingProgress, bool autoStartDownload)
    {
        var needed = Find(sceneBundleName).ContentBundlesNames;
        // All are asked, so that all downloads begin at once.
        bool isHere = GetContentBundleDownloadedStatus(sceneBundleName, out float sum, autoStartDownload);
        foreach (string name in needed)
        {
            isHere &= GetContentBundleDownloadedStatus(name, out float part, autoStartDownload);
            sum += part;
        }
        // The scene's package counts like each one it names: at 1, with two others at 0.5 and 0,
        // the result is 1.5 / 3 = 0.5.
        loadingProgress = sum / (needed.Count + 1);
        return isHere;
    }

    protected override void OnDestroy() => client.Dispose();

    private ContentBundle Find(string name)
        => Bundles.FirstOrDefault(bundle => bundle.BundleName == name) ?? throw new ArgumentException($"Bundle with name '{name}' doesn't exist.");

    private string FolderOf(ContentBundle bundle) => Path.Combine(World.Preferences.Folder ?? Path.GetTempPath(), BundlesFolder, bundle.BundleName);
}
