using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Global.Tutorial;

/// <summary>The lessons in content/lessons, read once for a world.</summary>
public sealed class Lessons
{
    public const string Folder = "lessons", TutorialIsPassedKey = "TutorialIsPassedKey";

    /// <summary>Saved key of whether the player has skipped the tutorial and not been spoken to since.</summary>
    public const string TutorialIsSkippedKey = "TutorialIsSkippedKey";

    private Scenario[]? all;

    /// <summary>Whether new players start with the tutorial.</summary>
    public bool AreForNewPlayers { get; set; }

    public static IReadOnlyList<Scenario> Of(World world) => world.Companion<Lessons>().all ??= [.. world.Content.NamesIn(Folder).Select(name =>
    {
        var faults = new Faults($"content/{FileOf(name)}");
        var lesson = Read(world.Content, name, faults);
        foreach (string fault in faults.All) world.Log.Error(fault);
        return lesson;
    })];

    /// <summary>Whether the next game starts with the tutorial: the content has one, and the player has not had it.</summary>
    public static bool IsTutorialDue(World world, IPreferenceManager preferenceManager)
        => world.Companion<Lessons>().AreForNewPlayers && !preferenceManager.LoadValue(TutorialIsPassedKey, false)
            && Of(world).Any(lesson => lesson is { ScenarioScene: not "", IsPassed: false });

    public static string FileOf(string name) => $"{Folder}/{name}.json";

    public static Scenario Read(ContentFolder content, string name, Faults faults, QuestNames? names = null)
    {
        var data = DataValue.Read(content.PathOf(FileOf(name)), faults);
        var lesson = new Scenario(name, new(data, names));
        data.FaultUnread();
        return lesson;
    }
}
