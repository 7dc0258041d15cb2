/*
 * Plays street scenes before a simulated hero and checks when they start, what breaks them up and
 * how a marked one turns into a quest. Prepare builds a scene from its plan and lays its props;
 * Place then hands the scenes to PseudoActivityManager, which doesn't know them before that. After
 * that a test lets time pass with yard.Run, acts on the world and looks at whether the scene is
 * active and who counts its people. While a scene plays they are counted by the scene, and after a
 * disturbance those who stay are found in INPCManager.
 */
using System.Numerics;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Tests.Mission.Activity;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Streets;

public sealed class StreetSceneTests : IDisposable
{
    private readonly Yard yard = new();
    private readonly PseudoActivityManager scenes;
    private readonly INPCManager people;

    public StreetSceneTests() => (scenes, people) = (yard.Find<PseudoActivityManager>(), yard.Find<INPCManager>());

    public void Dispose() => yard.Dispose();

    [Fact]
    public void Only_as_many_scenes_play_as_the_quality_allows_and_the_next_waits_for_room()
    {
        int budget = yard.Find<IQualityManager>().GetMaxPseudoActivityWeight();
        // Each of these scenes weighs five people, and two more are made than fit: a budget of 20
        // gives six, of which four may play.
        TimelinePseudoActivity[] all = [.. Enumerable.Range(0, budget / 5 + 2).Select(index => Prepare("streets/long-order", 15 + index * 6))];
        Place(all);
        yard.Run(0.5);
        Assert.Equal(budget / 5, all.Count(scene => scene.Object.IsActive));
        // This holds just for budgets divisible by five; with 22, four scenes would play but count
        // 20.
        Assert.Equal(budget, scenes.GetNpcCount());
        yard.In(() => scenes.RemoveActivateKey(PseudoActivityGroup.FastFood));
        yard.Run(0.5);
        // Without its key the whole group stops, and the two that were waiting must not take the
        // freed room.
        Assert.Equal(0, scenes.GetNpcCount());
    }

