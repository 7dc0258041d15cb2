using System.Collections.Concurrent;
using Halyard.Engine.Content;

namespace Halyard.Engine.Animation;

/// <summary>The skeleton and the poses that the files of a clip set hold, and what is wrong with them.</summary>
internal sealed record ClipMovement(Rig Rig, IReadOnlyDictionary<string, ClipFrames> Frames, IReadOnlyList<(string Text, Exception? Error)> Faults)
{
    /// <summary>
    /// By the first file. PERF: reading them takes a second of processor time, and they never change, so all worlds of a program share what was read.
    /// </summary>
    private static readonly ConcurrentDictionary<string, (string Stamp, Lazy<ClipMovement> Movement)> Known = new();

    /// <summary>Reads the files, unless this program has done so since they were last written.</summary>
    public static ClipMovement Of(IReadOnlyList<(string Path, List<Clip> Clips)> files)
    {
        string stamp = string.Join(' ', files.Select(file =>
            $"{file.Path} {ContentFolder.StampOf(file.Path)} {ContentFolder.StampOf(Path.ChangeExtension(file.Path, "json"))}"));
        return Known.AddOrUpdate(files[0].Path, _ => Read(), (_, known) => known.Stamp == stamp ? known : Read()).Movement.Value;

        (string, Lazy<ClipMovement>) Read() => (stamp, new(() => ClipReader.Read(files)));
    }
}
