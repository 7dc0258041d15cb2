using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Moves the camera of somebody who walks sideways from a wall along the view, which would fill half of the picture, and past one that is aslant behind him:
/// there it would push the camera onto him.
/// </summary>
internal sealed class Sidestep(ICameraDummy dummy)
{
    /// <summary>Metres that it keeps from a wall beside it, and the most that it goes aside for one behind him, so that he stays well in the picture.</summary>
    private const float Room = 1, Farthest = 1.3f;

    /// <summary>Metres between the places that it tries, and those by which the way there has to pass a wall.</summary>
    private const float Step = 0.25f, Margin = 0.25f;

    /// <summary>Metres of free way back that are worth going aside for.</summary>
    private const float LeastWay = 2.8f;

    /// <summary>The share of the way back at which it looks for walls beside it once more.</summary>
    private const float CloseToCamera = 0.7f;

    /// <summary>Seconds in which it moves.</summary>
    private const float Seconds = 0.25f;

    private float? aside;
    private float speed;

    /// <summary>Metres to the right by which it has moved.</summary>
    public float Aside => aside ?? 0;

    /// <summary>Ends every movement at once, after a jump to another place.</summary>
    public void Forget() => (aside, speed) = (null, 0);

    /// <summary>Moves on toward the best place beside him.</summary>
    /// <param name="target">Whom the camera follows, who is never a wall.</param>
    /// <param name="head">The point that it circles.</param>
    /// <param name="back">From there to the camera, without the shoulder.</param>
    /// <param name="right">Of the view, level.</param>
    /// <param name="shoulder">Metres to the right of the head at which it stands where nothing is near.</param>
    /// <param name="isWanted">Whether it may move aside; else it comes back.</param>
    /// <param name="deltaTime">Length of the camera step.</param>
    public void Follow(Transform target, Vector3 head, Vector3 back, Vector3 right, float shoulder, bool isWanted, float deltaTime)
    {
        float goal = isWanted ? Find(target, head, back, right, shoulder) - shoulder : 0;
        aside = aside is { } before ? Numbers.SmoothDamp(before, goal, ref speed, Seconds, deltaTime) : goal;
    }

    private float Find(Transform target, Vector3 head, Vector3 back, Vector3 right, float shoulder)
    {
        float onRight = RoomTo(right), onLeft = RoomTo(-right);
        float beside = onLeft + onRight < 2 * Room ? (onRight - onLeft) / 2 : Math.Clamp(shoulder, Room - onLeft, onRight - Room);
        float best = beside, longest = MathF.Max(WayTo(beside), LeastWay);
        if (longest >= back.Length()) return best;
        for (float step = Step; step <= Farthest + MathF.Abs(beside); step += Step)
            foreach (float place in (ReadOnlySpan<float>)[beside - step, beside + step])
            {
                if (MathF.Abs(place) > Farthest || place < Margin - onLeft || place > onRight - Margin) continue;
                float way = WayTo(place);
                if (way > longest + Step) (best, longest) = (place, way);
            }
        return best;

        float RoomTo(Vector3 side)
        {
            float atHead = dummy.FreeWay(target, head, side * (Room + Farthest));
            var behind = head + back * CloseToCamera;
            return dummy.IsLineClear(target, head, behind) ? MathF.Min(atHead, dummy.FreeWay(target, behind, side * (Room + Farthest))) : atHead;
        }

        // A wall that the line only just misses would still be in the picture.
        float WayTo(float place)
            => MathF.Min(dummy.FreeWay(target, head, back + right * (place - Margin)), dummy.FreeWay(target, head, back + right * (place + Margin)));
    }
}
