using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// Carries what stands and lies about the hero at the end of the tutorial over into the open city, whose streets are built anew: the car that he was
/// lent, and loot.
/// </summary>
internal sealed class LeftBehind(World world) : ISubBean
{
    /// <summary>Metres from the hero.</summary>
    private const float Reach = 60;

    [Inject] private VehicleDepot depot = null!;
    [Inject] private PickupManager pickupManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public void PackUp()
    {
        var (hero, luggage) = (playerManager.GetPlayerPosition(), world.Companion<Luggage>());
        luggage.Cars.AddRange(depot.Shown.ToArray()
            .Where(car => car.Info.PreferredBehaviourType == CarBehaviourType.QuestCar && car.Status.IsAlive && car.Crew == null
                && Vector3.Distance(car.Transform.Position, hero) < Reach)
            .Select(car => (car.Info, car.Transform.Position, car.Transform.Rotation, car.Status.CurrentVehiclePalette)));
        luggage.Loot.AddRange(pickupManager.FindLoot(hero, Reach));
    }

    public void Unpack()
    {
        var luggage = world.Companion<Luggage>();
        foreach (var (info, position, rotation, palette) in luggage.Cars) depot.Park(depot.Create(info, position, rotation, palette));
        foreach (var (name, amount, position) in luggage.Loot)
            pickupManager.CreatePickupNonConsumable(name, amount, position, Quaternion.Identity, destroyIfOutVisibleRange: false, join: false);
        luggage.Cars.Clear();
        luggage.Loot.Clear();
    }

    private sealed class Luggage
    {
        public List<(VehicleInfo Info, Vector3 Position, Quaternion Rotation, VehiclePalette Palette)> Cars { get; } = [];

        public List<(string Name, int Amount, Vector3 Position)> Loot { get; } = [];
    }
}
