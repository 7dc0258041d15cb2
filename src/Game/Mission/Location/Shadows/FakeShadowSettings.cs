using System.Numerics;

namespace Halyard.Game.Mission.Location.Shadows;

/// <summary>How the soft spot below a model looks.</summary>
/// <param name="Offset">Where it lies, as the model sees it.</param>
/// <param name="Scale">Its width and length in metres are x and y.</param>
/// <param name="FadeByCameraDistance">For things whose true shadow is good enough from near.</param>
public readonly record struct FakeShadowSettings(
    Vector3 Offset, Vector3 Scale, float MaxAlpha, ShadowPrototype Prototype, bool FadeByCameraDistance = false)
{
    /// <summary>The spot below somebody who stands, be he a man or a robot.</summary>
    public static FakeShadowSettings Below(float height, ShadowPrototype prototype)
        => new(Vector3.Zero, new(0.61f * height, 0.61f * height, 1), MaxAlpha: 0.75f, prototype);
}
