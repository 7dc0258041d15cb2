using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>
/// Fades what would spoil the view: a person to whom the camera comes too close, with all that he wears and carries, and whatever stands between the
/// camera and him.
/// </summary>
public sealed class TransparencyHandler(float fadeDistance, Curve fadeCurve)
{
    private const float CoverOpacity = 0.25f, CoverFadeSeconds = 0.15f;

    private readonly List<Renderer> bodies = [];
    private readonly List<Renderer> parts = [];
    private readonly HashSet<Renderer> covering = [];
    private readonly List<(Renderer Renderer, float Opacity)> covers = [];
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
    public void Process(float distance)
    {
        if (fadeDistance > 0) SetAlpha(Math.Clamp(fadeCurve[(fadeDistance - distance) / fadeDistance], 0, 1));
    }

    /// <summary>Names something that hides him in this frame, with all that hangs on it. It fades, and comes back once it is named no more.</summary>
    public void AddCover(SceneObject thing)
    {
        parts.Clear();
        thing.CollectBelow(parts);
        covering.UnionWith(parts);
    }

    /// <summary>Fades what was named since the last call, and lets everything else come back.</summary>
    public void ProcessCovers(float delta)
    {
        float step = delta * (1 - CoverOpacity) / CoverFadeSeconds;
        for (int i = covers.Count - 1; i >= 0; i--)
        {
            var (renderer, opacity) = covers[i];
            bool isCovering = covering.Remove(renderer);
            opacity = Numbers.Toward(opacity, isCovering ? CoverOpacity : 1, step);
            covers[i] = (renderer, opacity);
            if (renderer.Object.IsAlive) Paint(renderer, opacity);
            if (opacity == 1 || !renderer.Object.IsAlive) covers.RemoveAt(i);
        }
        foreach (var renderer in covering) covers.Add((renderer, 1));
        covering.Clear();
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
