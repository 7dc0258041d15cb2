/*
 * Builds the mixer, the categories and the sets of clips from mixing.json and sounds.json in one
 * folder. The order matters, as each step looks up by name what an earlier one made: buses, then
 * snapshots and categories, then sets, and last the links to their far variants. A name that leads
 * nowhere is recorded as a fault and its entry is left out or stays unlinked, so that one bad line
 * does not end the loading. Afterwards sounds are found here by name.
 */
using System.Text;
using Halyard.Engine.Content;

namespace Halyard.Engine.Sound;

/// <summary>All sounds of the game by name, and the mixer.</summary>
public sealed class SoundLibrary
{
    /// <summary>Metres from the hero within which a sound is his own, such as his shots and what hits him.</summary>
    private const float OwnReach = 3;

    private readonly Dictionary<string, SoundSet> sets = [];
    private readonly Dictionary<string, SoundCategory> categories = [];

    private SoundLibrary(Mixer mixer) => Mixer = mixer;

    public Mixer Mixer { get; }
    public IReadOnlyCollection<SoundSet> All => sets.Values;
    public IReadOnlyDictionary<string, SoundCategory> Categories => categories;

    public static SoundLibrary Load(string folder, Faults mixingFaults, Faults soundFaults)
    {
        var mixing = DataValue.Read(Path.Combine(folder, "mixing.json"), mixingFaults);
        var library = new SoundLibrary(ReadMixer(mixing));
        foreach (var entry in mixing.Get("categories").Items) library.AddCategory(entry);
        // Must wait until every entry is read, for it goes by what has been asked for until then.
        mixing.FaultUnread();

        var sounds = DataValue.Read(Path.Combine(folder, "sounds.json"), soundFaults);
        foreach (var entry in sounds.Get("sounds").Items) library.AddSet(entry, folder);
        // A second pass, since a far variant may stand below its near one in the file.
        // "Attack/Pistol" gets "Attack/Pistol/Far", or null if there is none.
        foreach (var set in library.All) set.Afar = library.Find(set.Name + "/Far");
        sounds.FaultUnread();
        return library;
    }

    public SoundSet? Find(string name) => sets.GetValueOrDefault(name);

    /// <summary>The file of a sound: "Attack/RifleShot" is attack/rifle_shot.ogg, or with several takes rifle_shot_1.ogg and so on.</summary>
    private static string FileOf(string name)
    {
        var file = new StringBuilder();
        for (int i = 0; i < name.Length; i++)
        {
            // Only a capital right after a small letter starts a new word. In "Attack/RifleShot"
            // the S follows an e and gets the underscore, while the R follows the slash and gets
            // none; a run of capitals stays together.
            if (i > 0 && char.IsUpper(name[i]) && char.IsLower(name[i - 1])) file.Append('_');
            file.Append(char.ToLowerInvariant(name[i]));
        }
        return file.ToString();
    }

    private static Mixer ReadMixer(DataValue mixing)
    {
        var buses = new List<Bus>();
        foreach (var entry in mixing.Get("buses").Items)
        {
            // FindBus sees only the buses read so far, so a parent must stand above its children.
            // That also gives the list the order that Bus.Update relies on. With an unknown parent
            // the bus is kept, but as a root.
            buses.Add(new(entry.Get("name").Text(), FindBus(buses, entry.Find("parent")), entry.Find("parameter")?.Text(), entry.Number("usual", 0),
                entry.Flag("inWorld", false), entry.Flag("yields", false), entry.Number("bears", 0)));
        }

        var snapshots = new Dictionary<string, Dictionary<Bus, float>>();
        foreach (var entry in mixing.Get("snapshots").Items)
        {
            var levels = new Dictionary<Bus, float>();
            // A bus that is not named here goes to 0 dB in this snapshot, because Mixer.ChangeTo
            // takes the default for it. A snapshot without levels therefore brings all buses back
            // to 0 dB.
            foreach (var (name, level) in entry.Find("levels")?.Fields ?? [])
            {
                if (buses.Find(bus => bus.Name == name) is { } bus) levels[bus] = level.Number();
                else level.Fault($"There is no bus \"{name}\".");
            }
            snapshots[entry.Get("name").Text()] = levels;
        }
        return new(mixing.Get("gain").Number(), buses, snapshots);
    }

    /// <summary>
    /// Null means either that no name was given, which is right for a root, or that the name is
    /// unknown; only the second leaves a fault.
    /// </summary>
    private static Bus? FindBus(IReadOnlyList<Bus> buses, DataValue? name)
    {
        if (name == null) return null;
        foreach (var bus in buses)
            if (bus.Name == name.Text()) return bus;
        name.Fault($"There is no bus \"{name.Text()}\" above this one.");
        return null;
    }

    /// <summary>
    /// Without a known bus the category is not added, and each set that names it is then refused as
    /// well. The gain cancels what playing adds: with heard -20, file -16, a usual volume of -6 and
    /// a mixer gain of 4 it is -20 + 16 + 6 - 4 = -2 dB, and -16 - 2 - 6 + 4 gives the -20 again.
    /// </summary>
    private void AddCategory(DataValue entry)
    {
        string name = entry.Get("name").Text();
        if (FindBus(Mixer.Buses, entry.Get("bus")) is not { } bus) return;
        // Only the scripts that make the files ask for it.
        entry.Find("quality");
        // A later category of the same name replaces the earlier one, whereas AddSet keeps the
        // first set and records a fault.
        categories[name] = new()
        {
            Name = name,
            Bus = bus,
            Near = entry.Number("near", 0),
            Far = entry.Number("far", 0),
            Limit = (int)entry.Get("limit").Number(),
            Pause = entry.Number("pause", 0),
            Calm = entry.Number("calm", 0),
            TakesTurns = entry.Flag("takesTurns", false),
            Dull = entry.Number("dull", 0),
            Covers = entry.Number("covers", 0),
            Leads = entry.Number("leads", 0),
            LeadsWithin = entry.Number("leadsWithin", OwnReach),
            Frightens = entry.Flag("frightens", false),
            Varies = entry.Flag("varies", false),
            Priority = (int)entry.Get("priority").Number(),
            // The usual volumes and the mixer's own gain come on top when it is played.
            Gain = entry.Get("heard").Number() - entry.Get("file").Number() - bus.Usual - Mixer.Gain,
        };
    }

    private void AddSet(DataValue entry, string folder)
    {
        string name = entry.Get("name").Text();
        if (!categories.TryGetValue(entry.Get("category").Text(), out var category))
        {
            entry.Fault($"\"{name}\" has a category that the mixing does not know.");
            return;
        }
        bool isStereo = entry.Flag("stereo", false);
        // One number for each take: how many there are decides the number of clips, and each value
        // is the length of its clip in samples.
        var lengths = entry.Get("samples").Items;
        var clips = new SoundClip[lengths.Count];
        for (int i = 0; i < clips.Length; i++)
        {
            string file = FileOf(name) + (clips.Length > 1 ? $"_{i + 1}" : "");
            clips[i] = new(file, Path.Combine(folder, file + ".ogg"), lengths[i].Whole(int.MaxValue), isStereo, Decibels.ToGain(category.Gain));
        }
        // An empty set must not get in, because SoundSet.Draw takes an element without checking
        // that there is one.
        if (clips.Length == 0) entry.Fault($"\"{name}\" has no recording.");
        else if (!sets.TryAdd(name, new(name, category, clips, entry.Flag("loops", false)))) entry.Fault($"\"{name}\" stands here twice.");
    }
}
