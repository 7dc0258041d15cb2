using System.Collections.Concurrent;
using Halyard.City.Storage;
using Halyard.Desktop.Interface;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using NVorbis;
using SkiaSharp;

namespace Halyard.Desktop;

/// <summary>
/// The half of the content check that opens binary files, side by side and with the game's own readers: every model with its pictures, every
/// recording and item picture, the font and icons, and the city.
/// </summary>
internal sealed class AssetCheck
{
    private readonly ConcurrentQueue<string> faults = [];
    private readonly ContentFolder content;

    private AssetCheck(ContentFolder content) => this.content = content;

    public static IReadOnlyList<string> Run(ContentFolder content)
    {
        var check = new AssetCheck(content);
        Parallel.Invoke(check.OpenCity, check.OpenModels, check.OpenRecordings, check.OpenPictures, check.OpenInterface);
        return [.. check.faults.Select(fault => fault.Replace(content.Root, "content")).Distinct().Order(StringComparer.Ordinal)];
    }

    /// <summary>Loads the city, since only building a plan shows all that is wrong with it; a cached one has been built.</summary>
    private void OpenCity()
    {
        if (CityStore.FindFault(content) is { } fault) faults.Enqueue(fault);
        else Try(CityStore.PlanFile, _ => CityStore.Load(content));
    }

    /// <summary>Loads every model. The library logs what it can't read and returns a placeholder.</summary>
    private void OpenModels() => Try("models", folder =>
    {
        var log = new Log();
        log.Written += line =>
        {
            if (line.Severity == Severity.Error) faults.Enqueue($"{line.Text} {line.Error?.Message}".TrimEnd());
        };
        using var world = new World(log, content);
        // A file with a list beside it holds clips, which only their set can read.
        var names = Directory.EnumerateFiles(folder, "*.glb", SearchOption.AllDirectories)
            .Where(file => !File.Exists(Path.ChangeExtension(file, ".json")))
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/'));
        Task.WaitAll([.. names.Append("city/surfaces").Select(world.Models.Load), world.Animation.GetClips("people/clips").Prepare()]);
    });

    private void OpenRecordings() => Try("sounds", folder =>
    {
        // The mistakes in these two lists are told by the other half.
        var library = SoundLibrary.Load(folder, new("mixing.json"), new("sounds.json"));
        var clips = library.All.SelectMany(set => set.Clips).ToList();
        // Nobody would ever hear such a recording, nor miss it.
        var unused = Directory.EnumerateFiles(folder, "*.ogg", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/')).Except(clips.Select(clip => clip.Name));
        foreach (string name in unused) faults.Enqueue($"sounds/{name}.ogg: No sound in sounds.json has this recording.");
        Parallel.ForEach(clips, clip => Try(clip.Path, path =>
        {
            using var vorbis = new VorbisReader(path);
            // To know the length, the reader goes through all pages and their check sums.
            long samples = vorbis.TotalSamples;
            if (vorbis.ContainerWasteBits > 0) throw new InvalidDataException("A part of it is damaged.");
            if (samples != clip.Samples) throw new InvalidDataException($"It holds {samples} samples, and sounds.json says {clip.Samples}.");
        }));
    });

    private void OpenPictures()
    {
        string folder = content.PathOf("pictures");
        if (!Directory.Exists(folder)) return;
        Parallel.ForEach(Directory.EnumerateFiles(folder, "*.png", SearchOption.AllDirectories), file => Try(file, path =>
        {
            using var codec = SKCodec.Create(path);
            if (codec?.GetPixels(out _) != SKCodecResult.Success) throw new InvalidDataException("This picture is damaged.");
        }));
    }

    private void OpenInterface()
    {
        Try("interface/icons.txt", path => new IconBook(path, content.PathOf).Dispose());
        Try("interface/Signal.ttf", path =>
        {
            using var lettering = new Lettering(path);
            if (!lettering.IsDisplayFaceWhole) throw new InvalidDataException("Some of its letters have no outline.");
        });
    }

    private void Try(string name, Action<string> open)
    {
        string path = content.PathOf(name);
        try
        {
            open(path);
        }
        catch (Exception error)
        {
            faults.Enqueue($"{path}: {error.GetBaseException().Message}");
        }
    }
}
