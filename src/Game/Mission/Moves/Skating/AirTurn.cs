using Halyard.Engine.Maths;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Moves.Skating;

/// <summary>A full turn of rider and board in the air. It is only shown: he comes down as he flies.</summary>
internal sealed class AirTurn(Clock clock)
{
    private const float Seconds = 0.8f;

    private double begun = double.NegativeInfinity;
    private int side;

    /// <summary>Degrees about the vertical by which he is shown turned.</summary>
    public float Angle => clock.Now < begun + Seconds ? 360 * side * Numbers.SmoothStep(0, 1, (float)(clock.Now - begun) / Seconds) : 0;

    /// <param name="side">1 to the right, -1 to the left.</param>
    /// <param name="secondsLeft">Until he comes down. He does not begin what he can't finish.</param>
    /// <returns>Whether he begins one.</returns>
    public bool TryBegin(int side, float secondsLeft)
    {
        if (clock.Now < begun + Seconds || secondsLeft < Seconds) return false;
        (begun, this.side) = (clock.Now, side);
        return true;
    }
}
