using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>
/// Fades the person whom the camera follows when it comes too close to him, with all that he wears and carries. What stands between the two gives way
/// in the picture itself: see <see cref="Eye.Follows"/>.
/// </summary>
public sealed class TransparencyHandler(float fadeDistance, Curve fadeCurve)
{
    private readonly List<Renderer> bodies = [];
    private List<Renderer> faded = [], found = [];

    public void SetMaterials(IReadOnlyList<Renderer> affected)
    {
        ClearMaterials();
        bodies.AddRange(affected);
    }

    /// <summary>Shows the bodies again and forgets them.</summary>
    public void ClearMaterials()
    {
        SetAlpha(1);
        bodies.Clear();
    }

    /// <param name="distance">From the camera to whom it follows.</param>
    /// <param name="most">His opacity from further off.</param>
    public void Process(float distance, float most = 1)
    {
        if (fadeDistance > 0) SetAlpha(Math.Clamp(fadeCurve[(fadeDistance - distance) / fadeDistance], 0, most));
    }

    private void SetAlpha(float value)
    {
        if (value == 1 && faded.Count == 0) return;

        // He may take up or put away things meanwhile: those fade too, and these are seen again.
        found.Clear();
        if (value < 1)
            foreach (var body in bodies) body.Object.CollectBelow(found);
        foreach (var renderer in faded)
            if (!found.Contains(renderer)) Paint(renderer, 1);
        foreach (var renderer in found) Paint(renderer, value);
        (faded, found) = (found, faded);
    }

    private static void Paint(Renderer renderer, float alpha)
    {
        var colour = renderer.Values.Find(LookNames.Colour) ?? new(1);
        if (colour.W == alpha) return;
        colour.W = alpha;
        renderer.Values.Set(LookNames.Colour, colour);
    }
}
