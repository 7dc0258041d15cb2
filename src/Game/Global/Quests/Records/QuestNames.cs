using Halyard.City.Storage;
using Halyard.Engine.Content;
using Halyard.Engine.Interface;
using Halyard.Engine.Timelines;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>Kinds of names that quests and lessons refer to.</summary>
public enum NameKind { Text, Place, Person, Icon, Timeline, Sound, GameMode, Quest, Step, Lesson, Release, Control, Model }

/// <summary>All names that quests and lessons may refer to. Only the content check collects them; the running game trusts its files.</summary>
public sealed class QuestNames
{
    private readonly Dictionary<NameKind, HashSet<string>> known = [];
    private readonly Catalogue catalogue;

    public QuestNames(ContentFolder content, Catalogue catalogue)
    {
        this.catalogue = catalogue;
        Set(NameKind.Text, TextCheck.Keys(content));
        Set(NameKind.Place, CityStore.ReadPlan(content).Places.Select(place => place.Name));
        // No pictures: a marker in the city shows the outline of its icon.
        Set(NameKind.Icon, catalogue.Keys[KeyLists.Icons].Where(name => !IPaper.IsPicture(name)));
        Set(NameKind.Timeline, content.NamesIn(TimelineLibrary.Folder));
        Set(NameKind.Sound, catalogue.Records.OfType<SoundInfo>().Select(sound => sound.GetName()));
        Set(NameKind.GameMode, catalogue.Records.OfType<SceneLink>().Select(link => link.GameMode));
        Set(NameKind.Quest, QuestBook.IdsIn(content));
        Set(NameKind.Lesson, content.NamesIn(Lessons.Folder));
        Set(NameKind.Release, catalogue.Keys["TutorialScenarioElementIdentificators"]);
        Set(NameKind.Control, catalogue.Keys["TutorialUIElements"]);
        Set(NameKind.Model, content.NamesIn("models", "glb"));
    }

    public void Set(NameKind kind, IEnumerable<string> names) => known[kind] = [.. names];

    public void Check(DataValue name, NameKind kind)
    {
        // Where the whole list is missing, that is told once and not for each name.
        if (!name.IsText || known.GetValueOrDefault(kind) is not { Count: > 0 } names) return;
        // Some things in the city have no name, and nobody can mean one of them.
        if (name.Text() == "" || !names.Contains(name.Text()))
            name.Fault($"There is no {(kind == NameKind.GameMode ? "game mode" : kind.ToString().ToLowerInvariant())} \"{name.Text()}\".");
    }

    public void CheckRecord<T>(DataValue name) => catalogue.Expect<T>(name);

    /// <summary>Finds a record for a check that needs more than its name; null where there is none.</summary>
    public T? Find<T>(string name) where T : ContentInfo => catalogue.Find(name) as T;
}
