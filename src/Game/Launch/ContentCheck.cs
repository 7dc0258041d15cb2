using Halyard.City.Storage;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Sound;
using Halyard.Engine.Timelines;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Launch;

/// <summary>
/// Validates all authored files and reports all faults at once, each with file and line. A city plan that can't be read is reported alone.
/// </summary>
public static class ContentCheck
{
    /// <summary>A state machine with the clips of people.</summary>
    private const string PeopleMachine = "people/pedestrian";

    public static IReadOnlyList<string> Run(ContentFolder content)
    {
        // Hundreds of quests that miss their places would bury it.
        if (CityStore.FindFault(content) is { } fault) return [fault];
        var catalogue = Catalogue.Load(content);
        var audit = new ContentAudit(content, catalogue);
        List<string> found = [], broken = [];
        Try("texts", () => CheckTexts(content, catalogue));
        Try("models", () => CheckModels(content, catalogue));
        Try("sounds", () => CheckRecordings(SoundLibrary.Load(content.PathOf("sounds"), audit.FaultsOf("sounds/mixing.json"), audit.FaultsOf("sounds/sounds.json")),
            catalogue));
        foreach (var subject in Subjects.All) Try(subject.GetType().Name, () => subject.AddTo(audit));
        Try("translations", () => found.AddRange(TextCheck.Run(content)));
        Try("animation, timelines and effects", () => found.AddRange(CheckInWorld(content, catalogue)));
        return [.. catalogue.Faults, .. audit.Faults, .. found.Select(fault => fault.Replace(content.Root, "content")), .. broken];

        // One slip that nobody has thought of must not hide all others.
        void Try(string part, Action check)
        {
            try
            {
                check();
            }
            catch (Exception error)
            {
                broken.Add($"content/: The check of {part} broke off: {error.Message} ({error.StackTrace?.Split('\n')[0].Trim()})");
            }
        }
    }

    /// <summary>Checks that all texts for players exist in English; the other languages follow it.</summary>
    private static void CheckTexts(ContentFolder content, Catalogue catalogue)
    {
        string file = LanguageType.En + LocalizationFileManager.LocalizationFilePrefix + LocalizationFileManager.LocalizationFileExtension;
        string path = content.PathOf("texts/" + file);
        // The check of the texts tells that it is missing.
        if (!File.Exists(path)) return;
        var texts = LocalizationFileManager.ParseCSVToDict(File.ReadAllText(path), complain: _ => { });
        foreach (var record in catalogue.Records)
        {
            if (record is not ITitled titled) continue;
            if (!texts.ContainsKey(titled.TitleKey)) catalogue.AddFault(record, $"The text \"{titled.TitleKey}\" is missing.");
            bool isHidden = record is ShopItemInfo { DisplayType: DisplayType.DontShow } || titled.DescriptionKey == "";
            if (!isHidden && !texts.ContainsKey(titled.DescriptionKey))
                catalogue.AddFault(record, $"The text \"{titled.DescriptionKey}\" is missing.");
        }
    }

    private static void CheckModels(ContentFolder content, Catalogue catalogue)
    {
        foreach (var record in catalogue.Records)
            foreach (string model in record.GetModels())
                if (model != "" && !File.Exists(content.PathOf($"models/{model}.glb"))) catalogue.AddFault(record, $"The model \"{model}\" is missing.");
    }

    /// <summary>Checks that every sound has a recording.</summary>
    private static void CheckRecordings(SoundLibrary library, Catalogue catalogue)
    {
        foreach (var sound in catalogue.Records.OfType<SoundInfo>())
            if (library.Find(sound.GetName()) == null) catalogue.AddFault(sound, $"\"{sound}\" has no recording.");
    }

    /// <summary>Loads state machines, timelines and effects in a world, which logs their faults.</summary>
    private static List<string> CheckInWorld(ContentFolder content, Catalogue catalogue)
    {
        var found = new List<string>();
        var log = new Log();
        log.Written += line =>
        {
            if (line.Severity == Severity.Error) found.Add(line.Text);
        };
        using var world = new World(log, content);
        MissionLayers.AddTo(world);
        foreach (string name in content.NamesIn("animation")) world.Animation.GetMachine(name);
        var clips = world.Animation.GetMachine(PeopleMachine).Clips;
        foreach (var record in catalogue.Records)
            foreach (string clip in record.GetClips())
                if (clip != "" && clips.Find(clip) == null) catalogue.AddFault(record, $"{clips.Name} has no clip \"{clip}\".");
        foreach (string name in content.NamesIn(TimelineLibrary.Folder)) world.Timelines.Get(name);
        EffectList.Load(world);
        // Some are only named in code.
        foreach (string name in content.NamesIn("effects").Where(name => name != EffectList.Name)) world.Effects.Get(name);
        return found;
    }
}
