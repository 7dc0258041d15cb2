/*
 * Registers the vehicle side of the game through three AddTo overloads, each called with a
 * different setup object. The one for the game adds a service and two reports, the one for a
 * mission creates the holders, screens and player actors, and the one for the audit compares
 * vehicle records with their handling presets. The overloads share no state. The reports ask for
 * VehicleScripting and VehicleDepot, which the mission overload creates.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Controls;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Panel;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Vehicles, and the hero's driving modes.</summary>
internal sealed class VehicleSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new VehicleGlobalControlManager());
        // Both reports accept a null object: this one then yields null, the next one a count of 0.
        game.Report<VehicleScripting>("hero.vehicle", scripting => scripting?.TellDriven());
        game.Report<VehicleDepot>("counts.vehicles", depot => depot?.Shown.Length ?? 0);
    }

    public override void AddTo(MissionSetup mission)
    {
        var vehicles = mission.AddHolder("Vehicles");
        vehicles.Add(new VehicleDepot());
        vehicles.Add(new CarFamily());
        vehicles.Add(new HoverFamily());
        vehicles.Add(new ShipFamily());
        vehicles.Add(new SpecialVehicleManager());
        vehicles.Add(new DestroyedVehiclesManager());
        vehicles.Add(new TheftVehiclesCollector());
        vehicles.Add(new VehicleEffectManager());
        vehicles.Add(new VehicleScripting());
        CarView.AddTo(mission.Screens.AddScreen("Car"), mission.Canvas);
        AirView.AddTo(mission.Screens.AddScreen("Air"), mission.Canvas);
        mission.Actors.Add(new SeatedHero());
        mission.Actors.Add(new GoToCarPlayerActor());
        mission.Actors.Add(new CarPlayerActor());
        mission.Actors.Add(new TankPlayerActor());
        mission.Actors.Add(new HelicopterPlayerActor());
        mission.Actors.Add(new AircraftPlayerActor());
        mission.Actors.Add(new ShipPlayerActor());
        mission.Actors.Add(new RoamingPlayerActor());
        mission.Actors.Add(new SubmarinePlayerActor());
        mission.Actors.Add(new GetOutFromCarPlayerActor());
    }

    public override void AddTo(ContentAudit audit)
    {
        Check<CarPreset>(audit, VehicleKind.Wheels);
        Check<HelicopterPreset>(audit, VehicleKind.Hovering);
        Check<ShipPreset>(audit, VehicleKind.Floating);
    }

    /// <summary>
    /// Loads the presets of one handling file and looks up the handling of each vehicle that names
    /// this file. Loading and lookup write to the same fault list, so both kinds of fault are
    /// reported for that file.
    /// </summary>
    private static void Check<T>(ContentAudit audit, string file) where T : VehiclePreset, new()
    {
        var faults = audit.FaultsOf(file);
        var presets = VehiclePresets<T>.Load(audit.Content, file, faults);
        foreach (var info in audit.Catalogue.Records.OfType<VehicleInfo>())
        {
            // An empty handling counts as none needed and passes. A vehicle that names another
            // file is skipped here and left to the call for that file.
            if (info.HandlingFile == file && info.Handling != "" && presets.Find(info.Handling) == null)
                faults.Add(1, $"\"{info}\" needs the handling \"{info.Handling}\".");
        }
    }
}
