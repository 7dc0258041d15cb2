using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Activity.Delivery;

/// <summary>What the hero orders in the shop falls from the sky.</summary>
internal sealed class DeliverySubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.AddHolder("Delivery").Add(new VehicleDeliveryManager());
}
