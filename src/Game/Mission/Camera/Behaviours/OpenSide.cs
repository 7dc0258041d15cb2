using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Chooses the sideways offset of the camera behind a vehicle or a robot. It looks past a large one, and stays away from a wall along the view, which
/// would fill half of the picture: in a lane it swings to the middle.
/// </summary>
internal sealed class OpenSide(ICameraDummy dummy)
{
    /// <summary>Height in metres from which on a vehicle or a robot is large.</summary>
    public const float Large = 2.3f;

    /// <summary>How far it looks for a wall, in metres.</summary>
    private const float Reach = 8;

    /// <summary>Metres by which the view past the other side must be better, and seconds for which the right one must have had room to be taken again.</summary>
    private const float Loyalty = 1, Memory = 1.5f;

    /// <summary>Metres from a wall that it keeps also while it swings, and the seconds which that takes.</summary>
    private const float LeastRoom = 0.3f;

    /// <summary>Metres that it keeps between itself and a wall.</summary>
    public float Room { get; init; } = 3;

    /// <summary>Seconds in which it swings to another side.</summary>
    public float SwingSeconds { get; init; } = 0.35f;

    private float? offset;
    private float speed, sinceBlocked;
    private bool isOnLeft;

    /// <summary>Ends every movement at once, after a jump to another place.</summary>
    public void Forget() => (offset, speed, isOnLeft) = (null, 0, false);

    /// <summary>Metres to the right of the orbited point.</summary>
    /// <param name="target">What it follows, which is never a wall.</param>
    /// <param name="anchor">The orbited point.</param>
    /// <param name="back">From there to the camera.</param>
    /// <param name="right">Of the view, level.</param>
    /// <param name="wanted">The offset where nothing is near.</param>
    /// <param name="deltaTime">Length of the camera step.</param>
    public float Find(Transform target, Vector3 anchor, Vector3 back, Vector3 right, float wanted, float deltaTime)
    {
        var side = SideRoom.Find(dummy, target, anchor, back, right, Reach);
        float pastRight = side.Fit(wanted, Room), pastLeft = side.Fit(-wanted, Room);
        sinceBlocked = pastRight < wanted ? 0 : sinceBlocked + deltaTime;
        if (isOnLeft) isOnLeft = sinceBlocked < Memory && pastRight < Loyalty - pastLeft;
        else isOnLeft = -pastLeft > pastRight + Loyalty;
        float goal = isOnLeft ? pastLeft : pastRight;
        float place = offset is { } before ? Numbers.SmoothDamp(before, goal, ref speed, SwingSeconds, deltaTime) : goal;
        // Only a wall that comes nearer faster than that pushes it at once.
        offset = Math.Clamp(place, -MathF.Max(side.Left - LeastRoom, 0), MathF.Max(side.Right - LeastRoom, 0));
        return offset.Value;
    }
}
