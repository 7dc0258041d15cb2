using System.Security.Cryptography;
using Halyard.Engine.Content;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Storage;

/// <summary>
/// Builds the city of a plan once and keeps it in a file, named after the plan's bytes and the program that built it. Whoever changes
/// either gets a new city; a file that can't be read is only a slow start.
/// </summary>
public static class CityStore
{
    /// <summary>Of all cities built so far, this many are kept.</summary>
    private const int MostFiles = 4;

    /// <summary>Whoever asks while the city is being built waits for it instead of building another.</summary>
    private static readonly Lock Gate = new();

    private static string Folder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Halyard", "cities");

    public static CityContent Load(ContentFolder content)
    {
        byte[] bytes = File.ReadAllBytes(content.PathOf("city/city.json"));
        var plan = CityPlan.Parse(bytes);
        string path = Path.Combine(Folder, NameFor(bytes));
        lock (Gate)
        {
            if (TryRead(plan, path) is { } known) return known;
            var city = CityContent.Of(new(plan));
            TryWrite(city, path);
            return city;
        }
    }

    /// <summary>Builds the city on a worker unless it is there already, so that the first way into it is as short as the later ones.</summary>
    public static void Foresee(ContentFolder content) => Task.Run(() =>
    {
        string path = Path.Combine(Folder, NameFor(File.ReadAllBytes(content.PathOf("city/city.json"))));
        if (!File.Exists(path)) Load(content);
    });

    private static string NameFor(byte[] plan)
    {
        byte[] program = typeof(CityStore).Module.ModuleVersionId.ToByteArray();
        return Convert.ToHexString(SHA256.HashData([.. plan, .. program]), 0, 12) + ".city";
    }

    private static CityContent? TryRead(CityPlan plan, string path)
    {
        try
        {
            if (!File.Exists(path)) return null;
            using var memory = new MemoryStream(File.ReadAllBytes(path));
            return CityArchive.Read(plan, memory);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Under a name of its own first, so that nobody reads half a city.</summary>
    private static void TryWrite(CityContent city, string path)
    {
        try
        {
            Directory.CreateDirectory(Folder);
            string unfinished = $"{path}.{Guid.NewGuid():N}";
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None, 1 << 20)) CityArchive.Write(city, file);
            File.Move(unfinished, path, overwrite: true);
            foreach (var old in new DirectoryInfo(Folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc).Skip(MostFiles)) old.Delete();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next start builds it again.
        }
    }
}
