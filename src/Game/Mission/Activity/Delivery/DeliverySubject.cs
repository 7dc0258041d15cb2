using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Delivery;

/// <summary>Delivery of vehicles that the hero orders in the shop.</summary>
internal sealed class DeliverySubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("Delivery").Add(new VehicleDeliveryManager());
}
