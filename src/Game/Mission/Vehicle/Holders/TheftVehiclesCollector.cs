using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>
/// Reports each vehicle that the hero drives for the first time as stolen, unless he has ordered it or a quest has lent it to him. Nobody minds that he takes an
/// empty one, except for the police if it is theirs.
/// </summary>
[Singleton]
public sealed class TheftVehiclesCollector : Component, IBean
{
    private readonly HashSet<int> collectionVehicleIds = [];

    [Inject] private IVehicleDeliveryManager deliveryManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;

    public void AddCollection(VehicleContainer vehicle)
    {
        int id = vehicle.ID;
        if (!collectionVehicleIds.Add(id) || deliveryManager.IsDeliveredVehicle(id) || questVehicleAdapter.IsLentVehicle(id)) return;
        factManager.SendEvent(new TheftVehicleContainer(id));
        if (vehicle.Info.Kindred == Kindred.Police && !questVehicleAdapter.IsIDQuestVehicle(id))
            policeManager.PlayerCreateCriminal(Criminal.EjectNPCFromVehicle, id, vehicle.Transform.Position);
    }
}
