using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Traffic.Intersections;

public enum SignalStatus { Off, Red, Green }

/// <summary>One head of a traffic light. Its lenses are copies among those of all such heads.</summary>
public sealed class StreetSignalLights(CopiesRenderer red, CopiesRenderer green, int index)
{
    public SignalStatus Status { get; private set; }

    public void SetStatus(SignalStatus status)
    {
        Status = status;
        red.SetHidden(index, status != SignalStatus.Red);
        green.SetHidden(index, status != SignalStatus.Green);
    }
}
