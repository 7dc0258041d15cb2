using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Mission.Activity.Delivery;

/// <summary>The crate in which a vehicle comes down on four parachutes. Once on the ground it falls apart. Its object stands at its bottom.</summary>
public sealed class VehicleDeliveryBox : Component, IInitable
{
    public const string CrateModel = "city/delivery_crate", ParachuteModel = "city/delivery_parachute";

    public static readonly Template Template = new("Vehicle delivery box", Build);

    /// <summary>Metres.</summary>
    private const float Thickness = 0.1f;

    /// <summary>Durations in seconds: the canopies open, the sides fall, the canopies sink, and everything shrinks away.</summary>
    private const float UnfoldTime = 0.7f, FallTime = 0.6f, SinkTime = 1.4f, ShrinkTime = 0.5f;

    /// <summary>Size of the crate in metres for a full-size canopy, and the canopies' angle in degrees.</summary>
    private const float CrateOfFullCanopy = 8, CanopyLean = 22;

    /// <summary>Attachment points of the parachutes, as fractions of the crate's dimensions from its middle.</summary>
    private static readonly Vector3[] DimensionUpCorners
        = [new(0.4f, 0.5f, 0.4f), new(0.4f, 0.5f, -0.4f), new(-0.4f, 0.5f, -0.4f), new(-0.4f, 0.5f, 0.4f)];

    private Vector3 dimensions;
    private float age, openTimer;
    private Action? afterOpenAction;

    /// <summary>Seconds from the first contact until everything has vanished.</summary>
    public float OpenAnimationTime { get; init; } = 3;

    /// <summary>The sides, each with its hinge at its lower edge, and the lid.</summary>
    public required Transform[] Sides { get; init; }

    public required Transform Lid { get; init; }
    public required Transform[] ParachuteObjects { get; init; }

    void IInitable.Init() { }

    void IInitable.DeInit() => afterOpenAction = null;

    /// <summary>Builds the crate around something of this size.</summary>
    public void Init(Vector3 size)
    {
        (dimensions, age, openTimer) = (size, 0, 0);
        Transform.LocalScale = Vector3.One;
        for (int i = 0; i < Sides.Length; i++)
        {
            bool isEnd = i % 2 == 0;
            var (panel, way) = (Sides[i].Object.Children[0].Transform, Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(i * 90)));
            Sides[i].LocalPosition = way * ((isEnd ? size.Z : size.X) / 2);
            panel.LocalScale = new(isEnd ? size.X : size.Z, size.Y, Thickness);
        }
        Lid.LocalScale = new(size.X, Thickness, size.Z);
        Show();
    }

    /// <summary>Opens the crate, and calls back at the end.</summary>
    public void Open(Action callback) => (afterOpenAction, openTimer) = (callback, OpenAnimationTime);

    protected override void OnStep()
    {
        if (openTimer <= 0) return;
        openTimer -= Clock.Delta;
        if (openTimer > 0 || afterOpenAction is not { } action) return;
        afterOpenAction = null;
        action();
    }

    protected override void OnFrame()
    {
        age += Clock.Delta;
        Show();
    }

    private static void Build(SceneObject root)
    {
        var (crate, canopy) = (root.World.Models.Get(CrateModel), root.World.Models.Get(ParachuteModel));
        var sides = new Transform[4];
        for (int i = 0; i < sides.Length; i++)
        {
            sides[i] = root.AddChild("Side").Transform;
            sides[i].Object.AddChild("Panel").Add(new ModelRenderer { Model = crate });
        }
        root.Add(new VehicleDeliveryBox
        {
            Sides = sides,
            Lid = root.AddChild("Lid").Add(new ModelRenderer { Model = crate }).Transform,
            ParachuteObjects = [.. DimensionUpCorners.Select(_ => root.AddChild("Parachute").Add(new ModelRenderer { Model = canopy }).Transform)],
        });
    }

    private void Show()
    {
        float open = afterOpenAction != null ? OpenAnimationTime - openTimer : 0;
        // They gather speed as they fall, and rebound once.
        float fall = open / FallTime;
        float tilt = fall < 1 ? 90 * fall * fall : 90 - 7 * MathF.Max(0, MathF.Sin((fall - 1) * MathF.PI * 2)) * MathF.Max(0, 1.5f - fall);
        for (int i = 0; i < Sides.Length; i++) Sides[i].LocalRotation = Rotations.Yaw(i * 90) * Rotations.Euler(tilt, 0, 0);
        // The lid is blown off to the side.
        Lid.LocalPosition = new(3.4f * MathF.Min(open, 1.6f), MathF.Max(Thickness, dimensions.Y + 7 * open - 5.5f * open * open), 0);
        Lid.LocalRotation = Rotations.Euler(0, 0, -MathF.Min(open * 225, 360));

        float size = Math.Clamp(dimensions.Z / CrateOfFullCanopy, 0.4f, 1) * Numbers.SmoothStep(0.15f, 1, age / UnfoldTime);
        float sunk = Math.Clamp(open / SinkTime, 0, 1);
        for (int i = 0; i < ParachuteObjects.Length; i++)
        {
            var (cords, corner) = (ParachuteObjects[i], DimensionUpCorners[i] + new Vector3(0, 0.5f, 0));
            var outward = corner.Flat().Unit();
            float sway = 4 * MathF.Sin(age * 2 + i * 1.7f);
            cords.LocalPosition = corner * dimensions * new Vector3(1, 1 - sunk * sunk, 1) + outward * (2.5f * sunk);
            cords.LocalRotation = Rotations.About(Vector3.Cross(Vector3.UnitY, outward), (CanopyLean + sway) * (1 - sunk));
            cords.LocalScale = new Vector3(1 + 0.2f * sunk, 1 - 0.95f * sunk, 1 + 0.2f * sunk) * size;
        }
        if (afterOpenAction != null) Transform.LocalScale = new(1, Math.Clamp(openTimer / ShrinkTime, 0.01f, 1), 1);
    }
}
