using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Player;

/// <summary>Shows rings on a round energy shield where the last few hits came in.</summary>
public sealed class PowerShield : Component
{
    private Renderer? surface;
    private int nextHit;

    /// <summary>Radius in metres, before the object is scaled.</summary>
    public float Radius { get; init; } = 0.5f;

    /// <param name="hitVector">The way that the shot or the blow went.</param>
    public void OnHit(Vector3 hitVector)
    {
        surface ??= Object.Get<Renderer>();
        var point = Transform.Position - hitVector.Unit() * (Radius * Transform.LocalScale.X);
        surface.Values.Set(LookNames.HitPoints[nextHit], new Vector4(point, 0));
        surface.Values.Set(LookNames.HitTimes[nextHit], (float)Clock.Now);
        nextHit = (nextHit + 1) % LookNames.HitPoints.Length;
    }
}
