using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Turns the view of somebody who was knocked down to where the camera has room and sees him, and whoever has done it. A camera that a wall pushes in
/// would look away over him.
/// </summary>
internal sealed class RoomFinder(ICameraDummy dummy, World world)
{
    /// <summary>Metres from which on more room shows him no better.</summary>
    private const float Enough = 3;

    /// <summary>How much worse a view is without any room, with crates before him, from the other side, and from right above.</summary>
    private const float CostOfWall = 1.5f, CostOfCrates = 0.5f, CostOfSide = 0.8f, CostOfHeight = 0.6f;

    /// <summary>
    /// How much worse a view is that leaves his enemy out, which no wall and no crates outweigh, and for each half turn that he is farther from the picture.
    /// </summary>
    private const float CostOfLoss = 2.5f, CostOfEnemy = 1.6f;

    /// <summary>Degrees to the side and up or down within which the enemy's chest is in the picture, those beyond them to where he is lost, and its height.</summary>
    private const float InPicture = 28, InHeight = 20, Edge = 10, Chest = 1.2f;

    /// <summary>How much better another view must be than the one that was chosen.</summary>
    private const float Loyalty = 0.12f;

    private const float TurnSeconds = 0.14f, Steepest = 65, Done = 0.05f;

    /// <summary>Seconds of his flight that it looks ahead, so that he does not meet the camera before a wall.</summary>
    private const float Foresight = 0.35f, ForesightStep = 0.1f;

    /// <summary>Degrees down and to one side, from the view that the player has chosen.</summary>
    private static readonly Vector2[] Turns =
    [
        default, new(0, 35), new(0, -35), new(0, 70), new(0, -70), new(0, 105), new(0, -105), new(0, 140), new(0, -140), new(0, 175),
        new(40, 0), new(40, 35), new(40, -35), new(40, 70), new(40, -70), new(40, 105), new(40, -105), new(40, 140), new(40, -140), new(40, 175),
    ];

    private Vector2 chosen, turn, speed;

    /// <summary>Ends every turn at once.</summary>
    public void Forget() => chosen = turn = speed = default;

    /// <summary>Ends the turn up or down, and hands over the one to the side: a view that swung back as he stands up would lose him and his enemy.</summary>
    /// <returns>Degrees to the right that are now part of the player's own view.</returns>
    public float Return()
    {
        float kept = turn.Y;
        (chosen, turn.Y, speed.Y) = (default, 0, 0);
        return kept;
    }

    /// <summary>Chooses a view.</summary>
    /// <param name="target">Who lies or flies there.</param>
    /// <param name="middle">The point that the camera circles.</param>
    /// <param name="velocity">Of that point.</param>
    /// <param name="view">The view that the player has chosen.</param>
    /// <param name="enemy">Where somebody stands who fights him.</param>
    public void Look(Transform target, Vector3 middle, Vector3 velocity, Quaternion view, Vector3? enemy)
    {
        for (float seconds = Foresight; seconds > 0; seconds -= ForesightStep)
        {
            var soon = middle + velocity.Flat() * seconds;
            if (!dummy.IsLineClear(target, middle, soon)) continue;
            middle = soon;
            break;
        }
        float least = CostOf(chosen, float.PositiveInfinity) - Loyalty;
        if (chosen == default && least <= 0) return;
        foreach (var other in Turns)
            if (CostOf(other, least) is var cost && cost < least) (chosen, least) = (other, cost);

        // PERF: rays only for a view that would be better if nothing stood in its way.
        float CostOf(Vector2 by, float most)
        {
            var rotation = Turned(view, by);
            var camera = middle - Vector3.Transform(Vector3.UnitZ, rotation) * Enough;
            float missed = enemy is { } foe ? MissOf(Vector3.Transform(foe + Vector3.UnitY * Chest - camera, Quaternion.Conjugate(rotation))) : 0;
            if (Sum(0) is var free && free >= most) return free;
            dummy.SetPosture(camera, rotation);
            dummy.PostureIsClear(target, middle, out float hidden);
            bool hasCrates = world.Physics.IsBlocked(target.ShownPosition, camera, world.Layers.Mask(MissionLayers.Furniture));
            return Sum(hidden / Enough * CostOfWall + (hasCrates ? CostOfCrates : 0));

            float Sum(float obstacles) => obstacles + MathF.Abs(by.Y) / 180 * CostOfSide + by.X / 90 * CostOfHeight
                + MathF.Min(missed / Edge, 1) * CostOfLoss + missed / 180 * CostOfEnemy;
        }
    }

    /// <summary>Degrees by which something is out of the picture.</summary>
    /// <param name="place">As the camera sees it.</param>
    private static float MissOf(Vector3 place)
    {
        float aside = float.RadiansToDegrees(MathF.Atan2(MathF.Abs(place.X), place.Z));
        float above = float.RadiansToDegrees(MathF.Atan2(MathF.Abs(place.Y), new Vector2(place.X, place.Z).Length()));
        return MathF.Max(0, MathF.Max(aside - InPicture, above - InHeight));
    }

    /// <summary>The player's view, turned by as much as there was time for.</summary>
    public Quaternion Turn(Quaternion view, float deltaTime)
    {
        turn.X = Numbers.SmoothDamp(turn.X, chosen.X, ref speed.X, TurnSeconds, deltaTime);
        // The short way round, which may lead past his back.
        turn.Y = Numbers.SmoothDamp(turn.Y, turn.Y + Numbers.TurnBetween(turn.Y, chosen.Y), ref speed.Y, TurnSeconds, deltaTime);
        turn.Y = Numbers.TurnBetween(0, turn.Y);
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
