using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Vehicle.Effects;

/// <summary>The wake of a hull at the surface, and the spray on either side of its bow.</summary>
public sealed class Wake
{
    /// <summary>Speeds from which there is a wake, and from which the bow throws spray, in metres a second.</summary>
    private const float LeastSpeed = 0.5f, SpraySpeed = 4;

    /// <summary>Height above calm water, in metres, or waves would wash over the foam.</summary>
    private const float Rise = 0.3f;

    private readonly IWaterManager waterManager;
    private readonly Transform stern;
    private readonly Transform[] bows;
    private bool isShown;

    /// <param name="hull">The model, whose children its places become.</param>
    /// <param name="size">Width, height and length.</param>
    public Wake(IWaterManager waterManager, SceneObject hull, Vector3 size)
    {
        this.waterManager = waterManager;
        (stern, bows) = (AddPlace(0, -0.45f), [AddPlace(-0.6f, 0.2f), AddPlace(0.6f, 0.2f)]);

        Transform AddPlace(float aside, float ahead)
        {
            var place = hull.AddChild("Foam").Transform;
            place.LocalPosition = new(size.X * aside, 0, size.Z * ahead);
            return place;
        }
    }

    /// <param name="surface">Height of calm water; none where the hull does not touch it.</param>
    /// <param name="ahead">Metres a second along the bow.</param>
    public void Show(float? surface, Vector3 velocity, float ahead)
    {
        if (surface is not { } level || velocity.LengthSquared() < LeastSpeed * LeastSpeed)
        {
            Stop();
            return;
        }
        isShown = true;
        Emit(WaterEffectType.WaterTrail, stern, velocity, Rise);
        foreach (var bow in bows) Emit(WaterEffectType.WaterAerosol, bow, ahead > SpraySpeed ? velocity : Vector3.Zero, 0);

        void Emit(WaterEffectType type, Transform from, Vector3 speed, float rise)
        {
            from.Position = from.Position.WithY(level + rise);
            waterManager.EmitWaterVFX(type, from, speed);
        }
    }

    public void Stop()
    {
        if (!isShown) return;
        isShown = false;
        waterManager.StopWaterVFX(WaterEffectType.WaterTrail, stern);
        foreach (var bow in bows) waterManager.StopWaterVFX(WaterEffectType.WaterAerosol, bow);
    }

    /// <summary>Stops it for good.</summary>
    public void Remove()
    {
        Stop();
        stern.Object.Destroy();
        foreach (var bow in bows) bow.Object.Destroy();
    }
}
