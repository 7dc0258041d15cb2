using System.Numerics;

namespace Halyard.Game.Mission.Paths;

[Flags]
public enum PathRequestStatus { None = 0, WasDelete = 1, IsRunning = 2, IsComplete = 4, IsBroken = 8 }

/// <summary>A path request. Its finder reuses the object for later ones.</summary>
internal sealed class PathRequest
{
    private PathRequestStatus status;

    public Vector3 From { get; private set; }
    public Vector3 TargetPoint { get; private set; }

    /// <summary>Direction of a car's nose.</summary>
    public Vector3 Heading { get; private set; }

    public bool ProbesGround { get; private set; }
    public List<Vector3> Points { get; } = new(20);

    /// <summary>The stairs to whose foot the search now leads.</summary>
    public IReadOnlyList<Vector3>? Stairs { get; set; }

    /// <summary>Game time after which it is dropped, unless it is running.</summary>
    public double RemoveTime { get; set; }

    public void Begin(Vector3 from, Vector3 point, Vector3 heading, bool probesGround)
        => (From, TargetPoint, Heading, ProbesGround, Stairs, status) = (from, point, heading, probesGround, null, PathRequestStatus.None);

    public void SetStatusFlag(PathRequestStatus flag, bool value) => status = value ? status | flag : status & ~flag;

    public bool GetStatusFlag(PathRequestStatus flag) => (status & flag) == flag;

    public bool GetStatusOrFlags(PathRequestStatus flags) => (status & flags) != 0;
}
