/*
 * Runs quests in the yard, ends them in many ways, and compares the world and the hero with what
 * they were before. Traces turns that state into a set of texts, taken once at the start and again
 * after each ending, so that any difference can be named. Cases supplies a small quest for each
 * kind of task, while the other tests end one long quest by force or restart a fight again and
 * again. ClearVehicles has to come before a comparison wherever a quest may leave a car behind.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Activity.Arena;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Things.Jumpers;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Whatever a quest was doing when it ended, and however it ended, the world and the hero are as before.</summary>
public sealed class TraceTests
{
    /// <summary>
    /// A whole task that ends in a comma, so that it can stand directly before another one in a
    /// list of tasks. Gulls and Boss are built in the same way.
    /// </summary>
    private const string Car = "{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [6, 0, 6], 'removeCarAfterQuest': true },";

    /// <summary>
    /// Three of the same NPC, for the tasks that need somebody to kill, to loot or to release.
    /// </summary>
    private const string Gulls = "{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{ 'npcName': 'NPC/StreetGangster1', 'at': [0, 0, 9], 'count': 3 }] },";

    /// <summary>
    /// The boss stands 15 from the middle of the yard; the case of SpawnBossTask puts a second one
    /// at 20 while this one is still there.
    /// </summary>
    private const string Boss = "{ 'task': 'SpawnBossTask', 'spawnBosses': [{ 'bossName': 'Boss/Soldier', 'at': [0, 0, 15] }] },";

    /// <summary>
    /// Only fields, without braces or a comma at the end, because the test pastes them into the
    /// braces of the task under test. Both kinds of wave generator take the same ones.
    /// </summary>
    private const string Waves = "'waves': ['Wave/Arena/1', 'Wave/Arena/3'], 'spawnPoints': [[9, 0, 9], [-9, 0, 9]], 'maxNpcCount': 3";

    /// <summary>
    /// Fields for the two dialog tasks, unlike QuestYard.Talk, which is a complete task with its
    /// own braces.
    /// </summary>
    private const string Talk = "'lines': [{ 'says': 'Date/3/1' }]";

    /// <summary>
    /// Fields of one hostile car with its driver and its way. They serve directly as the fields of
    /// a task, and RaceTask wraps them in the braces of a racer and adds a driverName.
    /// </summary>
    private const string Enemy = "'vehicleName': 'Vehicle/Car/Van', 'npcNames': ['NPC/StreetGangster1'], 'at': [8, 0, 12], 'wayPoints': [[8, 0, 60]]";

    /// <summary>Each kind with what it needs in its file, and the tasks that have to come before it.</summary>
    private static readonly (Type Kind, string Fields, string Before)[] Cases =
    [
        (typeof(AddBuffTask), "'buffName': 'Buff/Sprinter', 'duration': 0.1", ""),
        (typeof(AddQuestTimeTask), "'duration': 50", ""),
        (typeof(AddQuestWeaponTask), "'questWeaponName': 'Weapon/Rifle/AAW1'",
            "{ 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/SMG/AS2', 'infinityAmmo': false },"),
        (typeof(AddTimerScoreTask), "", ""),
        (typeof(AnyAxisInteractedTask), "", ""),
        (typeof(ArenaWaveGeneratorTask), Waves, ""),
        (typeof(AvoidingChaseCarTask), Enemy, ""),
        (typeof(BlockInteractButtonTask), "", ""),
        (typeof(BrawlQuestTask), "", "{ 'task': 'StartQuestTimerTask', 'questTimeLimit': 50 },"),
        (typeof(BringAerostatCarTo), "'at': [9, 0, 9]", Car),
        (typeof(ChangeFreezeCriminalPoints), "", ""),
        (typeof(ChangeTransformerVehicleTask), "", ""),
        (typeof(CheckIfItemBoughtTask), "'itemName': 'Clothes/Body/Skin5', 'taskIfTrueCondition': 'Last', 'taskIfFalseCondition': 'Last'", ""),
        (typeof(ClearAreaTask), "'at': [3, 0, 3]", ""),
        (typeof(ClearCriminalTask), "", ""),
        (typeof(CreateCriminalTask), "", ""),
        (typeof(CollectItemFromCustomNPCTask), "'pickupName': 'Pickup/Quest/Notebook'", Gulls),
        (typeof(CollectItemFromNPCFactionTask), "'pickupName': 'Pickup/Quest/Notebook'",
            Gulls + "{ 'task': 'SpawnQuestItem', 'pickUpName': 'Pickup/Quest/Notebook', 'at': [3, 0, 3] },"),
        (typeof(CustomScenarioTask), "'customScenarioType': 'Yard/Basics'", ""),
        (typeof(DestroyMoveCarTask), Enemy, ""),
        (typeof(DestroyVehicleTask), "'vehicleGroup': 'Player'", Car),
        (typeof(DrawUpTask), "", Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(DriveToPointTask), "'at': [0, 0, 60]", Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(EmptyWaitTask), "", ""),
        (typeof(EnableAllJumpersTask), "'status': false", ""),
        (typeof(EquipConcreteTypeWeaponTask), "'infinityAmmo': true, 'lockSwitch': true", ""),
        (typeof(ExtinctionFireTask), "'fireTasks': [{ 'spawnPrefab': 'city/crate', 'at': [9, 0, 9] }]", ""),
        (typeof(GetIntoCarTask), "'carName': 'Vehicle/Car/SedanB'", Car),
        (typeof(GetIntoSpawnedCarTask), "", Car),
        (typeof(GetOutPlayerFromCarTask), "'at': [0, 0, 0]", Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(GetOutToPointTask), "'at': [0, 0, 60]", Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(GetQuestWeaponTask), "", ""),
        (typeof(GravigunTask), "'stages': [{ 'items': [{ 'propName': 'Prop/Bin', 'at': [4, 0, 4], 'targetType': 'ReachSpace', "
            + "'target': { 'at': [9, 0, 9], 'size': [3, 3, 3] } },"
            + "{ 'npcName': 'NPC/StreetGangster1', 'at': [6, 0, 4], 'targetType': 'PushFarAwayFromPlayer' }, { 'vehicleName': 'Vehicle/Car/Van', 'at': [-6, 0, 4] }] }]",
            ""),
        (typeof(GuidedShopTask), "'itemName': 'Clothes/Body/Skin5', 'buyCustomScenarioType': 'Yard/Shop', 'equipCustomScenarioType': 'Yard/Shop'", ""),
        (typeof(HealPlayerTask), "", ""),
        (typeof(HideGameObjectTask), "'spatialObjects': ['Nothing']", ""),
        (typeof(ItemDisplayRequestTask), "'itemName': 'Clothes/Body/Skin5', 'display': false", ""),
        (typeof(KillAnyNPCTask), "'showTargets': true", Gulls),
        (typeof(KillArenaBossTask), "", Boss),
        (typeof(KillBossTask), "'showRemainingBossesInQuest': true", Boss),
        (typeof(KillNPCFactionTask), "'showTargets': true", Gulls),
        (typeof(KillNpcByKickQuestTask), "'at': [0, 0, 9], 'useKillsCounter': true", Gulls),
        (typeof(KillQuestNPCTask), "'needToSendNotification': true", Gulls),
        (typeof(LendAbilityTask), "'abilityName': 'Kick'", ""),
        (typeof(LoadVehicleTask), "'load': 'city/crate'", Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(LootNearObjectsTask), "'questPdos': [{ 'propName': 'Prop/Bin', 'at': [4, 0, 4] }], 'questCars': [{ 'carName': 'Vehicle/Car/Van', 'at': [8, 0, 4] }]", ""),
        (typeof(MoveToTask), "'at': [0, 0, 60]", ""),
        (typeof(NpcWaveGeneratorTask), Waves, ""),
        (typeof(PickingPointsOnParachute), "'itemsPositions': [[0, 9, 9], [0, 9, 20]], 'finishPoint': [0, -9, 0]", ""),
        (typeof(PutPlayerInCarTask), "", Car),
        (typeof(RaceTask), $"'startPosition': [0, 0, 0], 'wayPoints': [[0, 0, 60], [0, 0, 90]], 'racers': [{{ {Enemy}, 'driverName': 'Zinnia Pell' }}]",
            Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(ReleaseAllSpawnedNPCTask), "", Gulls),
        (typeof(ReleaseSpawnedCarTask), "'groupForRemove': 'Enemy'", Car),
        (typeof(RelieveGuardsTask), "'at': [0, 0, 9]", ""),
        (typeof(ReloadTask), "", ""),
        (typeof(RemarkTask), "'says': 'Date/3/1'", ""),
        (typeof(RemoveCustomPrefabTask), "", "{ 'task': 'SpawnCustomPrefabTask', 'spawnedPrefab': 'city/crate', 'at': [[3, 0, 3]] },"),
        (typeof(RemovePlayerCarTask), "", Car + "{ 'task': 'PutPlayerInCarTask' },"),
        (typeof(RemoveQuestWeaponTask), "", "{ 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/SMG/AS2' },"),
        (typeof(RemoveQuestZoneTask), "", ""),
        (typeof(ResetCameraPositionRotationTask), "", ""),
        (typeof(ResumeHereTask), "'at': [2, 0, 2]", ""),
        (typeof(RideWaypointsTask), "'wayPoints': [[0, 0, 60], [0, 0, 90]], 'needTargetArrow': true", ""),
        (typeof(SetPlayerFreezeHPTask), "", ""),
        (typeof(SetPlayerFreezeStaminaTask), "", ""),
        (typeof(SetPriorityInShopTask), "'itemName': 'Clothes/Body/Skin5'", ""),
        (typeof(SetQuestZoneTask), "'at': [0, 0, 0], 'zoneRadius': 50", ""),
        (typeof(ShopLockTask), "", ""),
        (typeof(ShowDialogTask), Talk, ""),
        (typeof(ShowRandomDialogTask), Talk, ""),
        (typeof(SpawnBossTask), "'spawnBosses': [{ 'bossName': 'Boss/Soldier', 'at': [0, 0, 20] }]", Boss),
        (typeof(SpawnCustomPrefabTask), "'spawnedPrefab': 'city/crate', 'at': [[3, 0, 3]]", ""),
        (typeof(SpawnQuestNPCTask), "'spawnNpcsRelation': 'Friend', 'spawnsNPC': [{ 'npcName': 'NPC/StreetGangster1Teammate', 'at': [2, 0, 2], "
            + "'behaviourType': 'Teammate' }]", Gulls),
        (typeof(SpawnQuestNpcInRandomPointTask), "'npcSpawns': [{ 'npcName': 'NPC/StreetGangster1' }]", ""),
        (typeof(SpawnTurretsTask), "'turrets': [[3, 0, 3]]", ""),
        (typeof(SpawnQuestItem), "'pickUpName': 'Pickup/Quest/Notebook', 'at': [3, 0, 3]", ""),
        (typeof(SpawnQuestCarTask), "'vehicleName': 'Vehicle/Car/SedanB', 'at': [6, 0, 6], 'removeCarAfterQuest': true", ""),
        (typeof(SpyingCarTask), Enemy, ""),
        (typeof(StartCameraEffectTask), "", ""),
        (typeof(StartQuestTimerTask), "'questTimeLimit': 50", ""),
        (typeof(StopQuestTimerTask), "", ""),
        (typeof(TeleportPlayerToPositionTask), "'at': [2, 0, 2]", ""),
        (typeof(TimelineTask), "'timeline': 'films/two-left-boots', 'at': [0, 0, 0], 'playerInCutscene': true", ""),
        (typeof(ToggleSlotTask), "'shotSlot': 'Fire'", ""),
        (typeof(TransformationInVehicleTask), "", ""),
        (typeof(TurnObjectOnSceneOnOffTask), "", ""),
        (typeof(TutorialManagerReleaseTask), "'scenarioElementKey': 'ScenarioElement/Fight'", ""),
        (typeof(UnloadVehicleTask), "", Car + "{ 'task': 'PutPlayerInCarTask' }, { 'task': 'LoadVehicleTask', 'load': 'city/crate' },"),
        (typeof(WaitAttachAerostatCar), "", Car),
        (typeof(WaitBossHealthTask), "'targetHealthPercent': 50", Boss),
        (typeof(WaitCountdownTask), "'waitTime': 9", ""),
    ];

    /// <summary>They lead out of the yard, give for good, or need a place that it lacks.</summary>
    private static readonly Type[] Elsewhere =
    [
        typeof(RunGameModeTask), typeof(RunMiniGameTask), typeof(CheckLosingStreakTask), typeof(GiveItemsToPlayerTask), typeof(PayTask), typeof(ImproveRelationTask),
        typeof(CustomScenarioCheckAbilityTask), typeof(SpawnQuestTransformerTask),
        typeof(ATMHackingTask), typeof(JailEscapeTask), typeof(TrainerTreadmillTask),
    ];

    /// <summary>
    /// Takes the kinds in Cases and in Elsewhere away from all known kinds and expects nothing to
    /// remain. A new kind of task therefore fails here by name until it gets a case or is put into
    /// Elsewhere.
    /// </summary>
    [Fact]
    public void Every_kind_of_task_is_among_the_cases()
        => Assert.Empty(TaskKinds.All.Except(Cases.Select(each => each.Kind)).Except(Elsewhere).Select(kind => kind.Name));

    /// <summary>
    /// Plays each case once for each way out, all in the same yard and one after the other.
    /// Differences are gathered in a list instead of stopping at the first, so one run shows every
    /// task that leaves something.
    /// </summary>
    [Fact]
    public void Nothing_is_left_of_any_task_on_any_way_out()
    {
        // The yard is shared by all the runs, so whatever one of them leaves behind is still there
        // when the next one begins.
        using var yard = Yard.WithQuests();
        (string Name, Action Go)[] waysOut =
        [
            ("won", yard.Quests.CompleteCurrentQuest),
            ("failed", yard.Quests.FailCurrentQuest),
            ("given up", () => yard.Quests.AbortCurrentQuest(needRestart: false)),
            ("restarted", () => yard.Quests.AbortCurrentQuest(needRestart: true)),
        ];
        // The pistol and the grenades are given before the first traces are taken, so they belong
        // to the state that has to come back, and a task that swaps or locks weapons has something
        // to disturb.
        yard.Cheat("give Weapon/Pistol/G71");
        yard.Cheat("give Ammo/Grenade 3");
        yard.Put(0, 0, 0);
        yard.Run(1);
        // Taken only once and never renewed. Something that stays behind is thus reported for the
        // later runs too, and the first entry in the list points to the task that caused it.
        var before = Traces(yard);
        List<string> left = [];
        foreach (var (kind, fields, earlier) in Cases)
            foreach (var (way, go) in waysOut)
            {
                // A comma goes before the fields only if there are any: a case without them gives
                // { 'task': 'ReloadTask' }, and one with them gives { 'task': 'AddQuestTimeTask',
                // 'duration': 50 }. The waiting task named Last keeps the quest from ending by
                // itself when the tested task is done at once, and CheckIfItemBoughtTask jumps to
                // it by that name.
                yard.Begin($"{earlier} {{ 'task': '{kind.Name}'{(fields == "" ? "" : ", ")}{fields} }}, {{ 'name': 'Last', 'task': 'EmptyWaitTask', 'waitTime': 99 }}");
                yard.Run(0.3);
                // A quick task is over by now, so standing at Last counts as having run. Having no
                // task, or still being at one of the earlier tasks, means that the case never got
                // to what it should test, and its clean traces would prove nothing.
                if (yard.Quests.CurrentTask is not { } task || (task.GetType() != kind && task.Name != "Last")) left.Add($"{kind.Name} did not run");
                // Has to be read before the way out is taken, while the quest still has its
                // vehicles in the list.
                bool hasVehicles = yard.Quests.Helpers.VehicleHelper.Vehicles.Count > 0;
                yard.In(go);
                // The arena shows what the run was worth, and the game waits.
                yard.Find<IArenaRunResultView>().Close();
                // Giving up and restarting get more time. In the test of twenty restarts the game
                // still stands 1.9 after the call and goes on by 2.1, so 2.5 is past that pause.
                yard.Run(way is "won" or "failed" ? 0.1 : 2.5);
                // A restarted quest is running again by now and has to be ended before the traces
                // are compared. On the other ways out the quest may be over already.
                yard.In(yard.Quests.FailCurrentQuest);
                // A quest that was won leaves its vehicles to the traffic, and a driver may get out. One that was lost leaves that of the hero.
                if (hasVehicles) ClearVehicles(yard);
                if (way == "won" && hasVehicles) yard.In(() => yard.Quests.Helpers.SpawnCleaner.ClearAllNPCs(default, 150));
                // Back to the spot where the first traces were taken, wherever the task or its car
                // has brought the hero.
                yard.Put(0, 0, 0);
                yard.Run(0.6);
                var after = Traces(yard);
                // Looks both ways, because a trace holds its value in its text. If three things of
                // a name become four, the text with 4 is new and the text with 3 is missing, and
                // both are reported.
                left.AddRange(after.Except(before).Select(trace => $"{kind.Name} {way}: new {trace}"));
                left.AddRange(before.Except(after).Select(trace => $"{kind.Name} {way}: no {trace}"));
            }
        Assert.True(left.Count == 0, string.Join('\n', left));
    }

    /// <summary>
    /// Here the quest isn't ended by a call. The hero is struck down or arrested while a zone, a
    /// timer, a prefab, an item, a car and a quest weapon are all in play at once, and the game has
    /// to end the quest and bring him back by itself.
    /// </summary>
    [Fact]
    public void Nothing_is_left_when_the_hero_is_beaten_or_arrested_in_the_middle_of_it_all()
    {
        using var yard = Yard.WithQuests();
        yard.Put(0, 0, 0);
        yard.Run(1);
        // Serves both blows, so the second round also shows whether the first one left anything.
        var before = Traces(yard);
        foreach (string blow in (string[])["hero hurt 1000", "arrest"])
        {
            // With two dollar signs a single brace is plain text and only {{Car}} is filled in.
            // Car brings its own comma, which is why none follows it. The second argument puts a
            // field on the quest itself and needs its comma too, since Begin places it straight
            // before the tasks.
            yard.Begin($$"""
                { 'task': 'SetQuestZoneTask', 'at': [0, 0, 0], 'zoneRadius': 50 }, { 'task': 'StartQuestTimerTask', 'questTimeLimit': 50 },
                { 'task': 'SpawnCustomPrefabTask', 'spawnedPrefab': 'city/crate', 'at': [[3, 0, 3]] }, { 'task': 'ChangeFreezeCriminalPoints' },
                { 'task': 'SpawnQuestItem', 'pickUpName': 'Pickup/Quest/Notebook', 'at': [-6, 0, 3] }, {{Car}} { 'task': 'PutPlayerInCarTask' },
                { 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/SMG/AS2' }, { 'task': 'RideWaypointsTask', 'wayPoints': [[0, 0, 60]] }
                """, "'passersByKeepOut': true,");
            yard.Run(4);
            // Makes sure that all the tasks before the ride have been gone through, so their
            // effects are there when the blow falls. The way point lies 60 off, which keeps the
            // ride from being finished first.
            Assert.IsType<RideWaypointsTask>(yard.Quests.CurrentTask);
            yard.Cheat(blow);
            // Waits for both: the quest has to be gone and the hero alive again. The limit of 6000
            // frames keeps the test from hanging if either never happens.
            for (int i = 0; i < 6000 && (yard.Quests.CurrentQuest != null || yard.Player.PlayerCurrentCondition() != PlayerGameCondition.Alive); i++)
                yard.Frame();
            yard.Run(3);
            ClearVehicles(yard);
            yard.Put(0, 0, 0);
            yard.Run(1);
            // A set has no order to rely on, so both sides are sorted before they are compared as
            // sequences.
            Assert.Equal(before.Order(), Traces(yard).Order());
        }
    }

    /// <summary>
    /// Restarts the same fight twenty times and counts the objects after each. The count after the
    /// last restart must equal the one five restarts earlier, so a single object left behind by
    /// each round would make the test fail.
    /// </summary>
    [Fact]
    public void Twenty_restarts_in_the_middle_of_a_fight_leave_as_many_things_as_one()
    {
        using var yard = Yard.WithQuests();
        // He has no gun: each new bullet mark on the walls would count.
        yard.Begin("{ 'task': 'AddQuestWeaponTask', 'questWeaponName': 'Weapon/SMG/AS2' }," + Car
            + "{ 'task': 'GravigunTask', 'stages': [{ 'items': [{ 'npcName': 'NPC/Story/Gull', 'at': [6, 0, 9], 'targetType': 'ToBeDestroy', "
            + "'behaviourType': 'ChaseAndAttackPlayer' }] }] }");
        List<int> counts = [];
        for (int i = 0; i < 20; i++)
        {
            yard.Run(0.5);
            // Fires the quest weapon, so that the restart comes while the shooting has left its
            // own objects about.
            yard.Hold("MouseLeft", 0.5);
            yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: true));
            yard.Run(1.9);
            // The two checks pin down the pause of a restart: the clock still stands after 1.9 and
            // runs again 0.2 later. Counting before that would catch the quest halfway through its
            // new start.
            Assert.True(yard.IsPaused);
            yard.Run(0.2);
            Assert.False(yard.IsPaused);
            counts.Add((int)yard.World.Report.Take("counts.objects")["counts"]!["objects"]!);
        }
        // What a fight used is kept for the next one. Only the later fights find all that they need.
        Assert.True(counts[^1] == counts[^6], string.Join(" ", counts));
    }

    /// <summary>
    /// Removes what a quest may rightly leave on the road, so that it isn't taken for a trace.
    /// </summary>
    private static void ClearVehicles(Yard yard) => yard.In(() =>
    {
        // The hero gets out first, so that no vehicle is cleared away with him inside.
        yard.Quests.Helpers.PlayerHelper.GetOutPlayerFromCar();
        yard.Quests.Helpers.SpawnCleaner.Clear(default, 150);
    });

    /// <summary>
    /// Describes the state as texts that hold both a name and its value. Two calls can then be
    /// compared as plain sets, and a difference can be read without further work. A new kind of
    /// state that quests may change has to be added here, or the tests won't notice when it stays
    /// changed.
    /// </summary>
    private static HashSet<string> Traces(Yard yard)
    {
        var (weapons, conditions) = (yard.Find<IPlayerWeaponManager>(), yard.Find<IGameConditionManager>());
        HashSet<string> traces =
        [
            $"control mode {yard.Actor}", $"pace of time {yard.World.Clock.Scale}", $"HUD {yard.ShowsHud}", $"frozen health {yard.Player.Immortal()}",
            $"{yard.Find<INpcGeneratorManager>().MaxNpcCount} in a wave",
            $"{yard.World.Picture.Eyes.Count} eyes", $"shop locked {yard.Find<IShopManager>().IsLocked()}", $"jump pads {yard.Find<IJumperManager>().AllObjectsEnable}",
            $"stars {yard.Find<IPoliceManager>().CurrentCriminalStars()}", $"passers-by keep out {yard.Find<IPedestrianManager>().KeepsOut}",
            $"gas {conditions.IsCarAccelerationAllowed()}, doors {conditions.IsInteractButtonAllowed()}, quest {conditions.IsQuestActive()}",
        ];
        // GetAllEquippedAbilities fills the dictionary that it is handed. The slots count from 0
        // and the text from 1, so slot 0 reads as key 1.
        Dictionary<AbilityInfo, int> abilities = [];
        yard.Find<ISlotsManager>().GetAllEquippedAbilities(abilities);
        traces.UnionWith(abilities.Select(ability => $"{ability.Key} on key {ability.Value + 1}"));
        // One text for each slot, with the weapon in hand, all weapons of the slot and its three
        // switches. A change in any of them replaces the whole text, so the report shows the slot
        // before and after.
        foreach (var slot in Enum.GetValues<ShotSlot>())
            traces.Add($"{slot}: {weapons.GetEquippedWeapon(slot)} of {string.Join(' ', weapons.GetWeapons(slot, _ => true))}, endless {weapons.IsInfinityAmmo(slot)}, "
                + $"locked {weapons.IsSwitchLock(slot)}, silent {weapons.IsIgnoreInput(slot)}");
        // Counts the things in each scene whose names end in (Clone), grouped by name, and leaves
        // out those that begin with Effect. Shown doesn't go down into a thing that is inactive or
        // has a Rectangle, so whatever hangs below it isn't counted either. An object that is only
        // switched off therefore leaves no trace here.
        foreach (var scene in yard.World.Scenes.All)
            foreach (var same in scene.Roots.SelectMany(Shown).Where(thing => thing.Name.EndsWith("(Clone)", StringComparison.Ordinal)
                && !thing.Name.StartsWith("Effect", StringComparison.Ordinal)).GroupBy(thing => thing.Name))
                traces.Add($"{same.Count()} {same.Key}");
        return traces;
    }

    /// <summary>What stands in the world: all but the interface.</summary>
    private static IEnumerable<SceneObject> Shown(SceneObject thing)
        => thing.IsActiveInTree && thing.Find<Rectangle>() == null ? thing.Children.SelectMany(Shown).Prepend(thing) : [];
}
