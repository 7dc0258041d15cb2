using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>A helicopter or submarine with an autopilot.</summary>
public sealed class HoverHunter : VehicleContainer
{
    /// <param name="board">Gives it a pilot.</param>
    public HoverHunter(VehicleDepot depot, VehicleStatus status, Func<VehicleContainer, HoverAutopilotController> board)
        : base(depot, status, depot.FamilyOf(status.Info).Driven)
    {
        Autopilot = board(this);
    }

    public HoverAutopilotController Autopilot { get; }

    public override VehicleStatus PutAway()
    {
        Autopilot.Stop();
        return base.PutAway();
    }
}
