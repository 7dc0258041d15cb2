using System.Numerics;
using Halyard.City.Look.Decks;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Shapes;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>The positions and areas of a station's entrance.</summary>
public sealed class MetroEntrance
{
    private const float Height = 4, ThresholdDepth = 1, InnerDepth = 2.5f;

    /// <summary>Metres by which he stands further out than the way through the door leads, so that the view from behind him begins before the arch.</summary>
    private const float RoomForView = 1.8f;

    /// <summary>Metres before the threshold from which on somebody on foot is invited, and to the end of the longest stairs behind one.</summary>
    private const float InvitedFrom = 1.2f, StairsLength = 26;

    /// <summary>Metres from the inner end of the way to the wall of a hall without stairs.</summary>
    private const float ToWall = 1.1f;

    private static readonly Vector3 ForecourtSize = new(3, Height, 3.6f);

    private readonly MetroGate gate;
    private readonly EnterMetroStationBounds[] enterToStationBounds;
    private readonly SpatialBounds forecourt;

    public MetroEntrance(MetroGate gate)
    {
        this.gate = gate;
        AnimateToEnterPoint = AddPoint("Inside", gate.Way.Inside, 180);
        ExitPoint = AddPoint("Exit", gate.Way.Inside * 0.7f, 0);
        AnimateToExitPoint = AddPoint("Outside", gate.Way.Outside + Vector3.UnitZ * RoomForView, 0);

        const float middle = Height / 2 - 0.5f;
        enterToStationBounds =
        [
            gate.Object.Add(new EnterMetroStationBounds { Size = new(gate.Width, Height, ThresholdDepth), Center = new(0, middle, 0) }),
            gate.Object.Add(new EnterMetroStationBounds
            {
                Size = new(gate.Width, Height, InnerDepth), Center = new(0, middle, -(ThresholdDepth + InnerDepth) / 2), ForceEnter = true,
            }),
        ];
        forecourt = gate.Object.Add(new SpatialBounds { Size = ForecourtSize, Center = new(0, middle, ForecourtSize.Z / 2) });
    }

    /// <summary>The threshold, looking out: the stage of both films.</summary>
    public Transform EnterPoint => gate.Transform;

    public Transform AnimateToEnterPoint { get; }
    public Transform ExitPoint { get; }
    public Transform AnimateToExitPoint { get; }

    public bool IsBarred
    {
        get => gate.Grille.IsActive;
        set => gate.Grille.IsActive = value;
    }

    public EnterMetroStationBounds? BoundsAt(Vector3 position)
    {
        foreach (var bounds in enterToStationBounds)
            if (bounds.ContainsWorldPoint(position)) return bounds;
        return null;
    }

    /// <summary>Whether somebody on foot stands at the door, behind it, or on the stairs to which it leads.</summary>
    public bool Invites(Vector3 position)
    {
        var place = EnterPoint.ToLocal(position);
        // Landings keep the stairs below the slope of their steps.
        float slope = gate.Way.Inside.Y / -gate.Way.Inside.Z, above = place.Y - MathF.Max(0, -place.Z) * slope;
        return MathF.Abs(place.X) < gate.Width / 2 && above is > -2.5f and < 2
            && place.Z < InvitedFrom && place.Z > (slope > 0 ? -StairsLength : gate.Way.Inside.Z - ToWall);
    }

    /// <summary>Whether a vehicle is right before the door and points at it. A car is too wide to get its driver any nearer.</summary>
    public bool IsFacedBy(Vector3 position, Vector3 heading) => forecourt.ContainsWorldPoint(position) && Vector3.Dot(heading, EnterPoint.Forward) < -0.7f;

    private Transform AddPoint(string name, Vector3 place, float yaw)
    {
        var point = gate.Object.AddChild(name).Transform;
        (point.LocalPosition, point.LocalRotation) = (place + Vector3.UnitY * 0.1f, Rotations.Yaw(yaw));
        return point;
    }
}
