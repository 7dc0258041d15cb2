using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>
/// Spins the wheels or rotors of a model in a showroom, faster and faster from the moment when it is shown. It also runs in a pause.
/// </summary>
public sealed class ShopPreviewVehicle : Component
{
    /// <summary>Degrees a second at last, and what they grow by in a second.</summary>
    private const float MostRate = 3000, Gain = 360;

    private readonly List<Transform> wheelEffects = [];
    private float rate;

    public required PreviewRotationPart[] RotationParts { get; init; }

    /// <summary>Each part gets one, which stays upright.</summary>
    public Template? WheelsVfxEffect { get; init; }

    /// <summary>Makes an object the showroom model of a vehicle on wheels.</summary>
    public static ShopPreviewVehicle AddTo(SceneObject model, VehicleInfo info)
    {
        model.Add(new ModelRenderer { Model = model.World.Models.Get(info.Model) });
        var parts = model.Add(new ModelParts());
        var wheels = CarModels.WheelsOf(info.Kind.IsRidden).Where(parts.Has).Select(name => new PreviewRotationPart(parts.Get(name), Vector3.UnitX));
        return model.Add(new ShopPreviewVehicle { RotationParts = [.. wheels] });
    }

    protected override void OnStart()
    {
        if (WheelsVfxEffect == null) return;
        foreach (var part in RotationParts) wheelEffects.Add(WheelsVfxEffect.Instantiate(World, part.RotationPartObject).Transform);
    }

    protected override void OnFrame()
    {
        rate = MathF.Min(rate + Gain * Clock.UnscaledDelta, MostRate);
        foreach (var (part, axes) in RotationParts)
        {
            var turn = axes * (rate * Clock.UnscaledDelta);
            part.Transform.LocalRotation = Quaternion.Normalize(part.Transform.LocalRotation * Rotations.Euler(turn.X, turn.Y, turn.Z));
        }
        foreach (var effect in wheelEffects) effect.Rotation = Quaternion.Identity;
    }

    protected override void OnDisable() => rate = 0;
}

/// <param name="RotateVector">Its share of the spin about each of its axes.</param>
public readonly record struct PreviewRotationPart(SceneObject RotationPartObject, Vector3 RotateVector);
