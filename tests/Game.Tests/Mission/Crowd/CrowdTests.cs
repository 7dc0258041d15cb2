/*
 * Plays short scenes on a simulated square and checks how passers-by, guards, policemen and story
 * figures react to the hero, to fights, to vehicles and to one another. A typical scene lays a
 * pavement or puts people down by hand, lets game time pass with Run or Until, and then looks at
 * places, states and hit points. A person is held by square.Crowd while undisturbed and turns up
 * in Ring.Registry under the same id once something startles him. Many checks therefore ask which
 * of the two has him, and keep his id or Status instead of the container. Order matters: people
 * must be in place before the key press, shot or blow that is tested.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Tests.Mission.People;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Crowd;

public sealed class CrowdTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for every test case, so each scene, and each row
    /// of InlineData, starts on a fresh square that Dispose takes down again. Nothing carries over
    /// from one test to the next.
    /// </summary>
    private readonly Square square = new();

    private Ring Ring => square.Ring;

    public void Dispose() => square.Dispose();

    [Fact]
    public void Two_who_meet_pass_each_other_and_the_hero_without_stopping()
    {
        var pavement = square.Lay(spawns: false, 0);
        // They start 40 m apart on the line z = 0, with the hero at its middle. In 23.5 s each
        // must cover at least 24 m, from -14 to beyond 10 and from 26 to below 2, so both have to
        // get past the other and past the hero.
        var (east, west) = (square.Put(Ring.PasserBy, -14, 0, 90, pavement[7]), square.Put(Ring.PasserBy, 26, 0, -90, pavement[10]));
        Ring.Run(1.5);
        Ring.Run(22, () =>
        {
            Assert.All([east, west], one => Assert.NotEqual(PedestrianController.State.TimedTransition, one.Controller.CurrentState));
            Assert.True(Vector3.Distance(east.GetInstancePosition(), west.GetInstancePosition()) > 0.55f);
        });
        // The signs of Z differ, which shows that they passed on opposite sides of the line
        // instead of walking through each other. The hero must not have been pushed more than 0.1
        // m.
        Assert.True(east.GetInstancePosition() is { X: > 10, Z: < -0.2f } && west.GetInstancePosition() is { X: < 2, Z: > 0.2f });
        Assert.True(Ring.Hero.Length() < 0.1f);
    }

    [Fact]
    public void Two_who_stand_and_talk_make_way_for_a_runner()
    {
        var pavement = square.Lay(spawns: false, 12);
        // They stand 0.8 m apart on either side of x = 0, the line along which the hero runs, so
        // he cannot get through unless they give way.
        PedestrianContainer[] talkers = [square.Put(Ring.PasserBy, -0.4f, 12, 90, pavement[16]), square.Put(Ring.PasserBy, 0.4f, 12, -90, pavement[0])];
        Ring.Do(() => Array.ForEach(talkers, one => one.Controller.Stop()));
        Ring.Run(2);
        Assert.All(talkers, one => Assert.Equal(PedestrianController.State.Linger, one.Controller.CurrentState));
        square.Yard.Press("W");
        // Until is the real check here: the hero has to get past z = 15 within 5 s, which needs at
        // least 3 m/s on average and leaves little time for being held up at z = 12.
        Ring.Until(() => Ring.Hero.Z > 15, 5);
    }

    [Fact]
    public void Nobody_stays_at_the_elbow_of_a_hero_who_stands_there_and_walkers_pass_him_at_arms_length()
    {
        var pavement = square.Lay(spawns: false, 0);
        // He starts about 0.92 m from the hero (the root of 0.7² + 0.6²) and must be 2 to 9 m away
        // after 5 s: gone from his elbow, but not fled.
        var idler = square.Put(Ring.PasserBy, 0.7f, 0.6f, 90, pavement[16]);
        var walker = square.Put(Ring.PasserBy, -12, 0, 90, pavement[8]);
        Ring.Do(idler.Controller.Stop);
        float nearest = float.PositiveInfinity;
        Ring.Run(5);
        Assert.InRange(Vector3.Distance(idler.GetInstancePosition(), square.Yard.Place), 2, 9);
        // The callback runs in every frame, so this finds the closest approach and not just the
        // final distance. The lower limit of 0.65 m rules out brushing against him, the upper one
        // of 2 m a wide detour.
        Ring.Run(12, () => nearest = MathF.Min(nearest, Vector3.Distance(walker.GetInstancePosition(), square.Yard.Place)));
        Assert.True(walker.GetInstancePosition().X > 3);
        Assert.InRange(nearest, 0.65f, 2);
    }

    [Fact]
    public void Whoever_has_come_down_between_a_wall_and_a_passer_by_does_not_stay_in_him()
    {
        // Build takes a centre and a size, so the wall fills x from -2.2 to -0.2. The hero comes
        // down at x = 0.1, a mere 0.3 m from it and 0.22 m from the idler. With the wall behind
        // him he has little room to back off, so the gap has to open on the idler's side.
        Ring.Build(new(-1.2f, 2, 0), new(2, 4, 6));
        var idler = square.Put(Ring.PasserBy, 0.32f, 0, 90);
        Ring.Run(0.5);
        Ring.PutHero(0.1f, 0, height: 1.9f);
        Ring.Run(3);
        // Flat drops the height, so a hero who is still standing on top of the idler counts as
        // being inside him and fails.
        Assert.InRange((idler.GetInstancePosition() - square.Yard.Place).Flat().Length(), 0.55f, 0.8f);
    }

    /// <summary>They stand side by side where there is no way round them, and he is too slow for them to see him coming.</summary>
    [Fact]
    public void A_hero_who_presses_on_gets_through_between_people_who_stand_close_together()
    {
        // Puts nine people at x = -2.8 to 2.8, 0.7 m apart. The limit of 3 lies between the last
        // place and the next one at 3.5, so rounding in the repeated additions cannot add or lose
        // a person.
        for (float x = -2.8f; x < 3; x += 0.7f) square.Put(Ring.PasserBy, x, 1.5f, 90);
        Ring.Run(0.5);
        square.Yard.Press("W");
        Ring.Until(() => Ring.Hero.Z > 3, 3);
    }

    /// <summary>
    /// The rows vary how far from the hero the people stand and how many there are. The attacker
    /// starts at z = 9 and comes down the line x = 0, so he meets them late, at 1.8, or earlier, at
    /// 4 or 5. Four people make a row 2.4 m wide, which is longer to walk round than a pair.
    /// </summary>
    [Theory]
    [InlineData(5, -0.4f, 0.4f)]
    [InlineData(1.8f, -0.4f, 0.4f)]
    [InlineData(4, -1.2f, -0.4f, 0.4f, 1.2f)]
    public void People_who_stand_about_hardly_hold_up_an_attacker(float distance, params float[] places)
    {
        foreach (float x in places) square.Put(Ring.PasserBy, x, distance);
        Ring.Run(0.5);
        var gull = Ring.Spawn("NPC/Tutorial/RoofGull", 0, 9);
        // With nobody there he takes 2.4 s.
        Ring.Until(() => Ring.DistanceOf(gull) < 1.6f, 3.4);
    }

    [Fact]
    public void The_picture_shows_whoever_is_near_enough_and_before_the_wall()
    {
        square.Lay(spawns: false, 0);
        // Two of the four count: the one at z = 75 is too far off, and the one at z = -12 is
        // behind the hero, who looks along +Z.
        foreach (var (x, z) in ((float, float)[])[(3, 8), (5, 16), (5, 75), (0, -12)]) square.Put(Ring.PasserBy, x, z);
        Ring.Run(0.5);
        var spawner = square.Yard.Find<PedestrianSpawner>();
        Assert.Equal(2, spawner.InPicture);
        // The wall stands at z = 12 and spans x from -1 to 11, up to a height of 2 m. It hides the
        // person at (5, 16) and leaves the one at (3, 8) before it, so the count falls from 2 to
        // 1.
        Ring.Build(new(5, 1, 12), new(12, 2, 0.5f));
        Ring.Run(0.1);
        Assert.Equal(1, spawner.InPicture);
    }

    [Fact]
    public void Who_walks_through_a_selfie_stops_and_looks_into_it_until_it_is_over()
    {
        var pavement = square.Lay(spawns: false, 4);
        var walker = square.Put(Ring.PasserBy, -6, 4, 90, pavement[16]);
        Ring.Until(() => Ring.Hero.X - walker.GetInstancePosition().X < 1.5f, 10);
        var (lens, place) = (Ring.At(0, 1.5f, -1), walker.GetInstancePosition());
        // The pose is asked for anew in every frame, as long as the picture is being taken.
        // PoseFor(null) below ends it.
        Ring.Run(2, () => square.Crowd.PoseFor(lens));
        Assert.InRange(Vector3.Distance(place, walker.GetInstancePosition()), 0, 1);
        Assert.InRange(Vectors.Angle(walker.Presenter.Transform.Forward, (lens - place).Flat()), 0, 10);
        // Measures afresh from where he stood for the picture, so that the up to 1 m he may have
        // drifted before does not count as walking on.
        place = walker.GetInstancePosition();
        square.Crowd.PoseFor(null);
        Ring.Run(3);
        Assert.True(Vector3.Distance(place, walker.GetInstancePosition()) > 1.5f);
    }

    [Fact]
    public void Sets_change_every_10_to_30_seconds_and_bring_their_props()
    {
        var animation = square.Put("NPC/SimpleMan1", 0, 5).Controller.Animation;
        for (int change = 0; change < 4; change++)
        {
            var set = animation.CurrentSet!;
            // Both sides must agree: a set with a prop has it in the right hand, and one without
            // has nothing there. Without a prop the ?. chain gives null, which compares as false.
            Assert.Equal(set.StuffModel != "", animation.Stuff?.Parent?.Name == "Grip.R");
            // Until returns the seconds that passed, so the result can be checked against the
            // span. The 0.1 s on either side allows for time advancing in whole frames.
            Assert.InRange(Ring.Until(() => animation.CurrentSet != set, 31), 9.9, 30.1);
        }
        var clips = square.Yard.World.Animation.GetClips("people/clips");
        Assert.DoesNotContain(square.Yard.Find<IDatabaseManager>().GetAllInfoByType<PedestrianAnimationSetInfo>()
            .SelectMany(set => new[] { set.IdleClip, set.WalkClip, set.IdleClipTop, set.WalkClipTop }), clip => clip != "" && clips.Find(clip) == null);
    }

    [Fact]
    public void Where_many_talk_at_once_nobody_stutters()
    {
        string[] kinds = ["NPC/SimpleMan1", "NPC/SimpleWoman1", "NPC/OldMan1"];
        // Integer division makes four rows of six, at z = 2 to 5 and x = -2.5 to 2.5. For example,
        // i = 13 stands at x = -1.5, z = 4.
        for (int i = 0; i < 24; i++) square.Put(kinds[i % kinds.Length], i % 6 - 2.5f, 2 + i / 6);
        var heard = new Dictionary<long, int>();
        square.Yard.Run(60, () =>
        {
            // Counts for how many frames a voice is heard, keyed by its start. A voice that is cut
            // off and begun again gets a new key, so stuttering shows up as many entries with few
            // frames. Up to two short ones are allowed, as a voice may have just begun when the
            // minute ends.
            foreach (var voice in square.Yard.World.Sound.Voices)
                if (voice.Clip.Name.StartsWith("npc/pedestrian/")) heard[voice.Start] = heard.GetValueOrDefault(voice.Start) + 1;
        });
        Assert.True(heard.Count > 10);
        Assert.InRange(heard.Values.Count(frames => frames < 5), 0, 2);
    }

    [Fact]
    public void A_shot_in_the_air_sends_those_near_running_and_they_walk_on_as_the_same_people()
    {
        square.Lay(spawns: false, -30, 0, 30);
        // A policeman who is there or comes by would hear the shot, and stay for a word.
        Ring.Do(() => Array.ForEach(square.Crowd.Held.ToArray(), walker => square.Crowd.Dismiss(walker.GetInstanceID())));
        square.Yard.Find<PedestrianSpawner>().IsEnabled = false;
        Ring.Cheat("traffic off");
        // Stand at x = 6, 14 and 22. Their Status is kept because it outlives the move out of the
        // crowd and back, which Assert.Same relies on below.
        NPCStatus[] near = [.. new[] { Ring.PasserBy, "NPC/DefaultCowardNPC", "NPC/Tourist1" }.Select((kind, i) => square.Put(kind, 6 + 8 * i, 4).Status)];
        int far = square.Put(Ring.PasserBy, -28, 0).GetInstanceID();
        Ring.Cheat("give Weapon/Pistol/Pistol9mm");
        Ring.Run(1);
        Ring.Shoot(() => Ring.At(0, 30, 40));
        Ring.Run(0.3);
        Assert.All(near, one => Assert.Equal("Run", Ring.StateOf(Ring.Registry.Find(one.NPCID)!)));
        Assert.True(square.Crowd.IsContainsParentId(far));

        // An empty registry means that all who ran have been handed back to the crowd. The lower
        // limit makes sure that they do not calm down at once.
        Assert.InRange(Ring.Until(() => Ring.Registry.Count == 0, 10), 4.4, 10);
        Assert.All(near, one => Assert.Same(one, square.Crowd.Find(one.NPCID)!.Status));
        Assert.All(near, one => Assert.NotNull(square.Crowd.Find(one.NPCID)!.Controller.NextRoadPoint));
        Assert.Equal((NPCBehaviourType.CommonNPCBehavior, (0, 0)), (near[0].DefaultBehaviour, square.Wanted));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whom_the_hero_strikes_hits_back_unless_passers_by_keep_out(bool keepsOut)
    {
        int id = square.Put(Ring.PasserBy, 0, 6).GetInstanceID(), hero = square.Yard.Find<IPlayerManager>().GetPlayerID();
        square.Crowd.KeepsOut = keepsOut;
        Ring.Do(() => square.Yard.Find<IUniversalDialer>().Dial<IMeleeHitReceiverManager>(id)
            .HitMelee(new() { OwnerId = id, OtherId = hero, Damage = 2, HitDir = Vector3.UnitZ }));
        Ring.Run(1);
        // One check serves both rows: with keepsOut he must be running, without it he must be in
        // some other state.
        Assert.Equal(keepsOut, Ring.StateOf(Ring.Registry.Find(id)!) == "Run");
    }

    /// <summary>Whoever walked between them would be kicked in the enemy's place.</summary>
    [Theory]
    [InlineData("false", false)]
    [InlineData("true", true)]
    public void Passers_by_make_way_for_a_fight_from_which_they_keep_out_before_the_first_blow(string keepsOut, bool makesWay)
    {
        var enemy = Ring.At(0, 0, 7);
        // The numbers are formatted invariantly because a decimal comma from the machine's culture
        // would split a coordinate in two and spoil the list. Doubled braces stand for single ones
        // in an interpolated string.
        string gull = FormattableString.Invariant($"{{ 'npcName': 'NPC/Tutorial/Gull', 'at': [{enemy.X}, {enemy.Y}, {enemy.Z}], 'behaviourType': 'QuestActor1' }}");
        square.Yard.Begin($"{{ 'task': 'SpawnQuestNPCTask', 'spawnsNPC': [{gull}] }}, " + QuestYard.Wait, $"'passersByKeepOut': {keepsOut},");
        int id = square.Put(Ring.PasserBy, 0, 6).GetInstanceID();
        Ring.Run(1);
        // Where passers-by do not keep out, null is expected: he is still one of the crowd and has
        // not entered the registry at all.
        Assert.Equal(makesWay ? "Run" : null, Ring.Registry.Find(id) is { } startled ? Ring.StateOf(startled) : null);
    }

    /// <summary>He would beat whom the hero has to, and lie among them.</summary>
    [Theory]
    [InlineData(false, 0, NPCBehaviourType.CommonNPCBehavior)]
    [InlineData(true, 0, NPCBehaviourType.TakeCover)]
    [InlineData(true, 1, NPCBehaviourType.CommonNPCBehavior)]
    public void A_policeman_joins_the_fight_of_a_quest_only_while_he_wants_the_hero_and_else_gets_out_of_it(bool keepsOut, int stars, NPCBehaviourType behaviour)
    {
        square.Lay(spawns: false, -30, 0, 30);
        int id = square.Put("NPC/Police1Weak", 16, 4).GetInstanceID();
        for (int i = 0; i < stars; i++) Ring.Cheat("stars");
        square.Crowd.KeepsOut = keepsOut;
        // The fight is registered directly, 2 m from the policeman. The hero fires no shot, so his
        // stars are just those given above.
        Ring.Do(() => square.Yard.Find<IBattlefieldManager>().RegisterSource(7, BfSourceType.NPCShoot, Ring.At(16, 0, 6), 5));
        Ring.Run(0.3);
        // If the policeman were still in the crowd, ?. would give null, which matches none of the
        // rows, so this also checks that he has left it.
        Assert.Equal(behaviour, Ring.Registry.Find(id)?.BehaviourController.CurrentBehaviourType);
    }

    [Fact]
    public void A_policeman_walks_on_past_a_fight_where_a_quest_has_relieved_his_like()
    {
        square.Lay(spawns: false, -30, 0, 30);
        int relieved = square.Put("NPC/Police1Weak", 6, 4).GetInstanceID(), other = square.Put("NPC/Police1Weak", 16, 4).GetInstanceID();
        // The radius of 5 m covers the first policeman, at its centre, and leaves out the second,
        // 10 m away. Both are near enough to hear the shot, so only the relief tells them apart.
        Ring.Do(() => square.Crowd.RelieveGuards(FractionType.Police, Ring.At(6, 0, 4), 5));
        Ring.Cheat("freeze stars on");
        Ring.Cheat("give Weapon/Pistol/Pistol9mm");
        Ring.Run(1);
        Ring.Shoot(() => Ring.At(0, 30, 40));
        Ring.Run(0.3);
        Assert.Equal((true, false), (square.Crowd.IsContainsParentId(relieved), square.Crowd.IsContainsParentId(other)));
    }

    [Fact]
    public void Guards_who_made_way_for_a_quest_leave_a_minute_of_peace_after_it()
    {
        bool IsRelieved() => square.Crowd.IsRelieved(FractionType.Gangster, Ring.At(6, 0, 4));
        Ring.Do(() => square.Crowd.RelieveGuards(FractionType.Gangster, Ring.At(0, 0, 0), 80));
        Ring.Run(1);
        // The minute counts from the recall, not from the relief. The checks come 50 s and 62 s
        // after it, on either side of 60.
        Ring.Do(square.Crowd.RecallGuards);
        Ring.Run(50);
        Assert.True(IsRelieved());
        Ring.Run(12);
        Assert.False(IsRelieved());
    }

    [Fact]
    public void Nobody_follows_a_guard_who_has_left_his_post_to_fight_until_he_is_beaten()
    {
        square.Take(new([new() { Point = Ring.At(0, 0, -45), IsGuard = true, NPCsTypes = ["NPC/Undead/Walker"] }]));
        Ring.Until(() => square.Crowd.GetGuardNpcCount() == 1, 20);
        int first = square.Crowd.Held[0].GetInstanceID();
        square.Yard.Strike(first, 1, isHero: true);
        Ring.Until(() => Ring.Registry.Count == 1, 5);
        // Waits longer than the 40 s in which a successor must appear at the end. His absence here
        // thus means that the post is being kept free, not that he is slow to come.
        Ring.Run(45);
        Assert.Equal((0, 1), (square.Crowd.GetGuardNpcCount(), Ring.Registry.Count));
        square.Yard.Strike(first, 999, isHero: true);
        Ring.Until(() => square.Crowd.GetGuardNpcCount() == 1, 40);
    }

    [Fact]
    public void Who_is_a_companion_in_some_quests_stays_where_she_waits_when_she_is_disturbed()
    {
        var dialer = square.Yard.Find<IUniversalDialer>();
        int id = 0;
        // The id is set inside the callback, so the variable needs a value beforehand for the code
        // to compile. Each call below has its own Do and dials again, since the first disturbance
        // may change who answers for her.
        Ring.Do(() => id = square.Crowd.SpawnGuardNPCOnPoint("NPC/QuestActors/Zerurar", Ring.At(0, 0, 20), Quaternion.Identity));
        Ring.Do(() => dialer.Dial<IEvadeCarCollision>(id).JumpAside(id, Vector3.UnitX, forceJump: true, isHeros: true));
        Ring.Do(() => dialer.Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 1, HitDir = Vector3.UnitX }));
        Ring.Run(5);
        Assert.Null(Ring.People.GetTeammateTransform());
        Assert.InRange(Vector3.Distance(Ring.People.GetInstancePosition(id), Ring.At(0, 0, 20)), 0, 1);
    }

    [Fact]
    public void Somebody_of_the_story_ducks_from_shots_beside_her_until_the_fight_is_over()
    {
        int id = 0;
        Ring.Do(() => id = square.Crowd.SpawnGuardNPCOnPoint("NPC/Tutorial/QuestNPC2", Ring.At(-5, 0, 14), Quaternion.Identity));
        var gunman = Ring.Spawn("NPC/Tutorial/Plimsoll", 0, 10);
        Ring.Until(() => IsIn("Duck"), 10);
        // Taking the gunman away ends the fight without anybody striking or shooting, so nothing
        // else can alter her state.
        Ring.Do(() => Ring.People.ForcedRemoveObjectByID(gunman.Id));
        Ring.Until(() => IsIn("Wait"), 1);

        // Whoever strikes her frightens her for a while.
        Ring.Do(() => square.Yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(id).Hit(new() { OwnerId = id, OtherId = -1, Damage = 5, HitDir = Vector3.UnitX }));
        Ring.Until(() => IsIn("Cower"), 1);
        // She must still cower after 3 s and be calm at most 4 s later, which bounds how long the
        // fright lasts from both sides.
        Ring.Run(3);
        Assert.True(IsIn("Cower"));
        Ring.Until(() => IsIn("Wait"), 4);

        // Gives false while she is with the crowd and not in the registry, so Until can poll it
        // before she has been startled.
        bool IsIn(string state) => Ring.Registry.Find(id) is { } person && Ring.StateOf(person) == state;
    }

    [Fact]
    public void The_first_hit_on_a_walker_is_marked_and_his_pose_goes_on()
    {
        var walker = square.Put(Ring.PasserBy, 0, 8);
        // The shot throws back trunk and head, but his stride goes on.
        var (status, foot) = (walker.Status, walker.Presenter.GetBoneTransform(HumanBone.LeftFoot));
        Ring.Cheat("give Weapon/Pistol/Pistol9mm");
        Ring.Run(1);
        square.Yard.Press("MouseRight");
        Ring.Run(0.4);
        square.Yard.Act("aim walker");
        var before = foot.Position;
        bool isMarked = false;
        square.Yard.Hold("MouseLeft", 0.1, () =>
        {
            // Compares with the frame before, not with the start: a stride moves the foot a little
            // per frame, whereas a pose that starts over would make it jump. The bone is taken
            // before the shot, so it must stay in use when he leaves the crowd.
            Assert.True(Vector3.Distance(before, foot.Position) < 0.12f);
            before = foot.Position;
            // Gathers over the frames, because the sound need not be playing in the last one.
            isMarked |= square.Yard.World.Sound.Voices.Any(voice => voice.Clip.Name.Contains("mark", StringComparison.OrdinalIgnoreCase));
        });
        Assert.True(isMarked);
        Assert.True(status.CurrentHP < status.MaxHP);
    }

    [Fact]
    public void Whatever_disturbs_one_of_the_crowd_leaves_him_with_one_owner()
    {
        var (dialer, up) = (square.Yard.Find<IUniversalDialer>(), Vector3.UnitY);
        // The order counts: the first five must leave their victim in a ragdoll, which is checked
        // below with ids[..5]. A new disturbance that does not knock people down belongs after
        // them.
        Action<int>[] disturbances =
        [
            id => dialer.Dial<IMeleeHitReceiverManager>(id).HitMelee(new() { OwnerId = id, OtherId = -1, EquilibriumDamage = 45, HitDir = up }),
            id => dialer.Dial<IKickableManager>(id).Kick(id, new(EntityType.NPC, Curve.Constant(100), 1), square.Crowd.GetInstancePosition(id), up),
            id => dialer.Dial<IRopeDraggableManager>(id).Drag(id, square.Crowd.GetInstancePosition(id), up),
            id => dialer.Dial<IExplodableManager>(id).Explode(id, -1, default, up, 1, DamageType.Bullet, 100, ForceMode.Impulse, HitCondition.None),
            id => dialer.Dial<ITelekinesisReactable>(id).Push(id, up),
            id => Assert.True(dialer.Dial<ITelekinesisReactable>(id).Grab(id, up)),
            id => dialer.Dial<IAerostatAttacherManager>(id).AttachAerostat(id, square.Crowd.GetInstancePosition(id)),
            id => dialer.Dial<IJumperReactableManager>(id).ApplyJumperForce(id, up),
            id => dialer.Dial<IVoidZoneReactable>(id).HitByVoidZone(id, -1, 5, DamageType.Bullet, default),
            id => dialer.Dial<IEvadeCarCollision>(id).JumpAside(id, Vector3.UnitX, forceJump: true, isHeros: true),
        ];
        // One victim for each disturbance, 4 m apart from x = -20 to 16, so that each is disturbed
        // on his own.
        int[] ids = [.. disturbances.Select((_, i) => square.Put(Ring.PasserBy, 4 * i - 20, 10).GetInstanceID())];
        Ring.Run(0.1);
        foreach (var (disturb, id) in disturbances.Zip(ids)) Ring.Do(() => disturb(id));
        Ring.Run(0.2);
        Assert.All(ids, id => Assert.True(Ring.People.IsNPCAlive(id) && !square.Crowd.IsContainsParentId(id)));
        Assert.All(ids[..5], id => Assert.True(Ring.People.IsNPCInRagdoll(id), $"Number {Array.IndexOf(ids, id)} stands."));
    }

    [Fact]
    public void Nothing_carries_off_an_actor_of_the_story_who_can_still_be_knocked_down()
    {
        var dialer = square.Yard.Find<IUniversalDialer>();
        int id = square.Yard.Find<IPedestrianManager>().SpawnGuardNPCOnPoint(Ring.PasserBy, new(8, 0, 10), Quaternion.Identity);
        Ring.Run(0.1);
        // Tried twice, as he is held differently each time: first while the crowd has him, then
        // after the blow has knocked him out of it. The first time he must stay in the crowd, the
        // second time within 3 m of where he lay.
        CarryOff();
        Assert.True(square.Crowd.IsContainsParentId(id));
        Ring.Do(() => dialer.Dial<IMeleeHitReceiverManager>(id).HitMelee(new() { OwnerId = id, OtherId = -1, EquilibriumDamage = 45, HitDir = Vector3.UnitZ }));
        Ring.Run(0.2);
        var place = Ring.People.GetInstancePosition(id);
        CarryOff();
        Assert.True(Vector3.Distance(place, Ring.People.GetInstancePosition(id)) < 3);

        // Dials for each pull, push and balloon, so the call reaches whoever answers for him at
        // that moment. The 1.5 s afterwards give a lift time to show.
        void CarryOff()
        {
            Ring.Do(() =>
            {
                var place = dialer.Dial<ITelekinesisReactable>(id).GetInstancePosition(id);
                dialer.Dial<IRopeDraggableManager>(id).Drag(id, place, Vector3.UnitY * 20);
                dialer.Dial<ITelekinesisReactable>(id).Push(id, Vector3.UnitY * 20);
                dialer.Dial<IAerostatAttacherManager>(id).AttachAerostat(id, place);
            });
            Ring.Run(1.5);
        }
    }

    [Theory]
    [InlineData("Car/SedanB")]
    [InlineData("Moto/Sport")]
    public void A_vehicle_knocks_a_walker_down_and_drives_on(string vehicle)
    {
        Ring.Cheat($"spawn Vehicle/{vehicle} 3");
        Ring.Run(1);
        square.Yard.Hold("E", 0.05);
        Ring.Until(square.Yard.Player.IsPlayerCarDrive, 8);
        Ring.Run(2);
        // He drives for 2 s first because the walker is placed by the direction of travel: 10 m
        // ahead, with his back to the vehicle. A standing vehicle would give no direction.
        square.Yard.Hold("W", 2);
        var ahead = square.Yard.Player.GetPlayerVelocity().Flat().Unit();
        var place = Ring.Hero + ahead * 10;
        var status = square.Put(Ring.PasserBy, place.X, place.Z, Rotations.Look(ahead).ToEuler().Y).Status;
        square.Yard.Press("W");
        Ring.Until(() => Ring.People.IsNPCInRagdoll(status.NPCID), 3);
        Ring.Run(0.2);
        Assert.True(square.Yard.Player.IsPlayerCarDrive() && square.Yard.Speed > 5, $"{square.Yard.Speed} m/s");
        Assert.True(status.CurrentHP < status.MaxHP && square.Wanted.Points > 0);
    }

    [Fact]
    public void Walkers_turn_back_before_a_car_that_stands_across_their_pavement()
    {
        var pavement = square.Lay(spawns: false, 12);
        // Two walls, at z = 9 and 15, leave a gap 5 m wide round the pavement at z = 12, and the
        // car stands in it. Walkers thus cannot simply go round and have to turn back.
        foreach (float z in (float[])[9, 15]) Ring.Build(new(0, 2, z), new(6, 4, 1));
        Ring.PutHero(0, 10);
        Ring.Cheat("spawn Vehicle/Car/SedanB 2");
        Ring.Run(1);
        Ring.PutHero(0, 0);
        var walkers = Array.ConvertAll([-14f, -12, -9], x => square.Put(Ring.PasserBy, x, 12, 90, pavement[7]));
        bool haveArrived = false;
        // Records whether anybody came as far as x = -3. Without it, walkers who had turned back
        // long before the car, or had not set out, would pass the last check too.
        Ring.Run(60, () => haveArrived |= walkers.Any(one => one.GetInstancePosition().X > -3));
        Assert.True(haveArrived);
        Assert.All(walkers, one => Assert.True(one.GetInstancePosition().X < -6));
    }

    [Theory]
    [InlineData("W", 1, false, -0.7f, 0f, 0.7f)]
    [InlineData("S", -1, false, -0.7f, 0f, 0.7f)]
    [InlineData("W", 1, true, 0f)]
    public void People_who_stand_right_before_a_car_make_room_as_it_drives_off_and_nobody_is_hurt(string key, int side, bool hasRolledUp,
        params float[] places)
    {
        Ring.Cheat("spawn Vehicle/Car/SedanB 3");
        Ring.Run(1);
        square.Yard.Hold("E", 0.05);
        Ring.Until(square.Yard.Player.IsPlayerCarDrive, 8);
        Ring.Run(2);
        var (place, car) = (Ring.Hero, square.Yard.Find<VehicleDepot>().Shown[0]);
        var people = Array.ConvertAll(places, Stand);
        Ring.Do(() => Array.ForEach(people, one => one.Controller.Stop()));
        // Lets the car roll towards the person at 1 m/s for a moment, so that he has to make room
        // for one that has just come up to him. The velocity is set in every frame so that nothing
        // brakes it meanwhile.
        if (hasRolledUp) Ring.Run(0.1, () => car.Body.Velocity = car.Transform.Forward);
        Ring.Run(0.5);
        square.Yard.Hold(key, 2);
        // The car must really have got away. Otherwise the checks that nobody is hurt would also
        // hold for a car that is stuck behind the people.
        Assert.True(Vector3.Distance(place, Ring.Hero) > 2.5f, $"{Vector3.Distance(place, Ring.Hero):0.0} m");
        Assert.All(people, one => Assert.Equal(one.Status.MaxHP, one.Status.CurrentHP));
        Assert.DoesNotContain(people, one => square.Yard.Find<INPCManager>().IsNPCInRagdoll(one.GetInstanceID()));
        Assert.Equal(0, square.Wanted.Points);

        PedestrianContainer Stand(float aside)
        {
            // Worked out in the car's own space: 2.75 m before its centre for side = 1, behind it
            // for -1. It holds only for where the car stands now, so people are placed before it
            // moves.
            var there = car.Transform.ToWorld(new(aside, 0, side * 2.75f));
            return square.Put(Ring.PasserBy, there.X, there.Z, 90);
        }
    }
}
