using System.IO.Compression;
using System.Security.Cryptography;

namespace Halyard.Game.Global.NetworkResources;

/// <summary>
/// Downloads a package. Its folder appears in one atomic move when everything in it is complete and verified; until then there is only a file with
/// another name.
/// </summary>
internal sealed class BundleDownload
{
    private readonly HttpClient client;
    private readonly ContentBundle bundle;
    private readonly string folder;
    private readonly TimeSpan patience;
    private volatile float progress;

    public BundleDownload(HttpClient client, ContentBundle bundle, string folder, TimeSpan patience)
    {
        (this.client, this.bundle, this.folder, this.patience) = (client, bundle, folder, patience);
        Result = Task.Run(Run);
    }

    public Task Result { get; }

    /// <summary>Progress from 0 to 1.</summary>
    public float Progress => progress;

    private async Task Run()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
        string file = folder + ".part", unpacked = folder + ".new";
        try
        {
            if (await Fetch(file) != bundle.Check.ToUpperInvariant()) throw new InvalidDataException("The file is not what it should be.");
            if (Directory.Exists(unpacked)) Directory.Delete(unpacked, recursive: true);
            ZipFile.ExtractToDirectory(file, unpacked);
            Directory.Move(unpacked, folder);
        }
        finally
        {
            File.Delete(file);
        }
    }

    /// <summary>Downloads a file and returns the checksum of what has arrived.</summary>
    private async Task<string> Fetch(string file)
    {
        using var stalled = new CancellationTokenSource(patience);
        using var response = await client.GetAsync(bundle.BundleURL, HttpCompletionOption.ResponseHeadersRead, stalled.Token);
        response.EnsureSuccessStatusCode();
        long? length = response.Content.Headers.ContentLength;
        await using var from = await response.Content.ReadAsStreamAsync(stalled.Token);
        await using var to = File.Create(file);
        using var check = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        byte[] buffer = new byte[1 << 16];
        long arrived = 0;
        while (await from.ReadAsync(buffer, stalled.Token) is var count and > 0)
        {
            // A slow line is fine as long as something comes.
            stalled.CancelAfter(patience);
            check.AppendData(buffer, 0, count);
            await to.WriteAsync(buffer.AsMemory(0, count), stalled.Token);
            arrived += count;
            if (length > 0) progress = Math.Min(1, arrived / (float)length);
        }
        return Convert.ToHexString(check.GetHashAndReset());
    }
}
