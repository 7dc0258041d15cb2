/*
 * Plays short quests, written as task text inside the tests, in a yard and checks what fights do
 * to enemies, bosses, lent weapons, rewards, marks, talks and films. A typical test begins a
 * quest, strikes through Beat or Hit, lets the yard run for a while and then reads the progress,
 * the people or the list from Ends, where true stands for a quest won and false for one lost. Hit
 * itself runs 0.2 seconds after its blow, so the waits in the tests come on top of that. Each test
 * has a yard of its own; only the test of the lent gun opens two in turn, on one save folder.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Interface;
using Halyard.Engine.Navigation;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class FightTests
{
    /// <summary>
    /// Brings two men near z 9. The text ends with a comma because another task has to follow it.
    /// The test of the waves swaps "2 }" for "3 }" in it, so the spacing after the count matters.
    /// </summary>
    private const string Two = "{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/StreetGangster1', 'at': [0, 0, 9], "
        + "'behaviourType': 'Frozen', 'count': 2 }] },";

    [Theory, InlineData(DamageType.Fall), InlineData(DamageType.Collision)]
    public void Whoever_falls_by_anything_but_a_kick_and_what_comes_of_it_is_replaced_and_the_player_is_told_if_it_was_he(DamageType result)
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin(Two + "{ 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 9] }");
        var urgent = yard.UrgentMessages;
        // This blow is not marked as the hero's, unlike those of Beat. The man is replaced, so two
        // remain, but no message appears, because the player had no part in it.
        yard.Strike(yard.Quests.Helpers.NpcHelper.People[0].Id, 999);
        yard.Run(0.3);
        Assert.Equal((2, 0), (yard.Quests.Helpers.NpcHelper.People.Count, urgent.Shown.Count));
        Beat(yard, DamageType.Blunt);
        Assert.Equal(2, yard.Quests.Helpers.NpcHelper.People.Count);
        yard.Run(0.1);
        Assert.StartsWith("Wrong weapon", Assert.Single(urgent.Shown).Text, StringComparison.Ordinal);
        // The same kind of blow that wins the quest at the end of this test only brings a
        // replacement here, as no kick has gone before it.
        Beat(yard, result);
        Assert.Equal(2, yard.Quests.Helpers.NpcHelper.People.Count);

        // Once a kick is noted, falls count: the first man goes down without a replacement, and
        // the second may then fall by the given type and still complete the quest.
        using (yard.World.Enter()) yard.Find<FightTurns>().NoteKick(yard.Quests.Helpers.NpcHelper.People[0].Id);
        Beat(yard, DamageType.Kick);
        Assert.Single(yard.Quests.Helpers.NpcHelper.People);
        Beat(yard, result);
        Assert.Equal([true], ends);
    }

    [Fact]
    public void The_mark_of_a_beaten_man_is_gone_at_once_and_those_who_stand_keep_theirs()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Two + "{ 'task': 'KillQuestNPCTask' }");
        yard.Run(0.1);
        var marks = yard.Find<ITargetMarkManager>();
        var (beaten, standing) = (yard.Quests.Helpers.NpcHelper.People[0].Id, yard.Quests.Helpers.NpcHelper.People[1].Id);
        Assert.True(marks.IsEnemy(beaten) && marks.IsEnemy(standing));
        yard.Strike(beaten, 999);
        // Waits for the moment of his fall, for 30 frames at the most, so that the loop cannot
        // hang if he stays alive.
        for (int i = 0; i < 30 && yard.Find<INPCManager>().IsNPCAlive(beaten); i++) yard.Frame();
        // The check comes before the frame, so the mark has to be gone in the very state in which
        // he is first found fallen, and must not come back during the 20 frames after it.
        for (int i = 0; i < 20; i++)
        {
            Assert.Equal((false, true), (marks.IsEnemy(beaten), marks.IsEnemy(standing)));
            yard.Frame();
        }
    }

    [Fact]
    public void Whoever_gets_up_and_goes_in_a_film_is_gone_however_far_from_it_he_fell()
    {
        using var yard = Yard.WithQuests();
        // The men fall near z 9 and the area lies at x 40, about 41 away from them. The wait of 9
        // seconds keeps the quest running, so their going cannot come from its end.
        yard.Begin(Two + "{ 'task': 'KillQuestNPCTask' }, { 'task': 'ClearAreaTask', 'at': [40, 0, 0], 'andBeaten': true }, { 'task': 'EmptyWaitTask', 'waitTime': 9 }");
        // The ids are copied before the blows because the list of people shrinks as men fall.
        int[] men = [.. yard.Quests.Helpers.NpcHelper.People.Select(man => man.Id)];
        foreach (int id in men) yard.Strike(id, 999);
        yard.Run(1);
        Assert.All(men, id => Assert.Null(yard.Find<NPCRegistry>().Find(id)));
    }

    [Fact]
    public void Whoever_is_beaten_sees_his_opponents_and_keeps_the_lent_weapon_until_he_gets_up_elsewhere()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        var weapons = yard.Find<IPlayerWeaponManager>();
        yard.Begin("{ 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/Shotgun/M34' }, " + Two + "{ 'task': 'KillQuestNPCTask' }");
        int[] men = [.. yard.Quests.Helpers.NpcHelper.People.Select(man => man.Id)];
        yard.Do("hurt 1000");
        yard.Run(1);
        // The quest is already lost at this point, yet the men and the lent gun have to remain
        // while the hero is down. Cleaning up at once would fail the checks that follow.
        Assert.Equal([false], ends);
        Assert.Null(yard.Quests.CurrentQuest);
        Assert.All(men, id => Assert.NotNull(yard.Find<NPCRegistry>().Find(id)));
        Assert.Equal("Weapon/Shotgun/M34", weapons.GetHeldWeapon(ShotSlot.Shoot)?.GetName());

        // Health above 0 tells that he is up again. The limit of 3000 frames ends the wait if that
        // does not happen; the tenth of a second after it leaves time for the cleaning up.
        for (int i = 0; i < 3000 && yard.Player.GetPlayerHP() <= 0; i++) yard.Frame();
        yard.Run(0.1);
        Assert.All(men, id => Assert.Null(yard.Find<NPCRegistry>().Find(id)));
        Assert.NotEqual("Weapon/Shotgun/M34", weapons.GetHeldWeapon(ShotSlot.Shoot)?.GetName());
    }

    [Fact]
    public void Whoever_replaces_one_who_was_not_kicked_pays_nothing()
    {
        using var yard = Yard.WithQuests();
        // He stands 49 away from the men, outside the sphere of 25 in which the loot is counted
        // below, so he does not pick it up himself.
        yard.Put(0, 0, -40);
        yard.Begin(Two + "{ 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 9] }");
        var experience = yard.Find<IExpManager>();
        List<(float Gain, int Loot)> gains = [];
        // The first two falls are those of the men the quest brought, the six after them those of
        // replacements.
        for (int fall = 0; fall < 8; fall++)
        {
            // Level and progress are added so that a new level in between does not look like a
            // loss: going from 3.9 to 4.1 is a gain of 0.2.
            float before = experience.GetCurrentLevel() + experience.GetLevelProgress();
            Beat(yard, DamageType.Blunt);
            yard.Run(0.8);
            List<int> loot = [];
            yard.Find<IPickupManager>().GetIDsInSphereNonAlloc(new(0, 0, 9), 25, loot);
            gains.Add((experience.GetCurrentLevel() + experience.GetLevelProgress() - before, loot.Count));
        }

        Assert.All(gains[..2], gain => Assert.True(gain.Gain > 0));
        Assert.All(gains[2..], gain => Assert.Equal(0, gain.Gain));
        // The count is of what lies on the ground after each fall, not of what one man dropped.
        // Six more falls therefore may not leave more there than the second did.
        Assert.InRange(gains[^1].Loot, 0, gains[1].Loot);
    }

    /// <summary>
    /// One case only touches the man and the other fells him; in the second it is up to the
    /// remaining one to hit back.
    /// </summary>
    [Theory, InlineData(1), InlineData(999)]
    public void Whoever_waits_for_a_kick_hits_back_once_one_of_them_is_struck(float damage)
    {
        using var yard = Yard.WithQuests();
        yard.Put(0, 0, 7);
        yard.Begin(Two + "{ 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 9] }");
        yard.Run(4);
        // The hero has stood 2 away from them for four seconds. Full health shows that they leave
        // him alone until the blow, so the later loss comes from it.
        Assert.Equal(1, yard.Player.GetHealthShare());
        Hit(yard, yard.Quests.Helpers.NpcHelper.People[0].Id, damage, DamageType.Kick);
        yard.Run(6);
        Assert.InRange(yard.Player.GetHealthShare(), 0, 0.99f);
    }

    [Fact]
    public void Whoever_is_to_be_kicked_comes_near_though_he_owns_a_gun_and_the_hero_holds_one()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give Weapon/Pistol/Pistol9mm");
        yard.Put(0, 0, 0);
        yard.Begin("{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/Tutorial/Gull', 'at': [0, 0, 14], 'behaviourType': 'QuestActor1' }] }, "
            + "{ 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 14] }");
        var gull = Assert.Single(yard.Quests.Helpers.NpcHelper.People);
        Hit(yard, gull.Id, 1, DamageType.Kick);
        yard.Run(6);
        // The man appeared 14 away, so being within 3 means that he has walked at least 11 instead
        // of shooting from where he stood.
        Assert.InRange(Vector3.Distance(yard.Quests.Helpers.NpcHelper.GetTargetNpcTransform(gull.Id)!.Position, yard.Place), 0, 3);
    }

    [Fact]
    public void Strollers_come_for_whoever_strikes_one_of_them_and_his_breath_is_full_where_a_quest_spares_it()
    {
        using var yard = Yard.WithQuests();
        yard.Do("to 0 0 0 0");
        // His breath is spent before the quest begins. Were it full already, the later check of it
        // would pass even if the freezing task did nothing.
        yard.Player.AddStamina(-95);
        yard.Begin("{ 'task': 'SetPlayerFreezeStaminaTask' }, { 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/KickOff/Gull', 'at': [0, 0, 14], "
            + "'behaviourType': 'WanderAroundForQuestNpc', 'count': 3, 'spread': 3 }] }, { 'task': 'KillQuestNPCTask' }");
        yard.Run(3);
        Assert.Equal(yard.Player.GetPlayerMaxStamina(), yard.Player.GetPlayerStamina());
        // Nobody has hurt him in three seconds, so the strollers do not attack unasked. The single
        // light kick below then has to bring the three of them, not just the one it met.
        Assert.Equal(1, yard.Player.GetHealthShare());
        var people = yard.Quests.Helpers.NpcHelper.People;
        Hit(yard, people[0].Id, 1, DamageType.Kick);
        yard.Run(5);
        Assert.All(people, gull => Assert.InRange(Vector3.Distance(yard.Quests.Helpers.NpcHelper.GetTargetNpcTransform(gull.Id)!.Position, yard.Place), 0, 5));
    }

    [Fact]
    public void Two_strollers_come_for_whoever_only_stands_there_and_all_of_them_once_he_kicks_the_air()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give Kick");
        yard.Do("to 0 0 0 0");
        yard.Begin("{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/KickOff/Gull', 'at': [0, 0, 22], "
            + "'behaviourType': 'WanderAroundForQuestNpc', 'count': 4, 'spread': 3 }] }, { 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 22] }");
        yard.Run(4);
        // They appear around z 22, beyond the 15 that Near counts, so whoever is counted has come
        // closer. Exactly two may do so while the hero does nothing.
        Assert.Equal(2, Near());
        // The kick meets nobody at this distance; the gesture alone has to bring the other two.
        yard.Tap("F");
        yard.Run(5);
        Assert.Equal(4, Near());

        int Near() => yard.Quests.Helpers.NpcHelper.People.Count(gull
            => Vector3.Distance(yard.Quests.Helpers.NpcHelper.GetTargetNpcTransform(gull.Id)!.Position, yard.Place) < 15);
    }

    [Fact]
    public void Whoever_comes_out_of_the_next_streets_can_walk_to_the_hero_and_counts_with_those_who_come_later()
    {
        using var yard = Yard.WithQuests();
        yard.World.Navigation[NavigationKinds.People].Add(NavigationTile.Build(0, 0, 0.3f, [new(Area.Box(new(50), new(100)), [], _ => 0)]));
        // Of the two road points the one nearer on the map lies 30 below the ground. The man has
        // to appear at a height between -1 and 1, so that point must not be taken for him.
        yard.In(() => yard.Find<IRoadManager>().GetGroundedVehicleMap()
            .SetMap(new([new() { Point = new(1, -30, 9) }, new() { Point = new(1, 0, 35) }]), yard.World.Failures));
        const string Wave = "{ 'task': 'SpawnQuestNpcInRandomPointTask', 'npcSpawns': [{ 'npcName': 'NPC/StreetGangster1' }] }, "
            + "{ 'task': 'KillQuestNPCTask', 'description': 'Repeatable/1/Fight' }";
        yard.Begin($"{Wave}, {Wave}");
        var people = yard.Quests.Helpers.NpcHelper;
        Assert.InRange(people.GetTargetNpcTransform(Assert.Single(people.People).Id)!.Position.Y, -1, 1);
        // Only one man is there yet, but both waves carry the same description, so the goal
        // already counts the one who comes with the second.
        Assert.Equal([0, 2], yard.Quests.CurrentTask!.GetTaskProgress());
    }

    [Fact]
    public void The_waves_of_a_fight_count_together()
    {
        using var yard = Yard.WithQuests();
        const string Fight = "{ 'task': 'KillQuestNPCTask', 'description': 'Repeatable/1/Fight' }";
        // Fights with the same description share one count, and the last has another, so it starts
        // afresh.
        yard.Begin($"{Two} {Fight}, {Two} {Two.Replace("2 }", "3 }")} {Fight}, {Two} {{ 'task': 'KillQuestNPCTask', 'description': 'Repeatable/2/Fight' }}");
        List<object?[]> seen = [];
        for (int i = 0; i < 7; i++)
        {
            // Progress is read before each blow, so the first entry is 0. The first two fights
            // come to 5, two men and then three more, and after the fifth blow the third fight
            // shows 0 of 2.
            yard.Run(0.05);
            seen.Add(yard.Quests.CurrentTask!.GetTaskProgress());
            Beat(yard, DamageType.Blunt);
        }
        Assert.Equal([[0, 5], [1, 5], [2, 5], [3, 5], [4, 5], [0, 2], [1, 2]], seen);
    }

    [Fact]
    public void The_lesson_beside_a_fight_ends_with_the_last_enemy_though_nobody_did_what_it_asks_for()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin(Two + "{ 'task': 'KillQuestNPCTask', 'lesson': 'WarmUp' }");
        // A blunt blow is not the kick that the lesson asks for, so the lesson stays after the
        // first man. It has to go with the second because the fight is over.
        Beat(yard, DamageType.Blunt);
        Assert.Equal("Tutorial/KickAttack", yard.Find<ITutorialManager>().CurrentElement?.UIElementKey);
        Beat(yard, DamageType.Blunt);
        Assert.Null(yard.Find<ITutorialManager>().CurrentElement);
        Assert.Equal([true], ends);
    }

    [Fact]
    public void Marks_tell_how_much_health_enemies_have_left()
    {
        using var yard = Yard.WithQuests();
        yard.Begin(Two + "{ 'task': 'KillQuestNPCTask' }");
        int first = yard.Quests.Helpers.NpcHelper.People[0].Id;
        // Two fifths of his health are taken, which leaves 0.6. The other keeps 1, and ordering by
        // the share puts the struck man first.
        Hit(yard, first, yard.Find<NPCRegistry>().Find(first)!.Status.CurrentHP * 0.4f, DamageType.Blunt);
        yard.Run(0.1);
        var shown = yard.Find<TargetMarkManager>().Marks.Select(mark => (mark.TargetID == first, MathF.Round(mark.HealthPercent, 1)));
        Assert.Equal([(true, 0.6f), (false, 1)], shown.OrderBy(mark => mark.Item2));
    }

    [Fact]
    public void Bosses_are_worn_down_and_beaten_one_by_one()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("freeze health on");
        var ends = yard.Ends();
        // The first boss has to be worn down to half before the killing begins. The later blows
        // are measured against the full health from his record.
        yard.Begin("""
            { 'task': 'SpawnBossTask', 'spawnBosses': [{ 'bossName': 'Boss/Soldier', 'at': [0, 0, 30] }, { 'bossName': 'Boss/Soldier', 'at': [9, 0, 30] }] },
            { 'task': 'WaitBossHealthTask', 'targetHealthPercent': 50 }, { 'task': 'KillBossTask', 'showRemainingBossesInQuest': true, 'fallsWithHim': 'Undead' }
            """);
        List<int> bosses = [];
        yard.Find<BossManager>().GetIDsInSphereNonAlloc(new(0, 0, 30), 20, bosses);
        Assert.Equal(2, bosses.Count);
        Assert.IsType<WaitBossHealthTask>(yard.Quests.CurrentTask);
        float health = yard.Find<IDatabaseManager>().GetInfo(new Key<BossInfo>("Boss/Soldier")).MaxHealth;
        // This leaves 60 percent, still above the 50 that the task waits for, so the task must not
        // change yet.
        Hit(yard, bosses[0], health * 0.4f, DamageType.Blunt);
        Assert.IsType<WaitBossHealthTask>(yard.Quests.CurrentTask);
        var strip = yard.World.Scenes.FindComponent<GameNotificationsView>()!.Object;
        Assert.Equal("Colonel Brasher", strip.AllBelow<Label>().Single(line => line.Object.Name == "Owner").Text);
        // The bar shows only the part above the point where he gives up: with 0.6 left and an end
        // at 0.5 that is (0.6 - 0.5) / (1 - 0.5) = 0.2.
        Assert.Equal(0.2f, yard.Find<BossManager>().Find(bosses[0])!.Status.ShownHealth, 0.01f);
        // Another fifth brings him to 40 percent, below the mark, and the killing task takes over
        // with none of the two beaten.
        Hit(yard, bosses[0], health * 0.2f, DamageType.Blunt);
        Assert.Equal([0, 2], yard.Quests.CurrentTask!.GetTaskProgress());
        Hit(yard, bosses[0], health * 9, DamageType.Blunt);
        yard.Run(5.5);
        Assert.Equal([1, 2], yard.Quests.CurrentTask!.GetTaskProgress());
        // A beaten boss still has a place while the other fights on; he is not cleared away when
        // he is counted.
        Assert.NotNull(yard.Find<IBossManager>().GetBossPosition(bosses[0]));
        yard.Cheat("spawn NPC/Undead/Slow 20");
        Hit(yard, bosses[1], health * 9, DamageType.Blunt);
        // The fall of the last boss takes the undead with him, as fallsWithHim asks. Whoever is of
        // another fraction has to stay alive, so the test compares the two facts for each person.
        foreach (var somebody in yard.Find<NPCRegistry>()) Assert.Equal(somebody.Info.Fraction == FractionType.Undead, somebody.Status.IsDead);
        yard.Run(5.5);
        Assert.Equal([true], ends);
    }

    [Theory, InlineData(1), InlineData(2)]
    public void The_men_of_beaten_bosses_cannot_take_the_victory_back(int bosses)
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        string spawns = string.Join(", ", Enumerable.Repeat("{ 'bossName': 'Boss/Soldier', 'at': [0, 0, 30] }", bosses));
        yard.Begin($"{{ 'task': 'SpawnBossTask', 'spawnBosses': [{spawns}] }}, {{ 'task': 'KillBossTask' }}");
        // The list is copied first because each blow lets the yard run, and the bosses may change
        // meanwhile.
        foreach (var boss in yard.Find<BossManager>().Containers.ToArray()) Hit(yard, boss.Id, 1e6f, DamageType.Blunt);
        yard.Run(1);
        // The bosses are down but the quest has not been counted as won yet. A deadly blow to the
        // hero in this gap must not turn the victory into a loss.
        yard.Strike(yard.Player.GetPlayerID(), 1e6f);
        yard.Run(5);
        Assert.Equal([true], ends);
        // The same blow fells him once the quest is over, so the protection lasts no longer than
        // the victory needs.
        yard.Strike(yard.Player.GetPlayerID(), 1e6f);
        Assert.NotEqual(PlayerGameCondition.Alive, yard.Player.PlayerCurrentCondition());
    }

    [Fact]
    public void A_boss_with_a_last_word_has_it_as_soon_as_he_is_down_and_stays_when_the_quest_is_won()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin("""
            { 'task': 'SpawnBossTask', 'spawnBosses': [{ 'bossName': 'Boss/Zombie', 'at': [0, 0, 12] }] }, { 'task': 'KillBossTask', 'hasLastWord': true }
            """);
        var boss = yard.Find<BossManager>().Containers[0];
        Hit(yard, boss.Id, 1e6f, DamageType.Blunt);
        // With the 0.2 seconds in Hit the quest is still open after 2.2 and has to be won by 3.2,
        // so the last word has time to be spoken.
        yard.Run(2);
        Assert.Empty(ends);
        yard.Run(1);
        Assert.Equal([true], ends);
        // Winning does not clear him away: the very same boss is still among the containers.
        Assert.Contains(boss, yard.Find<BossManager>().Containers);
    }

    [Fact]
    public void A_film_has_no_second_boss_in_the_picture_and_leaves_him_where_it_has_shown_him()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("freeze health on");
        yard.Begin("""
            { 'task': 'SpawnBossTask', 'spawnBosses': [{ 'bossName': 'Boss/Zombie', 'at': [0, 0, 30] }] },
            { 'task': 'TimelineTask', 'timeline': 'films/awake', 'at': [9, 0, 0], 'needPause': false }, { 'task': 'KillBossTask' }
            """);
        var place = yard.Find<BossManager>().Containers[0].Place;
        // The renderers are gathered once while the film runs, so the checks before and after the
        // skip look at the same parts. None may show during the film, where a double plays him.
        var body = place.Object.AllBelow<Renderer>();
        Assert.DoesNotContain(body, renderer => renderer.IsEnabled);
        yard.In(() => yard.Quests.CurrentTask!.Skip());
        Assert.Contains(body, renderer => renderer.IsEnabled);
        yard.Run(0.1);
        // He was brought to z 30, and the film was held at x 9. Standing within half a metre of
        // this point means that he goes on from where the film left him.
        Assert.InRange(Vector3.Distance(new(9, 0, 1.5f), place.Position), 0, 0.5f);
    }

    [Fact]
    public void The_crane_that_leans_at_the_end_of_a_film_stands_upright_after_it()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("freeze health on");
        yard.Begin("""
            { 'task': 'SpawnBossTask', 'spawnBosses': [{ 'bossName': 'Boss/Transformer', 'at': [0, 0, 30] }] },
            { 'task': 'TimelineTask', 'timeline': 'films/the-line', 'at': [9, 0, 0] }, { 'task': 'KillBossTask' }
            """);
        yard.In(() => yard.Quests.CurrentTask!.Skip());
        yard.Run(1);
        var place = yard.Find<BossManager>().Containers[0].Place;
        Assert.InRange(place.Position.Y, -0.1f, 0.3f);
        // An upward part above 0.99 allows a lean of about 8 degrees, and the height check keeps
        // him from floating or sinking in.
        Assert.True(place.Up.Y > 0.99f);
    }

    [Theory, InlineData(40, false), InlineData(90, true)]
    public void Whoever_drives_away_from_a_fight_finds_the_way_back_on_the_map(float metres, bool isShown)
    {
        using var yard = Yard.WithQuests();
        yard.Begin("""
            { 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/Tutorial/Gull', 'at': [2, 0, 2], 'behaviourType': 'QuestActor1' }] },
            { 'task': 'KillNpcByKickQuestTask', 'at': [0, 0, 0] }
            """);
        // From x -40 the man is about 42 away and gets no mark; from x -90 he is about 92 away and
        // gets one. The limit lies somewhere between.
        yard.Put(-metres, 0, 0);
        yard.Run(1);
        var marks = yard.Find<IMapManager>().Chart.Marks;
        // The mark may lie up to 4 from where the man was brought, since he need not have stayed
        // on the spot.
        Assert.Equal(isShown, marks.Any(mark => mark.Type == MapIconType.QuestTarget && Vector3.Distance(mark.Position, new(2, 0, 2)) < 4));
    }

    [Theory, InlineData(""), InlineData("{ 'task': 'TeleportPlayerToPositionTask', 'at': [-20, 0, 0] },")]
    public void The_last_one_goes_down_before_the_talk_also_where_that_is_held_elsewhere(string jump)
    {
        using var yard = Yard.WithQuests();
        yard.Begin($$"""
            { 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/Story/Plimsoll', 'at': [2, 0, 2], 'behaviourType': 'QuestActor1' }] },
            { 'task': 'KillQuestNPCTask' }, {{jump}} {{QuestYard.Talk}}
            """);
        // The place is taken before the blow, so that the next check also catches a hero who is
        // moved to the talk too early.
        var place = yard.Place;
        Beat(yard, DamageType.Blunt);
        yard.Run(0.7);
        // With the time in Hit 0.9 seconds have passed and the man is still going down. Neither
        // the jump nor the talk may have begun; by 1.5 seconds the talk has to hold the game.
        Assert.True(!yard.IsPaused && Vector3.Distance(place, yard.Place) < 0.5f);
        yard.Run(0.6);
        Assert.True(yard.IsPaused);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_talk_waits_for_a_passer_by_to_go_down_too_but_not_for_whom_a_lost_quest_has_taken_along(bool isLost)
    {
        using var yard = Yard.WithQuests();
        if (isLost)
        {
            // The man beaten here belongs to the quest that is lost right after. The talk of the
            // next quest must not wait for him, although he may still be falling.
            yard.Begin(Two + "{ 'task': 'KillQuestNPCTask' }");
            Beat(yard, DamageType.Blunt);
            yard.In(yard.Quests.FailCurrentQuest);
            yard.Begin(QuestYard.Talk);
        }
        else
        {
            int id = -1;
            // This man comes from the manager and not from a spawning task, so the quest does not
            // hold him among its own people. His fall has to delay the talk all the same.
            yard.In(() => id = yard.Find<INPCManager>().SpawnSmartNPC("NPC/StreetGangster1", new(0, 0, 9), Quaternion.Identity));
            yard.Begin("{ 'task': 'KillAnyNPCTask' }, " + QuestYard.Talk);
            Hit(yard, id, 999, DamageType.Blunt);
        }
        yard.Run(0.3);
        Assert.Equal(isLost, yard.IsPaused);
        yard.Run(1);
        Assert.True(yard.IsPaused);
    }

    [Fact]
    public void A_caller_lends_a_gun_for_one_fight_and_the_shop_sells_it_cheaper_after_a_win_once_he_can_pay()
    {
        var save = Directory.CreateTempSubdirectory("halyard-discount-");
        // The block closes the first yard before the second opens on the same folder. What the
        // second knows of the win can therefore only come from the save.
        using (var yard = Yard.WithQuests(save.FullName)) WinWithoutMoney(yard);
        // He still can after another start.
        using (var yard = Yard.WithQuests(save.FullName)) Earn(yard);
        save.Delete(recursive: true);
    }

    private static void WinWithoutMoney(Yard yard)
    {
        var weapons = yard.Find<IPlayerWeaponManager>();
        string own = weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName();
        yard.Cheat("give Currency/Money 3000");
        // The money is counted before the call comes, because the price of the lent gun is
        // compared with it below: the caller has to lend one that the hero could buy.
        int money = yard.Find<IStorageManager>().GetItemCount(CurrencyInfo.Money);
        yard.Cheat("date +1");
        yard.Run(45);
        yard.Tap("T");
        Assert.Equal("WeaponOffer/Quest1", yard.Quests.CurrentQuest?.QuestId);
        yard.SkipTalk();
        string lent = weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName();
        Assert.NotEqual(own, lent);
        Assert.False(yard.Find<IStorageManager>().IsItemBought(lent));
        Assert.InRange(yard.Find<IDatabaseManager>().GetInfo<ShopItemInfo>(lent).CurrencyPrice, 1, money);

        yard.Cheat("quest complete");
        // Completing the quest gives back the gun that he carried before, so the lent one is not
        // kept for free.
        Assert.Equal(own, weapons.GetEquippedWeapon(ShotSlot.Shoot)!.GetName());
        var offer = yard.Find<IOfferPanelView>();
        yard.Run(1);
        // The reward comes first and the offer must not lie over it.
        Assert.True(yard.Find<IGameRewardView>().IsActive() && !offer.IsActive());
        yard.Tap("Escape");
        var storage = yard.Find<IStorageManager>();
        // Gems would do as well.
        yard.In(() =>
        {
            foreach (string currency in (string[])[CurrencyInfo.Money, CurrencyInfo.Gems])
                storage.ChangeItemCount(currency, -storage.GetItemCount(currency), false);
        });
        // Without money and gems he can pay nothing, so the offer has to be held back. It is still
        // owed to him, which Earn checks in the next yard.
        AssertNoOffer(yard);
    }

    private static void Earn(Yard yard)
    {
        yard.Cheat("give Currency/Money 100000");
        // Money alone is not enough: while he has stars the offer stays away, and it may come only
        // after they are reset.
        yard.Cheat("stars");
        AssertNoOffer(yard);
        yard.Cheat("stars reset");
        // He may be told of something else first.
        var key = yard.Find<INoticeKey>();
        // Steps a second at a time until the right notice holds the key, for 45 at most. An empty
        // holder simply counts as not yet.
        for (int second = 0; second < 45 && key.Holder?.AnswerKey != "Show me"; second++) yard.Run(1);
        Assert.Equal("Show me", key.Holder?.AnswerKey);
        yard.In(key.Holder!.Accept);
        Assert.True(yard.Find<IOfferPanelView>().IsActive());
    }

    private static void AssertNoOffer(Yard yard)
    {
        // The five seconds give an offer time to turn up; without them the check would pass too
        // early. An empty holder passes as well.
        yard.Run(5);
        Assert.NotEqual("Show me", yard.Find<INoticeKey>().Holder?.AnswerKey);
    }

    [Theory]
    [InlineData("Enter", 100000, false)]
    [InlineData("Escape", 100000, true)]
    [InlineData("Escape", 100, false)]
    public void An_offer_is_refused_with_one_press_and_only_who_leaves_without_an_answer_is_asked_for_it(string key, int money, bool isAsked)
    {
        using var yard = Yard.WithQuests();
        var (offer, storage) = (yard.Find<IOfferPanelView>(), yard.Find<IStorageManager>());
        // Adding the difference between the wanted and the present sum sets the purse to exactly
        // the given money, whatever the yard starts with.
        storage.ChangeItemCount(CurrencyInfo.Money, money - storage.GetItemCount(CurrencyInfo.Money), false);
        yard.Cheat("suggest Weapon/Rifle/G4 38");
        yard.Run(1);
        yard.Tap(key);
        yard.Run(0.5);
        // Escape leaves a question open only for a hero with enough money. With 100, or after
        // Enter, the panel is closed by the first press.
        Assert.Equal(isAsked, offer.IsActive());
        if (isAsked) yard.Tap("Enter");
        yard.Run(0.5);
        // However he declined, the outcome is the same: the panel is closed, the money is
        // untouched and the gun is not bought.
        Assert.Equal((false, money, false), (offer.IsActive(), storage.GetItemCount(CurrencyInfo.Money), storage.IsItemBought("Weapon/Rifle/G4")));
    }

    [Fact]
    public void A_gun_that_the_hero_buys_while_it_is_lent_to_him_stays_his()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("""
            { 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/SMG/AS2' }, { 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/Rifle/AAW1' },
            { 'task': 'EmptyWaitTask', 'waitTime': 99 }
            """);
        // He comes to own the first gun in the middle of the loan. When the quest fails, only the
        // second, which was merely lent, may be taken from him.
        yard.Cheat("give Weapon/SMG/AS2");
        yard.Cheat("quest fail");
        Assert.Equal(["Weapon/SMG/AS2"],
            yard.Find<IPlayerWeaponManager>().GetWeapons(ShotSlot.Shoot, weapon => weapon.GetName() is "Weapon/SMG/AS2" or "Weapon/Rifle/AAW1")
            .Select(weapon => weapon.GetName()));
    }

    [Fact]
    public void A_companion_who_is_badly_hurt_is_mended_with_the_notice_key_and_her_fall_loses_the_quest()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give Item/SmallMedkit 2");
        var (ends, storage, people) = (yard.Ends(), yard.Find<IStorageManager>(), yard.Find<NPCRegistry>());
        yard.Begin("""
            { 'task': 'SpawnQuestNPCTask', 'spawnNpcsRelation': 'Friend', 'spawnsNPC': [
              { 'npcName': 'NPC/StreetGangster1Teammate', 'at': [2, 0, 2], 'behaviourType': 'Teammate', 'isVIP': true }] },
            { 'task': 'EmptyWaitTask', 'waitTime': 99 }
            """);
        int id = yard.Quests.Helpers.NpcHelper.People[0].Id;
        float full = people.Find(id)!.Status.CurrentHP;
        // Half of her health is gone, which is not yet bad enough, so both kits have to be left.
        // The next blow brings her down to 0.2.
        Hit(yard, id, full * 0.5f, DamageType.Blunt);
        Assert.Equal(2, storage.GetItemCount("Item/SmallMedkit"));
        Hit(yard, id, full * 0.3f, DamageType.Blunt);
        // He reads first what the key does now.
        yard.Run(0.3);
        yard.Tap("T");
        Assert.Equal(1, storage.GetItemCount("Item/SmallMedkit"));
        // She had 0.2 of her health before the kit, so more than 0.3 shows that it mended her and
        // was not just used up.
        Assert.True(people.Find(id)!.Status.CurrentHP > full * 0.3f);
        // The companion is marked isVIP, and her fall ends the quest as lost even though the
        // running task is only a wait.
        Hit(yard, id, 9 * full, DamageType.Blunt);
        Assert.Equal([false], ends);
    }

    [Theory]
    [InlineData("Tuppence", """
        'task': 'SpawnQuestNPCTask', 'spawnNpcsRelation': 'Friend',
        'spawnsNPC': [{ 'npcName': 'NPC/StreetGangster1Teammate', 'at': [2, 0, 2], 'behaviourType': 'Teammate' }]
        """)]
    [InlineData("Shift Leader", "'task': 'SpawnBossTask', 'spawnBosses': [{ 'bossName': 'Boss/Zombie', 'at': [2, 0, 4] }]")]
    public void Whom_a_quest_brings_speaks_where_he_stands_and_goes_on_in_his_own_body(string name, string arrival)
    {
        using var yard = Yard.WithQuests();
        yard.Begin($$"""
            { {{arrival}} },
            { 'task': 'EmptyWaitTask', 'waitTime': 0.3 },
            { 'task': 'ShowDialogTask', 'lines': [{ 'who': '{{name}}', 'says': 'Team/Quest1/1' }] },
            { 'task': 'EmptyWaitTask', 'waitTime': 9 }
            """);
        var boss = yard.Find<IDatabaseManager>().GetInfo<BossInfo>("Boss/Zombie");
        // The first case has a teammate and the boss is not looked for. In the second there is
        // none, so the boss himself is taken.
        var own = yard.Find<INPCManager>().GetTeammateTransform() ?? yard.Find<IBossManager>().FindBoss(boss)!;
        yard.Run(1);
        var speaker = yard.Find<IQuestActors>().FindFigure(name, 10)!;
        Assert.True(yard.IsPaused && speaker.Life.IsTalking && yard.Eye.IsInView(speaker.Face));
        // The figure that speaks stands exactly where the body does, and none of the body's own
        // parts show. Otherwise two of the same would be seen in one spot.
        Assert.Equal((own.Position, 0), (speaker.Transform.Position, ShownParts()));
        yard.SkipTalk();
        // After the talk it is the other way round: the figure is put away and the body shows
        // again.
        Assert.True(!speaker.Object.IsActive && ShownParts() > 0);

        int ShownParts() => own.Object.AllBelow<Renderer>().Count(part => part.IsEnabled);
    }

    [Fact]
    public void Who_is_a_car_himself_is_not_seen_beside_his_double_in_a_film()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give ArchetypePack/Transformer");
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 99 }, "
            + "{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [0, 0, 0], 'playerInCutscene': true }");
        yard.Run(0.5);
        // The key turns him into the car, and three seconds are given to it. The cast below would
        // fail if he were still on foot.
        yard.Tap("E");
        yard.Run(3);
        // The parts are gathered before the film, so the later checks look at the same car: hidden
        // while his double plays, and shown again once the film is over.
        var parts = ((VehicleActor)yard.Find<ICurrentActorProcessor>().GetCurrentActor()).Held!.Transform.Object.AllBelow<Renderer>();
        Assert.Contains(parts, part => part.IsEnabled);
        yard.Cheat("quest next");
        yard.Run(0.2);
        Assert.DoesNotContain(parts, part => part.IsEnabled);
        yard.Cheat("quest next");
        Assert.Contains(parts, part => part.IsEnabled);
    }

    [Fact]
    public void With_the_police_go_their_cars_but_not_one_that_he_has_bought()
    {
        const string car = "Vehicle/Car/Police/Police";
        using var yard = Yard.WithQuests();
        yard.Put(-60, 0, 0);
        var (depot, delivery) = (yard.Find<VehicleDepot>(), yard.Find<IVehicleDeliveryManager>());
        // This car merely stands there, 12 away from him, while the second of the same kind is
        // ordered and so belongs to him. Both lie within the 90 that the quest clears.
        yard.In(() => depot.Park(depot.Create(depot.Database.GetInfo<VehicleInfo>(car), yard.Place + new Vector3(0, 0.1f, 12), Quaternion.Identity)));
        yard.In(() => Assert.True(delivery.OrderVehicle(car)));
        yard.Run(8);
        Assert.Equal(2, depot.Shown.ToArray().Count(shown => shown.Info.GetName() == car));
        yard.Begin("{ 'task': 'ClearAreaTask', 'at': [-60, 0, 0], 'clearAreaRadius': 90, 'fraction': 'Police' }, { 'task': 'EmptyWaitTask', 'waitTime': 9 }");
        // Exactly one car of this kind may be left, and it has to be the delivered one. Clearing
        // by kind alone would take both.
        Assert.True(delivery.IsDeliveredVehicle(Assert.Single(depot.Shown.ToArray(), shown => shown.Info.GetName() == car).ID));
    }

    [Fact]
    public void A_film_shows_neither_the_hero_where_he_stood_nor_the_blast_that_was_in_the_air()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 99 }, { 'task': 'TimelineTask', 'timeline': 'films/small-cover', 'at': [0, 0, 2] }");
        yard.Run(0.5);
        // The blast is set off only 0.2 seconds before the check, so that it is still burning when
        // the film begins.
        yard.Cheat("effect Explosion/Fire");
        yard.Run(0.2);
        // Both are seen first, since the check during the film would prove nothing if the blast
        // had not shown at all.
        Assert.Equal((true, true), (IsHeroSeen(), IsBlastSeen()));
        yard.Cheat("quest next");
        yard.Run(0.2);
        Assert.Equal((false, false), (IsHeroSeen(), IsBlastSeen()));
        yard.Cheat("quest next");
        Assert.True(IsHeroSeen());

        bool IsHeroSeen() => yard.Player.GetPlayerTransform().Object.AllBelow<Renderer>().Exists(part => part.IsEnabled);

        bool IsBlastSeen() => yard.World.Picture.Particles.All.ToArray().Any(particles => particles.Object.Name.Contains("Explosion/Fire"));
    }

    /// <summary>
    /// Strikes whoever is first in the list at the moment, so repeated calls work through the
    /// enemies as the fallen leave it. Somebody has to be left, or the index fails.
    /// </summary>
    private static void Beat(Yard yard, DamageType type) => Hit(yard, yard.Quests.Helpers.NpcHelper.People[0].Id, 999, type);

    /// <summary>
    /// The blow counts as the hero's, which decides about messages and rewards. The 0.2 seconds
    /// after it let the game answer before the next check, and a test that measures time has to add
    /// them.
    /// </summary>
    private static void Hit(Yard yard, int id, float damage, DamageType type)
    {
        yard.Strike(id, damage, type, isHero: true);
        yard.Run(0.2);
    }
}
