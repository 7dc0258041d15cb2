using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Lowers the view of somebody who was knocked down until the camera has room and sees him. A camera that a wall pushes in would look away over him. The view
/// turns aside only where nothing else helps, and comes back as he gets up: the player aims there.
/// </summary>
internal sealed class RoomFinder(ICameraDummy dummy, World world)
{
    /// <summary>Metres from which on more room shows him no better.</summary>
    private const float Enough = 3;

    /// <summary>How much worse a view is without any room, with crates before him, from right above, from aside, and from the other side.</summary>
    private const float CostOfWall = 1.5f, CostOfCrates = 0.5f, CostOfHeight = 0.6f, CostOfTurn = 0.5f, CostOfSide = 0.8f;

    /// <summary>How much better another view must be than the one that was chosen.</summary>
    private const float Loyalty = 0.12f;

    /// <summary>Time constants of a turn, and of the way back, on which nothing hurries.</summary>
    private const float TurnSeconds = 0.14f, ReturnSeconds = 0.4f;

    private const float Steepest = 65, Done = 0.05f;

    /// <summary>Seconds of his flight that it looks ahead, so that he does not meet the camera before a wall.</summary>
    private const float Foresight = 0.35f, ForesightStep = 0.1f;

    /// <summary>Degrees down and to one side, from the view that the player has chosen.</summary>
    private static readonly Vector2[] Turns =
    [
        default, new(20, 0), new(40, 0), new(0, 35), new(0, -35), new(0, 70), new(0, -70), new(0, 105), new(0, -105), new(0, 140), new(0, -140),
        new(40, 35), new(40, -35), new(40, 70), new(40, -70), new(40, 105), new(40, -105),
    ];

    private Vector2 chosen, turn, speed;

    /// <summary>Ends the turn at once.</summary>
    public void Forget() => chosen = turn = speed = default;

    /// <summary>Begins the way back to the player's own view.</summary>
    public void Return() => chosen = default;

    /// <summary>Chooses a view.</summary>
    /// <param name="target">Who lies or flies there.</param>
    /// <param name="middle">The point that the camera circles.</param>
    /// <param name="velocity">Of that point.</param>
    /// <param name="view">The view that the player has chosen.</param>
    public void Look(Transform target, Vector3 middle, Vector3 velocity, Quaternion view)
    {
        for (float seconds = Foresight; seconds > 0; seconds -= ForesightStep)
        {
            var soon = middle + velocity.Flat() * seconds;
            if (!dummy.IsLineClear(target, middle, soon)) continue;
            middle = soon;
            break;
        }
        float least = CostOf(chosen) - Loyalty;
        // PERF: rays only for a view that would be better if nothing stood in its way.
        foreach (var other in Turns)
            if (CostOfView(other) < least && CostOf(other) is var cost && cost < least) (chosen, least) = (other, cost);

        float CostOf(Vector2 by)
        {
            var rotation = Turned(view, by);
            var camera = middle - Vector3.Transform(Vector3.UnitZ, rotation) * Enough;
            dummy.SetPosture(camera, rotation);
            dummy.PostureIsClear(target, middle, out float hidden);
            // From within a house it sees him as well.
            if (hidden > 0 && dummy.IsWhole(target, camera, rotation) && dummy.IsLineClear(target, camera, middle)) hidden = 0;
            bool hasCrates = world.Physics.IsBlocked(target.ShownPosition, camera, world.Layers.Mask(MissionLayers.Furniture));
            return CostOfView(by) + hidden / Enough * CostOfWall + (hasCrates ? CostOfCrates : 0);
        }

        static float CostOfView(Vector2 by) => by.X / 90 * CostOfHeight + (by.Y == 0 ? 0 : CostOfTurn + MathF.Abs(by.Y) / 180 * CostOfSide);
    }

    /// <summary>The player's view, turned by as much as there was time for.</summary>
    public Quaternion Turn(Quaternion view, float deltaTime)
    {
        float seconds = chosen == default ? ReturnSeconds : TurnSeconds;
        turn.X = Numbers.SmoothDamp(turn.X, chosen.X, ref speed.X, seconds, deltaTime);
        turn.Y = Numbers.SmoothDamp(turn.Y, chosen.Y, ref speed.Y, seconds, deltaTime);
        if (chosen == default && turn.Length() < Done) Forget();
        return turn == default ? view : Turned(view, turn);
    }

    private static Quaternion Turned(Quaternion view, Vector2 by)
    {
        var angles = view.ToEuler();
        float down = Numbers.TurnBetween(0, angles.X);
        return Rotations.Euler(MathF.Max(down, MathF.Min(down + by.X, Steepest)), angles.Y + by.Y, 0);
    }
}
