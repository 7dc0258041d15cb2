/*
 * Checks the quests of the content folder in two ways: two tests only read the quest records, and
 * the two marked NeedsCity put a hero into one city yard and try places and quests there. Each
 * test gathers what breaks its rule, as quest ids or messages, and asserts at its end that nothing
 * was gathered, so one run names several offenders together. PlacesOfTheHero supplies the points
 * for the wall test. The playing is left to QuestTrial, whose list of faults grows from quest to
 * quest.
 */
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>
/// Every quest that the city offers can be begun, lost, begun anew and followed through all its tasks to its reward. Whom and what it brings
/// can be reached, and nothing of it stays behind.
/// </summary>
public sealed class EveryQuestTests(ITestOutputHelper output)
{
    [Fact]
    public void The_flag_of_a_quest_that_repeats_covers_none_of_another_line()
    {
        var lines = new QuestBook(ContentFolder.Find(), file => new(file)).QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame);
        // The turn is set to 0 so that two flags on one spot that face different ways still fall
        // into one group. A group is a fault if it holds quests of at least two lines and one of
        // them repeats; quests of a single line may share a spot.
        var flags = lines.SelectMany(line => line.QuestList.Where(quest => quest.StartPoint != null)
            .Select(quest => (Line: line.QuestLineName, quest.QuestId, quest.IsRepeatable, Place: quest.StartPoint! with { Turn = 0 })));
        // Of two in one place only the older can be taken.
        Assert.Empty(flags.GroupBy(flag => flag.Place).Where(flag => flag.DistinctBy(quest => quest.Line).Count() > 1 && flag.Any(quest => quest.IsRepeatable))
            .Select(flag => string.Join(", ", flag.Select(quest => quest.QuestId))));
    }

    [Fact]
    public void The_bar_of_a_boss_who_fights_on_after_a_film_is_not_empty_before()
    {
        var quests = new QuestBook(ContentFolder.Find(), file => new(file)).QuestLines.SelectMany(line => line.QuestList);
        Assert.Empty(quests.Where(FightsOnWithoutBar).Select(quest => quest.QuestId));

        static bool FightsOnWithoutBar(QuestRecord quest)
        {
            // Other tasks are dropped first, so a film between two fights does not part them. A
            // missing givesUpAt is read as -1, which is not 0 and so counts like a positive one.
            var fights = quest.TasksTemplate.List("tasks", task => (Kind: task.Value.Text("task", ""), GivesUpAt: task.Number("givesUpAt", -1)))
                .Where(task => task.Kind is nameof(SpawnBossTask) or nameof(WaitBossHealthTask) or nameof(KillBossTask)).ToList();
            // Zipping the list with itself, shifted by one, gives neighbours: spawn, wait, kill
            // becomes (spawn, wait) and (wait, kill), and only the second can match. A quest with
            // fewer than two fights yields no pair.
            return fights.Zip(fights.Skip(1))
                .Any(pair => pair is { First: { Kind: nameof(WaitBossHealthTask), GivesUpAt: not 0 }, Second.Kind: nameof(KillBossTask) });
        }
    }

    [Fact, NeedsCity]
    public void Nobody_is_put_into_a_wall_or_a_crate()
    {
        using var yard = Yard.City(30);
        var layers = yard.World.Layers;
        var solid = MissionLayers.FixedGround(layers) | layers.Mask(MissionLayers.Thin);
        var points = yard.Find<IGlobalQuestManager>().Book.QuestLines.Where(line => line.GameMode is GameModeType.GlobalGame or GameModeType.Tutorial)
            .SelectMany(line => line.QuestList).SelectMany(quest => PlacesOfTheHero(quest).Select(point => (quest.QuestId, Point: point)));
        var (faults, met) = (new List<string>(), new Collider[1]);
        // Dividing by 80 and rounding puts points into cubes of 80, so the hero moves once for
        // each cube instead of once for each point: x 100 gives 1 and x 130 gives 2.
        foreach (var quarter in points.GroupBy(entry => Vector3.Round(Locate(entry.Point) / 80)))
        {
            // The houses come with him.
            var middle = Locate(quarter.First().Point);
            yard.In(() => yard.Player.TeleportPlayer(middle, Quaternion.Identity, true, 0));
            yard.Run(0.1);
            foreach (var (questId, point) in quarter)
            {
                var feet = Locate(point);
                // The body begins well above the feet, so the ground he stands on and low steps do
                // not count as walls.
                var body = Probe.Capsule(feet + 0.7f * Vector3.UnitY, feet + 1.5f * Vector3.UnitY, 0.3f);
                if (yard.World.Physics.Overlap(body, solid, met) > 0) faults.Add($"{questId}: {met[0].Object.Name} at {feet:0.0}");
                // A roof counts whether it is met from below or from above. The second ray starts
                // 60 up and runs 57 down, so it stops 3 above the feet and does not take the
                // ground for a roof.
                bool isUnderRoof = yard.World.Physics.Ray(feet + 2 * Vector3.UnitY, Vector3.UnitY, 60, solid).Found
                    || yard.World.Physics.Ray(feet + 60 * Vector3.UnitY, -Vector3.UnitY, 57, solid).Found;
                // A roof alone is no fault, since he may stand under a bridge. Only where people
                // also find no ground to walk on within 2 is he taken to be shut in.
                if (isUnderRoof && yard.World.Navigation[NavigationKinds.People].Nearest(feet, 2) == null) faults.Add($"{questId}: inside a house at {feet:0.0}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        Vector3 Locate(QuestPoint point) => yard.Find<IQuestPlaces>().Locate(point).Position;
    }

    /// <summary>
    /// These are the tasks that set the hero down somewhere, along with those flagged bringsBack,
    /// and the two ends of the quest. OfType drops a start or end that is null.
    /// </summary>
    private static IEnumerable<QuestPoint> PlacesOfTheHero(QuestRecord quest)
        => quest.TasksTemplate.List("tasks", task => task)
            .Where(task => task.Value.Text("task", "") is nameof(TeleportPlayerToPositionTask) or nameof(ResumeHereTask) or nameof(GetOutPlayerFromCarTask)
                || task.Flag("bringsBack"))
            .Select(task => task.Point("at")).Concat(((QuestPoint?[])[quest.StartPoint, quest.EndPoint]).OfType<QuestPoint>());

    [Fact, NeedsCity]
    public void Each_is_lost_begun_anew_and_won_and_leaves_nothing()
    {
        // The quests share this yard, so the cheats below hold for the whole run, and what one
        // quest left behind would still be there for the next.
        using var yard = Yard.City(30);
        yard.Cheat("freeze health on");
        yard.Cheat("level 20");
        yard.Cheat("give Kick");
        var trial = new QuestTrial(yard, output);
        foreach (var line in yard.Find<IGlobalQuestManager>().Book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame))
            // Whoever leaves the city for the arena, the ship or the hill takes the yard with him.
            foreach (var quest in line.QuestList.Where(quest => !TaskKinds.Has<RunGameModeTask>(quest.TasksTemplate))) trial.Play(quest);
        Assert.True(trial.Faults.Count == 0, string.Join('\n', trial.Faults));
    }
}
