using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Time;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>
/// Spins the wheels or rotors of a vehicle in the preview with increasing speed, with smoke from under its tyres. It also runs in a pause.
/// </summary>
public sealed class ShopPreviewVehicle : Component
{
    /// <summary>Largest angular speed in degrees a second, and the acceleration.</summary>
    private const float MostRate = 3000, Gain = 360;

    private const float TreadBelowHub = 0.3f;

    private static readonly (string Part, Vector3 Axis)[] Spinning =
    [
        ("WheelFL", Vector3.UnitX), ("WheelFR", Vector3.UnitX), ("WheelRL", Vector3.UnitX), ("WheelRR", Vector3.UnitX), ("WheelF", Vector3.UnitX),
        ("WheelR", Vector3.UnitX), ("Rotor", Vector3.UnitY), ("TailRotor", Vector3.UnitX), ("Propeller", Vector3.UnitZ),
    ];

    private readonly List<Transform> wheelEffects = [];
    private float rate;

    public required PreviewRotationPart[] RotationParts { get; init; }

    /// <summary>Lets a vehicle's model spin.</summary>
    /// <param name="model">Carries its renderer.</param>
    public static ShopPreviewVehicle AddTo(SceneObject model)
    {
        var parts = model.Add(new ModelParts());
        return model.Add(new ShopPreviewVehicle
        {
            RotationParts = [.. Spinning.Where(spin => parts.Has(spin.Part)).Select(spin => new PreviewRotationPart(parts.Get(spin.Part), spin.Axis))],
        });
    }

    protected override void OnStart()
    {
        foreach (var (part, _) in RotationParts)
        {
            if (!part.Name.StartsWith("Wheel", StringComparison.Ordinal)) continue;
            // Held by the hub but upright, so that it always comes from under the wheel.
            var holder = part.AddChild("WheelSmoke");
            wheelEffects.Add(holder.Transform);
            var tread = holder.AddChild("Tread");
            tread.Transform.LocalPosition = new(0, -TreadBelowHub, 0);
            tread.Add(new ParticleSystem { Plan = World.Effects.Get("tyre-smoke"), Scale = 0.7f, IsUnscaled = true }).Play();
        }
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
