/*
 * Downloads a small zip package from a loopback server whose first answer is spoilt and whose
 * later ones are good. The first world must report the failure, leave no file and succeed on a
 * second try; a second world in the same folder must then find the package without a request. Both
 * worlds are closed before Dispose deletes that folder.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.NetworkResources;

namespace Halyard.Game.Tests.Global;

[Collection<OnTheWire>]
public sealed class DownloadTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("halyard-bundles-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Each entry turns the complete answer, header included, into a faulty one. The cut one lacks
    /// 10 bytes that Content-Length still promises; the one with a changed last byte has the right
    /// length, so its hash has to give it away.
    /// </summary>
    public static TheoryData<string, Func<byte[], byte[]>> Faults => new()
    {
        { "cut off", answer => answer[..^10] },
        { "another file", answer => [.. answer[..^1], 7] },
        { "not found", _ => "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"u8.ToArray() },
        { "silent", _ => [] },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_package_is_here_when_it_is_whole_and_not_before(string what, Func<byte[], byte[]> harm)
    {
        byte[] package = Zip("models/lighthouse.txt", "A lighthouse.");
        byte[] good = [.. Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {package.Length}\r\nConnection: close\r\n\r\n"), .. package];
        using var server = new LoopbackServer(async (number, line) =>
        {
            byte[] answer = number == 0 ? harm(good) : good;
            await line.WriteAsync(answer);
            // The silent case holds the line for 4 seconds, longer than the manager's Patience of
            // 2, so the client has to give up by itself.
            if (answer.Length == 0) await Task.Delay(4000);
        });
        ContentBundle coast = new("Coast", server.Address, Convert.ToHexString(SHA256.HashData(package))),
            island = coast with { BundleName = "Island", ContentBundlesNames = ["Coast"] };
        using (var world = Begin(coast, island, out var manager))
        {
            Assert.False(manager.GetContentBundleDownloadedStatus("Coast", false));
            Assert.Throws<DownloadErrorException>(() => Wait(manager, "Coast"));
            Assert.Empty(Directory.EnumerateFileSystemEntries(Path.Combine(folder, "Bundles")));
            Wait(manager, "Coast");
            Assert.Equal("A lighthouse.", File.ReadAllText(world.Content.PathOf("models/lighthouse.txt")));
            Assert.False(manager.GetSceneBundleDownloadedStatus("Island", out float progress, false));
            // Island needs Coast besides itself, and one of these two is here: 1 / 2 = 0.5.
            Assert.Equal(0.5f, progress);
        }
        using (var world = Begin(coast, island, out var manager))
        {
            Assert.True(manager.GetContentBundleDownloadedStatus("Coast", true));
            Assert.True(File.Exists(world.Content.PathOf("models/lighthouse.txt")));
        }
        // One spoilt and one good answer make 2, so the second world fetched nothing.
        Assert.Equal(2, server.Requests.Count);
        _ = what;
    }

    private static void Wait(NetworkResourcesManager manager, string bundle)
    {
        // Asks again every 5 ms until the bundle is here, and lets a failed download throw. After
        // 30 seconds it returns quietly, and the caller's next assertion has to notice.
        long end = Environment.TickCount64 + 30_000;
        while (!manager.GetContentBundleDownloadedStatus(bundle, true) && Environment.TickCount64 < end) Thread.Sleep(5);
    }

    private World Begin(ContentBundle first, ContentBundle second, out NetworkResourcesManager manager)
    {
        var world = new World(preferences: Path.Combine(folder, "preferences.json"));
        // A lambda cannot capture an out parameter, so the manager is held in a local until the
        // world is built.
        var made = new NetworkResourcesManager { Bundles = [first, second], Patience = TimeSpan.FromSeconds(2) };
        world.Build(() =>
        {
            var context = world.Scenes.Kept.AddObject("Context").Add(new GlobalContext());
            var services = world.Scenes.Kept.AddObject("Services");
            services.Add(made);
            context.SingletonBeanPresetObjects.Add(services);
        });
        manager = made;
        return world;
    }

    private static byte[] Zip(string name, string text)
    {
        using var file = new MemoryStream();
        // The writer closes before the archive, and the archive before ToArray, because the zip
        // directory is written on closing. MemoryStream still gives its bytes after it is closed.
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        using (var writer = new StreamWriter(zip.CreateEntry(name).Open())) writer.Write(text);
        return file.ToArray();
    }
}
