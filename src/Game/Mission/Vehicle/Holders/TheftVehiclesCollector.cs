using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>Reports each vehicle that the hero drives for the first time as stolen, unless he has ordered it.</summary>
[Singleton]
public sealed class TheftVehiclesCollector : Component, IBean
{
    private readonly HashSet<int> collectionVehicleIds = [];

    [Inject] private IVehicleDeliveryManager deliveryManager = null!;
    [Inject] private IFactManager factManager = null!;

    public void AddCollection(int id)
    {
        if (collectionVehicleIds.Add(id) && !deliveryManager.IsDeliveredVehicle(id)) factManager.SendEvent(new TheftVehicleContainer(id));
    }
}
