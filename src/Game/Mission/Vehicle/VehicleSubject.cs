using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Controls;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Vehicles, and the hero at the wheel.</summary>
internal sealed class VehicleSubject : Subject
{
    public override void AddTo(GameSetup game) => game.Services.Add(new RememberedVehicleControls());

    public override void AddTo(MissionSetup mission) => mission.Actors.Add(new AbsentDriving());
}
