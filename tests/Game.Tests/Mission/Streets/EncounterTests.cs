/*
 * Drives random encounters in a simulated world and checks when they start, how long they rest and
 * how a supply crate lands. The crate tests start the encounter by a console command, then read
 * the crate's position and the number of pickups. The timing tests build an EncounterGroup by hand
 * and pass its UpdateProcess to yard.Run, which calls it while the clock advances. Their Event
 * stub reports its start through a callback and ends itself by the same clock.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Streets;

public sealed class EncounterTests : IDisposable
{
    private readonly Yard yard = new();

    public void Dispose() => yard.Dispose();

    [Fact]
    public void Supplies_sink_for_ten_seconds_and_open_when_the_hero_is_two_metres_away()
    {
        var spot = new Vector3(0, 0, 12);
        // The far point, about 85 m from the origin, comes first in the list, so a choice by order
        // would fail the landing check.
        yard.In(() => yard.World.Scenes.Active.AddObject("Drops").Add(new SupplyDropPoints { Points = [new(60, 0, 60), spot] }));
        yard.Cheat("encounter SuppliesEncounter");
        var crate = yard.World.Scenes.FindComponent<SuppliesModelHelper>()!;
        Assert.Equal(40, crate.Transform.Position.Y, 0.5f);
        double sunk = 0;
        // Adds a sixtieth of a second per step while the crate is above 0.1 m, so the sum is its
        // time in the air.
        yard.Run(20, () => sunk += crate.Transform.Position.Y > 0.1f ? 1 / 60.0 : 0);
        Assert.InRange(sunk, 8, 12);
        Assert.Equal(spot, crate.Transform.Position, new Near(0.3f));

        var pickups = yard.Find<PickupManager>();
        // From z 9.7 the crate at 12 is 2.3 m away and stays shut; from 10.2 it is 1.8 m away and
        // opens.
        yard.Put(0, 0, 9.7f);
        Assert.Equal(0, pickups.ShownCount);
        yard.Put(0, 0, 10.2f);
        // What flies out lands within a few seconds.
        yard.Run(5);
        Assert.InRange(pickups.ShownCount, 3, 4);
    }

    [Fact]
    public void Supplies_that_come_down_on_the_heros_head_slide_off_to_the_ground()
    {
        var spot = new Vector3(0, 0, 12);
        yard.In(() => yard.World.Scenes.Active.AddObject("Drops").Add(new SupplyDropPoints { Points = [new(60, 0, 60), spot] }));
        yard.Put(0.2f, 0, 12.1f);
        yard.Cheat("encounter SuppliesEncounter");
        // Fourteen seconds outlast the twelve that the fall may take in the test above, so the
        // height read next is one of rest.
        yard.Run(14);
        Assert.InRange(yard.World.Scenes.FindComponent<SuppliesModelHelper>()!.Transform.Position.Y, -0.1f, 0.2f);
    }

    [Fact]
    public void A_group_draws_one_after_each_wait_and_waits_anew_after_a_quest()
    {
        List<(string Name, double At)> begun = [];
        Event Make(string name, float weight, string scene)
            => new() { Began = () => begun.Add((name, yard.World.Clock.Now)), ActivateChanceWeight = weight, RequiredScene = scene };
        using var _ = yard.World.Enter();
        LayStreet(20);
        var group = SceneContext.Instance.InjectDependenciesTo(new EncounterGroup(yard.World,
            [Make("often", 0.6f, "YardLocation"), Make("rarely", 0.2f, "YardLocation"), Make("elsewhere", 0.2f, "MainLocation")], new(10, 20), new()));
        yard.Run(1200, group.UpdateProcess);
        Assert.Equal(["often", "rarely"], begun.Select(one => one.Name).Distinct().Order());
        Assert.True(begun.Count(one => one.Name == "often") > begun.Count(one => one.Name == "rarely"));
        // From start to start lie the event's 5 seconds and a wait of at least 10, hence more than
        // 15.
        Assert.All(begun.Zip(begun.Skip(1)), pair => Assert.True(pair.Second.At - pair.First.At > Event.Seconds + 10));
        Assert.Contains(begun.Zip(begun.Skip(1)), pair => pair.Second.At - pair.First.At < Event.Seconds + 20.5);

        // Far out, where no street is near, nobody calls him.
        yard.Run(30, group.UpdateProcess);
        LayStreet(200);
        int ashore = begun.Count;
        // The longest cycle is 5 + 20 = 25 seconds, so in sixty an unchanged count can't be
        // explained by one long wait.
        yard.Run(60, group.UpdateProcess);
        Assert.Equal(ashore, begun.Count);
        LayStreet(20);
        yard.Run(40, group.UpdateProcess);
        Assert.True(begun.Count > ashore);

        yard.Run(30, group.UpdateProcess);
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 60 }");
        yard.Run(15, group.UpdateProcess);
        int before = begun.Count;
        // 15 + 40 = 55 seconds stay below the quest's 60, so it is still running when the count is
        // compared.
        yard.Run(40, group.UpdateProcess);
        Assert.Equal(before, begun.Count);
        yard.Quests.FailCurrentQuest();
        double over = yard.World.Clock.Now;
        yard.Run(200, group.UpdateProcess);
        // The first start after the quest has index "before". It must keep the shortest wait of 10
        // seconds, counted from the quest's end.
        Assert.True(begun[before].At - over > 10);

        void LayStreet(float ahead)
            => yard.Find<IRoadManager>().GetGroundedVehicleMap().SetMap(new([new() { Point = new(0, 0, ahead), Parking = false }]), yard.World.Failures);
    }

    [Fact]
    public void An_encounter_that_he_has_won_stays_away_for_its_hours()
    {
        int begun = 0;
        using var _ = yard.World.Enter();
        yard.Find<IRoadManager>().GetGroundedVehicleMap().SetMap(new([new() { Point = new(0, 0, 20), Parking = false }]), yard.World.Failures);
        var encounter = new Event { Began = () => begun++, ActivateChanceWeight = 1, RequiredScene = "YardLocation", RestHours = 3, Quest = "Won" };
        var group = SceneContext.Instance.InjectDependenciesTo(new EncounterGroup(yard.World, [encounter], new(10, 20), new()));
        // The rows build on one another, as group and calendar carry over. After "Won", two
        // skipped hours are fewer than the three of RestHours; the next two make four, and the
        // encounter is back.
        foreach (var (news, hours, expected) in ((string, int, int)[])[("", 0, 2), ("Lost", 0, 2), ("Won", 0, 0), ("", 2, 0), ("", 2, 2)])
        {
            group.NoteVictory(news);
            yard.World.Calendar.Skip(TimeSpan.FromHours(hours));
            begun = 0;
            yard.Run(60, group.UpdateProcess);
            // In 60 seconds, cycles of 15 to 25 seconds give two to four starts; an expected 0
            // permits none.
            Assert.InRange(begun, expected, 2 * expected);
        }

        // While it rests, each wait ends with another one.
        int others = 0;
        var other = new Event { Began = () => others++, ActivateChanceWeight = 0.1f, RequiredScene = "YardLocation" };
        group = SceneContext.Instance.InjectDependenciesTo(new EncounterGroup(yard.World, [encounter, other], new(10, 20), new()));
        group.NoteVictory("Won");
        yard.Run(120, group.UpdateProcess);
        // Starts at the latest after 20, 45, 70 and 95 seconds make four; the shortest cycles,
        // from 10 to 115, make eight.
        Assert.InRange(others, 4, 8);
    }

    private sealed class Event : BaseRandomEncounterInfo
    {
        public const double Seconds = 5;

        public string Quest { get; init; } = "";

        public required Action Began { get; init; }

        public override bool Has(string quest) => quest == Quest;

        public override BaseRandomEncounterController CreateController() => new Run(Began);

        private sealed class Run(Action began) : BaseRandomEncounterController
        {
            private double until;

            public override void Init()
            {
                // Reports before the end is set, but both read the same clock, so the noted time
                // is that from which the 5 seconds count.
                began();
                until = World.Clock.Now + Seconds;
            }

            public override bool IsActual() => World.Clock.Now < until;

            public override void DeInit() { }
        }
    }

    private sealed class Near(float distance) : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 a, Vector3 b) => Vector3.Distance(a, b) <= distance;

        /// <summary>
        /// Places within the tolerance count as equal and must then share a hash, which one made
        /// from coordinates would not ensure.
        /// </summary>
        public int GetHashCode(Vector3 place) => 0;
    }
}
