using System.Numerics;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Streets;

public sealed class EncounterTests : IDisposable
{
    private readonly Yard yard = new();
    private readonly RandomEncountersManager encounters;

    public EncounterTests() => encounters = yard.Find<RandomEncountersManager>();

    public void Dispose() => yard.Dispose();

    [Fact]
    public void Supplies_sink_for_ten_seconds_and_open_when_the_hero_is_two_metres_away()
    {
        var spot = new Vector3(0, 0, 12);
        yard.In(() => yard.World.Scenes.Active.AddObject("Drops").Add(new SupplyDropPoints { Points = [new(60, 0, 60), spot] }));
        yard.Cheat("encounter SuppliesEncounter");
        var crate = yard.World.Scenes.FindComponent<SuppliesModelHelper>()!;
        Assert.Equal(40, crate.Transform.Position.Y, 0.5f);
        double sunk = 0;
        yard.Run(20, () => sunk += crate.Transform.Position.Y > 0.1f ? 1 / 60.0 : 0);
        Assert.InRange(sunk, 8, 12);
        Assert.Equal(spot, crate.Transform.Position, new Near(0.3f));

        var pickups = yard.Find<PickupManager>();
        yard.Put(0, 0, 9.7f);
        Assert.Equal(0, pickups.ShownCount);
        yard.Put(0, 0, 10.2f);
        // What flies out lands within a few seconds.
        yard.Run(5);
        Assert.InRange(pickups.ShownCount, 3, 4);
    }

    private sealed class Near(float distance) : IEqualityComparer<Vector3>
    {
        public bool Equals(Vector3 a, Vector3 b) => Vector3.Distance(a, b) <= distance;

        public int GetHashCode(Vector3 place) => 0;
    }
}
