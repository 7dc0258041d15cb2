using Halyard.Engine.Objects;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// Cross-fades over time for what hides the camera's subject or stands right before the lens: it goes completely and comes back completely, with all that
/// belongs to it, and never rests half-way.
/// </summary>
internal sealed class Fades
{
    /// <summary>Seconds that a thing takes to go or to come back.</summary>
    public const double Duration = 0.15;

    /// <summary>Clearance below which a thing goes. It comes back only at 1, so that it does not flicker in between.</summary>
    private const float Hides = 0.5f;

    private const float Unknown = 2;

    private readonly Dictionary<(SceneObject? Root, int Index), Fade> all = [];

    private double now;

    /// <summary>Moves all fades on by what was seen in the last picture.</summary>
    public void Advance(double time)
    {
        float step = (float)(Math.Max(time - now, 0) / Duration);
        now = time;
        foreach (var (key, fade) in all)
        {
            if (!fade.Advance(step)) all.Remove(key);
        }
    }

    /// <summary>Takes down how clear a thing is of the view, from 0 to 1, and returns its opacity.</summary>
    /// <param name="root">The person, vehicle or prop to which it belongs, or null.</param>
    /// <param name="index">Its own number where it belongs to none.</param>
    /// <param name="clearance">Below 1 where it is in the way.</param>
    /// <param name="isHull">Whether it is the body of a vehicle, which decides for all who sit in it.</param>
    /// <param name="wasInView">Whether it was in the last picture. One that comes into view is gone at once.</param>
    public float Follow(SceneObject? root, int index, float clearance, bool isHull, bool wasInView)
    {
        var key = (root, root == null ? index : 0);
        // The number of something that has just come into view may have been that of a neighbour in the last picture.
        if (!all.TryGetValue(key, out var fade) || root == null && !wasInView)
        {
            if (clearance >= 1) return 1;
            all[key] = fade = new(isGone: !wasInView && clearance < Hides);
        }
        fade.See(Math.Min(clearance, 1), isHull);
        return fade.Opacity;
    }

    /// <summary>Whether the root is a vehicle that is in the way, so that somebody in it goes with it.</summary>
    public bool HasHull(SceneObject root) => all.TryGetValue((root, 0), out var fade) && fade.HasHull;

    private sealed class Fade(bool isGone)
    {
        private float ofHull = Unknown, ofOthers = Unknown;
        private bool isNew = true, isGoing = isGone;

        public float Opacity { get; private set; } = isGone ? 0 : 1;

        public bool HasHull { get; private set; }

        public void See(float clearance, bool isHull)
        {
            HasHull |= isHull;
            if (isHull) ofHull = Math.Min(ofHull, clearance);
            else ofOthers = Math.Min(ofOthers, clearance);
        }

        /// <summary>False where it is over, or nothing of the thing was in view.</summary>
        public bool Advance(float step)
        {
            float clearance = ofHull < Unknown ? ofHull : ofOthers, least = Math.Min(ofHull, ofOthers);
            (ofHull, ofOthers) = (Unknown, Unknown);
            // The hull may have been asked before somebody in it was the first to be in the way.
            if (isNew)
            {
                isNew = false;
                return true;
            }
            if (clearance < Hides) isGoing = true;
            else if (clearance == 1) isGoing = false;
            Opacity = Math.Clamp(Opacity + (isGoing ? -step : step), 0, 1);
            // Where only somebody in a vehicle is in the way, a new fade would else be made for him again and again.
            return least < Unknown && (Opacity < 1 || least < 1);
        }
    }
}