    [Theory]
    [InlineData("a shot", true)]
    [InlineData("a fight near by", true)]
    [InlineData("a fight of a quest", false)]
    [InlineData("a trespasser", false)]
    [InlineData("the hero himself", true)]
    [InlineData("a kick at a statue's box", true)]
    public void Whatever_disturbs_one_wakes_all(string what, bool wakes)
    {
        var scene = Prepare(what switch { "the hero himself" => "streets/colonel-drill", "a kick at a statue's box" => "streets/two-statues", _ => "streets/rehearsal" },
            15);
        Place(scene);
        // Scenes outside the Default group don't play until their group's key has been added.
        if (scene.Group != PseudoActivityGroup.Default) yard.In(() => scenes.AddActivateKey(scene.Group));
        yard.Run(1);
        // The ids are collected while the scene still plays, because they are needed after it has
        // broken up to look for the same people elsewhere.
        var ids = Ids(scene);
        Assert.NotEmpty(ids);
        int all = ids.Count;
        // The same battlefield source is registered for both fights; this switch is what tells the
        // quest's fight from the one that wakes them.
        yard.Find<IPedestrianManager>().KeepsOut = what == "a fight of a quest";
        switch (what)
        {
            case "a shot": yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(ids[0]).Hit(new() { OwnerId = ids[0],
                OtherId = yard.Player.GetPlayerID(), Damage = 1 })); break;
            case "a fight near by" or "a fight of a quest":
                yard.In(() => yard.Find<IBattlefieldManager>().RegisterSource(7, BfSourceType.NPCShoot, scene.Transform.Position, 5));
                break;
            case "a trespasser": yard.In(() => yard.Find<IBattlefieldManager>().RegisterSource(7, BfSourceType.PlayerInDangerArea, scene.Transform.Position, 60)); break;
            // The scene stands at z 15, so this puts him 6 m from it.
            case "the hero himself": yard.Put(0, 0, 9); break;
            case "a kick at a statue's box": yard.In(() => yard.Find<PDOManager>().FindAt(scene.PropPlaces[1])!.MakeDynamic(PDOInteractionTypes.Kick)); break;
        }
        yard.Run(0.6);
        Assert.Equal(!wakes, scene.Object.IsActive);
        // The colonel himself leaves, since a quest brings him back, and some of his men do.
        int leaving = scene.SpawnPoints.Count(role => role.DontTransferToSmartNpc);
        Assert.Equal(scene.Group == PseudoActivityGroup.Default, leaving == 0);
        // People of an undisturbed scene are unknown to INPCManager, so 0 is expected there. Once
        // woken, they are found alive under the same ids, less the roles that leave.
        Assert.Equal(wakes ? all - leaving : 0, ids.Count(people.IsNPCAlive));
        Assert.Equal(wakes ? 0 : all, scene.GetNpcCount());
    }

    [Fact]
    public void Whoever_defends_himself_beside_one_strikes_nobody_in_it()
    {
        var scene = Prepare("streets/shared-paper", 2.4f);
        Place(scene);
        yard.Run(0.5);
        Assert.NotEmpty(Ids(scene));
        yard.World.Commands.Run("freeze health on");
        yard.World.Commands.Run("spawn NPC/Story/Gull -3");
        yard.Run(2.5);
        yard.Hold("MouseLeft", 1.5);
        // A blow that hit somebody in the scene would have broken it up, as the shot above does,
        // so its still being active is the proof.
        Assert.True(scene.Object.IsActive);
    }

    [Fact]
    public void A_scene_that_is_switched_on_later_waits_until_the_hero_looks_away()
    {
        var scene = Prepare("streets/colonel-drill", 25);
        Place(scene);
        // These seconds matter: where the key follows Place at once, as in
        // Whatever_disturbs_one_wakes_all, the scene does start before his eyes.
        yard.Run(3);
        yard.In(() => scenes.AddActivateKey(scene.Group));
        yard.Run(2);
        Assert.False(scene.Object.IsActive);
        yard.Look(180, 0, 0.5);
        yard.Run(1);
        Assert.True(scene.Object.IsActive);
    }

    [Fact]
    public void A_marked_scene_becomes_a_quest_and_its_encounter_ends_with_that()
    {
        // The five stand in the same place, so whichever the encounter marks, the hero's next
        // position and the expected quest fit it.
        Place([.. ((string[])["drill", "trust", "photograph", "payday", "hornpipe"]).Select(name => Prepare("streets/colonel-" + name, 30))]);
        var encounters = yard.Find<RandomEncountersManager>();
        yard.Cheat("encounter QuestEncounter");
        yard.Run(1);
        Assert.Equal(["QuestEncounter"], encounters.Running);
        // He now stands 7 m from the scene, near enough for the quest to begin.
        yard.Put(0, 0, 23);
        yard.Run(0.5);
        Assert.Equal("RandomEncounter/SoldierBoss", yard.Quests.CurrentQuest?.QuestId);
        yard.Run(0.5);
        // The encounter must outlast the start of its quest and end when the quest does.
        Assert.Equal(["QuestEncounter"], encounters.Running);
        yard.In(yard.Quests.FailCurrentQuest);
        yard.Run(0.5);
        Assert.Empty(encounters.Running);
        Assert.Equal(0, scenes.GetNpcCount());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_beaten_and_wakes_up_beside_a_marked_scene_has_nothing_to_do_with_it(bool isDisturbed)
    {
        yard.Put(0, 0.05f, -60);
        var scene = Prepare("streets/colonel-drill", 6);
        Place(scene);
        yard.Cheat("encounter QuestEncounter");
        yard.Run(0.5);
        Assert.True(scene.Object.IsActive);
        yard.Do("hurt 1000");
        yard.Run(0.5);
        // Breaks the scene up while he is down, so both an intact and a scattered scene are
        // covered when he wakes.
        if (isDisturbed) yard.In(() => scene.Disturb(Ids(scene)[0]));
        yard.RunUntil(() => yard.Player.PlayerCurrentCondition() == PlayerGameCondition.Alive, 60);
        yard.Run(60);
        // Guards the premise: had he woken far away, the missing quest would prove nothing.
        Assert.True(Vector3.Distance(yard.Place, scene.Transform.Position) < 8);
        Assert.Null(yard.Quests.CurrentQuest);
        Assert.Empty(yard.Find<RandomEncountersManager>().Running);
    }

    [Fact]
    public void Whoever_drives_past_a_marked_scene_leaves_it_alone_until_he_stops_beside_it()
    {
        yard.Put(60, 0.05f, -60);
        // He drives along x 60 and the scene stands at x 67.5, so he passes it at about 7.5 m.
        var scene = Prepare("streets/colonel-drill", -25, aside: 67.5f);
        Place(scene);
        yard.Cheat("encounter QuestEncounter");
        yard.Cheat("spawn Vehicle/Car/SedanA 4");
        yard.Run(0.5);
        yard.Tap("E");
        yard.RunUntil(yard.Player.IsPlayerCarDrive, 8);
        float nearest = float.MaxValue;
        yard.Press("W");
        // The assignment is the left operand of &&, so the nearest distance is updated at each
        // check, also before z -13 is reached. The run ends some 12 m beyond the scene.
        yard.RunUntil(() => (nearest = MathF.Min(nearest, Vector3.Distance(yard.Place, scene.Transform.Position))) < 8 && yard.Place.Z > -13, 15);
        yard.Press("W", false);
        Assert.InRange(nearest, 5, 8);
        Assert.True(scene.Object.IsActive);
        Assert.Null(yard.Quests.CurrentQuest);

        yard.Press("S");
        // Backs up to within about 4 m of the scene's z of -25, then brakes; unlike the drive
        // past, stopping here must start the quest.
        yard.RunUntil(() => yard.Place.Z < -21, 15);
        yard.Press("S", false);
        yard.Press("Space");
        yard.RunUntil(() => yard.Quests.CurrentQuest != null, 5);
        Assert.Equal("RandomEncounter/SoldierBoss", yard.Quests.CurrentQuest?.QuestId);
    }

    /// <summary>
    /// Finds people within 10 m of the scene's origin; anyone farther out would be missing from the
    /// counts.
    /// </summary>
    private static List<int> Ids(TimelinePseudoActivity scene)
    {
        List<int> ids = [];
        scene.GetIDsInSphereNonAlloc(scene.Transform.Position, 10, ids);
        return ids;
    }

    private TimelinePseudoActivity Prepare(string timeline, float ahead, float aside = 0)
    {
        // First throws on an unknown timeline, and the copy made by "with" leaves the plan that
        // was read untouched.
        var plan = StreetScenePlan.Read(yard.World.Content, new("")).First(plan => plan.Timeline == timeline) with { Chance = 1 };
        using var _ = yard.World.Enter();
        // The props get the same place and rotation as the scene, so that a lookup by PropPlaces
        // finds them.
        yard.Find<PDOManager>().Take([.. plan.PlaceProps(new(aside, 0, ahead), Quaternion.Identity)]);
        return (TimelinePseudoActivity)plan.Build(yard.World.Scenes.Active.AddObject("Scenes"), new(aside, 0, ahead), Quaternion.Identity);
    }

    private void Place(params PseudoActivity[] all)
        => yard.In(() => scenes.Take(yard.World.Scenes.Active.AddObject("Location").Add(new SectorHelper<PseudoActivity> { Elements = all })));
}
