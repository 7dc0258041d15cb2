using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Shows the flight of somebody who was knocked down in one steady view. Walls beside him give the camera another place in nearly every frame; it keeps
/// its own one behind him as long as that shows him, and glides.
/// </summary>
internal sealed class FlightFraming(ICameraDummy dummy)
{
    /// <summary>Metres a second at which the camera glides round him.</summary>
    private const float Speed = 4;

    /// <summary>Seconds for which something may pass between them before the camera comes nearer.</summary>
    private const float MostHidden = 0.25f;

    /// <summary>Metres by which it may jump past the face of a wall, and the steps in which it tries. In the face it would cut a hole into it.</summary>
    private const float MostSkipped = 0.6f, SkipStep = 0.1f;

    /// <summary>From his hips to the camera, as it looks.</summary>
    private Vector3? offset;
    private float hiddenSeconds;

    /// <summary>Whether a wall stands between them, which then has to give way in the picture.</summary>
    public bool IsHidden { get; private set; }

    public void Forget() => (offset, hiddenSeconds, IsHidden) = (null, 0, false);

    /// <summary>Follows him for one camera step.</summary>
    /// <param name="target">Who flies or lies.</param>
    /// <param name="middle">The point that the camera circles.</param>
    /// <param name="wanted">Where walls leave the camera room.</param>
    /// <param name="last">Where it was before he was knocked down, or where it is wanted if it need not come from there.</param>
    /// <param name="rotation">Of the camera.</param>
    /// <param name="farthest">Metres from him that the camera keeps where there is room.</param>
    /// <param name="deltaTime">Length of the step.</param>
    /// <returns>Where the camera stands.</returns>
    public Vector3 Follow(Transform target, Vector3 middle, Vector3 wanted, Vector3 last, Quaternion rotation, float farthest, float deltaTime)
    {
        var (goal, before) = (ToView(wanted), offset ?? ToView(last));
        // It need not come nearer before a wall hides him for long.
        float length = MathF.Max(goal.Length(), MathF.Min(before.Length(), farthest));
        var next = Vectors.Toward(before, goal.Unit() * length, Speed * deltaTime);
        IsHidden = !Shows(middle + Vector3.Transform(next, rotation));
        hiddenSeconds = IsHidden ? hiddenSeconds + deltaTime : 0;
        if (hiddenSeconds > MostHidden) next = Vectors.Toward(before, goal, Speed * deltaTime);
        for (float skipped = SkipStep; skipped <= MostSkipped && !IsWhole(next); skipped += SkipStep) next = Vectors.Toward(next, goal, SkipStep);
        var place = middle + Vector3.Transform(next, rotation);
        // Below the ground there is nothing to see.
        place.Y = MathF.Max(place.Y, wanted.Y);
        offset = ToView(place);
        return place;

        bool IsWhole(Vector3 offset) => dummy.IsWhole(target, middle + Vector3.Transform(offset, rotation), rotation);

        Vector3 ToView(Vector3 place) => Vector3.Transform(place - middle, Quaternion.Conjugate(rotation));

        bool Shows(Vector3 place) => dummy.IsWhole(target, place, rotation) && dummy.IsLineClear(target, place, middle);
    }
}
