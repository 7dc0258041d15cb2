using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// Shows a transformation: a pooled body that is whole as a robot or monster, and apart as a vehicle or as the stones round a man. It stands still
/// until <see cref="Throw"/> gives it a velocity to keep.
/// </summary>
public sealed class TransformationPresenter : Component, IWithID
{
    private const string RobotMachine = "robots/change";

    /// <summary>The rate at which a tilted body comes upright.</summary>
    private const float AngleStabilizationSpeed = 5;

    /// <summary>Initial scale of the collider, and the steps in which it grows.</summary>
    private const float CollidersStartScale = 0.2f, GrowthStep = 0.2f;

    /// <summary>Size of the collider of one who changes where he stands.</summary>
    private static readonly Vector3 StandingSize = new(1.8f, 2, 1.8f);

    /// <summary>Triggers for both directions of the change. Each animation machine knows one of each pair.</summary>
    private static readonly int[] ToWhole = Hashes("ToRobot", "ToMonster"), ToApart = Hashes("ToVehicle", "ToHuman");

    private static readonly int[] WholeTags = Hashes(ShapeChange.IsRobot, ShapeChange.IsMonster),
        ApartTags = Hashes(ShapeChange.IsVehicle, ShapeChange.IsHuman);

    private Vector3 fullSize;
    private float growth;

    public required Animator Animator { get; init; }

    /// <summary>The man inside the monster; none in a robot.</summary>
    public required Animator? Bearer { get; init; }

    public required Body Body { get; init; }
    public required CapsuleCollider Collider { get; init; }
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>Whether the change is over: he stands, or has all his wheels on the ground.</summary>
    public bool HasArrived => Array.IndexOf(IsToVehicle ? ApartTags : WholeTags, Animator.State().TagHash) >= 0;

    /// <summary>Whether the change leads to the vehicle; else to the robot or man.</summary>
    public bool IsToVehicle { get; private set; }

    /// <summary>Progress of the change, from 0 to 1.</summary>
    public float Progress => HasArrived ? 1 : Animator.State().Progress;

    /// <param name="model">The figure that is whole.</param>
    /// <param name="machine">Leads its change.</param>
    /// <param name="bearer">The figure inside it, if there is one.</param>
    public static Template Template(string model, string machine = RobotMachine, string bearer = "") => new($"Change of {model}", root =>
    {
        root.Layer = root.World.Layers[MissionLayers.Vehicle];
        var body = root.Add(new Body { IsKinematic = true, Freeze = Freeze.RotationX | Freeze.RotationZ });
        var collider = root.Add(new CapsuleCollider());
        Shape(collider, StandingSize, 1);
        var figure = AddFigure(root, model, machine);
        var man = bearer == "" ? null : AddFigure(root.AddChild("Bearer"), bearer, machine);
        root.Add(new ShapeChange { Bearer = man?.Renderer });
        root.Add(new TransformationPresenter { Animator = figure, Bearer = man, Body = body, Collider = collider });
    });

    /// <summary>Begins a change in the shape that he has now.</summary>
    /// <param name="pose">That of the body on foot, which is shown no longer.</param>
    public void Begin(int id, bool toVehicle, Animator? pose = null)
    {
        (ID, IsToVehicle, fullSize) = (id, toVehicle, Vector3.Zero);
        Begin(Animator, pose);
        if (Bearer != null) Begin(Bearer, pose);
    }

    /// <summary>Makes the body dynamic with a velocity. Its collider grows to its full size until the end.</summary>
    public void Throw(Vector3 velocity, Vector3 angularVelocity, Vector3 size, float mass)
    {
        (fullSize, growth) = (size, 0);
        (Body.IsKinematic, Body.Mass) = (false, mass);
        Collider.Material = SurfaceMaterial.Smooth;
        Grow();
        (Body.Velocity, Body.AngularVelocity) = (velocity, angularVelocity);
    }

    public void DeInit()
    {
        ID = RuntimeIDUtils.UndefinedID;
        Body.IsKinematic = true;
        Shape(Collider, StandingSize, 1);
    }

    protected override void OnStep()
    {
        if (fullSize == Vector3.Zero) return;
        var upright = Engine.Maths.Rotations.Yaw(Transform.Euler.Y);
        if (MathF.Abs(Transform.Up.Y) < 0.9999f)
            Transform.Rotation = Quaternion.Normalize(Quaternion.Lerp(Transform.Rotation, upright, AngleStabilizationSpeed * Clock.Delta));
        if (Progress - growth >= GrowthStep) Grow();
    }

    private static int[] Hashes(params string[] names) => [.. names.Select(AnimationName.Hash)];

    private static Animator AddFigure(SceneObject holder, string model, string machine)
    {
        var renderer = holder.AddChild("Figure").Add(new ModelRenderer { Model = holder.World.Models.Get(model), FadesWithRoot = true });
        return holder.Add(new Animator { Machine = holder.World.Animation.GetMachine(machine), Renderer = renderer });
    }

    private void Begin(Animator animator, Animator? pose)
    {
        animator.Restart();
        if (pose != null) animator.TakePose(pose);
        foreach (int trigger in IsToVehicle ? ToApart : ToWhole) animator.Pull(trigger);
        // No frame may show him in the wrong shape.
        animator.Advance(0);
    }

    /// <summary>Grows the collider in a few steps, since each is a new shape.</summary>
    private void Grow()
    {
        growth = Progress;
        Shape(Collider, fullSize, CollidersStartScale + (1 - CollidersStartScale) * growth);
    }

    /// <summary>Sets the collider: a capsule along the longer dimension, whose underside slides over kerbs.</summary>
    private static void Shape(CapsuleCollider collider, Vector3 size, float scale)
    {
        float radius = MathF.Min(size.X, size.Y) / 2;
        bool lies = size.Z > size.Y;
        collider.Direction = lies ? CapsuleDirection.Z : CapsuleDirection.Y;
        collider.Radius = radius;
        collider.Height = MathF.Max(2 * radius, (lies ? size.Z : size.Y) * scale);
        collider.Centre = Vector3.UnitY * (lies ? radius : collider.Height / 2);
    }
}
