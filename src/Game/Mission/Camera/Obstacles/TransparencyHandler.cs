using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>Fades a person to whom the camera comes too close.</summary>
public sealed class TransparencyHandler(float fadeDistance, Curve fadeCurve)
{
    private readonly List<Renderer> renderers = [];
    private float shown = 1;

    public void SetMaterials(IReadOnlyList<Renderer> affected)
    {
        ClearMaterials();
        renderers.AddRange(affected);
    }

    /// <summary>Whoever is no longer followed is seen again.</summary>
    public void ClearMaterials()
    {
        SetAlpha(1);
        renderers.Clear();
    }

    /// <param name="distance">From the camera to whom it follows.</param>
    public void Process(float distance)
    {
        if (fadeDistance > 0) SetAlpha(Math.Clamp(fadeCurve[(fadeDistance - distance) / fadeDistance], 0, 1));
    }

    private void SetAlpha(float value)
    {
        if (value == shown) return;
        shown = value;
        foreach (var renderer in renderers)
        {
            var colour = renderer.Values.Find(LookNames.Colour) ?? new(1);
            colour.W = value;
            renderer.Values.Set(LookNames.Colour, colour);
        }
    }
}
