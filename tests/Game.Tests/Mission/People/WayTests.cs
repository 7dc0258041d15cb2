/*
 * Tests how people find their way: up stairs, round walls and water, to cover, and along the edges
 * of roofs. Most of them build a small scene on a Ring, spawn one or more people with a given
 * behaviour, and wait for a state such as Strike or sample positions while time runs. The last two
 * leave people out and put requests to the path finding directly. Measured values go to the test
 * output, to help in judging the limits.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Control;
using Halyard.Game.Mission.Paths;

namespace Halyard.Game.Tests.Mission.People;

public sealed class WayTests(ITestOutputHelper output)
{
    private const string Boxer = "NPC/Boxer1";

    [Theory, InlineData(10), InlineData(17), InlineData(24)]
    public void He_finds_the_stairs_to_a_hero_above_him(float x)
    {
        using var ring = new Ring();
        // This test plays in the yard below the ring, so its places are those of the world and not
        // offsets from the middle.
        ring.Yard.Put(x, 0.05f, 22);
        ring.Yard.Press("W");
        ring.Until(() => ring.Yard.Place.Y > 2.95f, 5);
        ring.Yard.Press("W", false);
        ring.Run(0.5);
        // He is spawned without Ring.Spawn, which would put him on the upper floor. He starts near
        // the ground, 3.5 east and 3 north of the hero.
        int id = 0;
        ring.Do(() => id = ring.People.SpawnSmartNPC(Boxer, NPCBehaviourType.ChaseAndAttackPlayer,
            ring.Yard.Place.WithY(0.05f) + new Vector3(3.5f, 0, 3), Quaternion.Identity));
        var boxer = ring.Registry.Find(id)!;
        output.WriteLine($"{ring.Until(() => Ring.StateOf(boxer) == "Strike", 20):0.0} s");
        // The height shows that he has climbed, and did not strike from the ground.
        Assert.InRange(boxer.GetInstancePosition().Y, 1.5f, 3.2f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Shot_at_from_a_roof_without_stairs_he_hides_or_else_runs_off(bool hasCover)
    {
        using var ring = new Ring();
        // The block's roof is at height 5 and its edge at z 2.5, so the hero at 2.3 stands close
        // to the edge and looks down on the boxer.
        ring.Build(new(0, 2.5f, 0), new(90, 5, 5));
        if (hasCover) ring.Build(new(3, 1.5f, 14), new(4, 3, 0.6f));
        ring.PutHero(0, 2.3f, height: 5);
        var boxer = ring.Spawn(Boxer, 0, 26, NPCBehaviourType.ChaseAndAttackPlayer);
        ring.Run(1);
        double shown = 0, next = 0;
        ring.Run(6, () =>
        {
            var (from, to) = (ring.Yard.Place + Vector3.UnitY * 1.1f, boxer.GetInstancePosition() + Vector3.UnitY * 1.1f);
            if (ring.Yard.World.Physics.IsBlocked(from, to, MissionLayers.Cover(ring.Yard.World.Layers))) return;
            // A frame lasts 1/60 s at the default rate of the Ring; another rate would need
            // another step here.
            shown += 1 / 60d;
            if (ring.Now < next) return;
            // One hit each 0.4 s at 3 % of his full health asks for at most about 48 % in the 6 s,
            // so he is pressed but should live to the end.
            next = ring.Now + 0.4;
            boxer.Hit(new() { OwnerId = boxer.Id, OtherId = ring.HeroId, Damage = boxer.Status.MaxHP * 0.03f, DamageType = DamageType.Bullet });
        });
        output.WriteLine($"seen for {shown:0.0} s, {Ring.StateOf(boxer)}, {ring.DistanceOf(boxer):0.0} m away");
        // With cover he must have been seen at first but for no more than half the time. Without
        // it only his distance from the hero counts.
        if (hasCover) Assert.InRange(shown, 0.1, 3);
        else Assert.InRange(ring.DistanceOf(boxer), 12, 60);
    }

    [Theory, InlineData(2), InlineData(4)]
    public void Without_a_way_up_or_a_gun_he_waits_where_he_sees_the_hero_until_he_comes_down(float height)
    {
        using var ring = new Ring();
        ring.Build(new(0, height / 2, -3), new(60, height, 6));
        ring.PutHero(0, -0.6f, height);
        var boxer = ring.Spawn(Boxer, 3, 6, NPCBehaviourType.ChaseAndAttackClosestEnemy);
        boxer.Status.AttackedByID(ring.HeroId);
        // The first 6 s are not measured, as he may still look for his place in them.
        ring.Run(6);
        var (last, walked) = (Ring.PlaceOf(boxer), 0f);
        ring.Run(10, () =>
        {
            // The steps are added up frame by frame, so that pacing to and fro counts too and is
            // not hidden by a small distance between start and end.
            walked += Vector3.Distance(Ring.PlaceOf(boxer), last);
            last = Ring.PlaceOf(boxer);
        });
        output.WriteLine($"{walked:0.0} m in 10 s, {Ring.StateOf(boxer)} at {last:0.0}");
        Assert.InRange(walked, 0, 2);
        Assert.InRange(ring.DistanceOf(boxer), 3, 12);
        // Once the hero is on the floor the boxer has to strike soon, which shows that he was
        // waiting and had not given up.
        ring.PutHero(0, 1);
        ring.Until(() => Ring.StateOf(boxer) == "Strike", 6);
    }

    [Fact]
    public void A_gunman_right_below_a_fire_escape_steps_back_to_where_he_sees_the_hero()
    {
        using var ring = new Ring();
        ring.Build(new(0, 5, -1.5f), new(20, 10, 1));
        // The ledge has its top at 3.5, where the hero stands, and ends at z 0.1. The gunman
        // starts at z 0.6, only half a metre out from it.
        ring.Build(new(0, 3.4f, -0.45f), new(5, 0.2f, 1.1f));
        ring.PutHero(0, -0.5f, height: 3.5f);
        ring.Spawn("NPC/Mafia1", 1, 0.6f, NPCBehaviourType.ChaseAndAttackPlayer);
        // The hero's health falling below 100 is taken as the sign that the gunman has found a
        // line of fire.
        output.WriteLine($"{ring.Until(() => ring.Yard.Player.GetPlayerHP() < 100, 12):0.0} s");
    }

    [Fact]
    public void He_leaves_a_yard_by_its_gate_at_the_back()
    {
        using var ring = new Ring();
        ring.Build(new(0, 1.5f, 6), new(14, 3, 0.4f));
        ring.Build(new(-7, 1.5f, 12), new(0.4f, 3, 12));
        ring.Build(new(7, 1.5f, 12), new(0.4f, 3, 12));
        // The back wall runs from x -7 to 5, and the side wall's inner face is at 6.8, so the only
        // way out is a gap of 1.8 in the corner away from the hero.
        ring.Build(new(-1, 1.5f, 18), new(12, 3, 0.4f));
        var boxer = ring.Spawn(Boxer, 0, 8, NPCBehaviourType.ChaseAndAttackPlayer);
        output.WriteLine($"{ring.Until(() => Ring.StateOf(boxer) == "Strike", 20):0.0} s");
    }

    [Theory, InlineData(NPCBehaviourType.ChaseAndAttackPlayer, 20), InlineData(NPCBehaviourType.Running, 0)]
    public void Nobody_runs_off_a_roof_or_runs_on_the_spot_at_its_edge(NPCBehaviourType behaviour, float heroZ)
    {
        using var ring = new Ring(width: 16);
        // A second roof of 4 by 4 starts at z 18, while the large one ends at z 8. In the first
        // case the hero stands across this gap of 10, in the second he stands on the boxer's own
        // roof.
        ring.Build(new(0, -0.5f, 20), new(4, 1, 4));
        ring.PutHero(0, heroZ);
        var boxer = ring.Spawn(Boxer, 1, 2, behaviour);
        boxer.Status.AttackedByID(ring.HeroId);
        int treading = 0;
        ring.Run(15, () =>
        {
            Assert.InRange(Ring.PlaceOf(boxer).Y, -0.2f, 0.2f);
            // Legs that run while the body hardly moves count as treading. Twenty such frames are
            // a third of a second out of 15.
            if (boxer.Presenter.GetAnimator().Speed.Length() > 1 && boxer.Controller.Presenter.Rigidbody.Velocity.Length() < 0.3f) treading++;
        });
        Assert.InRange(treading, 0, 20);
    }

    [Fact]
    public void Frightened_people_turn_at_the_edge_of_a_bare_roof()
    {
        using var ring = new Ring(width: 16);
        NPCContainer[] people = [Flee(0, 3), Flee(6, 0), Flee(0, -3), Flee(-6, 0)];
        foreach (var person in people) person.Status.AttackedByID(ring.HeroId);
        ring.Run(20, () => Assert.All(people, person => Assert.InRange(Ring.PlaceOf(person).Y, -0.2f, 0.2f)));
        // The edge is 8 from the middle and a corner about 11.3, so this range means that they
        // fled outwards and stayed near the rim.
        Assert.All(people, person => Assert.InRange(ring.DistanceOf(person), 6, 11));

        NPCContainer Flee(float x, float z) => ring.Spawn(Ring.PasserBy, x, z, NPCBehaviourType.Running);
    }

    [Fact]
    public void A_frightened_crowd_pushes_nobody_off_a_bare_roof()
    {
        using var ring = new Ring(width: 12);
        NPCContainer[] people = [.. Enumerable.Range(0, 12).Select(i =>
        {
            // Twelve people at steps of 30 degrees form a circle of radius 3 round the hero, so
            // they flee in all directions and get in each other's way.
            var place = Vector3.Transform(Vector3.UnitZ * 3, Rotations.Yaw(30 * i));
            return ring.Spawn(Ring.PasserBy, place.X, place.Z, NPCBehaviourType.Running);
        })];
        foreach (var person in people) person.Status.AttackedByID(ring.HeroId);
        ring.Run(20);
        Assert.All(people, person => Assert.InRange(Ring.PlaceOf(person).Y, -0.2f, 0.2f));
    }

    [Fact]
    public void He_goes_round_deep_water()
    {
        using var ring = new Ring();
        ring.Do(() =>
        {
            var water = ring.Yard.World.Scenes.Active.AddObject("Water");
            // With the centre of the bounds 1.5 below the object, the water reaches from 0.5 under
            // the floor to 2.5 above it, and covers x -6 to 6 and z 6 to 14, right across the
            // straight way.
            water.Transform.Position = Ring.At(0, 2.5f, 10);
            ring.Yard.Find<IWaterManager>().AddBounds(water.Add(new WaterBounds { Center = new(0, -1.5f, 0), Size = new(12, 3, 8) }));
        });
        var boxer = ring.Spawn(Boxer, 0, 20, NPCBehaviourType.ChaseAndAttackPlayer);
        float widest = 0;
        ring.Until(() => Ring.StateOf(boxer) == "Strike", 20, () => widest = MathF.Max(widest, MathF.Abs(Ring.PlaceOf(boxer).X)));
        // The water ends at 6, so at least 5.7 means that he went round it, and at most 9 that he
        // made no great detour.
        Assert.InRange(widest, 5.7f, 9);
    }

    [Fact]
    public void Whoever_changes_his_mind_gets_a_way_to_where_he_now_wants_to_go()
    {
        using var ring = new Ring();
        // The first goal lies in the middle of this solid block, so no path can reach it.
        ring.Build(new(0, 2, 35), new(24, 4, 24));
        var way = new MovePathProcess(1, ring.Yard.Find<IPathfindManager>(), ring.Yard.World.Clock);
        // It takes long to find out that nobody gets into a house.
        way.SetMovementPoint(Ring.At(0, 0, 0), Ring.At(0, 0, 35), stopDistance: 0);
        // The search for the first goal gets only 0.1 s before the second goal is set.
        ring.Run(0.1, way.ProcessUpdate);
        way.SetMovementPoint(Ring.At(0, 0, 0), Ring.At(9, 0, 9), stopDistance: 0);
        output.WriteLine($"{ring.Until(() => way.HasPath, 0.5, way.ProcessUpdate):0.00} s");
        // The last point tells whose path it is: it has to end at the second goal and not at the
        // first.
        Assert.InRange(Vector3.Distance(way.GetPoints()[^1], Ring.At(9, 0, 9)), 0, 0.5f);
    }

    [Fact]
    public void A_request_that_starts_in_the_void_expires_and_those_behind_it_are_served()
    {
        using var ring = new Ring();
        var (paths, points) = (ring.Yard.Find<IPathfindManager>(), new List<Vector3>());
        // This request starts 500 above the floor, where there is nothing to walk on, and is first
        // in line before the twenty with ids 2 to 21.
        Assert.True(paths.CreatePathRequest(1, Ring.At(0, 500, 0), Ring.At(9, 0, 9), RequestAgent.NPC));
        for (int id = 2; id < 22; id++) paths.CreatePathRequest(id, Ring.At(id, 0, 0), Ring.At(9, 0, 9), RequestAgent.NPC);
        Assert.False(paths.GetPointsFromPathRequest(21, points));
        // The condition also fills the list: the call that gives true leaves the path in points
        // for the check below. Id 21 was asked for last, so its path shows that the first request
        // does not block the line.
        ring.Until(() => paths.GetPointsFromPathRequest(21, points), 2);
        Assert.InRange(Vector3.Distance(points[^1], Ring.At(9, 0, 9)), 0, 0.5f);
        // The request has to vanish by itself within 30 s, and on no frame until then may it give
        // a path.
        ring.Until(() => !paths.IsContainsRequest(1), 30, () => Assert.False(paths.GetPointsFromPathRequest(1, points)));
    }
}
