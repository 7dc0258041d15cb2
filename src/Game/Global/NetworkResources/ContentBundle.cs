namespace Halyard.Game.Global.NetworkResources;

/// <summary>A downloadable package: a zip file whose content is a layer over the content folder.</summary>
/// <param name="BundleName">Unique; also the name of its folder.</param>
/// <param name="BundleURL">Where to get it.</param>
/// <param name="Check">SHA-256 of the file in hexadecimal digits, so that nobody can slip in anything else.</param>
public sealed record ContentBundle(string BundleName, Uri BundleURL, string Check)
{
    /// <summary>Other packages that this one needs.</summary>
    public IReadOnlyList<string> ContentBundlesNames { get; init; } = [];
}
