using System.Security.Cryptography;
using System.Text.Json;
using Halyard.City.Plan;
using Halyard.Engine.Content;

namespace Halyard.City.Storage;

/// <summary>
/// The city cache: builds the city of a plan once and keeps it in a file, named after the plan's bytes and the sources of the builder.
/// Whoever changes either gets a new city; a file that can't be read is only a slow start. All checkouts and programs of a user share the folder.
/// </summary>
/// <param name="folder">Where the files lie.</param>
/// <param name="build">Makes the city of a plan, in place of the usual builder.</param>
public sealed class CityStore(string folder, Func<CityPlan, CityContent>? build = null)
{
    public const string PlanFile = "city/city.json";

    /// <summary>Time after which an unused city is deleted when another is stored.</summary>
    public static readonly TimeSpan KeptUnused = TimeSpan.FromDays(3);

    /// <summary>Bytes that are read from a file at a time.</summary>
    private const int PieceSize = 1 << 16;

    /// <summary>Time after which another process that builds the same city is considered stuck.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    private static readonly Lock Loading = new();

    /// <summary>
    /// The game's city and the path of its file. It stays in memory while the player is elsewhere, so that the way back is short, and games that run
    /// side by side share it.
    /// </summary>
    private static (string Path, CityContent City)? latest;

    private static int building;

    /// <summary>Whether a city is being built right now, so that whoever wants one waits longer than usual.</summary>
    public static bool IsBuilding => Volatile.Read(ref building) > 0;

    public static CityStore OfUser => new(Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Halyard", "city-cache"));

    public static CityContent Load(ContentFolder content)
    {
        byte[] plan = PlanOf(content);
        string path = OfUser.PathOf(plan);
        lock (Loading)
        {
            if (latest?.Path != path) latest = (path, OfUser.Load(plan));
            return latest.Value.City;
        }
    }

    /// <summary>Builds the city on a worker unless it is cached already, so that the first way into it is as short as the later ones.</summary>
    public static void Foresee(ContentFolder content) => Task.Run(() =>
    {
        byte[] plan = PlanOf(content);
        if (!File.Exists(OfUser.PathOf(plan))) OfUser.Load(plan);
    });

    /// <summary>Loads or builds the city, waiting for another thread or program that builds the same one.</summary>
    public CityContent Load(byte[] planFile)
    {
        var plan = CityPlan.Parse(planFile);
        string path = PathOf(planFile);
        if (TryRead(plan, path) is { } known) return known;
        Interlocked.Increment(ref building);
        try
        {
            using var turn = AwaitTurn(path);
            if (TryRead(plan, path) is { } builtMeanwhile) return builtMeanwhile;
            var city = build?.Invoke(plan) ?? CityContent.Of(new(plan));
            TryWrite(city, path);
            return city;
        }
        finally
        {
            Interlocked.Decrement(ref building);
        }
    }

    public static CityPlan ReadPlan(ContentFolder content) => CityPlan.Parse(PlanOf(content));

    /// <summary>Describes the mistake for which the plan can't be read, with its line. Null where it can.</summary>
    public static string? FindFault(ContentFolder content)
    {
        try
        {
            ReadPlan(content);
            return null;
        }
        catch (Exception error)
        {
            int line = error is JsonException { LineNumber: { } before } ? (int)before + 1 : 0;
            return $"content/{PlanFile}({line}): {error.Message.Split(" Path:")[0]}";
        }
    }

    private static byte[] PlanOf(ContentFolder content) => File.ReadAllBytes(content.PathOf(PlanFile));

    private string PathOf(byte[] plan)
    {
        using var key = new MemoryStream();
        using (var sources = typeof(CityStore).Assembly.GetManifestResourceStream("sources.hash")!) sources.CopyTo(key);
        key.Write(plan);
        return Path.Combine(folder, Convert.ToHexString(SHA256.HashData(key.ToArray()), 0, 12) + ".city");
    }

    /// <summary>Takes a file lock, which the system releases when its holder dies. Null where the folder can't be written.</summary>
    private FileStream? AwaitTurn(string path)
    {
        string latch = path + ".lock";
        for (var end = DateTime.UtcNow + Patience; DateTime.UtcNow < end; Thread.Sleep(100))
        {
            try
            {
                Directory.CreateDirectory(folder);
                return new(latch, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (error is UnauthorizedAccessException || !File.Exists(latch)) return null;
            }
        }
        return null;
    }

    private static CityContent? TryRead(CityPlan plan, string path)
    {
        CityContent? city = null;
        try
        {
            if (!File.Exists(path)) return null;
            using (var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, PieceSize))
            {
                if (!IsWhole(file)) return null;
                file.Position = 0;
                city = CityArchive.Read(plan, file);
            }
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        }
        catch (Exception)
        {
            // Unreadable for whatever reason, it is built again; only unmarked, it is cleared away sooner.
        }
        return city;
    }

    /// <summary>Whether a file ends with the checksum of all before. It is read in pieces: as a whole it would be the largest array of the game.</summary>
    private static bool IsWhole(FileStream file)
    {
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        byte[] piece = new byte[PieceSize];
        long left = file.Length - SHA256.HashSizeInBytes;
        if (left < 0) return false;
        for (int count; left > 0; left -= count)
        {
            count = (int)Math.Min(left, piece.Length);
            file.ReadExactly(piece, 0, count);
            sum.AppendData(piece, 0, count);
        }
        file.ReadExactly(piece, 0, SHA256.HashSizeInBytes);
        return piece.AsSpan(0, SHA256.HashSizeInBytes).SequenceEqual(sum.GetHashAndReset());
    }

    /// <summary>Writes the cache file: under a temporary name first, so that nobody reads half a city, and with a checksum at its end.</summary>
    private void TryWrite(CityContent city, string path)
    {
        try
        {
            string unfinished = $"{path}.{Guid.NewGuid():N}";
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.ReadWrite, FileShare.None, 1 << 20))
            {
                CityArchive.Write(city, file);
                file.Position = 0;
                file.Write(SHA256.HashData(file));
            }
            File.Move(unfinished, path, overwrite: true);
            foreach (var old in new DirectoryInfo(folder).GetFiles())
                if (DateTime.UtcNow - old.LastWriteTimeUtc > KeptUnused) old.Delete();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next start builds it again.
        }
    }
}
