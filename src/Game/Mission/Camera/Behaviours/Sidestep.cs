using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Moves the camera of a person sideways from a wall along the view, which would fill half of the picture, and past one that is aslant behind him: there it
/// would push the camera onto him.
/// </summary>
internal sealed class Sidestep(ICameraDummy dummy)
{
    /// <summary>
    /// Metres that it keeps from a wall beside it, and the most that it goes aside, also as a share of the way back, so that he stays well in the picture.
    /// </summary>
    private const float Room = 1.6f, Farthest = 1.5f, FarthestShare = 0.4f;

    /// <summary>Metres between the places that it tries. The way there has to pass a wall by as many.</summary>
    private const float Step = 0.25f;

    /// <summary>The most places to either side.</summary>
    private const int Steps = 10;

    /// <summary>Metres of free way back that are worth going aside for.</summary>
    private const float LeastWay = 2.8f;

    /// <summary>Seconds in which it moves.</summary>
    private const float Seconds = 0.25f;

    /// <summary>Free metres of the ways back to the places from left to right, and of one beyond at each end; NaN for those not looked at yet.</summary>
    private readonly float[] ways = new float[2 * Steps + 3];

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
        var room = SideRoom.Find(dummy, target, head, back, right, Room + Farthest);
        float far = back.Length(), most = MathF.Min(Farthest, far * FarthestShare);
        float beside = Math.Clamp(room.Fit(shoulder, Room), -most, most), best = beside;
        Array.Fill(ways, float.NaN);
        float longest = MathF.Max(WayTo(0), LeastWay);
        for (int step = 1; step <= Steps && longest + Step < far; step++)
            foreach (int way in (ReadOnlySpan<int>)[-step, step])
            {
                float place = beside + way * Step;
                if (MathF.Abs(place) > most || place < Step - room.Left || place > room.Right - Step) continue;
                if (WayTo(way) is var free && free > longest + Step) (best, longest) = (place, free);
            }
        return best;

        // A wall that the line only just misses would still be in the picture.
        float WayTo(int step) => MathF.Min(Look(step - 1), Look(step + 1));

        float Look(int step)
        {
            ref float way = ref ways[step + Steps + 1];
            if (float.IsNaN(way)) way = dummy.FreeWay(target, head, back + right * (beside + step * Step));
            return way;
        }
    }
}
