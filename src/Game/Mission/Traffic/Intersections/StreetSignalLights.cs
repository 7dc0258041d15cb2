using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Traffic.Intersections;

public enum SignalStatus { Off, Red, Green }

/// <summary>The head of a traffic light. Its lenses are instances among those of all such heads.</summary>
public sealed class StreetSignalLights(CopiesRenderer red, CopiesRenderer green, int index)
{
    public SignalStatus Status { get; private set; }

    /// <summary>The game time at which it changes.</summary>
    public double Until { get; private set; }

    public void SetStatus(SignalStatus status, double until)
    {
        (Status, Until) = (status, until);
        red.SetHidden(index, status != SignalStatus.Red);
        green.SetHidden(index, status != SignalStatus.Green);
    }
}
